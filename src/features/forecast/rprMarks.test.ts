import { expect, test } from 'vitest'
import { approvalEdges, gridRowsOf } from './approval/figures'
import { FIRST_VIEW } from './approval/menus'
import type { EntryRecord, Flag, PlannedProductLine, PlannedSkuLine } from './contract'
import { rprMonths } from './entry/entryFigures'
import { planRprMark } from './figures'
import type { PlannedRow } from './first/contract'
import { START_VIEW } from './first/menus'
import { plannedRows } from './first/plan/rows'
import { productRows, skuRows } from './grid/rows'
import { PRODUCT_VIEW, SKU_VIEW } from './grid/view'

const NONE = undefined
const [HIGH, MEDIUM, LOW] = ['RPR High green', 'RPR Medium amber', 'RPR Low red']
const [UNGRADED, NO_RPR, NO_ITEM] = ['RPR neutral', 'No RPR neutral', 'no RPR item neutral']

test.each<[Flag | null | undefined, string | null | undefined, ...(string | undefined)[]]>([
  // As sent; in the plan's two lists, in an approval, in the first version's plan, in the entry
  [true, 'HIGH', HIGH, HIGH, HIGH, HIGH],
  ['1', 'MEDIUM', MEDIUM, MEDIUM, MEDIUM, MEDIUM],
  [1, 'LOW', LOW, LOW, LOW, LOW],
  [true, '', LOW, LOW, LOW, LOW],
  [true, null, UNGRADED, UNGRADED, UNGRADED, UNGRADED],
  [false, 'HIGH', NO_RPR, NONE, NONE, NO_ITEM],
  ['0', undefined, NO_RPR, NONE, NONE, NO_ITEM],
  [undefined, 'HIGH', NONE, NONE, HIGH, HIGH],
  [null, '', NONE, NONE, LOW, NO_ITEM],
  [null, undefined, NONE, NONE, NONE, NONE],
])('an RPR flag of %j with the colour code %j', (isRpr, colour, inPlan, inApproval, inFirst, inEntry) => {
  const line = { Is_Forecasted: true, NIs_RPR: isRpr, NRPR_Color_Code: colour }
  const sku = { ...line, Material_Code: 'S' } as PlannedSkuLine
  const record = { ...line, NMonth: 'JAN', NYear: '2027' } as unknown as EntryRecord
  const first = { Is_RPR: isRpr, RPR_Product_Color_Code: colour } as PlannedRow
  const edges = approvalEdges({ redbar: 85, yellowbar: 95, greenbar: 100 })

  const marks = [
    productRows([line as PlannedProductLine], PRODUCT_VIEW)[0]!.mark,
    skuRows([sku], [], SKU_VIEW, { markOf: planRprMark })[0]!.mark,
    gridRowsOf([sku], { ...FIRST_VIEW, View_Type: 'DEFAULT' }, edges)[0]!.mark,
    plannedRows([first], START_VIEW)[0]!.mark,
    rprMonths(record)[0]?.mark,
  ]
  expect(marks.map((mark) => mark && `${mark.text} ${mark.tone}`)).toEqual([
    inPlan,
    inPlan,
    inApproval,
    inFirst,
    inEntry,
  ])
})
