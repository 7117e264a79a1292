import { beforeEach, describe, expect, test, vi } from 'vitest'
import { navTo } from '@/core/navigation'
import type { NotificationItem } from '@/core/NotificationDao'
import { signInAs } from '@/core/testing'
import { countersOf } from '@/ui/tiles/counters'
import { openNotification } from './notifications'
import { ownRequest } from './request'
import { verticalBars } from './tiles'

vi.mock('@/core/navigation', () => ({ navTo: vi.fn() }))
vi.mock('@/core/roles', async (original) => {
  const roles = await original<{ roleMapping: object }>()
  // No role in use works at state level.
  return { ...roles, roleMapping: { ...roles.roleMapping, SM: 'State' } }
})

describe('the first request', () => {
  const places = (...ids: string[]) => ids.map((Id) => ({ Id, Title: Id }))
  const unrestricted = { Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }

  test.each([
    ['MD', { Zone: 'Z1,Z2' }],
    ['ZM', { Zone: 'Z1,Z2' }],
    ['SM', { State: 'S1' }],
    ['RSM', { Region: 'R1' }],
    ['TI', { Territory: 'T1,T2' }],
    ['SOC', { Territory: 'T1,T2' }],
    ['Visitor', {}],
  ])('of %s names %o', (Role, named) => {
    const lists = { Zone: places('Z1', 'Z2'), State: places('S1'), Region: places('R1') }
    signInAs({ Role, LOB: places('01', '05'), ...lists, Territory: places('T1', 'T2') })
    expect(ownRequest()).toEqual({ LOB: '01,05', ...unrestricted, ...named, Employee_Role: Role })
  })

  test('of a user without lines or places restricts nothing', () => {
    signInAs({ Role: 'TI' })
    expect(ownRequest()).toEqual({ LOB: 'NA', ...unrestricted, Employee_Role: 'TI' })
  })
})

test('a vertical bar is titled with its figure as received, and only its value is raised', () => {
  const bars = (...figures: (string | number)[]) =>
    verticalBars(figures.map((figure) => ({ label: '', figure }))).map(({ title, value }) => [title, value])
  expect(bars('12.50', 12.5)).toEqual([
    ['12.50', 12.5 + 1e-9],
    ['12.5', 12.5 + 2e-9],
  ])
  expect(bars(0, 'NA')).toEqual([
    ['0', 0],
    ['NA', 0],
  ])
})

describe('a notification', () => {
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
    expect(counters.map(({ label, count, items }) => [label, count, items.length])).toEqual([
      ['Information', 12, 12],
      ['Alerts', 0, 0],
      ['Workflow Items', 3, 1],
    ])
    openNotification(counters[0]!.items[10]!)
    openNotification(counters[2]!.items[0]!)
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
    expect(vi.mocked(navTo).mock.calls.flatMap(([route, ...args]) => [route.name, ...args])).toEqual(target)
  })
})
