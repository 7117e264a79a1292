import { expect, test } from 'vitest'
import { mayChoose, narrowedTo, TOTAL_ROW } from '@/ui/heatmap/axes'
import type { MapRequest, PerformanceRow } from './contract'
import { figuresFrom, getConversionMapping, scaledRows } from './figures'
import { initiativeMenu } from './initiatives'
import { AxisList, isMiByMonth, optionsOf, withAxisNames } from './request'

test.each([
  ['REGION', 'PRODUCT', 'Region', 'CROP'],
  ['MONTH', 'LOCATION', 'MONTH', 'Region'],
  ['CROP', 'Zone', 'CROP', 'Region'],
])('by region and crop, the axes %s and %s go out as %s and %s', (X_Axis, Y_Axis, ...names) => {
  const sent = withAxisNames({ X_Axis, Y_Axis, Location: 'Region', Product_Type: 'CROP' } as MapRequest)
  expect([sent.X_Axis, sent.Y_Axis]).toEqual(names)
})

test('no option stands on both axes, and the market has no months', () => {
  const chosen = optionsOf({ X_Axis: 'Territory', Y_Axis: 'CROP' })
  const offered = (axis: 'X_Axis' | 'Y_Axis') =>
    AxisList.map(({ Id }) => Id).filter((Id) => mayChoose(AxisList, chosen, axis, Id))
  expect(offered('X_Axis')).toEqual(['LOCATION', 'MONTH'])
  expect(offered('Y_Axis')).toEqual(['PRODUCT', 'MONTH'])

  const byMonth = { X_Axis: 'LOCATION', Y_Axis: 'MONTH' }
  expect(isMiByMonth(byMonth, 'PAD_VS_PAD_TARGET')).toBe(false)
  expect(isMiByMonth(byMonth, 'PAD_VS_BRENVIK_MI')).toBe(true)
  expect(isMiByMonth(chosen, 'PAD_VS_BRENVIK_MI')).toBe(false)
})

test.each([
  ['CROP', 'Rice', { Crop: 'Rice' }],
  ['TERRITORY', '1001', { Territory: '1001' }],
  ['PRODUCT', '0000000000', {}],
  ['STATE', '27', {}],
])('a press on %s %s narrows by %j', (axis, id, members) => expect(narrowedTo(axis, id)).toEqual(members))

test.each([
  ['A,B,C', 'NA', 'ALL', 'ALL,A,B,C', 'A,B,C'],
  ['A,B,C', 'A,C', 'ALL', 'ALL,A,C', 'A,B,C'],
  ['ALL,A,B', 'B', 'B', 'ALL,B', 'B'],
  ['A', 'NA', 'ALL', 'ALL,A', 'A'],
])('of the initiatives %s, %s reads %s, offers %s and asks for %s', (names, chosen, ...expected) => {
  const { caption, choices, members } = initiativeMenu(names.split(','), chosen)
  const offered = choices.filter(({ isHidden }) => !isHidden).map(({ text }) => text)
  expect([caption, offered.join(), members.Initiative]).toEqual(expected)
})

const row = (figure: number, changes = {}): PerformanceRow => ({
  ...TOTAL_ROW,
  ...figuresFrom(() => figure),
  ...changes,
})

test.each([
  ['QTY', 'TI', 12345678.9, '(Qty in Kg/Ltr)', 12345678.9, '* in Acres'],
  ['QTY', 'RSM', 12345678.9, '(Qty in Kg/Ltr)', 12345.7, '* in Thousand Acre'],
  ['QTY', 'ZM', 12345.7, '(Qty in Ton/KLtr)', 12345.7, '* in Thousand Acre'],
  ['VALUE', 'RSM', 123.5, '(Values in Lakhs)', 123.5, '* Values in Lakhs'],
  ['VALUE', 'BD', 1.2, '(Values in Crore)', 1.2, '* Values in Crore'],
  ['CASES', 'TI', 12345679, '(Qty in cases)', 12345679, '* in Acres'],
])('%s for %s shows goods as %d %s and acres as %d %s', (type, role, Sales, label, Pad_Actual, acreLabel) => {
  const scale = getConversionMapping(type, role)
  expect(scale).toMatchObject({ label, acreLabel })
  expect(scaledRows([row(12345678.91)], scale, false).rows[0]).toMatchObject({ Sales, Pad_Actual })
})

test.each([
  [false, 0.8, 10],
  [true, 0.4, 20],
])('the total adds what is shown, and compares what was received (by month: %s)', (isByMonth, MI, MIPct) => {
  const received = row(0, { Pad_Actual: '40', Pad_Target: 160, Brenvik_Mi: 400 })
  expect(scaledRows([received, received], getConversionMapping('QTY', 'ZM'), isByMonth).total).toMatchObject({
    Pad_Actual: 0,
    Pad_Target: 0.4,
    Pad_Target_Pct: 25,
    Brenvik_Mi: MI,
    Brenvik_Mi_Pct: MIPct,
    Sales_Pct: undefined,
  })
})
