import type { FilterDescription } from './description'
import { categoryField, lobField, performanceFields, productsField, type SalesLevel } from './fields'

/** One line of business, its categories, and the products of one of those. `LOB` is the screen's own list of lines. */
export const productChain = (LOB?: string) => ({
  lob: { ...lobField('SalesPerformanceSelectLOB', 'optional'), start: LOB?.split(',').slice(0, 1) },
  productCategory: categoryField(),
  products: productsField(),
})

export const ForecastFilter: FilterDescription<'lob' | 'productCategory' | 'products' | SalesLevel> = () => ({
  ...performanceFields(),
  ...productChain(),
})
