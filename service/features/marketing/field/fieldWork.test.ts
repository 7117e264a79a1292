/*
 * Drives the field work through a running service, signed in under four roles, and checks who may
 * store, see, change and decide what. All the tests but those of the sample work share one
 * company, so what one test stores is still there for the next. The senders build a valid request
 * for a given territory, and each case then alters only the members it is about. The sample work
 * is tested on companies of its own, because its registers are filled when they are first read.
 */
import { afterAll, describe, expect, test } from 'vitest'
import { blankSchedule } from '@/features/marketing/activities/schedule'
import { createCompany, dateText, monthOf } from '../../../company'
import { startService } from '../../../testing/testService'
import { villagesOf } from '../records'
import * as kept from './seeds'

const service = await startService()
afterAll(service.close)
const { company } = service
const [bd, ti, rsm, zm] = await Promise.all([
  service.signIn('bd'),
  service.signIn('ti'),
  service.signIn('rsm'),
  service.signIn('zm'),
])

/**
 * The first two belong to the signed-in BD and the third does not. NORTH takes the repeated
 * submissions, while most later cases use SOUTH, where those records cannot turn them into
 * duplicates.
 */
const [NORTH, SOUTH, FOREIGN] = ['10011', '10012', '10021']
const today = dateText(company.today)
const me = bd.user.Employee_Code
/**
 * Takes the first village of the territory. The later comparison of SOUTH with a village or farmer
 * of NORTH relies on the two giving different villages.
 */
const villageOf = (code: string) => [...villagesOf(company).values()].find(({ place }) => place.id === code)!
const product = company.products.find(({ lob }) => lob === '01')!.code

/** Sends only the members that the service asks for. */
const sender =
  (path: string, member: string | null, entries: (place: string) => object) =>
  (place: string, changes = {}) => {
    // Changes are spread last, so a case can replace any default member, even the territory or
    // village.
    const record = { ...entries(place), ...changes }
    // Some paths expect the record under a named member and others expect it bare, which a null
    // member stands for.
    return bd.post(path, member ? { [member]: record } : record)
  }

const inVillage = (place: string) => ({ Territory_Code: place, VILLAGE_ID: villageOf(place).id })

const send = {
  meeting: sender('Meeting/SubmitMeetingDetail', 'AddMeeting', (place) => ({
    Territory_Code: place,
    Village_Id: villageOf(place).id,
    Meeting_Type: 'Spot Meeting',
    Meeting_Date: today,
    Meeting_Spot: 'Old Well',
  })),
  demo: sender('DemoTracker/AddNewDemo', 'DemoTracker', (place) => ({
    ...inVillage(place),
    DEMO_NAME: 'Strip Trial',
    DEMO_DATE: today,
    DEMOTRACKER_PRODUCTS: product,
  })),
  event: sender('EventReport/SubmitEventReport', 'AddEvent', (place) => ({
    Territory_Code: place,
    Event_Name: 'Monsoon Fair',
    Event_From_Date: '01-03-2020',
    Event_To_Date: '05-03-2020',
  })),
  pest: sender('PestAttackInfo/AddNewPestAttackInfo', 'PestAttackInfo', (place) => ({
    ...inVillage(place),
    CROP_ID: company.crops[0]!.code,
    INSECTS: 'Thrips',
    FIELD1_SERIOUSNESS: 'Low',
  })),
  activity: sender('ActivityTracker/AddActivity', null, (place) => ({
    ...inVillage(place),
    BD_CODE: me,
    ACTIVITY_ID: '5',
    ACTIVITY_DATE: today,
  })),
  campaign: sender('Campaign/AddCampaignPlanner', 'CampaignPlanner', (place) => ({
    Territory_Code: place,
    Employee_Code: me,
    CAMPAIGN_NAME: 'Drive',
    FROM_DATE: today,
    TODATE: today,
  })),
  plan: sender('AgriExtension/AddPlan', 'AgriExtensionPlanner', (place) => ({
    TERRITORY_CODE: place,
    BD_CODE: me,
    MONTH_YEAR: today,
    ListAdd: [{ ACTIVITY_ID: '1', PLAN_UNITS: '3' }],
  })),
  schedule: sender('ActivityScheduler/AddActivityScheduler', 'AddActivityScheduler', (place) => ({
    ...blankSchedule(me),
    Location: [place.slice(0, 4)],
    title: 'Seed Day',
    ActivityId: '7',
    FromDate: '9-4-2024',
    FromTime: '9:5',
    ToDate: '9-4-2024',
    ToTime: '17:30',
  })),
}

type Kind = keyof typeof send

// The last number is the answer to sending the same record twice: 301 where the handler looks for
// duplicates, 200 where it stores a second one.
test.each<[Kind, number]>([
  ['meeting', 301],
  ['demo', 200],
  ['event', 301],
  ['pest', 200],
  ['activity', 200],
  ['campaign', 200],
  ['plan', 301],
  ['schedule', 301],
])(
  'a %s is refused in another territory, stored in his own, and answered %i a second time',
  async (kind, again) => {
    const codes = []
    // Each request is awaited before the next is sent, because the third can only be a repeat once
    // the second is stored.
    for (const place of [FOREIGN, NORTH, NORTH]) codes.push((await send[kind](place)).Code)
    expect(codes).toEqual([403, 200, again])
  },
)

const colleague = ti.user.Employee_Code

// The schedule case moves the end to 9:4 against a start of 9:5 on the same day, so it fails by a
// single minute and shows that times are compared, not just dates.
test.each<[Kind, string, object, number]>([
  ['plan', "in a colleague's name", { BD_CODE: colleague }, 403],
  ['schedule', "in a colleague's name", { EventCreatedBy: colleague }, 403],
  ['campaign', "in a colleague's name", { Employee_Code: colleague }, 403],
  ['meeting', "in another territory's village", { Village_Id: villageOf(NORTH).id }, 300],
  ['meeting', "with another village's farmer", { Farmer_Ids: villageOf(NORTH).farmers[0]!.id }, 300],
  ['schedule', 'that ends before it starts', { title: 'Backwards', ToTime: '9:4' }, 300],
  ['campaign', 'that ends before it starts', { TODATE: '01-01-2020' }, 300],
  ['campaign', 'with a budget below 0', { EXPENSE_BUDGET: '-1' }, 300],
])('a %s %s is refused', async (kind, _name, changes, code) => {
  // Sent to SOUTH, one of his own territories, so that the code comes from the altered member and
  // not from the place.
  expect((await send[kind](SOUTH, changes)).Code).toBe(code)
})

test.each([
  ['Meeting/GetMeetingDetail', 'Meeting_Id', kept.meetingsOf],
  ['DemoTracker/GetDemoDetails', 'DEMO_ID', kept.demosOf],
  ['EventReport/GetEventReport', 'Event_Id', kept.eventsOf],
  ['PestAttackInfo/GetPestAttackInfoDetails', 'PESTINFO_ID', kept.pestReportsOf],
  ['AgriExtension/GetPlanDetail', 'PLAN_ID', kept.plansOf],
  ['ActivityTracker/GetActivityDetails', 'TRACKER_ID', kept.trackedOf],
  ['Campaign/GetCampaignDetail', 'CAMPAIGN_ID', kept.campaignsOf],
])("%s shows his own territory's record and no other", async (path, member, registerOf) => {
  const records: { id: string; place: { id: string } }[] = registerOf(company).values()
  const codeOf = async (id: string) => (await bd.post(path, { [member]: id })).Code
  expect(await codeOf(records.find(({ place }) => place.id === NORTH)!.id)).toBe(200)
  // The prefix 1001 covers both of his territories; a check against NORTH alone could pick a
  // record from SOUTH, which he may see.
  expect(await codeOf(records.find(({ place }) => !place.id.startsWith('1001'))!.id)).toBe(403)
})

// The cases sit on both edges of the event: a range that ends the day before or starts the day
// after misses it, and one that touches its last day finds it.
test.each([
  ['29-02-2020', '29-02-2020', 0],
  ['03-03-2020', '03-03-2020', 1],
  ['05-03-2020', '31-03-2020', 1],
  ['06-03-2020', '31-03-2020', 0],
])('an event of 1 to 5 March, sought from %s to %s, is found %i times', async (FromDate, ToDate, count) => {
  // Runs before each case, but only the first call stores the event. Later ones are answered as
  // duplicates, so the count stays at 1.
  await send.event(SOUTH)
  const { Data } = await bd.post('EventReport/SearchEventReport', { Territory_Code: SOUTH, FromDate, ToDate })
  expect(Data).toHaveLength(count)
})

// The plan lies outside the BD's territories but the RSM can open it, so the refusal must come
// from his not being its author.
test('only its planner changes a plan, whatever code the request names', async () => {
  const { id } = kept
    .plansOf(company)
    .values()
    .find(({ place }) => place.id === FOREIGN)!
  const { Data: plan } = await rsm.post('AgriExtension/GetPlanDetail', { PLAN_ID: id })
  // Tries the planner's code first and then the RSM's own. The second names the sender truthfully,
  // so only the comparison with the stored author can refuse it.
  for (const BD_CODE of [plan.BD_CODE, rsm.user.Employee_Code]) {
    const update = { ...plan, BD_CODE, updateable: true, AgriExtensionPlannerArray: [], ListDelete: [] }
    expect((await rsm.post('AgriExtension/UpdatePlan', update)).Code).toBe(403)
  }
})

test('a demo has one follow-up', async () => {
  await send.demo(SOUTH)
  // Relies on the register listing its records in the order they were added, so the last is the
  // demo just sent.
  const DEMO_ID = kept.demosOf(company).values().at(-1)!.id
  const followUp = sender('DemoTracker/AddFollowUp', null, () => ({ DEMO_ID, ACTUAL_FOLLOWUP_DATE: today }))
  const codes = []
  // The demo is dated today, so a follow-up in 2020 would come before it and is refused. The next
  // is accepted, and the same one again is refused because the demo then has its follow-up.
  for (const changes of [{ ACTUAL_FOLLOWUP_DATE: '01-01-2020' }, {}, {}])
    codes.push((await followUp('', changes)).Code)
  expect(codes).toEqual([300, 200, 300])
})

test('a campaign is decided by the RSM, then the ZM, and by nobody out of turn', async () => {
  await send.campaign(SOUTH)
  const Request_Code = kept.campaignsOf(company).values().at(-1)!.id
  const codes = []
  // The order matters: the BD has no say, the ZM comes too early, the RSM decides, his second
  // decision is refused, and only then is it the ZM's turn.
  for (const { post, user } of [bd, zm, rsm, rsm, zm]) {
    const decision = { Request_Code, Employee_Code: user.Employee_Code, Status: 2, Comment: 'NA' } as const
    codes.push((await post('Campaign/SubmitApproval', decision)).Code)
  }
  expect(codes).toEqual([403, 403, 200, 300, 200])
})

describe('the sample work', () => {
  test('keeps out of a village that was added before it was first read', () => {
    const sample = createCompany()
    const villages = villagesOf(sample)
    // A copy of a sample village that differs only in its id, so nothing else about it could keep
    // meetings away.
    const added = { ...[...villages.values()][0]!, id: 'added' }
    villages.set(added.id, added)
    expect(
      kept
        .meetingsOf(sample)
        .values()
        .filter(({ village }) => village === added),
    ).toEqual([])
  })

  // The first and the last day of a financial year: on 1 April the seeds have a single day to
  // fill, and on 31 March the whole year.
  test.each(['2027-04-01', '2027-03-31'])(
    'on %s has some of today, none to come, and leaves this month to plan',
    (day) => {
      // Noon local time keeps the company's day clear of midnight on either side.
      const sample = createCompany(new Date(`${day}T12:00`))
      for (const registerOf of [
        kept.meetingsOf,
        kept.demosOf,
        kept.eventsOf,
        kept.pestReportsOf,
        kept.trackedOf,
      ]) {
        const days = registerOf(sample)
          .values()
          .map((record) => record.day)
        // Days are written year first, so sorting them as text puts the latest last. It must be
        // the given day, which rules out both a missing record of today and a later one.
        expect(days.sort().at(-1)).toBe(day)
      }
      const planners = kept
        .plansOf(sample)
        .values()
        .filter(({ month }) => month === monthOf(day))
      // Sellers have already planned the month, while no plan by the BD may be among them.
      expect(new Set(planners.map(({ author }) => author.role))).toEqual(new Set(['TI']))
    },
  )
})
