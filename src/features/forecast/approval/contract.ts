import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'
import type { FileRead, Flag, LocationInfo, PlanMonth, PlannedSkuLine } from '../contract'

export interface ApprovalView {
  /** The third month is the ad hoc approval's alone. */
  Month_Type: PlanMonth | 'NNN'
  /** One location's SKUs, all SKUs, the planned SKUs, or a row for each location. */
  View_Type: 'DEFAULT' | 'OVERALL' | 'SUMMARY' | 'SUMMARYAPPROVAL'
  Achieve_Growth: 'ACHIEVE' | 'GROWTH' | 'SPLIT'
  Product_Type: 'SKU' | 'PRODUCT' | 'CATEGORY'
  Conversion: 'KGLTR' | 'CASES' | 'VALUE'
  Value_Type: 'QUANTITY' | 'VALUE'
}

export interface ApprovalRequest extends ApprovalView {
  Employee_Role: string
  Location_Type: string
  /** After a filter, several codes joined by commas, or "NA". */
  Location_Code: string
  /** The location that a submit is for. A filter leaves it alone. */
  Employee_Parent_Location_Code: string
  Current_Month: string
  Current_Year: string
  Employee_Code?: string
  Employee_Email?: string
  Product?: string
  Product_Category?: string
}

type MonthFigure =
  'Forecast_Value' | 'AOPB_Value' | 'FC_vs_AOPB_Percent' | 'LY_Sales_Value' | 'FC_vs_LY_Sales_Percent'
export type LocationFigures<M extends string> = Record<`${M}${MonthFigure}`, Figure>

/** A decision is 1 pending, 2 approved or 3 rejected. */
export interface LocationRow<Sku = PlannedSkuLine | ReviewedSku> extends Optional<
  LocationFigures<PlanMonth>
> {
  Location_Code: string
  Location_Name: string
  NOverall_Status: Figure
  NNOverall_Status?: Figure | null
  NOverall_Status_Adhoc?: Figure | null
  Reject_Reason: string
  Location_Type?: string | null
  Is_Submitted?: Flag | null
  Location_Wise_Materials: Sku[]
}

/** A SKU or product of which the service tells no more than what stands in its row. */
export interface ReviewedSku {
  Material_Product_Name: string
  AOPB_Percent: Figure | null
  Aopb_Nrv_Qty: Figure | null
  Material_Code?: string | null
}

export interface ApprovalDetail<Sku = PlannedSkuLine | ReviewedSku> {
  Material_Detail: LocationRow<Sku>[]
  /** 1: a submit needs every location approved. 2: no decision can be changed. */
  Allow_Approval: Figure
  Allow_Approval_Adhoc?: Figure | null
  Overall_Status?: Figure | null
  Location_Info: (LocationInfo & { Is_Parent: Flag; Is_Submitted?: Flag | null })[]
  /** The SKUs of all the locations together. */
  Overall_Materials: Sku[]
  /** The user can neither save nor submit here. */
  Is_Read_Only?: Flag | null
  NMonth?: string | null
  NNMonth?: string | null
  NNNMonth?: string | null
}

export interface ApprovalSave {
  Save_Type: string
  Employee_Code: string
  Location_Code: string
  Location_Type: string
  Role: string
  Month: string
  Year: string
  Location_Detail: { Location_Code: string; Overall_Status: Figure; Reject_Reason: string }[]
}

export interface ApprovalSubmit {
  Employee_Code: string
  Location_Type: string
  Employee_Parent_Location_Code: string
  Employee_Role: string
  Month: string
  Year: string
}

/** Answered with a message for the user. */
export interface Decide<Request> {
  kind: 'write'
  request: Request
  reply: ServiceReply<string>
}

export interface ForecastApprovalService {
  'ForecastPLanning_atProductLevel/RequestSummary_Details': Read<
    ApprovalRequest,
    ApprovalDetail<PlannedSkuLine>
  >
  'ForecastPLanning_atProductLevel/RequestSummary_Details_Excel': FileRead<ApprovalRequest>
  'ForecastPLanning_atProductLevel/SaveApproval': Decide<ApprovalSave>
  'ForecastPLanning_atProductLevel/ApproveForecast': Decide<ApprovalSubmit>
}

export interface AdhocApprovalService {
  'ForecastPLanning_atProductLevel/RequestSummaryAdhoc_Details': Read<
    ApprovalRequest,
    ApprovalDetail<PlannedSkuLine>
  >
  'ForecastPLanning_atProductLevel/SaveApprovalAdhoc': Decide<ApprovalSave>
  'ForecastPLanning_atProductLevel/ApproveForecastAdhoc': Decide<ApprovalSubmit>
}
