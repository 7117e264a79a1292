/*
 * Searches, shows, adds and changes farmers. A farmer is held twice, in the company's register and
 * in the list of his village, and both hold the same object, so adding or moving him must keep the
 * two in step. Both forms pass through entriesOf, which checks the texts, the place, the village
 * and where he buys. The stored farmer is changed only after these checks, so a refused form
 * leaves him as he was.
 */
import { FARMER_CATEGORIES } from '@/features/marketing/choices'
import type { FarmerDetail, FarmerEntries, FarmerService } from '@/features/marketing/contract'
import { notFound, ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import { retailersOf } from '../market/retailerRecords'
import { DUPLICATE, filled, isSameName, textsOf } from './entries'
import {
  SEASONS,
  byName,
  farmersOf,
  newAcreage,
  nextId,
  ownVillage,
  storedCrops,
  updatedAcreage,
  villageIn,
} from './records'
import { namesOf, ownPlace, placesIn, recordsIn, requireOwn, type MarketingPlace } from './scope'
import { FARMER_NOTES, type Farmer } from './countryside'

/**
 * An unknown id is answered as not found; a known farmer must also lie in a place of the user's
 * own.
 */
function ownFarmer(context: Context, id: string) {
  const farmer = farmersOf(context.company).get(id) ?? notFound()
  requireOwn(context, farmer.place)
  return farmer
}

/** What he bought from before may stay, though the shop or his village has moved to another territory since. */
function channelOf(
  { company }: Context,
  sent: Received<FarmerEntries>,
  place: MarketingPlace,
  stored?: Farmer,
) {
  // The old shop is excused only while the farmer stays in his place. Once he is moved, it has to
  // pass the territory test like a new one.
  const before = stored?.place === place ? stored : undefined
  // A shop that was not found fails here too, so an unknown id is refused just like one from
  // elsewhere. An empty id skips the test.
  const isOffered = <Shop extends Pick<MarketingPlace, 'territory'>>(shop?: Shop, his?: Shop) =>
    shop && (shop === his || shop.territory === place.territory)

  const retailer = retailersOf(company).get(sent.Retailer_Id)
  if (sent.Retailer_Id && !isOffered(retailer, before?.retailer))
    refuse('This retailer is not of the territory.')
  // The retailer wins, and a distributor sent along is not even looked at. The undefined is
  // written out on purpose: Object.assign in the update copies it and so clears a distributor
  // stored before.
  if (retailer) return { retailer, distributor: undefined }

  const distributor = company.customers.get(sent.Customer_Id)
  if (sent.Customer_Id && !isOffered(distributor, before?.distributor))
    refuse('This distributor is not of the territory.')
  return { retailer, distributor }
}

/** A retailer brings his own, whoever that is by now. */
const distributorOf = (farmer: Farmer) => (farmer.retailer ?? farmer).distributor

/**
 * The category is a parameter because the two forms name it differently, Category and CATEGORY. An
 * update passes the stored farmer as well, for the sake of channelOf.
 */
function entriesOf(context: Context, sent: Received<FarmerEntries>, category: string, stored?: Farmer) {
  const place = ownPlace(context, sent.Territory_Code)
  return {
    name: filled(sent.Farmer_Name, "farmer's name"),
    head: filled(sent.Farmer_Head, 'head of the family'),
    mobile: filled(sent.Farmer_Mobile1, 'mobile number'),
    category: FARMER_CATEGORIES.includes(category) ? category : refuse('Please choose a category.'),
    place,
    village: villageIn(context, sent.Village_Id, place),
    notes: textsOf(sent, FARMER_NOTES),
    ...channelOf(context, sent, place, stored),
  }
}

type Family = Pick<Farmer, 'head' | 'mobile'>

/**
 * The head's name may differ in case or blanks, but the mobile number must be the same text: one
 * written with a blank inside is another number.
 */
const isSameFamily = (one: Family, other: Family) =>
  one.mobile === other.mobile && isSameName(one.head, other.head)

/**
 * Looks through the whole company, beyond the places of the user. The family asked about must not
 * be in the register yet, or it would find itself.
 */
const isKnown = ({ company }: Context, family: Family) =>
  [...farmersOf(company).values()].some((other) => isSameFamily(other, family))

const listItemOf = ({ id, name, head, mobile, notes, village, place }: Farmer) => ({
  Farmer_Id: id,
  Farmer_Name: name,
  Farmer_Head: head,
  Farmer_Mobile1: mobile,
  Farmer_Mobile2: notes.Farmer_Mobile2,
  Farmer_Mobile3: notes.Farmer_Mobile3,
  Village_Name: village.name,
  ...namesOf(place),
})

/**
 * The notes are spread first, so that the members named after them win. Crops of both seasons go
 * into one list, each row marked with its season.
 */
const detailOf = (farmer: Farmer): FarmerDetail => ({
  ...farmer.notes,
  ...listItemOf(farmer),
  CATEGORY: farmer.category,
  Village_Id: farmer.village.id,
  Retailer_Id: farmer.retailer?.id ?? '',
  Retailer_Name: farmer.retailer?.name ?? '',
  Customer_Id: distributorOf(farmer)?.code ?? '',
  Customer_Name: distributorOf(farmer)?.name ?? '',
  Created_By: farmer.createdBy,
  Updated_By: farmer.updatedBy ?? '',
  Farmer_Photo: farmer.photo,
  IsDuplicate: Number(farmer.isDuplicate),
  CropsDetail: SEASONS.flatMap((Season_Name) =>
    storedCrops(farmer.acreage[Season_Name]).map((crop) => ({ ...crop, Season_Name })),
  ),
})

export const farmers: Handlers<FarmerService> = {
  'Farmer/SearchFarmer': {
    actor: null,
    answer({ Territory_Code }, context) {
      const found = recordsIn(farmersOf(context.company), placesIn(context, Territory_Code))
      return ok({ Farmers: byName(found).map(listItemOf) })
    },
  },

  'Farmer/GetFarmersByVillage': {
    actor: null,
    answer({ Village_Id }, context) {
      const found = byName(ownVillage(context, Village_Id).farmers)
      return ok({ Farmers: found.map(({ id, name }) => ({ Farmer_Id: id, Farmer_Name: name })) })
    },
  },

  'Farmer/GetFarmerDetail': {
    actor: null,
    answer: ({ Farmer_Id }, context) => ok(detailOf(ownFarmer(context, Farmer_Id))),
  },

  'Farmer/AddNewFarmer': {
    actor: null,
    nested: { NewFarmer: { khariff: [{}], rabi: [{}] } },
    created: ({ Data }) => `Farmer ${Data.Farmer_Id}`,
    // A farmer of a known family is stored all the same, flagged, and answered with the duplicate
    // code and his new id. The flag is worked out before he enters the register, or he would match
    // himself.
    answer({ NewFarmer: sent = refuse('No farmer was sent.') }, context) {
      const { company, user } = context
      const entries = entriesOf(context, sent, sent.Category)
      const farmer: Farmer = {
        ...entries,
        id: nextId(farmersOf(company)),
        photo: sent.farmerPhoto ?? '',
        isDuplicate: isKnown(context, entries),
        acreage: newAcreage(company, sent.khariff, sent.rabi),
        createdBy: user.name,
      }
      farmersOf(company).set(farmer.id, farmer)
      farmer.village.farmers.push(farmer)
      return { Code: farmer.isDuplicate ? DUPLICATE.Code : 200, Data: { Farmer_Id: farmer.id } }
    },
  },

  'Farmer/UpdateFarmer': {
    actor: null,
    nested: { FarmerDetail: { CropsDetail: [{}], FarmerKharifCrops: [{}], FarmerRabiCrops: [{}] } },
    answer({ FarmerDetail: sent = refuse('No farmer was sent.') }, context) {
      const farmer = ownFarmer(context, sent.Farmer_Id)
      // Gathered apart from the farmer, because the family test below needs his old values next to
      // the new ones.
      const changes = {
        ...entriesOf(context, sent, sent.CATEGORY, farmer),
        photo: sent.Farmer_Photo ?? '',
        acreage: updatedAcreage(context.company, sent.FarmerKharifCrops, sent.FarmerRabiCrops),
        updatedBy: context.user.name,
      }
      // An unchanged family keeps its flag. A changed one is refused if someone has it already,
      // and otherwise clears the flag; the farmer cannot match himself here, as he still holds his
      // old values.
      if (!isSameFamily(farmer, changes)) {
        if (isKnown(context, changes)) return DUPLICATE
        farmer.isDuplicate = false
      }
      // He must leave the old village's list before the assignment, which replaces farmer.village.
      // The list has to contain him: an index of -1 would make splice drop its last farmer
      // instead.
      farmer.village.farmers.splice(farmer.village.farmers.indexOf(farmer), 1)
      Object.assign(farmer, changes).village.farmers.push(farmer)
      return ok(null)
    },
  },
}
