// The territories' plan lines, summed for a manager: by location, and by SKU.
import { getFixed } from '@/core/money'
import type { LocationFigures } from '@/features/forecast/approval/contract'
import type { PlannedSkuLine } from '@/features/forecast/contract'
import { getAOPBPercentage, getSalesPercentage } from '@/features/forecast/figures'
import { addMonths, type Material, type Month } from '../../company'
import { isRpr, rprColourOf } from './marks'
import type { MonthFigures, PlanLine } from './plans'

interface MonthSum {
  /** Absent while nothing is forecast. */
  forecast?: number
  /**
   * Forecast value, the sum of amounts that were rounded line by line; the budget and sales values
   * beside it keep their fractions.
   */
  value: number
  aopb: number
  aopbValue: number
  sales: number
  salesValue: number
}

export interface Sum {
  /**
   * Only the first half of month N is kept; the second is derived as the total less this.
   */
  firstHalf: number
  N: MonthSum
  NN: MonthSum
  NNN: MonthSum
}

/** A plan's line, with the third month that only an ad hoc forecast shows. */
export interface ApprovalLine extends PlanLine {
  third?: MonthFigures & { forecast?: number }
}

const noMonth = (): MonthSum => ({ value: 0, aopb: 0, aopbValue: 0, sales: 0, salesValue: 0 })
/**
 * A function and not a constant, because add changes the sum it is given; a shared object would
 * carry figures from one call into the next.
 */
const noSum = (): Sum => ({ firstHalf: 0, N: noMonth(), NN: noMonth(), NNN: noMonth() })

function addMonth(sum: MonthSum, { aopb, lastYear }: MonthFigures, listed: number, forecast?: number) {
  sum.aopb += aopb.quantity
  sum.aopbValue += aopb.value
  sum.sales += lastYear.quantity
  sum.salesValue += lastYear.value
  // Budget and sales count even without a forecast, but the forecast then stays undefined, which
  // marks the month as not planned.
  if (forecast === undefined) return
  // At the price that the territory's own plan shows: that of its budget, where it has one.
  const price = aopb.quantity ? Math.round((aopb.value / aopb.quantity) * 100) / 100 : listed
  sum.forecast = (sum.forecast ?? 0) + forecast
  // Rounded per line, as a plan does it. A budget of 10,000 for 300 gives a price of 33.33, and a
  // forecast of 60 then adds 1999.8, rounded to 2000.
  sum.value += Math.round(price * forecast)
}

function add(sum: Sum, { forecast, price, N, NN, third }: ApprovalLine) {
  sum.firstHalf += forecast?.first ?? 0
  // Halves of 50 and 30 count as 80 for the month; without a forecast, undefined is passed on and
  // not 0.
  addMonth(sum.N, N, price, forecast && forecast.first + forecast.second)
  addMonth(sum.NN, NN, price, forecast?.next)
  if (third) addMonth(sum.NNN, third, price, third.forecast)
  return sum
}

export const sumOfLines = (lines: readonly ApprovalLine[]) => lines.reduce(add, noSum())

export function sumsBySku(lines: readonly ApprovalLine[]) {
  const sums = new Map<Material, Sum>()
  // Grouped by the material object itself, in the order in which SKUs first occur.
  for (const line of lines) sums.set(line.material, add(sums.get(line.material) ?? noSum(), line))
  return [...sums]
}

export function locationFiguresOf<M extends 'N' | 'NN'>(m: M, sum: Sum) {
  const { forecast, value, aopbValue, salesValue } = sum[m]
  // Lets the percentages tell a missing forecast, passed as an empty string, from a forecast of 0.
  const planned = forecast === undefined ? '' : value
  return {
    [`${m}Forecast_Value`]: value,
    [`${m}AOPB_Value`]: Math.round(aopbValue),
    [`${m}FC_vs_AOPB_Percent`]: getAOPBPercentage(planned, aopbValue),
    [`${m}LY_Sales_Value`]: Math.round(salesValue),
    [`${m}FC_vs_LY_Sales_Percent`]: getSalesPercentage(planned, salesValue),
  } as LocationFigures<M>
}

const quantity = (figure: number | undefined) => (figure === undefined ? '' : getFixed(figure))

/**
 * For 100 at 10 and 300 at 12, the value of 4600 over 400 gives a price of 11.5. A forecast of 0
 * or none gives 0, which avoids dividing by zero.
 */
function referencesOf(m: 'N' | 'NN' | 'NNN', sum: Sum) {
  const { forecast, value, aopb, aopbValue, sales, salesValue } = sum[m]
  return {
    [`${m}AOPB_Qty`]: getFixed(aopb, 1),
    [`${m}Sales_Qty`]: getFixed(sales, 1),
    // Territories have prices of their own; this one gives their summed value back.
    [`${m}Price`]: forecast ? getFixed(value / forecast, 6) : 0,
    [`${m}AOPB_Value`]: Math.round(aopbValue),
    [`${m}LY_Sales_Value`]: Math.round(salesValue),
  }
}

export function skuLineOf([material, sum]: [Material, Sum], month: Month) {
  const { product } = material
  // Undefined makes both halves blank. With a total of 80 and a first half of 50, the second is
  // 30. The third month's fields appear only if one of its sums isn't zero.
  const whole = sum.N.forecast
  return {
    Material_Code: material.code,
    Material_Name: material.name,
    Conversion_Factor: material.conversionFactor,
    Product_Code: product.code,
    Product_Name: product.name,
    Category_Code: product.category.code,
    Category_Name: product.category.name,
    Is_Forecasted: whole !== undefined,
    NForecast_Qty1: quantity(whole && sum.firstHalf),
    NForecast_Qty2: quantity(whole && whole - sum.firstHalf),
    NNForecast_Qty: quantity(sum.NN.forecast),
    ...referencesOf('N', sum),
    ...referencesOf('NN', sum),
    ...(Object.values(sum.NNN).some(Boolean) && {
      NNNForecast_Qty: quantity(sum.NNN.forecast),
      ...referencesOf('NNN', sum),
    }),
    ...(isRpr(material) && {
      NIs_RPR: true,
      NRPR_Color_Code: rprColourOf(material, month),
      NNIs_RPR: true,
      NNRPR_Color_Code: rprColourOf(material, addMonths(month, 1)),
    }),
  } as PlannedSkuLine
}
