import { readFileSync, readdirSync } from 'node:fs'
import { extname } from 'node:path'
import type { Page } from '@playwright/test'
import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import { createServer } from 'vite'
import { masterTables, namesOf } from '@/device/database/schema'
import { orderSample } from '../e2e/steps/newOrderSteps'
import {
  cutBeforeService,
  losingAnswer,
  openSync,
  remarksOnService,
  saveOrders,
  tapDatabase,
  test,
} from '../e2e/steps/syncSteps'
import { answerBox, button, signIn } from '../e2e/steps/tova'
import { createRandom } from '../service/company'
import type { TestService } from '../service/testing/testService'
import { median, report } from './report'
import type * as Statements from './statements'

const ROUNDS = 5
const SQLITE = new URL('../node_modules/@sqlite.org/sqlite-wasm/dist/', import.meta.url)

const select = (page: Page, query: string) =>
  page.evaluate((query) => askDatabase('select', { query, params: [] }) as Promise<string>, query)

interface PlainTable {
  name: string
  /** What made the table and its indexes. */
  creation: string
  rowsJson: string
}

/** Runs in a worker of its own: the same SQLite and storage, one transaction, one prepared statement a table. */
async function insertPlainly({ address, tables }: { address: string; tables: PlainTable[] }) {
  const sqlite: Sqlite3Static = await (await import(address)).default()
  const name = crypto.randomUUID()
  const pool = await sqlite.installOpfsSAHPoolVfs({ name })
  const db = new pool.OpfsSAHPoolDb('/plain.db')
  const filled = tables.map(({ name, creation, rowsJson }) => {
    db.exec(creation)
    return { name, rows: (JSON.parse(rowsJson) as object[]).map(Object.values) }
  })

  const startedAt = performance.now()
  db.transaction(() => {
    for (const { name, rows } of filled) {
      const insert = db.prepare(`INSERT INTO ${name} VALUES (${rows[0]!.map(() => '?')})`)
      for (const row of rows) insert.bind(row).stepReset()
      insert.finalize()
    }
  })
  const time = performance.now() - startedAt
  db.close()
  await pool.removeVfs()
  return time
}

async function timeOfPlainInserts(page: Page, service: TestService, tables: PlainTable[]) {
  const starting = page.waitForEvent('worker')
  await page.evaluate(() => {
    const source = 'self.sqlite3ApiConfig = { disable: { vfs: { opfs: true, "opfs-wl": true } } }'
    // Kept on the window, or the browser may end it as garbage.
    Object.assign(window, { plainWorker: new Worker(URL.createObjectURL(new Blob([source]))) })
  })
  return (await starting).evaluate(insertPlainly, { address: `${service.url}index.mjs`, tables })
}

/** From the press to the alert, and the longest time for which the page's thread took no timer meanwhile. */
async function timeDailyRun(page: Page) {
  const times = await page.evaluate(
    () =>
      new Promise<{ whole: number; blocked: number }>((resolve) => {
        const startedAt = performance.now()
        let [last, blocked] = [startedAt, 0]
        const timer = setInterval(() => {
          blocked = Math.max(blocked, performance.now() - last)
          last = performance.now()
          if (!document.querySelector('[role=alertdialog]')) return
          clearInterval(timer)
          resolve({ whole: last - startedAt, blocked })
        }, 4)
        document.getElementById('DailySyncBtn')!.click()
      }),
  )
  await answerBox(page, 'Sync Completed!!')
  return times
}

async function loadStatements(): Promise<typeof Statements> {
  const vite = await createServer({
    server: { middlewareMode: true, ws: false },
    optimizeDeps: { noDiscovery: true },
  })
  const module = await vite.ssrLoadModule(`${import.meta.dirname}/statements.ts`)
  await vite.close()
  return module as typeof Statements
}

test('the daily run and the statements with 10,000 customers', async ({ switchOn, service, line }) => {
  for (const file of readdirSync(SQLITE)) {
    line[file] = (_, response) => response.type(extname(file)).send(readFileSync(new URL(file, SQLITE)))
  }
  const page = await switchOn()
  await tapDatabase(page)
  await signIn(page, 'ds')
  await openSync(page)

  const tables: PlainTable[] = []
  for (const name of namesOf(masterTables)) {
    const parts = await select(
      page,
      `SELECT sql FROM sqlite_schema WHERE tbl_name = '${name}' AND sql NOT NULL`,
    )
    const creation = (JSON.parse(parts) as { sql: string }[]).map(({ sql }) => sql).join(';')
    tables.push({ name, creation, rowsJson: await select(page, `SELECT * FROM ${name}`) })
  }
  const runs = []
  for (let round = 0; round < ROUNDS; round++) {
    runs.push({ ...(await timeDailyRun(page)), plain: await timeOfPlainInserts(page, service, tables) })
  }
  const [whole, plain] = [median(runs.map(({ whole }) => whole)), median(runs.map(({ plain }) => plain))]
  report('Daily run of ds@, the service and the download included', whole, 'ms')
  report('Plain inserts of the same rows', plain, 'ms')
  report('Daily run against plain inserts', whole / plain, 'times', 'under 2')
  report(
    'Daily run: longest block of the screen',
    Math.max(...runs.map(({ blocked }) => blocked)),
    'ms',
    'at most 50',
  )

  const { statementsFor } = await loadStatements()
  const materials = [...service.company.materials.values()].slice(0, 10)
  const statements = statementsFor(orderSample(service).customer, materials)
  for (const [name, statement] of Object.entries(statements)) {
    const times = await page.evaluate(async (statement) => {
      const times = []
      while (times.length < 21) {
        const startedAt = performance.now()
        JSON.parse((await askDatabase('select', statement)) as string)
        times.push(performance.now() - startedAt)
      }
      return times
    }, statement)
    report(`Statement ${name}, from the page and back`, median(times), 'ms', 'under 20')
  }
})

test('1,000 orders through a connection that is cut at random', async ({ switchOn, service, line }) => {
  const page = await switchOn()
  await tapDatabase(page)
  await signIn(page, 'ti')
  const remarks = Array.from({ length: 1000 }, (_, index) => `order ${index}`)
  await saveOrders(page, service, remarks)
  await openSync(page)

  const random = createRandom('cuts')
  let cuts = 0
  line.SubmitOrder = (request, response, next) => {
    // On a connection that it has used before, the browser would try again by itself and hide the cut.
    response.set('Connection', 'close')
    if (!random.chance(0.1)) return next()
    cuts++
    random.pick([cutBeforeService, losingAnswer()])(request, response, next)
  }
  const box = page.getByRole('alertdialog')
  for (let isCompleted = false; !isCompleted;) {
    await button(page, 'Send Requests').click()
    isCompleted = (await box.innerText({ timeout: 120_000 })).includes('Sync Completed!!')
    await answerBox(page, /Sync Completed!!|could not be reached/)
    if (!isCompleted) await answerBox(page, 'Error...')
  }

  const arrived = remarksOnService(service, remarks)
  report('1,000 orders: cuts on the way', cuts, 'cuts')
  report('1,000 orders: lost', remarks.length - new Set(arrived).size, 'orders', '0')
  report('1,000 orders: doubled', arrived.length - new Set(arrived).size, 'orders', '0')
})
