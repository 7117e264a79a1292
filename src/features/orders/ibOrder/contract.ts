import type { Attachment } from '@/core/files'
import type { Figure } from '@/core/money'
import type { Draft, Optional, ServiceReply } from '@/core/service'
import type { OrderListRow, RequestHead } from '../contract'
import type { LineType } from '../lineKinds'

export interface Currency {
  Currency_Type: 'INR (₹)' | 'USD ($)'
  /** Rupees for a dollar; empty on an order in rupees. */
  USD_Conversion_Rate?: string | null
}

export interface DepotStock {
  Depot_Name: string
  Depot_Stock: Figure
}

/** What a line takes over from its product. */
interface ProductFacts {
  Material_Code: string
  Material_Name: string
  /** The customer's own depot first. */
  DepotList: DepotStock[]
}

/** A stored line may come without them. */
interface UnitFacts {
  Material_UOM: string
  /** 1 when the unit is ordered in whole numbers only. */
  IsUOMInt: Figure
  /** Rupees for a unit: the net realised value that a price should reach. */
  Approved_NRV: Figure
}

export interface IBProductLine extends ProductFacts, UnitFacts {
  PG_Code: string
  /** In rupees. */
  Price: Figure
}

/** What a dispatch row and a depot entry have in common: one depot's share of a line. */
interface Share {
  Item_Qty: string
  Item_Value: Figure
  /** "Immediate", or the day of a scheduled dispatch. */
  Dispatch_Date: string
  IsOpportunity: Figure
  IsSplited: Figure
}

/** A row that stands for a stored entry carries what the service knows that entry by. */
export interface DispatchRow
  extends Share, Optional<Pick<DepotEntry, 'Is_SendToSap' | 'Sap_Info' | 'Mat_UID' | 'Is_Detail'>> {
  Dispatch_Location: string
  Current_Stock: Figure
  /** "1" among the dispatch rows, "2" in a split. */
  TableData: '1' | '2'
  PlaceImmediate: 'Immediate' | ''
}

/** The unit that is released to the ERP. */
export interface DepotEntry extends Share {
  Depot_Name: string
  Sap_Info: string
  /** By which the service knows an entry, or several of them; empty on a new one. */
  Mat_UID: string
  Is_Detail: Figure
  Is_SendToSap?: Figure | null
  /** "0" and "1" pending, "2" completed, "3" rejected, "6" refused by the ERP. */
  Overall_Status?: string | null
  Sap_SO?: string | null
  /** The day of its release. */
  Immediate_Date?: string | null
  /** Ticked for release. */
  isSendToSapSelected?: boolean | null
  REQUEST_CODE?: string | null
}

/** A dispatch that has been submitted. The line may hold a depot entry for it too. */
export interface SubmittedRecord {
  Sap_SO: string
  Dispatch_Location: string
  Item_Qty: Figure
  Item_Value: Figure
}

export interface ScheduleEntry {
  Dispatch_Date: string
  Qty: string
}

export interface IBCartLine extends ProductFacts, Optional<UnitFacts> {
  Request_Code: string
  /** Names a line that the service holds: a product may stand in an order twice. */
  Line_No?: Figure | null
  Qty: string
  /** For a unit, in the order's currency, as all its values are. */
  Price?: string | null
  Total_Order_Price: Figure
  /** In percent. */
  PriceVsApprovedNRV: Figure
  Delivery_Request_Date: string
  Requestor_Remarks: string
  Dispatch_Type: string
  IsOpportunity: '0' | '1'
  DispatchScheduleDetail: ScheduleEntry[]
  ListData?: DispatchRow[] | null
  Order_Detail_List: DepotEntry[]
  Submitted_Records?: SubmittedRecord[] | null
  /** What is planned or submitted so far, and the value of the rest. */
  PTD_Qty?: Figure | null
  PTD_Value?: Figure | null
  Balance_Value?: Figure | null
  /** What the ERP has not taken yet. */
  Balance_Qty: Figure
  Is_Short_Closed: Figure
  Overall_Status?: string | null
  Order_Status?: string | null
  Sales_So_Number?: string | number | null
  Bill_Doc_No?: string | number | null
  SAP_REMARKS?: string | null
  /** For the screens; never sent. */
  type?: LineType | null
}

export interface IBOrder extends Currency {
  Customer_Code: string
  Customer_Name?: string | null
  /** As typed for a new order. The service gives it back as `Order_Reference_No`. */
  OrderRefNo?: string | null
  Order_Reference_No: string
  PO_Date: string
  SO_Request_Date: string
  Expected_Delivery_Date: string
  Freight: string
  Payment_Terms: string
  Shipping_Code: string
  TermsShipment: string
  /** In rupees. */
  Available_CL?: Figure | null
  /** On a stored order `Attachment` is the file's address, not its content. */
  AttachmentArr: (Attachment & { label?: 'new' | null })[]
  /** "(2)" */
  AttachmentLength?: string | null
  Cart: IBCartLine[]
  Total_Order_Price?: Figure | null
  /** The products of the lines that were removed in the summary. */
  Deleted: string[]
  DEVICE_UID?: string | null
}

export interface NewIBOrder extends IBOrder {
  Customer_Name: string
  OrderRefNo: string
  /** For the screens; never sent. */
  draft: Draft
}

/** A request that the service holds. */
export interface IBOrderDetails extends IBOrder, RequestHead {}

export type IBRequestList =
  | 'MyPending'
  | 'InProgress'
  | 'UnActioned'
  | 'Actioned'
  | 'completed_orders'
  | 'PartiallyCompleted'
  | 'Error_orders'
  | 'rejected_orders'

export type IBOrderListRow = OrderListRow & Optional<Pick<Currency, 'Currency_Type'>>

export interface IBOrderService {
  'IBOrder/GetProductList': {
    kind: 'read'
    request: {
      LOB_Code: string
      PG_Code: string
      PC_Code: string
      Customer_Code: string
      Employee_Code: ''
    }
    reply: ServiceReply<IBProductLine[]> & { Customer_LOB?: string | null }
  }
  'IBOrder/GetMasters': {
    kind: 'read'
    request: { Customer_Code: string }
    reply: ServiceReply<{
      Customer_Name: string
      Available_CL: Figure
      Payment_Terms: string[]
      TermsShipment: string[]
    }>
  }
  'IBOrder/GetFreightDetails': {
    kind: 'read'
    request: { Customer_Code: string }
    reply: ServiceReply<{ Freight: string[] }>
  }
  'IBOrder/SubmitOrder_New': {
    kind: 'create'
    request: IBOrder
    reply: ServiceReply<{ REQUEST_CODE: string }>
  }
  'IBOrder/RequestSummary': {
    kind: 'read'
    request: { Employee_Code: string }
    reply: ServiceReply<Record<IBRequestList, IBOrderListRow[]>>
  }
  'IBOrder/GetOrderDetails_New': {
    kind: 'read'
    request: { Request_Code: string; Employee_Code: string }
    reply: ServiceReply<IBOrderDetails>
  }
  'IBOrder/ApproveOrder': {
    kind: 'write'
    request: IBOrderDetails & { ApproverCode: string }
    reply: ServiceReply<null>
  }
  'IBOrder/RejectOrder': {
    kind: 'write'
    request: { Request_Code: string; Comment: string }
    reply: ServiceReply<null>
  }
  'IBOrder/SendToSap': {
    kind: 'write'
    /** `Cart` holds only the entries to release, under their lines. */
    request: IBOrderDetails & { Scheme_Code: 'NA'; Exp_Delivery_Date: string }
    reply: ServiceReply<null>
  }
  /** Saves a line's new entries, its schedule and its short close. */
  'IBOrder/SaveOrder': {
    kind: 'write'
    request: { REQUEST_CODE: string; Cart: IBCartLine[] }
    reply: ServiceReply<IBOrderDetails>
  }
  /** The rows take the place of the line's entries that are not released yet. */
  'IBOrder/IBSplitOrder': {
    kind: 'write'
    request: Pick<IBCartLine, 'Line_No' | 'Material_Code'> & {
      REQUEST_CODE: string
      SplitOrder: DispatchRow[]
      /** The `Mat_UID`s of those entries, as the user saw them. */
      Replaced: string[]
    }
    reply: ServiceReply<IBOrderDetails>
  }
}
