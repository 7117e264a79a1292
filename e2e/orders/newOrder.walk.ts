import type { Locator, Page } from '@playwright/test'
import { toDateText } from '@/core/dates'
import { standingOf } from '../../service/company'
import { ordersOf } from '../../service/features/orders/newOrder/newOrder'
import { OVERDUE_CATEGORY } from '../../service/features/orders/salesOrder/products'
import { applyFilter, pick } from '../steps/choices'
import {
  addProduct,
  confirmQuantity,
  goToSummary,
  leaveOrder,
  openProduct,
  openRequest,
  orderSample,
  pickCustomer,
  submitOrder,
} from '../steps/newOrderSteps'
import {
  answerBox,
  button,
  expect,
  expectNote,
  expectAccessible,
  expectScreen,
  goHome,
  goOffline,
  PHONE,
  signIn,
  TABLET,
  test,
  unsentRows,
  rowOf,
} from '../steps/tova'

// Several people sign in, each filling a device of his own.
test.slow()

async function openAs(page: Page, code: string, list = 'My Pending') {
  await button(page, 'Order Requests').click()
  await openRequest(page, code, list)
  await expect(page.getByText(`Request ${code}`)).toBeVisible()
  return page
}

/** It gives the button the focus first, and the rest follows at once. */
const pressByScreenReader = (button: Locator) =>
  button.evaluate((element: HTMLElement) => {
    element.focus()
    element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    element.click()
  })

async function approve(page: Page) {
  await button(page, 'Approve').click()
  await answerBox(page, 'Successfully approved!')
  await expectScreen(page, 'Order Requests')
}

test('an order is taken without signal, changed, sent, and approved along its chain', async ({
  page,
  context,
  service,
  phoneOf,
}) => {
  const { customer, first, second, third } = orderSample(service)
  await signIn(page, 'ti')
  await goOffline(page)
  await page.reload()

  await pickCustomer(page, customer.name)
  await addProduct(page, first, '10')
  await addProduct(page, second, '20')
  await addProduct(page, third, '30')
  await goToSummary(page)
  await submitOrder(page)
  await expect(page.getByText('1 order waits on this device')).toBeVisible()
  await expect(page.getByText('Sent requests need a connection')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Sync & Download').click()
  await unsentRows(page).getByRole('button', { name: customer.name }).click()
  await button(page, `Edit ${second}`).click()
  const quantity = page.getByLabel('Order Qty')
  await expect(quantity).toBeFocused()
  // The first click leaves the 20 selected, the second sets the cursor behind the 2.
  for (const digit of ['2', '5']) {
    await quantity.click()
    await page.keyboard.type(digit)
  }
  await expect(quantity).toHaveValue('25')
  await confirmQuantity(page, '25')
  const tomorrow = new Date(Date.now() + 86_400_000)
  await page.clock.setSystemTime(tomorrow)
  await submitOrder(page)
  await button(page, 'Sync & Download').click()
  await expect(unsentRows(page)).toHaveCount(1)

  await context.setOffline(false)
  await button(page, 'Send Requests').click()
  await answerBox(page, 'Sync Completed!!')
  await expect(unsentRows(page)).toContainText('Sent as')
  const code = /NO\d+/.exec((await unsentRows(page).textContent())!)![0]
  await unsentRows(page).getByRole('button', { name: customer.name }).click()
  await expect(page.getByText('Follow it under Order Requests.')).toBeVisible()
  await expect(page.getByText(toDateText(tomorrow))).toBeVisible()
  await expect(button(page, 'Submit Order')).toBeHidden()

  const rsm = await openAs(await phoneOf('rsm'), code)
  await expect(rowOf(rsm, 'Order lines', second)).toContainText('25 kg / L ×')
  await approve(rsm)
  await openRequest(rsm, code, 'Actioned')
  await expect(rowOf(rsm, 'Approvals', 'RSM')).toContainText('Approved')
  await expect(button(rsm, 'Approve')).toBeHidden()
  for (const account of ['zm', 'ds']) await approve(await openAs(await phoneOf(account), code))

  await goHome(page)
  await openAs(page, code, 'Completed')
  await expect(page.locator('#OS_Order_status')).toHaveText('Approved')
})

for (const viewport of [PHONE, TABLET]) {
  test.describe(`${viewport.width} wide`, () => {
    test.use({ viewport })

    test('an approver moves an order to another depot, then rejects it', async ({
      page,
      service,
      phoneOf,
    }) => {
      const { post, user } = await service.signIn('ti')
      const lists = await post('NewOrder/RequestSummary', { Employee_Code: user.Employee_Code })
      const code = lists.Data.InProgress[0]!.Request_Code
      await signIn(page, 'rsm')
      await button(page, 'Order Requests').click()
      await expect(rowOf(page, 'My Pending', code)).toBeVisible()
      await expectAccessible(page)
      await openRequest(page, code, 'My Pending')

      await button(page, 'Change Depot').click()
      await button(page, 'Save').click()
      await answerBox(page, 'New depot code cannot be blank.')
      await pick(page, 'New Depot', 'Ahmedabad Depot - V')
      await expectAccessible(page)
      await page
        .getByRole('button', { name: /^Plan of/ })
        .first()
        .click()
      await expect(page.getByText('Balance Pendency')).toBeVisible()
      await button(page, 'Close').last().click()
      await button(page, 'Save').click()
      await expect(rowOf(page, 'Approvals', 'VP')).toBeVisible()
      await expect(page.getByRole('dialog')).toBeHidden()
      await expect(page.getByText('Ahmedabad Depot - V')).toBeVisible()
      await expectAccessible(page)

      await button(page, 'Reject').click()
      const send = page.getByRole('dialog').getByRole('button', { name: 'Reject' })
      await send.click()
      await answerBox(page, 'Please Enter Reason For Reject For The Order.')
      await page.getByLabel('Reason').fill('Season is over')
      await page.route('**/RejectOrder', (route) => route.fulfill({ json: { Code: 500 } }), { times: 1 })
      await send.click()
      await answerBox(page, 'ran into a problem')
      await expect(page.getByLabel('Reason')).toHaveValue('Season is over')
      await expectAccessible(page)
      await send.click()
      await expectNote(page, new RegExp(`^Order ${code} rejected\\. .+ sees your reason\\.`))
      await expectScreen(page, 'Order Requests')
      await button(page, 'Back').click()
      await expectScreen(page, 'All Functions')

      const seller = await openAs(await phoneOf('ti'), code, 'Rejected')
      await expect(seller.getByText('Season is over')).toBeVisible()
    })

    test('a press confirms a valid line at once, and never a corrected one', async ({ page, service }) => {
      const { customer, first, second, third } = orderSample(service)
      const [quantity, total, add] = [
        page.getByLabel('Order Qty'),
        page.locator('#TotalOrderQty'),
        button(page, 'Add to Cart'),
      ]
      await signIn(page, 'ti')
      await pickCustomer(page, customer.name)
      await button(page, 'Order Summary').tap()
      await answerBox(page, 'Please Select Any Product To Submit The Order.')

      await openProduct(page, first)
      await expect(quantity).toHaveAttribute('inputmode', 'numeric')
      await quantity.press('Enter')
      await answerBox(page, 'Please Enter Order Quantity.')
      await expect(quantity).toBeFocused()
      await quantity.fill('12abc')
      await add.tap()
      await answerBox(page, 'Please Enter Numbers Only.')
      await expect(quantity).toHaveValue('12')
      await quantity.fill('3x')
      await pressByScreenReader(add)
      await answerBox(page, 'Please Enter Numbers Only.')
      await expect(quantity).toHaveValue('3')
      await quantity.fill('1.5')
      await quantity.press('Enter')
      await expect(page.getByText('1.5 changed to 1')).toBeVisible()
      await quantity.fill('7.5')
      await add.tap()
      await expect(page.getByText('7.5 changed to 7')).toBeVisible()
      await page.getByLabel('Virtual Depot Qty').fill('2')
      await expect(total).toHaveText('9')
      await expectAccessible(page)
      await add.tap()
      await expect(quantity).toBeHidden()

      await openProduct(page, second)
      await quantity.fill('3')
      await page.getByRole('checkbox', { name: 'Opportunity' }).tap()
      await expect(quantity).toHaveValue('')
      await page.getByLabel('Delivery Date').fill('2020-01-01')
      await answerBox(page, "Schedule Date Cannot Be Less Than Today's Date.")
      await expect(page.getByLabel('Delivery Date')).toHaveValue('')
      await page.getByLabel('Delivery Date').fill('2040-01-01')
      await quantity.fill('9000')
      await quantity.press('Enter')
      await expect(quantity).toBeHidden()

      await addProduct(page, third, '1')
      await button(page, `Remove ${third}`).tap()
      await page.getByRole('searchbox').fill(first.slice(0, 3))
      await expectAccessible(page)
      await applyFilter(page, { 'Product Category': 'Fungicides' })
      await button(page, 'Filter').tap()
      await button(page, 'Reset').tap()
      await button(page, 'Apply').tap()
      await expect(button(page, 'Clear Filter')).toBeHidden()

      await goToSummary(page)
      await expect(page.getByText('Over credit limit')).toBeVisible()
      await expectAccessible(page)
      await button(page, `Edit ${first}`).tap()
      await quantity.fill('500')
      await button(page, 'Close').tap()
      await expect(rowOf(page, 'Order lines', first)).toContainText('9 kg / L ×')
      await button(page, `Delete ${second}`).tap()
      await answerBox(page, 'Are you sure you want to delete this product ?')
      await button(page, `Delete ${first}`).tap()
      await answerBox(page, 'You Can Not Delete Last Product.')
      await button(page, 'Add Product').tap()
      await addProduct(page, third, '1')
      await expect(page.getByText('Products (2)')).toBeVisible()

      await button(page, 'Submit Order').dblclick()
      await expect(page.getByText('1 order waits on this device')).toBeAttached()
    })
  })
}

test('online: a failed submit keeps the order, and a double press makes one', async ({ page, service }) => {
  const { customers, customer, first } = orderSample(service)
  await signIn(page, 'zm')
  await pickCustomer(page, customer.code)
  await addProduct(page, first, '4')
  await goToSummary(page)

  await page.route('**/SubmitOrder', (route) => route.abort(), { times: 1 })
  await button(page, 'Submit Order').click()
  await answerBox(page, 'may have arrived')
  await expect(rowOf(page, 'Order lines', first)).toContainText('4 kg / L ×')

  await button(page, 'Submit Order').evaluate((submit: HTMLElement) => [submit.click(), submit.click()])
  await answerBox(page, 'Order Has Been Created.')
  await expect(button(page, 'In Progress 1')).toBeVisible()
  await button(page, 'Back').click()

  const punctual = customers.find((one) => !standingOf(service.company, one).overdue)!
  await pickCustomer(page, customer.code)
  await expect(page.getByText(/overdue$/)).toBeVisible()
  await page.route('**/GetProductList', (route) => route.abort())
  await page.goto(`app.html#/NewOrder/ProductSelect/${punctual.code}`)
  await answerBox(page, 'could not be reached')
  await expect(page.getByText('The products could not be read')).toBeVisible()
  await expect(page.getByText(/overdue$/)).toBeHidden()
})

test('an order without an answer stays one, and a cart is left only when the user says so', async ({
  page,
  service,
}) => {
  const { customers, customer, first, second } = orderSample(service)
  const other = customers.find(({ code, lob, block }) => code !== customer.code && lob === '01' && !block)!
  const before = ordersOf(service.company).size
  await signIn(page, 'zm')
  await pickCustomer(page, customer.code)
  await addProduct(page, first, '4')
  await goToSummary(page)
  await page.route('**/SubmitOrder', (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await button(page, 'Submit Order').click()
  await answerBox(page, 'may have arrived')

  await page.goBack()
  await expect(button(page, 'Order Summary (1)')).toBeVisible()
  await button(page, 'Home').click()
  await answerBox(page, "This order isn't submitted. Leave it?", 'Stay')
  await page.goForward()
  await submitOrder(page)
  expect(ordersOf(service.company).size).toBe(before + 1)

  await pickCustomer(page, customer.code)
  await addProduct(page, second, '4')
  await page.goBack()
  await leaveOrder(page)
  await expectScreen(page, 'Place New Order')
  await page.goForward()
  await expect(button(page, 'Order Summary')).toBeVisible()

  await goHome(page)
  await pickCustomer(page, other.code)
  await addProduct(page, second, '4')
  await goToSummary(page)
  const pastOtherScreens = () => page.evaluate(() => history.go(-5))
  await pastOtherScreens()
  await answerBox(page, "This order isn't submitted. Leave it?", 'Stay')
  await expectScreen(page, 'Order Summary')
  await pastOtherScreens()
  await leaveOrder(page)
  await expectScreen(page, 'Select Products')
  await expect(page.getByText(customer.name)).toBeVisible()
})

test('a request that was decided elsewhere is read again, and offers no decision', async ({
  page,
  service,
}) => {
  const { post, user } = await service.signIn('rsm')
  const { Data } = await post('NewOrder/RequestSummary', { Employee_Code: user.Employee_Code })
  const [approved, rejected] = Data.MyPending.map(({ Request_Code }) => Request_Code)
  const decideElsewhere = (Request_Code: string) =>
    post('NewOrder/RejectOrder', { Request_Code, Comment: 'Season is over' })
  await signIn(page, 'rsm')

  await openAs(page, approved!)
  await page
    .getByRole('button', { name: /^Edit / })
    .first()
    .click()
  await confirmQuantity(page, '7')
  await decideElsewhere(approved!)
  await button(page, 'Approve').click()
  await answerBox(page, 'already been decided')
  await expect(page.locator('#OS_Order_status')).toHaveText('Rejected')
  await expect(button(page, 'Approve')).toBeHidden()
  // There the next Enter presses nothing.
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  await button(page, 'Back').click()

  await openRequest(page, rejected!, 'My Pending')
  await button(page, 'Reject').click()
  await page.getByLabel('Reason').fill('Duplicate')
  await decideElsewhere(rejected!)
  await page.getByRole('dialog').getByRole('button', { name: 'Reject' }).click()
  await answerBox(page, 'already been decided')
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(page.getByText('Season is over')).toBeVisible()
})

test("the browser's Back, pressed three times before the answer, asks once and loses nothing", async ({
  page,
  service,
}) => {
  const { post, user } = await service.signIn('rsm')
  const { Data } = await post('NewOrder/RequestSummary', { Employee_Code: user.Employee_Code })
  const pressBack = () => page.evaluate(() => history.back())
  const question = page.getByRole('alertdialog')
  await signIn(page, 'rsm')
  await openAs(page, Data.MyPending[0]!.Request_Code)
  await page
    .getByRole('button', { name: /^Edit / })
    .first()
    .click()
  await confirmQuantity(page, '7')
  await button(page, 'Reject').click()
  await page.getByLabel('Reason').fill('Season is over')

  await pressBack()
  await expect(question).toBeVisible()
  await pressBack()
  await expect(page).toHaveURL(/#\/home$/)
  await pressBack()
  await expect(page).toHaveURL(/#\/$/)
  await answerBox(page, "This reason isn't submitted. Leave it?", 'Stay')
  await expect(page).toHaveURL(/OrderSummary/)
  await expect(page.getByLabel('Reason')).toHaveValue('Season is over')
  await button(page, 'Close').click()
  await answerBox(page, "This reason isn't submitted. Leave it?", 'Leave')
  await button(page, 'Back').click()
  await answerBox(page, "Your change to this order isn't saved. Leave it?", 'Stay')
  await expect(rowOf(page, 'Order lines', '').first()).toContainText('7 kg / L ×')
})

test('an approver can edit a line of which the service says little', async ({ page, service }) => {
  const { post, user } = await service.signIn('rsm')
  const { Data } = await post('NewOrder/RequestSummary', { Employee_Code: user.Employee_Code })
  await signIn(page, 'rsm')
  await page.route('**/NewOrder/GetOrderDetails', async (route) => {
    const json = await (await route.fetch()).json()
    const [{ Material_Code, Price, Qty, Total_Order_Qty }] = json.Data.Cart
    const unsaid = { Delivery_Request_Date: null, Requestor_Remarks: null }
    json.Data.Cart = [{ Material_Code, Price, Qty, Total_Order_Qty, ...unsaid }]
    json.Data.Supplying_Depot = null
    await route.fulfill({ json })
  })
  await openAs(page, Data.MyPending[0]!.Request_Code)
  const line = rowOf(page, 'Order lines', '')
  const code = await line.locator('.strong').textContent()
  await button(page, `Edit ${code}`).click()
  await confirmQuantity(page, '7')
  await expect(line).toContainText('7 kg / L ×')
})

test('the portfolio starts an order, and a line that the ERP refused tells why', async ({
  page,
  service,
}) => {
  const { customer } = orderSample(service)
  await signIn(page, 'ti')
  await page.goto(`app.html#/Portfolio/${customer.code}`)
  await button(page, 'New Order').click()
  await expectScreen(page, 'Select Products')
  await expect(page.getByText(/overdue$/)).toBeVisible()

  await goHome(page)
  await button(page, 'Order Requests').click()
  await page.getByRole('button', { name: /^Completed/ }).click()
  await rowOf(page, 'Completed', 'Error in SAP').getByRole('button').click()
  await page.getByRole('button', { name: /^Error reason/ }).click()
  await answerBox(page, 'blocked for sale')
})

test('the overdue marks outlast a reload and "Add Product", and Back from the list leaves the order behind', async ({
  page,
  service,
}) => {
  const { customer, first } = orderSample(service)
  const marked = service.company.products.find(({ category }) => category.code === OVERDUE_CATEGORY)!
  const expectMarked = async () => {
    await page.getByRole('searchbox', { name: 'Search products' }).fill(marked.name)
    await expect(rowOf(page, 'Products', marked.name).first()).toContainText('Overdue')
  }
  await signIn(page, 'ti')
  const start = page.url()
  await pickCustomer(page, customer.name)
  await page.reload()
  await expect(page.locator('.page-header').getByText(customer.name)).toBeVisible()
  await expect(page.getByText(/overdue$/)).toBeVisible()
  await expectMarked()

  await addProduct(page, first, '10')
  await goToSummary(page)
  await button(page, 'Add Product').click()
  await expectMarked()
  await button(page, 'Close').click()
  await submitOrder(page)
  await button(page, 'Back').click()
  await expect(page).toHaveURL(start)

  await button(page, 'Order Requests').click()
  await page.route('**/NewOrder/GetOrderDetails', (route) => route.abort(), { times: 1 })
  await rowOf(page, 'In Progress', '').first().getByRole('button').click()
  await button(page, 'Try Again').click()
  await expect(page.getByText(/^Request NO/)).toBeVisible()
})
