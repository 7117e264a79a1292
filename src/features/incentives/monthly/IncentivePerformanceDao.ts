import type { Figure } from '@/core/money'
import { bringIntoShape } from '@/core/replyShape'
import { serviceClient } from '@/core/service'
import { userData } from '@/core/user'
import type {
  IncentivePerformanceService,
  MonthlyIncentiveRecord,
  OwnRequest,
  PeopleRequest,
  PeriodRequest,
  TeamRequest,
} from './contract'

const { read, write } = serviceClient<IncentivePerformanceService>()

const RECORD = { IsSetGoal: 'flag', SlabInfo: 'rows', SlabAndWorkingArr: 'rows?' } as const
const MONTHS = { MyPerformanceArr: ['rows', { SlabAndWorkingArr: 'rows?' }] } as const

export function ownRequest(): OwnRequest {
  const { Employee_Code, Role } = userData.value
  return { Employee_Code, Role }
}

export const findAll = async () => (await read('IncentivePerformance/findAll', ownRequest(), RECORD)).Data

export const SetIncentiveGoal = (Target_Collection: Figure) =>
  write('IncentivePerformance/SetIncentiveGoal', {
    Employee_Code: userData.value.Employee_Code,
    Target_Collection,
  })

/** Gives the refreshed record, which is read where the reply doesn't bring it. */
export async function ResetIncentiveGoal() {
  const reply: { Data: unknown } = await write('IncentivePerformance/ResetIncentiveGoal', ownRequest())
  return bringIntoShape<MonthlyIncentiveRecord>(reply, RECORD) ? reply.Data : findAll()
}

export const GetMyPerformance = async (request: PeriodRequest) =>
  (await read('IncentivePerformance/GetMyPerformance', request, MONTHS)).Data.MyPerformanceArr

export const GetMemberPerformance = async (request: TeamRequest & { EmployeeId: string }) =>
  (await read('IncentivePerformance/GetMemberPerformance', request, MONTHS)).Data.MyPerformanceArr

export const GetTeamPerformanceDetail = async (request: TeamRequest) =>
  (await read('IncentivePerformance/GetTeamPerformanceDetail', request, { MyTeamPerformanceArr: 'rows' }))
    .Data

export const downloadFileMyPerformance = async (request: PeriodRequest) =>
  (await read('IncentivePerformance/downloadFileMyPerformance', request, 'text')).Data

export const downloadFileTeamPerformance = async (request: TeamRequest) =>
  (await read('IncentivePerformance/downloadFileTeamPerformance', request, 'text')).Data

export const GetPeople = async (request: PeopleRequest) =>
  (await read('IncentivePerformance/GetPeople', request, { PeopleArr: 'rows' })).Data.PeopleArr
