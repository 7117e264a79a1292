import { afterAll, beforeAll, expect, test } from 'vitest'
import { currentMonth, type FinancialYear } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { teamTotal, totalOf } from '@/features/incentives/annual/earnings'
import { duesOf, employeeByEmail, figuresOf } from '../../../company'
import { startService, type TestService } from '../../../testing/testService'
import { fetchWorkbook } from '../../../testing/testWorkbooks'
import { padMonths } from '../../pad/figures'
import { areaOfEmployee } from '../people'

let service: TestService
beforeAll(async () => void (service = await startService()))
afterAll(() => service.close())

async function asking(account: string, year: FinancialYear = 'LFY') {
  const session = await service.signIn(account)
  const { Employee_Code, Role, Employee_Email } = session.user
  const period = {
    Employee_Code,
    From: 4,
    To: year === 'LFY' ? 3 : currentMonth(),
    Selected_Financial_Year: year,
  }
  const own = { ...period, LOB: 'NA', Product_Category: 'NA', Product: 'NA' }
  const places = { Zone_Code: 'NA', State_Code: 'NA', Region_Code: 'NA', Territory_Code: 'NA' }
  return {
    ...session,
    area: areaOfEmployee(service.company, employeeByEmail(service.company, Employee_Email)!),
    annual: { ...period, Employee_Role: Role, Location_Type: 'Territory', Location_Code: 'NA' } as const,
    own,
    team: { ...own, ...places, Employee_Role: Role, Filter_Role: 'TI' } as const,
  }
}

test.each(['LFY', 'CFY'] as const)(
  "the %s's points, acres and DSO are those of the other screens",
  async (year) => {
    const { post, annual, own, team, area } = await asking('ti', year)
    const goals = (await post('AnnualIncentive/getGoalList', annual)).Data
    const dso = (await post('AnnualIncentive/getLYDSOData', annual)).Data
    const { Month, MonthTotal } = (await post('AnnualIncentive/getMyEarning', own)).Data.MonthHierarchy

    const { EarnedPoint, TargetPoint } = totalOf(Month)
    expect(TargetPoint).toBeGreaterThan(0)
    expect(goals.Points!.Overall).toMatchObject({ Actual: EarnedPoint, Target: TargetPoint })
    expect(totalOf(MonthTotal)).toMatchObject({ EarnedPoint, TargetPoint })
    for (const row of Month.flatMap(({ Product }) => Product))
      expect(row.EarnedPoint).toBe(Math.round((+row.NetSaleValue * +row.PointsPerLac) / 100_000))
    const { sales } = figuresOf(service.company, { ...area, months: padMonths(service.company, year) })
    expect(sumOf(MonthTotal, (row) => +row.NetSaleValue) / sales.value || 1).toBeCloseTo(1, 4)

    const everything = { Crop: 'NA', Initiative_Name: 'NA', Pad_From: 4, Pad_To: own.To }
    const { PadData } = (await post('PAD/GetPADDashboardData', { ...team, ...everything })).Data
    expect(goals.PAD!.Overall!.Actual).toBeCloseTo(sumOf(PadData, (row) => +row.Actual))

    expect(dso.DSO_Data.map((row) => row.Month)).toEqual(Month.map((row) => row.Name))
    expect(goals.DSO).toEqual({ Actual: dso.DSO_Data.at(-1)!.Actual, Target: dso.Overall_Target_Dso })
  },
)

test("this year's DSO ends with today's, and is held against last March's", async () => {
  const [now, before] = [await asking('rsm', 'CFY'), await asking('rsm')]
  const dso = (await now.post('AnnualIncentive/getLYDSOData', now.annual)).Data
  const lastYear = (await before.post('AnnualIncentive/getLYDSOData', before.annual)).Data
  expect(dso.DSO_Data.at(-1)!.Actual).toBe(duesOf(service.company, now.area).dso)
  expect(dso.Overall_Lfy_Dso).toBe(lastYear.DSO_Data.at(-1)!.Actual)
  // The ledgers' first month must not be taken for a whole year's sales.
  expect(lastYear.DSO_Data[0]!.Actual).toBeLessThanOrEqual(30)
})

test("a manager finds a seller's own figures, and the folded total counts each member once", async () => {
  const [seller, manager] = [await asking('ti'), await asking('rsm')]
  const own = (await seller.post('AnnualIncentive/getMyEarning', seller.own)).Data.MonthHierarchy
  const start = (await manager.post('AnnualIncentive/getTeamEarningTotal', manager.team)).Data.MonthHierarchy
  const members = (await manager.post('AnnualIncentive/getTeamEarning', manager.team)).Data

  expect(members.find(({ Name }) => Name === seller.user.Employee_Name)).toMatchObject(own)
  const total = teamTotal(start, members)
  for (const rows of [total.Month, total.MonthTotal, total.Month.flatMap(({ Product }) => Product)])
    expect(totalOf(rows)).toEqual(totalOf(members))

  const { URL } = (await manager.post('AnnualIncentive/downloadFileTeamEarning', manager.team)).Data
  const { Employees } = await fetchWorkbook(service, manager, URL)
  expect(Employees!.map((row) => [row.Employee, row['Earned Point']])).toEqual(
    [...members, total].map((row) => [row.Name, row.EarnedPoint]),
  )
})

test.each([
  ['rsm', 'TI'],
  ['zm', 'TI'],
  ['ds', 'TI'],
  ['ds', 'RSM'],
] as const)('the points of %s are the sum of every %s below him', async (account, Filter_Role) => {
  const { post, own, team } = await asking(account)
  const inMarch = { From: 3, To: 3 }
  const { Month } = (await post('AnnualIncentive/getMyEarning', { ...own, ...inMarch })).Data.MonthHierarchy
  const members = (await post('AnnualIncentive/getTeamEarning', { ...team, ...inMarch, Filter_Role })).Data
  expect(totalOf(members)).toEqual(totalOf(Month))
})

test('products and months narrow the earnings, and an empty category narrows nothing', async () => {
  const { post, own } = await asking('ti')
  const earned = async (narrowing: object) =>
    (await post('AnnualIncentive/getMyEarning', { ...own, ...narrowing })).Data.MonthHierarchy
  const all = await earned({})

  expect(await earned({ Product_Category: '' })).toEqual(all)
  expect((await earned({ Product_Category: '20' })).MonthTotal).toEqual(
    all.MonthTotal.filter(({ ProductCategory }) => ProductCategory === '20'),
  )
  expect((await earned({ From: 12, To: 1 })).Month).toEqual(all.Month.slice(8, 10))
})

test("nobody is told a peer's, a superior's or another zone's points", async () => {
  const [seller, manager] = [await asking('ti'), await asking('rsm')]
  const path = 'AnnualIncentive/getTeamEarning'
  const farZone = [...service.company.territories.values()].find(
    ({ zone }) => zone !== seller.area.territories[0]!.zone,
  )!

  expect((await seller.post(path, seller.team)).Data).toEqual([])
  expect((await manager.post(path, { ...manager.team, Filter_Role: 'ZM' })).Data).toEqual([])
  expect((await manager.post(path, { ...manager.team, Territory_Code: farZone.id })).Data).toEqual([])
  expect((await seller.post('AnnualIncentive/getMyEarning', manager.own)).Code).toBe(403)
  const far = await seller.post('AnnualIncentive/getGoalList', {
    ...seller.annual,
    Location_Code: farZone.id,
  })
  expect(far.Data.Points!.Overall).toMatchObject({ Actual: 0, Target: 0 })
})
