// What every walk stands on: a back end of its own, and the few steps that all of them take.
import { AxeBuilder } from '@axe-core/playwright'
import { test as base, expect, type Locator, type Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import { createCompany, type CompanySize } from '../../service/company'
import { PASSWORD, addressOf, startService, type TestService } from '../../service/testing/testService'
import { movePageToTheDay } from './day'
import { pressPatiently } from './patience'

export { expect }

export const PHONE = { width: 390, height: 844 }
export const TABLET = { width: 1180, height: 820 }

declare global {
  function storeForOffline(): void
}

/**
 * Storing the whole application costs more than most walks do. So a phone has no service worker until a walk asks
 * for it, as on plain http: the first download then ends with the data.
 */
const storeWhenAsked = (page: Page) =>
  page.addInitScript(() => {
    const workers = navigator.serviceWorker
    window.storeForOffline = () => {}
    // An empty page has none, and a phone that has stored it keeps it.
    if (!workers || workers.controller) return
    const own = Object.getOwnPropertyDescriptor(Navigator.prototype, 'serviceWorker')!
    Reflect.deleteProperty(Navigator.prototype, 'serviceWorker')
    window.storeForOffline = () => {
      window.storeForOffline = () => {}
      Object.defineProperty(Navigator.prototype, 'serviceWorker', own)
      void workers.register('sw.js')
    }
  })

/** Collects what the page logs as errors into `errors`, and answers the warning at leaving with yes. */
export async function watchPage(page: Page, errors: string[], storesAtOnce = false) {
  pressPatiently(page)
  await movePageToTheDay(page)
  page.on('pageerror', (error) => errors.push(String(error)))
  page.on('console', (message) => {
    // The browser logs every request that fails, and walks cut the connection on purpose.
    const isFailedRequest = /^Failed to load resource: (net::|.* status of 5)/.test(message.text())
    if (message.type() === 'error' && !isFailedRequest) errors.push(message.text())
  })
  page.on('dialog', (dialog) => dialog.accept())
  if (!storesAtOnce) await storeWhenAsked(page)
}

export interface Options {
  /** A walk about many customers sets the whole one, which takes a manager's phone long to download. */
  companySize: CompanySize
  /** The phone stores the application from its first start on, as everybody's does. */
  storesAtOnce: boolean
}

interface Fixtures {
  service: TestService
  /** Everything that any page logged as an error. A walk fails unless it ends empty. */
  pageErrors: string[]
  /** Another person's phone, signed in and at the launch screen. */
  phoneOf: (account: string) => Promise<Page>
}

export const test = base.extend<Fixtures & Options>({
  companySize: ['whole', { option: true }],
  storesAtOnce: [false, { option: true }],
  async service({ companySize }, use) {
    const company = createCompany(new Date(), companySize)
    // Not at the root, so that every walk shows that the build works under any path.
    const service = await startService({ base: '/field/tova/' }, company)
    await use(service)
    await service.close()
  },
  baseURL: ({ service }, use) => use(service.url),
  // eslint-disable-next-line no-empty-pattern -- the test runner reads the pattern
  async pageErrors({}, use) {
    const errors: string[] = []
    await use(errors)
    expect(errors).toEqual([])
  },
  async page({ page, pageErrors, storesAtOnce }, use) {
    await watchPage(page, pageErrors, storesAtOnce)
    await use(page)
  },
  async phoneOf({ browser, baseURL, pageErrors }, use) {
    const pages: Page[] = []
    await use(async (account) => {
      const page = await browser.newPage({ baseURL, viewport: PHONE })
      pages.push(page)
      await watchPage(page, pageErrors)
      await signIn(page, account)
      return page
    })
    await Promise.all(pages.map((page) => page.context().close()))
  },
})

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

export const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name })

export const tile = (page: Page, name: string) => page.getByRole('region', { name, exact: true })

export const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true })

export const field = (within: Page | Locator, label: string) => within.getByLabel(label, { exact: true })

export const listRows = (page: Page, name: string) =>
  page.getByRole('list', { name, exact: true }).getByRole('listitem')

export const rowOf = (page: Page, list: string, text: string) =>
  listRows(page, list).filter({ hasText: text })

export const unsentRows = (page: Page) => listRows(page, 'Unsent requests')

/** In the place of a path's handler. */
export const failing: RequestHandler = (_request, response) => void response.json({ Code: 500, Data: null })

export const expectScreen = (page: Page, title: string | RegExp) =>
  expect(page.getByRole('heading', { level: 1 })).toHaveText(title)

/** Waits for the alert, confirmation or message box with this text, and answers it. */
export async function answerBox(page: Page, text: string | RegExp, answer = 'OK') {
  const box = page.getByRole('alertdialog').filter({ hasText: text })
  await box.getByRole('button', { name: answer, exact: true }).click()
}

/** Waits for a note that passes by itself. */
export const expectNote = (page: Page, text: string | RegExp) =>
  expect(page.getByRole('status').filter({ hasText: text })).toBeVisible()

export async function submitLogin(page: Page, account: string, password = PASSWORD) {
  await page.getByLabel('Email ID').fill(addressOf(account))
  await page.getByLabel('Password', { exact: true }).fill(password)
  await button(page, 'Login').click()
}

/** From the dashboard to the launch screen. */
export async function openAllFunctions(page: Page) {
  await expectScreen(page, 'Dashboard')
  await button(page, 'All Functions').click()
  await expectScreen(page, 'All Functions')
}

/** From any screen with a home button, over the dashboard, to the launch screen. */
export async function goHome(page: Page) {
  await button(page, 'Home').click()
  await openAllFunctions(page)
}

/** From an accepted sign-in, through the first daily run, to the dashboard. */
export async function arriveAtDashboard(page: Page) {
  await expectScreen(page, 'Sync & Download')
  // A device that is already filled starts no run.
  const completed = page.getByRole('alertdialog').filter({ hasText: 'Sync Completed!!' })
  await expect(completed.or(page.locator('#DailySyncLbl'))).toBeVisible({ timeout: 90_000 })
  if (await completed.isVisible()) await answerBox(page, 'Sync Completed!!')
  else await button(page, 'Home').click()
  await expectScreen(page, 'Dashboard')
}

/** And on to the launch screen, where most walks begin. */
export async function arriveHome(page: Page) {
  await arriveAtDashboard(page)
  await openAllFunctions(page)
}

export async function signIn(page: Page, account: string, password?: string) {
  await page.goto('./')
  await submitLogin(page, account, password)
  await arriveHome(page)
}

/** Until every screen is stored for working offline. */
export const waitUntilStored = (page: Page) =>
  page.waitForFunction(() => (storeForOffline(), navigator.serviceWorker.controller), null, {
    timeout: 90_000,
  })

/** Takes the signal away, once the application has stored the screens that it hasn't opened yet. */
export async function goOffline(page: Page) {
  await waitUntilStored(page)
  await page.context().setOffline(true)
}

/** `openMenu(page, 'Tools', 'Local Settings')`, from any screen, on phone and tablet. */
export async function openMenu(page: Page, ...captions: string[]) {
  const menu = page.getByRole('navigation', { name: 'Menu' })
  if (page.viewportSize()!.width < 900) {
    await expect(menu).toBeHidden()
    await expect(button(page, 'Menu').or(button(page, 'Home')).first()).toBeVisible()
    if (await button(page, 'Menu').isHidden()) await button(page, 'Home').click()
    await button(page, 'Menu').click()
  }
  for (const name of captions) {
    const entry = menu.getByRole('button', { name, exact: true })
    if ((await entry.getAttribute('aria-expanded')) !== 'true') await entry.click()
  }
}

/** Fails on whatever keeps a keyboard or a screen reader out of the screen, and on content wider than it. */
export async function expectAccessible(page: Page) {
  await page.waitForFunction(() => document.getAnimations().every(({ playState }) => playState !== 'running'))
  // The usual mode opens a second page for each check, which is there for frames of other hosts.
  const check = new AxeBuilder({ page }).options({ resultTypes: ['violations'] }).setLegacyMode()
  const { violations } = await check.withTags(['wcag2a', 'wcag2aa']).analyze()
  expect(violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))).toEqual([])

  const overflowing = await page
    .locator('html, .page-content, .dialog-content')
    .evaluateAll((areas) =>
      areas.filter((area) => area.scrollWidth > area.clientWidth).map((area) => area.className),
    )
  expect(overflowing).toEqual([])
}
