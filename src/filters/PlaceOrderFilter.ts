import { ArrayToCommaSep } from '@/core/lists'
import { choicesOf } from '@/ui/fields/choice'
import type { FilterDescription } from './description'
import { lobField } from './fields'
import { getAllProductCategoryFilter } from './FilterDao'

export const PlaceOrderFilter: FilterDescription<'lob' | 'productCategory'> = () => ({
  lob: lobField('ProductPerformanceSelectLOB', 'single'),
  productCategory: {
    id: 'ProductPerformanceSelectProductCategory',
    label: 'Product Category',
    kind: 'single',
    follows: ['lob'],
    async offer({ lob }) {
      const categories = await getAllProductCategoryFilter({ LOB: ArrayToCommaSep(lob, '', 'NA') })
      return choicesOf(categories, 'PC_Code', 'PC_Name')
    },
  },
})
