import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'
import type { LocationScope } from '@/core/user'

export interface Crop {
  Crop_Id: string
  Crop_Name: string
}

export interface NewCrop {
  CropName: string
  CropInfo: string
}

export interface InfoSource {
  Info_Source_Id: string
  Info_Source_Name: string
}

/** Of a marketing territory. */
export interface PlaceNames {
  Territory_Name: string
  Region_Name: string
  State_Name: string
}

/** A crop of a season, as the forms for a new record send it. */
export interface NewCropRow {
  cropId?: string
  cropName: string
  areaInAcres: string
  dataIndex: number
}

export interface StoredCrop {
  Crop_Name: string
  /** Acres. */
  Area_Name: Figure
}

/** As the update forms send it. */
export interface UpdatedCropRow extends StoredCrop {
  cropId?: string
  buttonVisiblity?: boolean
  dataIndex: number
}

export interface VillageListItem extends PlaceNames {
  Village_Id: string
  Villlage_Name: string
  Village_Taluka?: string | null
  Farmer_Count?: number | null
}

export interface VillageEntries {
  Village_Name: string
  Territory_Code: string
  Village_Mandi: string
  Village_Taluka: string
  Village_Mandal: string
  Sarpanch_Name: string
  Sarpanch_Mobile: string
  Panchayat_Type: string
  /** Names of days, joined by commas. */
  Village_Market_Day: string
  Village_Market_Place: string
}

export interface NewVillage extends VillageEntries {
  Created_By: string
  Info_Source_Name: string
  Region_Name: string
  Zone_Name: string
  Season_Name: string
  Str_In: string
  khariff: NewCropRow[]
  rabi: NewCropRow[]
}

export interface VillageDetail<Row = StoredCrop> extends VillageEntries, PlaceNames, InfoSource {
  Village_Id: string
  Created_By: string
  Updated_By: string
  Farmer_Count: number
  VillageKharifCrops: Row[]
  VillageRabiCrops: Row[]
}

export interface FarmerChoice {
  Farmer_Id: string
  Farmer_Name: string
}

interface FarmerContact {
  Farmer_Name: string
  Farmer_Head: string
  Farmer_Mobile1: string
  Farmer_Mobile2: string
  Farmer_Mobile3: string
}

export interface FarmerListItem extends FarmerChoice, FarmerContact, PlaceNames {
  Village_Name?: string | null
}

export interface FarmerEntries extends FarmerContact {
  Farmer_Father: string
  Territory_Code: string
  Village_Id: string
  Taluk: string
  District: string
  Farmer_Email: string
  Irrigation_Source: string
  Pest_Prone: string
  Retailer_Id: string
  Customer_Id: string
}

export interface NewFarmer extends FarmerEntries {
  isApp: boolean
  Created_By: string
  Category: string
  Village_State: string
  farmerPhoto: string
  khariff: NewCropRow[]
  rabi: NewCropRow[]
}

export type Season = 'Khariff' | 'Rabi'

export interface FarmerDetail extends FarmerEntries, PlaceNames {
  Farmer_Id: string
  CATEGORY: string
  Village_Name: string
  Retailer_Name: string
  Customer_Name: string
  Created_By: string
  Updated_By: string
  Farmer_Photo: string
  /** 1 when his head of family and mobile number were known already. */
  IsDuplicate: Figure
  CropsDetail: (StoredCrop & { Season_Name: Season })[]
}

export interface UpdatedFarmer extends FarmerDetail {
  Other_Category: string
  FarmerKharifCrops: UpdatedCropRow[]
  FarmerRabiCrops: UpdatedCropRow[]
}

export interface TerritoryCrop {
  CropName: string
  AreaInACres: Figure
  /** The acres that the territory's villages name for this crop and season. */
  VillageRollUp: Figure
}

export interface TerritoryDetails<Row = TerritoryCrop> {
  IdDetails: Omit<PlaceNames, 'Territory_Name'> & Optional<PlaceNames>
  KharrifDetails: Row[]
  RabiDetails: Row[]
  KharifInfoSource: string
  KharifInfoSourceName: string
}

export interface TerritoryCropRow extends TerritoryCrop {
  buttonVisiblity?: boolean
  indexNo: number | string
}

export interface TerritoryProfileRecord extends TerritoryDetails<TerritoryCropRow> {
  kharif_total_area_in_acres: number
  kharif_total_village_rollup: number
  rabi_total_area_in_acres: number
  rabi_total_village_rollup: number
  territoryLocation: string
}

export interface TerritoryUpdate extends TerritoryProfileRecord {
  Territory_Code: string
  Info_Source_Khariff: string
  Info_Source_Rabi: string
  UpdatedBy: string
}

export type VillageScope = Omit<LocationScope, 'LOB'>

export interface CropService {
  'Village/GetCrop': Read<object, { Crop: Crop[] }>
  'Village/AddNewCrop': { kind: 'create'; request: NewCrop; reply: ServiceReply<Crop | null> }
}

export interface VillageService {
  'Village/SearchVillage': Read<VillageScope, { Village: VillageListItem[] }>
  'Village/GetVillageDetail': Read<{ Village_Id: string }, { VillageDetail: VillageDetail }>
  'Village/AddNewVillage': {
    kind: 'create'
    request: { NewVillage: NewVillage }
    reply: ServiceReply<{ Village_Id: string } | null>
  }
  'Village/UpdateVillage': {
    kind: 'write'
    request: { VillageDetail: VillageDetail<UpdatedCropRow> }
    reply: ServiceReply
  }
  'Village/GetInfoSource': Read<object, { InfoSrc: InfoSource[] }>
}

export interface FarmerService {
  'Farmer/SearchFarmer': Read<{ Territory_Code: string }, { Farmers: FarmerListItem[] }>
  'Farmer/GetFarmersByVillage': Read<{ Village_Id: string }, { Farmers: FarmerChoice[] }>
  'Farmer/GetFarmerDetail': Read<{ Farmer_Id: string }, FarmerDetail>
  /** Code 301 has stored him too, as a possible duplicate. */
  'Farmer/AddNewFarmer': {
    kind: 'create'
    request: { NewFarmer: NewFarmer }
    reply: ServiceReply<{ Farmer_Id: string }>
  }
  'Farmer/UpdateFarmer': { kind: 'write'; request: { FarmerDetail: UpdatedFarmer }; reply: ServiceReply }
}

export interface TerritoryService {
  'Territory/GetTerritoryDetails': Read<{ Territory_Code: string }, TerritoryDetails>
  'Territory/UpdateTerritoryDetails': { kind: 'write'; request: TerritoryUpdate; reply: ServiceReply }
}
