/*
 * Measures each press on the way from the home screen to a submitted order, offline and with the
 * processor throttled. One helper performs a press, counts it and files its time under the step's
 * name, so that steps repeated for three products share one median. Every round ends at home,
 * where the next begins.
 */
import type { Locator } from '@playwright/test'
import { orderSample } from '../e2e/steps/newOrderSteps'
import { button, expect, signIn, goHome, test, waitUntilStored, rowOf } from '../e2e/steps/tova'
import { median, report } from './report'
import { slowDown, timePress } from './painting'

const ROUNDS = 5

test('from home to a submitted order of three products', async ({ page, context, service }) => {
  const { customer } = orderSample(service)
  await signIn(page, 'ti')
  await waitUntilStored(page)
  // Must follow the wait above: from here on nothing can be fetched.
  await context.setOffline(true)
  await slowDown(page)

  const times = new Map<string, number[]>()
  let presses = 0

  // The first round loads the screens.
  for (let round = 0; round <= ROUNDS; round++) {
    // Begun anew each round, so the figure printed is that of one order: 2 + 3 × 2 + 3 = 11.
    presses = 0
    const press = async (step: string, target: Locator, outcome: string) => {
      // A button that has just come under the finger would ignore the press, and the wait would be timed.
      await page.waitForTimeout(600)
      const time = await timePress(page, target, outcome)
      presses++
      // Round 0 is false here and is dropped. A step done once per order keeps five times, one
      // done for each product fifteen.
      if (round) times.set(step, [...(times.get(step) ?? []), time])
    }

    await press('open the picker', button(page, 'Place New Order'), '.virtual-list li')
    await page.getByRole('searchbox').fill(customer.code)
    await press('list the products', page.getByRole('button', { name: customer.name }), '#productList li')
    for (const place of [1, 2, 3]) {
      // nth counts from 0 and aria-posinset from 1: place 1 is the second row, whose mark is
      // awaited at posinset 2.
      const product = rowOf(page, 'Products', '').nth(place).getByRole('button')
      await press('open a product, its quantity focused', product, '#OrderQty[inputmode=numeric]:focus')
      await page.keyboard.type('12')
      await press(
        'add it',
        button(page, 'Add to Cart'),
        `#productList li[aria-posinset="${place + 1}"] .mark`,
      )
      await expect(page.getByRole('dialog')).toBeHidden()
    }
    await press('open the summary', button(page, 'Order Summary (3)'), '#cartTable li')
    await press('submit', button(page, 'Submit Order'), '.box')
    await press('close the message', button(page, 'OK'), 'body:not(:has(.box)) .notice-bar')
    await goHome(page)
  }

  report('Order of three products: presses, beside typing', presses, 'presses')
  for (const [step, values] of times)
    report(`Order, processor slowed 4x: ${step}`, median(values), 'ms', 'under 120')
})
