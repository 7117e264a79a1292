import { afterAll, beforeAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import type { DashboardFigures, DashboardRequest } from '@/features/dashboard/contract'
import { customersOf, employeeByEmail, standingOf, territoriesOf } from '../../company'
import { addressOf, startService, type TestService } from '../../testing/testService'

let service: TestService
beforeAll(async () => void (service = await startService()))
afterAll(() => service.close())

const employee = (account: string) => employeeByEmail(service.company, addressOf(account))!

async function dashboardOf(account: string, scope: Partial<DashboardRequest> = {}) {
  const { post, user } = await service.signIn(account)
  const open = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
  return (await post('Dashboard/GetDashboard', { ...open, Employee_Role: user.Role, ...scope })).Data
}

test.each([
  ['ti', 100_000, 'Values In Lakhs'],
  ['zm_ibex', 10_000_000, 'Values In Crores'],
])('the sales and dues of %s are those of his customers', async (account, divider, ValueLabel) => {
  const { company } = service
  const standings = customersOf(company, employee(account)).map((one) => standingOf(company, one))
  const total = (member: 'salesYtd' | 'outstanding' | 'overdue') =>
    (sumOf(standings, (standing) => standing[member]) / divider).toFixed(2)
  expect(await dashboardOf(account)).toMatchObject({
    ValueLabel,
    YTD: { Main: { Main_Sales_Actual_Amt: total('salesYtd') } },
    MTD: { Main: { Main_Dues_OS_Amt: total('outstanding'), Main_Dues_OD_Amt: total('overdue') } },
  })
})

test('a region is the sum of its territories, and of its lines', async () => {
  const region = await dashboardOf('rsm')
  const territories = await Promise.all(
    territoriesOf(service.company, employee('rsm')).map(({ id }) => dashboardOf('rsm', { Territory: id })),
  )
  for (const period of ['YTD', 'MTD'] as const) {
    const { Main, Lines } = region[period]!
    const amounts = Object.keys(Main!).filter((name) => /(?<!DSO)_Amt$/.test(name))
    expect(amounts).toHaveLength(11)
    for (const parts of [Lines!, territories.map((record) => record[period]!.Main!)]) {
      for (const name of amounts as (keyof DashboardFigures)[]) {
        expect(sumOf(parts, (part) => Number(part[name]))).toBeCloseTo(Number(Main![name]), 1)
      }
    }
  }
})

test.each([{ Territory: '1002' }, { LOB: '03' }])('a seller gets no figures for %o', async (scope) => {
  expect(await dashboardOf('ti', { ...scope, Employee_Role: 'MD' })).toEqual({
    ValueLabel: 'Values In Lakhs',
  })
})
