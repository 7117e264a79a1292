/*
 * Turns one table of GST codes into the list of states, and its keys into the type that other
 * tables use for state titles. `stateNamed` builds a new object at each call, so compare states by
 * id and not as objects.
 */
import type { State } from './types'

/**
 * The codes are text because a GSTIN begins with both digits, and a number would lose the zero of
 * '07'.
 */
const gstCodes = {
  'Andaman and Nicobar Islands': '35',
  'Andhra Pradesh': '37',
  'Arunachal Pradesh': '12',
  Assam: '18',
  Bihar: '10',
  Chandigarh: '04',
  Chhattisgarh: '22',
  'Dadra and Nagar Haveli and Daman and Diu': '26',
  Delhi: '07',
  Goa: '30',
  Gujarat: '24',
  Haryana: '06',
  'Himachal Pradesh': '02',
  'Jammu and Kashmir': '01',
  Jharkhand: '20',
  Karnataka: '29',
  Kerala: '32',
  Ladakh: '38',
  Lakshadweep: '31',
  'Madhya Pradesh': '23',
  Maharashtra: '27',
  Manipur: '14',
  Meghalaya: '17',
  Mizoram: '15',
  Nagaland: '13',
  Odisha: '21',
  Puducherry: '34',
  Punjab: '03',
  Rajasthan: '08',
  Sikkim: '11',
  'Tamil Nadu': '33',
  Telangana: '36',
  Tripura: '16',
  'Uttar Pradesh': '09',
  Uttarakhand: '05',
  'West Bengal': '19',
}

export type StateName = keyof typeof gstCodes

const names = Object.keys(gstCodes) as StateName[]

/**
 * The id comes from the place in the table: the first entry is 101 and Assam, the fourth, 104. An
 * entry added anywhere but at the end renumbers those after it.
 */
export function stateNamed(title: StateName): State {
  return { id: String(101 + names.indexOf(title)), title, gstCode: gstCodes[title] }
}

export const allStates: readonly State[] = names.map(stateNamed)
