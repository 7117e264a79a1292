// A product's points in a month are its sales in lakhs times its rate, rounded. All others are sums of those.
import type { MonthHierarchy, ProductRow } from '@/features/incentives/annual/contract'
import { achievedPercent, MONTH_WORDS, totalOf } from '@/features/incentives/annual/earnings'
import {
  calendarMonth,
  createRandom,
  figuresBy,
  type Company,
  type Month,
  type Product,
  type Selection,
} from '../../../company'
import { featureState } from '../../../server/handler'

const LAKH = 100_000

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

/** Only the products that were sold, or of which a point is asked. */
function pointsByProduct(company: Company, selection: Selection, month: Month) {
  const points = new Map<Product, Points>()
  const figures = figuresBy(company, { ...selection, months: [month] }, ({ product }) => product)
  for (const [product, { sales, aopb }] of figures) {
    const pointsFor = (rupees: number) => Math.round((rupees * rateOf(company, product).PointsPerLac) / LAKH)
    const rupees = Math.round(sales.value)
    const target = pointsFor(aopb.value)
    if (rupees || target) points.set(product, { earned: pointsFor(rupees), target, sales: rupees })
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
    for (const [product, { earned, target, sales }] of points) {
      const sum = ofPeriod.get(product) ?? noPoints()
      ofPeriod.set(product, {
        earned: sum.earned + earned,
        target: sum.target + target,
        sales: sum.sales + sales,
      })
    }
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
    (pack) => lobs.includes(pack.lob) && (!packs || packs(pack)),
  )
  return [...new Set(materials.map(({ product }) => product))].sort(byName)
}
