// What the maps whose axes the user chooses have in common.
import { isTotalId, itemsOf, labelOf, narrowedTo } from '@/ui/heatmap/axes'
import type { Axes, AxesPage, AxesRequest, Drill } from '@/ui/heatmap/axesContract'
import { device } from '@/ui/page/device'
import type { Layout, MapAxis, Press } from './heatMap'

export const AXES_GRID = {
  pickers: { X_Axis: 'title', Y_Axis: 'code' },
  paged: 'columns',
  pageSize: () => (device.isPhone ? 3 : 7),
} as const

const placeOf = (xId: string, yId: string) => `${xId}|${yId}`

export function axesGrid<Cell>(page: AxesPage<Cell>): Layout<Cell, keyof Axes> {
  const cells = new Map(page.Cells.map((cell) => [placeOf(cell.X_Axis_Id, cell.Y_Axis_Id), cell]))
  const axisOf = (id: keyof Axes): MapAxis<keyof Axes> => ({
    id,
    name: itemsOf(page[id]),
    labels: page[`${id}_Labels`].map(({ Id, Title }) => ({
      ...labelOf(String(Id), Title),
      isTotal: isTotalId(Id),
    })),
  })
  return {
    columns: axisOf('X_Axis'),
    rows: axisOf('Y_Axis'),
    cellOf: (row, column) => cells.get(placeOf(column.code, row.code)),
  }
}

/** The map's request, narrowed to the pressed label. */
export const behindLabel = <Request extends AxesRequest>(
  request: Request,
  { axis, label, chosen }: Press<keyof Axes>,
): Request & Drill => ({
  ...request,
  Drill_type: axis,
  XArray: chosen.X_Axis,
  YArray: chosen.Y_Axis,
  ...narrowedTo(request[axis], label.code),
})
