import { expect, test } from 'vitest'
import { layOn, valuesOf } from '@/core/entered'
import type { Figure } from '@/core/money'
import { signInAs } from '@/core/testing'
import type { LocationRow } from '@/filters/contract'
import { locationFilter } from '@/filters/FilterDao'
import { checkNumber } from '@/ui/fields/numberRule'
import type {
  DispatchRequest,
  MaterialWeek,
  MaterialWeeks,
  OverallRow,
  SelectedProductList,
  Truck,
} from './contract'
import {
  calculateBalancePendencyStart,
  materialsToSend,
  QUANTITY_RULES,
  withBalances,
  withOpenWeeks,
} from './plan/weekFigures'
import { weeksSheet } from './plan/weeksSheet'
import { calendarPeriod, depotCodeOf, filtered } from './request'
import { hasFigures, orderedTrucks, trackingColour } from './tracking/rules'

const NEGATIVE = 'Enter Positive Value And Should Be Greater or equal  Zero.'
const LETTERS = 'Please Enter Numbers Only.'

test.each([
  ['CASES', '12.7', '12', []],
  ['CASES', '-3', '', [NEGATIVE]],
  ['CASES', 'ab', '', [LETTERS]],
  ['CASES', '12ab', '12', [LETTERS]],
  ['CASES', '', '', []],
  ['KGLTR', '12.345', '12.35', []],
  ['KGLTR', '12', '12', []],
  ['KGLTR', '-0.5', '', [NEGATIVE]],
  ['KGLTR', '12ab', '', [LETTERS]],
  ['KGLTR', '', '', []],
] as const)('in %s "%s" becomes "%s"', (unit, typed, text, messages) => {
  expect(checkNumber(typed, QUANTITY_RULES[unit])).toMatchObject({ text, messages })
})

const week = (figures: Partial<MaterialWeek>): MaterialWeek => ({
  Week_Title: 'Week 1',
  Planned_To_Dispatch: 40,
  Possible_To_Dispatch: 60,
  Zone_Week_Ask: '',
  Week_Additional_Priority: '',
  Dispatched_This_Week: '',
  Balance_Pendency: 0,
  ...figures,
})

test.each<[Figure, Partial<MaterialWeek>, number]>([
  [100, { Dispatched_This_Week: 30, Zone_Week_Ask: 50, Week_Additional_Priority: 20 }, 70],
  [100, { Dispatched_This_Week: 0, Zone_Week_Ask: 50 }, 100],
  [100, { Zone_Week_Ask: '50.9', Week_Additional_Priority: '20' }, 30],
  [100, {}, 60],
  [100, { Zone_Week_Ask: 0 }, 60],
  [100, { Zone_Week_Ask: '0' }, 100],
  ['10', { Zone_Week_Ask: 25 }, 0],
])('of a pendency of %s, %o leaves %s', (pendency, figures, balance) => {
  expect(calculateBalancePendencyStart(pendency, week(figures))).toBe(balance)
})

test('each week starts from the balance before it', () => {
  const weeks = [week({ Dispatched_This_Week: 30 }), week({ Zone_Week_Ask: '5' }), week({}), week({})]
  expect(withBalances(weeks, 100).map(({ Balance_Pendency }) => Balance_Pendency)).toEqual([70, 65, 25, 0])
})

const material = (Conversion_Factor: Figure | undefined, Zone_Week_Ask = '25'): MaterialWeeks => ({
  Material_Name: 'Pack',
  Conversion_Factor,
  Information: {},
  Week_Data: [week({ Zone_Week_Ask, Planned_To_Dispatch: 45 })],
})

test("kilograms become cases by each material's own factor, and the entries stay", () => {
  const entered = [material(undefined), material(5), material('0.3', '2.1')]
  const sent = materialsToSend({ Conversion_Factor: 10, Material_List_Info: entered }, 'KGLTR')
  expect((sent as MaterialWeeks[]).map(({ Week_Data }) => Week_Data[0])).toMatchObject([
    { Zone_Week_Ask: 3, Week_Additional_Priority: '', Planned_To_Dispatch: 4.5, Dispatched_This_Week: 0 },
    { Zone_Week_Ask: 5 },
    { Zone_Week_Ask: 7 },
  ])
  expect(entered[0]).toEqual(material(undefined))
})

test.each([
  ['Week 2', [0, '', '', 5, '']],
  ['1-7', ['', '', '', 5, '']],
])('in an open plan, a dispatch of 0 ends only the weeks before %s', (opened, expected) => {
  const Week_Data = [0, 0, '0', 5, ''].map((Dispatched_This_Week, index) =>
    week({ Week_Title: `Week ${index + 1}`, Dispatched_This_Week }),
  )
  const weeks = withOpenWeeks({ ...material(10), Week_Data }, opened).Week_Data
  expect(weeks.map(({ Dispatched_This_Week }) => Dispatched_This_Week)).toEqual(expected)
})

/** Of a material with ten kilograms in a case, whose month's RFC is known or not. */
function planOf(RFC: Figure | undefined, ...entries: [ask: Figure, priority: Figure][]): SelectedProductList {
  const weeks = entries.map(([Zone_Week_Ask, Week_Additional_Priority], index) =>
    week({ Week_Title: `Week ${index + 1}`, Zone_Week_Ask, Week_Additional_Priority }),
  )
  const Week_Data = withBalances(weeks, 100)
  return {
    Conversion_Factor: '',
    Material_List_Info: [{ ...material(10), Material_Code: 'P1', Information: { RFC }, Week_Data }],
  }
}

test.each([100, undefined])(
  "a planner's entries leave standing what another has asked for, and the balances follow (RFC %s)",
  (RFC) => {
    const sheet = weeksSheet('KGLTR')
    const found = valuesOf(planOf(RFC, ['', ''], ['5', 1], ['7', '']), sheet)
    const entered = planOf(RFC, ['', '3'], ['', 1], ['7', ''])
    const present = planOf(RFC, ['20', ''], ['5', 1], ['7', 12])
    const { record, clashes, hasOthers } = layOn(present, entered, { found }, sheet)
    expect([clashes, hasOthers]).toEqual([[], true])
    expect(record.Material_List_Info[0]!.Week_Data).toMatchObject([
      { Zone_Week_Ask: '20', Week_Additional_Priority: '3', Balance_Pendency: 77 },
      { Zone_Week_Ask: '', Week_Additional_Priority: 1, Balance_Pendency: 36 },
      { Zone_Week_Ask: '7', Week_Additional_Priority: 12, Balance_Pendency: 17 },
    ])
  },
)

test.each([
  ['KGLTR', '25', '30', []],
  ['KGLTR', '25', '40', ['Pack · Week 1 · Zone Week Ask: 40 kg / L, yours 25 kg / L']],
  ['CASES', '25', '30', ['Pack · Week 1 · Zone Week Ask: 30 cases, yours 25 cases']],
  ['KGLTR', '', '0', ['Pack · Week 1 · Zone Week Ask: 0 kg / L, yours nothing']],
] as const)('in %s, an ask of "%s" over one of "%s" clashes: %j', (unit, own, theirs, expected) => {
  const sheet = weeksSheet(unit)
  const found = valuesOf(planOf(100, ['500', '']), sheet)
  const { clashes } = layOn(planOf(100, [theirs, '']), planOf(100, [own, '']), { found }, sheet)
  expect(clashes).toEqual(expected)
})

test.each<[Figure | undefined, Figure]>([
  [0, 10],
  [undefined, ''],
  ['', 0],
])("with the factor %s and the record's %s, only cases can be sent", (own, Conversion_Factor) => {
  const record = { Conversion_Factor, Material_List_Info: [material(own)] }
  expect(materialsToSend(record, 'KGLTR')).toHaveProperty('refusal')
  expect(materialsToSend(record, 'CASES')).toEqual(record.Material_List_Info)
})

test.each([
  [95, 'Green'],
  [94.99, 'Amber'],
  ['1', 'Amber'],
  ['1,250.5', 'Green'],
  [0.99, 'Red'],
  [-5, 'Red'],
  ['', 'Amber'],
  [undefined, 'Amber'],
])('a percentage of %s is %s', (percentage, colour) => {
  expect(trackingColour(percentage)).toBe(colour)
})

test.each([
  [{}, false],
  [{ Dispatched: 3 }, true],
  [{ Month_Pendency: undefined }, true],
])('among zeros, a row with %o is shown: %s', (figures, isShown) => {
  const zeros = { Dispatched: '0', WDP_ZWA: 0, WDP_Addin_priority: '', Month_Pendency: 0 }
  expect(hasFigures({ ...zeros, ...figures } as OverallRow)).toBe(isShown)
})

test.each([
  ['INTRANSIT', ['ALL', 'B late', 'A', 'C']],
  ['DELEIVERED', ['ALL', 'C late', 'A', 'B']],
] as const)('in the view %s the late trucks follow "ALL"', (view, titles) => {
  const trucks = [
    ['A', '01-01-2027', '01-01-2027'],
    ['B', '31-12-2026', '30-12-2026'],
    ['ALL', '', ''],
    ['C', '31-01-2027', '01-02-2027'],
  ].map(([Truck_Title, ETA, Delivery_Date]) => ({ Truck_Title, ETA, Delivery_Date }) as Truck)
  const ordered = orderedTrucks(trucks, view, '01-01-2027')
  expect(ordered.map(({ Truck_Title, isLate }) => Truck_Title + (isLate ? ' late' : ''))).toEqual(titles)
})

test.each([
  ['2026-12-21', 4, 12, 12],
  ['2026-12-28', 4, 12, 1],
  ['2026-04-30', 4, 4, 5],
  ['2027-03-31', 4, 3, 3],
  // What the user has chosen in the filter, as texts.
  ['2026-12-28', '4', '12', 1],
  ['2026-12-28', '12', '12', '12'],
  ['2026-12-28', '4', '11', '11'],
])('on %s, the calendar from month %s to %s ends with %s', (today, From, To, end) => {
  expect(calendarPeriod({ From, To }, new Date(today))).toEqual({ From, To: end })
})

test.each([
  ['01', ['V', 'B', 'PM01', 'A'], 'A,B'],
  ['05', ['V', 'B', 'PM01', 'A'], 'V'],
  ['05', ['A'], 'NA'],
])('line %s takes of the depots %s only %s', (line, chosen, codes) => {
  signInAs({ Depot: ['A', 'PM01', 'B', 'V'].map((Id) => ({ Id, Title: 'Same', Vessa_Depot_Code: 'V' })) })
  expect(depotCodeOf(line, chosen)).toBe(codes)
})

test('a depot that other zones take away comes back with its own, unless the user had chosen none', async () => {
  signInAs({ Depot: ['A', 'B'].map((Id) => ({ Id, Title: Id, Vessa_Depot_Code: 'V' })) })
  locationFilter.value = [
    { Z_Id: 'North', D_Id: 'B' },
    { Z_Id: 'West', D_Id: 'A' },
  ] as LocationRow[]
  const first = { LOB: '01', Zone_Code: 'West,North', Depot_Code: 'A' } as DispatchRequest
  const inZones = (Zone: string, request: DispatchRequest) =>
    filtered(request, { lob: '01', Zone } as Parameters<typeof filtered>[1], first)

  const north = await inZones('North', first)
  expect(north.Depot_Code).toBe('NA')
  expect((await inZones('North,West', north)).Depot_Code).toBe('A')
  expect((await inZones('North,West', { ...first, Depot_Code: 'NA' })).Depot_Code).toBe('NA')
})
