/*
 * Keeps each company's crops, villages and farmers, and turns ids and crop rows from requests into
 * checked records and acreages. Villages and farmers live in one register that is seeded at first
 * use, and the lookups reach it through villagesOf and farmersOf. Bad input ends the request by a
 * refusal, so callers get either a valid value or nothing.
 */
import type { NewCropRow, Season, StoredCrop } from '@/features/marketing/contract'
import type { Company, Crop } from '../../company'
import { featureState, notFound, refuse, type Context, type Received } from '../../server/handler'
import { amount } from './entries'
import { seedFarmers, seedVillages } from './sampleVillages'
import { requireOwn, type MarketingPlace } from './scope'
import type { Acreage, Village, Farmer } from './countryside'

export const SEASONS = ['Khariff', 'Rabi'] as const

/**
 * A copy, so crops added later don't change the company's own list.
 */
export const cropsOf = featureState((company): Crop[] => [...company.crops])

/**
 * Villages come first, because seeding the farmers needs them and fills their farmer lists. The
 * samples are noted at that moment, so records added later are not among them.
 */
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
  // An unknown id or a village elsewhere is a wrong choice in the form, while a village beyond the
  // user's reach is forbidden. Places are compared as objects, which works because each company
  // keeps one object per place.
  const village = villagesOf(context.company).get(id) ?? refuse('Please choose a village.')
  if (requireOwn(context, village.place) !== place) refuse('This village lies in another territory.')
  return village
}

type CropEntry = [name: string, acres: string]

/** The crop rows of a form. Those without a crop are passed over. */
export function acreageOf(company: Company, entries: Record<Season, CropEntry[] | undefined>): Acreage {
  const known = new Set(cropsOf(company).map(({ name }) => name))
  // A crop named twice in a season keeps its last area: Gram 5 and then Gram 3 gives 3, not 8.
  // Missing rows give an empty season.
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
  // One crop in either season is enough; only when both are empty is the entry refused.
  return SEASONS.some((season) => acreage[season].size) ? acreage : refuse('Please name at least one crop.')
}

/**
 * The rows must be passed as Khariff, then Rabi, since only their position tells the seasons
 * apart.
 */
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
