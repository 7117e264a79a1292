import { expect, test } from 'vitest'
import { layOn, valuesOf } from '@/core/entered'
import type { Figure } from '@/core/money'
import { checkNumber } from '@/ui/fields/numberRule'
import type { SkuRecord, Unit } from '../contract'
import {
  amountsOf,
  enter,
  incompletenessOf,
  isChanged,
  quantityRule,
  shownQuantity,
  skuEntry,
} from './entries'
import { monthFigures } from './entryFigures'
import { entrySheet } from './entrySheet'

function entryOf(
  unit: Unit,
  [NForecast_Qty1, NForecast_Qty2, NNForecast_Qty]: Figure[],
  Conversion_Factor = 10,
) {
  const months = { NMonth: 'FEB', NYear: '2028', NNMonth: 'MAR' }
  const figures = { NAOPB_Qty: 100, NSales_Qty: 50, NPrice: 200, NProduct_Forecast_Qty: '12' }
  const record = { ...months, ...figures, NForecast_Qty1, NForecast_Qty2, NNForecast_Qty, Conversion_Factor }
  return skuEntry(record as SkuRecord, unit)
}

test.each<[Figure, number | undefined, string]>([
  [25, 10, '3'],
  ['20', 10, '2'],
  [0, 10, '0'],
  [-5, 10, '0'],
  [2.1, 0.3, '7'],
  ['', 10, ''],
  [25, undefined, '25.0'],
  ['1234.56', undefined, '1234.6'],
  [-1.45, undefined, '-1.5'],
  ['', undefined, ''],
])('%j kg in cases of %s show as %j', (amount, caseSize, text) => {
  expect(shownQuantity(amount, caseSize)).toBe(text)
})

test.each([
  ['12.349', '12.34', []],
  ['-5', '-5', []],
  ['12a', '40', ['Please Enter Numbers Only.']],
  ['-1x.5', '40', ['Please Enter Numbers Only.']],
  ['abc', '', ['Please Enter Numbers Only.']],
  ['-', '', ['Please Enter Numbers Only.']],
])('after an accepted 40, "%s" becomes "%s"', (typed, text, messages) => {
  expect(checkNumber(typed, quantityRule('40'))).toMatchObject({ text, messages })
})

test('what was typed in cases is saved in kilograms; what was not touched is saved as it was loaded', () => {
  const entry = entryOf('CASES', ['25', '25', '12.34'])
  enter(entry, entry.quantities[1]!, '3')
  expect(entry.quantities.map(({ label, entered }) => `${label}: ${entered.text}`)).toEqual([
    '1–15 FEB: 3',
    '16–29 FEB: 3',
    'MAR Qty: 2',
  ])
  expect(amountsOf(entry)).toEqual({ NForecast_Qty1: '25', NForecast_Qty2: 30, NNForecast_Qty: '12.34' })
  expect(monthFigures(entry, 'N')).toMatchObject({
    aopb: { text: '10' },
    value: { text: '₹11,000' },
    vsAopb: { text: '55%', colour: 'Amber' },
    vsSales: { text: '10%', colour: 'Green' },
    product: { text: '12.00' },
  })
})

test.each([
  ['30', true],
  ['25', false],
])('an entry of 25 in which 30 and then %s is typed is changed: %j', (typed, expected) => {
  const entry = entryOf('KGLTR', ['25', '', ''])
  enter(entry, entry.quantities[0]!, '30')
  enter(entry, entry.quantities[0]!, typed)
  expect(isChanged(entry)).toBe(expected)
})

test('a SKU without a case size is entered in kilograms', () => {
  const entry = entryOf('CASES', ['25', '', ''], 0)
  enter(entry, entry.quantities[1]!, '3')
  expect([entry.quantities[0]!.entered.text, amountsOf(entry).NForecast_Qty2]).toEqual(['25.0', 3])
})

test.each([
  [['', '', ''], undefined],
  [[0, '0', 5], undefined],
  [[5, '', ''], 'Enter Forecast Qty for FEB Month'],
  [[5, 0, ''], 'Enter Forecast Qty for MAR Month'],
])('the quantities %j: %s', (quantities, message) => {
  expect(incompletenessOf(entryOf('KGLTR', quantities))).toBe(message)
})

test.each<[string, Figure[], Figure[], Figure[], string[]]>([
  [
    'taken out by the user, and changed by somebody else',
    ['', '', ''],
    [30, 40, 900],
    ['', '', ''],
    ['90 cases, yours nothing'],
  ],
  [
    'changed by the user, and taken out by somebody else',
    [25, 40, 800],
    ['', '', ''],
    [25, 40, 800],
    ['nothing, yours 2.5 cases', 'nothing, yours 4 cases', 'nothing, yours 80 cases'],
  ],
  ['changed by both, in other months', [25, 40, 800], [30, 50, 900], [25, 50, 900], []],
])('a SKU that was %s goes out whole', (_, entered, present, expected, clashes) => {
  const [found, own, now] = [[30, 40, 800], entered, present].map((amounts) => ({
    entries: [entryOf('CASES', amounts)],
  }))
  const sheet = entrySheet()
  const merged = layOn(now!, own!, { found: valuesOf(found!, sheet) }, sheet)
  expect(Object.values(amountsOf(merged.record.entries[0]!))).toEqual(expected)
  expect(merged.clashes).toEqual(clashes.map((text) => expect.stringMatching(new RegExp(`: ${text}$`))))
})
