import { showAlert } from '@/core/feedback'
import { serviceClient, type ServiceReply } from '@/core/service'
import type { FilterService } from '@/filters/contract'
import type { LiquidityReportRequest, LiquidityReportService } from './contract'

const { read } = serviceClient<LiquidityReportService & Pick<FilterService, 'Filters/GetProductCategory'>>()

const showOwnText = ({ Code, Data }: ServiceReply) =>
  showAlert(Code === 300 ? String(Data) : `${Code} : ${Data}`)

export async function getProductCategories(request: { LOB: string }) {
  const shape = { ProductCategoryCollection: 'rows' } as const
  const { Data } = await read('Filters/GetProductCategory', request, shape, { onRefusal: showOwnText })
  return Data.ProductCategoryCollection
}

const REPORT = { Total: {}, Data: ['rows', { Value_Data: {} }] } as const

export const GetLiquidityTrackingReportDataNew = async (request: LiquidityReportRequest) =>
  (await read('LiquidityTracking/GetLiquidityReport', request, REPORT)).Data

export const GetLiquidityTrackingReportData = async (request: LiquidityReportRequest) =>
  (await read('LiquidityTracking/GetLTReport', request, REPORT)).Data

export const GetLiquidityReport_Excel = async (request: LiquidityReportRequest & { Columns: string }) =>
  (await read('LiquidityTracking/GetLiquidityReport_Excel', request, 'any')).Data

export const GetLiquidityTrackingReportNew = async (request: LiquidityReportRequest) =>
  (await read('LiquidityTracking/DownloadLiquidityReportWebExcel', request, {}, { codeIn: 'StatusCode' }))
    .Data
