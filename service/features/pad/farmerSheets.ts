/*
 * Hands out an empty workbook for listing farmers and reads a filled one back as rows of text,
 * with HEADERS naming the columns for both.
 */
import readExcelFile from 'read-excel-file/node'
import { refuse, type Context } from '../../server/handler'
import { storeWorkbook } from '../../server/workbooks'

const HEADERS = ['Farmer Name', 'Farmer Mobile', 'Acres Covered']

export const storeTemplate = (context: Context) =>
  storeWorkbook(context, 'PAD Farmers', { name: 'Farmers', headers: HEADERS, rows: [] })

const textOf = (cell: unknown) => String(cell ?? '').trim()

/** The rows of a filled template as they stand: the screen judges them. */
export async function farmersIn(base64 = '') {
  const sheets = await readExcelFile(Buffer.from(base64, 'base64')).catch(() =>
    refuse('The file is not an Excel sheet (.xlsx). Please fill in the template.'),
  )
  const [headers = [], ...rows] = sheets[0]?.data ?? []
  // Columns are found by name, ignoring case, so they may be reordered or have others between
  // them.
  const places = HEADERS.map((header) =>
    headers.findIndex((cell) => textOf(cell).toLowerCase() === header.toLowerCase()),
  )
  if (places.includes(-1))
    refuse(`The sheet's first row must name the columns ${HEADERS.join(', ')}. Please fill in the template.`)
  return rows
    .map((row) => places.map((place) => textOf(row[place])))
    .filter((cells) => cells.some(Boolean))
    .map(([Farmer_Name = '', Farmer_Mobile = '', Acres_Covered = '']) => ({
      Farmer_Name,
      Farmer_Mobile,
      Acres_Covered,
    }))
}
