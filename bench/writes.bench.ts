// Three phones write side by side. By keyboard, which is never taken for a slip of the thumb and so needs no pauses.
import type { Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import { ordersOf } from '../service/features/orders/newOrder/newOrder'
import { orderSample } from '../e2e/steps/newOrderSteps'
import { cutBeforeService, losingAnswer, test } from '../e2e/steps/syncSteps'
import { button, expect, expectScreen } from '../e2e/steps/tova'
import type { TestService } from '../service/testing/testService'
import { report } from './report'

const EACH = 100
const TURNS = Array.from({ length: EACH }, (_, index) => index + 1)

const visit = (page: Page, path: string) => page.evaluate((hash) => void (location.hash = hash), path)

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
    await page.getByRole('list', { name: 'Products' }).locator('button').first().press('Enter')
    await page.getByLabel('Order Qty').fill(String(quantity))
    await page.keyboard.press('Enter')
    await page.getByLabel('Order Qty').waitFor({ state: 'hidden' })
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

test(`${3 * EACH} online writes through a line that is cut at random`, async ({ phoneOf, service, line }) => {
  test.setTimeout(EACH * 30_000)
  const pending = await placePendingOrders(service)
  const orders = ordersOf(service.company)
  const before = orders.size
  let cuts = 0
  const cutAtRandom: RequestHandler = (request, response, next) => {
    if (Math.random() < 0.4) return next()
    cuts++
    return (Math.random() < 0.5 ? cutBeforeService : losingAnswer())(request, response, next)
  }
  line.SubmitOrder = line.ApproveOrder = line.SendEmail = cutAtRandom

  const [seller, approver, reader] = [await phoneOf('zm'), await phoneOf('rsm'), await phoneOf('ti')]
  const codes = pending.map(({ code }) => code)
  await Promise.all([
    order(seller, orderSample(service).customer.code),
    approve(approver, codes),
    mail(reader),
  ])

  const arrived = [
    ...[...orders.values()].slice(before).map(({ lines }) => `order of ${lines[0]!.Qty}`),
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
