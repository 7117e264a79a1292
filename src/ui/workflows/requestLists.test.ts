import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { Config } from '@/core/Config'
import { defineRoute } from '@/core/route'
import { useRequestLists } from './requestLists'
import { useSelection } from './selection'

// There is no screen here whose route could be matched: each test asks for its first read itself.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), onRouteMatched() {} }))

beforeEach(() => void vi.spyOn(Config, 'isOnline').mockReturnValue(true))

const viewOf = (title: string, Open: string[], Closed: string[]) => ({
  title,
  lists: { Open: 'Open', Closed: 'Closed' },
  read: vi.fn(async () => ({ Open, Closed })),
})

async function shownLists() {
  const current = viewOf('Current', ['A1', 'A2', 'B1'], ['C1'])
  const history = viewOf('History', ['H1'], ['H2'])
  const lists = useRequestLists({
    route: defineRoute('Requests', '/Requests', async () => ({ default: {} })),
    view: current,
    history,
    lineOf: (code) => ({ code, name: '', details: [] }),
    open() {},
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
