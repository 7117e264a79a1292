import type { Locator, Page } from '@playwright/test'
import { samplePicture } from '../../service/company/samplePicture'
import { pick, selectField } from './choices'
import { button, expect, expectScreen, openMenu, signIn, card, field } from './tova'

export const LEAVING = 'Are you sure want to leave this Page?  your all data will be lost..'

export const expectTab = (page: Page, name: string) =>
  expect(page.getByRole('tab', { selected: true })).toHaveText(name)

/** Types into each field and leaves it, which is when a field is checked. */
export async function enter(within: Page | Locator, entries: Record<string, string>) {
  for (const [label, text] of Object.entries(entries)) {
    await field(within, label).fill(text)
    await field(within, label).blur()
  }
}

export async function next(page: Page, ...tabs: string[]) {
  for (const tab of tabs) {
    await button(page, 'Next').click()
    await expectTab(page, tab)
  }
}

export const LATER_TABS = ['Proprietor', 'Bank', 'Credit Limit', 'Functions', 'Excise', 'Documents']

/** A picture of that many bytes: what follows the end of a PNG is not drawn. */
export function photo(name: string, bytes = 0) {
  const picture = Buffer.from(samplePicture(), 'base64')
  const filling = Buffer.alloc(Math.max(0, bytes - picture.length), `\xfb\xff${name}`, 'latin1')
  return { name, mimeType: 'image/png', buffer: Buffer.concat([picture, filling]) }
}

export async function attach(page: Page, label: string, file = photo(`${label}.png`)) {
  await field(page, label).setInputFiles(file)
  await expect(page.getByText(file.name)).toBeVisible()
}

export async function attachRequired(page: Page) {
  await attach(page, 'PAN Card')
  await attach(page, 'GST Certificate')
}

/** Fills all twelve slots, and gives the photos in their order. */
export async function attachLargePhotos(page: Page) {
  const inputs = await page.locator('input[type=file]').all()
  const photos = inputs.map((_, index) => photo(`photo-${index}.png`, 3 * 1024 * 1024))
  expect(photos).toHaveLength(12)
  for (const [index, input] of inputs.entries())
    await attach(page, (await input.getAttribute('aria-label'))!, photos[index])
  return photos
}

export interface Flow {
  seller: string
  group: string
  title: string
  lob: string
  /** Absent where it follows from the PAN. */
  typeOfFirm?: string
  approvers: string[]
}

export const DOMESTIC: Flow = {
  seller: 'ti',
  group: 'Workflows',
  title: 'New Customer',
  lob: 'Crop Protection',
  approvers: ['rsm', 'zm', 'cvt'],
}

export const IBEX: Flow = {
  seller: 'ti_ibex',
  group: 'IB/EX Workflows',
  title: 'New Customer IB/EX',
  lob: 'Exports',
  typeOfFirm: 'Partnership',
  approvers: ['rsm_ibex', 'zm_ibex', 'cvt_rs'],
}

export async function openLists(page: Page, flow: Flow) {
  await openMenu(page, flow.group, 'New Customer')
  await expectScreen(page, flow.title)
}

export async function openRequest(page: Page, code: string) {
  await page.getByRole('searchbox').fill(code)
  await page.getByRole('button', { name: new RegExp(code) }).click()
  await expectScreen(page, `Request ${code}`)
  await expect(page.getByRole('list', { name: 'Approvals' })).toBeVisible()
}

export async function searchFor(page: Page, name: string, pan: string) {
  await button(page, 'New Request').click()
  await expect(field(page, 'Firm Name')).toBeFocused()
  await enter(page, { 'Firm Name': name, City: 'Sinnar', 'PIN Code': '422 103', PAN: pan })
  await pick(page, 'State', 'Maharashtra (27)')
  await enter(page, { GSTIN: `27${pan}1Z5` })
  await button(page, 'Search').click()
}

export async function openNewForm(page: Page) {
  await signIn(page, 'ti')
  await openLists(page, DOMESTIC)
  await searchFor(page, 'Kale Agro', 'ZZZFK1234A')
  await expectTab(page, 'Firm')
}

/** From the first tab of a firm with partners to the documents. `onTab` runs on each once it is filled in. */
export async function fillForm(page: Page, flow: Flow, onTab = async () => {}) {
  async function leaveFor(tab: string) {
    await onTab()
    await next(page, tab)
  }
  await expectTab(page, 'Firm')
  if (flow.typeOfFirm) await pick(page, 'Type of Firm', flow.typeOfFirm)
  await enter(page, { 'Mobile No.': '9822012345', 'Address Line 1': '14 Market Yard', District: 'Nashik' })
  await enter(page, { 'Partner 1 First Name': 'Anil', 'Partner 2 First Name': 'Meera' })
  await leaveFor('Proprietor')

  await enter(page, { 'First Name': 'Anil', 'Last Name': 'Kale', 'Mobile No.': '9822054321' })
  await enter(card(page, 'Current Address'), { 'Address Line 1': '3 Temple Road', City: 'Sinnar' })
  await page.getByRole('checkbox', { name: 'Same as current address' }).click()
  await expect(field(card(page, 'Permanent Address'), 'City')).toHaveValue('Sinnar')
  await enter(card(page, 'Permanent Address'), { City: 'Niphad' })
  await enter(card(page, 'Current Address'), { Taluka: 'Sinnar' })
  await expect(field(card(page, 'Permanent Address'), 'City')).toHaveValue('Niphad')
  await leaveFor('Bank')

  await enter(page, { 'Account No.': '0012 3456 7890', 'Name of Bank': 'Sinnar Farmers Bank' })
  await leaveFor('Credit Limit')

  await enter(page, { 'Projected Annual Sales (₹)': '3000000', 'Credit Limit (₹)': '500000' })
  await pick(page, 'Customer Type', 'Distributor')
  await leaveFor('Functions')

  await expect(selectField(page, 'Territory')).not.toHaveText('')
  await pick(page, 'Line of Business', flow.lob)
  await leaveFor('Excise')
  await leaveFor('Documents')
}

/** Gives the request's code. */
export async function save(page: Page, flow: Flow) {
  await button(page, 'Save').click()
  const note = page.getByRole('status').filter({ hasText: /NC\d+ has been/ })
  const [code] = /NC\d+/.exec(await note.innerText({ timeout: 240_000 }))!
  await expectScreen(page, flow.title)
  await expect(page.getByRole('searchbox')).toBeVisible()
  return code
}
