// A farmer between his form and his requests.
import { Config } from '@/core/Config'
import { storedTexts } from '@/core/text'
import { userData } from '@/core/user'
import type { FarmerDetail, FarmerEntries, NewFarmer, Season, UpdatedFarmer } from '../contract'
import { asNewRows, blankSeasons, rowsOfStored, type Seasons } from '../crops/seasons'
import { contentOf, type Slot } from '@/ui/forms/fields'

/**
 * Category, state and photo go by other names in the requests, so both functions that build one
 * take them out before spreading the rest.
 */
export interface Farmer extends FarmerEntries, Seasons {
  category: string
  state: string
  photo: Slot
}

/** The crop travels by its name. */
export const FARMER_ROW = { cropId: '-1' }

export const blankFarmer = (): Farmer => ({
  Farmer_Name: '',
  Farmer_Head: '',
  Farmer_Father: '',
  Territory_Code: '',
  Village_Id: '',
  Taluk: '',
  District: '',
  Farmer_Mobile1: '',
  Farmer_Mobile2: '',
  Farmer_Mobile3: '',
  Farmer_Email: '',
  Irrigation_Source: '',
  Pest_Prone: '',
  Retailer_Id: '',
  Customer_Id: '',
  category: '',
  state: '',
  photo: undefined,
  ...blankSeasons('', FARMER_ROW),
})

/**
 * The season must match exactly, so a crop with any other season text ends up in neither list.
 */
export const cropsIn = ({ CropsDetail }: FarmerDetail, season: Season) =>
  CropsDetail.filter(({ Season_Name }) => Season_Name === season)

/**
 * The named members come after the stored texts and win. A season without stored crops gives an
 * empty list, not the blank row of a new farmer.
 */
export const formOfFarmer = (stored: FarmerDetail): Farmer => ({
  ...storedTexts(blankFarmer(), stored),
  category: stored.CATEGORY ?? '',
  state: stored.State_Name ?? '',
  khariff: rowsOfStored(cropsIn(stored, 'Khariff'), FARMER_ROW),
  rabi: rowsOfStored(cropsIn(stored, 'Rabi'), FARMER_ROW),
})

/**
 * What is left in `entries` travels under its own names. The crop rows are renamed here,
 * `Crop_Name` to `cropName` for instance, which an update doesn't do.
 */
export const newFarmerOf = ({ category, state, photo, khariff, rabi, ...entries }: Farmer): NewFarmer => ({
  ...entries,
  isApp: Config.isAppTemp,
  Created_By: userData.value.Employee_Name,
  Category: category,
  Village_State: state,
  farmerPhoto: contentOf(photo),
  khariff: asNewRows(khariff),
  rabi: asNewRows(rabi),
})

/**
 * Starts from the stored record, so members that the form doesn't hold go back unchanged, and the
 * entries then override it. The order of the spreads matters: reversed, the old values would win.
 * The category is sent under two names. A photo without content leaves the stored one in place.
 */
export const updatedFarmerOf = (
  { category, state, photo, khariff, rabi, ...entries }: Farmer,
  stored: FarmerDetail,
): UpdatedFarmer => ({
  ...stored,
  ...entries,
  Updated_By: userData.value.Employee_Name,
  Other_Category: category,
  CATEGORY: category,
  State_Name: state,
  Farmer_Photo: contentOf(photo) || stored.Farmer_Photo,
  FarmerKharifCrops: khariff,
  FarmerRabiCrops: rabi,
})
