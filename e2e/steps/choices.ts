import type { Locator, Page } from '@playwright/test'
import { button, expect } from './tova'

export const selectField = (within: Page | Locator, label: string) =>
  within.getByRole('combobox', { name: label, exact: true })

/** Presses these entries in the list of a select field, given as it is or by its label, and closes the list. */
export async function pick(page: Page, field: string | Locator, ...texts: string[]) {
  const opener = typeof field === 'string' ? selectField(page, field) : field
  const list = page
    .getByRole('dialog', { name: (await opener.getAttribute('aria-label'))!, exact: true })
    .last()
  await opener.click()
  await expect(list.getByRole('listitem').first()).toBeVisible()

  const search = list.getByRole('searchbox')
  const isMultiple = await list.getByRole('button', { name: 'Done' }).isVisible()
  for (const name of texts) {
    if (await search.isVisible()) await search.fill(name)
    // A code or a fact may stand beside the text.
    const text = page.getByText(name, { exact: true })
    await list
      .getByRole(isMultiple ? 'checkbox' : 'radio')
      .filter({ has: text })
      .click()
  }
  if (isMultiple) await button(page, 'Done').click()
  await expect(page.getByRole('list', { name: / choices$/ })).toBeHidden()
}

/** Opens the screen's filter, picks in each of the labelled fields in turn, and applies. */
export async function applyFilter(page: Page, picks: Record<string, string | string[]>) {
  await button(page, 'Filter').click()
  for (const [label, texts] of Object.entries(picks)) await pick(page, label, ...[texts].flat())
  await button(page, 'Apply').click()
  await expect(page.getByRole('dialog', { name: 'Filter' })).toBeHidden()
}
