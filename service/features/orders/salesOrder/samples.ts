/*
 * Builds the sales orders that a company starts with and keeps them as the map the order requests
 * work on. Each sample is played through the functions that real orders use: placed, approved or
 * rejected, then possibly split, closed and billed. The order of these steps matters, since each
 * works on what the one before left on the order.
 */
import { playApproval, presentApprover, reject } from '../../../server/approvals'
import {
  addDays,
  createRandom,
  customersOf,
  employeeByEmail,
  standingOf,
  type Company,
} from '../../../company'
import { featureState } from '../../../server/handler'
import { stockAt } from '../common'
import { bill } from '../erp'
import { offersFor, OVERDUE_CATEGORY } from './products'
import { closeShort, followDecision, placeSalesOrder, splitOff, type SalesOrders } from './records'

interface Sample {
  /**
   * Later steps fall up to three days after the order's day, so a sample that gets as far as
   * billing needs at least 3 here to stay out of the future.
   */
  daysAgo: number
  /**
   * Played before any rejection, so a rejected sample must leave a step open for its approver.
   */
  approvals: number
  /** Its first line is above the depot's stock. */
  isShort?: boolean
  isSplit?: boolean
  isClosed?: boolean
  rejection?: { category: string; reason: string }
}

/**
 * The first one is placed 26 days ago, approved 25, split 24 and billed 23 days ago.
 */
const SAMPLES: Sample[] = [
  { daysAgo: 26, approvals: 3, isShort: true, isSplit: true, isClosed: true },
  { daysAgo: 21, approvals: 3 },
  { daysAgo: 17, approvals: 3, isShort: true, isClosed: true },
  {
    daysAgo: 12,
    approvals: 1,
    rejection: { category: 'Overdue payments', reason: 'Please collect the oldest invoices first.' },
  },
  { daysAgo: 8, approvals: 3 },
  { daysAgo: 4, approvals: 3, isShort: true },
  { daysAgo: 3, approvals: 2 },
  { daysAgo: 2, approvals: 1 },
  { daysAgo: 1, approvals: 0 },
]

/**
 * Every sample is placed once for each of them, so nine samples make 18 orders. Both must be
 * employees of the company.
 */
const SELLERS = ['ti@tova.example', 'notices@tova.example']

/** Orders in every category, for customers with something overdue, so that each has a collection plan to open. */
function sampleSalesOrders(company: Company): SalesOrders {
  const orders: SalesOrders = new Map()
  // All draws share this one source, so an added sample or draw changes the ones after it.
  const random = createRandom('sales orders')

  for (const sample of SAMPLES) {
    for (const requester of SELLERS.map((email) => employeeByEmail(company, email)!)) {
      const customer = random.pick(
        customersOf(company, requester, { LOB: '01,02' }).filter(
          (customer) => customer.active && !customer.block && standingOf(company, customer).overdue > 0,
        ),
      )
      // Quantities are multiples of the conversion factor: a draw of 3 with a factor of 10 gives
      // 30.
      const onSale = offersFor(company, customer)
        .filter(({ price, material }) => price > 0 && material.product.category.code !== OVERDUE_CATEGORY)
        .map(({ material }) => ({ material, quantity: random.int(2, 6) * material.conversionFactor }))
      const isInStock = ({ material, quantity }: (typeof onSale)[number]) =>
        quantity <= stockAt(customer.depot, material.code)
      // The short line must come first, because the split below moves every line except the first.
      const lines = [
        ...random.sample(
          onSale.filter((line) => !isInStock(line)),
          sample.isShort ? 1 : 0,
        ),
        ...random.sample(onSale.filter(isInStock), random.int(2, 3)),
      ]
      const day = addDays(company.today, -sample.daysAgo)
      const order = placeSalesOrder(company, orders, { requester, customer, day, lines })

      const { approval } = order
      playApproval(approval, addDays(day, 1), sample.approvals)
      if (sample.rejection)
        reject(
          presentApprover(approval)!,
          approval,
          addDays(day, 1),
          sample.rejection.reason,
          sample.rejection,
        )
      followDecision(company, order, addDays(day, 1))
      if (sample.isSplit)
        splitOff(company, orders, order, {
          depots: [customer.depot],
          day: addDays(day, 2),
          quantities: new Map(order.lines.slice(1).map((line) => [line, line.quantity])),
        })
      // Comes after the split, so that it closes what the split left on the order.
      if (sample.isClosed) closeShort(order)
      for (const { erp } of [order, ...order.children]) if (erp) bill(company, erp, addDays(day, 3))
    }
  }
  return orders
}

export const salesOrdersOf = featureState(sampleSalesOrders)
