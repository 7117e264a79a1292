// What the maps whose axes the user chooses have in common.
import { placeTitle, type Places } from '@/filters/scope'
import { isTotalId, itemOf, itemsOf, labelOf, narrowedTo, otherAxis } from '@/ui/heatmap/axes'
import type { Axes, AxesPage, AxesRequest, AxesRow, Drill } from '@/ui/heatmap/axesContract'
import { columnsWithin } from '@/ui/heatmap/heatGrid'
import type { Layout, MapAxis, Press } from './heatMap'

export const AXES_GRID = {
  pickers: { X_Axis: 'title', Y_Axis: 'code' },
  paged: 'columns',
  pageSize: (width: number) => columnsWithin(width, 7),
} as const

const placeOf = (xId: string, yId: string) => `${xId}|${yId}`

export function axesGrid<Cell>(page: AxesPage<Cell>, places: Places): Layout<Cell, keyof Axes> {
  const cells = new Map(page.Cells.map((cell) => [placeOf(cell.X_Axis_Id, cell.Y_Axis_Id), cell]))
  const axisOf = (id: keyof Axes): MapAxis<keyof Axes> => ({
    id,
    name: itemsOf(page[id]),
    // Nobody knows a month or a week by its number in the service.
    pickedBy: ['MONTH', 'WEEK'].includes(page[id]) ? 'title' : undefined,
    labels: page[`${id}_Labels`].map(({ Id, Title }) => ({
      ...labelOf(String(Id), Title && placeTitle(Title, itemOf(page[id]), String(Id), places)),
      isTotal: isTotalId(Id),
    })),
  })
  return {
    columns: axisOf('X_Axis'),
    rows: axisOf('Y_Axis'),
    cellOf: (row, column) => cells.get(placeOf(column.code, row.code)),
  }
}

/** What a list's row is called: by the axis that it lists, or by another. */
export const labelName = (
  row: AxesRow,
  request: Axes & Pick<Drill, 'Drill_type'> & Places,
  axis: keyof Axes = otherAxis(request.Drill_type),
) =>
  placeTitle(
    row[`${axis}_Name`] ?? row[`${axis}_Id`],
    itemOf(request[axis]),
    String(row[`${axis}_Id`]),
    request,
  )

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

/** For the words above a list: of the axis that it lists, it has only the labels that the map's picker has left. */
export function asPicked<Request extends AxesRequest & Drill>(request: Request): Request {
  const listed = otherAxis(request.Drill_type)
  const [member] = Object.keys(narrowedTo(request[listed], ''))
  // Months are a span, and those picked need not follow each other: the rows name them.
  if (!member || request[listed] === 'MONTH') return request
  const asked = String(request[member as keyof Request] ?? 'NA')
  const isAsked = (id: string) => asked === 'NA' || asked.split(',').includes(id)
  const picked = (listed === 'X_Axis' ? request.XArray : request.YArray)
    .split(',')
    .filter((id) => id !== 'NA' && !isTotalId(id) && isAsked(id))
  return { ...request, [member]: picked.join() || asked }
}
