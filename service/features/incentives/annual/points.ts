// A product's points in a month and territory are its sales in lakhs times its rate, rounded. All others are sums of
// those, so that a manager's are his people's. Only the domestic lines earn any.
import { LAKH } from '@/core/money'
import { DOMESTIC_LOBS } from '@/core/roles'
import type { MonthHierarchy, ProductRow } from '@/features/incentives/annual/contract'
import { achievedPercent, MONTH_WORDS, totalOf } from '@/features/incentives/annual/earnings'
import {
  calendarMonth,
  createRandom,
  figuresBy,
  type Company,
  type Customer,
  type Material,
  type Month,
  type Product,
  type Selection,
  type Territory,
} from '../../../company'
import { featureState } from '../../../server/handler'

/** The better a product's margin, the more points a lakh of it earns. */
const MARGIN_BANDS = [
  { GPL: 'A', rates: [60, 75, 90] },
  { GPL: 'B', rates: [35, 40, 50] },
  { GPL: 'C', rates: [15, 20, 25] },
]

const ratesOf = featureState((company) => {
  const random = createRandom('points per lakh')
  return new Map(
    company.products.map((product) => {
      const { GPL, rates } = random.pick(MARGIN_BANDS)
      return [product, { Product: product.name, PointsPerLac: random.pick(rates), GPL }]
    }),
  )
})

export const rateOf = (company: Company, product: Product) => ratesOf(company).get(product)!

export const monthWord = (month: Month) => MONTH_WORDS[(calendarMonth(month) + 8) % 12]!

interface Points {
  earned: number
  target: number
  /** Rupees. */
  sales: number
}

const noPoints = (): Points => ({ earned: 0, target: 0, sales: 0 })

function addTo(sums: Map<Product, Points>, product: Product, { earned, target, sales }: Points) {
  const sum = sums.get(product) ?? noPoints()
  sums.set(product, { earned: sum.earned + earned, target: sum.target + target, sales: sum.sales + sales })
}

const earningLines = (lobs: readonly string[]) => lobs.filter((lob) => DOMESTIC_LOBS.includes(lob))

const productRow = (company: Company, product: Product, { earned, target, sales }: Points): ProductRow => ({
  Name: product.name,
  EarnedPoint: earned,
  TargetPoint: target,
  AchievedPercentage: achievedPercent(earned, target),
  NetSaleValue: sales,
  PointsPerLac: rateOf(company, product).PointsPerLac,
  ProductCategory: product.category.code,
})

const byName = (a: Product, b: Product) => (a.name < b.name ? -1 : 1)

/** Gives one and the same key for all sales of a product in a territory. */
function byTerritoryAndProduct() {
  const keys = new Map<Territory, Map<Product, { product: Product }>>()
  return ({ product }: Material, { territory }: Customer) => {
    const ofTerritory = keys.get(territory) ?? keys.set(territory, new Map()).get(territory)!
    return ofTerritory.get(product) ?? ofTerritory.set(product, { product }).get(product)!
  }
}

/** Only the products that were sold, or of which a point is asked. */
function pointsByProduct(company: Company, selection: Selection, month: Month) {
  const points = new Map<Product, Points>()
  const inMonth = { ...selection, lobs: earningLines(selection.lobs), months: [month] }
  for (const [{ product }, { sales, aopb }] of figuresBy(company, inMonth, byTerritoryAndProduct())) {
    const pointsFor = (rupees: number) => Math.round((rupees * rateOf(company, product).PointsPerLac) / LAKH)
    const rupees = Math.round(sales.value)
    const target = pointsFor(aopb.value)
    if (rupees || target) addTo(points, product, { earned: pointsFor(rupees), target, sales: rupees })
  }
  return points
}

function hierarchyOf(
  company: Company,
  months: readonly Month[],
  pointsIn: (month: Month) => ReadonlyMap<Product, Points>,
): MonthHierarchy {
  const rowsOf = (points: ReadonlyMap<Product, Points>) =>
    [...points.keys()].sort(byName).map((product) => productRow(company, product, points.get(product)!))
  const ofPeriod = new Map<Product, Points>()

  const Month = months.map((month) => {
    const points = pointsIn(month)
    for (const [product, ofMonth] of points) addTo(ofPeriod, product, ofMonth)
    const Product = rowsOf(points)
    return { ...totalOf(Product), Name: monthWord(month), Product }
  })
  return { Month, MonthTotal: rowsOf(ofPeriod) }
}

export const earningsOf = (company: Company, selection: Selection) =>
  hierarchyOf(company, selection.months, (month) => pointsByProduct(company, selection, month))

export const nothingEarned = (company: Company, months: readonly Month[], products: readonly Product[]) =>
  hierarchyOf(company, months, () => new Map(products.map((product) => [product, noPoints()])))

/** Those of the selection's lines, by name. */
export function productsIn(company: Company, { lobs, packs }: Pick<Selection, 'lobs' | 'packs'>) {
  const materials = [...company.materials.values()].filter(
    (pack) => earningLines(lobs).includes(pack.lob) && (!packs || packs(pack)),
  )
  return [...new Set(materials.map(({ product }) => product))].sort(byName)
}
