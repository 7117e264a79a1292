import { sumOf } from '@/core/lists'
import { toNumber, type Figure } from '@/core/money'
import type { LabelledValue } from '../contract'

export type ValueRow = Record<string, Figure | undefined>

/** Under each field of the rows: its header, and the reply's list that fills it. */
export type ValueColumns = Record<string, [header: string, list: readonly LabelledValue[]]>

export interface ValueTable {
  title: string
  /** By field, "label" first. */
  headers: Record<string, string>
  rows: ValueRow[]
  /** The totals beneath the rows. */
  closing: ValueRow[]
}

const mapColumns = <Value>(
  columns: ValueColumns,
  valueOf: (column: ValueColumns[string], field: string) => Value,
) => Object.fromEntries(Object.entries(columns).map(([field, column]) => [field, valueOf(column, field)]))

/** A row for each figure of the first column, joined with the others by position. A shorter series leaves gaps. */
export function valueTable(title: string, labelHeader: string, columns: ValueColumns): ValueTable {
  const [leading = []] = Object.values(columns).map(([, list]) => list)
  const rows: ValueRow[] = leading.map(({ Label }, position) => ({
    label: Label,
    ...mapColumns(columns, ([, list]) => list[position] && toNumber(list[position].Value)),
  }))
  const sums = mapColumns(columns, (_, field) => sumOf(rows, (row) => toNumber(row[field])).toFixed(2))
  return {
    title,
    headers: { label: labelHeader, ...mapColumns(columns, ([header]) => header) },
    rows,
    closing: rows.length ? [{ label: 'TOTAL', ...sums }] : [],
  }
}
