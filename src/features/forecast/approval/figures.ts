// What the approval screens show of a reply, coloured by the user's own thresholds.
import { inRupees, toCurrencyFormate, toNumber } from '@/core/money'
import type { ChildFigure } from '@/planning/ChildLocations.vue'
import { toneOf, type Bands } from '@/ui/colours/colour'
import type { Thresholds } from '@/ui/colours/thresholds'
import type { PlanMonth, PlannedSkuLine } from '../contract'
import { isEmpty, type ColourEdges } from '../figures'
import { COLUMNS, productColumns, shortened } from '../grid/columns'
import { skuRows, withPercentage, type GridRow } from '../grid/rows'
import type { ApprovalView, LocationRow, ReviewedSku } from './contract'
import { gridViewOf } from './menus'

export const approvalEdges = ({ redbar, greenbar }: Thresholds): ColourEdges => ({
  aopb: (percentage) => (percentage >= greenbar ? 'Green' : percentage > redbar ? 'Amber' : 'Red'),
  sales: (percentage) => (percentage < 0 ? 'Red' : 'Green'),
})

/** The amber threshold is the liquidation map's; here amber ends where green begins. */
export const approvalBands = ({ redbar, greenbar }: Thresholds): Bands => ({
  red: `up to ${redbar}%`,
  amber: `under ${greenbar}%`,
  green: `from ${greenbar}%`,
})

export const approvalColumns = (view: ApprovalView) =>
  view.Achieve_Growth === 'SPLIT' ? COLUMNS.SPLIT : productColumns(gridViewOf(view))

const thirdAsSecond = (line: PlannedSkuLine): PlannedSkuLine => ({
  ...line,
  NNForecast_Qty: line.NNNForecast_Qty ?? '',
  NNAOPB_Qty: line.NNNAOPB_Qty ?? 0,
  NNSales_Qty: line.NNNSales_Qty ?? 0,
  NNPrice: line.NNNPrice ?? line.NNPrice,
  NNAOPB_Value: line.NNNAOPB_Value ?? 0,
  NNLY_Sales_Value: line.NNNLY_Sales_Value ?? 0,
  NNIs_RPR: false,
})

/** Of the other rows, a back end may tell the code as null. */
export const isPlanned = (line: PlannedSkuLine | ReviewedSku): line is PlannedSkuLine =>
  'Material_Code' in line && line.Material_Code != null

const reviewedRow = (
  { Material_Product_Name, AOPB_Percent, Aopb_Nrv_Qty }: ReviewedSku,
  { Achieve_Growth }: ApprovalView,
  edges: ColourEdges,
) =>
  withPercentage(
    {
      display_Name: Material_Product_Name,
      forecast: isEmpty(Aopb_Nrv_Qty) ? undefined : toNumber(Aopb_Nrv_Qty),
    },
    Achieve_Growth === 'GROWTH' ? undefined : AOPB_Percent,
    edges.aopb,
  )

export function gridRowsOf(
  lines: readonly (PlannedSkuLine | ReviewedSku)[],
  view: ApprovalView,
  edges: ColourEdges,
): GridRow[] {
  const planned = lines.filter(isPlanned)
  if (planned.length < lines.length)
    return lines.flatMap((line) => (isPlanned(line) ? [] : reviewedRow(line, view, edges)))
  const shown = view.Month_Type === 'NNN' ? planned.map(thirdAsSecond) : planned
  return skuRows(shown, [], gridViewOf(view), { edges })
}

export type Reference = 'AOPB' | 'LY Sales'

export function standingOf(row: LocationRow, month: PlanMonth, reference: Reference, edges: ColourEdges) {
  const isAopb = reference === 'AOPB'
  const given =
    row[isAopb ? (`${month}FC_vs_AOPB_Percent` as const) : (`${month}FC_vs_LY_Sales_Percent` as const)]
  const percentage = toNumber(given)
  const colorType = isAopb ? edges.aopb(percentage) : edges.sales(percentage)
  const against = row[isAopb ? (`${month}AOPB_Value` as const) : (`${month}LY_Sales_Value` as const)]
  const figures: ChildFigure[] = [
    { caption: 'Forecast Value', text: inRupees(shortened(toNumber(row[`${month}Forecast_Value`]))) },
    { caption: `${reference} Value`, text: inRupees(shortened(toNumber(against))) },
    {
      caption: `FC vs ${reference} %`,
      ...(isEmpty(given)
        ? { text: '–' }
        : { text: `${toCurrencyFormate(percentage)}%`, tone: toneOf(colorType) }),
    },
  ]
  return { percentage, colorType, figures }
}
