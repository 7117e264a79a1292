import { defineRoute } from '@/core/route'

export const DispatchPlanningHeatMap = defineRoute(
  'DispatchPlanningHeatMap',
  '/DispatchPlanning/heatMap',
  () => import('./availability/DispatchPlanningHeatMap.vue'),
)
export const ProductAvailability = defineRoute(
  'ProductAvailability',
  '/DispatchPlanning/ProductAvailability',
  () => import('./availability/ProductAvailability.vue'),
)
export const DispatchPlanning = defineRoute(
  'DispatchPlanning',
  '/DispatchPlanning',
  () => import('./calendar/DispatchPlanning.vue'),
)
export const DispatchPlanningSummary = defineRoute(
  'DispatchPlanningSummary',
  '/DispatchPlanning/Summary',
  () => import('./plan/DispatchPlanningSummary.vue'),
)
export const DispatchTracking = defineRoute(
  'DispatchTracking',
  '/DispatchPlanning/Tracking',
  () => import('./tracking/DispatchTracking.vue'),
)
