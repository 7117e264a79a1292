/*
 * Lets the support team repair return requests: it takes an invoice out of unsubmitted requests,
 * puts a request back to waiting for SAP, and hands undecided approval steps to those who now hold
 * the role. The requests come from the state that returnsOf gives for the company and are changed
 * in place. Refusals come before the first change, so a refused correction leaves the requests as
 * they were.
 */
import type { ReturnCorrectionService } from '@/features/support/contract'
import { holderOf, type Company } from '../../company'
import { presentApprover } from '../../server/approvals'
import { ok, refuse, type Handlers } from '../../server/handler'
import { approvalsOf, dropIfEmpty, hasInvoice, refuseHeldInvoices } from '../returns/records'
import { returnsOf } from '../returns/samples'
import { forSupport } from './support'

const requestNamed = (company: Company, code = '') =>
  returnsOf(company).requests.get(code.toUpperCase()) ?? refuse('There is no return request with this ID.')

export const returnCorrections: Handlers<ReturnCorrectionService> = {
  'Support/InvoiceClear': forSupport(({ Invoice_Number: number }, { company }) => {
    const returns = returnsOf(company)
    // Copied into an array first, so the loop below doesn't walk the map itself while dropIfEmpty
    // works on it.
    const holders = [...returns.requests.values()].filter(
      (request) => request.stage !== 'submitted' && hasInvoice(request, number),
    )
    if (!holders.length) refuse('No unsubmitted request holds this invoice.')
    for (const request of holders) {
      request.invoices = request.invoices.filter(({ Invoice_Number }) => Invoice_Number !== number)
      request.lines = request.lines.filter(({ invoice }) => invoice.number !== number)
      dropIfEmpty(returns, request)
    }
    return ok(null)
  }, 'Employee_Code'),

  'Support/SendToSAP': forSupport(({ Request_Code }, { company }) => {
    const request = requestNamed(company, Request_Code)
    if (request.stage !== 'awaited' && request.stage !== 'refused')
      refuse('SAP has already sent the invoices of this request.')
    refuseHeldInvoices(returnsOf(company), request.invoices, request)
    for (const row of request.invoices) row.Status_Code = row.Status_Remark = ''
    request.stage = 'awaited'
    request.askedAt = Date.now()
    return ok(null)
  }, 'Employee_Code'),

  'Support/WorkflowCorrection': forSupport(({ Request_Code }, { company }) => {
    const request = requestNamed(company, Request_Code)
    const handovers = approvalsOf(request)
      .filter(presentApprover)
      .flatMap(({ steps }) => steps.filter(({ decision }) => !decision))
      .flatMap((step) => {
        const holder = holderOf(company, step.approver.role, request.customer.territory.id)
        // A step stays as it is when nobody holds its role in the customer's territory, when its
        // approver still does, or when the holder is the requester, who would otherwise decide on
        // his own request.
        return holder && holder !== step.approver && holder !== request.requester ? { step, holder } : []
      })
    if (!handovers.length) refuse('The workflow of this request needs no correction.')
    for (const { step, holder } of handovers) step.approver = holder
    return ok(null)
  }, 'Employee_Code'),
}
