import { defineForward, defineRoute } from '@/core/route'

export const CollectionPlanHome = defineRoute(
  'CollectionPlanHome',
  '/CollectionPlanHome',
  () => import('./home/CollectionPlanHome.vue'),
)
export const CollectionPlanning2 = defineForward(
  'CollectionPlanning2',
  '/CollectionPlanning2',
  CollectionPlanHome,
)
export const CollectionTerritoryPlan = defineRoute(
  'CollectionTerritoryPlan',
  '/CollectionTerritoryPlan/:TerritoryCode/:viewType',
  () => import('./plan/CollectionTerritoryPlan.vue'),
)
export const CollectionPlanAction = defineRoute(
  'CollectionPlanAction',
  '/CollectionPlanAction/:areaCode/:viewType',
  () => import('./approval/CollectionPlanAction.vue'),
)

export const CollectionSummary = defineRoute(
  'CollectionSummary',
  '/Collection/Summary',
  () => import('./first/CollectionSummary.vue'),
)
export const CollectionFirstHome = defineRoute(
  'CollectionFirstHome',
  '/Collection/Home',
  () => import('./first/CollectionFirstHome.vue'),
)
export const CollectionFirstAction = defineRoute(
  'CollectionFirstAction',
  '/Collection/Action/:areaCode/:name',
  () => import('./first/CollectionFirstAction.vue'),
)
export const CollectionPlanView = defineRoute(
  'CollectionPlanView',
  '/Collection/View/:areaCode/:name/:screenFlow',
  () => import('./first/CollectionPlanView.vue'),
)
export const CollectionTerritoryPlanSubmit = defineRoute(
  'CollectionTerritoryPlanSubmit',
  '/Collection/PlanSubmit/:areaCode/:name/:screen',
  () => import('./first/CollectionTerritoryPlanSubmit.vue'),
)
export const CollectionTerritoryPlanUpdate = defineRoute(
  'CollectionTerritoryPlanUpdate',
  '/Collection/PlanUpdate/:areaCode/:name/:screen',
  () => import('./first/CollectionTerritoryPlanUpdate.vue'),
)
export const CollectionTerritoryPlanView = defineRoute(
  'CollectionTerritoryPlanView',
  '/Collection/PlanView/:areaCode/:name/:screen',
  () => import('./first/CollectionTerritoryPlanView.vue'),
)
export const CustomerList = defineRoute(
  'CustomerList',
  '/Collection/CustomerList/:lob/:territoryCode/:aging/:overDue/:collection',
  () => import('./first/CustomerList.vue'),
)
export const CustomerViewList = defineRoute(
  'CustomerViewList',
  '/Collection/CustomerViewList/:lob/:territoryCode/:aging/:overDue/:collection',
  () => import('./first/CustomerViewList.vue'),
)
