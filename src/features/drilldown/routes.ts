import { defineRoute } from '@/core/route'

export const LiquidityTrackingReport = defineRoute(
  'LiquidityTrackingReport',
  '/LiquidityTrackingReport',
  () => import('./liquidity/LiquidityTrackingReport.vue'),
)
export const ProvisionalDiscount = defineRoute(
  'ProvisionalDiscount',
  '/ProvisionalDiscount',
  () => import('./discount/ProvisionalDiscount.vue'),
)
