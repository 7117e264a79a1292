import { isRecord } from '@/device/http'
import { numberAsText } from './codes'

export interface Titled {
  Id: string
  Title: string
}

/** The signed-in user as the service describes him. It never holds a password. */
export interface UserRecord {
  Employee_Code: string
  Employee_Name: string
  Employee_Email: string
  Role: string
  LOB: Titled[]
  Zone: Titled[]
  State: Titled[]
  Region: Titled[]
  Territory: Titled[]
  MktTerritory: Titled[]
  Depot: (Titled & { Vessa_Depot_Code: string })[]
  DEVICE_UID: string
  Employee_Level: string | number
  OtherRoleLoc: { Role: string; Locations: Titled[] }[]
  SR: { Is_Approver: string | number; Is_Requestor: string | number }[]
  EMPLOYEE_AI_ROLE: string
  First_Login: string
}

const AREA = ['LOB', 'Zone', 'State', 'Region', 'Territory', 'MktTerritory', 'Depot'] as const
const LISTS = [...AREA, 'OtherRoleLoc', 'SR']

export function isUserRecord(value: unknown): value is UserRecord {
  return isRecord(value) && !!value.Employee_Code && typeof value.Employee_Email === 'string' && !!value.Role
}

/** Some lists of territories begin with an entry for "none chosen". */
const realPlaces = (places: Titled[]) => places.filter(({ Id }) => Id)

/**
 * Nothing for a text that isn't a user record. A list that the service left out reads as empty, and a code that it
 * wrote as a number is the text with which others are compared.
 */
export function parseUserRecord(text: string): UserRecord | undefined {
  try {
    const record: unknown = JSON.parse(text, numberAsText)
    if (!isUserRecord(record)) return undefined
    const missing = LISTS.filter((list) => !Array.isArray(record[list as keyof UserRecord]))
    const whole = { ...record, ...Object.fromEntries(missing.map((list) => [list, []])) }
    return {
      ...whole,
      Territory: realPlaces(whole.Territory),
      MktTerritory: realPlaces(whole.MktTerritory),
    }
  } catch {
    return undefined
  }
}

/** The lines and places that he has in his role. They may come in another order, or under another name. */
const areaOf = (user: UserRecord) =>
  JSON.stringify([user.Role, ...AREA.map((list) => user[list].map(({ Id }) => Id).sort())])

export const isOfSameArea = (one: UserRecord, other: UserRecord) => areaOf(one) === areaOf(other)
