// A village between its form and its requests.
import { storedTexts } from '@/core/text'
import { userData } from '@/core/user'
import { DAYS_OF_WEEK } from '../choices'
import type { InfoSource, NewVillage, UpdatedCropRow, VillageDetail, VillageEntries } from '../contract'
import { asNewRows, blankSeasons, rowsOfStored, type Seasons } from '../crops/seasons'

/**
 * The form holds the market days as a list in place of the stored comma-separated text;
 * `entriesOf` turns them back.
 */
export interface Village extends Omit<VillageEntries, 'Village_Market_Day'>, InfoSource, Seasons {
  marketDays: string[]
  isDaily: boolean
}

export const UPDATE_ROW = { buttonVisiblity: true }

export const blankVillage = (): Village => ({
  Village_Name: '',
  Territory_Code: '',
  Village_Mandi: '',
  Village_Taluka: '',
  Village_Mandal: '',
  Sarpanch_Name: '',
  Sarpanch_Mobile: '',
  Panchayat_Type: '',
  Village_Market_Place: '',
  Info_Source_Id: '',
  Info_Source_Name: '',
  marketDays: [],
  isDaily: false,
  ...blankSeasons('0'),
})

/**
 * "Monday,Friday" gives two days. Splitting an empty text yields one empty entry, which the filter
 * removes, so no days gives an empty list.
 */
export const marketDaysOf = ({ Village_Market_Day }: VillageEntries) =>
  (Village_Market_Day ?? '').split(',').filter(Boolean)

/**
 * Order and repeats don't matter, but every day of the week must be there.
 */
export const isEveryDay = (days: string[]) => DAYS_OF_WEEK.every((day) => days.includes(day))

export const formOfVillage = (stored: VillageDetail): Village => ({
  ...storedTexts(blankVillage(), stored),
  marketDays: marketDaysOf(stored),
  isDaily: isEveryDay(marketDaysOf(stored)),
  khariff: rowsOfStored(stored.VillageKharifCrops, UPDATE_ROW),
  rabi: rowsOfStored(stored.VillageRabiCrops, UPDATE_ROW),
})

/**
 * Drops what only the form knows. `isDaily` needs no storing, because `formOfVillage` works it out
 * from the days.
 */
function entriesOf({ marketDays, isDaily, khariff, rabi, ...entries }: Village) {
  return { ...entries, Village_Market_Day: marketDays.join(',') }
}

/**
 * `entriesOf` has removed the crop rows, so they are added again as new rows. The source's id is
 * left out and its name stays.
 */
export function newVillageOf(village: Village): NewVillage {
  const { Info_Source_Id, ...entries } = entriesOf(village)
  return {
    ...entries,
    Created_By: userData.value.Employee_Name,
    Region_Name: '',
    Zone_Name: '',
    Season_Name: '',
    Str_In: '',
    khariff: asNewRows(village.khariff),
    rabi: asNewRows(village.rabi),
  }
}

/**
 * The stored village goes first, so that members without a field in the form survive and the
 * entries overwrite the rest.
 */
export const updatedVillageOf = (village: Village, stored: VillageDetail): VillageDetail<UpdatedCropRow> => ({
  ...stored,
  ...entriesOf(village),
  Updated_By: userData.value.Employee_Name,
  VillageKharifCrops: village.khariff,
  VillageRabiCrops: village.rabi,
})
