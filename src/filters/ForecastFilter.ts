import type { FilterDescription } from './description'
import { performanceFields, productChain, type SalesLevel } from './fields'

export const ForecastFilter: FilterDescription<'lob' | 'productCategory' | 'products' | SalesLevel> = () => ({
  ...performanceFields(),
  ...productChain(),
})
