// What a PAD request selects of records and targets. Every screen sums these, so that all agree.
import type { FinancialYear } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { getFixed } from '@/core/money'
import type { InitiativeFigures, PadQuery } from '@/features/pad/contract'
import {
  aYearEarlier,
  fiscalMonths,
  matcher,
  monthOf,
  territoriesOf,
  type Company,
  type Month,
  type PadTarget,
  type Product,
  type Territory,
} from '../../company'
import { checkedMonth } from '../../server/dates'
import type { Asker, Received } from '../../server/handler'
import { cropsOf, padRecordsOf, periodOf, type PadRecord } from './records'

/** Each text is a comma list; "NA" or an absent one restricts nothing. Products and crops go by name. */
export interface PadSelection {
  territories: readonly Territory[]
  year: FinancialYear
  /** Within that year. */
  months: readonly Month[]
  lobs?: string
  categories?: string
  products?: string
  crops?: string
  initiatives?: string
}

/** From one calendar month to another; the whole year unless told otherwise. */
export function padMonths(company: Company, year: FinancialYear, from = '4', to = '3') {
  const months = fiscalMonths(company, checkedMonth(from), checkedMonth(to))
  return year === 'LFY' ? aYearEarlier(months) : months
}

/** Never more than the user may see; the months that lie in both periods. */
export function padSelectionOf({ company, user }: Asker, query: Partial<Received<PadQuery>>): PadSelection {
  const year = query.Selected_Financial_Year === 'LFY' ? 'LFY' : 'CFY'
  const padPeriod = padMonths(company, year, query.Pad_From, query.Pad_To)
  return {
    territories: territoriesOf(company, user, {
      Zone: query.Zone_Code,
      State: query.State_Code,
      Region: query.Region_Code,
      Territory: query.Territory_Code,
    }),
    year,
    months: padMonths(company, year, query.From, query.To).filter((month) => padPeriod.includes(month)),
    lobs: query.LOB,
    categories: query.Product_Category,
    products: query.Product,
    crops: query.Crop,
    initiatives: query.Initiative_Name,
  }
}

function subjectMatcher(selection: PadSelection) {
  const territories = new Set(selection.territories)
  const isInitiative = matcher(selection.initiatives)
  const isLob = matcher(selection.lobs)
  const isCategory = matcher(selection.categories)
  const isProduct = matcher(selection.products)
  const isWanted = (product?: Product) =>
    isProduct(product?.name ?? '') && (!product || (isLob(product.lob) && isCategory(product.category.code)))
  return ({ territory, initiative, product }: PadRecord | PadTarget) =>
    territories.has(territory) && isInitiative(initiative) && isWanted(product)
}

/** Pending and submitted ones. */
export function recordsIn(company: Company, selection: PadSelection) {
  const isOfSubject = subjectMatcher(selection)
  const isCrop = matcher(selection.crops)
  const months = new Set(selection.months)
  return [...padRecordsOf(company).values()].filter(
    (record) => isOfSubject(record) && isCrop(record.crop) && months.has(monthOf(record.day)),
  )
}

export const submittedIn = (company: Company, selection: PadSelection) =>
  recordsIn(company, selection).filter(
    (record): record is PadRecord & { product: Product } => record.isSubmitted,
  )

/** What falls to one crop of a target. */
export interface TargetShare extends Omit<PadTarget, 'crop' | 'period' | 'acres'> {
  crop: string
  /** Those of the selection's months that lie in its period; there may be none. */
  months: Month[]
  acresPerMonth: number
}

/** A target's acres are spread evenly over its months and, where it is for every crop, over its product's crops. */
export function targetSharesIn(company: Company, selection: PadSelection): TargetShare[] {
  const isCrop = matcher(selection.crops)
  return company.padTargets.filter(subjectMatcher(selection)).flatMap((target) => {
    const { territory, initiative, product, dose } = target
    const period = periodOf(target, selection.year).months
    const crops = cropsOf(target)
    const share = {
      months: period.filter((month) => selection.months.includes(month)),
      acresPerMonth: target.acres / period.length / crops.length,
      marketAcres: target.marketAcres / crops.length,
    }
    return crops
      .filter(({ name }) => isCrop(name))
      .map(({ name }) => ({ territory, initiative, product, dose, crop: name, ...share }))
  })
}

/** Acres, and the percentage of the target that they are. */
export function padTotalsOf(company: Company, selection: PadSelection) {
  const actual = sumOf(submittedIn(company, selection), ({ acres }) => acres)
  const target = sumOf(
    targetSharesIn(company, selection),
    (share) => share.acresPerMonth * share.months.length,
  )
  return {
    actual: getFixed(actual),
    target: getFixed(target),
    coverage: target ? getFixed((actual / target) * 100) : 0,
  }
}

/** The dashboard's rows. */
export function initiativeFiguresOf(company: Company, selection: PadSelection): InitiativeFigures[] {
  const worked = [...targetSharesIn(company, selection), ...submittedIn(company, selection)]
  return [...new Set(worked.map(({ initiative }) => initiative))].sort().map((Initiative_Name) => {
    const own = { ...selection, initiatives: Initiative_Name }
    const period = padTotalsOf(company, own)
    const overall = padTotalsOf(company, { ...own, months: padMonths(company, selection.year) })
    return {
      Initiative_Name,
      Actual: period.actual,
      Target: period.target,
      Coverage: period.coverage,
      Overall_Actual: overall.actual,
      Overall_Target: overall.target,
      Overall_Coverage: overall.coverage,
      isCreateVisible: selection.year === 'CFY',
    }
  })
}
