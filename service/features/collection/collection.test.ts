/*
 * Plays collection planning through its requests and checks the amounts, the refusals and the
 * statuses as a plan moves between a seller and his managers. Each test starts a service of its
 * own, so no plan leaks into the next. Within a test the signed-in accounts share that service,
 * and what one saves or decides is what the next one reads. The order of the steps is therefore
 * part of what is tested.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { totalsOf } from '@/features/collection/slabs'
import { standingOf } from '../../company'
import { demoPlaceOf, type Place } from '../../server/places'
import { startService, type TestService } from '../../testing/testService'

let service: TestService
let territory: Place
let region: Place

beforeEach(async () => {
  service = await startService()
  territory = demoPlaceOf(service.company)
  region = territory.parent!
})
afterEach(() => service.close())

/**
 * Signs an account in and returns the requests it can make. Month and year are left empty
 * throughout, which makes the service take the working month.
 */
async function as(account: string) {
  const { post, user } = await service.signIn(account)
  const at = ({ code }: Place) => ({ empCode: user.Employee_Code, empRole: user.Role, areaCode: code })
  const read = async (place: Place) =>
    (
      await post('CollectionPlan/GetCollectionPlanData', {
        ...at(place),
        viewType: '',
        LOB: '',
        Month: '',
        Year: '',
      })
    ).Data
  return {
    read,
    list: async (place: Place) => (await post('CollectionPlan/ViewPlanList', at(place))).Data,
    // Puts the same amount into each of the six slabs and ticks no customer. The record is read
    // from the seller's own territory even when another place is given; at(place) is spread after
    // it, so only the submitted area differs and the refusal comes from the submit.
    async plan(type: 'SAVE' | 'SUBMIT' | 'UPDATE', collectionPlan: number, place = territory) {
      const record = (await read(territory)).TerritoryDetailsById
      const overDueInformation = record.overDueInformation.map((slab) => ({
        ...slab,
        collectionPlan,
        custInfo: [],
      }))
      return post('CollectionPlan/SubmitTerritoryCollectionPlan', {
        ...record,
        ...at(place),
        overDueInformation,
        type,
        requestID: 'NA',
        LOBText: 'All',
        lobArray: [],
      })
    },
    // The children must share a parent, since the first one's parent is sent as the location under
    // which all are decided.
    decide: (Action: string, children = [territory]) =>
      post('CollectionPlan/SaveApprovalStatus', {
        ...{
          Save_Type: 'SAVE',
          Month: '',
          Year: '',
          DEVICE_UID: '',
          Location_Code: children[0]!.parent!.code,
        },
        Employee_Code: user.Employee_Code,
        Employee_Role: user.Role,
        Location_Information: children.map(({ code }) => ({
          Location_Code: code,
          Location_Status: '',
          Action,
          Reject_Reason: '',
        })),
      }),
    submit: (place: Place) =>
      post('CollectionPlan/SubmitCollectionPlan', {
        ...at(place),
        DEVICE_UID: '',
        collectionMonth: '',
        collectionYear: '',
      }),
  }
}

test('over all slabs a customer owes the outstanding amount of his portfolio', async () => {
  const slabs = (await (await as('ti')).read(territory)).TerritoryDetailsById.overDueInformation
  const dues = slabs.flatMap(({ custInfo }) => custInfo)
  // Keeps the loop below from passing without having compared anything.
  expect(dues.length).toBeGreaterThan(10)
  for (const code of new Set(dues.map(({ Customer_Code }) => Customer_Code))) {
    const owed = sumOf(
      dues.filter(({ Customer_Code }) => Customer_Code === code),
      ({ overDues }) => Number(overDues),
    )
    const { outstanding } = standingOf(service.company, service.company.customers.get(code)!)
    // Each customer's due is rounded slab by slab, so the sum may drift: 0.03 leaves 0.005 lakh
    // for each of six slabs.
    expect(Math.abs(owed - outstanding / 100_000)).toBeLessThanOrEqual(0.03)
  }
})

// The second value is how many lakhs make one unit on that account's screen: the regional manager
// reads lakhs, the zonal manager crores.
test.each([
  ['rsm', 1],
  ['zm', 100],
])(
  'for %s a row shows the totals of its plan, and the region the sum of its rows',
  async (account, lakhs) => {
    await (await as('ti')).plan('SUBMIT', 2.5)
    const manager = await as(account)
    const { ViewPlan, totalCollection } = await manager.list(region)
    for (const [index, row] of ViewPlan.entries()) {
      const totals = totalsOf(
        (await manager.read(region.children[index]!)).TerritoryDetailsById.overDueInformation,
      )
      expect(row).toMatchObject({
        totalCollection: expect.closeTo(totals.plan, 4),
        totalOverdue: expect.closeTo(totals.overdue, 4),
        percentage: totals.target,
      })
    }
    // Six slabs of 2.5 make 15 lakhs, shown as 15 to the one and as 0.15 to the other.
    expect(ViewPlan[0]!.totalCollection).toBe(15 / lakhs)
    // Each row needs a plan for this to hold, as a dash would turn the sum into NaN.
    expect(totalCollection).toBeCloseTo(
      sumOf(ViewPlan, (row) => Number(row.totalCollection)),
      4,
    )
  },
)

test("it refuses a negative amount, another's territory, a seller's decision and a submit with a child not approved", async () => {
  const [ti, rsm] = [await as('ti'), await as('rsm')]
  expect(await ti.plan('SAVE', -1)).toMatchObject({ Code: 300, Data: expect.stringContaining('negative') })
  // The refused save above must have stored nothing, otherwise this submit would find a plan.
  expect(await ti.submit(territory)).toMatchObject({
    Code: 300,
    Data: expect.stringContaining('no saved plan'),
  })
  expect((await ti.plan('SAVE', 1, region.children[1])).Code).toBe(403)
  await ti.plan('SUBMIT', 1)
  // The seller's own update falls back to an ordinary save, which a submitted plan no longer
  // admits.
  expect((await ti.plan('UPDATE', 2)).Code).toBe(300)
  expect((await ti.decide('APPROVE')).Code).toBe(403)
  expect(await rsm.submit(region)).toMatchObject({
    Code: 300,
    Data: expect.stringContaining('not been approved'),
  })
})

test("a territory's status follows its region, and so does the manager's right to update it", async () => {
  const [ti, rsm, zm] = [await as('ti'), await as('rsm'), await as('zm')]
  // The territory's status comes first, then the region's: '0' is new, '1' open with work done,
  // '2' submitted, and '3' a submitted territory whose region is submitted too.
  const statuses = async () => [
    (await ti.read(territory)).OverallStatus,
    (await rsm.list(region)).OverallStatus,
  ]
  await ti.plan('SUBMIT', 1)
  expect(await statuses()).toEqual(['2', '0'])
  // All children are approved, because the region can't be submitted while one is not.
  await rsm.decide('APPROVE', region.children)
  expect(await statuses()).toEqual(['2', '1'])
  await rsm.submit(region)
  expect(await statuses()).toEqual(['3', '2'])
  expect((await rsm.plan('UPDATE', 2)).Code).toBe(300)
  await zm.decide('REJECT', [region])
  // Rejecting the region opens it again, which alone takes the territory from '3' back to '2' and
  // lets its manager update the plan once more.
  expect(await statuses()).toEqual(['2', '1'])
  expect((await rsm.plan('UPDATE', 2)).Code).toBe(200)
})

test('a plan that was never submitted cannot be sent back', async () => {
  // The territory starts out new in the working month, so there is nothing to reject.
  expect(await (await as('rsm')).decide('REJECT')).toMatchObject({
    Code: 300,
    Data: expect.stringContaining('not submitted'),
  })
})

test('a saved rejection can be taken back until the territory has worked on its plan again', async () => {
  const [ti, rsm] = [await as('ti'), await as('rsm')]
  await ti.plan('SUBMIT', 1)
  await rsm.decide('REJECT')
  expect((await ti.read(territory)).OverallStatus).toBe('1')
  expect((await rsm.decide('APPROVE')).Code).toBe(200)
  await rsm.decide('REJECT')
  // Saving moves the plan on from the rejection, so the manager has no submitted plan left to
  // approve.
  await ti.plan('SAVE', 2)
  expect(await rsm.decide('APPROVE')).toMatchObject({
    Code: 300,
    Data: expect.stringContaining('not submitted'),
  })
})
