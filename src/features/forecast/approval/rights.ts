// What a manager may do with the forecasts of the locations under his, and what Submit needs, in every approval.
import { isSet } from '../figures'
import type { ApprovalDetail, ApprovalRequest } from './contract'
import { isOverall } from './menus'
import { isNarrowed } from './requests'

/** `depth` counts the steps down from the location that was opened. */
type Rule = (detail: ApprovalDetail, request: ApprovalRequest, depth: number) => boolean

export interface Rights {
  mayDecide: Rule
  /** A rejection that the service has recorded can't be taken back. */
  locksRejections: boolean
  /** Whether Submit is offered. Save is too, except in the overall views. */
  maySubmit: Rule
  /** Otherwise a submit goes out whatever has been decided. */
  needsAllApproved: Rule
}

/** The service says at each level what may be decided. */
export const AT_EVERY_LEVEL: Rights = {
  mayDecide: ({ Allow_Approval, Overall_Status }, { View_Type }) =>
    Number(Allow_Approval) !== 2 && !(View_Type === 'SUMMARYAPPROVAL' && Number(Overall_Status) === 2),
  locksRejections: true,
  maySubmit: ({ Is_Read_Only }) => !isSet(Is_Read_Only),
  needsAllApproved: ({ Allow_Approval }, view) => !isOverall(view) && Number(Allow_Approval) === 1,
}

export const ADHOC: Rights = {
  ...AT_EVERY_LEVEL,
  needsAllApproved: ({ Allow_Approval_Adhoc }, view) =>
    !isOverall(view) && Number(Allow_Approval_Adhoc) === 1,
}

const isOpenedLocation: Rule = ({ Is_Read_Only }, _request, depth) => !depth && !isSet(Is_Read_Only)

/** Further down, or behind a filter, the rows would go out as decisions on the location that was opened. */
export const AT_OPENED_LOCATION: Rights = {
  ...AT_EVERY_LEVEL,
  mayDecide: (detail, request, depth) => isOpenedLocation(detail, request, depth) && !isNarrowed(request),
  locksRejections: false,
  maySubmit: (detail, request, depth) => isOpenedLocation(detail, request, depth) && !isOverall(request),
}
