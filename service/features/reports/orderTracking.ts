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
} from '../../company'
import { ok, refuse, type Context, type Handlers } from '../../server/handler'
import { sheetOf, storeWorkbook, withSums } from '../../server/workbooks'
import { ordersOf } from '../orders/newOrder/newOrder'
import type { Order } from '../orders/newOrder/records'
import { checkedDay } from './scope'

const STATUSES = {
  pending: { Status_Id: '3', Status: 'Pending for Dispatch' },
  scheduled: { Status_Id: '5', Status: 'Scheduled for Later' },
  refused: { Status_Id: '6', Status: 'Error in SAP' },
  completed: { Status_Id: '2', Status: 'Completed' },
}

const KINDS = ['Ordinary', 'Opportunity', 'Virtual']

/** For how many days the ERP lists an invoice among the orders. */
const INVOICES_KEPT = 30

interface Tracked {
  day: Day
  depot: Depot
  line: OrderLine
}

const headOf = ({ code, name }: Customer, Sales_So_Number: string, day: Day, Invoice_No: string) => ({
  Customer_Code: code,
  Customer_Name: name,
  Sales_So_Number,
  Created_Date: dateText(day),
  Invoice_No,
  Invoice_Date: Invoice_No && dateText(day),
})

/** What the virtual depot supplies of a pack is a line of its own. */
function orderedLines({ customer, supplier, lines, erp }: Order): Tracked[] {
  if (!erp) return []
  const head = headOf(customer, erp.salesOrder, erp.day, erp.billingDocument)
  return lines.flatMap(({ Material_Name, Qty, Virtual_Depot_Qty, IsOpportunity, Overall_Status }) => {
    const waiting = IsOpportunity === '1' ? STATUSES.scheduled : STATUSES.pending
    const open = Overall_Status === '6' ? STATUSES.refused : waiting
    const status = erp.billingDocument ? STATUSES.completed : open
    const shares = [
      { Qty: Number(Qty), Order_Status_Id: supplier.isVirtual ? '2' : IsOpportunity },
      { Qty: Number(Virtual_Depot_Qty), Order_Status_Id: '2' },
    ]
    return shares
      .filter(({ Qty }) => Qty > 0)
      .map((share) => ({
        day: erp.day,
        depot: supplier.depot,
        line: { ...head, ...status, ...share, Material_Name },
      }))
  })
}

function invoicedLines(company: Company, customer: Customer): Tracked[] {
  const since = addDays(company.today, -INVOICES_KEPT)
  return ledgerOf(company, customer)
    .invoices.filter(({ date }) => date >= since)
    .flatMap(({ number, date, lines }) =>
      lines.map(({ material, quantity }) => ({
        day: date,
        depot: customer.depot,
        line: {
          ...headOf(customer, `4${number.slice(1)}`, date, number),
          ...STATUSES.completed,
          Material_Name: material.name,
          Qty: quantity,
          Order_Status_Id: '0',
        },
      })),
    )
}

/** The newest first. */
function linesFor({ company, user }: Context, request: Partial<OrderTrackingRequest>): OrderLine[] {
  const { LOB, Zone_Code: Zone, State_Code: State, Region_Code: Region, Territory_Code: Territory } = request
  const { So_Date_From = 'NA', So_Date_To = 'NA' } = request
  const from = So_Date_From === 'NA' ? '' : checkedDay(So_Date_From)
  const to = So_Date_To === 'NA' ? company.today : checkedDay(So_Date_To)
  const isCustomer = matcher(request.Customer_Code)
  const isDepot = matcher(request.Depot_Code)
  const isStatus = matcher(request.So_Status)

  const customers = new Set(
    customersOf(company, user, { LOB, Zone, State, Region, Territory }).filter(({ code }) =>
      isCustomer(code),
    ),
  )
  const orders = [...ordersOf(company).values()].filter(({ customer }) => customers.has(customer))
  return [
    ...orders.flatMap(orderedLines),
    ...[...customers].flatMap((customer) => invoicedLines(company, customer)),
  ]
    .filter(
      ({ day, depot, line }) =>
        day >= from && day <= to && isDepot(depot.id) && isStatus(String(line.Status_Id)),
    )
    .sort((a, b) => b.day.localeCompare(a.day))
    .map(({ line }) => line)
}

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
        Kind: (line) => KINDS[Number(line.Order_Status_Id)],
        'SO No': (line) => line.Sales_So_Number,
        'SO Date': (line) => line.Created_Date,
        'Invoice No': (line) => line.Invoice_No,
        'Invoice Date': (line) => line.Invoice_Date,
        Status: (line) => line.Status,
      }),
    ),
  )

export const orderTracking: Handlers<OrderTrackingService> = {
  'OrderTracking/GetOrderStatus': { actor: null, answer: () => ok({ StatusArr: Object.values(STATUSES) }) },

  'OrderTracking/GetOrderTracking': {
    actor: null,
    answer(request, context) {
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
      const { length } = linesFor(context, request)
      context.accounts.mail({
        to,
        text: `the order tracking report of ${context.user.name}, with ${length} lines`,
      })
      return ok({ Response: `The report has been sent to ${to}.` })
    },
  },
}
