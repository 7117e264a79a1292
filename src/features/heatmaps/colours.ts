// The two colour rules. They differ on purpose: a figure equal to the red threshold is red in one and amber in the other.
import { currentMonth } from '@/core/dates'
import { getFixed } from '@/core/money'
import { bandsFrom, type Colour } from '@/ui/colours/colour'
import type { Thresholds } from '@/ui/colours/thresholds'

export function liquidationColour(percentage: number, redbar: number, yellowbar: number): Colour | undefined {
  if (Number.isNaN(percentage)) return undefined
  if (percentage <= redbar) return 'Red'
  return percentage <= yellowbar ? 'Amber' : 'Green'
}

export const liquidationBands = (thresholds: Thresholds) =>
  bandsFrom(`up to ${thresholds.redbar}%`, thresholds)

/** By this day of the month its whole target is due. */
const DUE_DAY = 22

export const isProrated = (From: number, To: number, today = new Date()) =>
  From === To && To === currentMonth(today) && today.getDate() < DUE_DAY

/** "grey" has nothing to compare, "white" no percentage. The running month alone is held against what is due so far. */
export function RAGCalculator(
  From: number,
  To: number,
  Sales_Qty: number,
  AOPB_Qty: number,
  pct: number,
  redbar: number,
  yellowbar: number,
  today = new Date(),
): Colour | 'grey' | 'white' {
  if (Sales_Qty === 0 && AOPB_Qty === 0) return 'grey'
  if (Sales_Qty === 0 && AOPB_Qty > 0) return 'Red'
  if (isProrated(From, To, today)) {
    const expected = (threshold: number) =>
      getFixed(((AOPB_Qty / DUE_DAY) * today.getDate() * threshold) / 100)
    if (Sales_Qty >= expected(yellowbar)) return 'Green'
    return Sales_Qty >= expected(redbar) ? 'Amber' : 'Red'
  }
  if (Number.isNaN(pct)) return 'white'
  if (pct < redbar) return 'Red'
  return pct <= yellowbar ? 'Amber' : 'Green'
}

export const salesBands = (thresholds: Thresholds) => bandsFrom(`under ${thresholds.redbar}%`, thresholds)
