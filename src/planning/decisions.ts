import { computed, proxyRefs, shallowReactive, shallowRef } from 'vue'
import { Handled } from '@/core/failures'
import { showAlert } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { goBack } from '@/core/navigation'
import { isHalfApproved, overallVerdict, withVerdict, type Decision, type Verdict } from './verdicts'

/** What becomes of an approved location at the next press. Nothing leaves it approved. */
export type Rejection = { verdict: Verdict; reason?: string } | undefined

export interface DecisionsDescription<Request, Page, Row> {
  read(request: Request): Promise<Page>
  rowsOf(page: Page): readonly Row[]
  /** As the service has it. `depth` counts the steps down from the location that was opened. */
  decisionOf(row: Row, depth: number): Decision
  mayDecide(page: Page, depth: number, request: Request): boolean
  /** A rejection that the service has recorded can't be taken back here. */
  locksRejections: boolean
  askRejection(decision: Decision): Promise<Rejection>
  /** The alert of `requireAllApproved`. */
  notAllApproved: string
}

export interface Child<Row> extends Decision {
  row: Row
  isEnabled: boolean
  /** It was pressed since the page was read, whatever it has come to. */
  isTouched: boolean
}

export interface Decisions<Request, Page, Row> {
  readonly state: 'idle' | 'loading' | 'loaded' | 'failed'
  /** The request and the depth are always those of `page`: a read that fails changes none of the three. */
  readonly page: Page | undefined
  readonly request: Request | undefined
  readonly depth: number
  readonly children: Child<Row>[]
  readonly mayDecide: boolean
  /** Starts a visit at the location of this request. */
  open(request: Request): Promise<void>
  /** Reads the level on show again, with another request if given. It drops unsaved decisions. */
  reload(request?: Request): Promise<void>
  /** After a save. What can't be recorded, the approval of one month alone, stays as it was. */
  reloadSaved(): Promise<void>
  /**
   * Reads the level again, or another view of its locations, in which the unsaved decisions stand as they were.
   * A save begins with it: it sends every row, and would reject again what was corrected since the page was read.
   */
  reloadKeeping(request?: Request): Promise<void>
  drillDown(request: Request): Promise<void>
  /** One level up, or out of the screen. `adapt` may carry the present view settings into the request above. */
  back(adapt?: (above: Request) => Request): Promise<void>
  /** Pending, approved, rejected with a reason, and pending again. */
  step(child: Child<Row>, month?: number): Promise<void>
  /** Tells the user and stops the handler, unless every row is approved. */
  requireAllApproved(): Promise<void>
  /** Runs `save` if the screen holds decisions that the service doesn't have. */
  saveIfChanged(save: () => Promise<unknown>): Promise<void>
}

/** A manager's page of the locations under one location, with his decisions on them and the way down and up. */
export function useDecisions<Request, Page, Row>(
  description: DecisionsDescription<Request, Page, Row>,
): Decisions<Request, Page, Row> {
  const loader = useLoader(async (trail: Request[]) => ({
    trail,
    page: await description.read(trail.at(-1)!),
  }))
  const opened = shallowRef<Request[]>([])
  const trail = computed(() => loader.data.value?.trail ?? opened.value)
  const page = computed(() => loader.data.value?.page)
  const depth = computed(() => Math.max(0, trail.value.length - 1))
  const mayDecide = computed(
    () => !!page.value && description.mayDecide(page.value, depth.value, trail.value.at(-1)!),
  )

  const changes = shallowReactive(new Map<string, Decision>())
  let isSaved = true

  const children = computed(() =>
    (page.value ? description.rowsOf(page.value) : []).map((row): Child<Row> => {
      const recorded = description.decisionOf(row, depth.value)
      const isLocked = description.locksRejections && overallVerdict(recorded) === 'rejected'
      const isEnabled = mayDecide.value && !!recorded.name && !isLocked
      const changed = isEnabled && changes.get(recorded.code)
      return { ...(changed || recorded), row, isEnabled, isTouched: !!changed }
    }),
  )

  async function show(next: Request[]) {
    await loader.load(next)
    changes.clear()
    isSaved = true
  }

  async function nextVerdict(child: Child<Row>, month: number): Promise<Rejection> {
    if (child.verdicts[month] === 'approved') return description.askRejection(child)
    return { verdict: child.verdicts[month] === 'pending' ? 'approved' : 'pending' }
  }

  const decisions = {
    state: loader.state,
    page,
    request: computed(() => trail.value.at(-1)),
    depth,
    children,
    mayDecide,
    open(request: Request) {
      loader.clear()
      opened.value = [request]
      return show(opened.value)
    },
    reload: (request = trail.value.at(-1)!) => show(trail.value.with(-1, request)),
    async reloadSaved() {
      const unrecorded = [...changes].filter(([, decision]) => isHalfApproved(decision))
      await show(trail.value)
      for (const [code, decision] of unrecorded) changes.set(code, decision)
    },
    reloadKeeping: async (request = trail.value.at(-1)!) =>
      void (await loader.load(trail.value.with(-1, request))),
    drillDown: (request: Request) => show([...trail.value, request]),
    async back(adapt = (above: Request) => above) {
      if (!depth.value) return goBack()
      const above = trail.value.slice(0, -1)
      await show(above.with(-1, adapt(above.at(-1)!)))
    },
    async step(child: Child<Row>, month = 0) {
      const next = child.isEnabled && (await nextVerdict(child, month))
      if (!next) return
      changes.set(child.code, withVerdict(child, month, next.verdict, next.reason))
      isSaved = false
    },
    async requireAllApproved() {
      if (children.value.every((child) => overallVerdict(child) === 'approved')) return
      await showAlert(description.notAllApproved)
      throw new Handled('A location is not approved')
    },
    async saveIfChanged(save: () => Promise<unknown>) {
      if (isSaved) return
      await save()
      isSaved = true
    },
  }
  return proxyRefs(decisions) as Decisions<Request, Page, Row>
}
