// Planning which depots dispatch a line, how much and when.
import { getFixed, toNumber } from '@/core/money'
import type { DepotEntry, DispatchRow, IBCartLine, ScheduleEntry } from './contract'
import { IMMEDIATE, isReleased, totalOf, valueOf } from './rules'

/** A dispatch row while it is filled in. Without a date it is dispatched at once. */
export interface RowInput {
  Dispatch_Location: string
  Dispatch_Date: string
  Item_Qty: string
  Checkselected?: boolean
}

type PlannedLine = Pick<IBCartLine, 'Qty' | 'Price' | 'DepotList'>

export const blankRow = (): RowInput => ({
  Dispatch_Location: '',
  Dispatch_Date: '',
  Item_Qty: '',
  Checkselected: false,
})

export const blankScheduleEntry = (): ScheduleEntry => ({ Dispatch_Date: '', Qty: '' })

export const inputOf = ({ Depot_Name, Dispatch_Date, Item_Qty }: DepotEntry): RowInput => ({
  Dispatch_Location: Depot_Name,
  Dispatch_Date: Dispatch_Date === IMMEDIATE ? '' : Dispatch_Date,
  Item_Qty,
})

export const stockAt = ({ DepotList }: Pick<IBCartLine, 'DepotList'>, depot: string) =>
  DepotList.findLast(({ Depot_Name }) => Depot_Name === depot)?.Depot_Stock ?? ''

/** The rows that hold a quantity, as they are sent. */
export const dispatchRowsOf = (inputs: readonly RowInput[], line: PlannedLine, isSplit = false) =>
  inputs
    .filter(({ Item_Qty }) => toNumber(Item_Qty) > 0)
    .map(({ Dispatch_Location, Dispatch_Date, Item_Qty }): DispatchRow => ({
      Current_Stock: stockAt(line, Dispatch_Location),
      Dispatch_Location,
      Dispatch_Date: Dispatch_Date || IMMEDIATE,
      Item_Qty,
      Item_Value: valueOf(Item_Qty, line.Price),
      TableData: isSplit ? '2' : '1',
      PlaceImmediate: Dispatch_Date ? '' : IMMEDIATE,
      IsOpportunity: Dispatch_Date ? 1 : 0,
      IsSplited: Number(isSplit),
    }))

export const undated = (inputs: readonly RowInput[]) => inputs.map((row) => ({ ...row, Dispatch_Date: '' }))

export const entryOf = (row: DispatchRow): DepotEntry => ({
  Item_Qty: row.Item_Qty,
  Item_Value: row.Item_Value,
  Dispatch_Date: row.Dispatch_Date,
  Depot_Name: row.Dispatch_Location,
  Sap_Info: '',
  IsSplited: row.IsSplited,
  IsOpportunity: row.IsOpportunity,
  Mat_UID: '',
  Is_Detail: 0,
})

/** What the rows, and the entries that stay beside them, have placed of a line, and what is left. */
export function runningTotals(
  line: PlannedLine,
  rows: readonly RowInput[],
  entries: readonly DepotEntry[] = [],
) {
  const PTD_Qty = totalOf([...rows, ...entries], 'Item_Qty')
  const Balance_Qty = getFixed(toNumber(line.Qty) - PTD_Qty)
  return {
    PTD_Qty,
    PTD_Value: valueOf(PTD_Qty, line.Price),
    Balance_Qty,
    Balance_Value: valueOf(Balance_Qty, line.Price),
  }
}

export type RunningTotals = ReturnType<typeof runningTotals>

export function depotProblem(rows: readonly DispatchRow[]) {
  if (rows.some(({ Dispatch_Location }) => !Dispatch_Location)) return 'Please Select Dispatch Location.'
  const depots = rows.filter((row) => !row.IsOpportunity).map((row) => row.Dispatch_Location)
  const repeated = depots.find((depot, index) => depots.indexOf(depot) < index)
  if (repeated) return `${repeated} Is Chosen Twice For Immediate Dispatch.`
}

export function releasedScheduleProblem(rows: readonly DispatchRow[], entries: readonly DepotEntry[]) {
  const isRepeated = (entry: DepotEntry) =>
    rows.some(
      (row) => row.Dispatch_Location === entry.Depot_Name && row.Dispatch_Date === entry.Dispatch_Date,
    )
  const repeated = entries.find(
    (entry) => isReleased(entry) && Number(entry.IsOpportunity) && isRepeated(entry),
  )
  if (repeated) return `${repeated.Depot_Name} Has Already Been Sent To SAP For ${repeated.Dispatch_Date}.`
}

/** Only an opportunity may leave a part of its quantity for later. */
export function balanceProblem({ Balance_Qty }: RunningTotals, line: Pick<IBCartLine, 'IsOpportunity'>) {
  if (Balance_Qty < 0) return 'Dispatch Quantity Cannot Be Greater Than Order Quantity.'
  if (Balance_Qty > 0 && !Number(line.IsOpportunity))
    return 'Dispatch Quantities Must Add Up To Order Quantity.'
}

export const filledSchedule = (schedule: readonly ScheduleEntry[]) =>
  schedule.filter(({ Qty }) => toNumber(Qty) > 0)

export function scheduleProblem(line: Pick<IBCartLine, 'Qty' | 'DispatchScheduleDetail'>) {
  const schedule = filledSchedule(line.DispatchScheduleDetail)
  if (!schedule.length) return 'Please Enter Dispatch Schedule.'
  if (schedule.some(({ Dispatch_Date }) => !Dispatch_Date)) return 'Please Select Schedule Date.'
  if (totalOf(schedule, 'Qty') > toNumber(line.Qty))
    return 'Scheduled Quantity Cannot Be Greater Than Order Quantity.'
}

/** A copy to fill in, with at least one entry. */
export const scheduleDraftOf = ({ DispatchScheduleDetail }: IBCartLine) =>
  DispatchScheduleDetail.length
    ? DispatchScheduleDetail.map(({ Dispatch_Date, Qty }) => ({ Dispatch_Date, Qty: String(Qty) }))
    : [blankScheduleEntry()]
