import type { ApprovalRow } from '@/core/approval'
import type { Category, SummaryType } from '@/core/categories'
import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'
import type { EnforcerReply } from '@/features/collection/contract'
import type { ShippingDetail } from '../contract'

/** Levels 1 to 6: a description (empty while the level is not in use), a unit ("%" or "INR") and an amount. */
export type DiscountRecord = Partial<Record<`disc${'Desp' | 'Unit' | 'Amt'}${number}`, string | null>>

export interface TSProduct {
  iProductModelId: string | number
  Material_Name: string
  sProductName: string | null
  sProductPrice: Figure
  Current_Stock: Figure
  PC_Code: string
  PG_Code: string
  /** Units in a pack; it may carry blanks. */
  packSize: string | null
  gstPerc: Figure
  cgst: Figure
  sgst: Figure
  productCode: string
  /** Only the first record counts. */
  discountData?: DiscountRecord[] | null
}

export type OrderCategoryName = 'Open' | 'Processing' | 'Unprocessed' | 'Processed' | 'ParentOrders'

export interface TSOrderRow {
  Request_Code: string
  Customer_Code: string
  Customer_Name: string
  Request_Date?: string | null
  Total_Value?: Figure | null
  Order_Status?: string | null
}

/** A line of a new order, as it is submitted. */
export interface CartLine {
  oldMaterialCode: TSProduct['iProductModelId']
  materialCode: TSProduct['iProductModelId']
  materialName: string
  materialValue: number
  materialQty: number
  materialDiscountValue: number
  materialUnitValue: number
  materialCGSTRate: Figure
  materialCGSTValue: 0
  materialSGSTRate: Figure
  materialSGSTValue: 0
  materialIGSTRate: Figure
  /** The whole GST of the line. */
  materialIGSTValue: number
  productCode: string
  isFreeItem: false
  itemPoints: 0
  discountValue: ''
  discountPerc: 0
  stock: Figure
  /** Always empty. */
  scheme: string[]
}

export interface Actor {
  employeeCode: string
  employeeRole: string
}

export interface TSOrderRequest extends Actor {
  Customer_Code: string
  /** The customer's first address when empty. */
  shippingCode: string
  cartDetail: CartLine[]
  totalValue: number
}

export interface StoredLine {
  materialCode: string
  iProductModelId: string | number
  materialName: string | null
  orderQty: Figure
  /** Not yet executed. */
  pendingQty: Figure
  OrderStatusDesc: string
  materialUnitValue?: Figure | null
  gstPerc?: Figure | null
  /** Its amounts come with a minus sign. */
  discountData?: DiscountRecord[] | null
  /** As the order was submitted, in the place of the two above. */
  materialIGSTRate?: Figure | null
  materialDiscountValue?: Figure | null
  /** At the order's own depot. */
  stock?: Figure | null
  /** What the user has entered for a split. */
  dispatchQty?: Figure | null
}

export interface SalesOrderRecord {
  orderNo: string
  depotCode: string
  depotName: string | null
  /** Day-month-year, once it is known. */
  etaDate?: string | null
  cartDetail: StoredLine[]
  Approval_Heirarchy: ApprovalRow[]
  isNewOrder?: unknown
  poStatusText?: string | null
  poStatusTextVisible?: boolean | null
  refHeader?: unknown
  category?: OrderCategoryName | null
  /** "1" for the present approver. */
  CheckApprover?: Figure | null
  customerName?: string | null
  requesterName?: string | null
  orderDate?: string | null
  shippingCode?: string | null
  rejectReason?: string | null
  /** Of an IPT order: the customer with whom the goods lie, and the return that took them from him. */
  fromCustomerCode?: string | null
  fromCustomerName?: string | null
  returnCode?: string | null
  /** Of an order that was split off another. */
  parentOrderNo?: string | null
  /** The orders that were split off this one, joined by ", ". */
  childOrderNos?: string | null
}

export interface OrderFormData {
  balanceCreditLimit: Figure | null
  outstanding: Figure
  overdue: Figure
  Billing_Address?: Pick<ShippingDetail, 'Address' | 'City' | 'PinCode'>[] | null
  Shipping_Address?: ShippingDetail[] | null
}

export type Decision = { mode: 'approve' } | { mode: 'reject'; category: string; reason: string }

export interface ScheduleRow {
  /** Empty until chosen. */
  Collection_Date: string
  Collection_Amount: Figure
  /** "1" for a row added on the device. */
  Status: string
}

export interface CollectionPlan {
  StartDate: string
  MaxTillDate: string
  Schedule_Data: ScheduleRow[]
  CP_Amount: Figure
}

export interface SplitDepot {
  Depot_Code: string
  Depot_Name: string | null
}

export interface SplitLine {
  executeQty: number
  stockQty: Figure | null
  materialCode: StoredLine['iProductModelId']
  orderQty: Figure
}

export type UnsentMember =
  'Approval_Heirarchy' | 'isNewOrder' | 'poStatusText' | 'poStatusTextVisible' | 'refHeader'

/** `depotCode` and `depotName` are those of the chosen depots, joined by ", "; the dates run year-month-day. */
export interface SplitRequest extends Omit<SalesOrderRecord, UnsentMember>, Actor {
  splitDetail: SplitLine[]
  requestCode: string
  dispatchLocation: string
  ETADate: string
  deliveryBy: string
  isSplit: 1
  isEdited: '0'
}

export interface ShortCloseRequest extends Actor {
  requestCode: string
  isSplit: 0
  isShortClose: 1
}

type OfOrder = { Request_Code: string; Customer_Code: string }

export interface SalesOrderService {
  'SalesOrder/RequestSummary': {
    kind: 'read'
    request: Record<'Zone' | 'Region' | 'State' | 'Territory' | 'LOB', 'na'> & {
      Employee_Code: string
      Type: SummaryType
      IsFromIPT: 0 | 1
    }
    reply: ServiceReply<Category<TSOrderRow[]>[]>
  }
  'SalesOrder/ViewOrderDetails': { kind: 'read'; request: OfOrder; reply: ServiceReply<SalesOrderRecord> }
  'SalesOrder/GetOrderFormData': {
    kind: 'read'
    request: { Customer_Code: string }
    reply: ServiceReply<OrderFormData[]>
  }
  'SalesOrder/GetProductList': {
    kind: 'read'
    request: Record<'entityCode' | 'entityLob', string> &
      Record<
        | 'barCodeNumber'
        | 'businessPlaceCode'
        | 'employeeCode'
        | 'employeeRole'
        | 'entityRole'
        | 'entityStateCode'
        | 'moduleType'
        | 'searchParam',
        ''
      >
    reply: ServiceReply<TSProduct[]>
  }
  /** `Data` is a text for the user. */
  'SalesOrder/SubmitSalesOrder': { kind: 'create'; request: TSOrderRequest; reply: ServiceReply<string> }
  'SalesOrder/EditApproveSalesOrder': {
    kind: 'write'
    request: Actor & Decision & { requestCode: string }
    reply: ServiceReply<null>
  }
  'SalesOrder/SplitSalesOrder': {
    kind: 'create'
    request: SplitRequest | ShortCloseRequest
    reply: ServiceReply<{ orderNo: string }>
  }
  'SalesOrder/GetCollectionForm': { kind: 'read'; request: OfOrder; reply: ServiceReply<CollectionPlan> }
  'SalesOrder/SubmitCollectionPlan': {
    kind: 'write'
    request: CollectionPlan & Actor & { Customer_Code: string }
    reply: ServiceReply<null>
  }
  'SalesOrder/GetDepotData': {
    kind: 'read'
    request: OfOrder & { employeeCode: string }
    reply: ServiceReply<SplitDepot[]>
  }
  'SalesOrder/GetDepotWiseStock': {
    kind: 'read'
    request: { depotCode: string; material: { materialCode: string }[] }
    reply: ServiceReply & { Stock: { materialCode: string; currentStock: Figure }[] }
  }
  'SalesOrder/GetEnforcer': { kind: 'read'; request: Actor; reply: ServiceReply<EnforcerReply> }
}
