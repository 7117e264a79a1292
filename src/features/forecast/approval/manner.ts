import { showAlert } from '@/core/feedback'
import { returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { ForecastFilter } from '@/filters/ForecastFilter'
import { useColouredRows } from '@/ui/colours/colouredRows'
import { isSet } from '../figures'
import type { ApprovalFlow, ApprovalManner } from './flow'
import { FIRST_VIEW, menusOf } from './menus'

/** It opens on a row for each location, and the service says at each level what may be decided. */
export const BY_LOCATION: ApprovalManner = {
  firstView: FIRST_VIEW,
  menusOf,
  readsAtEveryChoice: false,
  filter: ForecastFilter,
  useRows: useColouredRows,
  nothingTicked: 'Select any Product',
  locksRejections: true,
  mayDecide: ({ Allow_Approval, Overall_Status }, _depth, { View_Type }) =>
    Number(Allow_Approval) !== 2 && !(View_Type === 'SUMMARYAPPROVAL' && Number(Overall_Status) === 2),
  maySubmit: ({ Is_Read_Only }) => !isSet(Is_Read_Only),
}

/** The service's message in an alert; then a save reads again, and a submit returns to the summary. */
export const alertingOutcomes = (summary: Route): Pick<ApprovalFlow, 'afterSave' | 'afterSubmit'> => ({
  afterSave(message, _saved, reload) {
    void showAlert(message)
    return reload()
  },
  afterSubmit(message) {
    void showAlert(message)
    return returnTo(summary)
  },
})
