// The return requests that the back end holds, from the question to the ERP to the last approval.
import { appyUnique, sumOf } from '@/core/lists'
import { withoutNoise } from '@/core/money'
import { IB_LOBS } from '@/core/roles'
import { totalsOf } from '@/features/returns/batch/rules'
import type { BatchTotals, InvoiceRow } from '@/features/returns/contract'
import {
  createRandom,
  dateText,
  ledgerOf,
  type Company,
  type Customer,
  type Day,
  type Employee,
  type Invoice,
  type Material,
} from '../../company'
import { mayFollow, outcomeOf, startApproval, type Approval } from '../../server/approvals'
import { refuse } from '../../server/handler'
import { businessOf } from '../../server/places'
import { placeSalesOrder } from '../orders/salesOrder/records'
import { salesOrdersOf } from '../orders/salesOrder/samples'
import { batchesOf, type Batch } from './batches'

export interface Line {
  code: string
  invoice: Invoice
  material: Material
  category: string
  reason: string
  isReceived: boolean
  receiptRemarks: string
  batches: Batch[]
  /** From the submit on. */
  approval?: Approval
}

export interface SalesReturn {
  code: string
  requester: Employee
  customer: Customer
  /** Only an IPT request has one. */
  toCustomer?: Customer
  day: Day
  invoices: InvoiceRow[]
  stage: 'awaited' | 'refused' | 'received' | 'submitted'
  /** When the ERP was asked, in milliseconds. */
  askedAt: number
  lines: Line[]
}

export interface Returns {
  requests: Map<string, SalesReturn>
  lastNumber: number
  /** How long the ERP takes to answer, in milliseconds. */
  erpDelay: number
}

export const invoiceRowOf = ({ number, date, amount }: Invoice): InvoiceRow => ({
  Invoice_Number: number,
  Invoice_Date: dateText(date),
  Invoice_Amount: amount,
  Status_Code: '',
  Status_Remark: '',
  Manual_Flag: 0,
})

export const invoiceNumbered = (company: Company, customer: Customer, number: string) =>
  ledgerOf(company, customer).invoices.find((invoice) => invoice.number === number)

export const approvalsOf = ({ lines }: SalesReturn) => lines.flatMap(({ approval }) => approval ?? [])

const hasEnded = (request: SalesReturn) =>
  request.stage === 'submitted' && approvalsOf(request).every((approval) => outcomeOf(approval) !== 'pending')

export const isApproved = ({ approval }: Line) => !!approval && outcomeOf(approval) === 'approved'

export const follows = (user: Employee, request: SalesReturn) =>
  request.requester === user || approvalsOf(request).some((approval) => mayFollow(user, approval))

export const totalOf = (lines: readonly Line[], member: keyof BatchTotals) =>
  withoutNoise(
    sumOf(
      lines.flatMap(({ batches }) => batches),
      ({ entry }) => totalsOf(entry)[member],
    ),
  )

/** Once the ERP has answered, an invoice stands in the request for as long as one of its lines does. */
export const hasInvoice = ({ stage, invoices, lines }: SalesReturn, number: string) =>
  stage === 'awaited' || stage === 'refused'
    ? invoices.some(({ Invoice_Number }) => Invoice_Number === number)
    : lines.some(({ invoice }) => invoice.number === number)

/** Or it would wait for its owner for ever. */
export function dropIfEmpty({ requests }: Returns, { code, stage, invoices, lines }: SalesReturn) {
  if (!(stage === 'received' ? lines : invoices).length) requests.delete(code)
}

/** The request that keeps an invoice from being asked for again. */
export const holderOfInvoice = ({ requests }: Returns, number: string) =>
  [...requests.values()].find(
    (request) => request.stage !== 'refused' && !hasEnded(request) && hasInvoice(request, number),
  )

export function refuseHeldInvoices(returns: Returns, invoices: readonly InvoiceRow[], own?: SalesReturn) {
  for (const { Invoice_Number } of invoices) {
    const holder = holderOfInvoice(returns, Invoice_Number)
    if (holder && holder !== own) refuse(`Invoice ${Invoice_Number} is already in request ${holder.code}.`)
  }
}

/** The approved lines, of any request, that return this material of this invoice. */
export const approvedLinesOf = ({ requests }: Returns, invoice: Invoice, material: Material) =>
  [...requests.values()]
    .flatMap(({ lines }) => lines)
    .filter((line) => line.invoice === invoice && line.material === material && isApproved(line))

export function returnedElsewhere(returns: Returns, line: Line, { number }: Batch) {
  const others = approvedLinesOf(returns, line.invoice, line.material).filter((other) => other !== line)
  const same = others.flatMap(({ batches }) => batches).filter((batch) => batch.number === number)
  return withoutNoise(sumOf(same, ({ entry }) => totalsOf(entry).Return_Qty))
}

export function askErp(
  returns: Returns,
  wish: Pick<SalesReturn, 'requester' | 'customer' | 'toCustomer' | 'day' | 'invoices'>,
): SalesReturn {
  refuseHeldInvoices(returns, wish.invoices)
  const request: SalesReturn = {
    ...wish,
    code: `SR${++returns.lastNumber}`,
    invoices: appyUnique(wish.invoices, 'Invoice_Number').map((row) => ({
      ...row,
      Status_Code: '',
      Status_Remark: '',
    })),
    stage: 'awaited',
    askedAt: Date.now(),
    lines: [],
  }
  returns.requests.set(request.code, request)
  return request
}

export function answerAsErp(company: Company, request: SalesReturn) {
  const found = request.invoices.flatMap((row) => {
    const invoice = invoiceNumbered(company, request.customer, row.Invoice_Number)
    row.Status_Code = invoice ? 'S' : 'E'
    row.Status_Remark = invoice ? '' : 'This is no invoice of the customer.'
    return invoice ?? []
  })
  request.stage = found.length === request.invoices.length ? 'received' : 'refused'
  if (request.stage === 'refused') return

  request.lines = found
    .flatMap((invoice) => invoice.lines.map((line) => ({ invoice, line })))
    .map(({ invoice, line }, index) => ({
      code: `${request.code}-${index + 1}`,
      invoice,
      material: line.material,
      category: '',
      reason: '',
      isReceived: createRandom(`receipt ${invoice.number} ${line.material.code}`).chance(0.35),
      receiptRemarks: '',
      batches: batchesOf(invoice, line),
    }))
}

const CHAIN = ['RSM', 'ZM', 'DS']

export function startLineApprovals(company: Company, request: SalesReturn) {
  const { requester, customer, toCustomer, lines } = request
  // The IB/EX managers' menu has no way to an IPT request, so the head office's would wait with them for ever.
  const isIbex = toCustomer ? businessOf(requester) === 'ibex' : IB_LOBS.includes(customer.lob)
  const roles = isIbex ? CHAIN.map((role) => `${role}_IBEX`) : CHAIN
  for (const line of lines) line.approval = startApproval(company, requester, customer.territory, roles)
  request.stage = 'submitted'
}

/** After every decision: what is approved of an IPT request that has ended becomes an order for the To customer. */
export function passGoodsOn(company: Company, request: SalesReturn, day: Day) {
  const { requester, toCustomer: customer } = request
  const approved = request.lines.filter(isApproved)
  if (!customer || !hasEnded(request) || !approved.length) return undefined

  const linesOf = (material: Material) => approved.filter((line) => line.material === material)
  const lines = appyUnique(approved, 'material').map(({ material }) => ({
    material,
    quantity: totalOf(linesOf(material), 'Return_Qty'),
  }))
  const order = placeSalesOrder(company, salesOrdersOf(company), {
    requester,
    customer,
    day,
    lines,
    ipt: { customer: request.customer, returnCode: request.code },
  })
  // The goods are there, also when the To customer's depot has no price for them.
  for (const line of order.lines) line.price ||= line.material.listPrice
  return order
}
