import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { TodayDate } from '@/core/dates'
import { ServiceFailure } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import { userData } from '@/core/user'
import type { FilterDescription } from '@/filters/description'
import type { SalesLevel } from '@/filters/fields'
import { locationFilter } from '@/filters/FilterDao'
import { createFilterForm } from '@/filters/form'
import type { ListDescription } from '@/records/description'
import { createRecordList } from '@/records/recordList'
import { MarketingFilter } from '@/filters/MarketingFilter'
import { settings } from '@/device/settings'
import { startService } from '../../../service/testing/testService'
import { defaultScope } from './dashboard/figures'
import { activityList, demoList, eventList, meetingList, pestList, planList } from './fieldLists'
import { farmerList, territoryList, villageList } from './registerLists'

recordFeedback()
const service = await startService()
afterAll(service.close)
afterEach(() => void vi.restoreAllMocks())

const noFilter = () => {}

/** Gives the form of the latest request. */
async function signIn(account: string) {
  const { user, cookie } = await service.signIn(account)
  userData.value = user
  locationFilter.value = undefined
  const realFetch = fetch
  const fetched = vi.spyOn(globalThis, 'fetch').mockImplementation((url, init) =>
    realFetch(String(url).replace(settings.serviceUrl, `${service.url}api/`), {
      ...init,
      headers: { cookie },
    }),
  )
  return async () =>
    Object.fromEntries(new URLSearchParams(await new Response(fetched.mock.lastCall![1]!.body).text()))
}

type Picks = Partial<Record<SalesLevel, string>>

async function selectionOf(filter: FilterDescription<never>, picks: Picks) {
  const form = createFilterForm(filter as FilterDescription<SalesLevel>)
  await form.update()
  for (const [level, key] of Object.entries(picks)) await form.choose(level as SalesLevel, [key])
  return form.selection()
}

const territories = [...service.company.territories.values()]
const [{ zone, state, region }] = territories as [(typeof territories)[number]]
const marketingCodes = (isIn: (territory: (typeof territories)[number]) => boolean) =>
  territories
    .filter(isIn)
    .flatMap((territory) => territory.marketingTerritories.map(({ id }) => id))
    .sort()

const ALL = marketingCodes(() => true)
const ZONE = marketingCodes((territory) => territory.zone === zone)
const STATE = marketingCodes((territory) => territory.state === state)
const REGION = marketingCodes((territory) => territory.region === region)
const OWN = ['10011', '10012']

test.each<[string, Picks, string[], string[], string[]]>([
  ['bd', {}, OWN, OWN, OWN],
  ['bd', { Territory: '10012' }, OWN, ['10012'], OWN],
  ['rsm', {}, REGION, REGION, REGION],
  ['zm', {}, ZONE, ZONE, ZONE],
  ['zm', { Zone: zone.id, State: state.id }, ZONE, STATE, STATE],
  ['ds', {}, ALL, ALL, ALL],
  ['ds', { Zone: zone.id, State: state.id, Region: region.id }, ALL, REGION, REGION],
])('what %s asks for at entry, and after applying %o', async (account, picks, own, applied, listed) => {
  const lastSent = await signIn(account)
  const selection = await selectionOf(farmerList.filter, picks)
  const sentCodes = async (member: string) => (await lastSent())[member]!.split(',').sort()

  const farmers = createRecordList(farmerList, noFilter)
  await farmers.enter()
  expect(await sentCodes('Territory_Code')).toEqual(own)
  await farmers.apply(selection)
  expect(await sentCodes('Territory_Code')).toEqual(applied)

  const villages = createRecordList(villageList, noFilter)
  await villages.enter()
  expect(await sentCodes('Territory')).toEqual(own)
  expect(await sentCodes('Region')).toEqual(userData.value.Region.map(({ Id }) => Id).sort())
  await villages.apply(selection)
  expect(await sentCodes('Territory')).toEqual(applied)
  expect(await lastSent()).toMatchObject({
    Zone: selection.Zone,
    State: selection.State,
    Region: selection.Region,
  })

  const places = createRecordList(territoryList, noFilter)
  const shownCodes = () => places.shown.value.map(({ MT_Id }) => MT_Id).sort()
  await places.enter()
  expect(shownCodes()).toEqual(own)
  await places.apply(selection)
  expect(shownCodes()).toEqual(listed)
})

const salesCodes = (marketing: string[]) => [...new Set(marketing.map((code) => code.slice(0, 4)))]

test.each<[string, Picks, string[], string[]]>([
  ['bd', {}, OWN, OWN],
  ['rsm', {}, REGION, REGION],
  ['zm', { Zone: zone.id, State: state.id }, ZONE, STATE],
  ['ds', { Zone: zone.id, State: state.id, Region: region.id }, ALL, REGION],
])(
  "what %s's lists of field work ask for at entry, and after applying %o",
  async (account, picks, own, applied) => {
    const lastSent = await signIn(account)
    const range = { FromDate: TodayDate(), ToDate: TodayDate() }

    async function check<Row>(
      description: ListDescription<Row>,
      member: string,
      others: object,
      after = applied,
    ) {
      async function expectSent(codes: string[]) {
        const { [member]: sentCodes, ...rest } = await lastSent()
        expect([sentCodes!.split(',').sort(), rest], description.title).toEqual([codes, others])
      }
      const list = createRecordList(description, noFilter)
      await list.enter()
      await expectSent(own)
      await list.apply(await selectionOf(description.filter, picks))
      await expectSent(after)
    }

    await check(meetingList, 'Territory_Code', { Village_Id: 'NA' })
    await check(demoList, 'Territory_Code', { Village_Id: 'NA', ...range })
    await check(eventList, 'Territory_Code', range)
    await check(planList, 'Territory_Code', { Date: TodayDate() })
    await check(pestList, 'TERRITORY_CODE', { VILLAGE_ID: 'NA' }, salesCodes(applied))
  },
)

test.each([
  ['bd', 'BD_CODE', 'Employee_Code'],
  ['ti', 'Employee_Code', 'BD_CODE'],
])(
  'the activity list of %s names him in %s, and is filtered on the device',
  async (account, named, empty) => {
    const lastSent = await signIn(account)
    const list = createRecordList(activityList, noFilter)
    const shownPlaces = () => [...new Set(list.shown.value.map((row) => row.Territory_Code))].sort()
    await list.enter()
    expect(shownPlaces()).toEqual(OWN)
    await list.apply(await selectionOf(activityList.filter, { Territory: '10012' }))
    expect(shownPlaces()).toEqual(['10012'])
    const { Employee_Code, Role } = userData.value
    expect(await lastSent()).toEqual({ Date: TodayDate(), Role, [named]: Employee_Code, [empty]: '' })
  },
)

test.each<[string, object]>([
  ['bd', { Territory: OWN.join() }],
  ['rsm', { Region: region.id }],
  ['zm', { Zone: zone.id }],
  ['soc', { Territory: expect.stringMatching(/^1001,\d{4},/) }],
])(
  'the dashboard of %s begins at his own level, and its filter leaves territories open',
  async (account, own) => {
    await signIn(account)
    expect(defaultScope()).toEqual({
      LOB: '01,02,05',
      Zone: 'NA',
      State: 'NA',
      Region: 'NA',
      Territory: 'NA',
      ...own,
    })
    expect(await selectionOf(MarketingFilter, {})).toMatchObject({ lob: '01,02,05', Territory: 'NA' })
  },
)

const ROWS = [
  { Farmer_Name: 'Asha Patil', Farmer_Head: 'Ram Kale', Farmer_Mobile1: '9000', Farmer_Mobile3: '7111' },
  { Farmer_Name: 'Ram More', Farmer_Mobile1: '8222' },
]

async function enteredList(changes: Partial<typeof farmerList> = {}) {
  await signIn('bd')
  const read = vi.fn().mockResolvedValue(ROWS)
  const resetFilter = vi.fn()
  const list = createRecordList({ ...farmerList, read, ...changes }, resetFilter)
  await list.enter()
  return { list, read, resetFilter }
}

test('one search field narrows the list at a time, until the next reading', async () => {
  const { list } = await enteredList()
  list.search(0, 'RAM ')
  expect(list.shown.value).toEqual(ROWS)
  list.search(0, 'more')
  expect(list.shown.value).toEqual([ROWS[1]])
  list.search(1, '711')
  expect([list.shown.value, list.texts]).toEqual([[ROWS[0]], ['', '711']])
  await list.read()
  expect([list.shown.value, list.texts]).toEqual([ROWS, ['', '']])
})

test.each([
  ['no answer leaves the rows', undefined, ROWS],
  ['a refusal leaves none', { Code: 500, Data: null }, []],
])('%s', async (_name, reply, left) => {
  const { list, read } = await enteredList()
  read.mockRejectedValue(new ServiceFailure('path', reply))
  await expect(list.read()).rejects.toThrow()
  expect([list.state.value, list.shown.value]).toEqual(['failed', left])
})

const ONE_TERRITORY = { Zone: 'NA', State: 'NA', Region: 'NA', Territory: '10012' }

test.each([
  [false, '10012'],
  [true, OWN.join()],
])(
  'a range is read on request, and one end takes the other along (forgets the filter: %s)',
  async (forgetsFilter, codes) => {
    const { list, read, resetFilter } = await enteredList({ dates: { kind: 'range', forgetsFilter } })
    await list.apply(ONE_TERRITORY)
    await list.setDate('to', '05-04-2024')
    await list.setDate('from', '30-03-2024')
    expect(read).toHaveBeenCalledTimes(2)
    await list.readDates()
    expect(read.mock.lastCall![0]).toMatchObject({ territories: codes, from: '30-03-2024', to: '05-04-2024' })
    expect(resetFilter).toHaveBeenCalledTimes(forgetsFilter ? 2 : 1)
  },
)

test.each(['day', 'month'] as const)(
  'a %s is read at once, and is remembered for the filter',
  async (kind) => {
    const { list, read } = await enteredList({ dates: { kind, startsEmpty: true } })
    expect([list.dates.from, read.mock.lastCall![0].from]).toEqual(['', TodayDate()])
    await list.setDate('from', '05-04-2024')
    await list.apply(ONE_TERRITORY)
    expect(read.mock.calls.slice(1).map(([{ from }]) => from)).toEqual(['05-04-2024', '05-04-2024'])
  },
)

const PLACE = { Territory_Name: 'North', Region_Name: null, State_Name: 'Goa' }

test.each<[Pick<ListDescription<never>, 'title' | 'line'>, object, ...string[]]>([
  [farmerList, { Farmer_Id: 7, Farmer_Name: 'Asha', ...PLACE }, '', 'North/ Goa'],
  [villageList, { Village_Id: 7, Villlage_Name: 'Navapur', ...PLACE }, 'North/ Goa'],
  [meetingList, { Meeting_Id: 7, Meeting_Type: 'Spot', Village_Name: 'Navapur' }, 'Navapur', ''],
  [demoList, { DEMO_ID: 7, DEMO_NAME: 'Strip', TERRITORY_NAME: 'North' }, '', 'North'],
  [eventList, { Event_Name: 'Fair' }, '', ''],
  [pestList, { PESTINFO_ID: 7, VILLAGE_NAME: 'Navapur' }, '', ''],
  [planList, { PLAN_ID: 7, BD_NAME: 'Asha' }, '', ''],
  [activityList, { TRACKER_ID: 7, ACTIVITY_NAME: 'Demo' }, '', ''],
])('$title: a row leaves out what the service does not tell', (list, row, ...lines) => {
  expect(list.line(row as never).lines).toEqual(lines)
})
