import { toNumber, type Figure } from '@/core/money'

export interface Slab {
  start: Figure
  end: Figure
  overall_incentive: Figure
  ss_incentive: Figure
}

export const netCollectionOf = (overAllColl: number, od: number) => Math.floor(overAllColl - od / 20)

/** The whole lakhs of the overdue that are set against the incentive. */
export const countedOverdueOf = (od: number, percentage: number) => Math.floor((od * percentage) / 100)

/**
 * The monthly collection incentive. The net collection chooses the slab, the later one at a shared boundary;
 * the amounts use the full collection. Without a slab nothing is earned.
 */
export function getIncentive(
  overAllColl: number,
  addonColl: number,
  od: number,
  slabs: Slab[],
  p_factor: number,
  OD_Impact_Percentage: number,
) {
  const net = netCollectionOf(overAllColl, od)
  const holdsNet = ({ start, end }: Slab) => toNumber(start) <= net && net <= toNumber(end)
  const slab = (net > 0 && slabs.findLast(holdsNet)) || null
  const overallRate = toNumber(slab?.overall_incentive)

  const od_impact = countedOverdueOf(od, OD_Impact_Percentage) * overallRate * p_factor
  const overall_incentive = overAllColl * overallRate * p_factor
  const addon_incentive = addonColl * toNumber(slab?.ss_incentive) * p_factor
  const total_incentive = overall_incentive + addon_incentive - od_impact
  const p_factor_impact = slab ? total_incentive * (1 - p_factor) : 0
  return { overall_incentive, addon_incentive, od_impact, total_incentive, p_factor_impact, slab }
}
