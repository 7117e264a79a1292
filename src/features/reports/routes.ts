import { isSupport } from '@/core/roles'
import { defineRoute } from '@/core/route'

export const SalesPerformance = defineRoute(
  'SalesPerformance',
  '/PerformanceReport/Sales',
  () => import('./charts/SalesPerformance.vue'),
)
export const ProductPerformance = defineRoute(
  'ProductPerformance',
  '/PerformanceReport/Product',
  () => import('./charts/ProductPerformance.vue'),
)
export const AccountSummary = defineRoute(
  'AccountSummary',
  '/AccountSummary/:CustCode?',
  () => import('./charts/AccountSummary.vue'),
)
export const LastFYSalesData = defineRoute(
  'LastFYSalesData',
  '/LastFYSalesData/:customer_code',
  () => import('./charts/LastFYSalesData.vue'),
)
export const OrderTracking = defineRoute(
  'OrderTracking',
  '/OrderTracking',
  () => import('./tracking/OrderTrackingSummary.vue'),
)
export const ForecastReport = defineRoute(
  'ForecastReport',
  '/ForecastReport',
  () => import('./forecast/ForecastReport.vue'),
)
export const SchemeSelection = defineRoute(
  'SchemeSelection',
  '/SchemeSelection',
  () => import('./SchemeSelection.vue'),
)
export const SalesAopb = defineRoute('SalesAopb', '/SalesAopb', () => import('./SalesAopb.vue'), isSupport)
