import { FYMonthNames } from '@/core/dates'
import type { Summary } from '../contract'

/** The service shortens most months to three letters, some to four. */
const getFullMonth = (month: string) =>
  FYMonthNames.find((name) => month && name.toUpperCase().startsWith(month.slice(0, 3).toUpperCase())) ?? ''

type Reopening = Pick<Summary, 'Reopen_Flag' | 'Reopen_Month'>

export const isReopened = ({ Reopen_Flag }: Reopening) => String(Reopen_Flag) === '1'

/** For whoever is about to change another month than the reopened one. */
export function reopenWarning(summary: Reopening, month: string) {
  if (!isReopened(summary) || month === summary.Reopen_Month) return undefined
  const reopened = getFullMonth(summary.Reopen_Month)
  return `Currentaly reopen month is ${reopened}, \nHowever you are about to make changes in ${getFullMonth(month)}`
}
