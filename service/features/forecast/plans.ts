// What each territory has planned, and the company's figures that a plan is held against.
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import {
  addMonths,
  depotFor,
  figuresBy,
  priceAt,
  setForecast,
  type Amount,
  type Figures,
  type Material,
  type Month,
  type Territory,
} from '../../company'
import { featureState, type Asker } from '../../server/handler'
import { businessOf, placeOf, type Place } from '../../server/places'
import { forecastLaddersOf } from './ladder'

/** Kilograms or litres: the two halves of the forecast month, and the month after it. */
export interface SkuForecast {
  first: number
  second: number
  next: number
}

export interface ProductForecast {
  whole: number
  next: number
}

/** By code. */
export interface Plan {
  products: Map<string, ProductForecast>
  skus: Map<string, SkuForecast>
}

export interface MonthFigures {
  aopb: Amount
  lastYear: Amount
}

/** One SKU in one territory. */
export interface PlanLine {
  territory: Territory
  material: Material
  /** Rupees for a kilogram or litre. */
  price: number
  /** Absent while the SKU isn't planned. */
  forecast?: SkuForecast
  N: MonthFigures
  NN: MonthFigures
}

export const lobsOf = ({ user }: Asker) => (businessOf(user) === 'ibex' ? IB_LOBS : DOMESTIC_LOBS)

const storedOf = featureState(() => new Map<string, Plan>())
const keyOf = ({ user }: Asker, territory: string, month: Month) =>
  `${businessOf(user)} ${territory} ${month}`

const NOTHING: Amount = { value: 0, quantity: 0 }

export const blankLine = (territory: Territory, material: Material): PlanLine => ({
  territory,
  material,
  price: priceAt(depotFor(territory, material.lob), material),
  N: { aopb: NOTHING, lastYear: NOTHING },
  NN: { aopb: NOTHING, lastYear: NOTHING },
})

/** A territory whose staff have begun, but whose plan nobody has entered here, has planned the sample forecast. */
function sampleForecast(thisMonth?: Figures, nextMonth?: Figures): SkuForecast | undefined {
  const whole = Math.round(thisMonth?.forecast.quantity ?? 0)
  const next = Math.round(nextMonth?.forecast.quantity ?? 0)
  const first = Math.round(whole * 0.55)
  return whole || next ? { first, second: whole - first, next } : undefined
}

/** For every territory of the location, the SKUs that it has planned or has figures for. */
export function planLinesOf(asker: Asker, { territories }: Place, month: Month): PlanLine[] {
  const { company } = asker
  const lines = new Map(territories.map((territory) => [territory, new Map<Material, PlanLine>()]))

  function lineOf(material: Material, { territory }: { territory: Territory }) {
    const own = lines.get(territory)!
    return own.get(material) ?? own.set(material, blankLine(territory, material)).get(material)!
  }
  const [thisMonth, nextMonth, lastYear, nextLastYear] = [0, 1, -12, -11].map((offset) =>
    figuresBy(company, { territories, lobs: lobsOf(asker), months: [addMonths(month, offset)] }, lineOf),
  )
  const ladder = forecastLaddersOf(asker).of(month)

  return territories.flatMap((territory) => {
    const stored = storedOf(company).get(keyOf(asker, territory.id, month))
    const isSample = !stored && ladder.stageOf(placeOf(company, territory.id)) !== 'new'
    for (const code of stored?.skus.keys() ?? []) lineOf(company.materials.get(code)!, { territory })

    return [...lines.get(territory)!.values()].map((line) => {
      const [n, nn] = [thisMonth!.get(line), nextMonth!.get(line)]
      line.N = { aopb: n?.aopb ?? NOTHING, lastYear: lastYear!.get(line)?.sales ?? NOTHING }
      line.NN = { aopb: nn?.aopb ?? NOTHING, lastYear: nextLastYear!.get(line)?.sales ?? NOTHING }
      line.forecast = isSample ? sampleForecast(n, nn) : stored?.skus.get(line.material.code)
      return line
    })
  })
}

/** A copy, to be changed and then stored. Whoever has the territory's `lines` already passes them. */
export function planOf(asker: Asker, territory: Place, month: Month, lines?: PlanLine[]): Plan {
  const stored = storedOf(asker.company).get(keyOf(asker, territory.code, month))
  if (stored) return structuredClone(stored)

  const plan: Plan = { products: new Map(), skus: new Map() }
  for (const { material, forecast } of lines ?? planLinesOf(asker, territory, month)) {
    if (!forecast) continue
    const { whole = 0, next = 0 } = plan.products.get(material.product.code) ?? {}
    plan.skus.set(material.code, forecast)
    plan.products.set(material.product.code, {
      whole: whole + forecast.first + forecast.second,
      next: next + forecast.next,
    })
  }
  return plan
}

export function storePlan(asker: Asker, territory: Place, month: Month, plan: Plan) {
  storedOf(asker.company).set(keyOf(asker, territory.code, month), plan)
}

/** From now on every report counts the plan as the territory's forecast of the month. */
export function publishPlan(asker: Asker, place: Place, month: Month, { skus }: Plan) {
  // A sample plan of the month before reads its second month from the forecast that is replaced here.
  const before = addMonths(month, -1)
  storePlan(asker, place, before, planOf(asker, place, before))

  const quantities = new Map([...skus].map(([code, { first, second }]) => [code, first + second]))
  setForecast(asker.company, { territory: place.territories[0]!, lobs: lobsOf(asker), month }, quantities)
}
