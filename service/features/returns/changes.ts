// The writes that need more than a few lines. Each checks everything before it changes anything.
import { withoutNoise } from '@/core/money'
import {
  checksOfBatch,
  choicesIn,
  FREIGHT_OPTIONS,
  GST_OPTIONS,
  MOST_IMAGES,
  penaltyOf,
  totalsOf,
  unitPriceOf,
  type BatchEntry,
} from '@/features/returns/batch/rules'
import type { BatchSave, LineDecision, ReturnSubmit } from '@/features/returns/contract'
import { DECISION, DECISION_CHECKS, SAVE_CHECKS } from '@/features/returns/detail/page'
import { formatExactQuantity } from '@/features/returns/quantities'
import { problemIn } from '@/ui/forms/description'
import { approve, reject, stepToDecide } from '../../server/approvals'
import {
  checkActor,
  forbid,
  notFound,
  refuse,
  refuseIf,
  type Context,
  type Received,
} from '../../server/handler'
import { storeFile } from '../../server/storedFiles'
import { batchNamed, checkMayChange, checkUnsubmitted, followedReturn } from './access'
import { CATEGORIES } from './batches'
import { follows, passGoodsOn, returnedElsewhere, totalOf } from './records'
import { returnsOf } from './samples'

/** Of a condition only the quantity, the proposal and the photos are the user's to say. */
function enteredOver(stored: BatchEntry, sent: Received<BatchSave>): BatchEntry {
  // A missing option is not in the list either, so it is refused instead of falling back to the
  // stored one.
  const optionOf = (options: readonly string[], option: string) =>
    options.includes(option) ? option : refuse('This GST or freight option is not known.')
  return {
    ...stored,
    GST_Option: optionOf(GST_OPTIONS, sent.GST_Option),
    GST_Deviation: sent.GST_Deviation ?? '',
    Freight_Option: optionOf(FREIGHT_OPTIONS, sent.Freight_Option),
    Freight_Deviation: sent.Freight_Deviation ?? '',
    BatchCondition: stored.BatchCondition.map((known) => {
      // The loop runs over the stored conditions and matches by name. A condition that was not
      // sent is therefore cleared, not kept, and a sent one with an unknown name is ignored.
      const {
        Return_Value = '',
        Proposed_Penalty = '',
        attachArray,
      } = sent.BatchCondition?.find(({ Name }) => Name === known.Name) ?? {}
      // The default in the destructuring covers only undefined; the "||" covers null as well.
      // Copying just two members drops whatever else was sent with a photo.
      const photos = (attachArray || []).map(({ Attachment = '', Extension = '' }) => ({
        Attachment,
        Extension,
      }))
      if (photos.length > MOST_IMAGES) refuse(`Only ${MOST_IMAGES} images are allowed per condition.`)
      const condition = { ...known, Return_Value, Proposed_Penalty, attachArray: photos }
      // The penalty is worked out again from the stored unit price, so a penalty value in the
      // request has no effect.
      return { ...condition, Penalty_Value: penaltyOf(condition, unitPriceOf(stored)) }
    }),
  }
}

/**
 * Checks access, feasibility, the form's rules and the quantity left, in that order, and only then
 * stores photos and replaces the entry. A refusal on the way leaves the batch as it was.
 */
export function saveBatch(context: Context, sent: Received<BatchSave>) {
  const { company, user } = context
  const { request, line, batch } = batchNamed(context, sent)
  checkMayChange(user, request, line)
  if (!batch.isFeasible) refuse('This batch is not feasible for return.')

  const entry = enteredOver(batch.entry, sent)
  refuseIf(problemIn(checksOfBatch(entry), entry))
  // Only approved lines count as returned elsewhere. If 100 were billed and another approved line
  // returns 30, then 70 are left, and an entry of 80 over all conditions is refused.
  const left = withoutNoise(Number(entry.Batch_Qty) - returnedElsewhere(returnsOf(company), line, batch))
  if (totalsOf(entry).Return_Qty > left)
    refuse(
      `After earlier returns, only ${formatExactQuantity(left, entry.Unit)} of this batch can come back.`,
    )

  // A photo that the batch already holds is found by its attachment and kept, so saving again does
  // not store it twice. For a new one, the reader's test refers to the request itself, and so
  // takes in approvals that start after the upload.
  const stored = batch.entry.BatchCondition.flatMap(({ attachArray }) => attachArray)
  for (const condition of entry.BatchCondition)
    condition.attachArray = condition.attachArray.map(
      (photo) =>
        stored.find(({ Attachment }) => Attachment === photo.Attachment) ??
        storeFile(company, photo, (reader) => follows(reader, request)),
    )
  batch.entry = { ...entry, ...choicesIn(entry) }
}

/**
 * Gives the list's own wording, without the spaces around the sent text. A missing description
 * becomes empty, matches nothing and is refused.
 */
const categoryNamed = (description = '') =>
  CATEGORIES.find(({ Description }) => Description === description.trim())?.Description ??
  refuse('Every line needs one of the return categories.')

/** Stores each line's category and reason. The quantities are those of the saved batches. */
export function saveReasons(context: Context, sent: Received<ReturnSubmit> | undefined) {
  if (!sent) refuse('The request is empty.')
  checkActor(context.user, sent.Employee_Code)
  const request = followedReturn(context, sent.Parent_Request_Code)
  checkUnsubmitted(request)

  // Goes through the request's lines, not the sent ones: a line left out of the submit has no
  // category and is refused, while a sent line with an unknown code is ignored.
  const entries = request.lines.map((line) => {
    const own = (sent.InvoiceDetail || []).find(({ Request_Code }) => Request_Code === line.code)
    return {
      line,
      Return_Reason_Desc: categoryNamed(own?.Return_Reason_Desc),
      Return_Reason: own?.Return_Reason ?? '',
      Return_Qty: totalOf([line], 'Return_Qty'),
    }
  })
  // Two loops, so that a problem in the third line does not leave the first two already changed.
  for (const entry of entries) refuseIf(problemIn(SAVE_CHECKS, entry))
  for (const { line, Return_Reason_Desc, Return_Reason } of entries)
    Object.assign(line, { category: Return_Reason_Desc, reason: Return_Reason })
  return request
}

/** Gives the request, and the order if this was the end of an IPT request. */
export function decideLines(context: Context, decisions: Received<LineDecision>[]) {
  const { company, user } = context
  // The first decision names the request for all of them. A line of another request is then not
  // found below, and neither is anything for an empty list.
  const request = followedReturn(context, decisions[0]?.Parent_Request_Code)
  // Both decisions on one line would pass the checks below, since nothing is applied until all are
  // checked. Two equal codes give a set of size 1, which is less than 2.
  if (new Set(decisions.map(({ Request_Code }) => Request_Code)).size < decisions.length)
    refuse('A line is decided twice.')

  const checked = decisions.map((decision) => {
    const { Request_Code, Overall_Status: Status, Reject_Reason, Type } = decision
    checkActor(user, decision.Employee_Code)
    const line =
      request.lines.find(({ code }) => code === Request_Code) ?? notFound('The request has no such line.')
    const approval = line.approval ?? forbid()
    // The result is dropped: the call stands here as a check, before anything is changed.
    stepToDecide(user, approval)
    refuseIf(
      problemIn(DECISION_CHECKS, {
        Status,
        Reason_For_Reject: Reject_Reason,
        Invoice_Number: line.invoice.number,
      }),
    )

    const isApproved = Number(Status) === DECISION.approved
    if (!isApproved && Number(Status) !== DECISION.rejected) refuse('This decision is not known.')
    if (isApproved && !totalOf([line], 'Return_Qty'))
      refuse(`${line.material.name} has no quantity to approve.`)
    // Worked out during the checks because an unknown category is refused. For other types this is
    // false, which Object.assign ignores, so the line keeps its category and reason.
    const edits = Type === 'UpdateApproval' && {
      category: categoryNamed(decision.Return_Reason_Desc),
      reason: decision.Return_Reason ?? '',
    }
    return { line, approval, isApproved, Reject_Reason, edits }
  })

  for (const { line, approval, isApproved, Reject_Reason, edits } of checked) {
    Object.assign(line, edits)
    if (isApproved) approve(user, approval, company.today)
    else reject(user, approval, company.today, Reject_Reason)
  }
  // Must come after the loop, as it reads the outcome of every line. It gives no order while an
  // approval is pending, when there is no To customer, or when no line was approved.
  return { request, order: passGoodsOn(company, request, company.today) }
}
