import type { Page } from '@playwright/test'
import { applyFilter } from '../steps/choices'
import { chooseView } from '../steps/forecastSteps'
import {
  axisOption,
  chooseAxes,
  columnLabels,
  countRequests,
  followCell,
  grid,
  moveThresholds,
  rowLabels,
  textOf,
} from '../steps/heatMapSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  signIn,
  test,
  listRows,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

async function openMap(page: Page, account: string) {
  await signIn(page, account)
  await page.goto(page.url().replace(/#.*/, '#/DispatchPlanning/heatMap'))
  await expect(grid(page)).toBeVisible({ timeout: 60_000 })
}

test.slow()

test('a zone manager finds the figures behind a cell, and the map as he left it', async ({ page }) => {
  await openMap(page, 'zm')
  await expect(columnLabels(page)).toHaveText(['TOTAL', /Depot/, /Depot/])
  await expect(grid(page).getByRole('rowheader', { name: 'TOTAL' }).getByRole('button')).toHaveCount(0)
  const asked = countRequests(page, 'GetHeatMap')

  await button(page, 'Products').click()
  for (const place of [1, 2, 3]) await page.getByRole('checkbox').nth(place).click()
  await button(page, 'OK').click()
  await expect(rowLabels(page)).toHaveCount(3)
  await button(page, 'Colours').click()
  await button(page, 'Raise Red').click()
  await expect(page.getByLabel('Red threshold')).toHaveValue('86')
  await button(page, 'Close').click()
  await moveThresholds(page, '70', '90')
  await button(page, 'Next Page').click()
  await expect(page.getByText(/^2 of \d+$/)).toBeVisible()
  await expectAccessible(page)
  const asLeft = await grid(page).innerText()

  const { row, text } = await followCell(page, 'Products')
  await expect(row.locator('.chip')).toHaveText(text)
  await expectAccessible(page)
  const [sheet] = Object.values(await downloadWorkbook(button(page, 'Download')))
  const names = await listRows(page, 'Products').locator('.name').allInnerTexts()
  expect(sheet!.map(({ Product }) => Product).sort()).toEqual([...names, 'Total'].sort())

  const depot = await textOf(page.getByRole('heading', { level: 1 }))
  const reply = page.waitForResponse('**/Get_X_Axis_DrillDown')
  await applyFilter(page, { Week: 'Week 1 | 1st - 7th' })
  const { ListArr } = (await (await reply).json()).Data
  expect(ListArr[0].X_Axis_Name).toBe(depot)

  await button(page, 'Back').click()
  await expect(grid(page)).toHaveText(asLeft, { useInnerText: true })
  expect(asked.times).toBe(0)

  await page.route('**/Get_Y_Axis_DrillDown', (route) => route.abort(), { times: 1 })
  await rowLabels(page).first().click()
  await expect(page.getByText('The list could not be read')).toBeVisible()
  await expect(page.getByRole('group', { name: 'Total' })).toBeHidden()
  await button(page, 'Try Again').click()
  await expect(listRows(page, 'Depots').first()).toBeVisible()

  await page.reload()
  await expectScreen(page, 'Dispatch Heatmap')
  await expect(columnLabels(page).first()).toHaveText('TOTAL')
  await expect(page.getByText('up to 69%')).toBeVisible()
})

test('he turns to the stock of one category’s SKUs by week, in cases', async ({ page }) => {
  await openMap(page, 'zm')
  await chooseAxes(page, ['X', 'ZONE'], ['Y', 'MONTH'])
  await answerBox(page, 'INVALID SELECTION : Please select Product/SKU on any of the Axis.')
  await expectAccessible(page)
  await axisOption(page, 'X', 'WEEK').click()
  await axisOption(page, 'Y', 'SKU').click()
  await button(page, 'OK').click()
  await page.getByRole('radio', { name: 'Herbicides' }).click()
  await page.getByRole('dialog', { name: 'Product Category' }).getByRole('button', { name: 'OK' }).click()
  await expect(page.getByText('Selected category is : Herbicides')).toBeVisible()
  await button(page, 'Unit: KG / Ltr').click()
  await page.getByRole('radio', { name: 'Cases' }).click()
  await button(page, 'OK').click()
  await expect(button(page, 'Unit: Cases')).toBeVisible()

  const before = await grid(page).innerText()
  const failure = page.waitForEvent('requestfailed')
  await page.route('**/GetHeatMap', (route) => route.abort(), { times: 1 })
  await chooseView(page, 'Comparison', 'STOCKOUT VS RFC')
  await failure
  await expect(button(page, 'Comparison: SUPPLY VS RFC')).toBeVisible()
  await expect(grid(page)).toHaveText(before, { useInnerText: true })

  await chooseView(page, 'Comparison', 'STOCKOUT VS RFC')
  await expect(button(page, 'Colours')).toBeHidden()
  await followCell(page, 'SKUs')
  await expect(page.getByText('(Qty in cases)')).toBeVisible()
  await button(page, 'Back').click()

  const request = page.waitForRequest('**/GetHeatMap')
  await chooseView(page, 'Items', 'Product')
  expect((await request).postDataJSON()).toMatchObject({
    Y_Axis: 'PRODUCT',
    Conversion: 'KGLTR',
    Product_Category: 'NA',
  })
  await expect(button(page, 'Products')).toBeVisible()
})
