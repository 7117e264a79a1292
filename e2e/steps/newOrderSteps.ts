import type { Page } from '@playwright/test'
import { customersOf, employeeByEmail, standingOf } from '../../service/company'
import { ordersOf } from '../../service/features/orders/newOrder/newOrder'
import { placeOrder } from '../../service/features/orders/newOrder/records'
import type { TestService } from '../../service/testing/testService'
import { answerBox, button, expect, expectScreen, rowOf } from './tova'

/** A customer of the demonstration territory who may order and is overdue, and three packs that he can have. */
export function orderSample({ company }: TestService) {
  const customers = customersOf(company, employeeByEmail(company, 'ti@tova.example')!)
  const customer = customers.find(
    (customer) => customer.lob === '01' && !customer.block && standingOf(company, customer).overdue > 0,
  )!
  const packs = [...company.materials.values()].filter(
    ({ lob, code }) => lob === '01' && customer.depot.stock.get(code)?.virtual,
  )
  const [first, second, third] = [0, 20, 40].map((index) => packs[index]!.name) as [string, string, string]
  return { customers, customer, first, second, third }
}

/** They wait for his manager. */
export function placeOrders({ company }: TestService, count: number) {
  const requester = employeeByEmail(company, 'ti@tova.example')!
  const customer = customersOf(company, requester).find(({ lob, block }) => lob === '01' && !block)!
  const pack = [...company.materials.values()].find(
    ({ lob, code }) => lob === '01' && customer.depot.prices.has(code),
  )!
  const cart = [{ Material_Code: pack.code, Qty: '5' }]
  for (let order = 0; order < count; order++)
    placeOrder(company, ordersOf(company), { requester, customer, day: company.today, cart })
}

export async function pickCustomer(page: Page, name: string) {
  await button(page, 'Place New Order').click()
  await page.getByRole('searchbox', { name: 'Search by name or code' }).fill(name)
  await page.getByRole('button', { name }).click()
  await expectScreen(page, 'Select Products')
}

export async function openProduct(page: Page, name: string) {
  await page.getByRole('searchbox', { name: 'Search products' }).fill(name)
  await rowOf(page, 'Products', name).getByRole('button').first().click()
  await expect(page.getByLabel('Order Qty')).toBeFocused()
}

export async function confirmQuantity(page: Page, quantity: string) {
  await page.getByLabel('Order Qty').fill(quantity)
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^(Add to Cart|OK)$/ })
    .click()
  await expect(page.getByLabel('Order Qty')).toBeHidden()
}

export async function addProduct(page: Page, name: string, quantity: string) {
  await openProduct(page, name)
  await confirmQuantity(page, quantity)
}

export async function goToSummary(page: Page) {
  await page.getByRole('button', { name: /^Order Summary/ }).click()
  await expectScreen(page, 'Order Summary')
}

export async function submitOrder(page: Page) {
  await button(page, 'Submit Order').click()
  await answerBox(page, 'Order Has Been Created.')
  await expectScreen(page, 'Order Requests')
}

/** Says that the order in hand may go, after a press that leads out of it. */
export const leaveOrder = (page: Page) => answerBox(page, "This order isn't submitted. Leave it?", 'Leave')

/** From the request lists. The search finds the list that the request stands in. */
export async function openRequest(page: Page, code: string, list: string) {
  await page.getByRole('searchbox', { name: 'Search by code or name' }).fill(code)
  await rowOf(page, list, code).getByRole('button').click()
}
