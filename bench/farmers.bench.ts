/*
 * Measures how quickly the search by name repaints in the list of farmers, once the list's length
 * is printed and the processor throttled.
 */
import { expect, listRows, signIn, test } from '../e2e/steps/tova'
import { openMarketing } from '../e2e/steps/villageSteps'
import { slowDown, timesOfTyping } from './painting'
import { median, report } from './report'

test('searching ten thousand farmers', async ({ page }) => {
  await signIn(page, 'ds')
  await openMarketing(page, 'Farmers')
  const first = listRows(page, 'Farmers').first()
  await expect(first).toBeVisible()
  report('Farmers: listed', Number(await first.getAttribute('aria-setsize')), '')

  await slowDown(page)
  // Thirteen letters and as many Backspaces give 26 times; the median is the fourteenth in order.
  const times = await timesOfTyping(page.getByRole('searchbox', { name: 'Name' }), ['patil', 'suresh', 'an'])
  report('Farmers: keystroke to paint, processor slowed four times, median', median(times), 'ms', 'under 50')
})
