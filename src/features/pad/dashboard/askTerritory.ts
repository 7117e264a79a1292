import { Config } from '@/core/Config'
import { showAlert } from '@/core/feedback'
import { userData } from '@/core/user'
import { findLocationChoices } from '@/filters/FilterDao'
import { askChoice } from '@/ui/dialogs/askChoice'
import { choicesOf, type Choice } from '@/ui/fields/choice'
import { GetTerritoryList } from '../PADDao'

async function askPlace(level: 'Region' | 'Territory', listId: string, choices: Choice[]) {
  const title = `Select ${level}`
  const key = await askChoice({ title, missing: title, listId, choices, chosen: choices[0]?.key })
  return choices.find((choice) => choice.key === key)
}

const askAmong = (territories: Choice[]) => askPlace('Territory', 'territoryListVisible', territories)

async function askByRegion() {
  const region = await askPlace('Region', 'regionListId', choicesOf(userData.value.Region, 'Id', 'Title'))
  return region && askAmong(await findLocationChoices('Territory', 'Region', [region.key]))
}

/** Needs no location tree, and so no connection. */
async function askAmongOwn(own: Choice[], Initiative_Name: string) {
  const lists = await Promise.all(
    userData.value.Region.map(({ Id }) => GetTerritoryList({ Region_Code: Id, Initiative_Name })),
  )
  const codes = lists.flat().map(({ Territory_Code }) => Territory_Code)
  const withTarget = own.filter(({ key }) => codes.includes(key))
  if (withTarget.length) return askAmong(withTarget)
  void showAlert(`None of your territories has a target for ${Initiative_Name}.`)
}

/** The territory of a new record; nothing when the user gave up. */
export async function askTerritory(initiative: string) {
  const own = choicesOf(userData.value.Territory, 'Id', 'Title')
  if (own.length === 1) return own[0]
  return Config.isPartiallyOffline() ? askByRegion() : askAmongOwn(own, initiative)
}
