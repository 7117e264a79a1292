import { fromDateText, isEarlierDay, TodayDate } from '@/core/dates'
import { notBelow, numbersOnly, together } from '@/ui/fields/numberRule'

export const HEAD_COUNT = together(
  notBelow(1, 'Enter Possitive Value and should be greater than zero'),
  numbersOnly('Value must be Number'),
)

/** Days that the third month doesn't have carry into the fourth. */
function threeMonthsAfter(day: string) {
  const date = fromDateText(day)
  date.setMonth(date.getMonth() + 3)
  return date
}

/** For the day on which a follow-up is planned. */
export function followUpDateRefusal(date: string, demoDate: string, today = TodayDate()) {
  if (!date) return undefined
  if (!demoDate) return 'Please select demo date first'
  if (isEarlierDay(date, today)) return 'Follow up date should be greate than todays date'
  if (!isEarlierDay(demoDate, date)) return 'Follow-Up Date should be greater than Demo Date'
  if (fromDateText(date) >= threeMonthsAfter(demoDate))
    return 'Select Follow-Up Date from period of three months from Demo Date'
}

/** For the day on which it took place. */
export function visitDateRefusal(date: string, demoDate: string, today = TodayDate()) {
  if (isEarlierDay(date, demoDate)) return `The follow-up cannot be before the demo on ${demoDate}`
  if (isEarlierDay(today, date)) return 'Future date is not allowed'
}
