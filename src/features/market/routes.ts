import { defineRoute } from '@/core/route'

export const CheckStockStatus = defineRoute(
  'CheckStockStatus',
  '/StockCheck/Status',
  () => import('./stock/CheckStockStatus.vue'),
)
export const OldStock = defineRoute('OldStock', '/StockCheck/OldStock', () => import('./stock/OldStock.vue'))
export const SearchNearReach = defineRoute(
  'SearchNearReach',
  '/StockCheck/SearchNearReach',
  () => import('./stock/SearchNearReach.vue'),
)

const brandForm = () => import('./brands/BrandForm.vue')
export const CompetitorProductSummary = defineRoute(
  'CompetitorProductSummary',
  '/Market/Brands',
  () => import('./brands/CompetitorProductSummary.vue'),
)
export const CompetitorProductInfo = defineRoute(
  'CompetitorProductInfo',
  '/Market/Brands/:BrandId',
  () => import('./brands/CompetitorProductInfo.vue'),
)
export const NewCompetitorProduct = defineRoute('NewCompetitorProduct', '/Market/NewBrand', brandForm)
export const UpdateCompetitorProduct = defineRoute(
  'UpdateCompetitorProduct',
  '/Market/UpdateBrand/:BrandId',
  brandForm,
)

const retailerForm = () => import('./retailers/RetailerForm.vue')
export const RetailerSummary = defineRoute(
  'RetailerSummary',
  '/Market/Retailers',
  () => import('./retailers/RetailerSummary.vue'),
)
export const RetailerDetails = defineRoute('RetailerDetails', '/Market/Retailers/:RetailerId', retailerForm)
export const NewRetailer = defineRoute('NewRetailer', '/Market/NewRetailer', retailerForm)

export const NotifyConcernSummary = defineRoute(
  'NotifyConcernSummary',
  '/Market/Complaints',
  () => import('./complaints/NotifyConcernSummary.vue'),
)
export const ViewNotifyConcern = defineRoute(
  'ViewNotifyConcern',
  '/Market/Complaints/:complaintId',
  () => import('./complaints/ViewNotifyConcern.vue'),
)
export const NotifyConcern = defineRoute(
  'NotifyConcern',
  '/Market/NewComplaint',
  () => import('./complaints/NotifyConcern.vue'),
)
