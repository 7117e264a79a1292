import { defineRoute } from '@/core/route'

export const AnnualIncentive = defineRoute(
  'AnnualIncentive',
  '/AnnualIncentive',
  () => import('./annual/AnnualIncentive.vue'),
)
export const IncentiveHistory = defineRoute(
  'IncentiveHistory',
  '/IncentiveHistory',
  () => import('./annual/IncentiveHistory.vue'),
)
