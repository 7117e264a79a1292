/*
 * Walks a collection plan from the seller's entry through the managers' verdicts, each person on a
 * page of his own against one shared service. Amounts returned by the ticking helper are added up
 * in the test and compared with the totals on the screens, so a plan can be followed from one
 * level to the next. Other people's changes are made directly at the service between two presses,
 * and the line fixture loses single requests or answers by name. The order of these steps decides
 * which conflict arises, so moving one changes what is tested.
 */
import type { Page } from '@playwright/test'
import { demoPlaceOf } from '../../service/server/places'
import {
  SAVED,
  SUBMITTED,
  customerTicks,
  openCollection,
  openFirstVersion,
  plannerOf,
  sendPlanBack,
  toggleCustomers,
  totalPlan,
} from '../steps/collectionSteps'
import {
  approveAll,
  confirmChoice,
  locationRows,
  openFirstTask,
  rejectLocation,
  tasksUnder,
  verdictButton,
} from '../steps/planningSteps'
import { cutBeforeService, losingAnswer, openSync, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  goOffline,
  openMenu,
  signIn,
  unsentRows,
  waitUntilStored,
} from '../steps/tova'

/**
 * Presses a button and then answers the box that follows. The box has to contain the given text,
 * so a different message fails the walk here and not at some later step.
 */
async function press(page: Page, caption: string, answer: string | RegExp) {
  await button(page, caption).click()
  await answerBox(page, answer)
}

/**
 * The verdicts are saved before the submission, and arriving at the list shows that the plan has
 * left this level.
 */
async function approveAndSubmit(page: Page) {
  await approveAll(page)
  await press(page, 'Save', SAVED)
  await press(page, 'Submit', SUBMITTED)
  await expectScreen(page, 'Collection Planning')
}

test('a plan is made without a signal, sent back, corrected and approved up to the top', async ({
  page,
  context,
  phoneOf,
}) => {
  test.slow()
  await signIn(page, 'ti')
  await waitUntilStored(page)
  await openCollection(page, 'My Pending')
  // Has to happen while there is a connection: the reload further down is made offline and finds
  // the plan only on the device.
  await press(page, 'Download for offline use', 'Data Refreshed Successfully')
  await button(page, 'Home').click()

  await goOffline(page)
  await page.reload()
  await openCollection(page, 'My Pending')
  await expect(button(page, 'Submit')).toBeDisabled()
  await button(page, 'Plan for 0-30 days').click()
  // An empty choice is refused and the dialog stays open, so the tick on the next line is made in
  // the same dialog.
  await press(page, 'OK', 'Select at least One Customer.')
  await customerTicks(page).first().click()
  await expectAccessible(page)
  await button(page, 'Close').click()
  // Leaving drops the tick on the first customer. The next choice takes only the second, and the
  // button then has to count 1; a tick that had survived would make it 2.
  await answerBox(page, "This choice isn't in the plan yet. Leave it?", 'Leave')
  const young = await toggleCustomers(page, '0-30', [1])
  // The word boundary keeps 11 of or 21 of from passing as 1 of.
  await expect(button(page, 'Customers of 0-30 days')).toContainText(/\b1 of/)
  await press(page, 'Save', 'It waits on this device')
  const old = await toggleCustomers(page, '91-180', [0, 1])
  await press(page, 'Save', 'It waits on this device')
  await expectAccessible(page)
  await press(page, 'Submit', SUBMITTED)
  await expect(button(page, 'Save')).toBeHidden()
  // Both brackets count towards the total: 1.20 for the young dues and 3.40 for the old ones would
  // show as 4.60.
  await expect(totalPlan(page)).toHaveText((young + old).toFixed(2))
  await openSync(page)
  await page.getByRole('tab').last().click()
  // A list of one pattern demands exactly one row, so two saves and a submission of the same plan
  // have to end up as one request.
  await expect(unsentRows(page)).toHaveText([/CPL.*Nashik.*Waiting/s])
  await context.setOffline(false)
  await press(page, 'Send Requests', 'Sync Completed!!')

  const rsm = await phoneOf('rsm')
  await openCollection(rsm, 'My Pending')
  await expect(locationRows(rsm).first()).toContainText((young + old).toFixed(2))
  await rejectLocation(rsm, 'Nashik', 'Add the second month.')
  await press(rsm, 'Save', SAVED)
  // A location that is sent back blocks the submission of the whole level until it has been
  // corrected and approved.
  await press(rsm, 'Submit', 'Approve all Location to Submit.')
  await expectAccessible(rsm)

  await openCollection(page, 'Sent back')
  // The list of plans sent back only points to the place where the plan can be changed, so the
  // walk goes on from My Pending.
  await expect(page.getByText('open it under "My Pending"')).toBeVisible()
  await openCollection(page, 'My Pending')
  await expect(page.getByText('Add the second month.')).toBeVisible()
  // There is no Save before the Submit here, so the submission itself has to take the new month
  // along.
  const added = await toggleCustomers(page, '31-60', [0])
  await press(page, 'Submit', SUBMITTED)
  await press(page, 'Send Requests', 'Sync Completed!!')
  await expect(totalPlan(page)).toHaveText((young + old + added).toFixed(2))
  await expect(button(page, 'Send Requests')).toBeHidden()

  await openCollection(rsm, 'My Pending')
  await verdictButton(rsm, 'Nashik', 'Pending').click()
  await button(rsm, 'Nashik').click()
  // The old amount is left out on purpose. Both customers of 91-180 days were ticked by the
  // seller, so pressing the second unticks it, and the helper's result stands for what the bracket
  // still holds. With 5 and 3 in that bracket, 5 is added and not 8.
  const total = (young + added + (await toggleCustomers(rsm, '91-180', [1]))).toFixed(2)
  await press(rsm, 'Update', 'updated successfully')
  await expect(locationRows(rsm).first()).toContainText(total)
  // The manager's own change to the figures must not undo the verdict he gave before he opened the
  // plan.
  await expect(verdictButton(rsm, 'Nashik', 'Approved')).toBeVisible()
  await approveAndSubmit(rsm)

  // The order matters: a plan reaches the next level only when the one below has submitted it.
  for (const account of ['zm', 'ds']) {
    const manager = await phoneOf(account)
    await openCollection(manager, 'My Pending')
    await expect(manager.getByText('*Values in Crores')).toBeVisible()
    await approveAndSubmit(manager)
  }

  await openCollection(page, 'Completed')
  // The seller finds the total as the manager changed it, not the one he sent himself.
  await expect(totalPlan(page)).toHaveText(total)
})

test('hidden rows count, a location that has not submitted waits, and a lower level can only be read', async ({
  page,
}) => {
  await signIn(page, 'zm')
  await openCollection(page, 'My Pending')
  await expect(locationRows(page).first()).toContainText('Not submitted yet')
  await expect(button(page, 'Submit')).toBeDisabled()
  // The names are read once and without a retry, which works because the checks above have already
  // waited for the rows.
  const names = await locationRows(page).locator('.name .strong').allInnerTexts()
  const [open, beside] = names.map((name) => name.trim()) as [string, string]

  await button(page, open).click()
  // One level further down the verdict is shown but can't be pressed, and there is nothing to
  // save.
  await expect(verdictButton(page, 'Nashik', 'Pending')).toBeDisabled()
  await expect(button(page, 'Save')).toBeHidden()
  await button(page, 'Back').click()

  await rejectLocation(page, beside, '')
  // How many presses of the colour button hide the second row depends on its figures: two if it
  // has a green one, otherwise one. The count is taken before the first press, while the row is
  // still shown.
  const hides = (await locationRows(page).nth(1).locator('dd.tone-green').count()) ? 2 : 1
  // The name is matched by its beginning only, so the same button is found again whatever follows
  // the colon.
  for (let presses = 0; presses < hides; presses++)
    await page.getByRole('button', { name: /^Colour:/ }).click()
  await expect(button(page, beside)).toBeHidden()
  // Saved while the row is hidden, and its verdict still has to be stored: the next line looks for
  // it as Sent back.
  await press(page, 'Save', SAVED)
  // One button leads through the verdicts, from Sent back to Pending and on to Approved. The press
  // on Approved is followed by Process, after which the location stands at Pending again.
  await verdictButton(page, beside, 'Sent back').click()
  await verdictButton(page, beside, 'Pending').click()
  await verdictButton(page, beside, 'Approved').click()
  await button(page, 'Process').click()
  await expect(verdictButton(page, beside, 'Pending')).toBeVisible()

  // A key press goes to the button without the check that Playwright makes before a click, whether
  // it is enabled. The refusal has to leave the verdict as it was.
  await verdictButton(page, open, 'Pending').press('Enter')
  await answerBox(page, `${open} has not submitted yet.`)
  await expect(verdictButton(page, open, 'Pending')).toBeVisible()
})

test('a plan is sent back as often as the manager says so, and never again once it was corrected', async ({
  page,
  service,
  line,
}) => {
  const territory = demoPlaceOf(service.company)
  const submitPlan = await plannerOf(service, 'ti')
  await submitPlan(territory.code)
  await signIn(page, 'rsm')
  await openCollection(page, 'My Pending')
  await rejectLocation(page, territory.name, 'Too little.')
  // The service gets the verdict but the page never hears of it, so the page has to offer the same
  // save again.
  line.SaveApprovalStatus = losingAnswer()
  await press(page, 'Save', 'may have arrived')
  delete line.SaveApprovalStatus
  // The seller submits anew before the manager repeats his save. As the manager presses Save
  // himself, the verdict counts for this plan too.
  await submitPlan(territory.code)
  await press(page, 'Save', SAVED)
  await expect(verdictButton(page, territory.name, 'Sent back')).toBeVisible()
  await submitPlan(territory.code)

  // Nashik stands at Sent back, so this finds another location. Changing that one gives the next
  // save something to send, and the save must not send Nashik's old verdict along: its corrected
  // plan has to come out as Pending.
  await page
    .getByRole('button', { name: /: Pending$/ })
    .first()
    .click()
  await press(page, 'Save', SAVED)
  await expect(verdictButton(page, territory.name, 'Pending')).toBeVisible()
})

test('a plan whose sending hangs until the user stops waiting is locked until it is settled', async ({
  page,
  line,
}) => {
  // Installed before the app is opened, so that the timers it sets run on this clock and can be
  // moved forward later.
  await page.clock.install()
  await signIn(page, 'ti_ibex')
  await openCollection(page, 'My Pending', 'IB/EX Workflows')
  await expect(page.getByText('Please count on more of the oldest dues.')).toBeVisible()
  await press(page, 'Save', SAVED)
  // The function given to a Promise runs at once, so the handler is in place before the press
  // below. The promise resolves when the request has got through to it.
  const hasArrived = new Promise<void>(
    (resolve) => (line.SubmitTerritoryCollectionPlan = losingAnswer(() => resolve())),
  )
  await button(page, 'Send Requests').click()
  await hasArrived
  // Time is moved only after the request has arrived. Moving it earlier could end the waiting
  // before there was anything to wait for.
  await page.clock.fastForward(30_000)
  await answerBox(page, 'being sent', 'Stop Waiting')
  await answerBox(page, 'You have stopped waiting')
  // Nobody on the device knows whether the submission counted, so the plan stays closed to changes
  // until a second sending has got an answer.
  await expect(page.getByText("so it can't be changed")).toBeVisible()
  await expect(button(page, 'Save')).toBeHidden()
  line.SubmitTerritoryCollectionPlan = undefined
  await press(page, 'Send Requests', 'Sync Completed!!')
  await expect(button(page, 'Save')).toBeVisible()
})

test("a manager's newer plan and the seller's own both stay until he chooses", async ({ page, service }) => {
  await signIn(page, 'ti')
  await openCollection(page, 'My Pending')
  const mine = (await toggleCustomers(page, '0-30', [0])).toFixed(2)
  await press(page, 'Save', SAVED)
  const submitPlan = await plannerOf(service, 'rsm')
  // Made after the seller's save but before his sending, which is what turns his request into a
  // refused one.
  await submitPlan(demoPlaceOf(service.company).code)

  await press(page, 'Send Requests', '1 request was refused')
  await expect(page.getByText('has saved another plan since')).toBeVisible()
  await expect(button(page, 'Take theirs')).toBeVisible()
  // While the manager's plan stands as submitted, the seller can only take it over. Keeping his
  // own is offered further down, once that plan has been sent back.
  await expect(button(page, 'Keep mine')).toBeHidden()
  await expect(button(page, 'Save')).toBeHidden()
  await expect(totalPlan(page)).toHaveText(mine)

  await sendPlanBack(service, 'Too little.')
  await openMenu(page, 'Workflows', 'Collection Planning')
  await expect((await tasksUnder(page, 'My Pending')).first()).toHaveText(/Nashik.*Refused/s)
  await openFirstTask(page, 'My Pending')
  await expect(button(page, 'Take theirs')).toBeVisible()
  await expectAccessible(page)
  await press(page, 'Keep mine', SAVED)
  await press(page, 'Send Requests', 'Sync Completed!!')
  await expect(button(page, 'Send Requests')).toBeHidden()
  await expect(totalPlan(page)).toHaveText(mine)
})

test("one line's part of a plan can't be saved, also when the plan was sent back meanwhile", async ({
  page,
  service,
}) => {
  // The exact match is needed for All, which would otherwise also be found inside longer texts.
  const chooseLine = async (name: string) => {
    await page.getByRole('combobox', { name: 'Line of Business' }).click()
    await page.getByRole('dialog').getByText(name, { exact: true }).click()
  }
  await signIn(page, 'ti')
  await openCollection(page, 'My Pending')
  const whole = (await toggleCustomers(page, '0-30', [0, 1, 2])).toFixed(2)
  await press(page, 'Save', SAVED)
  await press(page, 'Submit', SUBMITTED)
  await press(page, 'Send Requests', 'Sync Completed!!')
  await expect(totalPlan(page)).toHaveText(whole)

  await sendPlanBack(service, 'Too little.')
  // With a single line chosen, the reason for sending back is still shown but Save is gone.
  // Choosing All brings it back with the whole total, so looking at one line has changed nothing
  // in the plan.
  await chooseLine('Plant Nutrition')
  await expect(page.getByText('Too little.')).toBeVisible()
  await expect(button(page, 'Save')).toBeHidden()
  await chooseLine('All')
  await expect(button(page, 'Save')).toBeVisible()
  await expect(totalPlan(page)).toHaveText(whole)
})

test('a user with two roles chooses role, region and level, and plans for a territory', async ({ page }) => {
  await signIn(page, 'roles')
  await openMenu(page, 'Workflows', 'Collection Planning')
  await confirmChoice(page, 'Role', 'RSM')
  await page.getByRole('dialog', { name: 'Location' }).getByRole('radio').last().click()
  // No value is named, so this only confirms the radio button chosen just before.
  await confirmChoice(page, 'Location')
  await expect(page.locator('#idAreaForCount')).toHaveText(/Total Territories - \d+/)
  await button(page, 'Location Level').click()
  await confirmChoice(page, 'Location Level', 'Zone Level')
  await expect(button(page, 'Completed 0')).toBeVisible()
  await button(page, 'Plan Collection').click()
  await confirmChoice(page, 'Territory')

  // Waits for a digit first, because the reading after it takes the text once, as it stands at
  // that moment.
  await expect(page.locator('#idtotalOverdue')).toHaveText(/\d/)
  const whole = await page.locator('#idtotalOverdue').innerText()
  await page.getByRole('combobox', { name: 'Line of Business' }).click()
  await page.getByText('Plant Nutrition').click()
  await expect(page.locator('#idtotalOverdue')).not.toHaveText(whole)
})

test('the first version types the same plan that the current one shows', async ({
  page,
  phoneOf,
  service,
}) => {
  // Takes the page as an argument because the seller and his manager both use these fields in this
  // walk.
  const entry = (on: Page, slab: string) => on.getByRole('textbox', { name: `Plan for ${slab} days` })
  await signIn(page, 'ti')
  await openFirstVersion(page)
  await expect(button(page, 'Completed 0')).toBeVisible()
  await openFirstTask(page, 'My Pending')
  await expectScreen(page, 'Territory: Nashik')
  await expect(totalPlan(page)).toHaveText('0.00')
  await entry(page, '31-60').fill('9999')
  // Leaving the field is what sets off the check. The focus has to return to the field with the
  // wrong amount, not stay in the one that was clicked.
  await entry(page, '0-30').click()
  await answerBox(page, 'should not be more than overdue amount')
  await expect(entry(page, '31-60')).toBeFocused()
  await entry(page, '31-60').fill('1.25')
  await entry(page, '0-30').fill('40.509')
  await entry(page, '0-30').blur()
  await toggleCustomers(page, '0-30', [0, 2])
  // 40.509 is cut to 40.50 and not rounded, so with 1.25 the total is 41.75; rounding would give
  // 41.76. The two ticked customers don't change an amount that was typed.
  await expect(totalPlan(page)).toHaveText('41.75')
  await expect(page.locator('#idIncentiveOutcomeHeader')).toHaveText(/₹[\d,]+\.\d\d/)
  await expectAccessible(page)
  await press(page, 'Save', SAVED)
  const planAsManager = await plannerOf(service, 'rsm')
  // Changes only the bracket in which the seller enters nothing more, so his submission has to go
  // through and keep the 2.25.
  await planAsManager(demoPlaceOf(service.company).code, 'SAVE', { '31-60': 2.25 })
  await press(page, 'Submit', SUBMITTED)
  await expect(await tasksUnder(page, 'In Progress')).toHaveCount(1)

  await test.step('a plan in progress takes the button for a new one only from the list where it was opened', async () => {
    await goHome(page)
    await openFirstVersion(page)
    await openFirstTask(page, 'In Progress')
    await expectScreen(page, 'Territory: Nashik')
    await page.goBack()
    await expectScreen(page, 'Collection Plans')
    await expect(button(page, 'Plan Collection')).toBeHidden()
    // The list is in the history twice. The first step back reached the visit on which the plan
    // was opened; these four lead through the screens before it to the older visit, where the
    // button must still be there.
    for (const earlier of ['Collection Summary', 'All Functions', 'Dashboard', 'Collection Plans']) {
      await page.goBack()
      await expectScreen(page, earlier)
    }
    await expect(button(page, 'Plan Collection')).toBeVisible()
  })

  const rsm = await phoneOf('rsm')
  await openFirstVersion(rsm)
  await openFirstTask(rsm, 'My Pending')
  await button(rsm, 'Nashik').click()
  await expect(entry(rsm, '0-30')).toHaveValue('40.5')
  await expect(button(rsm, 'Submit')).toBeHidden()
  await press(rsm, 'Save', SAVED)
  await button(rsm, 'Back').click()
  // The seller's 40.50 and the manager's 2.25 make 42.75. With the seller's own 1.25 it would have
  // been 41.75.
  await expect(locationRows(rsm).first()).toContainText('42.75')
  // Keeps what stands before the first L, which is the amount without its unit. A blank left at
  // its end does no harm, as toHaveText evens out white space.
  const regionPlan = (await rsm.locator('#totalPercentage').innerText()).split('L')[0]!
  await verdictButton(rsm, 'Nashik', 'Pending').click()
  await button(rsm, 'Consolidated Plan').click()
  await expectScreen(rsm, /^Region: /)
  await expect(totalPlan(rsm)).toHaveText(regionPlan)
  await button(rsm, 'Customers of 0-30 days').click()
  await expect(customerTicks(rsm).first()).toBeVisible()
  // Goes back over the customers and the consolidated plan in one go. The verdict given before
  // that was not saved yet and has to be there still.
  await rsm.evaluate(() => history.go(-2))
  await expect(verdictButton(rsm, 'Nashik', 'Approved')).toBeVisible()
  await press(rsm, 'Save', SAVED)

  await openCollection(rsm, 'My Pending')
  await button(rsm, 'Nashik').click()
  await expect(totalPlan(rsm)).toHaveText('42.75')
  // The customers ticked in the first version, numbers 0 and 2, are counted in the current one as
  // well.
  await expect(button(rsm, 'Customers of 0-30 days')).toContainText(/\b2 of/)
})

test("a seller's plan replaces nothing of his manager's that he hasn't seen, also after a lost answer", async ({
  page,
  service,
  line,
}) => {
  const entry = page.getByRole('textbox', { name: 'Plan for 0-30 days' })
  const territory = demoPlaceOf(service.company).code
  const planAsManager = await plannerOf(service, 'rsm')
  await signIn(page, 'ti')
  await openFirstVersion(page)
  await openFirstTask(page, 'My Pending')
  await entry.fill('10')
  line.UpdateCollectionPlanData = losingAnswer()
  await press(page, 'Save', 'may have arrived')
  delete line.UpdateCollectionPlanData
  // The seller's 10 got to the service but he had no answer. The manager now writes over it, so
  // repeating the save blindly would wipe out a 77 that the seller has never seen.
  await planAsManager(territory, 'SAVE', { '0-30': 77, '31-60': 2 })

  await press(page, 'Save', '0-30 days: 77.00, yours 10.00')
  // His own 10 stays in the field and the manager's 2 for 31-60 days is taken in, which makes
  // 12.00. Only the second Save, made with the 77 in view, replaces it.
  await expect(totalPlan(page)).toHaveText('12.00')
  await press(page, 'Save', /saved successfully.*It also has what others have changed/s)

  line.SubmitCollectionPlan = losingAnswer()
  await press(page, 'Submit', 'may have arrived')
  delete line.SubmitCollectionPlan
  await sendPlanBack(service, 'Too little')
  // The lost submission had counted and has been answered by sending the plan back. Pressing again
  // must first show him the reason, so nothing is sent this time.
  await press(page, 'Submit', /^Nothing was sent.*Too little/s)
  await expect(page.getByText('Too little')).toBeVisible()
  // This time the request is cut off before the service, yet the page shows the same message as
  // for a lost answer, since it can't tell the two apart.
  line.SubmitCollectionPlan = cutBeforeService
  await press(page, 'Submit', 'may have arrived')
  delete line.SubmitCollectionPlan
  await planAsManager(territory)
  await entry.fill('11')
  // The manager's submission came first, so the plan is under way without the 11. The message has
  // to name that entry, or the seller would believe it was included.
  await press(page, 'Submit', /successfully submited.*without these entries of yours.*0-30 days: 11\.00/s)
  await expect(await tasksUnder(page, 'In Progress')).toHaveCount(1)
})

test('the overdue list continues to the plans, and Back returns to it', async ({ page }) => {
  await signIn(page, 'ti')
  await button(page, 'Overdue by Customer').click()
  await button(page, 'Continue to Collection Planning').click()
  await expect(button(page, 'My Pending 1')).toBeVisible()
  await button(page, 'Back').click()
  await expect(button(page, 'Continue to Collection Planning')).toBeVisible()
})
