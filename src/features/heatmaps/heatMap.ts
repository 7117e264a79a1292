import { computed } from 'vue'
import { placeNote } from '@/core/handover'
import { ArrayToCommaSep } from '@/core/lists'
import { useLoader } from '@/core/loader'
import { leadingNumber } from '@/core/money'
import { cameFrom, onRouteMatched } from '@/core/navigation'
import type { Route } from '@/core/route'
import { useThresholds, type Thresholds, type ThresholdSettings } from '@/ui/colours/thresholds'
import { useHeatGrid, type Axis, type GridDescription, type Label, type Side } from '@/ui/heatmap/heatGrid'
import type { Legend } from '@/ui/heatmap/legend'
import { percentageText, type Percentage } from '@/ui/heatmap/percentages'
import type { Scope } from '@/ui/page/scope'

/** An axis takes its picker and its lists along to whichever side of the grid its labels stand on. */
export interface MapAxis<Id> extends Omit<Axis, 'press'> {
  id: Id
  /** In place of the map's own. */
  pickedBy?: keyof Label
}

/** A map's reply as a grid. */
export interface Layout<Cell, Id extends string> {
  rows: MapAxis<Id>
  columns: MapAxis<Id>
  cellOf(row: Label, column: Label): Cell | undefined
  /** In place of the map's own. */
  paged?: Side
}

export interface Press<Id extends string> {
  axis: Id
  label: Label
  /** The codes that each axis' picker has confirmed, or "NA". */
  chosen: Record<Id, string>
}

/** One heat map: what it asks for, how that reads, and where its labels lead. */
export interface MapDescription<Request, Cell, Id extends string> extends Pick<
  GridDescription,
  'pageSize' | 'keepsSearch'
> {
  paged: Side
  title: string
  route: Route
  /** These axes have a picker, which searches this member of their labels. */
  pickers?: Partial<Record<Id, keyof Label>>
  /** Coming from one of these, the map is as it was left. */
  keptAfter: Route[]
  thresholds: ThresholdSettings
  /** A new reply is shown from the page on which the last one was left, also at the next visit. */
  keepsPage?: boolean
  /** Makes the axes' names follow the request's other choices, where the user chooses the axes. */
  withAxisNames?(request: Request): Request
  /** Nothing takes the grid away; a failure leaves it as it was. */
  read(request: Request): Promise<Layout<Cell, Id> | undefined>
  percentageOf(cell: Cell, request: Request): Percentage | undefined
  colourOf(cell: Cell, request: Request, thresholds: Thresholds): string | undefined
  scope(request: Request): Scope
  legend(request: Request): Legend
  /** What a press leaves on the request, for its list and for the later loads. */
  markOf?(press: Press<Id>): Partial<Request>
  openList(request: Request, press: Press<Id>): unknown
  /** After each load. */
  announce?(request: Request): void
}

/**
 * `firstRequest` runs at each fresh arrival, so it is also where the screen forgets its last visit. `left` is what the
 * user comes back to, where the map has shown something else since, and `last` what it has shown last at any place.
 */
export function useHeatMap<Request extends object, Cell, Id extends string>(
  map: MapDescription<Request, Cell, Id>,
  firstRequest: (left?: Request, last?: Request) => Request | Promise<Request>,
) {
  const { thresholds, readThresholds, handleOpenColorBarDialog } = useThresholds(map.thresholds)
  // The menus show the request that the grid answers: after a failed load both stay as they were.
  const loader = useLoader(async (wanted: Request | Promise<Request>) => {
    const asked = await wanted
    const request = map.withAxisNames?.(asked) ?? asked
    return { request, layout: await map.read(request) }
  })
  const shown = loader.data
  const RequestData = computed(() => shown.value?.request)
  const left = placeNote<Request>()
  let last: Request | undefined
  let mark: Partial<Request> = {}

  const { pageSize, keepsSearch } = map
  const paged = () => shown.value?.layout?.paged ?? map.paged
  const grid = useHeatGrid({ axes, paged, pageSize, keepsSearch, cellOf })

  function axes() {
    const layout = shown.value?.layout
    return layout && { rows: axisOf(layout.rows), columns: axisOf(layout.columns) }
  }

  const axisOf = (axis: MapAxis<Id>): Axis => ({
    ...axis,
    pickedBy: axis.pickedBy ?? map.pickers?.[axis.id],
    press: (label) => openList(axis.id, label),
  })

  function cellOf(row: Label, column: Label) {
    const { request, layout } = shown.value!
    const cell = layout!.cellOf(row, column)
    if (!cell) return undefined
    const percentage = map.percentageOf(cell, request)
    return {
      percentage: leadingNumber(percentage),
      text: percentageText(percentage),
      colorType: map.colourOf(cell, request, thresholds.value),
    }
  }

  const chosenOn = (side: Side) => ({
    [shown.value!.layout![side].id]: ArrayToCommaSep(grid.chosen[side], '', 'NA'),
  })

  function openList(axis: Id, label: Label) {
    const chosen = { ...chosenOn('rows'), ...chosenOn('columns') } as Press<Id>['chosen']
    const press = { axis, label, chosen }
    mark = { ...mark, ...map.markOf?.(press) }
    return map.openList({ ...RequestData.value!, ...mark }, press)
  }

  async function show(wanted: Request | Promise<Request>) {
    const { request, layout } = await loader.load(wanted)
    left.set(request)
    last = request
    if (!map.keepsPage) grid.reset()
    if (layout) map.announce?.(request)
  }

  async function setData() {
    loader.clear()
    mark = {}
    await Promise.all([readThresholds(), show(firstRequest(left.value, last))])
  }

  const SetPageData = (changes: Partial<Request>) => show({ ...RequestData.value!, ...mark, ...changes })

  onRouteMatched(map.route, async () => {
    if (!cameFrom(...map.keptAfter) || !shown.value) await setData()
  })

  return {
    /** Nothing until a reply has arrived. */
    RequestData,
    SetPageData,
    /** For `HeatMap`. */
    view: computed(() => {
      const request = RequestData.value
      return {
        title: map.title,
        scope: request && map.scope(request),
        legend: request && map.legend(request),
        bands: map.thresholds.bandsOf(thresholds.value),
        hasFailed: shown.value ? !shown.value.layout : loader.state.value === 'failed',
        grid,
        retry: () => (request ? SetPageData({}) : setData()),
        openColours: () => handleOpenColorBarDialog(grid.percentages()),
      }
    }),
  }
}

export type HeatMapView = ReturnType<typeof useHeatMap>['view']['value']
