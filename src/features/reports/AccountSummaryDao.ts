import { serviceClient } from '@/core/service'
import { chartOf } from './charts/series'
import type { AccountSummaryRequest, AccountSummaryService } from './contract'

const { read } = serviceClient<AccountSummaryService>()

export async function getdata(request: AccountSummaryRequest) {
  const { Data } = await read('AccountSummary/GetPerformance', request, {
    OverDues: 'rows',
    NonDues: 'rows?',
  })
  return {
    ...Data,
    account_summary_overdue: chartOf('By days overdue', { Overdue: [Data.OverDues] }),
    account_summary_nondue: chartOf('By days until due', { 'Non-due': [Data.NonDues] }),
  }
}

export type AccountReport = Awaited<ReturnType<typeof getdata>>

export const GetAccountSummaryFile = async (request: AccountSummaryRequest & { Employee_Email: string }) =>
  (await read('AccountSummary/GetPerformanceFile', request, 'text')).Data
