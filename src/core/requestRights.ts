// What the signed-in user is to a request. Not every service says it outright; its approval chain does.
import { APPROVAL, type ApprovalRow } from './approval'
import type { Figure } from './money'
import { userData } from './user'

export const isOwnPlace = ({ Approver_Name }: ApprovalRow) => Approver_Name === userData.value.Employee_Name

export const isAwaited = ({ Status }: ApprovalRow) => Number(Status) === APPROVAL.present

/** Whether the request waits for his decision. */
export function isPresentApprover(request: {
  CheckApprover?: Figure | null
  Approval_Heirarchy: readonly ApprovalRow[]
}) {
  const { CheckApprover, Approval_Heirarchy } = request
  if (CheckApprover != null) return Number(CheckApprover) === 1
  return Approval_Heirarchy.some((place) => isAwaited(place) && isOwnPlace(place))
}

/** Whether it is his own. Where its maker isn't named, whoever has no place in the chain counts as him. */
export function isRequester(request: {
  Requestor_Code?: string | null
  Approval_Heirarchy?: readonly ApprovalRow[] | null
}) {
  const { Requestor_Code, Approval_Heirarchy } = request
  if (Requestor_Code) return String(Requestor_Code) === userData.value.Employee_Code
  return !Approval_Heirarchy?.some(isOwnPlace)
}

/** Whether anybody's decision is still awaited. */
export function isUnderWay(request: { Status?: Figure | null; Approval_Heirarchy: readonly ApprovalRow[] }) {
  const { Status, Approval_Heirarchy } = request
  return Status == null ? Approval_Heirarchy.some(isAwaited) : Number(Status) === APPROVAL.present
}
