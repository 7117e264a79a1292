import { byCategoryName, rowsByCategory, type SummaryType } from '@/core/categories'
import { showAlert } from '@/core/feedback'
import { navTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { UnsentKind } from '@/core/unsent'
import { Customers, OverDueCustomerList } from '@/features/customers/routes'
import type { BulkDecision, SummaryLists } from '../contract'
import * as LimitDao from '../EnhanceCreditLimitDao'
import * as IBLimitDao from '../IBEnhanceCreditLimitDao'
import * as IBUnblockDao from '../IBUnblockCustomerDao'
import * as routes from '../routes'
import * as UnblockDao from '../UnblockCustomerDao'

export interface Summary {
  title: string
  route: Route
  read(type: SummaryType): Promise<Partial<SummaryLists>>
  /** Absent where one read lists everything. */
  historyTitle?: string
  open(requestCode: string): unknown
  openPicker(): unknown
  openOverdueList?(): unknown
  openRejection(): unknown
  /** Absent where requests are approved one by one. */
  bulkApprove?(decision: BulkDecision): Promise<unknown>
  /** Absent where no request waits on the device. */
  onDevice?: UnsentKind
}

/** A refusal of several doesn't say whether the others were decided. */
export function tellWaiting(waiting: unknown[], asked: unknown[]) {
  if (asked.length > 1) void showAlert(`Still waiting for you: ${waiting.length} of ${asked.length}.`)
}

export const limitSummary: Summary = {
  title: 'Enhance Credit Limit',
  historyTitle: 'Credit Limit History',
  route: routes.EnhanceCreditLimitSummary,
  read: async (type) => rowsByCategory(await LimitDao.getCreditLimitApprovalSummary(type)),
  open: (id) => navTo(routes.EnhanceCreditLimitRequest, { fType: 'view', id }),
  openPicker: () => navTo(Customers, { data: 'EnhanceCreditLimitRequest' }),
  openOverdueList: () => navTo(OverDueCustomerList, { data: 'EnhanceCreditLimitRequest' }),
  openRejection: () => navTo(routes.EnhanceCreditLimitReject, { fType: 'ECL' }),
  bulkApprove: LimitDao.RequesterSubmitApproval,
}

export const unblockSummary: Summary = {
  title: 'Unblock Customer',
  historyTitle: 'Unblock History',
  route: routes.UnblockCustomerSummary,
  read: async (type) => rowsByCategory(byCategoryName(await UnblockDao.findCustomerBlockingSummary(type))),
  open: (id) => navTo(routes.UnblockCustomer, { fType: 'view', id }),
  openPicker: () => navTo(Customers, { data: 'UnblockCustomerRequest' }),
  openOverdueList: () => navTo(OverDueCustomerList, { data: 'UnblockCustomer' }),
  openRejection: () => navTo(routes.EnhanceCreditLimitReject, { fType: 'UBL' }),
  onDevice: { table: 'UBLMaster', form: 'UnblockCustomer' },
}

export const ibLimitSummary: Summary = {
  title: 'IB/EX Enhance Credit Limit',
  route: routes.IBEnhanceCreditLimitSummary,
  read: IBLimitDao.GetRequesterSummary,
  open: (id) => navTo(routes.IBEnhanceCreditLimitRequest, { fType: 'view', id }),
  openPicker: () => navTo(Customers, { data: 'IBEnhanceCreditLimitRequest' }),
  openRejection: () => navTo(routes.IBEnhanceCreditLimitReject, { fType: 'ECL' }),
  bulkApprove: IBLimitDao.RequesterSubmitApproval,
  onDevice: { table: 'ECLMaster' },
}

export const ibUnblockSummary: Summary = {
  title: 'IB/EX Unblock Customer',
  route: routes.IBUnblockCustomerSummary,
  read: IBUnblockDao.findCustomerBlockingSummary,
  open: (id) => navTo(routes.IBUnblockCustomer, { fType: 'view', id }),
  openPicker: () => navTo(Customers, { data: 'IBUnblockCustomerRequest' }),
  openRejection: () => navTo(routes.IBEnhanceCreditLimitReject, { fType: 'UBL' }),
  onDevice: { table: 'UBLMaster', form: 'IBUnblockCustomer' },
}
