import type { Locator, Page } from '@playwright/test'
import type { Customer } from '../../service/company'
import { returnsOf } from '../../service/features/returns/samples'
import type { TestService } from '../../service/testing/testService'
import { pressCustomer } from './customerSteps'
import { answerBox, button, expect, expectScreen, openMenu, tile } from './tova'

/** The ERP answers when the walk says so, however slow the machine is. */
export const holdErp = ({ company }: TestService) => void (returnsOf(company).erpDelay = Infinity)
export const releaseErp = ({ company }: TestService) => void (returnsOf(company).erpDelay = 0)

export async function openReturns(page: Page) {
  await openMenu(page, 'Workflows', 'Sales Return')
  await expectScreen(page, 'Sales Return')
}

export async function openIpt(page: Page) {
  await openMenu(page, 'Workflows', 'IPT')
  await expectScreen(page, 'IPT')
}

export async function startReturn(page: Page, customer: Customer) {
  await button(page, 'New Return').click()
  await expectScreen(page, 'New Sales Return')
  await pressCustomer(page, customer)
  await expectScreen(page, 'Select Invoices')
}

export async function pickInvoices(page: Page, ...invoices: { number: string }[]) {
  const search = page.getByRole('searchbox')
  for (const { number } of invoices) {
    await search.fill(number)
    await page.getByRole('checkbox', { name: number }).click()
  }
  await search.fill('')
  await page.getByRole('button', { name: /^Next/ }).click()
  await expectScreen(page, 'Finalize Request')
}

/** Gives the new request's code. */
export async function requestFromSap(page: Page) {
  await button(page, 'Request from SAP').click()
  const code = /SR\d+/.exec(await page.getByRole('alertdialog').innerText())![0]
  await answerBox(page, 'has been sent to SAP')
  return code
}

/** Finds it in whichever list, and checks the heading of its block. */
export async function openRequest(page: Page, code: string, block: string, title = 'Return Detail') {
  await page.getByRole('searchbox').fill(code)
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(`${block} 1`)
  await page.getByRole('button', { name: code }).click()
  await expectScreen(page, title)
}

export const returnLines = (page: Page) => page.getByRole('region', { name: /, invoice / })

export const decisionOf = (line: Locator) => line.getByRole('button', { name: /^Decision/ })

export async function openFirstBatch(line: Locator) {
  await line
    .getByRole('button', { name: /^Batch / })
    .first()
    .click()
  await expect(tile(line.page(), 'Saleable')).toBeVisible()
}

export async function saveBatch(page: Page) {
  await button(page, 'Save Batch').click()
  await answerBox(page, 'is saved')
  await expectScreen(page, 'Return Detail')
}

export async function submitDetail(page: Page, answer: string | RegExp) {
  await button(page, 'Submit').click()
  await answerBox(page, answer)
}
