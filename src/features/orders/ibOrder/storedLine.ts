// Changing the entries of an approved line.
import { toNumber } from '@/core/money'
import type { DispatchRow, IBCartLine, IBOrderDetails, ScheduleEntry } from './contract'
import {
  balanceProblem,
  carriedTotals,
  depotProblem,
  dispatchRowsOf,
  entryOf,
  filledSchedule,
  inputOf,
  placedOf,
  releasedScheduleProblem,
  runningTotals,
  scheduleProblem,
  submittedOf,
  type RowInput,
} from './dispatch'
import { isReleased, standingEntries, unreleasedOf } from './rules'

/** Sends what a dialog has changed of the line, and gives the order as it then stands. */
export type SaveLine = () => Promise<IBOrderDetails>

const standingOf = ({ Balance_Qty, Is_Short_Closed, Order_Detail_List }: IBCartLine) =>
  JSON.stringify([
    toNumber(Balance_Qty),
    toNumber(Is_Short_Closed),
    Order_Detail_List.map((entry) => [entry.Mat_UID, toNumber(entry.Item_Qty), isReleased(entry)]),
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

const tickedOf = ({ rows }: CallOff) => rows.filter(({ Checkselected }) => Checkselected)

export function callOffProblem(line: IBCartLine, callOff: CallOff) {
  const ticked = tickedOf(callOff)
  if (ticked.some(({ Item_Qty }) => toNumber(Item_Qty) <= 0)) return 'Please Enter Dispatch Quantity.'
  const entries = standingEntries(line.Order_Detail_List)
  return (
    depotProblem(dispatchRowsOf([...unreleasedRows(line), ...callOff.rows], line)) ??
    releasedScheduleProblem(dispatchRowsOf(ticked, line), entries) ??
    balanceProblem(runningTotals(line, ticked, placedOf(line)), line) ??
    scheduleProblem({ ...line, DispatchScheduleDetail: callOff.schedule })
  )
}

/** A copy: the line on the screen changes only when the service has accepted it. */
export function withCallOff(line: IBCartLine, callOff: CallOff): IBCartLine {
  const added = dispatchRowsOf(tickedOf(callOff), line).map(entryOf)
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

export function splitProblem(line: IBCartLine, rows: readonly DispatchRow[]) {
  if (!rows.length) return 'Please Enter Dispatch Quantity.'
  return depotProblem(rows) ?? balanceProblem(runningTotals(line, rows, submittedOf(line)), line)
}
