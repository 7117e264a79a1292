// The dialogs of a summary. Each resolves with nothing when the user gave up.
import type { NamedMonth } from '@/core/dates'
import { roleChoiceName } from '@/core/roles'
import type { Titled } from '@/core/userRecord'
import { findLocationChoices } from '@/filters/FilterDao'
import { askChoice } from '@/ui/dialogs/askChoice'
import { choicesOf, textChoices, type Choice } from '@/ui/fields/choice'
import { isRegionalManager, type Acting, type LevelChoice, type LocationType, type RoleEntry } from './acting'

export async function askRole(roles: readonly RoleEntry[]) {
  const choices = roles.map(({ Role }, index) => ({ key: String(index), text: roleChoiceName(Role) }))
  const key = await askChoice({ title: 'Role', choices, missing: 'Select Role', listId: 'roleList' })
  return key === undefined ? undefined : roles[Number(key)]
}

export async function askLevel(choices: readonly LevelChoice[], shown: LocationType) {
  const key = await askChoice({
    title: 'Location Level',
    choices,
    chosen: (choices.find(({ key }) => key === shown) ?? choices[0])?.key,
    missing: 'Select Location Level',
    listId: 'locationLevelList',
  })
  return key as LocationType | undefined
}

export async function askLocation(locations: readonly Titled[]) {
  const choices = choicesOf(locations, 'Id', 'Title')
  const key = await askChoice({
    title: 'Location',
    choices,
    missing: 'Select Territory',
    listId: 'locationList',
  })
  return locations.find(({ Id }) => Id === key)
}

export const monthCaption = ({ Month, Year }: NamedMonth) => `${Month} - ${Year}`

export async function askMonth(months: readonly NamedMonth[]) {
  const choices = textChoices(months.map(monthCaption))
  const key = await askChoice({
    title: 'Forecast Month',
    choices,
    chosen: choices.length === 1 ? choices[0]!.key : undefined,
    missing: 'Select Forecast Month',
    listId: 'monthList',
  })
  return months.find((month) => monthCaption(month) === key)
}

const askAmong = (level: 'Region' | 'Territory', choices: readonly Choice[]) =>
  askChoice({
    title: level,
    choices,
    chosen: choices[0]?.key,
    missing: `Select ${level}`,
    listId: `${level.toLowerCase()}List`,
  })

export const askTerritoryOf = async (region: string) =>
  askAmong('Territory', await findLocationChoices('Territory', 'Region', [region]))

/** A seller chooses among his territories; a regional manager among those of his region, which he may choose first. */
export async function askTerritory({ role, locations }: Acting) {
  const own = choicesOf(locations, 'Id', 'Title')
  if (!isRegionalManager(role)) return askAmong('Territory', own)
  const region = own.length > 1 ? await askAmong('Region', own) : own[0]?.key
  return region && askTerritoryOf(region)
}

/** Giving up the choice of a territory leads back to that of the region, where there is one. */
export async function askTerritoryOrRegionAgain(acting: Acting): Promise<string | undefined> {
  if (!isRegionalManager(acting.role) || acting.locations.length < 2) return askTerritory(acting)
  const region = await askAmong('Region', choicesOf(acting.locations, 'Id', 'Title'))
  const territory = region && (await askTerritoryOf(region))
  return region && !territory ? askTerritoryOrRegionAgain(acting) : territory
}
