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

/** So many in a row mean that the service as a whole has failed. */
const MOST_FAILURES = 5

/** What the service hasn't accepted: a reset would lose it. */
export interface Unsent {
  table: OutboundTable
  code: string
  /** The form that saved it, where several fill one table. */
  form: string | null
  isRefused: number
  /** A newer version of its record was saved meanwhile, so it stays until the user has chosen between them. */
  isSuperseded: number
  /** An earlier run has tried it in vain. */
  isTried: number
}

export function unsentOf(store: Store, from: OutboundTable[] = namesOf(outboundTables)): Unsent[] {
  const unsentIn = (table: OutboundTable) =>
    store.select<Unsent>({
      query: `SELECT ? AS "table", TEMP_REQUEST_CODE AS code, Overall_Status IS ? AS isRefused,
          Overall_Status IS ? OR Is_Unanswered IS 1 AS isTried, Is_Superseded IS 1 AS isSuperseded,
          ${'Form_Name' in tables[table].columns ? 'Form_Name' : 'NULL'} AS form
        FROM ${table} WHERE coalesce(Overall_Status, '') NOT IN (?, ?)`,
      params: [table, REFUSED, REFUSED, SENT, DOWNLOADED],
    })
  return from.flatMap(unsentIn).sort((a, b) => a.isTried - b.isTried || parseInt(a.code) - parseInt(b.code))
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

type Outcome = 'accepted' | 'refused' | 'failed'

/** Throws when the service isn't there, or no longer knows the user. */
async function send(store: Store, link: ServiceLink, { table, code }: Unsent): Promise<Outcome | undefined> {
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
  const path = typeof kind.path === 'string' ? kind.path : kind.path(row)
  const reply = await link.send(path, request).catch((error: unknown) => {
    // The service did answer, so the requests behind this one have a chance.
    if (!(error instanceof NoAnswer) || error instanceof Unreached) throw error
    mark({ TOVA_Remarks: error.message })
  })
  if (!reply) return 'failed'

  if (reply.Code === SIGNED_OUT) {
    // This says nothing about an earlier attempt that got no answer.
    mark({ Is_Unanswered: row.Is_Unanswered })
    throw new Error(NOT_SIGNED_IN)
  }
  if (reply.Code !== 200 && !kind.accept?.includes(reply.Code)) {
    // Only a refusal of the request itself shows that an earlier, unanswered attempt has stored nothing.
    const isSettled = !row.Is_Unanswered || [REFUSED_ON_ITS_MERITS, kind.ownRefusal].includes(reply.Code)
    const refusal = { Is_Unanswered: 0, Overall_Status: REFUSED, Is_Superseded: reply.Saved_Since ? 1 : 0 }
    mark({ TOVA_Remarks: reasonOf(reply), ...(isSettled && refusal) })
    return 'refused'
  }
  const REQUEST_CODE = String(kind.requestCode?.(reply.Data) ?? '')
  store.transaction(() => {
    store.delete(table, othersOfRecord(table, code, '<'))
    if (tables[table].requestType) mark({ Is_Unanswered: 0, Overall_Status: SENT, REQUEST_CODE })
    else store.delete(table, isThis)
  })
  return 'accepted'
}

const requests = (count: number) => `${count} ${count === 1 ? 'request' : 'requests'}`

const plansWait = (count: number) => (count === 1 ? '1 plan waits' : `${count} plans wait`)

function textOf({ refused, failed }: Record<Outcome, number>, superseded = 0) {
  return [
    refused && `${requests(refused)} ${refused === 1 ? 'was' : 'were'} refused by the service.`,
    failed &&
      `The service had trouble with ${requests(failed)}, which ${failed === 1 ? 'goes' : 'go'} on waiting.`,
    superseded && `${plansWait(superseded)} for your choice between yours and a newer one.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}

/**
 * Sends what waits, oldest first, and then what earlier runs have tried in vain. Ends early when nothing answers, or
 * only with failures.
 */
export async function outboundRun(store: Store, link: ServiceLink, show: ShowProgress) {
  const tried = new Set<string>()
  const unsent = () => unsentOf(store, namesOf(outboundKinds as Record<OutboundTable, unknown>))
  const untried = () => unsent().filter(({ code, isSuperseded }) => !isSuperseded && !tried.has(code))
  const outcomes = { accepted: 0, refused: 0, failed: 0 }
  let failuresInARow = 0

  const endWithOutcomes = (cause: unknown) => {
    const text = textOf(outcomes)
    throw text && cause instanceof NoAnswer ? new NoAnswer(`${cause.message}\n\n${text}`) : cause
  }

  // Again and again, for what is saved meanwhile: "completed" must mean that nothing waits.
  for (let batch = untried(); batch.length; batch = untried()) {
    const total = tried.size + batch.length
    for (const unsent of batch) {
      tried.add(unsent.code)
      if (isOutdated(store, unsent)) continue
      const outcome = await send(store, link, unsent).catch(endWithOutcomes)
      if (outcome) outcomes[outcome]++
      failuresInARow = outcome === 'failed' ? failuresInARow + 1 : 0
      if (failuresInARow === MOST_FAILURES) throw new NoAnswer(textOf(outcomes))
      show(tried.size, total)
    }
  }
  const superseded = unsent().filter(({ code, isSuperseded }) => isSuperseded && !tried.has(code))
  return textOf(outcomes, superseded.length) || COMPLETED
}
