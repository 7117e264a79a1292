import { addDays, financialYearStart } from './days'
import type { Company, Day, Month } from './types'

export const monthOf = (day: Day): Month => day.slice(0, 7)

export const yearOf = (month: Month) => month.slice(0, 4)

/** January is 1. */
export const calendarMonth = (month: Month) => Number(month.slice(5))

export function addMonths(month: Month, count: number): Month {
  const index = Number(yearOf(month)) * 12 + calendarMonth(month) - 1 + count
  return `${Math.floor(index / 12)}-${String((index % 12) + 1).padStart(2, '0')}`
}

export const lastDayOf = (month: Month): Day => addDays(`${addMonths(month, 1)}-01`, -1)

const SHORT_NAMES = 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' ')

export const shortNameOf = (month: Month) => SHORT_NAMES[calendarMonth(month) - 1]!

/** "Apr 2024" */
export const monthTitle = (month: Month) => `${shortNameOf(month)} ${yearOf(month)}`

/** The day on which a month's dues are taken: its last, or today while it runs. */
export const closingDay = ({ today }: Company, month: Month): Day =>
  month < monthOf(today) ? lastDayOf(month) : today

/** Both ends included; none when `last` comes before `first`. */
export function monthsBetween(first: Month, last: Month): Month[] {
  const months: Month[] = []
  for (let month = first; month <= last; month = addMonths(month, 1)) months.push(month)
  return months
}

/** A calendar month, as requests name it, within the current financial year. */
export const fiscalMonth = ({ today }: Company, calendar: number): Month =>
  addMonths(monthOf(financialYearStart(today)), (calendar + 8) % 12)

/** From one calendar month to another within the current financial year; the whole year unless told otherwise. */
export const fiscalMonths = (company: Company, from = 4, to = 3) =>
  monthsBetween(fiscalMonth(company, from), fiscalMonth(company, to))

/** From April to the present month. */
export const monthsToDate = (company: Company) =>
  monthsBetween(fiscalMonth(company, 4), monthOf(company.today))

export const aYearEarlier = (months: readonly Month[]) => months.map((month) => addMonths(month, -12))
