/*
 * Searches, shows and stores the reports of field events. Reading goes through the company's
 * register, limited to the places open to the user, and stored days and numbers are turned back
 * into the texts of the contract. A new report has its place, name, period, products and amounts
 * checked before it is added, so a refused one leaves the register as it was.
 */
import type { EventRow, EventService } from '@/features/marketing/events/contract'
import { dateText } from '../../../company'
import { ok, type Handlers } from '../../../server/handler'
import { amount, DUPLICATE, filled, isSameName } from '../entries'
import { ownPlace, placesIn } from '../scope'
import { codesOf, periodOf, productNamed } from './entries'
import { kindOf } from './kinds'
import { latestIn, ownRecord, type FieldEvent } from './records'
import { eventsOf } from './seeds'

const rowOf = (event: FieldEvent): EventRow => ({
  Event_Id: event.id,
  Event_Name: event.name,
  Event_From_Date: dateText(event.day),
  Event_To_Date: dateText(event.lastDay),
  Territory_Name: event.place.title,
  Count_Farmers_Visited: String(event.farmersReached),
  Total_Expenditure: String(event.expenditure),
})

export const events: Handlers<EventService> = {
  'EventReport/SearchEventReport': {
    actor: null,
    answer({ Territory_Code, FromDate, ToDate }, context) {
      const range = periodOf(FromDate, ToDate)
      const found = latestIn(eventsOf(context.company), placesIn(context, Territory_Code))
      // Keeps events that share at least one day with the range. One of 1 to 5 March is found from
      // 5 March on, since 5 <= 5, but not from 6 March on.
      return ok(found.filter(({ day, lastDay }) => day <= range.lastDay && range.day <= lastDay).map(rowOf))
    },
  },

  'EventReport/GetEventReport': {
    actor: null,
    answer({ Event_Id }, context) {
      const event = ownRecord(context, eventsOf(context.company), Event_Id)
      // The row is spread last because the stored report still holds the name, dates and totals as
      // they were sent; the texts made from the checked values must win.
      return ok({ ...event.report, ...rowOf(event) })
    },
  },

  'EventReport/SubmitEventReport': {
    actor: null,
    nested: {
      AddEvent: { Event_Product_Covered: [{}], Event_Activities: [{}], EV_Photos: [{}], DB_Photos: [{}] },
      document: {},
    },
    // Only a stored event has Data to name; the answer to a repeat has none.
    created: ({ Data }) => (Data ? `Event ${Data.Event_Id}` : undefined),
    answer({ AddEvent: sent }, context) {
      const place = ownPlace(context, sent.Territory_Code)
      const name = filled(sent.Event_Name, 'name')
      const period = periodOf(sent.Event_From_Date, sent.Event_To_Date)
      const register = eventsOf(context.company)
      // The last day is not compared, so the same fair sent again with another end counts as a
      // repeat.
      const isSame = (other: FieldEvent) =>
        other.place === place && other.day === period.day && isSameName(other.name, name)
      if (register.values().some(isSame)) return DUPLICATE

      // Runs after the duplicate check, so a repeat is answered as such even if its products would
      // now be refused.
      const products = codesOf(sent.Product_Covered).map((code) => productNamed(context, code))
      const { id } = register.add({
        ...period,
        place,
        name,
        author: context.user,
        farmersReached: amount(sent.Count_Farmers_Visited, 'number of farmers'),
        expenditure: amount(sent.Total_Expenditure, 'expenditure'),
        report: {
          ...sent,
          Event_Product_Covered: products.map(({ code, name }) => ({
            Product_Code: code,
            Product_Name: name,
          })),
          Event_Activities: (sent.Event_Activities ?? []).map((row) => ({
            Event_Activity: kindOf(row.Event_Activity).ACTIVITY_ID,
            ActivityIndex: Number(row.ActivityIndex),
          })),
        },
      })
      return ok({ Event_Id: id })
    },
  },
}
