// Whoever comes back to a long list finds the row that he was at.
import type { Locator, Page } from '@playwright/test'
import { comeToRest, goTo, pressNamed, pressRow, putBoxesAway } from '../steps/anyScreen'
import { applyFilter } from '../steps/choices'
import { adhocField, chooseView } from '../steps/forecastSteps'
import { placeOrders } from '../steps/newOrderSteps'
import { locationRows } from '../steps/planningSteps'
import { answerBox, button, expect, expectScreen, listRows, signIn, test } from '../steps/tova'
import type { Step, Way } from './ways'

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

/** Of the list on show, which may be scrolled there before. A short one, as some have on the first of a month, has none. */
async function middleRow(page: Page, isToBeScrolled = false) {
  await page.locator('.page :is(li, tbody tr):visible').first().waitFor()
  return page.evaluate(async (isToBeScrolled) => {
    const areas = document.querySelectorAll<HTMLElement>('.page :is(.scroll-area, .page-content)')
    const area = [...areas].find((area) => area.offsetParent && area.scrollHeight > area.clientHeight + 40)
    if (!area) return
    const { top, bottom } = area.getBoundingClientRect()
    const middle = (top + Math.min(bottom, innerHeight)) / 2
    const below = (row: Element) => {
      const own = row.getBoundingClientRect()
      return (own.top + own.bottom) / 2 - middle
    }
    async function nearestRow() {
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
      const rows = [...area!.querySelectorAll<HTMLElement>('li, tbody tr')]
      return rows.sort((one, other) => Math.abs(below(one)) - Math.abs(below(other)))[0]!
    }
    if (isToBeScrolled) {
      area.scrollTop = (area.scrollHeight - area.clientHeight) * 0.9
      // Its neighbour may be as near.
      area.scrollTop += below(await nearestRow())
    }
    const row = await nearestRow()
    const { left } = row.getBoundingClientRect()
    return { text: row.innerText.split('\n')[0]!, top: area.scrollTop, x: left + 60, y: middle }
  }, isToBeScrolled)
}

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

/** Whoever looks something up while he searches goes on with the same search. */
const searched = ['PAD history', 'a weekly plan', 'order tracking']

async function applyUntouched(page: Page) {
  await button(page, 'Filter').click()
  await comeToRest(page)
  await button(page, 'Apply').click()
  await comeToRest(page)
}

async function follow(page: Page, [place, ...steps]: Way) {
  await goTo(page, place)
  for (const step of steps) {
    await step(page)
    await comeToRest(page)
  }
}

async function lookElsewhere(page: Page) {
  await goTo(page, 'Profile')
  await page.goBack()
  await comeToRest(page)
}

for (const [account, ways] of Object.entries(lists))
  test(`back from elsewhere, ${account} finds the row that he was at`, async ({ page }) => {
    test.slow()
    await signIn(page, account)
    for (const [name, way] of Object.entries(ways))
      await test.step(name, async () => {
        await follow(page, way)
        const own = await middleRow(page, true)
        if (!own) return
        expect(own.top).toBeGreaterThan(0)
        await lookAt(page, own)
        await page.goBack()
        await comeToRest(page)
        const { text, top } = (await middleRow(page))!
        expect(text).toBe(own.text)
        // Two rows of the same name aren't the same.
        expect(Math.abs(top - own.top)).toBeLessThan(20)
        if (namedAnew.includes(name)) {
          await applyUntouched(page)
          expect((await middleRow(page))!.text).toBe(own.text)
        }
        if (!searched.includes(name)) return
        const search = page.getByRole('searchbox')
        await search.fill('a')
        await lookElsewhere(page)
        await expect(search).toHaveValue('a')
        await goTo(page, 'Profile')
        await follow(page, way)
        await expect(search).toHaveValue('')
      })
  })

const plans: Record<string, Way> = {
  forecast: ['/Forecast/ForecastSummaryNew', press('My Pending'), row],
  collection: ['CollectionPlanHome', press('My Pending'), row],
  stock: ['/LiquidityTrackingSummary', press('In Progress'), row],
}

test('back up from a region, a zone manager finds it where it was, also after a look elsewhere', async ({
  page,
}) => {
  test.slow()
  await signIn(page, 'zm')
  for (const [name, way] of Object.entries(plans))
    await test.step(name, async () => {
      await follow(page, way)
      const title = page.locator('header')
      const zone = await title.innerText()
      const region = locationRows(page).nth(13)
      await region.scrollIntoViewIfNeeded()
      const [y] = [(await region.boundingBox())!.y]
      const opening = (row: Locator) => row.getByRole('button').first()
      await opening(region).click()
      await expect(title).not.toHaveText(zone, { useInnerText: true })
      const inRegion = await title.innerText()
      await expect(locationRows(page).first()).toBeInViewport()
      await expect(opening(locationRows(page).first())).toBeFocused()
      await lookElsewhere(page)
      await expect(title).toHaveText(inRegion, { useInnerText: true })
      await button(page, 'Back').click()
      await expect(title).toHaveText(zone, { useInnerText: true })
      for (const look of [() => comeToRest(page), () => lookElsewhere(page)]) {
        await look()
        expect((await region.boundingBox())!.y).toBeCloseTo(y, 0)
        await expect(opening(region)).toBeFocused()
      }
    })
})

const changes: Record<string, Record<string, [way: Way, change: Step]>> = {
  ti: {
    'an order after a filter': [
      lists.ti!['products of an order']!,
      (page) => applyFilter(page, { 'Product Category': 'Fungicides' }),
    ],
    'a plan at another level': [lists.ti!['planned SKUs']!, (page) => chooseView(page, 'Level', 'PRODUCT')],
  },
  zm: {
    'an approval at another level': [
      [...plans.forecast!, (page) => chooseView(page, 'View', 'PLANNER')],
      (page) => chooseView(page, 'Level', 'PRODUCT'),
    ],
    'a map after a filter': [
      ['ProductPerformanceHeatMap', (page) => chooseView(page, 'Location', 'Territory')],
      (page) => applyFilter(page, { State: 'Maharashtra' }),
    ],
  },
}

for (const [account, ways] of Object.entries(changes))
  test(`what shows ${account} something else begins at its top`, async ({ page }) => {
    await signIn(page, account)
    for (const [name, [way, change]] of Object.entries(ways))
      await test.step(name, async () => {
        await follow(page, way)
        expect((await middleRow(page, true))!.top).toBeGreaterThan(0)
        await change(page)
        await comeToRest(page)
        expect((await middleRow(page))!.top).toBe(0)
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

test('after each decision the neighbours are in sight, and so is the SKU that is entered while the keyboard opens', async ({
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
  const { text: sku } = (await middleRow(seller, true))!
  await adhocField(seller, sku).click()
  await seller.keyboard.type('4')
  // The first key may come before the phone's keyboard has taken its half of the page.
  await seller.setViewportSize({ width: 390, height: 300 })
  await comeToRest(seller)
  await seller.keyboard.type('5')
  await seller.setViewportSize({ width: 390, height: 600 })
  await expect(adhocField(seller, sku)).toHaveValue('45')
  await button(seller, 'Save').click()
  await answerBox(seller, 'Saved successfully!')
  await expect(adhocField(seller, sku)).toBeInViewport()
})
