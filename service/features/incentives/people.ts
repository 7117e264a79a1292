// Whose pay a user may ask for: his own, and that of those below him in his territories and lines.
import type { Locations } from '@/features/incentives/monthly/contract'
import {
  territoriesOf,
  type Area,
  type Company,
  type Employee,
  type Level,
  type Territory,
} from '../../company'
import { forbid, type Asker } from '../../server/handler'

const RANKS: Record<Level, number> = { Territory: 0, Depot: 1, Region: 1, Zone: 2, All: 3 }

const isBelow = (other: Employee, user: Employee) =>
  RANKS[other.level] < RANKS[user.level] &&
  other.lobs.every((lob) => user.lobs.includes(lob)) &&
  [...other.territories].every((id) => user.territories.has(id))

/** Codes are compared as numbers: a list hands them over without their leading zeros. */
export const hasCode = (employee: Employee, code: string | undefined) =>
  /^\d+$/.test(code ?? '') && Number(code) === Number(employee.code)

/** An unknown code is refused like a stranger's, so that the answer doesn't tell who exists. */
export function employeeAskedFor({ company, user }: Asker, code: string | undefined): Employee {
  const employee = company.employees.find((other) => hasCode(other, code))
  return employee && (employee === user || isBelow(employee, user)) ? employee : forbid()
}

/**
 * Those of a role below the user who work in at least one of the places, by name. Whoever stands in for others earns
 * them their points, which would count twice with him.
 */
export function teamOf({ company, user }: Asker, role: string, places: Locations): Employee[] {
  const scope = {
    Zone: places.Zone_Code,
    State: places.State_Code,
    Region: places.Region_Code,
    Territory: places.Territory_Code,
  }
  const within = new Set(territoriesOf(company, user, scope).map(({ id }) => id))
  return company.employees
    .filter((other) => other.role === role && !other.otherRoles.length && isBelow(other, user))
    .filter(({ territories }) => [...territories].some((id) => within.has(id)))
    .sort((a, b) => a.name.localeCompare(b.name))
}

/** What an employee's figures are summed over. */
export const areaOfEmployee = (company: Company, employee: Employee): Area => ({
  territories: territoriesOf(company, employee),
  lobs: employee.lobs,
})

/** The territories, named by the places of a level that they lie in. */
export function placeText(level: Level, territories: readonly Territory[]) {
  if (level === 'All') return 'All India'
  const placeOf = (territory: Territory) =>
    ({ Territory: territory, Region: territory.region, Zone: territory.zone, Depot: territory.depot })[level]
  return [...new Set(territories.map(placeOf))].map(({ title }) => title).join(', ')
}
