import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { mayLeave, unfinishedEntries } from '@/core/entries'
import { Handled, goOn } from '@/core/failures'
import { installPresenter } from '@/core/feedback'
import { currentMatch } from '@/core/navigation'
import { defineRoute, type Route } from '@/core/route'
import { ServiceFailure } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import { EXISTS_ALREADY } from '@/device/http'
import { useNewRecord } from './newRecord'
import { useRecordForm } from './recordForm'

const screen = vi.hoisted(() => ({}) as { arrive(args?: unknown): Promise<unknown> })
vi.mock('@/core/navigation', async (original) => ({
  ...(await original<object>()),
  onRouteMatched: (_route: Route, enter: typeof screen.arrive) => void (screen.arrive = enter),
}))

const routeOf = (name: string) => defineRoute(name, `/${name}`, async () => ({ default: {} }))
const routes = { create: routeOf('Create'), update: routeOf('Update'), list: routeOf('List') }
const blank = () => ({ place: '', remarks: '' })
const unfinished = "This visit isn't submitted."

let scope: EffectScope
beforeEach(() => {
  scope = effectScope()
  installPresenter({ box: async () => 'Stay', toast: () => {}, waiting: () => {} })
})
afterEach(() => scope.stop())

const isAsked = async (name: string) => !(await mayLeave(name, ['Home']))

test('a new form asks for what the user has entered, also while its choices are read, not for its defaults', async () => {
  let choicesCome!: () => void
  const leave = vi.fn(() => isAsked('Create'))
  const { form, submit } = scope.run(() =>
    useNewRecord({
      unfinished,
      route: routes.create,
      blank,
      nameOf: ({ place }) => place,
      describe: () => [],
      async start(visit) {
        visit.place = 'Nashik'
        await new Promise<void>((resolve) => (choicesCome = resolve))
      },
      send: async () => {},
      leave,
    }),
  )!
  currentMatch.value = { name: 'Create', args: {} }
  const arrival = screen.arrive()
  expect(await isAsked('Create')).toBe(false)
  form.record.value.remarks = 'Met the owner'
  choicesCome()
  await arrival
  expect(await isAsked('Create')).toBe(true)
  await submit()
  expect(await leave.mock.results[0]!.value).toBe(false)
})

test.each([
  ['a new one that keeps its entries', 'Create', { isRead: true, startsBlank: false }, false],
  ['a new one that is blank at each arrival', 'Create', { isRead: true, startsBlank: true }, true],
  ['a stored one', 'Update', { isRead: true, startsBlank: false }, true],
  ['a stored one that could not be read again', 'Update', { isRead: false, startsBlank: false }, false],
])('leaving a changed form for %s', async (_form, name, { isRead, startsBlank }, expected) => {
  currentMatch.value = { name, args: {} }
  const read = vi.fn(async () => ({ place: 'Pune', remarks: '' }))
  const { form } = scope.run(() =>
    useRecordForm({
      unfinished,
      routes,
      blank,
      nameOf: ({ place }) => place,
      startsBlank,
      read,
      formOf: (stored) => ({ ...stored }),
      describe: () => [],
      start: async (visit) => void (visit.place ||= 'Nashik'),
      create: async () => 'Stored',
      update: async () => 'Stored',
    }),
  )!
  await screen.arrive({})
  expect(await isAsked(name)).toBe(false)
  form.record.value.remarks = 'Met the owner'
  if (!isRead) await screen.arrive(read.mockRejectedValueOnce(new Error('No answer'))).catch(() => {})
  expect(await isAsked(name)).toBe(expected)
})

test('a new one that keeps its entries is named to who leaves the page itself, until it is stored', async () => {
  recordFeedback()
  currentMatch.value = { name: 'Create', args: {} }
  const { form, submit } = scope.run(() =>
    useRecordForm({
      unfinished,
      routes,
      blank,
      nameOf: ({ place }) => place,
      read: async () => blank(),
      formOf: (stored) => ({ ...stored }),
      describe: () => [],
      start: async (visit) => void (visit.place ||= 'Nashik'),
      async create() {
        currentMatch.value = { name: 'Home', args: {} }
        return 'Stored'
      },
      update: async () => 'Stored',
    }),
  )!
  await screen.arrive({})
  expect(unfinishedEntries()).toEqual([])
  form.record.value.remarks = 'Met the owner'
  await screen.arrive({})
  expect(unfinishedEntries()).toEqual([unfinished])
  currentMatch.value = { name: 'Home', args: {} }
  expect(unfinishedEntries()).toEqual([unfinished])
  currentMatch.value = { name: 'Create', args: {} }
  await submit()
  expect(unfinishedEntries()).toEqual([])
})

test('what a form doesn’t count as entered asks nothing', async () => {
  currentMatch.value = { name: 'Update', args: {} }
  const { form } = scope.run(() =>
    useRecordForm({
      unfinished,
      routes,
      blank,
      nameOf: ({ place }) => place,
      read: async () => blank(),
      formOf: (stored) => ({ ...stored }),
      describe: () => [],
      entered: ({ place }) => place,
      start: async () => {},
      create: async () => 'Stored',
      update: async () => 'Stored',
    }),
  )!
  await screen.arrive({})
  form.record.value.remarks = 'Bookkeeping'
  expect(await isAsked('Update')).toBe(false)
  form.record.value.place = 'Pune'
  expect(await isAsked('Update')).toBe(true)
})

test.each([
  ['unchanged on a later visit, is the same', { isLater: true, isChanged: false }, 'first'],
  ['changed on a later visit, is another', { isLater: true, isChanged: true }, undefined],
  ['changed on the same visit, is the same', { isLater: false, isChanged: true }, 'first'],
])('a new record that got no answer and is sent again, %s', async (_case, { isLater, isChanged }, key) => {
  recordFeedback()
  currentMatch.value = { name: 'Create', args: {} }
  const keys: unknown[] = []
  const { form, submit } = scope.run(() =>
    useRecordForm({
      unfinished,
      routes,
      blank,
      nameOf: ({ place }) => place,
      read: async () => blank(),
      formOf: (stored) => ({ ...stored }),
      describe: () => [],
      start: async () => {},
      async create(_visit, draft) {
        keys.push(draft.unansweredKey)
        draft.unansweredKey = 'first'
        throw new Handled('No answer')
      },
      update: async () => 'Stored',
    }),
  )!
  await screen.arrive({})
  form.record.value.place = 'Nashik'
  await submit().catch(goOn)
  if (isLater) currentMatch.value = { name: 'Create', args: {} }
  if (isLater) await screen.arrive({})
  if (isChanged) form.record.value.place = 'Pune'
  await submit().catch(goOn)
  expect(keys).toEqual([undefined, key])
})

test.each([
  ['under the name that he has typed since, is another', 'Pune', undefined],
  ['under the first name, is the same', 'Nashik', 'first'],
])('a new record that is refused as the first one exists, and sent again %s', async (_case, name, key) => {
  recordFeedback()
  currentMatch.value = { name: 'Create', args: {} }
  const keys: unknown[] = []
  const { form, submit } = scope.run(() =>
    useRecordForm({
      unfinished,
      routes,
      blank,
      nameOf: ({ place }) => place,
      read: async () => blank(),
      formOf: (stored) => ({ ...stored }),
      describe: () => [],
      start: async () => {},
      async create(_visit, draft) {
        keys.push(draft.unansweredKey)
        const reply = draft.unansweredKey ? { Code: EXISTS_ALREADY, Data: 'Visit 1' } : undefined
        draft.unansweredKey = 'first'
        throw new ServiceFailure('Visit/Create', reply)
      },
      update: async () => 'Stored',
    }),
  )!
  await screen.arrive({})
  for (const place of ['Nashik', 'Pune', name]) {
    form.record.value.place = place
    await submit().catch(goOn)
  }
  expect(keys).toEqual([undefined, 'first', key])
  await screen.arrive({})
  expect(form.record.value.place).toBe(name)
})
