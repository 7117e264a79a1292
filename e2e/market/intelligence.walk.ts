/*
 * Walks the market screens for competitor brands, retailers and complaints in the browser and
 * compares the outcome with the service's own records. The tests replace single handlers through
 * `line` to refuse a request or lose its answer, and `submitOnBadLine` puts both in front of a
 * double press. The long first walk builds on itself: its brand goes to its retailer, and the
 * manager's dashboard is read before and after. The later walks check what a form keeps or drops
 * when lists fail or the region or territory changes.
 */
import type { Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import { brandsOf } from '../../service/features/market/brandRecords'
import { complaintsOf } from '../../service/features/market/complaintRecords'
import { retailersOf } from '../../service/features/market/retailerRecords'
import { tradeOf } from '../../service/features/market/retailers'
import { byName, villagesOf } from '../../service/features/marketing/records'
import type { TestService } from '../../service/testing/testService'
import { applyFilter, pick, selectField } from '../steps/choices'
import { pictureFile } from '../steps/customerSteps'
import { enter } from '../steps/newCustomerSteps'
import { describingUser } from '../steps/signInSteps'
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
  signIn,
  field,
  rowOf,
} from '../steps/tova'
import { openMarketing, submitFor } from '../steps/villageSteps'

/**
 * Handlers by the name of the request. An entry answers in the service's place until it is
 * deleted.
 */
type Line = Record<string, RequestHandler | undefined>

/**
 * The picture's bytes don't depend on the file's name, so this also matches the one uploaded as
 * novex.png.
 */
const PICTURE = pictureFile('').buffer.toString('base64')

function sampleOf({ company }: TestService) {
  const territory = company.territories.get('1001')!
  const brands = brandsOf(company)
    .values()
    .filter(({ place }) => place.territory === territory)
  // The set gives each competitor once, in the order in which their brands come up. The walks need
  // three of them in this territory, with at least two brands for the first and the third.
  const rivals = [...new Set(brands.map(({ competitor }) => competitor))].map((competitor) => ({
    name: competitor.name,
    brands: byName(brands.filter((brand) => brand.competitor === competitor)),
  }))
  return {
    territory,
    north: territory.marketingTerritories[0]!.title,
    first: rivals[0]!,
    second: rivals[1]!,
    third: rivals[2]!,
  }
}

const namesOf = (records: { name: string }[]) => records.map(({ name }) => name)

/** A refusal, then an answer lost after the service accepted, then a double press. */
async function submitOnBadLine(page: Page, line: Line, path: string, refusal = 'ran into a problem') {
  // Nothing is stored by the refused request, so the form has to stay filled for the next press.
  line[path] = failing
  await submitFor(page, refusal)
  line[path] = losingAnswer()
  await submitFor(page, 'may have arrived')
  delete line[path]
  // The lost answer left a stored record behind, so neither of these two presses may add another.
  // The box that follows is left to the caller, because its text differs.
  await button(page, 'Submit').dblclick()
}

/**
 * Ends with the press on Add and doesn't look at the outcome, so it also serves for a price that
 * is refused, such as 'abc'.
 */
async function addPrice(page: Page, mrp: string) {
  await button(page, 'Add Price').click()
  await pick(page, 'Packing In', 'Litre')
  await field(page, 'MRP/Unit (₹)').fill(mrp)
  await button(page, 'Add').click()
}

/**
 * The field has to show the company first, or the brands on offer could still be those of the one
 * before. Ticks for an earlier company stay, so several calls add up.
 */
async function tickBrands(page: Page, company: string, brands: { name: string }[]) {
  await pick(page, 'Company', company)
  await expect(selectField(page, 'Company')).toHaveText(company)
  await pick(page, 'Brands to Add', ...namesOf(brands))
}

/**
 * Returns three figures from the service's answer and checks on the way that the tiles agree with
 * that answer.
 */
async function countsOnDashboard(page: Page, picks: Record<string, string>) {
  const tile = (name: string) => page.getByRole('region', { name, exact: true })
  await openMarketing(page, 'Marketing Dashboard', 'Dashboard')
  // Opening the dashboard loads it once already. Waiting for a tile keeps that answer from being
  // taken for the filtered one.
  await expect(tile('Farmers Database')).toBeVisible()
  const answer = page.waitForResponse(/GetDashboard$/)
  await applyFilter(page, picks)
  const { SummaryData, MtdData } = (await (await answer).json()).Data
  const { NewCompProducts, NonBrenvikRetailers } = SummaryData.MarketInformation
  await expect(tile('Competitors & Retailers Covered')).toContainText(
    new RegExp(`${NewCompProducts}\\sNew Comp`),
  )
  await page.getByRole('tab', { name: 'MTD' }).click()
  await expect(tile('NOTIFY CONCERN SUMMARY').last()).toContainText(
    `Total - ${MtdData.NotifyConcernSummary.Total}`,
  )
  return [NewCompProducts, NonBrenvikRetailers, MtdData.NotifyConcernSummary.Packing] as number[]
}

test('a brand, a retailer and a complaint, each stored once on a bad line, reach the manager', async ({
  page,
  service,
  line,
  phoneOf,
}) => {
  test.setTimeout(300_000)
  const { company } = service
  const { north, first } = sampleOf(service)
  const paddy = company.crops.find(({ name }) => name.startsWith('Paddy'))!.name
  const picks = { Territory: north }
  const manager = await phoneOf('rsm')
  // Has to be read before anything is added, because the end of the walk compares with it.
  const before = await countsOnDashboard(manager, picks)

  await signIn(page, 'bd')
  await openMarketing(page, 'Competitor Brands')
  await button(page, 'Add Brand').click()
  await pick(page, 'Territory', north)
  await button(page, 'New Company').click()
  await button(page, 'Save').click()
  await answerBox(page, 'Enter Company Name')
  await field(page, 'Company Name').fill('Orvane Agro')
  await button(page, 'Save').click()
  await answerBox(page, 'Orvane Agro has been added')
  await pick(page, 'Company', 'Orvane Agro')
  await field(page, 'Brand Name').fill('Novex 20 EC')
  await field(page, 'Brand Picture').setInputFiles(pictureFile('novex.png'))
  await pick(page, 'Recommended Crops', 'Cotton', paddy)
  await pick(page, 'Packing In', 'Litre')
  // There is no MRP yet to compare with, but the 251 stays in the field, so the submit refuses it
  // once the MRP is 250. The 260 is refused at once and emptied, and the brand is then sent
  // without a discount.
  await enter(page, { 'Discount Price (₹)': '251' })
  await answerBox(page, 'Please Select MRP First')
  await enter(page, { 'MRP/Unit (₹)': '250' })
  await submitFor(page, 'Discount should be less than the MRP')
  await enter(page, { 'Discount Price (₹)': '260' })
  await answerBox(page, 'Discount should be less than the MRP')
  await expect(field(page, 'Discount Price (₹)')).toBeEmpty()
  await expectAccessible(page)
  await submitOnBadLine(page, line, 'AddBrand')
  await answerBox(page, 'New Competitor Brand Created')

  async function openBrand(name: string) {
    await expectScreen(page, 'Competitor Brands')
    await field(page, 'Brand').fill(name)
    await rowOf(page, 'Competitor Brands', name).click()
  }
  await openBrand('Novex 20 EC')
  await addPrice(page, 'abc')
  // Two boxes come from one press: the first empties the field, and the second finds no price in
  // it.
  await answerBox(page, 'Only numeric value for MRP/Unit')
  await answerBox(page, 'Enter MRP/Unit')
  await expect(field(page, 'MRP/Unit (₹)')).toBeEmpty()
  await field(page, 'MRP/Unit (₹)').fill('270')
  await button(page, 'Add').click()
  // Takes the first price away, which leaves 270 as the one to save.
  await rowOf(page, 'Prices', '₹250').getByRole('button').click()
  await expectAccessible(page)
  // The changed prices must outlast the failed save, because the next press sends them without
  // typing them again.
  line.AddDetailByBrand = failing
  await button(page, 'Save Prices').click()
  await answerBox(page, 'ran into a problem')
  delete line.AddDetailByBrand
  await button(page, 'Save Prices').click()
  await answerBox(page, 'The prices are saved.')

  await openBrand('Novex 20 EC')
  await button(page, 'Update Brand').click()
  await field(page, 'Brand Name').fill('Novex Gold')
  // The comma is accepted, and the price is listed as ₹1,280 later.
  await addPrice(page, '1,280')
  await submitOnBadLine(page, line, 'UpdateBrandDetail')
  await answerBox(page, 'Competitor Details successfully updated')
  await openBrand('Novex Gold')
  await expectScreen(page, 'Competitor Brand')
  // A reload drops what the page holds in memory, so the prices, crops and picture checked next
  // don't come from the form.
  await page.reload()
  await expect(listRows(page, 'Prices')).toHaveText([/₹270/, /₹1,280/])
  await expect(page.getByText(`Cotton, ${paddy}`)).toBeVisible()
  await expect(page.getByRole('img', { name: 'Brand Picture' })).toHaveAttribute(
    'src',
    `data:image/png;base64,${PICTURE}`,
  )
  await goHome(page)

  await openMarketing(page, 'Retailers')
  await button(page, 'Add Retailer').click()
  await expect(selectField(page, 'Territory')).toBeDisabled()
  await enter(page, { 'Retailer Name': 'Aarti Seeds', 'Mobile Number': '9876501234' })
  await submitFor(page, 'One brand record is mandatory')
  // The refusal moves the focus to the button that can fill the gap.
  await expect(button(page, 'Add Brands')).toBeFocused()
  await button(page, 'Add Brands').click()
  await button(page, 'Add One Brand').click()
  await answerBox(page, 'Please Select Company')
  await tickBrands(page, 'Orvane Agro', [{ name: 'Novex Gold' }])
  await tickBrands(page, first.name, first.brands.slice(0, 2))
  // Three brands of two companies are ticked, so the button for a single brand is disabled and
  // Apply takes them together.
  await expect(button(page, 'Add One Brand')).toBeDisabled()
  await button(page, 'Apply').click()
  await button(page, 'Add Brands').click()
  // The company's one brand is on the form already, so there is nothing left to offer.
  await pick(page, 'Company', 'Orvane Agro')
  await answerBox(page, 'This Company Doesnt have any brands')
  await button(page, 'Close').click()
  await expectAccessible(page)
  await submitOnBadLine(page, line, 'AddRetailer')
  await answerBox(page, 'Retailer Successfully Created')
  // The new retailer is the last record. Novex Gold was ticked first and still comes last, because
  // the brands ticked later go in front.
  expect(namesOf([...retailersOf(company).values()].at(-1)!.trade!.brands)).toEqual([
    ...namesOf(first.brands.slice(0, 2)),
    'Novex Gold',
  ])
  await goHome(page)

  await openMarketing(page, 'Farmers')
  await button(page, 'Add Farmer').click()
  await pick(page, 'Territory', north)
  // The new retailer has to be on offer in the farmer's form at once. That form is left without
  // being submitted.
  await pick(page, 'Retailer', 'Aarti Seeds')
  await goHome(page)

  const product = company.products.find(({ lob }) => lob === '01')!
  await openMarketing(page, 'Complaints')
  await button(page, 'Add Complaint').click()
  await pick(page, 'Territory', north)
  await pick(page, 'Type', 'Product')
  await pick(page, 'Nature', 'Poor Control')
  await expect(page.getByText('technical@tova.example')).toBeVisible()
  // Another type takes back the nature and the contact that was shown with it, so the submit finds
  // the nature missing.
  await pick(page, 'Type', 'Packing')
  await expect(page.getByText('technical@tova.example')).toBeHidden()
  await submitFor(page, 'Please Select Nature of Complaint')
  await pick(page, 'Nature', 'Leakage')
  await pick(page, 'Product Group', product.category.name)
  await pick(page, 'Product', product.name)
  await enter(page, { 'Complaint By': 'Aarti Kale', Summary: 'Wet case in the shop' })
  // The wait starts before the press, or the chooser could open unnoticed.
  const camera = page.waitForEvent('filechooser')
  await button(page, 'Take Photo').click()
  await (await camera).setFiles(pictureFile('case.png'))
  await expect(button(page, 'View Photo')).toBeVisible()
  await expectAccessible(page)
  await submitOnBadLine(page, line, 'AddNewNotifyConcern')
  await answerBox(page, 'New Complain is Successfully Created')
  await expect(listRows(page, 'Complaints').first()).toContainText('Wet case in the shop')
  // `toBe` asks for the company's own product object, and one with equal fields wouldn't do.
  expect(complaintsOf(company).values().at(-1)!.product).toBe(product)

  for (const [list, search, text] of [
    ['Competitor Brands', 'Company', 'Orvane'],
    ['Retailers', 'Mobile', '9876501234'],
    ['Complaints', 'Search by summary or product', 'Wet case'],
  ] as const) {
    await goHome(manager)
    await openMarketing(manager, list)
    await expect(listRows(manager, list).first()).toBeVisible()
    await field(manager, search).fill(text)
    // The array allows exactly one row, so a second record stored by the repeated presses would
    // fail here.
    await expect(listRows(manager, list)).toHaveText([new RegExp(text)])
  }
  await listRows(manager, 'Complaints').click()
  await expect(manager.getByRole('img', { name: 'Photo' })).toBeVisible()
  await expectAccessible(manager)
  await goHome(manager)
  await manager.reload()
  // One brand, one retailer and one packing complaint were added, so [4, 7, 2] would have to
  // become [5, 8, 3].
  expect(await countsOnDashboard(manager, picks)).toEqual(before.map((count) => count + 1))
})

test('a retailer ends with what his form showed, also when its lists could not be read', async ({
  page,
  service,
  line,
}) => {
  const { company } = service
  const { territory, first, second, third } = sampleOf(service)
  const retailer = [...retailersOf(company).values()].find(
    (shop) => shop.territory === territory && shop.distributor,
  )!
  const { distributor } = retailer
  const [removed, stays] = first.brands
  // `Object.assign` changes the object from `tradeOf` in place and returns it. The retailer starts
  // with two known brands, and `trade` keeps the villages and crops to compare with.
  const trade = Object.assign(tradeOf(company, retailer), { brands: [removed!, stays!] })

  await signIn(page, 'bd')
  await openMarketing(page, 'Retailers')
  await applyFilter(page, {})
  await field(page, 'Mobile').fill(retailer.mobile)
  // Both lists keep failing until the walk ends, so the crops on the form have to come from the
  // retailer's own record.
  line.SearchVillage = line.GetCrop = failing
  await rowOf(page, 'Retailers', retailer.name).click()
  await expectScreen(page, 'Update Retailer')
  await expect(selectField(page, 'Major Crops')).toContainText(trade.crops[0]!.name)
  await answerBox(page, 'ran into a problem')
  // This marketing territory belongs to the same territory, which is why the retailer's territory
  // and customer must be unchanged at the end.
  await pick(page, 'Territory', territory.marketingTerritories[1]!.title)

  await button(page, 'Add Brands').click()
  await tickBrands(page, second.name, [second.brands[0]!])
  // A single brand goes to the end, while Apply puts its brands in front. The form goes from
  // removed, stays to removed, stays, second, then to stays, second, and ends as two of the third
  // company, stays, second.
  await button(page, 'Add One Brand').click()
  await button(page, `Remove ${removed!.name}`).click()
  await button(page, 'Add Brands').click()
  await tickBrands(page, third.name, third.brands.slice(0, 2))
  await button(page, 'Apply').click()
  const brands = [...third.brands.slice(0, 2), stays!, second.brands[0]!]
  await expect(listRows(page, 'Competitor Brands')).toContainText(namesOf(brands))
  // `toContainText` with an array also passes when there are further rows, so the count is checked
  // as well.
  await expect(listRows(page, 'Competitor Brands')).toHaveCount(4)

  await submitOnBadLine(page, line, 'UpdateRetailer', 'Error on page')
  await answerBox(page, 'Details Updated Successfully')
  await expectScreen(page, 'Retailers')
  expect(retailer.territory).toBe(territory)
  expect(retailer.distributor).toBe(distributor)
  // The villages and crops weren't touched on the form, and the failed lists mustn't cost the
  // retailer those he had.
  for (const list of ['villages', 'crops'] as const)
    expect(namesOf(retailer.trade![list])).toEqual(namesOf(trade[list]))
  expect(namesOf(retailer.trade!.brands)).toEqual(namesOf(brands))
})

test('a retailer keeps his territory where the user record lists no marketing ones', async ({
  page,
  service,
  line,
}) => {
  const { company } = service
  const { territory } = sampleOf(service)
  const retailer = [...retailersOf(company).values()].find((shop) => shop.territory === territory)!
  // Another customer than the present one, so that the update has something to change.
  const distributor = [...company.customers.values()].find(
    (customer) => customer.territory === territory && customer !== retailer.distributor,
  )!
  // Set before signing in, so that the app starts with this user record.
  line.GetLoggedInUserInfo = describingUser(() => ({ MktTerritory: [{ Id: '', Title: '' }] }))
  await signIn(page, 'bd')
  await openMarketing(page, 'Retailers')
  await field(page, 'Mobile').fill(retailer.mobile)
  await rowOf(page, 'Retailers', retailer.name).click()
  await pick(page, 'Customer', distributor.name)
  // The form has no territory field to send a choice from, and the update must still keep the
  // stored one.
  await expect(selectField(page, 'Territory')).toBeHidden()
  await submitFor(page, 'Details Updated Successfully')
  expect(retailer).toMatchObject({ territory, distributor })
})

test('another region or territory takes back what it does not offer', async ({ page, service }) => {
  const { company } = service
  const { territory, north } = sampleOf(service)
  // The same zone but another region, so that this user can choose both and changing the region
  // matters.
  const far = [...company.territories.values()].find(
    ({ zone, region }) => zone === territory.zone && region !== territory.region,
  )!
  const known = [...retailersOf(company).values()].find(
    (shop) => shop.territory === territory && shop.distributor,
  )!
  const village = [...villagesOf(company).values()].find(({ place }) => place.territory === far)!

  await signIn(page, 'zm')
  await openMarketing(page, 'Competitor Brands')
  await button(page, 'Add Brand').click()
  await pick(page, 'Territory', north)
  // This region contains the territory already chosen, so that choice stays: the submit asks for
  // the company and not for the territory.
  await pick(page, 'Region', territory.region.title)
  await field(page, 'Brand Name').fill('Novex')
  await submitFor(page, 'Please Select Company')
  await pick(page, 'Region', far.region.title)
  await expect(selectField(page, 'Territory')).toHaveText('Please Select Value')
  await button(page, 'Back').click()
  await answerBox(page, 'Leave it?', 'Leave')
  await button(page, 'Add Brand').click()
  // The draft that was left must not come back in the next form.
  await expect(field(page, 'Brand Name')).toBeEmpty()
  await goHome(page)

  await openMarketing(page, 'Retailers')
  await button(page, 'Add Retailer').click()
  await enter(page, { 'Retailer Name': known.name, 'Mobile Number': known.mobile })
  await pick(page, 'Territory', territory.title)
  await pick(page, 'Customer', known.distributor!.name)
  // Name, mobile number and customer are those of a stored retailer. The refusal leaves the form
  // open, and the following steps go on with it.
  await submitFor(page, 'Retailer allready exists!')
  await pick(page, 'Territory', far.title)
  await expect(selectField(page, 'Customer')).toHaveText('Please select Customer..')
  await pick(page, 'Villages Served', village.name)
  // The same rule in the other direction: the village belongs to the far territory and has to go
  // when the first one returns.
  await pick(page, 'Territory', territory.title)
  await expect(selectField(page, 'Villages Served')).toHaveText('Please Select Value')
})
