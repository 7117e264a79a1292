// What the screen and the back end ask alike of a collection plan.
import { fromDateText, isEarlierDay, toDateText } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { asNumber, roundAsShown, toNumber } from '@/core/money'
import type { CollectionPlan, ScheduleRow } from './contract'

export const calculateCollectionAmount = (rows: readonly ScheduleRow[]) =>
  roundAsShown(sumOf(rows, ({ Collection_Amount }) => toNumber(Collection_Amount)))

const isSameRow = (a: ScheduleRow, b: ScheduleRow) =>
  a.Collection_Date === b.Collection_Date && toNumber(a.Collection_Amount) === toNumber(b.Collection_Amount)

/** What keeps a plan from being saved, if anything does. A row that is `stored` like this may have had its day. */
export function planProblem(
  { Schedule_Data, StartDate, MaxTillDate }: Omit<CollectionPlan, 'CP_Amount'>,
  stored: readonly ScheduleRow[],
) {
  for (const [index, row] of Schedule_Data.entries()) {
    if (stored.some((other) => isSameRow(other, row))) continue
    const { Collection_Date: date, Collection_Amount } = row
    const isDay = toDateText(fromDateText(date)) === date && /^\d/.test(date)
    if (!isDay || isEarlierDay(date, StartDate) || isEarlierDay(MaxTillDate, date))
      return `Please choose a date from ${StartDate} to ${MaxTillDate} in row ${index + 1}.`
    const amount = asNumber(Collection_Amount)
    if (!Number.isFinite(amount) || amount <= 0) return `Please enter an amount above 0 in row ${index + 1}.`
  }
}
