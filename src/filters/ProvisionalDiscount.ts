import { currentMonth } from '@/core/dates'
import type { FilterField } from './description'
import { monthsOfYear, periodFields } from './fields'

export const FINANCIAL_YEARS = [
  { key: 'CFY', text: 'Current Financial Year' },
  { key: 'LFY', text: 'Last Financial Year' },
]

/** From April: to this month in the current year, to March in the last. */
const monthPairOf = (FY: string | undefined, firstEnd?: number) =>
  periodFields(4, FY === 'LFY' ? 3 : currentMonth(), monthsOfYear(FY), firstEnd)

type Name = 'FY' | 'startDate' | 'endDate'

/** The period dialog of the drill-down reports. Another year makes both month lists anew. */
export function ProvisionalDiscount(request: { FY: string }): Record<Name, FilterField<Name>> {
  let pair = monthPairOf(request.FY)
  return {
    FY: {
      id: 'SelectionID',
      label: 'Financial Year',
      kind: 'single',
      start: [request.FY],
      offer: () => FINANCIAL_YEARS,
      rule({ FY: [year] }) {
        pair = monthPairOf(year, currentMonth())
        return { set: { startDate: pair.startDate.start, endDate: pair.endDate.start } }
      },
    },
    startDate: {
      ...pair.startDate,
      follows: ['FY'],
      offer: (chosen) => pair.startDate.offer(chosen),
      rule: (chosen) => pair.startDate.rule?.(chosen),
    },
    endDate: { ...pair.endDate, follows: ['FY', 'startDate'], offer: (chosen) => pair.endDate.offer(chosen) },
  }
}
