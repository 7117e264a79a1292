import { computed, ref } from 'vue'
import { noteVisit } from '@/core/navigation'
import { textOr } from '@/core/text'
import { userData } from '@/core/user'
import { useFilter } from '@/filters/useFilter'
import { useDecisions } from '@/planning/decisions'
import { isHalfApproved, verdictOfCode } from '@/planning/verdicts'
import { downloadAddress } from '@/ui/files/addresses'
import { askReason } from '@/ui/workflows/reason'
import type { ForecastTask } from '../handovers'
import type { ApprovalDetail, ApprovalRequest, ApprovalView, LocationRow } from './contract'
import type { ApprovalFlow } from './flow'
import { isOverall } from './menus'
import * as Requests from './requests'

const NEEDS_BOTH_MONTHS = 'A location that is approved for one month only still counts as pending.'

/** What an approval screen reads and sends. */
export function useApproval(flow: ApprovalFlow) {
  const filter = useFilter(flow.filter)
  // Another month needs no read, so that the decisions of both can be made before one save.
  const Month_Type = ref<ApprovalView['Month_Type']>('N')
  let carried: Partial<ApprovalRequest> = {}

  const decisions = useDecisions<Requests.Level, ApprovalDetail, LocationRow>({
    read: ({ request }) => flow.read({ ...request, Month_Type: Month_Type.value, ...carried }),
    rowsOf: (detail) => detail.Material_Detail,
    decisionOf: (row, depth) => ({
      code: row.Location_Code,
      name: row.Location_Name,
      verdicts: flow.statusesOf(row, depth).map((status) => verdictOfCode(status)),
      reason: row.Reject_Reason ?? '',
    }),
    mayDecide: (detail, depth, { request }) => flow.mayDecide(detail, depth, request),
    locksRejections: flow.locksRejections,
    async askRejection({ name }) {
      const missing = 'Please Enter Reason For Reject Request.'
      const answer = await askReason({ title: 'Reject Forecast', subtitle: name, missing })
      return answer ? { verdict: 'rejected', reason: answer.reason } : { verdict: 'pending' }
    },
    notAllApproved: 'You have to Approve all locations before Submit.',
  })

  const level = () => decisions.request!
  const request = computed(() => decisions.request && { ...level().request, Month_Type: Month_Type.value })
  const loadWith = (next: ApprovalRequest) => decisions.reload({ ...level(), request: next })
  const saveRecord = () => Requests.saveRecordOf(request.value!, decisions.children)

  return {
    decisions,
    request,

    open(task: ForecastTask) {
      filter.reset()
      carried = flow.ownFields?.() ?? {}
      Month_Type.value = 'N'
      return decisions.open(Requests.firstLevelOf(task, flow.firstView))
    },

    async showView(view: ApprovalView) {
      Month_Type.value = view.Month_Type
      const settings = Object.keys(view) as (keyof ApprovalView)[]
      const shown = request.value!
      if (!flow.readsAtEveryChoice && settings.every((name) => view[name] === shown[name])) return
      const next = { ...level(), request: { ...shown, ...view } }
      // A look at one location's SKUs, and the way back to all locations, are part of deciding.
      const isStillDeciding = view.View_Type !== shown.View_Type && !isOverall(view)
      await (isStillDeciding ? decisions.reloadKeeping(next) : decisions.reload(next))
    },

    drillDown: (row: LocationRow) => decisions.drillDown(Requests.levelUnder(row, request.value!)),
    goBack: () => decisions.back((above) => Requests.levelAbove(above, request.value!)),

    async handleOpenForecastDialog() {
      const selection = await filter.open()
      if (!selection) return
      await loadWith({
        ...request.value!,
        ...(await Requests.filterFieldsOf(selection, level())),
      })
    },

    async clearFilter() {
      await loadWith(Requests.unfiltered(level()))
      filter.reset()
    },

    async onDownloadPress() {
      const { Employee_Email } = userData.value
      carried = { ...carried, Employee_Email }
      await downloadAddress((await flow.download({ ...request.value!, ...carried, Employee_Email })).URL)
    },

    async onSavePress() {
      const isStillShown = noteVisit()
      await decisions.reloadKeeping()
      const record = saveRecord()
      const hint = decisions.children.some(isHalfApproved) ? [NEEDS_BOTH_MONTHS] : []
      const reply = await flow.save(record, request.value!)
      const message = [textOr(reply.Data, 'Saved successfully.'), ...hint].join('\n\n')
      if (isStillShown()) await flow.afterSave(message, record, decisions.reloadSaved)
    },

    async onSubmitPress() {
      const isStillShown = noteVisit()
      if (!isOverall(request.value!) && flow.needsAllApproved(decisions.page!))
        await decisions.requireAllApproved()
      await decisions.saveIfChanged(() => flow.save(saveRecord(), request.value!))
      const reply = await flow.submit(Requests.submitRecordOf(level()))
      if (isStillShown()) await flow.afterSubmit(textOr(reply.Data, 'Submitted successfully.'))
    },
  }
}
