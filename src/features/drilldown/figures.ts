import { getFixed, leadingNumber, toCurrencyFormate, type Figure } from '@/core/money'
import type { ReportRow } from './description'

/** Halves go upwards, which the grouping alone would not do below zero. */
export function wholeText(value: Figure | null | undefined, divisor = 1) {
  const figure = leadingNumber(value)
  return Number.isNaN(figure) ? '–' : toCurrencyFormate(Math.round(figure / divisor))
}

export const percentText = (percentage: Figure | null | undefined) =>
  Number.isNaN(leadingNumber(percentage)) ? '–' : `${getFixed(percentage!)}%`

export interface Sorting {
  /** The empty text leaves the rows as they came. */
  sortingKey: string
  isValueSorted: boolean
  isListDesc: boolean
}

/** A measure that is itself a percentage has only its value. Rows without the figure come last either way. */
export function sortPageData(rows: readonly ReportRow[], { sortingKey, isValueSorted, isListDesc }: Sorting) {
  if (!sortingKey) return rows
  function rankOf({ Value_Data: { [sortingKey]: measure } }: ReportRow) {
    const figure = leadingNumber(
      isValueSorted || measure?.Percentage === undefined ? measure?.Value : measure.Percentage,
    )
    return Number.isNaN(figure) ? Number.MAX_VALUE : isListDesc ? -figure : figure
  }
  return rows
    .map((row) => ({ row, rank: rankOf(row) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ row }) => row)
}
