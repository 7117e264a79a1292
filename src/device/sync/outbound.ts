import {
  DOWNLOADED,
  REFUSED,
  SENT,
  WAITING,
  namesOf,
  outboundTables,
  tables,
  type OutboundTable,
  type Row,
} from '../database/schema'
import { sql, type Statement } from '../database/sql'
import type { Store } from '../database/store'
import { NOT_SIGNED_IN, NoAnswer, SIGNED_OUT, UNREACHED, Unreached } from '../http'
import { hasConnection } from '../network'
import { outboundKinds, type OutboundKind } from './outboundKinds'
import type { ShowProgress } from './runs'
import { reasonOf, type ServiceLink } from './serviceLink'
import { COMPLETED } from './status'

const REFUSED_ON_ITS_MERITS = 300

interface Unsent {
  table: OutboundTable
  code: string
}

function unsentOf(store: Store, from: OutboundTable[]): Unsent[] {
  const unsentIn = (table: OutboundTable) =>
    store.select<Unsent>({
      query: `SELECT ? AS "table", TEMP_REQUEST_CODE AS code FROM ${table} WHERE coalesce(Overall_Status, '') NOT IN (?, ?)`,
      params: [table, SENT, DOWNLOADED],
    })
  return from.flatMap(unsentIn).sort((a, b) => parseInt(a.code) - parseInt(b.code))
}

/** What a reset would lose. */
export function countWaiting(store: Store) {
  const unsent = unsentOf(store, namesOf(outboundTables))
  const photos = unsent.filter(({ table }) => table === 'CustomerProfile').length
  return { requests: unsent.length - photos, photos }
}

/** The unsent rows of the same record that are older than this one, or newer. */
function othersOfRecord(table: OutboundTable, code: string, age: '<' | '>'): Statement {
  const record = outboundKinds[table]?.record ?? 'NULL'
  return {
    query: `${record} = (SELECT ${record} FROM ${table} WHERE TEMP_REQUEST_CODE = ?)
      AND CAST(TEMP_REQUEST_CODE AS INTEGER) ${age} ? AND Overall_Status NOT IN (?, ?)`,
    params: [code, parseInt(code), SENT, DOWNLOADED],
  }
}

function isOutdated(store: Store, { table, code }: Unsent) {
  const newer = othersOfRecord(table, code, '>')
  return store.select({ ...newer, query: `SELECT 1 FROM ${table} WHERE ${newer.query}` }).length > 0
}

/** Call it for a row that has just been saved. One that may have been sent stays until the service has this one. */
export function deleteOutdated(store: Store, table: OutboundTable, code: string) {
  const older = othersOfRecord(table, code, '<')
  store.delete(table, { ...older, query: `${older.query} AND Is_Unanswered IS NOT 1` })
}

/** Resolves with the service's reason when it refuses. */
async function send(store: Store, link: ServiceLink, { table, code }: Unsent) {
  const kind = outboundKinds[table] as OutboundKind<OutboundTable>
  const isThis = sql`TEMP_REQUEST_CODE = ${code}`
  const mark = (state: Partial<Row<OutboundTable>>) => store.update(table, state, isThis)

  // Read only now: since the run began, the user may have deleted the row or saved another in its place.
  const [row] = store.select<Row<OutboundTable>>({
    ...isThis,
    query: `SELECT * FROM ${table} WHERE ${isThis.query}`,
  })
  if (!row) return
  if (!hasConnection()) throw new Unreached(UNREACHED)
  // A later sign-in may give the device another id, under which the service wouldn't know the request again.
  const DEVICE_UID = row.DEVICE_UID || link.user.DEVICE_UID
  const request = { ...kind.request(row, link.user), TEMP_REQUEST_CODE: code, DEVICE_UID }

  // On disk before the first byte leaves, so that it still holds after a dead battery.
  mark({ DEVICE_UID, Is_Unanswered: 1, Overall_Status: WAITING, TOVA_Remarks: '' })
  const reply = await link.send(typeof kind.path === 'string' ? kind.path : kind.path(row), request)

  if (reply.Code === SIGNED_OUT) {
    // This says nothing about an earlier attempt that got no answer.
    mark({ Is_Unanswered: row.Is_Unanswered })
    throw new Error(NOT_SIGNED_IN)
  }
  if (reply.Code !== 200 && !kind.accept?.includes(reply.Code)) {
    // Only a refusal of the request itself shows that an earlier, unanswered attempt has stored nothing.
    const isSettled = !row.Is_Unanswered || [REFUSED_ON_ITS_MERITS, kind.ownRefusal].includes(reply.Code)
    mark({ TOVA_Remarks: reasonOf(reply), ...(isSettled && { Is_Unanswered: 0, Overall_Status: REFUSED }) })
    return reasonOf(reply)
  }
  const REQUEST_CODE = String(kind.requestCode?.(reply.Data) ?? '')
  store.transaction(() => {
    store.delete(table, othersOfRecord(table, code, '<'))
    if (tables[table].requestType) mark({ Is_Unanswered: 0, Overall_Status: SENT, REQUEST_CODE })
    else store.delete(table, isThis)
  })
}

/** Sends what waits and what was refused before, oldest first, and ends at the first request without an answer. */
export async function outboundRun(store: Store, link: ServiceLink, show: ShowProgress) {
  const tried = new Set<string>()
  const untried = () =>
    unsentOf(store, namesOf(outboundKinds as Record<OutboundTable, unknown>)).filter(
      ({ code }) => !tried.has(code),
    )
  let refusals = 0
  // A photo isn't on the unsent list, where the other reasons are read.
  const unlistedReasons = new Set<string>()

  const refusalText = () => {
    const count = `${refusals} ${refusals === 1 ? 'request was' : 'requests were'} refused by the service.`
    return [count, ...unlistedReasons].join('\n\n')
  }
  const endWithRefusals = (cause: unknown) => {
    throw refusals && cause instanceof NoAnswer ? new NoAnswer(`${cause.message}\n\n${refusalText()}`) : cause
  }

  // Again and again, for what is saved meanwhile: "completed" must mean that nothing waits.
  for (let batch = untried(); batch.length; batch = untried()) {
    const total = tried.size + batch.length
    for (const unsent of batch) {
      tried.add(unsent.code)
      if (isOutdated(store, unsent)) continue
      const reason = await send(store, link, unsent).catch(endWithRefusals)
      if (reason) refusals++
      if (reason && !tables[unsent.table].requestType) unlistedReasons.add(reason)
      show(tried.size, total)
    }
  }
  return refusals ? refusalText() : COMPLETED
}
