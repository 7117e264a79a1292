import { currentMonth } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import { userData, userScope } from '@/core/user'
import type { FilterSelection } from '@/filters/description'
import { PLANT_DEPOT, type DispatchField } from '@/filters/DispatchFilter'
import { findLocations } from '@/filters/FilterDao'
import { WEEKS } from '@/filters/weeks'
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

/**
 * What the calendar reads for a request. In a month's last week the coming one, which is planned now, is next month's, and
 * the year to date goes on to it. Plans end with the financial year.
 */
export function calendarPeriod({ From, To }: Pick<DispatchRequest, 'From' | 'To'>, today = new Date()) {
  const month = currentMonth(today)
  const isToDate = Number(From) === 4 && Number(To) === month
  if (!isToDate || month === 3 || today.getDate() < WEEKS.at(-1)!.firstDay) return { From, To }
  return { From, To: (month % 12) + 1 }
}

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

/** As the filter has it. */
export const selectionOf = (request: DispatchRequest) => ({
  lob: request.LOB,
  Zone: request.Zone_Code,
  productCategory: request.Product_Category,
  products: request.Product_Code,
  startDate: String(request.From),
  endDate: String(request.To),
})

/** Of the depots, those that serve the line in these zones. */
async function depotsIn(LOB: string, zones: string, depots: string) {
  const ofZones = await findLocations('Depot', 'Zone', zones.split(','))
  const codes = depots.split(',').filter((code) => ofZones.some(({ D_Id }) => D_Id === code))
  return depotCodeOf(LOB, codes)
}

/**
 * A depot that the new line or the new zones don't offer is no longer chosen. That of the `first` request comes back
 * with its line and zone, as after the filter's "Reset".
 */
export async function filtered(
  request: DispatchRequest,
  { lob, Zone, ...selection }: FilterSelection<DispatchField | 'startDate' | 'endDate'>,
  first: DispatchRequest,
): Promise<DispatchRequest> {
  const wasTaken =
    request.Depot_Code === 'NA' && (await depotsIn(request.LOB, request.Zone_Code, first.Depot_Code)) === 'NA'
  return {
    ...request,
    LOB: lob,
    Zone_Code: Zone,
    Depot_Code: await depotsIn(lob, Zone, (wasTaken ? first : request).Depot_Code),
    Product_Category: selection.productCategory,
    Product_Code: selection.products,
    From: selection.startDate,
    To: selection.endDate,
  }
}
