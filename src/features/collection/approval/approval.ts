import { ref, watch } from 'vue'
import { showDone } from '@/core/feedback'
import { noteVisit, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import { placeName, userData } from '@/core/user'
import { useDecisions } from '@/planning/decisions'
import { verdictOfCode } from '@/planning/verdicts'
import type { TogglerState } from '@/ui/colours/colour'
import { askReason } from '@/ui/workflows/reason'
import { SaveCollectionPlan, SubmitCollectionPlan, ViewPlanList } from '../CollectionPlanDao'
import type { ListRequest, PlanLocationRow, PlanLocations } from '../contract'
import { collectionModel } from '../handovers'
import { SAVED, SUBMITTED } from '../status'
import { ACTIONS, listModeOf, locationDecisionOf } from './rules'

export interface Visit {
  list: ListRequest
  /** The role and the area under which decisions are sent. */
  role: string
  areaCode: string
  viewType: string
}

/** Decisions are taken only at the level that was opened, and only by its manager. */
const modeOf = ({ OverallStatus = '1', isManager }: PlanLocations, depth: number, { viewType }: Visit) =>
  listModeOf(OverallStatus, depth > 0 || isManager === false ? 'view' : viewType)

/** What a list of child locations reads and sends, in either version. A submit ends at `home`. */
export function useApproval(home: Route, flow: readonly Route[]) {
  const decisions = useDecisions<Visit, PlanLocations, PlanLocationRow>({
    flow,
    read: ({ list }) => ViewPlanList(list),
    rowsOf: (page) => page.ViewPlan,
    decisionOf: (row) => ({
      code: row.areaCode,
      name: row.areaName || placeName(row.areaCode),
      verdicts: [verdictOfCode(row.action, ACTIONS)],
      reason: row.rejectReason ?? '',
    }),
    // The percentage also moves with the dues.
    planOf: ({ action, rejectReason, isSubmitted, totalCollection, percentage }) => ({
      action,
      rejectReason,
      isSubmitted,
      plan: totalCollection ?? percentage,
    }),
    isSubmitted: ({ isSubmitted }) => isSubmitted ?? true,
    mayDecide: (...shown) => ['new', 'saved'].includes(modeOf(...shown)),
    decidesEarly: false,
    locksRejections: false,
    async askRejection({ name }) {
      const answer = await askReason({
        title: 'Reject Collection Plan',
        subtitle: name,
        missing: null,
        alternative: 'Process',
      })
      return answer && { verdict: answer.isAlternative ? 'pending' : 'rejected', reason: answer.reason }
    },
    notAllApproved: 'Approve all Location to Submit.',
  })

  /** It only hides rows: Save and Submit take all of them. */
  const colour = ref<TogglerState>('All')
  watch(
    () => decisions.request,
    () => (colour.value = 'All'),
  )

  function sendDecisions() {
    const { list, role, areaCode } = decisions.request!
    return SaveCollectionPlan({
      Save_Type: 'SAVE',
      Month: list.Month ?? '',
      Year: list.Year ?? '',
      DEVICE_UID: userData.value.DEVICE_UID,
      Location_Code: areaCode,
      Employee_Code: list.empCode,
      Employee_Role: role,
      Location_Information: decisions.children.map(locationDecisionOf),
    })
  }

  return {
    decisions,
    colour,

    get mode() {
      return decisions.page && modeOf(decisions.page, decisions.depth, decisions.request!)
    },

    async save() {
      const isStillShown = noteVisit()
      await decisions.save(sendDecisions)
      void showDone(SAVED)
      colour.value = 'All'
      if (isStillShown()) await decisions.reload()
    },

    async submit() {
      const { list, role, areaCode } = decisions.request!
      const isStillShown = noteVisit()
      await decisions.submit({
        save: sendDecisions,
        send: () =>
          SubmitCollectionPlan({
            empCode: list.empCode,
            empRole: role,
            areaCode,
            DEVICE_UID: userData.value.DEVICE_UID,
            collectionMonth: list.Month ?? '',
            collectionYear: list.Year ?? '',
          }),
      })
      collectionModel.forget()
      await showDone(SUBMITTED)
      if (isStillShown()) await returnTo(home)
    },
  }
}

export type Approval = ReturnType<typeof useApproval>
