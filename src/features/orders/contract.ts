// What the domestic and the IB/EX order have in common on the wire.
import type { ApprovalRow } from '@/core/approval'
import type { Figure } from '@/core/money'
import type { Optional } from '@/core/service'

/** Pending, completed, rejected, approved and not yet released, partly released, refused by the ERP. */
export type OrderStatus = '1' | '2' | '3' | '4' | '5' | '6'

/** Of every request that the service holds. */
export interface RequestHead {
  REQUEST_CODE: string
  Customer_Name?: string | null
  Requestor_Name?: string | null
  Shipping_Address?: string | null
  Overall_Status: OrderStatus
  /** The status in words. */
  Order_Status?: string | null
  Reject_Reason?: string | null
  /** "1" for the present approver. */
  CheckApprover?: Figure | null
  Approval_Heirarchy: ApprovalRow[]
}

export interface OrderListRow extends Optional<
  Pick<RequestHead, 'Customer_Name' | 'Overall_Status' | 'Order_Status'>
> {
  Request_Code: string
  Customer_Code?: string | null
  Request_Date?: string | null
  Total_Order_Price?: Figure | null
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
