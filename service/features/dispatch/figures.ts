// A depot's RFC, sales and supply. The plan, the tracking and the heat map all sum them here.
import {
  figuresBy,
  ledgerOf,
  monthOf,
  prepareFigures,
  priceAt,
  type Amount,
  type Company,
  type Depot,
  type Material,
  type Month,
} from '../../company'
import { areaOf } from './plans'
import { tripsOf, type Trip } from './trucks'
import { shareOf, weekOf, type Week } from './weeks'

export interface DepotSelection {
  depots: readonly Depot[]
  lobs: readonly string[]
  months: readonly Month[]
  weeks: readonly Week[]
  packs?: (material: Material) => boolean
}

/** Unrounded. */
export interface DepotFigures {
  /** The forecast of the territories that the depot supplies; for a week, its days' share. */
  rfc: Amount
  /** Those territories' invoices. */
  sales: Amount
  /** What the trucks carried, delivered or not, at the depot's prices. */
  supply: Amount
}

export const noDepotFigures = (): DepotFigures => ({
  rfc: { value: 0, quantity: 0 },
  sales: { value: 0, quantity: 0 },
  supply: { value: 0, quantity: 0 },
})

export const isSelected = ({ lobs, packs }: Pick<DepotSelection, 'lobs' | 'packs'>, material: Material) =>
  lobs.includes(material.lob) && (packs?.(material) ?? true)

/** The trips that started in the selected weeks, each with only the selected part of its load. */
export const tripsIn = (company: Company, selection: DepotSelection): Trip[] =>
  selection.depots
    .flatMap((depot) => tripsOf(company, depot))
    .filter(({ month, week }) => selection.months.includes(month) && selection.weeks.includes(week))
    .map((trip) => ({
      ...trip,
      load: new Map([...trip.load].filter(([pack]) => isSelected(selection, pack))),
    }))
    .filter(({ load }) => load.size)

/** Seeds what the depots' sums stand on, letting other requests in between. */
export async function prepareDepots(company: Company, depots: readonly Depot[]) {
  for (const depot of depots) {
    await prepareFigures(company, areaOf(company, depot).territories)
    tripsOf(company, depot)
  }
}

/** Many sums in one walk. A key for which nothing is forecast, sold or carried is absent. */
export function depotFiguresBy<Key>(
  company: Company,
  selection: DepotSelection,
  keyOf: (material: Material, depot: Depot, month: Month, week: Week) => Key,
): Map<Key, DepotFigures> {
  const sums = new Map<Key, DepotFigures>()
  function add(key: Key, figure: keyof DepotFigures, quantity: number, value: number) {
    let figures = sums.get(key)
    if (!figures) sums.set(key, (figures = noDepotFigures()))
    figures[figure].quantity += quantity
    figures[figure].value += value
  }

  for (const depot of selection.depots) {
    for (const { material, month, week, quantity, value } of forecastsOf(company, depot, selection))
      add(keyOf(material, depot, month, week), 'rfc', quantity, value)
    for (const { material, month, week, quantity, value } of salesOf(company, depot, selection))
      add(keyOf(material, depot, month, week), 'sales', quantity, value)
  }
  for (const { depot, month, week, load } of tripsIn(company, selection)) {
    for (const [material, cases] of load) {
      const quantity = cases * material.conversionFactor
      add(keyOf(material, depot, month, week), 'supply', quantity, quantity * priceAt(depot, material))
    }
  }
  return sums
}

function selectedArea(company: Company, depot: Depot, selection: DepotSelection) {
  const { territories, lobs } = areaOf(company, depot)
  return { territories, lobs: lobs.filter((lob) => selection.lobs.includes(lob)), packs: selection.packs }
}

function* forecastsOf(company: Company, depot: Depot, selection: DepotSelection) {
  const area = selectedArea(company, depot, selection)
  for (const month of selection.months) {
    const figures = figuresBy(company, { ...area, months: [month] }, (pack) => pack)
    for (const week of selection.weeks) {
      const share = shareOf(month, week)
      for (const [material, { forecast }] of figures)
        yield { material, month, week, quantity: forecast.quantity * share, value: forecast.value * share }
    }
  }
}

function* salesOf(company: Company, depot: Depot, selection: DepotSelection) {
  const area = selectedArea(company, depot, selection)
  for (const customer of company.customers.values()) {
    if (!area.territories.includes(customer.territory)) continue
    for (const { date, lines } of ledgerOf(company, customer).invoices) {
      const month = monthOf(date)
      if (!selection.months.includes(month)) continue
      const week = weekOf(date)
      if (!selection.weeks.includes(week)) continue
      for (const { material, quantity, amount } of lines)
        if (isSelected(area, material)) yield { material, month, week, quantity, value: amount }
    }
  }
}
