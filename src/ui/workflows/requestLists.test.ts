import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { Config } from '@/core/Config'
import { turnToPlace } from '@/core/handover'
import { currentMatch, currentURL, previousURL } from '@/core/navigation'
import { defineRoute } from '@/core/route'
import { openNextOn, useRequestLists } from './requestLists'
import { useSelection } from './selection'

// There is no screen here whose route could be matched: each test asks for its first read itself.
const screen = vi.hoisted(() => ({ arrive: async () => {} }))
vi.mock('@/core/navigation', async (original) => ({
  ...(await original<object>()),
  onRouteMatched: (_route: unknown, enter: typeof screen.arrive) => void (screen.arrive = enter),
}))

beforeEach(() => void vi.spyOn(Config, 'isOnline').mockReturnValue(true))

const Requests = defineRoute('Requests', '/Requests', async () => ({ default: {} }))

const viewOf = (title: string, Open: string[], Closed: string[]) => ({
  title,
  lists: { Open: 'Open', Closed: 'Closed' },
  read: vi.fn(async () => ({ Open, Closed })),
})

function turnTo(name: string, position?: number) {
  places = position ?? places + 1
  turnToPlace(places, !position)
  previousURL.value = currentURL.value
  currentURL.value = `#/${name}`
  currentMatch.value = { name, args: {} }
}
let places = 0

async function shownLists() {
  const current = viewOf('Current', ['A1', 'A2', 'B1'], ['C1'])
  const history = viewOf('History', ['H1'], ['H2'])
  const lists = useRequestLists({
    route: Requests,
    view: current,
    history,
    lineOf: (code) => ({ code, name: '', details: [] }),
    // As with approvals, whose address is the same for all.
    open: () => turnTo('Request'),
  })
  const selection = useSelection(lists, 'Open')
  await lists.show()
  await nextTick()
  const onShow = () => [lists.view.title, ...lists.shown!.lines.map(({ code }) => code)]
  return { lists, selection, current, history, onShow }
}

test('a switch that fails leaves title, list and rows together, and can be tried again', async () => {
  const { lists, history, onShow } = await shownLists()
  lists.choose('Closed')
  history.read.mockRejectedValueOnce(new Error('No answer'))
  await expect(lists.show(history)).rejects.toThrow('No answer')
  expect(lists.state).toBe('failed')
  expect(onShow()).toEqual(['Current', 'C1'])

  await lists.show(lists.wanted)
  expect(onShow()).toEqual(['History', 'H1'])
})

test('the switch leads to the history and back', async () => {
  const { lists, onShow } = await shownLists()
  await lists.history!.toggle()
  expect([lists.history!.isOnShow, ...onShow()]).toEqual([true, 'History', 'H1'])
  await lists.history!.toggle()
  expect([lists.history!.isOnShow, ...onShow()]).toEqual([false, 'Current', 'A1', 'A2', 'B1'])
})

test('a slow switch that was overtaken changes nothing', async () => {
  const { lists, current, history, onShow } = await shownLists()
  let answer!: () => void
  history.read.mockReturnValueOnce(
    new Promise((resolve) => (answer = () => resolve({ Open: ['H1'], Closed: [] }))),
  )
  const overtaken = lists.show(history)
  await lists.show(current)
  answer()
  await expect(overtaken).rejects.toThrow()
  expect(onShow()).toEqual(['Current', 'A1', 'A2', 'B1'])
})

test('back from an earlier request, the list is not the one from which a later one was opened', async () => {
  const { lists, onShow } = await shownLists()
  const openFrom = async (list: 'Open' | 'Closed') => {
    turnTo('Requests')
    await screen.arrive()
    lists.choose(list)
    await lists.open(lists.shown!.lines[0]!.row)
    return places
  }
  const first = await openFrom('Open')
  const second = await openFrom('Closed')
  const backFrom = async (request: number) => {
    turnTo('Request', request)
    turnTo('Requests', request - 1)
    await screen.arrive()
    return onShow()
  }
  expect(await backFrom(second)).toEqual(['Current', 'C1'])
  expect(await backFrom(first)).toEqual(['Current', 'A1', 'A2', 'B1'])
})

test.each([
  ['as it was left', () => {}, 'h', ['History', 'H2']],
  ['on what was added there', () => openNextOn(Requests, 'MyPending'), '', ['Current', 'A1', 'A2', 'B1']],
])('back from elsewhere, the screen opens %s', async (_case, add, sought, shown) => {
  const { lists, onShow } = await shownLists()
  turnTo('Requests')
  const place = places
  await screen.arrive()
  await lists.history!.toggle()
  lists.choose('Closed')
  lists.search('h')
  turnTo('NewRequest')
  add()
  turnTo('Requests', place)
  await screen.arrive()
  await nextTick()
  expect([lists.sought, onShow()]).toEqual([sought, shown])
})

test.each([
  ['ends once both are decided', [], ''],
  ['stays while both wait', ['A1', 'A2'], 'a'],
  ['stays while one of them waits', ['A2'], 'a'],
])('a search that has found two requests %s', async (_case, left, sought) => {
  const { lists, current } = await shownLists()
  const place = places + 1
  turnTo('Requests')
  await screen.arrive()
  lists.search('a')
  await lists.openTogether(['A1', 'A2'], () => turnTo('Decision'))
  current.read.mockResolvedValue({ Open: [...left, 'B1'], Closed: ['A0'] })
  // Some decisions lead back over another screen, and any may be followed by a look elsewhere.
  for (const screenBefore of ['Request', 'Customers']) {
    turnTo(screenBefore)
    turnTo('Requests', place)
    await screen.arrive()
    expect(lists.sought).toBe(sought)
  }
})

test('what he seeks while the list is read anew after a decision stays', async () => {
  const { lists, current } = await shownLists()
  turnTo('Requests')
  await screen.arrive()
  lists.search('a')
  await lists.open('A1')
  current.read.mockResolvedValue({ Open: ['B1'], Closed: ['C1'] })
  turnTo('Requests', places - 1)
  const arrival = screen.arrive()
  lists.search('x')
  await arrival
  expect(lists.sought).toBe('x')
})

test.each([
  ['stays in another list where it finds something', '1', '1'],
  ['ends in one where it finds nothing', 'a', ''],
])('a search %s', async (_case, typed, sought) => {
  const { lists, onShow } = await shownLists()
  lists.search(typed)
  lists.choose('Closed')
  await nextTick()
  expect([lists.sought, onShow()]).toEqual([sought, ['Current', 'C1']])
})

test('ticked rows come in the order of their list, and never one that the search hides', async () => {
  const { lists, selection } = await shownLists()
  for (const row of ['B1', 'A2', 'A1', 'A2']) selection.toggle(row)
  expect(selection.rows).toEqual(['A1', 'B1'])
  lists.search('b ')
  await nextTick()
  expect(selection.rows).toEqual(['B1'])
})

test.each<[string, (shown: Awaited<ReturnType<typeof shownLists>>) => unknown]>([
  ['another list', ({ lists }) => lists.choose('Closed')],
  ['another read', ({ lists }) => lists.show()],
  [
    'a switch that fails',
    ({ lists, history }) => {
      history.read.mockRejectedValueOnce(new Error('No answer'))
      return expect(lists.show(history)).rejects.toThrow()
    },
  ],
])('%s takes the ticks away', async (_name, act) => {
  const shown = await shownLists()
  shown.selection.toggle('A1')
  await act(shown)
  await nextTick()
  shown.lists.choose('Open')
  expect(shown.selection.rows).toEqual([])
})
