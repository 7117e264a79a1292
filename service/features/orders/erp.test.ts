/*
 * Takes an order of each kind through the service's endpoints, from the seller's submission to the
 * last of three approvals, and checks what the ERP then does to stock, tracking, sales and the
 * customer's outstanding sum. The three functions that place an order take the same arguments and
 * return its value, so one test can run them all, with shownTo reading the figures before the
 * order, after approval and after billing. The cases share one service and its company, so they
 * compare readings with each other and expect no fixed totals. The last test calls passToErp and
 * bill directly.
 */
import { afterAll, expect, test } from 'vitest'
import { currentMonth } from '@/core/dates'
import { toNumber } from '@/core/money'
import type { NewOrderCartLine } from '@/features/orders/newOrder/contract'
import { blankLine, confirmedLine, draftOf } from '@/features/orders/ibOrder/cart'
import { blankOrder, forSending, releaseOf } from '@/features/orders/ibOrder/order'
import { RUPEES } from '@/features/orders/ibOrder/rules'
import { createCartArray } from '@/features/orders/salesOrder/cart'
import { customersOf, employeeByEmail, type Customer, type Material } from '../../company'
import { samplePicture } from '../../company/samplePicture'
import { addressOf, startService } from '../../testing/testService'
import { bill, billOrders, passToErp } from './erp'

const service = await startService()
afterAll(service.close)
/**
 * The same data on which the endpoints work, so a test can choose a customer, read a stock or
 * start the billing without a request.
 */
const { company } = service

type User = Awaited<ReturnType<typeof service.signIn>>
type Seller = User & { customer: Customer; managers: User[] }

async function sellerOf(account: 'ti' | 'ti_ibex', lob: string): Promise<Seller> {
  // Leaves '' for 'ti' and '_ibex' for 'ti_ibex', so the managers sign in as rsm, zm and ds, or as
  // rsm_ibex, zm_ibex and ds_ibex.
  const branch = account.slice(2)
  const managers = ['rsm', 'zm', 'ds'].map((role) => service.signIn(role + branch))
  // Passes over any customer with a block, even one that allows new orders, so that a block cannot
  // be what stops the order.
  const customer = customersOf(company, employeeByEmail(company, addressOf(account))!).find(
    (own) => own.lob === lob && own.active && !own.block,
  )!
  // Promise.all keeps the order of the roles, and the approvals below depend on it, because only
  // the present approver may decide.
  return { ...(await service.signIn(account)), customer, managers: await Promise.all(managers) }
}

/**
 * As packFor asks for more than ten times as much, the depot has over 120 of the pack and can
 * supply the order in full.
 */
const QUANTITY = 12

/** A pack of which the customer's depot has plenty. */
const packFor = ({ depot, lob }: Customer) =>
  [...company.materials.values()].find(
    ({ code, lob: own }) => own === lob && (depot.stock.get(code)?.current ?? 0) > 10 * QUANTITY,
  )!.code

/**
 * Returns the price that the service has put on the order, as the total sent with it is just '0'.
 */
async function quickOrder({ post, user, customer, managers }: Seller, Material_Code: string) {
  const { REQUEST_CODE } = (
    await post('NewOrder/SubmitOrder', {
      Customer_Code: customer.code,
      Cart: [{ Material_Code, Qty: String(QUANTITY) } as NewOrderCartLine],
      Requestor_Code: user.Employee_Code,
      Request_Date: '',
      Scheme_Code: 'NA',
      Shipping_Code: '',
      TOVA_Remarks: '',
      Total_Order_Price: '0',
    })
  ).Data
  const own = { Request_Code: REQUEST_CODE, Employee_Code: user.Employee_Code }
  const { Data: order } = await post('NewOrder/GetOrderDetails', own)
  // One after another, since each approval opens the step of the next manager.
  for (const manager of managers)
    await manager.post('NewOrder/ApproveOrder', { ...order, ApproverCode: manager.user.Employee_Code })
  return Number(order.Total_Order_Price)
}

async function salesOrder({ post, user, customer, managers }: Seller, Material_Code: string) {
  const actorOf = ({ Employee_Code, Role }: User['user']) => ({
    employeeCode: Employee_Code,
    employeeRole: Role,
  })
  const listed = await post('SalesOrder/GetProductList', {
    entityCode: customer.code,
    entityLob: '',
  } as never)
  // The cart is built from the product as the list gives it, with only the quantity added.
  const product = listed.Data.find(({ iProductModelId }) => iProductModelId === Material_Code)!
  const { Data } = await post('SalesOrder/SubmitSalesOrder', {
    ...actorOf(user),
    Customer_Code: customer.code,
    shippingCode: '',
    cartDetail: createCartArray([{ ...product, qty: QUANTITY }]),
    totalValue: 0,
  })
  // The reply is text that contains the order's number, so the number is cut out of it.
  const requestCode = /SO\d+/.exec(Data)![0]
  // An approval here names the order and carries no cart, unlike those of the other two kinds.
  for (const manager of managers)
    await manager.post('SalesOrder/EditApproveSalesOrder', {
      ...actorOf(manager.user),
      requestCode,
      mode: 'approve',
    })
  const places = { Zone: 'na', Region: 'na', State: 'na', Territory: 'na', LOB: 'na' } as const
  const lists = await post('SalesOrder/RequestSummary', {
    ...places,
    Employee_Code: user.Employee_Code,
    Type: 'History',
    IsFromIPT: 0,
  })
  // The rows are nested by category, so they are flattened before the order is looked up; its
  // value is what the seller's history shows after the last approval.
  return Number(
    lists.Data.flatMap(({ CategoryDetail }) => CategoryDetail).find(
      (row) => row.Request_Code === requestCode,
    )!.Total_Value,
  )
}

async function ibOrder({ post, user, customer, managers }: Seller, Material_Code: string) {
  const all = { LOB_Code: '03,04', PG_Code: 'NA', PC_Code: 'NA', Employee_Code: '' } as const
  const products = (await post('IBOrder/GetProductList', { ...all, Customer_Code: customer.code })).Data!
  const product = products.find((one) => one.Material_Code === Material_Code)!
  // The seller names the price himself, so the value of the order is known beforehand: 12 × 450 =
  // 5400.
  const line = { ...blankLine(product, RUPEES), Qty: String(QUANTITY), Price: '450' }
  const { REQUEST_CODE } = (
    await post('IBOrder/SubmitOrder_New', {
      ...blankOrder(customer.code, ''),
      OrderRefNo: 'PO1',
      Freight: 'Paid',
      Payment_Terms: 'Advance',
      AttachmentArr: [{ Attachment: samplePicture(), Extension: 'po.png' }],
      Cart: [confirmedLine(draftOf(line), RUPEES)],
    })
  ).Data
  const own = { Request_Code: REQUEST_CODE, Employee_Code: user.Employee_Code }
  const read = async () => (await post('IBOrder/GetOrderDetails_New', own)).Data
  const order = forSending(await read(), '')
  for (const manager of managers)
    await manager.post('IBOrder/ApproveOrder', { ...order, ApproverCode: manager.user.Employee_Code })
  // Read again, because each approval replaces the lines of the stored order.
  const approved = await read()
  // Approval alone does not supply an order of this kind. Its entry must be selected and sent
  // before the stock goes down.
  approved.Cart[0]!.Order_Detail_List[0]!.isSendToSapSelected = true
  await post('IBOrder/SendToSap', releaseOf(approved, ''))
  return QUANTITY * 450
}

/** What each screen says of the customer and the pack. */
async function shownTo({ post, customer }: Seller, Material_Code: string) {
  const month = currentMonth()
  const { Data: sales } = await post('SalesPerformance/GetPerformance', {
    LOB: 'NA',
    TerritoryCode: customer.territory.id,
    Divider: '1',
    FromMonth: month,
    ToMonth: month,
    Employee_Role: 'TI',
  })
  const portfolio = (await post('Customer/GetCustomer', { CustomerUID: customer.code, Employee_Role: 'TI' }))
    .Data
  const tracked = (await post('OrderTracking/GetOrderTracking', { Customer_Code: customer.code } as never))
    .Data
  // The stock comes straight from the company, the other figures from the replies that the screens
  // get.
  return {
    stock: customer.depot.stock.get(Material_Code)!.current,
    sales: toNumber(sales.Actual_Sales_Total),
    outstanding: toNumber(portfolio.Customer.Customer.Customer_OS),
    lines: tracked.CustomerMaterialArr,
  }
}

test.each([
  ['quick order', 'ti', '01', quickOrder],
  ['sales order', 'ti', '02', salesOrder],
  ['IB/EX order', 'ti_ibex', '03', ibOrder],
] as const)(
  'an approved %s leaves the depot, is tracked once, and is billed to the customer and the sales of the month',
  async (_kind, account, lob, place) => {
    const seller = await sellerOf(account, lob)
    const pack = packFor(seller.customer)
    const before = await shownTo(seller, pack)

    const value = await place(seller, pack)
    const ordered = await shownTo(seller, pack)
    // Spreading the first reading demands that sales and outstanding have not moved yet. Only the
    // stock may differ, by 12, and the lines are left to the checks below.
    expect(ordered).toMatchObject({ ...before, stock: before.stock - QUANTITY, lines: expect.anything() })
    // Told by the sales order number, so sample orders and those of earlier cases do not count as
    // new.
    const isNew = ({ Sales_So_Number }: (typeof ordered.lines)[number]) =>
      before.lines.every((line) => line.Sales_So_Number !== Sales_So_Number)
    const [line, ...others] = ordered.lines.filter(isNew)
    expect(others).toEqual([])
    expect(line).toMatchObject({ Status: 'Pending for Dispatch', Qty: QUANTITY, Invoice_No: '' })

    billOrders(company)
    // The second call has to find nothing to do, since an order with an invoice is passed over.
    // Billing twice would double the differences below.
    billOrders(company)
    const billed = await shownTo(seller, pack)
    // Stock is taken when the ERP receives the order, so billing must leave it alone.
    expect(billed.stock).toBe(ordered.stock)
    // Compared to within half a rupee, while the outstanding sum must rise by exactly the rounded
    // value, because an invoice's amount is rounded to whole rupees.
    expect(billed.sales - before.sales).toBeCloseTo(value, 0)
    expect(billed.outstanding - before.outstanding).toBe(Math.round(value))
    // It must still be the same single line, with only its status and invoice filled in. The
    // number starts with the '9' that bill gives to documentNumber, and both dates are the
    // company's today.
    expect(billed.lines.filter(isNew)).toEqual([
      {
        ...line,
        Status_Id: '2',
        Status: 'Completed',
        Invoice_No: expect.stringMatching(/^9/),
        Invoice_Date: line!.Created_Date,
      },
    ])
  },
)

test('what a depot and its virtual one supply of a pack is one line of the invoice, as its return needs it', async () => {
  const { customer } = await sellerOf('ti', '01')
  const [material, other] = [...company.materials.values()] as [Material, Material]
  const line = { quantity: 10, amount: 500, state: 'open' } as const
  // Without depots, passToErp marks the open lines as dispatched and takes no stock, so any two
  // packs will do.
  const order = passToErp(company, {
    number: '41',
    customer,
    day: company.today,
    depots: [],
    lines: [
      { ...line, material, kind: 'ordinary' },
      { ...line, material, kind: 'virtual', quantity: 5, amount: 250 },
      { ...line, material: other, kind: 'ordinary' },
    ],
  })
  bill(company, order)
  // The first pack's lines add up to 10 + 5 = 15 and 500 + 250 = 750, which gives a price of 750 /
  // 15 = 50. The other pack keeps a line of its own.
  expect(order.invoice!.lines).toEqual([
    { material, quantity: 15, amount: 750, price: 50 },
    { material: other, quantity: 10, amount: 500, price: 50 },
  ])
})
