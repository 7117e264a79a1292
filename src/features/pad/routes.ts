import { defineForward, defineRoute } from '@/core/route'

export const PadDashboard = defineRoute(
  'PadDashboard',
  '/PAD/PadDashboard',
  () => import('./dashboard/PadDashboard.vue'),
)
export const PadCreate = defineForward('PadCreate', '/PAD/PadCreate', PadDashboard)
export const History = defineRoute('History', '/PAD/History', () => import('./history/PadHistory.vue'))
export const Tracking = defineRoute(
  'Tracking',
  '/PAD/Tracking/:Type/:Request_Code',
  () => import('./record/PadTracking.vue'),
)
export const PADHeatMap = defineRoute(
  'PADHeatMap',
  '/PAD/PADHeatMap',
  () => import('./performance/PADHeatMap.vue'),
)
export const PADPerformance = defineRoute(
  'PADPerformance',
  '/PAD/PADPerformance',
  () => import('./performance/PADPerformance.vue'),
)
