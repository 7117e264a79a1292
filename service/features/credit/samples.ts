// Requests in every list and with every status line, in the demonstration region of both lines.
import { CFYendDate, fromDateText } from '@/core/dates'
import { STANDARD_REASON } from '@/features/credit/status'
import {
  addDays,
  customersOf,
  dateText,
  employeeByEmail,
  holderOf,
  type Company,
  type Customer,
} from '../../company'
import { samplePicture } from '../../company/samplePicture'
import { playApproval } from '../../server/approvals'
import { fileLimitRequest, type LimitRequest } from './limitRecords'
import {
  DOMESTIC,
  IBEX,
  dayFrom,
  storeFor,
  type Asking,
  type Line,
  type Register,
  type Request,
} from './requests'
import { fileUnblockRequest, type Unblocking } from './unblockRecords'

/**
 * `daysAgo` counts back from the company's today, and `approvals` is how many steps are approved
 * before the request stops or is rejected.
 */
interface Sample {
  daysAgo: number
  approvals: number
  rejection?: string
  erpError?: string
  hold?: string
}

/**
 * More than any chain has, so the same samples fit the three approvers of a limit request and the
 * two of an unblock.
 */
const ALL = Infinity

/**
 * Oldest first, here and in the lists that follow, because the samples are filed in this order and
 * the summary simply reverses the register.
 */
const ENDED: Sample[] = [
  { daysAgo: 75, approvals: ALL },
  { daysAgo: 48, approvals: 0, rejection: STANDARD_REASON.code },
  { daysAgo: 21, approvals: ALL },
  { daysAgo: 14, approvals: 1, rejection: 'Please collect the overdue invoices first.' },
  { daysAgo: 9, approvals: ALL, erpError: 'The credit master is locked by another user.' },
]

const UNDER_WAY: Sample[] = [
  { daysAgo: 4, approvals: 1 },
  { daysAgo: 3, approvals: 0 },
  { daysAgo: 2, approvals: 0 },
  { daysAgo: 1, approvals: 0 },
]

/**
 * Two approvals leave the third approver of a limit request to decide. An unblock has only two, so
 * this sample is not used there.
 */
const WITH_LAST_APPROVER: Sample = { daysAgo: 6, approvals: 2 }
const HELD: Sample = { daysAgo: 5, approvals: 0, hold: 'The security cheques are awaited.' }

/** The demonstration seller's customers first, then those of his colleagues. */
function customersFor(company: Company, line: Line, isFit: (customer: Customer) => boolean) {
  // Accounts are found by the role in lower case, `TI_IBEX` becoming `ti_ibex`. The `!` relies on
  // each line's seller and first approver having one.
  const of = (role: string) =>
    customersOf(company, employeeByEmail(company, `${role.toLowerCase()}@tova.example`)!).filter(isFit)
  const own = of(line.seller)
  // His own customers are taken out of the region's, so that no customer appears twice.
  // `newRequest` would refuse a second request while the first is under way.
  return { own, others: of(line.approvers[0]!).filter((customer) => !own.includes(customer)) }
}

function askingOf(
  company: Company,
  line: Line,
  customer: Customer,
  sample: Sample,
  justification: string,
): Asking {
  const day = addDays(company.today, -sample.daysAgo)
  const yearEnd = dayFrom(CFYendDate(fromDateText(dateText(company.today))))
  // Sixty days after filing or the end of the year, whichever comes first. Sorting as text finds
  // the earlier one because days are written year first.
  const till = [addDays(day, 60), yearEnd].sort()[0]!
  // Taken from the customer's own territory, so a colleague's customer is asked for by that
  // colleague.
  const requester = holderOf(company, line.seller, customer.territory.id)!
  return { line, requester, customer, day, till, justification }
}

/**
 * Decisions are played from the day after filing. The hold and the error are then written straight
 * onto the request, as neither comes out of the approval.
 */
function play(request: Request, { approvals, rejection, erpError, hold }: Sample) {
  playApproval(request.approval, addDays(request.day, 1), approvals, rejection)
  Object.assign(request, { erpError, hold })
}

const sampleFile = (company: Company, request: Request, Extension: string) =>
  storeFor(company, request, { Attachment: samplePicture(), Extension })

export function sampleLimits(company: Company) {
  const register: Register<LimitRequest> = new Map()
  for (const line of [DOMESTIC, IBEX]) {
    const { own, others } = customersFor(company, line, ({ block }) => !block)
    // From the end, and no more than these: the first of each line are there to be tried out.
    const customers = [...own.slice(-8), ...others]
    // Eleven samples for the domestic line and ten for the other, each with its own customer. With
    // eight customers of his own, the seller's cover the first eight samples and the rest fall to
    // his colleagues' customers.
    const samples = [...ENDED, WITH_LAST_APPROVER, ...(line === DOMESTIC ? [HELD] : []), ...UNDER_WAY]
    samples.forEach((sample, index) => {
      const customer = customers[index]!
      const asking = askingOf(
        company,
        line,
        customer,
        sample,
        'Orders for the coming season exceed the limit.',
      )
      // What was granted is the limit that he has now.
      const wasGranted = sample.approvals === ALL && !sample.erpError
      // With a limit of 100000, a granted request asks for 100000 and any other for 120000.
      const amount = Math.floor(customer.creditLimit * (wasGranted ? 1 : 1.2))
      const request = fileLimitRequest(company, register, asking, { Customer_Proposed_CL_Amt: amount })
      if (wasGranted) {
        // Filing copied today's limit into `before`, which for a granted request is already the
        // new one. It is set back to four fifths: 100000 becomes 80000, and a percentage of 62.5
        // becomes 50.
        request.before.Current_Limit = Math.round(amount * 0.8)
        request.before.Current_Limit_Pct = Math.round(Number(request.before.Current_Limit_Pct) * 80) / 100
      }
      // The held sample goes without the file, since its hold says that the cheques are still
      // awaited.
      if (line === DOMESTIC && !sample.hold)
        request.files.Security_Cheques = sampleFile(company, request, 'cheque.png')
      play(request, sample)
    })
  }
  return register
}

/** So many blocked customers of each demonstration seller are left without a request. */
const LEFT_BLOCKED = 3

export function sampleUnblocks(company: Company) {
  const register: Register<Unblocking> = new Map()
  for (const line of [DOMESTIC, IBEX]) {
    const free = customersFor(company, line, ({ block }) => !block)
    const blocked = customersFor(company, line, ({ block }) => !!block)
    // The order matches the samples: the five ended ones fall on customers who are not blocked
    // now, the ones under way on customers who still are. Samples beyond the number of customers
    // are dropped.
    const customers = [
      ...free.own.slice(0, ENDED.length),
      ...blocked.own.slice(LEFT_BLOCKED),
      ...blocked.others,
    ]
    ;[...ENDED, ...UNDER_WAY].slice(0, customers.length).forEach((sample, index) => {
      const asking = askingOf(
        company,
        line,
        customers[index]!,
        sample,
        'He has promised to pay within two weeks.',
      )
      const request = fileUnblockRequest(company, register, asking)
      // Fills in a reason only where the customer's row gives none today.
      request.before.Reason_For_Block ||= 'Security cheque awaited'
      if (line === DOMESTIC) request.files = [sampleFile(company, request, 'promise.png')]
      play(request, sample)
    })
  }
  return register
}
