import { computed, proxyRefs, ref, shallowRef } from 'vue'
import { keepAtPlace, noteVisit } from '@/core/navigation'
import { textOr } from '@/core/text'
import { placeName, userData } from '@/core/user'
import { useFilter } from '@/filters/useFilter'
import { useDecisions, type Child } from '@/planning/decisions'
import { isHalfApproved, verdictLook, verdictOfCode, type Decision } from '@/planning/verdicts'
import { downloadAddress } from '@/ui/files/addresses'
import { askReason } from '@/ui/workflows/reason'
import type { ForecastTask } from '../handovers'
import type { ApprovalDetail, ApprovalRequest, ApprovalView, LocationRow } from './contract'
import type { ApprovalFlow } from './flow'
import { isAwaited } from './information'
import * as Requests from './requests'

const NEEDS_ALL_LOCATIONS = 'The filter leaves out some of the locations. Press "Show All" first.'
const NEEDS_BOTH_MONTHS =
  'An approval for one month alone is kept on this screen only, until the other month is decided too.'

/** What an approval screen reads and sends, and what is on show. */
export function useApproval(flow: ApprovalFlow) {
  /** For the filter's next opening, also after a look at another screen. */
  const applied = shallowRef<Partial<Requests.Selection>>({})
  keepAtPlace(flow.route, applied)
  const filter = useFilter(flow.filter, undefined, () => applied.value)
  // Another month needs no read, so that the decisions of both can be made before one save.
  const Month_Type = ref<ApprovalView['Month_Type']>('N')
  keepAtPlace(flow.route, Month_Type)
  // From the first download on, the user's address goes along with every read.
  let carried: Pick<ApprovalRequest, 'Employee_Email'> = {}
  /** The screen may stay until its message has been read. */
  const isSubmitted = ref(false)

  const recordedOf = (row: LocationRow): Decision => ({
    code: row.Location_Code,
    name: row.Location_Name || placeName(row.Location_Code),
    verdicts: flow.statusesOf(row).map((status) => verdictOfCode(status)),
    reason: row.Reject_Reason ?? '',
  })

  const decisions = useDecisions<Requests.Level, ApprovalDetail, LocationRow>({
    read: ({ request }) => flow.read({ ...request, Month_Type: Month_Type.value, ...carried }),
    flow: [flow.route],
    rowsOf: (detail) => detail.Material_Detail,
    decisionOf(row, depth) {
      const recorded = recordedOf(row)
      const looksApproved = depth > 0 && flow.looksApprovedBelow
      return looksApproved ? { ...recorded, verdicts: recorded.verdicts.map(() => 'approved') } : recorded
    },
    planOf: (row, { request: { Month_Type: _, ...asked } }) => ({
      statuses: [row.NOverall_Status, row.NNOverall_Status, row.NOverall_Status_Adhoc],
      reason: row.Reject_Reason,
      isAwaited: isAwaited(row),
      [JSON.stringify(asked)]: [row.NForecast_Value, row.NNForecast_Value],
    }),
    isSubmitted: (row) => !isAwaited(row),
    mayDecide: (detail, depth, { request }) => flow.rights.mayDecide(detail, request, depth),
    decidesEarly: false,
    locksRejections: flow.rights.locksRejections,
    async askRejection({ name }) {
      const missing = 'Please Enter Reason For Reject Request.'
      const answer = await askReason({ title: 'Reject Forecast', subtitle: name, missing })
      return answer ? { verdict: 'rejected', reason: answer.reason } : { verdict: 'pending' }
    },
    notAllApproved: 'You have to Approve all locations before Submit.',
  })

  const level = () => decisions.request!
  const request = computed(() => decisions.request && { ...level().request, Month_Type: Month_Type.value })
  const view = computed<ApprovalView>(() => request.value ?? flow.firstView)
  const loadWith = (next: ApprovalRequest) => decisions.reload({ ...level(), request: next })
  /** As the service has them, but for those that the user has made: how a row looks isn't sent. */
  const standing = () => decisions.children.map((child) => (child.isTouched ? child : recordedOf(child.row)))
  const saveRecord = () => Requests.saveRecordOf(request.value!, standing())
  const save = () => flow.save(saveRecord(), request.value!)

  /** Which of a location's decisions belongs to the month in view. */
  const verdictIndex = computed(() =>
    Math.max(
      0,
      flow.decidedMonths.findIndex((month) => month === view.value.Month_Type),
    ),
  )
  const isAllowed = (rule: 'maySubmit' | 'needsAllApproved') =>
    !!decisions.page && flow.rights[rule](decisions.page, request.value!, decisions.depth)

  const submitWaitsFor = computed(
    () => !!request.value && Requests.isNarrowed(request.value) && NEEDS_ALL_LOCATIONS,
  )

  const monthName = (month: ApprovalView['Month_Type']) =>
    decisions.page?.[`${month}Month`] ?? flow.months.find(({ is }) => is.Month_Type === month)?.text

  return proxyRefs({
    flow,
    decisions,
    request,
    view,
    verdictIndex,
    placeName: computed(() => decisions.request && placeName(level().request.Employee_Parent_Location_Code)),
    decidedMonth: computed(() => flow.decidedMonths[verdictIndex.value]!),
    maySubmit: computed(() => !isSubmitted.value && isAllowed('maySubmit')),
    submitWaitsFor,
    /** Only where nothing can be decided behind a filter either. */
    saveWaitsFor: computed(() => !decisions.mayDecide && submitWaitsFor.value),
    monthName,

    /** Both months need a decision, and only one is in view. */
    noteOf({ verdicts }: Child<LocationRow>) {
      const other = verdicts[1 - verdictIndex.value]
      if (!other || other === verdicts[verdictIndex.value]) return undefined
      return `${monthName(verdictIndex.value ? 'N' : 'NN')}: ${verdictLook(other).text}`
    },

    open(task: ForecastTask) {
      filter.reset()
      carried = {}
      isSubmitted.value = false
      return decisions.openAsLeft(Requests.firstLevelOf(task, flow.firstView))
    },

    async showView(chosen: ApprovalView) {
      Month_Type.value = chosen.Month_Type
      const settings = Object.keys(chosen) as (keyof ApprovalView)[]
      const shown = request.value!
      if (settings.some((name) => chosen[name] !== shown[name])) await loadWith({ ...shown, ...chosen })
    },

    /** Nothing for a territory, which has no locations under it. */
    wayDown: (row: LocationRow) =>
      Requests.locationTypeOf(row, request.value!) === 'Territory'
        ? undefined
        : () => decisions.drillDown(Requests.levelUnder(row, request.value!)),
    goBack: () => decisions.back((above) => Requests.levelAbove(above, request.value!)),

    handleOpenForecastDialog: () =>
      filter.open(async (selection) => {
        await loadWith({ ...request.value!, ...(await Requests.filterFieldsOf(selection, level())) })
        applied.value = selection
      }),

    async clearFilter() {
      await loadWith(Requests.unfiltered(level()))
      applied.value = {}
      filter.reset()
    },

    async onDownloadPress() {
      const { Employee_Email } = userData.value
      carried = { Employee_Email }
      await downloadAddress((await flow.download({ ...request.value!, Employee_Email })).URL)
    },

    async onSavePress() {
      const isStillShown = noteVisit()
      const reply = await decisions.save(save)
      const isHalfDecided = decisions.children.some((child) => child.isTouched && isHalfApproved(child))
      const hint = isHalfDecided ? [NEEDS_BOTH_MONTHS] : []
      const message = [textOr(reply.Data, 'Saved successfully.'), ...hint].join('\n\n')
      if (isStillShown()) await flow.afterSave(message, saveRecord(), decisions.reload)
    },

    async onSubmitPress() {
      const isStillShown = noteVisit()
      const reply = await decisions.submit({
        toApprove: () => (isAllowed('needsAllApproved') ? standing() : []),
        save,
        send: () => flow.submit(Requests.submitRecordOf(level())),
      })
      isSubmitted.value = true
      if (isStillShown()) await flow.afterSubmit(textOr(reply.Data, 'Submitted successfully.'))
    },
  })
}

export type Approval = ReturnType<typeof useApproval>
