import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { recordFeedback, signInAs } from '@/core/testing'
import type { LocationRow } from '@/filters/contract'
import type { FilterDescription } from '@/filters/description'
import { locationFilter, AllStateFilter } from '@/filters/FilterDao'
import { createFilterForm } from '@/filters/form'
import { StockCheckFilterHelper } from '@/filters/StockCheckFilterHelper'
import type { StockRequest } from './contract'
import { createStockList } from './stockList'

// Zone, territory, depot, and the depot that serves line "05" in its place.
const TREE = ['Z1 T1 A V', 'Z1 T1 V V', 'Z1 T2 B V', 'Z1 T2 V V', 'Z2 T3 C W', 'Z2 T3 W W', 'Z2 T3 X X'].map(
  (path) => {
    const [Z_Id, T_Id, D_Id, D_Vessa_Id] = path.split(' ')
    return { Z_Id, Z_Title: Z_Id, T_Id, T_Title: T_Id, D_Id, D_Title: D_Id, D_Vessa_Id } as LocationRow
  },
)

const own = (...keys: string[]) => keys.map((Id) => ({ Id, Title: Id, Vessa_Depot_Code: '' }))
const signIn = (Role: string, zone = 'Z1') =>
  signInAs({ Role, LOB: own('01', '05'), Zone: own(zone), Depot: own('A', 'V') })

const categoryLookup = vi.fn<(url: string, init: { body: URLSearchParams }) => Promise<Response>>()
const read = vi.fn<(request: StockRequest) => Promise<{ Material_Name: string }[]>>()

beforeEach(() => {
  recordFeedback()
  locationFilter.value = TREE
  AllStateFilter.value = []
  read.mockReset().mockResolvedValue([])
  categoryLookup.mockReset().mockImplementation(async (_url, { body }) => {
    const PC_Code = `of ${new URLSearchParams(body).get('LOB')}`
    return Response.json({ Code: 200, Data: { ProductCategoryCollection: [{ PC_Code, PC_Name: PC_Code }] } })
  })
  vi.stubGlobal('fetch', categoryLookup)
  signIn('DS')
})
afterEach(() => vi.unstubAllGlobals())

async function opened<Name extends string>(description: FilterDescription<Name>) {
  const form = createFilterForm(description)
  await form.update()
  return form
}

test.each([
  { lob: '01', zones: [], depots: [], asked: 'A,V' },
  { lob: '05', zones: [], depots: [], asked: 'A,V' },
  { lob: '01', zones: ['Z1', 'Z2'], depots: [], asked: 'A,B,C' },
  { lob: '05', zones: ['Z1', 'Z2'], depots: [], asked: 'V,W,X' },
  { lob: '01', zones: ['Z1', 'Z2'], depots: ['B', 'C'], asked: 'B,C' },
  { lob: '05', zones: ['Z2'], depots: ['X'], asked: 'X' },
])('line $lob, zones $zones and depots $depots ask for $asked', async ({ lob, zones, depots, asked }) => {
  const form = await opened(StockCheckFilterHelper.Depot)
  await form.choose('Zone', zones)
  await form.choose('lob', [lob])
  await form.choose('Depot', depots)
  await createStockList(read).apply(form.selection())
  expect(read).toHaveBeenCalledExactlyOnceWith(
    { DepotCode: asked, ProductCategory: 'NA', LOB_Code: lob },
    undefined,
  )
})

test('a zone without a depot of the line asks for nothing, until it has one', async () => {
  locationFilter.value = TREE.filter(({ D_Id }) => D_Id !== 'V')
  const form = await opened(StockCheckFilterHelper.Depot)
  await form.choose('Zone', ['Z1'])
  await form.choose('lob', ['05'])
  const list = createStockList(read)
  await list.apply(form.selection())
  await list.onCategoryChange('of 05')
  await list.read()
  expect(read).not.toHaveBeenCalled()
  expect(list.stock.value).toMatchObject({ request: { DepotCode: '', ProductCategory: 'of 05' }, rows: [] })

  await form.choose('Zone', ['Z1', 'Z2'])
  await list.apply(form.selection())
  expect(read.mock.calls.map(([request]) => request)).toEqual([
    { DepotCode: 'W,X', ProductCategory: 'of 05', LOB_Code: '05' },
  ])
})

test.each([
  ['whose filter could not read its depots', own('A', 'V'), 'A,V'],
  ['without any depot', [], 'NA'],
])('a manager %s asks for %j', async (_name, Depot, asked) => {
  signInAs({ Role: 'RSM', LOB: own('01'), Zone: own('Z1'), Depot })
  locationFilter.value = undefined
  categoryLookup.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  const form = await opened(StockCheckFilterHelper.Depot)
  await createStockList(read).apply(form.selection())
  expect(read.mock.calls.map(([{ DepotCode }]) => DepotCode)).toEqual([asked])
})

// The depot's value at opening and after a change to line "05"; "!" marks a locked field.
test.each([
  ['RSM', 'Z1', 'Depot', ['A,B', 'NA']],
  ['RSM', 'Z1', 'DepotSingle', ['A', '']],
  ['TI', 'Z2', 'Depot', ['C!', 'W,X!']],
  ['TI', 'Z2', 'DepotSingle', ['C!', 'W!']],
  ['ZM', 'Z1', 'Depot', ['NA', 'NA']],
  ['ZM', 'Z1', 'DepotSingle', ['', '']],
] as const)('for %s in %s the field %s gives %j', async (role, zone, kind, expected) => {
  signIn(role, zone)
  const form = await opened(StockCheckFilterHelper[kind] as typeof StockCheckFilterHelper.DepotSingle)
  const depot = () => form.selection().Depot + (form.controls.value[2]!.isLocked ? '!' : '')
  const atOpening = depot()
  await form.choose('lob', ['05'])
  expect([atOpening, depot()]).toEqual(expected)
})

// Beside the depots on show stand those of the line, unless they hold its only one.
test.each([
  ['ZM', 'Z1', 'A', ['A', 'B']],
  ['RSM', 'Z1', 'B', ['B', 'A']],
  ['TI', 'Z1', 'A,B,V', ['A,B,V', 'A', 'B']],
  ['TI', 'Z2', 'C,W', ['C,W']],
])('%s in %s sees %s, chosen among %j until the line is another', async (role, zone, key, offered) => {
  signIn(role, zone)
  const form = await opened(() =>
    StockCheckFilterHelper.DepotSingle({ lob: '01', depots: { key, text: 'On show' } }),
  )
  expect(form.selection()).toMatchObject({ lob: '01', Depot: key })
  expect(form.controls.value[2]!.choices.map((choice) => choice.key)).toEqual(offered)
  await form.choose('lob', ['05'])
  expect(form.selection().Depot).not.toBe(key)
  await form.startAfresh()
  expect(form.selection()).toMatchObject({ lob: '01', Depot: key })
})

// The field's entries at opening and in line "05" after it; "!" marks a locked field.
test.each([
  ['Z1', 'A,B,V', 'A', ['A A,B,V B', 'V']],
  ['Z1', 'A,B,V', '', ['A,B,V A B', 'V']],
  ['Z2', 'C,W', 'C', ['C C,W', 'W X C,W!']],
])(
  'a seller in %s with %s, who searched from %j, can go back to all his depots',
  async (zone, own, key, expected) => {
    signIn('TI', zone)
    const shown = { lob: '01', depots: { key, text: 'On show' } }
    const form = await opened(() => StockCheckFilterHelper.DepotSingle(shown, { key: own, text: 'All his' }))
    const depot = () => {
      const { choices, isLocked } = form.controls.value[2]!
      return choices.map(({ key }) => key).join(' ') + (isLocked ? '!' : '')
    }
    const atOpening = depot()
    if (key) expect(form.selection().Depot).toBe(key)
    await form.choose('lob', ['05'])
    expect([atOpening, depot()]).toEqual(expected)
  },
)

test('a rebuilt depot list forgets even a choice that it still offers', async () => {
  const form = await opened(StockCheckFilterHelper.Depot)
  await form.choose('Zone', ['Z1'])
  await form.choose('Depot', ['A'])
  await form.choose('Zone', ['Z1', 'Z2'])
  expect(form.selection()).toMatchObject({ Depot: 'NA', allDepot: 'A,B,C' })
})

test('depots, line and category change only with the list that answers them', async () => {
  const list = createStockList(read)
  const apply = (lob: string, Depot: string) => list.apply({ lob, Zone: 'Z1', Depot, allDepot: 'NA' })
  const shown = () =>
    [Object.values(list.stock.value!.request), list.stock.value!.categories.at(-1)!.key].flat()

  await list.read()
  await list.onCategoryChange('of 01')
  await apply('01', 'B')
  await list.read()
  expect(shown()).toEqual(['B', 'of 01', '01', 'of 01'])
  expect([categoryLookup.mock.calls.length, read.mock.calls.length]).toEqual([1, 4])

  categoryLookup.mockResolvedValueOnce(Response.json({ Code: 500 }))
  await expect(apply('05', 'V')).rejects.toThrow()
  read.mockRejectedValueOnce(new Error('No answer'))
  await expect(apply('05', 'V')).rejects.toThrow()
  expect(shown()).toEqual(['B', 'of 01', '01', 'of 01'])

  await apply('05', 'V')
  expect(shown()).toEqual(['V', 'NA', '05', 'of 05'])
})
