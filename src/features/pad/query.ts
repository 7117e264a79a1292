// The query of the dashboard and the history, and how it reads.
import { currentMonth, financialYearText, monthSpanText, type FinancialYear } from '@/core/dates'
import { userData } from '@/core/user'
import { monthsOfYear } from '@/filters/fields'
import { areaText } from '@/filters/scope'
import { useFilter } from '@/filters/useFilter'
import type { PadPeriods, PadQuery } from './contract'
import { PADFilter, type PadSelection } from './PADFilter'

const periodsUpTo = (To: number) => ({ From: 4, To, Pad_From: 4, Pad_To: To })

export const firstQuery = (): PadQuery => ({
  Employee_Code: userData.value.Employee_Code,
  LOB: 'NA',
  Zone_Code: 'NA',
  State_Code: 'NA',
  Region_Code: 'NA',
  Territory_Code: 'NA',
  Product_Category: 'NA',
  Product: 'NA',
  Crop: 'NA',
  Initiative_Name: 'NA',
  ...periodsUpTo(currentMonth()),
  Selected_Financial_Year: 'CFY',
})

/** The last year is shown whole; the current one keeps the periods. */
export const inYear = (query: Omit<PadQuery, 'Selected_Financial_Year'>, year: FinancialYear): PadQuery => ({
  ...query,
  ...(year === 'LFY' && periodsUpTo(3)),
  Selected_Financial_Year: year,
})

const choicesIn = (selection: PadSelection) => ({
  LOB: selection.lob,
  Zone_Code: selection.Zone,
  State_Code: selection.State,
  Region_Code: selection.Region,
  Territory_Code: selection.Territory,
  Product_Category: 'NA',
  From: selection.startDate,
  To: selection.endDate,
  Pad_From: selection.PADstartDate,
  Pad_To: selection.PADendDate,
  Product: selection.products,
  Crop: selection.crops,
  Initiative_Name: selection.initiatives,
})

const selectionOf = (query: PadQuery) => ({
  lob: query.LOB,
  Zone: query.Zone_Code,
  State: query.State_Code,
  Region: query.Region_Code,
  Territory: query.Territory_Code,
  startDate: String(query.From),
  endDate: String(query.To),
  PADstartDate: String(query.Pad_From),
  PADendDate: String(query.Pad_To),
  products: query.Product,
  crops: query.Crop,
  initiatives: query.Initiative_Name,
})

/** The filter of a screen that holds `query`, which it changes in place. `first` is what that began with. */
export function useQueryFilter(query: PadQuery, first: () => PadQuery) {
  const filter = useFilter(
    () => PADFilter(first()),
    () => selectionOf(first()),
    () => selectionOf(query),
  )
  return {
    reset: filter.reset,
    /** Resolves with whether it was applied. */
    open: () => filter.open((selection) => Object.assign(query, choicesIn(selection))),
  }
}

export const yearText = (year: FinancialYear) => `FY ${financialYearText(year)}`

/** The months that lie in both periods: "Apr to Jun 2024". */
export function periodText({ From, To, Pad_From, Pad_To, Selected_Financial_Year }: PadPeriods) {
  const months = monthsOfYear(Selected_Financial_Year)
  const placesOf = (...ids: (number | string)[]) =>
    ids.map((id) => months.findIndex(({ Id }) => Id === Number(id)))
  const shared = months.slice(Math.max(...placesOf(From, Pad_From)), Math.min(...placesOf(To, Pad_To)) + 1)
  return shared.length ? monthSpanText(shared) : 'No month lies in both periods'
}

export const scopeOf = (query: PadQuery) => ({
  period: periodText(query),
  area: areaText({ ...selectionOf(query), LOB: query.LOB }),
  unit: 'Acres',
})
