import { Config } from '@/core/Config'
import { TodayDate } from '@/core/dates'
import { Handled, goOn } from '@/core/failures'
import { showAlert, whileBusy } from '@/core/feedback'
import { callLocalDB, saveDownload, type Statement } from '@/core/localDB'
import { serviceClient, type ServiceReply } from '@/core/service'
import type { EnforcerReply } from '@/features/collection/contract'
import type { TableFile } from '@/features/drilldown/contract'
import type { FilterService } from '@/filters/contract'
import type { LiquidityReportRequest, LiquidityReportService } from './contract'
import * as Queries from './queries'
import type * as Tracking from './tracking/contract'
import { detailPageOf, storedMonthOf, type DownloadRow, type StoredMonth } from './tracking/downloads'

const { read, write } = serviceClient<
  LiquidityReportService &
    Tracking.LiquidityTrackingService &
    Pick<FilterService, 'Filters/GetProductCategory'>
>()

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

/** Nothing calls it at present. */
export const GetLiquidityTrackingReportData = async (request: LiquidityReportRequest) =>
  (await read('LiquidityTracking/GetLTReport', request, REPORT)).Data

export const GetLiquidityReport_Excel = async (request: LiquidityReportRequest & TableFile) =>
  (await read('LiquidityTracking/GetLiquidityReport_Excel', request, 'any')).Data

export const GetLiquidityTrackingReportNew = async (request: LiquidityReportRequest) =>
  (await read('LiquidityTracking/DownloadLiquidityReportWebExcel', request, {}, { codeIn: 'StatusCode' }))
    .Data

export const getEnforcer = async (request: Tracking.EnforcerRequest) =>
  (await read('LiquidityTracking/LQTEnforcer', request, {}, { background: 'line' })).Data

/** The notice that may keep the user from starting a month. */
let LQT_ENF: EnforcerReply | undefined
let noticeRead: Promise<unknown> | undefined

/** It holds up nobody but the user who starts a month meanwhile. */
export function readNotice(request: Tracking.EnforcerRequest) {
  noticeRead = getEnforcer(request)
    .then((notice) => (LQT_ENF = notice))
    .finally(() => (noticeRead = undefined))
  return noticeRead
}

/** The notice that counts for a start pressed now. */
export async function noticeAtStart() {
  await whileBusy(async () => noticeRead?.catch(goOn), 'reading')
  return LQT_ENF
}

export async function getLiquidityTrackingSummary(request: Tracking.SummaryRequest) {
  const shape = { MyPending: 'rows', InProgress: 'rows', Completed: 'rows', Error: 'rows?' } as const
  return (await read('LiquidityTracking/RequestSummary', request, shape, { onRefusal: showOwnText })).Data
}

const downloadsOf = (statement: Statement) =>
  whileBusy(async () => {
    const { Data } = await callLocalDB<DownloadRow>(statement)
    return Data.length ? Data : null
  })

export const checkOfflineData = (month: Tracking.TerritoryMonth & { Location_Code?: string }) =>
  downloadsOf(
    Queries.getDownloadsOfMonth({ ...month, Territory_Code: month.Location_Code || month.Territory_Code }),
  )

/** Of one territory, or of several whose codes are joined by commas. */
export const checkOfflineDataSummary = ({ Territory_Code }: { Territory_Code: string }) =>
  downloadsOf(Queries.getDownloadsOfTerritories(Territory_Code))

/** Nothing while there is a connection. Without one it is the download, or the user is told that he needs one. */
async function standInFor(month: Tracking.TerritoryMonth, type?: Tracking.TrackingType) {
  if (Config.isOnline()) return undefined
  const stored = (await checkOfflineData(month))
    ?.map(storedMonthOf)
    .find(({ Tracking_Type }) => !type || type === Tracking_Type)
  if (stored || Config.isInternetAvailable()) return stored
  throw new Handled('The month has not been downloaded')
}

const COUNTED = { Is_Submitted: 'flag' } as const
const LIST_PAGE = { Customer_List: ['rows?', COUNTED], Product_List: ['rows?', COUNTED] } as const
const DETAIL_PAGE = { Customer_List: 'rows?', Product_List: 'rows?', Tracking_List: 'rows?' } as const

/** A month that nobody has counted yet may come without its status. */
const withStatus = <Page extends { Overall_Status: string }>(page: Page): Page => ({
  ...page,
  Overall_Status: page.Overall_Status ?? '',
})

export async function getLiquidityTrackingList(request: Tracking.ListRequest) {
  const stored = await standInFor(request, request.Tracking_Type)
  if (stored) return withStatus(stored.Page)
  const shape = { ...LIST_PAGE, [`${request.Tracking_Type}_List`]: ['rows', COUNTED] } as const
  return withStatus((await read('LiquidityTracking/GetTrackingList', request, shape)).Data)
}

/** A customer's page must have its products, and a product's page its customers. */
const shapeOf = ({ Tracking_Type }: Tracking.TrackedItem) =>
  ({ ...DETAIL_PAGE, [Tracking_Type === 'Customer' ? 'Product_List' : 'Customer_List']: 'rows' }) as const

export async function getLiquidityTrackingDetail(request: Tracking.DetailRequest & { View_Type: string }) {
  const stored = await standInFor({ ...request, Territory_Code: request.Location_Code })
  if (stored) return withStatus(detailPageOf(stored, request))
  return withStatus((await read('LiquidityTracking/GetStockDetail', request, shapeOf(request))).Data)
}

export const getLiquidityTrackingDetailView = async (request: Tracking.DetailRequest) =>
  withStatus((await read('LiquidityTracking/GetCustomerProductDetail', request, shapeOf(request))).Data)

export const getLiquidityTrackingSave = (request: Tracking.StockSave) =>
  write('LiquidityTracking/SaveStock', request)

export const saveNoStockData = (request: Tracking.MonthChange & Tracking.TrackedItem) =>
  write('LiquidityTracking/SaveNoStock', request)

export const submitTerritoryData = (request: Tracking.MonthChange & { Request_Code: string }) =>
  write('LiquidityTracking/SubmitTerritory', request)

export async function getOfflineData(request: Tracking.DownloadRequest) {
  const { Territory_Code, Month, Year, Tracking_Type } = request
  const { Page, Lines } = (
    await read('LiquidityTracking/GetOfflineData', request, { Page: LIST_PAGE, Lines: 'rows' })
  ).Data
  const Data: StoredMonth = { Page: { ...Page, Downloaded_On: TodayDate() }, Lines, Tracking_Type }
  await whileBusy(() =>
    saveDownload(
      'LiquidityTrackingMaster',
      [{ Territory_Code, Month, Year, Data }],
      Queries.isDownloadOf(request),
    ),
  )
}

export const getLiquidityTrackingApprovalData = async (request: Tracking.LocationRequest) =>
  (await read('LiquidityTracking/GetApprovalDetail', request, { List: 'rows', Location_Info: 'rows?' })).Data

export const SaveApprovalDetail = (request: Tracking.ApprovalSave) =>
  write('LiquidityTracking/SaveApprovalDetail', request)
