import { APPROVAL } from '@/core/approval'
import { toDateText, TodayDate } from '@/core/dates'
import { findAgain } from '@/core/lists'
import { formatDollars, formatNumber, formatRupees, isGiven, type Figure } from '@/core/money'
import { Draft, type Optional } from '@/core/service'
import type { Choice } from '@/ui/fields/choice'
import { MY_PENDING } from '@/ui/workflows/requestLists'
import type {
  Currency,
  DepotEntry,
  IBCartLine,
  IBOrder,
  IBOrderDetails,
  IBRequestList,
  NewIBOrder,
} from './contract'
import { identityOf, IMMEDIATE, isInDollars, isReleased, RUPEES, totalOf, unreleasedOf } from './rules'

export const IB_REQUEST_LISTS: Record<IBRequestList, string> = {
  MyPending: MY_PENDING,
  InProgress: 'In Progress',
  UnActioned: 'Unactioned',
  Actioned: 'Actioned',
  completed_orders: 'Completed',
  PartiallyCompleted: 'Partially Completed',
  Error_orders: 'Error in SAP',
  rejected_orders: 'Rejected',
}

export const formatMoney = (
  figure: Figure | null | undefined,
  currency: Optional<Pick<Currency, 'Currency_Type'>>,
) => (isInDollars(currency) ? formatDollars(figure) : formatRupees(figure))

export const formatInUnitOf = (figure: Figure, { Material_UOM }: Pick<IBCartLine, 'Material_UOM'>) =>
  isGiven(figure) ? `${formatNumber(figure)} ${Material_UOM ?? ''}`.trim() : formatNumber(figure)

/** Each depot with the line's stock there. */
export const depotChoices = (line: Pick<IBCartLine, 'DepotList' | 'Material_UOM'>): Choice[] =>
  line.DepotList.map(({ Depot_Name, Depot_Stock }) => ({
    key: Depot_Name,
    text: Depot_Name,
    fact: formatInUnitOf(Depot_Stock, line),
  }))

/** The same day of the next month, or its last day where it is shorter. */
export function getFutureDate(today = new Date()) {
  const date = new Date(today.getFullYear(), today.getMonth() + 2, 0)
  date.setDate(Math.min(today.getDate(), date.getDate()))
  return toDateText(date)
}

export const blankOrder = (Customer_Code: string, Customer_Name: string): NewIBOrder => ({
  Customer_Code,
  Customer_Name,
  ...RUPEES,
  OrderRefNo: '',
  Order_Reference_No: '',
  PO_Date: TodayDate(),
  SO_Request_Date: TodayDate(),
  Expected_Delivery_Date: getFutureDate(),
  Freight: '',
  Payment_Terms: '',
  Shipping_Code: '',
  TermsShipment: '',
  AttachmentArr: [],
  Cart: [],
  Deleted: [],
  draft: new Draft(),
})

/** Leaves only the customer and the currency. */
export function emptyOrder(order: NewIBOrder) {
  const { Customer_Code, Customer_Name, Currency_Type, USD_Conversion_Rate } = order
  Object.assign(order, blankOrder(Customer_Code, Customer_Name), { Currency_Type, USD_Conversion_Rate })
}

/** A request as the summary holds it. What was ticked for release on the `earlier` reading stays ticked. */
export function forShowing(request: IBOrderDetails, earlier?: IBOrderDetails): IBOrderDetails {
  const shown: IBOrderDetails = {
    ...request,
    Deleted: [],
    Cart: request.Cart.map((line) => ({
      ...line,
      IsOpportunity: line.Dispatch_Type === IMMEDIATE ? '0' : '1',
      Order_Detail_List: line.Order_Detail_List.map((entry) => ({
        ...entry,
        Item_Qty: String(entry.Item_Qty),
        isSendToSapSelected: isReleased(entry),
      })),
    })),
  }
  if (earlier) keepTicks(shown, earlier)
  return shown
}

const unreleasedByLine = ({ Cart }: IBOrder) =>
  Cart.flatMap((line) => unreleasedOf(line.Order_Detail_List).map((entry) => ({ line, entry })))

function keepTicks(request: IBOrderDetails, earlier: IBOrderDetails) {
  const [before, now] = [unreleasedByLine(earlier), unreleasedByLine(request)]
  for (const ticked of before.filter(({ entry }) => isTicked(entry))) {
    const same = findAgain(ticked, before, now, ({ line, entry }) =>
      [line.Material_Code, line.Line_No, identityOf(entry)].join(),
    )
    if (same) same.entry.isSendToSapSelected = true
  }
}

/** A copy without what only the screen needs, which so stays whole. */
export const forSending = <Order extends IBOrder>(order: Order, DEVICE_UID: string): Order => ({
  ...order,
  // A service may give the typed one back empty.
  Order_Reference_No: order.OrderRefNo || order.Order_Reference_No,
  AttachmentLength: `(${order.AttachmentArr.length})`,
  Total_Order_Price: order.Total_Order_Price == null ? undefined : totalOf(order.Cart, 'Total_Order_Price'),
  Cart: order.Cart.map(({ type, ...line }) => line),
  // A product that was ordered again, or has a second line, must not be taken out of the order.
  Deleted: order.Deleted.filter((code) => order.Cart.every((line) => line.Material_Code !== code)),
  DEVICE_UID,
  draft: undefined,
})

/** The lines, but for which of their entries are ticked for release. */
export const withoutTicks = ({ Cart }: IBOrder) =>
  Cart.map((line) => ({
    ...line,
    Order_Detail_List: line.Order_Detail_List.map(({ isSendToSapSelected, ...entry }) => entry),
  }))

export const unreleasedEntries = ({ Cart }: IBOrder) =>
  unreleasedOf(Cart.flatMap((line) => line.Order_Detail_List))

export const isTicked = (entry: DepotEntry) => !isReleased(entry) && !!entry.isSendToSapSelected

export const tickedEntries = (order: IBOrder) => unreleasedEntries(order).filter(isTicked)

export function releaseOf(request: IBOrderDetails, DEVICE_UID: string) {
  const { REQUEST_CODE } = request
  const Cart = request.Cart.map((line) => ({
    ...line,
    Order_Detail_List: line.Order_Detail_List.filter(isTicked).map((entry) => ({ ...entry, REQUEST_CODE })),
  }))
  return {
    ...request,
    Cart: Cart.filter((line) => line.Order_Detail_List.length),
    DEVICE_UID,
    Scheme_Code: 'NA' as const,
    Exp_Delivery_Date: request.Expected_Delivery_Date,
    OrderRefNo: request.Order_Reference_No,
  }
}

export function statusLineOf(line: Pick<IBCartLine, 'Order_Status' | 'Sales_So_Number' | 'Bill_Doc_No'>) {
  const part = (before: string, value: Figure | null | undefined, after = '') =>
    isGiven(value) ? before + value + after : ''
  return (
    part('Status : ', line.Order_Status, ' | ') +
    part('SAP SO:', line.Sales_So_Number, ' ') +
    part(' | INV:', line.Bill_Doc_No)
  )
}

const ENTRY_STATUSES: Record<string, string | undefined> = {
  0: 'Pending',
  1: 'Pending',
  2: 'Completed',
  3: 'Rejected',
  6: 'Error in SAP',
}

export const entryStatusOf = ({ Overall_Status }: DepotEntry) => ENTRY_STATUSES[Overall_Status ?? ''] ?? ''

/** Who cleared the order for supply. */
export const supplyApproverOf = ({ Approval_Heirarchy }: IBOrderDetails) =>
  Approval_Heirarchy.find(({ Status_Desc }) => Status_Desc?.includes('SCM_MFG'))?.Approver_Name ?? ''

export const isRejected = ({ Overall_Status }: IBOrderDetails) => Number(Overall_Status) === APPROVAL.rejected

export const isApproved = ({ Approval_Heirarchy }: IBOrderDetails) =>
  Approval_Heirarchy.every(({ Status }) => Number(Status) === APPROVAL.approved)
