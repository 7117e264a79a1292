import { serviceClient } from '@/core/service'
import { byName } from '@/core/text'
import { nameMaterials } from '@/filters/productNames'
import type { StockCheckService, StockRequest } from './contract'

const { read } = serviceClient<StockCheckService>()

async function stockFrom(
  path: 'StockCheck/GetStockCheckData' | 'StockCheck/GetOldStock',
  request: StockRequest,
) {
  const { Data } = await read(path, request, 'rows')
  await nameMaterials(Data)
  return Data
}

export const getStockCheckData = (request: StockRequest) => stockFrom('StockCheck/GetStockCheckData', request)

export const GetOldStock = (request: StockRequest) => stockFrom('StockCheck/GetOldStock', request)

export const GetDownloadFileStockCheck = async (request: StockRequest & { Employee_Code: string }) =>
  (await read('StockCheck/GetDownloadFileStockCheck', request, 'text')).Data

export async function SearchNearSearch(request: { Depot_Code: string; Material_Code: string }) {
  const { Data } = await read('StockCheck/SearchNearSearch', request, {
    productList: ['rows', { depotList: 'rows?' }],
  })
  return Data.productList.sort((a, b) => byName.compare(a.productName, b.productName))
}
