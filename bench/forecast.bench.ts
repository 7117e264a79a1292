/*
 * Measures two things on one completed plan with the processor throttled: how long a change of
 * view takes to paint, and how long a keystroke in the search does. The views are walked menu by
 * menu, and both the median and the slowest change are printed.
 */
import { openPlan, planRows, showTab } from '../e2e/steps/forecastSteps'
import { expect, signIn, test } from '../e2e/steps/tova'
import { slowDown, timeToPaint, timesOfTyping } from './painting'
import { median, report } from './report'

test('a plan with every SKU of the territory', async ({ page }) => {
  await signIn(page, 'ti')
  await openPlan(page, 'Completed')
  await showTab(page, 'SKUs')
  await expect(page.getByRole('list', { name: 'Planned SKUs' })).toBeVisible()
  report('Forecast: SKUs planned', Number(await planRows(page).first().getAttribute('aria-setsize')), '')
  await slowDown(page)

  const switches: number[] = []
  // The first name is the button's, the rest are its choices: 2 + 3 + 3 + 3 make eleven times, of
  // which the median is the sixth.
  for (const [menu, ...items] of [
    ['Month', 'N+1 Month', 'N Month'],
    ['Compare', 'GROWTH %', 'SPLIT', 'ACHIEVE %'],
    ['Level', 'COMPARISON', 'CATEGORY', 'SKU'],
    ['Unit', 'CASES', 'VALUE', 'KG/LTR'],
  ]) {
    for (const name of items) {
      // Only the beginning of the name is matched, whatever follows the colon. Opening the menu is
      // not timed.
      await page.getByRole('button', { name: new RegExp(`^${menu}: `) }).click()
      const item = page.getByRole('menuitemradio', { name, exact: true })
      switches.push(await timeToPaint(item, 'click', 'click', () => item.click()))
      await expect(page.getByRole('menu')).toBeHidden()
    }
  }
  report(
    'Forecast: view switch to paint, processor slowed four times, median',
    median(switches),
    'ms',
    'under 200',
  )
  report('Forecast: the slowest of them', Math.max(...switches), 'ms')

  const keys = await timesOfTyping(page.getByRole('searchbox'), ['yojve', '250', 'sc', 'kethu'])
  report('Forecast: keystroke to paint, processor slowed four times, median', median(keys), 'ms', 'under 50')
})
