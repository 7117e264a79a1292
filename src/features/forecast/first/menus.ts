// The view menus that the plan and the approval have in common.
import type { ViewMenu } from '../grid/view'
import type { PlannedView } from './contract'

export const START_VIEW: PlannedView = { Product_Type: 'SKU', Achieve_Growth: 'ACHIEVE', Conversion: 'KGLTR' }

export const LEVELS = {
  id: 'productTypeId',
  label: 'Level',
  choices: [
    { text: 'PRODUCT', is: { Product_Type: 'PRODUCT' }, brings: () => ({ Conversion: 'KGLTR' }) },
    { text: 'SKU', is: { Product_Type: 'SKU' } },
  ],
} satisfies ViewMenu<PlannedView>

const UNITS = {
  id: 'casesTypeId',
  label: 'Unit',
  choices: [
    { text: 'KG/LTR', is: { Conversion: 'KGLTR' } },
    { text: 'CASES', is: { Conversion: 'CASES' } },
  ],
} satisfies ViewMenu<PlannedView>

export const COMPARISONS = {
  id: 'percentageTypeId',
  label: 'Compare',
  choices: [
    { text: 'ACHIEVE %', is: { Achieve_Growth: 'ACHIEVE' } },
    { text: 'GROWTH %', is: { Achieve_Growth: 'GROWTH' } },
  ],
} satisfies ViewMenu<PlannedView>

/** Only SKUs come in cases. */
export const levelsAndUnits = ({ Product_Type }: { Product_Type: string }) =>
  Product_Type === 'SKU' ? [LEVELS, UNITS] : [LEVELS]
