import { describe, expect, test, vi } from 'vitest'
import { recordFeedback, signInAs } from '@/core/testing'
import { createFilterForm } from '@/filters/form'
import type { ReportRow } from './description'
import { discountRequest } from './discount/request'
import { scaleFor, withSums } from './discount/scale'
import { linesOf, sortPageData, wholeText, withTitles } from './figures'
import { ReportDownloadFilterHelper } from './liquidity/ReportDownloadFilterHelper'
import { fullReportRequest, reportRequest } from './liquidity/requests'
import { firstQuery, gapIn } from './query'
import { createSequence, selectCheckBox, SelectLiveChange } from './sequence'

// A place's key begins with its parent's.
vi.mock('@/filters/FilterDao', async (original) => ({
  ...(await original<object>()),
  async findLocationChoices(level: 'Zone' | 'Region' | 'Territory', _parent?: string, under = ['']) {
    const keys = { Zone: ['E', 'W'], Region: ['E1', 'W1', 'W2'], Territory: ['E1a', 'W1a', 'W1b', 'W2a'] }[
      level
    ]
    return keys
      .filter((key) => under.some((parent) => key.startsWith(parent)))
      .map((key) => ({ key, text: key }))
  },
}))

const places = (...ids: string[]) => ids.map((Id) => ({ Id, Title: Id }))
const signInWith = (Role: string) =>
  signInAs({
    Role,
    LOB: places('01', '05'),
    Zone: places('W'),
    Region: places('W1'),
    Territory: places('W1a', 'W1b'),
  })

test.each([
  [',,,', 'Atleast One selection should be there !'],
  [',b,c,d', 'Your First Drop down should not be empty!'],
  ['a,,c,', 'Your Second drop down should not be empty!'],
  ['a,b,,d', 'Your Third drop down should not be empty!'],
  ['a,,,d', 'Your Third drop down should not be empty!'],
  ['a,b,,', undefined],
])('the types %s: %s', (types, gap) => expect(gapIn(types.split(','))).toBe(gap))

test.each([
  [0, ['Zone', 'NA', 'NA'], 'NA,,,'],
  [1, ['Region', 'Zone', 'c1'], 'NA,c1,,'],
  [2, ['Territory', 'Region', 'c2'], 'NA,c1,c2,'],
  [3, ['Customer', 'Territory', 'c3'], 'NA,c1,c2,c3'],
])('the requests under %i opened rows', (depth, named, codes) => {
  signInWith('DS')
  const query = {
    ...firstQuery(),
    path: ['c1', 'c2', 'c3'].slice(0, depth).map((Code) => ({ Code, Title: Code })),
  }
  const { SelectFilterParam1, SelectFilterParam2, DrillDownCode } = reportRequest(query)
  expect([SelectFilterParam1, SelectFilterParam2, DrillDownCode]).toEqual(named)
  const discount = discountRequest({ ...query, Provisional_Level: 'VP' })
  expect(([1, 2, 3, 4] as const).map((level) => discount[`DrillDown_Code${level}`]).join()).toBe(codes)
})

test.each([
  ['DS', 'NA NA NA'],
  ['ZM', 'W NA NA'],
  ['RSM', 'NA W1 NA'],
  ['SOC', 'NA NA W1a,W1b'],
])('the discounts of %s are those of %s', (role, scope) => {
  signInWith(role)
  const { Zone_Code, Region_Code, Territory_Code } = discountRequest({
    ...firstQuery(),
    Provisional_Level: 'VP',
  })
  expect(`${Zone_Code} ${Region_Code} ${Territory_Code}`).toBe(scope)
})

test.each([
  [1234.5, 1, '1,235'],
  ['123456789', 1e5, '1,235'],
  [123456789, 1e7, '12'],
  [-999.5, 1, '-999'],
  [998.5, 1, '999'],
  [-2.5, 1, '-2'],
  [-0.4, 1, '0'],
  [undefined, 1, '–'],
])('%s divided by %d reads %s', (value, divisor, text) => expect(wholeText(value, divisor)).toBe(text))

test.each([
  [true, true, 'big,small,none'],
  [true, false, 'small,big,none'],
  [false, true, 'small,big,none'],
])('rows are sorted by the figure (by value: %s, descending: %s)', (isValueSorted, isListDesc, order) => {
  const rows = [
    { Title: 'none', Code: '', Value_Data: {} },
    { Title: 'big', Code: '', Value_Data: { Balance: { Value: '123456', Percentage: 2 } } },
    { Title: 'small', Code: '', Value_Data: { Balance: { Value: 900, Percentage: '10' } } },
  ]
  const sorted = sortPageData(rows, { sortingKey: 'Balance', isValueSorted, isListDesc })
  expect(sorted.map(({ Title }) => Title).join()).toBe(order)
})

test.each([
  ['Nashik', 'Nashik'],
  ['', '4711'],
  [null, '4711'],
  [undefined, '4711'],
])('a row with the title %j is called %s', (Title, name) => {
  const row = { Title, Code: 4711, Value_Data: {} } as unknown as ReportRow
  expect(withTitles({ rows: [row], total: {} }).rows).toMatchObject([{ Title: name }])
})

test.each([
  ['Nashik', 1],
  ['Adarsh Agro Traders (100025)', 3],
  ['Maharashtrian (1)', 2],
])('%s takes %d lines', (name, lines) => expect(linesOf(name, 11)).toBe(lines))

test.each([
  ['Zone', 5e6, 'Value in Crores'],
  ['Region', 5e10, 'Value in Lakhs'],
  ['Territory', 5e4, 'Value in Lakhs'],
  ['Customer', 999_999_999, 'Value in Rupees'],
  ['Customer', 1e9, 'Value in Lakhs'],
])('discounts by %s on sales of %d: %s', (type, Value, caption) =>
  expect(scaleFor(type, { Balance: { Value: 1 }, 'Gross Sales': { Value } }).caption).toBe(caption),
)

test('a total that comes without its value is the sum of the rows', () => {
  const rows = ['2', 3].map((Value) => ({ Title: '', Code: '', Value_Data: { Actual: { Value } } }))
  expect(withSums({ Actual: { Value: null, Percentage: 8 }, Balance: { Value: 7 } }, rows)).toEqual({
    Actual: { Value: 5, Percentage: 8 },
    Balance: { Value: 7 },
  })
})

describe('a sequence', () => {
  const titles = [...'abcdefghijklm']

  test('refuses a 13th measure and a number that is taken', async () => {
    const told = recordFeedback()
    const sequence = createSequence(titles, titles.slice(0, 12))
    selectCheckBox(sequence, sequence.items[12]!)
    for (const item of sequence.items.slice(0, 2)) SelectLiveChange(sequence, item, '3', 'Taken')
    expect(sequence.chosen()).toHaveLength(12)
    expect(sequence.items.slice(0, 2).map(({ Seq_Number }) => Seq_Number)).toEqual(['3', ''])
    await expect.poll(() => told).toEqual(['You cant sequence more then 12 items', 'Taken'])
  })

  test.each([
    [0, 0, -1, 'abc'],
    [0, 1, -1, 'bac'],
    [0, 2, 1, 'abc'],
    [1, 0, 1, 'abc'],
    [1, 1, -1, 'abc'],
    [1, 1, 1, 'acb'],
  ] as const)('with %i fixed, moving place %i by %i gives %s', (fixed, place, step, order) => {
    const sequence = createSequence([...'abc'], undefined, fixed)
    sequence.move(place, step)
    expect(sequence.chosen().join('')).toBe(order)
  })
})

test.each<[string, ['Zone' | 'Region' | 'Territory', string][], string]>([
  ['DS', [], 'E,W NA NA'],
  [
    'DS',
    [
      ['Zone', 'W'],
      ['Region', 'W1'],
      ['Territory', 'W1b'],
    ],
    'W W1 W1b',
  ],
  [
    'DS',
    [
      ['Zone', 'W'],
      ['Region', 'W1'],
      ['Territory', 'W1b'],
      ['Zone', 'E'],
    ],
    'E NA NA',
  ],
  ['RSM', [], 'W W1,W2 NA'],
  ['SOC', [], 'W W1 NA'],
  ['TI', [], 'W W1 W1a,W1b'],
  ['Nobody', [], 'NA NA NA'],
])('the full report of %s after %j is asked for %s', async (role, choices, scope) => {
  signInWith(role)
  const form = createFilterForm(ReportDownloadFilterHelper)
  await form.update()
  for (const [name, key] of choices) await form.choose(name, [key])
  const request = fullReportRequest(firstQuery(), form.selection())
  expect(`${request.ZoneFilter} ${request.RegionFilter} ${request.TerritoryFilter}`).toBe(scope)
  expect(request).toMatchObject({ LOB: '01,05', ReportSelection: 'Product', SelectFilterParam1: 'NA' })
})
