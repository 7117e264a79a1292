/*
 * Keeps the competitors and their brands for each company and fills both registers with invented
 * samples. Seeding goes through the marketing places, draws a few rivals for each, gives every
 * rival two brands and every brand a short history of prices. Brands are seeded from the
 * competitors' register, so asking for brands brings the competitors into being as well. Later
 * prices are added through the same function that writes the seeded ones, which keeps their ids in
 * one sequence.
 */
import type { Price } from '@/features/market/brands/contract'
import { addDays, createRandom, type Company, type Day, type Random } from '../../company'
import { unused, words } from '../../company/names'
import { featureState } from '../../server/handler'
import { marketingPlacesOf } from '../marketing/scope'
import { Register } from '../../server/register'
import type { Competitor, Brand } from '../marketing/countryside'

const COMPETITORS = [
  'Ardhel Crop Science',
  'Belvanta Agro',
  'Chitravan Chemicals',
  'Dhruvika Agritech',
  'Elmorra Crop Care',
  'Harithra Biotech',
  'Kesavan Oriel Agro',
  'Lunvarra India',
  'Marovik Pesticides',
  'Nirvath Organics',
  'Quenzal Crop Health',
  'Tervalis Agrochem',
]

const STEMS = words(
  'Bral Cev Drov Elv Fenk Gorv Hesk Jorv Kelm Lurv Morv Nesk Orv Pelv Quor Rusk Selv Thov Ulm Vesk Welk Yarv Zelk',
)
const ENDINGS = words(
  'adon ander anto arix avik emo enzo eron ilar imo iska odan olix omar ondo ubel undra urin',
)

/**
 * The order within a row matters, as seedBrands takes the values apart by position. The unit at
 * the end of the dose also decides the packing unit.
 */
const FORMULATIONS = [
  ['Insecticide', 'Imidacloprid', '17.8 SL', 'Aphids, Whitefly', '50 ml'],
  ['Insecticide', 'Thiamethoxam', '25 WG', 'Jassids, Thrips', '40 g'],
  ['Insecticide', 'Chlorpyrifos', '20 EC', 'Stem Borer', '500 ml'],
  ['Insecticide', 'Emamectin Benzoate', '5 SG', 'Bollworm', '80 g'],
  ['Fungicide', 'Mancozeb', '75 WP', 'Blight', '600 g'],
  ['Fungicide', 'Hexaconazole', '5 SC', 'Mildew', '400 ml'],
  ['Fungicide', 'Propiconazole', '25 EC', 'Rust', '200 ml'],
  ['Herbicide', 'Pendimethalin', '30 EC', 'Grassy Weeds', '1000 ml'],
  ['Herbicide', 'Atrazine', '50 WP', 'Broadleaf Weeds', '500 g'],
] as const

/**
 * The empty scheme stands twice, which makes no scheme the likeliest draw.
 */
const SCHEMES = ['', '', '1 free with 10', '2% for cash', '60 days of credit']
const BRANDS_IN_A_PLACE = 6

export const competitorsOf = featureState(() => {
  const register = new Register<Competitor>('')
  for (const name of COMPETITORS) register.add({ name, info: '' })
  return register
})

/**
 * The number comes from a counter and not from the length of the list, so an id is not used again
 * after a deletion. With three prices recorded and one deleted, the next still ends in -4.
 */
export function observe(brand: Brand, day: Day, price: Price) {
  brand.observations.push({ id: `${brand.id}-${++brand.observationCount}`, day, price })
}

/** About one a month, the oldest first. */
function observeMonths(random: Random, brand: Brand, today: Day) {
  const PackingIn = brand.notes.DosePerAcre.endsWith('ml') ? 'Litre' : 'Kg'
  let mrp = random.int(30, 240) * 10
  // Counts down to 0, so a start of 2 gives three prices. Each lies 1 to 20 days before its step
  // of 30 days: 61 to 80 days back, then 31 to 50, then 1 to 20. The ranges don't overlap, which
  // keeps the oldest first.
  for (let months = random.int(2, 4); months >= 0; months--) {
    mrp += random.int(-1, 3) * 10
    observe(brand, addDays(today, -months * 30 - random.int(1, 20)), {
      CreditPrice: String(Math.round(mrp * random.between(0.85, 0.92))),
      Mrp_Per_Unit: String(mrp),
      DiscountPrice: String(Math.round(mrp * random.between(0.75, 0.83))),
      PackingIn,
      SchemeInfo: random.pick(SCHEMES),
      StateVolume: String(random.int(4, 90) * 100),
    })
  }
}

function seedBrands(company: Company) {
  // The source is made from a fixed name and shared by all draws below, so adding or moving a draw
  // changes the brands that come after it.
  const random = createRandom('competitor brands')
  const register = new Register<Brand>('')
  const names = new Set<string>()
  // Keeps the draw to the built-in names, which were added first, even if a user's company is
  // already in the register.
  const competitors = competitorsOf(company).values().slice(0, COMPETITORS.length)
  for (const place of marketingPlacesOf(company).values()) {
    const rivals = random.sample(competitors, BRANDS_IN_A_PLACE / 2)
    // Half of the six brands are drawn as rivals and the list is gone through twice, so three
    // competitors have two brands each in a place.
    for (const competitor of [...rivals, ...rivals]) {
      const [ProductCategory, technical, strength, RecommendedPest, DosePerAcre] = random.pick(FORMULATIONS)
      const brand = register.add({
        name: unused(names, () => `${random.pick(STEMS)}${random.pick(ENDINGS)} ${strength}`),
        competitor,
        place,
        crops: random.sample(company.crops, random.int(1, 3)),
        picture: '',
        notes: {
          ProductCategory,
          TechnicalName: `${technical} ${strength}`,
          RecommendedPest,
          DosePerAcre,
          FarmerPerAcreCost: String(random.int(15, 90) * 10),
          ConsumptionTime: random.pick(['June to September', 'July to October', 'November to February']),
        },
        observations: [],
        observationCount: 0,
      })
      observeMonths(random, brand, company.today)
    }
  }
  return { register, samples: register.values() }
}

const stateOf = featureState(seedBrands)

export const brandsOf = (company: Company) => stateOf(company).register

/** What is seeded later must not name a brand that a user has added. */
export const sampleBrandsOf = (company: Company) => stateOf(company).samples
