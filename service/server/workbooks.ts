// The one writer of the spreadsheets that users download.
import writeExcelFile from 'write-excel-file/node'
import { sumOf } from '@/core/lists'
import { roundAsShown } from '@/core/money'
import { dayOfText } from './dates'
import type { Context } from './handler'
import { storeFile } from './storedFiles'

type Value = string | number | Date | null | undefined

export interface Sheet {
  name: string
  headers: string[]
  rows: Value[][]
}

/** Each column is its header and what it shows of a record. */
export const sheetOf = <Row>(
  name: string,
  records: readonly Row[],
  columns: Record<string, (record: Row) => Value>,
): Sheet => ({
  name,
  headers: Object.keys(columns),
  rows: records.map((record) => Object.values(columns).map((valueOf) => valueOf(record))),
})

/** For a column of days, written as in replies: a spreadsheet sorts them as days. Where none is given it stays empty. */
export const dateOf = (text: string | undefined) => (text ? new Date(dayOfText(text)) : null)

const isFigure = (value: Value) => typeof value === 'number'

/** Under the records, the sums of their figures. Not for percentages, which don't add up. */
export function withSums(sheet: Sheet): Sheet {
  const { headers, rows } = sheet
  const sums = headers.map((_, place): Value => {
    const figures = rows.map((row) => row[place]).filter(isFigure)
    return figures.length ? sumOf(figures, Number) : null
  })
  return rows.length ? { ...sheet, rows: [...rows, sums.with(0, 'Total')] } : sheet
}

const DATE_FORMAT = 'dd-mm-yyyy'
const WIDEST = 50

const lengthOf = (value: Value) => (value instanceof Date ? DATE_FORMAT : String(value ?? '')).length

/** A text is stored as a text, so that no name can become a formula and no code loses its zeros. */
function cellOf(value: Value) {
  if (value instanceof Date) return { value, format: DATE_FORMAT }
  if (!isFigure(value)) return value || null
  const rounded = roundAsShown(value)
  return { value: rounded, format: Number.isInteger(rounded) ? '#,##0' : '#,##0.00' }
}

function layOut({ name, headers, rows }: Sheet) {
  const widthOf = (header: string, place: number) =>
    rows.reduce((width, row) => Math.max(width, lengthOf(row[place])), header.length) + 3
  return {
    // A spreadsheet refuses a longer name, and these characters in it.
    sheet: name.replace(/[[\]/\\:*?]/g, ' ').slice(0, 31),
    stickyRowsCount: 1,
    columns: headers.map((header, place) => ({ width: Math.min(widthOf(header, place), WIDEST) })),
    data: [
      headers.map((value) => ({ value, fontWeight: 'bold' as const })),
      ...rows.map((row) => row.map(cellOf)),
    ],
  }
}

/** Gives the address of `<name>.xlsx`, which only the user who asked can fetch. */
export async function storeWorkbook(
  { company, user }: Context,
  name: string,
  ...sheets: [Sheet, ...Sheet[]]
) {
  const content = await writeExcelFile(sheets.map(layOut)).toBuffer()
  const file = { Attachment: content.toString('base64'), Extension: `${name}.xlsx` }
  return storeFile(company, file, (reader) => reader.code === user.code).Attachment
}
