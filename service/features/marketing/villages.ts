/*
 * Answers requests about crops and villages: listing, searching, adding and updating. Searches
 * quietly narrow to the places a user reaches, while reading or changing a single village outside
 * them is refused. Adding and updating build the complete checked entries first, then look for a
 * namesake, and write only at the end, so a refused request changes nothing.
 */
import type { CropService, VillageEntries, VillageService } from '@/features/marketing/contract'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { DUPLICATE, filled, isSameName, textsOf } from './entries'
import { INFO_SOURCES, infoSourceOf } from './infoSources'
import {
  byName,
  nextId,
  cropsOf,
  ownVillage,
  storedCrops,
  villagesOf,
  newAcreage,
  updatedAcreage,
} from './records'
import { namesOf, ownPlace, placesIn, recordsIn } from './scope'
import { VILLAGE_NOTES, type Village } from './countryside'

export const crops: Handlers<CropService> = {
  'Village/GetCrop': {
    actor: null,
    answer: (_, { company }) =>
      ok({ Crop: cropsOf(company).map(({ code, name }) => ({ Crop_Id: code, Crop_Name: name })) }),
  },
  'Village/AddNewCrop': {
    actor: null,
    created: ({ Data }) => (Data ? `The crop ${Data.Crop_Name}` : undefined),
    answer({ CropName }, { company }) {
      // This is the company's kept list, not a copy, so the crop pushed below is at once known to
      // acreageOf and can be used in villages.
      const known = cropsOf(company)
      // The code is the list's length plus one, so after 12 crops the next gets '13'.
      const crop = { code: String(known.length + 1), name: filled(CropName, "crop's name") }
      if (known.some(({ name }) => isSameName(name, crop.name))) return DUPLICATE
      known.push(crop)
      return ok({ Crop_Id: crop.code, Crop_Name: crop.name })
    },
  },
}

/**
 * Shared by adding and updating, so both demand a name and a territory within the user's reach.
 */
const entriesOf = (context: Context, sent: Received<VillageEntries>) => ({
  name: filled(sent.Village_Name, "village's name"),
  place: ownPlace(context, sent.Territory_Code),
  notes: textsOf(sent, VILLAGE_NOTES),
})

/**
 * Looks only within the same place, so a Navapur in one territory doesn't block a Navapur in the
 * next.
 */
const namesakeOf = ({ company }: Context, { name, place }: Pick<Village, 'name' | 'place'>) =>
  [...villagesOf(company).values()].find((other) => other.place === place && isSameName(other.name, name))

const listItemOf = ({ id, name, place, notes, farmers }: Village) => ({
  Village_Id: id,
  Villlage_Name: name,
  Village_Taluka: notes.Village_Taluka,
  Farmer_Count: farmers.length,
  ...namesOf(place),
})

/**
 * The notes are spread first, so the fields after them win if a key is the same. A missing source
 * or updater goes out as empty strings, not as undefined.
 */
const detailOf = (village: Village) => ({
  ...village.notes,
  ...namesOf(village.place),
  ...(village.source ?? { Info_Source_Id: '', Info_Source_Name: '' }),
  Village_Id: village.id,
  Village_Name: village.name,
  Created_By: village.createdBy,
  Updated_By: village.updatedBy ?? '',
  Farmer_Count: village.farmers.length,
  VillageKharifCrops: storedCrops(village.acreage.Khariff),
  VillageRabiCrops: storedCrops(village.acreage.Rabi),
})

export const villages: Handlers<VillageService> = {
  'Village/GetInfoSource': { actor: null, answer: () => ok({ InfoSrc: INFO_SOURCES }) },

  'Village/SearchVillage': {
    actor: null,
    answer(scope, context) {
      // A territory code beyond the user's reach yields no places and so an empty list instead of
      // a refusal.
      const found = recordsIn(villagesOf(context.company), placesIn(context, scope))
      return ok({ Village: byName(found).map(listItemOf) })
    },
  },

  'Village/GetVillageDetail': {
    actor: null,
    answer: ({ Village_Id }, context) => ok({ VillageDetail: detailOf(ownVillage(context, Village_Id)) }),
  },

  'Village/AddNewVillage': {
    actor: null,
    nested: { NewVillage: { khariff: [{}], rabi: [{}] } },
    created: ({ Data }) => (Data ? `Village ${Data.Village_Id}` : undefined),
    // The default is evaluated only when no village was sent, and then ends the request before
    // anything is read from it.
    answer({ NewVillage: sent = refuse('No village was sent.') }, context) {
      const { company, user } = context
      // Faulty entries are refused while this is built, so they are reported before a duplicate
      // name is. An unknown source is let through and left undefined. The id is not taken until
      // the village is set in the register, so a duplicate uses none up.
      const village: Village = {
        ...entriesOf(context, sent),
        id: nextId(villagesOf(company)),
        source: infoSourceOf(sent.Info_Source_Name),
        acreage: newAcreage(company, sent.khariff, sent.rabi),
        createdBy: user.name,
        farmers: [],
      }
      if (namesakeOf(context, village)) return DUPLICATE
      villagesOf(company).set(village.id, village)
      return ok({ Village_Id: village.id })
    },
  },

  'Village/UpdateVillage': {
    actor: null,
    nested: { VillageDetail: { VillageKharifCrops: [{}], VillageRabiCrops: [{}] } },
    answer({ VillageDetail: sent = refuse('No village was sent.') }, context) {
      const village = ownVillage(context, sent.Village_Id)
      // Collected apart from the village, so a refused entry can't leave it half changed.
      const changes = {
        ...entriesOf(context, sent),
        source: infoSourceOf(sent.Info_Source_Id),
        acreage: updatedAcreage(context.company, sent.VillageKharifCrops, sent.VillageRabiCrops),
        updatedBy: context.user.name,
      }
      // The village may be its own namesake when its name and territory stay the same, and having
      // none counts as itself too. Only another village with that name in the target territory
      // makes a duplicate.
      if ((namesakeOf(context, changes) ?? village) !== village) return DUPLICATE
      // Changes the object in place, so its farmers and the register keep pointing to it; id,
      // creator and farmers stay as they were.
      Object.assign(village, changes)
      // Each farmer has a place field of his own, which would still name the old territory after
      // the village has moved.
      for (const farmer of village.farmers) farmer.place = village.place
      return ok(null)
    },
  },
}
