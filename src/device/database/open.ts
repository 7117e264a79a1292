import loadSqlite, { type Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import { connectionTo, createActions } from './actions'
import { Store } from './store'

const RELEASE_TIME = 30_000

/** After a reload the last page's worker may hold the files a little longer. */
async function takeFiles(sqlite: Sqlite3Static) {
  // Without `preserveOnInitFailure` a failed attempt deletes the database.
  const options = { name: 'tova', preserveOnInitFailure: true, forceReinitIfPreviouslyFailed: true }
  for (const deadline = Date.now() + RELEASE_TIME; ;) {
    try {
      return await sqlite.installOpfsSAHPoolVfs(options)
    } catch (error) {
      const isHeld = error instanceof DOMException && error.name === 'NoModificationAllowedError'
      if (!isHeld || Date.now() > deadline) throw error
      await new Promise((resolve) => setTimeout(resolve, 100))
    }
  }
}

export async function open(serviceUrl: string) {
  // SQLite reads its settings from this global. What goes wrong it also throws, so its own log is only detail.
  const disable = { vfs: { opfs: true, 'opfs-wl': true, kvvfs: true } }
  Object.assign(globalThis, { sqlite3ApiConfig: { disable, error: console.debug, warn: console.debug } })

  const sqlite = await loadSqlite()
  const { OpfsSAHPoolDb } = await takeFiles(sqlite)
  const store = new Store(sqlite, new OpfsSAHPoolDb('/tova.db'))
  return connectionTo(await createActions(store, serviceUrl))
}
