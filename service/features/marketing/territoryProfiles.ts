/*
 * Shows and stores what a marketing territory grows by its own account, next to what its villages
 * add up to. A read takes the stored profile, or a sample one if nobody has saved any, and sums
 * the villages anew. An update replaces the whole profile and never touches the villages.
 */
import { getFixed } from '@/core/money'
import type { InfoSource, Season, TerritoryCrop, TerritoryService } from '@/features/marketing/contract'
import { createRandom, type Company } from '../../company'
import { featureState, ok, refuse, type Handlers, type Received } from '../../server/handler'
import { INFO_SOURCES, infoSourceOf } from './infoSources'
import { SEASONS, acreageOf, villagesOf } from './records'
import { CROPS_BY_SEASON } from './sampleVillages'
import { namesOf, ownPlace, type MarketingPlace } from './scope'
import type { Acreage } from './countryside'

/** What the staff know of the whole territory, of which the registered villages are a part. */
interface Profile {
  /**
   * One source stands for the acreage of both seasons, though it is sent and answered under the
   * Kharif fields.
   */
  source: InfoSource
  acreage: Acreage
}

/**
 * Filled by updates alone. The place object is the key, so lookups must use the one from
 * marketingPlacesOf, not a copy.
 */
const profilesOf = featureState(() => new Map<MarketingPlace, Profile>())

/**
 * Villages with 12.5 and 7.5 acres of one crop in the same season give 20 for it; a crop that no
 * village grows has no entry.
 */
function rollUpOf(company: Company, place: MarketingPlace): Acreage {
  const sums: Acreage = { Khariff: new Map(), Rabi: new Map() }
  for (const village of villagesOf(company).values()) {
    if (village.place !== place) continue
    for (const season of SEASONS)
      for (const [crop, acres] of village.acreage[season])
        sums[season].set(crop, (sums[season].get(crop) ?? 0) + acres)
  }
  return sums
}

function sampleProfile(place: MarketingPlace): Profile {
  // The profile is not kept but drawn again at each read, so the seed holds the place's id: the
  // same place then shows the same figures every time.
  const random = createRandom(`profile ${place.id}`)
  const inSeason = (season: Season) =>
    new Map(CROPS_BY_SEASON[season].map((crop) => [crop, random.int(20, 120) * 100]))
  return {
    source: random.pick(INFO_SOURCES),
    acreage: { Khariff: inSeason('Khariff'), Rabi: inSeason('Rabi') },
  }
}

/** A crop that only villages name waits until the territory enters it: a listed one can't be added with its area. */
const rowsOf = (own: Map<string, number>, rollUp: Map<string, number>): TerritoryCrop[] =>
  [...own.keys()].sort().map((CropName) => ({
    CropName,
    AreaInACres: own.get(CropName)!,
    VillageRollUp: getFixed(rollUp.get(CropName) ?? 0),
  }))

/**
 * Drops the sent VillageRollUp, which is worked out from the villages and never stored.
 */
const entriesOf = (rows: Received<TerritoryCrop[]>) =>
  rows?.map(({ CropName, AreaInACres }): [string, string] => [CropName, AreaInACres])

export const territoryProfiles: Handlers<TerritoryService> = {
  'Territory/GetTerritoryDetails': {
    actor: null,
    answer({ Territory_Code }, context) {
      const place = ownPlace(context, Territory_Code)
      // Once saved, the stored profile hides the sample one completely, crops left out of the
      // update included.
      const { source, acreage } = profilesOf(context.company).get(place) ?? sampleProfile(place)
      const rollUp = rollUpOf(context.company, place)
      return ok({
        IdDetails: namesOf(place),
        KharrifDetails: rowsOf(acreage.Khariff, rollUp.Khariff),
        RabiDetails: rowsOf(acreage.Rabi, rollUp.Rabi),
        KharifInfoSource: source.Info_Source_Id,
        KharifInfoSourceName: source.Info_Source_Name,
      })
    },
  },

  'Territory/UpdateTerritoryDetails': {
    actor: null,
    nested: { IdDetails: {}, KharrifDetails: [{}], RabiDetails: [{}] },
    answer(sent, context) {
      const { company } = context
      // The place, the source and the crops are checked in this order before set runs, so a
      // refusal leaves the former profile as it was. Unlike a village, a territory may be saved
      // without a crop.
      profilesOf(company).set(ownPlace(context, sent.Territory_Code), {
        source: infoSourceOf(sent.KharifInfoSource) ?? refuse('Please choose an information source.'),
        acreage: acreageOf(company, {
          Khariff: entriesOf(sent.KharrifDetails),
          Rabi: entriesOf(sent.RabiDetails),
        }),
      })
      return ok(null)
    },
  },
}
