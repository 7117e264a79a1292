import { getFixed } from '@/core/money'
import { getIncentive, type Slab } from '@/core/incentive'

/** Of one territory: the bounds are lakhs of net collection, the rates rupees for a lakh. */
const INCENTIVE_SLABS: readonly Slab[] = [
  { start: 0, end: 10, overall_incentive: 100, ss_incentive: 50 },
  { start: 10, end: 25, overall_incentive: 150, ss_incentive: 75 },
  { start: 25, end: 50, overall_incentive: 200, ss_incentive: 100 },
  { start: 50, end: 100, overall_incentive: 250, ss_incentive: 125 },
  { start: 100, end: 1_000_000, overall_incentive: 300, ss_incentive: 150 },
]

const OD_IMPACT_PERCENTAGE = 5

/** In rupees, if a plan over so many territories were met in full. */
export function estimateIncentive(plan: number, overdue: number, territories: number) {
  const slabs = INCENTIVE_SLABS.map((slab) => ({
    ...slab,
    start: slab.start * territories,
    end: slab.end * territories,
  }))
  return getFixed(getIncentive(plan, 0, overdue, slabs, 1, OD_IMPACT_PERCENTAGE).total_incentive)
}
