// What the maps with chosen axes, their lists and the back end all know of an axis.
import { toNumber, type Figure } from '@/core/money'
import { otherAxis } from '@/ui/heatmap/axisOptions'
import type { Axes, AxesRow, Drill } from '../contract'

export const TOTAL_IDS = { X_Axis: 'TOTAL', Y_Axis: '0000000000' }

export const isTotalId = (id: string) => Object.values(TOTAL_IDS).includes(id)

export const AXES_PAGE_SHAPE = { X_Axis_Labels: 'rows', Y_Axis_Labels: 'rows', Cells: 'rows' } as const

export interface Legend {
  caption: string
  /** The colours follow this rule, and not the thresholds. */
  ownRule?: string
}

/** "DEPOT" gives "Depot", which is also the request's member for it. */
export const itemOf = (axisName: string) =>
  axisName === 'SKU' ? axisName : axisName.charAt(0).toUpperCase() + axisName.slice(1).toLowerCase()

export const itemsOf = (axisName: string) => `${itemOf(axisName).replace(/y$/, 'ie')}s`

const PLACES = ['Product', 'Crop', 'Zone', 'Region', 'Territory', 'Depot', 'Week']

/** The members of a request that leave only this label of the axis. A total narrows nothing. */
export function narrowedTo(axisName: string, id: string): Record<string, string | number> {
  if (isTotalId(id)) return {}
  if (axisName === 'MONTH') return { From: Number(id), To: Number(id) }
  const member = axisName === 'SKU' ? 'Product' : itemOf(axisName)
  return PLACES.includes(member) ? { [member]: id } : {}
}

/** The name of the axis whose items a list's rows are. */
export const listedAxis = (request: Axes & Pick<Drill, 'Drill_type'>) =>
  request[otherAxis(request.Drill_type)]

export const rowTitle = (row: AxesRow, { Drill_type }: Pick<Drill, 'Drill_type'>) =>
  row[`${otherAxis(Drill_type)}_Name`]

export const TOTAL_ROW: AxesRow = { X_Axis_Id: '', Y_Axis_Id: '', X_Axis_Name: 'TOTAL', Y_Axis_Name: 'TOTAL' }

/** Grouped, and with all its decimals, so that a column of them lines up. */
export function fixedText(decimals: number) {
  const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals }
  const formatter = new Intl.NumberFormat('en-IN', { signDisplay: 'negative', ...digits })
  return (figure: Figure) => formatter.format(toNumber(figure))
}
