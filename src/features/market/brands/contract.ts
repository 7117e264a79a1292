import type { DocumentRecord } from '@/core/documents'
import type { Read, ServiceReply } from '@/core/service'

export interface CompanyItem {
  Company_Id: string
  Company_Name: string
}

export interface NewCompany {
  Competitor_Name: string
  Competitor_Info: string
}

/** Neither of them, or "NA", asks for every company. */
export interface CompanyScope {
  Region_Code?: string
  Territory_Code?: string
}

export interface CompanyBrand {
  Brand_Id: string
  Brand_Name: string
  Competitor_Name: string
}

export interface BrandListItem {
  BrandId: string
  BrandName: string
  CompanyName: string
  TechnicalName?: string | null
  Territory_Name?: string | null
}

/** What was seen in a shop on one day. The figures are texts, and all but the MRP may be empty. */
export interface Price {
  CreditPrice: string
  Mrp_Per_Unit: string
  DiscountPrice: string
  PackingIn: string
  SchemeInfo: string
  StateVolume: string
}

export interface PriceRow extends Price {
  Details_Uid: string
  Date: string
  /** "Add" until it is stored. */
  Status: string
}

export interface BrandEntries {
  Company_Id: string
  BrandName: string
  ProductCategory: string
  TechnicalName: string
  Region_Code: string
  /** A marketing territory. */
  Territory_Code: string
  RecommendedPest: string
  DosePerAcre: string
  FarmerPerAcreCost: string
  ConsumptionTime: string
}

export interface StoredBrand extends BrandEntries {
  Company: string
  Region: string
  Territory_Name?: string | null
  /** Names, for reading. */
  RecommendedCrops: string
  Recommended_Crops_Id: string
  BRAND_IMAGE: string
  CompBrandDetails: PriceRow[]
}

export interface PriceChanges {
  CompBrandDetails: PriceRow[]
  Deleted: PriceRow[]
}

export type BrandRecord = StoredBrand & PriceChanges & { BrandId: string }

/** An empty `BRAND_IMAGE` keeps the stored picture. */
export type BrandDetail = StoredBrand & PriceChanges & { Brand_Id: string; isApp: boolean }

export interface FirstPrice {
  Credit_Price: string
  Mrp_Per_Unit: string
  Discount_Price: string
  PACKINGS_IN: string
  Scheme_Info: string
  State_Volume: string
}

export interface AddBrand extends FirstPrice {
  isApp: boolean
  company_id: string
  BrandImage: string
  brand_name: string
  product_category: string
  technical_name: string
  recommended_crops: string
  recommended_pest: string
  dose_per_acre: string
  farmer_per_acre_cost: string
  consumption_time: string
  Territory_Code: string
}

export interface CompetitorService {
  'Competitor/SearchBrand': Read<{ Territory_Code: string }, { Brands: BrandListItem[] }>
  'Competitor/GetCompanyByRegion': Read<CompanyScope, { AllCompany: CompanyItem[] }>
  'Competitor/AddCompany': { kind: 'create'; request: NewCompany; reply: ServiceReply<CompanyItem | null> }
  'Competitor/GetBrandByCompany': Read<{ Territory_Code: string; Company_Id: string }, CompanyBrand[]>
  'Competitor/GetBrandByID': Read<{ Brand_Id: string }, StoredBrand>
  'Competitor/AddBrand': {
    kind: 'create'
    request: { AddBrand: AddBrand; document: DocumentRecord }
    reply: ServiceReply<{ Brand_Id: string }>
  }
  'Competitor/UpdateBrandDetail': {
    kind: 'write'
    request: { BrandDetail: BrandDetail }
    reply: ServiceReply
  }
  'Competitor/AddDetailByBrand': { kind: 'write'; request: BrandRecord; reply: ServiceReply }
}
