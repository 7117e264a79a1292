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
