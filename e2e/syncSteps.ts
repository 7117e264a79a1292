// Steps on the screen "Sync & Download", and ways to look into the device.
import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import loadSqlite from '@sqlite.org/sqlite-wasm'
import { answerBox, button, expectScreen, openMenu } from './tova'

export async function openSync(page: Page) {
  await openMenu(page, 'Tools', 'Sync & Download')
  await expectScreen(page, 'Sync & Download')
}

/** Presses "Export" and opens the file in an SQLite of its own. */
export async function exportDatabase(page: Page) {
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Export').click()])
  await answerBox(page, 'The database has been saved')
  const sqlite = await loadSqlite()
  const name = `/${crypto.randomUUID()}.sqlite`
  sqlite.capi.sqlite3_js_posix_create_file(name, readFileSync(await download.path()))
  return new sqlite.oo1.DB(name, 'r')
}
