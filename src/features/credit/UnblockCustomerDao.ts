import type { SummaryType } from '@/core/categories'
import { CATEGORY_ROWS, UNBLOCK_FORM, actor, read, summaryRequest } from './calls'
import { readUnblockForm, unblockCalls } from './unblockCalls'

export { findAll, findById } from '@/features/customers/CustomerDao'
export { formOfSavedUnblock } from './onDevice'

export const findCustomerBlockingSummary = async (type: SummaryType) =>
  (await read('UnblockCustomerNew/RequesterSummary', summaryRequest(type), CATEGORY_ROWS)).Data

export const getBlockRequestDetailByCustomer = (Request_Code: string, CustomerUID: string) =>
  readUnblockForm(CustomerUID, () =>
    read('UnblockCustomerNew/GetRequestForm', { Request_Code, CustomerUID, ...actor() }, UNBLOCK_FORM),
  )

export const getBlockRequestDetailByRequestId = async (Request_Code: string, CustomerUID: string) =>
  (
    await read(
      'UnblockCustomerNew/GetRequestFormCompleted',
      { Request_Code, ...actor(), CustomerUID },
      UNBLOCK_FORM,
    )
  ).Data

export const {
  getBlockRequestDetail,
  SubmitBlockRequest,
  UpdateBlockRequest,
  ApproveBlockRequest,
  RejectBlockRequest,
} = unblockCalls('UnblockCustomerNew', 'UnblockCustomer')
