// The lists of the forecast's summary and of the ad hoc one.
import type {
  AdhocSummaryService,
  SummaryReply,
  ForecastSummaryService,
  SummaryRequest,
  SummaryRow,
} from '@/features/forecast/summary/contract'
import { dateText, type Company, type Employee } from '../../company'
import { forbid, ok, type Context, type Handlers } from '../../server/handler'
import type { Ladder, Ladders } from '../../server/ladder'
import { businessOf, demoPlaceOf, placesUnder, visiblePlace, type Place } from '../../server/places'
import { adhocLaddersOf } from './adhocRecords'
import {
  failedMonthOf,
  forecastLaddersOf,
  forecastMonthsOf,
  isReopenedFor,
  monthFields,
  planStatusOf,
  workingMonthOf,
} from './ladder'

/**
 * The month shown is the ladder's, not the working month, so rows of several months can stand in
 * one list. Where the ladder names nobody, the pending name is empty text.
 */
function rowOf(context: Context, ladder: Ladder, place: Place): SummaryRow {
  const { Month, Year } = monthFields(ladder.month)
  const { reason, since } = ladder.standingOf(place)
  return {
    Loc_Code: place.code,
    Loc_Type: place.level,
    Loc_Name: place.name,
    Month,
    Year,
    Forecast_Month: Month,
    Pending_With_Emp_Name: ladder.lyingWith(place, context.user)?.name ?? '',
    Created_Date: dateText(since),
    Overall_Status: planStatusOf(ladder, place),
    Remark: reason,
  }
}

/**
 * All four lists must be there from the start, since rows are pushed into them by the name the
 * ladder gives. The reopened month and the working month are the same one here.
 */
function emptySummary(context: Context): SummaryReply {
  const { Month, Year } = monthFields(workingMonthOf(context))
  return {
    MyPending: [],
    InProgress: [],
    Completed: [],
    Error: [],
    Reopen_Flag: isReopenedFor(context) ? '1' : '0',
    Reopen_Month: Month,
    Reopen_Year: Year,
    Working_Month: Month,
    Working_Year: Year,
  }
}

/**
 * Places are compared by identity, so this holds only while the listed place and the demo place
 * are the same object; a copy with equal fields would not match.
 */
const hasFailed = (company: Company, { month }: Ladder, place: Place) =>
  month === failedMonthOf(company) && place === demoPlaceOf(company)

/**
 * All of the seller's territories must lie in the manager's region: with two of three there, the
 * answer is no.
 */
const sells = (seller: Employee, manager: Employee) =>
  seller.level === 'Territory' &&
  manager.level === 'Region' &&
  businessOf(seller) === businessOf(manager) &&
  [...seller.territories].every((id) => manager.territories.has(id))

/** A regional manager may also ask in the name of a seller under him, for whom he makes an ad hoc forecast. */
function placesAskedFor({ Employee_Code, Employee_Role, Location_Type }: SummaryRequest, context: Context) {
  const { company, user } = context
  if (Employee_Code === user.code) return placesUnder(context, Employee_Role, Location_Type)
  // An unknown code and an employee who isn't under the user get the same refusal.
  const seller = company.employees.find(({ code }) => code === Employee_Code)
  if (!seller || !sells(seller, user)) forbid('The request names another employee.')
  // The places are those the seller would see, with the role taken from the employee's record and
  // not from the request.
  return placesUnder({ company, user: seller }, seller.role, Location_Type)
}

export function summaryOf(ladders: Ladders, request: SummaryRequest, context: Context) {
  const [summary, places] = [emptySummary(context), placesAskedFor(request, context)]
  for (const ladder of forecastMonthsOf(context.company).map((month) => ladders.of(month))) {
    for (const place of places) {
      const row = rowOf(context, ladder, place)
      // A failed plan goes to Error instead of the ladder's list, not in addition to it, and its
      // remark replaces the reason from the ladder.
      if (hasFailed(context.company, ladder, place))
        summary.Error.push({ ...row, Remark: 'Not taken over by supply planning' })
      else summary[ladder.listOf(place)].push(row)
    }
  }
  return summary
}

export const forecastTasks: Handlers<ForecastSummaryService & AdhocSummaryService> = {
  'ForecastPLanning_atProductLevel/RequestSummary': {
    actor: null,
    answer: (request, context) => ok(summaryOf(forecastLaddersOf(context), request, context)),
  },

  'ForecastPLanning_atProductLevel/RequestSummaryAdhoc': {
    actor: 'Employee_Code',
    answer(request, context) {
      const [summary, places] = [emptySummary(context), placesAskedFor(request, context)]
      for (const ladder of forecastMonthsOf(context.company).map((month) =>
        adhocLaddersOf(context).of(month),
      )) {
        // Unlike the forecast summary, this one leaves places out: a place needs to take part in
        // the month's ad hoc round or to have moved past 'new'.
        const begun = places.filter((place) => ladder.takesPart(place) || ladder.stageOf(place) !== 'new')
        for (const place of begun) summary[ladder.listOf(place)].push(rowOf(context, ladder, place))
      }
      return ok(summary)
    },
  },

  'ForecastPLanning_atProductLevel/GetForecastCreator': {
    actor: 'Requester',
    answer({ TerritoryCode }, context) {
      // Looks up who is in charge of the territory on the forecast ladder of the working month.
      // With nobody there the reply is an empty list, not a refusal.
      const seller = forecastLaddersOf(context)
        .of(workingMonthOf(context))
        .staffOf(visiblePlace(context, TerritoryCode))
      return ok(seller ? [{ Requestor: seller.code }] : [])
    },
  },
}
