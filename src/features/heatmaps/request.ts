// What a map asks for at first, and what its menus and its filter offer.
import { currentMonth } from '@/core/dates'
import { ArrayToCommaSep } from '@/core/lists'
import { userData } from '@/core/user'
import type { FilterSelection } from '@/filters/description'
import { categoryField, openingPlaces, performanceFields, periodFields } from '@/filters/fields'
import { areaText, periodText } from '@/filters/scope'
import { choicesOf } from '@/ui/fields/choice'
import { locationLevels } from '@/ui/heatmap/axes'
import type { HeatMapRequest } from './contract'
import type { Menu, ViewArguments } from './description'
import { scaleOf } from './figures'

export const MEASURES: Menu['choices'] = [
  { key: 'Quantity', text: 'Quantity' },
  { key: 'Value', text: 'Value' },
]

/** A user who has none of the map's lines keeps his own. */
function linesAmong(lobs: string[] = []) {
  const known = userData.value.LOB.filter(({ Id }) => lobs.includes(Id))
  return known.length ? known : userData.value.LOB
}

export const firstRequest = (menus: Menu[], lobs?: string[]): HeatMapRequest => ({
  Employee_Code: userData.value.Employee_Code,
  LOB: ArrayToCommaSep(linesAmong(lobs), 'Id', 'NA'),
  ...openingPlaces(),
  From: 4,
  To: currentMonth(),
  Product_Type: 'Product',
  Location_Type: locationLevels()[0],
  ValueType: '',
  ...Object.fromEntries(menus.map(({ field, choices }) => [field, choices[0].key])),
  Product_Category: 'NA',
  Product_Category_Name: '',
})

export function heatMapFilter(lobs?: string[]) {
  const { lob, ...locations } = performanceFields()
  return {
    lob: { ...lob, offer: () => choicesOf(linesAmong(lobs), 'Id', 'Title') },
    productCategory: categoryField(),
    ...periodFields(4, currentMonth()),
    ...locations,
  }
}

export type FilterName = keyof ReturnType<typeof heatMapFilter>

export const filtered = ({
  lob,
  productCategory,
  startDate,
  endDate,
  ...locations
}: FilterSelection<FilterName>) => ({
  ...locations,
  LOB: lob,
  Product_Category: productCategory,
  From: Number(startDate),
  To: Number(endDate),
})

export const selectionOf = ({
  LOB,
  Product_Category,
  From,
  To,
  Zone,
  State,
  Region,
  Territory,
}: HeatMapRequest): FilterSelection<FilterName> => ({
  Zone,
  State,
  Region,
  Territory,
  lob: LOB,
  productCategory: Product_Category,
  startDate: String(From),
  endDate: String(To),
})

export const argumentsOf = (request: HeatMapRequest): ViewArguments => ({
  productType: request.Product_Type,
  locationType: request.Location_Type,
  valueType: request.ValueType,
})

/** Of a map and of its lists, which have only what the map's picker has left. */
export const scopeOf = (request: HeatMapRequest, pickedFrom?: string, picked = 'NA') => ({
  period: periodText(request.From, request.To),
  area: areaText({
    ...request,
    productCategory: request.Product_Category,
    ...(pickedFrom && picked !== 'NA' && { [pickedFrom]: picked }),
  }),
  unit: scaleOf(request).caption,
})
