// The IB/EX orders that the back end holds, how one comes about, and how far it has come.
import { isDateText } from '../../../server/dates'
import { toNumber } from '@/core/money'
import { IB_LOBS } from '@/core/roles'
import type { OrderStatus } from '@/features/orders/contract'
import type {
  Currency,
  DepotEntry,
  IBOrder,
  IBOrderDetails,
  IBOrderListRow,
} from '@/features/orders/ibOrder/contract'
import {
  IMMEDIATE,
  isInDollars,
  isOpen,
  isReleased,
  rateOf,
  RUPEES,
  totalOf,
} from '@/features/orders/ibOrder/rules'
import { mayFollow, outcomeOf, startApproval, statusTextOf } from '../../../server/approvals'
import { dateText, standingOf, type Company, type Customer, type Day, type Employee } from '../../../company'
import { refuse, type Context, type Received } from '../../../server/handler'
import { cartLineOf, checkedLines, depotListOf, type Line, type WishedLine } from './lines'
import { checkedShippingCode, refuseClosedCustomer, requestHeadOf, type OrderBasics } from '../common'
import { depotsFor } from '../depots'
import { passToErp } from '../erp'
import { storeFile } from '../../../server/storedFiles'

type Terms = Pick<
  IBOrder,
  'Order_Reference_No' | 'PO_Date' | 'Expected_Delivery_Date' | 'Freight' | 'Payment_Terms' | 'TermsShipment'
>

export interface Order extends OrderBasics {
  currency: Currency
  terms: Terms
  attachments: IBOrder['AttachmentArr']
  lines: Line[]
}

export type Orders = Map<string, Order>
export type WishedOrder = Partial<Omit<Received<IBOrder>, 'Cart'>> & { Cart?: WishedLine[] }

const CHAIN = ['RSM_IBEX', 'ZM_IBEX', 'DS_IBEX']

export const isExporter = ({ lob }: Customer) => lob === '04'

/**
 * Credit is offered up to the customer's own limit: 60 credit days give 30, 45 and 60, and fewer
 * than 30 give none. `checkedTerms` accepts nothing outside these lists.
 */
export function termsFor(customer: Customer) {
  const credit = [30, 45, 60, 90]
    .filter((days) => days <= customer.creditDays)
    .map((days) => `${days} Days Credit`)
  return isExporter(customer)
    ? {
        Freight: ['Prepaid', 'Collect'],
        Payment_Terms: ['Advance', 'Letter of Credit', ...credit],
        TermsShipment: ['EXW', 'FOB', 'CFR', 'CIF'],
      }
    : {
        Freight: ['Paid', 'To Pay'],
        Payment_Terms: ['Advance', ...credit],
        TermsShipment: ['Ex Depot', 'Door Delivery'],
      }
}

function checkedCurrency(
  customer: Customer,
  { Currency_Type, USD_Conversion_Rate = '' }: WishedOrder,
): Currency {
  // Gives back the shared constant, so a conversion rate sent along with rupees is ignored.
  if (Currency_Type === RUPEES.Currency_Type) return RUPEES
  const currency = { Currency_Type, USD_Conversion_Rate } as Currency
  if (!isInDollars(currency) || !isExporter(customer))
    refuse(`${customer.name} can't order in that currency.`)
  // An absent rate is an empty text by now, which counts as 0 and is refused like a negative one
  // or a word.
  return Number(USD_Conversion_Rate) > 0 ? currency : refuse('The conversion rate is not valid.')
}

function checkedTerms(customer: Customer, wish: WishedOrder): Terms {
  const offered = termsFor(customer)
  const chosen = (term: keyof typeof offered, name: string) =>
    offered[term].find((choice) => choice === wish[term]) ?? refuse(`The order has no valid ${name}.`)
  // Only the delivery date and the terms of shipment may be left out, and both then become empty.
  // They differ on bad input: a faulty delivery date is dropped, while unknown terms of shipment
  // are refused.
  return {
    Order_Reference_No: wish.OrderRefNo || refuse('The order has no reference number.'),
    PO_Date: isDateText(wish.PO_Date) ? wish.PO_Date : refuse('The order has no PO date.'),
    Expected_Delivery_Date: isDateText(wish.Expected_Delivery_Date) ? wish.Expected_Delivery_Date : '',
    Freight: chosen('Freight', 'freight'),
    Payment_Terms: chosen('Payment_Terms', 'payment terms'),
    TermsShipment: wish.TermsShipment ? chosen('TermsShipment', 'terms of shipment') : '',
  }
}

/**
 * The order joins `orders` last, after its checks and its files, so a refusal on the way leaves no
 * half-made order in the map.
 */
export function placeOrder(
  company: Company,
  orders: Orders,
  { requester, customer, day }: { requester: Employee; customer: Customer; day: Day },
  wish: WishedOrder,
): Order {
  if (!IB_LOBS.includes(customer.lob)) refuse(`${customer.name} is not an IB/EX customer.`)
  refuseClosedCustomer(customer)
  // The code counts on the map's size: an empty map gives IB100001, one with nine orders IB100010.
  // Removing an order would make a later code repeat an existing one.
  const order: Order = {
    code: `IB${100_001 + orders.size}`,
    customer,
    day,
    shippingCode: checkedShippingCode(customer, wish.Shipping_Code),
    lines: checkedLines(company, customer, wish.Cart),
    currency: checkedCurrency(customer, wish),
    terms: checkedTerms(customer, wish),
    attachments: [],
    availableCredit: standingOf(company, customer).availableCredit,
    approval: startApproval(company, requester, customer.territory, CHAIN),
  }
  const files = wish.AttachmentArr?.filter(({ Attachment, Extension }) => Attachment && Extension)
  if (!files?.length) refuse('The order has no attachment.')
  // Filled in once the order exists, because the callback on who may have a file reads
  // `order.approval`, and does so when it is asked, not now.
  order.attachments = files.map((file) => storeFile(company, file, (user) => mayFollow(user, order.approval)))
  orders.set(order.code, order)
  return order
}

/** The ERP gives each entry a sales order of its own, or a reason why not. */
export function release(company: Company, order: Order, entry: DepotEntry, day: Day, refusal?: string) {
  // Counted over the whole order and before this entry is marked, so that it doesn't count itself.
  const released = order.lines.flatMap(({ entries }) => entries).filter(isReleased).length
  entry.Is_SendToSap = 1
  entry.Immediate_Date = dateText(day)
  entry.Overall_Status = refusal ? '6' : '2'
  // With order IB100001 and none released before, the number is 4210000101. A refused entry gets
  // an empty one.
  entry.Sap_SO = refusal ? '' : `42${order.code.slice(2)}${String(released + 1).padStart(2, '0')}`
  entry.Sap_Info = refusal ?? 'Sales order created'
  // Comes last because `execute` passes on the `Sap_SO` set above. A refused entry makes no ERP
  // order.
  if (!refusal) execute(company, order, entry, day)
}

function execute(company: Company, { customer, lines, currency }: Order, entry: DepotEntry, day: Day) {
  // Found by identity, so `entry` has to be the very object held in the order and not a copy.
  const line = lines.find(({ entries }) => entries.includes(entry))!
  const isDue = entry.Dispatch_Date === IMMEDIATE
  // `cartLineOf` reads the invoice numbers from this list. The entry's value is in the order's
  // currency, hence the multiplication by `rateOf`.
  line.erp.push(
    passToErp(company, {
      number: entry.Sap_SO!,
      customer,
      day,
      depots: depotsFor(company, customer).filter(({ title }) => title === entry.Depot_Name),
      lines: [
        {
          material: company.materials.get(line.product.Material_Code)!,
          quantity: toNumber(entry.Item_Qty),
          amount: toNumber(entry.Item_Value) * rateOf(currency),
          kind: isDue ? 'ordinary' : 'opportunity',
          state: isDue ? 'open' : 'scheduled',
        },
      ],
    }),
  )
}

const cartOf = ({ lines, code, currency }: Order) => lines.map((line) => cartLineOf(line, code, currency))

/**
 * The sequence of the tests decides: approval first, then an ERP refusal on any line, which hides
 * whether other lines are done. Without one, no open line means completed, and an open one splits
 * by whether a sales order exists yet.
 */
function statusOf(order: Order): [OrderStatus, string] {
  const outcome = outcomeOf(order.approval)
  if (outcome !== 'approved') return [outcome === 'pending' ? '1' : '3', statusTextOf(order.approval)]
  const cart = cartOf(order)
  if (cart.some(({ Overall_Status }) => Overall_Status === '6')) return ['6', 'Error in SAP']
  if (!cart.some(isOpen)) return ['2', 'Completed']
  return cart.some((line) => line.Sales_So_Number) ? ['5', 'Partially Completed'] : ['4', 'Ready for SAP']
}

export function listRowOf(order: Order) {
  const [Overall_Status, Order_Status] = statusOf(order)
  return {
    Request_Code: order.code,
    Customer_Code: order.customer.code,
    Customer_Name: order.customer.name,
    Request_Date: dateText(order.day),
    Total_Order_Price: totalOf(cartOf(order), 'Total_Order_Price'),
    Currency_Type: order.currency.Currency_Type,
    Overall_Status,
    Order_Status,
  } satisfies Required<IBOrderListRow>
}

export function detailsOf(order: Order, context: Context): IBOrderDetails {
  // The row reworded below belongs to this head, so it is built before the result. An approved
  // order needs at least one row in it.
  const head = requestHeadOf(order, context)
  // The last approver speaks for supply chain and manufacturing.
  if (outcomeOf(order.approval) === 'approved')
    head.Approval_Heirarchy.at(-1)!.Status_Desc = 'Approved for SCM_MFG'
  const depots = depotsFor(context.company, order.customer)
  // Fields of `head` replace those of the list row where names meet. The lines' own `DepotList`
  // dates from the placing of the order, so it is replaced with one that has today's stock.
  return {
    ...listRowOf(order),
    ...head,
    ...order.currency,
    ...order.terms,
    SO_Request_Date: dateText(order.day),
    AttachmentArr: order.attachments,
    Cart: cartOf(order).map((line) => ({
      ...line,
      DepotList: depotListOf(depots, line.Material_Code),
    })),
    Deleted: [],
  }
}
