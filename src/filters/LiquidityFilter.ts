import { ArrayToCommaSep } from '@/core/lists'
import { userScope } from '@/core/user'
import { choicesOf } from '@/ui/fields/choice'
import type { FilterDescription } from './description'
import { categoryField, lobField } from './fields'
import { getAllProductCategoryFilter } from './FilterDao'

/** Three lines of business or more count as all of the user's. */
export const categoryRequestOf = (lobs: string[]) => ({
  LOB: lobs.length >= 3 ? userScope().LOB : ArrayToCommaSep(lobs, '', 'NA'),
})

export const LiquidityFilter: FilterDescription<'lob' | 'ProductCategory'> = () => ({
  lob: lobField('SalesPerformanceSelectLOB', 'multiple'),
  ProductCategory: {
    ...categoryField(),
    empty: 'Choose a line of business first',
    async offer({ lob }, changed) {
      if (!changed) return []
      return choicesOf(await getAllProductCategoryFilter(categoryRequestOf(lob)), 'PC_Code', 'PC_Name')
    },
  },
})
