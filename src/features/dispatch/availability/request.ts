// What the heat map asks for at first, and how its choices change that.
import { userData } from '@/core/user'
import type { FilterSelection } from '@/filters/description'
import { depotField, DispatchFilter, weekField } from '@/filters/DispatchFilter'
import { monthPair, openingPlaces } from '@/filters/fields'
import { itemOf, narrowedTo, type AxisOption } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import type { DispatchRequest } from '../contract'
import type { ListRequest, MapRequest } from './contract'

export const firstMapRequest = ({ LOB, From, To }: DispatchRequest): MapRequest => ({
  Employee_Code: userData.value.Employee_Code,
  LOB,
  From: Number(From),
  To: Number(To),
  Zone: openingPlaces().Zone,
  Depot: 'NA',
  Week: 'NA',
  Product: 'NA',
  Product_Category: 'NA',
  Product_Category_Name: '',
  X_Axis: 'DEPOT',
  Y_Axis: 'PRODUCT',
  Product_Type: 'Product',
  Location_Type: 'Depot',
  Pct_Type: 'SUPPLY_VS_RFC',
  Value_Type: 'QTY',
  Conversion: 'KGLTR',
  IsTotal: false,
})

export const AXIS_OPTIONS: AxisOption[] = [
  ...['PRODUCT', 'SKU'].map((Id) => ({ Id, Title: Id, kind: 'goods' })),
  ...['ZONE', 'DEPOT', 'MONTH', 'WEEK'].map((Id) => ({ Id, Title: Id })),
]

const axisAmong = (axes: Axes, ...names: string[]) =>
  (['X_Axis', 'Y_Axis'] as const).find((axis) => names.includes(axes[axis]))

export const locationAxisOf = (axes: Axes) => axisAmong(axes, 'ZONE', 'DEPOT')

export const productTypeOf = (axes: Axes) => (axisAmong(axes, 'SKU') ? 'SKU' : 'Product')

export const refusalOf = (axes: Axes) =>
  axisAmong(axes, 'PRODUCT', 'SKU')
    ? undefined
    : 'INVALID SELECTION : Please select Product/SKU on any of the Axis.'

/** The product axis follows the product type, and the location type the location axis. */
export function withAxisNames(request: MapRequest): MapRequest {
  const goods = axisAmong(request, 'PRODUCT', 'SKU')
  const places = locationAxisOf(request)
  return {
    ...request,
    ...(goods && { [goods]: request.Product_Type.toUpperCase() }),
    ...(places && { Location_Type: itemOf(request[places]) }),
  }
}

export const selectionOf = ({ LOB, Zone, Depot, Product_Category, Product, From, To }: MapRequest) => ({
  lob: LOB,
  Zone,
  Depot,
  productCategory: Product_Category,
  products: Product,
  startDate: String(From),
  endDate: String(To),
})

export const mapFilter = (request: MapRequest) => ({
  ...DispatchFilter(request.LOB),
  Depot: depotField(),
  ...monthPair(request),
})

type MapField = keyof ReturnType<typeof mapFilter>

export const filtered = (selection: FilterSelection<MapField>) => ({
  LOB: selection.lob,
  Zone: selection.Zone,
  Depot: selection.Depot,
  Product_Category: selection.productCategory,
  Product: selection.products,
  From: Number(selection.startDate),
  To: Number(selection.endDate),
})

type ListField = MapField | 'Week'

const FIELDS: Record<string, ListField[]> = {
  Product: ['productCategory', 'products'],
  Zone: ['Zone'],
  Depot: ['Depot'],
  Week: ['Week'],
  From: ['startDate', 'endDate'],
}

/** The members of a list's request that the pressed label holds. */
const heldMembers = (request: ListRequest) =>
  request.IsTotal ? [] : Object.keys(narrowedTo(request[request.Drill_type], ''))

/** What the pressed label settles isn't offered. */
export function listFilter(request: ListRequest) {
  const settled = heldMembers(request).flatMap((member) => FIELDS[member] ?? [])
  const fields = { ...mapFilter(request), Week: weekField(request.Week) }
  return Object.fromEntries(
    Object.entries(fields).map(([name, field]) => [
      name,
      { ...field, isHidden: settled.some((one) => one === name) },
    ]),
  ) as typeof fields
}

/** The pressed label stays in force, and SKUs keep their category until another, or another line, is chosen. */
export function filteredList(request: ListRequest, selection: FilterSelection<ListField>): ListRequest {
  const members = heldMembers(request)
  const keepsCategory =
    request.Product_Type === 'SKU' && selection.productCategory === 'NA' && selection.lob === request.LOB
  if (keepsCategory) members.push('Product_Category')
  const kept = Object.entries(request).filter(([member]) => members.includes(member))
  return { ...request, ...filtered(selection), Week: selection.Week, ...Object.fromEntries(kept) }
}
