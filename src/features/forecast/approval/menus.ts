// The view menus of the approval screens: what each offers, hides and brings with it.
import type { ViewSettings } from '../contract'
import type { ViewChoice, ViewMenu } from '../grid/view'
import type { ApprovalView } from './contract'

type Menu = ViewMenu<ApprovalView>

export const FIRST_VIEW: ApprovalView = {
  Month_Type: 'N',
  View_Type: 'SUMMARYAPPROVAL',
  Achieve_Growth: 'ACHIEVE',
  Product_Type: 'SKU',
  Conversion: 'KGLTR',
  Value_Type: 'VALUE',
}

/** All locations summed: nothing is decided there. */
export const isOverall = ({ View_Type }: ApprovalView) => View_Type === 'OVERALL' || View_Type === 'SUMMARY'
const isByLocation = ({ View_Type }: ApprovalView) => View_Type === 'SUMMARYAPPROVAL'
const isSplit = ({ Achieve_Growth }: ApprovalView) => Achieve_Growth === 'SPLIT'
const isInValues = ({ Conversion }: ApprovalView) => Conversion === 'VALUE'
/** A split is one of quantities, whatever else is on show. */
const hasUnit = (view: ApprovalView) => view.Value_Type !== 'VALUE' || isSplit(view)

export const TWO_MONTHS: ViewChoice<ApprovalView>[] = [
  { text: 'N Month', is: { Month_Type: 'N' } },
  { text: 'N+1 Month', is: { Month_Type: 'NN' }, isHidden: (view) => isOverall(view) && isSplit(view) },
]

export const THREE_MONTHS: typeof TWO_MONTHS = [
  ...TWO_MONTHS,
  { text: 'N+2 Month', is: { Month_Type: 'NNN' } },
]

export const APPROVE: ViewChoice<ApprovalView> = {
  text: 'APPROVE',
  is: { View_Type: 'DEFAULT' },
  brings: () => ({ Achieve_Growth: 'ACHIEVE' }),
  isHidden: (view) => view.Product_Type === 'CATEGORY' || isInValues(view),
}

export const SUMMARY_APPROVAL: ViewChoice<ApprovalView> = {
  text: 'SUMMARY APPROVAL',
  is: { View_Type: 'SUMMARYAPPROVAL' },
  brings: () => ({ Achieve_Growth: 'ACHIEVE', Value_Type: 'VALUE' }),
  isHidden: isInValues,
}

const VIEWS: Menu = {
  id: 'defaultTypeId',
  label: 'View',
  choices: [
    APPROVE,
    { text: 'OVERALL', is: { View_Type: 'OVERALL' }, brings: () => ({ Value_Type: 'QUANTITY' }) },
    { text: 'PLANNER', is: { View_Type: 'SUMMARY' }, brings: () => ({ Value_Type: 'QUANTITY' }) },
    SUMMARY_APPROVAL,
  ],
}

const inKilograms = () => ({ Conversion: 'KGLTR' as const })

const LEVELS: Menu = {
  id: 'productTypeId',
  label: 'Level',
  choices: [
    {
      text: 'PRODUCT',
      is: { Product_Type: 'PRODUCT' },
      brings: inKilograms,
      isHidden: (view) => view.View_Type !== 'DEFAULT' && isSplit(view),
    },
    { text: 'SKU', is: { Product_Type: 'SKU' } },
    {
      text: 'CATEGORY',
      is: { Product_Type: 'CATEGORY' },
      brings: inKilograms,
      isHidden: (view) => view.View_Type === 'DEFAULT' || isSplit(view),
    },
  ],
}

const UNITS: Menu = {
  id: 'casesTypeId',
  label: 'Unit',
  choices: [
    { text: 'KG/LTR', is: { Conversion: 'KGLTR' } },
    { text: 'CASES', is: { Conversion: 'CASES' }, isHidden: (view) => view.Product_Type !== 'SKU' },
    { text: 'VALUE', is: { Conversion: 'VALUE' }, isHidden: (view) => isSplit(view) || !isOverall(view) },
  ],
}

export const MEASURES: Menu = {
  id: 'valueTypeId',
  label: 'Show',
  choices: [
    { text: 'QUANTITY', is: { Value_Type: 'QUANTITY' }, isHidden: isByLocation },
    { text: 'VALUE', is: { Value_Type: 'VALUE' } },
  ],
}

const COMPARISONS: Menu = {
  id: 'percentageTypeId',
  label: 'Compare',
  choices: [
    { text: 'ACHIEVE %', is: { Achieve_Growth: 'ACHIEVE' } },
    { text: 'GROWTH %', is: { Achieve_Growth: 'GROWTH' } },
    {
      text: 'SPLIT',
      is: { Achieve_Growth: 'SPLIT' },
      isHidden: (view) => view.Month_Type === 'NN' || view.Product_Type !== 'SKU' || isInValues(view),
    },
  ],
}

export function menusOf(view: ApprovalView, months: typeof TWO_MONTHS): Menu[] {
  const always = [VIEWS, { id: 'MonthTypeId', label: 'Month', choices: months }]
  if (isOverall(view)) return [...always, COMPARISONS, LEVELS, UNITS]
  if (isByLocation(view)) return [...always, MEASURES]
  return [...always, MEASURES, LEVELS, ...(hasUnit(view) ? [UNITS] : [])]
}

/** Of the ad hoc forecast: a single location's figures can be compared and split, too. */
export const adhocMenusOf: typeof menusOf = (view, months) => [
  ...menusOf(view, months),
  ...(view.View_Type === 'DEFAULT' ? [COMPARISONS] : []),
]

/** The same view in the terms of the figure grid. The third month is shown in the place of the second. */
export const gridViewOf = (view: ApprovalView): ViewSettings => ({
  Value_Type: view.Achieve_Growth,
  Month_Type: view.Month_Type === 'N' ? 'N' : 'NN',
  Default_Type: view.View_Type === 'OVERALL' ? 'OVERALL' : 'INDIVIDUAL',
  Quantity_Type: isInValues(view) || view.Value_Type === 'VALUE' ? 'VALUE' : 'QUANTITY',
  Product_Type: view.Product_Type,
  Conversion_Type: view.Conversion === 'CASES' && hasUnit(view) ? 'CASES' : 'KGLTR',
  filterLOB: 'NA',
})
