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
      Sales: ['yellow', Data.Sales_Value],
      Target: ['blue', Data.AOPB_Value],
    }),
    product_performace_quantity: chartOf('By product', {
      Sales: ['yellow', Data.Sales_Qty],
      Target: ['blue', Data.AOPB_Qty],
    }),
    product_performace_trend: chartOf('By month', {
      Sales: ['yellow', Data.Actual_Sales],
      Forecast: ['violet', Data.Forecast],
      AOPB: ['blue', Data.AOPB],
      'Last FY': ['pink', Data.LFY_Actual_Sales],
    }),
  }
}

export type ProductReport = Awaited<ReturnType<typeof getdata>>
