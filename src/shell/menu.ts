import {
  mdiAccountLockOpenOutline,
  mdiAccountPlusOutline,
  mdiAccountTagOutline,
  mdiBookAccountOutline,
  mdiCartOutline,
  mdiCashCheck,
  mdiChartBar,
  mdiChartBoxOutline,
  mdiChartLine,
  mdiClipboardListOutline,
  mdiCogOutline,
  mdiCreditCardPlusOutline,
  mdiEarth,
  mdiKeyboardReturn,
  mdiGrid,
  mdiLifebuoy,
  mdiLogout,
  mdiMapMarkerRadiusOutline,
  mdiPackageVariantClosed,
  mdiSaleOutline,
  mdiShieldLockOutline,
  mdiSitemapOutline,
  mdiSwapHorizontal,
  mdiSync,
  mdiTimerSand,
  mdiTools,
  mdiTruckOutline,
  mdiViewDashboardOutline,
  mdiWrenchOutline,
  mdiWarehouse,
} from '@quasar/extras/mdi-v7'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { unsentCount } from '@/core/unsent'
import { CollectionPlanHome } from '@/features/collection/routes'
import {
  EnhanceCreditLimitSummary,
  IBEnhanceCreditLimitSummary,
  IBUnblockCustomerSummary,
  UnblockCustomerSummary,
} from '@/features/credit/routes'
import { IBNewCustomerApproverSummary, NewCustomerApproverSummary } from '@/features/customers/routes'
import { LiquidityTrackingReport } from '@/features/drilldown/routes'
import { Dashboard } from '@/features/dashboard/routes'
import { DispatchPlanning } from '@/features/dispatch/routes'
import { ForecastSummaryNew } from '@/features/forecast/routes'
import { LiquidityTrackingSummary } from '@/features/liquidity/routes'
import { CheckStockStatus, OldStock, SearchNearReach } from '@/features/market/routes'
import { NewIBSalesOrderSummary, TSOrder } from '@/features/orders/routes'
import {
  AccountSummary,
  ProductPerformance,
  SalesPerformance,
  SchemeSelection,
} from '@/features/reports/routes'
import { IptLanding, SalesReturnSummary } from '@/features/returns/routes'
import { AssignLob, CreateUser, SalesReturnCorrection } from '@/features/support/routes'
import { ProductPerformanceHeatMap } from '@/features/heatmaps/routes'
import { SyncList } from '@/features/sync/routes'
import { openDialog } from '@/ui/dialogs/dialogs'
import { opening, type Entry, type MenuGroup } from './entries'
import { logOff } from './logOff'
import { LocalSettings } from './routes'
import { collectionPlanning, customerPortfolio, forecastPlanning, gstinVerification } from './sharedEntries'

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
      {
        caption: 'Scheme Performance',
        id: 'scheme_performance_menu',
        icon: mdiSaleOutline,
        ...opening(SchemeSelection),
      },
      { caption: 'Sales Performance', icon: mdiChartBar, ...opening(SalesPerformance) },
      {
        caption: 'Product Performance Heatmap',
        id: 'ProductPerformanceHeatMap_menu',
        icon: mdiGrid,
        ...opening(ProductPerformanceHeatMap),
      },
      { caption: 'Product Performance', icon: mdiPackageVariantClosed, ...opening(ProductPerformance) },
      {
        caption: 'Liquidity Report',
        id: 'liquidityReport_menu',
        icon: mdiWarehouse,
        ...opening(LiquidityTrackingReport),
      },
      { caption: 'Account Summary', icon: mdiBookAccountOutline, ...opening(AccountSummary) },
      {
        caption: 'Dispatch Tracking',
        id: 'dispatch_menu',
        icon: mdiTruckOutline,
        ...opening(DispatchPlanning),
      },
    ],
  },
  {
    caption: 'Workflows',
    id: 'workflows_menu',
    icon: mdiSitemapOutline,
    lobs: DOMESTIC_LOBS,
    entries: [
      { caption: 'Sales Order', id: 'tova2_sales_order', icon: mdiCartOutline, ...opening(TSOrder) },
      {
        caption: 'Sales Return',
        id: 'tova2_sales_return',
        icon: mdiKeyboardReturn,
        ...opening(SalesReturnSummary),
      },
      {
        caption: 'Enhance Credit Limit',
        id: 'ECL_menu',
        icon: mdiCreditCardPlusOutline,
        ...opening(EnhanceCreditLimitSummary),
      },
      {
        caption: 'Unblock Customer',
        id: 'UBL_menu',
        icon: mdiAccountLockOpenOutline,
        ...opening(UnblockCustomerSummary),
      },
      {
        caption: 'New Customer',
        id: 'newcustomer_menu',
        icon: mdiAccountPlusOutline,
        ...opening(NewCustomerApproverSummary),
      },
      collectionPlanning,
      forecastPlanning,
      {
        caption: 'Liquidity Tracking',
        id: 'liquidityTracking_menu',
        icon: mdiWarehouse,
        ...opening(LiquidityTrackingSummary),
      },
      { caption: 'IPT', id: 'ipt_menu', icon: mdiSwapHorizontal, ...opening(IptLanding) },
    ],
  },
  {
    caption: 'IB/EX Workflows',
    id: 'workflowsib_menu',
    icon: mdiEarth,
    lobs: IB_LOBS,
    entries: [
      { caption: 'Sales Order IB / EX', icon: mdiCartOutline, ...opening(NewIBSalesOrderSummary) },
      {
        caption: 'Sales Return',
        id: 'tova2_sales_return_ib_ex',
        icon: mdiKeyboardReturn,
        ...opening(SalesReturnSummary),
      },
      {
        caption: 'Enhance Credit Limit',
        icon: mdiCreditCardPlusOutline,
        ...opening(IBEnhanceCreditLimitSummary),
      },
      { caption: 'Unblock Customer', icon: mdiAccountLockOpenOutline, ...opening(IBUnblockCustomerSummary) },
      { caption: 'Collection Planning', icon: mdiCashCheck, ...opening(CollectionPlanHome) },
      { caption: 'Forecast Planning', icon: mdiChartLine, ...opening(ForecastSummaryNew) },
      {
        caption: 'New Customer',
        id: 'newcustomer_menu_ib',
        icon: mdiAccountPlusOutline,
        ...opening(IBNewCustomerApproverSummary),
      },
    ],
  },
  {
    caption: 'Stock Check',
    id: 'Stock_Check_menu',
    icon: mdiWarehouse,
    entries: [
      { caption: 'Check Stock Status', icon: mdiClipboardListOutline, ...opening(CheckStockStatus) },
      { caption: 'Old Stock Status', icon: mdiTimerSand, ...opening(OldStock) },
      { caption: 'Search Near Reach', icon: mdiMapMarkerRadiusOutline, ...opening(SearchNearReach) },
    ],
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
      { caption: 'Local Settings', id: 'local_settings', icon: mdiCogOutline, ...opening(LocalSettings) },
    ],
  },
  {
    caption: 'Support',
    id: 'support_menu',
    icon: mdiLifebuoy,
    entries: [
      { caption: 'Create User', id: 'create_user', icon: mdiAccountPlusOutline, ...opening(CreateUser) },
      { caption: 'Assign LOB', id: 'assign_lob', icon: mdiAccountTagOutline, ...opening(AssignLob) },
      {
        caption: 'Sales Return Correction',
        id: 'sales_return_correction',
        icon: mdiWrenchOutline,
        ...opening(SalesReturnCorrection),
      },
    ],
  },
  { caption: 'Privacy Policy', id: 'privacy_policy', icon: mdiShieldLockOutline, open: showPrivacyPolicy },
  { caption: 'Log Off', id: 'logOut', icon: mdiLogout, open: logOff },
]
