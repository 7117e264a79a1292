/*
 * Tests the path of a notification from the service's reply through the counters to the page it
 * opens, and the refresh chain on its own. Navigation is replaced by a mock, so the tests look at
 * which route and parameters were asked for. The refresh test runs on fake timers and a stubbed
 * `fetch`, which the hook at file level takes away again.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { navTo } from '@/core/navigation'
import { recordFeedback, signInAs } from '@/core/testing'
import { countersOf } from './counters'
import { Notifications, RefreshNotification, type NotificationItem } from './NotificationDao'
import { openNotification } from './opening'

// Vitest moves this call above the imports, so `opening.ts` also gets the mock.
vi.mock('@/core/navigation', () => ({ navTo: vi.fn() }))

describe('a notification', () => {
  // Calls would otherwise add up from test to test. `void` matters: Vitest takes a function
  // returned from this hook as a clean-up, and `mockClear` returns the mock.
  beforeEach(() => void vi.mocked(navTo).mockClear())

  test('is counted and listed under its own counter, and the eleventh opens the eleventh request', () => {
    const counters = countersOf({
      InformationCount: 12,
      AlertCount: 0,
      WorkflowCount: 3,
      Information: Array.from({ length: 12 }, (_, i) => ({ WF_Type: 'IB', REQUEST_CODE: `R${i + 1}` })),
      Alert: [],
      Workflow: [{ WorkflowType: 'NO' }],
    })
    // The count is the service's own figure, not the list's length: 3 workflow items stand beside
    // a single entry.
    expect(counters.map(({ label, count, items }) => [label, count, items!.length])).toEqual([
      ['Information', 12, 12],
      ['Alerts', 0, 0],
      ['Workflow Items', 3, 1],
    ])
    // Index 10 is the eleventh item, whose code is R11.
    openNotification(counters[0]!.items![10]!)
    openNotification(counters[2]!.items![0]!)
    expect(vi.mocked(navTo).mock.calls).toMatchObject([
      [{ name: 'IBOrderSummary' }, { cid: 'R11' }],
      [{ name: 'NewSalesOrderSummary' }],
    ])
  })

  test.each([
    ['Information', 'New_Customer', ['NewCustomerRequestDetail', { requestId: '7' }]],
    ['Alert', 'New_Customer', ['NewCustomerRequestDetail', { requestId: '7' }]],
    ['Information', 'NO', ['OrderSummary', { type: 'RQ', id: '7' }]],
    ['Alert', 'NO', ['OrderSummary', { type: 'RQ', id: '7' }]],
    ['Information', 'IB', ['IBOrderSummary', { type: 'RQ', cid: '7' }]],
    ['Alert', 'IB', []],
    ['Alert', 'ECL', ['EnhanceCreditLimitRequest', { fType: 'view', id: '7' }]],
    ['Information', 'UBLC', ['UnblockCustomer', { fType: 'view', id: '7' }]],
    ['Information', 'Other', []],
    ['Workflow', 'ECL', ['EnhanceCreditLimitSummary']],
    ['Workflow', 'UBLC', ['UnblockCustomerSummary']],
    ['Workflow', 'New_Customer', ['NewCustomerApproverSummary']],
    ['Workflow', 'NO', ['NewSalesOrderSummary']],
    ['Workflow', 'IB', ['NewIBSalesOrderSummary']],
    ['Workflow', 'Other', []],
  ])('in the list %s, of type %s, opens %j', (list, type, target) => {
    openNotification({ list, type, code: list === 'Workflow' ? undefined : '7' } as NotificationItem)
    // Flattens the calls to the route's name followed by its parameters, so an empty target means
    // that `navTo` wasn't called.
    expect(vi.mocked(navTo).mock.calls.flatMap(([route, ...args]) => [route.name, ...args])).toEqual(target)
  })
})

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('notifications are refreshed after every reply, until one fails to come', async () => {
  // Must come before the first refresh, or its timeout would be set on the real clock.
  vi.useFakeTimers()
  signInAs({})
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  const told = recordFeedback()
  // The second answer has no data and a code other than 200, so the AlertCount of 2 from the first
  // must survive it.
  const answers = [{ Code: 200, Data: { AlertCount: 2 } }, { Code: 500 }]
  // Once the answers are used up, `fetch` rejects with a TypeError, as it does when the network
  // fails.
  const fetch = vi.fn(async () =>
    answers.length ? Response.json(answers.shift()) : Promise.reject(new TypeError()),
  )
  vi.stubGlobal('fetch', fetch)
  await RefreshNotification()
  for (let minute = 0; minute < 5; minute++) await vi.advanceTimersByTimeAsync(60_000)
  // Two answers and one failure. Five minutes leave time for more requests, so a fourth would show
  // that the chain hadn't ended.
  expect(fetch).toHaveBeenCalledTimes(3)
  expect(Notifications.value).toMatchObject({ AlertCount: 2 })
  expect(told).toEqual([])
})
