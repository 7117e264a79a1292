// What whoever has decided on a request is told of its further way.
import { APPROVAL, type ApprovalRow } from '@/core/approval'
import { roleName } from '@/core/roles'
import { textOr } from '@/core/text'

/** `rows` are those from before the approval. */
export function approvedText(approved: string, rows: readonly ApprovalRow[] | null | undefined) {
  const next = rows?.find(({ Status }) => Number(Status) === APPROVAL.later)
  return next
    ? `${approved}\n\nIt now waits for ${next.Approver_Name || roleName(next.Approver_Role)}.`
    : approved
}

export const rejectedText = (request: string, requester: string | null | undefined) =>
  `${request} rejected. ${textOr(requester, 'Whoever asked')} sees your reason.`
