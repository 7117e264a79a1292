/*
 * Walks through the marketing field-work screens, with 'bd' filling in forms and 'rsm' and 'zm'
 * deciding on what was sent. `sampleOf` draws names that fit one another from the company's
 * records, so the forms can use them together. Where the page proves too little, the registers in
 * `kept` are read directly to see what the service stored. A handler on `line`, under the name of
 * a call, breaks its answer: `failing` for an error, `losingAnswer()` for a request that arrives
 * while its answer doesn't. Within a test, later steps often need the records of earlier ones.
 */
import type { Page, Route } from '@playwright/test'
import { getDateBeforeGivendate, TodayDate } from '../../src/core/dates'
import { retailersOf } from '../../service/features/market/retailerRecords'
import * as kept from '../../service/features/marketing/field/seeds'
import { villagesOf } from '../../service/features/marketing/records'
import type { TestService } from '../../service/testing/testService'
import { pick, selectField } from '../steps/choices'
import { pictureFile } from '../steps/customerSteps'
import * as work from '../steps/fieldWorkSteps'
import { fillDay, pickSpot } from '../steps/fieldWorkSteps'
import { describingUser } from '../steps/signInSteps'
import { losingAnswer, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  card,
  expect,
  expectNote,
  expectAccessible,
  expectScreen,
  failing,
  goHome,
  listRows,
  openAllFunctions,
  signIn,
  field,
  rowOf,
} from '../steps/tova'
import { fillFarmer, fillVillage, openMarketing, submitFor } from '../steps/villageSteps'

/**
 * Photos uploaded under other file names are compared with this one string, so it relies on
 * `pictureFile` giving the same bytes whatever the name.
 */
const PICTURE = pictureFile('').buffer.toString('base64')

/**
 * The parts must go together on one form: the village lies in the first marketing territory, both
 * products are of line '01' but of different categories, and the retailer belongs to the same
 * territory and has a distributor to check. Company data without such a second product stops the
 * test here, since `shownOf` can't destructure undefined.
 */
function sampleOf({ company }: TestService) {
  const territory = company.territories.get('1001')!
  const north = territory.marketingTerritories[0]!
  const first = company.products.find(({ lob }) => lob === '01')!
  const second = company.products.find(({ lob, category }) => lob === '01' && category !== first.category)!
  const shownOf = ({ name, category }: typeof first) => ({
    line: 'Crop Protection',
    group: category.name,
    product: name,
  })
  return {
    town: territory.title,
    spot: {
      territory: north.title,
      village: [...villagesOf(company).values()].find(({ place }) => place.id === north.id)!.name,
    },
    first: shownOf(first),
    second: shownOf(second),
    retailer: [...retailersOf(company).values()].find(
      (shop) => shop.territory === territory && shop.distributor,
    )!,
  }
}

async function openForm(page: Page, list: string, add: string) {
  await openMarketing(page, list)
  await button(page, add).click()
}

/**
 * Waiting for the list first makes sure the form is done before the reload. The reload throws away
 * what the page held in memory, so the row must come from the service, and a count of one also
 * catches a record made twice.
 */
async function findAfterReload(page: Page, list: string, text: string) {
  await expectScreen(page, list)
  await page.reload()
  await expect(rowOf(page, list, text)).toHaveCount(1)
}

async function submitCampaign(page: Page) {
  await button(page, 'Submit').click()
  await expectScreen(page, 'Campaigns')
  await expectNote(page, 'The campaign has been sent for approval')
}

test('a day of the agronomist, as he and his manager find it', async ({ page, service, phoneOf }) => {
  test.slow()
  const {
    town,
    first,
    retailer,
    spot: { territory },
  } = sampleOf(service)
  // Navapur is not there yet: the walk creates it below, and the later forms that are given this
  // spot depend on that.
  const spot = { territory, village: 'Navapur' }
  await signIn(page, 'bd')

  // The crop comes first because the pest report further down picks Ragi from the crop list.
  await button(page, 'New Crop').click()
  await page.getByLabel('Crop Name').fill('Ragi')
  await page.getByLabel('Crop Info').fill('Finger millet')
  await button(page, 'Save').click()
  await answerBox(page, 'New Crop Created')
  await goHome(page)

  await openForm(page, 'Villages', 'Add Village')
  await fillVillage(page, 'Navapur', territory)
  await submitFor(page, 'New Village Created')
  await findAfterReload(page, 'Villages', 'Navapur')
  await goHome(page)

  await openForm(page, 'Farmers', 'Add Farmer')
  await fillFarmer(page, 'Aarti Kale', territory, 'Navapur')
  await pick(page, 'Retailer', retailer.name)
  await expect(selectField(page, 'Distributor')).toHaveText(retailer.distributor!.name)
  await submitFor(page, 'New Farmer successfully Created')
  await findAfterReload(page, 'Farmers', 'Aarti Kale')
  await goHome(page)

  await openForm(page, 'Meetings', 'Add Meeting')
  await work.fillMeeting(page, spot)
  await pick(page, 'Farmers Present', 'Aarti Kale')
  await expectAccessible(page)
  await submitFor(page, 'New Meeting Created')
  await findAfterReload(page, 'Meetings', 'Navapur')
  await rowOf(page, 'Meetings', 'Navapur').click()
  await expect(page.getByText('Aarti Kale')).toBeVisible()
  // The clip comes back as a data URL with the very bytes that were uploaded, so a file changed or
  // cut short on the way would fail here.
  await expect(field(page, 'Audio Clip')).toHaveAttribute(
    'src',
    `data:audio/mp3;base64,${work.audioFile.buffer.toString('base64')}`,
  )
  await button(page, 'Meeting Photo').click()
  await page.getByRole('dialog', { name: 'Meeting Photo' }).getByRole('button', { name: 'Close' }).click()
  await goHome(page)

  await openForm(page, 'Demonstrations', 'Add Demo')
  await work.fillDemo(page, spot, first)
  // This date is not later than the demo's, so it is refused and the field emptied. The form can
  // then be sent without it; the follow-up is added later from the saved demo.
  await fillDay(page, 'Follow-Up Date')
  await answerBox(page, 'Follow-Up Date should be greater than Demo Date')
  await expect(field(page, 'Follow-Up Date')).toBeEmpty()
  await submitFor(page, 'New Demo Created')
  await findAfterReload(page, 'Demonstrations', 'Strip Trial')
  await rowOf(page, 'Demonstrations', 'Strip Trial').click()
  await button(page, 'Add Follow-Up').click()
  await fillDay(page, 'Follow-Up Date')
  await field(page, 'Farmers Present').fill('14')
  await field(page, 'Farmer Photo').setInputFiles(pictureFile('farmer.png'))
  await submitFor(page, 'Follow-Up Saved')
  await expect(page.getByRole('img', { name: 'Farmer Photo' })).toBeVisible()
  await expect(button(page, 'Add Follow-Up')).toBeHidden()
  await expectAccessible(page)
  await goHome(page)

  await openForm(page, 'Event Reports', 'Add Event')
  await work.fillEvent(page, spot)
  await submitFor(page, 'New Event Created')
  await findAfterReload(page, 'Event Reports', '1,250 farmers reached')
  await goHome(page)

  await openForm(page, 'Pest Reports', 'Add Pest Report')
  await work.fillPestReport(page, spot)
  await pick(page, 'Crop', 'Ragi')
  await submitFor(page, 'New pest attack record create Successfully')
  await findAfterReload(page, 'Pest Reports', 'Mealybug in Ragi')
  await expect(rowOf(page, 'Pest Reports', 'Navapur')).toContainText('High')
  await goHome(page)

  await openForm(page, 'Agri Extension Plans', 'Add Plan')
  await work.fillPlan(page, spot)
  await submitFor(page, 'New Agri Extension Plan is Created')
  await findAfterReload(page, 'Agri Extension Plans', 'Units planned: 77')
  await goHome(page)

  await openForm(page, 'Activity Tracker', 'Add Activity')
  await work.fillActivity(page, spot)
  await submitFor(page, 'New Activity Created')
  await findAfterReload(page, 'Activity Tracker', 'Navapur')
  await goHome(page)

  await openForm(page, 'Scheduled Activities', 'Schedule')
  await work.fillSchedule(page, town)
  await submitFor(page, 'New Activity Created')
  await findAfterReload(page, 'Scheduled Activities', '09:05 to 17:30')

  // The manager works on a page of his own while the agronomist's stays open, and must find the
  // records there once each.
  const manager = await phoneOf('rsm')
  for (const [list, text] of [
    ['Villages', 'Navapur'],
    ['Farmers', 'Aarti Kale'],
    ['Meetings', 'Navapur'],
    ['Demonstrations', 'Strip Trial'],
    ['Event Reports', 'Monsoon Fair'],
    ['Pest Reports', 'Navapur'],
    ['Scheduled Activities', 'Seed Day'],
  ] as const) {
    await openMarketing(manager, list)
    if (list === 'Villages') await manager.getByRole('searchbox').fill(text)
    await expect(rowOf(manager, list, text)).toHaveCount(1)
    await goHome(manager)
  }
  await openMarketing(manager, 'Agri Extension Plans')
  await rowOf(manager, 'Agri Extension Plans', 'Units planned: 77').click()
  await expect(manager.getByRole('row', { name: 'Demonstration 77' })).toBeVisible()
  await expect(button(manager, 'Submit')).toBeHidden()
  await goHome(manager)
  await openMarketing(manager, 'Activity Tracker')
  await expect(rowOf(manager, 'Activity Tracker', 'Navapur')).toHaveCount(1)
  await button(manager, 'Add Activity').click()
  await answerBox(manager, 'Only Brenvik Doctor can create activity')
})

// Drive A and Drive B need two decisions, first on the page of 'rsm' and then on that of 'zm',
// before they count as approved. Drive C is rejected at the first stage, and Drive D, sent by
// 'rsm', is only checked to be in progress. The first page is refreshed after the decisions, so it
// sees their outcome together.
test('three campaigns go up: two are approved, one comes back with its reason', async ({
  page,
  service,
  phoneOf,
}) => {
  test.slow()
  const { spot, first, second } = sampleOf(service)
  await signIn(page, 'bd')
  await openMarketing(page, 'Campaigns')
  await work.fillCampaign(page, 'Drive A', spot)
  await pick(page, 'Focus Crops', 'Cotton', 'Wheat')
  await pick(page, 'Product Group', first.group)
  await pick(page, selectField(card(page, 'Product 1'), 'Product'), first.product)
  await button(page, 'Add Product').click()
  await expect(selectField(card(page, 'Product 2'), 'Product')).toBeFocused()
  // Changing the group for the second product must not clear the first, which was picked under
  // another group; the check below reads both fields.
  await pick(page, 'Product Group', second.group)
  await pick(page, selectField(card(page, 'Product 2'), 'Product'), second.product)
  await expect(selectField(page, 'Product')).toHaveText([first.product, second.product])
  for (const name of ['Product 1', 'Product 2'])
    await card(page, name).getByLabel('Liquidation (kg / L)').fill('250')
  await card(page, 'Activity 1').getByLabel('Quantity (Nos.)').fill('12')
  // The second argument counts days from today, so the campaign would end yesterday. A refused
  // form brings two boxes in turn: the reason, then the general 'Error on Pages'.
  await fillDay(page, 'To Date', -1)
  await submitFor(page, 'cannot end before it starts')
  await answerBox(page, 'Error on Pages')
  await fillDay(page, 'To Date', 20)
  await submitFor(page, 'Please Select Activity')
  await answerBox(page, 'Error on Pages')
  await pick(page, selectField(card(page, 'Activity 1'), 'Activity'), 'Demonstration')
  await expectAccessible(page)
  await submitCampaign(page)
  // These two go up as `fillCampaign` leaves them, without the products and activities that were
  // added to Drive A by hand.
  for (const name of ['Drive B', 'Drive C']) {
    await work.fillCampaign(page, name, spot)
    await submitCampaign(page)
  }
  await expect(rowOf(page, 'In Progress', 'Drive C')).toContainText('Pending with RSM')

  async function tick(phone: Page, ...names: string[]) {
    for (const name of names) await rowOf(phone, 'My Pending', name).getByRole('checkbox').click()
  }
  async function approveBoth(phone: Page) {
    await openMarketing(phone, 'Campaigns')
    await tick(phone, 'Drive A', 'Drive B')
    // View opens a single campaign, so it is gone while two are ticked; it is used below with only
    // Drive C ticked.
    await expect(button(phone, 'View')).toBeHidden()
    await button(phone, 'Approve').click()
    await answerBox(phone, 'Are you sure to approve this request')
    await expectNote(phone, '2 campaigns approved.')
    await expect(rowOf(phone, 'My Pending', 'Drive A')).toBeHidden()
  }

  const manager = await phoneOf('rsm')
  await approveBoth(manager)
  await tick(manager, 'Drive C')
  await expectAccessible(manager)
  await button(manager, 'View').click()
  await button(manager, 'Reject').click()
  const dialog = manager.getByRole('dialog', { name: 'Reject Campaign' })
  await dialog.getByRole('button', { name: 'Reject' }).click()
  await answerBox(manager, 'Enter the reason')
  await dialog.getByLabel('Reason').fill('Too close to harvest')
  await dialog.getByRole('button', { name: 'Reject' }).click()
  await expectNote(manager, /^Campaign \w+ rejected\. .+ sees your reason\./)
  await expectScreen(manager, 'Campaigns')
  await work.fillCampaign(manager, 'Drive D', spot)
  await submitCampaign(manager)
  await expect(rowOf(manager, 'In Progress', 'Drive D')).toBeVisible()
  // This has to come after the approval by 'rsm', which is what passes the two campaigns on to
  // 'zm'.
  await approveBoth(await phoneOf('zm'))

  await button(page, 'Refresh').click()
  await page.getByRole('button', { name: /^Approved \d/ }).click()
  await expect(rowOf(page, 'Approved', 'Drive B')).toBeVisible()
  await rowOf(page, 'Approved', 'Drive A').click()
  await expect(page.getByRole('table', { name: 'Products' }).getByRole('row')).toContainText([
    'Product',
    first.product,
    second.product,
  ])
  await expect(page.getByText(/Cotton, Wheat|Wheat, Cotton/)).toBeVisible()
  await expect(button(page, 'Approve')).toBeHidden()
  await expectAccessible(page)
  await button(page, 'Back').click()
  await page.getByRole('button', { name: /^Rejected/ }).click()
  await rowOf(page, 'Rejected', 'Drive C').click()
  await expect(page.getByRole('status').filter({ hasText: 'Too close to harvest' })).toBeVisible()
})

test('rejecting several campaigns stops at each failure, shows which are left, and counts those whose answer was lost', async ({
  page,
  line,
}) => {
  await signIn(page, 'rsm')
  await openMarketing(page, 'Campaigns')
  const ticks = page.getByRole('list', { name: 'My Pending' }).getByRole('checkbox')
  // `count` and `allInnerTexts` don't wait for rows to arrive, so the list must have its third box
  // before they are read; three is also the least this test needs.
  await expect(ticks.nth(2)).toBeVisible()
  const before = await ticks.count()
  const names = await listRows(page, 'My Pending').locator('.name').allInnerTexts()
  for (const position of [0, 1, 2]) await ticks.nth(position).click()

  // The rejections go out one after another. The first passes, the second fails and the third must
  // not be sent at all, which the count of 2 confirms. With five pending, four are left
  // afterwards.
  let sendings = 0
  line.SubmitApproval = (request, response, next) =>
    ++sendings === 2 ? failing(request, response, next) : next()
  await button(page, 'Reject').click()
  await page.getByLabel('Reason').fill('No budget left')
  await page.getByRole('dialog').getByRole('button', { name: 'Reject' }).click()
  await answerBox(page, 'ran into a problem')
  await answerBox(page, `That was "${names[1]}"`)
  await expect(ticks).toHaveCount(before - 1)
  expect(sendings).toBe(2)

  // Every answer is lost from now on, at first also the list's.
  const reject = page.getByRole('dialog').getByRole('button', { name: 'Reject' })
  line.SubmitApproval = line.GetCampaignSummary = losingAnswer()
  // With five pending at the start, four are left here. The first press loses both its answer and
  // the list's, so four still show. With the list answering again, the next press brings three and
  // the one after it two.
  for (const left of [before - 1, before - 2, before - 3]) {
    await reject.click()
    await answerBox(page, 'may have arrived')
    await expect(ticks).toHaveCount(left)
    line.GetCampaignSummary = undefined
  }
  // `SubmitApproval` still loses its answers, so this success can't come from an answered sending.
  // The total of three joins the one rejection that was answered with the two that were not.
  await reject.click()
  await expectNote(page, '3 campaigns rejected.')
})

test('a rejection whose answer was lost, then sent in other words, ends with the campaign as it stands', async ({
  page,
  line,
}) => {
  await signIn(page, 'rsm')
  await openMarketing(page, 'Campaigns')
  await listRows(page, 'My Pending').first().getByRole('button').click()
  await button(page, 'Reject').click()
  const dialog = page.getByRole('dialog', { name: 'Reject Campaign' })
  line.SubmitApproval = losingAnswer()
  await dialog.getByLabel('Reason').fill('No budget left')
  await dialog.getByRole('button', { name: 'Reject' }).click()
  await answerBox(page, 'may have arrived')
  delete line.SubmitApproval
  // The first rejection has reached the service, so the second one, in other words, is too late.
  // The page must then show the reason that was stored, not the one typed last.
  await dialog.getByLabel('Reason').fill('The budget is spent')
  await dialog.getByRole('button', { name: 'Reject' }).click()
  await answerBox(page, 'already been decided')
  await expect(dialog).toBeHidden()
  await expect(page.getByRole('status').filter({ hasText: 'No budget left' })).toBeVisible()
  await expect(button(page, 'Approve')).toBeHidden()
})

test('a half-filled meeting is left on purpose only, and an untouched one without a question, also from an open list', async ({
  page,
  service,
}) => {
  const question = "This meeting isn't submitted. Leave it?"
  const { spot } = sampleOf(service)
  await signIn(page, 'bd')
  await openForm(page, 'Meetings', 'Add Meeting')
  await pickSpot(page, spot)
  // Three ways out are tried on a form with something in it: its own Back, the browser's back and
  // Home. Staying must keep the village; leaving must not carry it into the next form.
  await button(page, 'Back').click()
  await answerBox(page, question, 'Stay')
  await page.goBack()
  await answerBox(page, question, 'Stay')
  await expect(selectField(page, 'Village')).toHaveText(spot.village)
  await button(page, 'Home').click()
  await answerBox(page, question, 'Leave')
  await openAllFunctions(page)

  await openForm(page, 'Meetings', 'Add Meeting')
  await expect(selectField(page, 'Village')).toHaveText('Please Select Value')
  await button(page, 'Back').click()
  await expectScreen(page, 'Meetings')

  // Forward returns to an untouched form. With the village list open, one step back must leave
  // both the list and the form, without a question. The last steps go forward again and pick a
  // spot, so the form must still work after that.
  await page.goForward()
  await selectField(page, 'Village').click()
  await expect(page.getByRole('dialog', { name: 'Village' })).toBeVisible()
  await page.goBack()
  await expectScreen(page, 'Meetings')
  await page.goForward()
  await pickSpot(page, spot)
})

test('a refusal and a lost answer keep each form, which then makes one record', async ({
  page,
  service,
  line,
}) => {
  test.slow()
  const { company } = service
  const { spot, first, town } = sampleOf(service)
  await signIn(page, 'bd')

  // Each entry describes one form: `path` is the call to break, `fill` is a function because it
  // can run only once the form is open, `register` is the live store and `stored` the part of the
  // record to compare. `refusal` is given only where the form has words of its own, and `add` is
  // missing for campaigns because `fillCampaign` opens the form itself.
  const forms = [
    {
      list: 'Meetings',
      add: 'Add Meeting',
      path: 'SubmitMeetingDetail',
      fill: () => work.fillMeeting(page, spot),
      told: 'New Meeting Created',
      register: kept.meetingsOf(company),
      stored: { spot: 'Old Well', photo: PICTURE, audio: work.audioFile.buffer.toString('base64') },
    },
    {
      list: 'Demonstrations',
      add: 'Add Demo',
      path: 'AddNewDemo',
      fill: () => work.fillDemo(page, spot, first),
      told: 'New Demo Created',
      register: kept.demosOf(company),
      stored: { name: 'Strip Trial', photo: PICTURE },
    },
    {
      list: 'Event Reports',
      add: 'Add Event',
      path: 'SubmitEventReport',
      fill: () => work.fillEvent(page, spot),
      told: 'New Event Created',
      register: kept.eventsOf(company),
      stored: { report: { EV_Photos: [{ Event_Photo: PICTURE }], DB_Photos: [{ DB_Photo: '' }] } },
    },
    {
      list: 'Pest Reports',
      add: 'Add Pest Report',
      path: 'AddNewPestAttackInfo',
      fill: () => work.fillPestReport(page, spot),
      told: 'create Successfully',
      register: kept.pestReportsOf(company),
      stored: { photos: { FIELD_PHOTOS: [{ FIELD_PHOTO: '' }], IMAGE1: PICTURE, IMAGE2: '' } },
    },
    {
      list: 'Agri Extension Plans',
      add: 'Add Plan',
      path: 'AddPlan',
      fill: () => work.fillPlan(page, spot),
      refusal: 'Problem in Saving data',
      told: 'Plan is Created',
      register: kept.plansOf(company),
      stored: { rows: [{ units: 77 }] },
    },
    {
      list: 'Activity Tracker',
      add: 'Add Activity',
      path: 'AddActivity',
      fill: () => work.fillActivity(page, spot),
      told: 'New Activity Created',
      register: kept.trackedOf(company),
      stored: { village: { name: spot.village } },
    },
    {
      list: 'Scheduled Activities',
      add: 'Schedule',
      path: 'AddActivityScheduler',
      fill: () => work.fillSchedule(page, town),
      told: 'New Activity Created',
      register: kept.scheduledOf(company),
      stored: { title: 'Seed Day', fromTime: '09:05' },
    },
    {
      list: 'Campaigns',
      path: 'AddCampaignPlanner',
      fill: () => work.fillCampaign(page, 'Drive A', spot),
      told: 'sent for approval',
      register: kept.campaignsOf(company),
      stored: { budget: 45000, products: [], rows: [] },
    },
  ]

  for (const { list, add, path, fill, refusal = 'ran into a problem', told, register, stored } of forms) {
    const before = register.values().length
    await openMarketing(page, list)
    if (add) await button(page, add).click()
    await fill()
    line[path] = failing
    await submitFor(page, refusal)
    // The service keeps what was sent although the page hears nothing, so the next sending repeats
    // a record that already exists. It must end in the usual success with the register grown by
    // one: from 4 to 5, say, and not to 6.
    line[path] = losingAnswer()
    await button(page, 'Submit').click()
    await answerBox(page, list === 'Meetings' ? /^Process Fail : .*may have arrived/s : 'may have arrived')
    delete line[path]
    await button(page, 'Submit').dblclick()
    await (list === 'Campaigns' ? expectNote : answerBox)(page, told)
    await expectScreen(page, list)
    expect(register.values().length, list).toBe(before + 1)
    expect(register.values().at(-1)).toMatchObject(stored)
    await goHome(page)
  }
})

test('a meeting takes its photo from the camera, and leaves no file to the next', async ({
  page,
  service,
}) => {
  const { spot } = sampleOf(service)
  const meetings = kept.meetingsOf(service.company)
  await signIn(page, 'bd')
  await openForm(page, 'Meetings', 'Add Meeting')
  await fillDay(page, 'Meeting Date', 1)
  await answerBox(page, 'Date Cannot be future date')
  await work.fillMeeting(page, spot)
  const [camera] = await Promise.all([
    page.waitForEvent('filechooser'),
    button(page, 'Take Meeting Photo').click(),
  ])
  // The progress bar could come and go too quickly to be seen, so the first decoding is held until
  // the page gets a 'decode' event. The original function is put back at that first call, so later
  // pictures decode normally. All this must be in place before the file is set.
  await page.evaluate(() => {
    const decode = createImageBitmap
    window.createImageBitmap = (photo: ImageBitmapSource) => {
      window.createImageBitmap = decode
      return new Promise((resolve) => addEventListener('decode', () => resolve(decode(photo))))
    }
  })
  await camera.setFiles(pictureFile('shot.png'))
  await expect(page.getByRole('progressbar').first()).toBeVisible()
  await page.evaluate(() => dispatchEvent(new Event('decode')))
  await expect(page.getByText('Photo.jpg')).toBeVisible()
  // A picture isn't accepted as sound, and the clip from `fillMeeting` is dropped along with it:
  // the meeting is stored with no audio.
  await field(page, 'Audio Clip').setInputFiles(pictureFile('no sound.png'))
  await answerBox(page, 'Invalid File Format')
  await submitFor(page, 'New Meeting Created')
  expect(meetings.values().at(-1)).toMatchObject({ photo: expect.stringMatching(/^\/9j\//), audio: '' })

  await button(page, 'Add Meeting').click()
  // The same meeting again is refused as a duplicate, and the page goes back to the list, so the
  // form is opened anew. That last one gets no files; anything stored as its photo or audio would
  // have leaked from the earlier forms.
  await work.fillMeeting(page, spot)
  await submitFor(page, 'Meeting is Already Exist')
  await button(page, 'Add Meeting').click()
  await pick(page, 'Meeting Type', 'Spot Meeting')
  await fillDay(page, 'Meeting Date')
  await work.pickSpot(page, spot)
  await submitFor(page, 'New Meeting Created')
  expect(meetings.values().at(-1)).toMatchObject({ spot: '', photo: '', audio: '' })
})

test('a demo loses the product of another group; an event gathers those of several', async ({
  page,
  service,
}) => {
  const { spot, first, second } = sampleOf(service)
  await signIn(page, 'bd')
  await openForm(page, 'Demonstrations', 'Add Demo')
  await work.fillDemo(page, spot, first)
  // The demo's product belongs to the first group, so the change of group must empty the field,
  // and the form then asks for a product.
  await pick(page, 'Product Group', second.group)
  await submitFor(page, 'Please Select Product')
  await button(page, 'Home').click()
  await answerBox(page, 'Leave it?', 'Leave')
  await openAllFunctions(page)

  await openForm(page, 'Event Reports', 'Add Event')
  await work.fillEvent(page, spot)
  await pick(page, 'Line of Business', first.line)
  await pick(page, 'Product Group', first.group)
  await pick(page, 'Products Covered', first.product)
  await pick(page, 'Product Group', second.group)
  await button(page, 'From Several Groups').click()
  // The products are added with the second first, and the first was already picked before the
  // dialog. The stored report must hold each once, the first ahead of the second.
  for (const { group, product } of [second, first]) {
    await pick(page, 'Product Category', group)
    await pick(page, 'Products to Add', product)
  }
  await expectAccessible(page)
  await button(page, 'Apply').click()

  await button(page, 'Delete Activity 1').click()
  await button(page, 'Remove Event Photo').click()
  await submitFor(page, 'Attach Event Photos')
  await field(page, 'Event Photo').setInputFiles(pictureFile('fair.png'))
  await button(page, 'Add Activity').click()
  await submitFor(page, 'One Activies  is Mandatory')
  await pick(page, 'Activity', 'Demonstration')
  // The event runs from two days ago to yesterday and is listed under its last day. That is why a
  // search from yesterday to yesterday finds it, though it began earlier.
  await fillDay(page, 'From Date', -2)
  await fillDay(page, 'To Date', -1)
  await submitFor(page, `New Event Created It is listed under ${getDateBeforeGivendate(TodayDate(), 1)}.`)
  await fillDay(page, 'From Date', -1)
  await fillDay(page, 'To Date', -1)
  await button(page, 'Search').click()
  await expect(rowOf(page, 'Event Reports', 'Monsoon Fair')).toHaveCount(1)
  expect(kept.eventsOf(service.company).values().at(-1)!.report).toMatchObject({
    Event_Product_Covered: [{ Product_Name: first.product }, { Product_Name: second.product }],
    Event_Activities: [{ Event_Activity: '1', ActivityIndex: 1 }],
  })
})

test('a plan holds an activity once, exists once, and is changed by its planner', async ({
  page,
  service,
  line,
}) => {
  const { spot } = sampleOf(service)
  const activityOf = (row: number) => selectField(card(page, `Activity ${row}`), 'Activity')
  await signIn(page, 'bd')
  await openForm(page, 'Agri Extension Plans', 'Add Plan')
  await work.fillPlan(page, spot)
  await button(page, 'Add Activity').click()
  // Row 1 already plans a demonstration, so the second pick isn't taken. The plan can still be
  // sent with that row left blank.
  await pick(page, activityOf(2), 'Demonstration')
  await expect(activityOf(2)).toHaveText('Please Select Value')
  await submitFor(page, 'Plan is Created')

  await button(page, 'Add Plan').click()
  await work.fillPlan(page, spot)
  await submitFor(page, 'Data Alreday Exist')
  await button(page, 'Back').click()
  await answerBox(page, 'Leave it?', 'Leave')

  await rowOf(page, 'Agri Extension Plans', 'Units planned: 77').click()
  await expect(activityOf(1)).toBeDisabled()
  await button(page, 'Add Activity').click()
  // The new activity is added before the old one is deleted, and the remaining card then moves up
  // to be Activity 1. Its 6 units replace the 77 in the list.
  await pick(page, activityOf(2), 'Spot Meeting')
  await card(page, 'Activity 2').getByLabel('Planned Units').fill('6')
  await button(page, 'Delete Activity 1').click()
  await expectAccessible(page)
  line.UpdatePlan = failing
  await submitFor(page, 'Problem in saving data')
  line.UpdatePlan = losingAnswer()
  await submitFor(page, 'may have arrived')
  delete line.UpdatePlan
  await button(page, 'Submit').dblclick()
  await answerBox(page, 'Agri Extension Plan is Updated')
  await rowOf(page, 'Agri Extension Plans', 'Units planned: 6').click()

  await card(page, 'Activity 1').getByLabel('Planned Units').fill('8')
  // Holds the request: the promise hands out `next`, and the update goes on to the service only
  // when `answer()` is called. In between the user goes back, and the result must still be
  // announced and shown in the list, with 8 units in place of 6.
  const held = new Promise<() => void>((resolve) => {
    line.UpdatePlan = (_request, _response, next) => resolve(next)
  })
  await button(page, 'Submit').click()
  const answer = await held
  await page.evaluate(() => history.back())
  answer()
  await answerBox(page, 'Agri Extension Plan is Updated')
  await expect(rowOf(page, 'Agri Extension Plans', 'Units planned: 8')).toBeVisible()
})

test('a follow-up outlasts a reload and a bad line; a single territory is fixed on a pest report', async ({
  page,
  service,
  line,
}) => {
  const { spot } = sampleOf(service)
  // The demo must still be open to a follow-up: none recorded, and its day not in the future. It
  // is the service's own object, so the last check reads from it what was saved.
  const demo = kept
    .demosOf(service.company)
    .values()
    .find(
      ({ place, followUp, day }) =>
        place.title === spot.territory && !followUp && day <= service.company.today,
    )!
  // Cuts the user's territories down to one. It is set before signing in, so that the page gets
  // the shortened answer from the start.
  line.GetLoggedInUserInfo = describingUser(({ MktTerritory }) => ({
    MktTerritory: MktTerritory.slice(0, 1),
  }))
  await signIn(page, 'bd')
  await openForm(page, 'Pest Reports', 'Add Pest Report')
  await expect(selectField(page, 'Territory')).toHaveText(spot.territory)
  await expect(selectField(page, 'Territory')).toBeDisabled()
  // The picked village makes the form count as begun, so going to the demo by its address brings
  // the question about leaving.
  await pick(page, 'Village', spot.village)

  // Another service may send a photo before there is a follow-up.
  const withPhoto = async (route: Route) => {
    const { Data, ...reply } = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, Data: { ...Data, FARMER_PHOTO: PICTURE } } })
  }
  // Only the first reading carries the added photo. It must be shown without passing for a
  // follow-up, so the button to add one is still there.
  await page.route('**/GetDemoDetails', withPhoto, { times: 1 })
  await page.evaluate((id) => (location.hash = `#/Marketing/Demos/${id}`), demo.id)
  await answerBox(page, 'Leave it?', 'Leave')
  await expect(page.getByRole('img', { name: 'Farmer Photo' })).toBeVisible()
  await button(page, 'Add Follow-Up').click()
  await expectScreen(page, 'Demo Follow-Up')
  await page.reload()
  await fillDay(page, 'Follow-Up Date')
  await field(page, 'Farmers Present').fill('14')
  await field(page, 'Farmer Photo').setInputFiles(pictureFile('farmer.png'))
  line.AddFollowUp = failing
  await submitFor(page, 'ran into a problem')
  line.AddFollowUp = losingAnswer()
  await submitFor(page, 'may have arrived')
  delete line.AddFollowUp
  await button(page, 'Submit').dblclick()
  await expect(page.getByText('Follow-Up Saved')).toBeVisible()
  await expect(page.getByRole('img', { name: 'Farmer Photo' })).toBeVisible()
  expect(demo.followUp).toMatchObject({ FARMERS_PRESENT: '14', FARMER_PHOTO: PICTURE })
})
