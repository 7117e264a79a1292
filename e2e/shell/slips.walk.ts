/*
 * Touches the running app twice in quick succession, or at awkward moments, and checks that a
 * stray touch does nothing beyond what the user asked for. Step helpers bring the page to the
 * screen in question, sometimes after asking the service directly for a request's code;
 * touchRepeatedly then presses, and the expectations look at what stands on the screen afterwards.
 * Two further walks cover a footer whose buttons must keep their places and a screen that throws
 * while it is drawn.
 */
import type { Page } from '@playwright/test'
import type { TestService } from '../../service/testing/testService'
import { pick } from '../steps/choices'
import {
  addProduct,
  goToSummary,
  openProduct,
  openRequest,
  orderSample,
  pickCustomer,
} from '../steps/newOrderSteps'
import { fileForecastAgain, sendForecastBack } from '../steps/forecastSteps'
import { touchRepeatedly } from '../steps/patience'
import { openFirstTask, verdictButton } from '../steps/planningSteps'
import {
  goToQuantities,
  openSalesOrders,
  pressProducts,
  salesOrderSample,
  startSalesOrder,
} from '../steps/salesOrderSteps'
import { button, expect, expectScreen, openMenu, signIn, test } from '../steps/tova'

test.slow()

/**
 * A round of a loop over these must end where the next can begin, so some rounds close by going
 * back or by emptying the cart.
 */
const GAPS = [150, 250, 400]

/**
 * The code comes from the first request that 'ti' has in progress, and the browser then opens it
 * as 'rsm'. That request must therefore also stand in the pending list of 'rsm'; with nothing in
 * progress this throws before the browser signs in.
 */
async function openPendingOrder(page: Page, service: TestService) {
  const { post, user } = await service.signIn('ti')
  const lists = await post('NewOrder/RequestSummary', { Employee_Code: user.Employee_Code })
  await signIn(page, 'rsm')
  await button(page, 'Order Requests').click()
  await openRequest(page, lists.Data.InProgress[0]!.Request_Code, 'My Pending')
}

test('a double touch in a dialog approves nothing beneath it', async ({ page, service }) => {
  const decisions: string[] = []
  // Listens before the order is opened, so that a decision sent at any moment of the walk is
  // recorded.
  page.on('request', (request) => /Approve|Reject/.test(request.url()) && decisions.push(request.url()))
  await openPendingOrder(page, service)

  for (const [round, gap] of GAPS.entries()) {
    await page
      .getByRole('button', { name: /^Edit / })
      .first()
      .click()
    await page.getByLabel('Order Qty').fill(String(round + 2))
    await touchRepeatedly(button(page, 'OK'), 2, gap)
    await expect(page.getByRole('dialog')).toBeHidden()

    await button(page, 'Change Depot').click()
    // Rounds 0, 1 and 2 pick the depot with "- V", the one without, and the first again, so each
    // round differs from the one before; the quantities 2, 3 and 4 do the same.
    await pick(page, 'New Depot', round % 2 ? 'Ahmedabad Depot' : 'Ahmedabad Depot - V')
    await touchRepeatedly(button(page, 'Save'), 2, gap)
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  await expect(button(page, 'Approve')).toBeVisible()
  expect(decisions).toEqual([])
})

test('a double touch neither opens nor submits the summary, while the keyboard goes on', async ({
  page,
  service,
}) => {
  const { customer, first } = orderSample(service)
  await signIn(page, 'ti')
  await pickCustomer(page, customer.name)

  for (const gap of GAPS) {
    await openProduct(page, first)
    await page.getByLabel('Order Qty').fill('10')
    await touchRepeatedly(button(page, 'Add to Cart'), 2, gap)
    // The count of 1 shows that the product went in once and that the second touch did not already
    // open the summary. The double touch here must then stop at the summary instead of submitting
    // it.
    await touchRepeatedly(button(page, 'Order Summary (1)'), 2, gap)
    await expect(page.getByText('Products (1)')).toBeVisible()
    await button(page, 'Back').click()
    await expectScreen(page, 'Select Products')
    await button(page, `Remove ${first}`).click()
  }

  await addProduct(page, first, '10')
  await goToSummary(page)
  // Enter comes right after the summary has opened, and must work at once although touches at such
  // a moment are held off.
  await button(page, 'Submit Order').press('Enter')
  await expect(page.getByText('Order Has Been Created.')).toBeVisible()
})

test('a double touch shows the question for a forgotten password, and the sign-in again', async ({
  page,
}) => {
  await page.goto('./')
  await page.getByLabel('Email ID').fill('ti@tova.example')
  for (const gap of GAPS) {
    // The address is typed once, before the loop, so later rounds also rely on Back leaving it in
    // its field.
    await touchRepeatedly(button(page, 'Forgot Password?'), 2, gap)
    await expect(page.getByLabel('Enter Answer')).toBeFocused()
    await touchRepeatedly(button(page, 'Back'), 2, gap)
    await expect(page.getByLabel('Email ID')).toBeFocused()
  }
})

test('a touch that lifts after its dialog has closed presses nothing beneath it', async ({
  page,
  service,
}) => {
  await openPendingOrder(page, service)
  // Measured while no dialog covers the button, because the tap below goes to bare coordinates.
  const approve = (await button(page, 'Approve').boundingBox())!
  await button(page, 'Change Depot').click()
  // A trial click waits until Save could be pressed but doesn't press it, so the dialog is open
  // and steady from here on.
  await button(page, 'Save').click({ trial: true })
  const reached = await page.evaluateHandle(() => {
    const clicks = { made: 0, passed: 0 }
    // Counts the lift 200 ms late, which gives a click that follows the touch time to arrive
    // before "made" becomes 1.
    addEventListener('touchend', () => setTimeout(() => clicks.made++, 200), true)
    // A click stopped at the window in the capture phase doesn't get as far as the document, and
    // so isn't counted.
    document.addEventListener('click', () => clicks.passed++, true)
    // The dialog gives way at once, as it does when the answer to an earlier press arrives.
    addEventListener('touchstart', () =>
      document.querySelector<HTMLElement>('.q-dialog')!.style.setProperty('display', 'none', 'important'),
    )
    return clicks
  })

  await page.waitForTimeout(600)
  await page.touchscreen.tap(approve.x + approve.width / 2, approve.y + approve.height / 2)
  // Before the delayed count both numbers are 0, which doesn't match, so this can't succeed too
  // early. A click that came through would give 1 and 1.
  await expect.poll(() => reached.jsonValue()).toEqual({ made: 1, passed: 0 })
})

test('five quick presses on one button count five times', async ({ page, service }) => {
  const { customer, inStock } = salesOrderSample(service)
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, inStock[0]!)
  await goToQuantities(page)
  const quantity = page.getByLabel(/^Quantity of/)
  const before = Number(await quantity.inputValue())

  // Faster than the shortest of the gaps above, yet here each press is meant: a quantity of 1 must
  // become 6.
  await touchRepeatedly(page.getByRole('button', { name: /^More of/ }), 5, 120)
  await expect(quantity).toHaveValue(String(before + 5))
})

test('a double touch takes a product out of the cart, and not in again', async ({ page, service }) => {
  const { customer, inStock } = salesOrderSample(service)
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, inStock[0]!)
  await expect(button(page, 'Set Quantities (1)')).toBeVisible()

  await touchRepeatedly(button(page, `Remove ${inStock[0]!.name}`), 2, 250)
  await expect(button(page, 'Set Quantities')).toBeVisible()
})

test('in a dialog a double touch edits its plan, and deletes one row only', async ({ page, service }) => {
  const { customer, inStock } = salesOrderSample(service)
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, inStock[0]!)
  await goToQuantities(page)
  await button(page, 'Order Summary').click()
  await button(page, 'Collection Plan').click()

  await touchRepeatedly(button(page, 'Edit'), 2, 250)
  await expect(button(page, 'Save')).toBeVisible()
  for (let row = 0; row < 2; row++) await button(page, 'Add Row').click()
  // Editing has to start with one row: 1 + 2 added − 1 deleted = 2. The next row moves up to be
  // row 1, so a second touch that counted would leave 1.
  await touchRepeatedly(button(page, 'Delete row 1'), 2, 250)
  await expect(page.getByRole('button', { name: /^Delete row/ })).toHaveCount(2)
})

test('a button that a tick brings into the footer moves neither decision', async ({ page, service }) => {
  const { post, user } = await service.signIn('rsm_ibex')
  const lists = await post('IBOrder/RequestSummary', { Employee_Code: user.Employee_Code })
  await signIn(page, 'rsm_ibex')
  await button(page, 'Sales Order IB / EX').click()
  await openRequest(page, lists.Data.MyPending[0]!.Request_Code, 'My Pending')
  const places = () => Promise.all(['Reject', 'Approve'].map((name) => button(page, name).boundingBox()))

  const before = await places()
  await page.getByRole('checkbox').first().tap()
  // Both buttons are measured again after the new one is visible; earlier, the footer might not
  // have changed yet.
  await expect(page.locator('#sendToSAPPageId')).toBeVisible()
  expect(await places()).toEqual(before)
})

test('a screen that fails while it is drawn keeps its frame, and a retry draws it', async ({
  page,
  service,
  pageErrors,
}) => {
  const { customer, first } = orderSample(service)
  await signIn(page, 'ti')
  await pickCustomer(page, customer.name)
  await addProduct(page, first, '10')

  // Breaks the drawing from inside the page, for separators with a rupee sign only, and returns a
  // handle to the function that puts the old split back. It is set after the product was added, so
  // that the summary is what fails.
  const mend = await page.evaluateHandle(() => {
    const { split } = String.prototype
    // Every list of facts goes through this as it is drawn.
    String.prototype.split = function (this: string, ...args: [never]) {
      if (String(args[0]).includes('₹')) throw new Error('A fault in drawing')
      return split.apply(this, args)
    }
    return () => void (String.prototype.split = split)
  })
  await goToSummary(page)
  await expect(page.getByText('This screen could not be shown')).toBeVisible()
  await expect(button(page, 'Back')).toBeEnabled()
  await expect(button(page, 'Home')).toBeEnabled()
  // Taking the errors out with splice also empties the shared array, so the expected fault doesn't
  // stay among the page's errors.
  expect(pageErrors.splice(0).join()).toContain('A fault in drawing')

  await mend.evaluate((run) => run())
  await button(page, 'Try Again').click()
  await expectScreen(page, 'Order Summary')
  await expect(page.getByText('Products (1)')).toBeVisible()
})

test('a double touch on a plan that has been filed again only shows that', async ({ page, service }) => {
  await signIn(page, 'rsm')
  await openMenu(page, 'Workflows', 'Forecast Planning')
  for (const gap of GAPS) {
    sendForecastBack(service, 'Too little')
    await openFirstTask(page, 'My Pending')
    await expect(verdictButton(page, 'Nashik', 'Sent back')).toBeVisible()
    // The service changes while the page still shows the old verdict, so the touches meet an
    // outdated button. The first may bring the page up to date; the second must not act on the new
    // state.
    fileForecastAgain(service)
    await touchRepeatedly(verdictButton(page, 'Nashik', 'Sent back'), 2, gap)
    await expect(verdictButton(page, 'Nashik', 'Pending')).toBeEnabled()
    await button(page, 'Back').click()
  }
})
