// The view menus of the plan's two tabs. What they hide and what a choice brings with it keep the settings
// consistent: a split only of month N's SKU quantities, a comparison only of quantities, cases only of SKUs.
import type { ViewSettings } from '../contract'

export interface ViewChoice<View> {
  text: string
  /** The settings by which it is known to be the chosen one. */
  is: Partial<View>
  brings?: (view: View) => Partial<View>
  isHidden?: (view: View) => boolean
}

export interface ViewMenu<View> {
  id: string
  label: string
  choices: ViewChoice<View>[]
}

export const chosenIn = <View extends object>({ choices }: ViewMenu<View>, view: View) =>
  choices.find(({ is }) => Object.entries(is).every(([name, value]) => view[name as keyof View] === value))

export const afterChoice = <View>(view: View, { is, brings }: ViewChoice<View>): View => ({
  ...view,
  ...brings?.(view),
  ...is,
})

export const PRODUCT_VIEW: ViewSettings = {
  Value_Type: 'ACHIEVE',
  Month_Type: 'N',
  Default_Type: 'INDIVIDUAL',
  Quantity_Type: 'QUANTITY',
  Product_Type: 'PRODUCT',
  Conversion_Type: 'KGLTR',
  filterLOB: 'NA',
}

export const SKU_VIEW: ViewSettings = { ...PRODUCT_VIEW, Product_Type: 'SKU' }

type Choice = ViewChoice<ViewSettings>
type Menu = ViewMenu<ViewSettings>

const isSplit = (view: ViewSettings) => view.Value_Type === 'SPLIT'
const isComparison = (view: ViewSettings) => view.Product_Type === 'COMPARISON'
const isOfValues = (view: ViewSettings) => view.Quantity_Type === 'VALUE'
const isOfSkus = (view: ViewSettings) => view.Product_Type === 'SKU'
const isSplitOrComparison = (view: ViewSettings) => isSplit(view) || isComparison(view)

const MONTHS: Choice[] = [
  { text: 'N Month', is: { Month_Type: 'N' } },
  { text: 'N+1 Month', is: { Month_Type: 'NN' }, isHidden: isSplit },
]

const PERCENTAGES: Choice[] = [
  { text: 'ACHIEVE %', is: { Value_Type: 'ACHIEVE' }, isHidden: isComparison },
  { text: 'GROWTH %', is: { Value_Type: 'GROWTH' }, isHidden: isComparison },
]

const SPLIT: Choice = {
  text: 'SPLIT',
  is: { Value_Type: 'SPLIT' },
  brings: () => ({ Product_Type: 'SKU', Default_Type: 'INDIVIDUAL' }),
  isHidden: (view) => view.Month_Type === 'NN' || !isOfSkus(view) || isOfValues(view),
}

const EXTENTS: Choice[] = [
  { text: 'PLANNER', is: { Default_Type: 'INDIVIDUAL' } },
  { text: 'OVERALL', is: { Default_Type: 'OVERALL' }, isHidden: isSplitOrComparison },
]

const summedBy = (Product_Type: 'PRODUCT' | 'CATEGORY'): Choice => ({
  text: Product_Type,
  is: { Product_Type },
  brings: () => ({ Conversion_Type: 'KGLTR' }),
  isHidden: isSplit,
})

const COMPARISON: Choice = {
  text: 'COMPARISON',
  is: { Product_Type: 'COMPARISON' },
  brings: () => ({ Conversion_Type: 'KGLTR', Default_Type: 'INDIVIDUAL' }),
  isHidden: (view) => isSplit(view) || isOfValues(view),
}

export const UNITS: Choice[] = [
  { text: 'KG/LTR', is: { Quantity_Type: 'QUANTITY', Conversion_Type: 'KGLTR' } },
  {
    text: 'CASES',
    is: { Quantity_Type: 'QUANTITY', Conversion_Type: 'CASES' },
    isHidden: (view) => !isOfSkus(view),
  },
  { text: 'VALUE', is: { Quantity_Type: 'VALUE', Conversion_Type: 'KGLTR' }, isHidden: isSplitOrComparison },
]

export const PRODUCT_MENUS: Menu[] = [
  { id: 'productMonthTypeId', label: 'Month', choices: MONTHS },
  { id: 'productValueTypeId', label: 'Compare', choices: PERCENTAGES },
  { id: 'productOverallId', label: 'Show', choices: EXTENTS },
  { id: 'productCategoryTypeId', label: 'Level', choices: [summedBy('PRODUCT'), summedBy('CATEGORY')] },
  {
    id: 'qtyTypeId',
    label: 'Unit',
    choices: (['QUANTITY', 'VALUE'] as const).map((text) => ({ text, is: { Quantity_Type: text } })),
  },
]

export const SKU_MENUS: Menu[] = [
  { id: 'skuMonthTypeId', label: 'Month', choices: MONTHS },
  { id: 'skuValueTypeId', label: 'Compare', choices: [...PERCENTAGES, SPLIT] },
  { id: 'skuOverallId', label: 'Show', choices: EXTENTS },
  {
    id: 'productTypeId',
    label: 'Level',
    choices: [
      summedBy('PRODUCT'),
      { text: 'SKU', is: { Product_Type: 'SKU' } },
      COMPARISON,
      summedBy('CATEGORY'),
    ],
  },
  { id: 'skuCasesTypeId', label: 'Unit', choices: UNITS },
]
