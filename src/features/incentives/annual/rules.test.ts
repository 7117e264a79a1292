import { describe, expect, onTestFinished, test, vi } from 'vitest'
import type { Figure } from '@/core/money'
import { recordFeedback, signInAs } from '@/core/testing'
import { userData } from '@/core/user'
import type { UserRecord } from '@/core/userRecord'
import { sortedRows } from '@/ui/lists/sorting'
import { getRomanNumber, getTeamEarningTotal } from './AnnualIncentiveDao'
import type { EmployeeRow, Goal, ProductRow, TeamEarningRequest } from './contract'
import { achievedPercent, categoryTotal, teamTotal, totalOf } from './earnings'
import { dsoTrends, goalReached } from './goals'
import { firstRoleLevel, levelBelow, monthLevel, nameColumn } from './levels'
import { annualIncentiveRequest, padHistoryRequest } from './requests'

test.each<[Figure[], (number | '')[]]>([
  [[], []],
  [[80], ['']],
  [
    [80, 77.5, 80],
    [-2, 3, ''],
  ],
  [
    ['80', '77.5', '80'],
    [-2, 3, ''],
  ],
  [
    [64.1, 61.6, 62],
    [0, 3, ''],
  ],
  [
    [80, '', 70, 68],
    [2, '', '', ''],
  ],
])('the DSO %j has the trends %j, the latest first', (actuals, trends) => {
  expect(dsoTrends(actuals.map((Actual) => ({ Month: '', Actual }))).map(({ Trend }) => Trend)).toEqual(
    trends,
  )
})

test.each([
  [99, undefined],
  [100, 'First'],
  [250, 'Second'],
])('%d points reach the goal %s', (Earn_Point, reached) => {
  const goals = [
    { Goal: 'First', Earn_Point: '100' },
    { Goal: 'Second', Earn_Point: 200 },
  ] as Goal[]
  expect(goalReached(goals, { Earn_Point, Acre: 0, Reduced_DSO: 0 }, 'Earn_Point')?.Goal).toBe(reached)
})

test('slabs are numbered from I', () => {
  expect([0, 1, 2, 3, 8, 13].map(getRomanNumber)).toEqual(['I', 'II', 'III', 'IV', 'IX', 'XIV'])
})

test.each([
  ['DS', 'All', 'NA', 'NA NA NA'],
  ['ZM', 'Zone', 'Z1,Z2', 'Z1,Z2 NA NA'],
  ['RSM', 'Region', 'R1', 'NA R1 NA'],
  ['TI', 'Territory', '7', 'NA NA 7'],
  ['SOC', 'Territory', '7', 'NA NA 7'],
  ['Trainee', 'Territory', 'NA', 'NA NA NA'],
])('the role %s asks by %s %s', (Role, Location_Type, Location_Code, padPlaces) => {
  const listOf = (...ids: string[]) => ids.map((Id) => ({ Id, Title: Id }))
  const places = {
    Zone: listOf('Z1', 'Z2'),
    State: listOf('S1'),
    Region: listOf('R1'),
    Territory: listOf('7'),
  }
  userData.value = { Role, LOB: listOf('NA', '02'), ...places } as UserRecord

  expect(annualIncentiveRequest('LFY')).toMatchObject({ Location_Type, Location_Code, From: 4, To: 3 })
  const { Zone_Code, Region_Code, Territory_Code, LOB } = padHistoryRequest()
  expect([`${Zone_Code} ${Region_Code} ${Territory_Code}`, LOB]).toEqual([padPlaces, '02'])
})

test.each([
  ['DS', 'ZM'],
  ['ZM', 'RSM'],
  ['RSM', 'TI'],
])('of the team of a %s, each %s is listed first', (Role, below) => {
  signInAs({ Role })
  expect(firstRoleLevel()).toBe(below)
})

const product = (
  Name: string,
  EarnedPoint: Figure,
  TargetPoint: Figure,
  PointsPerLac: Figure = 10,
): ProductRow => ({
  Name,
  EarnedPoint,
  TargetPoint,
  PointsPerLac,
  NetSaleValue: EarnedPoint,
})

function member(month: string, ...products: ProductRow[]): EmployeeRow {
  const total = totalOf(products)
  return {
    ...total,
    Name: 'Asha',
    Month: [{ ...total, Name: month, Product: products }],
    MonthTotal: products,
  }
}

test.each([
  [0, 0, 0, 100],
  [12, 0, 100, 100],
  [1, 8, 13, 13],
  [1, 3, 33, 33],
  [5, 8, 63, 63],
])('%d of %d is %d%% for a team and %d%% for a category', (earned, target, ofTeam, ofCategory) => {
  expect(achievedPercent(earned, target)).toBe(ofTeam)
  expect(categoryTotal([product('Elvo', earned, target)]).AchievedPercentage).toBe(ofCategory)
})

test.each([
  ['1,250', '2,500', 50],
  ['n/a', 'n/a', 0],
])('a category with %s of %s points has achieved %d%%', (earned, target, percent) => {
  expect(categoryTotal([product('Elvo', earned, target)]).AchievedPercentage).toBe(percent)
})

describe("the team's total", () => {
  const start = member('JUNE', product('Elvo', 1, 0), product('Urvo', 4, 5))
  const total = teamTotal(start, [
    member('June', product('Elvo', '12.9', 20, 30), product('URVO', 100, 100)),
    member('JUNE', product('Elvo', 2.9, '20', '33.7')),
    member('JULY', product('Elvo', 0, 10, 99)),
  ])

  test('adds the whole numbers of the months of that name, in any case, to what the service gave', () => {
    expect(total.Month).toMatchObject([
      { Name: 'JUNE', EarnedPoint: 119, TargetPoint: 145, AchievedPercentage: 82 },
    ])
  })

  test("matches products exactly, and takes the last member's rate in a month but not over the period", () => {
    expect(total.Month[0]!.Product).toMatchObject([
      { EarnedPoint: 15, TargetPoint: 40, NetSaleValue: 15, PointsPerLac: 33, AchievedPercentage: 38 },
      { EarnedPoint: 4, TargetPoint: 5 },
    ])
    expect(total.MonthTotal[0]).toMatchObject({ EarnedPoint: 15, TargetPoint: 50, PointsPerLac: 10 })
  })
})

test.each([
  [{ MonthHierarchy: { Month: [], MonthTotal: [product('Elvo', 1, 2)] } }, ['Elvo']],
  [{ MonthHierarchy: { Month: [] }, MonthTotal: [product('Elvo', 1, 2)] }, ['Elvo']],
  [{ MonthHierarchy: { Month: [] }, MonthTotal: null }, []],
])("the team's products are found within its months or beside them: %j", async (Data, names) => {
  recordFeedback()
  vi.stubGlobal('fetch', async () => Response.json({ Code: 200, Data }))
  onTestFinished(() => void vi.unstubAllGlobals())
  const { MonthHierarchy } = await getTeamEarningTotal({} as TeamEarningRequest)
  expect(MonthHierarchy.MonthTotal.map(({ Name }) => Name)).toEqual(names)
})

test("months sort as the year runs, and a service's own Total is neither sorted nor counted", () => {
  const month = (Name: string) => ({
    Name,
    EarnedPoint: 5,
    TargetPoint: 10,
    Product: [product('Elvo', 5, 10)],
  })
  const { rows, total } = monthLevel('', {
    Month: ['JAN', 'sept', 'APR', 'Total'].map(month),
    MonthTotal: [],
  })

  const sorted = sortedRows(rows, [nameColumn('')], { key: 'Name', direction: 'ascending' })
  expect(sorted.map(({ Name }) => Name)).toEqual(['APR', 'sept', 'JAN'])
  expect(total).toMatchObject({ EarnedPoint: 15, AchievedPercentage: 50 })
  expect(levelBelow(rows[0]!)).toMatchObject({ kind: 'products', crumb: 'JAN', total: { EarnedPoint: 5 } })
})
