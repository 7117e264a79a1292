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
import type { Check } from '@/ui/forms/description'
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

const missing = (path: keyof PadEntry, message: string): Check<PadEntry> => ({
  path,
  problem: (entry) => (entry[path] ? undefined : message),
})

const notAboveZero = (path: 'Farmer_Count' | 'Total_Acres', message: string): Check<PadEntry> => ({
  path,
  problem: (entry) => (toNumber(entry[path]) > 0 ? undefined : message),
})

const SAVED: Check<PadEntry>[] = [
  missing('Date_Of_PAD', 'Select Date.'),
  {
    path: 'Farmer_Information',
    problem: ({ Farmer_Information }) => faultBeforeSaving(Farmer_Information)?.message,
  },
]

const SUBMITTED: Check<PadEntry>[] = [
  ...SAVED,
  missing('CROP_ID', 'Select Crop.'),
  missing('Product_Code', 'Select Product.'),
  {
    path: 'Farmer_Information',
    problem: ({ Entry_Mode, Farmer_Count }) =>
      Entry_Mode === 'KEY_IN' && !(toNumber(Farmer_Count) > 0) ? 'Enter at least one farmer.' : undefined,
  },
  notAboveZero('Farmer_Count', 'Enter Farmer Count.'),
  notAboveZero('Total_Acres', 'Enter Total Acres.'),
]

export const entryChecks = (Type: SaveRequest['Type']) => (Type === 'Save' ? SAVED : SUBMITTED)
