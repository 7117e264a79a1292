import { openEntry, startMonth, stockLines } from '../e2e/steps/stockSteps'
import { expect, signIn, test } from '../e2e/steps/tova'
import { slowDown, timesOfTyping } from './painting'
import { median, report } from './report'

test('a page of 100 stock lines', async ({ page }) => {
  await signIn(page, 'ti')
  await startMonth(page, 'Customer')
  await page.route('**/GetStockDetail', async (route) => {
    const json = await (await route.fetch()).json()
    const own: object[] = json.Data.Product_List
    json.Data.Product_List = Array.from({ length: 100 }, (_, position) => own[position % own.length])
    await route.fulfill({ json })
  })
  await openEntry(page, 0)
  await expect(stockLines(page)).toHaveCount(100)
  await slowDown(page)

  const keys = await timesOfTyping(stockLines(page).nth(50).getByLabel('Dealer'), ['1250', '37.5', '98765'])
  report(
    'Stock entry: keystroke to line and totals, 100 lines, processor slowed four times, median',
    median(keys),
    'ms',
    'under 50',
  )
})
