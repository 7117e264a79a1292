/*
 * Answers the planning requests: the calendar, one week's plan, the materials with their four
 * weeks, and the saving and deleting of plan rows. Reads build a selection, sum plan rows and
 * truck loads in cases, and multiply by the selection's factor per case. Writes first pass one
 * shared check, which limits them to a planner's single depot and an open week and hands out the
 * stored plan maps. Changing those maps is the save itself. Capacity and trips derive from the
 * plan, so they are settled before a write touches it.
 */
import { sumOf } from '@/core/lists'
import { formatNumber } from '@/core/money'
import type { CalendarWeek, MaterialWeek, PlanningService } from '@/features/dispatch/contract'
import { calculateBalancePendencyStart, PLANNER_ROLES } from '@/features/dispatch/plan/weekFigures'
import { WEEKS } from '@/filters/weeks'
import { calendarMonth, createRandom, matcher, yearOf, type Company, type Material } from '../../company'
import { forbid, ok, refuse, type Asker, type Handlers } from '../../server/handler'
import { capacityOf, utilizationOf } from './capacity'
import { tripsIn } from './figures'
import { askedOf, casesOf, planOf, type PlanRow } from './plans'
import { depotsIn, monthsIn } from './scope'
import { informationByMaterial, materialsIn, planRowsIn, selectionOf, type Selection } from './selection'
import { isLate, tripsOf, type Trip } from './trucks'
import { isOver, type Week } from './weeks'

/**
 * Accepts exactly one month, lying in the requested year, and a week whose days text matches
 * exactly. Anything else is refused, so callers can rely on both values.
 */
function monthAndWeekOf(asker: Asker, request: { From: string; To: string; Year: string; Week?: string }) {
  const [month, ...further] = monthsIn(asker, request)
  const week = WEEKS.find(({ days }) => days === request.Week)
  if (!month || further.length || yearOf(month) !== request.Year || !week)
    refuse('Please open one week of the current financial year.')
  return [month, week] as const
}

/** The depot and month that a submit or a delete may change. */
function changeable(asker: Asker, request: Parameters<typeof monthAndWeekOf>[1] & { Depot_Code: string }) {
  const { company, user } = asker
  // The code is compared whole, so a list such as "MH01,MH02" finds no depot and is forbidden.
  const depot = depotsIn(asker, {}).find(({ id }) => id === request.Depot_Code)
  if (!PLANNER_ROLES.includes(user.role) || !depot) forbid()
  const [month, week] = monthAndWeekOf(asker, request)
  if (isOver(company, month, week)) refuse('This week is over, so its plan can no longer be changed.')
  // Both are seeded from the plan, and must not follow the change.
  capacityOf(company, depot)
  // The result is not needed here; the call is made so that the trips exist before the plan
  // changes.
  tripsOf(company, depot)

  // Turns a code into the company's own material object, which the plan maps use as key. An
  // unknown code, a line outside the user's, or a material without a price at this depot is
  // refused.
  function materialOf(code = '') {
    const material = company.materials.get(code)
    if (!material || !user.lobs.includes(material.lob) || !depot!.prices.has(code))
      refuse(`${depot!.title} does not take this material.`)
    return material
  }
  return { month, week, materialOf, planIn: (week: Week) => planOf(company, depot, month, week) }
}

/**
 * An absent or empty text gives undefined, meaning no ask, while "0" gives 0, a real ask for
 * nothing. Fifteen digits stay below 2^53, so the number is exact; signs, decimals and separators
 * are refused.
 */
function enteredCases(text = '') {
  if (!/^\d{0,15}$/.test(text)) refuse('Quantities must be whole cases, 0 or more.')
  return text ? Number(text) : undefined
}

const carriedBy = (trips: Trip[], material: Material) => sumOf(trips, ({ load }) => load.get(material) ?? 0)

/**
 * Expects a selection narrowed to one month. Cases are converted pack by pack before summing,
 * because the factor differs between packs. A row with 10 planned, an ask of 12 and a priority of
 * 3 counts as 15 cases.
 */
function calendarWeek(company: Company, selection: Selection, week: Week): CalendarWeek {
  const ofWeek = { ...selection, weeks: [week] }
  const trips = tripsIn(company, ofWeek)
  const { perCase } = selection
  return {
    week_title: week.title,
    week_days: week.days,
    week_planning: sumOf(
      [...planRowsIn(company, ofWeek)],
      ([pack, rows]) => sumOf(rows, casesOf) * perCase(pack),
    ),
    week_quantity: sumOf(
      trips.flatMap(({ load }) => [...load]),
      ([pack, cases]) => cases * perCase(pack),
    ),
    Trucks: trips.map((trip) => ({
      Truck_Title: trip.title,
      Is_Delivered: !!trip.delivered,
      Is_Late: isLate(company, trip),
    })),
  }
}

/**
 * Tests for undefined rather than for a truthy value, so an ask of 0 counts. Several depots can
 * give several rows, and one ask among them is enough.
 */
const hasAsk = (rows: PlanRow[]) => rows.some(({ ask }) => ask !== undefined)

/** Gives a material's four weeks of the selection's one month, each starting from the balance before it. */
function weeksByMaterial(company: Company, selection: Selection) {
  const month = selection.months[0]!
  // Plans and trips are gathered once per week here, so the returned function can serve many
  // materials without walking them again.
  const weeks = WEEKS.map((week) => {
    const ofWeek = { ...selection, weeks: [week] }
    return { week, plan: planRowsIn(company, ofWeek), trips: tripsIn(company, ofWeek) }
  })
  return (material: Material, pendency: number) =>
    weeks.map(({ week, plan, trips }): MaterialWeek => {
      // A material that is not planned in this week still gets a line, with zero totals.
      const rows = plan.get(material) ?? []
      const perCase = selection.perCase(material)
      const total = (casesIn: (row: PlanRow) => number) => sumOf(rows, casesIn) * perCase
      const planned = total((row) => row.planned)
      // Seeding by material, month and week gives the same spare cases on every read, so the
      // possible quantity does not jump between requests.
      const spareCases = createRandom(`plant ${material.code} ${month} ${week.days}`).int(5, 60)
      // Once one row has an ask, the others join the total with their planned cases: an ask of 12
      // at one depot and 10 planned at another give "22" at one unit per case. The dispatched
      // figure is left empty until the week is over.
      const figures = {
        Planned_To_Dispatch: planned,
        Possible_To_Dispatch: planned + spareCases * perCase,
        // As a text, because the number 0 would mean that nothing was asked.
        Zone_Week_Ask: hasAsk(rows) ? String(total(askedOf)) : '',
        Week_Additional_Priority: total((row) => row.priority) || '',
        Dispatched_This_Week: isOver(company, month, week) ? carriedBy(trips, material) * perCase : '',
      }
      // Overwrites the parameter on purpose: the next week starts from this balance, so the weeks
      // must be mapped in calendar order.
      pendency = calculateBalancePendencyStart(pendency, figures)
      return { Week_Title: week.title, Week_Days_Title: week.days, ...figures, Balance_Pendency: pendency }
    })
}

export const dispatchPlanning: Handlers<PlanningService> = {
  'DispatchPlanning/DispatchPlanningSummary': {
    actor: null,
    async answer(request, context) {
      const { company } = context
      const selection = await selectionOf(request, context)
      // Without a week given, this is the present week's state, whichever months the calendar
      // shows.
      const { flag, status } = utilizationOf(company, selection.depots)
      return ok({
        depot_capacity_status_id: flag,
        depot_capacity_status_text: status,
        Month_Wise_data: selection.months.map((month) => ({
          month: calendarMonth(month),
          Week_Wise_data: WEEKS.map((week) => calendarWeek(company, { ...selection, months: [month] }, week)),
        })),
      })
    },
  },

  'DispatchPlanning/GetPlannedMaterial': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const { company } = context
      const when = monthAndWeekOf(context, request)
      const selection = await selectionOf(request, context)
      // Use and capacity cover the depots' whole stock and plan, whereas the rows below follow the
      // request's selection, so the two need not add up.
      const { capacity, used, percentage, flag, status } = utilizationOf(company, selection.depots, when)
      const plan = planRowsIn(company, selection)
      const trips = tripsIn(company, selection)
      // IS_SUBMITED is true while the week can still be changed and the request names one depot.
      // With "MH01,MH02" the first depot's id differs from the text, so it is false.
      return ok({
        Capacity_Flag: flag,
        Capacity_Flag_Status: status,
        Capacity_Utilized: `${formatNumber(used)} of ${formatNumber(capacity)} cases (${percentage}%)`,
        Capacity: capacity,
        Capacity_Percentage: percentage,
        IS_SUBMITED: selection.depots[0]?.id === request.Depot_Code && !isOver(company, ...when),
        Planned_Material: materialsIn(company, selection).flatMap((material) => {
          // Materials without a plan row in this week are left out, even if trucks carried them.
          const rows = plan.get(material)
          if (!rows) return []
          const perCase = selection.perCase(material)
          return {
            MATERIAL_CODE: material.code,
            MATERIAL_NAME: material.name,
            VISIBLE_ZM_ASK: hasAsk(rows) ? 'TRUE' : 'FALSE',
            ZM_WEEK_ASK: hasAsk(rows) ? sumOf(rows, askedOf) * perCase : '',
            PLANNED_TO_DISPATCH: sumOf(rows, (row) => row.planned) * perCase,
            ADDITIONAL_PRIORITY: sumOf(rows, (row) => row.priority) * perCase,
            DISPATCHED: carriedBy(trips, material) * perCase,
          }
        }),
      })
    },
  },

  'DispatchPlanning/GetMaterialList': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const materials = materialsIn(context.company, await selectionOf(request, context))
      return ok({
        Material_List: materials.map(({ code, name }) => ({ Material_Code: code, Material_Name: name })),
      })
    },
  },

  'DispatchPlanning/GetMaterialInformation': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const { company } = context
      // Called for its refusal alone: the weeks below are worked out for the selection's first
      // month and would ignore any further one.
      monthAndWeekOf(context, request)
      const isChosen = matcher(request.Material_Code)
      const selection = {
        ...(await selectionOf(request, context)),
        // Placed after the spread, so it replaces the selection's own pack filter.
        packs: ({ code }: Material) => isChosen(code),
      }
      const materials = materialsIn(company, selection)
      const informationOf = informationByMaterial(company, selection)
      const weeksOf = weeksByMaterial(company, selection)
      return ok({
        Conversion_Factor: materials[0]?.conversionFactor ?? '',
        Material_List_Info: materials.map((material) => {
          // Kept in a variable because its RFC is also the balance from which the first week
          // starts.
          const Information = informationOf(material)
          return {
            Material_Code: material.code,
            Material_Name: material.name,
            Conversion_Factor: material.conversionFactor,
            Information,
            Week_Data: weeksOf(material, Information.RFC),
          }
        }),
      })
    },
  },

  'DispatchPlanning/SubmitDispatchPlanning': {
    actor: 'Employee_Code',
    nested: { Material_List_Info: [{ Information: {}, Week_Data: [{}] }] },
    answer(request, context) {
      const { month, materialOf, planIn } = changeable(context, request)
      // A submit covers the month's open weeks, not just the requested one. Sent weeks that are
      // over match nothing here and are dropped silently: of four weeks sent on 10 January, three
      // are stored.
      const openWeeks = WEEKS.filter((week) => !isOver(context.company, month, week))
      // All are checked before any is stored, so that a refusal changes nothing.
      const entries = (request.Material_List_Info ?? []).flatMap(({ Material_Code, Week_Data = [] }) =>
        openWeeks.flatMap((week) =>
          Week_Data.filter(({ Week_Title }) => Week_Title === week.title).map((sent) => ({
            plan: planIn(week),
            material: materialOf(Material_Code),
            ask: enteredCases(sent.Zone_Week_Ask),
            priority: enteredCases(sent.Week_Additional_Priority) ?? 0,
          })),
        ),
      )
      for (const { plan, material, ask, priority } of entries) {
        // The proposal is taken from the stored row and never from the request, so a planner
        // cannot alter it.
        const planned = plan.get(material)?.planned ?? 0
        // An ask of 0 against 10 planned keeps the row, which then counts as 0 cases. With nothing
        // planned, asked or prioritised, the row goes, so that the material is no longer listed.
        if (planned || ask || priority) plan.set(material, { planned, ask, priority })
        else plan.delete(material)
      }
      return ok('The plan was saved.')
    },
  },

  'DispatchPlanning/DeleteDispatchPlanningDetail': {
    actor: 'Employee_Code',
    nested: { Material_List_Info: [{}] },
    answer(request, context) {
      const { week, materialOf, planIn } = changeable(context, request)
      // Every code is resolved before the first deletion, so one refused material leaves the whole
      // plan untouched.
      const materials = (request.Material_List_Info ?? []).map((row) => materialOf(row.MATERIAL_CODE))
      // Removes the full row, proposal included, from the requested week only. Deleting a material
      // that is not planned has no effect.
      for (const material of materials) planIn(week).delete(material)
      return ok('The materials were deleted.')
    },
  },
}
