import { findAllDepotByTerritoryLOB, findAllStateData, findLocationChoices } from '@/filters/FilterDao'
import { choicesOf } from '@/ui/fields/choice'
import type { RequestEntries } from '../contract'

export async function readDepots({ territory, Lob }: RequestEntries['functions']) {
  return Lob ? choicesOf(await findAllDepotByTerritoryLOB([territory], Lob), 'D_Id', 'D_Title') : []
}

/** What the form offers, and what gives a stored request's keys their names. */
export async function readLists(functions: RequestEntries['functions']) {
  return {
    states: await findAllStateData(),
    territories: await findLocationChoices('Territory'),
    depots: await readDepots(functions),
  }
}

export type FormLists = Awaited<ReturnType<typeof readLists>>
