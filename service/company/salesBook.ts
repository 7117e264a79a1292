// What a territory's figures are summed from. Nothing in it goes by month but the invoices: a plan is a year's
// amount that the seasons divide, which keeps the whole company's books small enough to be walked at each request.
import { financialYearStart } from './days'
import { ledgerOf } from './ledger'
import { calendarMonth, monthOf } from './months'
import { depotFor, priceAt } from './organisation'
import { createRandom } from './random'
import type { Company, Customer, Invoice, Material, Month, Territory } from './types'

export interface Sale {
  readonly month: Month
  readonly quantity: number
  readonly value: number
  /** The part of it that came back. */
  readonly returned: number
}

export interface Buyer {
  readonly customer: Customer
  /** The rupees of his annual plan that fall to the pack. */
  plan: number
  readonly sales: Sale[]
}

export interface PackPage {
  readonly material: Material
  readonly price: number
  /** The seeded forecast as a multiple of the plan. */
  readonly outlook: number
  readonly buyers: Buyer[]
}

/** By material code. */
export type SalesBook = Map<string, PackPage>

/** Of a year's plan, in percent, from January on. */
const SEASONS = [8, 7.5, 7.5, 7.5, 8, 9, 9.5, 9.5, 8.5, 8.5, 8.5, 8]
const YEARLY_GROWTH = 1.08

/** The part of this year's annual plan that a month's AOPB comes to. Other years differ by the planned growth. */
export function planShare({ today }: Company, month: Month): number {
  const years = parseInt(financialYearStart(`${month}-01`)) - parseInt(financialYearStart(today))
  return (SEASONS[calendarMonth(month) - 1]! / 100) * YEARLY_GROWTH ** years
}

export function createSalesBook(company: Company, customers: readonly Customer[]): SalesBook {
  const book: SalesBook = new Map()
  for (const customer of customers) {
    const buyers = purchasesOf(company, customer)
    spreadPlan(customer, buyers)
    for (const [material, buyer] of buyers) pageOf(book, customer.territory, material).buyers.push(buyer)
    for (const invoice of ledgerOf(company, customer).invoices)
      if (invoice.salesOrder) bookInvoice(book, customer, invoice)
  }
  return book
}

/** What the customer buys from now on changes no plan. */
export function bookInvoice(book: SalesBook, customer: Customer, { date, lines }: Invoice) {
  const month = monthOf(date)
  for (const { material, quantity, amount } of lines) {
    const { buyers } = pageOf(book, customer.territory, material)
    let buyer = buyers.find((one) => one.customer === customer)
    if (!buyer) buyers.push((buyer = { customer, plan: 0, sales: [] }))
    buyer.sales.push({ month, quantity, value: amount, returned: 0 })
  }
}

export function pageOf(book: SalesBook, territory: Territory, material: Material): PackPage {
  let page = book.get(material.code)
  if (!page) {
    const price = priceAt(depotFor(territory, material.lob), material)
    const outlook = createRandom(`outlook ${territory.id} ${material.product.code}`).between(0.75, 1.15)
    book.set(material.code, (page = { material, price, outlook, buyers: [] }))
  }
  return page
}

/** A customer who has bought nothing yet is planned on a few packs of his line. */
function purchasesOf(company: Company, customer: Customer) {
  const random = createRandom(`returns ${customer.code}`)
  const buyers = new Map<Material, Buyer>()
  for (const { date, lines, salesOrder } of ledgerOf(company, customer).invoices) {
    if (salesOrder) continue
    const month = monthOf(date)
    for (const { material, quantity, amount } of lines) {
      const buyer = buyers.get(material) ?? { customer, plan: 0, sales: [] }
      const returned = random.chance(0.25) ? random.int(1, 4) / 20 : 0
      buyer.sales.push({ month, quantity, value: amount, returned })
      buyers.set(material, buyer)
    }
  }
  if (buyers.size) return buyers
  const range = [...company.materials.values()].filter(({ lob }) => lob === customer.lob)
  return new Map(random.sample(range, 12).map((pack) => [pack, { customer, plan: 0, sales: [] } as Buyer]))
}

/** The plan follows what he buys, but asks more of some products than of others, alike all over the country. */
function spreadPlan({ annualPlan }: Customer, buyers: ReadonlyMap<Material, Buyer>) {
  let whole = 0
  for (const [{ product }, buyer] of buyers) {
    const ambition = 0.55 + ((Number(product.code) * 37) % 100) / 100
    buyer.plan = ambition * (buyer.sales.reduce((sum, { value }) => sum + value, 0) || 1)
    whole += buyer.plan
  }
  for (const buyer of buyers.values()) buyer.plan *= annualPlan / whole
}
