// The role that a user acts in, and the level of the locations whose tasks he looks at.
import { roleMapping, roleName } from '@/core/roles'
import type { Titled, UserRecord } from '@/core/userRecord'
import type { Choice } from '@/ui/fields/choice'

export type LocationType = 'AllIndia' | 'Zone' | 'Region' | 'Territory'
export type RoleEntry = UserRecord['OtherRoleLoc'][number]

export interface Acting {
  role: string
  /** The zones, regions or territories that he has in this role; none for the whole country. */
  locations: Titled[]
  level: LocationType
  /** The one among `locations` that he works for, where a flow has him choose. */
  location?: Titled
  /** The level that was on show when he chose it. */
  levelAtChoice?: LocationType
}

export interface LevelChoice extends Choice {
  key: LocationType
}

export const ALL_LEVELS: LevelChoice[] = [
  { key: 'AllIndia', text: 'DS Level' },
  { key: 'Zone', text: 'Zone Level' },
  { key: 'Region', text: 'Region Level' },
  { key: 'Territory', text: 'Territory Level' },
]

export function getLocationType(role: string): LocationType {
  const level = roleMapping[role]
  if (level === 'Zone') return 'Zone'
  if (level === 'State' || level === 'Region') return 'Region'
  return level === 'Territory' || level === 'Depot' ? 'Territory' : 'AllIndia'
}

export const levelsFrom = (own: LocationType) =>
  ALL_LEVELS.slice(ALL_LEVELS.findIndex(({ key }) => key === own))

export const levelCaption = (level: LocationType) => levelsFrom(level)[0]!.text

const START_LEVELS: Record<string, number | undefined> = { AllIndia: 1, Zone: 2, Region: 3 }

/** Whether the page, so many steps under the location that was opened, lists territories. */
export const isRegionLevel = (startType: string, depth: number) => (START_LEVELS[startType] ?? 0) + depth >= 3

export function ownRoleOf(user: UserRecord): RoleEntry {
  const listed = user.OtherRoleLoc.length > 1 && user.OtherRoleLoc.find(({ Role }) => Role === user.Role)
  const level = getLocationType(user.Role)
  return listed || { Role: user.Role, Locations: level === 'AllIndia' ? [] : user[level] }
}

export const isRegionalManager = (role: string) => role === 'RSM' || role === 'RSM_IBEX'
const isSeller = (role: string) => role === 'TI' || role === 'TI_IBEX'

/** Of a territory's plan. */
export const isPlanner = (role: string) => isSeller(role) || isRegionalManager(role)

const DECIDERS: Record<LocationType, string> = { AllIndia: 'DS', Zone: 'ZM', Region: 'RSM', Territory: 'TI' }

/** A level's other roles only read. */
export const mayDecideAt = (level: LocationType, role: string) => roleName(role) === DECIDERS[level]

/** Whether a new plan begins with the question of its territory. */
export const hasTerritoryChoice = ({ role, locations }: Acting) =>
  locations.length > (isRegionalManager(role) ? 0 : isSeller(role) ? 1 : Infinity)
