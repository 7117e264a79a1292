// The second-generation orders that the back end holds, and what the ERP, which it plays, makes of them.
import { sumOf } from '@/core/lists'
import type { OrderCategoryName } from '@/features/orders/salesOrder/contract'
import { amountsOf, pricedProduct, quantitySum } from '@/features/orders/salesOrder/pricing'
import { outcomeOf, startApproval, type Approvable } from '../../../server/approvals'
import {
  addDays,
  type Company,
  type Customer,
  type Day,
  type Depot,
  type Employee,
  type Material,
} from '../../../company'
import { refuse } from '../../../server/handler'
import { businessOf } from '../../../server/places'
import { checkedShippingCode, stockAt } from '../common'
import { passToErp, type ErpOrder } from '../erp'
import { listedProduct, offerOf, type Offer } from './products'

export interface SalesOrderLine extends Offer {
  quantity: number
  /** Neither executed nor given up. */
  pending: number
  closedShort: number
}

/** Where the goods of an IPT order lie. */
export interface IptSource {
  customer: Customer
  returnCode: string
}

export interface SalesOrder extends Approvable {
  code: string
  customer: Customer
  day: Day
  expectedOn: Day
  shippingCode: string
  ipt?: IptSource
  depots: Depot[]
  lines: SalesOrderLine[]
  /** Once all of it is executed. */
  erp?: ErpOrder
  parent?: SalesOrder
  children: SalesOrder[]
}

export type SalesOrders = Map<string, SalesOrder>

interface Wish {
  requester: Employee
  customer: Customer
  day: Day
  lines: { material: Material; quantity: number }[]
  /** The customer's first address when absent. */
  shippingCode?: string
  ipt?: IptSource
}

const CHAIN = ['RSM', 'ZM', 'DS']
const DELIVERY_DAYS = 5

/** Prices the order and starts its approval. Whether the customer may have these goods is the caller's to check. */
export function placeSalesOrder(company: Company, orders: SalesOrders, wish: Wish): SalesOrder {
  const { requester, customer, day } = wish
  // Not by the customer's line: the IB/EX managers' menu has no way to this order, so it would wait for ever.
  const roles = businessOf(requester) === 'ibex' ? CHAIN.map((role) => `${role}_IBEX`) : CHAIN
  const order: SalesOrder = {
    code: `SO${100_001 + orders.size}`,
    customer,
    day,
    expectedOn: addDays(day, DELIVERY_DAYS),
    shippingCode: checkedShippingCode(customer, wish.shippingCode),
    ipt: wish.ipt,
    depots: [customer.depot],
    lines: wish.lines.map(({ material, quantity }) => ({
      ...offerOf(customer, material),
      quantity,
      pending: quantity,
      closedShort: 0,
    })),
    children: [],
    approval: startApproval(company, requester, customer.territory, roles),
  }
  orders.set(order.code, order)
  return order
}

export const stockOf = (depots: readonly Depot[], materialCode: string) =>
  sumOf(depots, (depot) => stockAt(depot, materialCode))

function valueOf({ customer }: SalesOrder, line: SalesOrderLine) {
  const priced = pricedProduct(listedProduct(customer, line), line.quantity)
  const { productAmountValue, totalDiscountValue, gstAmount } = amountsOf(priced)
  return productAmountValue - totalDiscountValue + gstAmount
}

function execute(company: Company, order: SalesOrder, day: Day) {
  order.erp = passToErp(company, {
    number: order.code.replace('SO', '43').replace('-', '0'),
    customer: order.customer,
    day,
    depots: order.ipt ? [] : order.depots,
    lines: order.lines.map((line) => ({
      material: line.material,
      quantity: line.quantity,
      amount: valueOf(order, line),
      kind: 'ordinary',
      state: 'open',
    })),
  })
}

/** The goods of an IPT order lie with the customer who returned them. */
const isInStock = ({ depots, lines, ipt }: SalesOrder) =>
  !!ipt || lines.every(({ material, quantity }) => quantity <= stockOf(depots, material.code))

/** After every decision: an approved order is executed when its depot has all of it, and a rejected one ends. */
export function followDecision(company: Company, order: SalesOrder, day = company.today) {
  const outcome = outcomeOf(order.approval)
  if (outcome === 'approved' && isInStock(order)) execute(company, order, day)
  if (order.erp || outcome === 'rejected') order.lines.forEach((line) => (line.pending = 0))
}

export function categoryOf(order: SalesOrder): OrderCategoryName {
  if (outcomeOf(order.approval) === 'pending') return 'Open'
  if (order.erp) return 'Processed'
  if (order.lines.some(({ pending }) => pending > 0)) return 'Processing'
  return order.children.length ? 'ParentOrders' : 'Unprocessed'
}

interface Split {
  depots: Depot[]
  day: Day
  /** When the order is, unless it says otherwise. */
  expectedOn?: Day
  quantities: Map<SalesOrderLine, number>
}

/** Makes an executed order of these quantities of the order's lines. */
export function splitOff(
  company: Company,
  orders: SalesOrders,
  order: SalesOrder,
  { depots, day, expectedOn = order.expectedOn, quantities }: Split,
) {
  if (!quantities.size) refuse('The split has no quantities.')
  for (const [{ material, pending }, quantity] of quantities)
    if (quantity > pending) refuse(`Only ${pending} of ${material.name} are pending.`)

  const child: SalesOrder = {
    ...order,
    code: `${order.code}-${order.children.length + 1}`,
    day,
    expectedOn,
    depots,
    lines: [...quantities].map(([line, quantity]) => ({ ...line, quantity, pending: 0 })),
    parent: order,
    children: [],
  }
  execute(company, child, day)
  for (const [line, quantity] of quantities) line.pending = quantitySum(line.pending, -quantity)
  order.children.push(child)
  orders.set(child.code, child)
  return child
}

export function closeShort({ lines }: SalesOrder) {
  for (const line of lines) {
    line.closedShort = line.pending
    line.pending = 0
  }
}
