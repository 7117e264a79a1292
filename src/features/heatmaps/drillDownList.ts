import { computed, shallowRef } from 'vue'
import { cameFrom, onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import { useReport } from '@/features/reports/pieces'
import type { Bands } from '@/ui/colours/colour'
import { useThresholds, type Thresholds, type ThresholdSettings } from '@/ui/colours/thresholds'
import { downloadAddress } from '@/ui/files/addresses'
import type { ColouredListDescription, ListContent } from '@/ui/heatmap/colouredList'
import type { Legend } from '@/ui/heatmap/legend'
import type { Scope } from '@/ui/page/scope'

/** The rows as they are shown, with what the request alone couldn't say. */
export interface ListReply<Row> {
  title?: string | null
  /** In the stead of the request's, where the rows are of one of its places. */
  area?: string | null
  rows: readonly Row[]
  total?: Row
}

/** The figures behind a label of a map, or behind a row of another list. */
export interface ListDescription<Args, Request, Row> {
  /** From what the map has handed over. */
  requestOf(args: Args): Request
  /** Coming from one of these, the list is as it was left. */
  keptAfter?: Route[]
  thresholds: ThresholdSettings
  /** What the rows are, in the plural. */
  items(request: Request): string
  title(request: Request): string
  scope(request: Request): Scope
  legend(request: Request): Legend
  read(request: Request): Promise<ListReply<Row>>
  fileAddress?(request: Request): Promise<string | null>
  columns(request: Request): ColouredListDescription<Row>
  colourOf(row: Row, request: Request, thresholds: Thresholds): string | undefined
  /** Makes the rows buttons. */
  open?(row: Row, request: Request): unknown
}

/** `listFor` tells which list these arguments of the route ask for. */
export function useDrillDownList<Args, Request, Row>(
  route: Route<Args>,
  listFor: (args: Args) => ListDescription<Args, Request, Row>,
) {
  const list = shallowRef<ListDescription<Args, Request, Row>>()
  const handedOver = shallowRef<Request>()
  const { shown, state, load, clear, retry } = useReport((request: Request) => list.value!.read(request))
  const RequestData = computed(() => shown.value?.request ?? handedOver.value)

  onRouteMatched(route, async (args) => {
    const wanted = listFor(args)
    const request = wanted.requestOf(args)
    if (cameFrom(...(wanted.keptAfter ?? [])) && shown.value) return
    clear()
    list.value = wanted
    handedOver.value = request
    await Promise.all([useThresholds(wanted.thresholds).readThresholds(), load(request)])
  })

  const thresholds = computed(() => list.value && useThresholds(list.value.thresholds).thresholds.value)

  // Apart from the view, so that a reload that has only begun doesn't rebuild the list and scroll it to its top.
  const content = computed((): ListContent<Row & { colorType?: string }> | undefined => {
    if (!list.value || !thresholds.value || !shown.value) return undefined
    const { columns, colourOf } = list.value
    const { request, model } = shown.value
    const inForce = thresholds.value
    const coloured = (row: Row) => ({ ...row, colorType: colourOf(row, request, inForce) })
    return {
      list: columns(request),
      rows: model.rows.map(coloured),
      total: model.total && coloured(model.total),
    }
  })

  async function onDownloadPress() {
    const address = await list.value!.fileAddress!(RequestData.value!)
    if (address) await downloadAddress(address)
  }

  return {
    RequestData,
    load,
    /** For `DrillDownList`. */
    view: computed((): DrillDownListView<Row> | undefined => {
      const request = RequestData.value
      if (!list.value || !thresholds.value || !request) return undefined
      const { title, items, scope, legend, open, fileAddress } = list.value
      const reply = shown.value?.model
      const asked = scope(request)
      return {
        title: reply?.title ?? title(request),
        scope: { ...asked, area: reply?.area || asked.area },
        items: items(request),
        legend: legend(request),
        bands: list.value.thresholds.bandsOf(thresholds.value),
        content: content.value,
        hasFailed: state.value === 'failed',
        retry,
        onPress: open && ((row) => open(row, request)),
        onDownloadPress: fileAddress && onDownloadPress,
      }
    }),
  }
}

export interface DrillDownListView<Row> {
  title: string
  items: string
  scope: Scope
  legend: Legend
  bands: Bands
  content?: ListContent<Row & { colorType?: string }>
  hasFailed: boolean
  retry: () => unknown
  onPress?: (row: Row) => unknown
  onDownloadPress?: () => unknown
}
