import { computed } from 'vue'
import { ArrayToCommaSep } from '@/core/lists'
import { useLoader } from '@/core/loader'
import { leadingNumber } from '@/core/money'
import { cameFrom, navTo, onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import { useThresholds, type Thresholds, type ThresholdSettings } from '@/ui/colours/thresholds'
import { isTotalId, itemsOf, type Legend } from '@/ui/heatmap/axes'
import type { Axes, AxesPage, AxesRequest, Drill } from '@/ui/heatmap/axesContract'
import { useHeatGrid, type Axis, type Label } from '@/ui/heatmap/heatGrid'
import { type Percentage, percentageText } from '@/ui/heatmap/percentages'
import { device } from '@/ui/page/device'

/** A heat map whose two axes the user chooses. */
export interface AxesMapDescription<Request extends AxesRequest, Cell> {
  title: string
  route: Route
  listRoute: Route
  /** Coming from one of these, the map is as it was left. */
  keptAfter: Route[]
  thresholds: ThresholdSettings
  /** The pickers open with the search with which they were left. */
  keepsSearch?: boolean
  getHeatMap(request: Request): Promise<AxesPage<Cell>>
  /** Makes the axes' names follow the request's other choices. */
  withAxisNames(request: Request): Request
  judge(cell: Cell, request: Request, thresholds: Thresholds): { percentage?: Percentage; colorType?: string }
  periodText(request: Request): string
  legend(request: Request): Legend
  /** Every label does, unless told otherwise. */
  leadsOn?(axis: keyof Axes, label: Label): boolean
  /** What a press leaves on the request, for its list and for the later loads. */
  markOf(label: Label): Partial<Request>
  handOver(request: Request & Drill, axisName: string, label: Label): void
  /** After each load. */
  announce?(request: Request): void
}

const placeOf = (xId: string, yId: string) => `${xId}|${yId}`

const productDisLimit = () => (device.isPhone ? 3 : 7)

/** `firstRequest` runs at each fresh arrival, so it is also where the screen forgets its last visit. */
export function useAxesMap<Request extends AxesRequest, Cell>(
  map: AxesMapDescription<Request, Cell>,
  firstRequest: () => Request | Promise<Request>,
) {
  const { thresholds, readThresholds, handleOpenColorBarDialog } = useThresholds(map.thresholds)
  // The menus show the request that the grid answers: after a failed load both stay as they were.
  const loader = useLoader(async (wanted: Request | Promise<Request>) => {
    const request = map.withAxisNames(await wanted)
    const page = await map.getHeatMap(request)
    const cells = new Map(page.Cells.map((cell) => [placeOf(cell.X_Axis_Id, cell.Y_Axis_Id), cell]))
    return { request, page, cells }
  })
  const shown = loader.data
  const RequestData = computed(() => shown.value?.request)
  let mark: Partial<Request> = {}

  const grid = useHeatGrid({
    axes: () => shown.value && { columns: axisOf('X_Axis', 'title'), rows: axisOf('Y_Axis', 'code') },
    paged: 'columns',
    pageSize: productDisLimit,
    keepsSearch: map.keepsSearch,
    cellOf,
  })

  function axisOf(axis: keyof Axes, pickedBy: Axis['pickedBy']): Axis {
    const { page } = shown.value!
    return {
      name: itemsOf(page[axis]),
      labels: page[`${axis}_Labels`].map(({ Id, Title }) => ({
        code: String(Id),
        title: String(Title ?? ''),
        isTotal: isTotalId(Id),
      })),
      pickedBy,
      leadsOn: (label) => map.leadsOn?.(axis, label) ?? true,
      press: (label) => openList(axis, label),
    }
  }

  function cellOf(row: Label, column: Label) {
    const { request, cells } = shown.value!
    const cell = cells.get(placeOf(column.code, row.code))
    if (!cell) return undefined
    const { percentage, colorType } = map.judge(cell, request, thresholds.value)
    return { colorType, percentage: leadingNumber(percentage), text: percentageText(percentage) }
  }

  function openList(Drill_type: keyof Axes, label: Label) {
    const { request, page } = shown.value!
    mark = map.markOf(label)
    const XArray = ArrayToCommaSep(grid.chosen.columns, '', 'NA')
    const YArray = ArrayToCommaSep(grid.chosen.rows, '', 'NA')
    map.handOver({ ...request, ...mark, Drill_type, XArray, YArray }, page[Drill_type], label)
    return navTo(map.listRoute)
  }

  async function show(wanted: Request | Promise<Request>) {
    const { request } = await loader.load(wanted)
    grid.reset()
    map.announce?.(request)
  }

  async function setData() {
    loader.clear()
    mark = {}
    await Promise.all([readThresholds(), show(firstRequest())])
  }

  onRouteMatched(map.route, async () => {
    if (!cameFrom(...map.keptAfter) || !shown.value) await setData()
  })

  return {
    /** Nothing until a page has arrived. */
    RequestData,
    SetPageData: (changes: Partial<Request>) => show({ ...RequestData.value!, ...mark, ...changes }),
    /** For `AxesMap`. */
    view: computed(() => {
      const request = RequestData.value
      return {
        title: map.title,
        subtitle: request && map.periodText(request),
        legend: request && map.legend(request),
        thresholds: thresholds.value,
        hasFailed: loader.state.value === 'failed',
        grid,
        retry: setData,
        openColours: () => handleOpenColorBarDialog(grid.percentages()),
      }
    }),
  }
}

export type AxesMapView = ReturnType<typeof useAxesMap>['view']['value']
