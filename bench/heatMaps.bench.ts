/*
 * Measures presses on large tables: two heat maps by territory, the liquidity report by customer
 * and the dispatch heat map by SKU. Each test first brings its table to full size at normal speed,
 * prints the size, and only then throttles the processor. Presses are timed through one helper,
 * and what prepares them, such as opening a dialog, is left out of the figures. The medians are
 * printed beside their aims.
 */
import type { Page } from '@playwright/test'
import { pick } from '../e2e/steps/choices'
import { chooseView } from '../e2e/steps/forecastSteps'
import { button, expect, openMenu, signIn, test } from '../e2e/steps/tova'
import { slowDown, timeToPaint } from './painting'
import { median, report } from './report'

const LONG = { timeout: 120_000 }
const SLOWED = 'processor slowed four times, median'

/**
 * Runs from the finger's release to the paint of the first frame after the click, whatever that
 * frame shows; callers that close a dialog check afterwards that it has gone.
 */
function timeOfPress(page: Page, name: string) {
  const control = button(page, name)
  return timeToPaint(control, 'pointerup', 'click', () => control.click())
}

for (const map of ['Product', 'Liquidation']) {
  test(`${map} heat map of the whole company by territory`, async ({ page }) => {
    await signIn(page, 'ds')
    if (map === 'Product') await openMenu(page, 'Performance Reports', 'Product Performance Heatmap')
    else await button(page, 'Liquidation Heatmap').click()
    await expect(page.getByRole('table')).toBeVisible(LONG)
    // Awaited from before the choice, since a quick reply could otherwise pass unseen.
    const reply = page.waitForResponse('**/GetHeatMapSummary', LONG)
    await chooseView(page, 'Location', 'Territory')
    const { Locations, product_list } = (await (await reply).json()).Data
    await expect(page.locator('tbody tr').nth(9)).toBeVisible(LONG)
    report(`${map} map: territories`, Locations.length, '', '300')
    report(`${map} map: products`, product_list.length, '')

    await slowDown(page)
    const turns: number[] = []
    const repaints: number[] = []
    // The threshold differs from that of the round before, so OK has something to repaint. Five
    // turns forward need a map of at least six pages.
    for (const red of [50, 60, 70, 80, 90]) {
      turns.push(await timeOfPress(page, 'Next Page'))
      await button(page, 'Colours').click()
      await page.getByLabel('Red threshold').fill(String(red))
      repaints.push(await timeOfPress(page, 'OK'))
      await expect(page.getByRole('dialog')).toBeHidden()
    }
    report(`${map} map: page turn, ${SLOWED}`, median(turns), 'ms', 'under 200')
    report(`${map} map: new threshold, ${SLOWED}`, median(repaints), 'ms', 'under 200')
  })
}

test("sorting the whole company's customers in the liquidity report", async ({ page }) => {
  await signIn(page, 'ds')
  await openMenu(page, 'Performance Reports', 'Liquidity Report')
  await expect(page.getByText('By Zone')).toBeVisible(LONG)
  await button(page, 'Levels').click()
  await pick(page, 'Level 1', 'Customer')
  await button(page, 'OK').click()
  await button(page, 'Show').click()
  await expect(page.getByText('By Customer')).toBeVisible(LONG)
  const row = page.getByRole('list', { name: 'Report rows' }).getByRole('listitem').first()
  report('Liquidity report: rows', Number(await row.getAttribute('aria-setsize')), '', '2,000 or more')

  await slowDown(page)
  const times: number[] = []
  // No column follows itself, so each OK after the first asks for another order.
  for (const name of ['Sales Qty', 'Liquidation Qty', 'Opening Stock Qty', 'Sales Qty', 'Liquidation Qty']) {
    await button(page, 'Sort').click()
    await page.getByRole('radio', { name }).click()
    times.push(await timeOfPress(page, 'OK'))
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  report(`Liquidity report: sort, ${SLOWED}`, median(times), 'ms', 'under 200')
})

test("dispatch heat map: the largest category's SKUs against all depots", async ({ page, service }) => {
  const packs = [...service.company.materials.values()].filter(({ lob }) => lob === '01')
  const sizeOf = (name: string) => packs.filter(({ product }) => product.category.name === name).length
  // Sorted by falling size, so the first is the largest: of 4, 9 and 2 packs, the one with 9.
  // Among equals the first listed wins, as the sort is stable.
  const [largest] = service.company.categories.map(({ name }) => name).sort((a, b) => sizeOf(b) - sizeOf(a))
  await signIn(page, 'ds')
  // Only the part after # changes, so the browser moves within the loaded page and does not load
  // it anew.
  await page.goto(page.url().replace(/#.*/, '#/DispatchPlanning/heatMap'))
  await expect(page.getByRole('table')).toBeVisible(LONG)
  await chooseView(page, 'Items', 'SKU')
  await page.getByRole('radio', { name: largest }).click()
  await button(page, 'OK').click()
  await expect(button(page, 'SKUs')).toBeVisible(LONG)
  // One row of the body is not counted as an SKU.
  report('Dispatch map: SKUs', (await page.locator('tbody tr').count()) - 1, '')

  await slowDown(page)
  const times = {
    'page turn': [] as number[],
    'new threshold': [] as number[],
    'label choice': [] as number[],
  }
  for (const [place, red] of [50, 60, 70, 80, 90].entries()) {
    // Forward and back by turns, so two pages are enough for five turns.
    times['page turn'].push(await timeOfPress(page, place % 2 ? 'Previous Page' : 'Next Page'))
    await button(page, 'Colours').click()
    await page.getByLabel('Red threshold').fill(String(red))
    times['new threshold'].push(await timeOfPress(page, 'OK'))
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  // Another box each round, so the choice differs whenever OK is pressed.
  for (const place of [0, 1, 2, 3, 4]) {
    await page.getByRole('button', { name: /^Depots/ }).click()
    await page.getByRole('checkbox').nth(place).click()
    times['label choice'].push(await timeOfPress(page, 'OK'))
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  for (const [name, list] of Object.entries(times))
    report(`Dispatch map: ${name}, ${SLOWED}`, median(list), 'ms', 'under 200')
})
