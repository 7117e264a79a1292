// How full a depot gets: its stock and one week's plan, over all lines, in cases.
import { sumOf } from '@/core/lists'
import { monthOf, type Company, type Depot, type Month } from '../../company'
import { featureState } from '../../server/handler'
import { casesOf, planOf } from './plans'
import { weekOf, type Week } from './weeks'

const STATES = [
  { flag: 1, upTo: 80, status: 'Space Available' },
  { flag: 2, upTo: 92, status: 'Filling Up' },
  { flag: 3, upTo: 100, status: 'Almost Full' },
  { flag: 4, upTo: Infinity, status: 'Over Capacity' },
]

/** In turn, how full the depots are at the start, so that every state is met. */
const SEEDED_USE = [1.06, 0.74, 0.86, 0.96]

const presentWeek = ({ today }: Company) => [monthOf(today), weekOf(today)] as const

const casesInUse = (company: Company, depot: Depot, month: Month, week: Week) =>
  sumOf([...depot.stock], ([code, { current }]) => current / company.materials.get(code)!.conversionFactor) +
  sumOf([...planOf(company, depot, month, week).values()], casesOf)

const capacitiesOf = featureState(() => new Map<Depot, number>())

/** Settled at the first question, so ask before changing the depot's plan. */
export function capacityOf(company: Company, depot: Depot) {
  const capacities = capacitiesOf(company)
  if (!capacities.has(depot)) {
    const use = SEEDED_USE[[...company.depots.values()].indexOf(depot) % SEEDED_USE.length]!
    capacities.set(depot, Math.round(casesInUse(company, depot, ...presentWeek(company)) / use / 100) * 100)
  }
  return capacities.get(depot)!
}

/** Of the present week, unless told otherwise. Only a single depot has a state. */
export function utilizationOf(company: Company, depots: readonly Depot[], when = presentWeek(company)) {
  const capacity = sumOf(depots, (depot) => capacityOf(company, depot))
  const used = Math.round(sumOf(depots, (depot) => casesInUse(company, depot, ...when)))
  const percentage = capacity && (100 * used) / capacity
  const { flag, status } =
    depots.length === 1 ? STATES.find(({ upTo }) => percentage <= upTo)! : { flag: -1, status: '' }
  return { capacity, used, percentage: Math.round(percentage), flag, status }
}
