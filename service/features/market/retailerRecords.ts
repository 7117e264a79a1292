/*
 * Makes up the sample retailers of a company, territory by territory, and keeps them in a map by
 * id, to which added retailers are written too.
 */
import { DOMESTIC_LOBS } from '@/core/roles'
import { createRandom, type Company, type Customer } from '../../company'
import { firmName, mobileNumber, unused } from '../../company/names'
import { featureState } from '../../server/handler'
import type { Retailer } from '../marketing/countryside'

const SEEDED = 3000

function seedRetailers(company: Company) {
  const random = createRandom('retailers')
  const territories = [...company.territories.values()]
  const distributors = new Map(territories.map((territory) => [territory, [] as Customer[]]))
  for (const customer of company.customers.values())
    if (customer.active && !customer.appointedOn && DOMESTIC_LOBS.includes(customer.lob))
      distributors.get(customer.territory)!.push(customer)

  const seeded = new Map<string, Retailer>()
  for (const [territory, nearby] of distributors) {
    const names = new Set<string>()
    // Ends only because unused puts each new name into the set. Rounding makes the total
    // approximate: 70 territories get 43 each, 3010 in all.
    while (names.size < Math.round(SEEDED / territories.length)) {
      const id = String(70_001 + seeded.size)
      const name = unused(names, () => firmName(random, territory.zone.title, false))
      // Without a customer nearby there is nobody to pick, so he stays without a distributor.
      const distributor = nearby.length && random.chance(0.8) ? random.pick(nearby) : undefined
      seeded.set(id, { id, name, mobile: mobileNumber(random), territory, distributor })
    }
  }
  return seeded
}

export const retailersOf = featureState(seedRetailers)
