/*
 * Browser walks that enter, save, submit, delete and sync forecasts as a seller and check what the
 * screens say afterwards. Other people act either on a second page from phoneOf or straight on the
 * service, through steps such as planAsManager. Handlers set on line under a call's name count
 * that call, cut it off or lose its answer, and a test that needs the call again takes its handler
 * away first. Where two people meet in one plan the order of steps is the test itself: a screen
 * has to be read before the other saves, or it would already hold the newer figures.
 */
import type { Page } from '@playwright/test'
import { toCurrencyFormate } from '@/core/money'
import {
  chooseUnit,
  chooseView,
  forecastSample,
  openPlan,
  planAsManager,
  planAnotherSku,
  planProducts,
  planRows,
  planSkus,
  saveQuantities,
  sendForecastBack,
  showTab,
  submitPlan,
  tick,
} from '../steps/forecastSteps'
import { confirmChoice, openFirstTask, tasksUnder } from '../steps/planningSteps'
import { cutBeforeService, losingAnswer, openSync, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goOffline,
  openMenu,
  PHONE,
  signIn,
  TABLET,
  unsentRows,
  waitUntilStored,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const onlineSwitch = (page: Page) => page.getByRole('switch', { name: 'Online' })
/**
 * Rows are matched by a piece of their text, so a row counts wherever the name stands in it. The
 * locator is looked up anew at each use and follows the table as it changes.
 */
const figuresOf = (page: Page, name: string) => planRows(page).filter({ hasText: name }).locator('.figure')

/**
 * Needs an open plan that is online. The switch has to end up off, because a plan that has been
 * downloaded is worked on from the device's copy.
 */
async function downloadCopy(page: Page) {
  await onlineSwitch(page).click()
  await answerBox(page, 'Data Downloaded Successfully!')
  await expect(onlineSwitch(page)).not.toBeChecked()
}

/**
 * The unsent entries are under the last tab of the sync screen, and unsentRows is read only after
 * that tab is open.
 */
async function openUnsent(page: Page) {
  await openSync(page)
  await page.getByRole('tab').last().click()
}

test('a plan is finished without a signal, waits through a reload and arrives once', async ({
  page,
  context,
  service,
  line,
  phoneOf,
}) => {
  const { name: product, skus } = forecastSample(service)[0]!
  const [loose, boxed, dropped] = [skus[0]!, skus[1]!, skus[2]!]
  let sendings = 0
  // Counts the sending and hands it on with next(), so the service still handles it. Without
  // next() the count would be right but the plan would never arrive.
  line.SaveOfflineForecast = (_request, _response, next) => (sendings++, next())
  await signIn(page, 'ti')
  await waitUntilStored(page)
  await openPlan(page, 'My Pending')
  await downloadCopy(page)

  // From here to setOffline(false) everything has to come from the device: both entries, the
  // delete, the submit and the reload.
  await goOffline(page)
  await planProducts(page, { [product]: [500, 400] })
  await planSkus(page, 'KG/LTR', { [loose.name]: [7, 6.25, 30], [dropped.name]: [1, 1, 1] })
  await planSkus(page, 'CASES', { [boxed.name]: [2, 1, 4] })
  // The third SKU is planned only to be deleted again. It must be missing on the device now and at
  // the manager's later, where two rows are expected as well.
  await tick(page, dropped.name)
  await button(page, 'Delete').click()
  await answerBox(page, /Deleted Successfully\.\s+This waits on the device/)
  await expect(planRows(page)).toHaveCount(2)
  await expect(page.getByText('Your changes wait on this device')).toBeVisible()
  // Going online without a signal has to be refused, since the changes exist only on this device.
  await onlineSwitch(page).click()
  await answerBox(page, 'You required internet connection to go online.')
  await submitPlan(page)

  await page.reload()
  await openUnsent(page)
  // A list of patterns also fixes the number of rows: exactly one entry waits, although products,
  // SKUs, a delete and a submit were made. The s flag lets the dots run across line breaks.
  await expect(unsentRows(page)).toHaveText([/FC.*Nashik, \w+ \d{4}.*Waiting/s])
  await context.setOffline(false)
  // The second run finds nothing left to send but is answered in the same way. Only the counter
  // below tells them apart: it has to stay at 1 after two runs.
  for (let run = 0; run < 2; run++) {
    await button(page, 'Send Requests').click()
    await answerBox(page, 'Sync Completed!!')
  }
  await expect(unsentRows(page)).toHaveText([/Sent as FC/])
  expect(sendings).toBe(1)

  await openPlan(page, 'In Progress')
  await expect(onlineSwitch(page)).toBeChecked()

  const rsm = await phoneOf('rsm')
  await openMenu(rsm, 'Workflows', 'Forecast Planning')
  await button(rsm, 'Location Level').click()
  await confirmChoice(rsm, 'Location Level', 'Territory Level')
  await (await tasksUnder(rsm, 'In Progress')).filter({ hasText: 'Nashik' }).click()
  await showTab(rsm, 'SKUs')
  // Each says whether it is an RPR item.
  await expect(planRows(rsm)).toHaveText([/RPR/, /RPR/])
  // The first figure adds up the first two quantities and leaves out the third: 7 + 6.25 = 13.25.
  // For the boxed SKU it is 2 + 1 = 3 cases, turned into kg or litres by its conversion factor.
  await expect(figuresOf(rsm, loose.name).first()).toHaveText('13.25')
  await expect(figuresOf(rsm, boxed.name).first()).toHaveText(String(3 * boxed.conversionFactor))
})

test('a typed forecast is asked about at every way out, until it is saved', async ({ page, service }) => {
  const [name, next] = forecastSample(service).map((product) => product.name) as [string, string]
  await signIn(page, 'ti')
  await openPlan(page, 'My Pending')
  await button(page, 'Add').click()
  await tick(page, name)
  await button(page, 'Continue').click()
  // Looked up anew at each use, so the same constant also finds the first field when the entry is
  // opened again with Edit further down.
  const quantity = page.getByRole('textbox').first()
  await quantity.fill('50')

  // Functions rather than started clicks, so that each way out is tried only after the one before
  // it was answered with Stay. history.back() runs inside the page because page.goBack() would
  // wait for a navigation, while here the screen is meant to hold.
  const waysOut = [
    () => page.evaluate(() => history.back()),
    () => button(page, 'Back').click(),
    () => button(page, 'Home').click(),
  ]
  for (const wayOut of waysOut) {
    await wayOut()
    await answerBox(page, "This forecast isn't saved. Leave it?", 'Stay')
    await expect(quantity).toHaveValue('50')
  }
  await saveQuantities(page, { [name]: [50, 40] })

  // Once saved, the same Back goes straight to the plan: nothing was typed since, so nothing is
  // asked.
  await tick(page, name)
  await button(page, 'Edit').click()
  await expect(quantity).toHaveValue('50')
  await button(page, 'Back').click()
  await expectScreen(page, 'Forecast Plan')
  await button(page, 'Add').click()
  // The product that is now planned is no longer offered under Add, which makes the second one the
  // first in the list.
  await expect(page.getByRole('checkbox').first()).toHaveAccessibleName(next)
})

test("what was on show never undoes a manager's figures, and a submitted forecast can only be read", async ({
  page,
  service,
  phoneOf,
}) => {
  const { name, skus } = forecastSample(service)[0]!
  const [sku, theirs, added] = [skus[0]!.name, skus[1]!, skus[2]!]
  await signIn(page, 'ti')
  await openPlan(page, 'My Pending')
  await planProducts(page, { [name]: [300, 200] })
  await planSkus(page, 'KG/LTR', { [sku]: [60, 40, 80], [theirs.name]: [1, 1, 1] })

  // Both SKUs are opened in one entry before the manager saves, so this form still shows 1, 1, 1
  // for the SKU he changes. Saving only the other SKU must not send those old figures: the first
  // figure stays 10, the manager's, and not 1 + 1 = 2.
  for (const planned of [sku, theirs.name]) await tick(page, planned)
  await button(page, 'Edit').click()
  await chooseUnit(page, 'KG/LTR')
  await planAsManager(service, 'rsm', theirs.code)
  await saveQuantities(page, { [sku]: [60, 50] })
  await expect(figuresOf(page, theirs.name).first()).toHaveText('10')

  const other = await phoneOf('ti')
  await openPlan(other, 'My Pending')
  await showTab(other, 'SKUs')
  await expect(planRows(other)).toHaveCount(2)
  // Saved after the second device has read two rows. Its submit is therefore held back, names the
  // manager, and the list grows to three rows before a second try is made.
  const manager = await planAsManager(service, 'rsm', added.code)
  await button(other, 'Submit').click()
  await tick(other, 'Submit the forecast as it is')
  await button(other, 'Confirm').click()
  await answerBox(other, `${manager} has saved another plan since`)
  await expect(planRows(other)).toHaveCount(3)

  // This entry stays open with an unsaved 99 while the other device submits the plan. It is the
  // late Save that is tested further down.
  await tick(page, sku)
  await button(page, 'Edit').click()
  await chooseUnit(page, 'KG/LTR')
  await page.getByRole('textbox').first().fill('99')
  // A service may know nothing of savings. What has been planned since the page was read stays all the same.
  await other.route('**/SubmitForecast', (route) =>
    route.continue({
      postData: route
        .request()
        .postData()!
        .replace(/&Saving_Code=\d+/, ''),
    }),
  )
  // Comes after the other device has read its three rows, so it submits without having seen these
  // figures. The 14 expected at the end is 7 + 7 and shows that the submit did not put older ones
  // back.
  await planAsManager(service, 'rsm', added.code, [7, 7, 7])
  await submitPlan(other)

  await button(page, 'Save').click()
  await answerBox(page, 'has already been submitted')
  // There is no s flag here, so the entry has to stand on the line right after the heading. The
  // refused 99 is told to the user because the field itself falls back to the saved 60.0.
  await answerBox(page, /^These entries of yours are not saved:\n.*: 99 kg/)
  await expect(button(page, 'Save')).toBeHidden()
  await expect(page.getByRole('textbox').first()).toHaveValue('60.0')
  await button(page, 'Back').click()
  await expectScreen(page, 'Forecast Plan')
  await button(page, 'Home').click()
  await expectScreen(page, 'Dashboard')
  // Going back in the browser has to show the manager's 14, which this page had never read before.
  await page.goBack()
  await expect(figuresOf(page, added.name).first()).toHaveText('14')
  await tick(page, added.name)
  await button(page, 'Edit').click()
  await chooseUnit(page, 'KG/LTR')
  await expect(page.getByText('This forecast is submitted.')).toBeVisible()
})

test("a SKU's entry sends the months that were typed, and names a manager's newer figure before it replaces it", async ({
  page,
  service,
  line,
}) => {
  const { name, skus } = forecastSample(service)[0]!
  const sku = skus[0]!
  const manage = (...quantities: [number, number, number]) =>
    planAsManager(service, 'rsm', sku.code, quantities)
  const fields = page.getByRole('textbox')
  async function openEntry() {
    await tick(page, sku.name)
    await button(page, 'Edit').click()
    await chooseUnit(page, 'KG/LTR')
  }
  // Checks as many fields as texts are given, from the first. Figures that were loaded carry a
  // decimal, such as 75.0, while typed text stays as it was entered, so '75' against '75.0' tells
  // an entry that is still unsaved from a saved one.
  async function expectFields(...texts: string[]) {
    for (const [place, text] of texts.entries()) await expect(fields.nth(place)).toHaveValue(text)
  }
  await signIn(page, 'ti')
  await openPlan(page, 'My Pending')
  await planProducts(page, { [name]: [300, 200] })
  await planSkus(page, 'KG/LTR', { [sku.name]: [60, 40, 80] })

  // The form is read first and holds 80 as its last month when the manager makes it 800. Only the
  // first month is typed, so the result has to be 70, 40, 800; sending the whole form would bring
  // the 80 back.
  await openEntry()
  await manage(60, 40, 800)
  await fields.first().fill('70')
  await button(page, 'Save').click()
  await answerBox(page, /Saved successfully!.*It also has what others have changed/s)
  await openEntry()
  await expectFields('70.0', '40.0', '800.0')

  await fields.first().fill('75')
  // The answer gets lost, so the page can't tell whether 75 was saved. The manager then saves 90,
  // and the next Save must stop and show 90 against 75 instead of writing over it.
  line.SaveMaterialDetail = losingAnswer()
  await button(page, 'Save').click()
  await answerBox(page, 'may have arrived')
  delete line.SaveMaterialDetail
  await manage(90, 45, 800)
  await button(page, 'Save').click()
  await answerBox(page, /^Nothing was sent.*1–15 \w+: 90 kg \/ L, yours 75 kg \/ L/s)
  // The typed 75 stays as text, while the untouched second month takes over the manager's 45.
  await expectFields('75', '45.0', '800.0')
  // A month typed away and back to 45 must not get in the way of saving. The Save below goes
  // through, because the newer 90 has now been shown.
  await fields.nth(1).fill('46')
  await fields.nth(1).fill('45')
  await button(page, 'Save').click()
  await answerBox(page, 'Saved successfully!')

  await openEntry()
  await expectFields('75.0', '45.0', '800.0')
  // The same with Enter in between: 76 is confirmed, then 75 typed again, which is the saved
  // figure. Save has to lead back to the plan.
  await fields.first().fill('76')
  await fields.first().press('Enter')
  await fields.first().fill('75')
  await button(page, 'Save').click()
  await expectScreen(page, 'Forecast Plan')
})

test("a manager's newer figures leave the plan by the seller's Delete only once he has seen them", async ({
  page,
  service,
}) => {
  const { name: product, skus } = forecastSample(service)[0]!
  const [sku, other] = [skus[0]!, skus[1]!]
  await signIn(page, 'ti')
  await openPlan(page, 'My Pending')
  await planProducts(page, { [product]: [300, 200] })
  await planSkus(page, 'KG/LTR', { [sku.name]: [60, 40, 80] })

  // The page still shows 60 + 40 = 100. The first Delete only tells of the newer figures and
  // brings the row up to 600 + 40 = 640; the second one deletes.
  await planAsManager(service, 'rsm', sku.code, [600, 40, 800])
  await tick(page, sku.name)
  await button(page, 'Delete').click()
  await answerBox(page, `${sku.name} · 1–15 `)
  await expect(figuresOf(page, sku.name).first()).toHaveText('640')
  await button(page, 'Delete').click()
  await answerBox(page, 'Deleted Successfully.')
  await expect(planRows(page)).toHaveCount(0)

  // Now the manager plans a SKU this page has never shown, hence 'yours nothing'. Deleting the
  // product would take that SKU along, so it is named first and counted in the answer afterwards.
  await planAsManager(service, 'rsm', other.code)
  await showTab(page, 'Products')
  await tick(page, product)
  await button(page, 'Delete').click()
  await answerBox(page, new RegExp(`${product} · ${other.name} · 1–15 \\w+: 5 kg / L, yours nothing`))
  await button(page, 'Delete').click()
  await answerBox(page, /Deleted Successfuly!\s+1 SKU left the plan as well/)
  await expect(planRows(page)).toHaveCount(0)
})

test('a submit without an answer is told as what became of it', async ({ page, service, line }) => {
  const { name, skus } = forecastSample(service)[0]!
  await signIn(page, 'ti')
  await openPlan(page, 'My Pending')
  await planProducts(page, { [name]: [300, 200] })
  await planSkus(page, 'KG/LTR', { [skus[0]!.name]: [60, 40, 80] })

  line.SubmitForecast = losingAnswer()
  await showTab(page, 'SKUs')
  await button(page, 'Submit').click()
  await tick(page, 'Submit the forecast as it is')
  await button(page, 'Confirm').click()
  await answerBox(page, 'may have arrived')
  delete line.SubmitForecast
  // The forecast is sent back before the second Confirm. The page has to look at what became of
  // the first submit and report the reason, not submit again by itself.
  sendForecastBack(service, 'Too little')
  await button(page, 'Confirm').click()
  await answerBox(page, /^Nothing was sent.*Too little/s)
  await expect(page.getByRole('status').filter({ hasText: 'Too little' })).toBeVisible()

  line.SubmitForecast = losingAnswer()
  await button(page, 'Submit').click()
  await tick(page, 'Submit the forecast as it is')
  await button(page, 'Confirm').click()
  await answerBox(page, 'may have arrived')
  delete line.SubmitForecast
  // This time nothing happened in between, so the second Confirm ends in success. One task in
  // progress shows that two confirmations did not make two submits.
  await button(page, 'Confirm').click()
  await answerBox(page, 'Submited successfuly!')
  await expect(await tasksUnder(page, 'In Progress')).toHaveCount(1)
})

test('a mere download is not sent, and going online never loses a change', async ({ page, line }) => {
  await signIn(page, 'ti_ibex')
  await openPlan(page, 'My Pending', 'IB/EX Workflows')
  await expect(page.getByText('The export orders of next month are missing.')).toBeVisible()

  // A download that fails has to leave the switch on; otherwise the plan would count as offline
  // without a copy on the device.
  line.GetForecastOfflineData = cutBeforeService
  await onlineSwitch(page).click()
  await expect(page.getByText('could not be reached')).toBeVisible()
  await expect(onlineSwitch(page)).toBeChecked()
  line.GetForecastOfflineData = undefined
  await downloadCopy(page)
  await openUnsent(page)
  await expect(unsentRows(page)).toHaveText([/Downloaded, nothing to send/])
  // Text is matched by default as a piece and without regard to case, so without exact the row
  // 'Downloaded, nothing to send' would match as well and the locator would be ambiguous.
  await expect(page.getByText('Nothing to send', { exact: true })).toBeVisible()

  await openPlan(page, 'My Pending', 'IB/EX Workflows')
  await onlineSwitch(page).click()
  await answerBox(page, 'Are you Sure?')
  await answerBox(page, 'Data Deleted Successfully!!')
  await downloadCopy(page)
  // The name is kept, not the locator: after the delete, first() points to another row. The same
  // name has to be back at the end, once the unsent change is thrown away.
  const first = (await planRows(page).first().getByRole('checkbox').getAttribute('aria-label'))!
  await tick(page, first)
  await button(page, 'Delete').click()
  await answerBox(page, /Deleted Successfuly!\s+\d+ SKUs? left the plan as well/)
  await expect(planRows(page).first()).not.toContainText(first)

  // With a change waiting, the switch does not drop the copy as it did above but leads to the sync
  // screen, where the entry can be deleted only after a further question.
  await onlineSwitch(page).click()
  await answerBox(page, 'changes that have not been sent')
  await expectScreen(page, 'Sync & Download')
  await page.getByRole('tab').last().click()
  await unsentRows(page).getByRole('button', { name: 'Delete' }).click()
  await answerBox(page, 'has not been sent')
  await answerBox(page, 'Record deleted')
  await button(page, 'Back').click()
  await expect(onlineSwitch(page)).toBeChecked()
  await expect(planRows(page).first()).toContainText(first)
})

test("a manager's newer plan and the seller's own changes both stay until he chooses", async ({
  page,
  service,
  line,
}) => {
  await signIn(page, 'ti_ibex')
  await openPlan(page, 'My Pending', 'IB/EX Workflows')
  await downloadCopy(page)
  await expect(page.getByText(/It was downloaded on \d+ \w+/)).toBeVisible()
  const first = (await planRows(page).first().getByRole('checkbox').getAttribute('aria-label'))!
  await tick(page, first)
  await button(page, 'Delete').click()
  await answerBox(page, 'Deleted Successfuly!')

  // The manager's plan is saved while the seller's delete waits on the device. Opening the plan
  // names the manager, yet the deleted product stays away: the seller's version is still the one
  // on show.
  const manager = await planAnotherSku(service)
  await openMenu(page, 'IB/EX Workflows', 'Forecast Planning')
  await expect((await tasksUnder(page, 'My Pending')).first()).toHaveText(/Nashik.*Waits on this device/s)
  await openFirstTask(page, 'My Pending')
  await expect(page.getByText(`${manager} has saved another plan since`)).toBeVisible()
  await expect(planRows(page).first()).not.toContainText(first)
  await expectAccessible(page)
  await showTab(page, 'SKUs')
  await button(page, 'Download').click()
  // Cancel leaves the changes in place, which 'Keep mine' needs next.
  await answerBox(page, 'shows the plan without them', 'Cancel')

  // After a sending without an answer nobody knows which plan the service holds, so the plan has
  // to stay locked, with Add disabled.
  line.SaveOfflineForecast = losingAnswer()
  await button(page, 'Keep mine').click()
  await openSync(page)
  await button(page, 'Send Requests').click()
  await answerBox(page, 'Error ')
  await answerBox(page, 'Error...')
  await openPlan(page, 'My Pending', 'IB/EX Workflows')
  await expect(page.getByText("so it can't be changed")).toBeVisible()
  await expect(button(page, 'Add')).toBeDisabled()
})

for (const [size, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test.describe(size, () => {
    test.use({ viewport })

    test('the entry screens refuse what is no forecast, and keep what was not touched', async ({
      page,
      service,
    }) => {
      const products = forecastSample(service)
      const { name: product, skus } = products[0]!
      const sku = skus[0]!
      await signIn(page, 'ti')
      await openPlan(page, 'My Pending')
      await button(page, 'Add').click()
      await button(page, 'Continue').click()
      await answerBox(page, 'Select any Product for Forecasting')
      // Eleven ticks for ten places: the product at index 10 is the one refused, and '2 of 10'
      // later confirms that ten were taken. The sample has to hold at least eleven products.
      for (const { name } of products.slice(0, 11)) await tick(page, name)
      await answerBox(page, "Max 10 Product's Allowed.")
      await expect(page.getByRole('checkbox', { name: products[10]!.name })).not.toBeChecked()
      await expectAccessible(page)
      await button(page, 'Continue').click()

      // Both are looked up anew on each screen, so after Next they mean the fields of the second
      // product.
      const [thisMonth, nextMonth] = [page.getByRole('textbox').first(), page.getByRole('textbox').last()]
      // Further decimals are cut, not rounded: 40.129 becomes 40.12 and not 40.13. After '12a' the
      // last valid value comes back.
      await nextMonth.fill('40.129')
      await nextMonth.press('Enter')
      await expect(nextMonth).toHaveValue('40.12')
      await nextMonth.fill('12a')
      await nextMonth.press('Enter')
      await answerBox(page, 'Please Enter Numbers Only.')
      await expect(nextMonth).toHaveValue('40.12')
      for (const name of ['Next', 'Save']) {
        await button(page, name).click()
        await answerBox(page, /Enter Forecast Qty for \w+ Month/)
      }
      await thisMonth.fill('50')
      await button(page, 'Next').click()
      await expect(page.getByText('2 of 10')).toBeVisible()
      await expect(thisMonth).toHaveValue('')
      await expectAccessible(page)
      // Saves what has already been typed. Of the ten products only the first has quantities, so
      // the nine left empty make no rows.
      await saveQuantities(page, {})
      await expect(planRows(page)).toHaveCount(1)

      // Two and a half cases, on purpose not a whole number. With a factor of 12 this is 30: the
      // field in cases shows 3, but since it isn't touched the plan has to keep 30 and not turn it
      // into 36. The second field, typed as 1 case, becomes 12.
      const part = sku.conversionFactor * 2.5
      await tick(page, product)
      await button(page, 'Plan SKU').click()
      await tick(page, sku.name)
      await button(page, 'Continue').click()
      await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click()
      await answerBox(page, 'Select Case.')
      await chooseUnit(page, 'KG/LTR')
      await saveQuantities(page, { [sku.name]: [part, 0, 1] })

      await tick(page, sku.name)
      await button(page, 'Edit').click()
      await chooseUnit(page, 'CASES')
      await expect(thisMonth).toHaveValue('3')
      await page.getByRole('textbox').nth(1).fill('1')
      await saveQuantities(page, {})
      await chooseView(page, 'Compare', 'SPLIT')
      await expect(figuresOf(page, sku.name).nth(0)).toHaveText(String(part))
      await expect(figuresOf(page, sku.name).nth(1)).toHaveText(String(sku.conversionFactor))
    })

    test('a completed plan only shows; its views ask nothing, and its file has its value', async ({
      page,
      line,
    }) => {
      await signIn(page, 'ti')
      await openPlan(page, 'Error')
      const reason = page.getByRole('status').filter({ hasText: 'Not taken over by supply planning' })
      await expect(reason).toBeVisible()
      await expect(button(page, 'Plan SKU')).toBeDisabled()

      line.GetPlannedMaterial = cutBeforeService
      await openPlan(page, 'Completed')
      await expect(page.getByText('The plan could not be read')).toBeVisible()
      line.GetPlannedMaterial = undefined
      await button(page, 'Try Again').click()
      await expect(button(page, 'Delete')).toBeDisabled()

      // Both readings fail from now on, so changing tab, level, colour and search has to work with
      // what is already loaded.
      line.GetPlannedMaterial = line.GetPlannedProduct = cutBeforeService
      await showTab(page, 'SKUs')
      await expect(button(page, 'Submit')).toBeDisabled()
      await chooseView(page, 'Level', 'CATEGORY')
      await expect(planRows(page).getByRole('checkbox')).toHaveCount(0)
      await expect(button(page, 'Edit')).toBeDisabled()
      await expectAccessible(page)
      const rows = Object.values(await downloadWorkbook(button(page, 'Download')))[0]!
      // The last row of the file, downloaded by category, has to match the total on the screen by
      // SKU. The app's own formatter is used so that both are written alike.
      const value = toCurrencyFormate(Number(rows.at(-1)!['Value On NRV (₹)']))
      await chooseView(page, 'Level', 'SKU')
      await expect(page.getByRole('group', { name: /^Total of / })).toContainText(value)

      // The button carries the current colour, and each click moves on to the next; two clicks
      // leave All and Green behind. The row found below comes first because a count of zero
      // coloured figures would also hold for an empty list.
      await button(page, 'Colour: All').click()
      await button(page, 'Colour: Green').click()
      await page.getByRole('searchbox').fill('5 kg')
      await expect(planRows(page).first()).toContainText('5 kg')
      await expect(planRows(page).locator('.figure.tone-green, .figure.tone-red')).toHaveCount(0)

      await planRows(page).first().getByRole('checkbox').click()
      await button(page, 'Edit').click()
      await chooseUnit(page, 'KG/LTR')
      await expect(page.getByRole('textbox').first()).toBeDisabled()
      await expect(button(page, 'Save')).toBeHidden()
    })
  })
}
