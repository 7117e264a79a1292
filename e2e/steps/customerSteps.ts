import type { Page } from '@playwright/test'
import { customersOf, employeeByEmail, type Customer } from '../../service/company'
import { samplePicture } from '../../service/company/samplePicture'
import { addressOf, type TestService } from '../../service/testing/testService'
import { expect, expectScreen, listRows, openMenu } from './tova'

export const customersOfAccount = ({ company }: TestService, account: string) =>
  customersOf(company, employeeByEmail(company, addressOf(account))!)

/** Two customers of ti@ who go by one name. Lists to choose from have their codes behind it. */
export function namesakesOf(service: TestService) {
  const customers = customersOfAccount(service, 'ti')
  const namesakes = customers.filter(({ name }) => customers.filter((one) => one.name === name).length > 1)
  return namesakes.map((customer) => ({ ...customer, text: `${customer.name} (${customer.code})` }))
}

export const customerRows = (page: Page) => listRows(page, 'Customers')

/** In the picker, or in any other list of customers. */
export async function pressCustomer(page: Page, { code }: Customer) {
  await expect(customerRows(page).first()).toBeVisible()
  await page.getByRole('searchbox').fill(code)
  await customerRows(page).getByRole('button', { name: code }).click()
}

export async function openPortfolio(page: Page, customer: Customer) {
  await openMenu(page, 'Customer Portfolio')
  await expectScreen(page, 'Customer Portfolio')
  await pressCustomer(page, customer)
  await expect(page.getByRole('heading', { level: 2, name: customer.name })).toBeVisible()
}

export const pictureFile = (name: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.from(samplePicture(), 'base64'),
})
