import { fromDateText, monthText, toDateText } from '@/core/dates'
import { notBelow, numbersOnly, together } from '@/ui/fields/numberRule'

export const PLANNED_UNITS = together(
  notBelow(0, 'Value must be Possitive ', '0'),
  numbersOnly('Value must be Number ', '0'),
)

export function monthName(firstDay: string) {
  const day = fromDateText(firstDay)
  return monthText(day.toLocaleDateString('en-IN', { month: 'long' }), day.getFullYear())
}

/** The first days of last month, this one and the eleven to come. */
export const plannableMonths = (today = new Date()) =>
  Array.from({ length: 13 }, (_, index) =>
    toDateText(new Date(today.getFullYear(), today.getMonth() + index - 1)),
  )
