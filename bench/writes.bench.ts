// Three phones write side by side, by keyboard, which is never taken for a slip of the thumb and so needs no pauses.
// A fourth sends what it has saved, and its battery dies now and then.
import type { Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import { ordersOf } from '../service/features/orders/newOrder/newOrder'
import { customerRequestsOf } from '../service/features/customers/newCustomerRequests'
import { trackersOf } from '../service/features/liquidity/tracker'
import { padRecordsOf } from '../service/features/pad/records'
import { customersToVisit, officeWorkOf, visitOf } from '../service/testing/savedRequests'
import { orderSample } from '../e2e/steps/newOrderSteps'
import { cutBeforeService, kill, losingAnswer, tapDatabase, test } from '../e2e/steps/syncSteps'
import { button, expect, expectScreen, signIn } from '../e2e/steps/tova'
import type { TestService } from '../service/testing/testService'
import { report } from './report'

const EACH = 100
const VISITS = 25
const TURNS = Array.from({ length: EACH }, (_, index) => index + 1)

const visit = (page: Page, path: string) => page.evaluate((hash) => void (location.hash = hash), path)

const WRITES = [
  'SubmitOrder',
  'ApproveOrder',
  'SendEmail',
  'CreateNewCustomer',
  'AddLiquidityTracker',
  'SaveSubmitPADData',
  'InsertAndUpdateCustomerPortfolio',
  'SubmitRequestForm',
  'SaveOfflineForecast',
  'SubmitForecast',
  'SubmitTerritoryCollectionPlan',
]

let retries = 0

/** Sends again for as long as the screen advises it. In the end the user must be told of a success. */
async function sendUntilTold(page: Page, success: string, send: () => Promise<void>) {
  for (; ; retries++) {
    await send()
    const told = await page.getByRole('alertdialog').innerText()
    await page.keyboard.press('Enter')
    if (!told.includes('may have arrived')) return expect(told).toContain(success)
  }
}

async function order(page: Page, customerCode: string) {
  for (const quantity of TURNS) {
    await visit(page, `/NewOrder/ProductSelect/${customerCode}`)
    const product = page.getByRole('list', { name: 'Products' }).locator('button').first()
    await product.press('Enter')
    await page.getByLabel('Order Qty').fill(String(quantity))
    await page.keyboard.press('Enter')
    // The closing dialog gives it back the focus, and a key pressed before that would open it again.
    await expect(product).toBeFocused()
    await page.getByRole('button', { name: /^Order Summary/ }).press('Enter')
    await sendUntilTold(page, 'Order Has Been Created.', () => button(page, 'Submit Order').press('Enter'))
    await expectScreen(page, 'Order Requests')
  }
}

async function approve(page: Page, codes: string[]) {
  for (const code of codes) {
    await visit(page, `/NewOrder/OrderSummary/RQ/${code}`)
    await sendUntilTold(page, 'Successfully approved!', () => button(page, 'Approve').press('Enter'))
    await expectScreen(page, 'Order Requests')
  }
}

const depotAddress = (turn: number) => `depot${turn}@tova.example`

async function mail(page: Page) {
  await visit(page, '/OrderTracking')
  await expect(page.getByRole('searchbox')).toBeVisible()
  for (const turn of TURNS)
    await sendUntilTold(page, 'has been sent', async () => {
      await page.getByLabel('Email').waitFor({ state: 'detached' })
      await button(page, 'Send E-mail').press('Enter')
      await page.getByLabel('Email').fill(depotAddress(turn))
      await page.keyboard.press('Enter')
    })
}

let deaths = 0

async function sendSaved(switchOn: () => Promise<Page>, { company }: TestService) {
  let page = await switchOn()
  await tapDatabase(page)
  await signIn(page, 'ti')
  const cookies = await page.context().cookies()
  const visits = Array.from({ length: VISITS }, (_, turn) => visitOf(company, turn))
  await page.evaluate(
    async (rows) => {
      for (const { tableName, data } of rows) {
        const TEMP_REQUEST_CODE = await askDatabase('nextRequestCode')
        await askDatabase('saveRequest', { tableName, data: { ...data, TEMP_REQUEST_CODE } })
      }
    },
    [...visits.flat(), ...officeWorkOf(company)],
  )

  for (let isCompleted = false; !isCompleted;) {
    const sending = page
      .evaluate(() => askDatabase('outbound', { key: 'user_data' }))
      .then(
        (text) => text === 'Sync Completed!!',
        () => false,
      )
    if (Math.random() < 0.97) {
      isCompleted = await sending
      continue
    }
    await page.waitForTimeout(Math.random() * 100)
    await kill(page)
    deaths++
    page = await switchOn()
    await tapDatabase(page)
    await page.context().addCookies(cookies)
    await page.goto('app.html#/Sync/list')
    await expect(page.locator('#DailySyncLbl')).toBeVisible()
  }
}

/** Of each kind that the service could have taken twice. */
const SAVED = Array.from({ length: VISITS }, (_, turn) =>
  ['order', 'customer', 'farmers', 'stock'].map((kind) => `${kind} of visit ${turn}`),
).flat()

function savedOnService({ company }: TestService) {
  const customers = customersToVisit(company)
  return [
    ...[...ordersOf(company).values()].map(({ lines }) => `order of ${lines[0]!.Requestor_Remarks}`),
    ...[...customerRequestsOf(company).values()].map(({ entries }) => `customer of ${entries.firm?.name}`),
    ...[...padRecordsOf(company).values()]
      .filter(({ day, farmerCount }) => day === company.today && farmerCount === 1)
      .map(({ acres }) => `farmers of visit ${acres - 1}`),
    ...trackersOf(company)
      .filter(({ day }) => day === company.today)
      .map(({ customer }) => `stock of visit ${customers.indexOf(customer)}`),
  ].filter((text) => SAVED.includes(text))
}

async function placePendingOrders(service: TestService) {
  const { customer, first } = orderSample(service)
  const Material_Code = [...service.company.materials.values()].find(({ name }) => name === first)!.code
  const { post, user } = await service.signIn('ti')
  const request = {
    Customer_Code: customer.code,
    Requestor_Code: user.Employee_Code,
    Cart: [{ Material_Code, Qty: '1' }],
  }
  await Promise.all(TURNS.map(() => post<string>('NewOrder/SubmitOrder', request)))
  return [...ordersOf(service.company).values()].slice(-EACH)
}

test('online and saved writes through a line that is cut at random', async ({
  phoneOf,
  switchOn,
  service,
  line,
}) => {
  test.setTimeout(EACH * 30_000)
  const pending = await placePendingOrders(service)
  const orders = ordersOf(service.company)
  const before = orders.size
  let cuts = 0
  const cutAtRandom: RequestHandler = (request, response, next) => {
    if (Math.random() < 0.4) return next()
    cuts++
    const faults = [cutBeforeService, losingAnswer(), losingAnswer((_, response) => response.sendStatus(502))]
    return faults[Math.floor(Math.random() * faults.length)]!(request, response, next)
  }
  for (const path of WRITES) line[path] = cutAtRandom

  const [seller, approver, reader] = [await phoneOf('zm'), await phoneOf('rsm'), await phoneOf('ti')]
  const codes = pending.map(({ code }) => code)
  await Promise.all([
    order(seller, orderSample(service).customer.code),
    approve(approver, codes),
    mail(reader),
    sendSaved(switchOn, service),
  ])

  const saved = savedOnService(service)
  report('Saved writes: batteries that died', deaths, '')
  report('Saved writes: lost', SAVED.length - new Set(saved).size, '', 'none')
  report('Saved writes: doubled', saved.length - new Set(saved).size, '', 'none')
  expect(saved.toSorted()).toEqual(SAVED.toSorted())

  const arrived = [
    ...[...orders.values()]
      .slice(before)
      .filter(({ lines }) => !lines[0]!.Requestor_Remarks)
      .map(({ lines }) => `order of ${lines[0]!.Qty}`),
    ...pending.flatMap(({ code, approval }) =>
      approval.steps.filter(({ decision }) => decision).map(() => `approval of ${code}`),
    ),
    ...service.accounts.mailbox.map(({ to }) => `mail to ${to}`),
  ]
  const distinct = new Set(arrived).size
  report('Online writes: sendings cut', cuts, '')
  report('Online writes: sent again by the user', retries, '')
  report('Online writes: lost', 3 * EACH - distinct, '', 'none')
  report('Online writes: doubled', arrived.length - distinct, '', 'none')
  expect(arrived).toEqual([
    ...TURNS.map((quantity) => `order of ${quantity}`),
    ...codes.map((code) => `approval of ${code}`),
    ...TURNS.map((turn) => `mail to ${depotAddress(turn)}`),
  ])
})
