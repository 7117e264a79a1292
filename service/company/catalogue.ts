import { words } from './names'
import { createRandom, itemAt } from './random'
import type { Random } from './random'
import type { Crop, Material, Product, ProductGroup } from './types'
import { realName } from './untidyNames'

const crops: readonly Crop[] =
  words(`Apple Banana Chilli Cotton Cumin Gram Grapes Groundnut Maize Mustard Onion
  Paddy Pomegranate Potato Soybean Sugarcane Tea Tomato Turmeric Wheat`).map((name, i) => ({
    code: String(i + 1),
    name: realName(name),
  }))

const groupsByCategory = {
  Insecticides: ['Sucking Pest Control', 'Caterpillar Control', 'Soil Insecticides'],
  Fungicides: ['Contact Fungicides', 'Systemic Fungicides', 'Seed Treatment'],
  Herbicides: ['Post-emergence Herbicides', 'Pre-emergence Herbicides', 'Non-selective Herbicides'],
  Nutrients: ['Micronutrients', 'Soluble Fertilisers'],
  'Growth Regulators': ['Biostimulants', 'Flowering Aids'],
}

const protection = ['Insecticides', 'Herbicides', 'Fungicides']
const nutrition = ['Nutrients', 'Growth Regulators']

const ranges = [
  { lob: '01', count: 54, categories: protection, bulk: false },
  { lob: '02', count: 20, categories: nutrition, bulk: false },
  { lob: '03', count: 14, categories: protection, bulk: true },
  { lob: '04', count: 12, categories: protection, bulk: true },
  { lob: '05', count: 20, categories: [...protection, ...nutrition], bulk: false },
]

const brandStems = words(`Ankru Bhuve Dhanve Elvo Faslo Harve Ishvo Jalve Kethu Lomve Mrudo Nirvo Ojve Pashu
  Rukve Sasve Tejvo Urvo Vanve Yojve`)
const brandEndings = words('dar lin mek rith san zor')
const formulations = { L: ['EC', 'SC', 'SL'], KG: ['WG', 'WP', 'SP'] }

type Pack = readonly [size: number, perCase: number]

// Sizes are grams or millilitres; a case holds whole kilograms or litres.
const retailPacks: readonly Pack[] = [
  [50, 5],
  [100, 5],
  [250, 10],
  [500, 10],
  [1000, 12],
  [5000, 20],
]
const bulkPacks: readonly Pack[] = [
  [5000, 20],
  [10_000, 20],
  [20_000, 20],
  [25_000, 25],
  [50_000, 50],
  [200_000, 200],
]

export function createCatalogue() {
  const random = createRandom('catalogue')
  const groups = createGroups()
  const brands = brandStems.flatMap((stem) => brandEndings.map((ending) => stem + ending))
  const shuffledBrands = random.sample(brands, brands.length)
  const products: Product[] = []
  const materials: Material[] = []

  for (const { lob, count, categories, bulk } of ranges) {
    const ownGroups = groups.filter((group) => categories.includes(group.category.name))
    for (let i = 0; i < count; i++) {
      const group = itemAt(ownGroups, i)
      const unit = random.chance(0.6) ? 'L' : 'KG'
      const formulation = `${random.int(1, 15) * 5} ${random.pick(formulations[unit])}`
      const code = String(3001 + products.length)
      const product: Product = {
        code,
        name: realName(code, `${itemAt(shuffledBrands, products.length)} ${formulation}`),
        lob,
        category: group.category,
        group,
        crops: random.sample(crops, random.int(2, 5)),
      }
      products.push(product)
      materials.push(...createPacks(random, product, unit, bulk ? bulkPacks : retailPacks))
    }
  }

  return {
    crops,
    categories: [...new Set(groups.map((group) => group.category))],
    groups,
    products,
    materials,
  }
}

function createGroups(): ProductGroup[] {
  return Object.entries(groupsByCategory).flatMap(([name, groupNames], i) => {
    const category = { code: `${i + 1}0`, name }
    return groupNames.map((groupName, j) => ({ code: `${category.code}${j + 1}`, name: groupName, category }))
  })
}

function createPacks(random: Random, product: Product, unit: Material['unit'], packs: readonly Pack[]) {
  const price = random.int(18, 160) * 10
  return packs.slice(random.int(0, 2)).map(([size, conversionFactor], i): Material => ({
    code: `${product.code}0${i + 1}`,
    name: `${product.name} ${packLabel(size, unit)}`,
    product,
    lob: product.lob,
    unit,
    conversionFactor,
    listPrice: Math.round(price * (1 - 0.04 * i)),
  }))
}

function packLabel(size: number, unit: Material['unit']) {
  if (size < 1000) return `${size} ${unit === 'L' ? 'ml' : 'g'}`
  return `${size / 1000} ${unit === 'L' ? 'L' : 'kg'}`
}
