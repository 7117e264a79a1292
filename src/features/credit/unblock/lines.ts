import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'
import { Portfolio } from '@/features/customers/routes'
import { AccountSummary, LastFYSalesData } from '@/features/reports/routes'
import { actor } from '../calls'
import type {
  LoadedUnblock,
  OpenedForm,
  UnblockDecision,
  UnblockRequest,
  UnblockSubmission,
} from '../contract'
import { dateChangeLine, unblockApprovalBlock, unblockRejectionBlock } from '../decisionLog'
import * as IBDao from '../IBUnblockCustomerDao'
import {
  IBUnblockCustomer,
  IBUnblockCustomerSummary,
  UnblockCustomer,
  UnblockCustomerSummary,
} from '../routes'
import * as Dao from '../UnblockCustomerDao'

export interface UnblockLine {
  title: string
  route: Route<{ fType?: string; id?: string }>
  summary: Route
  /** The screens that are looked at from the form, which waits meanwhile. */
  lookups: readonly Route[]
  takesFiles: boolean
  accepted: string
  readByCustomer(customerCode: string): Promise<OpenedForm<LoadedUnblock>>
  readByRequest(requestCode: string): Promise<LoadedUnblock>
  SubmitBlockRequest(record: UnblockSubmission, draft: Draft): Promise<unknown>
  ApproveBlockRequest(decision: UnblockDecision): Promise<unknown>
  /** `request` is as it was loaded; `till` is the date as it now stands on the form. */
  approvalOf(request: UnblockRequest, reason: string, till: string): UnblockDecision
}

const decisionOn = (request: UnblockRequest, block: string) => ({
  Request_Code: request.Request_Code,
  ...actor(),
  Customer_Unblock_Justification: (request.Customer_Unblock_Justification ?? '') + block,
})

export const rejectionOf = (request: UnblockRequest, reason: string): UnblockDecision => ({
  ...decisionOn(request, unblockRejectionBlock(reason)),
  Comment: reason,
  Status: 3,
})

const APPROVED = { Comment: 'NA', Status: 2 } as const

export const domesticUnblock: UnblockLine = {
  title: 'Unblock Request',
  route: UnblockCustomer,
  summary: UnblockCustomerSummary,
  lookups: [],
  takesFiles: true,
  accepted: 'Unblock Request Accepted',
  readByCustomer: (customerCode) => Dao.getBlockRequestDetailByCustomer('', customerCode),
  readByRequest: (requestCode) => Dao.getBlockRequestDetailByRequestId(requestCode, ''),
  SubmitBlockRequest: Dao.SubmitBlockRequest,
  ApproveBlockRequest: Dao.ApproveBlockRequest,
  approvalOf: (request, reason, till) => ({
    ...decisionOn(request, unblockApprovalBlock(reason)),
    ...APPROVED,
    Date: till,
    IsChanged: '0',
  }),
}

export const ibUnblock: UnblockLine = {
  title: 'IB/EX Unblock',
  route: IBUnblockCustomer,
  summary: IBUnblockCustomerSummary,
  lookups: [Portfolio, AccountSummary, LastFYSalesData],
  takesFiles: false,
  accepted: 'unblock Request Accepted',
  readByCustomer: IBDao.getBlockRequestDetailByCustomer,
  readByRequest: IBDao.getBlockRequestDetailByRequestId,
  SubmitBlockRequest: IBDao.SubmitBlockRequest,
  ApproveBlockRequest: IBDao.ApproveBlockRequest,
  approvalOf(request, reason, till) {
    const loaded = request.Unblock_Till
    const change = loaded && loaded !== till ? dateChangeLine(loaded, till) : ''
    return {
      ...decisionOn(request, unblockApprovalBlock(reason) + change),
      ...APPROVED,
      Date: till.split('-').map(Number).join('-'),
      IsChanged: !!change,
    }
  },
}
