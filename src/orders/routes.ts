import { defineRoute } from '@/core/route'

export const ProductSelect = defineRoute(
  'ProductSelect',
  '/NewOrder/ProductSelect/:id',
  () => import('./domestic/ProductSelect.vue'),
)
/** `id` is the customer's code for the `type` "NO", the request's for "RQ", and the device's for "TEMP_RQ". */
export const OrderSummary = defineRoute(
  'OrderSummary',
  '/NewOrder/OrderSummary/:type/:id',
  () => import('./domestic/OrderSummary.vue'),
)
export const NewSalesOrderSummary = defineRoute(
  'NewSalesOrderSummary',
  '/NewOrder/Requests',
  () => import('./domestic/NewSalesOrderRequestSummary.vue'),
)
