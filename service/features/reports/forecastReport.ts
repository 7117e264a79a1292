/*
 * Reports for each product what an area plans to sell in a month, together with the ad hoc
 * quantities that were added to the plan. The handler settles month and area and waits for the
 * figures, and rowsOf then joins both sources by product.
 */
import { sumOf } from '@/core/lists'
import type { ForecastReportRow, ForecastReportService } from '@/features/reports/contract'
import { figuresBy, fiscalMonth, prepareFigures, type Area, type Month, type Product } from '../../company'
import { checkedMonth } from '../../server/dates'
import { ok, type Context, type Handlers } from '../../server/handler'
import { adhocLinesOf } from '../forecast/adhocRecords'
import { areaOf } from './scope'

function rowsOf(context: Context, area: Area, month: Month): ForecastReportRow[] {
  const planned = figuresBy(context.company, { ...area, months: [month] }, ({ product }) => product)
  const added = adhocLinesOf(context, area, month)

  function rowOf(product: Product) {
    // A product without a plan for the month counts as zero, so one that has only ad hoc lines can
    // still appear.
    const { quantity = 0, value = 0 } = planned.get(product)?.forecast ?? {}
    const own = added.filter((line) => line.material.product === product)
    return {
      Product_Code: product.code,
      Product_Name: product.name,
      Forecast_Qty: Math.round(quantity),
      Adhoc_Qty: sumOf(own, (line) => line.quantity),
      Value: Math.round(value + sumOf(own, (line) => line.value)),
    }
  }

  // The filter sees the rounded value: a product worth 0.4 rupees has become 0 and is left out.
  return context.company.products
    .map(rowOf)
    .filter(({ Value }) => Value > 0)
    .sort((a, b) => a.Product_Name.localeCompare(b.Product_Name))
}

export const forecastReport: Handlers<ForecastReportService> = {
  'ForecastPLanning_atProductLevel/AdhocReport': {
    actor: 'Employee_Code',
    async answer({ LOB, Territory, Current_Month }, context) {
      const month = fiscalMonth(context.company, checkedMonth(Current_Month))
      const area = areaOf(context, { LOB, TerritoryCode: Territory })
      // Must be awaited before rowsOf, which reads the figures synchronously.
      await prepareFigures(context.company, area.territories)
      return ok(rowsOf(context, area, month))
    },
  },
}
