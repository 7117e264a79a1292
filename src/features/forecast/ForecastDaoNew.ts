import { stopWith } from '@/core/failures'
import { toNumber } from '@/core/money'
import { UNASKED, serviceClient } from '@/core/service'
import { nameMaterials, nameProducts } from '@/filters/productNames'
import type { ServicePlan } from '@/planning/whichPlan'
import type {
  ApprovalDetail,
  ApprovalRequest,
  ApprovalSave,
  ApprovalSubmit,
  ForecastApprovalService,
} from './approval/contract'
import type {
  ForecastPlanService,
  MaterialChange,
  MaterialDetailRequest,
  MaterialListRequest,
  OfflineDataRequest,
  PlannedProductRequest,
  PlannedSkuRequest,
  ProductChange,
  ProductDetailRequest,
  ProductListRequest,
  Submission,
  PlannedSkuLine,
} from './contract'
import { changeCopy, copyOf, storeCopy } from './copy/onDevice'
import * as Copy from './copy/records'
import { NOTHING_PLANNED } from './figures'
import { mayChangePlan, skuCountText } from './status'
import type { ForecastSummaryService, SummaryRequest } from './summary/contract'

export {
  DeleteInboundRecord,
  amendCopy,
  checkOfflineData,
  checkOutboundData,
  copyOf,
  deleteInboundForecast,
  getDevicePlans,
  keepCopy,
  keyOf,
} from './copy/onDevice'

const { read, write } = serviceClient<
  ForecastPlanService & ForecastSummaryService & ForecastApprovalService
>()

const AT = 'ForecastPLanning_atProductLevel'

export const SHAPES = {
  ProductList: { Product_Details: ['rows', { Scheme: 'rows?' }] },
  ProductDetail: { Product_Details: ['rows', { NScheme: 'rows?', Material_Scheme_Info: 'rows?' }] },
  PlannedProduct: { Product_Details: 'rows' },
  MaterialList: {
    Product_Details: ['rows', { Scheme: 'rows?', Material_List: ['rows?', { Scheme: 'rows?' }] }],
  },
  MaterialDetail: { Material_Details: ['rows', { NScheme: 'rows?', NNScheme: 'rows?' }] },
  PlannedMaterial: { Material_Detail: 'rows', Location_Info: 'rows?' },
} as const

export const getEnforcer = (request: ForecastPlanService[`${typeof AT}/FCEnforcer`]['request']) =>
  read(`${AT}/FCEnforcer`, request, 'any')

export const SUMMARY_SHAPE = {
  MyPending: 'rows',
  InProgress: 'rows',
  Completed: 'rows',
  Error: 'rows?',
} as const

export const getForecastSummary = async (request: SummaryRequest) =>
  (await read(`${AT}/RequestSummary`, request, SUMMARY_SHAPE)).Data

export const APPROVAL_SHAPE = {
  Material_Detail: ['rows', { Location_Wise_Materials: 'rows?' }],
  Overall_Materials: 'rows?',
  Location_Info: 'rows?',
} as const

/** With the names of its SKUs. */
export async function withSkuNames(detail: ApprovalDetail<PlannedSkuLine>) {
  await nameMaterials([
    ...detail.Overall_Materials,
    ...detail.Material_Detail.flatMap((row) => row.Location_Wise_Materials),
  ])
  return detail
}

export const getForecastApprovalData = async (request: ApprovalRequest) =>
  withSkuNames((await read(`${AT}/RequestSummary_Details`, request, APPROVAL_SHAPE)).Data)

export const getApprovalSave = (request: ApprovalSave) => write(`${AT}/SaveApproval`, request)

export const getApprovalSubmit = (request: ApprovalSubmit) => write(`${AT}/ApproveForecast`, request)

export const downloadFileApproval = async (request: ApprovalRequest & { Employee_Email: string }) =>
  (await read(`${AT}/RequestSummary_Details_Excel`, request, { URL: 'text' })).Data

export async function getPlannedProductData(request: PlannedProductRequest) {
  const copy = copyOf(request)
  const plan = copy
    ? structuredClone(copy.records.PlannedProduct)
    : (await read(`${AT}/GetPlannedProduct`, request, SHAPES.PlannedProduct)).Data
  await nameProducts(plan.Product_Details)
  return plan
}

/** As the service has it, also while a copy answers for the plan. */
export async function getPresentPlan(request: PlannedSkuRequest) {
  const { Data } = await read(`${AT}/GetPlannedMaterial`, request, SHAPES.PlannedMaterial)
  await nameMaterials(Data.Material_Detail)
  return Data
}

export async function getPlannedSKUData(request: PlannedSkuRequest) {
  const copy = copyOf(request)
  if (!copy) return getPresentPlan(request)
  const plan = Copy.plannedMaterialOf(copy.records)
  await nameMaterials(plan.Material_Detail)
  return plan
}

/** What the service has, while a copy is on show. */
export async function getServicePlan(request: PlannedSkuRequest): Promise<ServicePlan> {
  const { Saving_Code } = copyOf(request)?.records.PlannedMaterial ?? {}
  const asked = { ...request, Saving_Code }
  const { Data } = await read(`${AT}/GetPlannedMaterial`, asked, SHAPES.PlannedMaterial, UNASKED)
  return {
    ...Data,
    isOpen: mayChangePlan(request.Employee_Role, Data.Overall_Status),
    total: skuCountText(Copy.plannedSkus(Data).length),
  }
}

export async function GetProductList(request: ProductListRequest) {
  const copy = copyOf(request)
  const list = copy
    ? structuredClone(copy.records.ProductList)
    : (await read(`${AT}/GetProductList`, request, SHAPES.ProductList)).Data
  await nameProducts(list.Product_Details)
  return list
}

export async function GetMaterialList(request: MaterialListRequest) {
  const copy = copyOf(request)
  const list = copy
    ? Copy.materialListOf(copy.records, request.Products)
    : (await read(`${AT}/GetMaterialList`, request, SHAPES.MaterialList)).Data
  const products = list.Product_Details
  await Promise.all([
    nameProducts(products),
    nameMaterials(products.flatMap(({ Material_List }) => Material_List)),
  ])
  return list
}

export async function GetProductDetail(request: ProductDetailRequest) {
  const copy = copyOf(request)
  const detail = copy
    ? Copy.getOfflineProductDetails(copy.records, request.Product.split(','))
    : (await read(`${AT}/GetProductDetail`, request, SHAPES.ProductDetail)).Data
  await nameProducts(detail.Product_Details)
  return detail
}

export async function GetMaterialDetail(request: MaterialDetailRequest) {
  const copy = copyOf(request)
  const detail = copy
    ? Copy.getOfflineMaterialDetails(copy.records, request.Material.split(','))
    : (await read(`${AT}/GetMaterialDetail`, request, SHAPES.MaterialDetail)).Data
  await nameMaterials(detail.Material_Details)
  return detail
}

/** Stores the copy on the device; `checkOfflineData` then puts it to use. */
export async function getOfflineData(request: OfflineDataRequest) {
  await storeCopy(request, (await read(`${AT}/GetForecastOfflineData`, request, SHAPES)).Data)
}

/** Gives how many SKUs have left the plan with their products. */
export async function saveProductDetail(request: ProductChange) {
  const copy = copyOf(request)
  if (!copy) return toNumber((await write(`${AT}/SaveProductDetail`, request)).Data?.Deleted_Materials)
  const deleted = request.Product?.split(',').map((Product_Code) => ({
    Product_Code,
    NForecast_Qty: '',
    NNForecast_Qty: '',
  }))
  const changed = Copy.withProducts(copy.records, deleted ?? request.Product_Details ?? [])
  await changeCopy(request, copy, changed)
  const [before, after] = [copy.records, changed].map(({ PlannedMaterial }) =>
    Copy.plannedSkus(PlannedMaterial),
  )
  return before!.length - after!.length
}

export async function saveMaterialDetail(request: MaterialChange) {
  const copy = copyOf(request)
  if (!copy) return void (await write(`${AT}/SaveMaterialDetail`, request))
  const entries = request.Material ? Copy.emptySkus(request.Material.split(',')) : request.Material_Details
  await changeCopy(request, copy, Copy.withSkus(copy.records, entries ?? []))
}

export async function submitForecast(request: Submission) {
  const copy = copyOf(request)
  if (!copy) return void (await write(`${AT}/SubmitForecast`, request))
  // The service would refuse it, and by then the copy could no longer be corrected.
  if (!request.Material_Details.length) stopWith(NOTHING_PLANNED)
  await changeCopy(request, copy, Copy.submitted(copy.records))
}

export const downloadFilePlannedProduct = async (
  request: PlannedProductRequest & { Employee_Email: string },
) => (await read(`${AT}/GetPlannedProductDetail_Excel`, request, { URL: 'text' })).Data

export const downloadFileTerritory = async (request: PlannedSkuRequest & { Employee_Email: string }) =>
  (await read(`${AT}/GetPlannedMaterial_Excel`, request, { URL: 'text' })).Data
