// Dates as forms send them: "05-04-2024", or "5-4-2024" without the leading zeros.
import { isDate } from '@/core/validators'
import type { Day } from '../company'
import { refuse } from './handler'

export const isDateText = (text: unknown): text is string =>
  typeof text === 'string' && !!text && !isDate('No date')(text, undefined)

/** Refuses what is no day of the calendar. */
export function dayOfText(text = '', refusal = 'Please enter a valid date.'): Day {
  if (!isDateText(text)) refuse(refusal)
  return text
    .split('-')
    .map((part) => part.padStart(2, '0'))
    .reverse()
    .join('-')
}

/** A calendar month's number; January is 1. */
export function checkedMonth(text: string) {
  return /^([1-9]|1[0-2])$/.test(text) ? Number(text) : refuse('The month is not valid.')
}
