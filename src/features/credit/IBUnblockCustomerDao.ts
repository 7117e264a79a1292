import { LIST_ROWS, UNBLOCK_FORM, actor, read } from './calls'
import { readUnblockForm, unblockCalls } from './unblockCalls'

export { findAll, findById } from '@/features/customers/CustomerDao'

export const findCustomerBlockingSummary = async () =>
  (await read('UnblockCustomer/RequesterSummary', actor(), LIST_ROWS)).Data

export const getBlockRequestDetailByCustomer = (CustomerUID: string) =>
  readUnblockForm(CustomerUID, () =>
    read('UnblockCustomer/GetRequestForm', { CustomerUID, ...actor() }, UNBLOCK_FORM),
  )

export const getBlockRequestDetailByRequestId = async (Request_Code: string) =>
  (await read('UnblockCustomer/GetRequestFormCompleted', { Request_Code, ...actor() }, UNBLOCK_FORM)).Data

export const {
  getBlockRequestDetail,
  SubmitBlockRequest,
  UpdateBlockRequest,
  ApproveBlockRequest,
  RejectBlockRequest,
} = unblockCalls('UnblockCustomer', 'IBUnblockCustomer')
