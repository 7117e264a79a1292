/*
 * Staffs the company from one seeded sequence: head office first, then the people of the
 * demonstration territory and its depot, then the sellers and managers of every area. Whoever
 * covers the demonstration territory gets an address made from the role, the others one made from
 * their name. A few accounts are changed afterwards to show rare cases. Names and mobile numbers
 * depend on the order of hiring, so a new hire belongs at the end if the earlier ones are to stay
 * as they are.
 */
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import { lobs } from './lobs'
import { mobileNumber, personName, unused } from './names'
import { createRandom } from './random'
import type { Employee, Level, Territory } from './types'

const headOfficeRoles = [
  'DS',
  'VP',
  'Sales_Display',
  'CVT',
  'CVT_RS',
  'CFO',
  'CIO',
  'MD',
  'Support',
  'IT_NC',
  'IT_CL',
  'IT_UBLC',
  'IT_NO',
  'VP Legal',
  'VP Accounts',
  'VP Finance',
]

/**
 * `areaOf` gives the id by which territories are grouped, and each group gets its own employee.
 */
const fieldRoles: readonly { role: string; level: Level; areaOf: (territory: Territory) => string }[] = [
  { role: 'TI', level: 'Territory', areaOf: (territory) => territory.id },
  { role: 'RSM', level: 'Region', areaOf: (territory) => territory.region.id },
  { role: 'ZM', level: 'Zone', areaOf: (territory) => territory.zone.id },
]

const returnRequestors = ['TI', 'TI_IBEX']
const returnApprovers = ['RSM', 'RSM_IBEX', 'ZM', 'ZM_IBEX', 'DS', 'DS_IBEX', 'VP']

export function demoAddress(role: string): string {
  // 'VP Legal' becomes `vp_legal`.
  return `${role.toLowerCase().replaceAll(' ', '_')}@tova.example`
}

export function createEmployees(territories: readonly Territory[], demoTerritory: Territory): Employee[] {
  const random = createRandom('employees')
  const employees: Employee[] = []
  const names = new Set<string>()

  function hire(role: string, level: Level, ownLobs: readonly string[], area: readonly Territory[]) {
    const name = unused(names, () => personName(random, level === 'All' ? undefined : area[0]?.zone.title))
    const staffAddress = `${name.toLowerCase().replace(' ', '.')}@staff.tova.example`
    // Two hires for one role that both cover the demonstration territory get the same address, so
    // the second needs another straight away.
    employees.push({
      code: String(50_001 + employees.length),
      name,
      email: area.includes(demoTerritory) ? demoAddress(role) : staffAddress,
      mobile: mobileNumber(random),
      role,
      level,
      lobs: [...ownLobs],
      territories: new Set(area.map((territory) => territory.id)),
      active: true,
      otherRoles: [],
      requestsReturns: returnRequestors.includes(role),
      approvesReturns: returnApprovers.includes(role),
    })
  }

  const allLobs = lobs.map((lob) => lob.id)
  for (const role of headOfficeRoles) hire(role, 'All', allLobs, territories)
  hire('DS_IBEX', 'All', IB_LOBS, territories)
  hire('BD', 'Territory', DOMESTIC_LOBS, [demoTerritory])
  hire(
    'SOC',
    'Depot',
    DOMESTIC_LOBS,
    territories.filter((territory) => territory.depot === demoTerritory.depot),
  )
  for (const { role, level, areaOf } of fieldRoles) {
    // The set leaves each id once. Every area is staffed twice, for the domestic lines and for the
    // IBEX lines.
    for (const id of new Set(territories.map(areaOf))) {
      const area = territories.filter((territory) => areaOf(territory) === id)
      hire(role, level, DOMESTIC_LOBS, area)
      hire(`${role}_IBEX`, level, IB_LOBS, area)
    }
  }

  // Without the demonstration territory itself, whose seller must keep the address of the role.
  const neighbours = territories.filter(
    (other) => other.region === demoTerritory.region && other !== demoTerritory,
  )
  giveRareAccounts(employees, neighbours)

  const posts = postsOfTwoRoles(territories)
  hire('RSM', 'Region', DOMESTIC_LOBS, posts.area)
  // The last employee is the one just hired, so nothing may be hired between these two statements.
  Object.assign(employees.at(-1)!, { email: demoAddress('roles'), otherRoles: posts.otherRoles })

  hire('DS', 'All', allLobs, territories)
  // This holder of DS covers all territories and was given the address of the first one, which is
  // replaced here.
  const otherRoles = ['DS', 'Sales_Display'].map((role) => ({ role, locations: [] }))
  Object.assign(employees.at(-1)!, { email: demoAddress('display'), otherRoles })
  return employees
}

function giveRareAccounts(employees: readonly Employee[], territories: readonly Territory[]) {
  const holders = employees.filter(
    (employee) => employee.role === 'TI' && territories.some(({ id }) => employee.territories.has(id)),
  )
  const [first, inactive, notices] = holders
  // Three sellers are needed besides the demonstration territory's own, hence four territories.
  if (!first || !inactive || !notices) throw new Error('The demonstration region needs four territories')
  first.email = demoAddress('first')
  inactive.email = demoAddress('inactive')
  inactive.active = false
  notices.email = demoAddress('notices')
}

/** Two regions as their manager and two territories as their seller, each pair in a zone of its own. */
function postsOfTwoRoles(territories: readonly Territory[]) {
  // The gap skips the first zone, which is that of the demonstration territory because that one
  // heads the list. So this manager never competes with the holder of the `rsm` address.
  const [, managedZone, soldZone] = new Set(territories.map(({ zone }) => zone))
  const inManagedZone = territories.filter(({ zone }) => zone === managedZone)
  const regions = [...new Set(inManagedZone.map(({ region }) => region))].slice(0, 2)
  const sold = territories.filter(({ zone }) => zone === soldZone).slice(0, 2)
  return {
    area: [...inManagedZone.filter(({ region }) => regions.includes(region)), ...sold],
    otherRoles: [
      { role: 'RSM', locations: regions },
      { role: 'TI', locations: sold },
    ],
  }
}
