import { expect, test } from 'vitest'
import { mayChoose, narrowedTo, TOTAL_ROW } from '@/ui/heatmap/axes'
import type { AvailabilityRow, ListRequest, MapRequest } from './contract'
import { getConversionMapping, RAGCalculator, totalOf } from './figures'
import { AXIS_OPTIONS, filteredList, refusalOf, withAxisNames } from './request'

const THRESHOLDS = { redbar: 85, yellowbar: 95, greenbar: 100 }

test.each([
  [100, 220, 0, 'Red'],
  [100, 220, 10, 'Amber'],
  ['100', '220', '10.5', 'Green'],
  [100, 220, -1, 'Green'],
  [220, 220, 0, 'Green'],
])(
  'supply %j of an RFC of %j with a stock of %j is %s, whatever the percentage',
  (Supply, RFC, Stock, colour) => {
    expect(RAGCalculator({ Supply, RFC, Stock, Pct: 90 }, 'STOCKOUT_VS_RFC', THRESHOLDS)).toBe(colour)
  },
)

test.each([
  ['DEPOT', 'QTY', 'KGLTR', 1, '(Qty in kg/ltr)', 0],
  ['DEPOT', 'QTY', 'CASES', 1, '(Qty in cases)', 0],
  ['DEPOT', 'VALUE', 'CASES', 1e5, '(Values in Lakhs)', 1],
  ['ZONE', 'QTY', 'KGLTR', 1000, '(Qty in Ton/KLtr)', 1],
  ['MONTH', 'QTY', 'CASES', 1, '(Qty in cases)', 0],
  ['MONTH', 'VALUE', 'KGLTR', 1e7, '(Values in Crore)', 1],
  ['WEEK', 'QTY', 'KGLTR', 1000, '(Qty in Ton/KLtr)', 1],
  ['WEEK', 'VALUE', 'KGLTR', 1e7, '(Values in Crore)', 1],
] as const)(
  'against %s, %s in %s is divided by %d',
  (axis, Value_Type, Conversion, divider, label, decimalPoint) => {
    for (const axes of [
      { X_Axis: axis, Y_Axis: 'SKU' },
      { X_Axis: 'PRODUCT', Y_Axis: axis },
    ])
      expect(getConversionMapping({ ...axes, Value_Type, Conversion })).toEqual({
        divider,
        label,
        decimalPoint,
      })
  },
)

test.each([
  ['DEPOT', 60, 15],
  ['MONTH', 30, 7.5],
])(
  'the total by %s holds a stock of %d, and takes its percentages from the totals',
  (X_Axis, Stock, StockOutPct) => {
    const row = (Supply: number, RFC: number): AvailabilityRow => ({
      ...TOTAL_ROW,
      Stock: '30',
      Sales: 0,
      Supply,
      RFC,
      Balance_Pending: RFC - Supply,
    })
    const request = { X_Axis, Y_Axis: 'PRODUCT', Drill_type: 'Y_Axis' } as ListRequest
    expect(totalOf([row(100, 100), row(0, 300)], request)).toMatchObject({
      Stock,
      StockOutPct,
      SupplyPct: 25,
    })
  },
)

test('one axis holds products or SKUs, under the name of the product type', () => {
  const chosen = { X_Axis: 'DEPOT', Y_Axis: 'PRODUCT' }
  const offered = AXIS_OPTIONS.filter(({ Id }) => mayChoose(AXIS_OPTIONS, chosen, 'X_Axis', Id))
  expect(offered.map(({ Id }) => Id)).toEqual(['ZONE', 'DEPOT', 'MONTH', 'WEEK'])
  expect(refusalOf({ X_Axis: 'ZONE', Y_Axis: 'MONTH' })).toMatch(/^INVALID SELECTION/)

  const named = (request: Partial<MapRequest>) => withAxisNames(request as MapRequest)
  expect(named({ X_Axis: 'PRODUCT', Y_Axis: 'WEEK', Product_Type: 'SKU' }).X_Axis).toBe('SKU')
  expect(named({ X_Axis: 'ZONE', Y_Axis: 'SKU', Product_Type: 'Product' }).Y_Axis).toBe('PRODUCT')
})

test.each([
  ['MONTH', '7', { From: 7, To: 7 }],
  ['SKU', 'M1', { Product: 'M1' }],
  ['ZONE', '11', { Zone: '11' }],
  ['DEPOT', 'D1', { Depot: 'D1' }],
  ['WEEK', '1st - 7th', { Week: '1st - 7th' }],
  ['DEPOT', 'TOTAL', {}],
])('a press on %s %s narrows the list, also under its filter', (X_Axis, id, members) => {
  expect(narrowedTo(X_Axis, id)).toEqual(members)

  const request = { X_Axis, Drill_type: 'X_Axis', IsTotal: id === 'TOTAL', Depot: 'NA', ...members }
  const others = { Zone: '12', Depot: 'D2', Week: 'NA' }
  const selection = {
    lob: '01',
    productCategory: 'C',
    products: 'P',
    startDate: '4',
    endDate: '9',
    ...others,
  }
  expect(filteredList(request as ListRequest, selection)).toMatchObject({
    ...others,
    Product: 'P',
    From: 4,
    To: 9,
    ...members,
  })
})
