import { serviceClient } from '@/core/service'
import type { DiscountRequest, DiscountService, TableFile } from './contract'

const { read } = serviceClient<DiscountService>()

export async function GetProvisionalDiscountData(request: DiscountRequest) {
  const shape = { Rows: ['rows', { Value_Data: 'rows?' }], Totals: 'rows?', Category_List: 'rows?' } as const
  return (await read('ProvisionalDiscount/GetPDSummary', request, shape)).Data
}

export const GetPDSummary_Excel = async (request: DiscountRequest & TableFile) =>
  (await read('ProvisionalDiscount/GetPDSummary_Excel', request, 'any')).Data
