// What several planners enter in a month's weeks.
import type { Field, Sheet } from '@/core/entered'
import { formatNumber, KG_OR_L, type Figure } from '@/core/money'
import { materialText } from '@/filters/productNames'
import type { Conversion } from '@/ui/dialogs/askUnit'
import type { MaterialWeek, MaterialWeeks, SelectedProductList } from '../contract'
import { casesFor, factorOf, monthRfcOf, withBalances } from './weekFigures'

export const ENTRIES = {
  Zone_Week_Ask: 'Zone Week Ask',
  Week_Additional_Priority: 'Additional Priority',
} as const

const nameOf = ({ Material_Code, Material_Name }: MaterialWeeks) => Material_Code || Material_Name

/** What the balances of its weeks start from. `products` are as they were read, with nobody's entries on them. */
export function rfcIn({ Material_List_Info }: SelectedProductList, material: MaterialWeeks) {
  const asRead = Material_List_Info.find((other) => nameOf(other) === nameOf(material))
  return monthRfcOf(asRead ?? material)
}

export const quantityText = (quantity: Figure | undefined, conversion: Conversion) =>
  `${formatNumber(quantity)} ${conversion === 'CASES' ? 'cases' : KG_OR_L}`

/** Two asks are the same if they are sent as the same number of cases. */
export function weeksSheet(conversion: Conversion): Sheet<SelectedProductList> {
  const entryOf = (member: keyof typeof ENTRIES, factor: number): Field<MaterialWeek> => ({
    caption: ENTRIES[member],
    sent: (week) => (conversion === 'CASES' || factor <= 0 ? week[member] : casesFor(week[member], factor)),
    text: (week) => quantityText(week[member], conversion),
  })
  return {
    lists: {
      Material_List_Info: (products) => ({
        nameOf,
        captionOf: materialText,
        lists: {
          Week_Data: (material) => ({
            nameOf: ({ Week_Title }) => Week_Title,
            captionOf: ({ Week_Title }) => Week_Title,
            fields: {
              Zone_Week_Ask: entryOf('Zone_Week_Ask', factorOf(products, material)),
              Week_Additional_Priority: entryOf('Week_Additional_Priority', factorOf(products, material)),
            },
          }),
        },
        settled: (material) => ({
          ...material,
          Week_Data: withBalances(material.Week_Data, rfcIn(products, material)),
        }),
      }),
    },
  }
}
