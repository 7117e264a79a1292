import { Config } from '@/core/Config'
import { showAlert } from '@/core/feedback'
import { userData } from '@/core/user'
import { findLocationChoices } from '@/filters/FilterDao'
import { askChoice } from '@/ui/dialogs/askChoice'
import { choicesOf, type Choice } from '@/ui/fields/choice'
import { GetTerritoryList } from '../PADDao'
import { thoseWithTarget } from './targets'

const LEVELS = ['Territory', 'Region', 'State', 'Zone'] as const

/** Where the user record lists none, those of the location tree that lie in his other places. That takes a connection. */
async function ownPlaces(level: 'Territory' | 'Region') {
  const own = choicesOf(userData.value[level], 'Id', 'Title')
  if (own.length) return own
  const known = LEVELS.find((other) => userData.value[other].length)
  if (!known) return findLocationChoices(level)
  const codes = userData.value[known].map(({ Id }) => Id)
  return findLocationChoices(level, known, codes)
}

async function askPlace(level: 'Region' | 'Territory', listId: string, choices: Choice[]) {
  const title = `Select ${level}`
  const key = await askChoice({ title, missing: title, listId, choices, chosen: choices[0]?.key })
  return choices.find((choice) => choice.key === key)
}

/** Of the territories of these regions only those with a target: a record has nothing to choose from elsewhere. */
async function askAmong(territories: Choice[], regions: string[], Initiative_Name: string, whose: string) {
  const lists = await Promise.all(
    regions.map((Region_Code) => GetTerritoryList({ Region_Code, Initiative_Name })),
  )
  const withTarget = thoseWithTarget(territories, lists.flat())
  if (withTarget.length) return askPlace('Territory', 'territoryListVisible', withTarget)
  void showAlert(`None of ${whose} territories has a target for ${Initiative_Name}.`)
}

async function askByRegion(regions: Choice[], initiative: string) {
  const region = await askPlace('Region', 'regionListId', regions)
  if (!region) return undefined
  const territories = await findLocationChoices('Territory', 'Region', [region.key])
  return askAmong(territories, [region.key], initiative, `${region.text}'s`)
}

/** The territory of a new record; nothing when the user gave up. */
export async function askTerritory(initiative: string) {
  const own = await ownPlaces('Territory')
  if (own.length === 1) return own[0]
  const regions = await ownPlaces('Region')
  if (Config.isPartiallyOffline()) return askByRegion(regions, initiative)
  return askAmong(
    own,
    regions.map(({ key }) => key),
    initiative,
    'your',
  )
}
