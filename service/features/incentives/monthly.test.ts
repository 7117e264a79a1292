import { afterAll, beforeAll, expect, test } from 'vitest'
import { getLFYMonthsToCurrentMonth } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { incentiveOf, stepped, yearToDate } from '@/features/incentives/monthly/rules'
import { closingDay, duesOf, employeeByEmail, fiscalMonth, addMonths } from '../../company'
import { addressOf, startService, type TestService } from '../../testing/testService'
import { earnerOf, recordsOf } from './monthRecords'
import { areaOfEmployee } from './people'

let service: TestService
beforeAll(async () => void (service = await startService()))
afterAll(() => service.close())

const employeeOf = (account: string) => employeeByEmail(service.company, addressOf(account))!
const lastYear = () =>
  Array.from({ length: 12 }, (_, i) => addMonths(fiscalMonth(service.company, 4), i - 12))
const EVERYWHERE = { Zone_Code: 'NA', State_Code: 'NA', Region_Code: 'NA', Territory_Code: 'NA' }

async function signedIn(account: string) {
  const { post, user } = await service.signIn(account)
  const own = { Employee_Code: user.Employee_Code, Role: user.Role }
  const team = { ...own, ...yearToDate(), ...EVERYWHERE, People: 'NA', Filter_Role: 'TI' }
  return { post, own, team, record: async () => (await post('IncentivePerformance/findAll', own)).Data }
}

test.each(['ti', 'rsm', 'zm'])('the calculator finds the pay of %s again after plus and minus', (account) => {
  for (const record of recordsOf(earnerOf(service.company, employeeOf(account)), lastYear())) {
    const Actual_Collection = stepped(stepped(record.Actual_Collection, 1, Infinity)!, -1, Infinity)!
    const parts = record.Collection_Incentive + record.AI_Collection_Incentive - record.ODImpact
    expect(incentiveOf({ ...record, Actual_Collection }).total_incentive).toBeCloseTo(
      record.Total_Incentive,
      5,
    )
    expect(parts).toBeCloseTo(record.Total_Incentive, 5)
    expect(record.Manual).toBe(account === 'ti' ? 0 : 1)
  }
})

test("the months are the keys' own, with the payments of the portfolios and the overdue at their end", async () => {
  const { post, own } = await signedIn('ti')
  const area = areaOfEmployee(service.company, employeeOf('ti'))
  const payments = []
  for (const { customers } of earnerOf(service.company, employeeOf('ti')).territories) {
    for (const { code } of customers)
      payments.push(
        ...(await post('Customer/GetCustomer', { CustomerUID: code, Employee_Role: 'TI' })).Data.Customer
          .Payments,
      )
  }

  const { Data } = await post('IncentivePerformance/GetMyPerformance', { ...own, From: '-1', To: '1' })
  const titles = getLFYMonthsToCurrentMonth().slice(10, 13)
  expect(Data.MyPerformanceArr.map(({ Month }) => Month)).toEqual([
    ...titles.map(({ Title }) => Title.replace(/^(...)\w*/, '$1')),
    'Total',
  ])
  const [, march, april, total] = Data.MyPerformanceArr
  const overdue = duesOf(service.company, area, closingDay(service.company, lastYear()[11]!)).overdue
  expect(march!.OD).toBeCloseTo(overdue / 100_000, 1)
  const inApril = payments.filter(({ Payment_Date }) =>
    Payment_Date.endsWith(`04-${titles[2]!.Title.slice(-4)}`),
  )
  expect(april!.Actual_Collection).toBeCloseTo(sumOf(inApril, ({ Amount }) => Number(Amount)) / 100_000, 1)
  expect(total!.Total_Incentive).toBeCloseTo(
    sumOf(Data.MyPerformanceArr.slice(0, -1), (row) => Number(row.Total_Incentive)),
  )
})

test('a goal changes the target and the percentage, never the pay', async () => {
  const { post, own, record } = await signedIn('rsm')
  const before = await record()
  const setGoal = (Target_Collection: string | number) =>
    post('IncentivePerformance/SetIncentiveGoal', { ...own, Target_Collection })

  for (const goal of [0, -5, '', 'many', 'Infinity']) expect((await setGoal(goal)).Code).toBe(300)
  await setGoal(1000)
  const achieved = expect.closeTo(Number(before.Actual_Collection) / 10, 1)
  expect(await record()).toEqual({
    ...before,
    IsSetGoal: true,
    Target_Collection: 1000,
    Acheived_Percentage: achieved,
    AcheivedPercentage: achieved,
  })
  expect((await post('IncentivePerformance/ResetIncentiveGoal', own)).Data).toEqual(before)
})

test.each([
  ['zm', 'ti', 200],
  ['zm', 'zm', 200],
  ['ds', 'zm', 200],
  ['ti', 'bd', 403],
  ['ti', 'rsm', 403],
  ['zm', 'ti_ibex', 403],
  ['zm', 'roles', 403],
  ['ds', 'vp', 403],
])('%s, asking for the months of %s, gets %d', async (account, other, Code) => {
  const { post, team } = await signedIn(account)
  const EmployeeId = `00${employeeOf(other).code}`
  expect((await post('IncentivePerformance/GetMemberPerformance', { ...team, EmployeeId })).Code).toBe(Code)
})

test('the sellers have all four clusters, both trends and P-factors below 1', () => {
  const { company } = service
  const records = company.employees
    .filter(({ role }, place) => role === 'TI' && place % 3 === 0)
    .flatMap((seller) => recordsOf(earnerOf(company, seller), lastYear().slice(-1)))
  expect(new Set(records.map(({ Cluster_Name }) => Cluster_Name)).size).toBe(4)
  expect(records.map(({ TrendStatus }) => TrendStatus)).toEqual(expect.arrayContaining([1, 2]))
  expect(records.some(({ P_Factor }) => P_Factor < 1)).toBe(true)
})
