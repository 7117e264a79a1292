// The line is cut at the service's end, so that the browser's own resend is part of every walk.
import type { Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import { toDateText } from '@/core/dates'
import { customerRequestsOf } from '../../service/features/customers/newCustomerRequests'
import { ordersOf } from '../../service/features/orders/newOrder/newOrder'
import { ordersOf as ibOrdersOf } from '../../service/features/orders/ibOrder/ibOrder'
import { pick } from '../steps/choices'
import { SAVED, openFirstVersion } from '../steps/collectionSteps'
import { customerRows, customersOfAccount, openPortfolio, pictureFile } from '../steps/customerSteps'
import { DOMESTIC, attach, attachRequired, fillForm, openNewForm } from '../steps/newCustomerSteps'
import {
  addProduct,
  confirmQuantity,
  goToSummary,
  leaveOrder,
  orderSample,
  pickCustomer,
  submitOrder,
} from '../steps/newOrderSteps'
import { openFirstTask } from '../steps/planningSteps'
import { signInAgain } from '../steps/signInSteps'
import { cutBeforeService, losingAnswer, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectNote,
  goHome,
  openAllFunctions,
  openMenu,
  PHONE,
  signIn,
  TABLET,
  rowOf,
} from '../steps/tova'
import { PASSWORD, type TestService } from '../../service/testing/testService'

type Line = Record<string, RequestHandler | undefined>

const hang: RequestHandler = () => {}

/** The service accepts, and the socket drops. The browser sends again by itself. */
function loseFirstAnswer(line: Line, path: string) {
  line[path] = (...exchange) => {
    delete line[path]
    losingAnswer()(...exchange)
  }
}

/** Every answer is lost until the user has been told so. */
async function pressUnanswered(page: Page, line: Line, path: string, caption: string) {
  line[path] = losingAnswer()
  await button(page, caption).click()
  await answerBox(page, 'may have arrived')
  delete line[path]
}

async function fillCart(page: Page, service: TestService) {
  const { customer, first } = orderSample(service)
  await pickCustomer(page, customer.code)
  await addProduct(page, first, '4')
  await goToSummary(page)
}

test('an order arrives once: resent by the browser, sent again, or changed after no answer', async ({
  page,
  service,
  line,
}) => {
  const orders = ordersOf(service.company)
  const before = orders.size
  await signIn(page, 'zm')
  await fillCart(page, service)
  loseFirstAnswer(line, 'SubmitOrder')
  await submitOrder(page)
  expect(orders.size).toBe(before + 1)

  await goHome(page)
  await fillCart(page, service)
  await pressUnanswered(page, line, 'SubmitOrder', 'Submit Order')
  await button(page, `Edit ${orderSample(service).first}`).click()
  await confirmQuantity(page, '5')
  await button(page, 'Submit Order').click()
  await answerBox(page, `Order ${[...orders.keys()].at(-1)} exists already`)
  expect(orders.size).toBe(before + 2)

  // Another cart is another order, though it holds the same.
  await button(page, 'Home').click()
  await leaveOrder(page)
  await openAllFunctions(page)
  await fillCart(page, service)
  await pressUnanswered(page, line, 'SubmitOrder', 'Submit Order')
  await submitOrder(page)
  expect(orders.size).toBe(before + 3)
})

test('a sign-in that ends under a filled cart costs nothing, and the order arrives once', async ({
  page,
  service,
  line,
}) => {
  const orders = ordersOf(service.company)
  const before = orders.size
  await signIn(page, 'zm')
  await fillCart(page, service)
  await pressUnanswered(page, line, 'SubmitOrder', 'Submit Order')
  service.accounts.closeAllSessions()
  await button(page, 'Submit Order').click()

  await page.getByLabel('Password', { exact: true }).fill('mistyped')
  await button(page, 'Sign In').click()
  await answerBox(page, 'Wrong Username Or Password')
  let signIns = 0
  line.GetLoggedInUserInfo = (_request, _response, next) => (signIns++, setTimeout(next, 500))
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD)
  await page.keyboard.press('Enter')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'Signed Out' })).toBeHidden()
  expect(signIns).toBe(1)
  await submitOrder(page)
  expect(orders.size).toBe(before + 1)
})

test('what could not be read loads by itself when the signal returns, or after a renewed sign-in', async ({
  page,
  service,
}) => {
  const { customer } = orderSample(service)
  const shown = page.getByText(customer.name).first()
  await signIn(page, 'ti')
  const open = () => page.evaluate((code) => (location.hash = `#/Portfolio/${code}`), customer.code)
  await open()
  await expect(shown).toBeVisible()
  await button(page, 'Home').click()
  await page.context().setOffline(true)
  await open()
  await answerBox(page, 'could not be reached')
  await expect(page.getByText('The portfolio could not be read')).toBeVisible()
  await page.context().setOffline(false)
  await expect(shown).toBeVisible()

  await button(page, 'Home').click()
  service.accounts.closeAllSessions()
  await open()
  await signInAgain(page)
  await expect(shown).toBeVisible()
})

test('a list that could not be read again is, when the signal returns, or after a renewed sign-in', async ({
  page,
  service,
}) => {
  await signIn(page, 'ti')
  await button(page, 'Farmers').click()
  await expect(page.getByText(/^[\d,]+ farmers$/)).toBeVisible()
  await button(page, 'Home').click()
  await openAllFunctions(page)

  await page.context().setOffline(true)
  await button(page, 'Farmers').click()
  const stale = page.getByText('This is the list as it was last read')
  await expect(stale).toBeVisible()
  await page.context().setOffline(false)
  await expect(stale).toBeHidden()

  await goHome(page)
  await button(page, 'Order Requests').click()
  await page.getByRole('listitem').first().getByRole('button').first().click()
  await expect(page.getByRole('list', { name: 'Order lines' })).toBeVisible()
  service.accounts.closeAllSessions()
  await button(page, 'Back').click()
  const staleLists = page.getByText('These are the lists as they were last read')
  await expect(staleLists).toBeVisible()
  await signInAgain(page)
  await expect(staleLists).toBeHidden()
})

test('an IB/EX order arrives once', async ({ page, service, line }) => {
  const orders = ibOrdersOf(service.company)
  const before = orders.size
  await signIn(page, 'ti_ibex')
  await openPortfolio(
    page,
    customersOfAccount(service, 'ti_ibex').find(({ lob, block }) => lob === '03' && !block)!,
  )
  await button(page, 'New Order').click()
  await addProduct(page, [...service.company.materials.values()].find(({ lob }) => lob === '03')!.name, '10')
  await goToSummary(page)
  await page.getByLabel('Order Reference No').fill('PO/7781')
  await pick(page, 'Freight', 'To Pay')
  await pick(page, 'Payment Terms', 'Advance')
  await page.getByLabel('Add Attachment').setInputFiles(pictureFile('po.png'))
  await expect(page.getByText('Attachments (1)')).toBeVisible()

  loseFirstAnswer(line, 'SubmitOrder_New')
  await button(page, 'Submit Order').click()
  await answerBox(page, 'Order Successfully Created.')
  expect(orders.size).toBe(before + 1)
})

test('an approval and a rejection whose answers were lost are told as the successes they are', async ({
  page,
  line,
}) => {
  const openPending = () => rowOf(page, 'My Pending', 'Waits for you').getByRole('button').first().click()
  await signIn(page, 'rsm')
  await button(page, 'Order Requests').click()
  const pending = page.getByRole('button', { name: /^My Pending \d+$/ })
  const before = parseInt((await pending.getAttribute('aria-label'))!.split(' ').at(-1)!)

  await openPending()
  loseFirstAnswer(line, 'ApproveOrder')
  await button(page, 'Approve').click()
  await answerBox(page, 'Successfully approved!')
  await expect(button(page, `My Pending ${before - 1}`)).toBeVisible()

  await openPending()
  loseFirstAnswer(line, 'RejectOrder')
  await button(page, 'Reject').click()
  await page.getByRole('dialog').getByRole('textbox').fill('Not this month')
  await page.getByRole('dialog').locator('[type=submit]').click()
  await expectNote(page, /^Order NO\d+ rejected\./)
  await expect(button(page, `My Pending ${before - 2}`)).toBeVisible()
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('a new customer saved again with one more document names the request that exists', async ({
  page,
  service,
  line,
}) => {
  const requests = customerRequestsOf(service.company)
  const before = requests.size
  await openNewForm(page)
  await fillForm(page, DOMESTIC)
  await attachRequired(page)
  await pressUnanswered(page, line, 'CreateNewCustomer', 'Save')
  await attach(page, 'Authority Letter')
  await button(page, 'Save').click()
  await answerBox(page, `Request ${[...requests.keys()].at(-1)} exists already`)
  expect(requests.size).toBe(before + 1)
})

test('a write blocks, until the user stops waiting after 30 s, and keeps its day when it is sent again', async ({
  page,
  service,
  line,
}) => {
  const days: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/SubmitOrder')) days.push(request.postDataJSON().Request_Date)
  })
  const dayAfter = (days: number) => new Date(Date.now() + days * 86_400_000)
  await page.clock.install()
  await signIn(page, 'zm')
  await fillCart(page, service)
  const before = ordersOf(service.company).size
  await page.clock.setSystemTime(dayAfter(1))
  line.SubmitOrder = losingAnswer(hang)
  await button(page, 'Submit Order').click()
  await expect.poll(() => ordersOf(service.company).size).toBe(before + 1)
  await button(page, 'Home').press('Enter')
  await page.evaluate(() => (history.back(), history.back()))

  await page.clock.fastForward(30_000)
  await answerBox(page, 'has not answered yet', 'Stop Waiting')
  await answerBox(page, 'may have arrived')
  delete line.SubmitOrder
  await page.clock.setSystemTime(dayAfter(2))
  await button(page, 'Back').click()
  await goToSummary(page)
  await submitOrder(page)
  expect(ordersOf(service.company).size).toBe(before + 1)
  expect(days).toEqual(Array(2).fill(toDateText(dayAfter(1))))
})

test('what a save reads first belongs to the sending: nothing is left over it, and nothing lost when it is stopped', async ({
  page,
  line,
}) => {
  await page.clock.install()
  await signIn(page, 'ti')
  await openFirstVersion(page)
  await openFirstTask(page, 'My Pending')
  const entry = page.getByRole('textbox', { name: 'Plan for 0-30 days' })
  await entry.fill('10')
  line.GetCollectionPlanData = hang
  await button(page, 'Save').click()
  await button(page, 'Home').press('Enter')
  await page.evaluate(() => history.back())
  await page.clock.fastForward(30_000)
  await answerBox(page, 'has not answered yet', 'Stop Waiting')
  await answerBox(page, /^Nothing was sent/)
  line.GetCollectionPlanData = cutBeforeService
  await button(page, 'Save').click()
  await answerBox(page, /^The service could not be reached. Nothing was sent/)
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await expect(entry).toHaveValue('10')
  delete line.GetCollectionPlanData
  await button(page, 'Save').click()
  await answerBox(page, SAVED)
})

for (const viewport of [PHONE, TABLET]) {
  test.describe(`${viewport.width} wide`, () => {
    test.use({ viewport })

    test('a read that hangs is left, and read again when next needed', async ({ page, service, line }) => {
      const busy = page.getByRole('progressbar', { name: 'Please wait' })
      await signIn(page, 'ti')
      await page.route('**/api/**', () => {})
      await openMenu(page, 'Customer Portfolio')
      await expect(busy).toBeVisible()
      await button(page, 'Filter').press('Enter')
      await expect(page.getByRole('dialog')).toBeHidden()
      await goHome(page)
      await expect(busy).toBeHidden()
      await fillCart(page, service)
      await submitOrder(page)

      await page.unrouteAll()
      line.GetFilters = hang
      await openMenu(page, 'Customer Portfolio')
      await expect(customerRows(page).first()).toBeVisible()
      await button(page, 'Filter').click()
      await expect(busy).toBeVisible()
      await button(page, 'Close').click()
      await expect(busy).toBeHidden()

      delete line.GetFilters
      await button(page, 'Filter').click()
      await pick(page, 'Territory')
    })
  })
}
