/*
 * Decides which page a notification leads to and goes there. A table gives each known type two
 * ways to open: a single request by its code, or the summary of all requests of that kind.
 * `isOpenable` and `openNotification` both read this table, so a new type needs just one entry
 * here.
 */
import { Log } from '@/core/log'
import { navTo } from '@/core/navigation'
import type { NotificationItem, WorkflowType } from './NotificationDao'
import {
  EnhanceCreditLimitRequest,
  EnhanceCreditLimitSummary,
  UnblockCustomer,
  UnblockCustomerSummary,
} from '@/features/credit/routes'
import { NewCustomerApproverSummary, NewCustomerRequestDetail } from '@/features/customers/routes'
import {
  IBOrderSummary,
  NewIBSalesOrderSummary,
  NewSalesOrderSummary,
  OrderSummary,
} from '@/features/orders/routes'

interface Targets {
  request(code: string): unknown
  summary(): unknown
}

/**
 * Partial, because a type may come without an entry; lookups must allow for undefined. The
 * parameter names differ by route, such as `cid` for IB and `id` for NO.
 */
const TARGETS: Partial<Record<WorkflowType, Targets>> = {
  New_Customer: {
    request: (requestId) => navTo(NewCustomerRequestDetail, { requestId }),
    summary: () => navTo(NewCustomerApproverSummary),
  },
  ECL: {
    request: (id) => navTo(EnhanceCreditLimitRequest, { fType: 'view', id }),
    summary: () => navTo(EnhanceCreditLimitSummary),
  },
  UBLC: {
    request: (id) => navTo(UnblockCustomer, { fType: 'view', id }),
    summary: () => navTo(UnblockCustomerSummary),
  },
  NO: {
    request: (id) => navTo(OrderSummary, { type: 'RQ', id }),
    summary: () => navTo(NewSalesOrderSummary),
  },
  IB: {
    request: (cid) => navTo(IBOrderSummary, { type: 'RQ', cid }),
    summary: () => navTo(NewIBSalesOrderSummary),
  },
}

/** An alert of the IB/EX line, or a kind that this version doesn't know, has nothing to open. */
export const isOpenable = ({ list, type, code }: NotificationItem) =>
  !!TARGETS[type] && (list === 'Workflow' || (!!code && !(list === 'Alert' && type === 'IB')))

export function openNotification({ list, type, code }: NotificationItem) {
  // Workflow items have no code, so they must leave here before `code` is used below.
  if (list === 'Workflow') return TARGETS[type]?.summary()
  Log.d(`${code} ${type}`)
  return TARGETS[type]?.request(code!)
}
