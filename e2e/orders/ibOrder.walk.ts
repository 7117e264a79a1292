/*
 * Walks an IB/EX order through its life in the browser: entered with prices and dispatches,
 * approved from account to account, sent to SAP in parts, and split, closed short or rejected on
 * the way. Some tests build their order from a sample customer and products, others open the first
 * request that the service lists for an account. Network faults are made with `page.route`, which
 * must be in place before the step that sends the request. The service keeps what a test does, so
 * later steps rely on the quantities and depots entered earlier.
 */
import type { Page } from '@playwright/test'
import type { IBRequestList } from '../../src/features/orders/ibOrder/contract'
import type { TestService } from '../../service/testing/testService'
import { pick, selectField } from '../steps/choices'
import { customersOfAccount, openPortfolio, pictureFile, pressCustomer } from '../steps/customerSteps'
import { addProduct, confirmQuantity, goToSummary, openProduct, openRequest } from '../steps/newOrderSteps'
import {
  answerBox,
  button,
  card,
  expect,
  expectNote,
  expectAccessible,
  expectScreen,
  openMenu,
  PHONE,
  signIn,
  TABLET,
  test,
} from '../steps/tova'

/**
 * Both the menu entry and the title of the screen where an order ends up after it is submitted or
 * approved.
 */
const LISTS = 'Sales Order IB / EX'

/**
 * Finds an unblocked customer of the account in the given `lob` and two products sold by the
 * litre. At least thirteen such packs must exist, as the second is taken from index 12.
 */
function sampleOf(service: TestService, lob: string) {
  const customer = customersOfAccount(service, 'ti_ibex').find((one) => one.lob === lob && !one.block)!
  const packs = [...service.company.materials.values()].filter(
    (pack) => pack.lob === lob && pack.unit === 'L',
  )
  return { customer, first: packs[0]!.name, second: packs[12]!.name }
}

/**
 * Asks the service in a session of its own for the first request in one of the account's lists. An
 * empty list makes it throw.
 */
async function sampleCode(service: TestService, account: string, list: IBRequestList) {
  const { post, user } = await service.signIn(account)
  return (await post('IBOrder/RequestSummary', { Employee_Code: user.Employee_Code })).Data[list][0]!
    .Request_Code
}

/**
 * The `>` matters: a line holds its dispatches as list items too, and those must not count as
 * lines.
 */
const lines = (page: Page) => page.locator('#cartTable > li')
const totals = (page: Page) => page.getByRole('status', { name: 'Totals' })

/**
 * The labels repeat on every dispatch, so both fields are looked up within the numbered card.
 */
async function fillDispatch(page: Page, number: number, depot: string, quantity: string) {
  const row = card(page, `Dispatch ${number}`)
  await pick(page, selectField(row, 'Dispatch Location'), depot)
  await row.getByLabel('Quantity').fill(quantity)
}

/**
 * Must start on a screen that shows the menu button. It returns the page so that the call can be
 * passed straight to `approve`.
 */
async function open(page: Page, code: string, list: string) {
  await button(page, 'Sales Order IB / EX').click()
  await openRequest(page, code, list)
  await expect(page.getByText(`Request ${code}`)).toBeVisible()
  return page
}

async function approve(page: Page) {
  await button(page, 'Approve').click()
  await answerBox(page, 'Successfully Approved.')
  await expectScreen(page, LISTS)
}

/**
 * Submits once before the file is attached, to see the refusal mark the field, and leaves the real
 * submit to the caller. The file name contains a tag, which must show up as plain text wherever
 * the name appears.
 */
async function fillTerms(page: Page, freight: string) {
  await page.getByLabel('Order Reference No').fill('PO/7781')
  await pick(page, 'Freight', freight)
  await pick(page, 'Payment Terms', 'Advance')
  await button(page, 'Submit Order').click()
  await answerBox(page, 'Attachment Missing')
  await expect(page.getByLabel('Add Attachment')).toHaveAttribute('aria-invalid', 'true')
  await page.getByLabel('Add Attachment').setInputFiles(pictureFile('<b>po.png'))
  await expect(page.getByText('Attachments (1)')).toBeVisible()
}

test('a dollar order is made, approved along its chain, and released in part', async ({
  page,
  service,
  phoneOf,
}) => {
  // Triples the time limit, as this test runs through four accounts.
  test.slow()
  const { customer, first, second } = sampleOf(service, '04')
  await signIn(page, 'ti_ibex')
  const start = page.url()
  await openMenu(page, 'IB/EX Workflows', LISTS)
  await button(page, 'Place New Order').click()
  await pressCustomer(page, customer)

  const dollars = page.getByRole('radio', { name: 'USD ($)' })
  await expect(dollars).toBeVisible()
  // Jumps past the currency question by address. Since it wasn't answered, it must be open again
  // after going back.
  await page.goto(`app.html#/IBSalesOrder/IBOrderSummary/NO/${customer.code}`)
  await expectScreen(page, 'Order Summary')
  await page.goBack()
  await dollars.click()
  await button(page, 'OK').click()
  await answerBox(page, 'Please Enter Currency Rate.')
  await page.getByLabel('Conversion Rate').fill('80')
  await button(page, 'OK').click()
  await expect(page.getByRole('dialog')).toBeHidden()

  await openProduct(page, first)
  await page.getByLabel('Order Qty').fill('500')
  await page.getByLabel('Price').fill('12.50')
  // The two dispatches, 300 and 200, make up the 500 ordered.
  await fillDispatch(page, 1, 'Nashik Depot', '300')
  await button(page, 'Add Dispatch').click()
  await fillDispatch(page, 2, 'Akola Depot', '200')
  await confirmQuantity(page, '500')
  await goToSummary(page)
  await fillTerms(page, 'Prepaid')

  // Leaves the summary with its terms filled in. They must still be there on the return, as the
  // reference number shows.
  await button(page, 'Add Product').click()
  await expect(page.getByText('Prices in dollars, at ₹80.00')).toBeVisible()
  await openProduct(page, second)
  await page.getByLabel('Price').fill('10')
  await confirmQuantity(page, '40.5')
  await goToSummary(page)
  // 500 at $12.50 is 6,250 and 40.5 at $10 is 405, together 6,655.
  await expect(page.getByText('$6,655.00')).toBeVisible()
  await expect(page.getByLabel('Order Reference No')).toHaveValue('PO/7781')

  // Set up before the click so that the answer can't be missed. It carries the code under which
  // the other accounts find the order.
  const submitted = page.waitForResponse('**/SubmitOrder_New')
  await button(page, 'Submit Order').click()
  const code: string = (await (await submitted).json()).Data.REQUEST_CODE
  await answerBox(page, 'Order Successfully Created.')
  await expectScreen(page, LISTS)
  await button(page, 'Back').click()
  // Back from the lists leads to where the user began, and not into the finished order.
  await expect(page).toHaveURL(start)

  const rsm = await open(await phoneOf('rsm_ibex'), code, 'My Pending')
  await button(rsm, '<b>po.png').click()
  // An image that failed to load has a natural width of 0, so this proves that the picture was
  // stored and decoded.
  await expect(rsm.locator('#ImageDisplyId')).toHaveJSProperty('naturalWidth', 420)
  await button(rsm, 'Close').click()
  await approve(rsm)
  // The approvals have to come in this order, after which the order is pending with its maker
  // again.
  for (const account of ['zm_ibex', 'ds_ibex'])
    await approve(await open(await phoneOf(account), code, 'My Pending'))

  await open(page, code, 'My Pending')
  const send = page.locator('#sendToSAPPageId')
  await expect(send).toBeDisabled()
  // Picks the 300 for Nashik and the whole second line. The 200 for Akola is left out on purpose,
  // which is why each send first asks about the remaining materials.
  await lines(page).first().getByRole('checkbox', { name: 'Nashik' }).click()
  await lines(page).last().getByRole('checkbox').click()
  const refusal = { Code: 300, Data: 'The ERP is busy.' }
  // Only the first send gets this refusal, the second reaches the service. The boxes aren't ticked
  // again in between, so the selection must outlast the refusal.
  await page.route('**/SendToSap', (route) => route.fulfill({ json: refusal }), { times: 1 })
  for (const answer of [refusal.Data, 'Sent To SAP Successfully']) {
    await send.click()
    await answerBox(page, 'You have not selected all remaining Materials')
    await answerBox(page, answer)
  }
  await openRequest(page, code, 'Partially Completed')
  await expectScreen(page, 'Order Summary')

  await page.reload()
  // The SAP number is the request code with 42 in place of its first two characters, followed by
  // 01 or 02 for the line.
  const number = `42${code.slice(2)}`
  // The first line has 500 less the 300 sent, so 200 are left, and its number stands at Nashik,
  // before Akola. The second was sent in full.
  await expect(lines(page)).toHaveText([
    new RegExp(`Balance 200 L.*Nashik.*SAP SO ${number}01.*Akola`),
    new RegExp(`Balance 0 L.*SAP SO ${number}02`),
  ])
  // Akola is the one dispatch that can still be sent.
  await expect(page.getByRole('checkbox')).toHaveCount(1)
  await button(page, 'Details of Nashik Depot').first().click()
  // The dialog gives the value of the whole line, 500 at $12.50. The 300 for Nashik alone would
  // come to $3,750.
  await expect(page.getByRole('dialog')).toContainText('$6,250.00')
})

// Registers both tests once for each screen size, and gives the whole group the longer time limit.
for (const viewport of [PHONE, TABLET]) {
  test.describe(`${viewport.width} wide`, () => {
    test.use({ viewport })
    test.slow()

    test('an opportunity is planned, and a submit without an answer keeps the order', async ({
      page,
      service,
    }) => {
      const { customer, first, second } = sampleOf(service, '03')
      await signIn(page, 'ti_ibex')
      await openPortfolio(page, customer)
      await button(page, 'New Order').tap()
      await button(page, 'Order Summary').tap()
      await answerBox(page, 'Please Select Any Product To Submit Order.')

      await addProduct(page, second, '10')
      await openProduct(page, first)
      await page.getByLabel('Order Qty').fill('900')
      await page.getByRole('radio', { name: 'Opportunity' }).tap()
      await button(page, 'Add to Cart').tap()
      // An opportunity can't go into the cart without a schedule, and the focus goes to the date
      // that is wanting.
      await answerBox(page, 'Please Enter Dispatch Schedule.')
      await expect(page.getByLabel('Schedule Date')).toBeFocused()
      await page.getByLabel('Schedule Date').fill('2040-01-01')
      await card(page, 'Schedule 1').getByLabel('Quantity').fill('900')
      await fillDispatch(page, 1, 'Dahej Depot', '1000')
      // 900 ordered less 1000 planned gives -100. The reset takes the dispatch out again, so all
      // 900 are unplanned, and the product may be added like that.
      await expect(totals(page)).toContainText('Unplanned -100 L')
      await expectAccessible(page)
      await button(page, 'Reset Dispatch 1').tap()
      await expect(totals(page)).toContainText('Unplanned 900 L')
      await button(page, 'Add to Cart').tap()

      // The failure is in the body's `Code`, while the HTTP status is still 200. It happens once,
      // so the retry gets the real answer.
      await page.route('**/GetMasters', (route) => route.fulfill({ json: { Code: 500 } }), { times: 1 })
      await goToSummary(page)
      await answerBox(page, 'ran into a problem')
      await button(page, 'Try Again').tap()
      await button(page, `Delete ${second}`).tap()
      await answerBox(page, 'Are you sure you want to delete this product?')
      await fillTerms(page, 'To Pay')
      await expectAccessible(page)

      // With the connection cut, the page can't know whether the order arrived, so it must keep
      // the line for another submit.
      await page.route('**/SubmitOrder_New', (route) => route.abort(), { times: 1 })
      await button(page, 'Submit Order').tap()
      await answerBox(page, 'may have arrived')
      await expect(lines(page)).toHaveText([/Scheduled: 900 L on 01-01-2040/])
      // A second tap so soon on the same spot would count as half of a double press.
      await button(page, 'Submit Order').click()
      await answerBox(page, 'Order Successfully Created.')
      await expect(button(page, 'In Progress 4')).toBeVisible()
      await expectAccessible(page)

      // This one has no `times`, so every further read of the products fails as well.
      await page.route('**/GetProductList', (route) => route.abort())
      await page.goto(`app.html#/IBSalesOrder/IBProductSelect/${sampleOf(service, '04').customer.code}`)
      await answerBox(page, 'could not be reached')
      await expect(page.getByText('The products could not be read')).toBeVisible()
    })

    test('a split, a further dispatch and a short close are there after a reload', async ({
      page,
      service,
    }) => {
      await signIn(page, 'ti_ibex')
      await open(page, await sampleCode(service, 'ti_ibex', 'PartiallyCompleted'), 'Partially Completed')
      // Locators are looked up anew at each use, so these three still fit after the reload, as
      // long as the lines keep their order.
      const [divided, closed, scheduled] = [lines(page).nth(0), lines(page).nth(1), lines(page).nth(2)]
      await expectAccessible(page)

      await divided.getByRole('button', { name: 'Split / Close' }).tap()
      await fillDispatch(page, 1, 'Dahej Depot', '150')
      // 150 and 50 share out the 200 that are still open beside the 300 already in SAP. Naming one
      // depot twice is refused, and only the second needs correcting.
      await fillDispatch(page, 2, 'Dahej Depot', '50')
      await button(page, 'Save Split').tap()
      await answerBox(page, 'Dahej Depot Is Chosen Twice')
      await fillDispatch(page, 2, 'Indore Depot', '50')
      await expectAccessible(page)
      await button(page, 'Save Split').tap()

      await scheduled.getByRole('button', { name: 'Plan Dispatches' }).tap()
      await expect(totals(page)).toContainText('Planned 200')
      await expect(page.getByRole('dialog').getByRole('heading', { name: 'Planned' })).toBeVisible()
      await expect(page.getByText('Submitted Records')).toBeHidden()
      await expect(button(page, 'Save for SAP')).toBeDisabled()
      await fillDispatch(page, 1, 'Raipur Depot', '120')
      await button(page, 'Add Dispatch').tap()
      await fillDispatch(page, 2, 'Indore Depot', '30')
      // 200 were planned before, and 120 and 30 make it 350. Unticking the second dispatch takes
      // its 30 off again, and after the reload only Raipur's 120 has been added.
      await expect(totals(page)).toContainText('Planned 350')
      await page.getByRole('checkbox', { name: 'Dispatch 2' }).tap()
      await expect(totals(page)).toContainText('Planned 320')
      await expectAccessible(page)
      // The dialog must stay open with its entries after the failure, since the second save enters
      // nothing anew.
      await page.route('**/SaveOrder', (route) => route.fulfill({ json: { Code: 500 } }), { times: 1 })
      await button(page, 'Save for SAP').tap()
      await answerBox(page, 'ran into a problem')
      await button(page, 'Save for SAP').tap()
      await expect(page.getByRole('dialog')).toBeHidden()

      await closed.getByRole('button', { name: 'Split / Close' }).tap()
      await page.getByRole('checkbox', { name: 'Short Close' }).tap()
      await button(page, 'Close Short').tap()
      await expect(closed).toContainText('closed short')

      await page.reload()
      await expect(divided.getByRole('listitem')).toHaveText([
        /Nashik.*SAP SO.*300/,
        /Dahej.*150/,
        /Indore.*50/,
      ])
      await expect(scheduled.getByRole('listitem')).toHaveText([/Nashik.*200/, /Raipur.*Immediate.*120/])
      await expect(closed).toContainText('closed short')
      // A line closed short offers no further action.
      await expect(closed.getByRole('button')).toHaveCount(0)
    })
  })
}

test('going back while the submit is on its way does nothing, and leaves nothing to order again', async ({
  page,
  service,
}) => {
  const { customer, first } = sampleOf(service, '03')
  await signIn(page, 'ti_ibex')
  await page.goto(`app.html#/IBSalesOrder/IBProductSelect/${customer.code}`)
  await addProduct(page, first, '10')
  await goToSummary(page)
  await fillTerms(page, 'To Pay')
  // The handler holds the request back while it goes back in the browser, so the step surely falls
  // before the answer. Only when the page has stayed on the summary is the request let through.
  await page.route('**/SubmitOrder_New', async (route) => {
    await page.goBack()
    await expectScreen(page, 'Order Summary')
    await route.continue()
  })
  await button(page, 'Submit Order').click()
  await answerBox(page, 'Order Successfully Created.')
  await expectScreen(page, LISTS)
  // The pages of the order must be gone from the history, or Back would lead into it again.
  await button(page, 'Back').click()
  await expectScreen(page, 'All Functions')
})

test('an approver edits and deletes the line that he pressed, and the next one rejects', async ({
  page,
  service,
  phoneOf,
}) => {
  const code = await sampleCode(service, 'rsm_ibex', 'MyPending')
  await signIn(page, 'rsm_ibex')
  await open(page, code, 'My Pending')
  await lines(page)
    .nth(1)
    .getByRole('button', { name: /^Delete/ })
    .click()
  await answerBox(page, 'Are you sure you want to delete this product?')
  // The two that are left are of one product.
  await lines(page).nth(1).getByRole('button', { name: /^Edit/ }).click()
  // With two lines of one product, the edit must go by the line pressed and not by the product:
  // the next approver finds 500 untouched and 700 changed.
  await confirmQuantity(page, '700')
  await approve(page)

  const zm = await open(await phoneOf('zm_ibex'), code, 'My Pending')
  await expect(lines(zm)).toHaveText([/500 \w+ ×/, /700 \w+ ×/])
  await button(zm, 'Reject').click()
  // The page and the dialog both have a Reject button, so the search is limited to the dialog.
  const send = zm.getByRole('dialog').getByRole('button', { name: 'Reject' })
  await send.click()
  await answerBox(zm, 'Please Enter Reason To Reject Order.')
  await zm.getByLabel('Reason').fill('No letter of credit')
  await send.click()
  await expectNote(zm, `Order ${code} rejected.`)
  // The search has done its work once the list is read anew.
  await expect(zm.getByRole('searchbox')).toHaveValue('')
  await openRequest(zm, code, 'Rejected')
  await expect(zm.getByText('No letter of credit')).toBeVisible()
  await expect(zm.getByRole('checkbox').first()).toBeDisabled()
})

test('a line that the ERP refused tells why, and an address that is no web address is not opened', async ({
  page,
  service,
}) => {
  await signIn(page, 'ti_ibex')
  // Fetches the real answer and replaces just the attachments. It must be in place before the
  // request is opened.
  await page.route('**/GetOrderDetails_New', async (route) => {
    const json = await (await route.fetch()).json()
    json.Data.AttachmentArr = [{ Attachment: 'javascript:alert(1)//.pdf', Extension: 'terms.PDF' }]
    await route.fulfill({ json })
  })
  await open(page, await sampleCode(service, 'ti_ibex', 'Error_orders'), 'Error in SAP')
  await page.getByRole('button', { name: /^Error reason/ }).click()
  await answerBox(page, 'no export clearance')
  // The address ends like a file name but begins with `javascript:`, so the press must bring a
  // message instead of opening it.
  await button(page, 'terms.PDF').click()
  await answerBox(page, 'The file has no web address.')
})
