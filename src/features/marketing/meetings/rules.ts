import { isEarlierDay, toDateText } from '@/core/dates'

export const MEETING_TYPES = {
  village: 'Village Meeting',
  spot: 'Spot Meeting',
  farmerDay: 'Farmer Day Meeting',
} as const

/** Today's number in last month; that month's last day where it has no such number. */
function aMonthBefore(today: Date) {
  const lastMonthsEnd = new Date(today.getFullYear(), today.getMonth(), 0)
  lastMonthsEnd.setDate(Math.min(today.getDate(), lastMonthsEnd.getDate()))
  return toDateText(lastMonthsEnd)
}

export function meetingDateRefusal(date: string, today = new Date()) {
  if (isEarlierDay(date, aMonthBefore(today))) return 'Please select date from last 30 days'
  if (isEarlierDay(toDateText(today), date)) return 'Date Cannot be future date'
}
