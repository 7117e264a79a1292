// Changing the entries of an approved line.
import { toNumber } from '@/core/money'
import type { DispatchRow, IBCartLine, ScheduleEntry } from './contract'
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
import { standingEntries, unreleasedOf } from './rules'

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
