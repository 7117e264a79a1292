import { fromDateText, monthText, toDateText } from '@/core/dates'
import type { NumberRule } from '@/ui/fields/numberRule'

export const PLANNED_UNITS: NumberRule = {
  least: { value: 0, message: 'Value must be Possitive ', fallback: '0' },
  notANumber: { message: 'Value must be Number ', fallback: '0' },
  tellsBoth: true,
}

export function monthName(firstDay: string) {
  const day = fromDateText(firstDay)
  return monthText(day.toLocaleDateString('en-IN', { month: 'long' }), day.getFullYear())
}

/** The first days of last month, this one and the eleven to come. */
export const plannableMonths = (today = new Date()) =>
  Array.from({ length: 13 }, (_, index) =>
    toDateText(new Date(today.getFullYear(), today.getMonth() + index - 1)),
  )
