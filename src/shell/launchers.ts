import {
  mdiAccountCircleOutline,
  mdiAccountCowboyHatOutline,
  mdiAccountVoice,
  mdiBarley,
  mdiBugOutline,
  mdiBullhornOutline,
  mdiBullseyeArrow,
  mdiCalendarBlankOutline,
  mdiCalendarClockOutline,
  mdiCalendarPlus,
  mdiCardOutline,
  mdiCartPlus,
  mdiCashCheck,
  mdiCashClock,
  mdiChartBar,
  mdiChartLine,
  mdiChartTimelineVariant,
  mdiClipboardListOutline,
  mdiClipboardTextOutline,
  mdiDrawPen,
  mdiEarthPlus,
  mdiFileOutline,
  mdiFormatListBulleted,
  mdiGauge,
  mdiGrid,
  mdiHomeGroup,
  mdiMapMarkerCheckOutline,
  mdiMapOutline,
  mdiMessageAlertOutline,
  mdiSaleOutline,
  mdiSprinklerVariant,
  mdiStairsUp,
  mdiStoreOutline,
  mdiSync,
  mdiTagMultipleOutline,
  mdiTent,
  mdiTruckOutline,
  mdiViewDashboardOutline,
  mdiWarehouse,
} from '@quasar/extras/mdi-v7'
import { Config } from '@/core/Config'
import { navTo } from '@/core/navigation'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { unsentCount } from '@/core/unsent'
import { userData } from '@/core/user'
import { CollectionSummary } from '@/features/collection/routes'
import { Customers, OverDueCustomerList } from '@/features/customers/routes'
import {
  AdhocFcSummary,
  FCProductPlanning,
  FcProductPlanningOldStyle,
  FCSkuPlanning,
  FCSummaryDesign,
  ForecastSummary,
} from '@/features/forecast/routes'
import { ForecastReport, OrderTracking, SalesAopb } from '@/features/reports/routes'
import { ProvisionalDiscount } from '@/features/drilldown/routes'
import { LiquidityPerformanceHeatMap } from '@/features/heatmaps/routes'
import { CompetitorProductSummary, NotifyConcernSummary, RetailerSummary } from '@/features/market/routes'
import { AnnualIncentive, IncentivePerformance, IncentiveSummary } from '@/features/incentives/routes'
import * as marketing from '@/features/marketing/routes'
import { LiquidityTrackerSummary, LiquidityTrackingSummary } from '@/features/liquidity/routes'
import { PadDashboard, PADHeatMap } from '@/features/pad/routes'
import * as samples from '@/features/samples/routes'
import { SyncList } from '@/features/sync/routes'
import { NewSalesOrderSummary, TSOrder } from '@/features/orders/routes'
import { opening, type Group } from './entries'
import { Profile } from './routes'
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

async function goIncentiveDashboard() {
  if (!Config.isInternetAvailable()) return
  await navTo(['TI', 'RSM'].includes(userData.value.Role) ? IncentivePerformance : IncentiveSummary)
}

/** "All Functions", by subject in the order of a seller's day: the side menu's, and those that it leaves out. */
export const launchers: Group[] = [
  {
    caption: 'Customers',
    entries: [
      customerPortfolio,
      {
        caption: 'Overdue by Customer',
        id: 'customerportfolio_menu',
        icon: mdiCashClock,
        ...opening(OverDueCustomerList, { data: 'Portfolio' }),
      },
      newCustomer,
      ibNewCustomer,
      unblockCustomer,
      ibUnblockCustomer,
      enhanceCreditLimit,
      ibEnhanceCreditLimit,
      gstinVerification,
      {
        caption: 'Liquidity Tracker',
        hint: "Note one customer's stock during a visit",
        icon: mdiWarehouse,
        ...opening(LiquidityTrackerSummary),
      },
    ],
  },
  {
    caption: 'Orders',
    entries: [
      {
        caption: 'Place New Order',
        hint: 'A quick order: products and quantities',
        icon: mdiCartPlus,
        lobs: DOMESTIC_LOBS,
        worksOffline: Config.worksFromDevice,
        ...opening(Customers, { data: 'NewOrder' }),
      },
      {
        caption: 'Order Requests',
        hint: 'The quick orders and their approval',
        icon: mdiClipboardListOutline,
        lobs: DOMESTIC_LOBS,
        ...opening(NewSalesOrderSummary),
      },
      {
        caption: 'Sales Order',
        hint: 'An order with packs, discounts and GST',
        id: 'tova2_sales_order',
        icon: mdiSaleOutline,
        lobs: DOMESTIC_LOBS,
        ...opening(TSOrder),
      },
      {
        caption: 'New IB/EX Order',
        icon: mdiEarthPlus,
        lobs: IB_LOBS,
        ...opening(Customers, { data: 'IBSalesOrder' }),
      },
      ibSalesOrder,
      salesReturn,
      ibSalesReturn,
      ipt,
    ],
  },
  {
    caption: 'PAD',
    entries: [
      { caption: 'PAD Tracking', icon: mdiBullseyeArrow, ...opening(PadDashboard) },
      { caption: 'PAD Heatmap', icon: mdiGrid, ...opening(PADHeatMap) },
    ],
  },
  {
    caption: 'Marketing',
    lobs: DOMESTIC_LOBS,
    entries: [
      {
        caption: 'Marketing Dashboard',
        icon: mdiViewDashboardOutline,
        ...opening(marketing.MarketingDashboard),
      },
      { caption: 'Farmers', icon: mdiAccountCowboyHatOutline, ...opening(marketing.NewFarmerSummary) },
      { caption: 'Villages', icon: mdiHomeGroup, ...opening(marketing.VillageSummary) },
      { caption: 'Territories', icon: mdiMapOutline, ...opening(marketing.TerritorySummary) },
      { caption: 'Meetings', icon: mdiAccountVoice, ...opening(marketing.MeetingSummary) },
      { caption: 'Demonstrations', icon: mdiSprinklerVariant, ...opening(marketing.DemoTrackerSummary) },
      { caption: 'Event Reports', icon: mdiTent, ...opening(marketing.EventReportSummary) },
      { caption: 'Pest Reports', icon: mdiBugOutline, ...opening(marketing.PestAttackSummary) },
      {
        caption: 'Agri Extension Plans',
        icon: mdiClipboardTextOutline,
        ...opening(marketing.AgriExtensionSummary),
      },
      { caption: 'Activity Tracker', icon: mdiMapMarkerCheckOutline, ...opening(marketing.ActivitySummary) },
      {
        caption: 'Scheduled Activities',
        icon: mdiCalendarClockOutline,
        ...opening(marketing.ActivitySchedulerSummary),
      },
      { caption: 'Campaigns', icon: mdiBullhornOutline, ...opening(marketing.CampaignSummary) },
      { caption: 'New Crop', icon: mdiBarley, ...opening(marketing.NewCropDetails) },
    ],
  },
  {
    caption: 'Market Intelligence',
    lobs: DOMESTIC_LOBS,
    entries: [
      { caption: 'Competitor Brands', icon: mdiTagMultipleOutline, ...opening(CompetitorProductSummary) },
      { caption: 'Retailers', icon: mdiStoreOutline, ...opening(RetailerSummary) },
      { caption: 'Complaints', icon: mdiMessageAlertOutline, ...opening(NotifyConcernSummary) },
    ],
  },
  {
    caption: 'Planning',
    entries: [
      collectionPlanning,
      forecastPlanning,
      {
        caption: 'Adhoc FC Planning',
        hint: 'Extra goods beyond the forecast',
        icon: mdiCalendarPlus,
        ...opening(AdhocFcSummary),
      },
      {
        caption: 'Liquidity Tracking',
        hint: "The month's stock count of all customers",
        id: 'liquidityTracking_menu',
        icon: mdiWarehouse,
        lobs: DOMESTIC_LOBS,
        ...opening(LiquidityTrackingSummary),
      },
    ],
  },
  {
    caption: 'Stock Check',
    entries: [checkStock, oldStock, searchNearReach],
  },
  {
    caption: 'Reports',
    entries: [
      salesPerformance,
      productPerformance,
      productHeatmap,
      schemePerformance,
      liquidityReport,
      accountSummary,
      dispatchTracking,
      { caption: 'Order Tracking', icon: mdiTruckOutline, ...opening(OrderTracking) },
      { caption: 'Forecast Report', icon: mdiChartTimelineVariant, ...opening(ForecastReport) },
      { caption: 'Liquidation Heatmap', icon: mdiGrid, ...opening(LiquidityPerformanceHeatMap) },
      { caption: 'Discount Tracker', icon: mdiSaleOutline, ...opening(ProvisionalDiscount) },
    ],
  },
  {
    caption: 'Incentives',
    lobs: DOMESTIC_LOBS,
    entries: [
      {
        caption: 'Monthly Incentive',
        icon: mdiGauge,
        worksOffline: () => false,
        open: goIncentiveDashboard,
      },
      { caption: 'Annual Incentive', icon: mdiStairsUp, ...opening(AnnualIncentive) },
    ],
  },
  {
    caption: 'My Device',
    entries: [
      { caption: 'Sync & Download', icon: mdiSync, count: unsentCount, ...opening(SyncList) },
      localSettings,
      { caption: 'My Profile', icon: mdiAccountCircleOutline, ...opening(Profile) },
    ],
  },
  { caption: 'Support', entries: [createUser, assignLob, returnCorrection] },
  {
    caption: 'Earlier Versions',
    entries: [
      {
        caption: 'Collection Summary',
        hint: 'The first version of Collection Planning',
        icon: mdiCashCheck,
        lobs: DOMESTIC_LOBS,
        ...opening(CollectionSummary),
      },
      {
        caption: 'Forecast Summary',
        hint: 'The first version of Forecast Planning',
        icon: mdiChartLine,
        lobs: DOMESTIC_LOBS,
        ...opening(ForecastSummary),
      },
    ],
  },
  {
    caption: 'Samples',
    entries: [
      { caption: 'Sales against AOPB', icon: mdiChartBar, ...opening(SalesAopb) },
      { caption: 'Product Planning Design', icon: mdiDrawPen, ...opening(FCProductPlanning) },
      { caption: 'SKU Planning Design', icon: mdiDrawPen, ...opening(FCSkuPlanning) },
      { caption: 'Planning Summary Design', icon: mdiDrawPen, ...opening(FCSummaryDesign) },
      { caption: 'Old-Style Planning Design', icon: mdiDrawPen, ...opening(FcProductPlanningOldStyle) },
      { caption: 'Dashboard Mock-up', icon: mdiViewDashboardOutline, ...opening(samples.DashboardSample) },
      { caption: 'Calendar', icon: mdiCalendarBlankOutline, ...opening(samples.Calender) },
      { caption: 'Product List', icon: mdiFormatListBulleted, ...opening(samples.Product_list) },
      { caption: 'Blank Screen', icon: mdiCardOutline, ...opening(samples.TestScreen) },
      { caption: 'Empty Collection Page', icon: mdiFileOutline, ...opening(samples.Collection) },
    ],
  },
]
