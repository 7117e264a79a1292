import { defineRoute, type Route } from '@/core/route'

export type ReturnMode = 'add' | 'view' | 'approve'

export interface RequestArguments {
  requestId: string
  customerId: string
}

export interface DetailArguments extends RequestArguments {
  fType: ReturnMode
  /** "MyPending", or the name of the list's block with "_" for its blanks. */
  blockType: string
}

export const SalesReturnSummary = defineRoute(
  'SalesReturnSummary',
  '/SalesReturn/Summary',
  () => import('./lists/ReturnSummary.vue'),
)
export const IptLanding = defineRoute('IptLanding', '/Ipt/Landing', () => import('./lists/IptLanding.vue'))

export const IptCustomerSelection = defineRoute(
  'IptCustomerSelection',
  '/Ipt/CustomerSelection/:data?',
  () => import('./request/IptCustomerSelection.vue'),
)
export const InvoiceSelect = defineRoute(
  'InvoiceSelect',
  '/SalesReturn/InvoiceSelect/:customerId',
  () => import('./request/InvoiceSelect.vue'),
)
export const ReturnRequest = defineRoute(
  'ReturnRequest',
  '/SalesReturn/ReturnRequest',
  () => import('./request/ReturnRequest.vue'),
)
export const InvoiceAwaiting = defineRoute(
  'InvoiceAwaiting',
  '/SalesReturn/InvoiceAwaiting/:requestId/:customerId',
  () => import('./request/InvoiceAwaiting.vue'),
)
export const InvoiceRejected = defineRoute(
  'InvoiceRejected',
  '/SalesReturn/InvoiceRejected/:requestId/:customerId',
  () => import('./request/InvoiceRejected.vue'),
)

export const ReturnDetail = defineRoute(
  'ReturnDetail',
  '/SalesReturn/ReturnDetail/:fType/:blockType/:requestId/:customerId',
  () => import('./detail/ReturnDetail.vue'),
) as Route<DetailArguments>
export const InvoiceBatchDetail = defineRoute(
  'InvoiceBatchDetail',
  '/SalesReturn/InvoiceBatchDetail/:fType/:blockType/:requestId/:customerId',
  () => import('./detail/InvoiceBatchDetail.vue'),
) as Route<DetailArguments>
export const ReturnInfo = defineRoute(
  'ReturnInfo',
  '/SalesReturn/ReturnInfo',
  () => import('./detail/ReturnInfo.vue'),
)
export const ReturnBatchDetail = defineRoute(
  'ReturnBatchDetail',
  '/SalesReturn/ReturnBatchDetail/:accessType',
  () => import('./batch/ReturnBatchDetail.vue'),
) as Route<{ accessType: 'add' | 'view' }>
