import type { FilterDescription } from './description'
import { categoryField, lobField, performanceFields, productsField, type SalesLevel } from './fields'

/** The locations, and one line of business with its categories and the products of one of those. */
export const ForecastFilter: FilterDescription<'lob' | 'productCategory' | 'products' | SalesLevel> = () => ({
  ...performanceFields(),
  lob: lobField('SalesPerformanceSelectLOB', 'optional'),
  productCategory: categoryField(),
  products: productsField(),
})
