/*
 * Runs the domestic order calls against a started service, signed in as several users. Orders are
 * submitted and read back through the service's own calls, and expected figures are taken from its
 * company data. One service is shared by all tests, so orders pile up and a changed credit limit
 * or stock stays changed for whatever follows; the test that changes them stands last.
 */
import { afterAll, expect, test } from 'vitest'
import type { NewOrderCartLine } from '@/features/orders/newOrder/contract'
import { customersOf, employeeByEmail, standingOf } from '../../../company'
import { startService } from '../../../testing/testService'

const service = await startService()
afterAll(service.close)

const { company } = service
const [ti, rsm, zm, stranger] = [
  await service.signIn('ti'),
  await service.signIn('rsm'),
  await service.signIn('zm'),
  await service.signIn('notices'),
]
type User = typeof ti

const own = customersOf(company, employeeByEmail(company, 'ti@tova.example')!)
const customer = own.find(({ lob, block }) => lob === '01' && !block)!
const materials = [...company.materials.values()]
const [first, second] = materials.filter(({ lob }) => lob === '01').map(({ code }) => code)

const line = (changes: object = {}) => ({ Material_Code: first, Qty: '2', ...changes }) as NewOrderCartLine

/**
 * The total of 0.01 is false, so the price test would fail if the back end took it over.
 */
const submit = (Cart: NewOrderCartLine[], Customer_Code = customer.code) =>
  ti.post('NewOrder/SubmitOrder', {
    Customer_Code,
    Cart,
    Requestor_Code: ti.user.Employee_Code,
    Request_Date: '',
    Scheme_Code: 'NA',
    Shipping_Code: '',
    TOVA_Remarks: '',
    Total_Order_Price: '0.01',
  })

const details = ({ post, user }: User, Request_Code: string) =>
  post('NewOrder/GetOrderDetails', { Request_Code, Employee_Code: user.Employee_Code })

const placed = async (Cart: NewOrderCartLine[]) =>
  (await details(ti, (await submit(Cart)).Data.REQUEST_CODE)).Data

test('prices and totals are the back end’s own', async () => {
  // A depot price of 100 would give 100 × 2 × 1.05 = 210.00, whatever price and total quantity the
  // line claims.
  const order = await placed([line({ Price: 0.01, Total_Order_Qty: '900' })])
  expect(order.Total_Order_Price).toBe((customer.depot.prices.get(first!)! * 2 * 1.05).toFixed(2))
})

// The third item is the customer's code; where it is absent, `submit` falls back to the ordinary
// customer.
test.each<[string, NewOrderCartLine[], string?]>([
  ['no lines', []],
  ['no quantity', [line({ Qty: '0' })]],
  ['a fraction', [line({ Qty: '1.5' })]],
  ['a negative quantity', [line({ Qty: '-1' })]],
  ['more than the virtual stock', [line({ Virtual_Depot_Qty: '99999' })]],
  ['an opportunity without a date', [line({ IsOpportunity: '1' })]],
  ['a product twice', [line(), line()]],
  ['a product of another line', [line({ Material_Code: materials.find(({ lob }) => lob === '03')!.code })]],
  ['a blocked customer', [line()], own.find(({ block }) => block && !block.allowsNewOrders)!.code],
  [
    'another seller’s customer',
    [line()],
    [...company.customers.values()].findLast((c) => c.lob === '01' && !own.includes(c))!.code,
  ],
])('an order with %s is refused', async (_case, Cart, customerCode) => {
  // Either code counts, so a case proves that the order was refused but not for which reason.
  expect([300, 403]).toContain((await submit(Cart, customerCode)).Code)
})

test('only the present approver decides or moves an order, and a stranger does not even see it', async () => {
  const order = await placed([line()])
  const { REQUEST_CODE } = order
  // The requester, an approver whose turn has not come, and an outsider. `rsm` is left out as the
  // present approver.
  for (const { post, user } of [ti, zm, stranger]) {
    const replies = await Promise.all([
      post('NewOrder/ApproveOrder', {
        ...order,
        Cart: [line({ Qty: '9' })],
        ApproverCode: user.Employee_Code,
      }),
      post('NewOrder/RejectOrder', { Request_Code: REQUEST_CODE, Comment: 'No' }),
      post('NewOrder/ChangeDepot', { REQUEST_CODE }),
      post('NewOrder/UpdateDepotAndHerarichy', {
        REQUEST_CODE,
        New_Depot_Code: customer.depot.virtualId!,
        IsVirtualDepot: 1,
      }),
    ])
    expect(replies.map(({ Code }) => Code)).toEqual([403, 403, 403, 403])
  }
  expect((await details(stranger, REQUEST_CODE)).Code).toBe(403)
  // Comparing the whole order shows that none of the refused calls left a change behind.
  expect((await details(ti, REQUEST_CODE)).Data).toEqual(order)
})

test('an approver may change the lines, but not add one', async () => {
  const order = await placed([line()])
  const approve = (Cart: NewOrderCartLine[]) =>
    rsm.post('NewOrder/ApproveOrder', { ...order, Cart, ApproverCode: rsm.user.Employee_Code })
  // The refused attempt has to leave the order undecided, or the approval after it would not
  // succeed.
  expect((await approve([line(), line({ Material_Code: second })])).Code).toBe(300)
  expect((await approve([line({ Qty: '1' })])).Code).toBe(200)
  expect((await details(zm, order.REQUEST_CODE)).Data).toMatchObject({
    CheckApprover: '1',
    Cart: [{ Qty: '1' }],
  })
})

test("approvers see today's stock and credit, and a decided order keeps the credit of its last decision", async () => {
  const { REQUEST_CODE } = await placed([line()])
  const stock = customer.depot.stock.get(first!)!
  const shown = async () => {
    const { Available_CL, Cart } = (await details(rsm, REQUEST_CODE)).Data
    return [Available_CL, Cart[0]!.Current_Stock, Cart[0]!.Virtual_Depot_Stock]
  }
  customer.creditLimit = 1e9
  // Read after the limit is raised and before the rejection, as that is the credit the order has
  // to keep.
  const credit = standingOf(company, customer).availableCredit
  Object.assign(stock, { current: 7, virtual: 3 })
  expect(await shown()).toEqual([credit, 7, 3])

  await rsm.post('NewOrder/RejectOrder', { Request_Code: REQUEST_CODE, Comment: 'No' })
  // Both figures change after the decision: the stock shown follows, the credit does not.
  customer.creditLimit = 2e9
  stock.current = 6
  expect(await shown()).toEqual([credit, 6, 3])
})
