import { BETWEEN_KEYS } from '@/core/lists'
import type { LocationRow } from '@/filters/contract'
import { demoAddress } from './employees'
import type { Company, Customer, Employee, EmployeeRecord, IdTitle, Scope, Territory, Titled } from './types'

export function employeeByEmail(company: Company, email: string): Employee | undefined {
  const wanted = email.toLowerCase()
  return company.employees.find((employee) => employee.email.toLowerCase() === wanted)
}

/** Where several of the role answer for the territory, the demonstration account, so that someone can act. */
export function holderOf(company: Company, role: string, territoryId: string): Employee | undefined {
  const holders = company.employees.filter(
    (employee) => employee.role === role && employee.territories.has(territoryId),
  )
  return holders.find((employee) => employee.email === demoAddress(role)) ?? holders[0]
}

export function maySee(employee: Employee, customer: Customer): boolean {
  return employee.territories.has(customer.territory.id) && employee.lobs.includes(customer.lob)
}

export function territoriesOf(company: Company, employee: Employee, scope: Scope = {}): Territory[] {
  const inZone = matcher(scope.Zone)
  const inState = matcher(scope.State)
  const inRegion = matcher(scope.Region)
  const inTerritory = matcher(scope.Territory)
  return [...company.territories.values()].filter(
    ({ id, zone, state, region }) =>
      employee.territories.has(id) &&
      inZone(zone.id) &&
      inState(state.id) &&
      inRegion(region.id) &&
      inTerritory(id),
  )
}

export function customersOf(company: Company, employee: Employee, scope: Scope = {}): Customer[] {
  const territories = new Set(territoriesOf(company, employee, scope).map(({ id }) => id))
  const lobs = employee.lobs.filter(matcher(scope.LOB))
  return [...company.customers.values()].filter(
    ({ territory, lob }) => territories.has(territory.id) && lobs.includes(lob),
  )
}

export function locationRowsOf(company: Company, employee: Employee): LocationRow[] {
  return territoriesOf(company, employee).flatMap((territory) =>
    territory.marketingTerritories.flatMap((marketing) =>
      depotsOf(territory).map((depot) => ({
        Z_Id: territory.zone.id,
        Z_Title: territory.zone.title,
        S_Id: territory.state.id,
        S_Title: territory.state.title,
        R_Id: territory.region.id,
        R_Title: territory.region.title,
        T_Id: territory.id,
        T_Title: territory.title,
        MT_Id: marketing.id,
        MT_Title: marketing.title,
        D_Id: depot.id,
        D_Title: depot.title,
        D_Vessa_Id: depot.vessaId,
      })),
    ),
  )
}

export function userRecordOf(company: Company, employee: Employee): EmployeeRecord {
  const territories = territoriesOf(company, employee)
  const depots = [...new Set(territories.flatMap(depotsOf))]
  return {
    Employee_Code: employee.code,
    Employee_Name: employee.name,
    Employee_Email: employee.email,
    Role: employee.role,
    LOB: listOf(company.lobs.filter(({ id }) => employee.lobs.includes(id))),
    Zone: listOf(territories.map(({ zone }) => zone)),
    State: listOf(territories.map(({ state }) => state)),
    Region: listOf(territories.map(({ region }) => region)),
    Territory: listOf(territories),
    MktTerritory: listOf(territories.flatMap(({ marketingTerritories }) => marketingTerritories)),
    Depot: depots.map(({ id, title, vessaId }) => ({ Id: id, Title: title, Vessa_Depot_Code: vessaId })),
    Employee_Level: employee.level,
    OtherRoleLoc: employee.otherRoles.map(({ role, locations }) => ({
      Role: role,
      Locations: listOf(locations),
    })),
    SR: [{ Is_Approver: Number(employee.approvesReturns), Is_Requestor: Number(employee.requestsReturns) }],
    EMPLOYEE_AI_ROLE: employee.role,
  }
}

function depotsOf(territory: Territory) {
  return [territory.depot, territory.vessaDepot]
}

function listOf(items: readonly Titled[]): IdTitle[] {
  return [...new Set(items)].map(({ id, title }) => ({ Id: id, Title: title }))
}

/** Tests an id against a comma list of a request, as `Scope` reads it. An id that is a name may hold a comma itself. */
export function matcher(list = 'NA'): (id: string) => boolean {
  if (list === 'NA') return () => true
  const ids = new Set(list.split(BETWEEN_KEYS))
  return (id) => (id.includes(',') ? `,${list},`.includes(`,${id},`) : ids.has(id))
}
