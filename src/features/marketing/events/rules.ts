/*
 * Checks the two dates of an event whenever one changes, and says which of them the form should
 * empty.
 */
import { isEarlierDay, TodayDate } from '@/core/dates'
import type { EventEntries } from './contract'

type Period = Pick<EventEntries, 'Event_From_Date' | 'Event_To_Date'>

export interface DateRefusal {
  message: string
  empties: keyof Period
}

/** Judges the period after one of its ends has changed. */
export function periodRefusal(
  period: Period,
  changed: keyof Period,
  today = TodayDate(),
): DateRefusal | undefined {
  const { Event_From_Date: from, Event_To_Date: to } = period
  // Only a changed end date asks for the start; a start may be chosen while the end is still
  // empty.
  if (to && !from && changed === 'Event_To_Date')
    return { message: 'Please select From date first', empties: changed }
  if (isEarlierDay(today, period[changed])) return { message: 'Future date is not allowed', empties: changed }
  // Equal days pass, so an event may last one day. The end date is emptied even if the start was
  // changed.
  if (isEarlierDay(to, from))
    return { message: 'To Date should be greater than From Date', empties: 'Event_To_Date' }
}
