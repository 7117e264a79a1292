import { computed, proxyRefs, shallowReactive, shallowRef, watch } from 'vue'
import { askToLeave } from '@/core/entries'
import { Handled } from '@/core/failures'
import { showAlert } from '@/core/feedback'
import { placeNote } from '@/core/handover'
import { useLoader } from '@/core/loader'
import { askBeforeLeaving, currentMatch, goBack } from '@/core/navigation'
import type { Route } from '@/core/route'
import { afterRefusal, forgetUnanswered, readToSend } from '@/core/service'
import type { Obstacle } from '@/ui/page/holdBack'
import {
  isHalfApproved,
  isRecordedAs,
  overallVerdict,
  withVerdict,
  type Decision,
  type Verdict,
} from './verdicts'

/** What becomes of an approved location at the next press. Nothing leaves it approved. */
export type Rejection = { verdict: Verdict; reason?: string } | undefined

/** By name. Only what both have under the same name is compared. */
export type PlanState = Record<string, unknown>

export interface DecisionsDescription<Request, Page, Row> {
  /** The screens of one visit: the approval itself, and those on which it shows a location's plan. */
  flow: readonly Route[]
  read(request: Request): Promise<Page>
  rowsOf(page: Page): readonly Row[]
  /** As the service has it. `depth` counts the steps down from the location that was opened. */
  decisionOf(row: Row, depth: number): Decision
  /** What changes with the location's plan alone. A figure that depends on the view has the view in its name. */
  planOf(row: Row, request: Request): PlanState
  /** Until then it is the location's turn. */
  isSubmitted(row: Row): boolean
  mayDecide(page: Page, depth: number, request: Request): boolean
  /** Only the service knows for certain who has submitted, so no decision is held back here. */
  decidesEarly: boolean
  /** A rejection that the service has recorded can't be taken back here. */
  locksRejections: boolean
  askRejection(decision: Decision): Promise<Rejection>
  /** Told at a submit while a location isn't approved. */
  notAllApproved: string
}

export interface Child<Row> extends Decision {
  row: Row
  isEnabled: boolean
  isSubmitted: boolean
  /** Why it can't be decided on yet, as far as we know: a press asks again. */
  waitsFor: Obstacle
  /** It was pressed since the page was read, whatever it has come to. */
  isTouched: boolean
}

/**
 * - Not saved, with `plan`: decided on what he saw.
 * - Not saved, without it: he has opened the location's own plan since, or a save has recorded only a part of it, as it
 *   does of one month's approval. The next read notes the plan as it is then.
 * - Saved, always without it: until the next read, which drops it.
 */
interface Kept {
  decision: Decision
  /** What the service has, as far as we know. */
  recorded: Decision
  /** What he has decided on. Absent where the next read is expected to bring a changed plan. */
  plan?: PlanState
  /** The service has it, and the next read will show it. */
  isSaved: boolean
}

interface Submission<Reply> {
  send: () => Promise<Reply>
  save?: () => Promise<unknown>
  /** All rows, unless some needn't be or only look so. */
  toApprove?: () => readonly Decision[]
}

const isSamePlan = (before: PlanState, now: PlanState) =>
  Object.keys(now).every((name) => !(name in before) || String(before[name]) === String(now[name]))

/** What becomes of a kept decision once its row is read again. A save whose answer was lost is seen here too. */
function fateOf(
  { decision, plan, isSaved }: Kept,
  recorded: Decision,
  planNow: PlanState,
): 'served' | 'stands' | 'outdated' {
  if (isSaved) return 'served'
  if (!plan || isSamePlan(plan, planNow)) return 'stands'
  return isRecordedAs(recorded, decision) ? 'served' : 'outdated'
}

/**
 * A manager's page of the locations under one location, with his decisions on them and the way down and up. A
 * decision lasts for the whole visit, until the service has it or the location's plan has changed.
 */
export function useDecisions<Request, Page, Row>(description: DecisionsDescription<Request, Page, Row>) {
  const loader = useLoader(async (trail: Request[]) => ({
    trail,
    page: await description.read(trail.at(-1)!),
  }))
  const opened = shallowRef<Request[]>([])
  const trail = computed(() => loader.data.value?.trail ?? opened.value)
  const page = computed(() => loader.data.value?.page)
  const depth = computed(() => Math.max(0, trail.value.length - 1))
  /** How far down the user has gone at this place, whatever the screen has shown since. */
  const left = placeNote<Request[]>()
  watch(trail, left.set, { flush: 'sync' })
  const mayDecide = computed(
    () => !!page.value && description.mayDecide(page.value, depth.value, trail.value.at(-1)!),
  )

  const kept = shallowReactive(new Map<string, Kept>())
  const isUnsaved = ({ isSaved, recorded, decision }: Kept) => !isSaved && !isRecordedAs(recorded, decision)

  const unfinished = "This approval isn't saved."
  askBeforeLeaving(description.flow, {
    unfinished,
    isFilled: () => [...kept.values()].some(isUnsaved),
  })
  watch(currentMatch, (match) => {
    if (!description.flow.some(({ name }) => name === match?.name)) kept.clear()
  })

  function whyNotYet(recorded: Decision, isSubmitted: boolean): Obstacle {
    const { locksRejections, decidesEarly } = description
    const verdict = overallVerdict(recorded)
    if (verdict === 'rejected' && locksRejections)
      return `${recorded.name} was sent back, and has not submitted again yet.`
    return verdict === 'pending' && !isSubmitted && !decidesEarly && `${recorded.name} has not submitted yet.`
  }

  const children = computed(() =>
    (page.value ? description.rowsOf(page.value) : []).map((row): Child<Row> => {
      const recorded = description.decisionOf(row, depth.value)
      const isOwnTurn = mayDecide.value && !!recorded.name
      const isLocked = description.locksRejections && overallVerdict(recorded) === 'rejected'
      const isEnabled = isOwnTurn && !isLocked
      const own = isEnabled ? kept.get(recorded.code) : undefined
      const isSubmitted = description.isSubmitted(row)
      return {
        ...(own?.decision ?? recorded),
        row,
        isEnabled,
        isSubmitted,
        waitsFor: isOwnTurn && !own && whyNotYet(recorded, isSubmitted),
        isTouched: !!own,
      }
    }),
  )

  const keptOnShow = () => children.value.flatMap(({ code, isTouched }) => (isTouched ? kept.get(code)! : []))

  /** Gives the names of the locations whose plans have changed since he decided on them. */
  function dropOutdated() {
    const outdated: string[] = []
    for (const row of description.rowsOf(page.value!)) {
      const recorded = description.decisionOf(row, depth.value)
      const own = kept.get(recorded.code)
      if (!own) continue
      const plan = description.planOf(row, trail.value.at(-1)!)
      const fate = fateOf(own, recorded, plan)
      // Whatever was sent of it without an answer is undone by now, so that the same decision is a new one.
      if (fate !== 'served') forgetUnanswered()
      if (fate === 'stands') Object.assign(own, { recorded, plan: { ...own.plan, ...plan } })
      else kept.delete(recorded.code)
      if (fate === 'outdated') outdated.push(recorded.name)
    }
    return outdated
  }

  /** Resolves with whether all decisions still stand. */
  async function show(next: Request[]) {
    await loader.load(next)
    const outdated = dropOutdated()
    if (outdated.length)
      void showAlert(
        `Something has changed since you decided on ${outdated.join(', ')}. Please decide again.`,
      )
    return !outdated.length
  }

  /** One that was taken back while its location works on the plan again would have every further save refused. */
  function restoreRejections() {
    for (const [code, { recorded, decision }] of kept)
      if (overallVerdict(recorded) === 'rejected' && overallVerdict(decision) !== 'rejected')
        kept.delete(code)
  }

  /** What the service refuses has moved on since it was read. */
  const sendOrReread = <Reply>(send: () => Promise<Reply>) =>
    send().catch(afterRefusal(() => show(trail.value).then(restoreRejections)))

  /** A save sends every row, and would reject again what was corrected meanwhile. A changed plan stops it. */
  async function readFirst() {
    if (!(await readToSend(() => show(trail.value)))) throw new Handled('A plan has changed')
  }

  async function sendDecisions<Reply>(send: () => Promise<Reply>) {
    const reply = await sendOrReread(send)
    for (const own of keptOnShow()) {
      // What can't be recorded, the approval of one month alone, is still to be saved.
      Object.assign(own, { isSaved: !isHalfApproved(own.decision), recorded: own.decision, plan: undefined })
    }
    return reply
  }

  /**
   * A row that lies with its location may have moved on since it was read. Then it only shows that, and the next press
   * decides: this one was meant for what stood there before.
   */
  async function isStillAsSeen({ code, row, waitsFor }: Child<Row>) {
    const planOf = (seen: Row) => description.planOf(seen, trail.value.at(-1)!)
    if (!(await show(trail.value))) return false
    const now = children.value.find((child) => child.code === code)
    if (now?.waitsFor) await showAlert(now.waitsFor)
    return !!now && !waitsFor && isSamePlan(planOf(row), planOf(now.row))
  }

  async function nextVerdict(child: Child<Row>, month: number): Promise<Rejection> {
    if (child.verdicts[month] === 'approved') return description.askRejection(child)
    return { verdict: child.verdicts[month] === 'pending' ? 'approved' : 'pending' }
  }

  async function open(requests: Request[]) {
    loader.clear()
    kept.clear()
    opened.value = requests
    await show(requests)
  }

  return proxyRefs({
    state: loader.state,
    /** The request and the depth are always those of `page`: a read that fails changes none of the three. */
    page,
    request: computed(() => trail.value.at(-1)),
    depth,
    children,
    mayDecide,
    /** Starts a visit at the location of this request. */
    open: (request: Request) => open([request]),
    /** The same, but who comes back to this place finds the location at which he left it. */
    openAsLeft: (request: Request) => open(left.value ?? [request]),
    /** Reads the level on show again, or another view of it. */
    async reload(request = trail.value.at(-1)!) {
      await show(trail.value.with(-1, request))
    },
    async drillDown(request: Request) {
      await show([...trail.value, request])
    },
    /**
     * One level up, or out of the screen. `adapt` may carry the present view settings into the request above. No save
     * there sends what was decided here.
     */
    async back(adapt = (above: Request) => above) {
      if (!depth.value) return goBack()
      const unsaved = keptOnShow().filter(isUnsaved)
      if (unsaved.length && !(await askToLeave({ unfinished }))) return
      const above = trail.value.slice(0, -1)
      await show(above.with(-1, adapt(above.at(-1)!)))
      for (const { decision } of unsaved) kept.delete(decision.code)
    },
    /** Pending, approved, rejected with a reason, and pending again. */
    async step(child: Child<Row>, month = 0) {
      const isSentBack = !child.isTouched && overallVerdict(child) === 'rejected'
      if ((child.waitsFor || isSentBack) && !(await isStillAsSeen(child))) return
      const next = child.isEnabled && (await nextVerdict(child, month))
      if (!next) return
      const standing = kept.get(child.code) ?? {
        recorded: description.decisionOf(child.row, depth.value),
        plan: description.planOf(child.row, trail.value.at(-1)!),
      }
      const decision = withVerdict(child, month, next.verdict, next.reason)
      kept.set(child.code, { ...standing, decision, isSaved: false })
    },
    /** The manager goes to the location's own plan, and may change it himself. */
    expectChange(code: string) {
      const own = kept.get(code)
      if (own) own.plan = undefined
    },
    /** Runs what sends the decisions on show. */
    async save<Reply>(send: () => Promise<Reply>) {
      await readFirst()
      return sendDecisions(send)
    },
    /**
     * Runs what submits the location on show, once all of `toApprove` are approved. Where that doesn't send the
     * decisions, `save` does so before, if the service lacks any.
     */
    async submit<Reply>({ send, save, toApprove = () => children.value }: Submission<Reply>) {
      await readFirst()
      // An earlier submit without an answer would have closed it. It hasn't arrived, or the location was sent back since.
      if (mayDecide.value) forgetUnanswered()
      if (!toApprove().every((row) => overallVerdict(row) === 'approved')) {
        await showAlert(description.notAllApproved)
        throw new Handled('A location is not approved')
      }
      if (save && keptOnShow().some(({ isSaved }) => !isSaved)) await sendDecisions(save)
      const reply = await sendOrReread(send)
      for (const own of keptOnShow()) own.isSaved = true
      return reply
    },
  })
}
