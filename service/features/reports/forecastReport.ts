import type { ForecastReportService } from '@/features/reports/contract'
import { figuresBy, fiscalMonth } from '../../company'
import { ok, type Handlers } from '../../server/handler'
import { areaOf, checkedMonth } from './scope'

export const forecastReport: Handlers<ForecastReportService> = {
  'ForecastPLanning_atProductLevel/AdhocReport': {
    actor: 'Employee_Code',
    answer({ LOB, Territory, Current_Month }, context) {
      const { company } = context
      const area = areaOf(context, { LOB, TerritoryCode: Territory })
      const month = fiscalMonth(company, checkedMonth(Current_Month))
      const products = figuresBy(company, { ...area, months: [month] }, ({ product }) => product)
      const rows = [...products].map(([{ code, name }, { forecast }]) => ({
        Product_Code: code,
        Product_Name: name,
        Forecast_Qty: Math.round(forecast.quantity),
        Adhoc_Qty: 0,
        Value: Math.round(forecast.value),
      }))
      return ok(rows.sort((a, b) => a.Product_Name.localeCompare(b.Product_Name)))
    },
  },
}
