// The one table of the collection incentive: the monthly pay and a collection plan's estimate both read it.
import type { Slab } from '@/features/incentives/monthly/incentive'
import { sumOf } from '@/core/lists'
import { formatNumber, LAKH, type Figure } from '@/core/money'
import { DOMESTIC_LOBS } from '@/core/roles'
import type { Company, Territory } from '../../company'
import { featureState } from '../../server/handler'

export const OD_IMPACT_PERCENTAGE = 5
const OUT_OF_REACH = 1_000_000

/**
 * By a territory's annual plan, in lakhs. The slabs' ends are lakhs of net collection, and the rates rupees for a
 * lakh. Rates in tens make every amount come out in whole paise.
 */
const CLUSTERS = [
  {
    name: 'Emerging',
    from: 0,
    ends: [5, 12, 25, 50],
    overall: [140, 200, 270, 340, 400],
    addOn: [70, 100, 130, 170, 200],
  },
  {
    name: 'Developing',
    from: 450,
    ends: [6, 15, 32, 65],
    overall: [120, 180, 240, 300, 360],
    addOn: [60, 90, 120, 150, 180],
  },
  {
    name: 'Challenger',
    from: 600,
    ends: [8, 20, 40, 80],
    overall: [110, 160, 220, 270, 330],
    addOn: [50, 80, 110, 130, 160],
  },
  {
    name: 'Core',
    from: 750,
    ends: [10, 25, 50, 100],
    overall: [100, 150, 200, 250, 300],
    addOn: [50, 70, 100, 120, 150],
  },
]

/** Taken once, so that a new customer changes nobody's past pay. */
const annualPlansOf = featureState((company) => {
  const plans = new Map<Territory, number>()
  for (const { territory, lob, annualPlan } of company.customers.values()) {
    if (DOMESTIC_LOBS.includes(lob)) plans.set(territory, (plans.get(territory) ?? 0) + annualPlan / LAKH)
  }
  return plans
})

/** Several territories have their average one's cluster, and its slab bounds times their number. */
export function clusterOf(company: Company, territories: readonly Territory[]) {
  const count = territories.length
  const plan = sumOf(territories, (territory) => annualPlansOf(company).get(territory) ?? 0) / count
  const place = CLUSTERS.findLastIndex(({ from }) => from <= plan)
  const { name, from, ends, overall, addOn } = CLUSTERS[place]!
  const upTo = CLUSTERS[place + 1]?.from
  const slabs = overall.map((overall_incentive, i): Slab => ({
    start: (ends[i - 1] ?? 0) * count,
    end: (ends[i] ?? OUT_OF_REACH) * count,
    overall_incentive,
    ss_incentive: addOn[i]!,
  }))
  return { name, level: `Annual plan of ${bandText(from, upTo)}`, slabs }
}

export const bandText = (from: Figure, upTo?: Figure) =>
  upTo === undefined
    ? `${formatNumber(from)} lakhs or more`
    : `${formatNumber(from)} to ${formatNumber(upTo)} lakhs`
