/*
 * Fills in the forms for a village and for a farmer and sends them off. Both forms end in
 * fillCropRow, which works only inside the group whose name is exactly the row's caption, because
 * the labels of its fields recur in other rows. The filling steps leave the Submit button alone;
 * submitFor presses it and expects the given answer, so it comes last.
 */
import type { Page } from '@playwright/test'
import { pick, selectField } from './choices'
import { answerBox, button, expectScreen } from './tova'

/** From the launch screen. */
export async function openMarketing(page: Page, caption: string, title = caption) {
  await button(page, caption).click()
  await expectScreen(page, title)
}

/** `row` is its caption: "Kharif Crop 1". */
export async function fillCropRow(page: Page, row: string, crop: string, acres: string) {
  const card = page.getByRole('group', { name: row, exact: true })
  await pick(page, selectField(card, 'Crop'), crop)
  await card.getByLabel('Area in Acres').fill(acres)
}

export async function fillVillage(page: Page, name: string, territory: string) {
  // By default a label matches by substring, so `exact` keeps out longer labels that contain this
  // one.
  await page.getByLabel('Village Name', { exact: true }).fill(name)
  await pick(page, 'Territory', territory)
  await fillCropRow(page, 'Kharif Crop 1', 'Cotton', '120')
}

export async function fillFarmer(page: Page, name: string, territory: string, village: string) {
  await page.getByLabel('Farmer Name').fill(name)
  // The same name goes into both fields, which makes the farmer the head of his own family.
  await page.getByLabel('Head of the Family').fill(name)
  await pick(page, 'Category', 'Leader')
  await page.getByLabel('Mobile 1').fill('9876501234')
  await pick(page, 'Territory', territory)
  await pick(page, 'Village', village)
  await fillCropRow(page, 'Rabi Crop 1', 'Wheat', '4.5')
}

export async function submitFor(page: Page, answer: string) {
  await button(page, 'Submit').click()
  await answerBox(page, answer)
}
