// For tests: a workbook as a spreadsheet would open it.
import readExcelFile from 'read-excel-file/node'

export type SheetRow = Record<string, unknown>

/** The sheets by name, each row a record under the headers of the first row. An empty cell is null. */
export async function readWorkbook(content: Buffer): Promise<Record<string, SheetRow[]>> {
  const sheets = await readExcelFile(content)
  return Object.fromEntries(
    sheets.map(({ sheet, data: [headers = [], ...rows] }) => [
      sheet,
      rows.map((row) => Object.fromEntries(headers.map((header, place) => [header, row[place]]))),
    ]),
  )
}

/** Fetches the address that a reply named, as the user with this cookie. */
export async function fetchWorkbook(
  { url }: { url: string },
  { cookie }: { cookie: string },
  address: string,
) {
  const response = await fetch(`${url}api/${address}`, { headers: { cookie } })
  if (!response.ok) throw new Error(`The file was answered with status ${response.status}`)
  return readWorkbook(Buffer.from(await response.arrayBuffer()))
}
