// Where each location's forecast stands, and the months as the forecast's requests name them.
import { addDays, addMonths, calendarMonth, monthOf, yearOf, type Company, type Month } from '../../company'
import { refuse, type Asker } from '../../server/handler'
import { FIELD_MANAGERS, defineLadder, type Ladder, type Ladders, type Stage } from '../../server/ladder'
import { COUNTRY, demoPlaceOf, placeOf, type Place } from '../../server/places'

const MONTH_NAMES = 'JAN FEB MAR APR MAY JUNE JULY AUG SEPT OCT NOV DEC'.split(' ')

export const monthName = (month: Month) => MONTH_NAMES[calendarMonth(month) - 1]!

export const monthFields = (month: Month) => ({ Month: monthName(month), Year: yearOf(month) })

export function monthNamed(name = '', year = ''): Month {
  const number = MONTH_NAMES.indexOf(name.toUpperCase()) + 1
  if (!number || !/^\d{4}$/.test(year)) refuse('The month is not valid.')
  return `${year}-${String(number).padStart(2, '0')}`
}

/** A forecast is made in the month before. */
export const nextMonthOf = ({ today }: Company) => addMonths(monthOf(today), 1)

/** The sample user with several roles is the one for whom the previous month was reopened. */
export const isReopenedFor = ({ user }: Asker) => user.otherRoles.some(({ role }) => role === 'TI')

export const workingMonthOf = (asker: Asker) =>
  addMonths(nextMonthOf(asker.company), isReopenedFor(asker) ? -1 : 0)

/** Approved, but never taken over by the planning system: the sample of the Error list. */
export const failedMonthOf = (company: Company) => addMonths(nextMonthOf(company), -2)

/** The months that have forecasts, the latest first. */
export const forecastMonthsOf = (company: Company) =>
  [0, -1, -2].map((back) => addMonths(nextMonthOf(company), back))

/** Opens the locations of the user for whom the month was reopened; what lies under them waits for him again. */
function reopenSamples(ladder: Ladder, company: Company) {
  const posts = company.employees
    .filter((user) => isReopenedFor({ company, user }))
    .flatMap((user) => user.otherRoles)
  for (const { id } of posts.flatMap(({ locations }) => locations)) {
    const place = placeOf(company, id)
    ladder.set(place, 'saved')
    for (const child of place.children) ladder.set(child, 'submitted')
  }
}

export function seedForecasts(ladders: Ladders, company: Company) {
  const [working, previous, failed] = forecastMonthsOf(company).map((month) => ladders.of(month)) as [
    Ladder,
    Ladder,
    Ladder,
  ]
  for (const past of [previous, failed])
    past.playSubmit(placeOf(company, COUNTRY), addDays(`${past.month}-01`, -3))
  working.playAllBut(demoPlaceOf(company))
  if (ladders.business === 'domestic') return reopenSamples(previous, company)
  working.set(demoPlaceOf(company), 'rejected', 'The export orders of next month are missing.')
}

export const forecastLaddersOf = defineLadder({ deciders: FIELD_MANAGERS, needsReason: true }, seedForecasts)

/** The ladder of the month that a request names. Refuses a month that has no forecasts. */
export function forecastLadderOf(asker: Asker, month: Month) {
  if (!forecastMonthsOf(asker.company).includes(month)) refuse('This month is not open for forecasting.')
  return forecastLaddersOf(asker).of(month)
}

const STATUS: Record<Stage, number> = {
  new: 0,
  saved: 1,
  submitted: 2,
  approved: 2,
  completed: 3,
  rejected: 4,
}

/** The `Overall_Status` of a plan. */
export const planStatusOf = (ladder: Ladder, place: Place) => STATUS[ladder.stageOf(place)]
