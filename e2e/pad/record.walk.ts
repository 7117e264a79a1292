/*
 * Drives PAD records through a real browser with Playwright, from a blank record to the stored
 * one, its history and its download. The helpers at the top move between the dashboard, the heat
 * map, the sync screen and PAD Tracking, and each expects the page to stand where the previous
 * step left it. The tests compare what the page shows with the service's own data, which some of
 * them read directly from the `service` fixture. Where a reply has to go wrong, a test puts a
 * handler on `line` and later sets it to undefined again. Locators are looked up anew at each use,
 * so one constant can follow a row through its changes.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import readExcelFile from 'read-excel-file/node'
import type { PadTarget } from '../../service/company'
import { dateText } from '../../service/company/days'
import { padRecordsOf } from '../../service/features/pad/records'
import { applyFilter, pick, selectField } from '../steps/choices'
import { fillDay } from '../steps/fieldWorkSteps'
import { columnLabels } from '../steps/heatMapSteps'
import { attach, photo } from '../steps/newCustomerSteps'
import {
  everyCropTarget,
  farmerDialog,
  openFarmers,
  openPad,
  pressInFarmers,
  pressOnInitiative,
  typeFarmer,
  uploadSheet,
  type FarmerCells,
} from '../steps/padSteps'
import { describingUser } from '../steps/signInSteps'
import { losingAnswer, test } from '../steps/syncSteps'
import {
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  goOffline,
  listRows,
  signIn,
  field,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const WAITS = 'The record waits on this device'

/**
 * Takes the figure before " of ". Commas go first because parseFloat stops at one: "1,234.5 of
 * 2,000" gives 1234.5, where the raw text would give 1. The space after the figure ends the
 * parsing.
 */
async function acresOf(page: Page, initiative: string) {
  const months = page.getByRole('group', { name: initiative }).getByRole('group', { name: 'Chosen months' })
  const figures = await months.locator('.figure', { hasText: ' of ' }).innerText()
  return parseFloat(figures.replaceAll(',', ''))
}

/** From the dashboard, by way of the heat map's list, back to the dashboard. */
async function acresInHeatMap(page: Page) {
  // Back is pressed before the heat map is looked for, so the caller has to stand on PAD Tracking.
  // The walk ends there too, and the caller's row locators work again at once.
  await button(page, 'Back').click()
  await button(page, 'PAD Heatmap').click()
  await columnLabels(page).first().click()
  const total = await page
    .getByRole('group', { name: 'Total' })
    .locator('.figure', { hasText: 'PAD *' })
    .innerText()
  await goHome(page)
  await openPad(page)
  // Drops whatever is neither digit nor point, the caption "PAD *" and the commas included, so
  // "PAD * 1,234" becomes 1234.
  return Number(total.replace(/[^\d.]/g, ''))
}

async function openUnsent(page: Page) {
  await button(page, 'Sync & Download').click()
  await expectScreen(page, 'Sync & Download')
}

/**
 * Works from the sync screen that openUnsent reached. It waits for the box that reports the end
 * before going back, so the figures read afterwards belong to a finished sync. Back must lead to
 * PAD Tracking, so openUnsent has to be called from there.
 */
async function sendAndReturn(page: Page) {
  await page.getByRole('tab', { name: 'Requests' }).click()
  await button(page, 'Send Requests').click()
  await answerBox(page, 'Sync Completed!!')
  await button(page, 'Back').click()
  await expectScreen(page, 'PAD Tracking')
}

/**
 * Waits until the dialog has gone, since the next press could otherwise meet a closing "Select"
 * dialog instead of the page.
 */
async function confirm(page: Page, caption: string) {
  await button(page, caption).click()
  await expect(page.getByRole('dialog', { name: /^Select/ })).toBeHidden()
}

/** As a manager, who is asked for the place. */
async function startRecord(page: Page, { initiative, territory }: PadTarget) {
  await openPad(page)
  await pressOnInitiative(page, initiative, 'New Record')
  // A name matches any text that contains it unless exact is set, so a region whose title is part
  // of another's would otherwise find two radios and fail.
  await page.getByRole('radio', { name: territory.region.title, exact: true }).click()
  await button(page, 'OK').click()
  // The search is kept inside the second dialog, so a region's radio that also holds the
  // territory's title cannot be picked while the first one closes.
  await page
    .getByRole('dialog', { name: 'Select Territory' })
    .getByRole('radio', { name: territory.title })
    .click()
  await confirm(page, 'OK')
}

test('a record made without a connection is sent, submitted, counted and found by the manager', async ({
  page,
  context,
  service,
  phoneOf,
}) => {
  // Triples the time allowed, as this one test covers two roles, two syncs and two visits to the
  // heat map.
  test.slow()
  const { initiative, product, territory } = everyCropTarget(service)
  const crop = product.crops[0]!.name
  await signIn(page, 'ti')
  await goOffline(page)
  // Reloading with the connection already off makes the page start from what the browser has kept,
  // not from what was still in memory.
  await page.reload()
  await openPad(page)
  await expect(page.getByText('Figures and pending records need a connection')).toBeVisible()

  await pressOnInitiative(page, initiative, 'New Record')
  await button(page, 'Save').click()
  await answerBox(page, 'Select Date.')
  await expect(field(page, 'Date')).toHaveAttribute('aria-invalid', 'true')
  // The 1 puts the day after today. The date is refused and the field emptied, so the call that
  // follows starts from a blank field.
  await fillDay(page, 'Date', 1)
  await answerBox(page, "Date can not be Greater Than Today's Date.")
  await expect(field(page, 'Date')).toHaveValue('')
  await fillDay(page, 'Date')
  await pick(page, 'Product', product.name)
  await pick(page, 'Crop', crop)
  await expect(selectField(page, 'Product')).toHaveText(product.name)
  // Typed key by key, so that each key passes the field's own check. The third decimal is not
  // taken: 2.456 stays 2.45, cut and not rounded.
  await field(page, 'Total Acres').pressSequentially('2.456')
  await expect(field(page, 'Total Acres')).toHaveValue('2.45')
  await attach(page, 'Add Attachment', photo('Meeting.png'))
  await expectAccessible(page)

  await button(page, 'Data Key In').click()
  await field(page, 'Mobile No 1').pressSequentially('98a')
  await answerBox(page, 'Please Enter Numbers Only.')
  await expect(field(page, 'Mobile No 1')).toHaveValue('98')
  // Row 3 is left blank on purpose. Saving passes over it but stops at row 4, which has a name and
  // no acres, and the message counts by the row on the screen.
  await typeFarmer(page, 1, ['Asha More', 9000000001, 2.456])
  await typeFarmer(page, 2, ['Ravi Kale', 9000000002, 3])
  await typeFarmer(page, 4, ['Lata Patil', 9000000003, ''])
  await pressInFarmers(page, 'Save')
  await answerBox(page, 'Fill all data for Farmer : 4')
  await field(page, 'Acres 4').fill('4')
  // The sum is 2.45 + 3 + 4 = 9.45. The first farmer's 2.456 is cut as it is typed; rounded to
  // 2.46 it would give 9.46.
  await expect(farmerDialog(page)).toContainText('3 farmers · 9.45 acres')
  await expectAccessible(page)
  await pressInFarmers(page, 'Save')
  await expect(farmerDialog(page)).toBeHidden()
  // The farmers' sum takes the place of the 2.45 typed earlier, and from here on no further file
  // can be added. The picture attached before stays with the record, and the manager opens it near
  // the end.
  await expect(field(page, 'Total Acres')).toHaveValue('9.45')
  await expect(field(page, 'Add Attachment')).toBeDisabled()
  await button(page, 'Save').click()
  await answerBox(page, WAITS)

  await openUnsent(page)
  const unsent = listRows(page, 'Unsent requests')
  await unsent.getByText(`${initiative}, ${territory.title}`).click()
  await expect(page.getByText('Waits on this device')).toBeVisible()
  await expect(button(page, 'Delete')).toBeHidden()
  // Kept to show below that saving the waiting record again changes it under the same address.
  const address = page.url()
  await openFarmers(page)
  // Lata Patil was typed in row 4, but the blank row was dropped on saving, so she is now farmer
  // 3. Her 5 acres make 2.45 + 3 + 5 = 10.45. Close keeps this change as well, which the total in
  // the list then proves.
  await field(page, 'Acres 3').fill('5')
  await pressInFarmers(page, 'Close')
  await expect(farmerDialog(page)).toBeHidden()
  await button(page, 'Save').click()
  await answerBox(page, WAITS)
  // A list of one pattern also demands exactly one row, so a second copy of the record would fail
  // here.
  await expect(unsent).toHaveText([new RegExp(`${product.name} · 10.45 acres`)])
  await unsent.getByText(initiative).click()
  await expect(field(page, 'Total Acres')).toHaveValue('10.45')
  expect(page.url()).toBe(address)
  await button(page, 'Back').click()
  await context.setOffline(false)
  await sendAndReturn(page)

  // Found by its count and acres, so the same locator serves for the row as it arrives, as it
  // waits after Submit, and as it vanishes.
  const pending = listRows(page, 'Pending records').filter({ hasText: 'Count 3 | 10.45 Acres' })
  await expect(pending).toBeVisible()
  // Both starting figures are read while the record is sent but not submitted. Read after Submit
  // had gone through, they would already hold the 10.45 acres that are to be added.
  const before = await acresOf(page, initiative)
  await expectAccessible(page)
  const inHeatMap = await acresInHeatMap(page)
  await pending.click()
  await button(page, 'Submit').click()
  await answerBox(page, WAITS)
  await expect(pending).toContainText('Waits on this device')
  // The submission still waits on the device, so pressing the row again is answered with a box and
  // does not open the record.
  await pending.click()
  await answerBox(page, 'Request Already exists in outbound!')

  await openUnsent(page)
  // The list now also has the waiting submission under the same initiative. "Sent as" narrows it
  // to the saving that has already gone, which can be read but not saved again.
  await unsent.filter({ hasText: 'Sent as' }).getByText(initiative).click()
  await expect(page.getByText('Follow it under PAD Tracking.')).toBeVisible()
  await expect(button(page, 'Save')).toBeHidden()
  await button(page, 'Back').click()
  await sendAndReturn(page)
  // Polled, because the figure may still be the old one when the screen appears. The comparison is
  // to two decimals, which absorbs the error of adding decimal fractions.
  await expect.poll(() => acresOf(page, initiative)).toBeCloseTo(before + 10.45)
  await expect(pending).toBeHidden()
  // With 0 digits a difference below 0.5 passes, so a heat map total shown in whole acres still
  // agrees.
  expect(await acresInHeatMap(page)).toBeCloseTo(inHeatMap + 10.45, 0)

  const rsm = await phoneOf('rsm')
  await openPad(rsm)
  await pressOnInitiative(rsm, initiative, 'History')
  // Lower case and a trailing space check that the search minds neither.
  await rsm.getByRole('searchbox').fill(`${territory.title.toLowerCase()} `)
  const found = listRows(rsm, 'PAD records').filter({ hasText: 'Count 3 | 10.45 Acres' })
  // The s flag lets the dots run over line breaks in the row's text, and the doubled backslash
  // reaches the pattern as an escaped bar; a bare one would mean "or".
  await expect(found).toHaveText([new RegExp(`Submitted.*${crop} \\| ${product.name}`, 's')])
  await expectAccessible(rsm)
  await found.click()
  await button(rsm, 'Meeting.png').click()
  // naturalWidth is 0 until a picture has been decoded, so 420 shows that the image itself came
  // through and not just its frame.
  await expect(rsm.getByRole('dialog').getByRole('img').first()).toHaveJSProperty('naturalWidth', 420)
  await button(rsm, 'Close').click()
  await openFarmers(rsm)
  await expect(field(rsm, 'Farmer Name 3')).toHaveValue('Lata Patil')
  await expect(field(rsm, 'Farmer Name 3')).toBeDisabled()
  await button(rsm, 'Check Duplicates').click()
  // Three patterns demand exactly three rows, each with one duplicate found.
  await expect(listRows(rsm, 'Farmers')).toHaveText(Array(3).fill(/Duplicate: 1/))
  await expect(button(rsm, 'Save')).toBeHidden()
})

test('farmers who are saved nowhere yet are lost on purpose only, and an untouched record is left at once', async ({
  page,
  service,
}) => {
  const question = "This record isn't saved. Leave it?"
  const { initiative } = everyCropTarget(service)
  await signIn(page, 'ti')
  await openPad(page)
  await pressOnInitiative(page, initiative, 'New Record')
  // Opening the farmers and closing them without typing counts as no change, so Back must leave
  // with no question asked.
  await openFarmers(page)
  await pressInFarmers(page, 'Close')
  await button(page, 'Back').click()
  await expectScreen(page, 'PAD Tracking')

  await pressOnInitiative(page, initiative, 'New Record')
  await openFarmers(page)
  await typeFarmer(page, 1, ['Asha More', 9000000001, 2.5])
  // The browser's own Back is used while the farmers' dialog is open. Answering Stay must leave
  // both the dialog and the name in it as they were.
  await page.goBack()
  await answerBox(page, question, 'Stay')
  await expect(field(page, 'Farmer Name 1')).toHaveValue('Asha More')
  await pressInFarmers(page, 'Close')
  await expect(farmerDialog(page)).toBeHidden()
  await expect(page.getByText('1 named')).toBeVisible()
  await fillDay(page, 'Date')
  await button(page, 'Save').click()
  await answerBox(page, WAITS)
  await expectScreen(page, 'PAD Tracking')

  // A date alone is enough to make the record count as changed, and Home asks the same question as
  // Back does.
  await pressOnInitiative(page, initiative, 'New Record')
  await fillDay(page, 'Date')
  await button(page, 'Home').click()
  await answerBox(page, question, 'Leave')
  await expectScreen(page, 'Dashboard')
})

test('a tablet that is turned in the middle of a name shows the same farmers, and takes the rest of it', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 820, height: 1180 })
  await signIn(page, 'ti')
  await openPad(page)
  await pressOnInitiative(page, everyCropTarget(service).initiative, 'New Record')
  await openFarmers(page)
  const farmers = Array.from({ length: 60 }, (_, index): FarmerCells => ['Ravi Kale', 9000000000 + index, 1])
  await uploadSheet(page, ['Farmer Name', 'Farmer Mobile', 'Acres Covered'], farmers)
  // Rows are found by their stated place in the whole list, which still holds if the list draws
  // only the part near the screen. Counting the drawn rows would then give the wrong farmer.
  const rowAt = (place: number) => listRows(page, 'Farmers').and(page.locator(`[aria-posinset="${place}"]`))
  await expect(farmerDialog(page)).toContainText('60 farmers')
  // The wheel acts on whatever is under the pointer, so the pointer is put on the list first.
  // Scrolling by 24 row heights takes rows 1 to 24 out of view and puts row 25 at the top.
  await rowAt(1).hover()
  await page.mouse.wheel(0, 24 * (await rowAt(1).boundingBox())!.height)
  await expect(rowAt(24)).not.toBeInViewport()
  await expect(rowAt(25)).toBeInViewport({ ratio: 1 })

  await field(page, 'Farmer Name 31').fill('A')
  await page.setViewportSize(TABLET)
  await expect(rowAt(25)).toBeInViewport()
  await expect(rowAt(24)).not.toBeInViewport()
  // These keys go to whatever has the focus, with no field named. "Asha" results only if the focus
  // is still in farmer 31's field after the turn.
  await page.keyboard.type('sha')
  await expect(field(page, 'Farmer Name 31')).toHaveValue('Asha')
})

test('a zone manager uploads a sheet, attaches five files, saves over a bad line, and deletes', async ({
  page,
  service,
  line,
}) => {
  const target = everyCropTarget(service)
  const { initiative, territory } = target
  // Differs in both initiative and territory, so a mix-up of the two records cannot pass unseen.
  const elsewhere = service.company.padTargets.find(
    (other) => other.initiative !== initiative && other.territory !== territory,
  )!
  // This is the service's own map. Its size before the test marks where new records begin, since a
  // Map keeps the order of insertion.
  const records = padRecordsOf(service.company)
  // Being submitted and having farmers, this record supplies a mobile number that Check Duplicates
  // must recognise in the sheet below.
  const known = [...records.values()].find(({ isSubmitted, farmers }) => isSubmitted && farmers.length)!
  const before = records.size
  // Whose record lists none is offered the regions of his zone.
  line.GetLoggedInUserInfo = describingUser(() => ({ Region: [], Territory: [] }))
  await signIn(page, 'zm')
  await startRecord(page, target)
  await goHome(page)
  await startRecord(page, elsewhere)
  await expect(page.getByRole('heading', { name: elsewhere.initiative })).toBeVisible()
  // Four steps back in the history return to the first record without choosing it again. Its
  // heading must come from that entry and not from the initiative chosen last.
  await page.evaluate(() => history.go(-4))
  await expect(page.getByRole('heading', { name: initiative })).toBeVisible()
  await fillDay(page, 'Date')

  await openFarmers(page)
  await typeFarmer(page, 1, ['Typed Farmer', 9000000009, 1])
  // A picture under an Excel name is refused, and the farmer already typed must survive the failed
  // upload.
  await field(page, 'Excel sheet').setInputFiles(photo('Farmers.xlsx'))
  await answerBox(page, 'The file is not an Excel sheet')
  await expect(field(page, 'Farmer Name 1')).toHaveValue('Typed Farmer')

  // The wait for the download starts together with the click; started after it, it could miss the
  // event.
  const [template] = await Promise.all([page.waitForEvent('download'), button(page, 'Template').click()])
  const [sheet] = await readExcelFile(await readFile(await template.path()))
  // The header row comes from the template just downloaded, so the sheet follows its captions. The
  // rows cover a known number, one number used twice, and letters in place of a number. Acres from
  // a sheet are rounded, 2.456 to 2.46, whereas typed ones are cut.
  await uploadSheet(page, sheet!.data[0]!.map(String), [
    ['Known Farmer', Number(known.farmers[0]!.Farmer_Mobile), 2.456],
    ['New Farmer', 6000000001, 3],
    ['Lettered Farmer', 'abcdefghij', 1],
    ['New Farmer again', 6000000001, 3],
  ])
  await answerBox(page, 'takes the place of the farmers')
  await expect(field(page, 'Acres 1')).toHaveValue('2.46')
  await button(page, 'Check Duplicates').click()
  await expect(listRows(page, 'Farmers')).toHaveText([
    /Duplicate: 1/,
    /Same mobile as 4.*New/,
    /New/,
    /Same mobile as 2.*New/,
  ])
  await pressInFarmers(page, 'Save')
  await answerBox(page, 'Enter Valid Mobile No for Farmer : 3')
  await button(page, 'Delete farmer 3').click()
  // The bad line is gone, so three farmers remain and five blank rows bring the list to 8. The
  // focus lands on the first blank one, row 4.
  await button(page, 'Save & Add Rows').click()
  await expect(listRows(page, 'Farmers')).toHaveCount(8)
  await expect(field(page, 'Farmer Name 4')).toBeFocused()
  await pressInFarmers(page, 'Save')
  // After this upload the total stays empty although the farmers have acres, so it is typed by
  // hand. The pending list later shows that 77.77 with a dash for the count.
  await expect(field(page, 'Total Acres')).toHaveValue('')
  await field(page, 'Total Acres').fill('77.77')

  for (let count = 1; count <= 5; count++) {
    await field(page, 'Add Attachment').setInputFiles(photo('image.png'))
    // Each file must be counted before the next is given, because setInputFiles does not wait for
    // the page to finish with it.
    await expect(page.getByText(`Attachments (${count})`)).toBeVisible()
  }
  await field(page, 'Add Attachment').setInputFiles(photo('image.png'))
  await answerBox(page, 'Max 5 Attachment Allowed.')
  await button(page, 'Remove Attachment 2').click()
  await expect(page.getByText('Attachments (4)')).toBeVisible()

  // The record reaches the service but the reply is lost, so the page can only say that it may
  // have arrived. The second Save has to find the first record and must not store another.
  line.SaveSubmitPADData = losingAnswer()
  await button(page, 'Save').click()
  await answerBox(page, 'may have arrived')
  line.SaveSubmitPADData = undefined
  await button(page, 'Save').click()
  await answerBox(page, 'The record has arrived')
  // The list must match in length, so exactly one record was added. It holds 5 - 1 = 4 images and
  // 4 - 1 = 3 farmers; the blank rows were not stored.
  expect([...records.values()].slice(before)).toMatchObject([
    { initiative, territory: { id: territory.id }, images: { length: 4 }, farmers: { length: 3 } },
  ])

  await expect(listRows(page, 'Pending records')).toContainText('Count – | 77.77 Acres')
  await listRows(page, 'Pending records').click()
  await field(page, 'Add Attachment').setInputFiles(photo('added.png'))
  // Attachment 1 was stored with the record and 5 has just been added to the stored four, so both
  // sources of a picture are opened.
  for (const name of ['View Attachment 1', 'View Attachment 5']) {
    await button(page, name).click()
    await expect(page.getByRole('dialog').getByRole('img').first()).toHaveJSProperty('naturalWidth', 420)
    await button(page, 'Close').click()
  }
  await button(page, 'Delete').click()
  await answerBox(page, 'Are You sure to Delete ?')
  await answerBox(page, 'Deleted Successfully.')
  await expect(page.getByText('No pending records')).toBeVisible()
  expect(records.size).toBe(before)
})

test("the last year is read-only, and its history's download holds the rows on the screen", async ({
  page,
  service,
}) => {
  const { initiative, product } = everyCropTarget(service)
  await signIn(page, 'ti')
  await openPad(page)
  await page.getByRole('button', { name: /^FY / }).click()
  await page.getByRole('radio', { name: 'Last Financial Year' }).click()
  await confirm(page, 'OK')
  await expect(page.getByText(/^Apr \d+ to Mar/)).toBeVisible()
  await expect(button(page, 'New Record')).toHaveCount(0)
  await listRows(page, 'Pending records').first().click()
  await expect(page.getByText('Created By')).toBeVisible()
  await expect(button(page, 'Save').or(button(page, 'Delete'))).toHaveCount(0)
  await button(page, 'Back').click()

  await pressOnInitiative(page, initiative, 'History')
  await expect(page.getByText('26 records')).toBeVisible()
  // Takes the first number of the heading, the year in which the financial year starts, so the
  // months below need no fixed year.
  const year = /\d+/.exec(await page.getByText(/^Apr \d+ to Mar/).innerText())![0]
  // The range already starts in April, so ending it in April leaves a single month, shown without
  // "to".
  await applyFilter(page, { 'To Month': `April ${year}` })
  await expect(page.getByText(`Apr ${year}`, { exact: true })).toBeVisible()
  // Two ranges apply together and only their overlap counts: May to August and July to October
  // leave July to August.
  await applyFilter(page, {
    'From Month': `May ${year}`,
    'To Month': `August ${year}`,
    'PAD From Month': `July ${year}`,
    'PAD To Month': `October ${year}`,
    Products: product.name,
  })
  await expect(page.getByText(`Jul to Aug ${year}`)).toBeVisible()
  await listRows(page, 'PAD records').first().click()
  await expect(page.getByText('Created By')).toBeVisible()
  // Coming back from a record must keep the filter, or the download below would hold other rows.
  await button(page, 'Back').click()
  await expect(page.getByText(`Jul to Aug ${year}`)).toBeVisible()
  const { 'PAD History': rows = [] } = await downloadWorkbook(button(page, 'Download'))
  expect(rows).toHaveLength(2)
  // The cell holds a Date. Its ISO form cut to ten characters gives the plain day in UTC,
  // untouched by the local time zone, and dateText then writes it as the screen does.
  const shown = (day: unknown) => dateText((day as Date).toISOString().slice(0, 10))
  // One pattern for each downloaded row, so the screen must show as many rows as the sheet and in
  // the same order.
  await expect(listRows(page, 'PAD records')).toContainText(
    rows.map(
      ({ Date, Crop, Farmers, Acres }) =>
        new RegExp(`${shown(Date)}.*${Crop}.*Count ${Farmers} \\| ${Acres} Acres`, 's'),
    ),
  )
})

test('on a signal that carries nothing a seller makes a record, which keeps its initiative whatever he opens next', async ({
  page,
  service,
  line,
}) => {
  const { initiative, territory } = everyCropTarget(service)
  const other = service.company.padTargets.find(
    (target) => target.territory === territory && target.initiative !== initiative,
  )!
  await signIn(page, 'ti')
  // Set after signing in, so only the PAD screen goes without its data. Both are lifted before
  // Save.
  line.GetPADDashboardData = line.GetPADPendingList = () => {}
  await openPad(page)
  await pressOnInitiative(page, initiative, 'New Record')
  await fillDay(page, 'Date')
  line.GetPADDashboardData = line.GetPADPendingList = undefined
  await button(page, 'Save').click()
  await answerBox(page, WAITS)

  await openUnsent(page)
  await listRows(page, 'Unsent requests').getByText(initiative).click()
  await expectScreen(page, 'PAD Record')
  const address = page.url()
  await goHome(page)
  await openPad(page)
  await pressOnInitiative(page, other.initiative, 'New Record')
  await expectScreen(page, 'New PAD Record')
  // The other initiative was the last one chosen. Opened by its address, the waiting record must
  // still show its own.
  await page.goto(address)
  await expectScreen(page, 'PAD Record')
  await expect(page.getByRole('heading', { name: initiative })).toBeVisible()
})
