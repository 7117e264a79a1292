// Sales, AOPB, forecast and returns. Every report sums them here, so that a figure is the same wherever it is read.
import { setImmediate } from 'node:timers/promises'
import { ledgerOf } from './ledger'
import { createRandom } from './random'
import {
  bookInvoice,
  createSalesBook,
  pageOf,
  planShare,
  type Buyer,
  type PackPage,
  type SalesBook,
} from './salesBook'
import type { Company, Customer, Invoice, Material, Month, Territory } from './types'

export interface Area {
  territories: readonly Territory[]
  lobs: readonly string[]
  /** Only this customer, if he lies within the territories and lines. */
  customer?: Customer
}

export interface Selection extends Area {
  /** Sales begin with the last financial year and end today. AOPB and forecast are there for any month. */
  months: readonly Month[]
  /** Narrows to a category, a product or a pack. */
  packs?: (material: Material) => boolean
}

/** Unrounded. */
export interface Amount {
  /** Rupees. */
  value: number
  /** Kilograms or litres. */
  quantity: number
}

export interface Figures {
  /** No returns are taken off. */
  sales: Amount
  aopb: Amount
  forecast: Amount
  returns: Amount
}

/** Kilograms or litres by material code. */
export type Quantities = ReadonlyMap<string, number>

export const noFigures = (): Figures => ({
  sales: { value: 0, quantity: 0 },
  aopb: { value: 0, quantity: 0 },
  forecast: { value: 0, quantity: 0 },
  returns: { value: 0, quantity: 0 },
})

/** The rupees that may come back, of those planned: the target that returns are held against. */
export const returnsTargetOf = (aopb: number) => aopb * 0.03

export function figuresOf(company: Company, selection: Selection): Figures {
  return figuresBy(company, selection, () => 'all').get('all') ?? noFigures()
}

/**
 * Many sums in one walk: by product, by `customer.territory.region`, or by a text made of both for a grid.
 * A key that nobody buys or plans is absent.
 */
export function figuresBy<Key>(
  company: Company,
  selection: Selection,
  keyOf: (material: Material, customer: Customer) => Key,
): Map<Key, Figures> {
  const { lobs, customer: only, packs } = selection
  const months = new Set(selection.months)
  const aopbShare = selection.months.reduce((sum, month) => sum + planShare(company, month), 0)
  const sums = new Map<Key, Figures>()

  for (const [territory, customers] of customersByTerritory(company, selection)) {
    const forecasts = new Map(lobs.map((lob) => [lob, forecaster(company, territory, lob, selection.months)]))
    for (const page of bookOf(company, territory, customers).values()) {
      const forecastOf = forecasts.get(page.material.lob)
      if (!forecastOf || (packs && !packs(page.material))) continue
      const plan = page.buyers.reduce((sum, buyer) => sum + buyer.plan, 0)
      const forecast = forecastOf(page, plan)
      for (const buyer of page.buyers) {
        if (only && buyer.customer !== only) continue
        const key = keyOf(page.material, buyer.customer)
        let figures = sums.get(key)
        if (!figures) sums.set(key, (figures = noFigures()))
        addSales(figures, buyer, months)
        addAtPrice(figures.aopb, buyer.plan * aopbShare, page)
        addAtPrice(figures.forecast, forecast * (plan ? buyer.plan / plan : 1 / page.buyers.length), page)
      }
    }
  }
  return sums
}

/**
 * Puts a territory's submitted plan in the place of the seeded forecast, or of an earlier plan, for one month.
 * A pack of those lines that it doesn't name is then forecast at nothing.
 */
export function setForecast(
  company: Company,
  { territory, lobs, month }: { territory: Territory; lobs: readonly string[]; month: Month },
  quantities: Quantities,
) {
  const record = recordOf(company, territory)
  for (const lob of lobs) record.plans.set(`${lob} ${month}`, new Map(quantities))
  record.book = undefined
}

/** Enters it in the customer's ledger, and in the sums that have been made already. */
export function addInvoice(company: Company, customer: Customer, invoice: Invoice) {
  const { invoices } = ledgerOf(company, customer)
  invoices.splice(invoices.findLastIndex(({ date }) => date <= invoice.date) + 1, 0, invoice)
  const { book } = recordOf(company, customer.territory)
  if (book) bookInvoice(book, customer, invoice)
}

/** Makes the territories' books ahead of a sum, letting other requests in: the whole company's take a second or two. */
export async function prepareFigures(company: Company, territories: readonly Territory[]) {
  for (const [territory, customers] of customersByTerritory(company, { territories })) {
    if (recordOf(company, territory).book) continue
    bookOf(company, territory, customers)
    await setImmediate()
  }
}

function addSales({ sales, returns }: Figures, buyer: Buyer, months: ReadonlySet<Month>) {
  for (const { month, quantity, value, returned } of buyer.sales) {
    if (!months.has(month)) continue
    sales.value += value
    sales.quantity += quantity
    returns.value += value * returned
    returns.quantity += quantity * returned
  }
}

function addAtPrice(amount: Amount, value: number, { price }: PackPage) {
  amount.value += value
  amount.quantity += value / price
}

/** Gives the rupees that a territory forecasts of a pack of the line over the months. */
function forecaster(company: Company, territory: Territory, lob: string, months: readonly Month[]) {
  const submitted: Quantities[] = []
  let seededShare = 0
  for (const month of months) {
    const quantities = recordOf(company, territory).plans.get(`${lob} ${month}`)
    if (quantities) submitted.push(quantities)
    else seededShare += planShare(company, month) * createRandom(territory.id + month).between(0.9, 1.1)
  }
  return ({ material, price, outlook }: PackPage, plan: number) =>
    submitted.reduce((sum, one) => sum + (one.get(material.code) ?? 0) * price, plan * outlook * seededShare)
}

/** All customers of the area's territories, whatever their line. */
function customersByTerritory(company: Company, { territories, customer: only }: Omit<Area, 'lobs'>) {
  const wanted = territories.filter((territory) => !only || only.territory === territory)
  const groups = new Map(wanted.map((territory) => [territory, [] as Customer[]]))
  for (const customer of company.customers.values()) groups.get(customer.territory)?.push(customer)
  return groups
}

interface TerritoryRecord {
  /** Submitted forecasts, by line and month. */
  plans: Map<string, Quantities>
  book?: SalesBook
  /** What the book was made from. */
  basis?: string
}

const records = new WeakMap<Company, Map<Territory, TerritoryRecord>>()

function recordOf(company: Company, territory: Territory): TerritoryRecord {
  if (!records.has(company)) records.set(company, new Map())
  const ofCompany = records.get(company)!
  if (!ofCompany.has(territory)) ofCompany.set(territory, { plans: new Map() })
  return ofCompany.get(territory)!
}

/** Made at first use, and anew when a customer or an annual plan has changed: nobody has to say so. */
function bookOf(company: Company, territory: Territory, customers: readonly Customer[]): SalesBook {
  const record = recordOf(company, territory)
  const basis = customers.map(({ code, annualPlan }) => `${code} ${annualPlan}`).join()
  if (record.book && record.basis === basis) return record.book

  const book = createSalesBook(company, customers)
  // A pack that is forecast though nobody has bought it counts for the first customer of its line.
  for (const code of [...record.plans.values()].flatMap((quantities) => [...quantities.keys()])) {
    const material = company.materials.get(code)
    const customer = customers.find(({ lob }) => lob === material?.lob)
    if (book.has(code) || !material || !customer) continue
    pageOf(book, territory, material).buyers.push({ customer, plan: 0, sales: [] })
  }
  Object.assign(record, { book, basis })
  return book
}
