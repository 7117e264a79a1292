/*
 * Prepares a territory's crop profile for editing, guards changes to its crop lists and builds the
 * update to send. `profileOf` turns the details into the record the screen holds, and the refusal
 * functions return a message when a crop may not be added or deleted, or undefined when it may.
 * `keepReported` applies the deletion rule again to a newer reading. `profileSheet` describes the
 * entries in words and settles the source's name, which `updateOf` then sends.
 */
import type { Rows, Sheet } from '@/core/entered'
import { sumOf } from '@/core/lists'
import { formatNumber, getFixed, toNumber } from '@/core/money'
import { userData } from '@/core/user'
import { PLEASE_SELECT, type RecordCheck } from '@/ui/forms/description'
import type {
  TerritoryCrop,
  TerritoryCropRow,
  TerritoryDetails,
  TerritoryProfileRecord,
  TerritoryUpdate,
} from '../contract'

/**
 * Ties each season to the members that hold its rows and totals, so code can loop over seasons.
 * `as const` keeps the texts as literal types; the keys of `RowCounters` are derived from `list`.
 */
export const SEASONS = [
  {
    name: 'Kharif',
    list: 'KharrifDetails',
    area: 'kharif_total_area_in_acres',
    rollUp: 'kharif_total_village_rollup',
  },
  {
    name: 'Rabi',
    list: 'RabiDetails',
    area: 'rabi_total_area_in_acres',
    rollUp: 'rabi_total_village_rollup',
  },
] as const

export type ProfileSeason = (typeof SEASONS)[number]

/** Kept by the screen for its whole life, so that no key repeats. */
export type RowCounters = Record<ProfileSeason['list'], number>

const totalOf = (rows: TerritoryCrop[], member: 'AreaInACres' | 'VillageRollUp') =>
  getFixed(
    sumOf(rows, (row) => toNumber(row[member])),
    4,
  )

/** The totals are those of this reading: rows added or deleted later don't change them. */
export function profileOf(details: TerritoryDetails, counters: RowCounters): TerritoryProfileRecord {
  const { IdDetails, KharrifDetails, RabiDetails } = details
  // Numbers the rows from a counter that the caller owns and this changes. With a counter at 5,
  // two rows get 5 and 6 and it is left at 7, where the next reading goes on. `buttonVisiblity` is
  // true only for a roll-up equal to zero.
  const keyed = (list: keyof RowCounters) =>
    details[list].map((row) => ({
      ...row,
      buttonVisiblity: Number(row.VillageRollUp) === 0,
      indexNo: counters[list]++,
    }))
  return {
    ...details,
    KharrifDetails: keyed('KharrifDetails'),
    RabiDetails: keyed('RabiDetails'),
    kharif_total_area_in_acres: totalOf(KharrifDetails, 'AreaInACres'),
    kharif_total_village_rollup: totalOf(KharrifDetails, 'VillageRollUp'),
    rabi_total_area_in_acres: totalOf(RabiDetails, 'AreaInACres'),
    rabi_total_village_rollup: totalOf(RabiDetails, 'VillageRollUp'),
    territoryLocation: [IdDetails.Region_Name, IdDetails.State_Name].filter(Boolean).join(' / '),
  }
}

export const SOURCE_CHECK: RecordCheck<Pick<TerritoryProfileRecord, 'KharifInfoSource'>> = {
  path: 'KharifInfoSource',
  problem: ({ KharifInfoSource }) => (KharifInfoSource ? undefined : PLEASE_SELECT),
}

/**
 * The checks run in order and the first failure is the answer. `season` holds the rows of one
 * season, so the same crop may stand in both.
 */
export function additionRefusal(
  { CropName, AreaInACres }: Omit<TerritoryCrop, 'VillageRollUp'>,
  season: readonly TerritoryCrop[],
) {
  if (!CropName) return 'Please Select Crop Name'
  if (AreaInACres === '') return 'Enter Area In Acers'
  // Names are compared exactly, so case and spaces count.
  if (season.some((row) => row.CropName === CropName)) return ` ${CropName} Crop already exist in the List`
}

/**
 * Only Kharif rows are protected. A roll-up of "12.5" is read as 12 and refuses; one that isn't a
 * number gives NaN, which is not above 0 and lets the row go.
 */
export const deletionRefusal = (row: TerritoryCropRow, { name }: ProfileSeason) =>
  name === 'Kharif' && parseInt(String(row.VillageRollUp)) > 0
    ? 'Record Can not be Deleted : Village Roll Up value exists.'
    : undefined

/**
 * A village may have reported a crop since the user opened the profile and took it out. It comes back into his list. Gives
 * why, if there is one.
 */
export function keepReported(profile: TerritoryProfileRecord, stored: TerritoryProfileRecord) {
  // The last reason is kept rather than returned at once, so that every missing row is put back
  // first.
  let refusal: string | undefined
  for (const season of SEASONS) {
    const listed = profile[season.list]
    for (const row of stored[season.list]) {
      const reason = deletionRefusal(row, season)
      // Say the user took out Cotton at roll-up 0 and the stored row now has 3: deletion would be
      // refused and Cotton isn't listed, so it is added. Rows he could still delete stay out.
      if (!reason || listed.some(({ CropName }) => CropName === row.CropName)) continue
      // Changes the caller's own profile, as `listed` is its array and no copy.
      listed.push(row)
      refusal = reason
    }
  }
  return refusal
}

const cropsOf = (season: ProfileSeason['name']): Rows<TerritoryCropRow> => ({
  nameOf: ({ CropName }) => CropName,
  captionOf: ({ CropName }) => `${season} ${CropName}`,
  isWhole: true,
  fields: {
    AreaInACres: {
      sent: ({ AreaInACres }) => toNumber(AreaInACres),
      text: ({ AreaInACres }) => `${formatNumber(AreaInACres)} acres`,
      nothing: 'not in the list',
    },
  },
})

/** What the marketing staff enter in a territory's profile. The roll-up is that of its villages. */
export function profileSheet(
  nameOfSource: (id: string) => string | undefined,
): Sheet<TerritoryProfileRecord> {
  // The name already in the record is the fallback when the id isn't found among the sources.
  const sourceOf = ({ KharifInfoSource, KharifInfoSourceName }: TerritoryProfileRecord) =>
    nameOfSource(KharifInfoSource) ?? KharifInfoSourceName
  return {
    fields: { KharifInfoSource: { caption: 'Information Source', text: sourceOf } },
    lists: { KharrifDetails: () => cropsOf('Kharif'), RabiDetails: () => cropsOf('Rabi') },
    // `updateOf` fills both seasons' sources from this name, so it has to be settled before the
    // update is built.
    settled: (profile) => ({ ...profile, KharifInfoSourceName: sourceOf(profile) }),
  }
}

/** One information source serves both seasons. */
export const updateOf = (profile: TerritoryProfileRecord, Territory_Code: string): TerritoryUpdate => ({
  ...profile,
  Territory_Code,
  Info_Source_Khariff: profile.KharifInfoSourceName,
  Info_Source_Rabi: profile.KharifInfoSourceName,
  UpdatedBy: userData.value.Employee_Name,
})
