import { getFixed } from '@/core/money'
import { getIncentive } from '@/features/incentives/monthly/incentive'
import type { Company, Territory } from '../../company'
import { clusterOf, OD_IMPACT_PERCENTAGE } from '../incentives/slabs'

/** In rupees, if a plan over these territories were met in full. */
export function estimateIncentive(
  company: Company,
  territories: readonly Territory[],
  plan: number,
  overdue: number,
) {
  const { slabs } = clusterOf(company, territories)
  return getFixed(getIncentive(plan, 0, overdue, slabs, 1, OD_IMPACT_PERCENTAGE).total_incentive)
}
