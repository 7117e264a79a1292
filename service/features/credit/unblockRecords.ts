/*
 * Builds the unblock request and the two forms shown for it. A blank form is made from the
 * customer's present credit row; filing keeps such a form in `before` and enters the request in
 * the register, and the loaded record later lays the request's current state over it.
 */
import type { LoadedUnblock, StoredFile, UnblockRequest } from '@/features/credit/contract'
import { dateText, standingOf, type Company, type Customer, type Employee } from '../../company'
import { creditRow } from '../sync/masterRows'
import { blankHeadOf, headOf, newRequest, type Asking, type Register, type Request } from './requests'

export interface Unblocking extends Request {
  /** The customer's block on the day of the request. */
  before: UnblockRequest
  files: StoredFile[]
}

export function blankUnblockForm(company: Company, customer: Customer): UnblockRequest {
  const { Overdue_Flag, OD_Aging_Days, Reason_For_Block } = creditRow(customer, standingOf(company, customer))
  return {
    ...blankHeadOf(customer),
    Overdue_Flag,
    OD_Aging_Days,
    Reason_For_Block,
    Customer_Unblock_Justification: null,
    Unblock_Till: null,
  }
}

export function fileUnblockRequest(company: Company, register: Register<Unblocking>, asking: Asking) {
  const request: Unblocking = {
    ...newRequest(company, register, 'UBL', asking.line.approvers.slice(0, 2), asking),
    before: blankUnblockForm(company, asking.customer),
    files: [],
  }
  // The code came from the register's size, so nothing may be added between `newRequest` and this
  // line.
  register.set(request.code, request)
  return request
}

/**
 * The order of the spreads matters: the head replaces the blank form's empty fields, while the
 * overdue figures stay as they were at filing.
 */
export const unblockRecordOf = (request: Unblocking, user: Employee): LoadedUnblock => ({
  ...request.before,
  ...headOf(request, user),
  Customer_Unblock_Justification: request.justification,
  Unblock_Till: dateText(request.till),
  AttachmentArr: request.files,
})
