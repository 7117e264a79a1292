import { currentMonth } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import { userData, userScope } from '@/core/user'
import type { FilterSelection } from '@/filters/description'
import { PLANT_DEPOT, type DispatchField } from '@/filters/DispatchFilter'
import { findLocations } from '@/filters/FilterDao'
import type { DispatchRequest } from './contract'

/** The user's depots for a line of business. Line "05" has depots of its own, which serve no other line. */
export const offeredDepots = (LOB: string) =>
  userData.value.Depot.filter(
    ({ Id, Vessa_Depot_Code }) => Id !== PLANT_DEPOT && (Id === Vessa_Depot_Code) === (LOB === '05'),
  )

/** Those of the codes that the line offers, in the order of its offer. */
export function depotCodeOf(LOB: string, codes: readonly string[]) {
  const chosen = offeredDepots(LOB).filter(({ Id }) => codes.includes(Id))
  return ArrayToCommaSep(chosen, 'Id', 'NA')
}

export const yearToDate = () => ({ From: 4, To: currentMonth() })

/** What the calendar starts with, and what the other screens take where nothing was handed over. */
export function firstRequest(): DispatchRequest {
  const { Zone, Territory } = userScope()
  const LOB = userData.value.LOB[0]?.Id ?? 'NA'
  return {
    LOB,
    Zone_Code: Zone,
    Territory_Code: Territory,
    Depot_Code: offeredDepots(LOB)[0]?.Id ?? 'NA',
    Product_Category: 'NA',
    Product_Code: 'NA',
    Conversion: 'KGLTR',
    ...yearToDate(),
  }
}

/** A depot that the new line or the new zones don't offer is no longer chosen. */
export async function filtered(
  request: DispatchRequest,
  selection: FilterSelection<DispatchField<'periods'>>,
): Promise<DispatchRequest> {
  const ofZones = await findLocations('Depot', 'Zone', selection.Zone.split(','))
  const kept = request.Depot_Code.split(',').filter((code) => ofZones.some(({ D_Id }) => D_Id === code))
  return {
    ...request,
    LOB: selection.lob,
    Zone_Code: selection.Zone,
    Depot_Code: depotCodeOf(selection.lob, kept),
    Product_Category: selection.productCategory,
    Product_Code: selection.products,
    From: selection.startDate,
    To: selection.endDate,
  }
}
