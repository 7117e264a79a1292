// The farmers whom a record has reached: which rows count, and what is wrong with the others.
import { sumOf } from '@/core/lists'
import { getFixed, leadingNumber, toNumber, type Figure } from '@/core/money'
import type { Farmer } from '../contract'

export interface FarmerRow extends Farmer {
  /** Empty until the service has been asked. */
  Duplicate: string
}

const ROWS_AT_A_TIME = 5

export const emptyRows = (): FarmerRow[] =>
  Array.from({ length: ROWS_AT_A_TIME }, () =>
    rowOf({ Farmer_Name: '', Farmer_Mobile: '', Acres_Covered: '' }),
  )

type ReceivedFarmer = Record<keyof Farmer, Figure | null>

export const rowOf = ({ Farmer_Name, Farmer_Mobile, Acres_Covered }: ReceivedFarmer): FarmerRow => ({
  Farmer_Name: String(Farmer_Name ?? ''),
  Farmer_Mobile: String(Farmer_Mobile ?? ''),
  Acres_Covered: String(Acres_Covered ?? ''),
  Duplicate: '',
})

export function uploadedRow(farmer: ReceivedFarmer): FarmerRow {
  const acres = leadingNumber(farmer.Acres_Covered)
  return rowOf({
    ...farmer,
    // A blank behind it would count as a digit too many, and nobody could see it.
    Farmer_Mobile: String(farmer.Farmer_Mobile ?? '').trim(),
    Acres_Covered: Number.isFinite(acres) ? acres.toFixed(2) : '',
  })
}

export const farmerOf = ({ Farmer_Name, Farmer_Mobile, Acres_Covered }: Farmer): Farmer => ({
  Farmer_Name: Farmer_Name.trim(),
  Farmer_Mobile,
  Acres_Covered,
})

export const isComplete = (row: Farmer) =>
  !!(row.Farmer_Name.trim() && row.Farmer_Mobile && row.Acres_Covered)
export const isEmpty = (row: Farmer) => !(row.Farmer_Name.trim() || row.Farmer_Mobile || row.Acres_Covered)
const hasDigitInName = ({ Farmer_Name }: Farmer) => /\d/.test(Farmer_Name)
const hasTenCharacters = ({ Farmer_Mobile }: Farmer) => Farmer_Mobile.length === 10

export type CountingRule = (row: Farmer) => boolean

export const R1: CountingRule = (row) => isComplete(row) && hasTenCharacters(row)
export const R2: CountingRule = (row) => R1(row) && !hasDigitInName(row)

export function countOf(rows: readonly Farmer[], counts: CountingRule) {
  const counted = rows.filter(counts)
  return { count: counted.length, acres: getFixed(sumOf(counted, (row) => toNumber(row.Acres_Covered))) }
}

/** As a record carries them: both empty when no row counts. */
export function totalsOf(rows: readonly Farmer[]) {
  const { count, acres } = countOf(rows, R1)
  return { Farmer_Count: count ? String(count) : '', Total_Acres: count ? acres.toFixed(2) : '' }
}

/** The numbers of the rows that share a mobile, by that mobile. A service asked for duplicates knows nothing of them. */
export function rowsSharingMobile(rows: readonly Farmer[]) {
  const numbers = new Map<string, number[]>()
  for (const [index, { Farmer_Mobile }] of rows.entries()) {
    if (!Farmer_Mobile) continue
    if (!numbers.get(Farmer_Mobile)?.push(index + 1)) numbers.set(Farmer_Mobile, [index + 1])
  }
  return new Map([...numbers].filter(([, sharing]) => sharing.length > 1))
}

/** Gives the message for the row with that number, if it fails. */
type Check = (row: Farmer, number: number) => string | false

const ofComplete =
  (fails: (row: Farmer) => boolean, message: string): Check =>
  (row, number) =>
    isComplete(row) && fails(row) && message + number

const partial: Check = (row, number) =>
  !isComplete(row) && !isEmpty(row) && `Fill all data for Farmer : ${number}`
const empty: Check = (row, number) => isEmpty(row) && `Fill Data for Farmer : ${number}`
const name = ofComplete(hasDigitInName, 'Enter Valid Name for Farmer : ')
const INVALID_MOBILE = 'Enter Valid Mobile No for Farmer : '
const mobileLength = ofComplete((row) => !hasTenCharacters(row), INVALID_MOBILE)
// Uploaded rows have passed no field's check.
const mobile = ofComplete(({ Farmer_Mobile }) => !/^[1-9]\d{9}$/.test(Farmer_Mobile), INVALID_MOBILE)
const acres: Check = ({ Acres_Covered }, number) =>
  !(Number(Acres_Covered) >= 0) && `Enter Positive Value for Farmer : ${number}`

const firstFault =
  (...checks: Check[]) =>
  (rows: readonly Farmer[]) => {
    for (const [index, row] of rows.entries()) {
      const message = checks.map((check) => check(row, index + 1)).find(Boolean)
      if (message) return { index, message }
    }
  }

export const faultBeforeSaving = firstFault(partial, mobile, name, acres)
export const faultBeforeAdding = firstFault(partial, empty, mobile, name, acres)
export const faultBeforeDuplicateCheck = firstFault(name, mobileLength)
