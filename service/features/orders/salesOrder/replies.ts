// A second-generation order as the lists and the summary get it.
import { formatNumber } from '@/core/money'
import type { SalesOrderRecord, StoredLine, TSOrderRow } from '@/features/orders/salesOrder/contract'
import { calculateCartTotal, pricedStoredLine } from '@/features/orders/salesOrder/pricing'
import { joinedDepots } from '@/features/orders/salesOrder/split'
import { approvalRowsOf, mayDecide, rejectionOf, statusTextOf } from '../../../server/approvals'
import { dateText, type Depot, type Employee } from '../../../company'
import { discountDataOf } from './products'
import { categoryOf, stockOf, type SalesOrder, type SalesOrderLine } from './records'

export const depotItemOf = ({ id, title }: Depot) => ({ Depot_Code: id, Depot_Name: title })

/**
 * Gives 'category: reason', the category alone when there is no reason, and an empty text for an
 * order that wasn't rejected.
 */
const rejectionTextOf = ({ approval }: SalesOrder) =>
  [rejectionOf(approval)?.category, rejectionOf(approval)?.reason].filter(Boolean).join(': ')

function statusOf(order: SalesOrder) {
  const category = categoryOf(order)
  // A rejected order has nothing pending and so falls into the category Unprocessed. Without this
  // check first it would read 'Short closed'. Past this line the category can't be Open, which is
  // why the table below has no entry for it.
  if (category === 'Open' || rejectionOf(order.approval)) return statusTextOf(order.approval)
  return {
    Processing: 'Awaiting stock',
    Processed: 'Processed',
    ParentOrders: 'Split',
    Unprocessed: 'Short closed',
  }[category]
}

/**
 * A rejection hides any closed quantity, and a line with neither gets an empty text.
 */
function lineStatusOf(order: SalesOrder, { closedShort }: SalesOrderLine) {
  if (rejectionOf(order.approval)) return `Rejected. ${rejectionTextOf(order)}`
  return closedShort ? `Closed short by ${formatNumber(closedShort)}.` : ''
}

/**
 * Discounts go out with a minus sign, unlike those of the product list. The stock is read anew at
 * each call and summed over the order's depots, so it can differ between two views of one order.
 */
const storedLinesOf = (order: SalesOrder) =>
  order.lines.map((line): StoredLine => ({
    materialCode: line.material.code,
    iProductModelId: line.material.code,
    materialName: line.material.name,
    orderQty: line.quantity,
    pendingQty: line.pending,
    OrderStatusDesc: lineStatusOf(order, line),
    materialUnitValue: line.price,
    gstPerc: line.gstPerc,
    discountData: discountDataOf(line, -1),
    stock: stockOf(order.depots, line.material.code),
  }))

/**
 * The total is worked out from the stored lines at each call. A line that can't be priced is left
 * out of it by the empty list.
 */
export const listRowOf = (order: SalesOrder): TSOrderRow => ({
  Request_Code: order.code,
  Customer_Code: order.customer.code,
  Customer_Name: order.customer.name,
  Request_Date: dateText(order.day),
  Total_Value: calculateCartTotal(storedLinesOf(order).flatMap((line) => pricedStoredLine(line) ?? []))
    .TotalValue,
  Order_Status: statusOf(order),
})

/**
 * The user only decides CheckApprover. Whether that user may read the order at all is for the
 * caller to settle.
 */
export function recordOf(order: SalesOrder, user: Employee): SalesOrderRecord {
  // An order can draw on several depots, while the record has room for one code and one name.
  const { Depot_Code, Depot_Name } = joinedDepots(order.depots.map(depotItemOf))
  return {
    orderNo: order.code,
    depotCode: Depot_Code,
    depotName: Depot_Name,
    etaDate: dateText(order.expectedOn),
    cartDetail: storedLinesOf(order),
    Approval_Heirarchy: approvalRowsOf(order.approval),
    isNewOrder: false,
    poStatusText: statusOf(order),
    poStatusTextVisible: true,
    category: categoryOf(order),
    CheckApprover: mayDecide(user, order.approval) ? '1' : '0',
    customerName: order.customer.name,
    requesterName: order.approval.requester.name,
    orderDate: dateText(order.day),
    shippingCode: order.shippingCode,
    rejectReason: rejectionTextOf(order),
    parentOrderNo: order.parent?.code ?? '',
    fromCustomerCode: order.ipt?.customer.code,
    fromCustomerName: order.ipt?.customer.name,
    returnCode: order.ipt?.returnCode,
    childOrderNos: order.children.map(({ code }) => code).join(', '),
  }
}
