// What the maps with chosen axes, their lists and the back end all know of an axis.
import { toNumber, type Figure } from '@/core/money'
import { userLevel } from '@/core/user'
import type { Axes, AxesRow } from './axesContract'
import type { Label } from './heatGrid'

export const TOTAL_IDS = { X_Axis: 'TOTAL', Y_Axis: '0000000000' }

export const isTotalId = (id: string) => Object.values(TOTAL_IDS).includes(id)

/** Without a name it goes by its code, which is a text also where the service writes a number. */
export const labelOf = (code: string, name: string | null | undefined): Label => ({
  code: String(code ?? ''),
  title: String(name ?? code),
})

export const AXES_PAGE_SHAPE = { X_Axis_Labels: 'rows', Y_Axis_Labels: 'rows', Cells: 'rows' } as const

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
export const listedAxis = (request: Axes & { Drill_type: string }) => request[otherAxis(request.Drill_type)]

export const rowTitle = (row: AxesRow, { Drill_type }: { Drill_type: string }) =>
  row[`${otherAxis(Drill_type)}_Name`] ?? row[`${otherAxis(Drill_type)}_Id`]

export const TOTAL_ROW: AxesRow = { X_Axis_Id: '', Y_Axis_Id: '', X_Axis_Name: 'Total', Y_Axis_Name: 'Total' }

/** Grouped, and with all its decimals, so that a column of them lines up. */
export function fixedText(decimals: number) {
  const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals }
  const formatter = new Intl.NumberFormat('en-IN', { signDisplay: 'negative', ...digits })
  return (figure: Figure) => formatter.format(toNumber(figure))
}

export const VALUE_TYPES = (['QTY', 'VALUE'] as const).map((key) => ({ key, text: key }))

/** The highest first. */
export function locationLevels(): [string, ...string[]] {
  const level = userLevel()
  if (level === 'Territory') return ['Territory']
  return level === 'Region' || level === 'State' ? ['Region', 'Territory'] : ['Zone', 'Region', 'Territory']
}

export interface AxisOption {
  Id: string
  Title: string
  /** Options of one kind, like an option and itself, can't stand against each other. */
  kind?: string
}

export const otherAxis = (axis: string) => (axis === 'X_Axis' ? 'Y_Axis' : 'X_Axis')

export function mayChoose(options: readonly AxisOption[], chosen: Axes, axis: keyof Axes, Id: string) {
  const kindOf = (wanted: string) => options.find((option) => option.Id === wanted)?.kind ?? wanted
  return kindOf(Id) !== kindOf(chosen[otherAxis(axis)])
}
