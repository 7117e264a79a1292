import { serviceClient } from '@/core/service'
import { chartOf } from './charts/series'
import type { PerformanceService, ProductPerformanceRequest } from './contract'

const { read } = serviceClient<PerformanceService>()

export async function getdata(request: ProductPerformanceRequest) {
  const { Data } = await read('ProductPerformance/GetPerformance', request, {
    Sales_Value: 'rows',
    AOPB_Value: 'rows?',
    Sales_Qty: 'rows?',
    AOPB_Qty: 'rows?',
    Actual_Sales: 'rows?',
    Forecast: 'rows?',
    AOPB: 'rows?',
    LFY_Actual_Sales: 'rows?',
  })
  return {
    ...Data,
    product_performace_value: chartOf('By product', {
      Sales: [Data.Sales_Value, 'yellow'],
      Target: [Data.AOPB_Value, 'blue'],
    }),
    product_performace_quantity: chartOf('By product', {
      Sales: [Data.Sales_Qty, 'yellow'],
      Target: [Data.AOPB_Qty, 'blue'],
    }),
    product_performace_trend: chartOf('By month', {
      Sales: [Data.Actual_Sales, 'yellow'],
      Forecast: [Data.Forecast, 'violet'],
      AOPB: [Data.AOPB, 'blue'],
      'Last FY': [Data.LFY_Actual_Sales, 'pink'],
    }),
  }
}

export type ProductReport = Awaited<ReturnType<typeof getdata>>
