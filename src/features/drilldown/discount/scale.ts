import { sumOf } from '@/core/lists'
import { CRORE, LAKH, toNumber } from '@/core/money'
import type { Figures, ReportRow, Scale } from '../description'

const RUPEES: Scale = { divisor: 1, caption: 'Value in Rupees' }
const LAKHS: Scale = { divisor: LAKH, caption: 'Value in Lakhs' }
const CRORES: Scale = { divisor: CRORE, caption: 'Value in Crores' }

/** From here on the totals in rupees are wider than their cells on a phone. */
const MOST_RUPEES = 100 * CRORES.divisor

/** A place always has the same unit. The discount of one customer or product would vanish in whole lakhs. */
export function scaleFor(listedType: string | undefined, total: Figures): Scale {
  if (listedType === 'Zone') return CRORES
  if (listedType === 'Region' || listedType === 'Territory') return LAKHS
  return Object.values(total).some((measure) => toNumber(measure?.Value) >= MOST_RUPEES) ? LAKHS : RUPEES
}

/** A total may come with its percentage alone. */
export const withSums = (total: Figures, rows: readonly ReportRow[]): Figures =>
  Object.fromEntries(
    Object.entries(total).map(([title, measure]) => [
      title,
      { ...measure, Value: measure?.Value ?? sumOf(rows, (row) => toNumber(row.Value_Data[title]?.Value)) },
    ]),
  )
