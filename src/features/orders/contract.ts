// What the domestic and the IB/EX order have in common on the wire.
import type { ApprovalRow } from '@/core/approval'
import type { Figure } from '@/core/money'

/** Pending, completed, rejected, approved and not yet released, partly released, refused by the ERP. */
export type OrderStatus = '1' | '2' | '3' | '4' | '5' | '6'

/** Of every request that the service holds. */
export interface RequestHead {
  REQUEST_CODE: string
  Customer_Name?: string
  Requestor_Name?: string
  Shipping_Address?: string
  Overall_Status: OrderStatus
  /** The status in words. */
  Order_Status?: string
  Reject_Reason?: string
  /** "1" for the present approver. */
  CheckApprover?: Figure
  Approval_Heirarchy: ApprovalRow[]
}

export interface OrderListRow extends Partial<
  Pick<RequestHead, 'Customer_Name' | 'Overall_Status' | 'Order_Status'>
> {
  Request_Code: string
  Customer_Code?: string
  Request_Date?: string
  Total_Order_Price?: Figure
}

export interface ShippingDetail {
  Shipping_Code: string
  Address: string
  City: string
  PinCode: string
  /** The depot that supplies the address. */
  Depot_Code: string
  Depot_Name: string
}
