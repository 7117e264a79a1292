import type { Page } from '@playwright/test'
import type { Customer } from '../../service/company'
import { stockAt } from '../../service/features/orders/common'
import { offersFor, OVERDUE_CATEGORY } from '../../service/features/orders/salesOrder/products'
import type { TestService } from '../../service/testing/testService'
import { pressCustomer } from './customerSteps'
import { orderSample } from './newOrderSteps'
import { button, expect, expectScreen, openMenu, rowOf } from './tova'

/** An overdue customer of line "01", and the packs that he can and can't have. */
export function salesOrderSample(service: TestService) {
  const { customer, customers } = orderSample(service)
  const packs = offersFor(service.company, customer).map(({ material, price }) => ({
    ...material,
    price,
    stock: stockAt(customer.depot, material.code),
    isBlocked: material.product.category.code === OVERDUE_CATEGORY,
  }))
  return {
    customer,
    customers,
    inStock: packs.filter(({ stock, isBlocked }) => stock > 100 && !isBlocked),
    blocked: packs.find(({ isBlocked, price }) => isBlocked && price)!,
    unpriced: packs.find(({ isBlocked, price }) => !isBlocked && !price)!,
  }
}

export async function openSalesOrders(page: Page) {
  await openMenu(page, 'Workflows', 'Sales Order')
  await expectScreen(page, 'Sales Order')
}

/** From the order list to the customer's products. */
export async function startSalesOrder(page: Page, customer: Customer) {
  await button(page, 'New Order').click()
  await expectScreen(page, 'New Sales Order')
  await pressCustomer(page, customer)
  await expectScreen(page, 'Select Products')
  await expect(rowOf(page, 'Products', '').first()).toBeVisible()
}

export async function pressProducts(page: Page, ...packs: { name: string }[]) {
  for (const { name } of packs) {
    await page.getByRole('searchbox', { name: 'Search products' }).fill(name)
    await rowOf(page, 'Products', name).getByRole('button').first().click()
  }
}

export async function goToQuantities(page: Page) {
  await page.getByRole('button', { name: /^Set Quantities/ }).click()
  await expectScreen(page, 'Set Quantities')
}
