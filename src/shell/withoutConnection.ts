// Which start screens are of use without a connection, and to whom.
import { checkInternetConnection } from '@/core/connection'
import { Config } from '@/core/Config'
import type { Route } from '@/core/route'
import { CollectionPlanHome } from '@/features/collection/routes'
import {
  IBEnhanceCreditLimitSummary,
  IBUnblockCustomerSummary,
  UnblockCustomerSummary,
} from '@/features/credit/routes'
import { Dashboard } from '@/features/dashboard/routes'
import {
  FCProductPlanning,
  FCSkuPlanning,
  FCSummaryDesign,
  FcProductPlanningOldStyle,
  ForecastSummary,
  ForecastSummaryNew,
} from '@/features/forecast/routes'
import { LiquidityTrackerSummary, LiquidityTrackingSummary } from '@/features/liquidity/routes'
import { NewSalesOrderSummary } from '@/features/orders/routes'
import { PadDashboard } from '@/features/pad/routes'
import { SalesAopb } from '@/features/reports/routes'
import * as samples from '@/features/samples/routes'
import { SyncList } from '@/features/sync/routes'
import type { Entry } from './entries'
import { LocalSettings, Profile } from './routes'

/** They ask nobody for anything. */
const FOR_EVERY_BROWSER: Route[] = [Dashboard, Profile, LocalSettings]

/** Downloaded plans can be worked on by whoever has them. */
const PLANS = [CollectionPlanHome, ForecastSummary, ForecastSummaryNew, LiquidityTrackingSummary]
const DESIGNS = [FCProductPlanning, FCSkuPlanning, FCSummaryDesign, FcProductPlanningOldStyle, SalesAopb]
const FOR_EVERY_PHONE: Route[] = [SyncList, ...PLANS, ...DESIGNS, ...Object.values(samples)]

/** Their new requests wait on the device. */
const FOR_SELLERS: Route[] = [
  NewSalesOrderSummary,
  PadDashboard,
  UnblockCustomerSummary,
  IBUnblockCustomerSummary,
  IBEnhanceCreditLimitSummary,
]

function worksOffline(route: Route) {
  if (route.name === LiquidityTrackerSummary.name) return Config.isModuleOfflineAllowed('LT')
  const isAmong = (routes: Route[]) => routes.some(({ name }) => name === route.name)
  if (isAmong(FOR_EVERY_BROWSER) || (Config.isApp && isAmong(FOR_EVERY_PHONE))) return true
  return Config.worksFromDevice() && isAmong(FOR_SELLERS)
}

/** True while there is no connection, for what ends in an error without one. It can be pressed all the same. */
export function lacksConnection({ route, worksOffline: isUseful }: Pick<Entry, 'route' | 'worksOffline'>) {
  if (checkInternetConnection.status === 'online') return false
  return isUseful ? !isUseful() : !!route && !worksOffline(route)
}
