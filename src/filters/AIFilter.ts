import type { FilterField } from './description'
import { monthPair, productChain, type PeriodRequest } from './fields'

export type AIField = 'lob' | 'productCategory' | 'products' | 'startDate' | 'endDate'

/** The user's own incentive earnings: products and months, and no locations. */
export function AIFilter(request: PeriodRequest & { LOB?: string }): Record<AIField, FilterField<AIField>> {
  const { lob, productCategory, products } = productChain(request.LOB)
  const { startDate, endDate } = monthPair(request)
  return {
    lob: { ...lob, id: 'AISelectLOB' },
    productCategory: { ...productCategory, id: 'AIProductGroup' },
    products: { ...products, id: 'AISelectProducts' },
    startDate: { ...startDate, id: 'AIStartDate' },
    endDate: { ...endDate, id: 'AIEndDate' },
  }
}
