import { ordersOf } from '../service/features/orders/domestic'
import { orderSample } from '../e2e/steps/orderSteps'
import { cutBeforeService, losingAnswer, test } from '../e2e/steps/syncSteps'
import { button, expect, expectScreen, signIn } from '../e2e/steps/tova'
import { report } from './report'

const WRITES = 300

test(`${WRITES} online orders through a line that is cut at random`, async ({ page, service, line }) => {
  test.setTimeout(WRITES * 10_000)
  const { customer } = orderSample(service)
  const orders = ordersOf(service.company)
  const before = orders.size
  let cuts = 0
  let retries = 0
  line.SubmitOrder = (request, response, next) => {
    if (Math.random() < 0.4) return next()
    cuts++
    return (Math.random() < 0.5 ? cutBeforeService : losingAnswer())(request, response, next)
  }

  await signIn(page, 'zm')
  for (let quantity = 1; quantity <= WRITES; quantity++) {
    await page.evaluate((code) => void (location.hash = `#/NewOrder/ProductSelect/${code}`), customer.code)
    // By keyboard, which is never taken for a slip of the thumb and so needs no pauses.
    await page.getByRole('list', { name: 'Products' }).locator('button').first().press('Enter')
    await page.getByLabel('Order Qty').fill(String(quantity))
    await page.keyboard.press('Enter')
    await expect(page.getByLabel('Order Qty')).toBeHidden()
    await page.getByRole('button', { name: /^Order Summary/ }).press('Enter')
    for (;;) {
      await button(page, 'Submit Order').press('Enter')
      const told = await page.getByRole('alertdialog').innerText()
      await page.keyboard.press('Enter')
      if (!told.includes('may have arrived')) break
      retries++
    }
    await expectScreen(page, 'Order Requests')
  }

  const arrived = [...orders.values()].slice(before).map(({ lines }) => Number(lines[0]!.Qty))
  const distinct = new Set(arrived).size
  report('Online orders: sendings cut', cuts, '')
  report('Online orders: sent again by the user', retries, '')
  report('Online orders: lost', WRITES - distinct, '', 'none')
  report('Online orders: doubled', arrived.length - distinct, '', 'none')
  expect(arrived).toEqual(Array.from({ length: WRITES }, (_, index) => index + 1))
})
