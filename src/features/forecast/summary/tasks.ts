// What the forecasts' summaries have in common.
import { monthText, type NamedMonth } from '@/core/dates'
import { placeName, userData } from '@/core/user'
import type { Acting } from '@/planning/acting'
import { holderText } from '@/planning/planStatus'
import type { RequestLine } from '@/ui/workflows/requestLists'
import { ERROR, statusWord } from '../status'
import type { SummaryReply, SummaryRequest, SummaryRow, TaskRow } from './contract'

export const summaryRequestOf = ({ role, level }: Acting): SummaryRequest => ({
  Employee_Code: userData.value.Employee_Code,
  Employee_Role: role,
  Location_Type: level,
})

function statusOf({ Overall_Status }: TaskRow, list: string): RequestLine['status'] {
  if (list === 'Error') return ERROR
  return Overall_Status == null ? undefined : statusWord(Overall_Status)
}

/** For the plan that opens from a task. */
export const errorOf = ({ Remark }: TaskRow, list: string) => (list === 'Error' ? (Remark ?? '') : undefined)

const peopleOf = ({ Pending_With_Emp_Name: name }: TaskRow, list: string) =>
  list === 'Completed' && name ? `By ${name}` : holderText(name)

export const taskLine = <Row extends TaskRow>(row: Row, list: string): RequestLine => ({
  code: row.Loc_Code,
  name: row.Loc_Name || placeName(row.Loc_Code),
  figure: monthText(row.Month, row.Year),
  details: [row.Remark ? '' : peopleOf(row, list)],
  remark: row.Remark,
  status: statusOf(row, list),
})

/** While a period is reopened, a pending task of another month is refused with this text. */
export function reopenRefusal(row: SummaryRow, list: string, summary: SummaryReply | undefined) {
  if (list !== 'MyPending' || String(summary?.Reopen_Flag) !== '1') return undefined
  if (monthText(row.Month) === monthText(summary!.Working_Month)) return undefined
  const { Month, Year } = offeredMonth(summary!)
  return `Period reopen for ${Month} - ${Year}`
}

/** For a new forecast: the reopened month, where there is one. */
export const offeredMonth = (summary: SummaryReply): NamedMonth =>
  summary.Reopen_Month
    ? { Month: summary.Reopen_Month, Year: summary.Reopen_Year }
    : { Month: summary.Working_Month, Year: summary.Working_Year }
