import { defineRoute, type Route } from '@/core/route'
import type { NextPageKey, OverduePageKey } from './nextPages'

export const Customers = defineRoute(
  'Customers',
  '/Customers/:data',
  () => import('./picker/CustomerList.vue'),
) as Route<{ data: NextPageKey }>
export const OverDueCustomerList = defineRoute(
  'OverDueCustomerList',
  '/OverDueCustomerList/:data',
  () => import('./picker/OverDueCustomerList.vue'),
) as Route<{ data: OverduePageKey }>
export const Portfolio = defineRoute(
  'Portfolio',
  '/Portfolio/:id',
  () => import('./portfolio/CustomerPortfolio.vue'),
)
export const Verified_UnVerified = defineRoute(
  'Verified_UnVerified',
  '/Verified_UnVerified/:data?',
  () => import('./gstin/GstinVerification.vue'),
)

export const NewCustomerApproverSummary = defineRoute(
  'NewCustomerApproverSummary',
  '/NewCustomer/Summary',
  () => import('./onboarding/domestic/NewCustomerApproverSummary.vue'),
)
export const CustomerDuplicationCheck = defineRoute(
  'CustomerDuplicationCheck',
  '/NewCustomer/DuplicationCheck',
  () => import('./onboarding/domestic/CustomerDuplicationCheck.vue'),
)
export const NewCustomerRequestForm = defineRoute(
  'NewCustomerRequestForm',
  '/NewCustomer/RequestForm/:fType',
  () => import('./onboarding/domestic/NewCustomerRequestForm.vue'),
)
export const NewCustomerRequestDetail = defineRoute(
  'NewCustomerRequestDetail',
  '/NewCustomer/RequestDetail/:requestId',
  () => import('./onboarding/domestic/NewCustomerRequestDetail.vue'),
)

export const IBNewCustomerApproverSummary = defineRoute(
  'IBNewCustomerApproverSummary',
  '/IBNewCustomer/Summary',
  () => import('./onboarding/ibex/IBNewCustomerApproverSummary.vue'),
)
export const IBCustomerDuplicationCheck = defineRoute(
  'IBCustomerDuplicationCheck',
  '/IBNewCustomer/DuplicationCheck',
  () => import('./onboarding/ibex/IBCustomerDuplicationCheck.vue'),
)
export const IBNewCustomerRequestForm = defineRoute(
  'IBNewCustomerRequestForm',
  '/IBNewCustomer/RequestForm/:fType',
  () => import('./onboarding/ibex/IBNewCustomerRequestForm.vue'),
)
export const IBNewCustomerRequestDetail = defineRoute(
  'IBNewCustomerRequestDetail',
  '/IBNewCustomer/RequestDetail/:requestId',
  () => import('./onboarding/ibex/IBNewCustomerRequestDetail.vue'),
)
