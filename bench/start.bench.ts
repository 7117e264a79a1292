/*
 * Measures starting the application from several sides: the first sign-in, the size of what is
 * loaded and stored, the back end's readiness, the start beside an empty page, and the heap after
 * many screens. Sizes come from the built files in DIST, compressed here, so a finished build must
 * be there. In the browser, times begin either at an accepted sign-in or at the page's own
 * navigation.
 */
import { readFileSync, rmSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Locator, Page } from '@playwright/test'
import { quasar } from '@quasar/vite-plugin'
import vue from '@vitejs/plugin-vue'
import { build } from 'vite'
import { comeToRest, putBoxesAway } from '../e2e/steps/anyScreen'
import { test as plainBrowser } from '../e2e/steps/plainBrowser'
import { slowLine } from '../e2e/steps/slowLine'
import {
  TABLET,
  answerBox,
  button,
  expectScreen,
  signIn,
  submitLogin,
  test,
  tile,
  waitUntilStored,
} from '../e2e/steps/tova'
import { prepareFigures } from '../service/company'
import { createWorld } from '../service/server/api'
import { DIST } from '../service/server/server'
import { slowDown } from './painting'
import { median, report } from './report'

/**
 * Each file is compressed by itself, and a kilobyte is 1,000 bytes: 12,000 and 8,500 compressed
 * bytes give 20.5.
 */
const compressedKilobytes = (files: Iterable<string>) =>
  [...files].reduce((sum, file) => sum + gzipSync(readFileSync(`${DIST}/${file}`)).length, 0) / 1000

/** Notes what the page asks for from now on. */
function noteFiles(page: Page) {
  // A set, so a file asked for twice is weighed once. It goes on filling as long as the page
  // lives, so the moment of summing matters.
  const files = new Set<string>()
  page.on('request', (request) => {
    // Keeps the path from assets/ on, which is how the file lies under DIST, and drops any query;
    // other requests yield no file.
    const [file] = /assets\/.*\.(?:js|css)$/.exec(request.url()) ?? []
    if (file) files.add(file)
  })
  return files
}

plainBrowser('the first sign-in in a plain browser', async ({ page, service: { company } }) => {
  // As the demonstration does it at its start.
  await prepareFigures(company, [...company.territories.values()])
  await page.goto('./')
  const accepted = page.waitForResponse('**/GetLoggedInUserInfo')
  await submitLogin(page, 'ds')
  await accepted
  const acceptedAt = performance.now()
  await expectScreen(page, 'Dashboard')
  await tile(page, 'DSO').waitFor()
  report(
    'Plain browser, first sign-in of ds@: dashboard after',
    performance.now() - acceptedAt,
    'ms',
    'at most 2000',
  )
})

test('what is loaded before the first screen', async ({ page }) => {
  const ofSignIn = noteFiles(page)
  await page.goto('./')
  await button(page, 'Login').waitFor()
  report('Sign-in page: compressed script and style', compressedKilobytes(ofSignIn), 'KB', 'under 30')

  await signIn(page, 'ti')
  await button(page, 'Home').click()
  const ofHost = noteFiles(page)
  // The screen asks for its figures as it is drawn. What comes after that holds nobody up.
  const drawn = page.waitForRequest('**/GetDashboard').then(() => compressedKilobytes(ofHost))
  // The sum is made when the request for the figures goes out, not when the reload ends.
  await page.reload()
  report('Host page before the first screen: compressed script and style', await drawn, 'KB', 'at most 164')
})

test('the sample company', () => {
  const startedAt = performance.now()
  createWorld()
  report('Back end: ready after', performance.now() - startedAt, 'ms', 'under 2000')
})

test('what is stored for working offline', () => {
  // Reads the addresses out of the built service worker; they are taken as relative to DIST, and
  // the set drops repeats.
  const stored = readFileSync(`${DIST}/sw.js`, 'utf8').matchAll(/"url":"([^"]+)"/g)
  const files = new Set([...stored].map(([, file]) => file!))
  report(
    `Stored on the device: ${files.size} files, compressed`,
    compressedKilobytes(files),
    'KB',
    'under 2000',
  )
})

test.describe('as on a phone of its own', () => {
  test.use({ storesAtOnce: true })

  test('the first sign-in on a weak connection', async ({ page, service }) => {
    const line = await slowLine(service.url)
    await page.goto(line.url)
    const accepted = page.waitForResponse('**/GetLoggedInUserInfo')
    await submitLogin(page, 'ti')
    await accepted
    const acceptedAt = performance.now()
    // Reads the clock when called, so both figures count from the accepted sign-in and the second
    // includes the first.
    const reportAs = (what: string, aim?: string) =>
      report(`First sign-in at 100 KB/s: ${what} after`, (performance.now() - acceptedAt) / 1000, 's', aim)

    await button(page, 'Start Working').waitFor()
    reportAs('his data is there, and he may begin')
    await answerBox(page, 'Sync Completed!!')
    reportAs('every screen opens without a signal', 'at most 20')
    line.close()
  })
})

/** From the address to the first painted frame with a button. */
async function timeToStart(page: Page, address: string) {
  await page.goto('about:blank')
  // The page tells it unasked: asking would load the test runner's own script into it, in the middle of the start.
  const told = page.waitForEvent('console', (message) => message.text().startsWith('usable '))
  await page.goto(address)
  // The message "usable 812.4" gives 812.4, counted from the start of that page's navigation.
  return Number((await told).text().split(' ')[1])
}

test('the start, beside that of an empty page', async ({ page }) => {
  // Built inside DIST, so that it can be opened by a relative address beside the application.
  const outDir = `${DIST}/empty`
  await build({
    configFile: false,
    root: `${import.meta.dirname}/empty`,
    base: './',
    logLevel: 'warn',
    plugins: [vue({ features: { optionsAPI: false } }), quasar()],
    build: { outDir, emptyOutDir: true },
  })
  await signIn(page, 'ti')
  await waitUntilStored(page)
  // Runs in each new document before its own scripts, and so in both pages alike.
  await page.addInitScript(() => {
    // A message posted from within a frame is handled once that frame has been painted.
    const painted = new MessageChannel()
    painted.port1.onmessage = () => console.log(`usable ${performance.now()}`)
    const look = () =>
      requestAnimationFrame(() =>
        document.querySelector('.page button, #content > button') ? painted.port2.postMessage(0) : look(),
      )
    look()
  })
  await slowDown(page)

  const times = { empty: [] as number[], own: [] as number[] }
  // The two starts take turns, so a drift in the machine's speed falls on both.
  for (let round = 0; round < 15; round++) {
    times.empty.push(await timeToStart(page, 'empty/index.html'))
    times.own.push(await timeToStart(page, 'app.html'))
    await comeToRest(page)
  }
  // DIST holds the application itself, so the added page is taken out again.
  rmSync(outDir, { recursive: true })
  const [empty, own] = [median(times.empty), median(times.own)]
  report('Start, processor slowed four times: an empty page with the libraries', empty, 'ms')
  report('Start, processor slowed four times: the start screen', own, 'ms')
  report('Start: the one over the other', own / empty, 'times', 'at most 1.5')
})

test('the heap after every screen that is offered', async ({ page }) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'ds')
  const menu = page.getByRole('navigation', { name: 'Menu' })
  const allFunctions = page.url()
  let opened = 0

  async function openEach(entries: Locator) {
    // all() fixes the number of entries, but each is looked up again by its place when clicked; so
    // the same list must be back before the next one.
    for (const entry of await entries.all()) {
      await entry.click()
      await comeToRest(page)
      await putBoxesAway(page)
      await page.goto(allFunctions)
      await expectScreen(page, 'All Functions')
      opened++
    }
  }

  await openEach(page.locator('.page-content button'))
  // Entries that open a group are left for later, and those that log out are skipped, as they
  // would end the session.
  const screens = menu
    .locator('.menu-entry:not([aria-expanded]):visible')
    .filter({ hasNotText: /log ?o(ff|ut)/i })
  await openEach(screens)
  for (const group of await menu.locator('[aria-expanded]').all()) {
    await group.click()
    await openEach(group.locator('+ * .menu-entry'))
  }

  const session = await page.context().newCDPSession(page)
  // Without this, objects already given up could still count in the used size.
  await session.send('HeapProfiler.collectGarbage')
  const { usedSize } = await session.send('Runtime.getHeapUsage')
  report(`Heap after ${opened} screens`, usedSize / 1e6, 'MB', 'under 150')
})
