import { leadingNumber, toCurrencyFormate, type Figure } from '@/core/money'
import type { Sorting } from './contract'
import type { Report, ReportRow } from './description'

/** Halves go upwards, which the grouping alone would not do below zero. */
export function wholeText(value: Figure | null | undefined, divisor = 1) {
  const figure = leadingNumber(value)
  return Number.isNaN(figure) ? '–' : toCurrencyFormate(Math.round(figure / divisor))
}

/** A row that comes without its title goes by its code. */
export const withTitles = (report: Report): Report => ({
  ...report,
  rows: report.rows.map((row) => ({ ...row, Title: String(row.Title || row.Code) })),
})

/** A measure that is itself a percentage has only its value. Rows without the figure come last either way. */
export function sortPageData<Row extends Pick<ReportRow, 'Value_Data'>>(
  rows: readonly Row[],
  { sortingKey, isValueSorted, isListDesc }: Sorting,
) {
  if (!sortingKey) return rows
  function rankOf({ Value_Data: { [sortingKey]: measure } }: Row) {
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

/** How many lines a text takes where this many characters fit in one. */
export function linesOf(text: string, room: number) {
  let lines = 1
  let taken = 0
  for (const { length } of text.split(' ')) {
    if (taken && taken + length > room) {
      lines++
      taken = 0
    }
    taken += length + 1
  }
  return lines
}
