// Steps on the screen "Sync & Download", a line that can be cut, and ways to look into the device.
import { readFileSync } from 'node:fs'
import type { BrowserContext, Page } from '@playwright/test'
import loadSqlite from '@sqlite.org/sqlite-wasm'
import type { RequestHandler } from 'express'
import type { Actions } from '@/device/database/actions'
import type { Answer } from '@/device/database/worker'
import { createCompany, employeeByEmail, type Customer } from '../../service/company'
import { ordersOf } from '../../service/features/orders/newOrder/newOrder'
import { startService, type TestService } from '../../service/testing/testService'
import { orderSample } from './newOrderSteps'
import { answerBox, test as base, button, expectScreen, openMenu, watchPage } from './tova'

export const cutBeforeService: RequestHandler = (request) => request.socket.destroy()

/** The service does its work, and `then` happens in place of its answer. */
export const losingAnswer =
  (then: RequestHandler = cutBeforeService): RequestHandler =>
  (request, response, next) => {
    response.json = () => (then(request, response, next), response)
    next()
  }

interface Fixtures {
  /** What befalls the requests to a path, by its last word. */
  line: Record<string, RequestHandler | undefined>
  /** Starts the browser of one phone, whose storage is on disk and outlives it. */
  switchOn: () => Promise<Page>
}

export const test = base.extend<Fixtures>({
  // eslint-disable-next-line no-empty-pattern -- the test runner reads the pattern
  line: ({}, use) => use({}),
  async service({ line, companySize }, use) {
    const intercept: RequestHandler = (request, response, next) => {
      const interfere = line[request.path.split('/').at(-1)!]
      return interfere ? interfere(request, response, next) : next()
    }
    const service = await startService({ intercept }, createCompany(new Date(), companySize))
    await use(service)
    await service.close()
  },
  async switchOn({ playwright, launchOptions, baseURL, viewport, pageErrors }, use, testInfo) {
    const started: BrowserContext[] = []
    await use(async () => {
      const options = { ...launchOptions, baseURL, viewport }
      const context = await playwright.chromium.launchPersistentContext(testInfo.outputPath('phone'), options)
      started.push(context)
      const page = await context.newPage()
      await watchPage(page, pageErrors)
      return page
    })
    await Promise.all(started.map((context) => context.close()))
  },
})

/** As a dead battery does it: no process gets the time to tidy up. */
export async function kill(page: Page) {
  const browser = page.context().browser()!
  const { processInfo } = await (await browser.newBrowserCDPSession()).send('SystemInfo.getProcessInfo')
  const gone = new Promise((resolve) => browser.once('disconnected', resolve))
  // The browser comes first in the list; its helpers must still be there when their turn comes.
  for (const { id } of processInfo.reverse()) process.kill(id, 'SIGKILL')
  await gone
}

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
  sqlite.capi.sqlite3_js_posix_create_file(name, new Uint8Array(readFileSync(await download.path())))
  return new sqlite.oo1.DB(name, 'r')
}

declare global {
  function askDatabase(action: keyof Actions, ...args: unknown[]): Promise<unknown>
}

/** Gives the page `askDatabase`, which talks to the application's own worker. Call it before the page loads. */
export const tapDatabase = (page: Page) =>
  page.addInitScript(() => {
    const RealWorker = Worker
    let lastId = 0
    window.Worker = function (...args: ConstructorParameters<typeof Worker>) {
      window.Worker = RealWorker
      const worker = new RealWorker(...args)
      window.askDatabase = (action, ...args) =>
        new Promise((resolve, reject) => {
          const id = --lastId
          worker.addEventListener('message', function hear({ data }: MessageEvent<Answer>) {
            if (data.id !== id) return
            worker.removeEventListener('message', hear)
            if ('failure' in data) reject(new Error(data.failure))
            else resolve(data.result)
          })
          worker.postMessage({ id, action, args: JSON.stringify(args), longTexts: [] })
        })
      return worker
    } as unknown as typeof Worker
  })

/** Saves one order of ti@ for each remark, without the way through the order screens. Needs `tapDatabase`. */
export async function saveOrders(page: Page, service: TestService, remarks: string[], to?: Customer) {
  const { company } = service
  const { customer, first } = orderSample(service)
  const Material_Code = [...company.materials.values()].find(({ name }) => name === first)!.code
  const rows = remarks.map((Requestor_Remarks) => ({
    CUSTOMER_CODE: (to ?? customer).code,
    Requestor_Code: employeeByEmail(company, 'ti@tova.example')!.code,
    Cart: [{ Material_Code, Qty: '1', Requestor_Remarks }],
  }))
  await page.evaluate(async (rows) => {
    for (const row of rows) {
      const data = { ...row, TEMP_REQUEST_CODE: await askDatabase('nextRequestCode') }
      await askDatabase('saveRequest', { tableName: 'NO_Master', data })
    }
  }, rows)
}

/** One remark for each order that has reached the service from `saveOrders`. */
export const remarksOnService = ({ company }: TestService, remarks: string[]) =>
  [...ordersOf(company).values()]
    .map(({ lines }) => lines[0]!.Requestor_Remarks)
    .filter((remark) => remarks.includes(remark))
