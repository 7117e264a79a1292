import { expect, test } from 'vitest'
import { formatAmount, formatPercent, leadingNumber, toNumber, ungrouped, wholePart } from './money'

test.each([
  ['1,250', '1250'],
  ['5,00,000', '500000'],
  ['500,000', '500000'],
  ['1,00,00,000', '10000000'],
  ['12,345,678', '12345678'],
  [' -12,345.60 L', ' -12345.60 L'],
  ['1,250, about', '1250, about'],
  ['1,5', '1,5'],
  ['0,250', '0,250'],
  ['1,2345', '1,2345'],
  ['1,00,00', '1,00,00'],
  ['123,45,678', '123,45,678'],
  ['12,345,67,890', '12,345,67,890'],
  ['1,250,5', '1,250,5'],
  ['kg 1,250', 'kg 1,250'],
])('%j is read as %j', (text, digits) => {
  expect(ungrouped(text)).toBe(digits)
})

test.each([
  ['12,345.60', 12345.6, 12345.6],
  [' 5,00,000 ', 500000, 500000],
  ['12.5 L', 12.5, 0],
  ['-1,250 kg', -1250, 0],
  ['1,5', NaN, 0],
  ['1.5,000', NaN, 0],
  [null, NaN, 0],
  ['', NaN, 0],
  [7.25, 7.25, 7.25],
])('%j begins with %d, and counts as %d where it must be a number', (figure, leading, whole) => {
  expect([leadingNumber(figure), toNumber(figure)]).toEqual([leading, whole])
})

test.each([
  ['1,250.9', 1250],
  ['7kg', 7],
  [-0.5, 0],
  [undefined, 0],
])('the whole part of %j is %d', (figure, whole) => expect(wholePart(figure)).toBe(whole))

test.each([
  ['55', '55%', '55.00'],
  ['1,250.5', '1,250.5%', '1,250.50'],
  ['55%', '55%', '55%'],
  ['12.5 L', '12.5 L', '12.5 L'],
  ['NaN', '0%', '0.00'],
  [' ', '–', '–'],
])('%j is shown as a percentage by %j, and as an amount by %j', (figure, percent, amount) => {
  expect([formatPercent(figure), formatAmount(figure)]).toEqual([percent, amount])
})
