import { vessaLob } from './lobs'
import { salesMap } from './salesMap'
import type { DepotPlan, RegionPlan } from './salesMap'
import { stateNamed } from './states'
import { createInventory } from './stock'
import type { Depot, Material, Region, SalesState, Territory, Zone } from './types'

export function createOrganisation(materials: readonly Material[]) {
  const zones: Zone[] = []
  const states: SalesState[] = []
  const regions: Region[] = []
  const territories = new Map<string, Territory>()
  const depots = new Map<string, Depot>()

  function addDepot({ id, city }: DepotPlan, vessaId: string) {
    const isVessa = id === vessaId
    const virtualId = isVessa ? undefined : `${id}V`
    const range = materials.filter((material) => (material.lob === vessaLob) === isVessa)
    const title = `${city} ${isVessa ? 'Vessa Depot' : 'Depot'}`
    const depot: Depot = { id, title, city, vessaId, virtualId, ...createInventory(id, range, !isVessa) }
    depots.set(id, depot)
    return depot
  }

  function addRegion([pinPrefix, ...towns]: RegionPlan, state: SalesState, depot: Depot, vessaDepot: Depot) {
    const region = { id: String(201 + regions.length), title: `${towns[0]} Region`, state }
    regions.push(region)
    for (const title of towns) {
      const id = String(1001 + territories.size)
      const parts = title === towns[0] ? ['North', 'South'] : ['Rural']
      const marketingTerritories = parts.map((part, i) => ({
        id: `${id}${i + 1}`,
        title: `${title} ${part}`,
      }))
      const { zone } = state
      territories.set(id, {
        id,
        title,
        zone,
        state,
        region,
        marketingTerritories,
        depot,
        vessaDepot,
        pinPrefix,
      })
    }
  }

  for (const zonePlan of salesMap) {
    const zone = { id: String(11 + zones.length), title: zonePlan.title }
    zones.push(zone)
    const vessaDepot = addDepot(zonePlan.vessaDepot, zonePlan.vessaDepot.id)
    for (const statePlan of zonePlan.states) {
      const state = { ...stateNamed(statePlan.title), zone }
      states.push(state)
      for (const depotPlan of statePlan.depots) {
        const depot = addDepot(depotPlan, vessaDepot.id)
        for (const regionPlan of depotPlan.regions) addRegion(regionPlan, state, depot, vessaDepot)
      }
    }
  }

  return { zones, states, regions, territories, depots }
}

export function depotFor(territory: Territory, lob: string): Depot {
  return lob === vessaLob ? territory.vessaDepot : territory.depot
}

/** Rupees for a kilogram or litre. */
export const priceAt = (depot: Depot, { code, listPrice }: Material) => depot.prices.get(code) ?? listPrice
