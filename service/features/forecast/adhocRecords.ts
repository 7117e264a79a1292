// The extra quantities that territories add to a completed month, and their own way up.
import { depotFor, priceAt, type Area, type Month } from '../../company'
import { featureState, type Asker } from '../../server/handler'
import { FIELD_MANAGERS, defineLadder } from '../../server/ladder'
import { businessOf, placeOf, type Place } from '../../server/places'
import { planStatusOf } from './ladder'

export const adhocLaddersOf = defineLadder(
  { deciders: FIELD_MANAGERS, needsReason: true, isVoluntary: true },
  () => {},
)

const quantitiesOf = featureState(() => new Map<string, ReadonlyMap<string, number>>())
const keyOf = ({ user }: Asker, { code }: Place, month: Month) => `${businessOf(user)} ${code} ${month}`

/** Kilograms or litres by SKU. */
export const adhocQuantitiesOf = (
  asker: Asker,
  territory: Place,
  month: Month,
): ReadonlyMap<string, number> => quantitiesOf(asker.company).get(keyOf(asker, territory, month)) ?? new Map()

export function setAdhocQuantities(
  asker: Asker,
  territory: Place,
  month: Month,
  quantities: ReadonlyMap<string, number>,
) {
  quantitiesOf(asker.company).set(keyOf(asker, territory, month), quantities)
}

/** What the territories have submitted on top of their forecasts: neither a draft nor a rejected one counts. */
export function adhocLinesOf(asker: Asker, { territories, lobs }: Area, month: Month) {
  const { company } = asker
  const ladder = adhocLaddersOf(asker).of(month)
  return territories.flatMap((territory) => {
    const place = placeOf(company, territory.id)
    if (ladder.isOpen(place)) return []
    return [...adhocQuantitiesOf(asker, place, month)].flatMap(([code, quantity]) => {
      const material = company.materials.get(code)
      if (!material || !lobs.includes(material.lob)) return []
      const price = priceAt(depotFor(territory, material.lob), material)
      return { material, quantity, value: quantity * price }
    })
  })
}

/** What a planned-SKU record says of the territory's ad hoc forecast. */
export function adhocFieldsOf(asker: Asker, territory: Place, month: Month) {
  const ladder = adhocLaddersOf(asker).of(month)
  return {
    Overall_Status_Adhoc: planStatusOf(ladder, territory),
    Reject_Reason_Adhoc: ladder.standingOf(territory).reason,
  }
}
