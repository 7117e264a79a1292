import { defineRoute } from '@/core/route'

export const CheckStockStatus = defineRoute(
  'CheckStockStatus',
  '/StockCheck/Status',
  () => import('./stock/CheckStockStatus.vue'),
)
export const OldStock = defineRoute('OldStock', '/StockCheck/OldStock', () => import('./stock/OldStock.vue'))
export const SearchNearReach = defineRoute(
  'SearchNearReach',
  '/StockCheck/SearchNearReach',
  () => import('./stock/SearchNearReach.vue'),
)
