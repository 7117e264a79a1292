// The query of the dashboard and the history, and how it reads.
import { currentMonth, financialYearText, monthSpanText, type FinancialYear } from '@/core/dates'
import { userData } from '@/core/user'
import { monthsOfYear } from '@/filters/fields'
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

/** The filter of a screen that holds `query`, which it changes in place. */
export function useQueryFilter(query: PadQuery) {
  const filter = useFilter(() => PADFilter(Object.assign(query, periodsUpTo(currentMonth()))))
  return {
    reset: filter.reset,
    /** Resolves with whether it was applied. */
    async open() {
      const selection = await filter.open()
      if (selection) Object.assign(query, choicesIn(selection))
      return !!selection
    },
  }
}

export const yearText = (year: FinancialYear) => `FY ${financialYearText(year)}`

/** The months that lie in both periods: "Apr 2024 to Jun 2024". */
export function periodText({ From, To, Pad_From, Pad_To, Selected_Financial_Year }: PadPeriods) {
  const months = monthsOfYear(Selected_Financial_Year)
  const placesOf = (...ids: (number | string)[]) =>
    ids.map((id) => months.findIndex(({ Id }) => Id === Number(id)))
  const shared = months.slice(Math.max(...placesOf(From, Pad_From)), Math.min(...placesOf(To, Pad_To)) + 1)
  return shared.length ? monthSpanText(shared) : 'No month lies in both periods'
}

/** The products and crops that a query is narrowed to; empty when it isn't. */
export const narrowingText = ({ Product, Crop }: PadQuery) =>
  [Product, Crop]
    .filter((names) => names !== 'NA')
    .join(',')
    .replaceAll(',', ', ')
