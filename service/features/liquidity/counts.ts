// What has been counted in a territory's month, and where each month stands.
import { setImmediate } from 'node:timers/promises'
import { sortBy } from '@/core/lists'
import { getFixed } from '@/core/money'
import { DOMESTIC_LOBS } from '@/core/roles'
import type { TrackingType } from '@/features/liquidity/tracking/contract'
import {
  addMonths,
  channelStockBy,
  customersIn,
  formerPriceOf,
  monthOf,
  noChannelStock,
  setClosingStock,
  stockedProductsOf,
  type ChannelStock,
  type Company,
  type Customer,
  type Month,
  type Product,
  type StockCount,
} from '../../company'
import { featureState, forbid, refuse, type Context } from '../../server/handler'
import { defineLadder, type Ladder, type Stage } from '../../server/ladder'
import { COUNTRY, businessOf, demoPlaceOf, placeOf, type Place } from '../../server/places'

/** The latest first. */
export const trackingMonthsOf = ({ today }: Company) =>
  [0, -1, -2].map((back) => addMonths(monthOf(today), back))

/** Approved, but never taken over by the accounts: the sample of the Error list. */
export const failedMonthOf = (company: Company) => trackingMonthsOf(company).at(-1)!

const regionsIn = (place: Place): Place[] =>
  place.level === 'Region' ? [place] : place.children.flatMap(regionsIn)

const trackingLaddersOf = defineLadder(
  { deciders: { Region: 'RSM' }, needsReason: false, mayTakeBack: true },
  (ladders, company) => {
    const [country, demo] = [placeOf(company, COUNTRY), demoPlaceOf(company)]
    const [current, ...past] = trackingMonthsOf(company).map((month) => ladders.of(month)) as [Ladder, Ladder]
    for (const ladder of past) ladder.playSubmit(country)
    regionsIn(country).forEach((region, position) => {
      const isDemo = region === demo.parent
      if (!isDemo && position % 3 === 2) return current.playSubmit(region)
      for (const territory of region.children) if (territory !== demo) current.playSubmit(territory)
      if (!isDemo && position % 3 === 1) current.set(region.children[0]!, 'saved')
    })
  },
)

export function trackingLadderOf(context: Context, { Month, Year }: { Month: string; Year: string }) {
  if (businessOf(context.user) === 'ibex') forbid('Stock is tracked for the domestic lines only.')
  const month = `${Year}-${String(Month).padStart(2, '0')}`
  if (!trackingMonthsOf(context.company).includes(month)) refuse('This month is not open for tracking.')
  return trackingLaddersOf(context).of(month)
}

const TERRITORY_STATUS: Record<Stage, string> = {
  new: '',
  saved: '0',
  rejected: '0',
  submitted: '1',
  approved: '1',
  completed: '2',
}

/** The `Overall_Status` of any location. */
export function statusOf(ladder: Ladder, place: Place): string {
  if (place.level === 'Territory') return TERRITORY_STATUS[ladder.stageOf(place)]
  if (regionsIn(place).every((region) => ladder.stageOf(region) === 'completed')) return '2'
  return place.level === 'Region' && place.children.some(ladder.isOpen) ? '0' : '1'
}

export interface Line {
  customer: Customer
  product: Product
  opening: number
  salesValue: number
  price: number
  /** Absent when nothing was entered. */
  count?: StockCount
}

interface Counted {
  type?: TrackingType
  /** By `keyOf` the line. */
  counts: Map<string, StockCount>
  /** The codes of the customers or products that need nothing more. */
  entered: Record<TrackingType, Set<string>>
}

const keyOf = ({ customer, product }: Pick<Line, 'customer' | 'product'>) =>
  `${customer.code} ${product.code}`

export const codeOf = (line: Line, type: TrackingType) =>
  (type === 'Customer' ? line.customer : line.product).code

const countedOf = featureState(() => new Map<string, Counted>())

export const requestCodeOf = (place: Place, month: Month) => `LQ${month.replace('-', '')}-${place.code}`

/** What the goods that came to the customer were invoiced at, which is what the reports value his stock by. */
function priceOf(company: Company, customer: Customer, product: Product, { opening, sales }: ChannelStock) {
  const quantity = opening.quantity + sales.quantity
  return getFixed(
    quantity ? (opening.value + sales.value) / quantity : formerPriceOf(company, customer, product),
  )
}

/** One territory in one month. A sample month that nobody has touched holds the company's seeded closing stock. */
export class TerritoryCount {
  private readonly area

  constructor(
    private readonly company: Company,
    readonly ladder: Ladder,
    readonly territory: Place,
  ) {
    this.area = { territories: territory.territories, lobs: DOMESTIC_LOBS }
  }

  get requestCode() {
    return requestCodeOf(this.territory, this.ladder.month)
  }

  private get stored() {
    return countedOf(this.company).get(this.requestCode)
  }

  private get isSample() {
    return !this.stored && this.ladder.stageOf(this.territory) !== 'new'
  }

  /** None until somebody has worked on the month's list. */
  get type(): TrackingType | undefined {
    return this.isSample ? 'Customer' : this.stored?.type
  }

  customers = () => sortBy(customersIn(this.company, this.area), 'name')

  products = () => productsIn(this.lines())

  rows = (type: TrackingType) => (type === 'Customer' ? this.customers() : this.products())

  isEntered = (type: TrackingType, code: string) => this.isSample || !!this.stored?.entered[type].has(code)

  /** Customers and products, each by name. */
  lines(): Line[] {
    const { company, isSample, stored } = this
    const selection = { ...this.area, months: [this.ladder.month] }
    const stocks = channelStockBy(company, selection, ({ product }, customer) => keyOf({ customer, product }))
    return this.customers().flatMap((customer) =>
      sortBy([...stockedProductsOf(company, customer)], 'name').map((product) => {
        const key = keyOf({ customer, product })
        const stock = stocks.get(key) ?? noChannelStock()
        const { opening, sales, distributor, dealer } = stock
        return {
          customer,
          product,
          opening: getFixed(opening.quantity, 4),
          salesValue: getFixed(sales.value),
          price: priceOf(company, customer, product, stock),
          count: isSample
            ? { distributor: getFixed(distributor.quantity), dealer: getFixed(dealer.quantity) }
            : stored?.counts.get(key),
        }
      }),
    )
  }

  /** Replaces all stocks of one customer or product. `counts` go by the code of the line's other half. */
  replace(type: TrackingType, code: string, counts: Map<string, StockCount>) {
    if (!this.rows(type).some((row) => row.code === code))
      refuse(`That ${type.toLowerCase()} is not part of this month.`)
    const other = type === 'Customer' ? 'Product' : 'Customer'
    const lines = this.lines().filter((line) => codeOf(line, type) === code)
    if ([...counts.keys()].some((sent) => !lines.some((line) => codeOf(line, other) === sent)))
      refuse('Stock was sent for a product that the customer has never been invoiced.')

    const counted = this.stored ?? this.begin()
    for (const line of lines) {
      const count = counts.get(codeOf(line, other))
      if (count) counted.counts.set(keyOf(line), count)
      else counted.counts.delete(keyOf(line))
    }
    counted.entered[type].add(code)
  }

  /** The first type that is settled stays. */
  settleType(type: TrackingType) {
    const counted = this.stored ?? this.begin()
    counted.type ??= type
  }

  /** The count becomes the company's closing stock. */
  close() {
    for (const { customer, product, count = { distributor: 0, dealer: 0 } } of this.lines())
      setClosingStock(customer, product, this.ladder.month, count)
  }

  private begin() {
    const enteredBy = (type: TrackingType) =>
      new Set(this.isSample ? this.rows(type).map(({ code }) => code) : [])
    const counted: Counted = {
      type: this.type,
      counts: new Map(this.lines().flatMap((line) => (line.count ? [[keyOf(line), line.count]] : []))),
      entered: { Customer: enteredBy('Customer'), Product: enteredBy('Product') },
    }
    countedOf(this.company).set(this.requestCode, counted)
    return counted
  }
}

export const productsIn = (lines: Line[]) => sortBy([...new Set(lines.map(({ product }) => product))], 'name')

/** Territory by territory, so that the country's sum holds up no other request. */
export async function linesUnder(company: Company, ladder: Ladder, place: Place) {
  const lines: Line[] = []
  for (const { id } of place.territories) {
    lines.push(...new TerritoryCount(company, ladder, placeOf(company, id)).lines())
    await setImmediate()
  }
  return lines
}
