/*
 * Measures the search among a week's order lines of the whole company, from keystroke to paint,
 * with the number of lines printed first.
 */
import { button, expect, signIn, test } from '../e2e/steps/tova'
import { slowDown, timesOfTyping } from './painting'
import { median, report } from './report'

test("searching the whole company's order lines of a week", async ({ page }) => {
  await signIn(page, 'ds')
  await button(page, 'Order Tracking').click()
  const line = page.getByRole('list', { name: 'Order lines' }).getByRole('listitem').first()
  await expect(line).toBeVisible()
  report('Order tracking: lines listed', Number(await line.getAttribute('aria-setsize')), '', '3,000 or more')
  await slowDown(page)
  // Fifteen letters typed and taken away again make 30 times; the sixteenth in order is the
  // median.
  const time = median(await timesOfTyping(page.getByRole('searchbox'), ['agro', 'krishi', '250', 'sh']))
  report('Order tracking: keystroke to paint, processor slowed four times, median', time, 'ms', 'under 50')
})
