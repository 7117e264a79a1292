// The comparisons with the RFC: their colours, their scales and their total.
import { sumOf } from '@/core/lists'
import { CRORE, LAKH, leadingNumber, toNumber } from '@/core/money'
import { roundedUpColour, type Colour } from '@/ui/colours/colour'
import type { Thresholds } from '@/ui/colours/sliders'
import { listedAxis, TOTAL_ROW } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import { percentageOf } from '@/ui/heatmap/percentages'
import type { AvailabilityCell, AvailabilityRow, PctType, Percentages, Quantities } from './contract'

export const COMPARISONS = {
  SALES_VS_RFC: { text: 'SALES VS RFC', title: 'Sales vs RFC', member: 'SalesPct' },
  SUPPLY_VS_RFC: { text: 'SUPPLY VS RFC', title: 'Supply vs RFC', member: 'SupplyPct' },
  STOCKOUT_VS_RFC: { text: 'STOCKOUT VS RFC', title: 'Stock vs RFC', member: 'StockOutPct' },
} as const satisfies Record<PctType, { text: string; title: string; member: keyof Percentages }>

const WORKING_DAYS = 22

function stockOutColour({ Supply, RFC, Stock }: AvailabilityCell): Colour {
  const [supply, rfc, stock] = [Supply, RFC, Stock].map(leadingNumber)
  if (!(supply! < rfc!)) return 'Green'
  if (stock === 0) return 'Red'
  return stock! > 0 && stock! <= rfc! / WORKING_DAYS ? 'Amber' : 'Green'
}

export const RAGCalculator = (cell: AvailabilityCell, type: PctType, thresholds: Thresholds) =>
  type === 'STOCKOUT_VS_RFC' ? stockOutColour(cell) : roundedUpColour(cell.Pct, thresholds)

export const cellOf = (row: Quantities & Percentages, type: PctType): AvailabilityCell => ({
  Pct: row[COMPARISONS[type].member],
  Supply: row.Supply,
  RFC: row.RFC,
  Stock: row.Stock,
})

export const ownRuleOf = (type: PctType) =>
  type === 'STOCKOUT_VS_RFC'
    ? `Where supply is below RFC: red without stock, amber with up to 1/${WORKING_DAYS} of the RFC.`
    : undefined

export function withPercentages(quantities: Quantities): Quantities & Percentages {
  const share = (member: keyof Quantities) => percentageOf(quantities[member], quantities.RFC) ?? undefined
  return {
    ...quantities,
    SalesPct: share('Sales'),
    SupplyPct: share('Supply'),
    StockOutPct: share('Stock'),
    BalancePendingPct: share('Balance_Pending'),
  }
}

export function totalOf(
  rows: readonly AvailabilityRow[],
  request: Parameters<typeof listedAxis>[0],
): AvailabilityRow {
  const sum = (member: keyof Quantities) => sumOf(rows, (row) => toNumber(row[member]))
  // Every month and week shows the same stock, which is there only once.
  const isOverTime = ['MONTH', 'WEEK'].includes(listedAxis(request))
  const quantities = {
    Stock: isOverTime ? toNumber(rows.at(-1)?.Stock) : sum('Stock'),
    Sales: sum('Sales'),
    Supply: sum('Supply'),
    RFC: sum('RFC'),
    Balance_Pending: sum('Balance_Pending'),
  }
  return { ...TOTAL_ROW, ...withPercentages(quantities) }
}

const scale = (divider: number, label: string, decimalPoint: number) => ({ divider, label, decimalPoint })

/** By the axis that holds no products. */
export function getConversionMapping(request: Axes & { Value_Type: string; Conversion: string }) {
  const isAgainst = (...names: string[]) => names.includes(request.X_Axis) || names.includes(request.Y_Axis)
  const isValue = request.Value_Type === 'VALUE'
  const cases = scale(1, '(Qty in cases)', 0)
  if (!isValue && request.Conversion === 'CASES') return cases
  if (isAgainst('DEPOT'))
    return isValue ? scale(LAKH, '(Values in Lakhs)', 1) : scale(1, '(Qty in kg/ltr)', 0)
  if (!isAgainst('ZONE', 'MONTH', 'WEEK')) return cases
  return isValue ? scale(CRORE, '(Values in Crore)', 1) : scale(1000, '(Qty in Ton/KLtr)', 1)
}
