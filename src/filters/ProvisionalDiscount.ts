import { currentMonth } from '@/core/dates'
import { choicesOf } from '@/ui/fields/choice'
import type { FilterDescription } from './description'
import { monthsOfYear, monthsSince, periodFields } from './fields'

export const FINANCIAL_YEARS = [
  { key: 'CFY', text: 'Current Financial Year' },
  { key: 'LFY', text: 'Last Financial Year' },
]

const APRIL = '4'

/** The period dialog of the drill-down reports. Another year makes both month lists anew. */
export const ProvisionalDiscount: FilterDescription<'FY' | 'startDate' | 'endDate'> = () => {
  const { startDate, endDate } = periodFields(APRIL, currentMonth())
  return {
    FY: {
      id: 'SelectionID',
      label: 'Financial Year',
      kind: 'single',
      offer: () => FINANCIAL_YEARS,
      rule: ({ FY: [year] }) => ({
        set: { startDate: [APRIL], endDate: [year === 'LFY' ? '3' : String(currentMonth())] },
      }),
    },
    startDate: {
      ...startDate,
      follows: ['FY'],
      offer: ({ FY: [year] }) => choicesOf(monthsOfYear(year), 'Id', 'Title'),
    },
    endDate: {
      ...endDate,
      follows: ['FY', 'startDate'],
      offer: ({ FY: [year], startDate: [start] }) => monthsSince(start, monthsOfYear(year)),
    },
  }
}
