import type { FilterDescription } from './description'
import { categoryField, lobField } from './fields'

export const PlaceOrderFilter: FilterDescription<'lob' | 'productCategory'> = () => ({
  lob: lobField('ProductPerformanceSelectLOB', 'single'),
  productCategory: { ...categoryField(), id: 'ProductPerformanceSelectProductCategory', kind: 'single' },
})
