/*
 * Walks through the marketing screens in a real browser: villages, territory profiles, farmers and
 * the dashboard. Each test signs in through the page and works it with the shared step helpers,
 * while the service's own records stay within reach, so a test can take its samples from them,
 * change them behind the page's back and check what was stored. Setting an entry of `line` under
 * an endpoint's name spoils that endpoint's answers until the entry is deleted. Steps within a
 * test build on the earlier ones, so names, acreages and the order of calls can't be changed
 * singly.
 */
import type { Page } from '@playwright/test'
import { retailersOf } from '../../service/features/market/retailerRecords'
import { farmersOf, villagesOf } from '../../service/features/marketing/records'
import type { TestService } from '../../service/testing/testService'
import { applyFilter, pick, selectField } from '../steps/choices'
import { pictureFile } from '../steps/customerSteps'
import { losingAnswer, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  failing,
  goHome,
  listRows,
  rowOf,
  signIn,
} from '../steps/tova'
import { fillCropRow, fillFarmer, fillVillage, openMarketing, submitFor } from '../steps/villageSteps'

/**
 * Takes the samples from territory 1001: its first two marketing territories, a village in the
 * first, and a retailer who has a distributor. If the records hold no such village or retailer,
 * the `!` hides it here and the test fails where the sample is first used.
 */
function sampleOf({ company }: TestService) {
  const territory = company.territories.get('1001')!
  const [north, south] = territory.marketingTerritories
  return {
    north: north!.title,
    south: south!.title,
    village: [...villagesOf(company).values()].find(({ place }) => place.id === north!.id)!,
    retailer: [...retailersOf(company).values()].find(
      (shop) => shop.territory === territory && shop.distributor,
    )!,
  }
}

/** Meanwhile a colleague adds a Kharif crop to the profile of the first territory. */
async function enterCropElsewhere({ company, signIn }: TestService, CropName: string, AreaInACres: string) {
  // This session goes straight to the service, apart from the one in the browser, so the open page
  // learns nothing of the change.
  const { post } = await signIn('bd')
  const Territory_Code = company.territories.get('1001')!.marketingTerritories[0]!.id
  const { Data } = await post('Territory/GetTerritoryDetails', { Territory_Code })
  const KharrifDetails = [...Data.KharrifDetails, { CropName, AreaInACres, VillageRollUp: '' }]
  // The profile just read is sent back whole with one crop appended, so two calls in a row add up:
  // the second starts from what the first stored.
  await post('Territory/UpdateTerritoryDetails' as string, { ...Data, Territory_Code, KharrifDetails })
}

/**
 * Takes the first match, as a text may stand in several rows. The row must hold a single button,
 * or the click fails as ambiguous.
 */
async function openRow(page: Page, list: string, text: string) {
  await rowOf(page, list, text).first().getByRole('button').click()
}

test('a crop, a village that grows it, and the roll-up of its territory', async ({ page, service, line }) => {
  const { north, village } = sampleOf(service)
  await signIn(page, 'bd')
  await openMarketing(page, 'Villages')
  await button(page, 'Add Village').click()
  await submitFor(page, 'Please Enter Village Name')
  await page.getByLabel('Village Name', { exact: true }).fill('Navapur')
  await pick(page, 'Territory', north)
  // Both seasons are folded first, so that the refused submit has to unfold them again and bring
  // the focus to the first place where a crop can be added.
  for (const season of ['Kharif Crops', 'Rabi Crops']) {
    await button(page, season).click()
    await expect(page.getByRole('group', { name: season })).toBeHidden()
  }
  await submitFor(page, 'One Crop Record is Mandatory for Any One Season')
  await expect(button(page, 'Add Rabi Crop')).toBeVisible()
  await expect(button(page, 'Add Kharif Crop')).toBeFocused()
  await expect(button(page, 'Add Kharif Crop')).toBeInViewport()

  await button(page, 'New Crop').click()
  await page.getByLabel('Crop Name').fill('Ragi')
  await button(page, 'Save').click()
  await answerBox(page, 'Enter Only Alphabets for the Crop Info field')
  await page.getByLabel('Crop Info').fill('Millet of 120 days')
  // The answer for Ragi is lost, then the name is changed to Bajra and saved as a crop of its own.
  // Ragi can still be picked in the rows below, although its creation was never confirmed.
  line.AddNewCrop = losingAnswer()
  await button(page, 'Save').click()
  await answerBox(page, 'may have arrived')
  delete line.AddNewCrop
  await page.getByLabel('Crop Name').fill('Bajra')
  await button(page, 'Save').click()
  await answerBox(page, 'New Crop Created')

  // Both rows ask for Ragi, but a crop may stand only once in a season, so the second falls back
  // to the placeholder. It is left that way, and the submit below still goes through.
  for (const row of ['Kharif Crop 1', 'Kharif Crop 2']) {
    await button(page, 'Add Kharif Crop').click()
    await fillCropRow(page, row, 'Ragi', '35.5')
  }
  await expect(selectField(page, 'Crop')).toHaveText(['Ragi', 'Please Select Value'])
  await page.getByRole('checkbox', { name: 'Market on all days' }).click()
  await expectAccessible(page)

  // The entries must survive the failure, because the next submit sends them without filling
  // anything in again.
  line.AddNewVillage = failing
  await submitFor(page, 'Process Fail')
  delete line.AddNewVillage
  await button(page, 'Submit').dblclick()
  await answerBox(page, 'New Village Created')

  await page.reload()
  await openRow(page, 'Villages', 'Navapur')
  await expect(page.getByText('Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday')).toBeVisible()
  await button(page, 'Update Village').click()
  // The area goes from 35.5 to 40, and this 40 comes back further down as the village roll-up
  // beside Ragi in the territory's profile.
  await page.getByLabel('Area in Acres').fill('40')
  await submitFor(page, 'Village Successfully Updated')
  await expectScreen(page, 'Villages')

  await goHome(page)
  await openMarketing(page, 'Territories')
  // Two sources share one name, so the choice shows the id as well, "Gram Sevak (2)". The update
  // must still send the id and the bare name apart.
  const InfoSrc = ['1', '2'].map((Info_Source_Id) => ({ Info_Source_Id, Info_Source_Name: 'Gram Sevak' }))
  await page.route('**/GetInfoSource', (route) => route.fulfill({ json: { Code: 200, Data: { InfoSrc } } }))
  await openRow(page, 'Territories', north)
  await pick(page, 'Information Source', 'Gram Sevak (2)')
  // Tea is entered in both seasons so that two buttons are called "Delete Tea". Each round also
  // saves once without an area, and the dialog must stay open with the crop chosen.
  for (const [season, crop] of [
    ['Kharif', 'Ragi'],
    ['Rabi', 'Tea'],
    ['Kharif', 'Tea'],
  ] as const) {
    await button(page, `Add ${season} Crop`).click()
    await pick(page, 'Crop', crop)
    await button(page, 'Save').click()
    await answerBox(page, 'Enter Area In Acers')
    await page.getByLabel('Area in Acres').fill('900')
    await button(page, 'Save').click()
    await expect(page.getByRole('table', { name: season }).getByRole('row', { name: crop })).toBeVisible()
  }
  // The next Enter doesn't delete the other season's.
  await button(page, 'Delete Tea').first().press('Enter')
  // After the deletion the focus moves to Ragi, the crop left in the same season, and the Rabi Tea
  // is still there.
  await expect(button(page, 'Delete Ragi')).toBeFocused()
  await expect(button(page, 'Delete Tea')).toHaveCount(1)
  await expectAccessible(page)
  // Both changes must come after the page has read the profile and before it updates. Bajra is new
  // to the page and is simply taken over, while Ragi at 800 acres collides with the 900 entered
  // here.
  await enterCropElsewhere(service, 'Bajra', '70')
  await enterCropElsewhere(service, 'Ragi', '800')
  await button(page, 'Update').click()
  await answerBox(page, 'Kharif Ragi: 800 acres, yours 900 acres')
  await expect(page.getByRole('row', { name: 'Bajra' })).toContainText('70')
  // The wait is set up before the click, or the request could be gone already. It begins after the
  // first update was answered, so it catches the second one.
  const update = page.waitForRequest('**/UpdateTerritoryDetails')
  await button(page, 'Update').click()
  // Pressing Update again after the conflict was shown settles it for the user's own value: Ragi
  // is stored with 900. The `s` flag lets the pattern run across line breaks.
  await answerBox(page, /Territory Sucessfully Updated.*It also has what others have changed/s)
  expect((await update).postDataJSON()).toMatchObject({
    KharifInfoSource: '2',
    KharifInfoSourceName: 'Gram Sevak',
  })

  await openRow(page, 'Territories', north)
  await expect(page.getByRole('row', { name: 'Tea' })).toContainText('900')
  // The cells are the crop, the 900 acres entered in the profile, and the 40 acres summed from the
  // villages.
  await expect(page.getByRole('row', { name: 'Ragi' }).getByRole('cell')).toHaveText([
    'Ragi',
    '900',
    '40',
    '',
  ])
  // Bajra is deleted on the page while no village grows it, and only then does a village get 12
  // acres. So it is the service that refuses, and the row returns with its 70 acres and the new
  // roll-up of 12.
  await button(page, 'Delete Bajra').click()
  village.acreage.Khariff.set('Bajra', 12)
  await button(page, 'Update').click()
  await answerBox(page, 'Record Can not be Deleted : Village Roll Up value exists.')
  await expect(page.getByRole('row', { name: 'Bajra' }).getByRole('cell')).toHaveText([
    'Bajra',
    '70',
    '12',
    '',
  ])
  await pick(page, 'Information Source', 'Please Select Value')
  await button(page, 'Update').click()
  await answerBox(page, 'Please Select Value')
  await expect(selectField(page, 'Information Source')).toBeFocused()
  await button(page, 'Back').click()
  await answerBox(page, "This territory profile isn't updated.", 'Leave')
  // With no profile read there is nothing to update, so the button must be gone until the retry
  // succeeds.
  line.GetTerritoryDetails = failing
  await openRow(page, 'Territories', north)
  await answerBox(page, 'ran into a problem')
  await expect(button(page, 'Update')).toBeHidden()
  delete line.GetTerritoryDetails
  await button(page, 'Try Again').click()
  await expect(selectField(page, 'Information Source')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('a farmer whose retailer fixes his distributor is saved once, whatever the line does', async ({
  page,
  service,
  line,
}) => {
  const { north, south, village, retailer } = sampleOf(service)
  const farmers = farmersOf(service.company)
  // `farmers` is the service's live map, so its size must be noted before anything is submitted.
  const before = farmers.size
  await signIn(page, 'bd')
  await openMarketing(page, 'Farmers')
  await button(page, 'Add Farmer').click()
  await fillFarmer(page, 'Zarina Kale', north, village.name)
  await page.getByLabel('Farmer Photo', { exact: true }).setInputFiles(pictureFile('zarina.png'))

  await pick(page, 'Retailer', retailer.name)
  await expect(selectField(page, 'Distributor')).toBeDisabled()
  // A retailer with a distributor locks the Distributor field. Clearing the retailer must unlock
  // it, or the next pick couldn't be made.
  await pick(page, 'Retailer', 'Please Select Value')
  await pick(page, 'Distributor', 'Please Select Value')
  await pick(page, 'Retailer', retailer.name)

  // Another territory drops the chosen village but leaves the retailer and his distributor. Going
  // back to the first territory doesn't restore the village, so it is picked again.
  await pick(page, 'Territory', south)
  await submitFor(page, 'Please Select Village')
  await expect(selectField(page, 'Distributor')).toHaveText(retailer.distributor!.name)
  await pick(page, 'Territory', north)
  await pick(page, 'Village', village.name)
  await expectAccessible(page)

  line.AddNewFarmer = failing
  await submitFor(page, 'Process Fail')
  line.AddNewFarmer = losingAnswer()
  await submitFor(page, 'may have arrived')
  delete line.AddNewFarmer
  // One failure, one lost answer and a double press add a single farmer between them. The answer
  // says "New" and not "Duplicate", so the repeat was known as the same submission.
  await button(page, 'Submit').dblclick()
  await answerBox(page, 'New Farmer successfully Created')
  expect(farmers.size).toBe(before + 1)

  await page.getByLabel('Mobile', { exact: true }).fill('6501234')
  await expect(listRows(page, 'Farmers')).toHaveCount(1)
  await openRow(page, 'Farmers', 'Zarina Kale')
  await expect(page.getByText(retailer.distributor!.name, { exact: true })).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Update Farmer').click()
  await pick(page, 'Category', 'Advance')
  await submitFor(page, 'Farmer successfully Updated')
  // Only the category was changed, so the photo must still be there.
  expect(village.farmers.at(-1)).toMatchObject({
    category: 'Advance',
    photo: pictureFile('').buffer.toString('base64'),
  })

  await button(page, 'Add Farmer').click()
  // The next farmer begins in the territory of the last, and nothing is entered yet.
  await expect(selectField(page, 'Territory')).toHaveText(north)
  await button(page, 'Back').click()
  await button(page, 'Add Farmer').click()
  // The same farmer entered afresh is a submission of its own: it is stored, but marked as a
  // duplicate. Photo and retailer are empty because they weren't entered this time.
  await fillFarmer(page, 'Zarina Kale', north, village.name)
  await submitFor(page, 'Duplicate Farmer successfully Created')
  expect(village.farmers.at(-1)).toMatchObject({ isDuplicate: true, photo: '', retailer: undefined })
})

test('a village changed after its answer was lost is refused once, and on a later visit it is another one', async ({
  page,
  service,
  line,
}) => {
  const { north } = sampleOf(service)
  await signIn(page, 'bd')
  await openMarketing(page, 'Villages')
  await button(page, 'Add Village').click()
  await fillVillage(page, 'Navapur', north)
  line.AddNewVillage = losingAnswer()
  await submitFor(page, 'may have arrived')
  delete line.AddNewVillage
  await page.getByLabel('Village Name', { exact: true }).fill('Navagaon')
  // Navapur was stored though its answer was lost, so the changed name can't pass as a repeat of
  // it. The refusal ends that submission, and Navagaon then counts as new.
  await submitFor(page, 'was not saved. To correct it, open it in its list.')

  // Told so, he sends it again: it is the next village, and still there after a look at the list.
  await button(page, 'Back').click()
  await button(page, 'Add Village').click()
  await expect(page.getByLabel('Village Name', { exact: true })).toHaveValue('Navagaon')
  await submitFor(page, 'New Village Created')

  await button(page, 'Add Village').click()
  await fillVillage(page, 'Junapur', north)
  line.AddNewVillage = losingAnswer()
  await submitFor(page, 'may have arrived')
  delete line.AddNewVillage

  // The next village is typed over the last one's entries.
  await button(page, 'Back').click()
  await button(page, 'Add Village').click()
  await page.getByLabel('Village Name', { exact: true }).fill('Dongargaon')
  await submitFor(page, 'New Village Created')
  // A map keeps the order of insertion, so these are the three newest. Junapur is among them
  // without ever having been confirmed, and Dongargaon didn't replace it.
  expect([...villagesOf(service.company).values()].slice(-3).map(({ name }) => name)).toEqual([
    'Navagaon',
    'Junapur',
    'Dongargaon',
  ])
})

test('the dashboard offers a retry, follows its filter, and leads to its drill-downs', async ({
  page,
  service,
  line,
}) => {
  const { north, village } = sampleOf(service)
  const tile = (name: string) => page.getByRole('region', { name, exact: true })
  await signIn(page, 'rsm')
  line.GetDashboard = failing
  await openMarketing(page, 'Marketing Dashboard', 'Dashboard')
  await answerBox(page, 'ran into a problem')
  delete line.GetDashboard
  await button(page, 'Try Again').click()
  await expect(tile('Farmers Database')).toBeVisible()

  const picks = { Territory: north }
  // An array taken now, so its length stays the same when a farmer is added to the map later, and
  // the tile must then show one more.
  const farmers = [...farmersOf(service.company).values()].filter(({ place }) => place === village.place)
  await applyFilter(page, picks)
  await expect(tile('Farmers Database')).toContainText(`Total - ${farmers.length}`)
  await expectAccessible(page)
  await button(page, 'Villages & Crops Covered').click()
  await expectScreen(page, 'Villages')
  await applyFilter(page, picks)
  // This check waits until the filtered rows are there, while the count after it is read once, so
  // the two can't change places.
  await expect(listRows(page, 'Villages').filter({ hasNotText: north })).toHaveCount(0)
  const villages = await listRows(page, 'Villages').count()
  // As if the user had added him on the way.
  farmersOf(service.company).set('399999', { ...farmers[0]!, id: '399999' })
  // Going back must keep the filter and still read the figures anew.
  await button(page, 'Back').click()
  await expect(tile('Farmers Database')).toContainText(`Total - ${farmers.length + 1}`)
  await expect(tile('Villages & Crops Covered')).toContainText(`${villages} Villages`)

  await page.reload()
  await page.getByRole('tab', { name: 'MTD' }).click()
  const demos = await tile('AGRI EXTENSION').locator('.count').first().innerText()
  await button(page, 'AGRI EXTENSION').click()
  // The drill-down must end in the number that the tile showed. The `$` keeps a 5 from matching
  // 57.
  await expect(tile('DEMOSTRATION')).toContainText(new RegExp(`Act\\s${demos}$`))
  await expectAccessible(page)
  await button(page, 'Back').click()
  await button(page, 'CAMPAIGN').click()
  await expect(tile('CAMPAIGN')).toContainText('F Contact')
  await button(page, 'Back').click()
  await button(page, 'Coming Activities').click()
  await expect(listRows(page, 'Coming Activities').first()).toBeVisible()
})
