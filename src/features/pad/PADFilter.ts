import { userScope } from '@/core/user'
import type { FilterField, FilterSelection, ListField } from '@/filters/description'
import {
  categoryField,
  OWN_LEVEL,
  locationFields,
  monthsOfYear,
  periodFields,
  productChain,
  spanFields,
  type SalesLevel,
} from '@/filters/fields'
import { choicesOf } from '@/ui/fields/choice'
import type { PadPeriods } from './contract'
import { getCropList, getInitiativeList, getProductList } from './PADDao'

type Name =
  | 'lob'
  | SalesLevel
  | 'startDate'
  | 'endDate'
  | 'PADstartDate'
  | 'PADendDate'
  | 'initiatives'
  | 'crops'
  | 'products'

export type PadSelection = FilterSelection<Name>

type FilteredRequest = { LOB: string } & PadPeriods

const padPeriodFields = spanFields(
  { name: 'PADstartDate', id: 'SalesPerformancePADStartDate', label: 'PAD From Month' },
  { name: 'PADendDate', id: 'SalesPerformancePADEndDate', label: 'PAD To Month' },
)

const targetField = (label: string, offer: ListField['offer']): ListField => ({
  id: `SalesPerformanceSelect${label}`,
  label,
  kind: 'multiple',
  offer,
})

/** Of the dashboard and the history. Initiatives, crops and products don't narrow each other. */
export function PADFilter(request: FilteredRequest): Record<Name, FilterField<Name>> {
  const { LOB, From, To, Pad_From, Pad_To, Selected_Financial_Year } = request
  const months = monthsOfYear(Selected_Financial_Year)
  const { lob } = productChain(LOB)
  const { Territory: Territory_Code } = userScope()
  const targets = { Territory_Code, Initiative_Name: 'NA' }
  return {
    lob: { ...lob, kind: 'optional', widens: false },
    ...locationFields({
      idPrefix: 'SalesPerformanceSelect',
      opensAt: OWN_LEVEL,
      widensFor: ['All', 'Zone', 'State', 'Region', 'Territory'],
    }),
    // Their starts are chosen already, so the end lists must be whole, or the first quarter couldn't be asked for.
    ...periodFields(From, To, months),
    ...padPeriodFields(Pad_From, Pad_To, months),
    initiatives: targetField('Initiatives', async () =>
      choicesOf(await getInitiativeList({ Territory_Code }), 'Initiative_Name', 'Initiative_Name'),
    ),
    crops: targetField('Crops', async () =>
      choicesOf(await getCropList({ ...targets, Product_Code: 'NA' }), 'CROP_ID', 'CROP_NAME'),
    ),
    products: targetField('Products', async () =>
      choicesOf(await getProductList({ ...targets, Crop: 'NA' }), 'Product_Code', 'Product_Name'),
    ),
  }
}

type MapName = Name | 'productCategory'

export type PadMapSelection = FilterSelection<MapName>

/** The heat map can be narrowed to a category too. */
export function PADMapFilter(request: FilteredRequest): Record<MapName, FilterField<MapName>> {
  const { lob, ...others } = PADFilter(request)
  return { lob, productCategory: categoryField(), ...others }
}
