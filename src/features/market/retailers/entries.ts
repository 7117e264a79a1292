// One form serves a new retailer and a stored one; the service names their members apart.
import { getObjectFromKey } from '@/core/lists'
import { storedTexts } from '@/core/text'
import { userData } from '@/core/user'
import type { Crop } from '@/features/marketing/contract'
import { rowOfBrand } from './brandRows'
import type { AddRetailer, BrandRow, RetailerDetail, ServedVillage, StoredRetailer } from './contract'

export interface Retailer {
  Retailer_Name: string
  Retailer_Address: string
  Retailer_Mobile: string
  Retailer_TotalSales: string
  /** A sales territory for a new retailer, a marketing territory for a stored one if the user has any. */
  territory: string
  customer: string
  villages: string[]
  crops: string[]
  isDiscontinued: boolean
  brands: BrandRow[]
}

export interface OpenedRetailer {
  detail: StoredRetailer
  /** One of the user's marketing territories that lies in the retailer's own, or the latter where he has none. */
  territory: string
}

/** The user's sales territory if he has just one, else the empty text. */
export function onlySalesTerritory() {
  const { Territory } = userData.value
  return Territory.length === 1 ? Territory[0]!.Id : ''
}

export const blankRetailer = (): Retailer => ({
  Retailer_Name: '',
  Retailer_Address: '',
  Retailer_Mobile: '',
  Retailer_TotalSales: '',
  territory: onlySalesTerritory(),
  customer: '',
  villages: [],
  crops: [],
  isDiscontinued: false,
  brands: [],
})

export const formOfRetailer = ({ detail, territory }: OpenedRetailer): Retailer => ({
  ...storedTexts(blankRetailer(), detail),
  territory,
  customer: Number(detail.Customer_Code) === 0 ? '' : String(detail.Customer_Code ?? ''),
  villages: detail.VillageDetails.map(({ Village_Id }) => String(Village_Id)),
  crops: detail.MajorCropDetails.map(({ Crop_Id }) => String(Crop_Id)),
  isDiscontinued: Number(detail.Discontinue_Status) === 1,
  brands: [...detail.CompitetorDetails],
})

const entriesOf = (retailer: Retailer) => ({
  Retailer_Name: retailer.Retailer_Name,
  Retailer_Address: retailer.Retailer_Address,
  Retailer_Mobile: retailer.Retailer_Mobile,
  Retailer_TotalSales: retailer.Retailer_TotalSales,
  Customer_Code: retailer.customer || 0,
  Discontinue_Status: Number(retailer.isDiscontinued),
})

export const newRetailerOf = (retailer: Retailer): AddRetailer => ({
  ...entriesOf(retailer),
  Territory_Code: retailer.territory,
  Retailer_Villages_Id: retailer.villages.join(','),
  Retailer_Crops_Id: retailer.crops.join(','),
  Competitor_Detail: retailer.brands,
})

interface Lookups {
  salesTerritory: string
  villages: readonly ServedVillage[]
  crops: readonly Crop[]
}

/** A village or crop that the lookups lack, as after a failed read, goes back as it was stored. */
export const updatedRetailerOf = (
  retailer: Retailer,
  stored: StoredRetailer,
  { salesTerritory, villages, crops }: Lookups,
): RetailerDetail => ({
  ...stored,
  ...entriesOf(retailer),
  Territory_Code: salesTerritory,
  VillageDetails: getObjectFromKey([...villages, ...stored.VillageDetails], 'Village_Id', retailer.villages),
  MajorCropDetails: getObjectFromKey([...crops, ...stored.MajorCropDetails], 'Crop_Id', retailer.crops),
  CompitetorDetails: retailer.brands,
  CompitetorDetailsDeleted: stored.CompitetorDetails.filter((row) => !rowOfBrand(retailer.brands, row)),
})
