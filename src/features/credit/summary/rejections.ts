import { replaceWith, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'
import type { BulkDecision } from '../contract'
import * as LimitDao from '../EnhanceCreditLimitDao'
import * as IBLimitDao from '../IBEnhanceCreditLimitDao'
import * as IBUnblockDao from '../IBUnblockCustomerDao'
import * as routes from '../routes'
import * as UnblockDao from '../UnblockCustomerDao'
import { ibLimitSummary, ibUnblockSummary, limitSummary, unblockSummary, type Summary } from './summaries'

export interface RejectionKind {
  /** Where the requests come from. */
  summary: Summary
  send(rejection: BulkDecision, draft: Draft): Promise<unknown>
  leave(): unknown
}

export interface RejectionLine {
  route: Route<{ fType: string }>
  kinds: Record<'ECL' | 'UBL', RejectionKind>
}

export const domesticRejections: RejectionLine = {
  route: routes.EnhanceCreditLimitReject,
  kinds: {
    ECL: {
      summary: limitSummary,
      send: LimitDao.RequesterSubmitReject,
      leave: () => returnTo(routes.EnhanceCreditLimitSummary),
    },
    UBL: {
      summary: unblockSummary,
      send: UnblockDao.SubmitBlockRequest,
      leave: () => replaceWith(routes.UnblockCustomer),
    },
  },
}

export const ibRejections: RejectionLine = {
  route: routes.IBEnhanceCreditLimitReject,
  kinds: {
    ECL: {
      summary: ibLimitSummary,
      send: IBLimitDao.RequesterSubmitReject,
      leave: () => returnTo(routes.IBEnhanceCreditLimitSummary),
    },
    UBL: {
      summary: ibUnblockSummary,
      send: IBUnblockDao.SubmitBlockRequest,
      leave: () => replaceWith(routes.IBUnblockCustomer),
    },
  },
}
