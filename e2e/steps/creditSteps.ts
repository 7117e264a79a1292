import type { Page } from '@playwright/test'
import type { Customer } from '../../service/company'
import { limitsOf } from '../../service/features/credit/limits'
import { isUnderWay } from '../../service/features/credit/requests'
import { unblocksOf } from '../../service/features/credit/unblocks'
import type { TestService } from '../../service/testing/testService'
import { customersOfAccount, pressCustomer } from './customerSteps'
import { answerBox, button, expect, expectScreen, openMenu } from './tova'

/** A customer of the account for whom no request is under way. */
export function freeCustomer(service: TestService, account: string, isFit: (customer: Customer) => unknown) {
  const { company } = service
  const busy = [...limitsOf(company).values(), ...unblocksOf(company).values()].filter(isUnderWay)
  return customersOfAccount(service, account).find(
    (own) => isFit(own) && busy.every(({ customer }) => customer !== own),
  )!
}

export async function openSummary(page: Page, entry: 'Enhance Credit Limit' | 'Unblock Customer', line = '') {
  await openMenu(page, `${line}Workflows`, entry)
  await expectScreen(page, line + entry)
}

export async function startRequest(page: Page, customer: Customer) {
  await button(page, 'New Request').click()
  await expectScreen(page, /^New /)
  await pressCustomer(page, customer)
  await expect(page.getByRole('heading', { level: 2, name: customer.name })).toBeVisible()
}

export async function submitRequest(page: Page) {
  await button(page, 'Submit').click()
  await answerBox(page, 'Are you sure to Submit this request')
}

/** Without a connection. */
export async function submitOnDevice(page: Page) {
  await submitRequest(page)
  await answerBox(page, 'The request is saved. It waits on this device until you send it.')
  await expect(button(page, 'New Request')).toBeVisible()
}

export const requestRow = (page: Page, code: string) =>
  page.locator('button.list-row').filter({ hasText: code })

export const tick = (page: Page, code: string) => page.getByRole('checkbox', { name: `Select ${code}` })

/** From a summary, in whichever list it stands. */
export async function openRequest(page: Page, code: string) {
  await button(page, 'Refresh').click()
  await page.getByRole('searchbox').fill(code)
  await requestRow(page, code).click()
  await expect(page.locator('#txtJustification')).toBeVisible()
}

export async function decide(page: Page, action: 'Approve' | 'Hold' | 'Reject', reason: string) {
  await button(page, action).click()
  const dialog = page.getByRole('dialog', { name: `${action} Request` })
  await dialog.getByLabel('Reason').fill(reason)
  await dialog.getByRole('button', { name: action }).click()
}
