// Planning which depots dispatch a line, how much and when.
import { getFixed, toNumber } from '@/core/money'
import type { Fault } from '@/ui/forms/description'
import type { DepotEntry, DispatchRow, IBCartLine, ScheduleEntry, SubmittedRecord } from './contract'
import {
  IMMEDIATE,
  isReleased,
  priceOf,
  standingEntries,
  takenEntries,
  totalOf,
  unreleasedOf,
  valueOf,
} from './rules'

/** A dispatch row while it is filled in. Without a date it is dispatched at once. */
export interface RowInput {
  Dispatch_Location: string
  Dispatch_Date: string
  Item_Qty: string
  Checkselected?: boolean
  /** The entry that it was opened with. */
  entry?: DepotEntry
}

type PlannedLine = Pick<IBCartLine, 'Qty' | 'Price' | 'Total_Order_Price' | 'DepotList'>

export const blankRow = (): RowInput => ({
  Dispatch_Location: '',
  Dispatch_Date: '',
  Item_Qty: '',
  Checkselected: false,
})

export const blankScheduleEntry = (): ScheduleEntry => ({ Dispatch_Date: '', Qty: '' })

export const inputOf = (entry: DepotEntry): RowInput => ({
  Dispatch_Location: entry.Depot_Name,
  Dispatch_Date: entry.Dispatch_Date === IMMEDIATE ? '' : entry.Dispatch_Date,
  Item_Qty: entry.Item_Qty,
  entry,
})

export const stockAt = ({ DepotList }: Pick<IBCartLine, 'DepotList'>, depot: string) =>
  DepotList.findLast(({ Depot_Name }) => Depot_Name === depot)?.Depot_Stock ?? ''

export const isFilled = ({ Item_Qty }: RowInput) => toNumber(Item_Qty) > 0

export const filledRows = (inputs: readonly RowInput[]) => inputs.filter(isFilled)

/** The rows that hold a quantity, as they are sent. */
export const dispatchRowsOf = (inputs: readonly RowInput[], line: PlannedLine, isSplit = false) =>
  filledRows(inputs).map(({ Dispatch_Location, Dispatch_Date, Item_Qty, entry }): DispatchRow => ({
    Current_Stock: stockAt(line, Dispatch_Location),
    Dispatch_Location,
    Dispatch_Date: Dispatch_Date || IMMEDIATE,
    Item_Qty,
    Item_Value: valueOf(Item_Qty, priceOf(line)),
    TableData: isSplit ? '2' : '1',
    PlaceImmediate: Dispatch_Date ? '' : IMMEDIATE,
    IsOpportunity: Dispatch_Date ? 1 : 0,
    IsSplited: isSplit ? 1 : (entry?.IsSplited ?? 0),
    ...(entry && {
      Is_SendToSap: entry.Is_SendToSap,
      Sap_Info: entry.Sap_Info,
      Mat_UID: entry.Mat_UID,
      Is_Detail: entry.Is_Detail,
    }),
  }))

export const undated = (inputs: readonly RowInput[]) => inputs.map((row) => ({ ...row, Dispatch_Date: '' }))

export const entryOf = (row: DispatchRow): DepotEntry => ({
  Item_Qty: row.Item_Qty,
  Item_Value: row.Item_Value,
  Dispatch_Date: row.Dispatch_Date,
  Depot_Name: row.Dispatch_Location,
  Sap_Info: row.Sap_Info ?? '',
  IsSplited: row.IsSplited,
  IsOpportunity: row.IsOpportunity,
  Mat_UID: row.Mat_UID ?? '',
  Is_Detail: row.Is_Detail ?? 0,
})

/** A submitted record is listed like a released entry. */
export type ListedEntry = DepotEntry & { isRecord?: boolean }

const standsFor = (record: SubmittedRecord, entry: DepotEntry) =>
  record.Dispatch_Location === entry.Depot_Name &&
  toNumber(record.Item_Qty) === toNumber(entry.Item_Qty) &&
  String(record.Sap_SO ?? '') === String(entry.Sap_SO ?? '')

const listed = (record: SubmittedRecord, entry?: DepotEntry): ListedEntry => ({
  Depot_Name: record.Dispatch_Location,
  Dispatch_Date: entry?.Dispatch_Date ?? '',
  Item_Qty: String(record.Item_Qty),
  Item_Value: record.Item_Value,
  Sap_SO: record.Sap_SO,
  Is_SendToSap: 1,
  Sap_Info: '',
  IsSplited: 0,
  IsOpportunity: 0,
  Mat_UID: '',
  Is_Detail: 0,
  isRecord: true,
})

/** What can't be planned anew. A dispatch that is both a record and an entry counts once. */
export function submittedOf({
  Submitted_Records,
  Order_Detail_List,
}: Pick<IBCartLine, 'Submitted_Records' | 'Order_Detail_List'>): ListedEntry[] {
  const taken = takenEntries(Order_Detail_List)
  const records = (Submitted_Records ?? []).filter(
    (record) => !unreleasedOf(Order_Detail_List).some((entry) => standsFor(record, entry)),
  )
  return [
    ...records.map((record) =>
      listed(
        record,
        taken.find((entry) => standsFor(record, entry)),
      ),
    ),
    ...taken.filter((entry) => !records.some((record) => standsFor(record, entry))),
  ]
}

/** All of a line's, refused ones too. One that is both a record and an entry is listed as the entry, which tells more. */
export const dispatchesOf = ({ Submitted_Records, Order_Detail_List }: IBCartLine): ListedEntry[] => [
  ...(Submitted_Records ?? [])
    .filter((record) => !Order_Detail_List.some((entry) => standsFor(record, entry)))
    .map((record) => listed(record)),
  ...Order_Detail_List,
]

/** What the rows, and the entries that stay beside them, have placed of a line, and what is left. */
export function runningTotals(
  line: Omit<PlannedLine, 'DepotList'>,
  rows: readonly RowInput[],
  entries: readonly DepotEntry[] = [],
) {
  const PTD_Qty = totalOf([...rows, ...entries], 'Item_Qty')
  const Balance_Qty = getFixed(toNumber(line.Qty) - PTD_Qty)
  return {
    PTD_Qty,
    PTD_Value: getFixed(valueOf(totalOf(rows, 'Item_Qty'), priceOf(line)) + totalOf(entries, 'Item_Value')),
    Balance_Qty,
    Balance_Value: valueOf(Balance_Qty, priceOf(line)),
  }
}

export type RunningTotals = ReturnType<typeof runningTotals>

/** The totals that a line carries. Its own `Balance_Qty` is another figure: what the ERP has not taken. */
export function carriedTotals(line: Omit<PlannedLine, 'DepotList'>, entries: readonly DepotEntry[]) {
  const { Balance_Qty, ...totals } = runningTotals(line, [], entries)
  return totals
}

/** Everything that holds a part of the line's quantity. */
export const placedOf = (line: Pick<IBCartLine, 'Submitted_Records' | 'Order_Detail_List'>) => [
  ...submittedOf(line),
  ...standingEntries(unreleasedOf(line.Order_Detail_List)),
]

/** Under which a field of a dispatch row, or of a schedule entry, is marked. */
export const rowMarkOf = (index: number, member: keyof RowInput) => `Dispatch ${index} ${member}`
export const scheduleMarkOf = (index: number, member: keyof ScheduleEntry) => `Schedule ${index} ${member}`

const isImmediate = (row: RowInput) => isFilled(row) && !row.Dispatch_Date

/** Of the first row that has a problem. */
export function rowFault(
  rows: readonly RowInput[],
  member: keyof RowInput,
  problemOf: (row: RowInput, index: number) => string | false,
): Fault | undefined {
  for (const [index, row] of rows.entries()) {
    const message = problemOf(row, index)
    if (message) return { path: rowMarkOf(index, member), message }
  }
}

/** The rows that are `standing` beside them can't be changed here. */
export function depotFault(rows: readonly RowInput[], standing: readonly RowInput[] = []) {
  const isRepeated = (row: RowInput, index: number) =>
    isImmediate(row) &&
    [...standing, ...rows.slice(0, index)].some(
      (other) => isImmediate(other) && other.Dispatch_Location === row.Dispatch_Location,
    )
  return (
    rowFault(
      rows,
      'Dispatch_Location',
      (row) => isFilled(row) && !row.Dispatch_Location && 'Please Select Dispatch Location.',
    ) ??
    rowFault(
      rows,
      'Dispatch_Location',
      (row, index) =>
        isRepeated(row, index) && `${row.Dispatch_Location} Is Chosen Twice For Immediate Dispatch.`,
    )
  )
}

export function releasedScheduleFault(rows: readonly RowInput[], entries: readonly DepotEntry[]) {
  const released = entries.filter((entry) => isReleased(entry) && Number(entry.IsOpportunity))
  return rowFault(
    rows,
    'Dispatch_Date',
    ({ Dispatch_Location, Dispatch_Date }) =>
      released.some(
        (entry) => entry.Depot_Name === Dispatch_Location && entry.Dispatch_Date === Dispatch_Date,
      ) && `${Dispatch_Location} Has Already Been Sent To SAP For ${Dispatch_Date}.`,
  )
}

/** Only an opportunity may leave a part of its quantity for later. */
function balanceProblem({ Balance_Qty }: RunningTotals, line: Pick<IBCartLine, 'IsOpportunity'>) {
  if (Balance_Qty < 0) return 'Dispatch Quantity Cannot Be Greater Than Order Quantity.'
  if (Balance_Qty > 0 && !Number(line.IsOpportunity))
    return 'Dispatch Quantities Must Add Up To Order Quantity.'
}

/** The last quantity is the one to look at. Where no row has any, it is that `otherwise`. */
export function balanceFault(
  totals: RunningTotals,
  line: Pick<IBCartLine, 'IsOpportunity'>,
  rows: readonly RowInput[],
  otherwise = rowMarkOf(0, 'Item_Qty'),
): Fault | undefined {
  const message = balanceProblem(totals, line)
  const index = rows.findLastIndex(isFilled)
  return message ? { path: index < 0 ? otherwise : rowMarkOf(index, 'Item_Qty'), message } : undefined
}

const isScheduled = ({ Qty }: ScheduleEntry) => toNumber(Qty) > 0

export const filledSchedule = (schedule: readonly ScheduleEntry[]) => schedule.filter(isScheduled)

export function scheduleFault({
  Qty,
  DispatchScheduleDetail: schedule,
}: Pick<IBCartLine, 'Qty' | 'DispatchScheduleDetail'>): Fault | undefined {
  const last = schedule.findLastIndex(isScheduled)
  if (last < 0) {
    const path = scheduleMarkOf(0, schedule[0]?.Dispatch_Date ? 'Qty' : 'Dispatch_Date')
    return { path, message: 'Please Enter Dispatch Schedule.' }
  }
  const undatedOne = schedule.findIndex((entry) => isScheduled(entry) && !entry.Dispatch_Date)
  if (undatedOne >= 0)
    return { path: scheduleMarkOf(undatedOne, 'Dispatch_Date'), message: 'Please Select Schedule Date.' }
  if (totalOf(filledSchedule(schedule), 'Qty') > toNumber(Qty))
    return {
      path: scheduleMarkOf(last, 'Qty'),
      message: 'Scheduled Quantity Cannot Be Greater Than Order Quantity.',
    }
}

/** A copy to fill in, with at least one entry. */
export const scheduleDraftOf = ({ DispatchScheduleDetail }: IBCartLine) =>
  DispatchScheduleDetail.length
    ? DispatchScheduleDetail.map((entry) => ({ ...entry, Qty: String(entry.Qty) }))
    : [blankScheduleEntry()]
