import { defineForward, defineRoute } from '@/core/route'

export const LiquidityTrackingSummary = defineRoute(
  'LiquidityTrackingSummary',
  '/LiquidityTrackingSummary',
  () => import('./tracking/LiquidityTrackingSummary.vue'),
)
export const LiquidityTrackingList = defineRoute(
  'LiquidityTrackingList',
  '/LiquidityTrackingList',
  () => import('./tracking/LiquidityTrackingList.vue'),
)
export const LiquidityTrackingDetail = defineRoute(
  'LiquidityTrackingDetail',
  '/LiquidityTrackingDetail/:Location_Code/:View_Type',
  () => import('./tracking/LiquidityTrackingDetail.vue'),
)
export const LiquidityTrackingApproval = defineRoute(
  'LiquidityTrackingApproval',
  '/LiquidityTrackingApproval',
  () => import('./tracking/LiquidityTrackingApproval.vue'),
)
export const LiquidityTrackingApprovalDetailView = defineRoute(
  'LiquidityTrackingApprovalDetailView',
  '/LiquidityTrackingApprovalDetailView',
  () => import('./tracking/LiquidityTrackingApprovalDetailView.vue'),
)
export const LTApprovalDetail = defineForward(
  'LTApprovalDetail',
  '/LTApprovalDetail',
  LiquidityTrackingSummary,
)

export const LiquidityTrackerSummary = defineRoute(
  'LiquidityTrackerSummary',
  '/LiquidityTrackerSummary',
  () => import('./tracker/LiquidityTrackerSummary.vue'),
)
export const LiquidityTracker = defineRoute(
  'LiquidityTracker',
  '/LiquidityTracker/:id/:fType?',
  () => import('./tracker/LiquidityTracker.vue'),
)
export const LiquidityTrackerView = defineRoute(
  'LiquidityTrackerView',
  '/LiquidityTrackerView/:LiquidityTrackerId',
  () => import('./tracker/LiquidityTrackerView.vue'),
)
