/*
 * Checks how percentages and sales become colours, how replies become grids, and which location
 * levels a role is offered. The colour tables sit on both sides of each limit, where the two
 * calculators differ in what they do with an exact hit. The grid tests build small replies with
 * page and cell, then read the cells back through the very labels that the grid returns. Where the
 * day matters, it is either passed in or set on a fake clock.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { leadingNumber } from '@/core/money'
import { signInAs } from '@/core/testing'
import { locationLevels } from '@/ui/heatmap/axes'
import type { Label } from '@/ui/heatmap/heatGrid'
import { percentageText } from '@/ui/heatmap/percentages'
import { liquidationColour, RAGCalculator } from './colours'
import type { LiquidationCell, PageModel } from './contract'
import { withPercentages } from './figures'
import { monthsDrillDown } from './lists'
import { liquidationGrid, locationGrid } from './pageModel'
import { productMap } from './product/productMap'
import { firstRequest } from './request'

// An exact hit falls to the lower colour: 85 is still Red and 95 still Amber. Numbers in text
// count like numbers, while null, an empty text and words have no colour.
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
  // Ties text to colour: the dash stands exactly where there is no colour.
  expect(percentageText(percentage) === '–').toBe(!colour)
})

// On the 10th the limits for June alone fit a due part of 10/22: of 2200 that is 1000, so 950 is
// 95 percent and Green, 850 is 85 percent and Amber, whatever percentage is passed. For other
// months, a range of months, or from the 22nd on, the passed percentage decides, and there an
// exact 95 is Amber. Zero sales are Red even at 100 percent.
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
    // Date counts months from zero, so 5 is June, which the table writes as 6.
    expect(RAGCalculator(from, to, sales, aopb, pct, 85, 95, new Date(2026, 5, day))).toBe(colour)
  },
)

// Sales of 900 meet references of 2200, 1000 and 4400. On the 10th, May is 41 percent of 2200 and
// Red, but June has only 1000 due and reaches 90 percent, Amber. Against last year May is at 90
// percent, and June, with about 455 due, is Green. On the 22nd both months are judged by the full
// 2200.
test.each([
  [10, 'SALES_VS_AOPB', ['Red', 'Amber']],
  [10, 'SALES_VS_LY_SALES', ['Amber', 'Green']],
  [10, 'SALES_VS_FORECAST', ['Red', 'Red']],
  [22, 'SALES_VS_AOPB', ['Red', 'Red']],
])('on %i June, %s colours equal figures of May and June %j, and says why', (day, ValueType, colours) => {
  // The map's colourOf passes no date to RAGCalculator, so the day can only be set through the
  // clock. The real clock comes back even when an expectation fails.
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
  // The list judges each row with From and To set to its own month, which is why equal figures can
  // differ in colour.
  const { colourOf, legend } = monthsDrillDown(productMap)
  const request = { ...firstRequest(productMap.menus), ValueType, Product_Code: '', Location_Code: '' }
  const stock = { Opening_Qty: 0, Closing_Qty: 0, Liquidation_Qty: 0, LiquidityPercentage: null }
  const months = [5, 6].map((Month) => ({ ...stock, ...figures, Month, Month_Name: '' }))
  const { defaults } = productMap.thresholds
  expect(months.map((month) => colourOf(month, request, defaults))).toEqual(colours)
  expect(!!legend(request).note).toBe(day < 22)
})

/**
 * Product and Material_Code differ on purpose: a lookup by the wrong member finds no cell.
 */
const cell = (Product: string, LiquidityPercentage: number) => ({
  Product,
  Material_Code: `M${Product}`,
  LiquidityPercentage,
})

const codesOf = ({ labels }: { labels: readonly Label[] }) => labels.map(({ code }) => code)

/**
 * Locations and Locations_dataArr belong together by position. The first place has two records for
 * product 2 and none for product 1; the second has only product 1.
 */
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
  const { rows, columns, cellOf } = liquidationGrid(page('Territory', ['7', 'Kota'], ['8', 'Kota']))
  expect(codesOf(rows)).toEqual(['7', '8'])
  // Place 7 has nothing for Alpha and 10, not 11, for Beta; place 8 has only Alpha's 20. Matching
  // places by name would mix the two.
  const figures = rows.labels.map((row) =>
    columns.labels.map((column) => cellOf(row, column)?.LiquidityPercentage),
  )
  expect(figures).toEqual([
    [undefined, 10],
    [20, undefined],
  ])
})

test.each([
  ['Region', liquidationGrid],
  ['Region', locationGrid],
  ['ALL INDIA', liquidationGrid],
])('by %s, a code that comes as a text and as a number is the same', (LocationType, gridOf) => {
  const sent = page(LocationType, ['1', 'First'], ['2', 'Second'])
  const numbered = <T extends object>(rows: T[], member: string) =>
    rows.map((row) => ({ ...row, [member]: Number(Reflect.get(row, member)) }))
  // Each reply has numbers in just one of the three lists, so codes of different types have to
  // meet.
  const replies = [
    { ...sent, product_list: numbered(sent.product_list, 'product_code') },
    { ...sent, Locations: numbered(sent.Locations, 'location_code') },
    {
      ...sent,
      Locations_dataArr: sent.Locations_dataArr.map(({ data_value }) => ({
        data_value: numbered(data_value, 'Product'),
      })),
    },
  ]
  const figuresOf = (reply: typeof sent) => {
    const { rows, columns, cellOf } = gridOf(reply)
    return rows.labels.map((row) => [
      row.code,
      ...columns.labels.map((column) => cellOf(row, column)?.LiquidityPercentage),
    ])
  }
  for (const reply of replies) expect(figuresOf(reply)).toEqual(figuresOf(sent))
  // Grids that find no cell at all would also equal each other, so one real value must be there.
  expect(figuresOf(sent).flat()).toContain(20)
})

test('the national grid of liquidation has a product in each row, and that of sales leads to the whole country', () => {
  // The code "x" is no product's, so that row is found by its name Beta and gets code 2; the other
  // is found by its code.
  const national = page('ALL INDIA', ['x', 'Beta'], ['1', 'Alpha'])
  const { rows, columns, cellOf } = liquidationGrid(national)
  expect([rows.id, columns.id, codesOf(columns)]).toEqual(['Product', 'Location', ['NA']])
  const figures = rows.labels.map((row) => [row.code, cellOf(row, columns.labels[0]!)?.LiquidityPercentage])
  expect(figures).toEqual([
    ['2', 10],
    ['1', 20],
  ])
  expect(codesOf(locationGrid(page('ALL INDIA', ['IN', 'India'])).columns)).toEqual(['NA'])
})

test('a single location stands beside its products, in one column without pages', () => {
  // With several locations these would be the rows; here the sides are swapped, and so are the
  // arguments of cellOf.
  const { rows, columns, cellOf, paged } = locationGrid(page('Region', ['7', 'Kota']))
  expect([rows.id, columns.id, paged]).toEqual(['Product', 'Location', 'columns'])
  expect(rows.labels.map((row) => cellOf(row, columns.labels[0]!)?.LiquidityPercentage)).toContain(10)
})

test.each([
  ['TI', 'Territory'],
  ['RSM', 'Region,Territory'],
  ['ZM', 'Zone,Region,Territory'],
  ['SOC', 'Zone,Region,Territory'],
])('%s is offered %s', (Role, levels) => {
  signInAs({ Role })
  // Joining the levels also pins down their order.
  expect(locationLevels().join()).toBe(levels)
})
