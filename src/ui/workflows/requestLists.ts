import { computed, proxyRefs, shallowReactive, shallowRef, watch } from 'vue'
import type { RequestList } from '@/core/approval'
import { Config } from '@/core/Config'
import { checkInternetConnection } from '@/core/connection'
import { placeNote } from '@/core/handover'
import { useLoader } from '@/core/loader'
import { currentMatch, currentURL, onRouteMatched, previousURL } from '@/core/navigation'
import type { Route } from '@/core/route'
import { contains } from '@/core/text'
import { startAtTop } from '../page/scrollNote'
import { awaitedStatus, isOwnTurn, shownStatus, type Status } from './status'

/** How a request shows in its list. The search looks in `code` and `name`. */
export interface RequestLine {
  code: string
  name: string
  /** After the code: dates, places, people. */
  details: string[]
  /** What somebody has written on it, such as why it was rejected. It follows the details. */
  remark?: string | null
  /** An amount, ready to be shown. */
  figure?: string
  status?: Status
  /** It lies with somebody else, also where it stands among what waits for the user. */
  isOthersTurn?: boolean
  /** It is only listed: there is nothing behind it to open. */
  opensNothing?: boolean
  /** Lines with the same block stand together under it as their heading. */
  block?: string
}

/** Where nobody knows its name, the code heads the line. */
export type DescribedLine = Omit<RequestLine, 'name'> & { name?: string | null }

/** Beside a code and a status, a phone has room for some twenty letters. */
export const isCutOff = ({ remark }: RequestLine) => !!remark && remark.length > 20

export type Captions<Key extends string> = Partial<Record<Key, string>>

/** A list that is missing is an empty one. */
export type RowsByList<Key extends string, Row> = Partial<Record<Key, Row[]>>

/** What one read puts on show: the current requests, their history, the tasks of one role. */
export interface RequestView<Key extends string, Row> {
  title: string
  subtitle?: string | null
  /** The lists' captions, in their order. A view opens on the first list that isn't empty. */
  lists: Captions<Key> | ((rows: RowsByList<Key, unknown>) => Captions<Key>)
  read(): Promise<RowsByList<Key, Row>>
  /** Stands in for `read` while there is no connection. */
  readOffline?(): Promise<RowsByList<Key, Row>>
}

type ReplyOf<View> = View extends { read(): Promise<infer Reply> } ? Reply : never

export interface RequestListsDescription<Key extends string, Row, View extends RequestView<Key, Row>> {
  route: Route
  /** The intersection is only what `Key` and `Row` are inferred from. */
  view: View & RequestView<Key, Row>
  /** What has ended. A switch beside the search leads there and back. */
  history?: NoInfer<View>
  /**
   * Chooses the view before a visit's first read; it may ask the user. `left` is the view that he had at this place, or
   * from which he opened the request that he comes from. Without this, he finds that view again, or else `view`.
   */
  viewOnArrival?(left: NoInfer<View> | undefined): NoInfer<View> | Promise<NoInfer<View>>
  lineOf(row: NoInfer<Row>, list: NoInfer<Key>): DescribedLine
  open(row: NoInfer<Row>, list: NoInfer<Key>): unknown
}

export interface ShownList<Key extends string, Row> {
  key: Key
  caption: string
  lines: (RequestLine & { row: Row })[]
}

export interface RequestListsState<
  Key extends string,
  Row,
  View extends RequestView<Key, Row> = RequestView<Key, Row>,
> {
  /** The view on show. After a switch that failed, it is still the earlier one. */
  readonly view: View
  /** The view that was asked for last. */
  readonly wanted: View
  /** Only where there is one. */
  readonly history: { isOnShow: boolean; toggle(): Promise<void> } | undefined
  /** What `view` has read, with whatever it holds beside the lists. */
  readonly reply: ReplyOf<View> | undefined
  readonly state: 'idle' | 'loading' | 'loaded' | 'failed'
  readonly sought: string
  /** Narrowed by the search; none until something has been read. */
  readonly all: ShownList<Key, Row>[]
  readonly shown: ShownList<Key, Row> | undefined
  /** Reads a view and puts it on show; without one, reads the view on show again. */
  show(view?: View): Promise<void>
  search(text: string): void
  choose(list: Key): void
  open(row: Row): Promise<void>
  /** Opens what is for several rows of the list on show, as `open` does for one. */
  openTogether(rows: Row[], open: () => unknown): Promise<void>
}

/** What the user has chosen at one place in the history, and finds again there. */
interface Choices<Key extends string, View> {
  /** The view that was read last. */
  view?: View
  list?: Key
  sought: string
  /** What he went on to with this search. Some requests have the same address. */
  opened?: { url: string | null; list: Key; lines: RequestLine[] }
}

const nextLists = new Map<string, string>()

/** The list on which the screen opens when it is come to next, where a request has just been added to it. */
export const openNextOn = (route: Route, list: RequestList | 'Processing' | 'Open') =>
  void nextLists.set(route.name, list)

/** The state behind `RequestLists`. It reads at every match of the route, and when the signal comes back. */
export function useRequestLists<Key extends string, Row, View extends RequestView<Key, Row>>(
  description: RequestListsDescription<Key, Row, View>,
): RequestListsState<Key, Row, View> {
  const { data, state, load, clear } = useLoader(async (view: View) => ({
    view,
    rows: await (view.readOffline && !Config.isOnline() ? view.readOffline() : view.read()),
  }))
  const wanted = shallowRef<View>(description.view)
  const view = computed<View>(() => data.value?.view ?? wanted.value)
  const choicesHere = placeNote<Choices<Key, View>>()
  const choices = shallowRef<Choices<Key, View>>(shallowReactive({ sought: '' }))
  const sought = computed(() => choices.value.sought)
  let isChoosingView = false

  const unsearched = computed(() =>
    data.value ? listsOf(data.value.view, data.value.rows, description) : [],
  )
  const all = computed(() => unsearched.value.map((list) => narrowed(list, sought.value)))
  const shown = computed(
    () =>
      all.value.find(({ key }) => key === choices.value.list) ??
      all.value.find(({ lines }) => lines.length) ??
      all.value[0],
  )

  async function read(next: View) {
    wanted.value = next
    await load(next)
    if (choices.value.view && choices.value.view !== next) choices.value.list = undefined
    choices.value.view = next
  }

  /** Without a connection it tells nobody, since nobody has asked. */
  async function readUnasked(next: View) {
    if (next.readOffline || Config.isOnline()) return read(next)
    wanted.value = next
    clear()
  }

  /** It has done its work once what it found is decided, unless it finds another that waits there. */
  function endServedSearch({ list: key, lines }: NonNullable<Choices<Key, View>['opened']>) {
    const list = unsearched.value.find((list) => list.key === key)
    if (!list) return
    const present = list.lines.filter(({ code }) => lines.some((line) => line.code === code))
    if (present.some((line) => !lines.some(isOwnTurn) || isOwnTurn(line))) return
    // Where a decided request stays in its list, the others there needn't wait for him either.
    const found = narrowed(list, sought.value).lines.filter((other) => !present.length || isOwnTurn(other))
    if (!found.length) choices.value.sought = ''
  }

  /** The choices of the place come to. Whoever comes straight from what he opened takes his along to a new one. */
  function choicesOnArrival(): Choices<Key, View> {
    const [last, own] = [choices.value, choicesHere.value]
    const isFromOpened = last.opened?.url === previousURL.value
    if (isFromOpened && (own ?? last) === last) return own ?? { ...last }
    clear()
    const list = nextLists.get(description.route.name) as Key | undefined
    nextLists.delete(description.route.name)
    if (!list) return own ?? { sought: '' }
    // What was just added may be in another view than the one that he left here, and not what he sought.
    startAtTop()
    return { list, sought: '' }
  }

  onRouteMatched(description.route, async () => {
    choices.value = shallowReactive(choicesOnArrival())
    choicesHere.set(choices.value)
    const { view: left } = choices.value
    if (!data.value) wanted.value = left ?? description.view
    isChoosingView = true
    const first = (await description.viewOnArrival?.(left)) ?? left ?? description.view
    isChoosingView = false
    await readUnasked(first)
    // Unless he has begun another search meanwhile.
    if (choices.value.opened) endServedSearch(choices.value.opened)
  })

  watch(
    () => checkInternetConnection.status,
    (status) =>
      status === 'online' &&
      !isChoosingView &&
      currentMatch.value?.name === description.route.name &&
      readUnasked(view.value),
  )

  // A search goes through all lists, and shows the first in which it finds something.
  watch([sought, data], () => {
    if (data.value && sought.value && !shown.value?.lines.length) choices.value.list = undefined
  })

  async function show(next: View = view.value) {
    if (next.readOffline || Config.isInternetAvailable()) await read(next)
  }

  const search = (sought: string) => void Object.assign(choices.value, { sought, opened: undefined })

  /** Where the search has found something, the list's count invites to it. A list without a hit is shown whole. */
  function choose(list: Key) {
    if (!all.value.some(({ key, lines }) => key === list && lines.length)) search('')
    choices.value.list = list
  }

  async function openTogether(rows: Row[], open: (list: Key) => unknown) {
    const { key: list, lines } = shown.value!
    const here = choices.value
    here.list = list
    const opened = lines.filter(({ row }) => rows.includes(row))
    await open(list)
    if (currentMatch.value?.name !== description.route.name)
      here.opened = { url: currentURL.value, list, lines: opened }
  }

  const history = computed(() => {
    const isOnShow = view.value === description.history
    const other = isOnShow ? description.view : description.history
    return other && { isOnShow, toggle: () => show(other) }
  })

  return proxyRefs({
    view,
    wanted,
    history,
    reply: computed(() => data.value?.rows as ReplyOf<View> | undefined),
    state,
    sought,
    all,
    shown,
    show,
    search,
    choose,
    open: (row: Row) => openTogether([row], (list) => description.open(row, list)),
    openTogether,
  })
}

function listsOf<Key extends string, Row>(
  view: RequestView<Key, Row>,
  rows: RowsByList<Key, Row>,
  { lineOf }: { lineOf(row: Row, list: Key): DescribedLine },
): ShownList<Key, Row>[] {
  const captions = typeof view.lists === 'function' ? view.lists(rows) : view.lists
  return (Object.entries(captions) as [Key, string][]).map(([key, caption]) => ({
    key,
    caption,
    lines: inBlocks((rows[key] ?? []).map((row) => ({ row, ...completed(lineOf(row, key), caption) }))),
  }))
}

/** With a heading, and with the status as the user is told it. */
function completed(line: DescribedLine, caption: string): RequestLine {
  const isAwaited = caption === MY_PENDING && !line.isOthersTurn
  return {
    ...line,
    name: line.name || line.code,
    status: isAwaited ? awaitedStatus(line.status) : line.status && shownStatus(line.status),
  }
}

/** Blocks stand in the order in which they first appear. */
const inBlocks = <Line extends RequestLine>(lines: Line[]) =>
  [...new Set(lines.map(({ block }) => block))].flatMap((own) => lines.filter(({ block }) => block === own))

const narrowed = <Key extends string, Row>(list: ShownList<Key, Row>, text: string) => ({
  ...list,
  lines: list.lines.filter(({ code, name }) => contains(code, text) || contains(name, text)),
})

/** For a view whose lists the service decides: after the known ones come all others but the `dropped`. */
export const captionsAndOthers =
  (known: Captions<string>, dropped: readonly string[] = []) =>
  (rows: RowsByList<string, unknown>): Captions<string> => {
    const others = Object.keys(rows).filter((name) => !(name in known) && !dropped.includes(name))
    return { ...known, ...Object.fromEntries(others.map((name) => [name, name])) }
  }

/** The caption of what waits for the user, in every flow. */
export const MY_PENDING = 'My Pending'

/** For the flows that have just the lists of the approval chain. */
export const APPROVAL_LISTS: Record<RequestList, string> = {
  MyPending: MY_PENDING,
  InProgress: 'In Progress',
  UnActioned: 'Unactioned',
  Actioned: 'Actioned',
  Completed: 'Completed',
  Rejected: 'Rejected',
}
