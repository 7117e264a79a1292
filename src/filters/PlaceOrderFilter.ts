import { choicesOf } from '@/ui/fields/choice'
import type { FilterDescription } from './description'
import { categoryField, lobField } from './fields'
import { findAllLobData } from './FilterDao'

/** `orderable`: the only lines of business whose products the order can hold. */
export function PlaceOrderFilter(
  orderable?: readonly string[],
): ReturnType<FilterDescription<'lob' | 'productCategory'>> {
  const lines = findAllLobData().filter(({ Id }) => !orderable || orderable.includes(Id))
  const category = categoryField()
  return {
    lob: {
      ...lobField('ProductPerformanceSelectLOB', 'undecided'),
      widens: false,
      offer: () => choicesOf(lines, 'Id', 'Title'),
    },
    productCategory: {
      ...category,
      id: 'ProductPerformanceSelectProductCategory',
      kind: 'undecided',
      offer: ({ lob }) => category.offer({ lob: lob.length ? lob : lines.map(({ Id }) => Id) }),
    },
  }
}
