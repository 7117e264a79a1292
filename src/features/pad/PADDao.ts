import { Config } from '@/core/Config'
import { CFYendDate, CFYstartDate } from '@/core/dates'
import { stopWith } from '@/core/failures'
import { whileBusy } from '@/core/feedback'
import type { Attachment } from '@/core/files'
import { ArrayToCommaSep } from '@/core/lists'
import { callLocalDB, saveOutbound, type Row, type Statement } from '@/core/localDB'
import { serviceClient, type Draft } from '@/core/service'
import { userData } from '@/core/user'
import { sendingStateOf, type SendingState } from '@/device/sync/sendingState'
import { AXES_PAGE_SHAPE } from '@/ui/heatmap/axes'
import type {
  Initiative,
  PadCrop,
  PadPeriod,
  PadProduct,
  PadQuery,
  PadService,
  PageRecord,
  RecordRequest,
  RecordSubject,
  SaveRequest,
} from './contract'
import { TEMP_ENDING, isTempCode } from './keys'
import type { ListRequest, MapRequest, PerformanceService } from './performance/contract'
import * as Queries from './queries'

const { read, write, create } = serviceClient<PadService & PerformanceService>()

type RequestOf<Path extends keyof PadService> = PadService[Path]['request']

const rowsOf = <Found>(statement: Statement) =>
  whileBusy(async () => (await callLocalDB<Found>(statement)).Data)

export const getOfflineInitiativeList = (territories: string) =>
  rowsOf<Initiative>(Queries.GetInitiativeList(territories))

export async function getInitiativeList(request: RequestOf<'PAD/GetInitiativeList'>) {
  if (Config.worksFromDevice()) return getOfflineInitiativeList(request.Territory_Code)
  return (await read('PAD/GetInitiativeList', request, { Initiative_List: 'rows' })).Data.Initiative_List
}

export async function getProductList(request: RequestOf<'PAD/GetProductList'>) {
  if (!Config.worksFromDevice())
    return (await read('PAD/GetProductList', request, { Product: 'rows' })).Data.Product
  const { Territory_Code, Initiative_Name, Crop } = request
  return rowsOf<PadProduct>(
    Queries.GetProductListByTerritoryInitiativeCrop(Territory_Code, Initiative_Name, Crop),
  )
}

export async function getCropList(request: RequestOf<'PAD/GetCropList'>) {
  if (!Config.worksFromDevice()) return (await read('PAD/GetCropList', request, { Crop: 'rows' })).Data.Crop
  const { Territory_Code, Initiative_Name, Product_Code } = request
  return rowsOf<PadCrop>(
    Queries.GetCropListByTerritoryInitiativeProduct(Territory_Code, Initiative_Name, Product_Code),
  )
}

export async function GetTerritoryList(request: RequestOf<'PAD/GetTerritoryList'>) {
  if (!Config.worksFromDevice())
    return (await read('PAD/GetTerritoryList', request, { Territory_List: 'rows' })).Data.Territory_List
  return rowsOf<{ Territory_Code: string }>(
    Queries.GetTerritoryByInitiativeRegion(request.Region_Code, request.Initiative_Name),
  )
}

export const getOutboundInitiativeByRequestCode = (code: string) =>
  rowsOf(Queries.GetOutboundInitiativeByRequestCode(code))

export const getInitiativeByTempRequestCode = async (code: string) =>
  (await rowsOf<RecordSubject>(Queries.GetInitiativeByTempRequestCode(code)))[0]

/** A record as its screen opens it. */
export interface OpenedRecord extends PageRecord {
  /** The service's code, or "NA" while it has none. */
  Request_Code: string
  ExcelFile?: Attachment
  /** Of a record that was saved on the device. */
  sending?: SendingState
  Type?: SaveRequest['Type']
}

async function blankOnDevice(subject: RecordSubject): Promise<OpenedRecord> {
  const { Territory_Code, Territory_Name, Initiative_Name } = subject
  const target = { Territory_Code, Initiative_Name }
  const [period] = await rowsOf<PadPeriod>(Queries.GetPeriod(Territory_Code, Initiative_Name))
  const Product = await getProductList({ ...target, Crop: 'NA' })
  return {
    ...target,
    Territory_Name,
    ...(period ?? { Start_Period: CFYstartDate(), End_Period: CFYendDate() }),
    Product,
    Crop: await getCropList({ ...target, Product_Code: ArrayToCommaSep(Product, 'Product_Code', 'NA') }),
    Request_Code: 'NA',
    Farmer_Information: [],
    Image: [],
  }
}

const GONE = 'The request is no longer on this device.'

async function savedOnDevice(code: string): Promise<OpenedRecord> {
  const [row] = await rowsOf<Row<'PADOutboundMaster'>>(Queries.GetOutboundRecord(code))
  if (!row) stopWith(GONE)
  const saved: SaveRequest = JSON.parse(row.Data)
  return { ...(await blankOnDevice(row)), ...saved, sending: sendingStateOf(row) }
}

export async function getFarmerCropProductDetails(request: RecordRequest): Promise<OpenedRecord> {
  const { Request_Code } = request
  if (isTempCode(Request_Code)) return savedOnDevice(Request_Code)
  if (Request_Code === 'NA' && Config.worksFromDevice()) return blankOnDevice(request)
  const { Data } = await read('PAD/GetFarmerCropProductDetails', request, {
    Start_Period: 'text',
    End_Period: 'text',
    Crop: 'rows',
    Product: 'rows',
    Farmer_Information: 'rows?',
    Image: 'rows?',
  })
  return { ...Data, Request_Code }
}

function saveOnDevice(record: SaveRequest) {
  const { Temp_Request_Code, Request_Code, Territory_Code, Territory_Name, Initiative_Name } = record
  const { Date_Of_PAD, Product_Code, Total_Acres } = record
  return saveOutbound(
    'PADOutboundMaster',
    (newCode) => ({
      TEMP_REQUEST_CODE: Temp_Request_Code || newCode + TEMP_ENDING,
      REQUEST_CODE: Request_Code,
      Territory_Code,
      Territory_Name,
      Initiative_Name,
      Date_Of_PAD,
      Product_Code,
      Total_Acres,
      Data: record,
    }),
    Temp_Request_Code || undefined,
  )
}

/** `code` is the one under which the record waits, or the service's. */
export async function SaveInitiative(record: SaveRequest, draft: Draft) {
  // A row on the device must be replaced there, whatever role its owner has taken since.
  if (Config.worksFromDevice() || record.Temp_Request_Code)
    return { hasArrived: false, code: await whileBusy(() => saveOnDevice(record)) }
  const { Data } = await create('PAD/SaveSubmitPADData', record, draft)
  return { hasArrived: true, code: Data?.Request_Code }
}

export const deletePADDetail = (Request_Code: string) =>
  write('PAD/DeletePADData', { Type: 'Delete', Request_Code })

export const GetTemplate = async () =>
  (await read('PAD/GetPADFarmersExcelFile_Format', {}, { URL: 'text' })).Data.URL

export async function getFarmerList(sheet: Attachment) {
  const ExcelFile = { ...sheet, Requester: userData.value.Employee_Code }
  const { Data } = await read('PAD/Populate_FarmerExcel', { ExcelFile }, { Farmer_Information: 'rows' })
  return Data.Farmer_Information
}

export const getDuplicateFarmer = async (request: RequestOf<'PAD/GetFarmerDuplicateCount'>) =>
  (await read('PAD/GetFarmerDuplicateCount', request, 'rows')).Data

/** A signal that carries nothing must not keep from his record a user who can make it on the device. */
const ofDashboard = () => (Config.worksFromDevice() ? ({ background: 'line' } as const) : {})

export async function getDashboardDetail(query: PadQuery) {
  const shape = { PadData: ['rows', { isCreateVisible: 'flag' }] } as const
  return (await read('PAD/GetPADDashboardData', query, shape, ofDashboard())).Data.PadData
}

export const getPendingDetail = async (query: PadQuery) =>
  (await read('PAd/GetPADPendingList', query, { PendingList: 'rows' }, ofDashboard())).Data.PendingList

export const getHistoryDetail = async (query: PadQuery) =>
  (await read('PAd/GetPADHistroyList', query, { HistoryList: 'rows' })).Data.HistoryList

export async function GetDownloadFile(query: PadQuery) {
  const request = { ...query, Employee_Email: userData.value.Employee_Email }
  return (await read('PAD/GetPADHistroyFile', request, { URL: 'text' })).Data.URL
}

/** The heat map's initiatives, headed by "ALL". */
export const GetInitiativeList = async (request: { Employee_Code: string }) =>
  (await read('PAD/GetInitiativeListForHeatmap', request, { Initiative_List: 'rows' })).Data.Initiative_List

export const getHeatMap = async (request: MapRequest) =>
  (await read('PAD/GetPadHeatMap', request, AXES_PAGE_SHAPE)).Data

export const Get_PAD_DrillDown = async (request: ListRequest) =>
  (await read('PAD/Get_PAD_DrillDown', request, { ListArr: 'rows' })).Data.ListArr

export const GetPADDrilldownFile = async (
  request: ListRequest & { Employee_Email: string; Employee_Role: string },
) => (await read('PAD/GetPADDrilldownFile', request, { URL: 'text' })).Data
