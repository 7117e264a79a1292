import { annualIncentive } from './features/incentives/annual/annual'
import { collection } from './features/collection/collection'
import { creditLimits } from './features/credit/limits'
import { unblocks } from './features/credit/unblocks'
import { collectionApproval } from './features/collection/approval'
import { collectionPlanning } from './features/collection/planning'
import { customers } from './features/customers/customers'
import { dashboard } from './features/dashboard/dashboard'
import { availability } from './features/dispatch/availability'
import { newCustomers } from './features/customers/newCustomers'
import { offline } from './features/sync/offline'
import { domesticOrders } from './features/orders/newOrder/newOrder'
import { salesOrders } from './features/orders/salesOrder/salesOrder'
import { ibOrders } from './features/orders/ibOrder/ibOrder'
import { filters } from './features/filters/filters'
import { marketing } from './features/marketing/marketing'
import { brands } from './features/market/brands'
import { complaints } from './features/market/complaints'
import { retailers } from './features/market/retailers'
import { stockCheck } from './features/market/stock'
import { reports } from './features/reports/reports'
import { adhocEntry } from './features/forecast/adhocEntry'
import { forecastApproval } from './features/forecast/approval'
import { firstForecast } from './features/forecast/first/firstForecast'
import { forecastTasks } from './features/forecast/tasks'
import { forecastPlanning } from './features/forecast/planning'
import { salesReturns } from './features/returns/returns'
import { returnCorrections } from './features/support/corrections'
import { dispatchPlanning } from './features/dispatch/planning'
import { dispatchTracking } from './features/dispatch/tracking'
import { discounts } from './features/drilldown/discounts'
import { heatMaps } from './features/heatmaps/heatMaps'
import { monthlyIncentives } from './features/incentives/monthly'
import { liquidityReport } from './features/liquidity/report'
import { liquidityTracker } from './features/liquidity/tracker'
import { liquidityTracking } from './features/liquidity/tracking'
import { support } from './features/support/support'
import { fieldWork } from './features/marketing/field/fieldWork'
import { pad } from './features/pad/pad'
import { padPerformance } from './features/pad/performance'

/** Every path for signed-in users. */
export const handlers = {
  ...annualIncentive,
  ...collection,
  ...collectionPlanning,
  ...collectionApproval,
  ...creditLimits,
  ...unblocks,
  ...customers,
  ...dashboard,
  ...newCustomers,
  ...offline,
  ...domesticOrders,
  ...ibOrders,
  ...salesOrders,
  ...fieldWork,
  ...filters,
  ...marketing,
  ...brands,
  ...retailers,
  ...stockCheck,
  ...complaints,
  ...reports,
  ...pad,
  ...heatMaps,
  ...availability,
  ...monthlyIncentives,
  ...padPerformance,
  ...liquidityReport,
  ...discounts,
  ...dispatchPlanning,
  ...dispatchTracking,
  ...forecastTasks,
  ...forecastPlanning,
  ...adhocEntry,
  ...forecastApproval,
  ...firstForecast,
  ...salesReturns,
  ...returnCorrections,
  ...liquidityTracking,
  ...liquidityTracker,
  ...support,
}
