import type { Summary } from '../contract'

const FULL_MONTHS: Record<string, string | undefined> = {
  APR: 'April',
  MAY: 'May',
  JUNE: 'June',
  JULY: 'July',
  AUG: 'August',
  SEPT: 'September',
  OCT: 'October',
  NOV: 'November',
  DEC: 'December',
  JAN: 'January',
  FEB: 'February',
  MAR: 'March',
}

const getFullMonth = (month: string) => FULL_MONTHS[month.toUpperCase()] ?? ''

type Reopening = Pick<Summary, 'Reopen_Flag' | 'Reopen_Month'>

export const isReopened = ({ Reopen_Flag, Reopen_Month }: Reopening) =>
  String(Reopen_Flag) === '1' && !!Reopen_Month

/** For whoever is about to change another month than the reopened one. */
export function reopenWarning(summary: Reopening, month: string) {
  if (!isReopened(summary) || month === summary.Reopen_Month) return undefined
  const reopened = getFullMonth(summary.Reopen_Month)
  return `Currentaly reopen month is ${reopened}, \nHowever you are about to make changes in ${getFullMonth(month)}`
}
