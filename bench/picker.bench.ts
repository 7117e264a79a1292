/*
 * Measures the search in the list of customers, from keystroke to paint, and prints beside it how
 * long the list is and how many of its rows are in the page.
 */
import { customerRows } from '../e2e/steps/customerSteps'
import { expect, openMenu, signIn, test } from '../e2e/steps/tova'
import { slowDown, timesOfTyping } from './painting'
import { median, report } from './report'

test('searching ten thousand customers', async ({ page }) => {
  await signIn(page, 'ds')
  await openMenu(page, 'Customer Portfolio')
  await expect(customerRows(page).first()).toBeVisible()
  report(
    'Picker: customers listed',
    Number(await customerRows(page).first().getAttribute('aria-setsize')),
    '',
  )
  report('Picker: rows in the page', await customerRows(page).count(), 'rows', 'those in view')

  await slowDown(page)
  // Sixteen letters and sixteen Backspaces: the median of 32 times is the seventeenth in order.
  const times = await timesOfTyping(page.getByRole('searchbox'), ['agro', 'krishi', '1002', 'sh'])
  report('Picker: keystroke to paint, processor slowed four times, median', median(times), 'ms', 'under 50')
})
