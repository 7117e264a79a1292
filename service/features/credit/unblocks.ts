/*
 * Answers the blank form, submission, reading, decision and summary of unblock requests for both
 * lines. `formPaths` builds the same set of answers for each line, and both sets work on the one
 * register that `unblocksOf` gives for a company. A submission is checked, filed there and then
 * given its files. A decision finds the request again through its line and code, and the approval
 * that completes the chain lifts the customer's block.
 */
import type {
  BulkDecision,
  ByCustomer,
  ByRequest,
  UnblockDecision,
  UnblockService,
  UnblockSubmission,
} from '@/features/credit/contract'
import { submitChecks, tillDateProblem } from '@/features/credit/unblock/rules'
import { problemIn } from '@/ui/forms/description'
import { dateText } from '../../company'
import { approve, categoriesOf, reject } from '../../server/approvals'
import {
  checkActor,
  featureState,
  ok,
  refuse,
  refuseIf,
  type Context,
  type Handlers,
  type Received,
} from '../../server/handler'
import {
  DOMESTIC,
  IBEX,
  customerOfLine,
  dayFrom,
  decideAll,
  logAfter,
  requestOf,
  requestToDecide,
  storeFor,
  summaryOf,
  tillAfter,
  type Line,
} from './requests'
import { sampleUnblocks } from './samples'
import { blankUnblockForm, fileUnblockRequest, unblockRecordOf } from './unblockRecords'

/**
 * Starts out with the samples. Both lines share it, so request codes run on across them and
 * `requestOf` has to tell the lines apart.
 */
export const unblocksOf = featureState(sampleUnblocks)

const ANY_REASON = { isReasonOptional: true }

/**
 * All checks on the form come before the filing, because a request once in the register is not
 * taken out again.
 */
function submit(sent: Received<UnblockSubmission>, line: Line, context: Context) {
  const { company, user } = context
  const { Customer_Unblock_Justification = '', Unblock_Till = '' } = sent
  const files = sent.AttachmentArr || []
  // The path declares no actor, as its two kinds of request name the sender differently, so the
  // check is made here and in `rejectAll`.
  checkActor(context.user, sent.Employee_Code)
  const customer = customerOfLine(context, line, sent.Customer_Code)
  if (!customer.block) refuse(`${customer.name} is not blocked.`)
  refuseIf(problemIn(submitChecks(dateText(company.today)), { Customer_Unblock_Justification, Unblock_Till }))
  // `storeFor` makes the same check, but only runs once the request is registered. Checking here
  // keeps a bad file from leaving a request behind.
  if (files.some((file) => !file.Attachment || !file.Extension)) refuse('A file has no name or no content.')

  const request = fileUnblockRequest(company, unblocksOf(company), {
    line,
    requester: user,
    customer,
    day: company.today,
    till: dayFrom(Unblock_Till),
    justification: Customer_Unblock_Justification,
  })
  // Comes after the filing because each stored file takes its reader test from the request's
  // approval.
  request.files = files.map((file) => storeFor(company, request, file))
  return ok({ Request_Code: request.code })
}

function rejectAll({ RequestArray, UserUID }: Received<BulkDecision>, line: Line, context: Context) {
  const { company, user } = context
  checkActor(context.user, UserUID)
  decideAll(RequestArray, ({ RequestCode, Reason }) => {
    // Runs while the list is being prepared, so one request that cannot be decided stops the whole
    // rejection before the first is rejected.
    const { approval } = requestToDecide(user, unblocksOf(company), line, RequestCode)
    return () => reject(user, approval, company.today, Reason, ANY_REASON)
  })
  return ok({})
}

function decide(sent: Received<UnblockDecision>, line: Line, { company, user }: Context) {
  const request = requestToDecide(user, unblocksOf(company), line, sent.Request_Code)
  // Checked before the decision but stored only after it, so a refused decision leaves the old
  // text in place.
  const justification = logAfter(request, sent.Customer_Unblock_Justification)
  if (sent.Status === '2') {
    const till = tillAfter(request, sent.Date)
    // The till date is tested even when the approver sent none, so a requested day that no longer
    // passes has to be replaced before approval.
    refuseIf(tillDateProblem(dateText(till), dateText(company.today)))
    request.till = till
    // With two approvers, the first approval leaves the block in place and the second lifts it.
    if (approve(user, request.approval, company.today) === 'approved') request.customer.block = undefined
  } else if (sent.Status === '3') reject(user, request.approval, company.today, sent.Comment, ANY_REASON)
  else refuse('The decision is unknown.')
  request.justification = justification
  return ok(null)
}

const FORM = { Approval_Heirarchy: [{}], AttachmentArr: [{}] } as const

/**
 * Everything here is bound to one line, so a request code of the other line is not found on these
 * paths.
 */
function formPaths(line: Line) {
  const stored = ({ company, user }: Context, code: string) =>
    ok(unblockRecordOf(requestOf(user, unblocksOf(company), line, code), user))

  return {
    blank: {
      actor: 'Employee_Code',
      answer: ({ CustomerUID }: ByCustomer, context: Context) =>
        ok(blankUnblockForm(context.company, customerOfLine(context, line, CustomerUID))),
    },
    stored: {
      actor: 'Employee_Code',
      answer: ({ Request_Code }: ByRequest, context: Context) => stored(context, Request_Code),
    },
    details: {
      actor: null,
      answer: ({ RequestCode }: { RequestCode: string }, context: Context) => stored(context, RequestCode),
    },
    submit: {
      // A request and a bulk rejection name their sender in different fields.
      actor: null,
      nested: { ...FORM, RequestArray: [{}] },
      // A bulk rejection answers with an empty object, so the missing code tells the two apart
      // here.
      created: ({ Data }: { Data: { Request_Code?: string | null } }) =>
        Data.Request_Code ? `Request ${Data.Request_Code}` : 'The rejection',
      // The presence of `RequestArray` alone decides which kind was sent, even if the array is
      // empty; `decideAll` then refuses the empty one.
      answer: (sent: Received<UnblockSubmission | BulkDecision>, context: Context) =>
        'RequestArray' in sent ? rejectAll(sent, line, context) : submit(sent, line, context),
    },
    // A submitted request changes only through its decisions.
    update: {
      actor: 'Employee_Code',
      nested: FORM,
      answer: ({ Request_Code }: ByRequest, context: Context) => stored(context, Request_Code),
    },
    decide: {
      actor: 'Employee_Code',
      answer: (sent: Received<UnblockDecision>, context: Context) => decide(sent, line, context),
    },
    reject: {
      actor: 'Employee_Code',
      // The status is overwritten after the spread, so this path rejects whatever status was sent.
      answer: (sent: Received<UnblockDecision>, context: Context) =>
        decide({ ...sent, Status: '3' }, line, context),
    },
  } as const
}

const [domestic, ibex] = [formPaths(DOMESTIC), formPaths(IBEX)]

export const unblocks: Handlers<UnblockService> = {
  'UnblockCustomerNew/RequesterSummary': {
    actor: 'Employee_Code',
    // The empty default matters: it is not undefined, so a request without a type gets the current
    // entries and no history.
    answer: ({ Type: type = '' }, context) =>
      ok(categoriesOf(summaryOf(context, unblocksOf(context.company), DOMESTIC, { type }))),
  },
  'UnblockCustomerNew/GetRequestForm': domestic.blank,
  'UnblockCustomerNew/GetRequestFormCompleted': domestic.stored,
  'UnblockCustomerNew/GetRequestDetails': domestic.details,
  'UnblockCustomerNew/SubmitRequestForm': domestic.submit,
  'UnblockCustomerNew/UpdateRequestForm': domestic.update,
  'UnblockCustomerNew/SubmitApprovalForm': domestic.decide,
  'UnblockCustomerNew/SubmitRejectionForm': domestic.reject,

  'UnblockCustomer/RequesterSummary': {
    actor: 'Employee_Code',
    // Without a `type`, old requests are listed together with the current ones, unlike on the
    // domestic path.
    answer: (_request, context) => ok(summaryOf(context, unblocksOf(context.company), IBEX)),
  },
  'UnblockCustomer/GetRequestForm': ibex.blank,
  'UnblockCustomer/GetRequestFormCompleted': ibex.stored,
  'UnblockCustomer/GetRequestDetails': ibex.details,
  'UnblockCustomer/SubmitRequestForm': ibex.submit,
  'UnblockCustomer/UpdateRequestForm': ibex.update,
  'UnblockCustomer/SubmitApprovalForm': ibex.decide,
  'UnblockCustomer/SubmitRejectionForm': ibex.reject,
}
