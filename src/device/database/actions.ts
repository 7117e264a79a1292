// What the database's worker does for the page.
import { customerRun, dailyRun, hourlyRun } from '../sync/downloads'
import { deleteOutdated, deleteStrayDownloads, outboundRun, unsentOf } from '../sync/outbound'
import { createRuns } from '../sync/runs'
import { SENDING_COLUMNS, isChangeable, sendingStateOf, type SendingColumns } from '../sync/sendingState'
import { serviceLink } from '../sync/serviceLink'
import { mayHaveMarks, putBack, type LongTexts } from './longTexts'
import { DOWNLOADED, HAS_LONG_TEXTS, type NewRow, type OutboundTable, type TableName } from './schema'
import { sql, type Statement, type Value } from './sql'
import { tableNamed, tidyUp, type Store } from './store'

export type InsertRow = {
  [Name in TableName]: { tableName: Name; wantReplace?: 'true' | 'false'; data: NewRow<Name> }
}[TableName]

export interface SavedRequest {
  tableName: OutboundTable
  data: object
  /** The `TEMP_REQUEST_CODE` of the row whose place it takes. */
  replacing?: string
  /** Rows of other tables that are written with it, or not at all. */
  alongside?: InsertRow[]
}

export interface SavedDownload {
  tableName: OutboundTable
  rows: object[]
  /** Selects the rows whose place they take. */
  replacing: Statement
}

/** Names the preference that holds the user for whom a run works. */
export interface UserKey {
  key: 'user_data'
}

/** A request that the service has, or may have, must not go out again under another code. */
function removeReplaced(store: Store, table: TableName, code: string) {
  const isOlder = sql`TEMP_REQUEST_CODE = ${code}`
  const [older] = store.select<SendingColumns>({
    ...isOlder,
    query: `SELECT ${SENDING_COLUMNS} FROM ${table} WHERE ${isOlder.query}`,
  })
  if (!older) throw new Error('The request is no longer on this device.')
  const state = sendingStateOf(older)
  if (!isChangeable(state))
    throw new Error(
      `The request ${state.stage === 'sent' ? 'has' : 'may have'} been sent and can no longer be changed.`,
    )
  store.delete(table, isOlder)
}

/** As JSON, with the photos in their places. */
function wholeRows(store: Store, statement: Statement) {
  const rows = store.select(statement)
  const json = JSON.stringify(rows)
  if (!mayHaveMarks(json)) return json
  return JSON.stringify(rows, (_, value: unknown) =>
    typeof value === 'string' ? putBack(value, store.longText) : value,
  )
}

function insertAll(store: Store, rows: InsertRow[]) {
  for (const row of rows) store.insert(tableNamed(row.tableName), row.data, row.wantReplace === 'true')
}

export async function createActions(store: Store, serviceUrl: string) {
  tidyUp(() => deleteStrayDownloads(store))
  const runs = await createRuns(store.isNew)
  const link = ({ key }: UserKey, stopped?: AbortSignal) => serviceLink(serviceUrl, key, stopped)

  return {
    select: (statement: Statement) => wholeRows(store, statement),

    delete({ table_name, where, params }: { table_name: TableName; where: string; params: Value[] }) {
      store.delete(tableNamed(table_name), { query: where, params })
      return JSON.stringify({ Code: 200 })
    },

    insert(...rows: InsertRow[]) {
      store.transaction(() => insertAll(store, rows))
      return 'true'
    },

    nextRequestCode: () => store.nextRequestCode(),

    saveRequest({ tableName, data, replacing, alongside = [] }: SavedRequest, longTexts?: LongTexts) {
      const table = tableNamed(tableName)
      store.transaction(() => {
        if (replacing) removeReplaced(store, table, replacing)
        insertAll(store, alongside)
        store.insert(table, longTexts?.size ? { ...data, Is_Superseded: HAS_LONG_TEXTS } : data)
        const code: string = Reflect.get(data, 'TEMP_REQUEST_CODE')
        if (longTexts) store.insertLongTexts(longTexts, code)
        deleteOutdated(store, tableName, code)
      })
    },

    saveDownload({ tableName, rows, replacing }: SavedDownload) {
      const table = tableNamed(tableName)
      store.transaction(() => {
        store.delete(table, replacing)
        for (const row of rows) {
          store.insert(table, {
            ...row,
            TEMP_REQUEST_CODE: store.nextRequestCode(),
            Overall_Status: DOWNLOADED,
          })
        }
      })
    },

    unsent: () => unsentOf(store),

    /** The photos that the service doesn't take. Each reason is given once; one that merely waits has none to tell. */
    takePhotoFailures: () =>
      store.transaction(() => {
        const isNews = sql`TOVA_Remarks <> '' AND TOVA_Remarks IS NOT Told_Remarks`
        const photos = store.select<SendingColumns & { TEMP_REQUEST_CODE: string }>({
          ...isNews,
          query: `SELECT TEMP_REQUEST_CODE, ${SENDING_COLUMNS} FROM CustomerProfile WHERE ${isNews.query}`,
        })
        store.run(`UPDATE CustomerProfile SET Told_Remarks = TOVA_Remarks WHERE ${isNews.query}`)
        return photos
          .filter((photo) => sendingStateOf(photo).stage !== 'waiting')
          .map(({ TEMP_REQUEST_CODE }) => TEMP_REQUEST_CODE)
      }),

    export: () => store.export(),
    reset: () => runs.reset(() => store.empty()),

    syncStatus: runs.status,
    daily: (user: UserKey) =>
      runs.start('dailySync', async (show) => dailyRun(store, await link(user), show)),
    hourly: (user: UserKey) =>
      runs.start('hourlySync', async (show) => hourlyRun(store, await link(user), show)),
    outbound: (user: UserKey) =>
      runs.start('outboundSync', async (show, stopped) =>
        outboundRun(store, await link(user, stopped), show),
      ),
    stopOutbound: () => runs.stop('outboundSync'),
    customer: (user: UserKey & { Customer_Code: string }) =>
      runs.inTurn(async () => customerRun(store, await link(user), user.Customer_Code)),
  }
}

export type Actions = Awaited<ReturnType<typeof createActions>>

/** The page's end of the line to the actions. Arguments travel as JSON, which reads a screen's reactive records too. */
export type Connection = (
  action: keyof Actions,
  argumentsJson: string,
  ...longTexts: LongTexts[]
) => Promise<unknown>

export const connectionTo =
  (actions: Actions): Connection =>
  async (action, argumentsJson, ...longTexts) =>
    (actions[action] as (...args: unknown[]) => unknown)(...JSON.parse(argumentsJson), ...longTexts)
