/*
 * Tries the rules of limit and unblock requests against one running service: who may ask, who may
 * decide, which entries are refused and what the last approval changes. The tests share that
 * service and its company, so a request filed in one test is still there in the next. They
 * therefore pick a customer with nothing under way when they need a new request. Replies are
 * checked by code and text, while effects are often read straight from the stored request or
 * customer.
 */
import { afterAll, expect, test } from 'vitest'
import { rowsByCategory, byCategoryName } from '@/core/categories'
import { TodayDate, getDateBeforeGivendate } from '@/core/dates'
import { customersOf, employeeByEmail, figuresOf, fiscalMonths, type Customer } from '../../company'
import { startService } from '../../testing/testService'
import { limitsOf } from './limits'
import { isUnderWay } from './requests'
import { unblocksOf } from './unblocks'

const service = await startService()
afterAll(service.close)
const { company } = service

async function signIn(account: string) {
  const { post, user } = await service.signIn(account)
  const { Employee_Code } = user
  // The paths' own types would forbid the faulty requests that are tried here.
  return (path: string, request: object = {}) =>
    post(path, { Employee_Code, UserUID: Employee_Code, ...request }) as Promise<{
      Code: number
      Data: never
    }>
}

const [ti, rsm, zm, cfo, ds, tiIbex] = [
  await signIn('ti'),
  await signIn('rsm'),
  await signIn('zm'),
  await signIn('cfo'),
  await signIn('ds'),
  await signIn('ti_ibex'),
]

/**
 * Finished requests don't keep a customer busy. Nothing is reserved: until a request is filed, two
 * calls with the same arguments give the same customer. When none fits, the result is undefined in
 * spite of its type.
 */
function freeCustomer(account = 'ti', isFit: (customer: Customer) => unknown = () => true) {
  const busy = [...limitsOf(company).values(), ...unblocksOf(company).values()].filter(isUnderWay)
  return customersOf(company, employeeByEmail(company, `${account}@tova.example`)!).find(
    (own) => isFit(own) && busy.every(({ customer }) => customer !== own),
  )!
}

/**
 * Carries the fields of a limit request and of an unblock request, so it serves both. At 70 % of
 * the plan the amount stays below the 80 % cap: 700,000 for a plan of 1,000,000.
 */
const askingFor = (customer: Customer) => ({
  Customer_Code: customer.code,
  Customer_Proposed_CL_Amt: customer.annualPlan * 0.7,
  Customer_Proposed_CL_Enhance_Till: TodayDate(),
  Customer_Enhance_CL_Justification: 'Season',
  Unblock_Till: TodayDate(),
  Customer_Unblock_Justification: 'Will pay',
})

/**
 * The default customer is picked anew at each call, so two calls in a row get two customers. What
 * comes back is the stored request itself, and later decisions show in it. A refused submission
 * has no code and would give undefined.
 */
async function askLimit(entries: object = {}, customer = freeCustomer()) {
  const { Data } = await ti('EnhanceCLNew/SubmitRequestForm', { ...askingFor(customer), ...entries })
  return limitsOf(company).get((Data as { Request_Code: string }).Request_Code)!
}

/**
 * No item has a Reason, and on the domestic path that makes it an approval.
 */
const bulk = (...requests: { code: string }[]) => ({
  RequestArray: requests.map(({ code }) => ({ RequestCode: code, Date: 'NA' })),
})
const DECIDE = 'EnhanceCLNew/SubmitApprovalForm'
const UPDATE = 'EnhanceCLNew/UpdateRequestForm'

test('every list is seeded, and both sellers keep blocked customers without a request', async () => {
  for (const controller of ['EnhanceCLNew', 'UnblockCustomerNew']) {
    const counts = async (Type: string) => {
      const { Data } = await rsm(`${controller}/RequesterSummary`, { Type })
      return Object.values(rowsByCategory(byCategoryName<[]>(Data))).map((rows) => rows.length > 0)
    }
    // The open lists come first in this order and are empty in the history.
    expect([await counts(''), await counts('History')]).toEqual([
      [true, true, true, true],
      [false, false, true, true],
    ])
  }
  const rsmIbex = await signIn('rsm_ibex')
  for (const controller of ['EnhanceCL', 'UnblockCustomer']) {
    const { Data } = await rsmIbex(`${controller}/RequesterSummary`)
    expect(Object.values<[]>(Data).map((rows) => rows.length > 0)).toEqual([true, true, true, true])
  }
  // Later tests need such customers, and a search without a match gives undefined.
  for (const account of ['ti', 'ti_ibex']) expect(freeCustomer(account, ({ block }) => block)).toBeDefined()
})

// The first two rows send a percentage or a plan that would make the amount pass. The service
// works from its own figures: 81 % of the stored plan is refused, whatever the request claims.
test.each<[string, (customer: Customer) => object, string]>([
  [
    '81 % that claims to be 10',
    ({ annualPlan }) => ({ Customer_Proposed_CL_Amt: annualPlan * 0.81, Customer_Proposed_CL_Pct: 10 }),
    '80%',
  ],
  [
    'a plan of its own invention',
    () => ({ Customer_Proposed_CL_Amt: 90_000_000, Customer_AOPB: 900_000_000 }),
    '80%',
  ],
  ['a negative amount', () => ({ Customer_Proposed_CL_Amt: -5 }), 'not valid'],
  [
    'yesterday',
    () => ({ Customer_Proposed_CL_Enhance_Till: getDateBeforeGivendate(TodayDate(), 1) }),
    'today',
  ],
  ['a year too far', () => ({ Customer_Proposed_CL_Enhance_Till: '01-04-2999' }), 'financial year'],
  ['no date', () => ({ Customer_Proposed_CL_Enhance_Till: 'soon' }), 'not a date'],
])('a limit request with %s is refused', async (_, entriesOf, reason) => {
  const customer = freeCustomer()
  const reply = await ti('EnhanceCLNew/SubmitRequestForm', { ...askingFor(customer), ...entriesOf(customer) })
  expect(reply).toEqual({ Code: 300, Data: expect.stringContaining(reason) })
})

test('the other line, the exposure limit, a customer who is not blocked and a second request are refused', async () => {
  const ibex = freeCustomer('ti_ibex')
  // This request stays under way, which is what the fourth submission below runs into.
  const { customer } = await askLimit()
  // The replies stand in the order of the expected texts below, so a new case needs its text at
  // the same place.
  const replies = [
    await tiIbex('EnhanceCLNew/SubmitRequestForm', askingFor(ibex)),
    await tiIbex('EnhanceCL/SubmitRequestForm', {
      ...askingFor(ibex),
      Customer_Proposed_CL_Amt: ibex.exposureLimit + 1,
    }),
    await ti('UnblockCustomerNew/SubmitRequestForm', askingFor(freeCustomer('ti', ({ block }) => !block))),
    await ti('EnhanceCLNew/SubmitRequestForm', askingFor(customer)),
  ]
  expect(replies.map(({ Data }) => Data)).toEqual(
    ['no domestic customer', 'Max Exposure', 'not blocked', 'still under way'].map((text) =>
      expect.stringContaining(text),
    ),
  )
})

test('only the present approver decides, a bulk is taken whole or not at all, and the log only grows', async () => {
  const [first, second] = [await askLimit(), await askLimit()]
  // Counts the decided steps of both requests, so a bulk that was carried out in part would show.
  const decided = () =>
    [first, second].map(({ approval }) => approval.steps.filter(({ decision }) => decision).length)
  // The requester, a later approver and an outsider to this chain are all turned away while the
  // step is rsm's.
  for (const other of [ti, zm, ds]) expect((await other(DECIDE, bulk(first))).Code).toBe(403)
  await rsm(DECIDE, bulk(second))
  // The second request has already left rsm, so the first must stay undecided too, and the reply
  // names the one at fault.
  expect(await rsm(DECIDE, bulk(first, second))).toMatchObject({
    Code: 300,
    Data: expect.stringContaining(second.code),
  })
  // The same request twice in one bulk would decide two steps at once.
  expect((await rsm(DECIDE, bulk(first, first))).Code).toBe(300)
  // The justification is a log: a text that doesn't carry on from the stored one is refused, even
  // from the right approver.
  const rewritten = { Request_Code: first.code, Status: 2, Customer_Enhance_CL_Justification: 'Other' }
  expect((await rsm(DECIDE, rewritten)).Code).toBe(300)
  expect(decided()).toEqual([0, 1])

  // A Reason in the item turns the same path into a rejection.
  await rsm(DECIDE, { RequestArray: [{ RequestCode: first.code, Reason: 'res2', Date: 'NA' }] })
  expect((await ti('EnhanceCLNew/GetRequestFormCompleted', { Request_Code: first.code })).Data).toMatchObject(
    {
      Overall_Status: 3,
      Remarks: 'res2',
    },
  )

  // A seeded request is used, still waiting at its first step, which is not zm's.
  const waiting = [...unblocksOf(company).values()].find(
    ({ approval }) =>
      approval.steps[0]!.approver.email === 'rsm@tova.example' && !approval.steps[0]!.decision,
  )!
  expect((await zm('UnblockCustomerNew/SubmitRequestForm', bulk(waiting))).Code).toBe(403)
  expect(
    (await zm('UnblockCustomerNew/SubmitApprovalForm', { Request_Code: waiting.code, Status: 2 })).Code,
  ).toBe(403)
})

test('finance details change nothing else; the files are those of requester and approver', async () => {
  const file = { Attachment: 'AAAA', Extension: 'sheet.xlsx' }
  const request = await askLimit({ Attachments: { Financials: file } })
  const { code: Request_Code, amounts } = request
  await rsm(DECIDE, { Request_Code, Status: 10, Reason: 'Wait' })
  // Hold_Status 11 saves the finance details alone, so the amount of 1 sent along must have no
  // effect.
  await rsm(UPDATE, { Request_Code, Hold_Status: 11, Turnover: 5, Customer_Proposed_CL_Amt: 1 })
  expect(request).toMatchObject({
    hold: 'Wait',
    amounts,
    finance: { Turnover: '5' },
    files: { Financials: {} },
  })

  const Attachments = { Financials: { deleteEnabled: false }, Others: file }
  // While the step is rsm's, zm is neither the present approver nor the requester.
  expect((await zm(UPDATE, { Request_Code, Attachments })).Code).toBe(403)
  // The requester may still change files: one is removed and one added in a single update, and the
  // amount is ignored again.
  await ti(UPDATE, { Request_Code, Attachments, Customer_Proposed_CL_Amt: 1 })
  expect([Object.keys(request.files), request.amounts]).toEqual([['Others'], amounts])
})

test('only the CFO lowers the amounts, and the last approval changes the customer and the reports', async () => {
  const customer = freeCustomer()
  const selection = {
    territories: [customer.territory],
    lobs: [customer.lob],
    months: fiscalMonths(company),
    customer,
  }
  const plan = customer.annualPlan * 2
  const { exposureLimit } = customer
  const request = await askLimit({ Customer_New_AOP: plan, Customer_Proposed_CL_Amt: 300_000 }, customer)
  // The plan is sent again because a save replaces all the amounts; left out, it would no longer
  // be granted.
  const save = (amount: number) => ({
    Request_Code: request.code,
    Customer_New_AOP: plan,
    Customer_Proposed_CL_Amt: amount,
  })
  // The result is dropped: reading the figures before the grant makes the last check fail if they
  // were kept from then.
  figuresOf(company, selection)

  // Two different reasons: rsm holds the step but isn't the CFO, and the CFO's turn hasn't come.
  expect([(await rsm(UPDATE, save(1000))).Code, (await cfo(UPDATE, save(1000))).Code]).toEqual([403, 403])
  for (const approver of [rsm, zm]) await approver(DECIDE, bulk(request))
  // The cap is the 300,000 asked for, so a single rupee more is refused.
  expect((await cfo(UPDATE, save(300_001))).Data).toBe(
    'Revised Credit Limit should not be greater then ₹3,00,000.00',
  )
  await cfo(UPDATE, save(250_000))
  await cfo(DECIDE, bulk(request))
  // The exposure limit was not named in the request and must stay as it was.
  expect(customer).toMatchObject({
    creditLimit: 250_000,
    annualPlan: plan,
    exposureLimit,
    creditRaisedTill: company.today,
  })
  expect(figuresOf(company, selection).aopb.value).toBeCloseTo(plan, 0)
})
