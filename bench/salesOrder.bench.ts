/*
 * Measures a press on plus in a cart of 50 products, up to the frame that shows the new total. A
 * class is put on the total before each press and an observer takes it off when the content
 * changes, so the timed selector can tell the new total from the old.
 */
import {
  goToQuantities,
  openSalesOrders,
  pressProducts,
  salesOrderSample,
  startSalesOrder,
} from '../e2e/steps/salesOrderSteps'
import { button, signIn, test } from '../e2e/steps/tova'
import { median, report } from './report'
import { slowDown, timePress } from './painting'

const LINES = 50
const PRESSES = 21

test('a press on plus in a long cart', async ({ page, service }) => {
  const { customer, inStock } = salesOrderSample(service)
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, ...inStock.slice(0, LINES))
  await goToQuantities(page)
  // Index 25 is the twenty-sixth product, so at least 26 must be in stock.
  const plus = button(page, `More of ${inStock[LINES / 2]!.name}`)
  await plus.click()
  await slowDown(page)

  const times: number[] = []
  for (let press = 0; press < PRESSES; press++) {
    // The mark falls when the total changes.
    await page.locator('footer output').evaluate((total) => {
      total.classList.add('unchanged')
      // Attributes are left out: observers of earlier rounds remain, and would otherwise take the
      // class off as soon as it is put on.
      const watch = { childList: true, characterData: true, subtree: true }
      new MutationObserver(() => total.classList.remove('unchanged')).observe(total, watch)
    })
    times.push(await timePress(page, plus, 'footer output:not(.unchanged)'))
  }
  report(
    `Sales order of ${LINES} lines, processor slowed 4x: plus, with the totals`,
    median(times),
    'ms',
    'under 50',
  )
})
