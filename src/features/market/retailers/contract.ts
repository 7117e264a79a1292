import type { DocumentRecord } from '@/core/documents'
import type { Read, ServiceReply } from '@/core/service'
import type { Crop, PlaceNames, VillageListItem } from '@/features/marketing/contract'

/** The distributor that a retailer buys from; empty or 0 when there is none. */
export type CustomerLink = string | number | null

export interface RetailerChoice {
  Retailer_Id: string
  Retailer_Name: string
  Customer_Code: CustomerLink
}

export interface RetailerListItem extends PlaceNames {
  Retailer_Id: string
  Retailer_Name: string
  Retailer_Mobile: string
  Customer_Name?: string | null
  Discontinue_Status?: number | null
}

interface NamedBrand {
  Brand_Id: string
  Brand_Name: string
  Company_Name: string
}

/** As it is stored, and as the update form's Apply gives it. */
export interface CarriedBrand extends NamedBrand {
  Company_Id: string
  Competitor_Id?: string | null
}

export interface AddedBrand extends NamedBrand {
  Competitor_Id: string
  Company_Id?: string | null
  dataIndex: number
}

export type BrandRow = CarriedBrand | AddedBrand

export interface RetailerEntries {
  Retailer_Name: string
  Retailer_Address: string
  Retailer_Mobile: string
  Retailer_TotalSales: string
  /** A sales territory. */
  Territory_Code: string
  Customer_Code: CustomerLink
  /** 1 when he no longer trades. */
  Discontinue_Status: number
}

export interface AddRetailer extends RetailerEntries {
  Retailer_Villages_Id: string
  Retailer_Crops_Id: string
  Competitor_Detail: BrandRow[]
}

export type ServedVillage = Pick<VillageListItem, 'Village_Id' | 'Villlage_Name'>

export interface StoredRetailer extends RetailerEntries {
  Retailer_Id: string
  Customer_Name?: string | null
  VillageDetails: ServedVillage[]
  MajorCropDetails: Crop[]
  CompitetorDetails: BrandRow[]
}

export interface RetailerDetail extends StoredRetailer {
  CompitetorDetailsDeleted: BrandRow[]
}

export interface RetailerService {
  'Retailer/SearchRetailer': Read<
    { Territory_Code: string; Customer_Code: string; Retailer_Mobile?: string },
    { Retailer: RetailerListItem[] }
  >
  'Retailer/GetRetailer': Read<{ Territory_Code: string }, { Retailer: RetailerChoice[] }>
  'Retailer/GetRetailerDetail': Read<{ Retailer_Id: string }, StoredRetailer>
  'Retailer/AddRetailer': {
    kind: 'create'
    request: { AddRetailer: AddRetailer; document: DocumentRecord }
    reply: ServiceReply<{ Retailer_Id: string } | null>
  }
  'Retailer/UpdateRetailer': {
    kind: 'write'
    request: { RetailerDetail: RetailerDetail; document: DocumentRecord }
    reply: ServiceReply
  }
}
