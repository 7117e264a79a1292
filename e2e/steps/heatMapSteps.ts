import type { Locator, Page } from '@playwright/test'
import { button, expect, expectScreen, listRows } from './tova'

export const grid = (page: Page) => page.getByRole('table')
export const rowLabels = (page: Page) => grid(page).getByRole('rowheader').getByRole('button')
export const columnLabels = (page: Page) => grid(page).getByRole('columnheader').getByRole('button')
export const textOf = async (element: Locator) => (await element.innerText()).trim()

export function countRequests(page: Page, action: string) {
  const asked = { times: 0 }
  page.on('request', (request) => request.url().endsWith(`/${action}`) && asked.times++)
  return asked
}

export async function moveThresholds(page: Page, red: string, amber: string) {
  await button(page, 'Colours').click()
  await page.getByLabel('Red threshold').fill(red)
  await page.getByLabel('Amber threshold').fill(amber)
  await button(page, 'OK').click()
  // It shows the same bands while it fades.
  await expect(page.getByRole('dialog', { name: 'Colour Thresholds' })).toBeHidden()
  await expect(page.getByText(`up to ${amber}%`)).toBeVisible()
}

export const axisOption = (page: Page, axis: 'X' | 'Y', name: string) =>
  page.getByRole('radiogroup', { name: `${axis} Axis` }).getByRole('radio', { name, exact: true })

/** Opens the axes dialog, presses these options in turn, and OK. */
export async function chooseAxes(page: Page, ...options: [axis: 'X' | 'Y', name: string][]) {
  await button(page, 'Axes').click()
  for (const option of options) await axisOption(page, ...option).click()
  await button(page, 'OK').click()
}

/** Opens the list behind the column of the last coloured cell, and finds that cell in it. Gives what the cell shows. */
export async function followCell(page: Page, list: string) {
  const cell = grid(page).locator('td:not([data-tone=neutral])').last()
  const column = columnLabels(page).nth((await cell.evaluate((td: HTMLTableCellElement) => td.cellIndex)) - 1)
  const [text, tone] = [await textOf(cell), await cell.getAttribute('data-tone')]
  const [name, title] = [await textOf(cell.locator('..').getByRole('button')), await textOf(column)]
  await column.click()
  await expectScreen(page, title)
  await page.getByRole('searchbox').fill(name.toUpperCase())
  const row = listRows(page, list).filter({ has: page.getByText(name, { exact: true }) })
  await expect(row.locator(`.tone-${tone}`)).toBeVisible()
  return { row, name, text }
}
