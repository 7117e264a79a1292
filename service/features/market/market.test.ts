/*
 * Sends requests to a running service under three accounts and checks what it answers about
 * brands, retailers, complaints and the dashboard. The records to ask for are taken straight from
 * the company's data, and the requests then go through the handlers as a client's would. The tests
 * share one service, so whatever one of them saves is still there for the next. Expectations are
 * therefore mostly built from a reading taken just before, not from fixed lists.
 */
import { afterAll, expect, test } from 'vitest'
import type { ServiceReply } from '@/core/service'
import type { CompanyItem, StoredBrand } from '@/features/market/brands/contract'
import { blankPriceRow } from '@/features/market/brands/prices'
import type { StoredRetailer } from '@/features/market/retailers/contract'
import type { MarketingFigures } from '@/features/marketing/dashboard/contract'
import { customersOf, dateText, employeeByEmail, monthOf } from '../../company'
import { startService } from '../../testing/testService'
import { trackersOf } from '../liquidity/tracker'
import { brandsOf } from './brandRecords'
import { complaintsOf } from './complaintRecords'
import { retailersOf } from './retailerRecords'

/**
 * Started while the module loads and not in beforeAll, because the constants below already search
 * the company's records.
 */
const service = await startService()
afterAll(service.close)
const { company } = service

/** Sends only the members that a case is about. */
async function senderFor(account: string) {
  // Each account signs in once and its sender keeps using that session. The type given for Data is
  // only a cast; nothing checks it at run time.
  const { post } = await service.signIn(account)
  return <Data = unknown>(path: string, request: object) => post(path, request) as Promise<ServiceReply<Data>>
}
const [bd, ti, rsm] = await Promise.all([senderFor('bd'), senderFor('ti'), senderFor('rsm')])

/**
 * Four digits name a territory, five a marketing place: 10011 and 10012 lie in 1001, which the bd
 * account may use, while 1002 and 10021 are out of its reach.
 */
const [OWN, NORTH, SOUTH, FOREIGN, FOREIGN_PLACE] = ['1001', '10011', '10012', '1002', '10021']
const inPlace = <Placed extends { place: { id: string } }>(records: Placed[], id: string) =>
  records.find(({ place }) => place.id === id)!
const brand = inPlace(brandsOf(company).values(), NORTH)
const foreignBrand = inPlace(brandsOf(company).values(), FOREIGN_PLACE)
/**
 * A retailer belongs to a territory and not to a place, so inPlace can't find him.
 */
const retailerIn = (id: string) =>
  [...retailersOf(company).values()].find(({ territory }) => territory.id === id)!
const foreignComplaint = complaintsOf(company)
  .values()
  .find(({ place }) => place.territory.id !== OWN)!
const foreignCustomer = [...company.customers.values()].find(({ territory }) => territory.id === FOREIGN)!

/**
 * The changes are spread last, so a case replaces one member of an otherwise acceptable brand, and
 * the code that comes back is owed to that member.
 */
const addBrand = (changes = {}) =>
  bd('Competitor/AddBrand', {
    AddBrand: {
      company_id: brand.competitor.id,
      brand_name: 'Novex',
      Territory_Code: NORTH,
      Mrp_Per_Unit: '100',
      PACKINGS_IN: 'Kg',
      ...changes,
    },
  })

/**
 * Customer_Code 0 means no customer, so the single brand row is what makes this retailer
 * acceptable. The case that empties Competitor_Detail is refused for that reason.
 */
const addRetailer = (changes = {}) =>
  bd('Retailer/AddRetailer', {
    AddRetailer: {
      Retailer_Name: 'Kale Agro',
      Retailer_Mobile: '9876501234',
      Territory_Code: OWN,
      Customer_Code: 0,
      Competitor_Detail: [{ Brand_Id: brand.id }],
      ...changes,
    },
  })

/**
 * Nature 14 belongs to type 2. A case that changes only the type breaks the pair.
 */
const addComplaint = (changes = {}) =>
  bd('NotifyConcern/AddNewNotifyConcern', {
    NotifyConcern: {
      Territory_Code: NORTH,
      Type_ID: '2',
      Nature_of_Complaint_ID: '14',
      Product_ID: company.products.find(({ lob }) => lob === '01')!.code,
      Complain_By: 'Aarti Kale',
      Summary: 'Wet case',
      ...changes,
    },
  })

const readBrand = async () => (await bd<StoredBrand>('Competitor/GetBrandByID', { Brand_Id: brand.id })).Data
/**
 * Sends the stored brand back with the changes on top, since an update carries the whole detail.
 * The reading is of the own brand even when the changes name another Brand_Id, so that case tries
 * to write own contents over a far brand.
 */
const updateBrand = async (changes: object) =>
  bd('Competitor/UpdateBrandDetail', {
    BrandDetail: { ...(await readBrand()), Brand_Id: brand.id, ...changes },
  })

const readRetailer = async () =>
  (await bd<StoredRetailer>('Retailer/GetRetailerDetail', { Retailer_Id: retailerIn(OWN).id })).Data
/**
 * The reading is done by bd whoever saves, so a manager's update starts from the same detail.
 */
const updateRetailer = async (changes: object, as = bd) =>
  as('Retailer/UpdateRetailer', { RetailerDetail: { ...(await readRetailer()), ...changes } })

// Each request is wrapped in a function, so it is sent when its case runs and not while the table
// is built. 403 stands for something out of the user's reach, 300 for an entry that isn't
// acceptable, such as a discount of 101 on an MRP of 100, and 301 for a duplicate. The company's
// name differs from the known one only in case and spacing, which must not be enough to make it
// new.
test.each([
  ['reading a far brand', () => bd('Competitor/GetBrandByID', { Brand_Id: foreignBrand.id }), 403],
  ['prices for a far brand', () => bd('Competitor/AddDetailByBrand', { BrandId: foreignBrand.id }), 403],
  ['taking over a far brand', () => updateBrand({ Brand_Id: foreignBrand.id }), 403],
  ['moving a brand far away', () => updateBrand({ Territory_Code: FOREIGN_PLACE }), 403],
  ['a new brand far away', () => addBrand({ Territory_Code: FOREIGN_PLACE }), 403],
  ['a brand without a company', () => addBrand({ company_id: '' }), 300],
  ['a discount above the MRP', () => addBrand({ Discount_Price: '101' }), 300],
  ['a company twice', () => bd('Competitor/AddCompany', { Competitor_Name: ' belvanta  agro' }), 301],
  [
    'reading a far retailer',
    () => bd('Retailer/GetRetailerDetail', { Retailer_Id: retailerIn(FOREIGN).id }),
    403,
  ],
  ['taking over a far retailer', () => updateRetailer({ Retailer_Id: retailerIn(FOREIGN).id }), 403],
  ['a new retailer far away', () => addRetailer({ Territory_Code: FOREIGN }), 403],
  [
    'a retailer with a far brand',
    () => addRetailer({ Competitor_Detail: [{ Brand_Id: foreignBrand.id }] }),
    403,
  ],
  ['a retailer with a far customer', () => addRetailer({ Customer_Code: foreignCustomer.code }), 300],
  ['a retailer without customer and brand', () => addRetailer({ Competitor_Detail: [] }), 300],
  [
    'a retailer twice',
    () => addRetailer({ Retailer_Name: retailerIn(OWN).name, Retailer_Mobile: retailerIn(OWN).mobile }),
    301,
  ],
  [
    'reading a far complaint',
    () => bd('NotifyConcern/GetNotifyConcernDetails', { Complaint_ID: foreignComplaint.id }),
    403,
  ],
  ['a complaint far away', () => addComplaint({ Territory_Code: FOREIGN_PLACE }), 403],
  ["a complaint with another type's nature", () => addComplaint({ Type_ID: '1' }), 300],
])('refuses %s', async (_name, send, code) => {
  expect((await send()).Code).toBe(code)
})

test.each([
  ['Competitor/SearchBrand', 'Brands'],
  ['Retailer/SearchRetailer', 'Retailer'],
  ['NotifyConcern/SearchNotifyConcern', 'NotifyConcern'],
])("%s takes either kind of code, and lists only the user's own", async (path, member) => {
  const list = async (Territory_Code: string) =>
    (await bd<Record<string, object[]>>(path, { Territory_Code })).Data[member]
  // Without this the next comparison could pass on two empty lists.
  expect(await list(OWN)).not.toEqual([])
  // The two places together cover the territory, so they must give the same list in the same
  // order, and the far place must add nothing to it.
  expect(await list(`${NORTH},${SOUTH},${FOREIGN_PLACE}`)).toEqual(await list(OWN))
  expect(await list(FOREIGN)).toEqual([])
})

test('a company is offered everywhere until it has a brand, and then where that is', async () => {
  const { Company_Id } = (await bd<CompanyItem>('Competitor/AddCompany', { Competitor_Name: 'Orvane Agro' }))
    .Data
  const region = company.territories.get(OWN)!.region.id
  // From widest to narrowest: no limit, the region, the place that will get the brand, and its
  // neighbour in the same territory.
  const scopes = [{}, { Region_Code: region }, { Territory_Code: NORTH }, { Territory_Code: SOUTH }]
  const offeredIn = () =>
    Promise.all(
      scopes.map(async (scope) =>
        (
          await bd<{ AllCompany: CompanyItem[] }>('Competitor/GetCompanyByRegion', scope)
        ).Data.AllCompany.some((item) => item.Company_Id === Company_Id),
      ),
    )
  expect(await offeredIn()).toEqual([true, true, true, true])
  await addBrand({ company_id: Company_Id })
  // The brand was added in NORTH, so only SOUTH stops offering the company; the region still
  // contains the brand.
  expect(await offeredIn()).toEqual([true, true, true, false])
})

test('prices are removed, then added once each; a refused row changes nothing', async () => {
  const [first, second, ...rest] = (await readBrand()).CompBrandDetails
  const fresh = { ...blankPriceRow(1), PackingIn: 'Kg', Mrp_Per_Unit: '640' }
  // Every save also asks for the first row's removal, even the one that is refused. The unchanged
  // list after the refusal thus shows that all rows are checked before any is removed.
  const save = (CompBrandDetails: object[]) =>
    bd('Competitor/AddDetailByBrand', { BrandId: brand.id, CompBrandDetails, Deleted: [first, fresh] })

  expect((await save([fresh, { ...fresh, Mrp_Per_Unit: 'abc' }])).Code).toBe(300)
  expect((await readBrand()).CompBrandDetails).toEqual([first, second, ...rest])

  // The first two rows differ only in their id and must be stored once. The second stored row is
  // sent as new but is still there, so it must not be doubled. The first has just been removed, so
  // it may come back.
  await save([
    fresh,
    { ...fresh, Details_Uid: 'T21' },
    { ...second, Status: 'Add' },
    { ...first, Status: 'Add' },
  ])
  // Matches an id that neither begins with T, as the sent T21 does, nor equals the removed row's,
  // so both added rows must have been given new ones.
  const ownId = expect.not.stringMatching(`^(T|${first!.Details_Uid}$)`)
  expect((await readBrand()).CompBrandDetails).toEqual([
    second,
    ...rest,
    { ...fresh, Details_Uid: ownId, Status: '' },
    { ...first, Details_Uid: ownId },
  ])
})

test("an update's brands replace the stored ones, and what a manager added may stay", async () => {
  // The own brand is named twice and must be kept once. The same rows are also sent as deleted,
  // which must not take them out of the result.
  const rows = [brand, foreignBrand, brand].map(({ id }) => ({ Brand_Id: id }))
  expect((await updateRetailer({ CompitetorDetails: rows, CompitetorDetailsDeleted: rows }, rsm)).Code).toBe(
    200,
  )
  // Saved again by bd, who couldn't name the far brand himself; it passes because the retailer
  // already has it.
  expect((await updateRetailer({})).Code).toBe(200)
  expect((await readRetailer()).CompitetorDetails).toMatchObject(rows.slice(0, 2))
})

test('the dashboard counts a customer whose stock was tracked once a month', async () => {
  const figures = async () =>
    (await rsm<MarketingFigures>('MarketingDashboard/GetDashboard', { Territory: OWN })).Data.MtdData
      .LiquidityTracker
  const thisMonth = trackersOf(company).filter(({ day }) => monthOf(day) === monthOf(company.today))
  // Needs a customer with no tracker this month, or the first one sent below wouldn't raise the
  // count.
  const customer = customersOf(company, employeeByEmail(company, 'ti@tova.example')!).find(
    (customer) => customer.active && !thisMonth.some((tracker) => tracker.customer === customer),
  )!
  const before = await figures()
  // Two trackers for one customer, one without a retailer and one with, must raise the count by
  // one only.
  for (const RETAILER_ID of ['', retailerIn(OWN).id])
    await ti('LiquidityTracker/AddLiquidityTracker', {
      LiquidityTracker: { CUSTOMER_CODE: customer.code, RETAILER_ID, MONTH_YEAR: dateText(company.today) },
    })
  // With 12 of 40 customers touched before, 13 are expected, and 32.5 percent is rounded to 33.
  const touched = Number(before.TouchedBasedCustomer) + 1
  expect(await figures()).toEqual({
    NoOfCustomer: before.NoOfCustomer,
    TouchedBasedCustomer: touched,
    Percentage: Math.round((100 * touched) / Number(before.NoOfCustomer)),
  })
})
