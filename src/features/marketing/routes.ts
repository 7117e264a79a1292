import { defineRoute } from '@/core/route'

export const MarketingDashboard = defineRoute(
  'MarketingDashboard',
  '/Marketing/Dashboard',
  () => import('./dashboard/MarketingDashboard.vue'),
)
/** `tile` is the pressed tile's name, such as "MTD-campaign". */
export const AgriExtensionDrilldown = defineRoute(
  'AgriExtensionDrilldown',
  '/Marketing/Dashboard/AgriExtension/:tile?',
  () => import('./dashboard/AgriExtensionDrilldown.vue'),
)
export const CampaignDrilldown = defineRoute(
  'CampaignDrilldown',
  '/Marketing/Dashboard/Campaign/:tile?',
  () => import('./dashboard/CampaignDrilldown.vue'),
)

export const NewCropDetails = defineRoute(
  'NewCropDetails',
  '/Marketing/NewCrop',
  () => import('./crops/NewCropDetails.vue'),
)

const villageForm = () => import('./villages/VillageForm.vue')
export const VillageSummary = defineRoute(
  'VillageSummary',
  '/Marketing/Villages',
  () => import('./villages/VillageSummary.vue'),
)
export const VillageProfile = defineRoute(
  'VillageProfile',
  '/Marketing/Villages/:villageid',
  () => import('./villages/VillageProfile.vue'),
)
export const VillageDetails = defineRoute('VillageDetails', '/Marketing/NewVillage', villageForm)
export const UpdateVillageDetails = defineRoute(
  'UpdateVillageDetails',
  '/Marketing/UpdateVillage/:villageid',
  villageForm,
)

const farmerForm = () => import('./farmers/FarmerForm.vue')
export const NewFarmerSummary = defineRoute(
  'NewFarmerSummary',
  '/Marketing/Farmers',
  () => import('./farmers/NewFarmerSummary.vue'),
)
export const NewFarmerDetails = defineRoute(
  'NewFarmerDetails',
  '/Marketing/Farmers/:newfarmerid',
  () => import('./farmers/NewFarmerDetails.vue'),
)
export const NewFarmer = defineRoute('NewFarmer', '/Marketing/NewFarmer', farmerForm)
export const UpdateFarmer = defineRoute('UpdateFarmer', '/Marketing/UpdateFarmer/:newfarmerid', farmerForm)

export const TerritorySummary = defineRoute(
  'TerritorySummary',
  '/Marketing/Territories',
  () => import('./territories/TerritorySummary.vue'),
)
export const TerritoryProfile = defineRoute(
  'TerritoryProfile',
  '/Marketing/Territories/:territoryId',
  () => import('./territories/TerritoryProfile.vue'),
)
