/*
 * Fills a new map with demonstration orders by sending made-up carts through the same placeOrder
 * and execute that real orders take. Each sample is played once per territory of one manager: a
 * customer and a cart are drawn, the order is placed in the past, and its approval is played as
 * far as the sample says. Orders that come out approved go on to the ERP and are billed. The order
 * of these steps matters, because each one works on what the step before left on the order.
 */
import { outcomeOf, playApproval } from '../../../server/approvals'
import {
  addDays,
  createRandom,
  customersOf,
  dateText,
  employeeByEmail,
  holderOf,
  type Company,
} from '../../../company'
import { stockAt } from '../common'
import { bill } from '../erp'
import { execute, placeOrder, rangeOf, type OrderedLine, type Orders } from './records'

interface Sample {
  daysAgo: number
  approvals: number
  rejection?: string
  /** Its depot has none of it. */
  isShort?: boolean
  erpError?: string
  isByManager?: boolean
}

const SAMPLES: Sample[] = [
  { daysAgo: 24, approvals: 3 },
  { daysAgo: 15, approvals: 1, rejection: 'Please collect the overdue invoices first.' },
  { daysAgo: 11, approvals: 3, erpError: 'The material is blocked for sale at this depot.' },
  { daysAgo: 7, approvals: 3, isShort: true },
  { daysAgo: 4, approvals: 2 },
  { daysAgo: 3, approvals: 1 },
  { daysAgo: 2, approvals: 0, isByManager: true },
  { daysAgo: 1, approvals: 0 },
]

/** Orders in every state, for each territory of the demonstration region. */
export function sampleOrders(company: Company): Orders {
  const orders: Orders = new Map()
  const random = createRandom('domestic orders')
  const manager = employeeByEmail(company, 'rsm@tova.example')!
  // Nothing here catches a refusal, so one refused order would end the whole run. Every territory
  // needs at least one customer without a block.
  const customers = customersOf(company, manager).filter(({ block }) => !block)

  for (const sample of SAMPLES) {
    for (const territory of manager.territories) {
      const customer = random.pick(customers.filter((customer) => customer.territory.id === territory))
      const requester = sample.isByManager ? manager : holderOf(company, 'TI', territory)!
      const day = addDays(company.today, -sample.daysAgo)
      const cart = random
        .sample(
          rangeOf(company, customer).filter(
            ({ code }) => !stockAt(customer.depot, code) === !!sample.isShort,
          ),
          random.int(2, 4),
        )
        .map(({ code, conversionFactor }, index): OrderedLine => ({
          Material_Code: code,
          Qty: String(random.int(1, 6) * conversionFactor),
          ...(index === 3 && {
            IsOpportunity: '1',
            Delivery_Request_Date: dateText(addDays(company.today, 20)),
            Requestor_Remarks: 'For the next sowing',
          }),
        }))
      const order = placeOrder(company, orders, { requester, customer, day, cart })
      // A sample of 24 days ago is decided 23 days ago and billed 22 days ago.
      const decidedOn = addDays(day, 1)
      playApproval(order.approval, decidedOn, sample.approvals, sample.rejection)
      if (outcomeOf(order.approval) !== 'approved') continue

      // Has to come before execute, which reads Overall_Status to mark the ERP line as refused. It
      // marks the second line, so the cart must have two or more.
      if (sample.erpError)
        Object.assign(order.lines[1]!, { Overall_Status: '6', SAP_REMARKS: sample.erpError })
      bill(company, execute(company, order, decidedOn), addDays(decidedOn, 1))
    }
  }
  return orders
}
