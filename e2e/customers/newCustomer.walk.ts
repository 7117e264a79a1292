import type { Page } from '@playwright/test'
import { customersOf, employeeByEmail } from '../../service/company'
import { customerRequestsOf } from '../../service/features/customers/newCustomerRequests'
import { addressOf, type TestService } from '../../service/testing/testService'
import { pick, selectField } from '../steps/choices'
import {
  DOMESTIC,
  IBEX,
  LATER_TABS,
  LEAVING,
  attach,
  attachLargePhotos,
  attachRequired,
  enter,
  expectTab,
  fillForm,
  next,
  openLists,
  openNewForm,
  openRequest,
  photo,
  save,
  searchFor,
  type Flow,
} from '../steps/newCustomerSteps'
import { signInAgain } from '../steps/signInSteps'
import {
  PHONE,
  TABLET,
  answerBox,
  button,
  expect,
  expectNote,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  test,
  field,
} from '../steps/tova'

const customerOf = ({ company }: TestService, { seller }: Flow) =>
  customersOf(company, employeeByEmail(company, addressOf(seller))!)[0]!

for (const [flow, size] of [
  [DOMESTIC, PHONE],
  [IBEX, TABLET],
] as const) {
  test(`${flow.title}: from the duplicate check to the picker`, async ({ page, phoneOf, service }) => {
    test.slow()
    const known = customerOf(service, flow)
    await page.setViewportSize(size)
    await signIn(page, flow.seller)
    await openLists(page, flow)
    await expectAccessible(page)

    await searchFor(page, ' Kale Agro ', known.pan)
    await expect(page.getByRole('dialog', { name: 'Matching Customers' })).toContainText(known.name)
    await expectAccessible(page)
    await button(page, 'OK').click()
    await expect(button(page, 'Continue')).toBeDisabled()
    await page.getByRole('checkbox').click()
    await expectAccessible(page)
    await button(page, 'Continue').click()

    await expectTab(page, 'Firm')
    await expect(field(page, 'Firm Name')).toHaveValue('Kale Agro')
    await fillForm(page, flow, () => expectAccessible(page))
    await attachRequired(page)
    await expectAccessible(page)
    const first = await save(page, flow)

    // The copy brings the entries along, but not the papers.
    await openRequest(page, first)
    await expect(page.getByText('Raised although the duplicate check found')).toBeVisible()
    await expect(button(page, 'Approve')).toBeHidden()
    await expectAccessible(page)
    await button(page, 'Copy').click()
    await enter(page, { 'Firm Name': 'Kale Seeds' })
    await next(page, ...LATER_TABS)
    await expect(page.getByText('The documents were not copied')).toBeVisible()
    await button(page, 'Save').click()
    await answerBox(page, 'Please attach the PAN Card.')
    await attachRequired(page)
    const second = await save(page, flow)
    expect(second).not.toBe(first)

    await openRequest(page, first)
    await button(page, 'Update').click()
    await enter(page, { 'Firm Name': 'Kale Agro Centre' })
    await next(page, ...LATER_TABS)
    await attach(page, 'Licence')
    expect(await save(page, flow)).toBe(first)
    // No step of a finished request lies behind the list.
    await button(page, 'Back').click()
    await expectScreen(page, 'All Functions')

    for (const account of flow.approvers) {
      const approver = await phoneOf(account)
      await openLists(approver, flow)
      if (account.startsWith('rsm')) await rejectRequest(approver, second)
      await openRequest(approver, first)
      if (account.startsWith('cvt')) await readAndSetLimit(approver)
      await button(approver, 'Approve').click()
      await expectNote(approver, `${first} approved`)
      await expectScreen(approver, flow.title)
      await approver.close()
    }

    await openLists(page, flow)
    await openRequest(page, second)
    await expect(page.getByText('No licence for seeds')).toBeVisible()
    await expect(button(page, 'Update')).toBeHidden()
    await openMenu(page, 'Customer Portfolio')
    await page.getByRole('searchbox').fill('Kale Agro Centre')
    await expect(page.getByRole('button', { name: /Kale Agro Centre/ })).toBeVisible()
  })
}

async function rejectRequest(page: Page, code: string) {
  await openRequest(page, code)
  await button(page, 'Reject').click()
  const send = page.getByRole('dialog').getByRole('button', { name: 'Reject' })
  await send.click()
  await answerBox(page, 'Enter the reason')
  await field(page, 'Reason').fill('No licence for seeds')
  await send.click()
  await expectNote(page, `${code} rejected`)
  await expect(page.getByRole('searchbox')).toBeVisible()
}

async function readAndSetLimit(page: Page) {
  await expect(button(page, 'Licence')).toBeVisible()
  await button(page, 'PAN Card').click()
  await expect(page.getByRole('img', { name: 'PAN Card' })).toHaveJSProperty('naturalWidth', 420)
  await button(page, 'Close').click()

  await button(page, 'Approve').click()
  await answerBox(page, 'Exposure Credit Limit is not Valid.')
  await expect(field(page, 'Exposure Credit Limit (₹)')).toBeFocused()
  await field(page, 'Exposure Credit Limit (₹)').fill('7500000')
  await expect(page.getByText('₹75,00,000.00')).toBeVisible()
  await enter(page, { 'Exposure Credit Limit (₹)': '750000' })
  await expectAccessible(page)
}

test('twelve large photos outlast a bad file and a slip of the thumb', async ({ page, service }) => {
  test.slow()
  const requests = customerRequestsOf(service.company)
  await openNewForm(page)
  await fillForm(page, DOMESTIC)

  const photos = await attachLargePhotos(page)

  await field(page, 'PAN Card').setInputFiles({ ...photo('gone.png'), buffer: Buffer.alloc(0) })
  await answerBox(page, 'gone.png could not be read.')

  for (const leave of [
    () => button(page, 'Back').click(),
    () => button(page, 'Home').click(),
    () => page.goBack(),
  ]) {
    await leave()
    await answerBox(page, LEAVING, 'Stay')
    await expect(page).toHaveURL(/RequestForm/)
  }

  const { documents, entries } = requests.get(await save(page, DOMESTIC))!
  expect(entries.bank?.ACNO).toBe('001234567890')
  expect(
    Object.values(documents).map((sent, index) => sent === photos[index]!.buffer.toString('base64')),
  ).toEqual(Array(12).fill(true))
})

test('a request whose answer is lost is saved again from the same form, and stays one', async ({
  page,
  service,
}) => {
  const requests = customerRequestsOf(service.company)
  const before = requests.size
  await openNewForm(page)
  await fillForm(page, DOMESTIC)
  await attachRequired(page)

  // The request arrives, and its answer doesn't.
  await page.evaluate(() => {
    const send = fetch
    window.fetch = async (address, init) => {
      const response = await send(address, init)
      if (!String(address).endsWith('CreateNewCustomer')) return response
      window.fetch = send
      throw new TypeError('Failed to fetch')
    }
  })
  await button(page, 'Save').click()
  await answerBox(page, 'may have arrived')

  service.accounts.closeAllSessions()
  await button(page, 'Save').click()
  await expect(page.getByText("This customer request isn't saved.")).toBeVisible()
  await signInAgain(page)
  await save(page, DOMESTIC)
  expect(requests.size).toBe(before + 1)
})

test('the form puts nonsense right, and leads to what is missing', async ({ page }) => {
  await openNewForm(page)
  await button(page, 'Next').click()
  await answerBox(page, 'Please enter Mobile No.')
  await expect(field(page, 'Mobile No.')).toBeFocused()
  await expect(field(page, 'Mobile No.')).toHaveAttribute('inputmode', 'tel')
  await enter(page, { 'Mobile No.': '0982201234' })
  await answerBox(page, 'Enter valid Number')
  await expect(field(page, 'Mobile No.')).toHaveValue('')
  await enter(page, { 'Mobile No.': '98220 1234' })
  await button(page, 'Next').click()
  await answerBox(page, 'Please enter a valid Mobile No.')
  await expect(field(page, 'Mobile No.')).toBeFocused()
  await page.keyboard.type('5')
  await expect(field(page, 'Mobile No.')).toHaveValue('9822012345')

  await fillForm(page, DOMESTIC)
  for (let steps = 0; steps < 3; steps++) await button(page, 'Previous').click()
  await expect(page.getByRole('tab', { name: 'Functions' })).toBeDisabled()
  await enter(page, { 'Projected Annual Sales (₹)': '2499999' })
  await pick(page, 'Customer Type', 'Super Distributor')
  await answerBox(
    page,
    'To select Super Distributor, Projected Annual Sales must be greater or equal to 25L.',
  )
  await expect(selectField(page, 'Customer Type')).toHaveText('')

  await button(page, 'Previous').click()
  await field(page, 'DD Date').fill('2999-01-01')
  await answerBox(page, 'DD date cannot be greater than todays date')
  await expect(field(page, 'DD Date')).toHaveValue('')

  await button(page, 'Back').click()
  await answerBox(page, LEAVING, 'Leave')
  await expectScreen(page, 'Duplicate Check')
  await expect(field(page, 'Firm Name')).toHaveValue('')

  // A state is asked for only with a GSTIN.
  await enter(page, { 'Firm Name': 'Kale Agro' })
  await button(page, 'Search').click()
  await answerBox(page, 'Please Select State')
  await expect(page.getByText('Please Select State')).toBeVisible()
  await pick(page, 'GSTIN Applicable', 'No')
  await expect(page.getByText('Please Select State')).toBeHidden()
})

test('a rule that a later tab has broken opens its own tab at saving', async ({ page }) => {
  await signIn(page, 'ti')
  await openLists(page, DOMESTIC)
  await page.getByRole('button', { name: /Pending with RSM/ }).click()
  await button(page, 'Update').click()
  await next(page, ...LATER_TABS.slice(0, -1))
  // A proprietor has no partners, so they are gone when the firm turns out to be a company.
  await enter(page, { 'Firm PAN': 'ZZZPK1234A', GSTIN: 'NA' })
  await enter(page, { 'Firm PAN': 'ZZZCK1234A' })
  await next(page, 'Documents')
  await button(page, 'Save').click()
  await answerBox(page, 'Please enter Partner 2 First Name.')
  await expectTab(page, 'Firm')
  await expect(field(page, 'Partner 2 First Name')).toBeFocused()
  await expect(field(page, 'Partner 2 First Name')).toBeInViewport()

  await button(page, 'Back').click()
  await answerBox(page, LEAVING, 'Leave')
  await expectScreen(page, /^Request NC/)

  // A form without its request is never shown.
  await button(page, 'Update').click()
  await expectTab(page, 'Firm')
  await page.reload()
  await expectScreen(page, /^Request NC/)
})

test('an update tells what it has corrected, and a double press on Next saves nothing', async ({ page }) => {
  await signIn(page, IBEX.seller)
  await openLists(page, IBEX)
  await page.getByRole('button', { name: /Pending with ZM/ }).click()
  await button(page, 'Update').click()
  await next(page, ...LATER_TABS.slice(0, 3))
  await enter(page, { 'Credit Limit (₹)': '5 lakh' })
  await expect(page.getByText('5 lakh changed to 5')).toBeVisible()

  await next(page, 'Functions', 'Excise')
  await button(page, 'Next').dblclick({ delay: 40 })
  await expectTab(page, 'Documents')
  await button(page, 'Previous').click()
  await expectTab(page, 'Excise')
})

test('a late document opens nothing, and a lost decision says so', async ({ page }) => {
  await signIn(page, 'rsm')
  await openLists(page, DOMESTIC)
  const pending = page.getByRole('button', { name: /Waits for you/ })
  await pending.click()

  const asked = new Promise<() => Promise<void>>((resolve) => {
    void page.route('**/GetCustomerDocument', (route) => resolve(() => route.continue()))
  })
  await button(page, 'PAN Card').click()
  const answer = await asked
  await page.goBack()
  await expectScreen(page, DOMESTIC.title)
  await answer()
  await pending.click()
  await expect(page.getByRole('dialog')).toBeHidden()

  await page.route('**/SubmitApprovalForm', (route) => route.abort())
  await button(page, 'Approve').click()
  await answerBox(page, 'may have arrived')
  await expectScreen(page, /^Request NC/)
})
