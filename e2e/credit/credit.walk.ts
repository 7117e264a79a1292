/*
 * Follows requests for higher credit limits and for unblocking customers from the seller's form to
 * the last approver, each role on a page of its own. The service runs within reach of the tests,
 * so they pick suitable customers and waiting requests from its data, decide one behind a page's
 * back, and compare what it holds at the end. Sellers also work offline, where a request is kept
 * on the device, can be changed there and goes out with the next sending. Codes of new requests
 * are read from the service straight after they arrive, as the newest entry.
 */
import type { Page } from '@playwright/test'
import { formatNumber, formatRupees } from '@/core/money'
import { addDays, standingOf } from '../../service/company'
import { limitsOf } from '../../service/features/credit/limits'
import { unblocksOf } from '../../service/features/credit/unblocks'
import { baselineFlagOf } from '../../service/features/sync/masterRows'
import { presentApprover, reject, rejectionOf, type Approvable } from '../../service/server/approvals'
import {
  decide,
  freeCustomer,
  openRequest,
  openSummary,
  requestRow,
  startRequest,
  submitOnDevice,
  submitRequest,
  tick,
} from '../steps/creditSteps'
import { customerRows, openPortfolio, pictureFile, pressCustomer } from '../steps/customerSteps'
import { losingAnswer, openSync, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectNote,
  expectAccessible,
  expectScreen,
  goHome,
  goOffline,
  signIn,
  unsentRows,
} from '../steps/tova'

/**
 * Gives the requests that wait for this role now, oldest entry first. One without a present
 * approver has no role to compare and drops out.
 */
const waitingFor = <Request extends Approvable>(role: string, requests: Map<string, Request>) =>
  [...requests.values()].filter(({ approval }) => presentApprover(approval)?.role === role)

/**
 * Relies on a Map keeping the order of insertion, and on at least one request being there. Call it
 * before anything else adds one, or it gives a stranger's request.
 */
const last = <Request>(requests: Map<string, Request>) => [...requests.values()].at(-1)!

const limitField = (page: Page) => page.getByLabel('Revised Limit')

/**
 * The blur is what makes the form check and tidy the entry; filling alone leaves the field
 * focused.
 */
async function enter(page: Page, label: string, text: string) {
  await page.getByLabel(label).fill(text)
  await page.getByLabel(label).blur()
}

async function showUnsent(page: Page) {
  await page.getByRole('status').getByRole('button', { name: 'Sync & Download' }).click()
  await expectScreen(page, 'Sync & Download')
}

/**
 * The order matters: signing in needs the service, while the reload has to bring the app up from
 * what the device holds.
 */
async function startWithoutConnection(page: Page, account: string) {
  await signIn(page, account)
  await goOffline(page)
  await page.reload()
}

async function connectAndSend(page: Page) {
  await page.context().setOffline(false)
  await button(page, 'Send Requests').click()
  await answerBox(page, 'Sync Completed!!')
}

test('a higher limit is asked for, held, approved singly and in bulk, and lowered by the CFO', async ({
  page,
  service,
  phoneOf,
}) => {
  test.slow()
  const { company } = service
  const customer = freeCustomer(service, 'ti', (own) => baselineFlagOf(own) === '0')
  // Three quarters of the annual plan, so that the form has to work out 75 as the share: a plan of
  // 1,000,000 gives 750,000. It stays below the 80% that the form allows.
  const asked = customer.annualPlan * 0.75
  await signIn(page, 'ti')
  await openSummary(page, 'Enhance Credit Limit')
  await startRequest(page, customer)

  await enter(page, 'Revised Limit', '12a')
  await answerBox(page, 'Value must be Number')
  // The letter is dropped after the message and the digits before it are kept.
  await expect(limitField(page)).toHaveValue('12')
  await enter(page, 'Of Plan', '81')
  await button(page, 'Submit').click()
  await answerBox(page, 'should not be greater then 80%')
  await expect(limitField(page)).toBeFocused()
  // Blanks and the separators of a formatted number are accepted and removed, so the field ends up
  // with the bare digits.
  await enter(page, 'Revised Limit', ` ${formatNumber(asked)} `)
  await expect(limitField(page)).toHaveValue(String(asked))
  await expect(page.getByLabel('Of Plan')).toHaveValue('75')
  // A year has at most 366 days, so this date lies beyond the end of the current financial year
  // whatever today is. The refused date is cleared, and a valid one has to be entered.
  await page.getByLabel('Enhance Till').fill(addDays(company.today, 366))
  await answerBox(page, 'last day of current financial year')
  await expect(page.getByLabel('Enhance Till')).toHaveValue('')
  await page.getByLabel('Enhance Till').fill(company.today)
  await page.getByLabel('Justification').fill('A large order\nfor the season')
  // Comes without a type, as a file does when the browser doesn't know its kind. The name has to
  // be enough for the upload and for the download later on.
  const sheet = { name: 'balance sheet.xlsx', mimeType: '', buffer: Buffer.from('figures') }
  await page.getByLabel('Financials', { exact: true }).setInputFiles(sheet)
  await expect(page.getByText(sheet.name)).toBeVisible()
  await expectAccessible(page)
  await submitRequest(page)
  await expectNote(page, 'The request is sent for approval.')
  const { code } = last(limitsOf(company))

  await openRequest(page, code)
  // The seller can't decide on his own request, so there are no buttons at the foot. Its
  // attachments can still be changed while it waits.
  await expect(page.locator('footer button')).toHaveCount(0)
  await button(page, 'Change Attachments').click()
  await page.getByLabel('Others', { exact: true }).setInputFiles(pictureFile('shop.png'))
  await expect(page.getByText('shop.png')).toBeVisible()
  await button(page, 'Save').click()
  await expect(page.getByRole('heading', { name: 'Attachments (2)' })).toBeVisible()

  const rsm = await phoneOf('rsm')
  await openSummary(rsm, 'Enhance Credit Limit')
  await openRequest(rsm, code)
  // At this level the limit is shown but can't be edited; the CFO gets the field further down.
  await expect(limitField(rsm)).toHaveCount(0)
  const [download] = await Promise.all([
    rsm.waitForEvent('download'),
    button(rsm, `Financials: ${sheet.name}`).click(),
  ])
  expect(download.suggestedFilename()).toBe(sheet.name)
  await decide(rsm, 'Hold', 'Cheques first')
  await answerBox(rsm, 'Sucessful.')
  await openRequest(rsm, code)
  await expect(rsm.locator('#txtStatus')).toHaveText('Hold : Cheques first')
  await expectAccessible(rsm)
  await decide(rsm, 'Approve', 'Cheques are in')
  await answerBox(rsm, 'Sucessfully Approved')

  // The new request has already moved on to the next level and is not among these three. They are
  // the service's own objects, so the rejection made below takes effect there while the page still
  // shows the first one as waiting.
  const chosen = waitingFor('RSM', limitsOf(company)).slice(0, 3)
  for (const request of chosen) await tick(rsm, request.code).click()
  // On his other phone.
  reject(presentApprover(chosen[0]!.approval)!, chosen[0]!.approval, company.today, 'Too high')
  await button(rsm, 'Approve').click()
  await answerBox(rsm, 'Are you sure to approve this request')
  // The first of the three was decided elsewhere, so the bulk approval reports it and leaves 3 - 1
  // = 2, and just those two stay ticked.
  for (const text of ['already been decided', 'Process Fail', 'Still waiting for you: 2 of 3.'])
    await answerBox(rsm, text)
  await expect(rsm.getByRole('toolbar')).toContainText('2 selected')

  const zm = await phoneOf('zm')
  await openSummary(zm, 'Enhance Credit Limit')
  await tick(zm, code).click()
  // With one request ticked the toolbar has no Approve. It comes with the second tick.
  await expect(zm.getByRole('toolbar').getByRole('button')).toHaveText(['', 'View'])
  // The oldest request waiting at this level. It has to differ from the new one, because a second
  // press on the same row would untick it.
  await tick(zm, waitingFor('ZM', limitsOf(company))[0]!.code).click()
  await expectAccessible(zm)
  await button(zm, 'Approve').click()
  await answerBox(zm, 'Are you sure to approve this request')
  await expectNote(zm, '2 requests approved.')
  // The two approved requests were all that waited here, so the count has to fall to 0.
  await expect(button(zm, 'My Pending 0')).toBeVisible()

  const cfo = await phoneOf('cfo')
  await openSummary(cfo, 'Enhance Credit Limit')
  // Some services write amounts in groups.
  await cfo.route('**/GetRequestFormCompleted', async (route) => {
    // The rest of the answer stays as the service gave it. The form has to turn the grouped
    // 80,00,000 into 8000000 before it can be edited as a number.
    const { Code, Data } = await (await route.fetch()).json()
    await route.fulfill({ json: { Code, Data: { ...Data, Turnover: '80,00,000' } } })
  })
  await openRequest(cfo, code)
  await button(cfo, 'Edit Finance Details').click()
  await expect(cfo.getByLabel('Turnover')).toHaveValue('8000000')
  await cfo.getByLabel('Turnover').fill('9000000')
  await button(cfo, 'Save').click()
  await answerBox(cfo, 'Sucessfully Saved')
  await expect(cfo.getByRole('main').getByText('₹90,00,000.00')).toBeVisible()
  // One rupee above what was asked for. The approver may lower the limit but not raise it, and the
  // refusal has to come when the field is left as well as on Approve and on Hold.
  await enter(cfo, 'Revised Limit', String(asked + 1))
  await answerBox(cfo, `Revised Credit Limit should not be greater then ${formatRupees(asked)}`)
  await expect(limitField(cfo)).toBeFocused()
  await button(cfo, 'Approve').click()
  await answerBox(cfo, `Revised Credit Limit should not be greater then ${formatRupees(asked)}`)
  await button(cfo, 'Hold').click()
  await answerBox(cfo, `Revised Credit Limit should not be greater then ${formatRupees(asked)}`)
  await enter(cfo, 'Revised Limit', String(asked - 1000))
  await decide(cfo, 'Hold', 'A little less')
  await answerBox(cfo, 'Sucessful.')
  await openRequest(cfo, code)
  // A limit changed while putting the request on hold is stored with it, so the final approval
  // starts from the lowered amount.
  await expect(limitField(cfo)).toHaveValue(String(asked - 1000))
  await decide(cfo, 'Approve', 'Agreed')
  await answerBox(cfo, 'Sucessfully Approved')

  await openRequest(cfo, code)
  await expect(cfo.locator('#txtStatus')).toHaveText('Request Completed.')
  // The justification gathers the reasons in the order of the decisions, each below a line of 19
  // hyphens. No part between them may contain a hyphen, so an additional section would fail the
  // match: the bulk approval, made without a reason, must not leave one.
  await expect(cfo.locator('#txtJustification')).toHaveText(
    /^A large order\sfor the season\s+-{19}[^-]+Cheques first\s+-{19}[^-]+Cheques are in\s+-{19}[^-]+A little less\s+-{19}[^-]+Agreed\s*$/,
  )
  await openPortfolio(cfo, customer)
  // Drops the rupee sign and the two decimals with their point, so that ₹90,00,000.00 would be
  // looked for as 90,00,000.
  await expect(cfo.getByText(formatRupees(asked - 1000).slice(1, -3)).first()).toBeVisible()
})

test('IB/EX requests are saved and changed without a connection, and reach the manager', async ({
  page,
  service,
  phoneOf,
}) => {
  test.slow()
  const { company } = service
  const customer = freeCustomer(service, 'ti_ibex', ({ block }) => block)
  await startWithoutConnection(page, 'ti_ibex')

  await openSummary(page, 'Enhance Credit Limit', 'IB/EX ')
  await startRequest(page, customer)
  await expect(page.getByText(/^Credit limit and plan of \d/)).toBeVisible()
  // One above the highest exposure allowed, which the form has to refuse with the offline data
  // alone. The limit itself is accepted below.
  await enter(page, 'Revised Limit', String(customer.exposureLimit + 1))
  await page.getByLabel('Enhance Till').fill(company.today)
  await page.getByLabel('Justification').fill('A tender')
  await button(page, 'Submit').click()
  await answerBox(page, `Max Exposure Limit (Rs.${customer.exposureLimit})`)
  await enter(page, 'Revised Limit', String(customer.exposureLimit))
  await submitOnDevice(page)

  await openSummary(page, 'Unblock Customer', 'IB/EX ')
  await button(page, 'New Request').click()
  await expect(page.getByText(/^Blocks of \d/)).toBeVisible()
  await pressCustomer(page, customer)
  await expect(page.getByText(/^Overdue and block of \d/)).toBeVisible()
  await page.getByLabel('Unblock Till').fill(company.today)
  await page.getByLabel('Justification').fill('Paid')
  await expectAccessible(page)
  await submitOnDevice(page)

  // Each waiting request is opened from the list, has to show the justification stored with it,
  // and is submitted again with a longer one. The later submission replaces the earlier, so two
  // rows remain and not four.
  for (const [kind, before] of [
    ['Credit limit', 'A tender'],
    ['Unblocking', 'Paid'],
  ] as const) {
    await showUnsent(page)
    await unsentRows(page).getByRole('button', { name: kind }).click()
    await expectScreen(page, /^IB\/EX (Credit Limit Request|Unblock)$/)
    await expect(page.getByLabel('Justification')).toHaveValue(before)
    await page.getByLabel('Justification').fill(`${before}, in full`)
    await submitOnDevice(page)
  }
  await showUnsent(page)
  await expect(unsentRows(page)).toHaveCount(2)
  await connectAndSend(page)
  // After the sending, the row leads to the request as the service has it, where the justification
  // is plain text and no longer a field.
  await unsentRows(page).getByRole('button', { name: 'Credit limit' }).click()
  await expect(page.locator('#txtJustification')).toHaveText('A tender, in full')

  const rsm = await phoneOf('rsm_ibex')
  await openSummary(rsm, 'Enhance Credit Limit', 'IB/EX ')
  await openRequest(rsm, last(limitsOf(company)).code)
  await expect(rsm.locator('#txtJustification')).toHaveText('A tender, in full')
  // A rejection needs a reason, whereas the approval below goes through without one.
  await decide(rsm, 'Reject', '')
  await answerBox(rsm, 'Enter the reason')
  await button(rsm, 'Close').click()
  // An approver can change the date but not leave it out.
  await rsm.getByLabel('Enhance Till').fill('')
  await button(rsm, 'Approve').click()
  await answerBox(rsm, 'Enter TillDate')
  await rsm.getByLabel('Enhance Till').fill(company.today)
  await decide(rsm, 'Approve', '')
  await answerBox(rsm, 'Sucessfully Approved')

  await openSummary(rsm, 'Unblock Customer', 'IB/EX ')
  await openRequest(rsm, last(unblocksOf(company)).code)
  await rsm.getByLabel('Unblock Till').fill(addDays(company.today, 3))
  await decide(rsm, 'Approve', '')
  await answerBox(rsm, 'unblock Request Accepted')
  // The approver's later date has replaced the seller's, and a note about the change follows the
  // justification. The class [^] also matches line breaks, which the dot would not.
  expect(last(unblocksOf(company))).toMatchObject({
    till: addDays(company.today, 3),
    justification: expect.stringMatching(/^Paid, in full\n[^]*Till Date Changed From/),
  })
})

test('an unblock request with a photo waits on the device, and its approval lets the customer order', async ({
  page,
  service,
  phoneOf,
}) => {
  test.slow()
  const { company } = service
  const customer = freeCustomer(service, 'ti', ({ block }) => block)
  // Taken from the service's own reckoning, to be compared with the figure that the managers are
  // shown.
  const { overdue } = standingOf(company, customer)
  await startWithoutConnection(page, 'ti')
  await openSummary(page, 'Unblock Customer')
  await startRequest(page, customer)
  await page.getByLabel('Justification').fill('He has paid')
  await page.getByLabel('Unblock Till').fill(company.today)
  await page.getByLabel('Add Attachment').setInputFiles(pictureFile('receipt.png'))
  await expect(page.getByText('receipt.png')).toBeVisible()
  await submitOnDevice(page)

  await showUnsent(page)
  await unsentRows(page).getByRole('button', { name: 'Unblocking' }).click()
  await expectScreen(page, 'Unblock Request')
  // The photo was stored on the device together with the entries, so it is there again when the
  // waiting request is reopened.
  await expect(page.getByText('receipt.png')).toBeVisible()
  await submitOnDevice(page)
  await showUnsent(page)
  await expect(unsentRows(page)).toHaveCount(1)
  // The request does reach the service, but the answer is cut down to a bare success. The page
  // doesn't learn the code of the new request, so its row can only lead to the summary, as checked
  // below.
  await page.context().route('**/SubmitRequestForm', async (route) => {
    await route.fetch()
    await route.fulfill({ json: { Code: 200 } })
  })
  await connectAndSend(page)
  await unsentRows(page).getByRole('button', { name: 'Unblocking' }).click()
  await expectScreen(page, 'Unblock Customer')

  // Both have to approve, in this order, because the second gets the request only after the first.
  for (const account of ['rsm', 'zm']) {
    const manager = await phoneOf(account)
    await openSummary(manager, 'Unblock Customer')
    await openRequest(manager, last(unblocksOf(company)).code)
    await expect(manager.getByText(`${formatRupees(overdue)}, by`)).toBeVisible()
    // The photo is fetched when it is opened, so without a connection its place shows an error.
    // Once the connection is back it has to load without another press.
    await manager.context().setOffline(true)
    await button(manager, 'receipt.png').click()
    await answerBox(manager, 'The service could not be reached.')
    await expect(manager.getByText('The picture could not be fetched')).toBeVisible()
    await manager.context().setOffline(false)
    // An image that has not loaded has a natural width of 0, so any other width shows that the
    // picture itself has arrived.
    await expect(manager.locator('#ImageDisplyId')).not.toHaveJSProperty('naturalWidth', 0)
    await button(manager, 'Close').click()
    await decide(manager, 'Approve', 'Seen')
    await answerBox(manager, 'Unblock Request Accepted')
  }

  await goHome(page)
  await page.getByRole('button', { name: 'Place New Order' }).click()
  await pressCustomer(page, customer)
  // Getting as far as the products with this customer's code in the address shows that the block
  // no longer stops the order.
  await expect(page).toHaveURL(new RegExp(`Product.*${customer.code}`))
})

test('unblock requests are rejected in bulk on the service, also when the first answer is lost', async ({
  page,
  service,
  line,
}) => {
  // These objects are kept because the service changes them in place; the reasons are read from
  // them again after the rejection.
  const chosen = waitingFor('RSM', unblocksOf(service.company)).slice(0, 2)
  await signIn(page, 'rsm')
  await openSummary(page, 'Unblock Customer')
  for (const { code } of chosen) await tick(page, code).click()
  // Unblock requests can't be approved in bulk, only rejected.
  await expect(button(page, 'Approve')).toHaveCount(0)
  await button(page, 'Reject').click()
  // Only the first request gets a reason typed in. The second keeps the one that the form
  // proposes.
  await page.getByLabel(`Reason for ${chosen[0]!.code}`).fill('No payment yet')
  await expectAccessible(page)

  // The rejection may already count when its answer is lost. Repeating it has to end in success
  // for both requests, not in a message that they have been decided.
  line.SubmitRequestForm = losingAnswer()
  await button(page, 'Reject').click()
  await answerBox(page, 'Are you sure to reject this request')
  await answerBox(page, /Process Fail.*may have arrived/s)
  line.SubmitRequestForm = undefined
  await button(page, 'Reject').click()
  await answerBox(page, 'Are you sure to reject this request')
  await expectNote(page, '2 requests rejected.')
  await expectScreen(page, 'Unblock Customer')
  // The typed reason is stored as text and the proposed one as res2, which the request's screen
  // shows as Not within the credit policy.
  expect(chosen.map(({ approval }) => rejectionOf(approval)?.reason)).toEqual(['No payment yet', 'res2'])

  await openRequest(page, chosen[1]!.code)
  await expect(page.locator('#txtStatus')).toHaveText('Rejected : Not within the credit policy')
  await button(page, 'Back').click()
  // Clears the search first, so that a row missing from the history is truly missing and not just
  // filtered out.
  await page.getByRole('searchbox').fill('')
  await button(page, 'History').click()
  await expectScreen(page, 'Unblock History')
  await expect(requestRow(page, chosen[1]!.code)).toHaveCount(0)
  await openSync(page)
  await page.getByRole('tab', { name: /Requests/ }).click()
  // Decisions made in bulk go straight to the service. Even the one with the lost answer must
  // leave nothing waiting on the device.
  await expect(page.getByText('No unsent requests')).toBeVisible()
})

test('the overdue list opens a new unblock request that outlives a reload; a refused load leaves no figures', async ({
  page,
  service,
}) => {
  const customer = freeCustomer(service, 'ti', ({ block }) => block)
  await signIn(page, 'ti')
  await openSummary(page, 'Unblock Customer')
  await button(page, 'Overdue Customers').click()
  await page.getByRole('searchbox').fill(customer.name)
  await customerRows(page).getByRole('button', { name: customer.code }).click()
  await expectScreen(page, 'Unblock Request')
  await page.reload()
  await expect(page.getByRole('heading', { level: 2, name: customer.name })).toBeVisible()
  await button(page, 'Submit').click()
  await answerBox(page, 'Enter Justification')
  await expect(page.getByLabel('Justification')).toHaveAttribute('aria-invalid', 'true')
  await expect(page.getByLabel('Justification')).toBeFocused()

  // Changing the hash moves to another request without loading the page anew, so whatever the last
  // screen held is still in memory. The customer from before must not remain beside the error.
  await page.evaluate(() => (location.hash = '#/Unblock/Request/UBL99999/view'))
  await answerBox(page, 'The record was not found.')
  await expect(page.getByText('The request could not be read')).toBeVisible()
  await expect(page.getByText(customer.name)).toHaveCount(0)
})

test('an IB/EX unblock form keeps its entries over a look at the customer, and is blank when opened anew', async ({
  page,
  service,
}) => {
  const customer = freeCustomer(service, 'ti_ibex', ({ block }) => block)
  await signIn(page, 'ti_ibex')
  await openSummary(page, 'Unblock Customer', 'IB/EX ')
  await startRequest(page, customer)
  await page.getByLabel('Unblock Till').fill(service.company.today)
  await page.getByLabel('Justification').fill('Paid')
  // Both screens are opened from the form and left with Back, after which the entries have to be
  // there as if the form had never been closed.
  for (const link of ['Portfolio', 'Account Summary']) {
    await button(page, link).click()
    await expectScreen(page, new RegExp(link))
    await button(page, 'Back').click()
    await expect(page.getByLabel('Justification')).toHaveValue('Paid')
    await expect(page.getByLabel('Unblock Till')).toHaveValue(service.company.today)
  }

  await button(page, 'Portfolio').click()
  await expectScreen(page, /Portfolio/)
  // The form itself is not on the screen here, but its entries are still unsubmitted, so going
  // home has to ask. Leaving drops them, and the form opened anew for the same customer is blank.
  await button(page, 'Home').click()
  await answerBox(page, "This request isn't submitted.", 'Leave')
  await openSummary(page, 'Unblock Customer', 'IB/EX ')
  await startRequest(page, customer)
  await expect(page.getByLabel('Justification')).toHaveValue('')
})

test('a decision that was lost, and made again in other words, shows how the request now stands', async ({
  page,
  service,
  line,
}) => {
  // Takes the oldest request of each kind that waits for this approver, so both kinds need at
  // least one.
  const [limit] = waitingFor('RSM', limitsOf(service.company))
  const [unblock] = waitingFor('RSM', unblocksOf(service.company))
  const dialog = page.getByRole('dialog', { name: 'Approve Request' })
  await signIn(page, 'rsm')

  // The two kinds answer a repeated decision differently: a limit request shows Process Fail as a
  // second box, an unblock request shows nothing more.
  for (const [entry, { code }, alsoTold] of [
    ['Enhance Credit Limit', limit!, ['Process Fail']],
    ['Unblock Customer', unblock!, []],
  ] as const) {
    await openSummary(page, entry)
    await openRequest(page, code)
    line.SubmitApprovalForm = losingAnswer()
    await decide(page, 'Approve', 'Fine')
    await answerBox(page, 'may have arrived')
    delete line.SubmitApprovalForm

    // After the lost answer the dialog stays open and keeps the reason, so the approver can try
    // again.
    await expect(dialog.getByLabel('Reason')).toHaveValue('Fine')
    // With other words this is no mere repetition of the first attempt, so the service answers
    // that the request is already decided.
    await dialog.getByLabel('Reason').fill('Fine by me')
    await dialog.getByRole('button', { name: 'Approve' }).click()
    for (const text of ['This request has already been decided.', ...alsoTold]) await answerBox(page, text)
    await expect(dialog).toBeHidden()
    // The first attempt had counted, so the screen has to show the approval after all and offer no
    // further decision.
    await expect(page.getByLabel('Approvals').getByRole('listitem').first()).toContainText('Approved')
    await expect(button(page, 'Approve')).toBeHidden()
  }
})
