/*
 * Walks through the two heat maps, from a red cell to the list of its location, on to the months
 * of one product and back again. followRedCell is the way both map tests share; they take the
 * grid's text before it and compare afterwards, and count the summary requests to show that none
 * was needed. The last test takes the map through lost and failed answers and checks what stays on
 * show.
 */
import type { Page } from '@playwright/test'
import { applyFilter } from '../steps/choices'
import { chooseView } from '../steps/forecastSteps'
import { columnLabels, countRequests, grid, moveThresholds, rowLabels, textOf } from '../steps/heatMapSteps'
import {
  PHONE,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  test,
  listRows,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

/** Opens the location of the first red cell, and from its red rows that product's months. */
async function followRedCell(page: Page, inList?: () => Promise<void>) {
  // Needs a red cell on the page of the map that is open. Percentage, product and location are
  // read before the click, since the grid is left with it.
  const cell = grid(page).locator('td[data-tone=red]').first()
  const percentage = await textOf(cell)
  const product = await textOf(
    columnLabels(page).nth((await cell.evaluate((td: HTMLTableCellElement) => td.cellIndex)) - 1),
  )
  const label = cell.locator('..').getByRole('button')
  const location = await textOf(label)
  await label.click()
  await expectScreen(page, location)

  // Each click moves the filter on by one, from All over Green and Amber to Red, and the button is
  // found by the colour it shows at that moment.
  for (const colour of ['All', 'Green', 'Amber']) await button(page, `Colour: ${colour}`).click()
  await expect(listRows(page, 'Products').locator('.tone-green, .tone-amber')).toHaveCount(0)
  // Typed in capitals to show that the search pays no regard to case.
  await page.getByRole('searchbox').fill(product.toUpperCase())
  const row = listRows(page, 'Products').first()
  await expect(row).toContainText(product)
  await expect(row.locator('.chip')).toHaveText(percentage)
  await expectAccessible(page)
  // Runs while the list is still filtered to red and searched, before the months are opened.
  await inList?.()

  await row.getByRole('button').click()
  await expectScreen(page, product)
  await expect(page.getByText(` · ${location}`)).toBeVisible()
  await expect(listRows(page, 'Months').first()).toContainText('April')
  await button(page, 'Back').click()
  // The colour filter has to survive the way to the months and back. The second Back then returns
  // to the map, where the callers go on.
  await expect(button(page, 'Colour: Red')).toBeVisible()
  await button(page, 'Back').click()
}

for (const [size, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test.describe(size, () => {
    test.use({ viewport })

    test('a zone manager finds the month in which a product went red', async ({ page }) => {
      await signIn(page, 'zm')
      await openMenu(page, 'Performance Reports', 'Product Performance Heatmap')
      await expect(columnLabels(page)).toHaveText(['West'])
      await chooseView(page, 'Location', 'Territory')
      await expect(rowLabels(page)).toHaveCount(10)
      // Counting starts once the territories are there, so their own loading isn't included.
      // Choosing products, moving thresholds, paging and the way to the months must all do without
      // another request.
      const asked = countRequests(page, 'GetHeatMapSummary')

      await button(page, 'Products').click()
      for (const place of [0, 1, 2]) await page.getByRole('checkbox').nth(place).click()
      await button(page, 'OK').click()
      await expect(columnLabels(page)).toHaveCount(3)
      await moveThresholds(page, '70', '90')
      await button(page, 'Next Page').click()
      await expect(page.getByText(/^2 of \d+$/)).toBeVisible()
      await expectAccessible(page)
      const asLeft = await grid(page).innerText()
      const chosen = (await columnLabels(page).allInnerTexts()).map((text) => text.trim())

      await followRedCell(page, async () => {
        await expect(page.getByText(/ · 3 products$/)).toBeVisible()
        await expect(page.getByRole('group', { name: 'Total' })).toContainText('TOTAL')
        const [rows] = Object.values(await downloadWorkbook(button(page, 'Download')))
        // pop() takes the total off the end, so the rows left are products. They must not be
        // empty, or the loop below would pass without checking anything.
        expect(rows!.pop()).toMatchObject({ Product: 'TOTAL' })
        expect(rows).not.toEqual([])
        for (const { Product } of rows!) expect(chosen).toContain(Product)
      })
      // Inner text is compared with inner text; by default toHaveText reads textContent, which
      // spaces table cells differently. Equal text means the same page and products as before.
      await expect(grid(page)).toHaveText(asLeft, { useInnerText: true })
      expect(asked.times).toBe(0)

      await columnLabels(page).first().click()
      await expectScreen(page, chosen[0]!)
      await page.reload()
      // A reload drops the chosen products and the territory view but keeps the thresholds.
      await expect(columnLabels(page)).toHaveText(['West'])
      await expect(page.getByText('under 70%')).toBeVisible()
    })

    test('and the month in which its stock stopped moving', async ({ page }) => {
      await signIn(page, 'zm')
      await button(page, 'Liquidation Heatmap').click()
      await chooseView(page, 'Location', 'Territory')
      // Waits for a 21st row, which needs only to be in the document and not in view.
      await expect(rowLabels(page).nth(20)).toBeAttached()
      const asked = countRequests(page, 'GetHeatMapSummary')
      await moveThresholds(page, '88', '96')
      await button(page, 'Next Page').click()
      await expect(page.getByText(/^2 of \d+$/)).toBeVisible()
      await expectAccessible(page)
      const asLeft = await grid(page).innerText()

      await followRedCell(page)
      await expect(grid(page)).toHaveText(asLeft, { useInnerText: true })
      expect(asked.times).toBe(0)
      await page.reload()
      await expect(page.getByText('up to 88%')).toBeVisible()
    })
  })
}

test('SKUs are those of one category, a narrower filter keeps a page in sight, and a lost answer changes nothing', async ({
  page,
}) => {
  await signIn(page, 'rsm')
  // Only the first request is cut off, so Try Again gets through.
  await page.route('**/GetHeatMapSummary', (route) => route.abort(), { times: 1 })
  await button(page, 'Liquidation Heatmap').click()
  await expect(page.getByText('The map could not be read')).toBeVisible()
  await button(page, 'Try Again').click()
  // One region stands beside its products, and has no pages.
  await expect(columnLabels(page)).toHaveText(['Nashik Region'])
  await expect(button(page, 'Next Page')).toBeHidden()
  await chooseView(page, 'Location', 'Territory')
  // Goes to the last page on purpose: a filter that leaves fewer pages would otherwise not be
  // noticed. The pattern with \1 wants the page number equal to the page count, for example 2 of
  // 2, so the map has moved to the last page that still exists.
  while (await button(page, 'Next Page').isEnabled()) await button(page, 'Next Page').click()
  await applyFilter(page, { 'Product Category': 'Fungicides' })
  await expect(page.getByText(/ · Fungicides$/)).toBeVisible()
  await expect(page.getByText(/^(\d+) of \1$/)).toBeVisible()
  await expect(columnLabels(page).first()).toBeVisible()

  const chooseHerbicides = async () => {
    await chooseView(page, 'Items', 'SKU')
    await page.getByRole('radio', { name: 'Herbicides' }).click()
    await button(page, 'OK').click()
  }
  const asLeft = await grid(page).innerText()
  // Listening begins before the choice is made, or the failure could pass unheard. Awaiting it
  // makes sure that the checks below look at the map after the lost answer and not before it.
  const failure = page.waitForEvent('requestfailed')
  await page.route('**/GetHeatMapSummary', (route) => route.abort(), { times: 1 })
  await chooseHerbicides()
  await failure
  await expect(button(page, 'Items: Product')).toBeVisible()
  await expect(page.getByText(/ · Fungicides$/)).toBeVisible()
  await expect(grid(page)).toHaveText(asLeft, { useInnerText: true })

  // This answer does arrive, but with a failure code and no data. Unlike the lost one, it takes
  // the map away and keeps the new choice, so Try Again loads Herbicides.
  await page.route('**/GetHeatMapSummary', (route) => route.fulfill({ json: { Code: 500, Data: null } }), {
    times: 1,
  })
  await chooseHerbicides()
  await answerBox(page, /./)
  await expect(page.getByText('The map could not be read')).toBeVisible()
  await expect(grid(page)).toBeHidden()
  await button(page, 'Try Again').click()
  await expect(button(page, 'Category: Herbicides')).toBeVisible()
  // A label that ends in a pack size, such as 5 kg or 250 ml, is a SKU and not a product.
  await expect(columnLabels(page).first()).toHaveText(/\d ?(g|kg|ml|L)\s*$/i)
})
