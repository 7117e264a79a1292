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

export const IBProductSelect = defineRoute(
  'IBProductSelect',
  '/IBSalesOrder/IBProductSelect/:cid',
  () => import('./ib/ProductSelect.vue'),
)
/** `cid` is the customer's code for the `type` "NO", and the request's for "RQ". */
export const IBOrderSummary = defineRoute(
  'IBOrderSummary',
  '/IBSalesOrder/IBOrderSummary/:type/:cid',
  () => import('./ib/IBOrderSummary.vue'),
)
export const NewIBSalesOrderSummary = defineRoute(
  'NewIBSalesOrderSummary',
  '/IBSalesOrder/Requests',
  () => import('./ib/NewIBSalesOrderRequestSummary.vue'),
)
