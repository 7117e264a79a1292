import { DOMESTIC_LOBS } from '@/core/roles'
import type { RetailerService } from '@/features/market/contract'
import { createRandom, type Company, type Customer, type Territory } from '../../company'
import { firmName, mobileNumber, unused } from '../../company/names'
import { featureState, ok, type Handlers } from '../../server/handler'
import { placesIn } from '../marketing/scope'

export interface Retailer {
  readonly id: string
  name: string
  mobile: string
  /** He is found under each of its marketing territories. */
  territory: Territory
  distributor?: Customer
}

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
    while (names.size < Math.round(SEEDED / territories.length)) {
      const id = String(70_001 + seeded.size)
      const name = unused(names, () => firmName(random, territory.zone.title, false))
      const distributor = nearby.length && random.chance(0.8) ? random.pick(nearby) : undefined
      seeded.set(id, { id, name, mobile: mobileNumber(random), territory, distributor })
    }
  }
  return seeded
}

export const retailersOf = featureState(seedRetailers)

export const retailers: Handlers<RetailerService> = {
  'Retailer/GetRetailer': {
    actor: null,
    answer({ Territory_Code }, context) {
      const territories = new Set([...placesIn(context, Territory_Code)].map(({ territory }) => territory))
      const Retailer = [...retailersOf(context.company).values()]
        .filter(({ territory }) => territories.has(territory))
        .sort((a, b) => a.name.localeCompare(b.name))
        .map(({ id, name, distributor }) => ({
          Retailer_Id: id,
          Retailer_Name: name,
          Customer_Code: distributor?.code ?? '',
        }))
      return ok({ Retailer })
    },
  },
}
