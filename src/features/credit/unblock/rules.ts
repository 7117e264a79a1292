// The checks of an unblock request. The back end runs the same ones.
import { TodayDate, isEarlierDay } from '@/core/dates'
import type { Check } from '@/ui/forms/description'

export interface UnblockEntries {
  Customer_Unblock_Justification: string
  Unblock_Till: string
}

export function tillDateProblem(date: string, today = TodayDate()) {
  if (!date) return 'Enter TillDate'
  if (isEarlierDay(date, today)) return " UnBlock Till date should not less than today's Date "
}

export const tillDateCheck = (today?: string): Check<UnblockEntries> => ({
  path: 'Unblock_Till',
  problem: ({ Unblock_Till }) => tillDateProblem(Unblock_Till, today),
})

export const submitChecks = (today?: string): Check<UnblockEntries>[] => [
  {
    path: 'Customer_Unblock_Justification',
    problem: ({ Customer_Unblock_Justification: text }) => (text.trim() ? undefined : 'Enter Justification'),
  },
  tillDateCheck(today),
]
