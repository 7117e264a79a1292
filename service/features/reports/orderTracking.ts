/*
 * Follows orders on their way to the invoice and offers the list on screen, as a workbook or
 * announced by mail. The lines come from three sources: approved orders of which a depot still
 * lacks something, the orders in the ERP, and recent invoices that belong to no sales order. Each
 * source turns its entries into the same Tracked shape, and linesFor joins, filters and sorts
 * them. The three ways out all start from linesFor, so the same request selects the same lines in
 * each.
 */
import { sumOf } from '@/core/lists'
import { isEmailAddress } from '@/core/validators'
import type { OrderLine, OrderTrackingRequest, OrderTrackingService } from '@/features/reports/contract'
import {
  addDays,
  customersOf,
  dateText,
  ledgerOf,
  matcher,
  type Company,
  type Customer,
  type Day,
  type Depot,
  type Invoice,
} from '../../company'
import { ok, refuse, type Context, type Handlers } from '../../server/handler'
import { dateOf, sheetOf, storeWorkbook, withSums } from '../../server/workbooks'
import { erpOrdersOf, type ErpLine, type ErpOrder } from '../orders/erp'
import { categoryOf, type SalesOrder } from '../orders/salesOrder/records'
import { salesOrdersOf } from '../orders/salesOrder/samples'
import { checkedDay } from './scope'

/**
 * The keys are for this code, the ids and texts for the client. The order here is also the order
 * of the counts in the answer.
 */
const STATUSES = {
  pending: { Status_Id: '3', Status: 'Pending for Dispatch' },
  scheduled: { Status_Id: '5', Status: 'Scheduled for Later' },
  refused: { Status_Id: '6', Status: 'Error in SAP' },
  completed: { Status_Id: '2', Status: 'Completed' },
}

/**
 * Looked up by Order_Status_Id, so the order must match the numbers in KIND_IDS: '1' gives
 * "Opportunity".
 */
const KINDS = ['Ordinary', 'Opportunity', 'Virtual']

/** For how many days the ERP lists an invoice among the orders. */
const INVOICES_KEPT = 30

/**
 * The line carries its date only as formatted text and no depot, so both are kept beside it for
 * filtering and sorting, and dropped at the end.
 */
interface Tracked {
  day: Day
  depot: Depot
  line: OrderLine
}

/**
 * The fields that the three sources have in common. Without an invoice its number and date are
 * empty texts.
 */
const headOf = (
  { code, name }: Customer,
  Sales_So_Number: string,
  day: Day,
  invoice?: Pick<Invoice, 'number' | 'date'>,
) => ({
  Customer_Code: code,
  Customer_Name: name,
  Sales_So_Number,
  Created_Date: dateText(day),
  Invoice_No: invoice?.number ?? '',
  Invoice_Date: invoice ? dateText(invoice.date) : '',
})

const KIND_IDS = { ordinary: '0', opportunity: '1', virtual: '2' }

/**
 * A dispatched line counts as completed only once the order has its invoice; until then it is
 * still shown as pending.
 */
const statusOf = ({ state }: ErpLine, invoice: Invoice | undefined) =>
  ({
    open: STATUSES.pending,
    scheduled: STATUSES.scheduled,
    refused: STATUSES.refused,
    dispatched: invoice ? STATUSES.completed : STATUSES.pending,
  })[state]

const orderedLines = ({ number, customer, depot, day, lines, invoice }: ErpOrder): Tracked[] =>
  lines.map((line) => {
    // The entries of STATUSES are handed on as they are, so they can be compared by identity
    // below. In an invoiced order, a line that was refused or is still open thus shows no invoice.
    const status = statusOf(line, invoice)
    return {
      day,
      depot,
      line: {
        ...headOf(customer, number, day, status === STATUSES.completed ? invoice : undefined),
        ...status,
        Material_Name: line.material.name,
        Qty: line.quantity,
        Order_Status_Id: KIND_IDS[line.kind],
      },
    }
  })

/** Approved, but its depot hasn't all of it, so that the ERP has no order yet. */
const waitingLines = (order: SalesOrder): Tracked[] =>
  order.lines
    .filter(({ pending }) => pending > 0)
    .map(({ material, pending }) => ({
      day: order.day,
      depot: order.depots[0]!,
      line: {
        ...headOf(order.customer, order.code, order.day),
        ...STATUSES.pending,
        Material_Name: material.name,
        Qty: pending,
        Order_Status_Id: KIND_IDS.ordinary,
      },
    }))

/** Those of orders that were placed elsewhere. */
function invoicedLines(company: Company, customer: Customer): Tracked[] {
  // The first day that still counts: if today is the 31st, invoices from the 1st of the month on
  // are listed.
  const since = addDays(company.today, -INVOICES_KEPT)
  // An invoice with a sales order is skipped. For the others the order number is derived by
  // putting a 4 in place of the first character, so 9001234 becomes 4001234.
  return ledgerOf(company, customer)
    .invoices.filter(({ date, salesOrder }) => !salesOrder && date >= since)
    .flatMap((invoice) =>
      invoice.lines.map(({ material, quantity }) => ({
        day: invoice.date,
        depot: customer.depot,
        line: {
          ...headOf(customer, `4${invoice.number.slice(1)}`, invoice.date, invoice),
          ...STATUSES.completed,
          Material_Name: material.name,
          Qty: quantity,
          Order_Status_Id: KIND_IDS.ordinary,
        },
      })),
    )
}

/** The newest first. */
function linesFor({ company, user }: Context, request: Partial<OrderTrackingRequest>): OrderLine[] {
  const { LOB, Zone_Code: Zone, State_Code: State, Region_Code: Region, Territory_Code: Territory } = request
  const { So_Date_From = 'NA', So_Date_To = 'NA' } = request
  // The empty text sorts before every date, so a missing start sets no lower limit. A missing end
  // means today.
  const from = So_Date_From === 'NA' ? '' : checkedDay(So_Date_From)
  const to = So_Date_To === 'NA' ? company.today : checkedDay(So_Date_To)
  const isCustomer = matcher(request.Customer_Code)
  const isDepot = matcher(request.Depot_Code)
  const isStatus = matcher(request.So_Status)

  // Begins with the customers whom this user may see, and the request can only narrow them. The
  // three sources are all held against this set, so none can bring in a line of somebody else's
  // customer.
  const customers = new Set(
    customersOf(company, user, { LOB, Zone, State, Region, Territory }).filter(({ code }) =>
      isCustomer(code),
    ),
  )
  const isWanted = ({ customer }: { customer: Customer }) => customers.has(customer)
  // Of these orders, waitingLines shows just the quantity still pending: if 40 of 100 are missing,
  // the line says 40.
  const waiting = [...salesOrdersOf(company).values()].filter((order) => categoryOf(order) === 'Processing')
  // Sorting keeps the order of equal days, so within a day waiting orders come first, then the
  // ERP's orders, then the invoices.
  return [
    ...waiting.filter(isWanted).flatMap(waitingLines),
    ...erpOrdersOf(company).filter(isWanted).flatMap(orderedLines),
    ...[...customers].flatMap((customer) => invoicedLines(company, customer)),
  ]
    .filter(
      ({ day, depot, line }) =>
        day >= from && day <= to && isDepot(depot.id) && isStatus(String(line.Status_Id)),
    )
    .sort((a, b) => b.day.localeCompare(a.day))
    .map(({ line }) => line)
}

/**
 * Goes through the statuses and not the lines, so a status without lines is still reported, with
 * zeros.
 */
const countsOf = (lines: OrderLine[]) =>
  Object.values(STATUSES).map((status) => {
    const own = lines.filter(({ Status_Id }) => Status_Id === status.Status_Id)
    return { ...status, Count: own.length, Qty: sumOf(own, ({ Qty }) => Number(Qty)) }
  })

const storeLines = (context: Context, lines: OrderLine[]) =>
  storeWorkbook(
    context,
    'Order Tracking',
    withSums(
      sheetOf('Order Tracking', lines, {
        'Customer Code': (line) => line.Customer_Code,
        Customer: (line) => line.Customer_Name,
        Material: (line) => line.Material_Name,
        'Qty (kg / L)': (line) => line.Qty,
        // The id is a text such as '2' and is turned into a number to serve as index.
        Kind: (line) => KINDS[Number(line.Order_Status_Id)],
        'SO No': (line) => line.Sales_So_Number,
        'SO Date': (line) => dateOf(line.Created_Date),
        'Invoice No': (line) => line.Invoice_No,
        'Invoice Date': (line) => dateOf(line.Invoice_Date),
        Status: (line) => line.Status,
      }),
    ),
  )

export const orderTracking: Handlers<OrderTrackingService> = {
  'OrderTracking/GetOrderStatus': { actor: null, answer: () => ok({ StatusArr: Object.values(STATUSES) }) },

  'OrderTracking/GetOrderTracking': {
    actor: null,
    answer(request, context) {
      // List and counts come from the same lines, so the counts follow the filters, the one for
      // the status included.
      const lines = linesFor(context, request)
      return ok({ CustomerMaterialArr: lines, Status: countsOf(lines) })
    },
  },

  'OrderTracking/GetOrderTrackingFile': {
    actor: 'Employee_Email',
    answer: async (request, context) => ok({ URL: await storeLines(context, linesFor(context, request)) }),
  },

  'OrderTracking/SendEmail': {
    // The address is the receiver's, who may be anybody.
    actor: null,
    answer(request, context) {
      const to = request.Employee_Email
      if (!isEmailAddress(to)) refuse('The e-mail address is not valid.')
      // Worked out before the mail goes out, so a request with a bad date is refused and nothing
      // is sent.
      const { length } = linesFor(context, request)
      context.accounts.mail({
        to,
        text: `the order tracking report of ${context.user.name}, with ${length} lines`,
      })
      return ok({ Response: `The report has been sent to ${to}.` })
    },
  },
}
