/*
 * Makes up the sample villages and farmers that a company starts with. Villages are spread evenly
 * over the marketing places, and farmers are then drawn per village, taking over its place,
 * creator and crops and a retailer of its sales territory. Each of the two runs draws from one
 * random stream of its own, so an added or moved draw changes the samples after it.
 */
import {
  DAYS_OF_WEEK,
  FARMER_CATEGORIES,
  IRRIGATION_SOURCES,
  PANCHAYAT_TYPES,
  PESTS,
} from '@/features/marketing/choices'
import { createRandom, holderOf, type Company, type Random } from '../../company'
import { mobileNumber, personName, unused, words } from '../../company/names'
import { realName } from '../../company/untidyNames'
import { retailersOf } from '../market/retailerRecords'
import { INFO_SOURCES } from './infoSources'
import { marketingPlacesOf, type MarketingPlace } from './scope'
import type { Retailer, Acreage, Farmer, Village } from './countryside'

/**
 * A target, not an exact count, as each place gets a rounded share: with 300 places, 3500 / 300
 * gives 12 each and 3600 in all.
 */
const SEEDED_VILLAGES = 3500

const BEGINNINGS = words(`Amba Bela Bhim Chand Dev Dhan Gopal Hari Indra Jam Kamal Kesar Lakh Madhav Moti Nand
  Nim Pimpal Raj Ram Ratan Shiv Sita Sona Sultan Uma Vad Vijay`)
/**
 * With 28 beginnings and 9 endings there are at most 252 names, and the villages of one place must
 * stay within that, as no name repeats there.
 */
const ENDINGS = words('gaon garh kheda kot nagar palli pur pura wadi')

const crops = (names: string) => words(names).map((name) => realName(name))

/**
 * The sample territory profiles list these same crops in full, so each crop of a sample village
 * has a row in its territory's sample profile. Maize, Onion and Tomato grow in both seasons.
 */
export const CROPS_BY_SEASON = {
  Khariff: crops('Banana Chilli Cotton Groundnut Maize Onion Paddy Soybean Sugarcane Tomato Turmeric'),
  Rabi: crops('Cumin Gram Grapes Maize Mustard Onion Pomegranate Potato Tomato Wheat'),
}

function sampleAcreage(crops: (season: keyof Acreage) => string[], acres: () => number): Acreage {
  const inSeason = (season: keyof Acreage) => new Map(crops(season).map((name) => [name, acres()]))
  return { Khariff: inSeason('Khariff'), Rabi: inSeason('Rabi') }
}

export function seedVillages(company: Company) {
  const random = createRandom('villages')
  const places = marketingPlacesOf(company)
  const villages = new Map<string, Village>()
  for (const place of places.values()) {
    const { territory } = place
    const author = holderOf(company, 'BD', territory.id) ?? holderOf(company, 'TI', territory.id)
    // Starts afresh for each place, so a name may recur elsewhere but not within a place, the same
    // rule that new villages must meet. The loop counts these names, so it ends only because
    // unused adds each one it hands out.
    const names = new Set<string>()
    while (names.size < Math.round(SEEDED_VILLAGES / places.size)) {
      // Ids run on across places from 20001, in the order of insertion that nextId relies on.
      const id = String(20_001 + villages.size)
      const name = unused(names, () => random.pick(BEGINNINGS) + random.pick(ENDINGS))
      villages.set(id, {
        id,
        name,
        place,
        createdBy: author?.name ?? '',
        ...sampleVillage(random, place, name),
      })
    }
  }
  return villages
}

/**
 * The farmers list starts empty and is filled by seedFarmers; each village needs an array of its
 * own.
 */
const sampleVillage = (random: Random, { territory, title }: MarketingPlace, name: string) => ({
  source: random.pick(INFO_SOURCES),
  acreage: sampleAcreage(
    (season) => random.sample(CROPS_BY_SEASON[season], random.int(1, 3)),
    () => random.int(4, 60) * 10,
  ),
  notes: {
    Village_Mandi: `${territory.title} Mandi`,
    Village_Taluka: territory.title,
    Village_Mandal: title,
    Sarpanch_Name: personName(random, territory.zone.title),
    Sarpanch_Mobile: mobileNumber(random),
    Panchayat_Type: random.pick(PANCHAYAT_TYPES),
    Village_Market_Day: random.pick(DAYS_OF_WEEK),
    Village_Market_Place: `${name} Bazaar`,
  },
  farmers: [],
})

export function seedFarmers(company: Company, villages: Map<string, Village>) {
  const random = createRandom('farmers')
  // Every sales territory gets a list up front, even without a shop, so the lookups below find
  // one. The keys are the territory objects themselves.
  const shops = new Map([...company.territories.values()].map((territory) => [territory, [] as Retailer[]]))
  for (const retailer of retailersOf(company).values()) shops.get(retailer.territory)!.push(retailer)

  const farmers = new Map<string, Farmer>()
  for (const village of villages.values()) {
    // The number of farmers is drawn once, when the loop starts.
    for (let left = random.int(2, 4); left > 0; left--) {
      const id = String(300_001 + farmers.size)
      const farmer = sampleFarmer(random, id, village, random.pick(shops.get(village.place.territory)!))
      // The village's list and the register hold the same object, so a change made through one
      // shows in the other.
      village.farmers.push(farmer)
      farmers.set(id, farmer)
    }
  }
  return farmers
}

function sampleFarmer(random: Random, id: string, village: Village, retailer: Retailer): Farmer {
  const { place, createdBy } = village
  const name = personName(random, place.territory.zone.title)
  // Joins a drawn first name to the farmer's family name: 'Ram Patil' drawn for 'Asha Kale' gives
  // 'Ram Kale'. Both names must have two words parted by a space.
  const elder = `${personName(random).split(' ')[0]} ${name.split(' ')[1]}`
  // The distributor is that of the drawn shop even when the farmer is left without a retailer.
  // Crops come from the village's own for that season, with areas in half acres: a draw of 5 gives
  // 2.5.
  return {
    id,
    name,
    head: random.chance(0.6) ? name : elder,
    mobile: mobileNumber(random),
    category: random.pick(FARMER_CATEGORIES),
    village,
    place,
    retailer: random.chance(0.75) ? retailer : undefined,
    distributor: retailer.distributor,
    photo: '',
    isDuplicate: false,
    createdBy,
    acreage: sampleAcreage(
      (season) => random.sample([...village.acreage[season].keys()], random.int(1, 2)),
      () => random.int(2, 24) / 2,
    ),
    notes: {
      Farmer_Father: elder,
      Taluk: village.notes.Village_Taluka,
      District: place.territory.title,
      Farmer_Mobile2: random.chance(0.3) ? mobileNumber(random) : '',
      Farmer_Mobile3: '',
      Farmer_Email: '',
      Irrigation_Source: random.pick(IRRIGATION_SOURCES),
      Pest_Prone: random.pick(PESTS),
    },
  }
}
