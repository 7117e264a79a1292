// Where each location's collection plan stands, and the months and locations as its requests name them.
import { addMonths, monthOf, shortNameOf, yearOf, type Company, type Month } from '../../company'
import { refuse, type Context } from '../../server/handler'
import { FIELD_MANAGERS, defineLadder, type Ladder } from '../../server/ladder'
import { COUNTRY, demoPlaceOf, placeOf, visiblePlace, type Place } from '../../server/places'

export const monthFields = (month: Month) => ({
  Month: shortNameOf(month),
  Year: yearOf(month),
})

/** The working month, and the one before it. */
const planMonthsOf = ({ today }: Company) => [monthOf(today), addMonths(monthOf(today), -1)] as const

const laddersOf = defineLadder(
  { deciders: FIELD_MANAGERS, needsReason: false, mayTakeBack: true },
  (ladders, company) => {
    const [working, last] = planMonthsOf(company)
    ladders.of(last).playSubmit(placeOf(company, COUNTRY), `${last}-05`)
    ladders.of(working).playAllBut(demoPlaceOf(company))
    if (ladders.business === 'ibex')
      ladders.of(working).set(demoPlaceOf(company), 'rejected', 'Please count on more of the oldest dues.')
  },
)

export const planLaddersOf = (context: Context) =>
  planMonthsOf(context.company).map((month) => laddersOf(context).of(month))

/** Of the month that a request names; without one, of the working month. */
export function ladderOf(context: Context, name = '', year = ''): Ladder {
  const isNamed = ({ month }: Ladder) => {
    const { Month, Year } = monthFields(month)
    return !name || (name === Month && year === Year)
  }
  return planLaddersOf(context).find(isNamed) ?? refuse('This month is not open for collection planning.')
}

export const areaOf = (context: Context, code: string) =>
  visiblePlace(context, code === 'NA' ? COUNTRY : code)

export const requestIdOf = ({ month, business }: Ladder, place: Place) =>
  `CP${business === 'ibex' ? 'X' : ''}${month.replace('-', '')}-${place.code}`

/** The `OverallStatus` of a location. A submitted territory is read-only for as long as its region is submitted. */
export function statusOf(ladder: Ladder, place: Place) {
  if (ladder.isOpen(place)) return ladder.stageOf(place) === 'new' ? '0' : '1'
  return place.level === 'Territory' && !ladder.isOpen(place.parent!) ? '3' : '2'
}
