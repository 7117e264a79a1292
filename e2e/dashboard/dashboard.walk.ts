import type { Page, Route } from '@playwright/test'
import { applyFilter, selectField } from '../steps/choices'
import {
  PHONE,
  tab,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openAllFunctions,
  openMenu,
  signIn,
  test,
  tile,
  waitUntilStored,
} from '../steps/tova'

const PATH = '**/Dashboard/GetDashboard'
const NO_DATA = 'No Data Found Against the selected Filter'

const totalRow = (page: Page) => page.getByRole('table', { name: 'By Line of Business' }).locator('tfoot')

async function amountOn(page: Page, name: string, label: string) {
  const pattern = new RegExp(`${label}\u00a0(-?[\\d.]+)`)
  return pattern.exec((await tile(page, name).textContent())!)![1]!
}

async function openDashboard(page: Page, account: string) {
  await signIn(page, account)
  await button(page, 'Home').click()
  await expect(page.locator('#ytdSalesBarChart svg')).toBeVisible()
}

/** Starts the application anew, with every dashboard request going to `answer`. */
async function restartWith(page: Page, answer: (route: Route) => unknown) {
  await page.context().unroute(PATH)
  await page.context().route(PATH, answer)
  await page.reload()
  await expectScreen(page, 'Dashboard')
}

for (const viewport of [PHONE, TABLET]) {
  test(`a seller reads both pages and two tiles on one request at ${viewport.width}`, async ({ page }) => {
    const requests: unknown[] = []
    page
      .context()
      .on('request', (sent) => sent.url().endsWith('/GetDashboard') && requests.push(sent.postDataJSON()))
    await page.setViewportSize(viewport)
    await openDashboard(page, 'ti')
    await expect(page.getByText(/As on Date : \d+-[A-Z][a-z]{2}-\d{4}/)).toBeVisible()
    await expect(tile(page, 'DSO')).toContainText(/\d\sDays/)
    await expectAccessible(page)

    const sales = await amountOn(page, 'SALES', 'Act')
    await tile(page, 'SALES').click()
    await expectScreen(page, 'Sales')
    await expect(totalRow(page)).toContainText(sales)
    await expect(page.getByRole('cell', { name: 'Plant Nutrition' }).first()).toBeVisible()
    await expectAccessible(page)
    await button(page, 'Back').click()

    await tab(page, 'MTD (Values In Lakhs)').click()
    await expect(page.locator('[id$=BarChart] svg')).toHaveCount(6)
    await expectAccessible(page)
    const overdue = await amountOn(page, 'DUES', 'OD')
    await tile(page, 'DUES').click()
    await expectScreen(page, 'Dues')
    await expect(totalRow(page)).toContainText(overdue)
    await button(page, 'Home').click()
    await expect(tab(page, 'MTD')).toHaveAttribute('aria-selected', 'true')

    await button(page, 'Alerts').click()
    await expect(page.getByRole('dialog', { name: 'Alerts' })).toContainText('are under “All Functions”')
    await page.keyboard.press('Escape')
    await button(page, "What's New").click()
    for (const name of ['Your Figures', 'Do More', 'Drill Down']) {
      await tab(page, name).click()
      await expect(page.getByRole('img', { name })).toHaveJSProperty('naturalWidth', 390)
    }
    await expectAccessible(page)
    await button(page, 'Close').click()

    await openAllFunctions(page)
    await button(page, 'Back').click()
    await expectScreen(page, 'Dashboard')
    await openMenu(page, 'Dashboard')
    await expect(tile(page, 'DUES')).toBeVisible()
    expect(requests).toEqual([
      { LOB: '01,02,05', Zone: 'NA', State: 'NA', Region: 'NA', Territory: '1001', Employee_Role: 'TI' },
    ])
  })
}

test('a manager sees crores and narrows them; the filter lasts as long as its figures', async ({
  page,
  service,
}) => {
  const { post } = await service.signIn('zm')
  const niphad = [...service.company.territories.values()].find(({ title }) => title === 'Niphad')!
  const { Data } = await post('Dashboard/GetDashboard', {
    LOB: 'NA',
    Zone: 'NA',
    State: 'NA',
    Region: 'NA',
    Territory: niphad.id,
    Employee_Role: 'ZM',
  })
  await openDashboard(page, 'zm')
  await expect(tab(page, 'YTD (Values In Crores)')).toBeVisible()
  const ofZone = Number(await amountOn(page, 'SALES', 'AOPB'))

  await applyFilter(page, {
    State: 'Maharashtra',
    Region: 'Nashik Region',
    Territory: 'Niphad',
  })
  await expect(page.getByText(/ · Niphad$/)).toBeVisible()
  const ofTerritory = Number(await amountOn(page, 'SALES', 'AOPB'))
  expect(ofTerritory).toBe(Number(Data.YTD!.Main!.Main_Sales_AOPB_Amt))
  expect(ofTerritory).toBeLessThan(ofZone)
  await expect(page.locator('[id$=BarChart] svg')).toHaveCount(4)

  await tile(page, 'RETURNS').click()
  await expectScreen(page, 'Returns')
  await button(page, 'Back').click()
  await button(page, 'Filter').click()
  await expect(selectField(page, 'Territory')).toHaveText('Niphad')

  await page.context().route(PATH, (route) => route.abort())
  await button(page, 'Apply').click()
  await expect(page.getByText('The service could not be reached.')).toBeVisible()
  await expect(page.getByText(/ · Niphad$/)).toBeVisible()

  await openAllFunctions(page)
  await button(page, 'Home').click()
  await expect(page.getByText(/ · Niphad$/)).toBeVisible()
  await button(page, 'Filter').click()
  await expect(selectField(page, 'Territory')).toHaveText('Niphad')
})

test('a swipe turns the page, opens no tile, and stops at the last page', async ({ page }) => {
  await openDashboard(page, 'ti')
  const session = await page.context().newCDPSession(page)
  async function swipe(...path: number[]) {
    for (const [step, x] of path.entries()) {
      const type = step ? 'touchMove' : 'touchStart'
      await session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 300 }] })
    }
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  const shownPage = page.getByRole('tab', { selected: true })

  await swipe(320, 200, 80)
  await expect(shownPage).toContainText('MTD')
  await swipe(320, 200, 80)
  await expect(shownPage).toContainText('MTD')
  await swipe(80, 200, 320)
  await expect(shownPage).toContainText('YTD')
})

test('a notification list that was open at leaving opens again with one press', async ({ page }) => {
  const list = page.getByRole('dialog', { name: 'Alerts' })
  await openDashboard(page, 'ti')
  await button(page, 'Alerts').click()
  await expect(list).toBeVisible()
  await page.goBack()
  await expectScreen(page, 'All Functions')
  await button(page, 'Home').click()
  await expectScreen(page, 'Dashboard')
  await expect(list).toBeHidden()
  await button(page, 'Alerts').click()
  await expect(list).toBeVisible()
})

test('without figures, an order is two presses away and no message is in the way', async ({ page }) => {
  async function beginOrder() {
    await button(page, 'All Functions').click()
    await button(page, 'Place New Order').click()
    await expect(page.getByRole('list', { name: 'Customers' })).toBeVisible()
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
    await button(page, 'Home').click()
    await expectScreen(page, 'Dashboard')
  }
  await openDashboard(page, 'ti')
  await waitUntilStored(page)

  await restartWith(page, () => {})
  await expect(page.getByText('Loading your figures')).toBeVisible()
  await beginOrder()

  await restartWith(page, (route) => route.fulfill({ json: { Code: 500 } }))
  await expect(button(page, 'Try Again')).toBeVisible()
  await beginOrder()

  await page.context().unroute(PATH)
  await page.context().setOffline(true)
  await page.reload()
  await expect(button(page, 'Try Again')).toBeVisible()
  await beginOrder()

  await expect(button(page, 'Try Again')).toBeVisible()
  await page.context().setOffline(false)
  await expect(tile(page, 'SALES')).toContainText('Vs AOPB')
})

test('a record without YTD, or without lines, breaks no screen', async ({ page }) => {
  await openDashboard(page, 'ti')
  await restartWith(page, (route) =>
    route.fulfill({ json: { Code: 200, Data: { ValueLabel: 'L', YTD: {} } } }),
  )
  await answerBox(page, NO_DATA)
  await tab(page, 'MTD (L)').click()
  await tile(page, 'DUES').click()
  await answerBox(page, NO_DATA)
  await expectScreen(page, 'Dashboard')

  const Main = { Main_Returns_Pct: '2%', Main_Returns_Actual_Amt: 12.5 }
  await restartWith(page, (route) =>
    route.fulfill({ json: { Code: 200, Data: { ValueLabel: 'L', YTD: { Main } } } }),
  )
  await expect(page.locator('#ytdReturnBarChart text').last()).toHaveText('12.5')
  await tile(page, 'RETURNS').click()
  await expect(totalRow(page)).toHaveText(/TOTAL\s*12\.5\s*2%\s*$/)
  await page.reload()
  await expect(totalRow(page)).toContainText('12.5')
})

test.describe('before the application is stored on the device', () => {
  test.use({ serviceWorkers: 'block' })

  test('a chart library that does not come leaves the figures, and opens no message', async ({ page }) => {
    await page.context().route('**/engine-*.js', (route) => route.abort())
    await signIn(page, 'ti_ibex')
    await button(page, 'Home').click()
    await expect(tile(page, 'SALES')).toContainText('The chart could not be loaded')
    await expect(tile(page, 'SALES')).toContainText('Vs AOPB')
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
  })
})

test('a phone that has stayed open asks anew on another day, and up to the new month', async ({ page }) => {
  const visit = async (address: string, path: string) => {
    const asked = page.context().waitForEvent('request', (sent) => sent.url().endsWith(path))
    await page.evaluate((address) => (location.hash = address), address)
    return (await asked).postDataJSON() as { To?: string }
  }
  const calendar = ['/DispatchPlanning', '/DispatchPlanningSummary'] as const
  const padDashboard = ['/PAD/PadDashboard', '/GetPADDashboardData'] as const
  const sales = ['/PerformanceReport/Sales', '/SalesPerformance/GetPerformance'] as const

  await openDashboard(page, 'rsm')
  await visit(...calendar)
  await visit(...padDashboard)
  await visit(...sales)
  const today = new Date()
  const later = new Date(today.getFullYear(), today.getMonth() + 1, 2, 12)
  await page.clock.setSystemTime(later)

  const To = String(later.getMonth() + 1)
  expect(await visit(...calendar)).toMatchObject({ To })
  expect(await visit(...padDashboard)).toMatchObject({ To })
  await visit(...sales)
  await visit('/Menu', '/GetDashboard')
  await expect(page.getByText('As on Date : 2-')).toBeVisible()
})
