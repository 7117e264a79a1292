// The sales tree as the monthly plans climb it: country, zones, regions, territories, and who answers for each.
import { roleMapping } from '@/core/roles'
import type { Company, Employee, Territory, Titled } from '../company'
import { featureState, forbid, notFound, type Asker } from './handler'

export type PlaceLevel = 'AllIndia' | 'Zone' | 'Region' | 'Territory'
export type Business = 'domestic' | 'ibex'

export interface Place {
  /** No two locations share one, whatever their levels. */
  readonly code: string
  readonly name: string
  readonly level: PlaceLevel
  readonly parent?: Place
  readonly children: Place[]
  /** All that lie in it; of a territory, itself. */
  readonly territories: Territory[]
}

export const COUNTRY = 'IN'

export const businessOf = ({ role }: Employee): Business => (role.endsWith('_IBEX') ? 'ibex' : 'domestic')

/** By code, each before those under it. */
export const placesOf = featureState((company) => {
  const places = new Map<string, Place>()

  function enter(territory: Territory, level: PlaceLevel, { id, title }: Titled, parent?: Place) {
    let place = places.get(id)
    if (!place) {
      place = { code: id, name: title, level, parent, children: [], territories: [] }
      places.set(id, place)
      parent?.children.push(place)
    }
    place.territories.push(territory)
    return place
  }

  for (const territory of company.territories.values()) {
    const country = enter(territory, 'AllIndia', { id: COUNTRY, title: 'All India' })
    const zone = enter(territory, 'Zone', territory.zone, country)
    enter(territory, 'Territory', territory, enter(territory, 'Region', territory.region, zone))
  }
  return places as ReadonlyMap<string, Place>
})

export const placeOf = (company: Company, code: string) =>
  placesOf(company).get(code) ?? notFound('The location was not found.')

/** The territory of the demonstration accounts. */
export const demoPlaceOf = (company: Company) => placeOf(company, [...company.territories.keys()][0]!)

const covers = (user: Employee, place: Place) => place.territories.every(({ id }) => user.territories.has(id))

/** The location, for a user who may see all of it. Refuses everybody else. */
export function visiblePlace({ company, user }: Asker, code: string) {
  const place = placeOf(company, code)
  return covers(user, place) ? place : forbid(`${place.name} is outside your area.`)
}

const levelOf = (role: string) => (roleMapping[role] === 'All' ? 'AllIndia' : roleMapping[role])

/** Whether the user answers for this very location in that role. One with several roles has locations for each. */
export function holds(user: Employee, role: string, place: Place) {
  if (levelOf(role) !== place.level) return false
  const post = user.otherRoles.find((other) => other.role === role)
  if (post?.locations.length) return post.locations.some(({ id }) => id === place.code)
  return (!!post || user.role === role) && covers(user, place)
}

/** The locations of a level that lie in the user's area in that role. Refuses a role that isn't his. */
export function placesUnder({ company, user }: Asker, role: string, level: string): Place[] {
  const post = user.otherRoles.find((other) => other.role === role)
  if (!post && role !== user.role) forbid('You do not hold this role.')
  const own = post?.locations.map(({ id }) => id) ?? []
  const isWithin = (place?: Place): boolean => !!place && (own.includes(place.code) || isWithin(place.parent))
  return [...placesOf(company).values()].filter(
    (place) => place.level === level && (own.length ? isWithin(place) : covers(user, place)),
  )
}

/** Where several hold the role for the location, the one who was hired first. */
export const holderAt = (company: Company, role: string, place: Place) =>
  company.employees.find((employee) => holds(employee, role, place))
