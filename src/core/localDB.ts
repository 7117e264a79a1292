// The on-device database, answering in the shape of the service.
import type { InsertRow } from '@/device/database/actions'
import type { NewRow, OutboundTable, TableName } from '@/device/database/schema'
import type { Statement } from '@/device/database/sql'
import type { ServiceReply } from '@/device/http'
import { exec } from '@/device/plugin'
import { Handled, messageOf } from './failures'
import { hasSaidLastWord } from './feedback'
import { Log } from './log'
import { reported } from './native'
import { readUnsent } from './unsent'

export type { NewRow, Row } from '@/device/database/schema'
export { isAmong, isMonth, sql, whatCountsFirst, type Statement } from '@/device/database/sql'

/** Tells the user of a failure, in place of the alert "Error " with the message. The caller stops either way. */
type OnFailure = (message: string) => unknown

async function parsed<Data>(action: Promise<string>, onFailure?: OnFailure): Promise<Data> {
  if (!onFailure) return JSON.parse(await reported(action))
  const text = await action.catch((cause: unknown) => {
    // A page that has given up for want of its database has told why; the screen beneath fails for that reason.
    if (!hasSaidLastWord()) Log.e(cause)
    onFailure(messageOf(cause))
    throw new Handled(messageOf(cause), { cause })
  })
  return JSON.parse(text)
}

const asStatement = (statement: Statement | string) =>
  typeof statement === 'string' ? { query: statement, params: [] } : statement

export async function callLocalDB<Row>(
  statement: Statement | string,
  onFailure?: OnFailure,
): Promise<ServiceReply<Row[]>> {
  return {
    Data: await parsed(exec('TovaPlugin', 'dbCallSelect', asStatement(statement)), onFailure),
    Code: 200,
  }
}

export async function callLocalDBDelete(table: TableName, where: Statement | string, onFailure?: OnFailure) {
  const { query, params } = asStatement(where)
  const deleting = exec('TovaPlugin', 'dbCallDelete', { table_name: table, where: query, params })
  const Data = await parsed<{ Code: number }>(deleting, onFailure)
  await readUnsent()
  return { Data }
}

/** Writes all of the rows or none. */
export async function callLocalDBInsert(rows: InsertRow[], onFailure?: OnFailure) {
  return { Data: await parsed<boolean>(exec('TovaPlugin', 'dbCallInsert', ...rows), onFailure) }
}

/** Resolves with "true"; a failure is the caller's to report. Nothing calls it at present. */
export const InsertPlugin = (rows: InsertRow[]) => exec('Hello', 'dbCallInsert', ...rows)

/**
 * Saves a request for the outbound run under a new `TEMP_REQUEST_CODE`, which `rowOf` is given for the
 * row's own lines; a row may name its own, and the `REQUEST_CODE` of the record that it changes. `replacing` names
 * an older row that goes in the same step; nothing is saved when that one is gone, was sent or may have been.
 * `alongside` is written in that step too. Resolves with the saved row's code.
 */
export async function saveOutbound<Table extends OutboundTable>(
  tableName: Table,
  rowOf: (code: string) => NewRow<Table>,
  replacing?: string,
  alongside?: InsertRow[],
): Promise<string> {
  const code = await reported(exec('TovaPlugin', 'nextRequestCode'))
  const data = { TEMP_REQUEST_CODE: code, ...rowOf(code) }
  await reported(exec('TovaPlugin', 'dbCallSaveRequest', { tableName, data, replacing, alongside }))
  await readUnsent()
  return data.TEMP_REQUEST_CODE
}

/**
 * Stores copies of the service's records in the place of the rows that `replacing` selects, in one step. They never
 * go out. A change to one is saved with `saveOutbound`, which replaces it by a row that does.
 */
export async function saveDownload<Table extends OutboundTable>(
  tableName: Table,
  rows: NewRow<Table>[],
  replacing: Statement,
) {
  await reported(exec('TovaPlugin', 'dbCallSaveDownload', { tableName, rows, replacing }))
  await readUnsent()
}
