/*
 * Turns the stored return requests into what the client gets: a summary in blocks, the full record
 * of one request, a material's purchases by month, and a workbook sheet. Nothing here assigns to a
 * request. Quantities and values are added up from the batches' entries at each call, so they
 * follow the latest save. The block of a request depends on who asks, because a line that waits
 * for the user comes before any other state of a submitted request.
 */
import { sumOf } from '@/core/lists'
import type { Category, SummaryType } from '@/core/categories'
import { withoutNoise } from '@/core/money'
import { withRoleNames } from '@/core/roles'
import { totalsOf } from '@/features/returns/batch/rules'
import type { Blocks, ReturnLine, ReturnRecord, TrendMonth } from '@/features/returns/contract'
import { DECISION } from '@/features/returns/detail/page'
import { dateText, monthOf, monthTitle, type Employee, type Invoice, type Material } from '../../company'
import {
  approvalRowsOf,
  mayDecide,
  outcomeOf,
  presentApprover,
  rejectionOf,
  statusTextOf,
} from '../../server/approvals'
import type { Context } from '../../server/handler'
import { sheetOf } from '../../server/workbooks'
import { CATEGORIES } from './batches'
import {
  approvalsOf,
  isApproved,
  returnedElsewhere,
  totalOf,
  type Line,
  type Returns,
  type SalesReturn,
} from './records'
import { returnsOf } from './samples'

export const headOf = ({ customer, toCustomer, day }: SalesReturn) => ({
  Customer_Code: customer.code,
  Customer_Name: customer.name,
  Request_Date: dateText(day),
  ToCustomerCode: toCustomer?.code ?? 'NA',
  ToCustomerName: toCustomer?.name ?? 'NA',
})

/**
 * False for a line that has not been submitted, since it has no approval yet.
 */
export const waitsFor = (user: Employee, { approval }: Line) => !!approval && mayDecide(user, approval)

const BLOCKS_BY_STAGE = { awaited: 'AwaitingfromSAP', refused: 'RejectedbySAP', received: 'ReceivedfromSAP' }

/**
 * The order of the tests matters. The same submitted request is "ForApproval" for the user it
 * waits for, and for others stands under the status of an open approval.
 */
function blockOf(user: Employee, request: SalesReturn) {
  const { stage, lines } = request
  if (stage !== 'submitted') return BLOCKS_BY_STAGE[stage]
  if (lines.some((line) => waitsFor(user, line))) return 'ForApproval'
  // The first open approval in the order of the lines names the block, so a request whose lines
  // stand at different steps still falls into just one.
  const open = approvalsOf(request).find(presentApprover)
  if (open) return withRoleNames(statusTextOf(open))
  // Reached only when no approval is open any more. Of three lines, two approved and one rejected
  // give "Partly Approved"; three rejected give "Rejected".
  if (lines.every(isApproved)) return 'Approved'
  return lines.some(isApproved) ? 'Partly Approved' : 'Rejected'
}

/**
 * These names must match what blockOf gives. A block in neither list counts as in progress, so a
 * changed spelling would move its requests there.
 */
const PENDING = ['ForApproval', 'ReceivedfromSAP', 'AwaitingfromSAP', 'RejectedbySAP']
const ENDED = ['Approved', 'Partly Approved', 'Rejected']

const isRejected = ({ approval }: Line) => !!approval && !!rejectionOf(approval)

/** Without the rejected lines. A return that was rejected as a whole keeps the amount that was asked for. */
function valueOf({ lines }: SalesReturn) {
  // With lines of 500 and 300, rejecting the second leaves 500. Rejecting both leaves no standing
  // line, and the value is 800 again.
  const standing = lines.filter((line) => !isRejected(line))
  return totalOf(standing.length ? standing : lines, 'Return_Value')
}

const rowOf = (request: SalesReturn) => ({
  ...headOf(request),
  Request_Code: request.code,
  Return_Value: valueOf(request),
})

export function summaryOf(user: Employee, requests: SalesReturn[], type: SummaryType): Category<Blocks>[] {
  const blocks = new Set(requests.map((request) => blockOf(user, request)))
  // The names of these blocks come from the approvals' statuses, so they are gathered from the
  // requests at hand. Unlike the fixed lists, which also show their empty blocks, this category
  // has only blocks with requests in them.
  const InProgress = [...blocks].filter((block) => !PENDING.includes(block) && !ENDED.includes(block))
  // Each type shows only its own part: ended requests are missing from the pending view, and open
  // ones from the history.
  const categories = type === 'History' ? { Completed: ENDED } : { MyPending: PENDING, InProgress }
  const rowsIn = (block: string) => requests.filter((request) => blockOf(user, request) === block).map(rowOf)

  return Object.entries(categories).map(([CategoryName, names]: [string, string[]]) => ({
    CategoryName,
    Count: sumOf(names, (block) => rowsIn(block).length),
    CategoryDetail: Object.fromEntries(names.map((block) => [block, { BlockDetail: rowsIn(block) }])),
  }))
}

const STATUS = { pending: DECISION.none, approved: DECISION.approved, rejected: DECISION.rejected }

/**
 * Undefined for a line without an approval or a rejection. The record turns that into "NA", while
 * the sheet passes it on as it is.
 */
const rejectionReasonOf = ({ approval }: Line) => approval && rejectionOf(approval)?.reason

/**
 * Return_Qty is what this line asks for, and Returned_Qty is what other approved lines have taken
 * from the same batch, so the two never count the same entry. A line without an approval is shown
 * as pending.
 */
const lineRecordOf = (returns: Returns, line: Line, isRequester: boolean): ReturnLine => ({
  Request_Code: line.code,
  Material_Code: line.material.code,
  Material_Name: line.material.name,
  Unit: line.material.unit,
  Invoice_Number: line.invoice.number,
  Invoice_Date: dateText(line.invoice.date),
  Return_Reason_Desc: line.category,
  Return_Reason: line.reason,
  Return_Qty: totalOf([line], 'Return_Qty'),
  Return_Value: totalOf([line], 'Return_Value'),
  Total_Penalty_Value: totalOf([line], 'Total_Penalty_Value'),
  Status: STATUS[line.approval ? outcomeOf(line.approval) : 'pending'],
  Reason_For_Reject: rejectionReasonOf(line) ?? 'NA',
  Is_Ret_Requestor: Number(isRequester),
  Is_Material_Received: Number(line.isReceived),
  MaterialReceivedStatus: { Material_Received_Remarks: line.receiptRemarks },
  Approval_Heirarchy: line.approval ? approvalRowsOf(line.approval) : [],
  BatchDetail: line.batches.map((batch) => ({
    Line_Item_Number: batch.lineItem,
    Batch_Number: batch.number,
    Batch_Expiry: batch.entry.Batch_Expiry ?? '',
    Batch_Quantity: batch.entry.Batch_Qty,
    Return_Qty: totalsOf(batch.entry).Return_Qty,
    Returned_Qty: returnedElsewhere(returns, line, batch),
    Feasibility_Flag: Number(batch.isFeasible),
  })),
})

/** From "MyPending" an approver gets the lines that wait for him. */
export function recordOf({ company, user }: Context, request: SalesReturn, blockType: string): ReturnRecord {
  // Compares the objects themselves, not their codes. The requester gets all lines, even under
  // "MyPending".
  const isRequester = request.requester === user
  const lines = request.lines.filter(
    (line) => isRequester || blockType !== 'MyPending' || waitsFor(user, line),
  )
  return {
    ...headOf(request),
    Parent_Request_Code: request.code,
    ReasonDescription: CATEGORIES,
    InvoiceDetail: lines.map((line) => lineRecordOf(returnsOf(company), line, isRequester)),
  }
}

/** The months in which the material was bought, the oldest first. */
export function trendOf(invoices: readonly Invoice[], material: Material): TrendMonth[] {
  const purchases = invoices.flatMap(({ date, lines }) =>
    lines.filter((line) => line.material === material).map((line) => ({ ...line, month: monthOf(date) })),
  )
  // A set keeps the order of insertion and nothing is sorted here, so the oldest month comes first
  // only if the invoices arrive in that order. Two purchases in April and one in June give two
  // entries; May is left out.
  return [...new Set(purchases.map(({ month }) => month))].map((month) => {
    const own = purchases.filter((purchase) => purchase.month === month)
    return {
      Month: monthTitle(month),
      Quantity: withoutNoise(sumOf(own, ({ quantity }) => quantity)),
      Value: sumOf(own, ({ amount }) => amount),
    }
  })
}

/**
 * One row for each line, with the request's own cells repeated in each. A request that the ERP has
 * not answered has no lines yet and so gives no row.
 */
export const returnsSheetOf = (requests: SalesReturn[]) =>
  sheetOf(
    'Sales Returns',
    requests.flatMap((request) => request.lines.map((line) => ({ request, line }))),
    {
      Request: ({ request }) => request.code,
      Date: ({ request }) => new Date(request.day),
      Requester: ({ request }) => request.requester.name,
      'Customer Code': ({ request }) => request.customer.code,
      Customer: ({ request }) => request.customer.name,
      Invoice: ({ line }) => line.invoice.number,
      'Material Code': ({ line }) => line.material.code,
      Material: ({ line }) => line.material.name,
      'Return Quantity': ({ line }) => totalOf([line], 'Return_Qty'),
      Unit: ({ line }) => line.material.unit,
      'Return Value (₹)': ({ line }) => totalOf([line], 'Return_Value'),
      'Penalty (₹)': ({ line }) => totalOf([line], 'Total_Penalty_Value'),
      Category: ({ line }) => line.category,
      Reason: ({ line }) => line.reason,
      Status: ({ line }) => (line.approval ? withRoleNames(statusTextOf(line.approval)) : 'Not submitted'),
      'Reason for Rejection': ({ line }) => rejectionReasonOf(line),
    },
  )
