import { TodayDate, isEarlierDay } from '@/core/dates'
import { toNumber } from '@/core/money'
import {
  cutTo,
  noLeadingZero,
  notBelow,
  numbersOnly,
  passed,
  rule,
  together,
  wholeNumber,
  type NumberRule,
} from '@/ui/fields/numberRule'
import type { PadEntry, PadPeriod, SaveRequest } from '../contract'
import { faultBeforeSaving } from './farmers'

export function dateFault(date: string, { Start_Period, End_Period }: PadPeriod, today = TodayDate()) {
  if (isEarlierDay(date, Start_Period)) return "Date Can Not Be Less Than PAD's Date."
  if (isEarlierDay(today, date)) return "Date can not be Greater Than Today's Date."
  if (isEarlierDay(End_Period, date)) return "Date Can Not Be Greater Than PAD's Date."
}

const numbers = numbersOnly('Please Enter Numbers Only.')
const notNegative = notBelow(0, 'Enter Positive Value.')

export const ACRES = rule(notNegative, numbers, cutTo(2))
export const FARMER_COUNT = rule(notNegative, numbers, wholeNumber)
const WHOLE_MOBILE = rule(together(numbers, noLeadingZero('First digit can not be Zero.')), wholeNumber)

/** While its first digit is being corrected a number may begin with 0, and must not be lost for that. */
export const MOBILE: NumberRule = (text) => (/^0\d+$/.test(text) ? passed(text) : WHOLE_MOBILE(text))

/** Why the entries can't be saved or submitted. */
export function entryFault(entry: PadEntry, Type: SaveRequest['Type']) {
  if (!entry.Date_Of_PAD) return 'Select Date.'
  const rowFault = faultBeforeSaving(entry.Farmer_Information)?.message
  if (rowFault || Type === 'Save') return rowFault
  if (!entry.CROP_ID) return 'Select Crop.'
  if (!entry.Product_Code) return 'Select Product.'
  if (!(toNumber(entry.Farmer_Count) > 0))
    return entry.Entry_Mode === 'KEY_IN' ? 'Enter at least one farmer.' : 'Enter Farmer Count.'
  if (!(toNumber(entry.Total_Acres) > 0)) return 'Enter Total Acres.'
}
