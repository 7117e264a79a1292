import type { Page } from '@playwright/test'
import writeExcelFile from 'write-excel-file/node'
import { employeeByEmail } from '../../service/company'
import type { TestService } from '../../service/testing/testService'
import { button, expect, expectScreen, field } from './tova'

/** The target of ti@ that holds for every crop, and for the whole year. */
export function everyCropTarget({ company }: TestService) {
  const { territories } = employeeByEmail(company, 'ti@tova.example')!
  return company.padTargets.find(({ territory, crop }) => territories.has(territory.id) && !crop)!
}

export async function openPad(page: Page) {
  await button(page, 'PAD Tracking').click()
  await expectScreen(page, 'PAD Tracking')
}

export const pressOnInitiative = (page: Page, initiative: string, name: 'New Record' | 'History') =>
  page.getByRole('group', { name: initiative }).getByRole('button', { name }).click()

export const farmerDialog = (page: Page) => page.getByRole('dialog', { name: 'Farmer Information' })

export async function openFarmers(page: Page) {
  await page.getByRole('button', { name: 'Farmer Information' }).click()
  await expect(farmerDialog(page)).toBeVisible()
}

export async function pressInFarmers(page: Page, name: 'Save' | 'Close') {
  await farmerDialog(page).getByRole('button', { name, exact: true }).click()
}

export type FarmerCells = [name: string, mobile: string | number, acres: string | number]

export async function typeFarmer(page: Page, number: number, cells: FarmerCells) {
  for (const [place, label] of ['Farmer Name', 'Mobile No', 'Acres'].entries())
    await field(page, `${label} ${number}`).fill(String(cells[place]))
}

export async function uploadSheet(page: Page, headers: string[], farmers: FarmerCells[]) {
  const buffer = await writeExcelFile([headers, ...farmers]).toBuffer()
  await field(page, 'Excel sheet').setInputFiles({ name: 'Farmers.xlsx', mimeType: '', buffer })
}
