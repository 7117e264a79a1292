// What the calendar, the weekly plan and the tracking have in common.
import type { DispatchRequest, ProductInformation } from '@/features/dispatch/contract'
import { sumOf } from '@/core/lists'
import { WEEKS } from '@/filters/weeks'
import type { Company, Material } from '../../company'
import type { Asker, Received } from '../../server/handler'
import { depotFiguresBy, isSelected, noDepotFigures, prepareDepots, type DepotSelection } from './figures'
import { planOf, type PlanRow } from './plans'
import { depotsIn, lobsIn, monthsIn, packsIn } from './scope'
import { weeksIn } from './weeks'

/**
 * Extends the depot selection with the unit of the answer, so that one object carries both what to
 * count and how to show it.
 */
export interface Selection extends DepotSelection {
  /** The request's units in one case of a material. */
  perCase: (material: Material) => number
}

/** Depots that are named count wherever they lie; the zones only narrow "all depots". */
export async function selectionOf(request: Received<DispatchRequest>, asker: Asker): Promise<Selection> {
  const { LOB, Depot_Code, Zone_Code } = request
  const depots = depotsIn(asker, { LOB, Depot: Depot_Code, Zone: Depot_Code === 'NA' ? Zone_Code : 'NA' })
  // Throws a 400 refusal when a month is not 1 to 12, so a bad period ends the request before the
  // depots are prepared.
  const months = monthsIn(asker, request)
  // Must finish before the selection is handed on, because the functions below read the depots'
  // figures synchronously.
  await prepareDepots(asker.company, depots)
  return {
    depots,
    months,
    lobs: lobsIn(asker, LOB),
    weeks: weeksIn(request.Week),
    packs: packsIn(request.Product_Category, request.Product_Code),
    // Ten cases of a material with a conversion factor of 12 show as 10 in CASES and as 120 in any
    // other unit.
    perCase: (material) => (request.Conversion === 'CASES' ? 1 : material.conversionFactor),
  }
}

/** Kilograms or litres as whole units of the request. */
const inUnit = ({ perCase }: Selection, material: Material, quantity: number) =>
  Math.round((quantity / material.conversionFactor) * perCase(material))

/**
 * The sort is by product name alone and is stable, so packs of one product stay in the order of
 * the company's map.
 */
export const materialsIn = (company: Company, selection: DepotSelection) =>
  [...company.materials.values()]
    .filter((material) => isSelected(selection, material))
    .sort((a, b) => a.product.name.localeCompare(b.product.name))

/** Each material's rows in all selected depots, months and weeks. */
export function planRowsIn(company: Company, selection: DepotSelection) {
  const { depots, months, weeks } = selection
  // One plan for each combination: two depots, three months and two weeks give twelve.
  const plans = depots.flatMap((depot) =>
    months.flatMap((month) => weeks.map((week) => planOf(company, depot, month, week))),
  )
  const rows = new Map<Material, PlanRow[]>()
  for (const [material, row] of plans.flatMap((plan) => [...plan])) {
    if (!isSelected(selection, material)) continue
    // A material without any row gets no entry, so callers must provide their own empty list.
    if (!rows.has(material)) rows.set(material, [])
    rows.get(material)!.push(row)
  }
  return rows
}

/** Gives a material's figures over the selected weeks, in the request's unit. */
export function figuresByMaterial(company: Company, selection: Selection) {
  // Summed once here, so the returned function only looks up and converts, and can be called per
  // material cheaply.
  const sums = depotFiguresBy(company, selection, (material) => material)
  return (material: Material) => {
    const { rfc, sales, supply } = sums.get(material) ?? noDepotFigures()
    // Rounds after summing, not per depot or week. A sum of 250 with a factor of 12 shows as 21
    // cases (20.83).
    const shown = ({ quantity }: { quantity: number }) => inUnit(selection, material, quantity)
    return { RFC: shown(rfc), Sales: shown(sales), Dispatched: shown(supply) }
  }
}

export function informationByMaterial(company: Company, selection: Selection) {
  // Replaces the chosen weeks by all of them, so RFC, Dispatched and the pendency cover whole
  // months even when the request names a single week.
  const figuresOf = figuresByMaterial(company, { ...selection, weeks: WEEKS })
  return (material: Material) => {
    const figures = figuresOf(material)
    // Adds the raw stock over the depots and leaves the rounding to inUnit. A depot without an
    // entry for the material counts as 0.
    const stockOf = (kind: 'current' | 'transit') =>
      sumOf(selection.depots, ({ stock }) => stock.get(material.code)?.[kind] ?? 0)
    return {
      Material_Code: material.code,
      Category: material.product.category.name,
      Conversion_Factor: material.conversionFactor,
      ...figures,
      Balance_Pendency: Math.max(0, figures.RFC - figures.Dispatched),
      Stock: inUnit(selection, material, stockOf('current')),
      Transit_Stock: inUnit(selection, material, stockOf('transit')),
    } satisfies ProductInformation
  }
}
