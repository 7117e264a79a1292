import { isEarlierDay, TodayDate } from '@/core/dates'
import type { Schedule, ScheduledActivity } from './contract'

type Period = Pick<Schedule, 'FromDate' | 'FromTime' | 'ToDate' | 'ToTime'>

export const blankSchedule = (EventCreatedBy: string): Schedule => ({
  ActivityId: '',
  EventTypeId: '1',
  FromDate: '',
  ToDate: '',
  FromTime: '',
  ToTime: '',
  EventCreatedBy,
  Blocked_Particpants: [],
  title: '',
  Location: [],
  Allday: '',
  Repeat: '',
  Reminder: '',
  Notify_Particpants: [],
})

/** For a period as the form holds it, with two digits everywhere. */
export const endsBeforeItStarts = ({ FromDate, FromTime, ToDate, ToTime }: Period) =>
  FromDate === ToDate ? ToTime < FromTime : isEarlierDay(ToDate, FromDate)

const withoutLeadingZeros = (text: string) => text.replace(/\b0(?=\d)/g, '')

export const periodAsSent = ({ FromDate, FromTime, ToDate, ToTime }: Period): Period => ({
  FromDate: withoutLeadingZeros(FromDate),
  FromTime: withoutLeadingZeros(FromTime),
  ToDate: withoutLeadingZeros(ToDate),
  ToTime: withoutLeadingZeros(ToTime),
})

/** One without an end ends on the day on which it starts. */
export const isPast = ({ FromDate, ToDate }: ScheduledActivity) =>
  isEarlierDay(ToDate || FromDate || '', TodayDate())

const joined = (separator: string, ...texts: (string | null | undefined)[]) =>
  texts.filter(Boolean).join(separator)

export function periodOf({ FromDate, FromTime, ToDate, ToTime, Allday }: ScheduledActivity) {
  const otherDay = FromDate === ToDate ? '' : ToDate
  if (Allday === '1') return joined(', ', joined(' to ', FromDate, otherDay), 'all day')
  return joined(' to ', joined(' ', FromDate, FromTime), joined(' ', otherDay, ToTime))
}
