import { choicesOf } from '@/ui/fields/choice'
import type { FilterDescription } from './description'
import { categoryField, lobField } from './fields'
import { findAllLobData } from './FilterDao'

/** `orderable`: the only lines of business whose products the order can hold. */
export const PlaceOrderFilter = (
  orderable?: readonly string[],
): ReturnType<FilterDescription<'lob' | 'productCategory'>> => ({
  lob: {
    ...lobField('ProductPerformanceSelectLOB', 'single'),
    offer: () =>
      choicesOf(findAllLobData(), 'Id', 'Title').filter(({ key }) => !orderable || orderable.includes(key)),
  },
  productCategory: { ...categoryField(), id: 'ProductPerformanceSelectProductCategory', kind: 'single' },
})
