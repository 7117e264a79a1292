// A territory's plan for a month, with what its replies tell beside it.
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type {
  PlanHeader,
  PlanKey,
  PlannedSkus,
  References,
  ReferenceValues,
} from '@/features/forecast/contract'
import type { MadeFrom } from '@/planning/savings'
import {
  addMonths,
  figuresBy,
  monthOf,
  monthsToDate,
  type Figures,
  type Month,
  type Product,
} from '../../company'
import { refuse, type Asker } from '../../server/handler'
import { visiblePlace, type Place } from '../../server/places'
import { planSavings } from '../../server/savings'
import { adhocFieldsOf, adhocQuantitiesOf } from './adhocRecords'
import { forecastLadderOf, isReopenedFor, monthFields, monthName, monthNamed, planStatusOf } from './ladder'
import { blankLine, lobsOf, planLinesOf, planOf, type PlanLine, type ProductForecast } from './plans'

export interface PlanSku extends PlanLine {
  /** The territory has planned it, or has figures for it. */
  isOverall: boolean
  /**
   * Shared by all SKUs of the product, and absent while the product isn't planned.
   */
  ofProduct?: ProductForecast
  adhoc?: number
  /** In the current month, and in the year up to it. */
  soFar: Record<'C' | 'YTD', Figures | undefined>
}

/** A product with its SKUs, or with a single one that is looked at by itself. */
export interface Item {
  product: Product
  skus: PlanSku[]
}

/**
 * C is the month of today, N the one being planned, NN and NNN the two after it. For a month that
 * was reopened, N can be the same as C.
 */
export type Months = Record<'C' | 'N' | 'NN' | 'NNN', Month>

/** All products and SKUs of the user's business, planned or not. */
export interface PlanRecord {
  months: Months
  products: (Item & { /** Absent while it isn't planned. */ forecast?: ProductForecast })[]
  skus: PlanSku[]
  /** Both lists of the plan begin with it. */
  header: PlanHeader
  /**
   * What remains of the reply once header, list and totals are taken out; those are left to
   * whoever builds the reply.
   */
  standing: Omit<PlannedSkus, keyof PlanHeader | 'Material_Detail' | `Total_${string}`>
}

/** The territory and month that a request names, for a user who may see them. */
export function planNamed(asker: Asker, named: PlanKey) {
  // Each step can refuse: a place the user may not see, one that is no territory, a month name
  // that isn't valid, a month without forecasts. Callers can rely on all four.
  const territory = visiblePlace(asker, named.Territory_Code)
  if (territory.level !== 'Territory') refuse('A forecast is planned for a territory.')
  const month = monthNamed(named.Month, named.Year)
  return { territory, month, ladder: forecastLadderOf(asker, month) }
}

/**
 * Savings are looked up by this code, so its format must stay the same between requests.
 */
export const requestCodeOf = (territory: Place, month: Month) =>
  `FC${month.replace('-', '')}${territory.code}`

function itemsOf(asker: Asker, territory: Place, month: Month): Pick<PlanRecord, 'products' | 'skus'> {
  const { company } = asker
  const lobs = lobsOf(asker)
  const lines = planLinesOf(asker, territory, month)
  const plan = planOf(asker, territory, month, lines)
  const adhoc = adhocQuantitiesOf(asker, territory, month)
  // Keyed by the material object, like the figures below, so lookups work only with the company's
  // own objects and not with copies.
  const known = new Map(lines.map((line) => [line.material, line]))
  // Sales figures per SKU for this territory, limited to the user's own lobs.
  const figuresIn = (months: Month[]) =>
    figuresBy(company, { territories: territory.territories, lobs, months }, (pack) => pack)
  const current = figuresIn([monthOf(company.today)])
  const toDate = figuresIn(monthsToDate(company))

  // Starts from the company's materials rather than from the lines, so that SKUs without figures
  // can be planned too. They get a blank line, and isOverall tells them apart.
  const skus = [...company.materials.values()]
    .filter(({ lob }) => lobs.includes(lob))
    .map((material) => ({
      ...(known.get(material) ?? blankLine(territory.territories[0]!, material)),
      isOverall: known.has(material),
      ofProduct: plan.products.get(material.product.code),
      adhoc: adhoc.get(material.code),
      soFar: { C: current.get(material), YTD: toDate.get(material) },
    }))
  // The products hold the same SKU objects as the flat list, so a change to one shows in both.
  const products = company.products
    .filter(({ lob }) => lobs.includes(lob))
    .map((product) => ({
      product,
      forecast: plan.products.get(product.code),
      skus: skus.filter(({ material }) => material.product === product),
    }))
  return { products, skus }
}

/** Of one SKU, of a product's SKUs or of a whole plan. */
export function referencesOf<M extends 'N' | 'NN'>(m: M, skus: readonly PlanLine[]) {
  const aopb = sumOf(skus, (sku) => sku[m].aopb.quantity)
  const aopbValue = sumOf(skus, (sku) => sku[m].aopb.value)
  const lastYear = sumOf(skus, (sku) => sku[m].lastYear.quantity)
  // The price is weighted by budget: 100 worth 500 and 300 worth 2100 give 2600 / 400 = 6.5.
  // Without a budget it is the plain mean of the SKU prices, which needs at least one SKU. Values
  // are rounded after adding, so the rounding errors of single SKUs don't pile up.
  return {
    [`${m}AOPB_Qty`]: getFixed(aopb, 1),
    [`${m}Sales_Qty`]: getFixed(lastYear, 1),
    [`${m}Price`]: getFixed(aopb ? aopbValue / aopb : sumOf(skus, ({ price }) => price) / skus.length),
    [`${m}AOPB_Value`]: Math.round(aopbValue),
    [`${m}LY_Sales_Value`]: Math.round(sumOf(skus, (sku) => sku[m].lastYear.value)),
  } as References<M> & ReferenceValues<M>
}

export function planRecordOf(asker: Asker, named: PlanKey & MadeFrom): PlanRecord {
  const { territory, month, ladder } = planNamed(asker, named)
  // C follows today and not the named month, so the current figures stay the same whichever month
  // is asked for.
  const months = {
    C: monthOf(asker.company.today),
    N: month,
    NN: addMonths(month, 1),
    NNN: addMonths(month, 2),
  }
  const items = itemsOf(asker, territory, month)
  // Taken over all SKUs of the business, planned or not, so the totals are the whole budget and
  // not just its planned part.
  const { NAOPB_Value, NLY_Sales_Value } = referencesOf('N', items.skus)
  const { NNAOPB_Value, NNLY_Sales_Value } = referencesOf('NN', items.skus)
  const Request_Code = requestCodeOf(territory, month)
  const Overall_Status = planStatusOf(ladder, territory)
  const Reject_Reason = ladder.standingOf(territory).reason
  return {
    months,
    ...items,
    header: {
      ...monthFields(month),
      Request_Code,
      Territory_Code: territory.code,
      Territory_Name: territory.name,
      NMonth: monthName(months.N),
      NNMonth: monthName(months.NN),
      NNNMonth: monthName(months.NNN),
      NAOPB_Value,
      NLY_Sales_Value,
      NNAOPB_Value,
      NNLY_Sales_Value,
    },
    standing: {
      ...adhocFieldsOf(asker, territory, month),
      ...planSavings(asker, Request_Code).fieldsFor(named),
      Overall_Status,
      Reopen_Flag: isReopenedFor(asker) ? '1' : '0',
      Location_Info: [{ Location_Name: territory.name, Overall_Status, Reject_Reason }],
    },
  }
}
