// The detail's own record of a request, and the rules of its save, submit and approval.
import { APPROVAL } from '@/core/approval'
import { findAgain } from '@/core/lists'
import { roundAsShown, toNumber } from '@/core/money'
import type { RecordCheck } from '@/ui/forms/description'
import type { LineBatch, ReturnCategory, ReturnLine, ReturnRecord } from '../contract'
import type { ReturnMode } from '../routes'

export const DECISION = { none: 1, approved: 2, rejected: 3 } as const

export interface ReturnPage extends ReturnRecord {
  Request_Code: string
  mode: ReturnMode
  /** The approver may change categories and batches. */
  editing: boolean
  /** The lines without the user's entries, in the order of `InvoiceDetail`. */
  stored: ReturnLine[]
}

export const balanceOf = ({ Batch_Quantity, Returned_Qty, Return_Qty }: LineBatch) =>
  toNumber(Batch_Quantity) - toNumber(Returned_Qty) - toNumber(Return_Qty)

export const roundedBalanceOf = (batch: LineBatch) => roundAsShown(balanceOf(batch))

export const isFeasible = ({ Feasibility_Flag }: LineBatch) => String(Feasibility_Flag) !== '0'

/** A service may name the approvers before there is anything for them to decide. */
export const isSubmitted = ({ InvoiceDetail }: ReturnRecord) =>
  InvoiceDetail.some(({ Approval_Heirarchy }) =>
    Approval_Heirarchy.some(({ Status }) => Number(Status) !== APPROVAL.later),
  )

const trimmed = (text: string | null | undefined) => (text ?? '').trim()

/** The `Return_Reason_Key` of a line; empty when its category is none of these. */
export const categoryKeyOf = (categories: readonly ReturnCategory[], { Return_Reason_Desc }: ReturnLine) =>
  String(categories.find(({ Description }) => trimmed(Description) === trimmed(Return_Reason_Desc))?.ID ?? '')

const reasonsOf = ({ Return_Reason_Desc, Return_Reason }: ReturnLine) => ({
  Return_Reason_Desc: Return_Reason_Desc ?? '',
  Return_Reason: Return_Reason ?? '',
})

/** What the user may change on a line. */
const entriesOf = ({ mode, editing }: ReturnPage, line: ReturnLine): Partial<ReturnLine> => ({
  ...((mode === 'add' || editing) && reasonsOf(line)),
  ...(mode === 'approve' && { Status: line.Status, Reason_For_Reject: line.Reason_For_Reject }),
})

/** The same line, on a page that was read earlier or later. */
export const lineIn = ({ InvoiceDetail }: ReturnPage, line: ReturnLine) =>
  InvoiceDetail.find(
    ({ Invoice_Number, Material_Code }) =>
      Invoice_Number === line.Invoice_Number && Material_Code === line.Material_Code,
  )

export const lineOf = ({ InvoiceDetail }: ReturnPage, batch: LineBatch) =>
  InvoiceDetail.find(({ BatchDetail }) => BatchDetail.includes(batch))!

/** The batch of an `earlier` page, on one that was read later. */
export function batchIn(page: ReturnPage, earlier: ReturnPage, batch: LineBatch) {
  const line = lineOf(earlier, batch)
  return findAgain(
    batch,
    line.BatchDetail,
    lineIn(page, line)?.BatchDetail ?? [],
    ({ Line_Item_Number, Batch_Number }) => `${Line_Item_Number} ${Batch_Number}`,
  )
}

function unsentEntriesOf(page: ReturnPage, line: ReturnLine) {
  const kept = lineIn(page, line)
  return kept && entriesOf(page, kept)
}

/** Whether the user has changed anything that isn't stored. */
export function hasUnsentEntries(page: ReturnPage) {
  const textOf = (line: ReturnLine) => {
    const { Status, Reason_For_Reject, ...reasons } = entriesOf(page, line)
    const decision = Number(Status)
    return JSON.stringify([reasons, decision, decision === DECISION.rejected && Reason_For_Reject])
  }
  return page.InvoiceDetail.some((line, index) => textOf(line) !== textOf(page.stored[index]!))
}

/** Call it once they are. */
export const noteStored = (page: ReturnPage) =>
  void (page.stored = page.InvoiceDetail.map((line) => ({ ...line })))

/** What was entered on an `earlier` page of the same request, and not yet sent, is put back. */
export function pageOf(
  reply: ReturnRecord,
  Request_Code: string,
  mode: ReturnMode,
  earlier?: ReturnPage,
): ReturnPage {
  const kept = earlier?.Request_Code === Request_Code && earlier.mode === mode ? earlier : undefined
  const stored = reply.InvoiceDetail.map((line) => ({
    ...line,
    ...reasonsOf(line),
    Reason_For_Reject: line.Reason_For_Reject === 'NA' ? '' : (line.Reason_For_Reject ?? ''),
  }))
  return {
    ...reply,
    Request_Code,
    mode,
    editing: !!kept?.editing,
    stored,
    InvoiceDetail: stored.map((line) => ({ ...line, ...(kept && unsentEntriesOf(kept, line)) })),
  }
}

/** The decisions stay. The categories go back, or the approver would see one and approve another. */
export function cancelEditReturn(page: ReturnPage) {
  page.editing = false
  page.InvoiceDetail.forEach((line, index) => Object.assign(line, reasonsOf(page.stored[index]!)))
}

/** Undecided, approved, rejected, and round again. */
export function changeApprovalStatus(line: ReturnLine) {
  const next = toNumber(line.Status) + 1
  line.Status = next > DECISION.rejected ? DECISION.none : next
  if (next > DECISION.rejected) line.Reason_For_Reject = 'NA'
  // The field that now opens must not offer the service's word for "none" as a reason.
  else if (next === DECISION.rejected && line.Reason_For_Reject === 'NA') line.Reason_For_Reject = ''
}

/** What stands against a save or a submit. */
export const SAVE_CHECKS: RecordCheck<Pick<ReturnLine, 'Return_Reason_Desc' | 'Return_Qty'>>[] = [
  {
    path: 'Return_Reason_Desc',
    problem: (line) => (trimmed(line.Return_Reason_Desc) ? undefined : 'Please choose "Return Category"'),
  },
  {
    path: 'Return_Qty',
    problem: (line) =>
      toNumber(line.Return_Qty) > 0 ? undefined : 'All Return Quantities must be greater than zero.',
  },
]

/** What stands against an approval. */
export const DECISION_CHECKS: RecordCheck<
  Pick<ReturnLine, 'Status' | 'Reason_For_Reject' | 'Invoice_Number'>
>[] = [
  {
    path: 'Status',
    problem: ({ Status }) =>
      toNumber(Status) > DECISION.none
        ? undefined
        : 'Required action must be Approved or Reject for each material.',
  },
  {
    path: 'Reason_For_Reject',
    problem: ({ Status, Reason_For_Reject, Invoice_Number }) =>
      Number(Status) === DECISION.rejected && ['', 'NA'].includes(trimmed(Reason_For_Reject))
        ? `Please provide "Reason for Rejection" for Invoice No. ${Invoice_Number}`
        : undefined,
  },
]

/** Under which a line's field is marked. */
export const markOf = ({ Invoice_Number, Material_Code }: ReturnLine, member: string) =>
  `${Invoice_Number} ${Material_Code} ${member}`

/** For all lines, in their order. */
export const checksOfLines = (checks: readonly RecordCheck<ReturnLine>[], lines: readonly ReturnLine[]) =>
  lines.flatMap((line) =>
    checks.map(({ path, problem }) => ({ path: markOf(line, path!), problem: () => problem(line) })),
  )
