// The checks of an unblock request. The back end runs the same ones.
import { TodayDate, isEarlierDay } from '@/core/dates'

export interface UnblockEntries {
  Customer_Unblock_Justification: string
  Unblock_Till: string
}

export function tillDateProblem(date: string, today = TodayDate()) {
  if (!date) return 'Enter TillDate'
  if (isEarlierDay(date, today)) return " UnBlock Till date should not less than today's Date "
}

export const submitProblem = (entries: UnblockEntries, today = TodayDate()) =>
  entries.Customer_Unblock_Justification.trim()
    ? tillDateProblem(entries.Unblock_Till, today)
    : 'Enter Justification'
