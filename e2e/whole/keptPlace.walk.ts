// Whoever comes back to a long list finds the row that he was at.
import type { Page } from '@playwright/test'
import { comeToRest, goTo, pressNamed, pressRow, putBoxesAway } from '../steps/anyScreen'
import { adhocField } from '../steps/forecastSteps'
import { placeOrders } from '../steps/newOrderSteps'
import { answerBox, button, expect, expectScreen, listRows, signIn, test } from '../steps/tova'
import type { Way } from './ways'

// Short screens, and lists as long as their users have them.
test.use({ companySize: 'whole', viewport: { width: 390, height: 600 } })

const press = (name: string) => (page: Page) => pressNamed(page, name)
const row = (page: Page) => pressRow(page)
const customerStock: Way = ['/LiquidityTrackingSummary', press('Track Stock'), press('Customer'), press('OK')]

const lists: Record<string, Record<string, Way>> = {
  ti: {
    customers: ['/Customers/Portfolio'],
    'overdue customers': ['/OverDueCustomerList/Portfolio'],
    'products of an order': ['/Customers/NewOrder', row],
    'products of a sales order': ['/Customers/TSOrder', row],
    'pending PAD records': ['/PAD/PadDashboard'],
    'PAD history': ['/PAD/PadDashboard', press('History')],
    'planned SKUs': ['/Forecast/ForecastSummaryNew', press('Completed'), row, press('SKUs')],
    'SKUs, first version': ['/Forecast/ForecastSummary', row],
    'stock by customer': customerStock,
    'stock lines': [...customerStock, row],
  },
  zm: {
    'GSTIN verification': ['Verified_UnVerified'],
    'a weekly plan': ['/DispatchPlanning', press('Planned')],
    'materials behind a label': ['/DispatchPlanning/heatMap', press('TOTAL')],
    'stock status': ['CheckStockStatus'],
    'order tracking': ['OrderTracking'],
  },
  bd: {
    villages: ['/Marketing/Villages'],
    farmers: ['/Marketing/Farmers'],
    meetings: ['/Marketing/Meetings'],
    brands: ['/Market/Brands'],
    retailers: ['/Market/Retailers'],
  },
}

/** Of the list on show, which may be scrolled there before. */
const middleRow = (page: Page, isToBeScrolled = false) =>
  page.evaluate(async (isToBeScrolled) => {
    const areas = document.querySelectorAll<HTMLElement>('.page :is(.scroll-area, .page-content)')
    const area = [...areas].find((area) => area.offsetParent && area.scrollHeight > area.clientHeight + 40)!
    if (isToBeScrolled) area.scrollTop = (area.scrollHeight - area.clientHeight) * 0.9
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
    const { top, bottom } = area.getBoundingClientRect()
    const middle = (top + Math.min(bottom, innerHeight)) / 2
    const distance = (row: Element) => {
      const own = row.getBoundingClientRect()
      return Math.abs((own.top + own.bottom) / 2 - middle)
    }
    const rows = [...area.querySelectorAll<HTMLElement>('li, tbody tr')]
    const [row] = rows.sort((one, other) => distance(one) - distance(other))
    const { left } = row!.getBoundingClientRect()
    return { text: row!.innerText.split('\n')[0]!, top: area.scrollTop, x: left + 60, y: middle }
  }, isToBeScrolled)

async function lookAt(page: Page, { x, y }: { x: number; y: number }) {
  const title = await page.locator('h1').innerText()
  await page.mouse.click(x, y)
  await comeToRest(page)
  await putBoxesAway(page)
  // Many rows lead to no other screen.
  if ((await page.locator('h1').innerText()) === title) await goTo(page, 'Profile')
}

/** Their first filter asks for the same in other words. */
const namedAnew = ['overdue customers', 'GSTIN verification', 'stock status', 'villages']

async function applyUntouched(page: Page) {
  await button(page, 'Filter').click()
  await comeToRest(page)
  await button(page, 'Apply').click()
  await comeToRest(page)
}

for (const [account, ways] of Object.entries(lists))
  test(`back from elsewhere, ${account} finds the row that he was at`, async ({ page }) => {
    test.slow()
    await signIn(page, account)
    for (const [name, [place, ...steps]] of Object.entries(ways))
      await test.step(name, async () => {
        await goTo(page, place)
        for (const step of steps) {
          await step(page)
          await comeToRest(page)
        }
        const own = await middleRow(page, true)
        expect(own.top).toBeGreaterThan(0)
        await lookAt(page, own)
        await page.goBack()
        await comeToRest(page)
        const { text, top } = await middleRow(page)
        expect(text).toBe(own.text)
        // Two rows of the same name aren't the same.
        expect(Math.abs(top - own.top)).toBeLessThan(20)
        if (!namedAnew.includes(name)) return
        await applyUntouched(page)
        expect((await middleRow(page)).text).toBe(own.text)
      })
  })

test('a low page, which scrolls as a whole, is where it was too', async ({ page }) => {
  await signIn(page, 'zm')
  await page.setViewportSize({ width: 844, height: 390 })
  await goTo(page, '/DispatchPlanning')
  await pressNamed(page, 'Planned')
  await comeToRest(page)
  const frame = page.locator('.page')
  const scrolled = () => frame.evaluate(({ scrollTop }) => scrollTop)
  await frame.evaluate((frame) => frame.scrollTo(0, frame.scrollHeight))
  const own = await scrolled()
  expect(own).toBeGreaterThan(0)
  await goTo(page, 'Profile')
  await page.goBack()
  await comeToRest(page)
  expect(await scrolled()).toBe(own)
})

test('after each decision the neighbours are in sight, and after a save the SKU that was entered', async ({
  page,
  service,
  phoneOf,
}) => {
  placeOrders(service, 40)
  await signIn(page, 'rsm')
  await goTo(page, '/NewOrder/Requests')
  await middleRow(page, true)
  const orders = listRows(page, 'My Pending')
  const codesInSight = async () => {
    const rows = await orders.all()
    const isInSight = await Promise.all(rows.map((row) => row.isVisible()))
    return (await orders.allInnerTexts())
      .filter((_, at) => isInSight[at])
      .map((text) => /NO\d+/.exec(text)![0])
  }
  for (let decision = 0; decision < 4; decision++) {
    const codes = await codesInSight()
    const [, before, decided, after] = codes.slice(codes.length / 2 - 2) as [string, string, string, string]
    await orders.filter({ hasText: decided }).getByRole('button').first().click()
    await button(page, 'Approve').click()
    await answerBox(page, 'Successfully approved!')
    await expectScreen(page, 'Order Requests')
    await expect(orders.filter({ hasText: decided })).toHaveCount(0)
    for (const code of [before, after]) await expect(orders.filter({ hasText: code })).toBeInViewport()
  }

  const seller = await phoneOf('ti')
  await seller.setViewportSize({ width: 390, height: 600 })
  await goTo(seller, '/Forecast/AdhocFcSummary')
  for (const step of [press('New Adhoc Forecast'), row]) {
    await step(seller)
    await comeToRest(seller)
  }
  const { text: sku } = await middleRow(seller, true)
  await adhocField(seller, sku).fill('40')
  await button(seller, 'Save').click()
  await answerBox(seller, 'Saved successfully!')
  await expect(adhocField(seller, sku)).toBeInViewport()
})
