// The view menus that the plan and the approval have in common.
import type { ApprovalView } from '../approval/contract'
import type { ViewMenu } from '../grid/view'
import type { PlannedView } from './contract'

export const START_VIEW: PlannedView = { Product_Type: 'SKU', Achieve_Growth: 'ACHIEVE', Conversion: 'KGLTR' }

export function commonMenus<View extends Pick<ApprovalView, keyof PlannedView>>() {
  const settings = (view: Partial<PlannedView>) => view as Partial<View>
  const level: ViewMenu<View> = {
    id: 'productTypeId',
    label: 'Level',
    choices: [
      {
        text: 'PRODUCT',
        is: settings({ Product_Type: 'PRODUCT' }),
        brings: () => settings({ Conversion: 'KGLTR' }),
      },
      { text: 'SKU', is: settings({ Product_Type: 'SKU' }) },
    ],
  }
  const unit: ViewMenu<View> = {
    id: 'casesTypeId',
    label: 'Unit',
    choices: [
      { text: 'KG/LTR', is: settings({ Conversion: 'KGLTR' }) },
      { text: 'CASES', is: settings({ Conversion: 'CASES' }) },
    ],
  }
  const comparison: ViewMenu<View> = {
    id: 'percentageTypeId',
    label: 'Compare',
    choices: [
      { text: 'ACHIEVE %', is: settings({ Achieve_Growth: 'ACHIEVE' }) },
      { text: 'GROWTH %', is: settings({ Achieve_Growth: 'GROWTH' }) },
    ],
  }
  /** Only SKUs come in cases. */
  const levelAndUnit = (view: View) => (view.Product_Type === 'SKU' ? [level, unit] : [level])
  return { level, comparison, levelAndUnit }
}
