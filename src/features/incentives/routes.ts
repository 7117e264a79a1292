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
export const IncentivePerformance = defineRoute(
  'IncentivePerformance',
  '/Incentive/Performance',
  () => import('./monthly/IncentivePerformance.vue'),
)
export const IncentivePerformanceUpdate = defineRoute(
  'IncentivePerformanceUpdate',
  '/Incentive/Calculator',
  () => import('./monthly/IncentivePerformanceUpdate.vue'),
)
export const IncentiveSummary = defineRoute(
  'IncentiveSummary',
  '/Incentive/Summary',
  () => import('./monthly/IncentiveSummary.vue'),
)
export const IncentiveSummaryTeamPerformance = defineRoute(
  'IncentiveSummaryTeamPerformance',
  '/Incentive/TeamPerformance/:EmployeeId/:Role',
  () => import('./monthly/IncentiveSummaryTeamPerformance.vue'),
)
