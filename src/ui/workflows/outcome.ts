// What whoever has sent a request or decided on one is told of its further way.
import { APPROVAL, type ApprovalRow } from '@/core/approval'
import { showToast } from '@/core/feedback'
import { roleName } from '@/core/roles'
import { textOr } from '@/core/text'

/** For the box after an approval. `rows` are those from before it. */
export function approvedText(approved: string, rows: readonly ApprovalRow[] | null | undefined) {
  const next = rows?.find(({ Status }) => Number(Status) === APPROVAL.later)
  return next
    ? `${approved}\n\nIt now waits for ${next.Approver_Name || roleName(next.Approver_Role)}.`
    : approved
}

export const noteRejection = (request: string, requester: string | null | undefined) =>
  showToast(`${request} rejected. ${textOr(requester, 'Whoever asked')} sees your reason.`)
