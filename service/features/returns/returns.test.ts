/*
 * Plays sales returns through a started service, mostly by the same calls that a client makes, and
 * checks who may do what at which stage. One service and one company serve the whole run, so a
 * request made in one test is still there in the next. The tests that send requests therefore take
 * their From customers from different entries of `samples`. `received` asks for a return and hands
 * back the calls that save, submit and decide it, which must come in that order.
 */
import { readFile } from 'node:fs/promises'
import { afterAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { getFixed, withoutNoise } from '@/core/money'
import type { BatchCondition, BatchSave, ReturnLine } from '@/features/returns/contract'
import { customersOf, employeeByEmail, ledgerOf, type Customer } from '../../company'
import { returnSamples } from '../../testing/testReturns'
import { startService } from '../../testing/testService'
import { salesOrdersOf } from '../orders/salesOrder/samples'
import { batchesOf, POLICY } from './batches'
import { answerAsErp, askErp, invoiceRowOf, startLineApprovals } from './records'
import { returnsOf } from './samples'

const service = await startService()
afterAll(service.close)

const { company, signIn } = service
/**
 * The names on the left take the accounts by position, so both lists must change together.
 */
const [ti, rsm, zm, ds, support, stranger, ibex] = [
  await signIn('ti'),
  await signIn('rsm'),
  await signIn('zm'),
  await signIn('ds'),
  await signIn('support'),
  await signIn('notices'),
  await signIn('ti_ibex'),
]
type User = typeof ti
const codeOf = ({ user }: User) => ({ Employee_Code: user.Employee_Code })
const samples = returnSamples(company)
// With no delay an awaited request is answered as soon as `returnsOf` is called again, so the
// tests needn't wait. The "lost" samples stay awaited even so, because they were asked at
// Infinity.
returnsOf(company).erpDelay = 0

/** The rows under each block that has any. */
async function rowsByBlock(user: User, IsFromIPT: 0 | 1 = 0) {
  const read = async (Type: '' | 'History') =>
    (await user.post('SalesReturn/RequestSummary', { ...codeOf(user), Employee_Role: '', Type, IsFromIPT }))
      .Data
  // Empty blocks are left out, so the number of names that `blocksOf` gives is the number of
  // states in use. If a name came in both readings, `Object.fromEntries` there would keep only the
  // rows from History.
  return [...(await read('')), ...(await read('History'))].flatMap(({ CategoryDetail }) =>
    Object.entries(CategoryDetail)
      .filter(([, { BlockDetail }]) => BlockDetail.length)
      .map(([name, { BlockDetail }]) => [name, BlockDetail] as const),
  )
}

/** The same, by their codes. */
const blocksOf = async (...whose: Parameters<typeof rowsByBlock>) =>
  Object.fromEntries(
    (await rowsByBlock(...whose)).map(([name, rows]) => [name, rows.map((row) => row.Request_Code)]),
  )

async function amountOf(code: string, ...whose: Parameters<typeof rowsByBlock>) {
  const rows = (await rowsByBlock(...whose)).flatMap(([, rows]) => rows)
  return rows.find((row) => row.Request_Code === code)!.Return_Value
}

/**
 * Every row is a copy of one sample invoice with another number put in, so only the number tells
 * the invoices apart. Naming a second customer is what makes it an IPT request.
 */
const ask = (customer: Customer, numbers: string[], to?: Customer) =>
  ti.post('SalesReturn/SaveInvoiceRequest', {
    ...codeOf(ti),
    Customer_Code: customer.code,
    Customer_Name: '',
    Invoice_List: numbers.map((number) => ({ ...invoiceRowOf(samples[0]!.single), Invoice_Number: number })),
    IsFromIPT: to ? 1 : 0,
    ToCustomerCode: to?.code ?? 'NA',
    ToCustomerName: 'NA',
  })

/** A received request, and the calls that work on it. */
async function received(...wish: Parameters<typeof ask>) {
  // The code is read out of the answer's sentence. If the answer holds no such code, the test
  // stops here with an error.
  const code = /SR\d+/.exec((await ask(...wish)).Data)![0]
  const names = { Customer_Code: wish[0].code, Parent_Request_Code: code }
  const view = (user: User) =>
    user.post('SalesReturn/ViewApproval', {
      ...names,
      ...codeOf(user),
      Request_Code: code,
      Block_Type: 'MyPending',
    })
  // The lines are read anew at each call. An array that a test keeps is a snapshot and doesn't
  // show later saves or decisions.
  const linesFor = async (user: User) => (await view(user)).Data.InvoiceDetail
  const keyOf = ({ Material_Code, Invoice_Number, BatchDetail }: ReturnLine, index = 0) => ({
    ...names,
    Material_Code,
    Invoice_Number,
    Batch_Number: BatchDetail[index]!.Batch_Number,
    Line_Item_Number: '',
    indexKey: '0',
  })
  const withCategories = async () => ({
    ...names,
    ...codeOf(ti),
    InvoiceDetail: (await linesFor(ti)).map(({ Request_Code, Material_Code }) => ({
      Request_Code,
      Material_Code,
      Return_Reason: '',
      Return_Reason_Desc: 'Season Over',
    })),
  })
  return {
    code,
    view,
    linesFor,
    keyOf,
    // It works on the line's first batch. The condition is spread last, so a test can replace the
    // name or the penalty of 10 as well as add a quantity.
    saveBatch: (user: User, line: ReturnLine, condition: Partial<BatchCondition>) =>
      user.post('SalesReturn/SaveBatch', {
        ...keyOf(line),
        ...codeOf(user),
        GST_Option: 'As per norms',
        Freight_Option: 'Brenvik',
        BatchCondition: [{ Name: 'Near Expiry', Proposed_Penalty: 10, ...condition }],
      } as BatchSave),
    submit: async () => ti.post('SalesReturn/SubmitReturnRequest', { Data: [await withCategories()] }),
    // Statuses go with the lines by position, and a missing one counts as 2. As the tests below
    // show, 2 approves, 3 rejects and 1 leaves the line undecided, so `decide(rsm, lines, 2, 3)`
    // approves the first line and rejects the second.
    decide: (user: User, lines: ReturnLine[], ...statuses: number[]) =>
      user.post('SalesReturn/SubmitApproval', {
        Data: lines.map(({ Request_Code }, index) => ({
          ...codeOf(user),
          Employee_Role: '',
          Overall_Status: statuses[index] ?? 2,
          Parent_Request_Code: code,
          Reject_Reason: 'Still saleable',
          Request_Code,
          Return_Reason: '',
          Return_Reason_Desc: '',
          Type: 'NormalApproval' as const,
        })),
      }),
  }
}

test('the seller starts with requests in every state, plain and IPT, and no request is both', async () => {
  const [plain, ipt] = [await blocksOf(ti), await blocksOf(ti, 1)]
  // The seller has ten plain samples and nine IPT ones. Both fill nine blocks, as the misrouted
  // request shares its block with another.
  expect([Object.keys(plain).length, Object.keys(ipt).length]).toEqual([9, 9])
  expect(Object.values(plain).flat()).not.toContain(ipt.Approved![0])
  // The misrouted sample waits with the RSM of another region, so this one sees a single request
  // to approve.
  expect((await blocksOf(rsm)).ForApproval).toHaveLength(1)
  expect(Object.keys(await blocksOf(ibex))).toHaveLength(3)
  expect(await blocksOf(stranger)).toEqual({})
})

test("a line's batches add up to its invoice line, and some are not feasible", () => {
  const invoices = samples.slice(0, 40).flatMap(({ customer }) => ledgerOf(company, customer).invoices)
  const all = invoices.flatMap((invoice) =>
    invoice.lines.map((line) => {
      const batches = batchesOf(invoice, line)
      // Quantities may differ by less than 0.0000005 and amounts by less than 0.005, which leaves
      // room for floating-point sums but not for a lost unit or paisa.
      expect(sumOf(batches, ({ entry }) => Number(entry.Batch_Qty))).toBeCloseTo(line.quantity, 6)
      expect(sumOf(batches, ({ entry }) => Number(entry.Batch_Value))).toBeCloseTo(line.amount, 2)
      expect(batches.every(({ entry }) => Number(entry.Batch_Qty) > 0)).toBe(true)
      return batches
    }),
  )
  // This needs enough invoices for one, two and three batches all to occur, hence the 40 samples
  // above.
  expect(new Set(all.map(({ length }) => length))).toEqual(new Set([1, 2, 3]))
  expect(all.flat().some(({ isFeasible }) => !isFeasible)).toBe(true)
})

test('batches of what is no whole number of cases add up to it exactly, in amounts that can be entered', () => {
  const { double } = samples[0]!
  const [line] = double.lines
  // The 0.625 puts three decimals on the quantity. With a conversion factor of 10, for example,
  // 0.75 cases become 7.5 + 0.625 = 8.125 units.
  for (const quantity of [50, 0.75, 31.5, 100].map(
    (cases) => cases * line!.material.conversionFactor + 0.625,
  )) {
    const batches = batchesOf(double, { ...line!, quantity }).map(({ entry }) => Number(entry.Batch_Qty))
    expect(withoutNoise(sumOf(batches, (batch) => batch))).toBe(quantity)
    // A batch that is unchanged by fixing it to three decimals has no more than three.
    expect(batches.map((batch) => getFixed(batch, 3))).toEqual(batches)
  }
})

test('the policy picture shows the conditions and penalties that the batches have', async () => {
  // The path is relative, so the tests have to be started from the project's root.
  const picture = await readFile('src/features/returns/lists/policy.svg', 'utf8')
  // Tags become spaces too, so words that the picture spreads over several text elements can be
  // matched as one line.
  const words = picture.replace(/<[^>]+>|\s+/g, ' ').replace(/ +/g, ' ')
  for (const { Name, Policy_Penalty, Proposed_Penalty_Unit } of POLICY) {
    const penalty = Proposed_Penalty_Unit === 'INR' ? `₹${Policy_Penalty} a unit` : `${Policy_Penalty}%`
    // Between the name and its penalty no % or ₹ may stand, so the figure of a later condition
    // can't pass for this one's. The name goes into the pattern as it is, which suits names
    // without special characters.
    expect(words).toMatch(new RegExp(`${Name} [^%₹]+ ${penalty}`))
  }
})

test('a number given twice counts once, and an invoice is held while one of its lines stands', async () => {
  const { customer, double, single } = samples[0]!
  const request = await received(customer, [double.number, single.number, double.number])
  const lines = await request.linesFor(ti)
  // The double invoice has two lines and the single one has one. Counting the repeated number
  // again would give five.
  expect(lines).toHaveLength(3)
  expect(await ask(customer, [single.number])).toMatchObject({
    Code: 300,
    Data: expect.stringContaining(request.code),
  })

  const batchesIn = (line: ReturnLine) => line.BatchDetail.map((_, index) => request.keyOf(line, index))
  // A line goes with its last batch. The single invoice then has no line left in this request, and
  // another request may take it.
  await ti.post('SalesReturn/DeleteBatch', { Data: batchesIn(lines[2]!) })
  expect((await ask(customer, [single.number])).Code).toBe(200)

  expect(await request.submit()).toMatchObject({
    Code: 300,
    Data: expect.stringContaining('greater than zero'),
  })
  // With the last line gone the request itself is dropped, so looking at it finds nothing.
  await ti.post('SalesReturn/DeleteBatch', { Data: lines.slice(0, 2).flatMap(batchesIn) })
  expect((await request.view(ti)).Code).toBe(404)
})

test("a batch's save is checked and priced again, and its photos outlast a second one", async () => {
  const { customer, single } = samples[1]!
  const request = await received(customer, [single.number])
  const line = (await request.linesFor(ti))[0]!
  const photo = { Attachment: btoa('picture'), Extension: 'a.png' }
  // In turn: more than the batch holds, less than nothing, a penalty above the policy, and a
  // fourth photo. The third would pass if the Policy_Penalty of 50 that is sent along were
  // believed.
  for (const wrong of [
    { Return_Value: Number(line.BatchDetail[0]!.Batch_Quantity) + 1 },
    { Return_Value: -1 },
    { Return_Value: 1, Proposed_Penalty: 11, Policy_Penalty: 50 },
    { Return_Value: 1, attachArray: [photo, photo, photo, photo] },
  ])
    expect((await request.saveBatch(ti, line, wrong)).Code).toBe(300)

  const read = async () =>
    (await ti.post('SalesReturn/GetBatchData', request.keyOf(line))).Data.BatchCondition[1]!
  await request.saveBatch(ti, line, { Return_Value: 2, Penalty_Value: 1, attachArray: [photo] })
  const first = await read()
  // The sent penalty of 1 is replaced by 2 units × price × 10%. At a price of 500 that is 100.
  expect(first.Penalty_Value).toBeCloseTo(single.lines[0]!.price * 0.2, 1)
  // The stored photo goes back as the reference that the service gave, next to a new upload. The
  // reference must come out unchanged, and the quantity of 3 replaces the earlier 2 instead of
  // adding to it.
  await request.saveBatch(ti, line, { Return_Value: 3, attachArray: [...first.attachArray, photo] })
  expect((await read()).attachArray).toEqual([first.attachArray[0], expect.anything()])
  expect((await request.linesFor(ti))[0]!.Return_Qty).toBe(3)

  const fetchAs = ({ cookie }: User) =>
    fetch(`${service.url}api/${first.attachArray[0]!.Attachment}`, { headers: { cookie } })
  expect(await (await fetchAs(ti)).text()).toBe('picture')
  // A user who doesn't follow the return gets the same answer as for a photo that doesn't exist.
  expect((await fetchAs(stranger)).status).toBe(404)
})

test('only the requester changes a return before its submit, and only the present approver after it', async () => {
  const { customer, double } = samples[2]!
  const request = await received(customer, [double.number])
  const lines = await request.linesFor(ti)
  // The saves run one after another, so the codes stand in the order seller, RSM, ZM, stranger.
  const whoSaves = async () => {
    const codes = []
    for (const user of [ti, rsm, zm, stranger])
      codes.push((await request.saveBatch(user, lines[0]!, { Return_Value: 1 })).Code)
    return codes
  }
  expect(await whoSaves()).toEqual([200, 403, 403, 403])
  // The seller's save in `whoSaves` gave the first line its quantity. The second needs one too, or
  // the submit would be refused.
  await request.saveBatch(ti, lines[1]!, { Return_Value: 1 })
  await request.submit()
  expect(await whoSaves()).toEqual([403, 200, 403, 403])
  expect((await request.submit()).Code).toBe(403)
  expect((await request.view(stranger)).Code).toBe(403)
  expect((await request.decide(zm, lines)).Code).toBe(403)

  // One undecided line, and the other isn't decided either.
  expect((await request.decide(rsm, lines, 2, 1)).Code).toBe(300)
  // Both lines still wait, so the refused call did not record its one valid decision.
  expect(await request.linesFor(rsm)).toHaveLength(2)
})

test('an IPT request ends as one order of its approved lines, which count against their batches', async () => {
  const { customer, double } = samples[3]!
  const to = samples[4]!.customer
  const request = await received(customer, [double.number], to)
  const lines = await request.linesFor(ti)
  for (const line of lines) await request.saveBatch(ti, line, { Return_Value: 2 })
  await request.submit()
  await request.decide(rsm, lines, 2, 3)
  const ordersBefore = salesOrdersOf(company).size
  // The managers decide in the order of the steps, and the lines are read again for each of them,
  // after the decision before.
  for (const user of [zm, ds]) await request.decide(user, await request.linesFor(user))

  expect((await blocksOf(ti, 1))['Partly Approved']).toContain(request.code)
  const [approved] = await request.linesFor(ti)
  expect(await amountOf(request.code, ti, 1)).toBe(approved!.Return_Value)
  // A Map keeps the order of insertion, so what lies beyond the earlier size was added by this
  // request.
  const orders = [...salesOrdersOf(company).values()].slice(ordersBefore)
  expect(
    orders.map((order) => [order.ipt?.returnCode, order.customer.code, order.approval.requester.role]),
  ).toEqual([[request.code, to.code, 'TI']])
  expect(orders[0]!.lines.map(({ material, quantity }) => [material.code, quantity])).toEqual([
    [lines[0]!.Material_Code, 2],
  ])

  const again = await received(customer, [double.number])
  const earlier = (await again.linesFor(ti)).map(({ BatchDetail }) => BatchDetail[0]!.Returned_Qty)
  // The approved 2 count as returned already, while the 2 on the rejected line don't.
  expect(earlier).toEqual([2, 0])
  // `less` is how much of the batch is left out. For a batch of 50 with 2 returned before, 49 is
  // refused and 48 just fits, while the other line can still return its full quantity.
  const returnOf = async (line: ReturnLine, less: number) =>
    (await again.saveBatch(ti, line, { Return_Value: Number(line.BatchDetail[0]!.Batch_Quantity) - less }))
      .Code
  expect([await returnOf(lines[0]!, 1), await returnOf(lines[0]!, 2), await returnOf(lines[1]!, 0)]).toEqual([
    300, 200, 200,
  ])
})

test("the head office's IPT request for an IB customer waits with a manager whose menu leads to it", () => {
  const requester = employeeByEmail(company, 'vp@tova.example')!
  const [customer, other] = customersOf(company, requester, { LOB: '03' }) as [Customer, Customer]
  const rolesFor = (toCustomer?: Customer) => {
    const invoices = ledgerOf(company, customer).invoices.slice(-1).map(invoiceRowOf)
    // The copy has its own empty map and its own counter, so these trial requests never show up in
    // the service's state.
    const returns = { ...returnsOf(company), requests: new Map() }
    const request = askErp(returns, { requester, customer, toCustomer, day: company.today, invoices })
    answerAsErp(company, request)
    startLineApprovals(company, request)
    // Approvals exist only once the ERP has answered and they have been started, which is why the
    // three calls above keep that order.
    return request.lines[0]!.approval!.steps.map(({ approver }) => approver.role)
  }
  expect([rolesFor(), rolesFor(other)]).toEqual([['DS_IBEX'], ['DS']])
})

test('support alone corrects, and only where there is something to correct', async () => {
  const { customer, single } = samples[5]!
  // The second number is no invoice, so the ERP rejects the request, and support has something to
  // clear.
  const { code } = await received(customer, [single.number, 'INVENTED10'])
  const clear = async (Invoice_Number: string, user = support) =>
    (await user.post('Support/InvoiceClear', { ...codeOf(user), Invoice_Number })).Code
  const correct = async (
    path: 'Support/SendToSAP' | 'Support/WorkflowCorrection',
    Request_Code: string,
    user = support,
  ) => (await user.post(path, { ...codeOf(user), Request_Code })).Code

  expect([
    await clear('INVENTED10', ds),
    await correct('Support/SendToSAP', code, ti),
    await correct('Support/WorkflowCorrection', 'SR100010', rsm),
  ]).toEqual([403, 403, 403])

  expect((await blocksOf(ti)).RejectedbySAP).toContain(code)
  // The wrong number has to be cleared before the request is sent again, or the ERP would meet it
  // once more.
  expect([await clear('INVENTED10'), await correct('Support/SendToSAP', code)]).toEqual([200, 200])
  expect((await blocksOf(ti)).ReceivedfromSAP).toContain(code)

  const submitted = returnsOf(company).requests.get('SR100008')!
  // Refused in turn: a number already cleared, a genuine invoice, a request that the ERP has
  // already received, a code that doesn't exist, and a request that waits with the right manager.
  expect([
    await clear('INVENTED10'),
    await clear(submitted.invoices[0]!.Invoice_Number),
    await correct('Support/SendToSAP', code),
    await correct('Support/SendToSAP', 'SR9'),
    await correct('Support/WorkflowCorrection', submitted.code),
  ]).toEqual([300, 300, 300, 300, 300])
})
