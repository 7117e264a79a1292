import {
  mdiCartOutline,
  mdiCashCheck,
  mdiChartBoxOutline,
  mdiChartLine,
  mdiEarth,
  mdiLifebuoy,
  mdiLogout,
  mdiShieldLockOutline,
  mdiSitemapOutline,
  mdiSync,
  mdiTools,
  mdiViewDashboardOutline,
  mdiWarehouse,
} from '@quasar/extras/mdi-v7'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { unsentCount } from '@/core/unsent'
import { CollectionPlanHome } from '@/features/collection/routes'
import { Dashboard } from '@/features/dashboard/routes'
import { ForecastSummaryNew } from '@/features/forecast/routes'
import { LiquidityTrackingSummary } from '@/features/liquidity/routes'
import { TSOrder } from '@/features/orders/routes'
import { SyncList } from '@/features/sync/routes'
import { openDialog } from '@/ui/dialogs/dialogs'
import { type Entry, type MenuGroup, opening } from './entries'
import { logOff } from './logOff'
import {
  accountSummary,
  assignLob,
  checkStock,
  collectionPlanning,
  createUser,
  customerPortfolio,
  dispatchTracking,
  enhanceCreditLimit,
  forecastPlanning,
  gstinVerification,
  ibEnhanceCreditLimit,
  ibNewCustomer,
  ibSalesOrder,
  ibSalesReturn,
  ibUnblockCustomer,
  ipt,
  liquidityReport,
  localSettings,
  newCustomer,
  oldStock,
  productHeatmap,
  productPerformance,
  returnCorrection,
  salesPerformance,
  salesReturn,
  schemePerformance,
  searchNearReach,
  unblockCustomer,
} from './sharedEntries'

const showPrivacyPolicy = async () => openDialog((await import('./PrivacyPolicy.vue')).default, {})

/** The side menu beneath the user's name, top to bottom. */
export const menu: (Entry | MenuGroup)[] = [
  { caption: 'Dashboard', id: 'dashboard_menu', icon: mdiViewDashboardOutline, ...opening(Dashboard) },
  customerPortfolio,
  gstinVerification,
  {
    caption: 'Performance Reports',
    id: 'performancereport_menu',
    icon: mdiChartBoxOutline,
    entries: [
      schemePerformance,
      salesPerformance,
      productHeatmap,
      productPerformance,
      liquidityReport,
      accountSummary,
      dispatchTracking,
    ],
  },
  {
    caption: 'Workflows',
    id: 'workflows_menu',
    icon: mdiSitemapOutline,
    lobs: DOMESTIC_LOBS,
    entries: [
      { caption: 'Sales Order', id: 'tova2_sales_order', icon: mdiCartOutline, ...opening(TSOrder) },
      salesReturn,
      enhanceCreditLimit,
      unblockCustomer,
      newCustomer,
      collectionPlanning,
      forecastPlanning,
      {
        caption: 'Liquidity Tracking',
        id: 'liquidityTracking_menu',
        icon: mdiWarehouse,
        ...opening(LiquidityTrackingSummary),
      },
      ipt,
    ],
  },
  {
    caption: 'IB/EX Workflows',
    id: 'workflowsib_menu',
    icon: mdiEarth,
    lobs: IB_LOBS,
    entries: [
      ibSalesOrder,
      ibSalesReturn,
      ibEnhanceCreditLimit,
      ibUnblockCustomer,
      { caption: 'Collection Planning', icon: mdiCashCheck, ...opening(CollectionPlanHome) },
      { caption: 'Forecast Planning', icon: mdiChartLine, ...opening(ForecastSummaryNew) },
      ibNewCustomer,
    ],
  },
  {
    caption: 'Stock Check',
    id: 'Stock_Check_menu',
    icon: mdiWarehouse,
    entries: [checkStock, oldStock, searchNearReach],
  },
  {
    caption: 'Tools',
    id: 'tools_menu',
    icon: mdiTools,
    entries: [
      {
        caption: 'Sync & Download',
        id: 'sync_menu',
        icon: mdiSync,
        count: unsentCount,
        ...opening(SyncList),
      },
      localSettings,
    ],
  },
  {
    caption: 'Support',
    id: 'support_menu',
    icon: mdiLifebuoy,
    entries: [createUser, assignLob, returnCorrection],
  },
  { caption: 'Privacy Policy', id: 'privacy_policy', icon: mdiShieldLockOutline, open: showPrivacyPolicy },
  { caption: 'Log Off', id: 'logOut', icon: mdiLogout, open: logOff },
]
