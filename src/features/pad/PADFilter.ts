import { userScope } from '@/core/user'
import type { FilterField, FilterSelection, ListField } from '@/filters/description'
import { OWN_LEVEL, locationFields, monthPair, productChain, type SalesLevel } from '@/filters/fields'
import { choicesOf } from '@/ui/fields/choice'
import type { PadPeriods } from './contract'
import { getCropList, getInitiativeList, getProductList } from './PADDao'

type PadMonth = 'PADstartDate' | 'PADendDate'
type Name =
  | 'lob'
  | 'productCategory'
  | SalesLevel
  | 'startDate'
  | 'endDate'
  | PadMonth
  | 'initiatives'
  | 'crops'
  | 'products'

export type PadSelection = FilterSelection<Name>

type FilteredRequest = { LOB: string } & Pick<PadPeriods, 'To' | 'Pad_To'> &
  Partial<Pick<PadPeriods, 'Selected_Financial_Year'>>

const APRIL = 4

/** The month pair once more, under names of its own. */
function padMonthPair({ Pad_To, Selected_Financial_Year }: FilteredRequest) {
  const { startDate, endDate } = monthPair({ From: APRIL, To: Pad_To, Selected_Financial_Year })
  const asPair = (chosen: Record<PadMonth, string[]>) => ({
    startDate: chosen.PADstartDate,
    endDate: chosen.PADendDate,
  })
  return {
    PADstartDate: {
      id: 'SalesPerformancePADStartDate',
      label: 'PAD From Month',
      kind: 'single',
      start: startDate.start,
      offer: (chosen) => startDate.offer(asPair(chosen), undefined),
      rule(chosen) {
        startDate.rule?.(asPair(chosen))
        return { set: { PADendDate: chosen.PADstartDate } }
      },
    },
    PADendDate: {
      id: 'SalesPerformancePADEndDate',
      label: 'PAD To Month',
      kind: 'single',
      start: endDate.start,
      follows: ['PADstartDate'],
      offer: (chosen) => endDate.offer(asPair(chosen), undefined),
    },
  } satisfies Record<PadMonth, ListField<PadMonth>>
}

const targetField = (label: string, offer: ListField['offer']): ListField => ({
  id: `SalesPerformanceSelect${label}`,
  label,
  kind: 'multiple',
  offer,
})

/** Of the dashboard, the history and the heat map. Initiatives, crops and products don't narrow each other. */
export function PADFilter(request: FilteredRequest): Record<Name, FilterField<Name>> {
  const { lob, productCategory } = productChain(request.LOB)
  const { Territory: Territory_Code } = userScope()
  const targets = { Territory_Code, Initiative_Name: 'NA' }
  return {
    lob: { ...lob, kind: 'optional', widens: false },
    productCategory,
    ...locationFields({
      idPrefix: 'SalesPerformanceSelect',
      opensAt: OWN_LEVEL,
      widensFor: ['All', 'Zone', 'State', 'Region', 'Territory'],
    }),
    ...monthPair({ From: APRIL, To: request.To, Selected_Financial_Year: request.Selected_Financial_Year }),
    ...padMonthPair(request),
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
