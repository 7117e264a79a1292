/*
 * Answers the calls about sales returns. A handler first turns the sent names into records that
 * the user may see, then leaves the change to the functions for records and changes, and words the
 * reply. A return begins with SaveInvoiceRequest, gets its quantities through SaveBatch once the
 * ERP has answered, and is closed to its requester by SubmitReturnRequest, after which
 * SubmitApproval carries it on. The requests live in the state behind `returnsOf`, which also
 * brings in ERP answers that are due.
 */
import type { RequestKey, SalesReturnService } from '@/features/returns/contract'
import { dateText, ledgerOf } from '../../company'
import { notFound, ok, refuse, type Context, type Handlers } from '../../server/handler'
import { storeWorkbook } from '../../server/workbooks'
import { visibleCustomer } from '../customers/customerRecords'
import { batchNamed, checkUnsubmitted, followedReturn, followedReturns, lineNamed } from './access'
import { decideLines, saveBatch, saveReasons } from './changes'
import {
  approvedLinesOf,
  askErp,
  dropIfEmpty,
  holderOfInvoice,
  invoiceNumbered,
  invoiceRowOf,
  returnedElsewhere,
  startLineApprovals,
  totalOf,
} from './records'
import { headOf, recordOf, returnsSheetOf, summaryOf, trendOf } from './replies'
import { returnsOf } from './samples'

const requestedInvoices = {
  actor: null,
  // The rows come from the request and not from the ledger, so a number that is no invoice can be
  // shown as well.
  answer({ Request_Code }: RequestKey, context: Context) {
    const request = followedReturn(context, Request_Code)
    return ok({ ...headOf(request), Invoice_List: request.invoices })
  },
}

/**
 * `followedReturn` comes first, so a user who has no part in the request is turned away before a
 * record is built.
 */
const answerWithRecord = (asked: RequestKey & { Block_Type: string }, context: Context) =>
  ok(recordOf(context, followedReturn(context, asked.Request_Code), asked.Block_Type))

export const salesReturns: Handlers<SalesReturnService> = {
  'SalesReturn/RequestSummary': {
    actor: 'Employee_Code',
    // Any Type other than History is taken as the empty one, and any IsFromIPT other than '1' as a
    // plain return.
    answer: ({ Type, IsFromIPT }, context) =>
      ok(
        summaryOf(context.user, followedReturns(context, IsFromIPT === '1'), Type === 'History' ? Type : ''),
      ),
  },

  'SalesReturn/GetSRDownloadExcel': {
    actor: 'Employee_Code',
    // The workbook holds plain returns only, as `false` leaves out the IPT ones.
    answer: async (_request, context) =>
      ok(await storeWorkbook(context, 'Sales Returns', returnsSheetOf(followedReturns(context, false)))),
  },

  'SalesReturn/InvoiceList': {
    actor: null,
    answer({ Customer_Code }, context) {
      const customer = visibleCustomer(context, Customer_Code)
      const returns = returnsOf(context.company)
      const rows = ledgerOf(context.company, customer).invoices.map((invoice) => {
        const holder = holderOfInvoice(returns, invoice.number)
        return { ...invoiceRowOf(invoice), Status_Remark: holder ? `Already in ${holder.code}` : '' }
      })
      // The rows are a new array, so reversing them in place leaves the ledger's order alone. The
      // ledger's last invoice comes first, and a customer without invoices gets no list at all.
      return ok({
        Customer_Code,
        Customer_Name: customer.name,
        Invoice_List: rows.length ? rows.reverse() : undefined,
      })
    },
  },

  'SalesReturn/SaveInvoiceRequest': {
    actor: 'Employee_Code',
    nested: { Invoice_List: [{}] },
    // The code is taken from the start of the reply, so the sentence returned below must go on
    // beginning with "Request" and the code.
    created: ({ Data }) => /^Request \w+/.exec(Data)?.[0],
    answer({ Customer_Code, Invoice_List, IsFromIPT, ToCustomerCode }, context) {
      const { company, user: requester } = context
      const customer = visibleCustomer(context, Customer_Code)
      // For a plain return the sent To code is not looked up, since callers fill it with a
      // placeholder such as NA.
      const toCustomer = IsFromIPT === '1' ? visibleCustomer(context, ToCustomerCode) : undefined
      // This compares the objects, so it relies on getting the same one for the same code. A plain
      // return passes, as its To customer is undefined.
      if (toCustomer === customer) refuse('The From and the To customer must differ.')
      const invoices = Invoice_List || []
      if (!invoices.length || invoices.some(({ Invoice_Number }) => !Invoice_Number))
        refuse('The request needs its invoice numbers.')
      // Repeated numbers and invoices held by another request are left to `askErp`. It only
      // registers the request; the answer is filled in by a later `returnsOf`.
      const { code } = askErp(returnsOf(company), {
        requester,
        customer,
        toCustomer,
        day: company.today,
        invoices,
      })
      return ok(
        `Request ${code} has been sent to SAP. You can enter the return once its invoices are received.`,
      )
    },
  },

  'SalesReturn/ViewPlannedInvoice': requestedInvoices,
  'SalesReturn/ViewRejectInvoice': requestedInvoices,
  'SalesReturn/InvoiceBatchDetail': { actor: null, answer: answerWithRecord },
  'SalesReturn/ViewApproval': { actor: 'Employee_Code', answer: answerWithRecord },

  'SalesReturn/ViewSalesDetail': {
    actor: 'Employee_Code',
    answer({ Customer_Code, Invoice_Number, Material_Code, Sub_Type }, context) {
      const { company } = context
      const customer = visibleCustomer(context, Customer_Code)
      const invoice = invoiceNumbered(company, customer, Invoice_Number) ?? notFound()
      // An invoice of another customer, or a material that isn't on the invoice, ends here as not
      // found.
      const { material, quantity, price, amount } =
        invoice.lines.find((line) => line.material.code === Material_Code) ?? notFound()
      const names = { Customer_Name: customer.name, Material_Name: material.name, Unit: material.unit }
      if (Sub_Type === 'Trend')
        return ok({ ...names, Trend: trendOf(ledgerOf(company, customer).invoices, material) })
      // Only approved returns of this material on this invoice count as returned, so a pending
      // request doesn't change the figure.
      const LineItem = {
        Invoice_Date: dateText(invoice.date),
        Quantity: quantity,
        Price: price,
        Value: amount,
        Returned_Qty: totalOf(approvedLinesOf(returnsOf(company), invoice, material), 'Return_Qty'),
      }
      return ok({ ...names, LineItem, Trend: [] })
    },
  },

  'SalesReturn/GetBatchData': {
    actor: null,
    answer(names, context) {
      const { line, batch } = batchNamed(context, names)
      // The returned quantity is worked out at each reading and put over the stored one, because
      // other requests may have been approved in the meantime.
      return ok({ ...batch.entry, Returned_Qty: returnedElsewhere(returnsOf(context.company), line, batch) })
    },
  },

  'SalesReturn/SaveBatch': {
    actor: 'Employee_Code',
    nested: { BatchCondition: [{ attachArray: [{}] }] },
    answer(sent, context) {
      saveBatch(context, sent)
      return ok(`Batch ${sent.Batch_Number} is saved.`)
    },
  },

  'SalesReturn/DeleteBatch': {
    actor: null,
    nested: { Data: [{}] },
    answer({ Data }, context) {
      // Naming and checking cover the whole list before anything is deleted. One unknown batch or
      // submitted request thus leaves all the others in place.
      const named = (Data || []).map((names) => batchNamed(context, names))
      if (!named.length) refuse('No batch is named.')
      for (const { request } of named) checkUnsubmitted(request)
      for (const { request, line, batch } of named) {
        // Emptiness moves upwards: a line without batches leaves its request, and a request
        // without lines is dropped. If a line has two batches, it stays after the first deletion
        // and goes with the second.
        line.batches = line.batches.filter((other) => other !== batch)
        request.lines = request.lines.filter(({ batches }) => batches.length)
        dropIfEmpty(returnsOf(context.company), request)
      }
      return ok(named.length === 1 ? 'The batch is deleted.' : `${named.length} batches are deleted.`)
    },
  },

  'SalesReturn/MaterialReceivedStatus': {
    actor: 'Employee_Code',
    answer(sent, context) {
      const { request, line } = lineNamed(context, sent)
      checkUnsubmitted(request)
      line.isReceived = sent.Received_Status === '1'
      // Remarks that are not sent clear the earlier ones.
      line.receiptRemarks = sent.Material_Received_Remarks ?? ''
      return ok('The material received status is updated.')
    },
  },

  // Whether it is an IPT request was settled when the ERP was asked, whatever a save says.
  'SalesReturn/SaveReturnRequest': {
    actor: null,
    nested: { Data: [{ InvoiceDetail: [{ BatchDetail: [{}] }] }] },
    // Only the first entry of Data is used, here and at the submit.
    answer: ({ Data }, context) => ok(`Request ${saveReasons(context, Data?.[0]).code} is saved.`),
  },

  'SalesReturn/SubmitReturnRequest': {
    actor: null,
    nested: { Data: [{ InvoiceDetail: [{}] }] },
    answer({ Data }, context) {
      // The reasons are saved first, so the approvals start on lines that already carry them.
      const request = saveReasons(context, Data?.[0])
      startLineApprovals(context.company, request)
      return ok(`Request ${request.code} is submitted for approval.`)
    },
  },

  'SalesReturn/SubmitApproval': {
    actor: null,
    nested: { Data: [{}] },
    answer({ Data }, context) {
      const { request, order } = decideLines(context, Data || [])
      // There is an order when these decisions led to one, as when the last manager approves lines
      // of an IPT request.
      const sequel = order ? ` Order ${order.code} has been placed for ${order.customer.name}.` : ''
      return ok(`Your decisions on request ${request.code} are recorded.${sequel}`)
    },
  },
}
