// Dates travel as day-month-year texts (05-04-2024). The financial year runs from April to March.

export const FYMonthNames = [
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
  'January',
  'February',
  'March',
]

const twoDigits = (value: number) => String(value).padStart(2, '0')

export const toDateText = (date: Date) =>
  `${twoDigits(date.getDate())}-${twoDigits(date.getMonth() + 1)}-${date.getFullYear()}`

/** Local midnight of that day, so that dates compare as calendar days. */
export function fromDateText(text: string): Date {
  const [day = NaN, month = NaN, year = NaN] = text.split('-').map(Number)
  return new Date(year, month - 1, day)
}

export const TodayDate = () => toDateText(new Date())

export const isEarlierDay = (text: string, than: string) => fromDateText(text) < fromDateText(than)

export function getDateAfterGivendays(text: string, days: number | string) {
  const date = fromDateText(text)
  date.setDate(date.getDate() + Number(days))
  return toDateText(date)
}

export const getDateBeforeGivendate = (text: string, days: number) => getDateAfterGivendays(text, -days)

/** The calendar year in which the current financial year began. */
const startYear = (today: Date) => today.getFullYear() - (today.getMonth() < 3 ? 1 : 0)

export const CFYstartDate = (today = new Date()) => `01-04-${startYear(today)}`
export const CFYendDate = (today = new Date()) => `31-03-${startYear(today) + 1}`

/** January is 1. */
export const currentMonth = (today = new Date()) => today.getMonth() + 1

export interface FYMonth {
  Title: string
  Id: number
}

const monthsFrom = (year: number): FYMonth[] =>
  FYMonthNames.map((name, index) => ({
    Title: `${name} ${index < 9 ? year : year + 1}`,
    Id: ((index + 3) % 12) + 1,
  }))

/** `Id` is the calendar month. */
export const getFYMonths = (today = new Date()) => monthsFrom(startYear(today))
export const getLFYMonths = (today = new Date()) => monthsFrom(startYear(today) - 1)

/** `Id` counts from this financial year's April as 1, so that last year's months are -11 to 0. */
export function getLFYMonthsToCurrentMonth(today = new Date()): FYMonth[] {
  const monthsSoFar = ((today.getMonth() + 9) % 12) + 1
  return [...getLFYMonths(today), ...getFYMonths(today).slice(0, monthsSoFar)].map(({ Title }, index) => ({
    Title,
    Id: index - 11,
  }))
}

/** "Jun 2026", however the service gives the month: "JUNE", "June", "Jun", or as the sixth of the calendar. */
export function monthText(month?: string | number | null, year?: string | number | null) {
  const name = FYMonthNames[(Number(month || NaN) + 8) % 12] ?? String(month ?? '')
  return `${name.charAt(0).toUpperCase()}${name.slice(1, 3).toLowerCase()} ${year ?? ''}`.trim()
}

export interface NamedMonth {
  Month: string
  Year: string
}

/** However each of them is spelled. */
export const isSameMonth = (one: NamedMonth, other: NamedMonth) =>
  monthText(one.Month, one.Year) === monthText(other.Month, other.Year)

/** "Apr to Dec 2026", "Dec 2026 to Feb 2027", or the one month. */
export function monthSpanText(months: readonly FYMonth[]) {
  const [first = '', last = ''] = [months[0], months.at(-1)].map((month) => month?.Title)
  const [year, lastYear] = [first, last].map((title) => title.split(' ')[1])
  const end = monthText(last, lastYear)
  return first === last ? end : `${monthText(first, year === lastYear ? '' : year)} to ${end}`
}

/** The last or the current one. */
export type FinancialYear = 'LFY' | 'CFY'

/** "2024-25" */
export function financialYearText(year: FinancialYear, today = new Date()) {
  const first = startYear(today) - (year === 'LFY' ? 1 : 0)
  return `${first}-${twoDigits((first + 1) % 100)}`
}

const moment = new Intl.DateTimeFormat('en-IN', {
  day: 'numeric',
  month: 'short',
  hour: 'numeric',
  minute: '2-digit',
})

/** "24 Dec, 3:05 pm" */
export const momentText = (milliseconds: number) => moment.format(milliseconds)
