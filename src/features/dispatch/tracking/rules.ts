import { isEarlierDay, TodayDate } from '@/core/dates'
import { leadingNumber, type Figure } from '@/core/money'
import type { Colour } from '@/ui/colours/colour'
import type { OverallRow, Truck } from '../contract'

/** The title of the entry that stands for all trucks of its list. */
export const ALL_TRUCKS = 'ALL'

export type TruckView = 'INTRANSIT' | 'DELEIVERED'

export type TrackedTruck = Truck & { isLate: boolean }

/** Its bounds are fixed: the user's thresholds play no part. What is no number is amber. */
export function trackingColour(percentage: Figure | undefined): Colour {
  const whole = Math.trunc(leadingNumber(percentage))
  if (whole >= 95) return 'Green'
  return whole <= 0 ? 'Red' : 'Amber'
}

/** The empty text is a zero; a missing figure is not. */
export const hasFigures = (row: OverallRow) =>
  [row.Dispatched, row.WDP_ZWA, row.WDP_Addin_priority, row.Month_Pendency].some(
    (figure) => figure == null || Number(figure) !== 0,
  )

export const colouredRows = (rows: readonly OverallRow[]) =>
  rows.filter(hasFigures).map((row) => ({ ...row, colorType: trackingColour(row.Month_Pendency_Pct) }))

export type ColouredOverallRow = ReturnType<typeof colouredRows>[number]

/** "ALL", then the late trucks, then the others; each group in the reply's order. */
export function orderedTrucks(
  trucks: readonly Truck[],
  view: TruckView,
  today = TodayDate(),
): TrackedTruck[] {
  const isLate = ({ Truck_Title, ETA, Delivery_Date }: Truck) =>
    Truck_Title !== ALL_TRUCKS &&
    isEarlierDay(ETA ?? '', view === 'INTRANSIT' ? today : (Delivery_Date ?? ''))
  const groupOf = (truck: TrackedTruck) => (truck.Truck_Title === ALL_TRUCKS ? 0 : truck.isLate ? 1 : 2)
  return trucks.map((truck) => ({ ...truck, isLate: isLate(truck) })).sort((a, b) => groupOf(a) - groupOf(b))
}

export const weekText = ({ Week_Title, Week_Days_Title }: Truck) =>
  [Week_Title, Week_Days_Title].filter(Boolean).join(' | ')
