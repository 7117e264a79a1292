// What the current home and the first version's have in common.
import { monthText } from '@/core/dates'
import { roleMapping } from '@/core/roles'
import { userData } from '@/core/user'
import type { Titled } from '@/core/userRecord'
import type { RequestLine } from '@/ui/workflows/requestLists'
import { GetCollectionSummaryCount, GetCollectionSummaryDetails } from '../CollectionPlanDao'
import type { CountRequest, PlanList, PlanRow } from '../contract'
import { statusChip } from '../status'

export const PLAN_LISTS: Record<PlanList, string> = {
  PENDING: 'My Pending',
  PROCESS: 'In Progress',
  COMPLETE: 'Completed',
  REJECT: 'Rejected',
}

const WHOLE_COUNTRY: Titled = { Id: 'NA', Title: 'All India' }

export const areasOf = (role: string, locations: Titled[]) =>
  roleMapping[role] === 'All' ? [WHOLE_COUNTRY] : locations

/** A list that is counted as empty isn't asked for. The pending one always is: it names the working month. */
export async function readLists(empRole: string, area: CountRequest) {
  const counts = await GetCollectionSummaryCount(area)
  const details = (reqType: PlanList) =>
    GetCollectionSummaryDetails({ empCode: userData.value.Employee_Code, reqType, empRole, ...area })
  const rowsOf = async (list: PlanList) =>
    Number(counts[list]) === 0 ? [] : (await details(list)).Status_Details
  const [{ Status_Details: PENDING, Working_Month, Working_Year }, PROCESS, COMPLETE, REJECT] =
    await Promise.all([details('PENDING'), rowsOf('PROCESS'), rowsOf('COMPLETE'), rowsOf('REJECT')])
  return { PENDING, PROCESS, COMPLETE, REJECT, Working_Month, Working_Year, areaCount: counts.areaCount }
}

export type PlanLists = Awaited<ReturnType<typeof readLists>>

/** Nobody needs to be told that his own tasks are with him. */
const holderOf = ({ pendingWith }: PlanRow) =>
  pendingWith && pendingWith !== userData.value.Employee_Name ? `With ${pendingWith}` : ''

export const planLine = (row: PlanRow): RequestLine => ({
  code: row.areaCode,
  name: row.areaName ?? row.areaCode,
  figure: monthText(row.Month, row.Year),
  details: [row.rejectReason ? '' : holderOf(row)],
  remark: row.rejectReason,
  status: row.status ? statusChip(row.status) : undefined,
})
