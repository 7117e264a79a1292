import { readWhole } from '../database/longTexts'
import {
  DOWNLOADED,
  IS_SUPERSEDED,
  REFUSED,
  SENT,
  WAITING,
  namesOf,
  outboundTables,
  tables,
  type OutboundTable,
  type Row,
} from '../database/schema'
import { sql, whatCountsFirst } from '../database/sql'
import type { Store } from '../database/store'
import { IN_TROUBLE, NOT_SIGNED_IN, NoAnswer, SIGNED_OUT, UNREACHED, Unreached } from '../http'
import { hasConnection } from '../network'
import { outboundKinds, type OutboundKind } from './outboundKinds'
import type { ShowProgress } from './runs'
import {
  SENDING_COLUMNS,
  isChangeable,
  isUnsent,
  sendingStateOf,
  type SendingColumns,
  type SendingState,
} from './sendingState'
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
  /** What names the record that it is the whole of, if it is one. */
  record: string | null
  /** The service's code of the record that it changes. Only PAD records have one before they are sent. */
  changes: string
  state: SendingState
  /** A newer version of its record was saved meanwhile, so it stays until the user has chosen between them. */
  isSuperseded: boolean
}

type UnsentRow = SendingColumns & Pick<Unsent, 'code' | 'form' | 'record'> & { Is_Superseded: number }

/** An earlier run has tried it in vain. */
const isTried = ({ state }: Unsent) => state.stage !== 'waiting' || !!state.reason

export function unsentOf(store: Store, from: OutboundTable[] = namesOf(outboundTables)): Unsent[] {
  const unsentIn = (table: OutboundTable) =>
    store
      .select<UnsentRow>({
        query: `SELECT TEMP_REQUEST_CODE AS code, ${SENDING_COLUMNS}, Is_Superseded,
            ${'Form_Name' in tables[table].columns ? 'Form_Name' : 'NULL'} AS form,
            ${outboundKinds[table]?.record ?? 'NULL'} AS record
          FROM ${table}`,
        params: [],
      })
      .map(({ code, form, record, Is_Superseded, ...row }) => ({
        table,
        code,
        form,
        record,
        changes: row.REQUEST_CODE,
        state: sendingStateOf(row),
        isSuperseded: Is_Superseded === IS_SUPERSEDED,
      }))
      .filter(({ state }) => isUnsent(state))
  return from
    .flatMap(unsentIn)
    .sort((a, b) => Number(isTried(a)) - Number(isTried(b)) || parseInt(a.code) - parseInt(b.code))
}

/** The unsent rows of the same record that are older than this one, or newer. */
function versionsOf(store: Store, { table, record, code }: Unsent, age: 'older' | 'newer') {
  if (record === null) return []
  const isOlder = (other: Unsent) => parseInt(other.code) < parseInt(code)
  return unsentOf(store, [table]).filter(
    (other) => other.record === record && other.code !== code && isOlder(other) === (age === 'older'),
  )
}

const remove = (store: Store, { table, code }: Unsent) =>
  store.delete(table, sql`TEMP_REQUEST_CODE = ${code}`)

/** Call it for a row that has just been saved. One that may have been sent stays until the service has this one. */
export function deleteOutdated(store: Store, table: OutboundTable, code: string) {
  const saved = unsentOf(store, [table]).find((one) => one.code === code)
  if (!saved) return
  for (const older of versionsOf(store, saved, 'older')) if (isChangeable(older.state)) remove(store, older)
}

/**
 * Of plans of which earlier builds kept several copies. A download beside changes may be older than they are, and would hide
 * them once they are sent. The service still has the plan.
 */
export function deleteStrayDownloads(store: Store) {
  for (const table of ['ForecastInboundMaster', 'CollectionMaster'] as const)
    store.run(`DELETE FROM ${table} WHERE Overall_Status = '${DOWNLOADED}' AND TEMP_REQUEST_CODE NOT IN (
      SELECT first_value(TEMP_REQUEST_CODE) OVER (
        PARTITION BY ${outboundKinds[table]!.record}
        ORDER BY ${whatCountsFirst.query}
      ) FROM ${table})`)
}

/** "postponed" by a service that is there, so the requests behind it have a chance. */
type Outcome = 'accepted' | 'refused' | 'postponed' | 'failed'

/** Throws when the service isn't there, or no longer knows the user. */
async function send(store: Store, link: ServiceLink, unsent: Unsent): Promise<Outcome | undefined> {
  const { table, code } = unsent
  const kind = outboundKinds[table] as OutboundKind<OutboundTable>
  const isThis = sql`TEMP_REQUEST_CODE = ${code}`
  const mark = (state: Partial<Row<OutboundTable>>) => store.update(table, state, isThis)

  // Read only now: since the run began, the user may have deleted the row or saved another in its place.
  const [row] = store.select<Row<OutboundTable>>({
    ...isThis,
    query: `SELECT * FROM ${table} WHERE ${isThis.query}`,
  })
  if (!row) return
  if (link.stopped.aborted || !hasConnection()) throw new Unreached(UNREACHED)
  // A later sign-in may give the device another id, under which the service wouldn't know the request again.
  const DEVICE_UID = row.DEVICE_UID || link.user.DEVICE_UID
  const content = readWhole(JSON.stringify(kind.request(row, link.user)), store.longText)
  const request = { ...content, TEMP_REQUEST_CODE: code, DEVICE_UID }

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
  if (reply.Code === IN_TROUBLE) {
    mark({ Is_Unanswered: row.Is_Unanswered, TOVA_Remarks: reasonOf(reply) })
    return 'postponed'
  }
  if (reply.Code !== 200 && !kind.accept?.includes(reply.Code)) {
    // Only a refusal of the request itself shows that an earlier, unanswered attempt has stored nothing.
    const isSettled = !row.Is_Unanswered || [REFUSED_ON_ITS_MERITS, kind.ownRefusal].includes(reply.Code)
    const Is_Superseded = reply.Saved_Since ? IS_SUPERSEDED : row.Is_Superseded
    const refusal = { Is_Unanswered: 0, Overall_Status: REFUSED, Is_Superseded }
    mark({ TOVA_Remarks: reasonOf(reply), ...(isSettled && refusal) })
    return 'refused'
  }
  const REQUEST_CODE = String(kind.requestCode?.(reply.Data) ?? '')
  store.transaction(() => {
    for (const older of versionsOf(store, unsent, 'older')) remove(store, older)
    if (tables[table].requestType) mark({ Is_Unanswered: 0, Overall_Status: SENT, REQUEST_CODE })
    else store.delete(table, isThis)
  })
  return 'accepted'
}

const requests = (count: number) => `${count} ${count === 1 ? 'request' : 'requests'}`

const plansWait = (count: number) => (count === 1 ? '1 plan waits' : `${count} plans wait`)

function textOf({ refused, postponed, failed }: Record<Outcome, number>, superseded = 0) {
  const troubled = postponed + failed
  return [
    refused && `${requests(refused)} ${refused === 1 ? 'was' : 'were'} refused by the service.`,
    troubled &&
      `The service had trouble with ${requests(troubled)}, which ${troubled === 1 ? 'goes' : 'go'} on waiting.`,
    superseded && `${plansWait(superseded)} for your choice between yours and a newer one.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}

const STOPPED = 'You have stopped waiting. What got no answer yet goes out again with the next sending.'

/**
 * Sends what waits, oldest first, and then what earlier runs have tried in vain. Ends early when nothing answers, or
 * only with failures, or when the user waits no longer.
 */
export async function outboundRun(store: Store, link: ServiceLink, show: ShowProgress) {
  const tried = new Set<string>()
  const unsent = () => unsentOf(store, namesOf(outboundKinds as Record<OutboundTable, unknown>))
  const untried = () => unsent().filter(({ code, isSuperseded }) => !isSuperseded && !tried.has(code))
  const outcomes = { accepted: 0, refused: 0, postponed: 0, failed: 0 }
  let failuresInARow = 0

  const endWithOutcomes = (cause: unknown) => {
    if (link.stopped.aborted && cause instanceof Unreached) return undefined
    const text = textOf(outcomes)
    throw text && cause instanceof NoAnswer ? new NoAnswer(`${cause.message}\n\n${text}`) : cause
  }

  // Again and again, for what is saved meanwhile: "completed" must mean that nothing waits.
  for (let batch = untried(); batch.length; batch = untried()) {
    const total = tried.size + batch.length
    for (const unsent of batch) {
      tried.add(unsent.code)
      if (versionsOf(store, unsent, 'newer').length) continue
      const outcome = await send(store, link, unsent).catch(endWithOutcomes)
      if (outcome) outcomes[outcome]++
      if (link.stopped.aborted) return [STOPPED, textOf(outcomes)].filter(Boolean).join('\n\n')
      failuresInARow = outcome === 'failed' ? failuresInARow + 1 : 0
      if (failuresInARow === MOST_FAILURES) throw new NoAnswer(textOf(outcomes))
      show(tried.size, total)
    }
  }
  const superseded = unsent().filter(({ code, isSuperseded }) => isSuperseded && !tried.has(code))
  return textOf(outcomes, superseded.length) || COMPLETED
}
