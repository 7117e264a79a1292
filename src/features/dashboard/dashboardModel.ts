// One record and one filter for the dashboard's four routes, each of which has a screen of its own.
import { computed, shallowRef, watch } from 'vue'
import { showAlert } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { currentMatch } from '@/core/navigation'
import { getDashboard } from './DashboardDao'
import { ownRequest, requestFor } from './request'
import { DashBoardDrilldown, DashBoardDues, Dashboard, Menu } from './routes'

export const NO_DATA = 'No Data Found Against the selected Filter'

const { data: dashboardModel, state, load } = useLoader(getDashboard)
export { dashboardModel, state }

export const hasFigures = computed(() => !!dashboardModel.value?.YTD?.Main)
/** The carousel's page. */
export const shownPage = shallowRef(0)

const isOnDashboard = () =>
  [Menu, Dashboard, DashBoardDues, DashBoardDrilldown].some(({ name }) => name === currentMatch.value?.name)

async function setDashboardData(...args: Parameters<typeof getDashboard>) {
  await load(...args)
  if (!hasFigures.value && isOnDashboard()) void showAlert(NO_DATA)
}

/** Once there is a record, it stays until a filter replaces it. */
export async function loadOnce() {
  if (!dashboardModel.value && state.value !== 'loading') await setDashboardData(ownRequest(), 'start')
}

// The filter's controls would weigh on every start, so they come with its first opening.
const createFilter = async () => (await import('./dashboardFilter')).useDashboardFilter()
let filter: Awaited<ReturnType<typeof createFilter>> | undefined
let isFilterOpen = false

watch(currentMatch, () => isOnDashboard() || (filter = undefined))

export async function handleOpenDialog() {
  if (isFilterOpen) return
  isFilterOpen = true
  const selection = await askFilter().finally(() => (isFilterOpen = false))
  if (!selection) return
  const { lob, ...places } = selection
  await setDashboardData(requestFor({ LOB: lob, ...places }), 'filter')
}

async function askFilter() {
  filter ??= await createFilter()
  return isOnDashboard() ? filter.open() : undefined
}
