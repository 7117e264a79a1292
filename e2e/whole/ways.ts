// How every screen is come to, and every kind of request decided: an address, and what is pressed from there on.
import type { Page } from '@playwright/test'
import { TodayDate } from '@/core/dates'
import type { TestService } from '../../service/testing/testService'
import { pressNamed, pressRow, pressTick } from '../steps/anyScreen'
import { enter, searchFor } from '../steps/newCustomerSteps'

export type Step = (page: Page) => Promise<unknown>
export type Way = [place: string, ...steps: Step[]]
type Ways = Record<string, Way>

const press = (name: string) => (page: Page) => pressNamed(page, name)
const row = (page: Page) => pressRow(page)
const rowAt = (place: number) => (page: Page) => pressRow(page, place)
const tick = (page: Page) => pressTick(page)
const secondTick = (page: Page) => pressTick(page, 1)

/** Screens that need nothing but their own address. */
const open = (...names: string[]): Ways => Object.fromEntries(names.map((name) => [name, [name]]))

const ownPlans: Way = ['/Collection/Summary', press('Open Plans'), press('OK')]
const customerStock: Way = ['/LiquidityTrackingSummary', press('Track Stock'), press('Customer'), press('OK')]
const newAdhoc: Way = ['/Forecast/AdhocFcSummary', press('New Adhoc Forecast')]
const newFirm = (page: Page) => searchFor(page, 'Kale Agro', 'ZZZFK1234A')

/** By account. Whoever adds a screen names it here, for one of those who use it. */
export const ways: Record<string, Ways> = {
  ti: {
    ...open('Menu', 'home', 'Dashboard', 'DashBoardDues', 'SyncList', 'Profile', 'LocalSettings'),
    DashBoardDrilldown: ['/Dashboard', press('NEW CUSTOMERS')],
    Customers: ['/Customers/Portfolio'],
    Portfolio: ['/Customers/Portfolio', row],
    LastFYSalesData: ['/Customers/Portfolio', row, press('Sales and Collections')],
    OverDueCustomerList: ['/OverDueCustomerList/Portfolio'],
    ...open('NewSalesOrderSummary', 'TSOrder', 'SalesReturnSummary', 'IptLanding', 'IptCustomerSelection'),
    ProductSelect: ['/Customers/NewOrder', row],
    OrderSummary: ['/NewOrder/Requests', row],
    TSProductSelect: ['/Customers/TSOrder', row],
    TSProductQtySelect: ['/Customers/TSOrder', row, row, press('Set Quantities')],
    TSOrderSummary: ['/SalesOrder/Orders', row],
    InvoiceSelect: ['/Customers/SalesReturn', row],
    ReturnRequest: ['/Customers/SalesReturn', row, tick, press('Next')],
    ReturnDetail: ['/SalesReturn/Summary', row],
    ReturnInfo: ['/SalesReturn/Summary', row, press('Material Info')],
    ReturnBatchDetail: ['/SalesReturn/Summary', row, press('Batch')],
    InvoiceBatchDetail: ['/SalesReturn/Summary', press('In Progress'), row, press('Invoice Batch Detail')],
    InvoiceAwaiting: ['/SalesReturn/Summary', rowAt(1)],
    InvoiceRejected: ['/SalesReturn/Summary', rowAt(2)],
    ...open('CustomerDuplicationCheck', 'NewCustomerApproverSummary'),
    NewCustomerRequestDetail: ['/NewCustomer/Summary', row],
    NewCustomerRequestForm: ['/NewCustomer/Summary', newFirm],
    ...open('EnhanceCreditLimitSummary', 'UnblockCustomerSummary'),
    EnhanceCreditLimitRequest: ['/Customers/EnhanceCreditLimitRequest', row],
    UnblockCustomer: ['/Customers/UnblockCustomerRequest', press('Blocked')],
    ...open('PadDashboard', 'PADHeatMap'),
    History: ['/PAD/PadDashboard', press('History')],
    Tracking: ['/PAD/PadDashboard', row],
    PADPerformance: ['/PAD/PADHeatMap', press('TOTAL')],
    ...open('CollectionPlanHome', 'CollectionSummary'),
    CollectionTerritoryPlan: ['/CollectionPlanHome', row],
    CollectionFirstHome: ownPlans,
    CollectionTerritoryPlanSubmit: [...ownPlans, row],
    ...open('ForecastSummaryNew', 'AdhocFcSummary', 'ForecastSummary'),
    ForecastPlannedProductSKU: ['/Forecast/ForecastSummaryNew', row],
    ForecastProductSelect: ['/Forecast/ForecastSummaryNew', row, press('Products'), press('Add')],
    ForecastProductDetail: [
      '/Forecast/ForecastSummaryNew',
      row,
      press('Products'),
      press('Add'),
      tick,
      press('Continue'),
    ],
    ForecastMaterialSelect: ['/Forecast/ForecastSummaryNew', row, press('SKUs'), press('Add')],
    ForecastMaterialDetail: [
      '/Forecast/ForecastSummaryNew',
      press('Completed'),
      row,
      press('SKUs'),
      tick,
      press('Edit'),
      press('OK'),
    ],
    SelectAdhocFC: newAdhoc,
    CreateAdhocFP: [...newAdhoc, row],
    AdhocMaterialSelect: [...newAdhoc, row, press('Add')],
    ForecastPlanning: ['/Forecast/ForecastSummary', row],
    ForecastMaterialVise: ['/Forecast/ForecastSummary', row, tick, press('Plan SKUs')],
    ...open('LiquidityTrackerSummary', 'LiquidityTrackingSummary'),
    LiquidityTracker: ['/LiquidityTrackerSummary', row],
    LiquidityTrackerView: ['/LiquidityTrackerSummary', press('View')],
    LiquidityTrackingList: customerStock,
    LiquidityTrackingDetail: [...customerStock, row],
    ...open('AnnualIncentive', 'IncentivePerformance', 'IncentivePerformanceUpdate'),
  },
  rsm: {
    ...open('IncentiveSummary', 'IncentiveHistory', 'LiquidityTrackingReport', 'ProvisionalDiscount'),
    IncentiveSummaryTeamPerformance: ['/Incentive/Summary', press('Team Performance'), row],
    ForecastApprovalNew: ['/Forecast/ForecastSummaryNew', row],
    ForecastApproval: ['/Forecast/ForecastSummary', row],
    AdhocApproval: ['/Forecast/AdhocFcSummary', row],
    CollectionPlanAction: ['/CollectionPlanHome', row],
    CollectionFirstAction: [...ownPlans, row],
    CollectionTerritoryPlanUpdate: [...ownPlans, row, rowAt(1)],
    CustomerList: [...ownPlans, row, rowAt(1), row],
    LiquidityTrackingApproval: ['/LiquidityTrackingSummary', row],
    LiquidityTrackingApprovalDetailView: ['/LiquidityTrackingSummary', row, row],
    EnhanceCreditLimitReject: ['/CreditLimit/Summary', tick, secondTick, press('Reject')],
    ...open('CampaignSummary', 'OrderTracking', 'ForecastReport', 'SchemeSelection'),
    Campaign: ['/Marketing/Campaigns', row],
  },
  zm: {
    CollectionPlanView: [...ownPlans, row, row],
    CollectionTerritoryPlanView: [...ownPlans, row, row, rowAt(2)],
    CustomerViewList: [...ownPlans, row, row, rowAt(2), row],
    ...open('DispatchPlanning', 'DispatchTracking', 'DispatchPlanningHeatMap'),
    DispatchPlanningSummary: ['/DispatchPlanning', press('Planned')],
    ProductAvailability: ['/DispatchPlanning/heatMap', press('TOTAL')],
    ...open('Verified_UnVerified', 'AccountSummary', 'SalesPerformance', 'ProductPerformance'),
    ...open('CheckStockStatus', 'OldStock', 'SearchNearReach'),
  },
  // With one location, as a zone manager has it, the maps stand the other way round.
  ds: {
    ...open('LiquidityPerformanceHeatMap', 'ProductPerformanceHeatMap'),
    LiquidityPerformanceProductDrillDown: ['/LiquidityPerformance/heatMap', column],
    LiquidityPerformanceLocationDrillDown: ['/LiquidityPerformance/heatMap', row],
    LiquidityPerformanceMonthwiseDrillDown: ['/LiquidityPerformance/heatMap', row, row],
    ProductPerformanceProductDrillDown: ['/ProductPerformance/heatMap', column],
    ProductPerformanceLocationDrillDown: ['/ProductPerformance/heatMap', row],
  },
  bd: {
    ...open('MarketingDashboard', 'AgriExtensionDrilldown', 'CampaignDrilldown', 'NewCropDetails'),
    ...open('VillageSummary', 'VillageDetails', 'NewFarmerSummary', 'NewFarmer', 'TerritorySummary'),
    VillageProfile: ['/Marketing/Villages', row],
    UpdateVillageDetails: ['/Marketing/Villages', row, press('Update')],
    NewFarmerDetails: ['/Marketing/Farmers', row],
    UpdateFarmer: ['/Marketing/Farmers', row, press('Update')],
    TerritoryProfile: ['/Marketing/Territories', row],
    ...open('MeetingSummary', 'NewMeeting', 'DemoTrackerSummary', 'NewDemoRecord'),
    MeetingInfo: ['/Marketing/Meetings', row],
    DemoTracker: ['/Marketing/Demos', row],
    FollowUpRecord: ['/Marketing/Demos', row, press('Follow-Up')],
    ...open('EventReportSummary', 'EventReport', 'PestAttackSummary', 'NewPestAttack'),
    PestAttackInfo: ['/Marketing/PestReports', row],
    ...open('AgriExtensionSummary', 'NewAgriExtension', 'ActivitySummary', 'NewActivityTracker'),
    AgriExtensionPlanner: ['/Marketing/Plans', row],
    Activity: ['/Marketing/Activities', row],
    ...open('ActivitySchedulerSummary', 'CentralActivityCreate', 'ActivityScheduleCreate'),
    ...open('CampaignPlanning', 'CompetitorProductSummary', 'NewCompetitorProduct'),
    CompetitorProductInfo: ['/Market/Brands', row],
    UpdateCompetitorProduct: ['/Market/Brands', row, press('Update')],
    ...open('RetailerSummary', 'NewRetailer', 'NotifyConcernSummary', 'NotifyConcern'),
    RetailerDetails: ['/Market/Retailers', row],
    ViewNotifyConcern: ['/Market/Complaints', row],
  },
  ti_ibex: {
    ...open('IBNewCustomerApproverSummary', 'IBCustomerDuplicationCheck', 'NewIBSalesOrderSummary'),
    IBNewCustomerRequestDetail: ['/IBNewCustomer/Summary', row],
    IBNewCustomerRequestForm: ['/IBNewCustomer/Summary', newFirm],
    IBProductSelect: ['/Customers/IBSalesOrder', press('GSTIN verified')],
    IBOrderSummary: ['/IBSalesOrder/Requests', row],
    ...open('IBEnhanceCreditLimitSummary', 'IBUnblockCustomerSummary'),
    IBEnhanceCreditLimitRequest: ['/Customers/IBEnhanceCreditLimitRequest', row],
    IBUnblockCustomer: ['/Customers/IBUnblockCustomerRequest', row],
  },
  rsm_ibex: {
    IBEnhanceCreditLimitReject: ['/IBCreditLimit/Summary', tick, secondTick, press('Reject')],
  },
  support: {
    ...open('AssignLob', 'CreateUser', 'SalesReturnCorrection', 'LocalTest', 'SalesAopb', 'Calender'),
    ...open('FCProductPlanning', 'FCSkuPlanning', 'FCSummaryDesign', 'FcProductPlanningOldStyle'),
    ...open('DashboardSample', 'Product_list', 'TestScreen', 'Collection'),
  },
}

function column(page: Page) {
  return page.locator('thead button').nth(1).click()
}

/** Presses it, and confirms whatever is asked, with a reason where one is wanted. */
const confirmed = (name: string) => async (page: Page) => {
  await page.getByRole('button', { name, exact: true }).first().click()
  const box = page.locator('.q-dialog .dialog, dialog.box').last()
  const isAsked = () =>
    box.waitFor({ timeout: 700 }).then(
      () => true,
      () => false,
    )
  while (await isAsked()) {
    for (const field of await box.getByRole('textbox').all()) {
      // A dialog that closes just then wants nothing more.
      const entry = await field.inputValue({ timeout: 1000 }).catch(() => 'closed')
      if (!entry) await field.fill('Agreed')
    }
    await box
      .getByRole('button', { name: /^(Approve|OK|Yes|Submit|Confirm)$/ })
      .last()
      .click()
  }
}
const approve = confirmed('Approve')

/** The first location of the samples has yet to submit its plan. */
const approveSecond = (page: Page) =>
  page
    .getByRole('button', { name: /: Pending$/ })
    .nth(1)
    .click()

const approveShown = (page: Page) => page.getByRole('button', { name: /: Pending$/ }).click()

async function approveLines(page: Page) {
  const open = page.getByRole('button', { name: 'Decision: Not decided' })
  while (await open.count()) await open.first().click()
}

const grantExposure = (page: Page) => enter(page, { 'Exposure Credit Limit (₹)': '750000' })

const order: Ways = { 'NewOrder/ApproveOrder': ['/NewOrder/Requests', row, approve] }
const newCustomer: Ways = { 'NewCustomer/SubmitApprovalForm': ['/NewCustomer/Summary', row, approve] }
const limit: Ways = { 'EnhanceCLNew/SubmitApprovalForm': ['/CreditLimit/Summary', row, approve] }
const unblocking: Ways = { 'UnblockCustomerNew/SubmitApprovalForm': ['/Unblock/Summary', row, approve] }
const salesReturn: Ways = {
  'SalesReturn/SubmitApproval': ['/SalesReturn/Summary', row, approveLines, confirmed('Submit')],
}
const ibOrder: Ways = { 'IBOrder/ApproveOrder': ['/IBSalesOrder/Requests', row, approve] }
const ibNewCustomer: Ways = { 'NewCustomer/SubmitApprovalForm': ['/IBNewCustomer/Summary', row, approve] }
const ibLimit: Ways = { 'EnhanceCL/SubmitApprovalForm': ['/IBCreditLimit/Summary', row, approve] }
const ibUnblocking: Ways = { 'UnblockCustomer/SubmitApprovalForm': ['/IBUnblock/Summary', row, approve] }

const enterAdhoc = (page: Page) =>
  page
    .getByRole('textbox', { name: /^Ad hoc quantity of / })
    .first()
    .fill('40')

/** By account, a request of each kind that it decides, under the path by which the decision goes out. */
export const decisions: Record<string, Ways> = {
  ti: {
    // Its fields have to survive the save.
    'ForecastPLanning_atProductLevel/SubmitForecastAdhoc': [
      ...newAdhoc,
      row,
      enterAdhoc,
      confirmed('Save'),
      press('Submit'),
    ],
  },
  rsm: {
    ...order,
    ...newCustomer,
    ...limit,
    ...unblocking,
    ...salesReturn,
    'SalesOrder/EditApproveSalesOrder': ['/SalesOrder/Orders', row, approve],
    'Campaign/SubmitApproval': ['/Marketing/Campaigns', row, approve],
    'CollectionPlan/SaveApprovalStatus': ['/CollectionPlanHome', row, approveSecond, confirmed('Save')],
    'ForecastPLanning_atProductLevel/SaveApproval': [
      '/Forecast/ForecastSummaryNew',
      row,
      approveSecond,
      confirmed('Save'),
    ],
    'ForecastPLanning/SaveApproval': [
      '/Forecast/ForecastSummary',
      row,
      press('Next Location'),
      approveShown,
      confirmed('Save'),
    ],
    'LiquidityTracking/SaveApprovalDetail': [
      '/LiquidityTrackingSummary',
      row,
      approveSecond,
      confirmed('Save'),
    ],
  },
  zm: { ...order, ...newCustomer, ...limit, ...unblocking, ...salesReturn },
  ds: { ...order, ...salesReturn },
  cvt: { 'NewCustomer/SubmitApprovalForm': ['/NewCustomer/Summary', row, grantExposure, approve] },
  cfo: limit,
  rsm_ibex: { ...ibOrder, ...ibNewCustomer, ...ibLimit, ...ibUnblocking },
  zm_ibex: { ...ibOrder, ...ibNewCustomer, ...ibLimit, ...ibUnblocking },
  ds_ibex: { ...ibOrder, ...ibLimit },
  cvt_rs: { 'NewCustomer/SubmitApprovalForm': ['/IBNewCustomer/Summary', row, grantExposure, approve] },
}

/** What the samples lack, sent from another device. */
export const prepare: Record<string, (service: TestService) => Promise<unknown>> = {
  async bd(service) {
    const { post, user } = await service.signIn('bd')
    const AgriExtensionPlanner = {
      TERRITORY_CODE: user.MktTerritory[0]!.Id,
      BD_CODE: user.Employee_Code,
      MONTH_YEAR: TodayDate(),
      ListAdd: [{ ACTIVITY_ID: '1', PLAN_UNITS: '3' }],
    }
    await post('AgriExtension/AddPlan' as string, { AgriExtensionPlanner })
  },
  async rsm(service) {
    const { post, user } = await service.signIn('ti')
    const { Employee_Code, Role: Employee_Role } = user
    const acting = { Employee_Code, Employee_Role }
    const [material] = [...service.company.materials.values()].filter(({ lob }) => lob === '01')
    const Material_Code = material!.code
    const { Data } = await post('ForecastPLanning_atProductLevel/RequestSummary', {
      ...acting,
      Location_Type: 'Territory',
    })
    const planOf = ({
      Loc_Code: Territory_Code,
      Month,
      Year,
    }: {
      Loc_Code: string
      Month: string
      Year: string
    }) => ({
      Territory_Code,
      Month,
      Year,
      Save_Type: 'SUBMIT',
      Request_Code: '',
      ...acting,
    })
    await post('ForecastPLanning_atProductLevel/SaveOfflineForecast' as string, {
      ...planOf(Data.MyPending[0]!),
      Product_Details: [{ Product_Code: material!.product.code, NForecast_Qty: '90', NNForecast_Qty: '90' }],
      Material_Details: [{ Material_Code, NForecast_Qty1: '40', NForecast_Qty2: '50', NNForecast_Qty: '90' }],
    })
    await post('ForecastPLanning_atProductLevel/SubmitForecastAdhoc' as string, {
      ...planOf(Data.Completed[0]!),
      Reopen_Flag: false,
      Material_Details: [{ Material_Code, NAdhoc_Qty: '45' }],
    })
  },
}
