import { expect, test } from 'vitest'
import type { PlannedProductLine, PlannedSkuLine, ViewSettings } from '../contract'
import { ENTRY_EDGES } from '../figures'
import { productColumns, skuColumns } from './columns'
import { productRows, skuRows, totalOf, withPercentage } from './rows'
import { PRODUCT_MENUS, PRODUCT_VIEW, SKU_MENUS, SKU_VIEW, afterChoice, chosenIn } from './view'

const LINE = {
  Category_Code: '10',
  Category_Name: 'Herbicides',
  LOB_Code: '01',
  Is_Forecasted: true,
  Is_Overall: true,
  NAOPB_Qty: 50,
  NSales_Qty: 20,
  NPrice: 10,
  NAOPB_Value: 500,
  NLY_Sales_Value: 180,
  NNAOPB_Qty: 40,
  NNSales_Qty: 60,
  NNPrice: 11,
  NNAOPB_Value: 440,
  NNLY_Sales_Value: 540,
}

const product = (code: string, own?: Partial<PlannedProductLine>): PlannedProductLine => ({
  ...LINE,
  Product_Code: code,
  NForecast_Qty: '70',
  NNForecast_Qty: '30',
  ...own,
})

const sku = (code: string, own?: Partial<PlannedSkuLine>): PlannedSkuLine => ({
  ...LINE,
  Product_Code: 'P',
  Material_Code: code,
  Conversion_Factor: 10,
  NForecast_Qty1: '25',
  NForecast_Qty2: '5',
  NNForecast_Qty: '30',
  ...own,
})

/** The view after the menu items with these texts were chosen; a hidden one can't be. */
const chosen = (texts: string[], start = SKU_VIEW, menus = SKU_MENUS) =>
  texts.reduce((view, text) => {
    const choice = menus.flatMap(({ choices }) => choices).find((choice) => choice.text === text)!
    expect(choice.isHidden?.(view)).toBeFalsy()
    return afterChoice(view, choice)
  }, start)

test.each([
  [[], 'Forecast Qty 30, AOPB Qty 50, Value On NRV 300, FC vs AOPB % 60% amber'],
  [
    ['N+1 Month', 'GROWTH %'],
    'Forecast Qty 30, LY Sales Qty 60, Value On NRV 330, FC vs LY Sales % -50% red',
  ],
  [['VALUE'], 'Forecast Qty 30, AOPB Qty 50, Forecast Value 300 amber, AOPB Value 500'],
  [
    ['VALUE', 'GROWTH %', 'PRODUCT'],
    'Forecast Qty 60, LY Sales Qty 40, Forecast Value 600 green, LY Sales Value 360',
  ],
  [['PRODUCT'], 'Product FC Qty 60, AOPB Qty 100, Value On NRV 600, FC vs AOPB % 60% amber'],
  [['CATEGORY'], 'Forecast Qty 60, AOPB Qty 100, Value On NRV 600, FC vs AOPB % 60% amber'],
  [['SPLIT'], 'Forecast Qty1 25, Forecast Qty2 5, Total 30, Value On NRV 300 amber'],
  [['CASES', 'SPLIT'], 'Forecast Qty1 3, Forecast Qty2 1, Total 4, Value On NRV 300 amber'],
  [['COMPARISON'], 'Product FC Qty 70, SKU Rollup Qty 60, Product FC Value 700, SKU Rollup Value 600 amber'],
])('the SKU tab after %j shows %s', (texts, shown) => {
  const view = chosen(texts)
  const row = skuRows([sku('A'), sku('B')], [product('P')], view)[0]!
  const cells = skuColumns(view).map(({ title, text, tone }) =>
    [title, text(row), tone?.(row)].join(' ').trim(),
  )
  expect(cells.join(', ')).toBe(shown)
  expect(!!row.code).toBe(view.Product_Type === 'SKU')
})

test.each([
  [
    ['OVERALL', 'SPLIT'],
    'N Month, SPLIT, PLANNER, SKU, KG/LTR',
    'N+1 Month, OVERALL, PRODUCT, COMPARISON, CATEGORY, VALUE',
  ],
  [
    ['OVERALL', 'CASES', 'COMPARISON'],
    'N Month, ACHIEVE %, PLANNER, COMPARISON, KG/LTR',
    'ACHIEVE %, GROWTH %, SPLIT, OVERALL, CASES, VALUE',
  ],
  [['CASES', 'VALUE'], 'N Month, ACHIEVE %, PLANNER, SKU, VALUE', 'SPLIT, COMPARISON'],
  [['N+1 Month', 'CASES'], 'N+1 Month, ACHIEVE %, PLANNER, SKU, CASES', 'SPLIT'],
  [['CASES', 'CATEGORY'], 'N Month, ACHIEVE %, PLANNER, CATEGORY, KG/LTR', 'SPLIT, CASES'],
])('after %j the buttons read %s, and the menus hide %s', (texts, buttons, hidden) => {
  const view = chosen(texts)
  const items = SKU_MENUS.flatMap(({ choices }) => choices).filter(({ isHidden }) => isHidden?.(view))
  expect(SKU_MENUS.map((menu) => chosenIn(menu, view)?.text).join(', ')).toBe(buttons)
  expect(items.map(({ text }) => text).join(', ')).toBe(hidden)
})

test.each([
  [49.99, '49.99% red'],
  [49.98765432, '49.99% red'],
  ['49.98765432', '49.99% red'],
  [49.996, '50% amber'],
  ['50.00', '50.00% amber'],
])('a percentage that arrives as %j reads %s', (percentage, shown) => {
  const row = withPercentage({ display_Name: 'A' }, percentage, ENTRY_EDGES.aopb)
  const { text, tone } = productColumns(PRODUCT_VIEW).at(-1)!
  expect(`${text(row)} ${tone!(row)}`).toBe(shown)
})

const UNPLANNED = { Is_Forecasted: false, NForecast_Qty: '', NNForecast_Qty: '' }
const products = [
  product('sold', { ...UNPLANNED, NAOPB_Qty: '0', NNAOPB_Qty: '0' }),
  product('planned', { LOB_Code: '02', Is_Overall: false }),
  product('budgeted', { ...UNPLANNED, NAOPB_Qty: '0', NSales_Qty: '0', NNSales_Qty: '0' }),
  product('foreign', { ...UNPLANNED, Is_Overall: false }),
]

test.each<[Partial<ViewSettings>, string]>([
  [{}, 'planned'],
  [{ Default_Type: 'OVERALL' }, 'budgeted,planned'],
  [{ Default_Type: 'OVERALL', Value_Type: 'GROWTH' }, 'planned,sold'],
  [{ Default_Type: 'OVERALL', filterLOB: '01' }, 'budgeted'],
])('the product tab under %j lists %s', (settings, codes) => {
  expect(
    productRows(products, { ...PRODUCT_VIEW, ...settings })
      .map(({ code }) => code)
      .join(),
  ).toBe(codes)
})

test.each([
  ['KG/LTR', '60, 100, 600, –'],
  ['CASES', '34, 55, 600, –'],
])('a total in %s adds up, and has no percentage', (unit, shown) => {
  const view = chosen([unit])
  const total = totalOf('Total', skuRows([sku('A'), sku('B', { Conversion_Factor: 1 })], [], view))
  expect(
    skuColumns(view)
      .map(({ text }) => text(total))
      .join(', '),
  ).toBe(shown)
})

test('a category sums its products, has no tick box and leaves their own figures alone', () => {
  const view = chosen(['OVERALL', 'CATEGORY'], PRODUCT_VIEW, PRODUCT_MENUS)
  const [category] = productRows(products, view)
  expect(category).toMatchObject({ display_Name: 'Herbicides', forecast: 70, aopbValue: 1000 })
  expect(category!.code).toBeUndefined()

  const [unplanned] = productRows(products, { ...view, Product_Type: 'PRODUCT' })
  expect(productColumns(view).map(({ text }) => text(unplanned!))).toEqual(['–', '0', '0', '–'])
})
