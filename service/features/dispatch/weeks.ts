/*
 * Places the entries of WEEKS in real months. A week ends where the next entry begins, so WEEKS
 * must be in ascending order of firstDay.
 */
import { WEEKS } from '@/filters/weeks'
import { addDays, addMonths, daysBetween, matcher, type Company, type Day, type Month } from '../../company'

export type Week = (typeof WEEKS)[number]

/**
 * Reads the day of the month from the end of the date and takes the last week that has begun by
 * then.
 */
export const weekOf = (day: Day): Week => WEEKS.findLast(({ firstDay }) => firstDay <= Number(day.slice(8)))!

/** A comma list of the weeks' `days`. No choice means all four. */
export const weeksIn = (list?: string) => WEEKS.filter(({ days }) => matcher(list || 'NA')(days))

export const firstDayOf = (month: Month, week: Week): Day => addDays(`${month}-01`, week.firstDay - 1)

export function lengthOf(month: Month, week: Week) {
  // The last week has no successor and runs to the end of the month, so its length varies.
  const next = WEEKS[WEEKS.indexOf(week) + 1]
  return daysBetween(firstDayOf(month, week), next ? firstDayOf(month, next) : `${addMonths(month, 1)}-01`)
}

/** The week's part of its month's days. */
export const shareOf = (month: Month, week: Week) =>
  lengthOf(month, week) / daysBetween(`${month}-01`, `${addMonths(month, 1)}-01`)

export const isOver = ({ today }: Company, month: Month, week: Week) =>
  addDays(firstDayOf(month, week), lengthOf(month, week)) <= today
