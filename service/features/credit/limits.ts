/*
 * Answers the paths for credit limit requests of both lines, domestic and IBEX: lists, forms,
 * submissions, updates and decisions. Entries are checked first and the register or the request is
 * changed afterwards, so a refusal leaves things as they were. A decision goes through a verdict,
 * which checks one request and hands back the change still to be made. The last approval passes
 * the amounts on to the customer. Both lines share the code through a line argument; they differ
 * in rules, in the amounts they take and in how decisions are sent.
 */
import type {
  BulkDecision,
  ByCustomer,
  ByRequest,
  DecisionItem,
  FileSlots,
  LimitDecision,
  LimitRecord,
  LimitService,
  LimitSubmission,
  LimitUpdate,
} from '@/features/credit/contract'
import {
  AMOUNTS,
  capChecks,
  domesticRules,
  ibRules,
  limitFormOf,
  submitChecks,
  tillDateProblem,
} from '@/features/credit/limit/arithmetic'
import { FILE_CATEGORIES } from '@/features/credit/limit/attachments'
import { HOLD_STATUS } from '@/features/credit/status'
import { problemIn } from '@/ui/forms/description'
import { dateText, type Company } from '../../company'
import { approve, categoriesOf, mayDecide, reject, stepToDecide } from '../../server/approvals'
import { isDateText } from '../../server/dates'
import {
  featureState,
  forbid,
  ok,
  refuse,
  refuseIf,
  type Context,
  type Handlers,
  type Received,
} from '../../server/handler'
import {
  blankLimitForm,
  fileLimitRequest,
  grant,
  limitRecordOf,
  type Amounts,
  type LimitRequest,
} from './limitRecords'
import {
  DOMESTIC,
  IBEX,
  customerOfLine,
  dayFrom,
  decideAll,
  isUnderWay,
  logAfter,
  requestOf,
  requestToDecide,
  storeFor,
  summaryOf,
  tillAfter,
  type Line,
} from './requests'
import { sampleLimits } from './samples'

export const limitsOf = featureState(sampleLimits)

const rulesOf = (line: Line) => (line === DOMESTIC ? domesticRules : ibRules)

/**
 * Amounts that are missing or empty are left out rather than read as 0. The exposure limit is
 * dropped without a refusal on the other line. Text that is no number becomes NaN, fails both
 * comparisons and is refused.
 */
function amountsIn(sent: Received<LimitRecord>, line: Line): Amounts {
  const named = AMOUNTS.filter(
    (name) => sent[name] && (line === DOMESTIC || name !== 'New_Exposure_Max_CrLimit'),
  )
  const amounts = named.map((name) => [name, Number(sent[name])] as const)
  const most = line === DOMESTIC ? 999_999_999 : Number.MAX_SAFE_INTEGER
  if (!amounts.every(([, amount]) => amount >= 0 && amount <= most)) refuse('An amount is not valid.')
  // A plan of 0 is none.
  return Object.fromEntries(amounts.filter(([name, amount]) => amount || name !== 'Customer_New_AOP'))
}

/** With percentages of our own: a request from a device carries none, and nobody else's are trusted. */
function checkForm({ today }: Company, line: Line, record: LimitRecord) {
  const rules = rulesOf(line)
  refuseIf(problemIn(submitChecks(rules, dateText(today)), limitFormOf(rules, record)))
}

/**
 * A new file wins over a removal in the same slot, and a category that isn't sent keeps its file.
 * The flag is compared as text: a deleteEnabled of 'false' is what removes the file.
 */
function changeFiles(company: Company, request: LimitRequest, slots: Received<FileSlots> = {}) {
  for (const category of FILE_CATEGORIES) {
    const slot = slots[category]
    if (slot?.Attachment) request.files[category] = storeFor(company, request, slot)
    else if (slot?.deleteEnabled === 'false') delete request.files[category]
  }
}

function submit(sent: Received<LimitSubmission>, line: Line, context: Context) {
  const { company, user } = context
  const customer = customerOfLine(context, line, sent.Customer_Code)
  const asked = amountsIn(sent, line)
  const { Customer_Proposed_CL_Enhance_Till: till, Customer_Enhance_CL_Justification: justification } = sent
  // The customer's own figures lie under the amounts asked for, so a plan sent under another
  // field's name has no say in the check.
  checkForm(company, line, {
    ...blankLimitForm(company, customer),
    ...Object.fromEntries(Object.entries(asked).map(([name, amount]) => [name, String(amount)])),
    Customer_Proposed_CL_Enhance_Till: till,
    Customer_Enhance_CL_Justification: justification,
  })
  // This has to come before the filing below, or a refusal would leave a request in the register.
  if (Object.values(sent.Attachments ?? {}).some((slot) => slot.Attachment && !slot.Extension))
    refuse('A file has no name.')

  const asking = { line, requester: user, customer, day: company.today, till: dayFrom(till), justification }
  const request = fileLimitRequest(company, limitsOf(company), asking, asked)
  // On the other line, files sent along are not stored.
  if (line === DOMESTIC) changeFiles(company, request, sent.Attachments)
  return ok({ Request_Code: request.code })
}

function changeAmounts(request: LimitRequest, sent: Received<LimitUpdate>, { company, user }: Context) {
  // Called for its refusal alone: it stops those whose turn it isn't, even a CFO.
  stepToDecide(user, request.approval)
  if (user.role !== 'CFO') forbid('Only the CFO may change the amounts.')
  const amounts = amountsIn(sent, request.line)
  // A copy carries the new amounts through the checks, so the request keeps its old ones if a
  // check fails.
  const record = {
    ...limitRecordOf({ ...request, amounts }, user),
    // The approval that follows brings the date, and is checked for it.
    Customer_Proposed_CL_Enhance_Till: dateText(company.today),
  }
  refuseIf(problemIn(capChecks(), record))
  checkForm(company, request.line, record)
  // Replaced whole, not merged: an amount that isn't sent again is gone. The object in asked stays
  // untouched.
  request.amounts = amounts
}

/**
 * One update does one thing: finance details, else files, else amounts. Amounts sent along with
 * either of the first two are ignored.
 */
function update(sent: Received<LimitUpdate>, line: Line, context: Context) {
  const { company, user } = context
  const request = requestOf(user, limitsOf(company), line, sent.Request_Code)
  const { approval } = request
  if (Number(sent.Hold_Status) === HOLD_STATUS.savingFinance) {
    stepToDecide(user, approval)
    // The three details are saved together, so one that is left out becomes empty.
    const { Financial_Year = '', Turnover = '', Networth = '' } = sent
    request.finance = { Financial_Year, Turnover, Networth }
  } else if (sent.Attachments) {
    // Files are open to the present approver, and to the requester for as long as the request is
    // under way.
    if (!mayDecide(user, approval) && !(approval.requester === user && isUnderWay(request)))
      forbid('The files can no longer be changed.')
    changeFiles(company, request, sent.Attachments)
  } else changeAmounts(request, sent, context)
  return ok({ Customer: limitRecordOf(request, user) })
}

/**
 * Works in two stages: the call checks and may refuse, and the function it returns makes the
 * change. That lets a whole bulk be checked before its first request is touched, so a check must
 * never move into the returned function.
 */
type Verdict = (request: LimitRequest, item: Received<DecisionItem>, context: Context) => () => void

const approving: Verdict = (request, item, { company, user }) => {
  const till = tillAfter(request, item.Date)
  const [date, today] = [dateText(till), dateText(company.today)]
  // The second rule exists for some rule sets only, and is asked when the first finds no problem.
  refuseIf(tillDateProblem(date, today) ?? rulesOf(request.line).newClEffective?.(date, today))
  const justification = logAfter(request, item.Customer_Enhance_CL_Justification)
  return () => {
    // The new date must be stored before the approval, because grant reads it from the request. An
    // approval also ends a hold.
    Object.assign(request, { till, justification, hold: undefined, lastRemark: item.reason })
    // Earlier steps give another result, so the customer changes with the last step alone.
    if (approve(user, request.approval, company.today) === 'approved') grant(request)
  }
}

const rejecting: Verdict = (request, item, { company, user }) => {
  if (!item.Reason) refuse('A rejection needs its reason.')
  const justification = logAfter(request, item.Customer_Enhance_CL_Justification)
  return () => {
    Object.assign(request, { justification, hold: undefined, lastRemark: undefined })
    reject(user, request.approval, company.today, item.Reason)
  }
}

/** The request stays with its approver. */
const holding: Verdict = (request, item) => {
  const justification = logAfter(request, item.Customer_Enhance_CL_Justification)
  // Without a proper date, as with 'NA', the request keeps the one it has.
  const till = isDateText(item.Date) ? dayFrom(item.Date) : request.till
  // A hold without a reason is kept as empty text, since undefined is how the other verdicts end a
  // hold.
  return () => Object.assign(request, { till, justification, hold: item.Reason ?? '' })
}

/**
 * The keys are text because the status is looked up as text; a status missing here is refused.
 */
const VERDICTS = new Map([
  ['2', approving],
  ['3', rejecting],
  [String(HOLD_STATUS.held), holding],
])

function decide(items: Received<DecisionItem[]>, line: Line, verdict: Verdict, context: Context) {
  const register = limitsOf(context.company)
  decideAll(items, (item) =>
    verdict(requestToDecide(context.user, register, line, item.RequestCode), item, context),
  )
  return ok(null)
}

/**
 * The presence of the field decides, not its content: an empty Reason still means a rejection,
 * which is then refused for want of a reason.
 */
const byItsReason: Verdict = (request, item, context) =>
  ('Reason' in item ? rejecting : approving)(request, item, context)

/**
 * Takes two shapes: a bulk, where items are sorted by their Reason, and a single decision with a
 * Status. The single one becomes a list of one item, so both follow the same course.
 */
function decideDomestic(sent: Received<LimitDecision | BulkDecision>, context: Context) {
  if (!('Request_Code' in sent)) return decide(sent.RequestArray, DOMESTIC, byItsReason, context)
  const verdict = VERDICTS.get(sent.Status) ?? refuse('The decision is unknown.')
  return decide(
    [{ ...sent, RequestCode: sent.Request_Code, reason: sent.last_remarks }],
    DOMESTIC,
    verdict,
    context,
  )
}

/**
 * The type narrows the lists on the domestic line; the other line passes none.
 */
const listsOf = (context: Context, line: Line, type?: string) =>
  summaryOf(context, limitsOf(context.company), line, {
    type,
    figuresOf: ({ amounts }) => ({ Customer_Proposed_CL_Amt: amounts.Customer_Proposed_CL_Amt }),
  })

const FORM = {
  Approval_Heirarchy: [{}],
  Attachments: {
    Security_Cheques: {},
    Financials: {},
    Personal_Guarantee: {},
    Customer_History: {},
    Others: {},
  },
} as const

const ITEMS = { RequestArray: [{}] } as const

/**
 * Builds the paths that both lines have in common. The line is fixed here by the path and not
 * taken from the request, so a customer or request of the other line can't be reached by naming
 * it.
 */
const formPaths = (line: Line) =>
  ({
    blank: {
      actor: 'Employee_Code',
      answer: ({ CustomerUID }: ByCustomer, context: Context) =>
        ok(blankLimitForm(context.company, customerOfLine(context, line, CustomerUID))),
    },
    stored: {
      actor: 'Employee_Code',
      answer: ({ Request_Code }: ByRequest, { company, user }: Context) =>
        ok(limitRecordOf(requestOf(user, limitsOf(company), line, Request_Code), user)),
    },
    submit: {
      actor: 'Employee_Code',
      nested: FORM,
      created: ({ Data }: ReturnType<typeof submit>) => `Request ${Data.Request_Code}`,
      answer: (sent: Received<LimitSubmission>, context: Context) => submit(sent, line, context),
    },
    update: {
      actor: 'UserUID',
      nested: FORM,
      answer: (sent: Received<LimitUpdate>, context: Context) => update(sent, line, context),
    },
  }) as const

const [domestic, ibex] = [formPaths(DOMESTIC), formPaths(IBEX)]

/**
 * Two paths share the stored form on either line. The actor names the field that holds the
 * sender's code, and it differs between the two summaries. The domestic summary is sent as
 * categories, the other as plain lists.
 */
export const creditLimits: Handlers<LimitService> = {
  'EnhanceCLNew/RequesterSummary': {
    actor: 'Employee_Code',
    answer: ({ Type = '' }, context) => ok(categoriesOf(listsOf(context, DOMESTIC, Type))),
  },
  'EnhanceCLNew/GetRequestForm': domestic.blank,
  'EnhanceCLNew/GetRequestFormCompleted': domestic.stored,
  'EnhanceCLNew/GetRequestDetails': domestic.stored,
  'EnhanceCLNew/SubmitRequestForm': domestic.submit,
  'EnhanceCLNew/UpdateRequestForm': domestic.update,
  'EnhanceCLNew/SubmitApprovalForm': { actor: 'UserUID', nested: ITEMS, answer: decideDomestic },

  'EnhanceCL/RequesterSummary': {
    actor: 'UserUID',
    answer: (_request, context) => ok(listsOf(context, IBEX)),
  },
  'EnhanceCL/GetRequestForm': ibex.blank,
  'EnhanceCL/GetRequestFormCompleted': ibex.stored,
  'EnhanceCL/GetRequestDetails': ibex.stored,
  'EnhanceCL/SubmitRequestForm': ibex.submit,
  'EnhanceCL/UpdateRequestForm': ibex.update,
  'EnhanceCL/SubmitApprovalForm': {
    actor: 'UserUID',
    nested: ITEMS,
    // Here the path itself says whether to approve or reject, so a Reason in an item doesn't
    // change the verdict, and there is no hold.
    answer: ({ RequestArray }, context) => decide(RequestArray, IBEX, approving, context),
  },
  'EnhanceCL/SubmitRejectionForm': {
    actor: 'UserUID',
    nested: ITEMS,
    answer: ({ RequestArray }, context) => decide(RequestArray, IBEX, rejecting, context),
  },
}
