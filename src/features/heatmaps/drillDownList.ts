import { computed, shallowRef } from 'vue'
import type { Handover } from '@/core/handover'
import { onRouteMatched, orGoBack } from '@/core/navigation'
import type { Route } from '@/core/route'
import { useReport } from '@/features/reports/pieces'
import { useThresholds, type Thresholds, type ThresholdSettings } from '@/ui/colours/thresholds'
import { downloadAddress } from '@/ui/files/addresses'
import { itemsOf, listedAxis, rowTitle, type Legend } from '@/ui/heatmap/axes'
import type { AxesRequest, AxesRow, Drill } from '@/ui/heatmap/axesContract'
import type { ListContent, ColouredListDescription } from '@/ui/heatmap/colouredList'

/** The figures behind one label of a map with chosen axes. */
export interface AxesListDescription<Request extends AxesRequest & Drill, Row extends AxesRow> {
  route: Route
  handover: Handover<Request>
  thresholds: ThresholdSettings
  read(request: Request): Promise<Row[]>
  fileAddress(request: Request): Promise<string>
  /** There are no rows until they are read. */
  title(request: Request, rows: readonly Row[]): string
  periodText(request: Request): string
  legend(request: Request): Legend
  /** The rows as they are shown, and their total. */
  layOut(received: readonly Row[], request: Request): { rows: readonly Row[]; total: Row }
  columns(request: Request): Omit<ColouredListDescription<Row>, 'nameOf'>
  colourOf(row: Row, request: Request, thresholds: Thresholds): string | undefined
}

export function useAxesList<Request extends AxesRequest & Drill, Row extends AxesRow>(
  list: AxesListDescription<Request, Row>,
) {
  const { thresholds, readThresholds } = useThresholds(list.thresholds)
  const { shown, state, load, clear, retry } = useReport(list.read)
  const handedOver = shallowRef<Request>()
  const RequestData = computed(() => shown.value?.request ?? handedOver.value)

  onRouteMatched(list.route, async () => {
    clear()
    handedOver.value = orGoBack(list.handover.value)
    await Promise.all([readThresholds(), load(handedOver.value)])
  })

  const content = computed((): ListContent<Row & { colorType?: string }> | undefined => {
    if (!shown.value) return undefined
    const { request, model } = shown.value
    const { rows, total } = list.layOut(model, request)
    const coloured = (row: Row) => ({ ...row, colorType: list.colourOf(row, request, thresholds.value) })
    return {
      list: { ...list.columns(request), nameOf: (row) => rowTitle(row, request) },
      rows: rows.map(coloured),
      total: coloured(total),
    }
  })

  async function onDownloadPress() {
    const address = await list.fileAddress(RequestData.value!)
    if (address) await downloadAddress(address)
  }

  return {
    RequestData,
    load,
    /** For `AxesList`. */
    view: computed((): AxesListView<Row> | undefined => {
      const request = RequestData.value
      if (!request) return undefined
      return {
        title: list.title(request, shown.value?.model ?? []),
        subtitle: list.periodText(request),
        label: itemsOf(listedAxis(request)),
        legend: list.legend(request),
        thresholds: thresholds.value,
        content: content.value,
        hasFailed: state.value === 'failed',
        retry,
        onDownloadPress,
      }
    }),
  }
}

export interface AxesListView<Row> {
  title: string
  subtitle: string
  label: string
  legend: Legend
  thresholds: Thresholds
  content?: ListContent<Row & { colorType?: string }>
  hasFailed: boolean
  retry: () => unknown
  onDownloadPress: () => unknown
}
