import { fromDateText, toDateText } from '@/core/dates'
import type { NumberRule } from '@/ui/fields/numberRule'

export const PLANNED_UNITS: NumberRule = {
  least: { value: 0, message: 'Value must be Possitive ', fallback: '0' },
  notANumber: { message: 'Value must be Number ', fallback: '0' },
  tellsBoth: true,
}

export const monthName = (firstDay: string) =>
  fromDateText(firstDay).toLocaleDateString('en-IN', { month: 'long', year: 'numeric' })

/** The first days of last month, this one and the eleven to come. */
export const plannableMonths = (today = new Date()) =>
  Array.from({ length: 13 }, (_, index) =>
    toDateText(new Date(today.getFullYear(), today.getMonth() + index - 1)),
  )
