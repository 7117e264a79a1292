import type { ApprovalRow, RequestList } from '@/core/approval'
import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'
import type { OrderListRow, RequestHead, ShippingDetail } from '../contract'
import type { LineType } from '../lineKinds'

/** Price and stock are those of the customer's depot. */
export interface NewOrderProductRow {
  Material_Code: string
  Material_Name: string
  PG_Code: string
  PC_Code: string
  Price: Figure
  Current_Stock: Figure
  Transit_Stock: Figure
  /** Ordered and not yet delivered. */
  InProgress: Figure
  Near_Expiry: Figure | null
  Virtual_Depot_Code: string | null
  Virtual_Depot_Stock: Figure
  /** The customer's, so the same on every row. */
  Available_CL: Figure
}

export interface NewOrderCartLine {
  Request_Code?: string | null
  Material_Code: string
  Material_Name: string
  Qty: string
  Virtual_Depot_Qty: string
  Total_Order_Qty: string
  /** With `Requestor_Remarks`, only on an opportunity: a later requirement, which draws on no virtual depot. */
  Delivery_Request_Date: string
  Requestor_Remarks: string
  IsOpportunity: '0' | '1'
  Virtual_Depot_Code: string
  Price: Figure
  Current_Stock: Figure
  Near_Expiry: Figure
  Transit_Stock: Figure
  Virtual_Depot_Stock: Figure
  Total_Qty?: number | null
  TotalPrice?: number | null
  TEMP_REQUEST_CODE?: string | null
  /** "6" on a line that the ERP has refused, for the reason in `SAP_REMARKS`. */
  Overall_Status?: string | null
  SAP_REMARKS?: string | null
  /** For the screens; never sent. */
  product?: NewOrderProductRow | null
  /** For the screens; never sent. */
  type?: LineType | null
}

export interface NewOrderRequest {
  /** Only on an order that was saved on the device. */
  TEMP_REQUEST_CODE?: string | null
  REQUEST_CODE?: string
  Customer_Code: string
  Requestor_Code: string
  Request_Date: string
  Scheme_Code: string
  Shipping_Code: string
  Ordering_Depot?: string | null
  Ordering_Depot_Name?: string | null
  Supplying_Depot?: string | null
  Supplying_Depot_Name?: string | null
  Cart: NewOrderCartLine[]
  TOVA_Remarks: string
  Total_Order_Price?: string | null
  Available_CL?: Figure | null
  CL_Flag?: 0 | 1 | null
  color?: 'green' | 'red' | null
  DEVICE_UID?: string | null
}

/** A request that the service holds. */
export interface OrderDetails extends NewOrderRequest, RequestHead {
  REQUEST_CODE: string
  Sales_So_Number?: string | null
  Bill_Doc_No?: string | null
  /** The day on which the last approval passed the order on to the ERP. */
  Auto_Complete_Date?: string | null
  New_Depot_Code?: string | null
  IsVirtualDepot?: Figure | null
}

export interface PlanningRecord {
  Material_Code: string
  Material_Name: string
  Forecast: Figure
  Adhoc: Figure
  Last_Month_Pendency: Figure
  Supply_Requirement: Figure
  I_Stock: Figure
  Pendency_For_This_Month: Figure
  Dispatched_To_Depot_Till_Week: Figure
  Virtual_Depot_Stock: Figure
  Virtual_Depot_Sales: Figure
  Dispatch_Qty_This_Week: Figure
  Balance_Pendency: Figure
}

export interface OfferedDepot {
  Depot_Code: string
  Depot_Name?: string | null
  IsVirtualDepot: Figure
  Products: PlanningRecord[]
}

export interface DepotOffer {
  /** The order's present depot. */
  Depot_Code: string
  depotArr: OfferedDepot[]
}

export interface DepotChange {
  REQUEST_CODE: string
  New_Depot_Code: string
  IsVirtualDepot: Figure
}

export interface NewOrderService {
  'NewOrder/GetProductList': {
    kind: 'read'
    request: { LOB_Code: string; PG_Code: string; PC_Code: string; Customer_Code: string }
    reply: ServiceReply<NewOrderProductRow[]>
  }
  'NewOrder/GetShippingDetails': {
    kind: 'read'
    request: { Customer_Code: string }
    reply: ServiceReply<{ ShippingDetails: ShippingDetail[] }>
  }
  'NewOrder/SubmitOrder': {
    kind: 'create'
    /** An order that has waited on the device names its customer as `CUSTOMER_CODE`. */
    request: Omit<NewOrderRequest, 'Customer_Code'> & { Customer_Code?: string; CUSTOMER_CODE?: string }
    reply: ServiceReply<{ REQUEST_CODE: string }>
  }
  'NewOrder/RequestSummary': {
    kind: 'read'
    request: { Employee_Code: string }
    reply: ServiceReply<Record<RequestList, OrderListRow[]>>
  }
  'NewOrder/GetOrderDetails': {
    kind: 'read'
    request: { Request_Code: string; Employee_Code: string }
    reply: ServiceReply<OrderDetails>
  }
  'NewOrder/ApproveOrder': {
    kind: 'write'
    request: NewOrderRequest & Partial<RequestHead> & { ApproverCode: string }
    reply: ServiceReply<null>
  }
  'NewOrder/RejectOrder': {
    kind: 'write'
    request: { Request_Code: string; Comment: string }
    reply: ServiceReply<null>
  }
  'NewOrder/ChangeDepot': {
    kind: 'read'
    request: { REQUEST_CODE: string }
    reply: ServiceReply<DepotOffer>
  }
  'NewOrder/UpdateDepotAndHerarichy': {
    kind: 'write'
    request: DepotChange
    reply: ServiceReply<{ Approval_Heirarchy: ApprovalRow[] }>
  }
}

declare module '@/device/sync/outboundKinds' {
  interface OutboundRequests {
    NO_Master: Omit<
      NewOrderService['NewOrder/SubmitOrder']['request'],
      'Customer_Code' | 'REQUEST_CODE' | 'TEMP_REQUEST_CODE' | 'DEVICE_UID' | 'color'
    >
  }
}
