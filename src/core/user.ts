import { shallowRef, type ShallowRef } from 'vue'
import { ArrayToCommaSep } from './lists'
import { roleMapping } from './roles'
import type { UserRecord } from './userRecord'

/** The signed-in user. The host page sets it before any screen exists. */
export const userData = shallowRef() as ShallowRef<UserRecord>

export const userLevel = () => roleMapping[userData.value.Role]

/** Lines of business and locations, each a comma-joined list of codes or "NA" for no restriction. */
export interface LocationScope {
  LOB: string
  Zone: string
  Region: string
  State: string
  Territory: string
}

export function userScope(): LocationScope {
  const codes = (list: keyof LocationScope) => ArrayToCommaSep(userData.value[list], 'Id', 'NA')
  return {
    LOB: codes('LOB'),
    Zone: codes('Zone'),
    Region: codes('Region'),
    State: codes('State'),
    Territory: codes('Territory'),
  }
}

export interface ModuleSwitch {
  ModuleName: string
  Flag: string | number | boolean
}

/** Each switch becomes a member of the user record of this run; none is ever stored. */
export function applyModuleSwitches(switches: ModuleSwitch[]) {
  const flags = Object.fromEntries(switches.map(({ ModuleName, Flag }) => [ModuleName, Flag]))
  userData.value = { ...userData.value, ...flags }
}

/** A module is on until the service says otherwise, so that a start without signal has all of them. */
export function isModuleOn(name: string) {
  const flag: unknown = Reflect.get(userData.value, name)
  return !['N', '0', 'false'].includes(String(flag))
}

/** The name of one of the user's own places. Any other goes by its code, which tells the levels apart. */
export function placeName(code: string) {
  const { Territory, Region, Zone } = userData.value
  const place = [...Territory, ...Region, ...Zone].find(({ Id }) => String(Id) === String(code))
  return place?.Title || code
}
