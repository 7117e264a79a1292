import { getFixed } from '@/core/money'
import type { HeatMapRequest, LiquidationFigures, SalesFigures } from '@/features/heatmaps/contract'
import { isInRupees, withPercentages } from '@/features/heatmaps/figures'
import {
  aYearEarlier,
  channelStockBy,
  figuresBy,
  liquidationPercentage,
  noChannelStock,
  noFigures,
  type Company,
  type Customer,
  type Material,
  type Selection,
} from '../../company'
import type { Received } from '../../server/handler'

export type MapRequest = Received<HeatMapRequest>

/** Sums by key, in the request's measure. `of` gives noughts for a key that is not among `keys`. */
export type Source<Figures> = <Key>(
  company: Company,
  selection: Selection,
  request: MapRequest,
  keyOf: (material: Material, customer: Customer) => Key,
) => { keys: Key[]; of(key: Key): Figures }

const measureOf = (request: MapRequest) => (isInRupees(request) ? 'value' : 'quantity')

export const sales: Source<SalesFigures> = (company, selection, request, keyOf) => {
  const measure = measureOf(request)
  const thisYear = figuresBy(company, selection, keyOf)
  const lastYear = figuresBy(company, { ...selection, months: aYearEarlier(selection.months) }, keyOf)
  return {
    keys: [...thisYear.keys()],
    of(key) {
      const now = thisYear.get(key) ?? noFigures()
      const before = lastYear.get(key) ?? noFigures()
      return withPercentages({
        Sales_Qty: getFixed(now.sales[measure]),
        AOPB_Qty: getFixed(now.aopb[measure]),
        LY_Sales_Qty: getFixed(before.sales[measure]),
        Forecast_Qty: getFixed(now.forecast[measure]),
        Return_Qty: getFixed(now.returns[measure]),
        LFY_Return_Qty: getFixed(before.returns[measure]),
      })
    },
  }
}

export const liquidation: Source<LiquidationFigures> = (company, selection, request, keyOf) => {
  const measure = measureOf(request)
  const stocks = channelStockBy(company, selection, keyOf)
  return {
    keys: [...stocks.keys()],
    of(key) {
      const stock = stocks.get(key) ?? noChannelStock()
      const percentage = liquidationPercentage(stock, measure)
      return {
        Opening_Qty: getFixed(stock.opening[measure]),
        Sales_Qty: getFixed(stock.sales[measure]),
        Closing_Qty: getFixed(stock.closing[measure]),
        Liquidation_Qty: getFixed(stock.liquidation[measure]),
        LiquidityPercentage: percentage === undefined ? null : getFixed(percentage, 1),
      }
    },
  }
}
