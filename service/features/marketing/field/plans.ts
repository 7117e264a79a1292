/*
 * Keeps the monthly plans of how many units of each activity an agronomist or seller means to do.
 * Adding and updating pass their rows through the same check, so a stored plan never has an
 * activity twice. A plan is identified by author, place and month, and only its rows can change
 * later, and only by its author.
 */
import { sumOf } from '@/core/lists'
import type { PlannedActivity, PlanRow, PlanService } from '@/features/marketing/plans/contract'
import { dateText, monthOf } from '../../../company'
import { dayOfText } from '../../../server/dates'
import { forbid, ok, refuse, type Handlers, type Received } from '../../../server/handler'
import { amount, DUPLICATE } from '../entries'
import { ownPlace, placesIn } from '../scope'
import { ActivityList, kindOf } from './kinds'
import { latestIn, ownRecord, type Plan } from './records'
import { plansOf } from './seeds'

const rowOf = ({ id, day, place, author, rows }: Plan) =>
  ({
    PLAN_ID: id,
    MONTH_YEAR: dateText(day),
    TERRITORY_CODE: place.id,
    TERRITORY_NAME: place.title,
    BD_CODE: author.code,
    BD_NAME: author.name,
    TOTAL_UNITS: sumOf(rows, ({ units }) => units),
  }) satisfies PlanRow

/**
 * Rows left out give an empty plan. The Set counts distinct kinds: three rows for activities 1, 3
 * and 1 make two kinds, and 2 < 3 refuses them.
 */
function plannedIn(sent: Received<PlannedActivity[]> = []) {
  const rows = sent.map((row) => ({ kind: kindOf(row.ACTIVITY_ID), units: amount(row.PLAN_UNITS, 'units') }))
  if (new Set(rows.map(({ kind }) => kind)).size < rows.length)
    refuse('An activity stands only once in a plan.')
  return rows
}

export const plans: Handlers<PlanService> = {
  'AgriExtension/GetActivityList': { actor: null, answer: () => ok({ ActivityList }) },

  'AgriExtension/SearchPlans': {
    actor: null,
    answer(request, context) {
      // Any day of the month will do, since only its month is compared.
      const wanted = monthOf(dayOfText(request.Date))
      const found = latestIn(plansOf(context.company), placesIn(context, request.Territory_Code))
      return ok({ Plans: found.filter(({ month }) => month === wanted).map(rowOf) })
    },
  },

  'AgriExtension/GetPlanDetail': {
    actor: null,
    answer({ PLAN_ID }, context) {
      const plan = ownRecord(context, plansOf(context.company), PLAN_ID)
      // Spreading the kind gives each row the activity's id and name beside its units.
      const rows = plan.rows.map(({ kind, units }) => ({ ...kind, PLAN_UNITS: String(units) }))
      return ok({ ...rowOf(plan), AgriExtensionPlannerArray: rows })
    },
  },

  'AgriExtension/AddPlan': {
    actor: null,
    nested: { AgriExtensionPlanner: { ListAdd: [{}] } },
    created: ({ Data }) => (Data ? `Plan ${Data.PLAN_ID}` : undefined),
    answer({ AgriExtensionPlanner: sent }, context) {
      const { user: author, company } = context
      // Checked before anything else, so nobody can add a plan under a colleague's code.
      if (sent.BD_CODE !== author.code) forbid()
      const place = ownPlace(context, sent.TERRITORY_CODE)
      const month = monthOf(dayOfText(sent.MONTH_YEAR))
      const register = plansOf(company)
      const isSame = (other: Plan) =>
        other.author === author && other.place === place && other.month === month
      if (register.values().some(isSame)) return DUPLICATE
      // The day sent is reduced to its month, so a plan sent for 15-03-2024 is stored under the
      // day 2024-03-01. The rows are checked here, after the duplicate check but before the plan
      // is added.
      const { id } = register.add({ author, place, month, day: `${month}-01`, rows: plannedIn(sent.ListAdd) })
      return ok({ PLAN_ID: id })
    },
  },

  'AgriExtension/UpdatePlan': {
    actor: 'BD_CODE',
    nested: { AgriExtensionPlannerArray: [{}], ListDelete: [{}] },
    answer({ PLAN_ID, AgriExtensionPlannerArray }, context) {
      const plan = ownRecord(context, plansOf(context.company), PLAN_ID)
      // Being allowed to see the plan is not enough. This compares the stored author with the
      // signed-in user, whatever code the request carries.
      if (plan.author !== context.user) forbid()
      // The rows sent replace the old ones as a whole, so an activity that is left out is dropped.
      // If one of them is refused, the assignment does not happen and the old rows stay.
      plan.rows = plannedIn(AgriExtensionPlannerArray)
      return ok(null)
    },
  },
}
