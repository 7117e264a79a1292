/*
 * Drives the sales return and IPT screens in a browser, from the choice of invoices through the
 * answer from SAP and the batch entries to the managers' decisions. A walk takes customers and
 * invoices from the company's samples, gets a request code from requestFromSap and finds the same
 * request by that code on later screens and on other accounts' phones. The local helpers either
 * act on the page or stand between it and the service; such a route has to be in place before the
 * step whose request it should catch. Where a walk changes sample records in the service's memory,
 * it does so before signing in.
 */
import type { Page } from '@playwright/test'
import type { ApprovalRow } from '@/core/approval'
import { formatRupees } from '@/core/money'
import type { ReturnRecord } from '@/features/returns/contract'
import { dateText, type Customer } from '../../service/company'
import { returnsOf } from '../../service/features/returns/samples'
import { returnSamples } from '../../service/testing/testReturns'
import { pick, selectField } from '../steps/choices'
import { pictureFile, pressCustomer } from '../steps/customerSteps'
import {
  decisionOf,
  holdErp,
  openFirstBatch,
  openIpt,
  openRequest,
  openReturns,
  pickInvoices,
  releaseErp,
  requestFromSap,
  returnLines,
  saveBatch,
  startReturn,
  submitDetail,
} from '../steps/returnSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  PHONE,
  signIn,
  TABLET,
  test,
  tile,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

test.use({ viewport: PHONE })

/**
 * One entry of returnSamples. The casts to a pair of these only satisfy the compiler: with a
 * single sample, destructuring the second one would throw at run time.
 */
type Sample = ReturnType<typeof returnSamples>[number]

/**
 * Waits for the title it should land on, so that the next step can't act on the screen being left.
 */
async function back(page: Page, title: string) {
  await button(page, 'Back').click()
  await expectScreen(page, title)
}

/**
 * Leaves the photo dialog open, so the caller has to press Done. The button's name carries a
 * count, as in "Photos (0)", which is why only its beginning is matched.
 */
async function addPhotos(page: Page, condition: string, ...names: string[]) {
  await tile(page, condition)
    .getByRole('button', { name: /^Photos/ })
    .click()
  // One file at a time: the next is handed over only after the name of the last one shows in the
  // dialog.
  for (const name of names) {
    await page.getByLabel('Add Attachment').setInputFiles(pictureFile(name))
    await expect(page.getByRole('dialog').getByText(name)).toBeVisible()
  }
}

/** For a request in which one line waits for him. */
async function approveOnlyLine(page: Page, code: string, answer = 'are recorded') {
  await openRequest(page, code, 'For Approval')
  // Shows that a line rejected earlier no longer reaches this manager: in the first walk two lines
  // are sent, one is rejected, and the next manager finds one. With more than one line the click
  // below would also be ambiguous.
  await expect(returnLines(page)).toHaveCount(1)
  await decisionOf(returnLines(page)).click()
  await submitDetail(page, answer)
}

/**
 * Playwright fulfils with HTTP status 200 unless told otherwise, so the page learns of this
 * refusal only from Code in the body, not from a failed request.
 */
const REFUSAL = { Code: 300, Data: 'The ERP is busy.' }
/**
 * With times set to 1 the route is used up by the first match, and a second attempt reaches the
 * service. Await it before the click that sends the request.
 */
const refuseOnce = (page: Page, path: string) =>
  page.route(`**/${path}`, (route) => route.fulfill({ json: REFUSAL }), { times: 1 })

/** The return itself, as another service may answer. */
const answerDetail = (page: Page, change: (detail: ReturnRecord) => Partial<ReturnRecord>) =>
  page.route(/InvoiceBatchDetail$/, async (route) => {
    // The service is really asked, and only the fields named by the change are laid over its Data.
    // Passing the response along keeps its status and headers.
    const response = await route.fetch()
    const { Code, Data } = await response.json()
    await route.fulfill({ response, json: { Code, Data: { ...Data, ...change(Data) } } })
  })

/**
 * Ends on the invoice list with both customers chosen. It expects to start on the IPT screen,
 * where the New IPT Request button is.
 */
async function chooseIptPair(page: Page, from: Customer, to: Customer) {
  await button(page, 'New IPT Request').click()
  await expectScreen(page, 'New IPT Request')
  await pressCustomer(page, from)
  await expect(button(page, 'Next')).toBeDisabled()
  // Next counts as disabled but must still answer the keyboard with an explanation. A click would
  // wait for the button to become enabled; press doesn't.
  await button(page, 'Next').press('Enter')
  await answerBox(page, 'Please select both From and To Customers')
  await pressCustomer(page, to)
  await expect(page.locator('footer')).toContainText(`From: ${from.name}To: ${to.name}`)
  await expectAccessible(page)
  await button(page, 'Next').click()
  await expectScreen(page, 'Select Invoices')
}

/** Whether the return on show is saved as an IPT one, and for whom. */
async function markingSaved(page: Page) {
  // Not awaited here: listening must begin before the click, and waiting at this point would hold
  // up the very click that causes the request.
  const saving = page.waitForRequest(/SaveReturnRequest$/)
  await button(page, 'Save').click()
  await answerBox(page, 'is saved')
  // The keys are flat strings with brackets in them, not nested objects, because they are the
  // field names of the posted form.
  const sent = (await saving).postDataJSON()
  return [sent['Data[0][IsFromIPT]'], sent['Data[0][ToCustomerCode]']]
}

test('a return goes from the invoices to its approval, line by line', async ({ page, service, phoneOf }) => {
  // Triples the time limit, as this walk passes through four accounts.
  test.slow()
  const { customer, double, single } = returnSamples(service.company)[0]!
  // Finds a line by its material's name and not by its place, so an index means the same line
  // after a deletion and on every phone. The index runs through the lines of double first and then
  // those of single.
  const lineOf = (phone: Page, index: number) =>
    returnLines(phone).filter({ hasText: [...double.lines, ...single.lines][index]!.material.name })
  // Must come before the request is made, or the answer could arrive before the awaiting state has
  // been seen.
  holdErp(service)
  await signIn(page, 'ti')
  await openReturns(page)
  await startReturn(page, customer)
  await expect(page.getByRole('checkbox', { name: double.number })).toHaveText(
    `${double.number}${dateText(double.date)}${formatRupees(double.amount)}`,
  )
  await expectAccessible(page)
  await pickInvoices(page, double, single)
  const code = await requestFromSap(page)
  await openRequest(page, code, 'Awaiting from SAP', 'Invoice Awaiting From SAP')
  await expect(page.getByRole('list', { name: 'Invoices' }).getByRole('listitem')).toHaveCount(2)
  // Released only now that the request has been opened while waiting; the same code is then
  // expected under "Received from SAP".
  releaseErp(service)
  await back(page, 'Sales Return')
  await openRequest(page, code, 'Received from SAP')

  await test.step('the categories outlast a deletion and the visits to the batches', async () => {
    await expect(returnLines(page)).toHaveCount(3)
    await pick(page, selectField(lineOf(page, 0), 'Return Category'), 'Season Over')
    await pick(page, selectField(lineOf(page, 1), 'Return Category'), 'Wrong Supply')
    await lineOf(page, 1).getByLabel('Return Reason').fill('Not ordered')
    // Ticks each batch of the third line, so that deleting them takes the whole line off the
    // request: three lines before, two after. The count awaited above matters, since all() takes
    // what is there at that moment without waiting.
    for (const tick of await lineOf(page, 2).getByRole('checkbox').all()) await tick.click()
    await expectAccessible(page)
    await refuseOnce(page, 'DeleteBatch')
    // The first round meets the refusal and brings two boxes, the service's own words and then the
    // general one; the second succeeds. Nothing is ticked again in between, so the ticks must
    // survive a failed deletion.
    for (const answers of [[REFUSAL.Data, 'Error deleting'], ['deleted']]) {
      await page.getByRole('button', { name: /^Delete Batches/ }).click()
      await answerBox(page, 'leaves the request')
      for (const answer of answers) await answerBox(page, answer)
    }
    await expect(returnLines(page)).toHaveCount(2)
    // No batch has a quantity yet, so Save has to be refused.
    await button(page, 'Save').click()
    await answerBox(page, 'All Return Quantities must be greater than zero.')

    await openFirstBatch(lineOf(page, 0))
    const leakage = tile(page, 'Leakage')
    // Photos belong to a returned quantity, so at zero the button answers with a message instead
    // of the dialog.
    await leakage.getByRole('button', { name: 'Photos (0)' }).click()
    await answerBox(page, 'Please enter Return quantity first')
    await leakage.getByLabel('Return Quantity').fill('4')
    await leakage.getByLabel('Proposed Penalty').fill('30')
    // fill leaves the focus in the field; the refusal is expected once the field is left.
    await leakage.getByLabel('Proposed Penalty').blur()
    await answerBox(page, 'Proposed Penalty cannot be greater than Policy Penalty')
    // The refused 30 must not count. Four pieces at ₹100.00 in total make a policy penalty of 25
    // each, whereas 4 × 30 would show ₹120.00.
    await expect(page.getByLabel('Totals')).toContainText('Total Penalty₹100.00')
    // Below the policy's 25 and therefore accepted: 4 × 2.5 gives the ₹10.00 that the line shows
    // after saving and that the workbook repeats at the end.
    await leakage.getByLabel('Proposed Penalty').fill('2.5')
    await addPhotos(page, 'Leakage', 'drum.png')
    await button(page, 'Done').click()
    // A payer other than the one proposed needs a reason. The batch is held back without it, and
    // the focus goes to the field that lacks it.
    await pick(page, 'Freight Paid By', 'Customer')
    await button(page, 'Save Batch').click()
    await answerBox(page, 'reason for the freight deviation')
    await expect(page.getByLabel('Reason for Freight Deviation')).toBeFocused()
    await page.getByLabel('Reason for Freight Deviation').fill('His own lorry')
    await expectAccessible(page)
    await saveBatch(page)
    await expect(lineOf(page, 0)).toContainText('Penalty₹10.00')

    await openFirstBatch(lineOf(page, 1))
    // Two conditions of one batch add up on the line: 2 saleable and 1 expired show as Return
    // Quantity 3.
    await tile(page, 'Saleable').getByLabel('Return Quantity').fill('2')
    await tile(page, 'Expired').getByLabel('Return Quantity').fill('1')
    await saveBatch(page)
    await expect(lineOf(page, 1)).toContainText('Return Quantity3')
    // An array in toHaveText demands exactly these entries in this order, so both categories have
    // outlasted the deletion and two visits to a batch.
    await expect(selectField(page, 'Return Category')).toHaveText(['Season Over', 'Wrong Supply'])
    // The batches are saved but the return itself is not, and submitting depends on the latter.
    await submitDetail(page, 'Please Save the Return Detail first')
    await button(page, 'Save').click()
    await answerBox(page, 'is saved')
    // A refused submission changes nothing: the next attempt goes through without another save.
    await refuseOnce(page, 'SubmitReturnRequest')
    await submitDetail(page, REFUSAL.Data)
    await answerBox(page, 'Error Submitting')
    await submitDetail(page, 'submitted for approval')
    await expectScreen(page, 'Sales Return')
  })

  await test.step("the manager's edit and decisions outlast a visit to a batch", async () => {
    const rsm = await phoneOf('rsm')
    await openReturns(rsm)
    await openRequest(rsm, code, 'For Approval')
    // The manager may change the seller's category before deciding; the workbook at the end shows
    // his choice and not "Season Over".
    await button(rsm, 'Edit').click()
    await pick(rsm, selectField(lineOf(rsm, 0), 'Return Category'), 'Damaged in Transit')
    await decisionOf(lineOf(rsm, 0)).click()
    // Only one of two lines is decided, so nothing is sent and the page scrolls to the line still
    // open.
    await submitDetail(rsm, 'Required action must be Approved or Reject')
    await expect(decisionOf(lineOf(rsm, 1))).toBeInViewport()
    // The first click approves and the second rejects, as the states read further down show. A
    // rejection is then held back until it has a reason.
    await decisionOf(lineOf(rsm, 1)).click({ clickCount: 2 })
    await submitDetail(rsm, `Please provide "Reason for Rejection" for Invoice No. ${double.number}`)
    await rsm.getByLabel('Reason for Rejection').fill('It was ordered')
    // Leaves the detail and comes back while the decisions are still unsent; they have to be there
    // on return.
    await openFirstBatch(lineOf(rsm, 0))
    await saveBatch(rsm)
    await expect(decisionOf(returnLines(rsm))).toContainText(['Approved', 'Rejected'])
    await expectAccessible(rsm)
    await submitDetail(rsm, 'are recorded')
  })

  // These are the remaining two of the three approvals. Each of these managers finds only the line
  // that rsm approved.
  for (const account of ['zm', 'ds']) {
    const manager = await phoneOf(account)
    await openReturns(manager)
    await approveOnlyLine(manager, code)
  }

  await button(page, 'History').click()
  await openRequest(page, code, 'Partly Approved')
  await expect(lineOf(page, 0).getByLabel('Approvals').getByRole('listitem')).toContainText(
    Array(3).fill('Approved'),
  )
  // Only the first approver is checked, as a rejection ends the line's way and the later managers
  // never decided on it.
  await expect(lineOf(page, 1).getByLabel('Approvals').getByRole('listitem').first()).toContainText(
    'Rejected',
  )
  await openFirstBatch(lineOf(page, 0))
  await expect(button(page, 'Save Batch')).toBeHidden()
  await button(page, 'drum.png').click()
  // A picture that failed to load has a natural width of 0, so this shows that the stored photo
  // really came back and not just its name.
  await expect(page.getByRole('img', { name: 'Image' })).toHaveJSProperty('naturalWidth', 420)
  await button(page, 'Close').click()
  await back(page, 'Return Detail')
  await lineOf(page, 0).getByRole('button', { name: 'Material Info' }).click()
  await expect(page.getByText(formatRupees(double.lines[0]!.amount))).toBeVisible()
  await page.getByRole('tab', { name: 'Trend' }).click()
  await expect(page.getByRole('table', { name: 'Purchases by month' })).toContainText(double.date.slice(0, 4))
  await back(page, 'Return Detail')
  await button(page, 'Invoice Batch Detail').click()
  await expectScreen(page, 'Invoice Batch Detail')
  await expect(returnLines(page)).toHaveCount(2)
  await back(page, 'Return Detail')
  await back(page, 'Sales Return History')

  const { 'Sales Returns': rows } = await downloadWorkbook(button(page, 'Download Excel'))
  // toMatchObject on an array also compares the length: exactly two rows for this code, none for
  // the deleted line. The penalty is again 4 × 2.5 = 10.
  expect(rows!.filter(({ Request }) => Request === code)).toMatchObject([
    { Status: 'Approved', Category: 'Damaged in Transit', 'Return Quantity': 4, 'Penalty (₹)': 10 },
    { Status: 'Rejected', Reason: 'Not ordered', 'Reason for Rejection': 'It was ordered' },
  ])
})

test('an IPT request stays one over a reload, and ends as an order', async ({ page, service, phoneOf }) => {
  test.slow()
  const [{ customer: from, single }, { customer: to }] = returnSamples(service.company) as [Sample, Sample]
  // Released from the start, because this walk has no interest in the waiting state.
  releaseErp(service)
  await signIn(page, 'ti')
  await openIpt(page)
  await chooseIptPair(page, from, to)
  await pickInvoices(page, single)
  await expect(page.getByText(to.name)).toBeVisible()
  const code = await requestFromSap(page)
  await expectScreen(page, 'IPT')
  await openRequest(page, code, 'Received from SAP')
  // The receiving customer must be known again from what is stored, not only from the page's
  // memory, which a reload empties.
  await page.reload()
  await expect(page.getByText(to.name)).toBeVisible()
  await openFirstBatch(returnLines(page))
  await tile(page, 'Saleable').getByLabel('Return Quantity').fill('5')
  await saveBatch(page)
  await pick(page, 'Return Category', 'Slow Moving Stock')
  expect(await markingSaved(page)).toEqual(['1', to.code])
  await submitDetail(page, 'submitted for approval')
  await expectScreen(page, 'IPT')
  // Forward leads to the detail that was left by submitting. It may be read there but offers no
  // Submit, so the return can't be sent twice.
  await page.goForward()
  await expect(button(page, 'Invoice Batch Detail')).toBeVisible()
  await expect(button(page, 'Submit')).toBeHidden()

  await openReturns(page)
  // A plain return is awaited first so that the list is known to be loaded; otherwise the empty
  // search result could come merely from a list still on its way.
  await expect(page.getByRole('button', { name: 'SR100009' })).toBeVisible()
  await page.getByRole('searchbox').fill(code)
  await expect(page.getByText('Nothing matches your search')).toBeVisible()

  for (const account of ['rsm', 'zm', 'ds']) {
    const manager = await phoneOf(account)
    await openIpt(manager)
    // Only the last approval places the order and says so. For the others undefined lets the
    // default answer of approveOnlyLine apply.
    await approveOnlyLine(manager, code, account === 'ds' ? `has been placed for ${to.name}` : undefined)
  }

  await openIpt(page)
  await page.getByRole('tab', { name: 'Orders' }).click()
  await page.getByRole('list', { name: 'Open' }).getByRole('button', { name: to.name }).first().click()
  await expect(page.getByText(single.lines[0]!.material.name)).toBeVisible()
  // Coming back from an order keeps the Orders tab, while entering IPT anew begins on Returns.
  await back(page, 'IPT')
  await expect(page.getByRole('list', { name: 'Open' })).toBeVisible()
  await openIpt(page)
  await expect(page.getByRole('tab', { name: 'Returns' })).toHaveAttribute('aria-selected', 'true')
})

test('back from another return, a return is saved for its own receiving customer', async ({
  page,
  service,
}) => {
  const received = [...returnsOf(service.company).requests.values()].filter(
    ({ stage }) => stage === 'received',
  )
  const plain = received.find(({ toCustomer }) => !toCustomer)!
  const ipt = received.find(({ toCustomer }) => toCustomer)!
  // Fills in the least that Save asks for, a category and a quantity above zero in one batch,
  // directly in the service's records. Without it markingSaved would meet a refusal.
  for (const line of [...plain.lines, ...ipt.lines]) {
    line.category = 'Season Over'
    line.batches[0]!.entry.BatchCondition[0]!.Return_Value = 1
  }
  // The list names him in any case, the return itself only if the service wants to.
  await answerDetail(page, () => ({ ToCustomerCode: undefined }))
  await page.setViewportSize(TABLET)
  await signIn(page, 'ti')
  await openIpt(page)
  await openRequest(page, ipt.code, 'Received from SAP')
  // An address that is typed by hand is a step like any other.
  await page.evaluate(() => (location.hash = '/SalesReturn/Summary'))
  await expectScreen(page, 'Sales Return')
  await openRequest(page, plain.code, 'Received from SAP')
  // An IPT return was open just before; its customer must not stick to this plain one.
  expect(await markingSaved(page)).toEqual(['0', 'NA'])

  // The steps so far are IPT list, IPT return, return list, plain return. Two back is therefore
  // the IPT return, reached without passing through its list again, and two forward is the plain
  // one.
  await page.evaluate(() => history.go(-2))
  await expect(page.getByText(ipt.code)).toBeVisible()
  await expect(page.getByText(ipt.toCustomer!.code)).toBeVisible()
  expect(await markingSaved(page)).toEqual(['1', ipt.toCustomer!.code])
  await page.goForward()
  await page.goForward()
  await expect(page.getByText(plain.code)).toBeVisible()
  expect(await markingSaved(page)).toEqual(['0', 'NA'])

  await page.goBack()
  await page.goBack()
  await expect(page.getByText(ipt.code)).toBeVisible()
  // After a reload the page has lost what the list told it, and the answer doesn't name the
  // customer. It goes to the IPT list instead of showing the return as a plain one; in the walk
  // above, with the full answer, the detail stays.
  await page.reload()
  await expectScreen(page, 'IPT')
})

test('after an abandoned IPT a return is a plain one; typed numbers are checked', async ({
  page,
  service,
}) => {
  const [{ customer }, { customer: to }] = returnSamples(service.company) as [Sample, Sample]
  releaseErp(service)
  await signIn(page, 'ti')
  await openIpt(page)
  await chooseIptPair(page, customer, to)
  // A reload among the invoices leads back to the choice of customers. The pair is then chosen a
  // second time, so that there is an IPT to abandon by opening the returns.
  await page.reload()
  await expectScreen(page, 'New IPT Request')
  await back(page, 'IPT')
  await chooseIptPair(page, customer, to)

  await openReturns(page)
  await startReturn(page, customer)
  await pickInvoices(page)
  await button(page, 'Request from SAP').click()
  await answerBox(page, 'Please select an Invoice or add Invoice Manually')
  await button(page, 'Add Manually').click()
  const number = page.getByLabel('Invoice Number')
  // Nine characters, one short of the ten required.
  await number.fill('123456789')
  // A new line goes on top and takes the focus, so the wrong number moves down to the last of five
  // lines. That puts it far enough away to test the scrolling below.
  for (const other of ['9000000001', '9000000002', '9000000003', '9000000004']) {
    await button(page, 'Add Line').click()
    await expect(number.first()).toBeFocused()
    await number.first().fill(other)
  }
  await button(page, 'Submit').click()
  await answerBox(page, /^Error.*Invoice Number must be 10 characters long/)
  // The refusal must lead to the faulty line itself: focused, scrolled into view and marked
  // invalid for a screen reader.
  await expect(number.last()).toBeFocused()
  await expect(number.last()).toBeInViewport()
  await expect(number.last()).toHaveAttribute('aria-invalid', 'true')
  await number.last().fill('1234567890')
  await button(page, 'Submit').click()

  // Set up before the request goes out and read afterwards. The values show that nothing of the
  // abandoned IPT pair is sent along.
  const sending = page.waitForRequest(/SaveInvoiceRequest/)
  const code = await requestFromSap(page)
  expect((await sending).postDataJSON()).toMatchObject({
    IsFromIPT: '0',
    ToCustomerCode: 'NA',
    ToCustomerName: 'NA',
  })
  // The typed numbers have the right length but name no invoice of this customer, which only the
  // answer from SAP can tell.
  await openRequest(page, code, 'Rejected by SAP', 'Invoice Rejected by SAP')
  await expect(page.getByRole('listitem').filter({ hasText: '1234567890' })).toContainText(
    'no invoice of the customer',
  )
})

test('invoices ticked and typed outlast the way back to choose more, and are asked about at every other', async ({
  page,
  service,
}) => {
  const { customer, double, single } = returnSamples(service.company)[0]!
  const typed = '1234567890'
  const invoices = page.getByRole('list', { name: 'Invoices' })
  await signIn(page, 'ti')
  await openReturns(page)
  await startReturn(page, customer)
  await pickInvoices(page, double)
  await button(page, 'Add Manually').click()
  await page.getByLabel('Invoice Number').fill(typed)
  await button(page, 'Close').click()
  // Staying keeps the typed number in the dialog, so Submit right after it adds the number without
  // typing again.
  await answerBox(page, "This list isn't added.", 'Stay')
  await button(page, 'Submit').click()
  await expect(invoices.getByRole('listitem')).toContainText([double.number, typed])
  await button(page, 'Add Manually').click()
  await page.getByLabel('Invoice Number').fill(double.number)
  await button(page, 'Submit').click()
  // A duplicate is listed and marked instead of being dropped in silence. The mark is on one entry
  // only, and it is the later one that gets removed.
  await expect(invoices.getByRole('listitem').filter({ hasText: 'Already in this list' })).toHaveText(
    new RegExp(`^${double.number}`),
  )
  await button(page, `Remove ${double.number}`).last().click()

  await back(page, 'Select Invoices')
  await expect(page.getByRole('checkbox', { name: double.number })).toBeChecked()
  // Unticking takes the invoice off the list, whereas the typed number, which has no checkbox
  // here, stays and comes first.
  await page.getByRole('checkbox', { name: double.number }).click()
  await pickInvoices(page, single)
  await expect(invoices.getByRole('listitem')).toContainText([typed, single.number])

  // Two ways out, each to be asked about. The first goBack only returns to Select Invoices, a step
  // within the same return, and the second would leave it.
  for (const leave of [() => button(page, 'Home').click(), () => page.goBack().then(() => page.goBack())]) {
    await leave()
    await answerBox(page, "This return isn't submitted.", 'Stay')
  }
  await expectScreen(page, 'Select Invoices')
  const ownAddress = page.url()
  // The browser has already changed the address by the time the page can ask, so staying also
  // means putting the old address back.
  await page.evaluate(() => void (location.hash = '/LeadsToTheMenu'))
  await answerBox(page, "This return isn't submitted.", 'Stay')
  await expect(page).toHaveURL(ownAddress)
  await pickInvoices(page)
  await requestFromSap(page)
  await expectScreen(page, 'Sales Return')

  // Once the request is sent its choices are over, and a new return for the same customer starts
  // with nothing ticked.
  await startReturn(page, customer)
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(0)
})

test('three photos to a condition, the receipt of a material, and a read that fails', async ({
  page,
  service,
}) => {
  const [line] = returnsOf(service.company).requests.get('SR100009')!.lines
  // Changed in the service's memory before the page first reads the return, so that "Material
  // received" is offered on this line.
  line!.isReceived = true
  await signIn(page, 'ti')
  await openReturns(page)
  await openRequest(page, 'SR100009', 'Received from SAP')
  const first = returnLines(page).first()
  await pick(page, selectField(first, 'Return Category'), 'Season Over')
  await first.getByRole('button', { name: 'Material received' }).click()
  await page.getByLabel('Remarks').fill('In the back room')
  await button(page, 'Update').click()
  await answerBox(page, 'status is updated')
  await expect(first).toContainText('In the back room')

  await openFirstBatch(first)
  await tile(page, 'Expired').getByLabel('Return Quantity').fill('1')
  await addPhotos(page, 'Expired', 'one.png')
  await button(page, 'Done').click()
  await saveBatch(page)
  await openFirstBatch(first)
  // The photo from the earlier visit counts too: one stored and two new make three, and at three
  // the field for another file is gone.
  await addPhotos(page, 'Expired', 'two.png', 'three.png')
  await expect(page.getByLabel('Add Attachment')).toHaveCount(0)
  await button(page, 'View Attachment 1').click()
  await expect(page.getByRole('img', { name: 'Image' })).toHaveJSProperty('naturalWidth', 420)
  // The picture opens over the photo dialog, so Close is looked for inside the picture's own
  // dialog. The one below stays open for Done.
  await page
    .getByRole('dialog', { name: 'Image', exact: true })
    .getByRole('button', { name: 'Close' })
    .click()
  await button(page, 'Done').click()
  await button(page, 'Photos (3)').click()
  await answerBox(page, 'Only 3 images are allowed per condition')

  // Saving the batch still works; what fails is reading the return on the way back to it. The
  // screen then offers Try Again and no Submit.
  await page.route(/InvoiceBatchDetail$/, (route) => route.abort())
  await saveBatch(page)
  await expect(page.getByText('The return could not be read')).toBeVisible()
  await expect(button(page, 'Submit')).toBeHidden()
  await page.unrouteAll()
  await button(page, 'Try Again').click()
  // This category was never saved, so it must have been kept through both the batch visit and the
  // failed read.
  await expect(selectField(first, 'Return Category')).toHaveText('Season Over')

  await page.route(/GetBatchData/, (route) => route.abort())
  await first
    .getByRole('button', { name: /^Batch / })
    .first()
    .click()
  await expect(page.getByText('The batch could not be read')).toBeVisible()
  await expect(button(page, 'Save Batch')).toBeHidden()

  await button(page, 'Home').click()
  await answerBox(page, "This return isn't saved.", 'Leave')
  // The lines name their approvers before the return is sent.
  const approver = { Approver_Name: 'Asha Kale', Approver_Role: 'RSM', Status: 0 } as ApprovalRow
  await answerDetail(page, ({ InvoiceDetail }) => ({
    InvoiceDetail: InvoiceDetail.map((line) => ({ ...line, Approval_Heirarchy: [approver] })),
  }))
  await openReturns(page)
  await openRequest(page, 'SR100009', 'Received from SAP')
  await expect(first.getByLabel('Approvals')).toBeVisible()
  // Leaving gave up the unsaved category. Submit must still be there although the line already
  // names an approver.
  await expect(selectField(first, 'Return Category')).toHaveText('')
  await expect(button(page, 'Submit')).toBeVisible()
})

test('support mends the three sample cases, and the seller sees each result', async ({
  page,
  service,
  phoneOf,
}) => {
  const { requests } = returnsOf(service.company)
  // Read before the correction, because clearing takes this invoice off the line and the number is
  // needed afterwards to prove it.
  const held = requests.get('SR100009')!.lines[0]!.invoice.number
  const { user: rsm } = await service.signIn('rsm')
  releaseErp(service)
  await signIn(page, 'support')
  await openMenu(page, 'Support', 'Sales Return Correction')
  await expectAccessible(page)

  const corrections = [
    ['Invoice ID', held, 'Clear Invoice', 'Enter Invoice ID', 'Invoice Successfully Cleared'],
    [
      'Return Request ID',
      'SR100005',
      'Send to SAP',
      'Enter Request ID',
      'Request Successfully pushed to SAP',
    ],
    [
      'Workflow Request ID',
      'SR100010',
      'Correct Workflow',
      'Enter Request ID',
      'Workflow Successfully Corrected',
    ],
  ] as const
  // All three fields are filled before any button is pressed. Each correction may empty only its
  // own field, or the next one would lack its number.
  for (const [label, id] of corrections) await page.getByLabel(label).fill(id)
  for (const [label, , action, missing, success] of corrections) {
    await button(page, action).click()
    await answerBox(page, success)
    await expect(page.getByLabel(label)).toHaveValue('')
    // The second press meets the field that was just emptied and must ask for a number instead of
    // sending the old one again.
    await button(page, action).click()
    await answerBox(page, missing)
  }

  const seller = await phoneOf('ti')
  await openReturns(seller)
  await openRequest(seller, 'SR100009', 'Received from SAP')
  await expect(returnLines(seller).first()).not.toContainText(held)
  await back(seller, 'Sales Return')
  await openRequest(seller, 'SR100005', 'Received from SAP')
  await back(seller, 'Sales Return')
  await openRequest(seller, 'SR100010', 'Pending with RSM')
  await expect(returnLines(seller).first()).toContainText(rsm.Employee_Name)

  // Typing the address doesn't open the support screen for a seller; he lands on the Dashboard.
  await seller.goto('./app.html#/Support/SalesReturnCorrection')
  await expectScreen(seller, 'Dashboard')
})
