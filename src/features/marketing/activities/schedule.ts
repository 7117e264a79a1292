import { isEarlierDay } from '@/core/dates'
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

export function periodOf({ FromDate, FromTime, ToDate, ToTime, Allday }: ScheduledActivity) {
  const isOneDay = FromDate === ToDate
  if (Allday === '1') return `${isOneDay ? FromDate : `${FromDate} to ${ToDate}`}, all day`
  return `${FromDate} ${FromTime} to ${isOneDay ? ToTime : `${ToDate} ${ToTime}`}`
}
