/*
 * Fills the order list with invented orders at different stages, from just placed to billed. Each
 * sample goes through `placeOrder`, with the checks a request would meet, then its approvals are
 * played, some of its dispatches released and the resulting ERP orders billed. That sequence
 * matters, since billing works on what the release left in `line.erp`. Days are counted back from
 * the company's today, so the samples keep their age.
 */
import type { IBProductLine } from '@/features/orders/ibOrder/contract'
import { IMMEDIATE, RUPEES } from '@/features/orders/ibOrder/rules'
import { playApproval } from '../../../server/approvals'
import { addDays, createRandom, customersOf, dateText, employeeByEmail, type Company } from '../../../company'
import { bill } from '../erp'
import { listedProducts, type WishedLine } from './lines'
import { isExporter, placeOrder, release, termsFor, type Orders } from './records'
import { samplePicture } from '../../../company/samplePicture'

interface Sample {
  daysAgo: number
  approvals: number
  by?: string
  rejection?: string
  /** Of its four entries. */
  released?: number
  /** Of the last one released. */
  erpError?: string
  /** Its opportunity is a second line of its first product. */
  hasProductTwice?: boolean
}

const SAMPLES: Sample[] = [
  { daysAgo: 34, approvals: 3, released: 4 },
  { daysAgo: 22, approvals: 1, rejection: 'The price is too far below the approved value.' },
  { daysAgo: 16, approvals: 3, released: 2, erpError: 'The batch has no export clearance at this depot.' },
  { daysAgo: 12, approvals: 3, released: 1 },
  { daysAgo: 8, approvals: 3 },
  { daysAgo: 5, approvals: 2 },
  { daysAgo: 4, approvals: 0, by: 'zm_ibex' },
  { daysAgo: 3, approvals: 1 },
  { daysAgo: 1, approvals: 0, hasProductTwice: true },
]

/**
 * Both divides an exporter's prices and goes into the order as its conversion rate, so the two
 * have to agree.
 */
const RATE = 84

/** An order for every list, in the demonstration territory. */
export function sampleOrders(company: Company): Orders {
  const orders: Orders = new Map()
  const random = createRandom('IB/EX orders')
  const accountOf = (name = 'ti_ibex') => employeeByEmail(company, `${name}@tova.example`)!
  // Closed customers are left out because `placeOrder` would refuse them and end the run.
  const customers = customersOf(company, accountOf()).filter(({ block, active }) => active && !block)
  const picture = samplePicture()
  const inDays = (days: number) => dateText(addDays(company.today, days))

  /** `shares` are the quantities from its first depots. */
  function lineOf(
    product: IBProductLine,
    rate: number,
    shares: number[],
    Dispatch_Date = IMMEDIATE,
  ): WishedLine {
    // Shares of 300 and 200 give a quantity of 500, so an ordinary line is dispatched in full as
    // `plannedEntries` demands. The price is cut to two decimals because `checkedFigure` refuses
    // more: an approved value of 8400 at factor 1 and rate 84 gives 100.00. The product needs as
    // many depots as there are shares.
    return {
      Material_Code: product.Material_Code,
      Qty: String(shares.reduce((sum, share) => sum + share)),
      Price: ((Number(product.Approved_NRV) * random.between(0.96, 1.1)) / rate).toFixed(2),
      Order_Detail_List: shares.map((share, index) => ({
        Depot_Name: product.DepotList[index]!.Depot_Name,
        Item_Qty: String(share),
        Dispatch_Date,
      })),
    }
  }

  for (const sample of SAMPLES) {
    const customer = random.pick(customers)
    const day = addDays(company.today, -sample.daysAgo)
    const rate = isExporter(customer) ? RATE : 1
    const terms = termsFor(customer)
    const [first, second, third] = random.sample(
      listedProducts(company, customer, ({ lob }) => lob === customer.lob),
      3,
    ) as [IBProductLine, IBProductLine, IBProductLine]

    // The third line orders 600 but dispatches 200, which passes because it is an opportunity.
    const order = placeOrder(
      company,
      orders,
      { requester: accountOf(sample.by), customer, day },
      {
        ...(isExporter(customer) ? { Currency_Type: 'USD ($)', USD_Conversion_Rate: String(RATE) } : RUPEES),
        OrderRefNo: `PO/${random.digits(5)}`,
        PO_Date: dateText(addDays(day, -2)),
        Expected_Delivery_Date: dateText(addDays(day, 30)),
        Freight: random.pick(terms.Freight),
        Payment_Terms: random.pick(terms.Payment_Terms),
        TermsShipment: random.pick(terms.TermsShipment),
        AttachmentArr: [{ Attachment: picture, Extension: 'purchase-order.png' }],
        Cart: [
          lineOf(first, rate, [300, 200]),
          lineOf(second, rate, [random.int(1, 4) * 100]),
          {
            ...lineOf(sample.hasProductTwice ? first : third, rate, [200], inDays(10)),
            Qty: '600',
            IsOpportunity: '1',
            DispatchScheduleDetail: [
              { Dispatch_Date: inDays(10), Qty: '200' },
              { Dispatch_Date: inDays(40), Qty: '400' },
            ],
          },
        ],
      },
    )
    playApproval(order.approval, addDays(day, 1), sample.approvals, sample.rejection)

    // Two from the first line and one from each other line, in that order, so `released: 2` covers
    // just the first product.
    const entries = order.lines.flatMap((line) => line.entries)
    const released = entries.slice(0, sample.released ?? 0)
    // With `released: 2` and an `erpError`, the first entry gets a sales order and the second the
    // refusal.
    for (const entry of released)
      release(company, order, entry, addDays(day, 2), entry === released.at(-1) ? sample.erpError : undefined)
    for (const erp of order.lines.flatMap((line) => line.erp)) bill(company, erp, addDays(day, 3))
    // All four entries still leave 400 of the last line's 600 undispatched; giving up that rest
    // closes the line.
    if (released.length === entries.length) order.lines.at(-1)!.isShortClosed = true
  }
  return orders
}
