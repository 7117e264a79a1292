// For unit tests: a signed-in phone with the real SQLite, and a back end of its own.
import 'fake-indexeddb/auto'
import loadSqlite from '@sqlite.org/sqlite-wasm'
import { userData } from '@/core/user'
import { connectionTo, createActions } from '@/device/database/actions'
import { installDatabase } from '@/device/database/client'
import { Store } from '@/device/database/store'
import { exec } from '@/device/plugin'
import { setPreference } from '@/device/preferences'
import { settings } from '@/device/settings'
import type { ServerOptions } from '../server/server'
import { startService } from './testService'

export const USER_KEY = { key: 'user_data' } as const

const sqlite = await loadSqlite()

/**
 * Ends with the daily run. From then on the Daos, `callLocalDB` and the plugin's runs work as in the
 * application. One at a time; close it at the end.
 */
export async function startDevice(account: string, options?: ServerOptions) {
  const service = await startService(options)
  const { post, user, cookie } = await service.signIn(account)
  userData.value = user
  await setPreference('user_data', user)
  await setPreference('SyncStatus', '')

  const realFetch = fetch
  globalThis.fetch = (url, init) =>
    String(url).startsWith(settings.serviceUrl)
      ? realFetch(String(url).replace(settings.serviceUrl, `${service.url}api/`), {
          ...init,
          headers: { cookie },
        })
      : realFetch(url, init)

  const db = new sqlite.oo1.DB(':memory:')
  /** As after a closed tab: only the database and the preferences are left. */
  async function restart() {
    installDatabase(connectionTo(await createActions(new Store(sqlite, db), settings.serviceUrl)))
  }
  await restart()
  await exec('Hello', 'syncCall', USER_KEY)

  return {
    service,
    post,
    user,
    db,
    restart,
    sendOutbound: () => exec('Hello', 'outboundSyncCall', USER_KEY),
    async close() {
      globalThis.fetch = realFetch
      db.close()
      await service.close()
    },
  }
}

export type TestDevice = Awaited<ReturnType<typeof startDevice>>
