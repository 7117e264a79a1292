import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'
import type { MadeFrom, PlanSaving } from '@/planning/savings'
import type { EnforcerReply } from '../../collection/contract'
import type {
  ApprovalDetail,
  ApprovalRequest,
  ApprovalSubmit,
  Decide,
  ReviewedSku,
} from '../approval/contract'
import type { FileRead, Flag, PlanKey, PlannedSkuLine, Scheme, Unit } from '../contract'
import type { SummaryRequest, TaskRow } from '../summary/contract'

// Here the month that is planned is the "current" one, and N and NN are the two after it.
// Quantities are in the unit that a request names, kilograms or litres where it names none.

export interface Task extends TaskRow {
  Territory_Code: string
}

export interface Summary extends Record<'MyPending' | 'InProgress' | 'Completed' | 'Error', Task[]> {
  /** "1" while a past month is reopened. */
  Reopen_Flag: Figure
  Reopen_Month: string
  Reopen_Year: string
  Current_Month: string
  Current_Year: string
}

export interface UnplannedSku {
  Material_Code: string
  Material_Name?: string | null
  Aopb_Qty: Figure
  Material_Is_RMR: Flag
  RPR_Color_Code?: string | null
  Material_Scheme_Array: Scheme[]
}

export interface UnplannedProduct {
  Product_Code?: string | null
  Product_Name?: string | null
  Category?: string | null
  Materials: UnplannedSku[]
}

export interface Unplanned {
  Current_Month: string
  Products: UnplannedProduct[]
}

export interface MaterialInfo {
  RPR_MATERIAL_FLAG: Flag
  /** Kilograms or litres in a case. */
  Conversion_Factor: Figure
  Forecast_Qty: Figure | null
  Sales_Outlook: Figure | null
  Value_on_NRV: Figure | null
  Business_Outlook: Figure | null
  Material_Code: string
  Material_Name: string
  Product_Code: string
}

export interface CurrentMonth {
  Target_AOPB_Achievement_Percent: Figure
  AOPB_QTY: Figure
  Month: string
}

export interface SkuDetail {
  Material_Code: string
  Material_Info: MaterialInfo
  YTD: { AOPB_Qty: Figure; Sales_Qty?: Figure | null }
  Previous_Month: { AOPB_Qty: Figure; Sales_Qty?: Figure | null; Month?: string | null }
  Current_Month: CurrentMonth
  Current_Month_Prev_Year: { Sales_Qty: Figure }
  Overall_Status_Flag: Figure
  Material_Scheme_Info: Scheme[]
  /** Of a case. */
  Price?: Figure | null
  RPR_Color_Code?: string | null
  Product_Name?: string | null
  Category?: string | null
}

export interface SkuDetails {
  Material_Data: SkuDetail[]
}

/** `Product_Code` is the SKU's own code, except in a list by product. */
export interface PlannedQuantity {
  Product_Code: string
  Forecast_Qty: Figure
  Aopb_Qty: Figure
}

export interface PlannedRow extends PlannedQuantity {
  Product_Name: string
  Sales_Qty: Figure
  AOPB_Percent: Figure
  Sales_Percent: Figure
  RPR_Product_Color_Code?: string | null
  Is_RPR?: Flag | null
  Sales_Outlook: Figure | null
  Conversion_Factor: Figure
}

export interface Standing {
  /** 0 open, 1 submitted, 2 approved, 3 rejected. */
  Overall_Status_Flag: Figure
  /** 0 with the territory, 1 with the region, 2 with the zone, 3 with the country. */
  Approver_Level: Figure
  /** 1 for a reopened plan, until it is submitted again. */
  Reopen_Flag: Figure
}

export type LaterMonth = 'N' | 'NN'
export type Percentages = Record<`${LaterMonth}_PCT`, Figure>
export type LaterTotals = Record<`${LaterMonth}_Total_${'Forecast' | 'AOPB'}_NRV`, Figure>

export interface Planned extends PlanKey, Standing, Percentages, LaterTotals, PlanSaving {
  Request_Code: string
  N_Month: string
  NN_Month: string
  C_Total_Forecast_NRV: Figure
  Location_Info: { Location_Name: string; Location_Status: string; Location_Comment: string }[]
  Planned_Material_Data: PlannedRow[]
}

/** All that the screens read of one territory. Details and planned rows are in cases, unrounded. */
export interface FirstRecords {
  UnplannedProductList: Unplanned
  MaterialDetail: SkuDetails
  PlannedMaterial: Planned
}

export interface PlannedView {
  Product_Type: 'SKU' | 'PRODUCT'
  Achieve_Growth: 'ACHIEVE' | 'GROWTH'
  Conversion: Unit
}

export type UnplannedRequest = PlanKey & { LOB: string }

export interface PlannedRequest extends PlanKey, PlannedView, MadeFrom {
  Type: 'GETPLANNED'
  Employee_Code: string
  From: Figure
  To: Figure
  Employee_Email?: string
}

export type NewDetailRequest = PlanKey & { Product_Code: string; Conversion: Unit }
export type EditSelection = PlanKey & { Material_Code: string; Type: 'GETHISTORY'; Request_Code: string }
export type EditDetailRequest = EditSelection & { Conversion: Unit }

export type OfflineRequest = UnplannedRequest &
  PlannedView & { Request_Code: string; Product_Code: string; Employee_Code: string }

export interface SentSku {
  Current_Month: CurrentMonth | null
  Material_Info: MaterialInfo | null
}

/**
 * An update carries the SKUs that were entered, and one without a quantity leaves the plan. A submit carries
 * the planned rows. What was saved on the device carries both, for the whole plan, and its `Submit_Type`.
 */
export interface ForecastChange extends PlanKey, Percentages, Partial<LaterTotals>, MadeFrom {
  Save_Type: 'UPDATE' | 'SUBMIT'
  Submit_Type?: Figure
  Conversion?: Unit
  Request_Code: string
  DEVICE_UID: string
  Requester?: string
  Employee_Code: string
  C_Total_Forecast_NRV?: Figure
  Material_Data?: SentSku[]
  Planned_Material_Data?: PlannedQuantity[]
}

/** What the grid of SKUs works out anew is there or not, all of it together. */
export type FirstSku = ReviewedSku & Optional<PlannedSkuLine>

export interface FirstLocation {
  Location_Code: string
  /** Of a rejection. */
  Comment: string | null
  /** 1 pending, 2 approved, 3 rejected. */
  Overall_Status: Figure
  Location_Wise_Materials: FirstSku[]
  Location_Name?: string | null
  Location_Type?: string | null
  Is_Submitted?: Flag | null
}

export interface FirstApproval extends Pick<ApprovalDetail, 'Allow_Approval' | 'Is_Read_Only'> {
  Data: FirstLocation[]
  Current_Month: string
  Current_Year: string
  Location_Info: {
    Is_Parent: Flag
    Location_Name: string
    Location_Status: Figure
    Location_Comment: string | null
    Is_Submitted?: Flag | null
  }[]
  /** The SKUs of all the locations together. */
  Overall_Materials?: FirstSku[] | null
}

export type FirstApprovalRequest = Omit<ApprovalRequest, 'Month_Type'>
export type FirstApprovalSubmit = Omit<ApprovalSubmit, 'Employee_Role'>

export interface FirstApprovalSave {
  Employee_Code: string
  Location_Type: string
  Location_Code: string
  Emp_Role: string
  Month: string
  Year: string
  Locations: { Location_Code: string; Overall_Status: Figure; RejectReason: string }[]
}

export interface EnforcerRequest {
  LOB: string
  Employee_Code: string
  Emp_Role: string
}

export interface FirstForecastService {
  'ForecastPLanning/FCEnforcer': {
    kind: 'read'
    request: EnforcerRequest
    reply: ServiceReply & EnforcerReply
  }
  'ForecastPLanning/RequestSummary': Read<SummaryRequest, Summary>
  'ForecastPLanning/RequestSummary_Details': Read<FirstApprovalRequest, FirstApproval>
  'ForecastPLanning/RequestSummary_Details_Excel': FileRead<FirstApprovalRequest>
  'ForecastPLanning/SaveApproval': Decide<FirstApprovalSave>
  'ForecastPLanning/ApproveForecast': Decide<FirstApprovalSubmit>
  'ForecastPLanning/GetUnPlannedProductList': Read<UnplannedRequest, Unplanned>
  'ForecastPLanning/GetPlannedProductDetail': Read<PlannedRequest, Planned>
  'ForecastPLanning/GetPlannedProductDetail_Excel': FileRead<PlannedRequest>
  'ForecastPLanning/GetUnPlannedProductDetail': Read<NewDetailRequest, SkuDetails>
  'ForecastPLanning/GetPlannedProductDetail_ToEdit': Read<EditDetailRequest, SkuDetails>
  'ForecastPLanning/GetForecastOfflineData': Read<OfflineRequest, FirstRecords>
  'ForecastPLanning/SubmitForecast': Decide<ForecastChange>
}
