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
      Sales: [Data.Actual_Sales, 'yellow'],
      AOPB: [Data.AOPB, 'blue'],
      Forecast: [Data.Forecast, 'violet'],
    }),
    sales_performance_sales_total: chartOfValues('Total', {
      Sales: [Data.Actual_Sales_Total, 'yellow'],
      AOPB: [Data.AOPB_Total, 'blue'],
      Forecast: [Data.Forecast_Total, 'violet'],
      'Last FY': [Data.LFY_Actual_Sales_Total, 'pink'],
    }),
    sales_performance_sales_trend: chartOf('Trend', {
      'Last FY': [Data.LFY_Actual_Sales, 'pink'],
      'This FY': [Data.Actual_Sales, 'yellow'],
    }),
    sales_performance_Collection_Collection: chartOf('By month', {
      Collection: [Data.Actual_Collections, 'yellow'],
      Target: [Data.Target_Collections, 'blue'],
    }),
    sales_performance_Collection_total: chartOfValues('Total', {
      Collection: [Data.Actual_Collections_Total, 'yellow'],
      Target: [Data.Target_Collections_Total, 'blue'],
    }),
    sales_performance_Collection_trend: chartOf('Trend', {
      'FY Sales': [Data.Actual_Sales, 'grey'],
      Collection: [Data.Actual_Collections, 'yellow'],
      'Last FY Collection': [Data.LFY_Actual_Collections, 'pink'],
    }),
    sales_performance_returns_returns: chartOf('By month', { Returns: [Data.Returns, 'yellow'] }),
    sales_performance_returns_total: chartOfValues('Total', {
      Returns: [Data.Returns_Total, 'yellow'],
      'Gross Sales': [Data.Gross_Sales_Total, 'grey'],
    }),
    sales_performance_returns_trend: chartOf('Trend', {
      Target: [Data.Target_Returns, 'blue'],
      'This FY': [Data.Returns, 'yellow'],
      'Last FY': [Data.LFY_Returns, 'pink'],
    }),
  }
}

export type SalesReport = Awaited<ReturnType<typeof getSalesData>>
