import { serviceClient } from '@/core/service'
import { byName } from '@/core/text'
import type { StockCheckService, StockRequest } from './contract'

const { read } = serviceClient<StockCheckService>()

export const getStockCheckData = async (request: StockRequest) =>
  (await read('StockCheck/GetStockCheckData', request, 'rows')).Data

export const GetOldStock = async (request: StockRequest) =>
  (await read('StockCheck/GetOldStock', request, 'rows')).Data

export const GetDownloadFileStockCheck = async (request: StockRequest & { Employee_Code: string }) =>
  (await read('StockCheck/GetDownloadFileStockCheck', request, 'text')).Data

export async function SearchNearSearch(request: { Depot_Code: string; Material_Code: string }) {
  const { Data } = await read('StockCheck/SearchNearSearch', request, {
    productList: ['rows', { depotList: 'rows?' }],
  })
  return Data.productList.sort((a, b) => byName.compare(a.productName, b.productName))
}
