// The entries that stand alike in the side menu and on the home screen.
import {
  mdiAccountLockOpenOutline,
  mdiAccountPlusOutline,
  mdiAccountTagOutline,
  mdiBookAccountOutline,
  mdiCartOutline,
  mdiCashCheck,
  mdiChartBar,
  mdiChartLine,
  mdiClipboardListOutline,
  mdiCogOutline,
  mdiCreditCardPlusOutline,
  mdiFileCertificateOutline,
  mdiGrid,
  mdiKeyboardReturn,
  mdiMapMarkerRadiusOutline,
  mdiPackageVariantClosed,
  mdiSaleOutline,
  mdiStorefrontOutline,
  mdiSwapHorizontal,
  mdiTimerSand,
  mdiTruckOutline,
  mdiWarehouse,
  mdiWrenchOutline,
} from '@quasar/extras/mdi-v7'
import { CollectionPlanHome } from '@/features/collection/routes'
import {
  EnhanceCreditLimitSummary,
  IBEnhanceCreditLimitSummary,
  IBUnblockCustomerSummary,
  UnblockCustomerSummary,
} from '@/features/credit/routes'
import {
  Customers,
  IBNewCustomerApproverSummary,
  NewCustomerApproverSummary,
  Verified_UnVerified,
} from '@/features/customers/routes'
import { LiquidityTrackingReport } from '@/features/drilldown/routes'
import { DispatchPlanning } from '@/features/dispatch/routes'
import { ForecastSummaryNew } from '@/features/forecast/routes'
import { CheckStockStatus, OldStock, SearchNearReach } from '@/features/market/routes'
import { NewIBSalesOrderSummary } from '@/features/orders/routes'
import {
  AccountSummary,
  ProductPerformance,
  SalesPerformance,
  SchemeSelection,
} from '@/features/reports/routes'
import { IptLanding, SalesReturnSummary } from '@/features/returns/routes'
import { AssignLob, CreateUser, SalesReturnCorrection } from '@/features/support/routes'
import { ProductPerformanceHeatMap } from '@/features/heatmaps/routes'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { opening, type Entry } from './entries'
import { LocalSettings } from './routes'

export const customerPortfolio: Entry = {
  caption: 'Customer Portfolio',
  id: 'customerportfolio_menu',
  icon: mdiStorefrontOutline,
  ...opening(Customers, { data: 'Portfolio' }),
}

export const gstinVerification: Entry = {
  caption: 'GSTIN Verification',
  id: 'GstINVerficationID',
  icon: mdiFileCertificateOutline,
  ...opening(Verified_UnVerified),
}

export const collectionPlanning: Entry = {
  caption: 'Collection Planning',
  id: 'collection_menu',
  icon: mdiCashCheck,
  ...opening(CollectionPlanHome),
}

export const forecastPlanning: Entry = {
  caption: 'Forecast Planning',
  id: 'forecast_menu',
  icon: mdiChartLine,
  ...opening(ForecastSummaryNew),
}

export const schemePerformance: Entry = {
  caption: 'Scheme Performance',
  id: 'scheme_performance_menu',
  icon: mdiSaleOutline,
  ...opening(SchemeSelection),
}

export const salesPerformance: Entry = {
  caption: 'Sales Performance',
  icon: mdiChartBar,
  ...opening(SalesPerformance),
}

export const productHeatmap: Entry = {
  caption: 'Product Performance Heatmap',
  id: 'ProductPerformanceHeatMap_menu',
  icon: mdiGrid,
  ...opening(ProductPerformanceHeatMap),
}

export const productPerformance: Entry = {
  caption: 'Product Performance',
  icon: mdiPackageVariantClosed,
  ...opening(ProductPerformance),
}

export const liquidityReport: Entry = {
  caption: 'Liquidity Report',
  id: 'liquidityReport_menu',
  icon: mdiWarehouse,
  ...opening(LiquidityTrackingReport),
}

export const accountSummary: Entry = {
  caption: 'Account Summary',
  icon: mdiBookAccountOutline,
  ...opening(AccountSummary),
}

export const dispatchTracking: Entry = {
  caption: 'Dispatch Tracking',
  id: 'dispatch_menu',
  icon: mdiTruckOutline,
  ...opening(DispatchPlanning),
}

export const salesReturn: Entry = {
  lobs: DOMESTIC_LOBS,
  caption: 'Sales Return',
  id: 'tova2_sales_return',
  icon: mdiKeyboardReturn,
  ...opening(SalesReturnSummary),
}

export const enhanceCreditLimit: Entry = {
  lobs: DOMESTIC_LOBS,
  caption: 'Enhance Credit Limit',
  id: 'ECL_menu',
  icon: mdiCreditCardPlusOutline,
  ...opening(EnhanceCreditLimitSummary),
}

export const unblockCustomer: Entry = {
  lobs: DOMESTIC_LOBS,
  caption: 'Unblock Customer',
  id: 'UBL_menu',
  icon: mdiAccountLockOpenOutline,
  ...opening(UnblockCustomerSummary),
}

export const newCustomer: Entry = {
  lobs: DOMESTIC_LOBS,
  caption: 'New Customer',
  id: 'newcustomer_menu',
  icon: mdiAccountPlusOutline,
  ...opening(NewCustomerApproverSummary),
}

export const ipt: Entry = {
  lobs: DOMESTIC_LOBS,
  caption: 'IPT',
  id: 'ipt_menu',
  icon: mdiSwapHorizontal,
  ...opening(IptLanding),
}

export const ibSalesOrder: Entry = {
  line: 'IB/EX',
  lobs: IB_LOBS,
  caption: 'Sales Order IB / EX',
  icon: mdiCartOutline,
  ...opening(NewIBSalesOrderSummary),
}

export const ibSalesReturn: Entry = {
  line: 'IB/EX',
  lobs: IB_LOBS,
  caption: 'Sales Return',
  id: 'tova2_sales_return_ib_ex',
  icon: mdiKeyboardReturn,
  ...opening(SalesReturnSummary),
}

export const ibEnhanceCreditLimit: Entry = {
  line: 'IB/EX',
  lobs: IB_LOBS,
  caption: 'Enhance Credit Limit',
  icon: mdiCreditCardPlusOutline,
  ...opening(IBEnhanceCreditLimitSummary),
}

export const ibUnblockCustomer: Entry = {
  line: 'IB/EX',
  lobs: IB_LOBS,
  caption: 'Unblock Customer',
  icon: mdiAccountLockOpenOutline,
  ...opening(IBUnblockCustomerSummary),
}

export const ibNewCustomer: Entry = {
  line: 'IB/EX',
  lobs: IB_LOBS,
  caption: 'New Customer',
  id: 'newcustomer_menu_ib',
  icon: mdiAccountPlusOutline,
  ...opening(IBNewCustomerApproverSummary),
}

export const checkStock: Entry = {
  caption: 'Check Stock Status',
  icon: mdiClipboardListOutline,
  ...opening(CheckStockStatus),
}

export const oldStock: Entry = { caption: 'Old Stock Status', icon: mdiTimerSand, ...opening(OldStock) }

export const searchNearReach: Entry = {
  caption: 'Search Near Reach',
  icon: mdiMapMarkerRadiusOutline,
  ...opening(SearchNearReach),
}

export const localSettings: Entry = {
  caption: 'Local Settings',
  id: 'local_settings',
  icon: mdiCogOutline,
  ...opening(LocalSettings),
}

export const createUser: Entry = {
  caption: 'Create User',
  id: 'create_user',
  icon: mdiAccountPlusOutline,
  ...opening(CreateUser),
}

export const assignLob: Entry = {
  caption: 'Assign LOB',
  id: 'assign_lob',
  icon: mdiAccountTagOutline,
  ...opening(AssignLob),
}

export const returnCorrection: Entry = {
  caption: 'Sales Return Correction',
  id: 'sales_return_correction',
  icon: mdiWrenchOutline,
  ...opening(SalesReturnCorrection),
}
