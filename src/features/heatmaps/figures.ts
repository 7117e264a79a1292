/*
 * Adds derived percentages to sales quantities, totals rows of them, and turns a quantity into
 * short scaled text with its unit caption. A total goes through the same withPercentages as a
 * single row, so its percentages are ratios of the summed quantities and not sums or averages of
 * the rows' percentages.
 */
import { sumOf } from '@/core/lists'
import { formatNumber, toNumber, type Figure } from '@/core/money'
import type { Level } from '@/core/roles'
import { dividerMapping } from '@/core/valueScale'
import { percentageOf } from '@/ui/heatmap/percentages'
import type { HeatMapRequest, SalesFigures, SalesQuantities } from './contract'

export function withPercentages(quantities: SalesQuantities): SalesFigures {
  const { Sales_Qty, AOPB_Qty, LY_Sales_Qty, Forecast_Qty, Return_Qty } = quantities
  return {
    ...quantities,
    AOPBPercentage: percentageOf(Sales_Qty, AOPB_Qty),
    GrowthPercentage: percentageOf(toNumber(Sales_Qty) - toNumber(LY_Sales_Qty), LY_Sales_Qty),
    ForecastPercentage: percentageOf(Sales_Qty, Forecast_Qty),
    ReturnPercentage: percentageOf(Return_Qty, Sales_Qty),
  }
}

export function salesTotalOf(rows: readonly SalesFigures[]) {
  const sum = (member: keyof SalesQuantities) => sumOf(rows, (row) => toNumber(row[member]))
  return withPercentages({
    Sales_Qty: sum('Sales_Qty'),
    AOPB_Qty: sum('AOPB_Qty'),
    LY_Sales_Qty: sum('LY_Sales_Qty'),
    Forecast_Qty: sum('Forecast_Qty'),
    Return_Qty: sum('Return_Qty'),
    LFY_Return_Qty: sum('LFY_Return_Qty'),
  })
}

/**
 * QtyType decides where it is set; only a null or missing one leaves the choice to ValueType.
 */
export const isInRupees = ({ QtyType, ValueType }: Pick<HeatMapRequest, 'QtyType' | 'ValueType'>) =>
  (QtyType ?? ValueType) === 'Value'

/** By the level of the rows, not the user's: a territory's product would vanish in crores. */
export function scaleOf(request: Pick<HeatMapRequest, 'Location_Type' | 'QtyType' | 'ValueType'>) {
  // A level without an entry in the mapping is scaled like a zone.
  const scale = dividerMapping[request.Location_Type as Level] ?? dividerMapping.Zone
  const [divider, caption] = isInRupees(request)
    ? [scale.val, scale.Text]
    : [scale.heatmapVal, scale.heatmapText]
  function text(figure: Figure) {
    // From 100 upwards the fraction is dropped, below it is kept: with a divider of 1000, 250,400
    // goes on as 250 but 99,500 as 99.5.
    const scaled = toNumber(figure) / Number(divider)
    return formatNumber(Math.abs(scaled) < 100 ? scaled : Math.round(scaled))
  }
  return { caption, text }
}
