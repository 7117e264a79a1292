import { defineRoute, type Route } from '@/core/route'
import type { NextPageKey } from './nextPages'

type Picker = Route<{ data: NextPageKey }>

export const Customers = defineRoute(
  'Customers',
  '/Customers/:data',
  () => import('./picker/CustomerList.vue'),
) as Picker
export const OverDueCustomerList = defineRoute(
  'OverDueCustomerList',
  '/OverDueCustomerList/:data',
  () => import('./picker/OverDueCustomerList.vue'),
) as Picker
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
