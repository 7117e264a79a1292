// Changing the entries of an approved line.
import { toNumber } from '@/core/money'
import type { Fault } from '@/ui/forms/description'
import type { IBCartLine, IBOrderDetails, ScheduleEntry } from './contract'
import {
  balanceFault,
  blankRow,
  carriedTotals,
  depotFault,
  dispatchRowsOf,
  entryOf,
  filledRows,
  filledSchedule,
  inputOf,
  placedOf,
  releasedScheduleFault,
  rowFault,
  rowMarkOf,
  runningTotals,
  scheduleFault,
  submittedOf,
  type RowInput,
} from './dispatch'
import { identityOf, isReleased, standingEntries, unreleasedOf } from './rules'

/** Sends what a dialog has changed of the line, and gives the order as it then stands. */
export type SaveLine = () => Promise<IBOrderDetails>

const standingOf = ({ Balance_Qty, Is_Short_Closed, Order_Detail_List }: IBCartLine) =>
  JSON.stringify([
    toNumber(Balance_Qty),
    toNumber(Is_Short_Closed),
    Order_Detail_List.map((entry) => [identityOf(entry), isReleased(entry)]),
  ])

/** Whether the order still holds the line as it was when a dialog was opened on it. */
export const stillHolds = ({ Cart }: IBOrderDetails, line: IBCartLine) =>
  Cart.some(
    (held) =>
      held.Material_Code === line.Material_Code &&
      held.Line_No === line.Line_No &&
      standingOf(held) === standingOf(line),
  )

/** Further dispatches of an opportunity. Only the ticked rows are saved. */
export interface CallOff {
  rows: RowInput[]
  schedule: ScheduleEntry[]
}

export const unreleasedRows = ({ Order_Detail_List }: IBCartLine) =>
  unreleasedOf(Order_Detail_List).map(inputOf)

const ENTER_QUANTITY = 'Please Enter Dispatch Quantity.'

export const tickedRows = (rows: readonly RowInput[]) => rows.filter(({ Checkselected }) => Checkselected)

/** A line that came without a schedule needs none. */
const isLeftUnscheduled = (line: IBCartLine, schedule: readonly ScheduleEntry[]) =>
  !filledSchedule(line.DispatchScheduleDetail).length &&
  schedule.every(({ Dispatch_Date, Qty }) => !Dispatch_Date && !toNumber(Qty))

export function callOffFault(line: IBCartLine, callOff: CallOff) {
  // Each keeps its place among the rows on the screen.
  const ticked = callOff.rows.map((row) => (row.Checkselected ? row : blankRow()))
  return (
    rowFault(
      callOff.rows,
      'Item_Qty',
      ({ Checkselected, Item_Qty }) => !!Checkselected && toNumber(Item_Qty) <= 0 && ENTER_QUANTITY,
    ) ??
    depotFault(callOff.rows, unreleasedRows(line)) ??
    releasedScheduleFault(ticked, standingEntries(line.Order_Detail_List)) ??
    balanceFault(runningTotals(line, ticked, placedOf(line)), line, ticked) ??
    (isLeftUnscheduled(line, callOff.schedule)
      ? undefined
      : scheduleFault({ ...line, DispatchScheduleDetail: callOff.schedule }))
  )
}

/** A copy: the line on the screen changes only when the service has accepted it. */
export function withCallOff(line: IBCartLine, callOff: CallOff): IBCartLine {
  const added = dispatchRowsOf(tickedRows(callOff.rows), line).map(entryOf)
  return {
    ...line,
    ...carriedTotals(line, [...placedOf(line), ...added]),
    DispatchScheduleDetail: filledSchedule(callOff.schedule),
    Order_Detail_List: [...line.Order_Detail_List, ...added],
  }
}

export const splitOf = (REQUEST_CODE: string, line: IBCartLine, rows: readonly RowInput[]) => ({
  REQUEST_CODE,
  Line_No: line.Line_No,
  Material_Code: line.Material_Code,
  SplitOrder: dispatchRowsOf(rows, line, true),
  Replaced: unreleasedOf(line.Order_Detail_List).map(({ Mat_UID }) => Mat_UID),
})

export function splitFault(line: IBCartLine, rows: readonly RowInput[]): Fault | undefined {
  const filled = filledRows(rows)
  if (!filled.length) return { path: rowMarkOf(0, 'Item_Qty'), message: ENTER_QUANTITY }
  return depotFault(rows) ?? balanceFault(runningTotals(line, filled, submittedOf(line)), line, rows)
}
