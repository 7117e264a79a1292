/*
 * Walks through the first version of forecast planning, from ticking SKUs to the last approval,
 * and through what may go wrong between two people or on a bad line. Helpers start from the home
 * screen, fill in quantities and percentages, and approve what is pending. The tests then let a
 * manager's change, a second phone, a lost signal or a lost answer fall between two steps of the
 * seller. What matters there is the moment of the interruption, so moving such a line up or down
 * changes what is tested.
 */
import type { Locator, Page } from '@playwright/test'
import type { Material } from '../../service/company'
import { firstLaddersOf } from '../../service/features/forecast/first/plans'
import {
  chooseUnit,
  chooseView,
  forecastSample,
  openPlan,
  planInFirstVersion,
  planRows,
  sendForecastBack,
  tick,
} from '../steps/forecastSteps'
import { confirmChoice, openFirstTask, rejectLocation, tasksUnder } from '../steps/planningSteps'
import { losingAnswer, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goOffline,
  goHome,
  signIn,
  tab,
  unsentRows,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const onlineSwitch = (page: Page) => page.getByRole('switch', { name: 'Online' })
/**
 * The text is matched as a part and without regard to case, so a SKU whose name is contained in
 * another's would find both rows.
 */
const rowOf = (page: Page, name: string) => planRows(page).filter({ hasText: name })
const showPlanned = (page: Page) => tab(page, /^Planned/).click()
const percentages = (page: Page) => page.getByRole('textbox', { name: /Percentage/ })

async function launch(page: Page, caption: string) {
  await goHome(page)
  await button(page, caption).click()
}

async function openTask(page: Page, list: string) {
  await launch(page, 'Forecast Summary')
  await openFirstTask(page, list)
}

/**
 * The list starts at the manager's own level, so the level is changed first. Where several tasks
 * name the territory, the first is opened.
 */
async function openTerritory(page: Page, list: string, territory: string) {
  await launch(page, 'Forecast Summary')
  await button(page, 'Location Level').click()
  await confirmChoice(page, 'Location Level', 'Territory Level')
  await (await tasksUnder(page, list)).filter({ hasText: territory }).first().click()
}

/**
 * Each case gives what is typed, the message and what stays in the field. Leading digits survive,
 * so 12abc leaves 12, while 0 and 0.5 are cleared. The field is checked while the message is still
 * up, and only then is the message answered, which frees the page for the next case.
 */
async function expectRefusals(page: Page, field: Locator) {
  for (const [typed, message, left] of [
    ['0', 'Value Must Be Greater Than Zero.', ''],
    ['0.5', 'Value Must Be Greater Than Zero.', ''],
    ['12abc', 'Please Enter Numbers Only.', '12'],
    ['abc', 'Please Enter Numbers Only.', ''],
  ] as const) {
    await field.fill(typed)
    await field.press('Enter')
    await expect(page.getByText(message)).toBeVisible()
    await expect(field).toHaveValue(left)
    await answerBox(page, message)
  }
}

/**
 * Fills one card per SKU and saves them together. The SKUs must already be open for entry.
 * Whatever was entered before for a SKU not named here is saved along with them.
 */
async function enterAll(page: Page, entries: [name: string, quantity: number, outlook: string][]) {
  await button(page, 'Show as List').click()
  for (const [name, quantity, outlook] of entries) {
    const card = page.getByRole('group', { name, exact: true })
    await card.getByRole('textbox').fill(String(quantity))
    await card.getByRole('button', { name: outlook }).click()
  }
  await button(page, 'Save').click()
}

/**
 * Expects the percentages to be open already. Values go into the fields by position, and a field
 * without a value keeps what it has: with no values at all, this only confirms. OK is looked for
 * inside the named dialog, so another OK can't be pressed by mistake.
 */
async function submit(page: Page, ...percents: string[]) {
  for (const [place, percent] of percents.entries()) await percentages(page).nth(place).fill(percent)
  await button(page, 'Continue').click()
  await page.getByRole('dialog', { name: 'Submit the Forecast?' }).getByRole('button', { name: 'OK' }).click()
}

async function approveAndSubmit(page: Page) {
  const pending = page.getByRole('button', { name: /^Show .*, pending$/ })
  // count() doesn't wait, so a first pending location must be on show before it is read. That also
  // means at least one has to be pending.
  await expect(pending.first()).toBeVisible()
  // An approved location drops out of the pending ones, so the first is a new one in each round.
  // Waiting for the smaller number, say 3 to 2, keeps the next round from pressing the location
  // just done.
  for (let left = await pending.count(); left > 0; left--) {
    await pending.first().click()
    await page.getByRole('button', { name: /: Pending$/ }).click()
    await expect(pending).toHaveCount(left - 1)
  }
  await button(page, 'Submit').click()
  await answerBox(page, /has been (submitted|completed)/)
  await expectScreen(page, 'Forecast Summary')
}

test('a plan is sent back, corrected and approved up to the country', async ({ page, service, phoneOf }) => {
  // Triples the time limit, since four people take their turns here.
  test.slow()
  const { name: product, skus } = forecastSample(service)[0]!
  // The product needs four SKUs: three are planned, and the fourth shows what the picker still
  // offers after saving.
  const [a, b, c, left] = skus.map(({ name }) => name) as [string, string, string, string]
  const category = skus[0]!.product.category.name
  await signIn(page, 'ti')
  await launch(page, 'Forecast Summary')
  await expect(await tasksUnder(page, 'Error')).toHaveCount(1)
  await button(page, 'Plan Forecast').click()
  await page.getByRole('searchbox').fill(product)
  await chooseView(page, 'Group', category)
  for (const name of [a, b, c]) await tick(page, name)
  await expectAccessible(page)
  await button(page, 'Plan SKUs').click()
  await chooseUnit(page, 'KG/LTR')

  await expectRefusals(page, page.getByRole('textbox'))
  await button(page, 'Tentative').click()
  await button(page, 'Next').click()
  await answerBox(page, 'Enter Forecast Qty.')
  // A second press takes the outlook off again. That is why Save, a few steps later, complains
  // about the missing outlook and not about the quantity.
  await button(page, 'Tentative').click()
  // The letters are refused and the digits stay, so 100 is what this SKU goes on with. Together
  // with the 50 and 7 entered below it makes the 157 checked later.
  await page.getByRole('textbox').fill('100kg')
  await page.getByRole('textbox').press('Enter')
  await answerBox(page, 'Please Enter Numbers Only.')
  await button(page, 'Save').click()
  await answerBox(page, 'Select Sales Outlook.')
  await button(page, 'Guaranteed').click()
  await expectAccessible(page)
  await enterAll(page, [
    [b, 50, 'Tentative'],
    [c, 7, 'Not Sure'],
  ])
  await answerBox(page, 'has been saved')
  // Saving returns to the picker with the search and the group unchanged. Only the planned SKUs
  // have gone from it.
  await expect(page.getByRole('checkbox', { name: left, exact: true })).toBeVisible()
  await expect(page.getByRole('checkbox', { name: a, exact: true })).toBeHidden()
  await expect(page.getByRole('searchbox')).toHaveValue(product)
  await expect(button(page, `Group: ${category}`)).toBeVisible()
  await showPlanned(page)
  await expect(planRows(page)).toHaveCount(3)
  await expect(rowOf(page, b)).toContainText('Tentative')

  // Submitted from another view, the quantities must still arrive as they were planned.
  await chooseView(page, 'Level', 'PRODUCT')
  await expect(planRows(page)).toHaveText([/157/])
  await button(page, 'Submit').click()
  await expectRefusals(page, percentages(page).first())
  // The sign is refused but the 120 remains, and it is still there when the plan comes back from
  // the approver.
  await percentages(page).first().fill('120%')
  await percentages(page).first().press('Enter')
  await answerBox(page, 'Please Enter Numbers Only.')
  await percentages(page).last().fill('80')
  // Without values this only confirms, as both percentages have been typed above.
  await submit(page)
  await answerBox(page, 'has been submitted')

  const rsm = await phoneOf('rsm')
  await openTask(rsm, 'My Pending')
  await expect(rsm.getByRole('group', { name: 'Total' })).toContainText('157')
  await button(rsm, 'Submit').click()
  await answerBox(rsm, 'You have to Approve all locations before Submit.')
  await rejectLocation(rsm, 'Nashik', 'Too little for the season')
  await expectAccessible(rsm)
  await button(rsm, 'Save').click()
  await answerBox(rsm, 'Your decisions have been saved.')

  await openTask(page, 'My Pending')
  await expect(page.getByText('Too little for the season')).toBeVisible()
  // Two changes answer the rejection: c is taken out, and a goes from 100 to 300. With b untouched
  // at 50, the download must hold two quantities.
  await tick(page, c)
  await button(page, 'Delete').click()
  await answerBox(page, 'Take this SKU out of the plan?')
  await answerBox(page, 'has been saved')
  await expect(planRows(page)).toHaveCount(2)
  await tick(page, a)
  await button(page, 'Edit').click()
  await chooseUnit(page, 'KG/LTR')
  await enterAll(page, [[a, 300, 'Tentative']])
  await answerBox(page, 'has been saved')
  const [sheet] = Object.values(await downloadWorkbook(button(page, 'Download')))
  // sort() without a comparer orders numbers as text, so 300 comes before 50.
  expect(sheet!.map((row) => row['Forecast Qty (kg / L)']).sort()).toEqual([300, 50])
  await button(page, 'Submit').click()
  await expect(percentages(page).first()).toHaveValue('120')
  await submit(page)
  await answerBox(page, 'has been submitted')

  await openTask(rsm, 'My Pending')
  await approveAndSubmit(rsm)

  const zm = await phoneOf('zm')
  // A territory below the zone manager is there to be read: View stands in for editing, the
  // percentages are disabled, and neither Delete, Continue nor Save is offered.
  await openTerritory(zm, 'In Progress', 'Nashik')
  await expect(button(zm, 'View')).toBeVisible()
  await expect(button(zm, 'Delete')).toBeHidden()
  await button(zm, 'Months').click()
  await expect(percentages(zm).first()).toBeDisabled()
  await expect(button(zm, 'Continue')).toBeHidden()
  await button(zm, 'Close').click()
  await tick(zm, a)
  await button(zm, 'View').click()
  await chooseUnit(zm, 'KG/LTR')
  await expect(zm.getByRole('textbox')).toBeDisabled()
  await expect(button(zm, 'Save')).toBeHidden()

  await openTask(zm, 'My Pending')
  await button(zm, 'Drill Down').click()
  await expect(button(zm, 'Nashik: Approved')).toBeDisabled()
  await expect(button(zm, 'Submit')).toBeHidden()
  await button(zm, 'Back').click()
  await expect(button(zm, 'Submit')).toBeVisible()

  // The locator is looked up again at each use. After paging on to another location below and
  // going back, it must still find the region left earlier marked as current and scrolled into
  // view.
  const lastRegion = zm.getByRole('button', { name: /^Show .* Region/ }).last()
  await lastRegion.click()
  await button(zm, 'Drill Down').click()
  await expect(button(zm, 'Submit')).toBeHidden()
  await button(zm, 'Next Location').click()
  await button(zm, 'Back').click()
  await expect(lastRegion).toHaveAttribute('aria-current', 'true')
  await expect(lastRegion).toBeInViewport()
  // Approving works only from the top level. One level down there is no Submit, so Back has to
  // come first.
  await approveAndSubmit(zm)

  const ds = await phoneOf('ds')
  await openTask(ds, 'My Pending')
  await approveAndSubmit(ds)

  await openTask(page, 'Completed')
  await expect(rowOf(page, a)).toContainText('300')
  // The completed plan keeps its figures, while the plan opened from My Pending starts without
  // products.
  await openPlan(page, 'My Pending')
  await expect(page.getByText('No products are planned')).toBeVisible()
})

test('a plan is saved and submitted without a signal, and holds the switch until it is sent', async ({
  page,
  context,
  service,
  phoneOf,
}) => {
  test.slow()
  const { name } = forecastSample(service)[0]!.skus[0]!
  await signIn(page, 'ti')
  await openTask(page, 'My Pending')
  // Turning the switch off stores the data on the device. It has to happen while there is still a
  // signal, since everything up to the sending lives on this copy.
  await onlineSwitch(page).click()
  await answerBox(page, 'Data Downloaded Successfully!')

  await goOffline(page)
  // A reload clears what the page held in memory, so the screens after it show that the stored
  // copy is enough.
  await page.reload()
  await expectScreen(page, 'Forecast Summary')
  await openTask(page, 'My Pending')
  await expect(onlineSwitch(page)).not.toBeChecked()
  await tick(page, name)
  await button(page, 'Plan SKUs').click()
  await chooseUnit(page, 'KG/LTR')
  await enterAll(page, [[name, 77, 'Guaranteed']])
  await answerBox(page, 'Update succesfully!')
  await expect(page.getByText('Your changes wait on this device')).toBeVisible()
  await showPlanned(page)
  await button(page, 'Submit').click()
  await submit(page, '120')
  await answerBox(page, 'Update succesfully!')
  await answerBox(page, 'waits on the device')

  // The submitted plan stays under My Pending because it hasn't left the device. It offers Months,
  // the view in which percentages are read.
  await openFirstTask(page, 'My Pending')
  await expect(button(page, 'Months')).toBeVisible()
  // The signal alone isn't enough: the switch is refused, and leads to the sync screen, as long as
  // a change is unsent. Only after sending can the copy be deleted and the switch go back on.
  await context.setOffline(false)
  await onlineSwitch(page).click()
  await answerBox(page, 'changes that have not been sent')
  await expectScreen(page, 'Sync & Download')
  await page.getByRole('tab').last().click()
  const unsent = unsentRows(page)
  await expect(unsent).toHaveText([/FC1.*Nashik.*Waiting/s])
  await button(page, 'Send Requests').click()
  await answerBox(page, 'Sync Completed!!')
  await expect(unsent).toHaveText([/Sent/])

  await button(page, 'Back').click()
  await onlineSwitch(page).click()
  await answerBox(page, 'Are you Sure?')
  await answerBox(page, 'Data Deleted Successfully!!')
  await expect(onlineSwitch(page)).toBeChecked()

  // A look from another user's phone proves that both the quantity of 77 and the percentage of 120
  // reached the service.
  const rsm = await phoneOf('rsm')
  await openTerritory(rsm, 'In Progress', 'Nashik')
  await expect(rowOf(rsm, name).locator('.figure').first()).toHaveText('77')
  await button(rsm, 'Submit').click()
  await expect(percentages(rsm).first()).toHaveValue('120')
})

// The device works on its stored copy here although the line is up, so it can learn that the
// manager has saved something newer.
test("a manager's newer plan is said above the seller's copy, and takes its place when he chooses so", async ({
  page,
  service,
}) => {
  const [mine, theirs] = forecastSample(service)[0]!.skus
  await signIn(page, 'ti')
  await openTask(page, 'My Pending')
  await onlineSwitch(page).click()
  await answerBox(page, 'Data Downloaded Successfully!')
  await tick(page, mine!.name)
  await button(page, 'Plan SKUs').click()
  await chooseUnit(page, 'KG/LTR')
  await enterAll(page, [[mine!.name, 77, 'Guaranteed']])
  await answerBox(page, 'Update succesfully!')
  // The manager's plan has to come after the seller's own save, so that both exist side by side.
  // The call gives back the name by which the message refers to the manager.
  const manager = await planInFirstVersion(service, theirs!.code)

  await launch(page, 'Forecast Summary')
  await expect((await tasksUnder(page, 'My Pending')).first()).toHaveText(/Nashik.*Waits on this device/s)
  await openFirstTask(page, 'My Pending')
  await expect(page.getByText(`${manager} has saved another plan since`)).toBeVisible()
  // The seller's own row stays until he decides. Taking the other plan asks once more and then
  // leaves only the manager's SKU.
  await expect(rowOf(page, mine!.name)).toBeVisible()
  await button(page, 'Take theirs').click()
  await answerBox(page, 'Your own changes to this plan will be lost')
  await expect(page.getByText('You work on the copy on this device')).toBeVisible()
  await expect(planRows(page)).toHaveText([new RegExp(theirs!.name)])
})

// Three interruptions follow one another: a figure changed behind an open form, a SKU added before
// the submit, and a submit from a second phone while an entry is unsaved.
test("what was on show never undoes a manager's figures, and a submitted forecast can only be read", async ({
  page,
  service,
  phoneOf,
}) => {
  const [mine, theirs, added] = forecastSample(service)[0]!.skus as [Material, Material, Material]
  const { name } = mine
  await signIn(page, 'ti')
  await openTask(page, 'My Pending')
  for (const planned of [name, theirs.name]) await tick(page, planned)
  await button(page, 'Plan SKUs').click()
  await chooseUnit(page, 'CASES')
  await enterAll(page, [
    [name, 50, 'Guaranteed'],
    [theirs.name, 50, 'Guaranteed'],
  ])
  await answerBox(page, 'has been saved')
  await showPlanned(page)
  await chooseView(page, 'Unit', 'CASES')
  for (const planned of [name, theirs.name]) await tick(page, planned)
  await button(page, 'Edit').click()
  await chooseUnit(page, 'CASES')
  // The form already shows 50 for both SKUs when the manager changes the second to 5. Only the
  // first is edited, to 60, so the save must leave the 5 alone and not write back the 50 on show.
  await planInFirstVersion(service, theirs.code)
  await enterAll(page, [[name, 60, 'Tentative']])
  await answerBox(page, 'has been saved')
  await expect(rowOf(page, name).locator('.figure').first()).toHaveText('60')
  await expect(rowOf(page, theirs.name).locator('.figure').first()).toHaveText('5')

  const manager = await planInFirstVersion(service, added.code)
  // The submit is stopped because the plan has gained a SKU that the seller hasn't seen. The plan
  // is read again, which brings the third row.
  await button(page, 'Submit').click()
  await submit(page)
  await answerBox(page, `${manager} has saved another plan since`)
  await expect(planRows(page)).toHaveCount(3)

  await tick(page, name)
  await button(page, 'Edit').click()
  await chooseUnit(page, 'KG/LTR')
  await page.getByRole('textbox').fill('77')

  // A second phone of the same user submits while 77 is typed but not saved here.
  const other = await phoneOf('ti')
  await openTask(other, 'My Pending')
  await button(other, 'Submit').click()
  await submit(other, '120', '80')
  await answerBox(other, 'has been submitted')

  await button(page, 'Save').click()
  // The message has to name the entry that was lost. The field then goes back to the last saved
  // quantity, 60 cases, converted because the form is set to KG/LTR.
  await answerBox(page, /^Nothing was sent.*can no longer be changed.*not saved:\n.*: 77 kg/s)
  await expect(button(page, 'Save')).toBeHidden()
  await expect(page.getByRole('textbox')).toHaveValue(String(60 * mine.conversionFactor))
  await button(page, 'Back').click()
  await expectScreen(page, 'Forecast Plan')
})

test("a manager's newer figure is named before it is replaced or taken out, also after a lost answer", async ({
  page,
  service,
  line,
}) => {
  const [{ name, code }, other] = forecastSample(service)[0]!.skus as [Material, Material]
  const field = page.getByRole('group', { name, exact: true }).getByRole('textbox')
  await signIn(page, 'ti')
  await openTask(page, 'My Pending')
  for (const planned of [name, other.name]) await tick(page, planned)
  await button(page, 'Plan SKUs').click()
  // Closing the entry form without saving must keep both ticks.
  await button(page, 'Close').click()
  await expect(page.getByText('2 of at most 10 ticked')).toBeVisible()
  await button(page, 'Plan SKUs').click()
  await chooseUnit(page, 'CASES')
  // Saving goes through SubmitForecast too, so from here its answer is lost until the entry is
  // deleted again. The seller can't know whether his 50 and 40 arrived.
  line.SubmitForecast = losingAnswer()
  await enterAll(page, [
    [name, 50, 'Guaranteed'],
    [other.name, 40, 'Tentative'],
  ])
  await answerBox(page, 'may have arrived')
  delete line.SubmitForecast
  // The manager's 5 falls between the uncertain save and its repeat. The repeat must therefore
  // name both figures before it replaces anything, and the seller's 50 stays in the field.
  await planInFirstVersion(service, code)
  await button(page, 'Save').click()
  await answerBox(page, `${name} · Forecast Qty: 5 cases, yours 50 cases`)
  await expect(field).toHaveValue('50')
  // Having been told of the 5, the seller may now overwrite it: the next save goes through without
  // another question.
  await field.fill('60')
  await button(page, 'Save').click()
  await answerBox(page, 'has been saved')
  await showPlanned(page)
  await chooseView(page, 'Unit', 'CASES')
  await expect(rowOf(page, name).locator('.figure').first()).toHaveText('60')
  await expect(rowOf(page, other.name).locator('.figure').first()).toHaveText('40')

  await planInFirstVersion(service, code)
  await tick(page, name)
  await button(page, 'Delete').click()
  // Deleting follows the same rule. The first attempt stops at the newer figure and puts 5 on
  // show, and only the second, made with that figure in view, takes the SKU out.
  await answerBox(page, 'Take this SKU out of the plan?')
  await answerBox(page, `${name} · Forecast Qty: 5 cases, yours nothing`)
  await expect(rowOf(page, name).locator('.figure').first()).toHaveText('5')
  await button(page, 'Delete').click()
  await answerBox(page, 'Take this SKU out of the plan?')
  await answerBox(page, 'has been saved')
  await expect(planRows(page)).toHaveText([new RegExp(other.name)])
})

test('a submit without an answer is told as what has become of it', async ({ page, service, line }) => {
  const { code } = forecastSample(service)[0]!.skus[0]!
  // One locator serves all the repeats below, since the dialog stays open after a refusal or a
  // lost answer.
  const confirm = page
    .getByRole('dialog', { name: 'Submit the Forecast?' })
    .getByRole('button', { name: 'OK' })
  await planInFirstVersion(service, code)
  await signIn(page, 'ti')
  await openTask(page, 'My Pending')
  await button(page, 'Submit').click()
  // The forecast is sent back while the percentages are open, so the submit that follows rests on
  // an outdated state and is refused with the new reason.
  sendForecastBack(service, 'Not like this', firstLaddersOf)
  await submit(page, '120', '80')
  await answerBox(page, /^Nothing was sent.*Not like this/s)
  line.SubmitForecast = losingAnswer()
  await confirm.click()
  await answerBox(page, 'may have arrived')
  sendForecastBack(service, 'Too little', firstLaddersOf)
  await confirm.click()
  await answerBox(page, /^Nothing was sent.*Too little/s)
  // The lost answer is still set, so this attempt ends in the same uncertainty as the one before
  // it.
  await confirm.click()
  await answerBox(page, 'may have arrived')
  sendForecastBack(service, 'Still too little', firstLaddersOf)

  // Given up, the plan is read again, and what is sent then is no repeat.
  await page.keyboard.press('Escape')
  // The first Escape closes the confirmation and the second the percentages beneath it, which
  // brings up the question about leaving. Further down a single Escape is enough, as the
  // percentages are to be filled in again.
  await page.keyboard.press('Escape')
  await answerBox(page, "This forecast isn't submitted.", 'Leave')
  await expect(page.getByText('Still too little')).toBeVisible()
  await button(page, 'Submit').click()
  await submit(page, '110')
  await answerBox(page, 'may have arrived')
  delete line.SubmitForecast
  await page.keyboard.press('Escape')
  // The submit with 110 had arrived although its answer was lost. The later 130 can't change it
  // any more, so the message says that the forecast is submitted and names the entry left out.
  await submit(page, '130')
  await answerBox(page, /submitted.*without these entries of yours.*130%/s)
  await expect(await tasksUnder(page, 'In Progress')).toHaveCount(1)
})

test('a reopened month warns of the other one, and the question about its territory can be left', async ({
  page,
}) => {
  // Starts from the summary with a role already chosen. The second month is picked, which brings
  // the warning about the reopened one before the plan opens.
  async function planOtherMonth() {
    await button(page, 'Plan Forecast').click()
    await page.getByRole('radio').nth(1).click()
    await confirmChoice(page, 'Forecast Month')
    await answerBox(page, 'Currentaly reopen month is')
    await expectScreen(page, 'Forecast Plan')
  }
  async function planAsManager() {
    await launch(page, 'Forecast Summary')
    await confirmChoice(page, 'Role', 'RSM')
    await planOtherMonth()
  }
  await signIn(page, 'roles')
  await planAsManager()
  // Closing the region question returns to the summary. The role is kept, so the next attempt
  // needn't choose it again.
  await button(page, 'Close').click()
  await expectScreen(page, 'Forecast Summary')

  await planOtherMonth()
  await confirmChoice(page, 'Region')
  await confirmChoice(page, 'Territory')
  const skus = page.getByRole('checkbox')
  await expect(skus.first()).toBeVisible()
  // Begins a second plan on top of the one just opened, to build up a history of screens.
  await planAsManager()
  await expect(page.getByRole('dialog', { name: 'Region' })).toBeVisible()
  // Each step back must show the screen visited before, beginning with the summary in place of the
  // open question. The last one reaches the first plan, whose SKUs appear without asking for a
  // region again.
  for (const earlier of ['Forecast Summary', 'All Functions', 'Dashboard', 'Forecast Plan']) {
    await page.goBack()
    await expectScreen(page, earlier)
  }
  await expect(skus.first()).toBeVisible()
})

test('the design screens say that they are samples', async ({ page }) => {
  await signIn(page, 'support')
  for (const design of ['Planning Summary', 'Old-Style Planning', 'Product Planning', 'SKU Planning']) {
    await launch(page, `${design} Design`)
    await expectScreen(page, design)
    await expect(page.getByText('These figures are samples')).toBeVisible()
    await button(page, 'Submit').click()
    await answerBox(page, 'Pressed')
  }
  // Only the last design of the loop, SKU Planning, is still open here, so these two checks
  // concern that screen alone.
  await expect(page.getByRole('textbox').first()).toBeDisabled()
  await expect(page.getByRole('textbox').last()).toBeEnabled()
})
