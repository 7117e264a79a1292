/*
 * Drives the marketing endpoints through one service, started once and signed in as 'bd' for most
 * tests. The tests share that company's records, so a village or farmer added by one is still
 * there for the next, and names and mobile numbers are chosen with that in mind. Requests are
 * built with the client's own form helpers, so forms and handlers are checked together. Results
 * are read back through the endpoints or judged by their answer code, while sample records are
 * picked straight from the company.
 */
import { afterAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { signInAs } from '@/core/testing'
import type { FarmerDetail } from '@/features/marketing/contract'
import {
  blankFarmer,
  formOfFarmer,
  newFarmerOf,
  updatedFarmerOf,
  type Farmer,
} from '@/features/marketing/farmers/entries'
import {
  blankVillage,
  formOfVillage,
  newVillageOf,
  updatedVillageOf,
  type Village,
} from '@/features/marketing/villages/entries'
import { startService } from '../../testing/testService'
import { retailersOf } from '../market/retailerRecords'
import { farmersOf, villagesOf } from './records'

const service = await startService()
afterAll(service.close)
const { company } = service
const { post, user } = await service.signIn('bd')
signInAs(user)

/**
 * 'bd' reaches NORTH and SOUTH, which lie in the same sales territory 1001, but not FOREIGN, where
 * naming a record or a place is answered with 403.
 */
const [NORTH, SOUTH, FOREIGN] = ['10011', '10012', '10021']
const EVERYWHERE = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }

/**
 * Maps keep insertion order and the seeded villages come first, so this stays the same seeded
 * village however many the tests add.
 */
const villageOf = (code: string) => [...villagesOf(company).values()].find(({ place }) => place.id === code)!
const acres = (Crop_Name: string, Area_Name: string) => [{ Crop_Name, Area_Name, dataIndex: 0 }]

/**
 * The defaults alone make a valid village, so a test overrides just the entry it is about. A
 * second Navapur in NORTH would be a duplicate, so tests that need another village there give it a
 * name.
 */
const addVillage = (entries: Partial<Village>) =>
  post('Village/AddNewVillage', {
    NewVillage: newVillageOf({
      ...blankVillage(),
      Village_Name: 'Navapur',
      Territory_Code: NORTH,
      rabi: acres('Gram', '5'),
      ...entries,
    }),
  })

/**
 * Village and territory must agree, as both defaults point to NORTH; changing one of them alone
 * gets the farmer refused.
 */
const addFarmer = (entries: Partial<Farmer>) =>
  post('Farmer/AddNewFarmer', {
    NewFarmer: newFarmerOf({
      ...blankFarmer(),
      Farmer_Name: 'Asha Kale',
      Farmer_Head: 'Ram Kale',
      Farmer_Mobile1: '9000000001',
      category: 'Leader',
      Territory_Code: NORTH,
      Village_Id: villageOf(NORTH).id,
      rabi: acres('Gram', '5'),
      ...entries,
    }),
  })

test('a new village raises its territory’s roll-up by its acres, and a crop that only it names waits for the territory', async () => {
  const read = async () => (await post('Territory/GetTerritoryDetails', { Territory_Code: NORTH })).Data
  const before = await read()
  // The rows come sorted by crop name, so the first crop is simply one the territory is known to
  // list; only its roll-up may change.
  const [first, ...others] = before.KharrifDetails
  await addVillage({
    Village_Name: 'Rollpur',
    khariff: acres(first!.CropName, '12.5'),
    rabi: acres('Tea', '7'),
  })

  const after = await read()
  expect(after.KharrifDetails).toEqual([
    { ...first, VillageRollUp: Number(first!.VillageRollUp) + 12.5 },
    ...others,
  ])
  // The village's 7 acres of Tea are summed, but rows are made from the territory's own crops, so
  // Tea stays unseen until the territory enters it.
  expect(after.RabiDetails).toEqual(before.RabiDetails)

  // The empty VillageRollUp shows that this field is not taken from the request: after the update
  // it reads 7, summed from the villages.
  const entered = { CropName: 'Tea', AreaInACres: 90, VillageRollUp: '' }
  await post('Territory/UpdateTerritoryDetails' as string, {
    ...after,
    Territory_Code: NORTH,
    RabiDetails: [...after.RabiDetails, entered],
  })
  expect((await read()).RabiDetails).toContainEqual({ ...entered, VillageRollUp: 7 })
})

test('a village’s name is taken only in its own territory, also for an update', async () => {
  const { Data } = await addVillage({})
  // Neither the leading space nor the small letter makes this another name than Navapur.
  expect((await addVillage({ Village_Name: ' navapur' })).Code).toBe(301)
  // This leaves a Navapur in SOUTH as well, which the move to SOUTH further down runs into.
  expect((await addVillage({ Territory_Code: SOUTH })).Code).toBe(200)

  const stored = (await post('Village/GetVillageDetail', Data!)).Data.VillageDetail
  const update = async (changes: Partial<Village>) =>
    (
      await post('Village/UpdateVillage', {
        VillageDetail: updatedVillageOf({ ...formOfVillage(stored), ...changes }, stored),
      })
    ).Code
  // The name is unchanged here, so the village finds itself as its namesake, which must not count
  // as a duplicate.
  expect(await update({ Village_Mandi: 'Old Yard' })).toBe(200)
  expect(await update({ Territory_Code: SOUTH })).toBe(301)
  expect(await update({ Territory_Code: FOREIGN })).toBe(403)
})

test('a known family is stored as a duplicate; an update is refused only when it changes into one', async () => {
  // A duplicate farmer is answered with 301 but stored all the same, so its detail can be fetched
  // with the Data of that answer.
  const detailOf = async (entries: Partial<Farmer>, code: number) => {
    const { Code, Data } = await addFarmer(entries)
    expect(Code).toBe(code)
    return (await post('Farmer/GetFarmerDetail', Data)).Data
  }
  const update = async (stored: FarmerDetail, changes: Partial<Farmer>) =>
    (
      await post('Farmer/UpdateFarmer', {
        FarmerDetail: updatedFarmerOf({ ...formOfFarmer(stored), ...changes }, stored),
      })
    ).Code

  // The calls are awaited one after the other, so the first farmer is registered before his twin
  // arrives.
  const [first, twin] = [await detailOf({}, 200), await detailOf({ Farmer_Name: 'Uma Kale' }, 301)]
  expect([first.IsDuplicate, twin.IsDuplicate]).toEqual([0, 1])
  // The twin was a duplicate already, so a change that has nothing to do with that goes through.
  expect(await update(twin, { Taluk: 'Niphad' })).toBe(200)
  // This farmer differs from the first only in the mobile number, which is enough for 200; taking
  // over the first one's number then makes the update a duplicate.
  const other = await detailOf({ Farmer_Mobile1: '9000000002' }, 200)
  expect(await update(other, { Farmer_Mobile1: first.Farmer_Mobile1 })).toBe(301)
})

test('a farmer follows his retailer to another distributor, and can be saved after the shop has moved away', async () => {
  const farmer = villageOf(NORTH).farmers.find(({ retailer }) => retailer?.distributor)!
  const { territory } = villageOf(FOREIGN).place
  const distributor = [...company.customers.values()].find((customer) => customer.territory === territory)!
  const read = async () => (await post('Farmer/GetFarmerDetail', { Farmer_Id: farmer.id })).Data
  // Moves the shared retailer record itself and leaves the farmer untouched, so the new
  // distributor can reach the farmer's detail only through the retailer. The move lasts for the
  // tests that follow.
  Object.assign(farmer.retailer!, { territory, distributor })

  const stored = await read()
  expect(stored).toMatchObject({ Customer_Id: distributor.code, Customer_Name: distributor.name })
  const FarmerDetail = updatedFarmerOf({ ...formOfFarmer(stored), Taluk: 'Sinnar' }, stored)
  expect((await post('Farmer/UpdateFarmer', { FarmerDetail })).Code).toBe(200)
  expect(await read()).toMatchObject({ Taluk: 'Sinnar', Retailer_Id: stored.Retailer_Id })
  // The same far shop that an existing farmer may keep is refused for a new one.
  expect((await addFarmer({ Retailer_Id: stored.Retailer_Id })).Code).toBe(300)
})

/**
 * Picked while the tests are being collected, before any of them changes a record.
 */
const foreignRetailer = [...retailersOf(company).values()].at(-1)!
const foreignFarmer = villageOf(FOREIGN).farmers[0]!

// Each request is wrapped in a function, so it is sent inside its own test and not while this
// table is built.
test.each<[string, () => Promise<{ Code: number }>, number]>([
  ['a village in another territory', () => addVillage({ Territory_Code: FOREIGN }), 403],
  [
    'a village with negative acres',
    () => addVillage({ Village_Name: 'Minus', rabi: acres('Gram', '-1') }),
    300,
  ],
  ['a village without a crop', () => addVillage({ Village_Name: 'Bare', rabi: [] }), 300],
  ['a farmer in another’s village', () => addFarmer({ Village_Id: villageOf(FOREIGN).id }), 403],
  ['a farmer outside his village’s territory', () => addFarmer({ Territory_Code: SOUTH }), 300],
  ['a farmer with a far retailer', () => addFarmer({ Retailer_Id: foreignRetailer.id }), 300],
  ['another’s farmer', () => post('Farmer/GetFarmerDetail', { Farmer_Id: foreignFarmer.id }), 403],
  ['another’s profile', () => post('Territory/GetTerritoryDetails', { Territory_Code: FOREIGN }), 403],
])('%s is refused', async (_name, send, code) => {
  // The sizes before and after show that a refused request has stored nothing, which the answer
  // code alone would not prove.
  const counts = () => [villagesOf(company).size, farmersOf(company).size]
  const before = counts()
  expect((await send()).Code).toBe(code)
  expect(counts()).toEqual(before)
})

test('either kind of territory code finds the same records, and never another’s', async () => {
  const find = async (Territory_Code: string) =>
    (await post('Farmer/SearchFarmer', { Territory_Code })).Data.Farmers
  const own = await find(`${NORTH},${SOUTH}`)
  // Guards the comparisons below, which two empty lists would also pass.
  expect(own.length).toBeGreaterThan(20)
  // The sales territory's code, 'NA' and a list with a foreign code in it all come down to NORTH
  // and SOUTH; the foreign code is passed over, not refused.
  for (const codes of ['1001', 'NA', `1001,${FOREIGN}`]) expect(await find(codes)).toEqual(own)

  const retailers = async (Territory_Code: string) =>
    (await post('Retailer/GetRetailer', { Territory_Code })).Data.Retailer
  // Retailers belong to sales territories, so two marketing territories of the same one show the
  // same shops.
  expect(await retailers(NORTH)).toEqual(await retailers(SOUTH))
  expect(await retailers(FOREIGN)).toEqual([])
})

test.each([
  ['ds', {}],
  ['ds', { Region: '202' }],
  ['bd', { Territory: SOUTH }],
])(
  'the dashboard of %s for %o agrees with the lists, its parts and its drill-downs',
  async (account, chosen) => {
    const { post } = await service.signIn(account)
    const scope = { ...EVERYWHERE, ...chosen }
    const { SummaryData, ...periods } = (await post('MarketingDashboard/GetDashboard', scope)).Data
    const { Village } = (await post('Village/SearchVillage', scope)).Data
    // The farmer search takes territory codes instead of a scope, so they are gathered from the
    // villages just found, each code once.
    const Territory_Code = [
      ...new Set(Village.map(({ Village_Id }) => villagesOf(company).get(Village_Id)!.place.id)),
    ].join()
    const { Farmers } = (await post('Farmer/SearchFarmer', { Territory_Code })).Data
    expect([SummaryData.BrenvikPotential.Villages, SummaryData.Farmers.Total]).toEqual([
      Village.length,
      Farmers.length,
    ])

    const sum = (figures: object) => sumOf(Object.values(figures), Number)
    // In each of these groups Total must equal the sum of its other figures. They are compared as
    // close, since added fractions need not match to the last digit.
    for (const { Total, ...parts } of [SummaryData.CropArea, SummaryData.Farmers, periods.YtdData.PestAttack])
      expect(sum(parts)).toBeCloseTo(Number(Total))

    const extension = (await post('MarketingDashboard/GetAgriExtension', scope)).Data
    const campaign = (await post('MarketingDashboard/GetCampaign', scope)).Data
    // On the year's first day a region may have had no demonstration yet.
    if (!('Region' in chosen)) expect(periods.MtdData.AgriExtension.Demo).toBeGreaterThan(0)
    // The drill-downs are fetched with the same scope as the dashboard, so their figures must
    // match it for the year and for the month.
    for (const period of ['YtdData', 'MtdData'] as const) {
      expect(extension[period].DEMONSTRATION.ACTUAL).toBe(periods[period].AgriExtension.Demo)
      expect(sum(campaign[period])).toBe(periods[period].Campaign.Actual)
    }
  },
)
