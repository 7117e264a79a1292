// One record and one filter for the dashboard's four routes, each of which has a screen of its own.
import { computed, shallowRef } from 'vue'
import { showAlert } from '@/core/feedback'
import { useLoader } from '@/core/loader'
import { currentMatch } from '@/core/navigation'
import { areaText } from '@/filters/scope'
import { getDashboard } from './DashboardDao'
import { ownRequest, requestFor } from './request'
import { DashBoardDrilldown, DashBoardDues, Dashboard, Menu } from './routes'

export const NO_DATA = 'No Data Found Against the selected Filter'

const { data, state, readAt, isOfToday, load } = useLoader(
  async (...asked: Parameters<typeof getDashboard>) => ({
    request: asked[0],
    record: await getDashboard(...asked),
  }),
)
export { state }
export const dashboardModel = computed(() => data.value?.record)
/** The day of the figures. */
export const dashboardDate = computed(() => readAt.value ?? new Date())
export const dashboardArea = computed(() => data.value && areaText(data.value.request))

export const hasFigures = computed(() => !!dashboardModel.value?.YTD?.Main)
/** The carousel's page. */
export const shownPage = shallowRef(0)

const isOnDashboard = () =>
  [Menu, Dashboard, DashBoardDues, DashBoardDrilldown].some(({ name }) => name === currentMatch.value?.name)

async function setDashboardData(...args: Parameters<typeof getDashboard>) {
  await load(...args)
  if (!hasFigures.value && isOnDashboard()) void showAlert(NO_DATA)
}

/** Once there is a record, it stays until a filter replaces it, or another day begins. */
export async function loadOnce() {
  if (state.value === 'loading' || isOfToday()) return
  await setDashboardData(data.value?.request ?? ownRequest(), 'start')
}

// The filter's controls would weigh on every start, so they come with its first opening.
const createFilter = async () => (await import('./dashboardFilter')).useDashboardFilter()
let filter: Awaited<ReturnType<typeof createFilter>> | undefined
let isCreating = false

export async function handleOpenDialog() {
  if (isCreating) return
  if (!filter) {
    isCreating = true
    filter = await createFilter().finally(() => (isCreating = false))
  }
  if (!isOnDashboard()) return
  await filter.open(({ lob, ...places }) => setDashboardData(requestFor({ LOB: lob, ...places }), 'filter'))
}
