// Steps on a summary of tasks, and on a manager's decisions by location.
import type { Page } from '@playwright/test'
import { button, expect } from './tova'

/** Answers a dialog of one choice with OK. */
export async function confirmChoice(page: Page, title: string, choice?: string | RegExp) {
  const dialog = page.getByRole('dialog', { name: title, exact: true })
  if (choice) await dialog.getByRole('radio', { name: choice, exact: true }).click()
  await dialog.getByRole('button', { name: 'OK' }).click()
}

export async function tasksUnder(page: Page, list: string) {
  await page.getByRole('button', { name: new RegExp(`^${list} \\d+$`) }).click()
  return page.getByRole('list', { name: list }).getByRole('button', { name: /^(?!Remark on )/ })
}

export const openFirstTask = async (page: Page, list: string) =>
  (await tasksUnder(page, list)).first().click()

export const locationRows = (page: Page) =>
  page.getByRole('list', { name: 'Locations' }).getByRole('listitem')

export const verdictButton = (page: Page, location: string, verdict: 'Pending' | 'Approved' | 'Sent back') =>
  button(page, `${location}: ${verdict}`)

export async function approveAll(page: Page) {
  await expect(locationRows(page).first()).toBeVisible()
  const pending = page.getByRole('button', { name: /: Pending$/ })
  for (let left = await pending.count(); left > 0; left--) {
    await pending.first().click()
    await expect(pending).toHaveCount(left - 1)
  }
}

export async function rejectLocation(page: Page, location: string, reason: string) {
  await verdictButton(page, location, 'Pending').click()
  await verdictButton(page, location, 'Approved').click()
  await page.getByRole('textbox', { name: /^Reason/ }).fill(reason)
  await button(page, 'Reject').click()
  await expect(verdictButton(page, location, 'Sent back')).toBeVisible()
}
