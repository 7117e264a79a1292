import { fillNames } from '@/core/missingNames'
import { serviceClient } from '@/core/service'
import { nameMaterials } from '@/filters/productNames'
import { getMaterialNames } from '@/filters/queries'
import { AXES_PAGE_SHAPE } from '@/ui/heatmap/axes'
import type { AvailabilityService, ListRequest, MapRequest } from './availability/contract'
import type {
  DispatchRequest,
  FileRequest,
  PlanDeletion,
  PlanningService,
  PlanRequest,
  PlanSubmission,
  TrackingService,
} from './contract'

const { read, write } = serviceClient<PlanningService & TrackingService & AvailabilityService>()

export async function DispatchPlanningSummary(request: DispatchRequest) {
  const { Data } = await read('DispatchPlanning/DispatchPlanningSummary', request, {
    Month_Wise_data: ['rows', { Week_Wise_data: 'rows?' }],
  })
  return Data
}

export async function GetPlannedMaterial(request: PlanRequest) {
  const shape = { Planned_Material: 'rows', IS_SUBMITED: 'flag' } as const
  const { Data } = await read('DispatchPlanning/GetPlannedMaterial', request, shape)
  await fillNames(Data.Planned_Material, ['MATERIAL_CODE', 'MATERIAL_NAME'], getMaterialNames)
  return Data
}

export async function GetMaterialList(request: PlanRequest) {
  const { Data } = await read('DispatchPlanning/GetMaterialList', request, { Material_List: 'rows' })
  await nameMaterials(Data.Material_List)
  return Data
}

export async function GetMaterialInformation(request: PlanRequest & { Material_Code: string }) {
  const { Data } = await read('DispatchPlanning/GetMaterialInformation', request, {
    Material_List_Info: ['rows', { Week_Data: 'rows' }],
  })
  await nameMaterials(Data.Material_List_Info)
  return Data
}

export const SubmitDispatchPlanning = (request: PlanSubmission) =>
  write('DispatchPlanning/SubmitDispatchPlanning', request)

export const DeleteDispatchPlanningDetail = (request: PlanDeletion) =>
  write('DispatchPlanning/DeleteDispatchPlanningDetail', request)

export async function GetTruckTrackingDetail(request: DispatchRequest) {
  const { Data } = await read('DispatchPlanning/GetTruckTrackingDetail', request, {
    In_Transit: ['rows', { Materials: 'rows?' }],
    Delivered: ['rows', { Materials: 'rows?' }],
    Overall: 'rows',
  })
  const trucks = [...Data.In_Transit, ...Data.Delivered]
  await nameMaterials([...trucks.flatMap(({ Materials }) => Materials ?? []), ...Data.Overall])
  return Data
}

/** Resolves with nothing where the service has nothing to put into a file. */
async function fileOf(action: 'GetDispatchFile' | 'GetDepotUtilizationFile', request: FileRequest) {
  const { Code, Data } = await read(`DispatchPlanning/${action}`, request, { URL: 'text' }, { accept: [301] })
  return Code === 200 ? Data : undefined
}

export const GetDispatchFile = (request: FileRequest) => fileOf('GetDispatchFile', request)

/** Nothing calls it at present. */
export const GetDepotUtilizationFile = (request: FileRequest) => fileOf('GetDepotUtilizationFile', request)

export const getHeatMap = async (request: MapRequest) =>
  (await read('DispatchPlanning/GetHeatMap', request, AXES_PAGE_SHAPE)).Data

export const Get_Axis_DrillDown = async (request: ListRequest, action: `Get_${'X' | 'Y'}_Axis_DrillDown`) =>
  (await read(`DispatchPlanning/${action}`, request, { ListArr: 'rows' })).Data.ListArr

export const Get_X_Axis_DrillDown = (request: ListRequest) =>
  Get_Axis_DrillDown(request, 'Get_X_Axis_DrillDown')

export const GetDPTHeatmapDrilldownFile = async (request: ListRequest & { Employee_Email: string }) =>
  (await read('DispatchPlanning/GetHeatMapFile', request, { URL: 'text' })).Data
