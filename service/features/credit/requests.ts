// What limit and unblock requests have in common, for both lines.
import type { Attachment } from '@/core/files'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import type { CreditRequest, DecisionItem, SummaryLists, SummaryRow } from '@/features/credit/contract'
import { HOLD_STATUS, STATUS } from '@/features/credit/status'
import { dateText, daysBetween, type Company, type Customer, type Day, type Employee } from '../../company'
import {
  approvalRowsOf,
  followed,
  listFor,
  mayDecide,
  mayFollow,
  outcomeOf,
  presentApprover,
  rejectionOf,
  startApproval,
  statusTextOf,
  stepToDecide,
  type Approval,
} from '../../server/approvals'
import { dayOfText } from '../../server/dates'
import { notFound, Refusal, refuse, type Context, type Received } from '../../server/handler'
import { storeFile } from '../../server/storedFiles'
import { visibleCustomer } from '../customers/customerRecords'

/**
 * One sales line with its customers' lines of business and the roles that act in it. Requests keep
 * a reference to their line and are compared by identity, so `DOMESTIC` and `IBEX` must be passed
 * on as they are and not copied.
 */
export interface Line {
  name: string
  lobs: string[]
  seller: string
  /** From the region upwards. An unblock needs only the first two. */
  approvers: string[]
}

export const DOMESTIC: Line = {
  name: 'domestic',
  lobs: DOMESTIC_LOBS,
  seller: 'TI',
  approvers: ['RSM', 'ZM', 'CFO'],
}

export const IBEX: Line = {
  name: 'IB/EX',
  lobs: IB_LOBS,
  seller: 'TI_IBEX',
  approvers: ['RSM_IBEX', 'ZM_IBEX', 'DS_IBEX'],
}

/** What a requester says about either kind. */
export interface Asking {
  line: Line
  requester: Employee
  customer: Customer
  day: Day
  till: Day
  justification: string
}

/**
 * The requester is left out because the approval already holds him, and `headOf` reads him from
 * there.
 */
export interface Request extends Omit<Asking, 'requester'> {
  code: string
  approval: Approval
  lastRemark?: string
  /** The reason, while it is held. */
  hold?: string
  /**
   * Once set, it outranks the approval's outcome in both status texts and moves the request to the
   * unprocessed list.
   */
  erpError?: string
}

/**
 * Keyed by request code. A map keeps the order of insertion, so the register must be filled oldest
 * first for `summaryOf` to list newest first.
 */
export type Register<Own extends Request> = Map<string, Own>

/**
 * A hold is not looked at, so a held request stays under way for as long as its approval is
 * pending.
 */
export const isUnderWay = ({ approval }: Request) => outcomeOf(approval) === 'pending'

/**
 * Visibility is checked before the line, so somebody who may not see the customer gets that
 * refusal and not the one about the line.
 */
export function customerOfLine(context: Context, line: Line, code: string | undefined) {
  const customer = visibleCustomer(context, code)
  return line.lobs.includes(customer.lob) ? customer : refuse(`${customer.name} is no ${line.name} customer.`)
}

/** The head of the register's next request. A customer has one of a kind under way at a time. */
export function newRequest(
  company: Company,
  register: Register<Request>,
  prefix: string,
  roles: string[],
  { requester, ...asking }: Asking,
): Request {
  const { customer } = asking
  // Customers are compared as objects, not by code. Requests that have ended do not stand in the
  // way of a new one.
  const other = [...register.values()].find((request) => request.customer === customer && isUnderWay(request))
  if (other) refuse(`Request ${other.code} for ${customer.name} is still under way.`)
  // The number follows from the register's size: with 11 requests filed, the next ends in 00012.
  // That stays unique only while nothing is removed, and the caller has to add the request to the
  // register himself.
  return {
    ...asking,
    code: `${prefix}${String(register.size + 1).padStart(5, '0')}`,
    approval: startApproval(company, requester, customer.territory, roles),
  }
}

/**
 * A request of the other line is answered as not found, although both lines may share a register.
 */
export function requestOf<Own extends Request>(
  user: Employee,
  register: Register<Own>,
  line: Line,
  code = '',
) {
  const request = followed(user, register.get(code))
  return request.line === line ? request : notFound()
}

/**
 * Used before a decision: the lookup and `stepToDecide` both run before the caller changes
 * anything. The step itself is not needed here.
 */
export function requestToDecide<Own extends Request>(...args: Parameters<typeof requestOf<Own>>) {
  const request = requestOf(...args)
  stepToDecide(args[0], request.approval)
  return request
}

/**
 * `prepare` checks an item and gives the step that carries it out, so that all are taken or none. Of several, a refusal
 * names the one that stops them.
 */
export function decideAll(
  items: Received<DecisionItem[]>,
  prepare: (item: Received<DecisionItem>) => () => void,
) {
  if (!items?.length) refuse('No request was chosen.')
  // Both mentions would be prepared against the same undecided request, and the second step would
  // then run after the first had decided it. Codes A, B, A make a set of two for three items and
  // are refused.
  if (new Set(items.map(({ RequestCode }) => RequestCode)).size < items.length)
    refuse('A request is named twice.')
  const prepareNamed = (item: Received<DecisionItem>) => {
    try {
      return prepare(item)
    } catch (error) {
      // Errors other than a refusal pass through unchanged, and a single item needs no name in
      // front of its message.
      if (!(error instanceof Refusal) || items.length === 1) throw error
      throw new Refusal(error.Code, `${item.RequestCode}: ${error.message}`, error.facts)
    }
  }
  // `map` prepares the whole list before the loop runs the first step, so a refusal while
  // preparing leaves all requests as they were.
  for (const step of items.map(prepareNamed)) step()
}

export const dayFrom = (text?: string) => dayOfText(text, 'The till date is not a date.')

/**
 * No date, or 'NA', keeps the day that the request already has.
 */
export const tillAfter = ({ till }: Request, date: string | undefined) =>
  !date || date === 'NA' ? till : dayFrom(date)

/** A decision may add to the justification, and nothing else. */
export function logAfter({ justification }: Request, sent: string | undefined) {
  // Nothing sent means nothing added. Otherwise the old text must stand unchanged at the start:
  // "Pays Friday" may become "Pays Friday. Agreed." but not "Pays Monday".
  if (sent === undefined) return justification
  return sent.startsWith(justification) ? sent : refuse('The justification may not be changed.')
}

/**
 * Needs a request whose approval has been started, because the reader test passed along asks that
 * approval whenever it is called, instead of fixing a list of users now.
 */
export function storeFor(company: Company, { approval }: Request, file: Partial<Attachment>) {
  const { Attachment, Extension } = file
  if (!Attachment || !Extension) refuse('A file has no name or no content.')
  const stored = storeFile(company, { Attachment, Extension }, (user) => mayFollow(user, approval))
  return { Image_Path: stored.Attachment, Extension }
}

function overallStatusOf({ approval, erpError }: Request) {
  if (erpError) return STATUS.erpError
  return { pending: STATUS.underWay, approved: STATUS.completed, rejected: STATUS.rejected }[
    outcomeOf(approval)
  ]
}

/**
 * Only undefined means not held, so a hold with an empty reason still counts.
 */
const holdStatusOf = ({ hold }: Request) => String(hold === undefined ? HOLD_STATUS.none : HOLD_STATUS.held)

export const blankHeadOf = (customer: Customer): CreditRequest => ({
  Request_Code: null,
  Customer_Code: customer.code,
  Customer_Name: customer.name,
  Overall_Status: null,
  CheckApprover: 0,
})

/**
 * The blank head comes first so that the request's own values replace its nulls and zero.
 * `CheckApprover` depends on the user, so the same request gives different heads to different
 * people.
 */
export function headOf(request: Request, user: Employee): CreditRequest {
  const { approval } = request
  return {
    ...blankHeadOf(request.customer),
    Request_Code: request.code,
    Request_Date: dateText(request.day),
    Requestor_Code: approval.requester.code,
    Requestor_Name: approval.requester.name,
    Overall_Status: overallStatusOf(request),
    Remarks: request.erpError ?? rejectionOf(approval)?.reason ?? '',
    Hold_Status: holdStatusOf(request),
    Reason_To_Hold: request.hold ?? '',
    last_remarks: request.lastRemark ?? '',
    CheckApprover: Number(mayDecide(user, approval)),
    Approval_Heirarchy: approvalRowsOf(approval),
  }
}

function statusDescOf({ approval, hold, erpError }: Request) {
  if (erpError) return 'SAP Error'
  return hold === undefined ? statusTextOf(approval) : `Held by ${presentApprover(approval)?.role}`
}

const HISTORY_AFTER_DAYS = 30

/**
 * Age counts from the last decision, not from the filing. Exactly 30 days is still current and 31
 * is history. The `!` relies on `isUnderWay` being asked first, since an ended request has at
 * least one decision.
 */
function isHistory(request: Request, today: Day) {
  const lastDecision = request.approval.steps.findLast(({ decision }) => decision)?.decision
  return !isUnderWay(request) && daysBetween(lastDecision!.day, today) > HISTORY_AFTER_DAYS
}

/** Newest first. Without a `type` the history is listed with the rest. */
export function summaryOf<Own extends Request>(
  { company, user }: Context,
  register: Register<Own>,
  line: Line,
  { type, figuresOf }: { type?: string; figuresOf?(request: Own): Partial<SummaryRow> } = {},
) {
  const lists: SummaryLists = { MyPending: [], Processing: [], Completed: [], Unprocessed: [] }
  for (const request of [...register.values()].reverse()) {
    const list = request.line === line && listFor(user, request.approval)
    // Requests of the other line, or without a list for this user, are skipped. 'History' keeps
    // only the history, and any other `type`, even an empty one, keeps only the rest.
    if (!list || (type !== undefined && isHistory(request, company.today) !== (type === 'History'))) continue
    const hasFailed = list === 'Rejected' || request.erpError
    // A failed transfer lands in Unprocessed even when the approval alone would put it under
    // Completed.
    const own = hasFailed ? 'Unprocessed' : list === 'MyPending' || list === 'Completed' ? list : 'Processing'
    lists[own].push({
      Request_Code: request.code,
      Customer_Name: request.customer.name,
      Created_Date: `${request.day}T00:00:00`,
      Status_Desc: statusDescOf(request),
      Hold_Status: holdStatusOf(request),
      ...figuresOf?.(request),
    })
  }
  return lists
}
