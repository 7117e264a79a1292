import { isSupport } from '@/core/roles'
import { defineRoute } from '@/core/route'

export const TestScreen = defineRoute('TestScreen', '/Test', () => import('./TestScreen.vue'), isSupport)
export const Calender = defineRoute(
  'Calender',
  '/Test/Calender',
  () => import('./CalendarSample.vue'),
  isSupport,
)
export const Product_list = defineRoute(
  'Product_list',
  '/Test/Product_list',
  () => import('./ProductListSample.vue'),
  isSupport,
)
export const DashboardSample = defineRoute(
  'DashboardSample',
  '/Test/Dashboard',
  () => import('./DashboardSample.vue'),
  isSupport,
)
export const Collection = defineRoute(
  'Collection',
  '/Collection',
  () => import('./EmptyCollection.vue'),
  isSupport,
)
