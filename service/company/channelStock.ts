// What distributors and dealers hold of what they were invoiced, and how much of it they have sold on.
import { customersIn } from './areaFigures'
import type { Amount, Selection } from './figures'
import { ledgerOf } from './ledger'
import { calendarMonth, monthOf } from './months'
import { createRandom } from './random'
import type { Company, Customer, Material, Month, Product } from './types'

/** Over a span of months: it opens with the closing stock of the month before, and closes with that of its last. */
export interface ChannelStock {
  opening: Amount
  sales: Amount
  distributor: Amount
  dealer: Amount
  /** With distributor and dealer together. */
  closing: Amount
  /** Opening stock plus sales, less closing stock. */
  liquidation: Amount
}

/** Kilograms or litres of a product at the end of a month. */
export interface StockCount {
  distributor: number
  dealer: number
}

const nothing = (): Amount => ({ value: 0, quantity: 0 })

export const noChannelStock = (): ChannelStock => ({
  opening: nothing(),
  sales: nothing(),
  distributor: nothing(),
  dealer: nothing(),
  closing: nothing(),
  liquidation: nothing(),
})

/** Of opening stock plus sales; nothing where there was neither. */
export function liquidationPercentage(stock: ChannelStock, measure: keyof Amount = 'quantity') {
  const available = stock.opening[measure] + stock.sales[measure]
  return available ? (100 * stock.liquidation[measure]) / available : undefined
}

export const channelStockOf = (company: Company, selection: Selection) =>
  channelStockBy(company, selection, () => 'all').get('all') ?? noChannelStock()

/** Like `figuresBy`, for months that follow each other. A key with neither stock nor sales in them is absent. */
export function channelStockBy<Key>(
  company: Company,
  selection: Selection,
  keyOf: (material: Material, customer: Customer) => Key,
): Map<Key, ChannelStock> {
  const { months, packs: isWanted = () => true } = selection
  const sums = new Map<Key, ChannelStock>()
  if (!months.length) return sums
  const span = {
    first: indexOf(months[0]!),
    last: indexOf(months.at(-1)!),
    now: indexOf(monthOf(company.today)),
  }

  for (const customer of customersIn(company, selection)) {
    for (const holding of holdingsOf(company, customer).values()) {
      if (!holding.packs.some(({ material }) => isWanted(material))) continue
      const { flows, dealerShare } = follow(holding, span, counts.get(customer)?.get(holding.product))
      for (const flow of flows) {
        if (!isWanted(flow.pack.material) || !(flow.opening + flow.sold + flow.held)) continue
        const key = keyOf(flow.pack.material, customer)
        if (!sums.has(key)) sums.set(key, noChannelStock())
        addFlow(sums.get(key)!, flow, dealerShare)
      }
    }
  }
  return sums
}

/** The products that the customer has ever been invoiced: only these can lie with him. */
export const stockedProductsOf = (company: Company, customer: Customer) => [
  ...holdingsOf(company, customer).keys(),
]

/** What a count is valued at in a month in which the customer had none of a stocked product, and got none. */
export function formerPriceOf(company: Company, customer: Customer, product: Product) {
  const { packs } = holdingsOf(company, customer).get(product)!
  return packs.reduce((sum, { price }) => sum + price, 0) / packs.length
}

/** Puts a count in the place of the seeded closing stock. The next month opens with it. */
export function setClosingStock(customer: Customer, product: Product, month: Month, count: StockCount) {
  const ofCustomer = counts.get(customer) ?? new Map<Product, Counts>()
  const ofProduct = ofCustomer.get(product) ?? new Map<number, StockCount>()
  counts.set(customer, ofCustomer.set(product, ofProduct.set(indexOf(month), count)))
}

/** By `indexOf` the month. */
type Counts = Map<number, StockCount>

const counts = new WeakMap<Customer, Map<Product, Counts>>()

const indexOf = (month: Month) => parseInt(month) * 12 + calendarMonth(month)

interface Pack {
  material: Material
  price: number
  sales: { month: number; quantity: number }[]
}

interface Holding {
  product: Product
  packs: Pack[]
  firstMonth: number
  /** The part of a month's goods that is usually left at its end. */
  leftOver: number
  dealerShare: number
}

interface Flow {
  pack: Pack
  opening: number
  sold: number
  held: number
}

/** Month by month from the first invoice. The packs share the product's stock by what each has brought into it. */
function follow(holding: Holding, span: { first: number; last: number; now: number }, counted?: Counts) {
  const flows = holding.packs.map((pack): Flow => ({ pack, opening: 0, sold: 0, held: 0 }))
  let { dealerShare } = holding
  const start = Math.min(holding.firstMonth, ...(counted?.keys() ?? []))

  for (let month = start; month <= span.last; month++) {
    let available = 0
    for (const flow of flows) {
      if (month === span.first) flow.opening = flow.held
      for (const sale of flow.pack.sales) {
        if (sale.month !== month) continue
        flow.held += sale.quantity
        if (month >= span.first) flow.sold += sale.quantity
      }
      available += flow.held
    }
    const count = counted?.get(month)
    if (!count && (!available || month > span.now)) continue
    const closing = count ? count.distributor + count.dealer : seededClosing(holding, month, available)
    dealerShare = closing && (count?.dealer ?? Math.floor(closing * holding.dealerShare)) / closing
    for (const flow of flows) flow.held = closing * (available ? flow.held / available : 1 / flows.length)
  }
  return { flows, dealerShare }
}

const seededClosing = ({ leftOver, dealerShare }: Holding, month: number, available: number) =>
  Math.floor(available * leftOver * (1 + 0.12 * Math.sin(month * 100 * dealerShare)))

function addFlow(stock: ChannelStock, { pack, opening, sold, held }: Flow, dealerShare: number) {
  function add(amount: Amount, quantity: number) {
    amount.quantity += quantity
    amount.value += quantity * pack.price
  }
  add(stock.opening, opening)
  add(stock.sales, sold)
  add(stock.distributor, held * (1 - dealerShare))
  add(stock.dealer, held * dealerShare)
  add(stock.closing, held)
  add(stock.liquidation, opening + sold - held)
}

const made = new WeakMap<Customer, { invoiceCount: number; holdings: Map<Product, Holding> }>()

function holdingsOf(company: Company, customer: Customer) {
  const { invoices } = ledgerOf(company, customer)
  const known = made.get(customer)
  if (known?.invoiceCount === invoices.length) return known.holdings

  const holdings = new Map<Product, Holding>()
  for (const { date, lines } of invoices) {
    const month = indexOf(monthOf(date))
    for (const { material, price, quantity } of lines) {
      const { product } = material
      if (!holdings.has(product)) holdings.set(product, newHolding(customer, product, month))
      const { packs } = holdings.get(product)!
      const pack = packs.find((one) => one.material === material && one.price === price)
      if (pack) pack.sales.push({ month, quantity })
      else packs.push({ material, price, sales: [{ month, quantity }] })
    }
  }
  made.set(customer, { invoiceCount: invoices.length, holdings })
  return holdings
}

/** Some products move slowly all over the country, and more so in some territories. */
function newHolding({ territory }: Customer, product: Product, firstMonth: number): Holding {
  const random = createRandom(`stock ${territory.id} ${product.code}`)
  const sluggishness = 0.02 + 0.7 * createRandom(`stock ${product.code}`).next() ** 1.3
  const leftOver = sluggishness * random.between(0.7, 1.2)
  return { product, packs: [], firstMonth, leftOver, dealerShare: random.between(0.25, 0.55) }
}
