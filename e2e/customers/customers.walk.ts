/*
 * Walks through the customer screens on a real page: search and portfolio, statements, GSTIN
 * upkeep, the picker's filter and quick changes between customers. Expected figures and names are
 * taken from the same service data that the page is served from, and some tests look into the
 * service's maps afterwards to see what was stored. Single answers are replaced or held back by
 * routes to bring about refusals, unreadable documents and late replies. The steps within a test
 * build on each other, so their order matters.
 */
import type { Page } from '@playwright/test'
import { gstinFor, ledgerOf, standingOf } from '../../service/company'
import { gstinFilesOf } from '../../service/features/customers/customerRecords'
import { applyFilter } from '../steps/choices'
import {
  customerRows,
  customersOfAccount,
  openPortfolio,
  pictureFile,
  pressCustomer,
} from '../steps/customerSteps'
import {
  PHONE,
  tab,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  test,
} from '../steps/tova'

const gstinNumber = (page: Page) => page.getByLabel('GSTIN Number')
/**
 * Labels match as substrings by default, so without exact this could also take in controls such as
 * Remove GSTIN Document.
 */
const gstinDocument = (page: Page) => page.getByLabel('GSTIN Document', { exact: true })
const submitDialog = (page: Page) => page.getByRole('dialog').getByRole('button', { name: 'Submit' }).click()

/**
 * Checks accessibility while the dialog is still open, then waits until it is gone, so that the
 * next step can't find its controls by mistake.
 */
async function closeDialog(page: Page, name: string | RegExp) {
  const dialog = page.getByRole('dialog', { name })
  await expect(dialog).toBeVisible()
  await expectAccessible(page)
  await dialog.getByRole('button', { name: 'Close' }).click()
  await expect(dialog).toBeHidden()
}

for (const [device, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test(`a customer is found and looked at from all sides on a ${device}`, async ({ page, service }) => {
    // A block that forbids new orders is needed further down, where New Order must be hidden and
    // Block Reason must show the reason.
    const customer = customersOfAccount(service, 'ti').find(({ block }) => block && !block.allowsNewOrders)!
    // The markup has to appear as plain text: had the browser built an element from it, the text
    // checks on this name would fail. It is set before signing in, so that the page receives it
    // with the customer.
    customer.name = '<img src=x onerror=alert(1)> & Sons'
    const { outstanding, overdue } = standingOf(service.company, customer)
    const invoice = ledgerOf(service.company, customer).invoices.at(-1)!
    await page.setViewportSize(viewport)
    await signIn(page, 'ti')

    await button(page, 'Overdue by Customer').click()
    const search = page.getByRole('searchbox')
    await search.fill('Nobody')
    await button(page, 'Clear text').click()
    await expect(search).toHaveValue('')
    // Typed at the keyboard without a click, so this only lands in the field if clearing has left
    // the focus there.
    await page.keyboard.type('Nobody')
    await search.blur()
    // Coming back by a click must make the old text give way. Otherwise the field would read
    // something like NobodyONERROR and no row would be left. The capitals also prove that the
    // search ignores case, as the name has onerror.
    await search.click()
    await page.keyboard.type('ONERROR')
    await expect(customerRows(page)).toHaveCount(1)
    await expect(customerRows(page)).toContainText(customer.name)
    // Indian grouping puts a comma after the last three digits and then after every two, so
    // 1234567 reads 12,34,567.
    await expect(customerRows(page)).toContainText(overdue.toLocaleString('en-IN'))
    await expectAccessible(page)

    await openPortfolio(page, customer)
    await expect(page.locator('#osodChart svg')).toContainText(`OS (${outstanding.toLocaleString('en-IN')})`)
    await expect(page.getByRole('link', { name: 'Call' })).toHaveAttribute('href', `tel:${customer.mobile}`)
    await expect(button(page, 'New Order')).toBeHidden()
    await expectAccessible(page)
    await button(page, 'Block Reason').click()
    await answerBox(page, customer.block!.reason)
    await button(page, 'Map').click()
    // The name's opening bracket has to arrive encoded, as %3C, for the map link to carry it
    // whole.
    await expect(page.getByRole('link', { name: 'Open in Map App' })).toHaveAttribute(
      'href',
      /^geo:0,0\?q=%3Cimg/,
    )
    await closeDialog(page, 'Location')

    await tab(page, 'Overdue').click()
    await expect(page.getByRole('row', { name: 'Total' })).toContainText(overdue.toLocaleString('en-IN'))
    await expectAccessible(page)
    await tab(page, 'Invoices').click()
    await button(page, invoice.number).click()
    await expect(page.getByRole('dialog')).toContainText(invoice.lines[0]!.material.name)
    await closeDialog(page, `Invoice Number : ${invoice.number}`)

    await tab(page, 'Statements').click()
    await button(page, 'Request Statement').click()
    /** What the browser writes by itself beneath the page's own text. */
    const beneath = () => page.getByLabel('To Date').screenshot({ style: 'input::before { opacity: 0 }' })
    // The two dates pull each other along so that the range can't run backwards. From Date follows
    // To Date to 2020-02-29 here; in the loop, From Date 2020-12-31 lies after that, so To Date
    // must move up to it, and then again to 2021-03-01.
    await page.getByLabel('To Date').fill('2020-02-29')
    await expect(page.getByLabel('From Date')).toHaveValue('2020-02-29')
    const pictures: Buffer[] = []
    for (const day of ['2020-12-31', '2021-03-01']) {
      await page.getByLabel('From Date').fill(day)
      await expect(page.getByLabel('To Date')).toHaveValue(day)
      pictures.push(await beneath())
    }
    // The two dates differ in day, month and year. With the page's own text made transparent,
    // equal pictures mean that the browser's own date text doesn't show through.
    expect(pictures[0]!.equals(pictures[1]!)).toBe(true)
    await expectAccessible(page)
    const refusal = { json: { Code: 300, Data: 'Not now' } }
    // The route answers once. The first submission is refused and leaves the dialog open, and the
    // second one, with the same dates, goes through to the service.
    await page.context().route('**/SubmitCustomerStatement', (route) => route.fulfill(refusal), { times: 1 })
    await submitDialog(page)
    for (const text of ['Not now', 'Problem in Submiting']) await answerBox(page, text)
    await submitDialog(page)
    await answerBox(page, 'Request Submitted')
    // Both ends are the last date of the loop, 2021-03-01, written day first.
    await expect(page.getByRole('row').last()).toContainText(
      /01-03-2021 to 01-03-2021.*Request processing in SAP/,
    )

    await openMenu(page, 'GSTIN Verification')
    // Anchored at the start, since the plain word would also match the Unverified tab: names are
    // compared as substrings, without regard to case.
    await tab(page, /^Verified/).click()
    await expect(customerRows(page).first()).toBeVisible()
    await expectAccessible(page)
    await customerRows(page).first().getByRole('button').click()
    await button(page, 'View GSTIN Document').click()
    const picture = button(page, 'gst-certificate.png')
    await expect(picture).toBeEnabled()
    // This also waits until the dialog has grown to its size.
    await expectAccessible(page)
    const placeOf = async () => (await picture.boundingBox())!
    const whole = await placeOf()
    // Presses 4 pixels inside the lower right corner. An enlargement that kept the upper left in
    // view would push this corner off the screen, which the checks below would notice.
    await picture.click({ position: { x: whole.width - 4, y: whole.height - 4 } })
    const enlarged = await placeOf()
    expect(enlarged.width).toBeGreaterThan(1.5 * whole.width)
    // The pressed corner is in sight.
    expect(enlarged.x + enlarged.width).toBeLessThanOrEqual(viewport.width)
    expect(enlarged.y + enlarged.height).toBeLessThan(viewport.height)
    // The keyboard toggles as the press does: once back to exactly the former place and size, once
    // more to enlarged, so that the rotation starts from the enlarged picture and must still fit
    // the width.
    await picture.press('Enter')
    expect(await placeOf()).toEqual(whole)
    await picture.press('Enter')
    await button(page, 'Rotate').click()
    await expect(page.locator('#ImageDisplyId')).toHaveCSS('rotate', '90deg')
    expect((await placeOf()).width).toBeLessThanOrEqual(viewport.width)
    // The picture lies over the details, so it has to be closed first.
    await closeDialog(page, 'gst-certificate.png')
    await closeDialog(page, 'GSTIN Details')
  })
}

test('a GSTIN is added, corrected and deleted', async ({ page, service }) => {
  // Both start without a GSTIN. The first goes through adding, correcting and deleting; the second
  // shows that nothing picked for the first turns up in its dialog.
  const [customer, other] = customersOfAccount(service, 'ti').filter(({ gstin }) => !gstin)
  const { gstCode } = customer!.territory.state
  // Formally right for the customer's state: a code of 27 gives 27ABCDE1234F1Z5. It gets past the
  // form's checks and is corrected later on.
  const mistyped = `${gstCode}ABCDE1234F1Z5`
  const { documents, submittedOn } = gstinFilesOf(service.company)
  await signIn(page, 'ti')
  await openPortfolio(page, customer!)

  await button(page, 'GSTIN').click()
  // Each entry gets past the check that stopped the one before: 14 characters are too few, then Y
  // stands where Z belongs, then 99 isn't the state's code, and at last only the document is
  // missing.
  for (const [gstNo, message] of [
    ['99ABCDE1234F1Y', 'Please enter valid GSTIN number!'],
    ['99ABCDE1234F1Y5', 'Second last digit should be Z only.'],
    ['99ABCDE1234F1Z5', 'First two digit should be match with state code.'],
    [mistyped, 'Please upload GSTIN document!'],
  ] as const) {
    await gstinNumber(page).fill(gstNo)
    await submitDialog(page)
    await answerBox(page, message)
  }
  await gstinDocument(page).setInputFiles(pictureFile('certificate.png'))
  await expect(page.getByText('certificate.png')).toBeVisible()
  await submitDialog(page)
  await answerBox(page, 'GSTIN saved.')
  await expect(page.getByText(`${mistyped} (unverified)`)).toBeVisible()

  // What is picked and given up reaches neither the next customer nor the service.
  await openMenu(page, 'GSTIN Verification')
  await tab(page, 'Unverified').click()
  // Has the name and type of a picture but not its content, so it can be refused only once it is
  // read. The same bytes then serve as a stored document that can't be shown.
  const broken = { name: 'broken.png', mimeType: 'image/png', buffer: Buffer.from('no picture') }
  const storedBroken = {
    Code: 200,
    Data: { Extension: 'certificate.png', GSTIN: broken.buffer.toString('base64') },
  }
  // Set up before the customer is opened and used up by one request, so later reads get the
  // service's own answer.
  await page.route('**/GetCustomerGSTImage', (route) => route.fulfill({ json: storedBroken }), { times: 1 })
  await pressCustomer(page, customer!)
  await gstinDocument(page).setInputFiles(broken)
  await answerBox(page, 'broken.png could not be read')
  await button(page, 'View GSTIN Document').click()
  // Even a document that can't be displayed must still be downloadable, under its stored name. The
  // wait starts before the click so that the event isn't missed.
  const download = page.waitForEvent('download')
  await button(page, 'Download').click()
  expect((await download).suggestedFilename()).toBe('certificate.png')
  await closeDialog(page, 'certificate.png')
  await gstinDocument(page).setInputFiles(pictureFile('given-up.png'))
  await expect(page.getByText('given-up.png')).toBeVisible()
  await button(page, 'Close').click()
  // Closing with an unsent file asks first, and Leave discards it. The next customer's dialog must
  // then show the empty file field.
  await answerBox(page, "This GSTIN isn't submitted.", 'Leave')
  await tab(page, 'No GSTIN').click()
  await pressCustomer(page, other!)
  await expect(page.getByText('Choose a file')).toBeVisible()
  await closeDialog(page, 'GSTIN Details')

  await tab(page, 'Unverified').click()
  await pressCustomer(page, customer!)
  // Builds the new number from the state's code and the customer's own PAN, in place of the
  // made-up one.
  await gstinNumber(page).fill(gstinFor(gstCode, customer!.pan))
  // No new document is picked, so the submission depends on the stored one. Without it the first
  // attempt must stop with a message; the second finds the route used up and succeeds.
  const withoutDocument = { Code: 200, Data: { gstNo: mistyped, Extension: 'certificate.png', GSTIN: null } }
  await page.route('**/GetCustomerGSTImage', (route) => route.fulfill({ json: withoutDocument }), {
    times: 1,
  })
  await submitDialog(page)
  await answerBox(page, 'The stored GSTIN document could not be read.')
  await submitDialog(page)
  await answerBox(page, 'GSTIN saved.')
  await expect(page.getByText('No customers found')).toBeVisible()
  // The correction keeps the document uploaded first: its name is still certificate.png, not
  // given-up.png.
  expect(documents.get(customer!.code)).toEqual({
    Extension: 'certificate.png',
    GSTIN: pictureFile('').buffer.toString('base64'),
  })

  await tab(page, /^Verified/).click()
  await page.getByRole('searchbox').fill(customer!.code)
  await page.getByRole('checkbox', { name: customer!.name }).check()
  await button(page, 'Submit (1)').click()
  await answerBox(page, 'were submitted')
  await expect(button(page, 'Submit')).toBeVisible()
  // Comparing the whole list of keys also proves that no other customer was submitted along with
  // this one.
  expect([...submittedOn.keys()]).toEqual([customer!.code])

  await page.getByRole('checkbox', { name: customer!.name }).check()
  // The tick must outlive the change of search. The first box of the full list has to be another
  // customer's: ticking one already ticked changes nothing, and the count would stay at 1.
  await page.getByRole('searchbox').clear()
  await page.getByRole('checkbox').first().check()
  await expect(button(page, 'Submit (2)')).toBeVisible()
  await page.getByRole('searchbox').fill(customer!.code)
  await pressCustomer(page, customer!)
  // A submission with both the number and the document emptied counts as a deletion.
  await gstinNumber(page).clear()
  await button(page, 'Remove GSTIN Document').click()
  // The failed attempt must leave the emptied form as it was, since the same submission is simply
  // repeated once the connection is back.
  await page.context().setOffline(true)
  await submitDialog(page)
  await answerBox(page, 'This Module requires internet. Please connect to the internet.')
  await page.context().setOffline(false)
  await submitDialog(page)
  await answerBox(page, 'GSTIN deleted.')
  await expect(page.getByText('No customers found')).toBeVisible()
  // The other one stays ticked, until the next visit.
  await expect(button(page, 'Submit (1)')).toBeVisible()
  await tab(page, 'No GSTIN').click()
  await page.getByRole('searchbox').fill(customer!.code)
  await expect(customerRows(page)).toContainText(customer!.name)

  await button(page, 'Home').click()
  await expectScreen(page, 'Dashboard')
  // Going back in the history restores the ticks, while entering from the menu starts a new visit
  // without them.
  await page.goBack()
  await tab(page, /^Verified/).click()
  await expect(button(page, 'Submit (1)')).toBeVisible()
  await openMenu(page, 'GSTIN Verification')
  await expect(button(page, 'Submit')).toBeVisible()
})

test('the filter narrows the picker until the next entry', async ({ page, service }) => {
  const customers = customersOfAccount(service, 'rsm')
  // Takes the territory from an existing customer, so the filter is sure to leave at least one to
  // press. Territories are compared as objects, not by title.
  const { territory } = customers.at(-1)!
  const inTerritory = customers.filter((customer) => customer.territory === territory)
  await signIn(page, 'rsm')
  await openMenu(page, 'Customer Portfolio')
  await applyFilter(page, { Territory: territory.title })
  // Without exact, a count of 2 customers would also be found within 12 customers.
  await expect(page.getByText(`${inTerritory.length} customers`, { exact: true })).toBeVisible()

  await pressCustomer(page, inTerritory[0]!)
  await expectScreen(page, 'Portfolio')
  await button(page, 'Back').click()
  // Returning from a portfolio counts as a new entry, so the full number is back.
  await expect(page.getByText(`${customers.length} customers`, { exact: true })).toBeVisible()
})

test("one customer's figures never stand under another's name", async ({ page, service }) => {
  const [first, second] = customersOfAccount(service, 'ti')
  const foreign = [...service.company.customers.values()].at(-1)!
  // Changes only the hash, so the page isn't reloaded and has to remove the former customer's
  // figures itself.
  const open = (code: string) => page.evaluate((id) => void (location.hash = `#/Portfolio/${id}`), code)
  await signIn(page, 'ti')
  await openPortfolio(page, first!)

  await open(foreign.code)
  await answerBox(page, 'You are not allowed to do this.')
  await expect(page.getByText('The portfolio could not be read')).toBeVisible()
  // The refused customer's screen must not keep the name that stood there before.
  await expect(page.getByText(first!.name)).toHaveCount(0)

  let release = () => {}
  // The executor runs at once, so release already resolves this promise when the route below is
  // set up.
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.context().route('**/Customer/GetCustomer', async (route) => {
    // Holds back only requests that carry the first customer's code; the second customer's go
    // straight on and overtake them.
    if (route.request().postData()?.includes(first!.code)) await released
    await route.continue()
  })
  const slowRequest = page.waitForRequest('**/Customer/GetCustomer')
  await open(first!.code)
  // The first request must be under way before the second customer is opened, or there would be no
  // late answer to test.
  await slowRequest
  await open(second!.code)
  await expect(page.getByRole('heading', { level: 2, name: second!.name })).toBeVisible()
  // Let go only when the second customer is on show, so the first one's answer arrives last. The
  // heading is checked again afterwards, as that answer must not replace it.
  release()
  await expect(page.getByRole('progressbar', { name: 'Please wait' })).toBeHidden()
  await expect(page.getByRole('heading', { level: 2, name: second!.name })).toBeVisible()
})
