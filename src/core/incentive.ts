export interface Slab {
  start: number
  end: number
  overall_incentive: number
  ss_incentive: number
}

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
  const net = Math.floor(overAllColl - od / 20)
  const slab = (net > 0 && slabs.findLast(({ start, end }) => start <= net && net <= end)) || null
  const overallRate = slab?.overall_incentive ?? 0

  const od_impact = Math.floor((od * OD_Impact_Percentage) / 100) * overallRate * p_factor
  const overall_incentive = overAllColl * overallRate * p_factor
  const addon_incentive = addonColl * (slab?.ss_incentive ?? 0) * p_factor
  const total_incentive = overall_incentive + addon_incentive - od_impact
  const p_factor_impact = slab ? total_incentive * (1 - p_factor) : 0
  return { overall_incentive, addon_incentive, od_impact, total_incentive, p_factor_impact, slab }
}
