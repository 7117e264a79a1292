import { expect, onTestFinished, test, vi } from 'vitest'
import { leadingNumber } from '@/core/money'
import { signInAs } from '@/core/testing'
import { locationLevels } from '@/ui/heatmap/axes'
import { percentageText } from '@/ui/heatmap/percentages'
import { liquidationColour, RAGCalculator } from './colours'
import type { LiquidationCell, PageModel } from './contract'
import { withPercentages } from './figures'
import { listingOf } from './lists'
import { liquidationGrid, locationGrid } from './pageModel'
import { productMap } from './product/productMap'
import { firstRequest } from './request'

test.each([
  [85, 'Red'],
  ['85.01', 'Amber'],
  [95, 'Amber'],
  [95.01, 'Green'],
  [-4, 'Red'],
  [null, undefined],
  ['', undefined],
  ['n/a', undefined],
])('a liquidation of %j is %s', (percentage, colour) => {
  expect(liquidationColour(leadingNumber(percentage), 85, 95)).toBe(colour)
  expect(percentageText(percentage) === '–').toBe(!colour)
})

test.each([
  // day of June, From, To, sales, AOPB, percentage
  [10, 6, 6, 0, 0, NaN, 'grey'],
  [10, 4, 6, 0, 1, 100, 'Red'],
  [10, 6, 6, 950, 2200, 43, 'Green'],
  [10, 6, 6, 949.99, 2200, 43, 'Amber'],
  [10, 6, 6, 850, 2200, 39, 'Amber'],
  [10, 6, 6, 849.99, 2200, 39, 'Red'],
  [10, 5, 5, 950, 2200, 43, 'Red'],
  [10, 4, 6, 950, 2200, 43, 'Red'],
  [22, 6, 6, 1, 2200, 84.9, 'Red'],
  [22, 6, 6, 1, 2200, 85, 'Amber'],
  [22, 6, 6, 1, 2200, 95, 'Amber'],
  [22, 6, 6, 1, 2200, 95.1, 'Green'],
  [22, 6, 6, 5, 0, NaN, 'white'],
])(
  'on day %i, for months %i to %i, sales of %d against %d at %d are %s',
  (day, from, to, sales, aopb, pct, colour) => {
    expect(RAGCalculator(from, to, sales, aopb, pct, 85, 95, new Date(2026, 5, day))).toBe(colour)
  },
)

test.each([
  [10, 'SALES_VS_AOPB', ['Red', 'Amber']],
  [10, 'SALES_VS_LY_SALES', ['Amber', 'Green']],
  [10, 'SALES_VS_FORECAST', ['Red', 'Red']],
  [22, 'SALES_VS_AOPB', ['Red', 'Red']],
])('on %i June, %s colours equal figures of May and June %j, and says why', (day, ValueType, colours) => {
  vi.setSystemTime(new Date(2026, 5, day))
  onTestFinished(() => void vi.useRealTimers())
  signInAs({ Role: 'ZM' })
  const figures = withPercentages({
    Sales_Qty: 900,
    AOPB_Qty: 2200,
    LY_Sales_Qty: 1000,
    Forecast_Qty: 4400,
    Return_Qty: 0,
    LFY_Return_Qty: 0,
  })
  const months = [5, 6].map((month) => ({ name: '', figures, period: { From: month, To: month } }))
  const request = { ...firstRequest(productMap.menus), ValueType }
  const { rows, colourNote } = listingOf(productMap, request, productMap.thresholds.defaults, months)
  expect(rows.map(({ colorType }) => colorType)).toEqual(colours)
  expect(!!colourNote).toBe(day < 22)
})

const cell = (Product: string, LiquidityPercentage: number) => ({
  Product,
  Material_Code: `M${Product}`,
  LiquidityPercentage,
})

const page = (
  LocationType: string,
  ...Locations: [code: string, name: string][]
): PageModel<LiquidationCell> => ({
  LocationType,
  ProductType: 'Product',
  product_list: [
    { product_code: '1', product_name: 'Alpha' },
    { product_code: '2', product_name: 'Beta' },
  ],
  Locations: Locations.map(([location_code, location_name]) => ({ location_code, location_name })),
  Locations_dataArr: [{ data_value: [cell('2', 10), cell('2', 11)] }, { data_value: [cell('1', 20)] }],
})

test('two places of one name keep their own codes and cells, and of two records the first counts', () => {
  const { locations, products, cellOf } = liquidationGrid(page('Territory', ['7', 'Kota'], ['8', 'Kota']))
  expect(locations.map(({ code }) => code)).toEqual(['7', '8'])
  expect(locations.map((row) => products.map((column) => cellOf(row, column)?.LiquidityPercentage))).toEqual([
    [undefined, 10],
    [20, undefined],
  ])
})

test('the national grid of liquidation has a product in each row, and that of sales leads to the whole country', () => {
  const national = page('ALL INDIA', ['x', 'Beta'], ['1', 'Alpha'])
  const { locations, products, cellOf, isTurned } = liquidationGrid(national)
  expect([isTurned, locations.map(({ code }) => code)]).toEqual([true, ['NA']])
  expect(products.map((row) => [row.code, cellOf(locations[0]!, row)?.LiquidityPercentage])).toEqual([
    ['2', 10],
    ['1', 20],
  ])
  expect(locationGrid(page('ALL INDIA', ['IN', 'India'])).locations).toEqual([{ code: 'NA', title: 'India' }])
})

test.each([
  ['TI', 'Territory'],
  ['RSM', 'Region,Territory'],
  ['ZM', 'Zone,Region,Territory'],
  ['SOC', 'Zone,Region,Territory'],
])('%s is offered %s', (Role, levels) => {
  signInAs({ Role })
  expect(locationLevels().join()).toBe(levels)
})
