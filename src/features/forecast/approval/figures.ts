// What the approval screens show of a reply, coloured by the user's own thresholds.
import { formatPercent, inRupees, readNumber, roundAsShown, toNumber } from '@/core/money'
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

type Lines = readonly (PlannedSkuLine | ReviewedSku)[]

const isSum = ({ Material_Product_Name, Aopb_Nrv_Qty, AOPB_Percent }: Partial<ReviewedSku>) =>
  (Material_Product_Name ?? Aopb_Nrv_Qty ?? AOPB_Percent) != null

/** Or only their sums. Either may have null for what isn't told of it. */
const arePlanned = (lines: Lines): lines is readonly PlannedSkuLine[] =>
  lines.some((line) => 'Is_Forecasted' in line && line.Is_Forecasted != null) || !lines.some(isSum)

const reviewedRow = (
  { Material_Code, Material_Product_Name, AOPB_Percent, Aopb_Nrv_Qty }: ReviewedSku,
  { Achieve_Growth, Product_Type }: ApprovalView,
  edges: ColourEdges,
) =>
  withPercentage(
    {
      code: (Product_Type === 'SKU' && Material_Code) || undefined,
      display_Name: Material_Product_Name,
      forecast: isEmpty(Aopb_Nrv_Qty) ? undefined : toNumber(Aopb_Nrv_Qty),
    },
    Achieve_Growth === 'GROWTH' ? undefined : AOPB_Percent,
    edges.aopb,
  )

export function gridRowsOf(lines: Lines, view: ApprovalView, edges: ColourEdges): GridRow[] {
  if (!arePlanned(lines)) return lines.map((line) => reviewedRow(line as ReviewedSku, view, edges))
  const shown = view.Month_Type === 'NNN' ? lines.map(thirdAsSecond) : lines
  return skuRows(shown, [], gridViewOf(view), { edges })
}

export type Reference = 'AOPB' | 'LY Sales'

export function standingOf(row: LocationRow, month: PlanMonth, reference: Reference, edges: ColourEdges) {
  const isAopb = reference === 'AOPB'
  const given =
    row[isAopb ? (`${month}FC_vs_AOPB_Percent` as const) : (`${month}FC_vs_LY_Sales_Percent` as const)]
  const percentage = roundAsShown(readNumber(given))
  const colorType = isAopb ? edges.aopb(percentage) : edges.sales(percentage)
  const against = row[isAopb ? (`${month}AOPB_Value` as const) : (`${month}LY_Sales_Value` as const)]
  const figures: ChildFigure[] = [
    { caption: 'Forecast Value', text: inRupees(shortened(toNumber(row[`${month}Forecast_Value`]))) },
    { caption: `${reference} Value`, text: inRupees(shortened(toNumber(against))) },
    {
      caption: `FC vs ${reference} %`,
      ...(isEmpty(given) ? { text: '–' } : { text: formatPercent(percentage), tone: toneOf(colorType) }),
    },
  ]
  return { percentage, colorType, figures }
}
