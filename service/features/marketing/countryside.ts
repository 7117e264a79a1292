// Who and what is found in a marketing territory. Villages, farmers, retailers and brands name one another.
import type { Price } from '@/features/market/brands/contract'
import type { InfoSource, Season } from '@/features/marketing/contract'
import type { Crop, Customer, Day, Territory } from '../../company'
import type { MarketingPlace } from './scope'

/** In each season, the acres by the crop's name. */
export type Acreage = Record<Season, Map<string, number>>

export const VILLAGE_NOTES = [
  'Village_Mandi',
  'Village_Taluka',
  'Village_Mandal',
  'Sarpanch_Name',
  'Sarpanch_Mobile',
  'Panchayat_Type',
  'Village_Market_Day',
  'Village_Market_Place',
] as const

export const FARMER_NOTES = [
  'Farmer_Father',
  'Taluk',
  'District',
  'Farmer_Mobile2',
  'Farmer_Mobile3',
  'Farmer_Email',
  'Irrigation_Source',
  'Pest_Prone',
] as const

interface Authored {
  readonly id: string
  readonly createdBy: string
  updatedBy?: string
}

export interface Village extends Authored {
  name: string
  place: MarketingPlace
  source?: InfoSource
  acreage: Acreage
  /** Kept and given back as they came. */
  notes: Record<(typeof VILLAGE_NOTES)[number], string>
  readonly farmers: Farmer[]
}

export interface Farmer extends Authored {
  name: string
  head: string
  mobile: string
  category: string
  village: Village
  /** That of his village. */
  place: MarketingPlace
  retailer?: Retailer
  /** Counts only while he has no retailer. */
  distributor?: Customer
  photo: string
  isDuplicate: boolean
  acreage: Acreage
  notes: Record<(typeof FARMER_NOTES)[number], string>
}

export interface Trade {
  address: string
  totalSales: string
  villages: Village[]
  crops: Crop[]
  brands: Brand[]
}

export interface Retailer {
  readonly id: string
  name: string
  mobile: string
  /** He is found under each of its marketing territories. */
  territory: Territory
  distributor?: Customer
  isDiscontinued?: boolean
  /** A sample's is made up when it is first asked for: the villages are seeded after the retailers. */
  trade?: Trade
}

export interface Competitor {
  readonly id: string
  name: string
  info: string
}

export interface Observation {
  readonly id: string
  day: Day
  price: Price
}

export const BRAND_NOTES = [
  'ProductCategory',
  'TechnicalName',
  'RecommendedPest',
  'DosePerAcre',
  'FarmerPerAcreCost',
  'ConsumptionTime',
] as const

export interface Brand {
  readonly id: string
  name: string
  competitor: Competitor
  place: MarketingPlace
  crops: Crop[]
  picture: string
  /** Kept and given back as they came. */
  notes: Record<(typeof BRAND_NOTES)[number], string>
  observations: Observation[]
  /** Counts the removed ones too, so that no id comes twice. */
  observationCount: number
}
