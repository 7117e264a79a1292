import type { ApprovalRow } from '@/core/approval'
import type { Category, SummaryType } from '@/core/categories'
import type { Attachment } from '@/core/files'
import type { Figure } from '@/core/money'
import type { Optional, ServiceReply } from '@/core/service'
import type { LocationScope } from '@/core/user'
import type { SendingState } from '@/device/sync/sendingState'

/** What both kinds of request have. */
export interface CreditRequest {
  /** Null on a new request; the `TEMP_REQUEST_CODE` of one that waits on the device. */
  Request_Code: string | null
  Customer_Code: string
  Customer_Name: string
  /** 1 under way, 3 rejected, 5 completed, 6 failed in the ERP. */
  Overall_Status?: Figure | null
  Remarks?: string | null
  /** 10 while it is held. */
  Hold_Status?: Figure | null
  Reason_To_Hold?: string | null
  /** 1 for the approver whose turn it is. */
  CheckApprover?: Figure | null
  Approval_Heirarchy?: ApprovalRow[] | null
  last_remarks?: string | null
  Requestor_Code?: string | null
  Requestor_Name?: string | null
  Request_Date?: string | null
}

/** A form with, where it was read from a row of the device, how far that row has come. */
export interface OpenedForm<Form> {
  record: Form
  sending?: SendingState
}

type Amount = Figure | null

export interface FinanceDetails {
  Financial_Year: string
  Turnover: string
  Networth: string
}

export type FileCategory =
  'Security_Cheques' | 'Financials' | 'Personal_Guarantee' | 'Customer_History' | 'Others'

export interface StoredFile {
  /** Its address. */
  Image_Path: string
  Extension: string
}

export type PickedFile = Attachment & { label: number }

/** A category's file: stored, just picked, or removed, which leaves only `deleteEnabled` false. */
export type FileSlot = Optional<
  StoredFile & PickedFile & { Name: string; visible: boolean; type: FileCategory; deleteEnabled: boolean }
>

export type FileSlots = Optional<Record<FileCategory, FileSlot>>

export interface LimitRecord extends CreditRequest, Optional<Record<keyof FinanceDetails, Amount>> {
  Customer_AOPB: Amount
  Current_Limit: Amount
  Current_Limit_Pct: Amount
  Customer_Current_Enhance_Till_Date: string | null
  Customer_Proposed_CL_Enhance_Till: string | null
  Customer_Enhance_CL_Justification: string | null
  Customer_New_AOP: Amount
  Customer_Proposed_CL_Amt: Amount
  Customer_Proposed_CL_Pct?: Amount
  Increase_AOPB_Amt?: Amount
  Increase_AOPB_Pct?: Amount
  Increase_CL_Amt?: Amount
  Increase_CL_Pct?: Amount
  FlagToShowBaselineCL?: Amount
  Baseline_CL?: Amount
  Exposure_Max_CrLimit?: Amount
  New_Exposure_Max_CrLimit?: Amount
  New_Exposure_Max_CrLimit_Pct?: Amount
  Is_Increase?: Amount
  /** The most that the CFO may grant. */
  Default_Customer_New_AOP?: Amount
  Default_Customer_Proposed_CL_Amt?: Amount
  Default_New_Exposure_Max_CrLimit?: Amount
}

/** Each entry of `Attachments` holds a file under its category's name. */
export type LoadedLimit = LimitRecord & { Attachments?: FileSlots[] | null }

export type LimitSubmission = LimitRecord & {
  Employee_Code: string
  DEVICE_UID?: string
  Attachments?: FileSlots
}

/** With `Hold_Status` 11 it saves the finance details; else the files, or without any the amounts. */
export type LimitUpdate = LimitSubmission & { UserUID: string; status?: string }

export interface LimitDecision {
  Approver: string
  Comment: string
  Reason: string
  Reason_To_Hold?: string
  /** Approval, rejection, hold. */
  Status: '2' | '3' | 10
  Hold_Status?: 0
  UserUID: string
  Request_Code: string | null
  Date: string
  Customer_Enhance_CL_Justification: string
  Is_Increase: number
  last_remarks?: string
}

export interface DecisionItem {
  RequestCode: string | null
  /** A new till date, or "NA". */
  Date: string
  /** Of a rejection. */
  Reason?: string
  /** Of an approval from the IB/EX form. */
  reason?: string
  Customer_Enhance_CL_Justification?: string
}

export interface BulkDecision {
  RequestArray: DecisionItem[]
  UserUID: string
}

export interface UnblockRequest extends CreditRequest {
  Overdue_Flag: string | null
  OD_Aging_Days: Amount
  Reason_For_Block: string | null
  Customer_Unblock_Justification: string | null
  Unblock_Till: string | null
}

/** A file is stored, or picked on this device. */
type RequestFile = (StoredFile & { label?: null }) | (PickedFile & { Image_Path?: null })

export type LoadedUnblock = UnblockRequest & { AttachmentArr?: RequestFile[] | null }

export type UnblockSubmission = UnblockRequest & { Employee_Code: string; AttachmentArr?: PickedFile[] }

export interface UnblockDecision {
  Request_Code: string | null
  Employee_Code: string
  Comment: string
  /** Approval, rejection. */
  Status: 2 | 3
  Customer_Unblock_Justification: string
  Date?: string
  IsChanged?: '0' | boolean
}

export interface SummaryRow {
  Request_Code: string
  Customer_Name: string
  /** Date and time, joined by "T". */
  Created_Date?: string | null
  Status_Desc?: string | null
  Customer_Proposed_CL_Amt?: Amount
  Hold_Status?: Amount
}

export type SummaryList = 'MyPending' | 'Processing' | 'Completed' | 'Unprocessed'

export type SummaryLists = Record<SummaryList, SummaryRow[]>

export type SummaryRequest = LocationScope & { Employee_Code: string; Type: SummaryType }

interface Path<Kind, Request, Data> {
  kind: Kind
  request: Request
  reply: ServiceReply<Data>
}

export interface ByCustomer {
  CustomerUID: string
  Employee_Code: string
}

export interface ByRequest {
  Request_Code: string
  Employee_Code: string
}

type Filed = { Request_Code: string }
type CategorySummary = Path<'read', SummaryRequest, Category<SummaryRow[] | null>[]>

export interface LimitService {
  'EnhanceCLNew/RequesterSummary': CategorySummary
  'EnhanceCLNew/GetRequestForm': Path<'read', ByCustomer, LoadedLimit>
  'EnhanceCLNew/GetRequestFormCompleted': Path<'read', ByRequest, LoadedLimit>
  'EnhanceCLNew/GetRequestDetails': Path<'read', ByRequest, LoadedLimit>
  'EnhanceCLNew/SubmitRequestForm': Path<'create', LimitSubmission, Filed>
  'EnhanceCLNew/UpdateRequestForm': Path<'write', LimitUpdate, { Customer: LoadedLimit }>
  'EnhanceCLNew/SubmitApprovalForm': Path<'write', LimitDecision | BulkDecision, null>

  'EnhanceCL/RequesterSummary': Path<'read', { UserUID: string; AreaCode?: string }, SummaryLists>
  'EnhanceCL/GetRequestForm': Path<'read', ByCustomer, LoadedLimit>
  'EnhanceCL/GetRequestFormCompleted': Path<'read', ByRequest, LoadedLimit>
  'EnhanceCL/GetRequestDetails': Path<'read', ByRequest, LoadedLimit>
  'EnhanceCL/SubmitRequestForm': Path<'create', LimitSubmission, Filed>
  'EnhanceCL/UpdateRequestForm': Path<'write', LimitUpdate, { Customer: LoadedLimit }>
  'EnhanceCL/SubmitApprovalForm': Path<'write', BulkDecision, null>
  'EnhanceCL/SubmitRejectionForm': Path<'write', BulkDecision, null>
}

/** Its submit path also takes the bulk rejections. */
type UnblockPaths<Controller extends string> = Record<
  `${Controller}/GetRequestDetails`,
  Path<'read', { RequestCode: string }, LoadedUnblock>
> &
  Record<
    `${Controller}/SubmitRequestForm`,
    Path<'create', UnblockSubmission | BulkDecision, Optional<Filed>>
  > &
  Record<`${Controller}/UpdateRequestForm`, Path<'write', UnblockSubmission, LoadedUnblock>> &
  Record<`${Controller}/Submit${'Approval' | 'Rejection'}Form`, Path<'write', UnblockDecision, null>>

export interface UnblockService extends UnblockPaths<'UnblockCustomerNew' | 'UnblockCustomer'> {
  'UnblockCustomerNew/RequesterSummary': CategorySummary
  'UnblockCustomerNew/GetRequestForm': Path<'read', ByCustomer & ByRequest, LoadedUnblock>
  'UnblockCustomerNew/GetRequestFormCompleted': Path<'read', ByCustomer & ByRequest, LoadedUnblock>

  'UnblockCustomer/RequesterSummary': Path<'read', { Employee_Code: string }, SummaryLists>
  'UnblockCustomer/GetRequestForm': Path<'read', ByCustomer, LoadedUnblock>
  'UnblockCustomer/GetRequestFormCompleted': Path<'read', ByRequest, LoadedUnblock>
}

export type UnblockFormName = 'UnblockCustomer' | 'IBUnblockCustomer'

/** What the service knows, works out or is told by approvers. */
type LeftOut =
  | Exclude<keyof CreditRequest, 'Customer_Code'>
  | keyof FinanceDetails
  | `Increase_${string}`
  | `Default_${string}`
  | `New_Exposure_${string}`
  | 'Customer_Proposed_CL_Pct'
  | 'Is_Increase'
  | 'Attachments'
  | 'DEVICE_UID'

declare module '@/device/sync/outboundKinds' {
  interface OutboundRequests {
    ECLMaster: Omit<LimitService['EnhanceCL/SubmitRequestForm']['request'], LeftOut>
    UBLMaster: Omit<UnblockSubmission, LeftOut | 'Overdue_Flag' | 'OD_Aging_Days' | 'Reason_For_Block'>
  }
}
