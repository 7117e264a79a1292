import { defineRoute, type Route } from '@/core/route'

export const EnhanceCreditLimitSummary = defineRoute(
  'EnhanceCreditLimitSummary',
  '/CreditLimit/Summary',
  () => import('./summary/EnhanceCreditLimitSummary.vue'),
)
export const EnhanceCreditLimitRequest = defineRoute(
  'EnhanceCreditLimitRequest',
  '/CreditLimit/Request/:fType/:id',
  () => import('./limit/EnhanceCreditLimitRequest.vue'),
)
export const EnhanceCreditLimitReject = defineRoute(
  'EnhanceCreditLimitReject',
  '/CreditLimit/Reject/:fType',
  () => import('./summary/EnhanceCreditLimitReject.vue'),
)
export const UnblockCustomerSummary = defineRoute(
  'UnblockCustomerSummary',
  '/Unblock/Summary',
  () => import('./summary/UnblockCustomerSummary.vue'),
)
// `id` stands first, so that it is still the `id` after a reload when it came alone.
export const UnblockCustomer = defineRoute(
  'UnblockCustomer',
  '/Unblock/Request/:id?/:fType?',
  () => import('./unblock/UnblockCustomer.vue'),
)

export const IBEnhanceCreditLimitSummary = defineRoute(
  'IBEnhanceCreditLimitSummary',
  '/IBCreditLimit/Summary',
  () => import('./summary/IBEnhanceCreditLimitSummary.vue'),
)
export const IBEnhanceCreditLimitRequest = defineRoute(
  'IBEnhanceCreditLimitRequest',
  '/IBCreditLimit/Request/:fType/:id',
  () => import('./limit/IBEnhanceCreditLimitRequest.vue'),
)
export const IBEnhanceCreditLimitReject = defineRoute(
  'IBEnhanceCreditLimitReject',
  '/IBCreditLimit/Reject/:fType',
  () => import('./summary/IBEnhanceCreditLimitReject.vue'),
)
export const IBUnblockCustomerSummary = defineRoute(
  'IBUnblockCustomerSummary',
  '/IBUnblock/Summary',
  () => import('./summary/IBUnblockCustomerSummary.vue'),
)
export const IBUnblockCustomer = defineRoute(
  'IBUnblockCustomer',
  '/IBUnblock/Request/:id?/:fType?',
  () => import('./unblock/IBUnblockCustomer.vue'),
)

/** With "view" `id` is a request's code; with "add" a customer's. */
export type FormRoute = Route<{ fType: string; id: string }>
