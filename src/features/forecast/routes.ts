import { isSupport } from '@/core/roles'
import { defineForward, defineRoute } from '@/core/route'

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

// The first version, and its design screens.
export const ForecastSummary = defineRoute(
  'ForecastSummary',
  '/Forecast/ForecastSummary',
  () => import('./first/summary/ForecastSummary.vue'),
)
export const ForecastPlanning = defineRoute(
  'ForecastPlanning',
  '/Forecast/ForecastPlanning',
  () => import('./first/plan/ForecastPlanning.vue'),
)
export const ForecastMaterialVise = defineRoute(
  'ForecastMaterialVise',
  '/Forecast/ForecastMaterialVise',
  () => import('./first/entry/ForecastMaterialVise.vue'),
)
export const ForecastMaterialViseNew = defineForward(
  'ForecastMaterialViseNew',
  '/Forecast/ForecastMaterialViseNew',
  ForecastMaterialVise,
)
export const ForecastApproval = defineRoute(
  'ForecastApproval',
  '/Forecast/ForecastApproval',
  () => import('./first/approval/ForecastApproval.vue'),
)
export const FCProductPlanning = defineRoute(
  'FCProductPlanning',
  '/Designs/FCProductPlanning',
  () => import('./first/designs/FCProductPlanning.vue'),
  isSupport,
)
export const FCSkuPlanning = defineRoute(
  'FCSkuPlanning',
  '/Designs/FCSkuPlanning',
  () => import('./first/designs/FCSkuPlanning.vue'),
  isSupport,
)
export const FCSummaryDesign = defineRoute(
  'FCSummaryDesign',
  '/Designs/FCSummaryDesign',
  () => import('./first/designs/FCSummaryDesign.vue'),
  isSupport,
)
export const FcProductPlanningOldStyle = defineRoute(
  'FcProductPlanningOldStyle',
  '/Designs/FcProductPlanningOldStyle',
  () => import('./first/designs/FcProductPlanningOldStyle.vue'),
  isSupport,
)
