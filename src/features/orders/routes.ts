import { defineRoute } from '@/core/route'

export const ProductSelect = defineRoute(
  'ProductSelect',
  '/NewOrder/ProductSelect/:id',
  () => import('./newOrder/ProductSelect.vue'),
)
/** `id` is the customer's code for the `type` "NO", the request's for "RQ", and the device's for "TEMP_RQ". */
export const OrderSummary = defineRoute(
  'OrderSummary',
  '/NewOrder/OrderSummary/:type/:id',
  () => import('./newOrder/OrderSummary.vue'),
)
export const NewSalesOrderSummary = defineRoute(
  'NewSalesOrderSummary',
  '/NewOrder/Requests',
  () => import('./newOrder/NewSalesOrderRequestSummary.vue'),
)

export const TSOrder = defineRoute(
  'TSOrder',
  '/SalesOrder/Orders',
  () => import('./salesOrder/TSOrderList.vue'),
)
export const TSProductSelect = defineRoute(
  'TSProductSelect',
  '/SalesOrder/ProductSelect/:id',
  () => import('./salesOrder/TSProductSelect.vue'),
)
export const TSProductQtySelect = defineRoute(
  'TSProductQtySelect',
  '/SalesOrder/ProductQtySelect/:id',
  () => import('./salesOrder/ProductQtySelect.vue'),
)
/** `fType` is "new" for the order in hand, whose `requestId` is "NewRequest", and "view" for a stored one. */
export const TSOrderSummary = defineRoute(
  'TSOrderSummary',
  '/SalesOrder/OrderSummary/:fType/:requestId/:customerId',
  () => import('./salesOrder/TSOrderDetail.vue'),
)

export const IBProductSelect = defineRoute(
  'IBProductSelect',
  '/IBSalesOrder/IBProductSelect/:cid',
  () => import('./ibOrder/ProductSelect.vue'),
)
/** `cid` is the customer's code for the `type` "NO", and the request's for "RQ". */
export const IBOrderSummary = defineRoute(
  'IBOrderSummary',
  '/IBSalesOrder/IBOrderSummary/:type/:cid',
  () => import('./ibOrder/IBOrderSummary.vue'),
)
export const NewIBSalesOrderSummary = defineRoute(
  'NewIBSalesOrderSummary',
  '/IBSalesOrder/Requests',
  () => import('./ibOrder/NewIBSalesOrderRequestSummary.vue'),
)
