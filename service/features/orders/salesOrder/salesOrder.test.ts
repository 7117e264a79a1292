/*
 * Takes second-generation orders through their whole life over the endpoints of a running test
 * service: placed, approved or rejected, split and closed short. The helpers at the top send the
 * requests as a given user, and the tests read the outcome back from the order's view or from the
 * seller's lists. All tests share one service, one company and one customer, and nothing is reset
 * between them, so orders placed by one test are still there for the next. Expected prices and
 * stock come from the same functions that the service and the cart use.
 */
import { afterAll, expect, test } from 'vitest'
import { createCartArray, pricedLine, type CartProduct } from '@/features/orders/salesOrder/cart'
import type { SplitRequest } from '@/features/orders/salesOrder/contract'
import { calculateCartTotal, pricedStoredLine } from '@/features/orders/salesOrder/pricing'
import { joinedDepots, ownDepot, processSplitData } from '@/features/orders/salesOrder/split'
import { customersOf, employeeByEmail, standingOf } from '../../../company'
import { startService } from '../../../testing/testService'
import { stockAt } from '../common'
import { listedProduct, offersFor, OVERDUE_CATEGORY } from './products'

const service = await startService()
afterAll(service.close)

const { company } = service
/**
 * The first four are the seller and the approvers in the order of the chain. The stranger has no
 * part in the customer's orders and is there to be answered with 403.
 */
const [ti, rsm, zm, ds, stranger] = [
  await service.signIn('ti'),
  await service.signIn('rsm'),
  await service.signIn('zm'),
  await service.signIn('ds'),
  await service.signIn('notices'),
]
type User = typeof ti
const actorOf = ({ user }: User) => ({ employeeCode: user.Employee_Code, employeeRole: user.Role })

const own = customersOf(company, employeeByEmail(company, 'ti@tova.example')!)
/**
 * The overdue amount is needed for the case of the blocked category, which expects a refusal that
 * speaks of it.
 */
const customer = own.find((one) => one.lob === '01' && !one.block && standingOf(company, one).overdue > 0)!
const Customer_Code = customer.code

const products = (
  await ti.post('SalesOrder/GetProductList', { entityCode: Customer_Code, entityLob: '01' } as never)
).Data
/**
 * Leaves out what the service would refuse, so that an order made from these lines fails only for
 * the reason a test gives it.
 */
const orderable = products.filter(
  ({ sProductPrice, PC_Code }) => sProductPrice && PC_Code !== OVERDUE_CATEGORY,
)
const discounted = orderable.filter(
  ({ discountData, Current_Stock }) => discountData?.length && Number(Current_Stock) > 50,
)
/**
 * More than 50 are in stock, so 13 can be supplied at once.
 */
const inStock: CartProduct = { ...discounted[0]!, qty: 13 }
/**
 * Asks for 10 more than the depot has, 70 where it has 60, so an approved order has to wait. The
 * list must hold at least ten discounted packs.
 */
const short: CartProduct = { ...discounted[9]!, qty: Number(discounted[9]!.Current_Stock) + 10 }

/**
 * The total of 1 is wrong on purpose: the service has to come to its own.
 */
const submit = (lines: CartProduct[], code = Customer_Code, by = ti) =>
  by.post('SalesOrder/SubmitSalesOrder', {
    ...actorOf(by),
    Customer_Code: code,
    shippingCode: '',
    cartDetail: createCartArray(lines),
    totalValue: 1,
  })

/**
 * The reply is a sentence with the order's code in it. A refused order has no code there, so the
 * helper throws and the test stops at once.
 */
const placed = async (lines: CartProduct[]) => /SO\d+/.exec((await submit(lines)).Data)![0]
const view = (Request_Code: string, by = ti) =>
  by.post('SalesOrder/ViewOrderDetails', { Request_Code, Customer_Code })
const approve = (by: User, requestCode: string) =>
  by.post('SalesOrder/EditApproveSalesOrder', { ...actorOf(by), requestCode, mode: 'approve' })
const closeShort = (by: User, requestCode: string) =>
  by.post('SalesOrder/SplitSalesOrder', { ...actorOf(by), requestCode, isSplit: 0, isShortClose: 1 })

/**
 * One after the other, in the order of the chain, because only the present approver may decide.
 */
async function approved(lines: CartProduct[]) {
  const code = await placed(lines)
  for (const manager of [rsm, zm, ds]) await approve(manager, code)
  return code
}

/**
 * The seller reads the order whoever splits it, so that a stranger's request gets as far as the
 * split and is refused there. Only the first line gets a quantity, and the changes go in last to
 * override what the application would send.
 */
async function split(code: string, dispatchQty: string, by = ti, changes: Partial<SplitRequest> = {}) {
  const order = (await view(code)).Data
  order.cartDetail[0]!.dispatchQty = dispatchQty
  const request = processSplitData(order, { depot: ownDepot(order), stocks: [] }, actorOf(by))
  return by.post('SalesOrder/SplitSalesOrder', { ...request, ...changes })
}

/**
 * The open orders and the history come from two requests. They are joined into one flat list in
 * which each row carries the name of its category.
 */
async function listed(IsFromIPT: 0 | 1 = 0) {
  const open = { Zone: 'na', Region: 'na', State: 'na', Territory: 'na', LOB: 'na' } as const
  const read = async (Type: '' | 'History') =>
    (
      await ti.post('SalesOrder/RequestSummary', {
        ...open,
        Employee_Code: ti.user.Employee_Code,
        Type,
        IsFromIPT,
      })
    ).Data
  return [...(await read('')), ...(await read('History'))].flatMap(({ CategoryName, CategoryDetail }) =>
    CategoryDetail.map((row) => ({ ...row, CategoryName })),
  )
}
/**
 * Looks among the orders that aren't IPT. For a code that isn't there it gives undefined in spite
 * of its type, which the first test makes use of.
 */
const rowOf = async (code: string) => (await listed()).find(({ Request_Code }) => Request_Code === code)!

test('the seller starts with orders in every category, IPT ones apart, and with customers of both badges', async () => {
  // Five is the number of categories that an order can fall into.
  expect(new Set((await listed()).map(({ CategoryName }) => CategoryName)).size).toBe(5)
  const ipt = await listed(1)
  expect(ipt.map(({ CategoryName }) => CategoryName)).toEqual(['Open', 'Open'])
  expect(await rowOf(ipt[0]!.Request_Code)).toBeUndefined()
  const { Data } = await ti.post('Customer/GetCustomerListModuleWiseAdvBiling', {
    LOB: 'NA',
    Zone: 'NA',
    Region: 'NA',
    State: 'NA',
    Territory: 'NA',
    Type: 'SO_AdvBill',
    Employee_Code: ti.user.Employee_Code,
  })
  const terms = Data.CustomerCollection.map(
    ({ AdvFlag, IsCustomerInException }) => `${AdvFlag}${IsCustomerInException}`,
  )
  expect(terms).toEqual(expect.arrayContaining(['NN', 'YN']))
})

test("prices and stock are the first-generation list's, and the dues the portfolio's", async () => {
  const first = await ti.post('NewOrder/GetProductList', {
    Customer_Code,
    LOB_Code: '01',
    PG_Code: 'NA',
    PC_Code: 'NA',
  })
  // The first-generation list has a price even for packs that aren't on sale here, so those are
  // expected as 0. The comparison covers the order of the rows too.
  const onSale = new Set(
    products.filter(({ sProductPrice }) => sProductPrice).map((one) => one.iProductModelId),
  )
  expect(products.map((one) => [one.iProductModelId, one.sProductPrice, one.Current_Stock])).toEqual(
    first.Data.map((row) => [
      row.Material_Code,
      onSale.has(row.Material_Code) ? Number(row.Price) : 0,
      Number(row.Current_Stock),
    ]),
  )

  const { Customer } = (
    await ti.post('Customer/GetCustomer', { CustomerUID: Customer_Code, Employee_Role: 'TI' })
  ).Data.Customer
  expect((await ti.post('SalesOrder/GetOrderFormData', { Customer_Code })).Data[0]).toMatchObject({
    outstanding: Number(Customer.Customer_OS),
    overdue: Number(Customer.Customer_OD),
  })
})

test('it prices an order itself, and comes to the total of the cart', async () => {
  // The first line claims a price of 1. The expected total is that of the true prices, so the test
  // fails if the service believes the request.
  const code = await placed([{ ...inStock, sProductPrice: 1 }, short])
  const { TotalValue } = calculateCartTotal([inStock, short].map(pricedLine))
  const { cartDetail } = (await view(code)).Data
  expect(calculateCartTotal(cartDetail.map((line) => pricedStoredLine(line)!)).TotalValue).toBe(TotalValue)
  expect(await rowOf(code)).toMatchObject({ Total_Value: TotalValue, CategoryName: 'Open' })
})

/**
 * A product that wasn't found becomes a line with nothing but a quantity, so the table below can
 * still be built.
 */
const withQty = (product: (typeof products)[number] | undefined) => ({ ...product!, qty: 10 })

// The case without a price leaves out the overdue category, whose own refusal could otherwise come
// first.
test.each([
  ['no lines', [], /no products/],
  ['a product twice', [inStock, inStock], /twice/],
  ['a negative quantity', [{ ...inStock, qty: -5 }], /not valid/],
  ['a quantity that is no number', [{ ...inStock, qty: NaN }], /not valid/],
  ['an unknown product', [{ ...inStock, iProductModelId: '1' }], /not sold/],
  [
    'the blocked category',
    [withQty(products.find(({ PC_Code }) => PC_Code === OVERDUE_CATEGORY))],
    /Overdue/,
  ],
  [
    'no price',
    [withQty(products.find((one) => !one.sProductPrice && one.PC_Code !== OVERDUE_CATEGORY))],
    /price is zero/,
  ],
])('an order with %s is refused', async (_case, lines, reason) => {
  // A refusal comes back as a normal reply with code 300 and its reason as the data.
  expect(await submit(lines)).toEqual({ Code: 300, Data: expect.stringMatching(reason) })
})

test('a blocked customer is refused', async () => {
  const blocked = own.find(({ block }) => block && !block.allowsNewOrders)!
  expect((await submit([inStock], blocked.code)).Data).toMatch(/blocked/)
})

test('only the present approver decides, and a rejection needs a category but no reason', async () => {
  const requestCode = await placed([inStock])
  const reject = (category: string) =>
    rsm.post('SalesOrder/EditApproveSalesOrder', {
      ...actorOf(rsm),
      requestCode,
      mode: 'reject',
      category,
      reason: '',
    })

  // The seller, an approver whose turn hasn't come and a stranger all get 403, and the order stays
  // open for the steps below.
  for (const other of [ti, zm, stranger]) expect((await approve(other, requestCode)).Code).toBe(403)
  expect((await view(requestCode, stranger)).Code).toBe(403)
  // The seller may split the order, but not before it is approved, hence 300 and not 403.
  expect((await split(requestCode, '1')).Code).toBe(300)
  // The failed rejection must leave the order undecided, or the next one couldn't succeed.
  expect((await reject('')).Code).toBe(300)
  expect((await reject('Duplicate order')).Code).toBe(200)
  // Rejection sets the pending quantities to 0, and without children that makes the order
  // Unprocessed.
  expect((await view(requestCode)).Data).toMatchObject({
    category: 'Unprocessed',
    cartDetail: [{ OrderStatusDesc: expect.stringContaining('Duplicate order') }],
  })
})

test('an approved order ends by the stock, its splits and its short close', async () => {
  const categoryOf = async (code: string) => (await rowOf(code)).CategoryName
  // The stock covers it, so the last approval executes it without a split.
  expect(await categoryOf(await approved([inStock]))).toBe('Processed')

  const closed = await approved([short])
  expect(await categoryOf(closed)).toBe('Processing')
  expect((await closeShort(stranger, closed)).Code).toBe(403)
  await closeShort(zm, closed)
  expect(await categoryOf(closed)).toBe('Unprocessed')
  // Nothing is pending after the first short close, so there is nothing left to close.
  expect((await closeShort(zm, closed)).Code).toBe(300)

  const parent = await approved([short])
  // A fraction shows that quantities needn't be whole: of 70 ordered, 65.9 stay pending. The date
  // overrides the one that the child would take from its parent.
  const child = (await split(parent, '4.1', ti, { ETADate: '2040-12-31' })).Data.orderNo
  expect((await view(child)).Data).toMatchObject({
    category: 'Processed',
    etaDate: '31-12-2040',
    cartDetail: [{ orderQty: 4.1, pendingQty: 0 }],
  })
  const { pendingQty } = (await view(parent)).Data.cartDetail[0]!
  // The full quantity is now too much, since 4.1 of it has gone to the child.
  for (const refused of [String(short.qty), '-5', '']) expect((await split(parent, refused)).Code).toBe(300)
  expect((await split(parent, '1', ti, { depotCode: 'nowhere' })).Code).toBe(300)
  expect((await split(parent, '1', stranger)).Code).toBe(403)
  expect(await categoryOf(parent)).toBe('Processing')
  // Splitting off exactly the rest leaves nothing pending, and an order with children then counts
  // as ParentOrders.
  await split(parent, String(pendingQty), rsm)
  expect(await categoryOf(parent)).toBe('ParentOrders')
})

// Each row names who places the order and who must approve it, in turn. The approvers depend on
// the requester, though the customer is the same kind in every row.
test.each([
  ['cfo', ['ds']],
  ['ds', ['md']],
  ['bd', ['rsm', 'zm', 'ds']],
  ['ti_ibex', ['rsm_ibex', 'zm_ibex', 'ds_ibex']],
])("%s's order for an export customer can be read and approved by %j", async (account, chain) => {
  const [exporter] = customersOf(company, employeeByEmail(company, 'ti_ibex@tova.example')!, {
    LOB: '04',
  }).filter(({ active, block }) => active && !block)
  const Customer_Code = exporter!.code
  // As the support desk assigns a further line to a domestic seller.
  if (account === 'bd') employeeByEmail(company, 'bd@tova.example')!.lobs.push('04')
  // Takes the product straight from the company's data, as the list fetched above holds the packs
  // of another line.
  const product = offersFor(company, exporter!)
    .map((offer) => listedProduct(exporter!, offer))
    .find(({ sProductPrice, PC_Code }) => sProductPrice && PC_Code !== OVERDUE_CATEGORY)
  // Signs in after the line was added to the account. That addition stays in the shared company
  // for later tests.
  const requester = await service.signIn(account)
  const { Data } = await submit([withQty(product)], Customer_Code, requester)

  // Each approver must be able to open the customer's form before deciding, and each approval
  // passes the turn to the next.
  for (const approver of chain) {
    const manager = await service.signIn(approver)
    expect((await manager.post('SalesOrder/GetOrderFormData', { Customer_Code })).Code).toBe(200)
    expect((await approve(manager, /SO\d+/.exec(Data)![0])).Code).toBe(200)
  }
  expect((await stranger.post('SalesOrder/GetOrderFormData', { Customer_Code })).Code).toBe(403)
})

test('the stock of several depots is their sum, and nobody is told that of another zone', async () => {
  const Request_Code = await placed([inStock])
  const depots = (
    await ti.post('SalesOrder/GetDepotData', {
      Request_Code,
      Customer_Code,
      employeeCode: ti.user.Employee_Code,
    })
  ).Data
  const material = [{ materialCode: String(inStock.iProductModelId) }]
  const stockOf = async (from: number, to: number) =>
    Number(
      (
        await ti.post('SalesOrder/GetDepotWiseStock', {
          depotCode: joinedDepots(depots.slice(from, to)).Depot_Code,
          material,
        })
      ).Stock[0]!.currentStock,
    )
  expect(await stockOf(0, 1)).toBe(stockAt(customer.depot, String(inStock.iProductModelId)))
  // One request for two joined depots must equal the sum of two requests for one depot each.
  expect(await stockOf(0, 2)).toBe((await stockOf(0, 1)) + (await stockOf(1, 2)))

  const { zone } = customer.territory
  // Any depot outside the customer's zone will do, since the seller may not see its stock.
  const depotCode = [...company.territories.values()].find((other) => other.zone !== zone)!.depot.id
  expect((await ti.post('SalesOrder/GetDepotWiseStock', { depotCode, material })).Code).toBe(403)
})
