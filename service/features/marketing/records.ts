import type { InfoSource, NewCropRow, Season, StoredCrop } from '@/features/marketing/contract'
import type { Company, Crop, Customer } from '../../company'
import { featureState, notFound, refuse, type Context, type Received } from '../../server/handler'
import type { Retailer } from '../market/retailerRecords'
import { amount } from './entries'
import { seedFarmers, seedVillages } from './sampleVillages'
import { requireOwn, type MarketingPlace } from './scope'

export const SEASONS = ['Khariff', 'Rabi'] as const

/** In each season, the acres by the crop's name. */
export type Acreage = Record<Season, Map<string, number>>

export const VILLAGE_NOTES = [
  'Village_Mandi',
  'Village_Taluka',
  'Village_Mandal',
  'Sarpanch_Name',
  'Sarpanch_Mobile',
  'Panchayat_Type',
  'Village_Market_Day',
  'Village_Market_Place',
] as const

export const FARMER_NOTES = [
  'Farmer_Father',
  'Taluk',
  'District',
  'Farmer_Mobile2',
  'Farmer_Mobile3',
  'Farmer_Email',
  'Irrigation_Source',
  'Pest_Prone',
] as const

interface Authored {
  readonly id: string
  readonly createdBy: string
  updatedBy?: string
}

export interface Village extends Authored {
  name: string
  place: MarketingPlace
  source?: InfoSource
  acreage: Acreage
  /** Kept and given back as they came. */
  notes: Record<(typeof VILLAGE_NOTES)[number], string>
  readonly farmers: Farmer[]
}

export interface Farmer extends Authored {
  name: string
  head: string
  mobile: string
  category: string
  village: Village
  /** That of his village. */
  place: MarketingPlace
  retailer?: Retailer
  /** Counts only while he has no retailer. */
  distributor?: Customer
  photo: string
  isDuplicate: boolean
  acreage: Acreage
  notes: Record<(typeof FARMER_NOTES)[number], string>
}

export const cropsOf = featureState((company): Crop[] => [...company.crops])

const registerOf = featureState((company) => {
  const villages = seedVillages(company)
  const farmers = seedFarmers(company, villages)
  return { villages, farmers, samples: new Set([...villages.values(), ...farmers.values()]) }
})

export const villagesOf = (company: Company) => registerOf(company).villages
export const farmersOf = (company: Company) => registerOf(company).farmers

/** Sample work is seeded at first use, and must not turn up in what a user has added before that. */
export const samplesAmong = <Kept extends Village | Farmer>(company: Company, records: Iterable<Kept>) =>
  [...records].filter((record) => registerOf(company).samples.has(record))

export function ownVillage(context: Context, id: string) {
  const village = villagesOf(context.company).get(id) ?? notFound()
  requireOwn(context, village.place)
  return village
}

/** The village that a record of this place names. */
export function villageIn(context: Context, id: string, place: MarketingPlace) {
  const village = villagesOf(context.company).get(id) ?? refuse('Please choose a village.')
  if (requireOwn(context, village.place) !== place) refuse('This village lies in another territory.')
  return village
}

type CropEntry = [name: string, acres: string]

/** The crop rows of a form. Those without a crop are passed over. */
export function acreageOf(company: Company, entries: Record<Season, CropEntry[] | undefined>): Acreage {
  const known = new Set(cropsOf(company).map(({ name }) => name))
  const inSeason = (season: Season) =>
    new Map(
      (entries[season] ?? [])
        .filter(([name]) => name)
        .map(([name, acres]) => [
          known.has(name) ? name : refuse(`${name} is no known crop.`),
          amount(acres, 'area'),
        ]),
    )
  return { Khariff: inSeason('Khariff'), Rabi: inSeason('Rabi') }
}

export const storedCrops = (acres: Map<string, number>) =>
  [...acres].map(([Crop_Name, Area_Name]) => ({ Crop_Name, Area_Name }))

function grownAcreage(company: Company, Khariff?: CropEntry[], Rabi?: CropEntry[]) {
  const acreage = acreageOf(company, { Khariff, Rabi })
  return SEASONS.some((season) => acreage[season].size) ? acreage : refuse('Please name at least one crop.')
}

export const newAcreage = (company: Company, ...seasons: Received<NewCropRow[]>[]) =>
  grownAcreage(
    company,
    ...seasons.map((rows) => rows?.map((row): CropEntry => [row.cropName, row.areaInAcres])),
  )

export const updatedAcreage = (company: Company, ...seasons: Received<StoredCrop[]>[]) =>
  grownAcreage(
    company,
    ...seasons.map((rows) => rows?.map((row): CropEntry => [row.Crop_Name, row.Area_Name])),
  )

/** Records are never deleted, and their ids count up. */
export const nextId = (records: ReadonlyMap<string, unknown>) =>
  String(Number([...records.keys()].at(-1)) + 1)

const { compare } = new Intl.Collator('en')

export const byName = <Named extends { name: string }>(records: readonly Named[]) =>
  records.toSorted((a, b) => compare(a.name, b.name))
