import type { Page } from '@playwright/test'
import { formatRupees } from '@/core/money'
import { addDays } from '../../service/company'
import { depotsFor } from '../../service/features/orders/depots'
import { salesOrdersOf } from '../../service/features/orders/salesOrder/samples'
import { categoryOf } from '../../service/features/orders/salesOrder/records'
import type { TestService } from '../../service/testing/testService'
import { applyFilter, pick } from '../steps/choices'
import { pressCustomer } from '../steps/customerSteps'
import { goToSummary, leaveOrder, openRequest } from '../steps/newOrderSteps'
import {
  goToQuantities,
  openSalesOrders,
  pressProducts,
  salesOrderSample,
  startSalesOrder,
} from '../steps/salesOrderSteps'
import {
  answerBox,
  button,
  expect,
  expectNote,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  TABLET,
  test,
  rowOf,
} from '../steps/tova'

// Several people sign in, each filling a device of his own.
test.slow()

const total = (page: Page) => page.locator('footer output')
const quantity = (page: Page, { name }: { name: string }) => page.getByLabel(`Quantity of ${name}`)
const line = (page: Page, { name }: { name: string }) => rowOf(page, 'Order lines', name)
/** Heads the orders that wait for the user, with their number. */
const ownTurns = (page: Page) => page.getByRole('heading', { name: /^Waits for you/ })
const executeQty = (page: Page, name = '') =>
  rowOf(page, 'Lines to split', name).getByLabel('Execute Qty').first()
const ordersOf = ({ company }: TestService) => [...salesOrdersOf(company).values()]

const sampleOrder = (service: TestService, account: string, category: string) =>
  ordersOf(service).findLast(
    (order) => order.approval.requester.email.startsWith(`${account}@`) && categoryOf(order) === category,
  )!

async function type(page: Page, pack: { name: string }, text: string) {
  await quantity(page, pack).fill(text)
  await page.keyboard.press('Enter')
}

async function openOrder(page: Page, code: string, list: string) {
  await openRequest(page, code, list)
  await expect(page.getByRole('heading', { name: `Order ${code}`, exact: true })).toBeVisible()
}

async function showHistory(page: Page) {
  await button(page, 'History').click()
  await expectScreen(page, 'Sales Order History')
}

async function chooseDepots(page: Page, ...names: string[]) {
  await page.locator('#depotSelectBtn').click()
  const choice = page.getByRole('dialog', { name: 'Depots' })
  await choice.getByRole('button', { name: 'Clear' }).click()
  for (const name of names) {
    await choice.getByRole('searchbox').fill(name.toLowerCase())
    await choice.getByRole('checkbox', { name, exact: true }).click()
  }
  await button(page, 'Done').click()
  await expect(page.locator('[aria-label="Depots"]')).toHaveCount(0)
}

test('an order goes from the cart through its approvals to a split and a short close', async ({
  page,
  service,
  phoneOf,
}) => {
  const { customer, inStock } = salesOrderSample(service)
  const [short, second, third, fourth] = [inStock[0]!, inStock[10]!, inStock[20]!, inStock[30]!]
  await signIn(page, 'ti')
  const start = page.url()
  await openSalesOrders(page)
  await expect(ownTurns(page)).toBeHidden()
  // The new order is to be seen all the same.
  await showHistory(page)
  await page.getByRole('searchbox').fill('SO')
  await startSalesOrder(page, customer)
  await pressProducts(page, short, second, third)
  await expectAccessible(page)
  await goToQuantities(page)

  await type(page, short, String(short.stock + 20))
  await expect(line(page, short)).toContainText('Above stock')
  await button(page, `More of ${second.name}`).click()
  for (const typed of ['abc', '-5', '1']) {
    await type(page, third, typed)
    await expect(quantity(page, third)).toHaveValue(String(third.conversionFactor))
    await expect(line(page, third)).toContainText(`${typed} changed to ${third.conversionFactor}`)
  }
  await button(page, `More of ${third.name}`).click()
  await expect(line(page, third)).not.toContainText('changed to')
  await button(page, 'Back').click()
  await pressProducts(page, fourth)
  await goToQuantities(page)
  await expect(quantity(page, short)).toHaveValue(String(short.stock + 20))
  await expect(quantity(page, second)).toHaveValue(String(second.conversionFactor + 1))
  await expectAccessible(page)
  const value = (await total(page).textContent())!

  await goToSummary(page)
  await expect(total(page)).toHaveText(value)
  await expectAccessible(page)
  await button(page, 'Submit Order').click()
  await answerBox(page, 'has been submitted')
  await expectScreen(page, 'Sales Order')
  const { code } = ordersOf(service).at(-1)!
  await expect(rowOf(page, 'Open', code)).toContainText(value)
  await button(page, 'Back').click()
  await expect(page).toHaveURL(start)

  for (const account of ['rsm', 'zm', 'ds']) {
    const manager = await phoneOf(account)
    await openSalesOrders(manager)
    const waiting = Number(/\d+/.exec((await ownTurns(manager).textContent())!))
    await expect(rowOf(manager, 'Open', '').first()).toContainText('Waits for you')
    await openOrder(manager, code, 'Open')
    await expect(total(manager)).toHaveText(value)
    await button(manager, 'Approve').click()
    await answerBox(manager, 'has been approved')
    await expectScreen(manager, 'Sales Order')
    // His other orders are no longer hidden by the search that found this one.
    await expect(manager.getByRole('searchbox')).toHaveValue('')
    await expect(ownTurns(manager)).toHaveText(`Waits for you ${waiting - 1}`)
  }

  await openSalesOrders(page)
  await openOrder(page, code, 'Processing')
  await button(page, 'Split Order').click()
  for (const [typed, refusal] of [
    ['', 'Execute Qty is required'],
    ['abc', 'must be a positive number'],
    ['-5', 'must be a positive number'],
    [String(short.stock + 21), 'less than or equal to balance qty'],
  ] as const) {
    await executeQty(page, short.name).fill(typed)
    await button(page, 'Submit Split').click()
    await answerBox(page, refusal)
  }
  const depots = depotsFor(service.company, customer).slice(0, 2)
  await chooseDepots(page, ...depots.map(({ title }) => title))
  await expect(page.locator('#depotSelectBtn')).toContainText(`${depots.map(({ id }) => id).join(', ')} | `)
  await executeQty(page, short.name).fill('40')
  await executeQty(page, second.name).fill('3')
  await expectAccessible(page)
  await button(page, 'Submit Split').click()
  await expect(button(page, 'Short Close')).toBeHidden()
  await answerBox(page, 'Data saved successfully')
  await expectScreen(page, 'Sales Order')

  await openOrder(page, code, 'Processing')
  await button(page, 'Short Close').click()
  await answerBox(page, 'will not be supplied')
  await answerBox(page, 'has been closed short')
  await showHistory(page)
  await openOrder(page, `${code}-1`, 'Processed')
  await expect(line(page, { name: '' })).toHaveText([/40 kg \/ L × /, /3 kg \/ L × /])
  await button(page, 'Back').click()
  await page.getByRole('searchbox').fill(code)
  await page.getByRole('button', { name: /^Parent Orders/ }).click()
  await rowOf(page, 'Parent Orders', code).getByRole('button').click()
  await expect(line(page, { name: 'Pending 0' })).toHaveCount(4)
  await expect(total(page)).toHaveText(value)
})

test('a rejection needs a category, which the lines then tell', async ({ page, service }) => {
  const { code, lines } = sampleOrder(service, 'ti', 'Open')
  await page.setViewportSize(TABLET)
  await signIn(page, 'rsm')
  await openSalesOrders(page)
  await openOrder(page, code, 'Open')
  await expectAccessible(page)
  await button(page, 'Reject').click()
  const confirm = page.getByRole('dialog').getByRole('button', { name: 'Reject' })
  await confirm.click()
  await answerBox(page, /^Error.*Please choose a category\./)
  await pick(page, 'Category', 'Duplicate order')
  await confirm.click()
  await expectNote(page, /rejected\. .+ sees your reason\./)

  await expectScreen(page, 'Sales Order')
  await openOrder(page, code, 'Unprocessed')
  await expect(button(page, 'Approve')).toBeHidden()
  await button(page, `Status of ${lines[0]!.material.name}`).click()
  await answerBox(page, 'Duplicate order')
})

test("products are refused and hidden, and a cart never shows under another customer's name", async ({
  page,
  service,
}) => {
  const { customer, customers, inStock, blocked, unpriced } = salesOrderSample(service)
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await button(page, 'Set Quantities').click()
  await answerBox(page, 'Please Select Any Product To continue with the Order.')
  await pressProducts(page, blocked)
  await answerBox(page, 'You can not Order SCP Products due to Overdue Amount.')
  await pressProducts(page, unpriced)
  await answerBox(page, 'Product cannot be added as price is zero')
  for (const hider of ['Hide zero price', 'Hide zero stock']) {
    await page.getByRole('checkbox', { name: hider }).click()
    await expect(rowOf(page, 'Products', unpriced.name)).toBeHidden()
    await page.getByRole('checkbox', { name: hider }).click()
    await expect(rowOf(page, 'Products', unpriced.name)).toBeVisible()
  }
  const [kept, lapsed] = [inStock[0]!, inStock[1]!]
  await pressProducts(page, kept, lapsed)
  await goToQuantities(page)
  ;(customer.depot.prices as Map<string, number>).set(lapsed.code, 0)
  await button(page, 'Back').click()
  await page.getByRole('checkbox', { name: 'Hide zero price' }).click()
  await page.getByRole('searchbox').fill(lapsed.code)
  await button(page, `Remove ${lapsed.name}`).click()
  await expect(rowOf(page, 'Products', lapsed.name)).toBeHidden()
  await page.getByRole('searchbox').fill(kept.code)
  await expect(rowOf(page, 'Products', kept.name)).toBeVisible()
  await page.getByRole('searchbox').fill('')
  await applyFilter(page, { 'Product Category': blocked.product.category.name })
  await expect(rowOf(page, 'Products', '').filter({ hasNotText: 'Overdue' })).toHaveCount(0)
  await goToQuantities(page)
  await page.route('**/GetOrderFormData', (route) => route.fulfill({ json: { Code: 200, Data: [{}] } }))
  await goToSummary(page)
  await expect(page.getByText('Order Value')).toBeVisible()
  await expect(page.getByText(/(Within|Over) credit limit/)).toBeHidden()

  const other = customers.find((one) => one !== customer && !one.block)!
  const visit = (path: string) => page.evaluate((hash) => (location.hash = hash), `/SalesOrder/${path}`)
  for (const path of [`ProductQtySelect/${other.code}`, `OrderSummary/new/NewRequest/${other.code}`]) {
    await visit(path)
    await expect(page).toHaveURL(new RegExp(`NewRequest/${customer.code}$`))
  }
  await visit(`ProductSelect/${other.code}`)
  await answerBox(page, 'Unable to find Customer Detail. Please contact support')
  await expect(rowOf(page, 'Products', '')).toHaveCount(0)

  await page.route('**/SalesOrder/GetProductList', (route) =>
    route.fulfill({ json: { Code: 500, Data: '' } }),
  )
  await button(page, 'Choose Customer').click()
  await leaveOrder(page)
  await pressCustomer(page, other)
  await answerBox(page, 'ran into a problem')
  await expect(page.getByText('The products could not be read')).toBeVisible()
  await expect(button(page, 'Set Quantities')).toBeVisible()
})

test("the collection plan is the customer's, and only read from a finished order", async ({
  page,
  service,
}) => {
  const { customer, code } = sampleOrder(service, 'ti', 'Processed')
  const plan = page.getByRole('dialog', { name: 'Collection Plan' })
  const day = (days: number) => addDays(service.company.today, days)
  const edit = () => plan.getByRole('button', { name: 'Edit' }).click()
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, sampleOrder(service, 'ti', 'Processed').lines[0]!.material)
  await goToQuantities(page)
  await goToSummary(page)

  await button(page, 'Collection Plan').click()
  await edit()
  await plan.getByLabel('Date 1').fill(day(3))
  // As it is copied from another screen.
  await plan.getByLabel('Amount 1').fill('₹1,500.50')
  await button(page, 'Add Row').click()
  await expect(plan.getByLabel('Date 2')).toBeFocused()
  await plan.getByLabel('Date 2').fill(day(400))
  await button(page, 'Save').click()
  await answerBox(page, /Please choose a date .* in row 2/)
  await plan.getByLabel('Date 2').fill(day(10))
  await button(page, 'Save').click()
  await answerBox(page, 'Please enter an amount above 0 in row 2.')
  await plan.getByLabel('Amount 2').fill('2000')
  await expect(plan).toContainText('₹3,500.50')
  await expectAccessible(page)
  await button(page, 'Save').click()
  await answerBox(page, 'has been saved')
  await edit()
  await button(page, 'Delete row 1').click()
  await expect(plan).not.toContainText('₹3,500.50')
  await button(page, 'Cancel').click()
  await expect(plan).toContainText('₹3,500.50')
  await edit()
  await plan.getByLabel('Amount 1').fill('9')
  await button(page, 'Close').click()
  await answerBox(page, "This collection plan isn't saved. Leave it?", 'Leave')
  await expect(plan).toBeHidden()

  await button(page, 'Home').click()
  await leaveOrder(page)
  await expectScreen(page, 'Dashboard')
  await openSalesOrders(page)
  await showHistory(page)
  await openOrder(page, code, 'Processed')
  await button(page, 'Collection Plan').click()
  await expect(plan.getByRole('row')).toHaveText([/Date/, /₹1,500.50/, /₹2,000.00/])
  await expect(plan.getByRole('button', { name: 'Edit' })).toBeHidden()
})

test('a forced notice stops the split, and so does a check that is refused', async ({ page, service }) => {
  // His notices at every route would lie over each press.
  await page.route('**/GetNotificationAlert', (route) => route.fulfill({ json: { Code: 200, Data: {} } }))
  await signIn(page, 'notices')
  await openSalesOrders(page)
  await openOrder(page, sampleOrder(service, 'notices', 'Processing').code, 'Processing')
  await button(page, 'Split Order').click()
  await answerBox(page, 'Your forecast for next month is overdue.')
  await page.route('**/SalesOrder/GetEnforcer', (route) => route.fulfill({ json: { Code: 500, Data: {} } }))
  await button(page, 'Split Order').click()
  await answerBox(page, 'ran into a problem')
  await expect(page.getByRole('dialog', { name: 'Split Order' })).toBeHidden()
})

test("a split never shows or sends another depot's stock, and is sent again as it was", async ({
  page,
  service,
}) => {
  const before = ordersOf(service).length
  const { code, customer } = sampleOrder(service, 'ti', 'Processing')
  const other = depotsFor(service.company, customer)[1]!
  const unknown = rowOf(page, 'Lines to split', 'Stock not known')
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await openOrder(page, code, 'Processing')
  await page.route('**/SalesOrder/GetDepotWiseStock', (route) => route.abort())
  await button(page, 'Split Order').click()
  await chooseDepots(page, other.title)
  await answerBox(page, `Error getting Stock for Depot ${other.title}. Please contact support`)
  await button(page, 'Close').click()

  await button(page, 'Split Order').click()
  await expect(page.locator('#depotSelectBtn')).toContainText(customer.depot.title)
  await expect(unknown).toHaveCount(0)
  await chooseDepots(page, other.title)
  await answerBox(page, 'Error getting Stock')
  await expect(unknown).toHaveCount(await rowOf(page, 'Lines to split', '').count())
  await executeQty(page).fill('1')

  await page.route('**/SplitSalesOrder', (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await button(page, 'Submit Split').click()
  await answerBox(page, 'may have arrived')
  await expect(page.locator('#depotSelectBtn')).toContainText(other.title)
  const sent = page.waitForRequest('**/SalesOrder/SplitSalesOrder')
  await button(page, 'Submit Split').click()
  expect((await sent).postDataJSON()).toMatchObject({ depotCode: other.id, 'splitDetail[0][stockQty]': '' })
  await answerBox(page, 'Data saved successfully')
  expect(ordersOf(service)).toHaveLength(before + 1)

  await openOrder(page, code, 'Processing')
  const isSplitInto = (number: number) => expect(page.getByText(`${code}-${number}`)).toBeVisible()
  await button(page, 'Split Order').click()
  await executeQty(page).fill('1')
  await page.route('**/SplitSalesOrder', (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await button(page, 'Submit Split').click()
  await answerBox(page, 'may have arrived')
  await button(page, 'Close').click()
  await isSplitInto(2)
  await button(page, 'Split Order').click()
  await executeQty(page).fill('2')
  await button(page, 'Submit Split').click()
  await answerBox(page, 'Data saved successfully')
  expect(ordersOf(service)).toHaveLength(before + 3)
})

test('a double press orders once, and the next order outlives the return to the list', async ({
  page,
  service,
}) => {
  const { customer, inStock } = salesOrderSample(service)
  const before = ordersOf(service).length
  await page.clock.install()
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, inStock[0]!)
  await goToQuantities(page)
  await goToSummary(page)

  // The return is held back, so that a slow machine is still "within the three seconds".
  await page.evaluate(() => {
    const start = setTimeout
    const held = (work: () => void, delay: number) => start(work, delay === 3000 ? 600_000 : delay)
    Object.assign(window, { setTimeout: held })
  })
  await button(page, 'Submit Order').dblclick()
  await answerBox(page, 'has been submitted')
  await expect(button(page, 'Submit Order')).toBeHidden()
  await button(page, 'Back').click()
  await startSalesOrder(page, customer)
  await pressProducts(page, inStock[1]!)
  await goToQuantities(page)
  await page.clock.fastForward(600_000)
  await goToSummary(page)
  await expect(line(page, { name: '' })).toHaveText([new RegExp(inStock[1]!.name)])
  expect(ordersOf(service)).toHaveLength(before + 1)
})

test('a failed switch keeps the lists, and an order without our further members is whole', async ({
  page,
  service,
}) => {
  const { code } = sampleOrder(service, 'ti', 'Processing')
  const bare = {
    materialCode: 'M1',
    iProductModelId: 'M1',
    materialName: 'Tejvolin 1 L',
    OrderStatusDesc: '',
  }
  const replies = {
    ViewOrderDetails: {
      orderNo: code,
      depotCode: 'D1',
      depotName: 'Nashik',
      etaDate: '05-04-2024',
      cartDetail: [{ ...bare, orderQty: '30', pendingQty: '10' }],
    },
    GetOrderFormData: [{ balanceCreditLimit: '5000', outstanding: '0', overdue: '0' }],
  }
  for (const [path, Data] of Object.entries(replies))
    await page.route(`**/SalesOrder/${path}`, (route) => route.fulfill({ json: { Code: 200, Data } }))
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await expect(rowOf(page, 'Open', '').first()).toBeVisible()
  await page.route('**/SalesOrder/RequestSummary', (route) => route.abort(), { times: 1 })
  await button(page, 'History').click()
  await answerBox(page, 'Error getting Order History List. Please contact support')
  await expectScreen(page, 'Sales Order')

  await openOrder(page, code, 'Processing')
  await expect(line(page, { name: bare.materialName })).toHaveText(/Qty 30.*Pending 10/)
  await expect(page.locator('.page')).not.toContainText(/undefined|NaN|Order Value|Collection Plan/)
  await expect(button(page, 'Split Order')).toBeVisible()
})

test('an order waits at its place while its user looks elsewhere, and is sent once', async ({
  page,
  service,
}) => {
  const { customer, customers, inStock } = salesOrderSample(service)
  const other = customers.find((one) => one !== customer && one.lob === customer.lob && !one.block)!
  const [pack] = inStock as [(typeof inStock)[0]]
  const before = ordersOf(service).length
  const next = page.getByRole('button', { name: /^Set Quantities/ })
  await page.setViewportSize(TABLET)
  await signIn(page, 'ti')
  await openSalesOrders(page)
  await startSalesOrder(page, customer)
  await pressProducts(page, pack)
  await goToQuantities(page)
  await type(page, pack, '50')
  await goToSummary(page)
  await page.getByRole('radio').last().click()
  const value = (await total(page).textContent())!

  await openMenu(page, 'Workflows', 'Sales Order')
  await leaveOrder(page)
  await startSalesOrder(page, other)
  await expect(next).toHaveText('Set Quantities')
  await pressProducts(page, inStock[1]!)
  await expect(next).toHaveText('Set Quantities (1)')
  const prices = customer.depot.prices as Map<string, number>
  prices.set(pack.code, pack.price * 2)
  await button(page, 'Back').click()
  await leaveOrder(page)
  await expectScreen(page, 'New Sales Order')
  await button(page, 'Back').click()
  await expectScreen(page, 'Sales Order')
  await button(page, 'Back').click()
  await expect(line(page, pack)).toContainText('50 kg / L')
  await expect(total(page)).not.toHaveText(value)

  // What could not be read on the way back is read by the next screen.
  await button(page, 'Back').click()
  await expectScreen(page, 'Set Quantities')
  await openMenu(page, 'Dashboard')
  await leaveOrder(page)
  prices.set(pack.code, pack.price * 3)
  await page.route('**/GetProductList', (route) => route.abort(), { times: 1 })
  await page.goBack()
  await answerBox(page, 'could not be reached')
  await goToSummary(page)
  await expect(line(page, pack)).toContainText(formatRupees(pack.price * 3))

  await page.route('**/SubmitSalesOrder', (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await button(page, 'Submit Order').click()
  await answerBox(page, /Error submitting Sales Order.*may have arrived/s)
  await openMenu(page, 'Dashboard')
  await leaveOrder(page)
  await expectScreen(page, 'Dashboard')
  // What may have arrived is sent again unchanged.
  prices.set(pack.code, pack.price)
  await page.goBack()
  await button(page, 'Submit Order').click()
  await answerBox(page, 'has been submitted')
  await expectScreen(page, 'Sales Order')
  expect(
    ordersOf(service)
      .slice(before)
      .map(({ shippingCode }) => shippingCode),
  ).toEqual([customer.shippingAddresses.at(-1)!.code])

  await page.goForward()
  await expectScreen(page, 'New Sales Order')
  await page.goForward()
  await expect(next).toHaveText('Set Quantities')
})
