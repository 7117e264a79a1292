import { serviceClient, type ReadOptions } from '@/core/service'
import { byName } from '@/core/text'
import { nameMaterials } from '@/filters/productNames'
import type { StockCheckService, StockRequest } from './contract'

const { read } = serviceClient<StockCheckService>()

async function stockFrom(
  path: 'StockCheck/GetStockCheckData' | 'StockCheck/GetOldStock',
  request: StockRequest,
  options?: ReadOptions,
) {
  const { Data } = await read(path, request, 'rows', options)
  await nameMaterials(Data)
  return Data
}

export const getStockCheckData = (request: StockRequest, options?: ReadOptions) =>
  stockFrom('StockCheck/GetStockCheckData', request, options)

export const GetOldStock = (request: StockRequest, options?: ReadOptions) =>
  stockFrom('StockCheck/GetOldStock', request, options)

export const GetDownloadFileStockCheck = async (request: StockRequest & { Employee_Code: string }) =>
  (await read('StockCheck/GetDownloadFileStockCheck', request, 'text')).Data

export async function SearchNearSearch(
  request: { Depot_Code: string; Material_Code: string },
  options?: ReadOptions,
) {
  const shape = { productList: ['rows', { depotList: 'rows?' }] } as const
  const { Data } = await read('StockCheck/SearchNearSearch', request, shape, options)
  return Data.productList.sort((a, b) => byName.compare(a.productName, b.productName))
}
