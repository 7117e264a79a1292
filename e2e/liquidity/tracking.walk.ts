/*
 * Walks a month of stock tracking through the browser, from the seller's count through the
 * manager's verdict to the read-only look from above. Small helpers press the save and submit
 * buttons, while `countElsewhere` and `sendStockBack` post straight to the service and so change a
 * month behind the open page. Other walks cover refused figures, lost answers, a downloaded month
 * and a notice that blocks the start. Steps within a walk depend on each other: totals checked
 * late are sums of figures typed early, and waits are set up before the press that causes the
 * request.
 */
import type { Page } from '@playwright/test'
import { demoPlaceOf } from '../../service/server/places'
import type { TestService } from '../../service/testing/testService'
import type {
  DetailRequest,
  ListRequest,
  StockLine,
  TrackingListPage,
} from '../../src/features/liquidity/tracking/contract'
import { applyFilter } from '../steps/choices'
import {
  approveAll,
  confirmChoice,
  locationRows,
  openFirstTask,
  rejectLocation,
  tasksUnder,
  verdictButton,
} from '../steps/planningSteps'
import {
  fillStock,
  monthRows,
  openEntry,
  openTracking,
  startMonth,
  stockLines,
  stockTotals,
} from '../steps/stockSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goOffline,
  openMenu,
  signIn,
  test,
} from '../steps/tova'

/**
 * Waits for the entry screen to go away and not for a certain next one, because an entry can be
 * opened from several screens. A refused save stays on Stock Entry and fails here.
 */
async function saveEntry(page: Page, label = 'Save') {
  await button(page, label).click()
  await expect(page.getByRole('heading', { level: 1 })).not.toHaveText('Stock Entry')
}

async function submitMonth(page: Page) {
  await button(page, 'Submit').click()
  await answerBox(page, 'Data Submitted Successfully.')
  await expectScreen(page, 'Liquidity Tracking')
}

/**
 * Leaves by the menu and comes back with Back, so that the caller can check what the screen has
 * remembered.
 */
async function lookElsewhere(page: Page) {
  await openMenu(page, 'GSTIN Verification')
  await expectScreen(page, /GSTIN/)
  await button(page, 'Back').click()
}

/** Meanwhile a second phone counts the product of the `request`, with 2 at the dealers of each customer. */
async function countElsewhere(service: TestService, request: DetailRequest, stocks: [StockLine, string][]) {
  const { post } = await service.signIn('ti')
  // The copied lines keep their customer fields and get new stocks: '5' makes 5 + 2 = 7 for that
  // customer. Customers that aren't in `stocks` aren't part of the request.
  const Customer_List = stocks.map(([line, Distributor_Stock]) => ({
    ...line,
    Distributor_Stock,
    Dealer_Stock: '2',
  }))
  const saved = { ...request, Save_Type: 'UPDATE', Customer_List }
  // Without this check a refused count would show up much later, as a wrong total.
  expect(await post('LiquidityTracking/SaveStock' as string, saved)).toMatchObject({ Code: 200 })
}

/** What the regional manager of ti@ does with the submitted month. */
async function sendStockBack(service: TestService, { Month, Year }: ListRequest, Reject_Reason: string) {
  const { post, user } = await service.signIn('rsm')
  const territory = demoPlaceOf(service.company)
  // The request is addressed to the parent region, while the status and the reason belong to the
  // territory in its list.
  const reply = await post('LiquidityTracking/SaveApprovalDetail', {
    Save_Type: 'SAVE',
    Month,
    Year,
    DEVICE_UID: '',
    Location_Code: territory.parent!.code,
    Location_Type: 'Region',
    Employee_Code: user.Employee_Code,
    Employee_Role: user.Role,
    Location_Information: [
      { Location_Code: territory.code, Location_Status: '3', Reject_Reason, Request_Code: '' },
    ],
  })
  expect(reply).toMatchObject({ Code: 200 })
}

test('a month is counted, rejected, corrected, approved and looked at from above', async ({
  page,
  phoneOf,
}) => {
  test.setTimeout(300_000)
  await signIn(page, 'ti')
  await startMonth(page, 'Customer')
  // Two customers get 2.5 + 1 = 3.5 each, and the totals on the manager's side build on these
  // figures.
  for (const position of [0, 1]) {
    await openEntry(page, position)
    await fillStock(stockLines(page).first(), '2.5', '1')
    await expect(stockTotals(page)).toContainText('Stock kg / L3.5')
    await saveEntry(page)
    await expect(monthRows(page).nth(position)).toContainText('Entered')
  }
  await expectAccessible(page)
  await monthRows(page)
    .first()
    .getByRole('button', { name: /^No Stock/ })
    .click()
  // Cancel has to keep the stock of this row, which the later steps still need.
  await answerBox(page, /^Erase the stock entered for /, 'Cancel')

  await button(page, 'Back').click()
  await button(page, 'Track Stock').click()
  // The month's own type is chosen already.
  await confirmChoice(page, 'Tracking Type')
  await expectScreen(page, 'Stock by Customer')
  await button(page, 'Submit').click()
  await answerBox(page, 'You need to add all Product stock first.')
  // Rows 0 and 1 are counted, so the focus goes to the first row that isn't.
  await expect(monthRows(page).nth(2).getByRole('button').first()).toBeFocused()
  // Nothing is entered in these rows, so No Stock takes effect without the question that the first
  // row asked. `all()` doesn't wait for rows, but they are on the screen by now.
  for (const row of (await monthRows(page).all()).slice(2)) {
    await row.getByRole('button', { name: /^No Stock/ }).click()
    await expect(row).toContainText('Entered')
  }
  await expect(monthRows(page).last()).toBeInViewport()
  // It arrives, and its answer doesn't. The submit after the correction is another one all the same.
  await page.route('**/SubmitTerritory', (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await button(page, 'Submit').click()
  await answerBox(page, 'may have arrived')
  await openTracking(page)
  // The service has taken the month, although the page saw no answer.
  await expect(await tasksUnder(page, 'In Progress')).toHaveCount(1)

  // The manager works on a page of his own while the seller's stays open, so each can hold a state
  // that the other has changed since.
  const rsm = await phoneOf('rsm')
  await openTracking(rsm)
  await button(rsm, 'Track Stock').click()
  await confirmChoice(rsm, 'Territory', 'Nashik')
  // The month was begun by customer, and choosing another type can't change that: the box says so,
  // and the list stays on the screen.
  await confirmChoice(rsm, 'Tracking Type', 'Product')
  await answerBox(rsm, /^This month is tracked by customer/)
  await expectScreen(rsm, 'Liquidity Tracking')
  await openFirstTask(rsm, 'My Pending')
  await rejectLocation(rsm, 'Nashik', 'The dealers are missing')
  await button(rsm, 'Submit').click()
  await answerBox(rsm, 'Approve all Locations for Submit.')
  await button(rsm, 'Save').click()
  await answerBox(rsm, 'Saved Successfully.')
  // `press` doesn't wait for an enabled button as `click` does, so the key is sent whatever state
  // Submit is in.
  await button(rsm, 'Submit').press('Enter')
  await answerBox(rsm, 'Still missing: Nashik')
  await expectAccessible(rsm)

  await button(page, 'Refresh').click()
  // Called for what it does to the screen; the tasks it returns aren't needed here.
  await tasksUnder(page, 'My Pending')
  await page
    .getByRole('button', { name: /^Remark on/ })
    .first()
    .click()
  await answerBox(page, 'Sent back: The dealers are missing')
  await openFirstTask(page, 'My Pending')
  await expect(page.getByRole('status').filter({ hasText: 'Sent back' })).toContainText(
    'The dealers are missing',
  )
  await openEntry(page, 0)
  // Raises this customer from 3.5 to 2.5 + 11 = 13.5.
  await fillStock(stockLines(page).first(), '2.5', '11')
  await saveEntry(page)
  await submitMonth(page)

  // This page still holds the rejection from before the correction. Pressing Submit has to bring
  // Nashik back as Pending, because its count is a new one.
  await button(rsm, 'Submit').press('Enter')
  await expect(verdictButton(rsm, 'Nashik', 'Pending')).toBeVisible()
  await expect(button(rsm, 'Submit')).toBeEnabled()
  await button(rsm, 'Back').click()
  await openFirstTask(rsm, 'My Pending')
  await verdictButton(rsm, 'Sinnar', 'Pending').click()
  // What he may change in Nashik doesn't depend on the approved location from which he comes.
  await button(rsm, 'Sinnar').click()
  for (const name of ['Niphad', 'Nashik']) {
    await button(rsm, 'Previous Location').click()
    await expect(rsm.getByRole('heading', { name, exact: true })).toBeVisible()
  }
  // 13.5 from the corrected customer and 3.5 from the other.
  await expect(stockTotals(rsm)).toContainText('Stock kg / L17')
  // The corrected dealer stock reads 11 by itself, or 12 where the other customer's 1 is added to
  // it in one line. `or` takes whichever is on show, and the click needs exactly one match.
  await stockLines(rsm)
    .filter({ hasText: 'Dealer11' })
    .or(stockLines(rsm).filter({ hasText: 'Dealer12' }))
    .click()
  await expectScreen(rsm, 'Stock Entry')
  // 100 more at the distributor turn 17 into 117, which is also what the next level has to see.
  await fillStock(stockLines(rsm).first(), '102.5', '11')
  await expectAccessible(rsm)
  await saveEntry(rsm, 'Update')
  await expect(rsm.getByRole('heading', { name: 'Nashik', exact: true })).toBeVisible()
  await expect(stockTotals(rsm)).toContainText('Stock kg / L117')
  await button(rsm, 'Back').click()
  // The approval given before the stock was changed has to survive the visit to Nashik.
  await expect(verdictButton(rsm, 'Sinnar', 'Approved')).toBeVisible()
  await approveAll(rsm)
  await button(rsm, 'Submit').click()
  await answerBox(rsm, 'Submitted Successfully.')
  await expect(await tasksUnder(rsm, 'Completed')).toHaveCount(2)

  const zm = await phoneOf('zm')
  await openTracking(zm)
  await expect(button(zm, 'Track Stock')).toBeHidden()
  await openFirstTask(zm, 'In Progress')
  await locationRows(zm).first().getByRole('button').first().click()
  await expect(verdictButton(zm, 'Nashik', 'Approved')).toBeDisabled()
  await expect(button(zm, 'Save')).toBeDisabled()
  await button(zm, 'Nashik').click()
  await expect(stockTotals(zm)).toContainText('Stock kg / L117')
  await stockLines(zm).first().click()
  await expect(button(zm, 'OK')).toBeVisible()
  // From above there is no field to type in, and OK is the way out of the entry.
  await expect(zm.getByRole('textbox')).toHaveCount(0)
  await button(zm, 'OK').click()
  // Back goes up one level at a time, through the screens by which the entry was reached.
  for (const title of ['Channel Stock', 'Stock Approval']) {
    await expectScreen(zm, title)
    await button(zm, 'Back').click()
  }
  await expect(button(zm, 'Niphad')).toBeHidden()
  await button(zm, 'Back').click()
  await expectScreen(zm, 'Liquidity Tracking')
})

test('bad stock is refused, and nothing that was typed is lost', async ({ page }) => {
  await signIn(page, 'ti')
  // The first read goes out before any filter is set, and its body is kept to compare with a later
  // one. The wait has to start before `startMonth`, which causes the read.
  const firstRead = page.waitForRequest('**/GetTrackingList')
  await startMonth(page, 'Product')
  const wholeMonth = (await firstRead).postDataJSON()
  // `count()` doesn't wait, so the first row has to be there before the rows are counted.
  const all = await monthRows(page)
    .first()
    .waitFor()
    .then(() => monthRows(page).count())
  await applyFilter(page, { 'Line of Business': 'Crop Protection', 'Product Category': 'Herbicides' })
  await expect(monthRows(page)).not.toHaveCount(all)
  // Submit checks every row, whatever is on show.
  const nextRead = page.waitForRequest('**/GetTrackingList')
  await monthRows(page)
    .first()
    .getByRole('button', { name: /^No Stock/ })
    .click()
  // The filter narrows the rows on show, but this read still carries the `LOB` of the unfiltered
  // one.
  expect((await nextRead).postDataJSON()).toMatchObject({ LOB: wholeMonth.LOB })
  await expect(monthRows(page).first()).toContainText('Entered')
  await button(page, 'View').click()
  await expect(stockTotals(page)).toBeVisible()
  await button(page, 'Back').click()
  await expectScreen(page, 'Stock by Product')
  await openEntry(page, 0)

  const [first, second] = [stockLines(page).first(), stockLines(page).nth(1)]
  for (const [typed, message] of [
    ['7kg', 'Stock must be a number.'],
    ['-3', 'Stock can not be negative.'],
  ] as const) {
    // Each refusal empties the field, so no wrong figure stays behind for the next save.
    await first.getByLabel('Distributor').fill(typed)
    await button(page, 'Save').click()
    await answerBox(page, message)
    await expect(first.getByLabel('Distributor')).toHaveValue('')
  }
  // A typed 0 is a figure, but a blank beside a 5 doesn't count as zero: the box names the line,
  // and the focus goes to the gap.
  await fillStock(first, '0', '4')
  await fillStock(second, '5', '')
  await button(page, 'Save').click()
  await answerBox(page, `Enter Dealer Stock for ${await second.getAttribute('aria-label')}`)
  await expect(second.getByLabel('Dealer')).toBeFocused()
  await expect(second.getByLabel('Dealer')).toHaveAttribute('aria-invalid', 'true')
  await fillStock(second, '5', '6')

  // There is no `times` here, so saving keeps failing until the walk ends. The answer is made in
  // the browser, and the service never gets the figures.
  await page.route('**/SaveStock', (route) => route.fulfill({ json: { Code: 300, Data: 'Not today.' } }))
  await button(page, 'Save').click()
  await answerBox(page, 'Not today.')
  for (const wayOut of ['Next Product', 'Back']) {
    await button(page, wayOut).click()
    await answerBox(page, "This stock isn't saved. Leave it?", 'Stay')
  }
  await expectScreen(page, 'Stock Entry')
  await expect(first.getByLabel('Dealer')).toHaveValue('4')
  // 0 + 4 + 5 + 6 = 15, so neither the refused save nor the two attempts to leave have cost a
  // figure.
  await expect(stockTotals(page)).toContainText('Stock kg / L15')
})

test('a new month that was changed from its view keeps its type, and each screen its place', async ({
  page,
  service,
}) => {
  await signIn(page, 'ti')
  await startMonth(page, 'Customer')
  await page.setViewportSize({ width: 1180, height: 820 })
  await button(page, 'View').click()
  // The answer supplies the customers as the service sent them, and its request is the pattern for
  // what the second phone saves.
  const reply = page.waitForResponse('**/GetStockDetail')
  await stockLines(page).first().click()
  await expectScreen(page, 'Stock Entry')
  await fillStock(stockLines(page).first(), '8', '1')
  const request = (await reply).request().postDataJSON()
  const [counted, other] = (await (await reply).json()).Data.Customer_List
  // The other customer gets 5 + 2 = 7 while the entry is already open, so the form doesn't show it
  // yet.
  await countElsewhere(service, request, [[other, '5']])
  await page.route('**/SaveStock', (route) => route.fetch().then(() => route.abort()), { times: 1 })
  await button(page, 'Update').click()
  await answerBox(page, 'may have arrived')
  // The lost save had stored 8 for the first customer. Now the second phone puts 3 in its place,
  // so repeating the save would replace a figure that the user hasn't seen.
  await countElsewhere(service, request, [
    [counted, '3'],
    [other, '5'],
  ])
  await button(page, 'Update').click()
  await answerBox(page, `${counted.Customer_Name} · Distributor: 3 kg / L, yours 8 kg / L`)
  // The 3 has been named in the box, so this press may replace it with 8.
  await saveEntry(page, 'Update')
  await answerBox(page, /^Saved Successfully.*It also has what others have changed/s)
  await lookElsewhere(page)
  // 8 + 1 from this page and 5 + 2 from the second phone make 16.
  await expect(stockTotals(page)).toContainText('Stock kg / L16')
  await button(page, 'Back').click()
  await expectScreen(page, 'Stock by Customer')
  await lookElsewhere(page)
  await expectScreen(page, 'Stock by Customer')
  await expect(monthRows(page).first()).toContainText('To be counted')

  // Its row doesn't say that this customer has been counted from the view.
  await button(page, `No Stock: ${counted.Customer_Name}`).click()
  await answerBox(page, `Erase the stock entered for ${counted.Customer_Name}?`, 'Cancel')
})

test('a month that was sent back goes up again only once the reason was on the screen', async ({
  page,
  service,
}) => {
  await signIn(page, 'ti')
  // The page's own request and answer are reused to count and submit the month without the
  // screens.
  const reply = page.waitForResponse('**/GetTrackingList')
  await startMonth(page, 'Customer')
  const request: ListRequest = (await reply).request().postDataJSON()
  const { Customer_List }: TrackingListPage = (await (await reply).json()).Data
  const { post } = await service.signIn('ti')
  const change = { ...request, Location_Code: request.Territory_Code, Device_UID: '' }
  // Marks the customers one after the other as having no stock, so that nothing is missing when
  // the month is submitted.
  for (const { Customer_Code } of Customer_List)
    await post('LiquidityTracking/SaveNoStock', { ...change, Customer_Code, Product_Code: 'NA' })
  await button(page, 'Back').click()
  await openFirstTask(page, 'My Pending')
  await expect(monthRows(page).last()).toContainText('Entered')

  // The month reaches the service, but the page doesn't learn of it.
  const submitWithoutAnswer = async () => {
    await page.route('**/SubmitTerritory', (route) => route.fetch().then(() => route.abort()), { times: 1 })
    await button(page, 'Submit').click()
    await answerBox(page, 'may have arrived')
  }
  // The month is submitted and sent back behind the open page, which can't show the reason yet.
  // Its own Submit therefore has to stop and show the reason first.
  await post('LiquidityTracking/SubmitTerritory', { ...change, Request_Code: '' })
  await sendStockBack(service, request, 'The dealers are missing')
  await button(page, 'Submit').click()
  await answerBox(page, /^Nothing was sent.*The dealers are missing/s)
  await expect(page.getByRole('status').filter({ hasText: 'The dealers are missing' })).toBeVisible()
  // With the reason on the screen the submit goes out, and its answer is lost. The next one has to
  // end as an ordinary success, with a single task in progress.
  await submitWithoutAnswer()
  await submitMonth(page)
  await expect(await tasksUnder(page, 'In Progress')).toHaveCount(1)
})

test('a downloaded month is read without a connection', async ({ page }) => {
  await signIn(page, 'ti')
  await startMonth(page, 'Customer')
  await openEntry(page, 0)
  await fillStock(stockLines(page).first(), '8', '1')
  await saveEntry(page)
  await button(page, 'Download').click()
  await answerBox(page, 'Downloaded Successfully.')
  await button(page, 'Download').click()
  await answerBox(page, 'Want to Replace ?')
  await answerBox(page, 'Downloaded Successfully.')
  await openEntry(page, 0)
  // Counted after the download, so the copy on the device lacks this 5 + 2 = 7.
  await fillStock(stockLines(page).nth(1), '5', '2')
  await saveEntry(page)

  await goOffline(page)
  await button(page, 'Back').click()
  await expect(await tasksUnder(page, 'My Pending')).toHaveText([/Downloaded on/])
  await openFirstTask(page, 'My Pending')
  await openEntry(page, 0)
  await expect(page.getByText('As downloaded on')).toBeVisible()
  await expect(stockLines(page).first().getByLabel('Distributor')).toHaveValue('8')
  // Offline the entry can be read and typed in, but not saved.
  await button(page, 'Save').click()
  await answerBox(page, 'This Module requires internet.')

  // The count that is younger than the download stays.
  await stockLines(page).first().getByLabel('Distributor').fill('9')
  await page.context().setOffline(false)
  await expect(page.getByText('No connection')).toBeHidden()
  await saveEntry(page)
  await answerBox(page, 'It also has what others have changed')
  await openEntry(page, 0)
  // 9 + 1 typed here and 5 + 2 from the count after the download make 17.
  await expect(stockTotals(page)).toContainText('Stock kg / L17')
})

test('the display role is taken unasked, and a notice blocks the start', async ({ page, phoneOf }) => {
  await signIn(page, 'display')
  await openTracking(page)
  await expect(page.getByText('Sales Display · DS Level')).toBeVisible()
  // The role is already on the screen and no button offers another, but the location level still
  // has to be chosen.
  await expect(button(page, 'Role')).toBeHidden()
  await button(page, 'Location Level').click()
  await confirmChoice(page, 'Location Level', 'Territory Level')
  await expect((await tasksUnder(page, 'Error')).first()).toBeVisible()
  await expect((await tasksUnder(page, 'My Pending')).first()).toBeVisible()
  await expect(page.getByText('Waits for you')).toBeHidden()

  const seller = await phoneOf('ti')
  const Data = { Status: '2', Msg_Type: '4', Msg: 'Tracking is locked.' }
  let answer = () => {}
  // A promise runs its callback at once, so `answer` is the resolving function before anything
  // calls it.
  const isAnswered = new Promise<void>((resolve) => (answer = resolve))
  // Holds the notice back until `answer()` is called, so that Track Stock is pressed first. The
  // press must still end in the notice.
  await seller.route('**/LQTEnforcer', async (route) => {
    await isAnswered
    await route.fulfill({ json: { Code: 200, Data } })
  })
  await openTracking(seller)
  // A press that is quicker than the service.
  await button(seller, 'Track Stock').click()
  answer()
  await answerBox(seller, 'Tracking is locked.')
})
