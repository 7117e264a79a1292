/*
 * Makes up a depot's prices and stock from seeds, so the same depot and range give the same
 * figures each time. One series runs through the range in order, and a change to the range alters
 * the packs after it. Scarcity has a series of its own for each depot and product, which lets
 * `runsShort` answer without building an inventory and still agree with it.
 */
import { createRandom } from './random'
import type { Material, Stock } from './types'

/** The most cases that a depot has of each pack of a product. Of a few products it has run out, or nearly. */
function mostCasesOf(depotId: string, { product }: Material) {
  // Seeded by the product and not the pack, so all its packs run short together. About 9 in 100
  // have none, a further 13 have at most one case, and for the others Infinity sets no cap.
  const luck = createRandom(`scarce ${depotId} ${product.code}`).next()
  if (luck < 0.09) return 0
  return luck < 0.22 ? 1 : Infinity
}

export const runsShort = (depotId: string, material: Material) => mostCasesOf(depotId, material) < Infinity

export function createInventory(depotId: string, range: readonly Material[], hasVirtualDepot: boolean) {
  const random = createRandom(`stock ${depotId}`)
  const freight = random.between(1, 1.04)
  const prices = new Map<string, number>()
  const stock = new Map<string, Stock>()

  for (const material of range) {
    const { code, listPrice, conversionFactor } = material
    prices.set(code, Math.round(listPrice * freight))
    // The price is set before this step, so a pack without a stock row still has one.
    if (random.chance(0.08)) continue
    // With 10 to a case, a draw of 37 cases is 370, which a cap of one case cuts to 10. The draw
    // is made even when the cap is 0.
    const current = Math.min(
      quantity(0.9, 400, conversionFactor),
      mostCasesOf(depotId, material) * conversionFactor,
    )
    stock.set(code, {
      current,
      transit: quantity(0.3, 14, conversionFactor),
      pending: quantity(0.35, 60, conversionFactor),
      nearExpiry: Math.min(current, quantity(0.12, 25, conversionFactor)),
      virtual: hasVirtualDepot ? quantity(0.5, 150, conversionFactor) : 0,
    })
  }
  return { prices, stock }

  // Amounts are whole cases turned into kilograms or litres, or 0 when the chance fails.
  function quantity(probability: number, mostCases: number, perCase: number) {
    return random.chance(probability) ? random.int(1, mostCases) * perCase : 0
  }
}
