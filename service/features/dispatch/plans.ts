// What is planned for each depot, by month, week and material, in cases.
import { WEEKS } from '@/filters/weeks'
import {
  createRandom,
  depotFor,
  figuresBy,
  type Company,
  type Depot,
  type Material,
  type Month,
} from '../../company'
import { featureState } from '../../server/handler'
import type { Week } from './weeks'

export interface PlanRow {
  /** The head office's proposal. */
  readonly planned: number
  /** Stands in the place of `planned`, also where it is 0. */
  readonly ask?: number
  readonly priority: number
}

export type WeekPlan = Map<Material, PlanRow>

export const askedOf = ({ ask, planned }: PlanRow) => ask ?? planned

export const casesOf = (row: PlanRow) => askedOf(row) + row.priority

/** The territories that a depot supplies, and the lines that it supplies them with. */
export function areaOf(company: Company, depot: Depot) {
  const territories = [...company.territories.values()].filter(
    (territory) => territory.depot === depot || territory.vessaDepot === depot,
  )
  const lobs = company.lobs.map(({ id }) => id).filter((lob) => depotFor(territories[0]!, lob) === depot)
  return { territories, lobs }
}

/** Each pack's forecast is proposed for two of the month's weeks. Here and there the zone has asked for more. */
function seedMonth(company: Company, depot: Depot, month: Month) {
  const random = createRandom(`dispatch plan ${depot.id} ${month}`)
  const weeks = new Map(WEEKS.map((week): [Week, WeekPlan] => [week, new Map()]))
  const forecasts = figuresBy(company, { ...areaOf(company, depot), months: [month] }, (pack) => pack)
  for (const [material, { forecast }] of forecasts) {
    const planned = Math.ceil(forecast.quantity / material.conversionFactor / 2)
    if (!planned) continue
    for (const week of random.sample(WEEKS, 2)) {
      const ask = random.chance(0.15) ? planned + random.int(1, 6) : undefined
      weeks.get(week)!.set(material, { planned, ask, priority: random.chance(0.1) ? random.int(1, 5) : 0 })
    }
  }
  return weeks
}

const plansOf = featureState(() => new Map<string, Map<Week, WeekPlan>>())

/** Always the same object: a change to it is stored. */
export function planOf(company: Company, depot: Depot, month: Month, week: Week): WeekPlan {
  const plans = plansOf(company)
  const key = `${depot.id} ${month}`
  if (!plans.has(key)) plans.set(key, seedMonth(company, depot, month))
  return plans.get(key)!.get(week)!
}
