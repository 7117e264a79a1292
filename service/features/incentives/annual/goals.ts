// The year's figures of one employee, and the ladder that they are held against.
import type { FinancialYear } from '@/core/dates'
import type { DsoReply, Goal, GoalList, PointsRow, Progress } from '@/features/incentives/annual/contract'
import { totalOf } from '@/features/incentives/annual/earnings'
import {
  aYearEarlier,
  closingDay,
  createRandom,
  duesOf,
  fiscalMonth,
  monthOf,
  percent,
  type Area,
  type Company,
  type Level,
  type Month,
  type Selection,
} from '../../../company'
import type { Asker } from '../../../server/handler'
import { padMonths, padTotalsOf } from '../../pad/figures'
import { earningsOf, monthWord } from './points'

export interface Year extends Selection {
  year: FinancialYear
}

/** `share` is of the whole year's targets; `pays` is what a seller gets for his points. */
const RUNGS = [
  { share: 0.5, days: 0, pays: 20_000 },
  { share: 0.7, days: 3, pays: 40_000 },
  { share: 0.85, days: 6, pays: 70_000 },
  { share: 1, days: 10, pays: 1_10_000 },
]
const PAD_PAY = 0.4
const DSO_PAY = 0.25
const PAY_BY_LEVEL: Record<Level, number> = { Territory: 1, Depot: 1, Region: 1.5, Zone: 2, All: 3 }

/** The days by which a year should lower the DSO: what the highest goal asks. */
const DSO_REDUCTION = RUNGS.at(-1)!.days

const dsoAt = (company: Company, area: Area, month: Month) =>
  duesOf(company, area, closingDay(company, month)).dso

/** The ledgers don't reach the year before last, whose DSO is seeded near that of the year that followed it. */
function dsoOfYearBefore(company: Company, selection: Year) {
  const lastMarch = dsoAt(company, selection, aYearEarlier([fiscalMonth(company, 3)])[0]!)
  if (selection.year === 'CFY') return lastMarch
  return lastMarch + createRandom(`dso ${selection.territories.map(({ id }) => id).join()}`).int(2, 9)
}

const begun = (company: Company, months: readonly Month[]) =>
  months.filter((month) => month <= monthOf(company.today))

export function dsoByMonth(company: Company, selection: Year): DsoReply {
  const before = dsoOfYearBefore(company, selection)
  return {
    DSO_Data: begun(company, selection.months).map((month) => ({
      Month: monthWord(month),
      Actual: dsoAt(company, selection, month),
    })),
    Overall_Lfy_Dso: before,
    Overall_Target_Dso: Math.max(0, before - DSO_REDUCTION),
  }
}

const ladderOf = (level: Level, points: number, acres: number): Goal[] =>
  RUNGS.map(({ share, days, pays }, position) => ({
    Goal: `Goal ${position + 1}`,
    Earn_Point: Math.ceil(points * share),
    Earn_Point_Value: pays * PAY_BY_LEVEL[level],
    Acre: Math.ceil(acres * share),
    Acre_Value: pays * PAY_BY_LEVEL[level] * PAD_PAY,
    Reduced_DSO: days,
    Reduced_DSO_Value: pays * PAY_BY_LEVEL[level] * DSO_PAY,
  }))

/** What lies beyond a slab's start pays half the way to the next, so that reaching that one always pays more. */
function slabsOf(goals: readonly Goal[], asks: keyof Goal, pays: keyof Goal) {
  const step = (position: number, member: keyof Goal) => {
    const upper = Math.min(position + 1, goals.length - 1)
    return Number(goals[upper]![member]) - Number(goals[upper - 1]![member])
  }
  return goals.map((goal, position) => ({
    Achieved_Point: goal[asks],
    Incentive: goal[pays],
    Additional_Point:
      step(position, asks) && Math.floor((50 * step(position, pays)) / step(position, asks)) / 100,
  }))
}

/** In whole percent, as the histories have it, a target missed by a little would be reached. */
function progressOf(months: readonly PointsRow[]): Progress {
  const { EarnedPoint, TargetPoint, AchievedPercentage } = totalOf(months)
  const percentage = TargetPoint ? percent(EarnedPoint, TargetPoint) : AchievedPercentage
  return { Actual: EarnedPoint, Target: TargetPoint, Percentage: percentage }
}

export function goalsOf(
  { company, user }: Asker,
  selection: Year,
): Omit<GoalList, 'Location_Name' | 'Location_Code'> {
  const { territories, year, months, lobs } = selection
  const lastMonth = months.at(-1)!
  const wholeYear = padMonths(company, year)

  const earnings = earningsOf(company, { ...selection, months: wholeYear }).Month
  const pointsIn = (some: readonly Month[]) =>
    progressOf(earnings.filter((_, i) => some.includes(wholeYear[i]!)))

  function acresIn(some: readonly Month[]): Progress {
    const { actual, target, coverage } = padTotalsOf(company, {
      territories,
      year,
      months: some,
      lobs: lobs.join(),
    })
    return { Actual: actual, Target: target, Percentage: coverage }
  }

  const goals = ladderOf(user.level, Number(pointsIn(wholeYear).Target), Number(acresIn(wholeYear).Target))
  return {
    Month: monthWord(lastMonth),
    Points: { MTD: pointsIn([lastMonth]), Overall: pointsIn(months) },
    PAD: { MTD: acresIn([lastMonth]), Overall: acresIn(months) },
    DSO: {
      Actual: dsoAt(company, selection, lastMonth),
      Target: Math.max(0, dsoOfYearBefore(company, selection) - DSO_REDUCTION),
    },
    Goal_List: goals,
    Slab_Information: {
      BRENVIK: slabsOf(goals, 'Earn_Point', 'Earn_Point_Value'),
      PAD: slabsOf(goals, 'Acre', 'Acre_Value'),
      DSO: slabsOf(goals, 'Reduced_DSO', 'Reduced_DSO_Value'),
    },
  }
}
