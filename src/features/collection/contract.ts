import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'
import type { MadeFrom, PlanSaving } from '@/planning/savings'

export interface EnforcerReply {
  /** 1 when there is something to tell. */
  Status: number | string
  /** 3 forces an action, 2 alerts, anything else informs. */
  Msg_Type: number | string
  Msg: string
}

export type EnforcedModule = 'Forecast' | 'Collection' | 'LiqTracking'

export interface NoticeRequest {
  empCode: string
  empRole: string
}

export interface CollectionService {
  'CollectionPlan/GetNotificationAlert': {
    kind: 'read'
    request: NoticeRequest
    reply: ServiceReply<Optional<Record<EnforcedModule, EnforcerReply>> | null>
  }
}

type Write<Request, Data = unknown> = { kind: 'write'; request: Request; reply: ServiceReply<Data> }

// A month is named "Mar" and "2017"; a request without one means the working month.

/** Who asks, and for which location. "NA" is the whole country. */
export interface AreaRequest {
  empCode: string
  empRole: string
  areaCode: string
}

export interface SlabCustomer {
  Customer_Code: string
  Customer_Name: string
  City?: string | null
  Customer_LOB?: string | null
  /** Always in lakhs. */
  overDues: Figure
  /** Written by the screen: `overDues` as it came. */
  overDuesActul?: Figure | null
  isSelected: boolean
}

/** Its amounts are in the plan's unit. */
export interface AgeingSlab {
  overdueAging: string
  overdueAmt: Figure
  collectionPlan: Figure
  balanceOverdue?: Figure | null
  custInfo: SlabCustomer[]
  isCustSelected?: boolean | null
  isCustSelectedImg?: string | null
}

export interface CollectionPlanRecord extends PlanSaving {
  overDueInformation: AgeingSlab[]
  /** "*Values in Crores"; any other text means lakhs. */
  valueInText: string
  collectionMonth: string
  collectionYear: string
  lobArr: { lob: string }[]
  /** Month and year, with one blank between them. */
  currMonth?: string | null
  dso?: Figure | null
  areaName?: string | null
  /** Present while the plan stands sent back; it may be empty. */
  rejectReason?: string | null
  /** False for a reader whose changes the service would refuse. */
  mayPlan?: boolean | null
  /** On a device copy. */
  OverallStatus?: Figure | null
}

export interface CollectionPlan {
  TerritoryDetailsById: CollectionPlanRecord
  /** "0" new, "1" saved or sent back, "2" submitted, "3" read-only. */
  OverallStatus: Figure
}

export interface PlanRequest extends AreaRequest, MadeFrom {
  viewType: string
  /** The user's lines joined by commas, or one of them. */
  LOB: string
  Month: string
  Year: string
  collectionMonth?: string
  collectionYear?: string
}

export interface PlanChange extends CollectionPlanRecord, AreaRequest {
  type: 'SAVE' | 'SUBMIT' | 'UPDATE'
  requestID: string
  LOBText: string
  lobArray: { Id: string; Title: string }[]
}

/** The first version's save. */
export interface TypedPlan {
  Request_Code: string
  Employee_Code: string
  Employee_Role: string
  Save_Type: 'SAVE'
  Location_Code: string
  Location_Name: string
  DSO_Days?: Figure | null
  Month: string
  Collection_Target: string
  Total_OverDue: string
  Total_Collection_Plan: string
  Total_Incentive_OutCome: string
  Approval_Level: string
  Overall_Status: string
  OverDue_Information: {
    OverDue_Aging: string
    OverDue_Amount: Figure
    Collection_Plan: Figure
    Balance_OverDue: string
    IS_Customer_Selected: boolean
    /** The ticked ones. */
    custInfo: SlabCustomer[]
  }[]
}

export interface SlabRequest extends AreaRequest {
  aging: string
  LOB: string
}

/** In lakhs. */
export interface IncentiveRequest extends AreaRequest {
  Total_Collection_Plan: Figure
  Total_OverDue: Figure
}

export interface CollectionPlanService {
  'CollectionPlan/GetCollectionPlanData': Read<PlanRequest, CollectionPlan>
  'CollectionPlan/SubmitTerritoryCollectionPlan': Write<PlanChange, { RequestID: string }>
  'CollectionPlan/UpdateCollectionPlanData': Write<TypedPlan>
  'CollectionPlan/GetCustomerList': Read<SlabRequest, { ViewCustomers: SlabCustomer[] }>
  /** In rupees. */
  'Incentive/GetIncentiveCollection': Read<IncentiveRequest, { Incentive_Collection?: Figure | null } | null>
}

export type PlanList = 'PENDING' | 'PROCESS' | 'COMPLETE' | 'REJECT'

export interface CountRequest {
  areaCode: string
  /** The level of the listed areas. Without it, only the area's own plan of the working month is listed. */
  areaType?: string
}

export type StatusCount = Optional<Record<PlanList | 'areaCount', Figure>>

export type DetailsRequest = AreaRequest & CountRequest & { reqType: PlanList }

export interface PlanRow {
  areaCode: string
  RequestID: string
  Month: string
  Year: string
  areaName?: string | null
  /** In words. */
  status?: string | null
  rejectReason?: string | null
  /** Who must act next. */
  pendingWith?: string | null
}

export interface WorkingMonth {
  Working_Month: string
  Working_Year: string
}

export interface ListRequest extends AreaRequest {
  Year?: string
  Month?: string
}

export interface PlanLocationRow {
  areaCode: string
  areaName?: string | null
  /** "PENDING", "PROCESS", "APPROVE" or "REJECT". */
  action: string
  percentage: Figure
  /** "-" without a plan. */
  totalCollection?: Figure | null
  totalOverdue?: Figure | null
  totalOutstanding?: Figure | null
  rejectReason?: string | null
  isSubmitted?: boolean | null
}

export interface PlanLocations {
  ViewPlan: PlanLocationRow[]
  /** The parent's type; asked with an empty `empRole`, the role code of the listed locations' level. */
  screenType: string
  valueInText: string
  totalPercentage: Figure
  totalOverdue: Figure
  totalCollection?: Figure | null
  /** "0" nothing decided, "1" decisions saved, anything else submitted. */
  OverallStatus: Figure
  Parent_Location_Name: string | null
  Parent_Location_Status: string
  Parent_Location_Comment: string
  Location_Comment: string
  Location_Info: { Location_Name: string; Location_Status: string; Location_Comment?: string | null }[]
  /** False for a reader who isn't the location's manager. */
  isManager?: boolean | null
}

export interface LocationDecision {
  Location_Code: string
  Location_Status: string
  Action: string
  Reject_Reason: string
}

export interface DecisionsRequest {
  Save_Type: string
  Month: string
  Year: string
  DEVICE_UID: string
  Location_Code: string
  Employee_Code: string
  Employee_Role: string
  Location_Information: LocationDecision[]
}

export interface SubmitRequest extends AreaRequest {
  DEVICE_UID: string
  collectionMonth: string
  collectionYear: string
}

export interface Area {
  Code: string
  Name: string
}

export interface CollectionApprovalService {
  'CollectionPlan/GetStatusCount': Read<CountRequest, { StatusCount: StatusCount }>
  'CollectionPlan/GetStatusDetails': Read<DetailsRequest, WorkingMonth & { Status_Details: PlanRow[] }>
  'CollectionPlan/GetTerritoryList': Read<{ areaCode: string }, { Territory_List: Area[] }>
  'CollectionPlan/UserInfo': Read<{ empCode: string }, { empName: string; empRole: string }>
  'CollectionPlan/ViewPlanList': Read<ListRequest, PlanLocations>
  'CollectionPlan/SaveApprovalStatus': Write<DecisionsRequest>
  /** Saves the decisions and submits. */
  'CollectionPlan/SubmitApprovalStatus': Write<DecisionsRequest>
  /** The payload "Fail" means refused. */
  'CollectionPlan/SubmitCollectionPlan': Write<SubmitRequest>
}
