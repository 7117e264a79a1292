// Sample RPR marks and schemes. They are the same all over the country.
import type { Scheme } from '@/features/forecast/contract'
import { createRandom, dateText, lastDayOf, type Material, type Month, type Product } from '../../company'

/**
 * Seeded by the code alone, so a SKU keeps its mark from month to month; only the colour changes
 * with the month.
 */
export const isRpr = (material: Material) => createRandom(`RPR ${material.code}`).chance(0.03)

/** Empty for a SKU that is no RPR item. */
export const rprColourOf = (material: Material, month: Month) =>
  isRpr(material) ? createRandom(`RPR ${material.code} ${month}`).pick(['HIGH', 'MEDIUM', 'LOW']) : ''

const OFFERS = [
  ['Early Booking', 'Rebate of 3% on orders that are placed by the 10th.'],
  ['Season Volume', 'One case free with every twenty cases of one pack.'],
  ['Prompt Payment', 'Cash discount of 2% on payment within seven days.'],
] as const

/**
 * All draws come from one generator, so their order is part of the result: moving or adding one
 * changes the sample schemes.
 */
export function schemesOf(product: Product, month: Month): Scheme[] {
  const random = createRandom(`scheme ${product.code} ${month}`)
  // About four in five products have no scheme in a given month.
  if (!random.chance(0.2)) return []
  // One or two offers, each valid for the whole month.
  return random.sample(OFFERS, random.int(1, 2)).map(([Scheme_Name, Scheme_Description]) => ({
    Scheme_Code: `SC${random.digits(5)}`,
    Scheme_Name,
    Scheme_Description,
    Valid_From: dateText(`${month}-01`),
    Valid_To: dateText(lastDayOf(month)),
  }))
}
