import { replaceWith, returnTo } from '@/core/navigation'
import type { Route } from '@/core/route'
import type { Draft } from '@/core/service'
import type { BulkDecision } from '../contract'
import * as LimitDao from '../EnhanceCreditLimitDao'
import * as IBLimitDao from '../IBEnhanceCreditLimitDao'
import * as IBUnblockDao from '../IBUnblockCustomerDao'
import { goOnIfAnswered } from '../requestSteps'
import * as routes from '../routes'
import * as UnblockDao from '../UnblockCustomerDao'

export interface RejectionKind {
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
      send: (rejection) => LimitDao.RequesterSubmitReject(rejection).catch(goOnIfAnswered),
      leave: () => returnTo(routes.EnhanceCreditLimitSummary),
    },
    UBL: { send: UnblockDao.SubmitBlockRequest, leave: () => replaceWith(routes.UnblockCustomer) },
  },
}

export const ibRejections: RejectionLine = {
  route: routes.IBEnhanceCreditLimitReject,
  kinds: {
    ECL: {
      send: (rejection) => IBLimitDao.RequesterSubmitReject(rejection).catch(goOnIfAnswered),
      leave: () => returnTo(routes.IBEnhanceCreditLimitSummary),
    },
    UBL: { send: IBUnblockDao.SubmitBlockRequest, leave: () => replaceWith(routes.IBUnblockCustomer) },
  },
}
