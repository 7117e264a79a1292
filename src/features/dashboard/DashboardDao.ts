import { showToast } from '@/core/feedback'
import { serviceClient, type ReadOptions } from '@/core/service'
import { UNREACHED } from '@/device/http'
import type { DashboardRequest, DashboardService } from './contract'

const { read } = serviceClient<DashboardService>()

// Neither blocks: the dashboard must never keep a seller from his order.
const OPTIONS = {
  start: { background: 'unseen', onRefusal() {} },
  filter: { background: 'line', onNoAnswer: () => showToast(UNREACHED) },
} satisfies Record<string, ReadOptions>

const TIME_LIMIT = 60_000

/** Only a failure of what the user has asked for through the filter is told. */
export async function getDashboard(request: DashboardRequest, occasion: keyof typeof OPTIONS) {
  const period = ['record?', { Lines: 'rows?' }] as const
  const options = { ...OPTIONS[occasion], timeLimit: TIME_LIMIT }
  return (await read('Dashboard/GetDashboard', request, { YTD: period, MTD: period }, options)).Data
}
