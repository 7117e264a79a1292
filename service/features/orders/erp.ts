// The ERP, which the back end plays: it supplies an approved order from its depots' stock, and bills it somewhat later.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import {
  addDays,
  addInvoice,
  documentNumber,
  ledgerOf,
  type Company,
  type Customer,
  type Day,
  type Depot,
  type Invoice,
  type InvoiceLine,
  type Material,
} from '../../company'
import { featureState } from '../../server/handler'

export interface ErpLine {
  material: Material
  quantity: number
  /** Rupees, as the order shows it. */
  amount: number
  kind: 'ordinary' | 'opportunity' | 'virtual'
  /** An open one waits for stock. */
  state: 'open' | 'scheduled' | 'refused' | 'dispatched'
}

export interface ErpOrder {
  number: string
  customer: Customer
  depot: Depot
  day: Day
  lines: ErpLine[]
  /** In milliseconds. */
  receivedAt: number
  /** Of what has been dispatched. */
  invoice?: Invoice
}

export const erpOrdersOf = featureState((): ErpOrder[] => [])

/** Goods that lie with another customer come from no depot. */
type Wish = Pick<ErpOrder, 'number' | 'customer' | 'day' | 'lines'> & { depots: readonly Depot[] }

export function passToErp(company: Company, { depots, ...wish }: Wish): ErpOrder {
  const order = { ...wish, depot: depots[0] ?? wish.customer.depot, receivedAt: Date.now() }
  for (const line of order.lines)
    if (line.state === 'open' && (!depots.length || takeFrom(depots, line))) line.state = 'dispatched'
  erpOrdersOf(company).push(order)
  return order
}

/** All of it or nothing. */
function takeFrom(depots: readonly Depot[], { material, quantity, kind }: ErpLine) {
  const from = kind === 'virtual' ? 'virtual' : 'current'
  const stocks = depots.flatMap(({ stock }) => stock.get(material.code) ?? [])
  if (sumOf(stocks, (stock) => stock[from]) < quantity) return false
  let missing = quantity
  for (const stock of stocks) {
    const taken = Math.min(stock[from], missing)
    stock[from] = getFixed(stock[from] - taken)
    stock.nearExpiry = Math.min(stock.nearExpiry, stock.current)
    missing = getFixed(missing - taken)
  }
  return true
}

/** Bills the orders that have been there for so many milliseconds. */
export function billOrders(company: Company, age = 0) {
  for (const order of erpOrdersOf(company))
    if (!order.invoice && order.receivedAt <= Date.now() - age) bill(company, order)
}

/** One for each material, also where the depot and its virtual one have both supplied it: a return goes by them. */
function billedLinesOf({ lines }: ErpOrder) {
  const dispatched = lines.filter(({ state }) => state === 'dispatched')
  return [...new Set(dispatched.map(({ material }) => material))].map((material): InvoiceLine => {
    const own = dispatched.filter((line) => line.material === material)
    const quantity = sumOf(own, (line) => line.quantity)
    const amount = sumOf(own, (line) => line.amount)
    return { material, quantity, amount, price: getFixed(amount / quantity) }
  })
}

export function bill(company: Company, order: ErpOrder, date = company.today) {
  const { customer, number: salesOrder } = order
  const lines = billedLinesOf(order)
  if (!lines.length) return

  const { invoices } = ledgerOf(company, customer)
  order.invoice = {
    number: documentNumber('9', customer.code, invoices.length),
    date,
    dueDate: addDays(date, customer.creditDays),
    lines,
    amount: Math.round(sumOf(lines, (line) => line.amount)),
    salesOrder,
  }
  addInvoice(company, customer, order.invoice)
}
