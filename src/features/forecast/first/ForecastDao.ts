import { showDone } from '@/core/feedback'
import { UNASKED, serviceClient } from '@/core/service'
import { nameMaterials } from '@/filters/productNames'
import type { ServicePlan } from '@/planning/whichPlan'
import { SUMMARY_SHAPE } from '../ForecastDaoNew'
import { WAITS_ON_DEVICE, skuCountText } from '../status'
import type { SummaryRequest } from '../summary/contract'
import type {
  EditDetailRequest,
  EnforcerRequest,
  FirstApprovalRequest,
  FirstApprovalSave,
  FirstApprovalSubmit,
  FirstForecastService,
  ForecastChange,
  NewDetailRequest,
  OfflineRequest,
  PlannedRequest,
  UnplannedRequest,
} from './contract'
import { changeCopy, copyOf, storeCopy } from './onDevice'
import { getOfflineMaterialDetails, plannedIn } from './records'
import { allowSubmit } from './rights'

export {
  DeleteInboundRecord,
  checkOfflineData,
  checkOutboundData,
  getCopiedPlans,
  getDevicePlans,
  keepCopy,
  noteSentBack,
} from './onDevice'

const { read, write } = serviceClient<FirstForecastService>()

const AT = 'ForecastPLanning'

const SHAPES = {
  UnplannedProductList: { Products: ['rows', { Materials: ['rows', { Material_Scheme_Array: 'rows?' }] }] },
  MaterialDetail: {
    Material_Data: [
      'rows',
      {
        Material_Info: {},
        YTD: {},
        Previous_Month: {},
        Current_Month: {},
        Current_Month_Prev_Year: {},
        Material_Scheme_Info: 'rows?',
      },
    ],
  },
  PlannedMaterial: { Planned_Material_Data: 'rows', Location_Info: 'rows?' },
} as const

type WithEmail<Request> = Request & { Employee_Email: string }

export const getEnforcer = (request: EnforcerRequest) => read(`${AT}/FCEnforcer`, request, 'any')

export const getForecastSummary = async (request: SummaryRequest) =>
  (await read(`${AT}/RequestSummary`, request, SUMMARY_SHAPE)).Data

export async function getForecastApprovalData(request: FirstApprovalRequest) {
  const { Data } = await read(`${AT}/RequestSummary_Details`, request, {
    Data: ['rows', { Location_Wise_Materials: 'rows?' }],
    Location_Info: 'rows?',
  })
  return Data
}

export const getApprovalSave = (request: FirstApprovalSave) => write(`${AT}/SaveApproval`, request)

export const getApprovalSubmit = (request: FirstApprovalSubmit) => write(`${AT}/ApproveForecast`, request)

export const downloadFileApproval = async (request: WithEmail<FirstApprovalRequest>) =>
  (await read(`${AT}/RequestSummary_Details_Excel`, request, { URL: 'text' })).Data

export const downloadFilePlannedProduct = async (request: WithEmail<PlannedRequest>) =>
  (await read(`${AT}/GetPlannedProductDetail_Excel`, request, { URL: 'text' })).Data

/** Stores the copy on the device; `checkOfflineData` then puts it to use. */
export async function getOfflineData(request: OfflineRequest) {
  await storeCopy(request.Territory_Code, (await read(`${AT}/GetForecastOfflineData`, request, SHAPES)).Data)
}

export async function getUnplannedMaterialData(request: UnplannedRequest) {
  const list =
    copyOf(request)?.UnplannedProductList ??
    (await read(`${AT}/GetUnPlannedProductList`, request, SHAPES.UnplannedProductList)).Data
  await nameMaterials(list.Products.flatMap(({ Materials }) => Materials))
  return list
}

export async function getPlannedMaterialData(request: PlannedRequest) {
  const copy = copyOf(request)
  if (copy) return { ...plannedIn(request.Conversion, copy), isOnline: false }
  const { Data } = await read(`${AT}/GetPlannedProductDetail`, request, SHAPES.PlannedMaterial)
  // Only a copy is sure to name its month.
  return { ...Data, Month: request.Month, Year: request.Year, isOnline: true }
}

/** What the service has, while a copy is on show. */
export async function getServicePlan(request: PlannedRequest, role: string): Promise<ServicePlan> {
  const { Saving_Code } = copyOf(request)?.PlannedMaterial ?? {}
  const asked = { ...request, Saving_Code }
  const { Data } = await read(`${AT}/GetPlannedProductDetail`, asked, SHAPES.PlannedMaterial, UNASKED)
  return {
    ...Data,
    isOpen: allowSubmit(role, Data),
    total: skuCountText(Data.Planned_Material_Data.length),
  }
}

export async function getMaterialDetail(request: NewDetailRequest) {
  const copy = copyOf(request)
  if (copy) return getOfflineMaterialDetails(copy, request.Product_Code.split(','), request.Conversion)
  return (await read(`${AT}/GetUnPlannedProductDetail`, request, SHAPES.MaterialDetail)).Data
}

export async function getEditPlannedData(request: EditDetailRequest) {
  const copy = copyOf(request)
  if (copy) return getOfflineMaterialDetails(copy, request.Material_Code.split(','), request.Conversion)
  return (await read(`${AT}/GetPlannedProductDetail_ToEdit`, request, SHAPES.MaterialDetail)).Data
}

export async function getSubmitForecast(request: ForecastChange): Promise<{ Data: unknown }> {
  const copy = copyOf(request)
  if (!copy) return write(`${AT}/SubmitForecast`, request)
  await changeCopy(copy, request)
  void showDone('Update succesfully!')
  return { Data: WAITS_ON_DEVICE }
}
