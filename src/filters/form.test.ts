import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { currentMonth, getDateBeforeGivendate, TodayDate } from '@/core/dates'
import { recordFeedback, signInAs } from '@/core/testing'
import type { Choice } from '@/ui/fields/choice'
import type { LocationRow } from './contract'
import { CustomerFilter, OverdueCustomerFilter } from './CustomerFilter'
import type { DayField, FilterDescription, ListField } from './description'
import { depotField, DispatchFilter } from './DispatchFilter'
import {
  categoryField,
  locationFieldsWithoutState,
  openingPlaces,
  OWN_LEVEL,
  performanceFields,
  periodFields,
  productsField,
} from './fields'
import * as FilterDao from './FilterDao'
import { createFilterForm } from './form'
import { PlaceOrderFilter } from './PlaceOrderFilter'
import { StockCheckFilterHelper } from './StockCheckFilterHelper'

vi.mock('@/core/roles', async (original) => {
  const roles = await original<{ roleMapping: object }>()
  // No role in use works at state level.
  return { ...roles, roleMapping: { ...roles.roleMapping, SM: 'State' } }
})

function row(path: string): LocationRow {
  const [Z_Id = '', S_Id = '', R_Id = '', T_Id = '', D_Id = '', D_Vessa_Id = ''] = path.split(' ')
  const titles = { Z_Title: Z_Id, S_Title: S_Id, R_Title: R_Id, T_Title: T_Id, D_Title: D_Id }
  return { Z_Id, S_Id, R_Id, T_Id, D_Id, D_Vessa_Id, MT_Id: '', MT_Title: '', ...titles }
}

const TREE = {
  Location: [
    'Z2 S3 R4 T5 C V',
    'Z1 S1 R1 T2 B V',
    'Z1 S1 R1 T1 V V',
    'Z1 S1 R1 T1 B B',
    'Z1 S1 R1 T1 A V',
    'Z1 S1 R2 T3 A V',
    'Z1 S2 R3 T4 A V',
  ].map(row),
  AllState: [],
}

const own = (...keys: string[]) => keys.map((Id) => ({ Id, Title: Id }))
const signIn = (Role: string) =>
  signInAs({
    Role,
    LOB: own('01', '05'),
    Zone: Role === 'DS' ? own('Z1', 'Z2') : own('Z1'),
    State: own('S1'),
    Region: own('R1'),
    Territory: own('T1'),
  })

const fetched = vi.fn<(url: string, init: { body: URLSearchParams }) => Promise<Response>>()
const reply = async (Data: unknown, Code = 200) => Response.json({ Code, Data })
let told: string[]

beforeEach(() => {
  told = recordFeedback()
  FilterDao.locationFilter.value = undefined
  fetched.mockReset().mockImplementation(() => reply(TREE))
  vi.stubGlobal('fetch', fetched)
  signIn('DS')
})
afterEach(() => vi.unstubAllGlobals())

async function opened<Name extends string>(description: FilterDescription<Name>) {
  const form = createFilterForm(description)
  await form.update()
  return form
}

const listsOf = ({
  controls,
}: {
  controls: { value: { field: { kind: string }; choices: { key: string }[] }[] }
}) =>
  controls.value.map(
    ({ field, choices }) => (field.kind === 'fixed' ? '=' : '') + choices.map(({ key }) => key),
  )

describe('the customer filter', () => {
  // Zone, state, region and territory; "=" marks a fixed list.
  test.each([
    ['DS', ['Z1,Z2', '', '', ''], ['Z1,Z2', 'NA', 'NA', 'NA']],
    ['ZM', ['Z1,Z2', 'S1,S2', '', ''], ['Z1', 'NA', 'NA', 'NA']],
    ['SM', ['=Z1', 'S1,S2', 'R1,R2', ''], ['Z1', 'S1', 'NA', 'NA']],
    ['RSM', ['=Z1', '=S1', 'R1,R2', 'T1,T2'], ['Z1', 'S1', 'R1', 'NA']],
    ['TI', ['=Z1', '=S1', '=R1', 'T1,T2'], ['Z1', 'S1', 'R1', 'T1']],
    ['SOC', ['=Z1', '=S1', '=R1', 'T1,T2'], ['Z1', 'S1', 'R1', 'T1']],
    ['Guest', ['', '', '', ''], ['NA', 'NA', 'NA', 'NA']],
  ])(
    'for %s lists %j and, left as it is, gives %j, with which screens open, too',
    async (role, lists, [Zone, State, Region, Territory]) => {
      signIn(role)
      const form = await opened(CustomerFilter)
      expect(listsOf(form)).toEqual(['01,05', ...lists])
      expect(form.selection()).toEqual({ lob: '01,05', Zone, State, Region, Territory })
      expect(openingPlaces()).toEqual({ Zone, State, Region, Territory })
    },
  )

  test('a manager’s only zone is chosen from the start, and lists its states', async () => {
    const Location = TREE.Location.filter(({ Z_Id }) => Z_Id === 'Z1')
    fetched.mockImplementation(() => reply({ ...TREE, Location }))
    signIn('ZM')
    const form = await opened(CustomerFilter)
    expect(form.controls.value.map(({ chosen }) => chosen.join())).toEqual(['', 'Z1', '', '', ''])
    expect(listsOf(form).slice(1)).toEqual(['Z1', 'S1,S2', '', ''])
  })

  test('a changed level drops the lower choices that no longer lie under it, and keeps the others', async () => {
    const form = await opened(CustomerFilter)
    await form.choose('Zone', ['Z1', 'Z2'])
    await form.choose('State', ['S1', 'S3'])
    await form.choose('Region', ['R1', 'R4'])
    await form.choose('Territory', ['T1', 'T5'])
    await form.choose('Zone', ['Z2'])
    expect(form.selection()).toMatchObject({ Zone: 'Z2', State: 'S3', Region: 'R4', Territory: 'T5' })
    await form.choose('Zone', [])
    expect(listsOf(form).slice(2)).toEqual(['', '', ''])
    expect(form.selection()).toMatchObject({ Zone: 'Z1,Z2', State: 'NA', Region: 'NA', Territory: 'NA' })
  })

  test('two filters share the tree, but neither their rules nor their choices', async () => {
    signIn('RSM')
    const [customers, overdue] = await Promise.all([opened(CustomerFilter), opened(OverdueCustomerFilter)])
    await customers.choose('lob', ['05'])
    expect(overdue.selection()).toEqual({ Zone: 'Z1', State: 'S1', Region: 'R1', Territory: 'NA' })
    expect(customers.selection()).toMatchObject({ lob: '05', Region: 'R1' })
    expect(fetched).toHaveBeenCalledOnce()
  })

  test.each([
    ['a refusal', () => reply(TREE, 500)],
    ['a reply without its lists', () => reply({ Location: TREE.Location })],
    ['no answer', () => Promise.reject(new TypeError('Failed to fetch'))],
  ])('%s is told once and not kept as the tree', async (_name, failure) => {
    fetched.mockImplementationOnce(failure)
    const form = await opened(CustomerFilter)
    await vi.waitFor(() => expect(told).toHaveLength(1))
    expect(listsOf(form)[1]).toBe('')
    expect(form.selection()).toMatchObject({ lob: '01,05', Zone: 'Z1,Z2' })
    await form.prepare('Zone')
    expect(listsOf(form)[1]).toBe('Z1,Z2')
  })
})

test('a press on a list that is still being read waits for it', async () => {
  const offer = async () => (await setTimeout(10), [{ key: 'A', text: 'Herbicides' }])
  const form = createFilterForm(() => ({ group: { id: 'group', label: 'Group', kind: 'optional', offer } }))
  void form.update()
  await form.prepare('group')
  expect(listsOf(form)).toEqual(['A'])
})

test('a dialog opens on what was last applied, whatever was chosen or reset since', async () => {
  const form = await opened(CustomerFilter)
  const reopened = async () => {
    form.restore()
    await form.update()
    return form.selection()
  }
  await form.choose('Zone', ['Z2'])
  expect(await reopened()).toMatchObject({ Zone: 'Z1,Z2' })

  await form.choose('Zone', ['Z2'])
  await form.choose('State', ['S3'])
  form.noteApplied()()
  await form.choose('Zone', ['Z1'])
  expect(await reopened()).toMatchObject({ Zone: 'Z2', State: 'S3' })
  await form.startAfresh()
  expect(form.selection()).toMatchObject({ Zone: 'Z1,Z2', State: 'NA' })
  expect(await reopened()).toMatchObject({ Zone: 'Z2', State: 'S3' })
  expect(listsOf(form).slice(1)).toEqual(['Z1,Z2', 'S3', 'R4', ''])
})

test('a dialog that was opened and left as it was has the next day’s dates', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31) })
  const form = createFilterForm(() => periodFields(4, currentMonth()))
  await form.update()
  vi.setSystemTime(new Date(2027, 0, 1))
  form.restore()
  await form.update()
  expect(form.selection()).toEqual({ startDate: '4', endDate: '1' })
  vi.useRealTimers()
})

test('a place and a day that were applied outlast the night, and the days that nobody chose move along', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31) })
  const day = (start: string): DayField => ({ id: '', label: '', kind: 'date', start: [start] })
  const form = await opened<'Zone' | 'due' | 'from' | 'to'>(() => ({
    Zone: CustomerFilter().Zone as ListField<never>,
    due: day(TodayDate()),
    from: day(getDateBeforeGivendate(TodayDate(), 6)),
    to: day(TodayDate()),
  }))
  await form.choose('Zone', ['Z2'])
  await form.choose('due', ['24-12-2026'])
  form.noteApplied()()
  for (const [date, from, to] of [
    [1, '26-12-2026', '01-01-2027'],
    [2, '27-12-2026', '02-01-2027'],
  ] as const) {
    vi.setSystemTime(new Date(2027, 0, date))
    form.restore()
    expect(form.selection()).toEqual({ Zone: 'Z2', from, to, due: '24-12-2026' })
    form.noteApplied()()
  }
  vi.useRealTimers()
})

test('the next day’s opening lists new depots, and what was applied stays chosen', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31) })
  const form = await opened(StockCheckFilterHelper.Depot)
  await form.choose('Zone', ['Z1'])
  await form.choose('Depot', ['A', 'B'])
  form.noteApplied()()
  const applied = form.selection()
  const openAgain = () => (form.restore(), form.update())
  const depots = () => listsOf(form).slice(2)
  expect(depots()).toEqual(['A,B', '=A,B'])

  vi.setSystemTime(new Date(2027, 0, 1))
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await openAgain()
  expect([depots(), form.selection(), told]).toEqual([['A,B', '=A,B'], applied, []])

  const Location = [...TREE.Location.filter(({ D_Id }) => D_Id !== 'B'), row('Z1 S1 R1 T1 D V')]
  fetched.mockImplementation(() => reply({ ...TREE, Location }))
  vi.setSystemTime(new Date(2027, 0, 2))
  // Open over midnight, it goes on with the lists from which the user is choosing.
  await form.choose('Depot', ['A'])
  expect(depots()).toEqual(['A,B', '=A,B'])
  await openAgain()
  expect(depots()).toEqual(['A,D,B', '=A,D'])
  expect(form.selection()).toEqual({ ...applied, allDepot: 'A,D' })
  vi.useRealTimers()
})

test('a screen that shows something else than it first opened with has both', async () => {
  const form = createFilterForm(
    () => periodFields(4, 12),
    () => ({ startDate: '4', endDate: '9' }),
    () => ({ startDate: '6', endDate: '6' }),
  )
  await form.update()
  expect(form.selection()).toEqual({ startDate: '6', endDate: '6' })
  await form.startAfresh()
  expect(form.selection()).toEqual({ startDate: '4', endDate: '9' })
})

describe('the product filter', () => {
  const categories = (...codes: string[]) =>
    reply({ ProductCategoryCollection: codes.map((PC_Code) => ({ PC_Code, PC_Name: PC_Code })) })

  beforeEach(() => {
    const of: Record<string, string[]> = { '01': ['10', '20'], '05': ['40'], '01,05': ['10', '20', '40'] }
    fetched.mockImplementation((_url, { body }) => categories(...of[body.get('LOB')!]!))
  })

  test('starts and is reset without a choice, and asks once for the categories of each line chosen', async () => {
    const none = { lob: 'NA', productCategory: 'NA' }
    const form = await opened(PlaceOrderFilter)
    expect([listsOf(form), form.selection()]).toEqual([['01,05', '10,20,40'], none])
    await form.choose('lob', ['01'])
    await form.choose('productCategory', ['20'])
    expect(form.selection()).toEqual({ lob: '01', productCategory: '20' })
    await form.choose('lob', ['05'])
    expect([listsOf(form)[1], form.selection()]).toEqual(['40', { lob: '05', productCategory: 'NA' }])
    expect(fetched).toHaveBeenCalledTimes(3)
    await form.startAfresh()
    expect(form.selection()).toEqual(none)
  })

  test('offers only the lines that the order can hold, and their categories', async () => {
    const form = await opened(() => PlaceOrderFilter(['03', '05']))
    expect(listsOf(form)).toEqual(['05', '40'])
  })

  test('reads its lists once on the day after Apply, and forgets what was then chosen without it', async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31) })
    const form = await opened(PlaceOrderFilter)
    await form.choose('lob', ['01'])
    await form.choose('productCategory', ['20'])
    form.noteApplied()()

    vi.setSystemTime(new Date(2027, 0, 1))
    const asked: (string | null)[] = []
    fetched.mockImplementation((_url, { body }) => {
      asked.push(body.get('LOB'))
      return categories('10', '20', '30')
    })
    const openAgain = () => (form.restore(), form.update())
    await openAgain()
    await form.choose('productCategory', ['30'])
    await form.choose('lob', ['05'])
    await openAgain()
    expect(form.selection()).toEqual({ lob: '01', productCategory: '20' })
    expect(listsOf(form)[1]).toBe('10,20,30')
    expect(asked).toEqual(['01', '05'])
    vi.useRealTimers()
  })

  test('drops the categories of a line that was left before they came', async () => {
    const form = await opened(PlaceOrderFilter)
    let arrive = () => {}
    fetched.mockReturnValueOnce(new Promise((resolve) => (arrive = () => resolve(categories('40')))))
    const slow = form.choose('lob', ['05'])
    await vi.waitFor(() => expect(fetched).toHaveBeenCalledTimes(2))
    await form.choose('lob', ['01'])
    arrive()
    await slow
    expect(listsOf(form)[1]).toBe('10,20')
  })

  test('without a connection it still narrows by line', async () => {
    fetched.mockRejectedValue(new TypeError('Failed to fetch'))
    const form = await opened(PlaceOrderFilter)
    await form.choose('lob', ['01'])
    expect(form.selection()).toEqual({ lob: '01', productCategory: 'NA' })
  })
})

describe('the shared fields', () => {
  test('a period starts as it was told, and its end follows each new start', async () => {
    const form = await opened(() => periodFields(4, 3))
    expect(form.selection()).toEqual({ startDate: '4', endDate: '3' })
    await form.choose('startDate', ['1'])
    expect(listsOf(form)[1]).toBe('1,2,3')
    expect(form.selection()).toEqual({ startDate: '1', endDate: '1' })
  })

  describe('products', () => {
    const description = () => ({
      lob: performanceFields().lob,
      productCategory: categoryField(),
      products: productsField(),
    })
    type Name = keyof ReturnType<typeof description>

    beforeEach(() => {
      const of: Record<string, string[]> = { 10: ['P1'], 40: ['P4'], NA: ['P1', 'P4'] }
      fetched.mockImplementation((_url, { body }) => {
        const products = of[body.get('PC_Code') ?? '']
        if (products) return reply({ Products: products.map((Product_Code) => ({ Product_Code })) })
        return reply({ ProductCategoryCollection: [{ PC_Code: body.get('LOB') === '05' ? '40' : '10' }] })
      })
    })

    test('follow the category, leave with its line, and are those of all once it was given up', async () => {
      const form = await opened<Name>(description)
      const products = () => [listsOf(form)[2], form.selection().products]
      expect(products()).toEqual(['', 'NA'])
      await form.choose('productCategory', ['10'])
      await form.choose('products', ['P1'])
      expect(products()).toEqual(['P1', 'P1'])
      await form.choose('lob', ['05'])
      expect(products()).toEqual(['', 'NA'])

      await form.choose('productCategory', ['40'])
      await form.choose('productCategory', [])
      await form.choose('products', ['P1', 'P4'])
      expect(form.selection()).toEqual({ lob: '05', productCategory: 'NA', products: 'P1,P4' })
      await form.choose('lob', ['01'])
      expect(products()).toEqual(['', 'NA'])
    })

    test('of several categories stay chosen in a filter that opens on them', async () => {
      const shown = { lob: '01', productCategory: 'NA', products: 'P4' }
      const form = createFilterForm<Name>(description, undefined, () => shown)
      await form.update()
      expect(form.selection()).toEqual(shown)
    })
  })

  test('without the state level, regions follow the zones', async () => {
    const rules = { idPrefix: '', opensAt: OWN_LEVEL, widensFor: [] }
    const form = await opened(() => locationFieldsWithoutState(rules))
    await form.choose('Zone', ['Z1'])
    expect(listsOf(form)).toEqual(['Z1,Z2', 'R1,R2,R3', ''])
  })

  test('a field waits for the list that it follows, and for no other', async () => {
    let arrive = () => {}
    const slow = new Promise<Choice[]>((resolve) => (arrive = () => resolve([{ key: 'A', text: 'A' }])))
    const field = (offer: () => Promise<Choice[]>) =>
      ({ id: '', label: '', kind: 'single', offer: vi.fn(offer) }) as const
    const first = field(() => slow)
    const below = { ...field(async () => []), follows: ['first' as const] }
    const other = field(async () => [])
    const opening = opened<'first' | 'below' | 'other'>(() => ({ first, below, other }))
    await vi.waitFor(() => expect(other.offer).toHaveBeenCalled())
    expect(below.offer).not.toHaveBeenCalled()
    arrive()
    await opening
    expect(below.offer).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ first: ['A'] }), undefined)
  })

  test('a refused value is explained, and leaves its field empty', async () => {
    const form = await opened<'day'>(() => ({
      day: { id: '', label: '', kind: 'date', start: ['01-04-2024'], rule: () => ({ refusal: 'Too late' }) },
    }))
    expect(form.selection().day).toBe('01-04-2024')
    await form.choose('day', ['02-04-2024'])
    expect(form.selection().day).toBe('NA')
    await vi.waitFor(() => expect(told).toEqual([expect.stringContaining('Too late')]))
  })
})

describe('the lookups', () => {
  test.each([
    ['of territories', () => FilterDao.findLocations('Depot', 'Territory', ['T1']), 'A,B,V'],
    ['of "NA"', () => FilterDao.findLocations('Depot', 'Territory', ['NA']), ''],
    ['of line 05', () => FilterDao.findAllDepotByTerritoryLOB(['T1'], '05'), 'B,V'],
    ['of line 05, by their first rows', () => FilterDao.findAllDepotByTerritoryLOB(['T1', 'T2'], '05'), 'V'],
    ['of any other line', () => FilterDao.findAllDepotByTerritoryLOB(['T1'], 'NA'), 'A'],
    ['of a zone', () => FilterDao.findAllDepotByZone(['Z1']), 'A,B'],
  ])('find the depots %s', async (_name, lookup, depots) => {
    expect((await lookup()).map(({ D_Id }) => D_Id).join()).toBe(depots)
  })

  test.each([
    ['NA', 'NA', 'NA', 'T1,T2,T3,T4,T5'],
    ['Z2', 'NA', 'NA', 'T5'],
    ['Z1', 'S2,S3', 'NA', 'T4,T5'],
    ['NA', 'S9', 'R1', 'T1,T2'],
    ['NA', 'NA', 'R9', ''],
  ])('widen %s, %s, %s to the territories "%s"', async (Zone, State, Region, territories) => {
    expect(await FilterDao.getallTerritories({ Zone, State, Region })).toBe(territories)
  })
})

test('the dispatch filter lists the depots of the chosen zones and line, and never the plant', async () => {
  const tree = { ...TREE, Location: [...TREE.Location, row('Z2 S3 R4 T5 PM01 V')] }
  fetched.mockImplementation(() => reply({ ...tree, ProductCategoryCollection: [] }))
  const form = await opened(() => ({ ...DispatchFilter('01'), Depot: depotField() }))
  const depots = () => form.controls.value.at(-1)!.choices.map(({ key }) => key)
  expect(depots()).toEqual(['A', 'B', 'C'])
  await form.choose('Zone', ['Z2'])
  await form.choose('Depot', ['C'])
  expect(depots()).toEqual(['C'])
  expect(form.selection()).toEqual({
    lob: '01',
    productCategory: 'NA',
    products: 'NA',
    Zone: 'Z2',
    Depot: 'C',
  })
  await form.choose('Zone', ['Z1'])
  await form.choose('lob', ['05'])
  expect([depots(), form.selection().Depot]).toEqual([['V'], 'NA'])
})
