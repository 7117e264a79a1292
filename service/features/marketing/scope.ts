// Every marketing record lies in a marketing territory, and a user reaches those of his sales territories.
import { matcher, territoriesOf, type Scope, type Territory, type Titled } from '../../company'
import { featureState, forbid, refuse, type Context } from '../../server/handler'

export interface MarketingPlace extends Titled {
  readonly territory: Territory
}

export const marketingPlacesOf = featureState(
  ({ territories }): ReadonlyMap<string, MarketingPlace> =>
    new Map(
      [...territories.values()].flatMap((territory) =>
        territory.marketingTerritories.map((place) => [place.id, { ...place, territory }] as const),
      ),
    ),
)

/** The user's places within a scope, or within a list of codes. Its territories may be marketing or sales ones. */
export function placesIn({ company, user }: Context, wanted: string | Scope = {}): Set<MarketingPlace> {
  const { Territory, ...above } = typeof wanted === 'string' ? { Territory: wanted } : wanted
  const isNamed = matcher(Territory)
  const territories = new Set(territoriesOf(company, user, above))
  return new Set(
    [...marketingPlacesOf(company).values()].filter(
      ({ id, territory }) => territories.has(territory) && (isNamed(id) || isNamed(territory.id)),
    ),
  )
}

export function requireOwn({ user }: Context, place: MarketingPlace) {
  if (!user.territories.has(place.territory.id)) forbid('This territory is not yours.')
  return place
}

/** The place that a record names. A sales territory's code stands for its first marketing territory. */
export function ownPlace(context: Context, code: string) {
  const { company } = context
  const id = company.territories.get(code)?.marketingTerritories[0]?.id ?? code
  return requireOwn(context, marketingPlacesOf(company).get(id) ?? refuse('Please choose a territory.'))
}

export const namesOf = ({ id, title, territory }: MarketingPlace) => ({
  Territory_Code: id,
  Territory_Name: title,
  Region_Name: territory.region.title,
  State_Name: territory.state.title,
})

export const recordsIn = <Placed extends { place: MarketingPlace }>(
  records: { values(): Iterable<Placed> },
  places: ReadonlySet<MarketingPlace>,
) => [...records.values()].filter(({ place }) => places.has(place))
