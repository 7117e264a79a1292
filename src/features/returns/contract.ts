import type { ApprovalRow } from '@/core/approval'
import type { Category, SummaryType } from '@/core/categories'
import type { Attachment } from '@/core/files'
import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'

export interface NamedCustomer {
  Customer_Code: string
  Customer_Name: string
}

/** Whether the goods go on to a second customer. A plain return has 0, "NA" and "NA". */
export interface IptMarking {
  IsFromIPT: 0 | 1
  ToCustomerCode: string
  ToCustomerName: string
}

/** What a reply may tell about a request beside its lines or invoices. */
export interface RequestHead extends Optional<Omit<IptMarking, 'IsFromIPT'>> {
  Customer_Code: string
  Customer_Name?: string | null
  Request_Date?: string | null
}

export interface ReturnRow extends RequestHead {
  Request_Code: string
  Return_Value?: Figure | null
}

/** A category's rows, under the names of its blocks. */
export type Blocks = Record<string, { BlockDetail: ReturnRow[] }>

export interface InvoiceRow {
  Invoice_Number: string
  Invoice_Date: string
  Invoice_Amount: Figure
  Status_Code: string
  Status_Remark: string
  /** 1 for a row that the user has typed. */
  Manual_Flag: Figure
}

export interface InvoiceSelection extends NamedCustomer {
  Invoice_List: InvoiceRow[]
}

export interface RequestKey {
  Customer_Code: string
  Request_Code: string
}

export interface RequestedInvoices extends RequestHead {
  Invoice_List: InvoiceRow[]
}

export interface LineBatch {
  Line_Item_Number: string
  Batch_Number: string
  Batch_Expiry: string
  Batch_Quantity: Figure
  Return_Qty: Figure
  /** By other returns that were approved. */
  Returned_Qty?: Figure | null
  /** 0 when the batch can't be returned. */
  Feasibility_Flag: Figure
}

/** One material of one invoice. */
export interface ReturnLine {
  Request_Code: string
  Material_Code: string
  Material_Name?: string | null
  Unit?: string | null
  Invoice_Number: string
  Invoice_Date?: string | null
  /** The description of its return category. */
  Return_Reason_Desc: string
  Return_Reason: string
  Return_Qty: Figure
  Return_Value?: Figure | null
  Total_Penalty_Value?: Figure | null
  /** 1 undecided, 2 approved, 3 rejected. */
  Status: Figure
  Reason_For_Reject: string
  Is_Ret_Requestor: Figure
  Is_Material_Received: Figure
  MaterialReceivedStatus?: { Material_Received_Remarks: string } | null
  Approval_Heirarchy: ApprovalRow[]
  BatchDetail: LineBatch[]
}

export interface ReturnCategory {
  ID: string | number
  Description: string
}

export interface ReturnRecord extends RequestHead {
  Parent_Request_Code: string
  ReasonDescription: ReturnCategory[]
  InvoiceDetail: ReturnLine[]
}

export interface LineKey {
  Customer_Code: string
  Parent_Request_Code: string
  Material_Code: string
  Invoice_Number: string
}

export interface BatchKey extends LineKey {
  Batch_Number: string
  Line_Item_Number: string
  /** The batch's position in its line, from 0. */
  indexKey: string
}

/** A stored one holds its address. One that was just picked holds its content, and has a `label`. */
export interface ConditionImage extends Attachment {
  label?: number | null
}

export interface BatchCondition {
  Name: string
  /** A quantity, not an amount. */
  Return_Value: Figure
  /** "INR" is rupees for each unit returned; anything else a percentage of the returned value. */
  Proposed_Penalty_Unit: string
  Policy_Penalty: Figure
  Proposed_Penalty: Figure
  Penalty_Value: Figure
  attachArray: ConditionImage[]
}

/** A deviation gives the reason for an option that is not the batch's default. */
export interface BatchChoices {
  GST_Option: string
  GST_Deviation: string
  Freight_Option: string
  Freight_Deviation: string
}

export interface BatchRecord extends Optional<BatchChoices> {
  Batch_Qty: Figure
  Batch_Value: Figure
  /** The keys of the default options. */
  GST: string
  Default_Freight: string
  BatchCondition: BatchCondition[]
  Material_Name?: string | null
  Unit?: string | null
  Batch_Expiry?: string | null
  /** By other returns that were approved. */
  Returned_Qty?: Figure | null
}

export interface BatchTotals {
  Return_Qty: number
  Return_Value: number
  Total_Penalty_Value: number
}

export interface BatchSave extends BatchKey, BatchChoices, BatchTotals {
  Employee_Code: string
  BatchCondition: BatchCondition[]
}

export interface InfoRequest extends Omit<LineKey, 'Parent_Request_Code'> {
  Sub_Type: 'LineItem' | 'Trend'
  Employee_Code: string
}

export interface TrendMonth {
  Month: string
  Quantity: Figure
  Value: Figure
}

export interface SalesDetail {
  Customer_Name?: string | null
  Material_Name?: string | null
  Unit?: string | null
  LineItem?: {
    Invoice_Date: string
    Quantity: Figure
    Price: Figure
    Value: Figure
    /** By approved returns. */
    Returned_Qty: Figure
  } | null
  Trend: TrendMonth[]
}

export interface ReceiveStatus extends LineKey {
  Request_Code: 'NA'
  Employee_Code: string
  Received_Status: string
  Material_Received_Remarks: string
}

interface OwnRequest {
  Employee_Code: string
  Parent_Request_Code: string
  Customer_Code: string
}

export type SubmittedLine = Pick<
  ReturnLine,
  'Material_Code' | 'Request_Code' | 'Return_Reason' | 'Return_Reason_Desc'
>

export interface ReturnSave extends OwnRequest, IptMarking {
  InvoiceDetail: (SubmittedLine & {
    Invoice_Number: string
    BatchDetail: Omit<LineBatch, 'Feasibility_Flag'>[]
  })[]
}

export interface ReturnSubmit extends OwnRequest {
  InvoiceDetail: SubmittedLine[]
}

export interface LineDecision extends Omit<SubmittedLine, 'Material_Code'> {
  Employee_Code: string
  Employee_Role: string
  Overall_Status: Figure
  Parent_Request_Code: string
  Reject_Reason: string
  /** Only "UpdateApproval" carries the category and the reason. */
  Type: 'NormalApproval' | 'UpdateApproval'
}

export interface InvoiceRequest extends InvoiceSelection, IptMarking {
  Employee_Code: string
}

/** Answered with a text for the user. */
interface Write<Request, Kind = 'write'> {
  kind: Kind
  request: Request
  reply: ServiceReply<string>
}

interface Actor {
  Employee_Code: string
  Employee_Role: string
}

export interface SalesReturnService {
  'SalesReturn/RequestSummary': Read<Actor & { Type: SummaryType; IsFromIPT: 0 | 1 }, Category<Blocks>[]>
  'SalesReturn/ViewPlannedInvoice': Read<RequestKey, RequestedInvoices>
  'SalesReturn/ViewRejectInvoice': Read<RequestKey, RequestedInvoices>
  'SalesReturn/InvoiceBatchDetail': Read<RequestKey & { Block_Type: string }, ReturnRecord>
  'SalesReturn/ViewApproval': Read<RequestKey & { Block_Type: string; Employee_Code: string }, ReturnRecord>
  'SalesReturn/ViewSalesDetail': Read<InfoRequest, SalesDetail>
  'SalesReturn/GetBatchData': Read<BatchKey, BatchRecord>
  /** Answered with the workbook's address. */
  'SalesReturn/GetSRDownloadExcel': Read<Actor, string>
  /** A customer without invoices comes without the list. */
  'SalesReturn/InvoiceList': Read<
    { Customer_Code: string },
    NamedCustomer & { Invoice_List?: InvoiceRow[] | null }
  >
  'SalesReturn/MaterialReceivedStatus': Write<ReceiveStatus>
  'SalesReturn/DeleteBatch': Write<{ Data: BatchKey[] }>
  'SalesReturn/SaveBatch': Write<BatchSave>
  'SalesReturn/SaveReturnRequest': Write<{ Data: ReturnSave[] }>
  'SalesReturn/SubmitReturnRequest': Write<{ Data: ReturnSubmit[] }>
  'SalesReturn/SubmitApproval': Write<{ Data: LineDecision[] }>
  'SalesReturn/SaveInvoiceRequest': Write<InvoiceRequest, 'create'>
}
