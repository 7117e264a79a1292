// Steps on the monthly count of channel stock.
import type { Locator, Page } from '@playwright/test'
import { confirmChoice } from './planningSteps'
import { button, expect, expectScreen, openMenu } from './tova'

export async function openTracking(page: Page) {
  await openMenu(page, 'Workflows', 'Liquidity Tracking')
  await expectScreen(page, 'Liquidity Tracking')
}

export async function startMonth(page: Page, type: 'Customer' | 'Product') {
  await openTracking(page)
  await button(page, 'Track Stock').click()
  await confirmChoice(page, 'Tracking Type', type)
  await expectScreen(page, `Stock by ${type}`)
}

export const monthRows = (page: Page) => page.locator('#custListId, #productListId').getByRole('listitem')

export const stockLines = (page: Page) => page.getByRole('listitem').filter({ hasText: 'kg / L' })

export const stockTotals = (page: Page) => page.getByRole('region', { name: 'Totals' })

export async function openEntry(page: Page, position: number) {
  await monthRows(page).nth(position).getByRole('button').first().click()
  await expectScreen(page, 'Stock Entry')
  await expect(stockLines(page).first()).toBeVisible()
}

export async function fillStock(line: Locator, distributor: string, dealer: string) {
  await line.getByLabel('Distributor').fill(distributor)
  await line.getByLabel('Dealer').fill(dealer)
}
