import { showToast, whileBusy } from '@/core/feedback'
import { serviceClient, type ReadOptions } from '@/core/service'
import type { DashboardRequest, DashboardService } from './contract'

const { read } = serviceClient<DashboardService>()

const OPTIONS = {
  start: { onRefusal() {} },
  filter: { onNoAnswer: (text) => showToast(text) },
} satisfies Record<string, ReadOptions>

const TIME_LIMIT = 60_000

/**
 * Never blocks, or it would keep a seller from his order, and goes on from one of the dashboard's routes to another.
 * Only what the user has asked for through the filter shows that it is under way, and tells of a failure.
 */
export async function getDashboard(request: DashboardRequest, occasion: keyof typeof OPTIONS) {
  const period = ['record?', { Lines: 'rows?' }] as const
  const options = { ...OPTIONS[occasion], background: 'unseen', timeLimit: TIME_LIMIT } as const
  const reading = read('Dashboard/GetDashboard', request, { YTD: period, MTD: period }, options)
  return (await (occasion === 'filter' ? whileBusy(() => reading, 'line') : reading)).Data
}
