/*
 * Drives the forecast approval screens in a browser, from a seller's plan to the last approver's
 * verdict. The first test carries one forecast, then one ad hoc quantity, through four separate
 * sessions. Its order is fixed, because each session acts on what another has just submitted or
 * sent back. The later tests sign in one user each and stay with one concern: looking into a
 * region, paging and filtering, colour thresholds, a choice of roles, a plan sent back. Small
 * openers at the top bring a page to a known screen, so that a test starts its own steps from
 * there.
 */
import type { Page } from '@playwright/test'
import { applyFilter } from '../steps/choices'
import {
  chooseUnit,
  chooseView,
  enterAdhoc,
  forecastSample,
  planProducts,
  planSkus,
  saveQuantities,
  showTab,
  submitPlan,
  tick,
} from '../steps/forecastSteps'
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
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  openMenu,
  signIn,
  test,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

/**
 * The same screen can be reached from more than one menu group. The default suits most callers
 * here, while the IB/EX seller passes his own group.
 */
async function openForecasts(page: Page, group = 'Workflows') {
  await openMenu(page, group, 'Forecast Planning')
  await expectScreen(page, 'Forecast Planning')
}

/**
 * Returns once a first location row is on show, so a caller can press verdicts straight away. That
 * wait has its own limit of 30 seconds. A user without a pending task can't get through here.
 */
async function openApproval(page: Page) {
  await openForecasts(page)
  await openFirstTask(page, 'My Pending')
  await expect(locationRows(page).first()).toBeVisible({ timeout: 30_000 })
}

async function openAdhocTasks(page: Page) {
  await goHome(page)
  await button(page, 'Adhoc FC Planning').click()
  await expectScreen(page, 'Adhoc FC Summary')
}

/**
 * A locator is looked up anew at each use, so calling this before or after a change of view gives
 * the rows of that moment.
 */
const gridRows = (page: Page) => page.getByRole('list', { name: 'Forecast' }).getByRole('listitem')

// The sample must hold two products with more than one SKU each: two SKUs of the first and one of
// the second are planned, which makes the three grid rows expected later.
test('a forecast is sent back once and climbs to the country, and so does an ad hoc quantity', async ({
  phoneOf,
  service,
}) => {
  // Ten minutes for the whole test, since four sessions take turns in it.
  test.setTimeout(600_000)
  const [first, second] = forecastSample(service).filter(({ skus }) => skus.length > 1)
  const [small, large] = first!.skus.map(({ name }) => name) as [string, string]
  const inCases = second!.skus[0]!
  const [ti, rsm, zm, ds] = [
    await phoneOf('ti'),
    await phoneOf('rsm'),
    await phoneOf('zm'),
    await phoneOf('ds'),
  ]

  await openForecasts(ti)
  await button(ti, 'Plan Forecast').click()
  await confirmChoice(ti, 'Forecast Month', / - /)
  await planProducts(ti, { [first!.name]: [300, 200], [second!.name]: [100, 100] })
  // The SKU figures add up to the product's. For the first product, 60 + 40 + 120 + 80 gives its
  // 300, and 80 + 120 gives its 200, so the first two entries of a SKU share the first product
  // figure.
  await planSkus(ti, 'KG/LTR', { [small]: [60, 40, 80], [large]: [120, 80, 120] })
  await planSkus(ti, 'CASES', { [inCases.name]: [2, 3, 4] })
  await submitPlan(ti)
  await expect(await tasksUnder(ti, 'In Progress')).toContainText(['Submitted'])

  await openApproval(rsm)
  await button(rsm, 'Nashik').click()
  await expect(gridRows(rsm)).toHaveCount(3)
  // Of the 2, 3 and 4 cases planned, the first figure on show covers 2 + 3 = 5, converted by the
  // SKU's own factor because the approver isn't looking at cases.
  await expect(gridRows(rsm).filter({ hasText: inCases.name }).locator('.figure').first()).toHaveText(
    String(5 * inCases.conversionFactor),
  )
  await rejectLocation(rsm, 'Nashik', 'Too little for the season')
  await button(rsm, 'Back').click()
  await expect(locationRows(rsm).first()).toContainText('Too little for the season')
  await button(rsm, 'Save').click()
  await answerBox(rsm, 'Your decisions have been saved.')
  await expect(verdictButton(rsm, 'Nashik', 'Sent back')).toBeDisabled()
  // The button counts as disabled, and click() would wait for it to become enabled. press() makes
  // no such check, so the key reaches the button and the explanation can be read.
  await verdictButton(rsm, 'Nashik', 'Sent back').press('Enter')
  await answerBox(rsm, 'Nashik was sent back, and has not submitted again yet.')

  // The seller's page was loaded before the verdict was saved, so it has to ask again. The count
  // is part of the button's name, which makes the name itself the check.
  await button(ti, 'Refresh').click()
  await expect(button(ti, 'My Pending 1')).toBeVisible()
  await openFirstTask(ti, 'My Pending')
  await expectScreen(ti, 'Forecast Plan')
  await expect(ti.getByText('Too little for the season')).toBeVisible()
  await showTab(ti, 'SKUs')
  await tick(ti, small)
  await button(ti, 'Edit').click()
  await chooseUnit(ti, 'KG/LTR')
  // The first two entries now make 300 instead of 100, and the third stays at 80. The other SKUs
  // are left as they were planned.
  await saveQuantities(ti, { [small]: [160, 140, 80] })
  await submitPlan(ti)
  // The approver's screen has stayed open meanwhile. The same key press that was answered with a
  // refusal now finds the new submission and makes the verdict open for a decision again.
  await verdictButton(rsm, 'Nashik', 'Sent back').press('Enter')
  await expect(verdictButton(rsm, 'Nashik', 'Pending')).toBeEnabled()

  // The order of the array is the order of approval. Each manager approves one month, is refused,
  // and gets through after approving the N+1 month as well, so the refusal shows that a single
  // month isn't enough. With the last one, ds, the forecast is completed rather than submitted
  // further.
  for (const manager of [rsm, zm, ds]) {
    await openApproval(manager)
    await approveAll(manager)
    await button(manager, 'Submit').click()
    await answerBox(manager, 'You have to Approve all locations before Submit.')
    await chooseView(manager, 'Month', 'N+1 Month')
    await approveAll(manager)
    await button(manager, 'Submit').click()
    await answerBox(manager, manager === ds ? 'has been completed' : 'has been submitted')
    await expect(button(manager, 'My Pending 0')).toBeVisible()
  }
  await button(ti, 'Refresh').click()
  await expect(button(ti, 'Completed 2')).toBeVisible()

  // The ad hoc quantity builds on the forecast completed just above, which is picked from the
  // Completed list. Without the approvals of the loop there would be no such forecast of this run
  // to choose.
  await openAdhocTasks(ti)
  await button(ti, 'New Adhoc Forecast').click()
  await expectScreen(ti, 'Select Forecast')
  await openFirstTask(ti, 'Completed')
  await enterAdhoc(ti, { [small]: 45 })
  await expect(button(ti, 'In Progress 1')).toBeVisible()

  await openAdhocTasks(rsm)
  await openFirstTask(rsm, 'My Pending')
  await expect(locationRows(rsm)).toHaveCount(1)
  await expect(button(rsm, 'Download')).toBeVisible()
  await chooseView(rsm, 'View', 'APPROVE')
  await chooseView(rsm, 'Compare', 'SPLIT')
  await expect(gridRows(rsm).locator('.figure').nth(2)).toHaveText('45')
  await chooseView(rsm, 'View', 'SUMMARY APPROVAL')
  // Saving a rejection is enough to send the quantity back: no Submit follows, and the screen
  // returns to the summary by itself.
  await rejectLocation(rsm, 'Nashik', 'No stock for it')
  await button(rsm, 'Save').click()
  await answerBox(rsm, 'Your decisions have been saved.')
  await expectScreen(rsm, 'Adhoc FC Summary')

  await button(ti, 'Refresh').click()
  await expect(button(ti, 'My Pending 1')).toBeVisible()
  await openFirstTask(ti, 'My Pending')
  await expectScreen(ti, 'Adhoc Forecast')
  await expect(ti.getByText('No stock for it')).toBeVisible()
  await enterAdhoc(ti, { [small]: 35 })

  // By now the seller has replaced 45 with 35, and each level must show the new figure. Unlike in
  // the forecast loop, the decisions are saved before Submit.
  for (const manager of [rsm, zm, ds]) {
    await openAdhocTasks(manager)
    await openFirstTask(manager, 'My Pending')
    await approveAll(manager)
    await button(manager, 'Save').click()
    await answerBox(manager, 'Your decisions have been saved.')
    await chooseView(manager, 'View', 'PLANNER')
    await expect(gridRows(manager).locator('.figure').first()).toHaveText('35')
    await button(manager, 'Submit').click()
    await expect(manager.getByRole('alertdialog')).toContainText('The ad hoc forecast of')
    // count() reads the page once and doesn't retry. The dialog is awaited first, so that the
    // number is taken while it is open, when no Submit button may be found.
    expect(await button(manager, 'Submit').count()).toBe(0)
    await answerBox(manager, 'The ad hoc forecast of')
    await expectScreen(manager, 'Adhoc FC Summary')
  }
  await button(ti, 'Refresh').click()
  await expect(button(ti, 'Completed 1')).toBeVisible()
})

/** Holds back a read of the approval, and counts how often it is begun. */
async function holdReads(page: Page) {
  // The release function is a placeholder until the promise below is made. A promise runs its
  // executor at once, so the real one is in place before the route is set up. Callers keep the
  // object itself, since its count goes on changing.
  const held = { reads: 0, release: () => {} }
  const isReleased = new Promise<void>((resolve) => (held.release = resolve))
  await page.route('**/RequestSummary_Details', async (route) => {
    held.reads++
    // All held reads wait for the same promise. After the release, later reads pass without delay
    // but are still counted.
    await isReleased
    // Continuing fails if the page has dropped the request in the meantime, and that must not fail
    // the test.
    await route.continue().catch(() => {})
  })
  return held
}

// One decision of each kind is made before going down a level: Jalgaon approved, Pune sent back,
// Nashik left open. The rest of the test checks that these outlast the visit, the changes of view
// and two attempts to leave.
test('a zone manager looks into a region, where he decides nothing, and his decisions are still there', async ({
  page,
}) => {
  await signIn(page, 'zm')
  await openForecasts(page)
  await expect(await tasksUnder(page, 'My Pending')).toHaveText([/West.*Waits for you/])
  await openApproval(page)
  await expectAccessible(page)
  await verdictButton(page, 'Jalgaon Region', 'Pending').click()
  await rejectLocation(page, 'Pune Region', 'Too little')
  await button(page, 'Nashik Region').click()
  await expect(verdictButton(page, 'Niphad', 'Pending')).toBeDisabled()
  await expect(button(page, 'Submit')).toBeHidden()

  await button(page, 'Information').click()
  await page.getByRole('searchbox', { name: 'Search location' }).fill('nash')
  await expect(page.getByRole('dialog').getByRole('listitem')).toHaveText([/Nashik\s*Not submitted/])
  await button(page, 'Close').click()

  // The hold has to be in place before Back is pressed. While the read hangs, two more presses
  // arrive, and the count of 1 afterwards shows that they began no further read.
  const held = await holdReads(page)
  for (let presses = 0; presses < 3; presses++) await button(page, 'Back').press('Enter')
  held.release()
  await expect(verdictButton(page, 'Jalgaon Region', 'Approved')).toBeEnabled()
  expect(held.reads).toBe(1)
  await chooseView(page, 'View', 'APPROVE')
  await chooseView(page, 'Show', 'QUANTITY')
  await chooseView(page, 'Unit', 'CASES')
  await chooseView(page, 'View', 'SUMMARY APPROVAL')
  await expect(verdictButton(page, 'Pune Region', 'Sent back')).toBeEnabled()
  // Both ways out must ask, and Stay must keep the decisions, as the Approved verdict after the
  // loop confirms.
  for (const wayOut of ['Home', 'Back']) {
    await button(page, wayOut).click()
    await answerBox(page, "This approval isn't saved. Leave it?", 'Stay')
  }
  await expect(verdictButton(page, 'Jalgaon Region', 'Approved')).toBeVisible()
  await chooseView(page, 'View', 'OVERALL')
  // Jalgaon is approved and Pune has its verdict, so the message names the one region without a
  // decision.
  await button(page, 'Submit').click()
  await answerBox(page, 'Nashik Region has not been approved.')
  // The approval of one month alone can't be saved.
  await button(page, 'Back').click()
  await answerBox(page, "This approval isn't saved.", 'Leave')

  await button(page, 'Location Level').click()
  await confirmChoice(page, 'Location Level', 'Territory Level')
  await expect(page.getByText('ZM · Territory Level')).toBeVisible()
  await expect(await tasksUnder(page, 'My Pending')).toHaveText([/Nashik.*With .*New/])
  await openFirstTask(page, 'In Progress')
  await expectScreen(page, 'Forecast Plan')
  await expect(button(page, 'Add')).toBeDisabled()
})

test('a regional manager pages, ticks, filters and downloads', async ({ page }) => {
  await signIn(page, 'rsm')
  await openApproval(page)
  // A verdict moves on with each press: Pending becomes Approved, and the next press asks for a
  // reason. Closing that question without one leaves Pending, not the earlier Approved.
  await verdictButton(page, 'Niphad', 'Pending').click()
  await verdictButton(page, 'Niphad', 'Approved').click()
  await button(page, 'Reject').click()
  await answerBox(page, 'Please Enter Reason For Reject Request.')
  await button(page, 'Close').click()
  await expect(verdictButton(page, 'Niphad', 'Pending')).toBeVisible()

  await verdictButton(page, 'Niphad', 'Pending').click()
  await chooseView(page, 'View', 'APPROVE')
  // The view opens at the first location, so there is nothing before it. Niphad comes next, still
  // with the approval given in the summary.
  await button(page, 'Previous Location').click()
  await answerBox(page, 'This is First Page')
  await button(page, 'Next Location').click()
  await expect(verdictButton(page, 'Niphad', 'Approved')).toBeVisible()
  await button(page, 'By Location').click()
  await answerBox(page, 'Select any Product')
  // Ten ticks are allowed, so the eleventh brings the message. The rows are found by the position
  // they state, not by their order in the document.
  for (let place = 1; place <= 11; place++)
    await page.locator(`[aria-posinset="${place}"]`).getByRole('checkbox').click()
  await answerBox(page, "Max 10 SKU's Allowed.")
  await expectAccessible(page)
  await button(page, 'By Location').click()
  const plannedThere = page.getByRole('dialog').getByRole('listitem').filter({ hasText: 'Niphad' }).first()
  await expect(plannedThere.getByText(/\d (g|kg|ml|L)$/)).toBeVisible()
  await button(page, 'Close').click()

  await chooseView(page, 'View', 'SUMMARY APPROVAL')
  await applyFilter(page, { Territory: ['Sinnar'] })
  await expect(locationRows(page)).toHaveText([/Sinnar/])
  await chooseView(page, 'View', 'PLANNER')
  const { Forecast } = await downloadWorkbook(button(page, 'Download'))
  // A set drops repeated rows. The download must hold the filtered territory and its total, and no
  // other location.
  expect(new Set(Forecast!.map(({ Location }) => Location))).toEqual(new Set(['Sinnar', 'Total']))
  await button(page, 'Show All').click()
  await expect(button(page, 'Submit')).toBeVisible()
})

test('thresholds recolour the locations at once, and outlive a reload', async ({ page }) => {
  const red = page.getByRole('slider', { name: 'Red threshold' })
  const amber = locationRows(page).locator('.figure.tone-amber')
  await signIn(page, 'rsm')
  await openApproval(page)
  await button(page, 'Colours').click()
  await red.fill('0')
  await button(page, 'OK').click()
  // Only the territory that has planned nothing stays red.
  await expect(locationRows(page).locator('.figure.tone-red')).toHaveCount(1)
  // count() doesn't wait, so it is read after the assertion on the red figures has seen the new
  // colours. Taken earlier, it could be the number from before the change.
  const count = await amber.count()

  await page.reload()
  await openFirstTask(page, 'My Pending')
  await button(page, 'Colours').click()
  await expect(red).toHaveValue('0')
  // The Colours panel is still open here. A CSS locator finds the figures by id and class,
  // whatever the panel does to the accessibility of the page behind it.
  await expect(page.locator('#summaryApprovalTblId .figure.tone-amber')).toHaveCount(count)
  await button(page, 'Reset').click()
  await expect(red).toHaveValue('85')
})

test('a user with two roles chooses one, and plans the reopened month for a territory of a region', async ({
  page,
}) => {
  await signIn(page, 'roles')
  await openForecasts(page)
  // No role is chosen beforehand, so confirming is refused. The month, region and territory
  // questions further down go through without naming a choice.
  await confirmChoice(page, 'Role')
  await answerBox(page, 'Select Role')
  await confirmChoice(page, 'Role', 'TI')
  await expect(await tasksUnder(page, 'My Pending')).toHaveCount(2)

  await button(page, 'Role').click()
  await confirmChoice(page, 'Role', 'RSM')
  await expect(page.getByText('RSM · Region Level')).toBeVisible()
  await button(page, 'Plan Forecast').click()
  await confirmChoice(page, 'Forecast Month')
  await confirmChoice(page, 'Region')
  await confirmChoice(page, 'Territory')
  await expectScreen(page, 'Forecast Plan')

  await button(page, 'Back').click()
  await expect(page.getByText('RSM · Region Level')).toBeVisible()
  // Going back from the plan must not bring up the month, region or territory question again.
  await expect(page.getByRole('dialog')).toBeHidden()

  await openAdhocTasks(page)
  await confirmChoice(page, 'Role', 'TI')
  await button(page, 'New Adhoc Forecast').click()
  await confirmChoice(page, 'Territory')
  await expectScreen(page, 'Select Forecast')
  await openFirstTask(page, 'Completed')
  await page
    .getByRole('textbox', { name: /^Ad hoc quantity/ })
    .first()
    .fill('30')
  // The quantity was typed by hand just above, into whichever SKU comes first. The empty map adds
  // none to it, and the call is made for the rest of the entry.
  await enterAdhoc(page, {})
  await expect(page.getByText('TI · Territory Level')).toBeVisible()
  await expect(button(page, 'In Progress 1')).toBeVisible()
})

test('the IB/EX seller finds his plan sent back', async ({ page }) => {
  await signIn(page, 'ti_ibex')
  await openForecasts(page, 'IB/EX Workflows')
  await expect(await tasksUnder(page, 'My Pending')).toContainText(['Sent back'])
  await expectAccessible(page)
})
