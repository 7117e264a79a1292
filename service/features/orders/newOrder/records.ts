// The domestic orders that the back end holds, and how one comes about.
import { isDateText } from '../../../server/dates'
import { DOMESTIC_LOBS } from '@/core/roles'
import type { NewOrderCartLine } from '@/features/orders/newOrder/contract'
import { lineValue, orderableLobs } from '@/features/orders/newOrder/rules'
import { startApproval } from '../../../server/approvals'
import {
  standingOf,
  type Company,
  type Customer,
  type Day,
  type Depot,
  type Employee,
  type Material,
} from '../../../company'
import { refuse, type Received } from '../../../server/handler'
import { stockRow } from '../../sync/masterRows'
import { checkedShippingCode, MOST_OF_A_PACK, refuseClosedCustomer, type OrderBasics } from '../common'
import { passToErp, type ErpLine, type ErpOrder } from '../erp'

export interface Supplier {
  depot: Depot
  isVirtual: boolean
}

/**
 * Leaves out the fields that stockFor returns, so an order keeps no stock figures. A field added
 * to that result drops out of the stored line as well.
 */
type Line = Omit<NewOrderCartLine, keyof ReturnType<typeof stockFor>>

export interface Order extends OrderBasics {
  supplier: Supplier
  lines: Line[]
  /** After the last approval. */
  erp?: ErpOrder
}

export type Orders = Map<string, Order>
export type OrderedLine = Partial<Received<NewOrderCartLine>>

/** Goods from anywhere but the customer's own depot need the VP's word as well. */
export function chainFor(company: Company, requester: Employee, customer: Customer, supplier: Supplier) {
  // Compares the depots as objects, so the supplier must hold the customer's own Depot and not a
  // copy of it. placeOrder passes just that, with isVirtual false, so its orders start with three
  // roles.
  const isOwnDepot = supplier.depot === customer.depot && !supplier.isVirtual
  const roles = isOwnDepot ? ['RSM', 'ZM', 'DS'] : ['RSM', 'ZM', 'DS', 'VP']
  return startApproval(company, requester, customer.territory, roles)
}

export function rangeOf(company: Company, customer: Customer) {
  // Split first, so that includes compares whole codes and not pieces of the joined text.
  const lobs = orderableLobs(customer.lob).split(',')
  return [...company.materials.values()].filter(({ lob }) => lobs.includes(lob))
}

/** What the customer's depot has of a pack today. */
export function stockFor({ depot }: Customer, material: Material) {
  // A pack without a stock row counts as zero throughout, which makes checkedLine refuse any
  // virtual quantity of it.
  const stock = stockRow(depot, material)
  return {
    Current_Stock: stock?.Current_Stock ?? 0,
    Near_Expiry: stock?.Near_Expiry ?? 0,
    Transit_Stock: stock?.Transit_Stock ?? 0,
    Virtual_Depot_Code: stock?.Virtual_Depot_Code ?? 'NA',
    Virtual_Depot_Stock: stock?.Virtual_Depot_Stock ?? 0,
  }
}

function quantityOf(text: string | undefined, name: string) {
  // Digits only: '12' gives 12, while '-5', '1.5' and '1e3' are refused. A missing or empty text
  // counts as 0, so checkedLine has to catch a line that asks for nothing.
  const isSound = /^\d*$/.test(text ?? '') && Number(text ?? 0) <= MOST_OF_A_PACK
  return isSound ? Number(text ?? 0) : refuse(`The quantity of ${name} is not valid.`)
}

/** Takes only the product and the wishes from the request: the price is the back end's own. */
function checkedLine(company: Company, customer: Customer, line: OrderedLine): Line {
  const material = rangeOf(company, customer).find(({ code }) => code === line.Material_Code)
  const Price = material && customer.depot.prices.get(material.code)
  // A pack outside the customer's range and one that the depot has no price for, or a price of 0,
  // get the same refusal.
  if (!material || !Price) refuse(`Product ${line.Material_Code} is not sold to this customer.`)

  const { name } = material
  const own = quantityOf(line.Qty, name)
  const virtual = quantityOf(line.Virtual_Depot_Qty, name)
  const isOpportunity = line.IsOpportunity === '1'
  if (own + virtual === 0) refuse(`${name} has no quantity.`)
  // An opportunity may take nothing from the virtual depot. With 30 in the virtual depot, an
  // ordinary line passes with 30 and fails with 31, and an opportunity fails with 1.
  if (virtual > (isOpportunity ? 0 : stockFor(customer, material).Virtual_Depot_Stock))
    refuse(`The virtual depot can't supply ${virtual} of ${name}.`)
  if (isOpportunity && !isDateText(line.Delivery_Request_Date)) refuse(`${name} has no delivery date.`)

  // Quantities go back to text: 10 and 5 become '10', '5' and a total of '15'. No virtual share is
  // '' and not '0'. A delivery date sent with an ordinary line is dropped.
  return {
    Material_Code: material.code,
    Material_Name: name,
    Qty: String(own),
    Virtual_Depot_Qty: virtual ? String(virtual) : '',
    Total_Order_Qty: String(own + virtual),
    IsOpportunity: isOpportunity ? '1' : '0',
    Delivery_Request_Date: isOpportunity ? line.Delivery_Request_Date! : '',
    Requestor_Remarks: String(line.Requestor_Remarks ?? ''),
    Price,
  }
}

export function checkedLines(company: Company, customer: Customer, cart: OrderedLine[] | undefined) {
  if (!Array.isArray(cart)) refuse('The order has no products.')
  const lines = cart.map((line) => checkedLine(company, customer, line))
  if (new Set(lines.map(({ Material_Code }) => Material_Code)).size < lines.length)
    refuse('A product stands twice in the order.')
  return lines
}

interface Wish {
  requester: Employee
  customer: Customer
  day: Day
  cart: OrderedLine[] | undefined
  /** The customer's first address when empty. */
  shippingCode?: string
}

/**
 * Whatever can refuse the wish runs before the order enters the map, so a refused wish leaves no
 * order behind and uses up no number.
 */
export function placeOrder(company: Company, orders: Orders, wish: Wish): Order {
  const { requester, customer, day } = wish
  if (!DOMESTIC_LOBS.includes(customer.lob)) refuse(`${customer.name} is not a domestic customer.`)
  refuseClosedCustomer(customer)

  const supplier = { depot: customer.depot, isVirtual: false }
  // The number follows from the size of the map: NO100001 for the first order, NO100003 for the
  // third. Orders must therefore stay in the map, or a number would be given twice.
  const order: Order = {
    code: `NO${100_001 + orders.size}`,
    customer,
    day,
    shippingCode: checkedShippingCode(customer, wish.shippingCode),
    supplier,
    lines: checkedLines(company, customer, wish.cart),
    availableCredit: standingOf(company, customer).availableCredit,
    approval: chainFor(company, requester, customer, supplier),
  }
  orders.set(order.code, order)
  return order
}

/** What the virtual depot supplies of a pack is a line of its own. */
function erpLinesOf({ materials }: Company, { supplier, lines }: Order): ErpLine[] {
  // A line with 10 of its own and 5 virtual becomes two ERP lines, each valued by its own
  // quantity. A share of 0 is filtered out, so an ordinary line without virtual goods gives just
  // one.
  return lines.flatMap((line): ErpLine[] => {
    const isOpportunity = line.IsOpportunity === '1'
    const open = isOpportunity ? 'scheduled' : 'open'
    // A refusal outranks the schedule of an opportunity, and it holds for both shares of the line.
    const state = line.Overall_Status === '6' ? 'refused' : open
    const ownKind = supplier.isVirtual ? 'virtual' : 'ordinary'
    const shares = [
      { quantity: Number(line.Qty), kind: isOpportunity ? 'opportunity' : ownKind },
      { quantity: Number(line.Virtual_Depot_Qty), kind: 'virtual' },
    ] as const
    return shares
      .filter(({ quantity }) => quantity > 0)
      .map((share) => ({
        ...share,
        state,
        material: materials.get(line.Material_Code)!,
        amount: lineValue({ Price: line.Price, Total_Order_Qty: share.quantity }),
      }))
  })
}

/**
 * Turns NO100001 into the ERP number 4100100001 and keeps the result on the order. It doesn't look
 * at the approval, so the caller must have seen the last one.
 */
export function execute(company: Company, order: Order, day: Day) {
  order.erp = passToErp(company, {
    number: order.code.replace('NO', '4100'),
    customer: order.customer,
    day,
    depots: [order.supplier.depot],
    lines: erpLinesOf(company, order),
  })
  return order.erp
}
