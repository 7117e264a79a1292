/*
 * Puts a whole sample company together from its parts, each made from the ones before it. The
 * first territory serves as the demonstration territory for employees and customers alike.
 */
import { createCatalogue } from './catalogue'
import { addSampleCustomers } from './customers'
import { dayOf } from './days'
import { createEmployees } from './employees'
import { lobs } from './lobs'
import { createOrganisation } from './organisation'
import { createPadTargets } from './padTargets'
import { itemAt } from './random'
import { allStates } from './states'
import type { Company, CompanySize } from './types'

/** The same company on every call, with its dates counted back from `today`. A change to one shows in no other. */
export function createCompany(today = new Date(), size: CompanySize = 'whole'): Company {
  const catalogue = createCatalogue()
  const organisation = createOrganisation(catalogue.materials)
  const territories = [...organisation.territories.values()]
  const demoTerritory = itemAt(territories, 0)
  // `materials` has to stay below the spread of the catalogue, whose plain list it replaces with a
  // map by code.
  const company: Company = {
    today: dayOf(today),
    lobs,
    allStates,
    ...organisation,
    ...catalogue,
    materials: new Map(catalogue.materials.map((material) => [material.code, material])),
    padTargets: createPadTargets(territories, catalogue.products, dayOf(today)),
    employees: createEmployees(territories, demoTerritory),
    customers: new Map(),
    ledgers: new Map(),
  }
  // Comes last because it reads the lines, territories, materials and day from the company, and
  // fills its empty customers and ledgers.
  addSampleCustomers(company, demoTerritory, size)
  return company
}
