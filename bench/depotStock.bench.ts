/*
 * Measures the search in the stock list with the processor throttled, from keystroke to paint,
 * after printing how many rows the list holds.
 */
import { expect, openMenu, signIn, test } from '../e2e/steps/tova'
import { slowDown, timesOfTyping } from './painting'
import { median, report } from './report'

test("searching one line's stock in all depots", async ({ page }) => {
  await signIn(page, 'ds')
  await openMenu(page, 'Stock Check', 'Check Stock Status')
  const row = page.getByRole('list', { name: 'Stock Status' }).getByRole('listitem').first()
  await expect(row).toBeVisible()
  // aria-setsize gives the length of the whole list, however many of its rows are in the page.
  report('Stock status: rows listed', Number(await row.getAttribute('aria-setsize')), '', 'some 5,000')
  await slowDown(page)
  const time = median(await timesOfTyping(page.getByRole('searchbox'), ['ankru', 'tejvo', '250', 'ec']))
  report('Stock status: keystroke to paint, processor slowed four times, median', time, 'ms', 'under 50')
})
