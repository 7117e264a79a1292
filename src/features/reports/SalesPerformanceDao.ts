import { showAlert } from '@/core/feedback'
import { Log } from '@/core/log'
import { serviceClient } from '@/core/service'
import { chartOf, chartOfValues } from './charts/series'
import type { PerformanceRequest, PerformanceService } from './contract'

const { read } = serviceClient<PerformanceService>()

export async function getSalesData(request: PerformanceRequest) {
  const { Data } = await read(
    'SalesPerformance/GetPerformance',
    request,
    {
      Actual_Sales: 'rows',
      AOPB: 'rows?',
      Forecast: 'rows?',
      LFY_Actual_Sales: 'rows?',
      Actual_Collections: 'rows?',
      Target_Collections: 'rows?',
      LFY_Actual_Collections: 'rows?',
      Returns: 'rows?',
      Target_Returns: 'rows?',
      LFY_Returns: 'rows?',
    },
    {
      onNoAnswer(statusText) {
        Log.e(statusText)
        void showAlert(statusText)
      },
    },
  )
  return {
    ...Data,
    sales_performance_sales_sales: chartOf('By month', {
      Sales: ['yellow', Data.Actual_Sales],
      AOPB: ['blue', Data.AOPB],
      Forecast: ['violet', Data.Forecast],
    }),
    sales_performance_sales_total: chartOfValues('Total', {
      Sales: ['yellow', Data.Actual_Sales_Total],
      AOPB: ['blue', Data.AOPB_Total],
      Forecast: ['violet', Data.Forecast_Total],
      'Last FY': ['pink', Data.LFY_Actual_Sales_Total],
    }),
    sales_performance_sales_trend: chartOf('Trend', {
      'Last FY': ['pink', Data.LFY_Actual_Sales],
      'This FY': ['yellow', Data.Actual_Sales],
    }),
    sales_performance_Collection_Collection: chartOf('By month', {
      Collection: ['yellow', Data.Actual_Collections],
      Target: ['blue', Data.Target_Collections],
    }),
    sales_performance_Collection_total: chartOfValues('Total', {
      Collection: ['yellow', Data.Actual_Collections_Total],
      Target: ['blue', Data.Target_Collections_Total],
    }),
    sales_performance_Collection_trend: chartOf('Trend', {
      'FY Sales': ['grey', Data.Actual_Sales],
      Collection: ['yellow', Data.Actual_Collections],
      'Last FY Collection': ['pink', Data.LFY_Actual_Collections],
    }),
    sales_performance_returns_returns: chartOf('By month', { Returns: ['yellow', Data.Returns] }),
    sales_performance_returns_total: chartOfValues('Total', {
      Returns: ['yellow', Data.Returns_Total],
      'Gross Sales': ['grey', Data.Gross_Sales_Total],
    }),
    sales_performance_returns_trend: chartOf('Trend', {
      Target: ['blue', Data.Target_Returns],
      'This FY': ['yellow', Data.Returns],
      'Last FY': ['pink', Data.LFY_Returns],
    }),
  }
}

export type SalesReport = Awaited<ReturnType<typeof getSalesData>>
