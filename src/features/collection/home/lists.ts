// What the current home and the first version's have in common.
import { monthText } from '@/core/dates'
import { roleMapping } from '@/core/roles'
import { placeName, userData } from '@/core/user'
import type { Titled } from '@/core/userRecord'
import { holderText, planStatus } from '@/planning/planStatus'
import { MY_PENDING, type RequestLine } from '@/ui/workflows/requestLists'
import { GetCollectionSummaryCount, GetCollectionSummaryDetails } from '../CollectionPlanDao'
import type { CountRequest, PlanList, PlanRow } from '../contract'

export const PLAN_LISTS: Record<PlanList, string> = {
  PENDING: MY_PENDING,
  PROCESS: 'In Progress',
  COMPLETE: 'Completed',
  REJECT: 'Sent back',
}

const WHOLE_COUNTRY: Titled = { Id: 'NA', Title: 'All India' }

export const areasOf = (role: string, locations: Titled[]) =>
  roleMapping[role] === 'All' ? [WHOLE_COUNTRY] : locations

/** `counted` may say less than the lists hold, so that each of them is asked for. */
export async function readLists(empRole: string, listed: CountRequest, counted = listed) {
  const rowsOf = (reqType: PlanList) =>
    GetCollectionSummaryDetails({ empCode: userData.value.Employee_Code, reqType, empRole, ...listed })
  const [{ areaCount }, pending, PROCESS, COMPLETE, REJECT] = await Promise.all([
    GetCollectionSummaryCount(counted),
    rowsOf('PENDING'),
    rowsOf('PROCESS'),
    rowsOf('COMPLETE'),
    rowsOf('REJECT'),
  ])
  const { Status_Details: PENDING, Working_Month, Working_Year } = pending
  return {
    PENDING,
    PROCESS: PROCESS.Status_Details,
    COMPLETE: COMPLETE.Status_Details,
    REJECT: REJECT.Status_Details,
    Working_Month,
    Working_Year,
    areaCount,
  }
}

export type PlanLists = Awaited<ReturnType<typeof readLists>>

export const planLine = (row: PlanRow): RequestLine => ({
  code: row.areaCode,
  name: row.areaName || placeName(row.areaCode),
  figure: monthText(row.Month, row.Year),
  details: [row.rejectReason ? '' : holderText(row.pendingWith)],
  remark: row.rejectReason,
  status: row.status ? planStatus(row.status) : undefined,
})
