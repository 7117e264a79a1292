/*
 * Makes the sample returns that a company starts with and keeps them together with the requests
 * added later. For each sample a customer and two earlier invoices are picked, the ERP is asked,
 * and `play` takes the request as far as the sample says, through the same functions that real
 * requests use. All picks draw on one random source in turn, so an added sample or an extra draw
 * changes the ones after it.
 */
import { withoutNoise } from '@/core/money'
import { penaltyOf, unitPriceOf } from '@/features/returns/batch/rules'
import { addDays, createRandom, customersOf, employeeByEmail, ledgerOf, type Company } from '../../company'
import type { Random } from '../../company'
import { samplePicture } from '../../company/samplePicture'
import { playApproval } from '../../server/approvals'
import { featureState } from '../../server/handler'
import { storeFile } from '../../server/storedFiles'
import { CATEGORIES } from './batches'
import {
  answerAsErp,
  approvalsOf,
  askErp,
  follows,
  invoiceRowOf,
  passGoodsOn,
  startLineApprovals,
  type Line,
  type Returns,
  type SalesReturn,
} from './records'

/**
 * With neither `erp` nor `approvals` the request has been received and waits for its requester to
 * fill it in.
 */
interface Sample {
  daysAgo: number
  /** "lost": the ERP never answers. "mistyped": one number is no invoice. */
  erp?: 'lost' | 'mistyped'
  /** How many steps its lines have passed. Absent, it has not been submitted. */
  approvals?: number
  /** Rejected at the first step. */
  rejected?: 'one' | 'all'
  /** It waits with the manager of another region. */
  isMisrouted?: boolean
}

/**
 * Codes are given out in this order, and other places name some of them, so a new sample in the
 * middle would shift those that follow.
 */
const EVERY_STATE: Sample[] = [
  { daysAgo: 24, approvals: 3 },
  { daysAgo: 19, approvals: 3, rejected: 'one' },
  { daysAgo: 14, approvals: 0, rejected: 'all' },
  { daysAgo: 6, erp: 'mistyped' },
  { daysAgo: 5, erp: 'lost' },
  { daysAgo: 4, approvals: 2 },
  { daysAgo: 3, approvals: 1 },
  { daysAgo: 2, approvals: 0 },
  { daysAgo: 1 },
]

/** docs/demonstration.md names the codes of the first series. */
const SERIES: { account: string; isIpt?: boolean; samples: Sample[] }[] = [
  { account: 'ti', samples: [...EVERY_STATE, { daysAgo: 1, approvals: 0, isMisrouted: true }] },
  { account: 'ti', isIpt: true, samples: EVERY_STATE },
  {
    account: 'ti_ibex',
    samples: [{ daysAgo: 11, approvals: 3 }, { daysAgo: 3, approvals: 0 }, { daysAgo: 1 }],
  },
]

const REJECTION = 'The goods can still be sold this season.'

/**
 * The ERP must have answered before, since the line's batches come with that answer. At least one
 * of them has to be feasible, or there is no first batch to fill.
 */
function fillIn(company: Company, random: Random, request: SalesReturn, line: Line) {
  line.category = random.pick(CATEGORIES).Description
  line.reason = random.pick([
    'The rains came late.',
    'Found at the stock check.',
    'The crop area has shrunk.',
  ])
  line.batches = line.batches.filter(({ isFeasible }) => isFeasible)
  const { entry } = line.batches[0]!
  const condition = random.pick(entry.BatchCondition)
  const quantity = Number(entry.Batch_Qty)
  // Rounding up gives whole units, and the minimum keeps them within the batch: 50 × 0.25 = 12.5
  // becomes 13, while a batch of 0.4 would become 1 and is held at 0.4.
  condition.Return_Value = withoutNoise(Math.min(quantity, Math.ceil(quantity * random.between(0.1, 0.4))))
  // The penalty depends on the quantity, so it is worked out after it.
  condition.Penalty_Value = penaltyOf(condition, unitPriceOf(entry))
  const photo = { Attachment: samplePicture(), Extension: 'stock-count.png' }
  condition.attachArray = [storeFile(company, photo, (user) => follows(user, request))]
}

function misroute({ employees }: Company, request: SalesReturn) {
  const { id } = request.customer.territory
  const stranger = employees.find(({ role, territories }) => role === 'RSM' && !territories.has(id))!
  // Only the first step changes hands, so the later ones keep their rightful managers.
  for (const { steps } of approvalsOf(request)) steps[0]!.approver = stranger
}

function play(company: Company, random: Random, request: SalesReturn, sample: Sample) {
  const { erp, approvals, rejected } = sample
  // A time of Infinity plus any delay is never reached, so `returnsOf` goes on treating the
  // request as awaited.
  if (erp === 'lost') return void (request.askedAt = Infinity)
  answerAsErp(company, request)
  // Zero approvals must pass this check: it means submitted with no step taken, while undefined
  // means not submitted.
  if (approvals === undefined) return

  for (const line of request.lines) fillIn(company, random, request, line)
  startLineApprovals(company, request)
  if (sample.isMisrouted) misroute(company, request)
  const day = addDays(request.day, 1)
  approvalsOf(request).forEach((approval, index) => {
    // A rejection comes at step 0. With "one" only the second line is rejected, so such a request
    // needs two lines or more, and the others pass their full number of steps.
    if (rejected === 'all' || (rejected && index === 1)) playApproval(approval, day, 0, REJECTION)
    else playApproval(approval, day, approvals)
  })
  // This is called for plain and unsettled requests too, so whether there is anything to pass on
  // is decided in there.
  passGoodsOn(company, request, day)
}

function sampleReturns(company: Company): Returns {
  // The variable is in seconds, so 3 gives 3000 ms. Unset or empty it means 10 seconds, but a "0"
  // is a non-empty string and does give no delay.
  const erpDelay = Number(process.env.DEMO_ERP_SECONDS || 10) * 1000
  const returns: Returns = { requests: new Map(), lastNumber: 100_000, erpDelay }
  const random = createRandom('sales returns')
  const used = new Set<string>()

  for (const { account, isIpt, samples } of SERIES) {
    const requester = employeeByEmail(company, `${account}@tova.example`)!
    const customers = customersOf(company, requester).filter(({ active }) => active)
    for (const sample of samples) {
      const day = addDays(company.today, -sample.daysAgo)
      // A From customer is used once across all series, so no two samples compete for the same
      // invoice.
      const customer = random.pick(
        customers.filter(({ code, appointedOn }) => !used.has(code) && !appointedOn),
      )
      used.add(customer.code)
      const toCustomer = isIpt
        ? random.pick(customers.filter((other) => other !== customer && other.lob === customer.lob))
        : undefined
      const earlier = ledgerOf(company, customer).invoices.filter(({ date }) => date < day)
      const invoices = earlier.slice(-2).map(invoiceRowOf)
      // The second number is replaced and the first stays genuine, so the ERP finds one invoice
      // and misses the other.
      if (sample.erp === 'mistyped')
        invoices[1] = { ...invoices[1]!, Invoice_Number: `8${random.digits(9)}`, Manual_Flag: 1 }
      play(company, random, askErp(returns, { requester, customer, toCustomer, day, invoices }), sample)
    }
  }
  return returns
}

/**
 * Reading this directly could show a request as awaited although its answer is due, so callers go
 * through `returnsOf`.
 */
const storedReturnsOf = featureState(sampleReturns)

/** The ERP needs no timer: whatever answer is due has come by the time that somebody looks. */
export function returnsOf(company: Company) {
  const returns = storedReturnsOf(company)
  for (const request of returns.requests.values())
    if (request.stage === 'awaited' && Date.now() >= request.askedAt + returns.erpDelay)
      answerAsErp(company, request)
  return returns
}
