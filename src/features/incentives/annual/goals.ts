import { isGiven, leadingNumber, toNumber } from '@/core/money'
import type { DsoMonth, DsoReply, Goal, GoalList } from './contract'

export interface DsoTrend extends DsoMonth {
  /** The days by which the DSO fell since the month before. Where either has no figure, there is none. */
  Trend: number | ''
}

/** The latest month first. */
export function dsoTrends(months: readonly DsoMonth[]): DsoTrend[] {
  const withTrend = (month: DsoMonth, position: number): DsoTrend => {
    const fall = leadingNumber(months[position - 1]?.Actual) - leadingNumber(month.Actual)
    if (Number.isNaN(fall)) return { ...month, Trend: '' }
    // Cut to thousandths first, or 64.1 less 61.6 would fall just short of its half.
    return { ...month, Trend: Math.round(Number(fall.toFixed(3))) || 0 }
  }
  return months.map(withTrend).reverse()
}

/** The three parts of the incentive, and where a goal holds what each asks for and pays. */
export const PARTS = [
  { title: 'Points', unit: 'points', asks: 'Earn_Point', pays: 'Earn_Point_Value' },
  { title: 'PAD', unit: 'acres', asks: 'Acre', pays: 'Acre_Value' },
  { title: 'DSO Reduction', unit: 'days', asks: 'Reduced_DSO', pays: 'Reduced_DSO_Value' },
] as const

export type Attained = Record<(typeof PARTS)[number]['asks'], number>

export const attainedOf = ({ Points, PAD, DSO }: GoalList, { Overall_Lfy_Dso }: DsoReply): Attained => ({
  Earn_Point: toNumber(Points?.Overall?.Actual),
  Acre: toNumber(PAD?.Overall?.Actual),
  Reduced_DSO: isGiven(DSO?.Actual) ? toNumber(Overall_Lfy_Dso) - toNumber(DSO.Actual) : 0,
})

/** Each part climbs the ladder by itself: its goal is the highest whose demand is met. */
export const goalReached = (goals: readonly Goal[], attained: Attained, asks: keyof Attained) =>
  goals.findLast((goal) => attained[asks] >= toNumber(goal[asks]))
