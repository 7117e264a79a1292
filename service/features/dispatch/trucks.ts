// The trucks that have left for each depot since April.
import { WEEKS } from '@/filters/weeks'
import {
  addDays,
  createRandom,
  earlierOf,
  financialYearStart,
  laterOf,
  monthOf,
  monthsToDate,
  runsShort,
  type Company,
  type Day,
  type Depot,
  type Material,
  type Month,
  type Random,
} from '../../company'
import { featureState } from '../../server/handler'
import { casesOf, planOf } from './plans'
import { firstDayOf, weekOf, type Week } from './weeks'

/** Cases by material. */
export type Load = ReadonlyMap<Material, number>

export interface Trip {
  readonly title: string
  readonly document: string
  readonly depot: Depot
  /** A trip counts for the month and week in which it started. */
  readonly month: Month
  readonly week: Week
  readonly start: Day
  readonly eta: Day
  /** Absent while it is on the road. */
  readonly delivered?: Day
  readonly load: Load
}

export const isLate = ({ today }: Company, { delivered, eta }: Trip) => (delivered ?? today) > eta

const leadTimeOf = (depot: Depot) => createRandom(`lead time ${depot.id}`).int(3, 5)

function createTrip(random: Random, depot: Depot, start: Day, load: Load): Trip {
  return {
    title: `GJ16 ${random.letters(2)} ${random.int(1000, 9999)}`,
    document: `49${random.digits(8)}`,
    depot,
    month: monthOf(start),
    week: weekOf(start),
    start,
    eta: addDays(start, leadTimeOf(depot)),
    load,
  }
}

/** Dealt out in turn, so that every truck carries something of every line. */
function dealOut(cargo: [Material, number][], trucks: number): Load[] {
  const loads = Array.from({ length: trucks }, (_, n) => cargo.filter((_, place) => place % trucks === n))
  return loads.filter((load) => load.length).map((load) => new Map(load))
}

/** They carry exactly the depot's transit stock. The first is overdue. */
function tripsOnTheRoad(company: Company, depot: Depot, random: Random) {
  const cargo = [...company.materials.values()].flatMap((material): [Material, number][] => {
    const transit = depot.stock.get(material.code)?.transit
    return transit ? [[material, transit / material.conversionFactor]] : []
  })
  const ages = [leadTimeOf(depot) + 2, 2, 1, 0]
  return dealOut(cargo, ages.length).map((load, n) => {
    const start = laterOf(addDays(company.today, -ages[n]!), financialYearStart(company.today))
    return createTrip(random, depot, start, load)
  })
}

/** A product runs short at a depot because it gets little of its plan month after month. Most get all. */
const fillRateOf = (depot: Depot, material: Material) =>
  createRandom(`fill ${depot.id} ${material.product.code}`).pick(
    runsShort(depot.id, material) ? [0.4, 0.55] : [0.8, 0.88, 0.92, 1, 1, 1, 1.05, 1.1],
  )

function deliveredTrips(company: Company, depot: Depot, month: Month, week: Week, random: Random) {
  const { today } = company
  const firstDay = firstDayOf(month, week)
  if (firstDay > today) return []

  const cargo = [...planOf(company, depot, month, week)]
    .filter(() => random.chance(0.95))
    .map(([material, row]): [Material, number] => [
      material,
      Math.round(casesOf(row) * fillRateOf(depot, material)),
    ])
    .filter(([, cases]) => cases)
  return dealOut(cargo, 3).flatMap((load, n): Trip[] => {
    const trip = createTrip(random, depot, addDays(firstDay, 2 * n), load)
    const delivered = addDays(trip.eta, random.pick([-1, 0, 0, 0, 1, 2]))
    // The week's first truck is always in, so that even the first days of April have a delivery.
    return delivered > today && n ? [] : [{ ...trip, delivered: earlierOf(delivered, today) }]
  })
}

function seedTrips(company: Company, depot: Depot) {
  const random = createRandom(`trucks ${depot.id}`)
  const delivered = monthsToDate(company).flatMap((month) =>
    WEEKS.flatMap((week) => deliveredTrips(company, depot, month, week, random)),
  )
  return [...delivered, ...tripsOnTheRoad(company, depot, random)].sort((a, b) =>
    a.start.localeCompare(b.start),
  )
}

const tripsByDepot = featureState(() => new Map<Depot, readonly Trip[]>())

/** From the oldest to the newest. */
export function tripsOf(company: Company, depot: Depot) {
  const trips = tripsByDepot(company)
  if (!trips.has(depot)) trips.set(depot, seedTrips(company, depot))
  return trips.get(depot)!
}
