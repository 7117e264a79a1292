import { defineRoute } from '@/core/route'

export const ForecastSummaryNew = defineRoute(
  'ForecastSummaryNew',
  '/Forecast/ForecastSummaryNew',
  () => import('./summary/ForecastSummaryNew.vue'),
)
export const ForecastApprovalNew = defineRoute(
  'ForecastApprovalNew',
  '/Forecast/ForecastApprovalNew',
  () => import('./approval/ForecastApprovalNew.vue'),
)
export const ForecastPlannedProductSKU = defineRoute(
  'ForecastPlannedProductSKU',
  '/Forecast/ForecastPlannedProductSKU/:Territory_Code/:View_Type',
  () => import('./plan/ForecastPlannedProductSKU.vue'),
)
// A plan that was never saved may have no request code yet.
export const ForecastProductSelect = defineRoute(
  'ForecastProductSelect',
  '/Forecast/ForecastProductSelect/:Territory_Code/:Request_Code?',
  () => import('./picker/ForecastProductSelect.vue'),
)
export const ForecastMaterialSelect = defineRoute(
  'ForecastMaterialSelect',
  '/Forecast/ForecastMaterialSelect/:Territory_Code/:Request_Code?',
  () => import('./picker/ForecastMaterialSelect.vue'),
)
export const ForecastProductDetail = defineRoute(
  'ForecastProductDetail',
  '/Forecast/ForecastProductDetail/:Territory_Code/:View_Type',
  () => import('./entry/ForecastProductDetail.vue'),
)
export const ForecastMaterialDetail = defineRoute(
  'ForecastMaterialDetail',
  '/Forecast/ForecastMaterialDetail/:Territory_Code/:View_Type',
  () => import('./entry/ForecastMaterialDetail.vue'),
)

export const AdhocFcSummary = defineRoute(
  'AdhocFcSummary',
  '/Forecast/AdhocFcSummary',
  () => import('./adhoc/AdhocFcSummary.vue'),
)
export const SelectAdhocFC = defineRoute(
  'SelectAdhocFC',
  '/Forecast/SelectAdhocFC/:Location_Type',
  () => import('./adhoc/SelectAdhocFC.vue'),
)
export const AdhocApproval = defineRoute(
  'AdhocApproval',
  '/Forecast/AdhocApproval',
  () => import('./adhoc/AdhocApproval.vue'),
)
export const CreateAdhocFP = defineRoute(
  'CreateAdhocFP',
  '/FPAdhoc/CreateAdhocFP/:Territory_Code/:View_Type',
  () => import('./adhoc/entry/CreateAdhocFP.vue'),
)
export const AdhocMaterialSelect = defineRoute(
  'AdhocMaterialSelect',
  '/FPAdhoc/AdhocMaterialSelect/:Territory_Code/:Request_Code?',
  () => import('./adhoc/entry/AdhocMaterialSelect.vue'),
)
