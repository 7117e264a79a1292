import { createRandom } from './random'
import type { Material, Stock } from './types'

export function createInventory(depotId: string, range: readonly Material[], hasVirtualDepot: boolean) {
  const random = createRandom(`stock ${depotId}`)
  const freight = random.between(1, 1.04)
  const prices = new Map<string, number>()
  const stock = new Map<string, Stock>()

  for (const { code, listPrice, conversionFactor } of range) {
    prices.set(code, Math.round(listPrice * freight))
    if (random.chance(0.08)) continue
    const current = quantity(0.9, 400, conversionFactor)
    stock.set(code, {
      current,
      transit: quantity(0.3, 120, conversionFactor),
      pending: quantity(0.35, 60, conversionFactor),
      nearExpiry: Math.min(current, quantity(0.12, 25, conversionFactor)),
      virtual: hasVirtualDepot ? quantity(0.5, 150, conversionFactor) : 0,
    })
  }
  return { prices, stock }

  function quantity(probability: number, mostCases: number, perCase: number) {
    return random.chance(probability) ? random.int(1, mostCases) * perCase : 0
  }
}
