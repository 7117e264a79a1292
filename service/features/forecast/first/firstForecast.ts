/*
 * Answers the requests of the first forecast version, from task lists and single plans to
 * workbooks, saving and approval. For a single territory, firstPlanNamed gathers place, ladder,
 * savings and records, and the replies show parts of those records, converted or grouped where the
 * request asks for it. A saved plan takes the way back: changePlan turns the request into entries,
 * checks them, merges them into the records, moves the ladder and stores the result last. Requests
 * about many locations go through the shared approval and task functions, whose answers are
 * renamed here to this version's fields. Nothing is kept in this module; plans and standings live
 * behind storePlan and the ladders.
 */
import { sumOf } from '@/core/lists'
import { getFixed, toNumber, type Figure } from '@/core/money'
import type { ApprovalDetail } from '@/features/forecast/approval/contract'
import type { PlanKey, PlannedSkuLine, Unit } from '@/features/forecast/contract'
import { NOTHING_PLANNED, isEmpty } from '@/features/forecast/figures'
import type {
  FirstApproval,
  FirstApprovalRequest,
  FirstForecastService,
  FirstRecords,
  FirstSku,
  ForecastChange,
  PlannedRequest,
  PlannedRow,
  PlannedView,
} from '@/features/forecast/first/contract'
import { getAOPBPercentage, getSalesPercentage } from '@/features/forecast/first/figures'
import { figureColumns, plannedRows } from '@/features/forecast/first/plan/rows'
import {
  SUBMIT_TYPE,
  detailsByCode,
  getOfflineMaterialDetails,
  plannedIn,
  withEntries,
  withPercentages,
  type SkuEntry,
} from '@/features/forecast/first/records'
import { allowSubmit } from '@/features/forecast/first/rights'
import type { SummaryRow } from '@/features/forecast/summary/contract'
import { verdictOfCode } from '@/planning/verdicts'
import { forbid, ok, refuse, type Context, type Handlers, type Received } from '../../../server/handler'
import { holds, placeOf } from '../../../server/places'
import { detailOf, submitting, workbookOf, type Flow } from '../approval'
import { monthFields, monthNamed, nextMonthOf } from '../ladder'
import { planFile } from '../planning'
import { summaryOf } from '../tasks'
import { firstLadderOf, firstLaddersOf, firstLinesOf, firstPlanNamed, storePlan } from './plans'

/**
 * Hands the shared approval functions this version's ladders and lines, so that one implementation
 * serves it without touching the plans of the other.
 */
const FIRST: Flow = { noun: 'forecast', ladderOf: firstLadderOf, linesOf: firstLinesOf }

/**
 * Anything but the exact text CASES, a missing value included, counts as KGLTR. Since changePlan
 * reads its quantities by this unit too, a client that sends cases has to say so.
 */
const unitOf = ({ Conversion }: { Conversion?: string }): Unit => (Conversion === 'CASES' ? 'CASES' : 'KGLTR')

/** A product's outlook is that of its SKUs, weighted by their quantities. */
function byProduct(rows: PlannedRow[], { company }: Context): PlannedRow[] {
  // The Set and the filter below compare product objects, not codes, so the SKUs of a product must
  // share one object. A code that the company doesn't know fails here.
  const productOf = (row: PlannedRow) => company.materials.get(row.Product_Code)!.product
  return [...new Set(rows.map(productOf))].map((product) => {
    const own = rows.filter((row) => productOf(row) === product)
    // Adding up SKUs of different case sizes makes sense in KGLTR only, which is why plannedOf
    // forces that unit for products.
    const total = (name: `${'Forecast' | 'Aopb' | 'Sales'}_Qty`) =>
      getFixed(sumOf(own, (row) => toNumber(row[name])))
    // The totals also feed both percentages and the weighted outlook. SKUs of 100 at 0.5 and 300
    // at 0.9 give (50 + 270) / 400 = 0.8, not the plain mean of 0.7.
    const [Forecast_Qty, Aopb_Qty, Sales_Qty] = [total('Forecast_Qty'), total('Aopb_Qty'), total('Sales_Qty')]
    // One SKU lends the fields that aren't totalled, and an RPR one goes first so that the product
    // keeps the mark. The spread has to stay on top, or it would overwrite the product's own
    // values. There is at least one row, as the products were taken from the rows.
    return {
      ...(own.find(({ Is_RPR }) => Is_RPR) ?? own[0]!),
      Product_Code: product.code,
      Product_Name: product.name,
      Forecast_Qty,
      Aopb_Qty,
      Sales_Qty,
      AOPB_Percent: getAOPBPercentage(Forecast_Qty, Aopb_Qty),
      Sales_Percent: getSalesPercentage(Forecast_Qty, Sales_Qty),
      Sales_Outlook: getFixed(
        sumOf(own, (row) => toNumber(row.Sales_Outlook) * toNumber(row.Forecast_Qty)) / Forecast_Qty,
      ),
      Conversion_Factor: 1,
    }
  })
}

/**
 * The screen reply and the workbook both come through here, so they agree on unit and grouping.
 */
function plannedOf(request: Received<PlannedRequest>, context: Context) {
  const isByProduct = request.Product_Type === 'PRODUCT'
  // Unknown or missing choices fall back to SKU and ACHIEVE instead of being refused.
  const view: PlannedView = {
    Product_Type: isByProduct ? 'PRODUCT' : 'SKU',
    Achieve_Growth: request.Achieve_Growth === 'GROWTH' ? 'GROWTH' : 'ACHIEVE',
    Conversion: isByProduct ? 'KGLTR' : unitOf(request),
  }
  // Conversion comes before grouping, because byProduct adds up the quantities just as it finds
  // them.
  const plan = plannedIn(view.Conversion, firstPlanNamed(context, request).records)
  if (isByProduct) plan.Planned_Material_Data = byProduct(plan.Planned_Material_Data, context)
  return { view, plan }
}

type Change = Received<ForecastChange>

/** Whatever a whole plan doesn't name is no longer planned. Where it tells no outlook, the stored one stays. */
function entriesOf(
  { Material_Data = [], Planned_Material_Data = [] }: Change,
  records: FirstRecords,
  isWhole: boolean,
) {
  // A material whose Material_Info is missing or is no object adds no entry.
  const sent: SkuEntry[] = Material_Data.flatMap(({ Material_Info: info }) =>
    info && typeof info === 'object' ? info : [],
  )
  if (!isWhole) return sent
  const stored = records.PlannedMaterial.Planned_Material_Data
  // The later pair wins in a Map, so the sent outlooks must follow the stored ones to replace
  // them.
  const outlooks = new Map([
    ...stored.map((row) => [row.Product_Code, row.Sales_Outlook] as const),
    ...sent.map((entry) => [entry.Material_Code, entry.Sales_Outlook] as const),
  ])
  // In a whole plan the quantities come from this list alone, and Material_Data gives just the
  // outlooks. If a code comes twice, its last row counts.
  const quantities = new Map(Planned_Material_Data.map((row) => [row.Product_Code, row.Forecast_Qty]))
  // With A and B stored and B and C sent, entries arise for A, B and C, and A gets nulls, which
  // takes it out of the plan. Stored quantities aren't carried over, so the request's unit holds
  // for the whole result.
  return [...new Set([...stored.map((row) => row.Product_Code), ...quantities.keys()])].map(
    (Material_Code) => {
      const Forecast_Qty = quantities.get(Material_Code) ?? null
      // Without a quantity the outlook becomes null as well. A stored outlook left standing alone
      // would make checkEntries refuse the whole request.
      return {
        Material_Code,
        Forecast_Qty,
        Sales_Outlook: Forecast_Qty && (outlooks.get(Material_Code) ?? null),
      }
    },
  )
}

/**
 * Zero is out and the upper limit is in: an outlook of 1 passes, 0 and 1.2 don't. Null and blank
 * text become 0 and other text NaN, so they fail too.
 */
const isWithin = (figure: Figure | null, most = Number.MAX_SAFE_INTEGER) =>
  Number(figure) > 0 && Number(figure) <= most

/**
 * Works on the entries as sent, before any merging, and stops at the first bad one.
 */
function checkEntries(entries: SkuEntry[], records: FirstRecords) {
  const range = detailsByCode(records)
  for (const { Material_Code, Forecast_Qty, Sales_Outlook } of entries) {
    if (!range.has(Material_Code)) refuse(`The SKU ${Material_Code} is not in your range.`)
    // Both figures blank means that the SKU is to be left out, which is allowed. A quantity of 12
    // with a blank outlook is refused.
    const isLeftOut = isEmpty(Forecast_Qty) && isEmpty(Sales_Outlook)
    if (!isLeftOut && !(isWithin(Forecast_Qty) && isWithin(Sales_Outlook, 1)))
      refuse('A forecast needs a quantity above zero and a sales outlook.')
  }
}

/** A refusal at any step leaves the plan and its standing as they were. */
function changePlan(request: Change, context: Context) {
  const { user } = context
  const { territory, ladder, savings, records } = firstPlanNamed(context, request)
  savings.check(request)
  // One user may hold both posts, and it's enough that one of them may change the plan. The filter
  // drops the false values of posts not held.
  const roles = [holds(user, 'TI', territory) && 'TI', holds(user, 'RSM', territory.parent!) && 'RSM'].filter(
    (role) => role !== false,
  )
  // Having neither post is a matter of rights, while a post holder who comes too late gets an
  // ordinary refusal below.
  if (!roles.length) forbid(`You can't plan for ${territory.name}.`)
  if (!roles.some((role) => allowSubmit(role, records.PlannedMaterial)))
    refuse(`${territory.name} has already been submitted.`)

  // What comes from a device always says "SUBMIT", and is always the whole plan.
  const isWhole = request.Save_Type !== 'UPDATE'
  // An explicit Submit_Type decides. Without one, a whole plan is submitted and an UPDATE is only
  // saved.
  const isSubmit = request.Submit_Type ? Number(request.Submit_Type) === SUBMIT_TYPE.submit : isWhole
  const entries = entriesOf(request, records, isWhole)
  checkEntries(entries, records)
  // Submitting needs both percentages above zero. A mere save also takes 0 or a blank, but an
  // absent value becomes NaN and is refused even then.
  if (
    ![request.N_PCT, request.NN_PCT].every(
      (percent) => isWithin(percent) || (!isSubmit && Number(percent) === 0),
    )
  )
    refuse('Both following months need their percentage.')

  // These records were built for this request, so nothing stored changes before storePlan.
  const changed = withPercentages(withEntries(records, entries, unitOf(request)), request)
  // A regional manager's change to a plan that waits for him leaves it waiting.
  const isOpen = ladder.isOpen(territory)
  // Only an open plan that is merely saved may be empty. A submitted one, or one that already
  // waits for a decision, must keep at least one SKU.
  if ((isSubmit || !isOpen) && !changed.PlannedMaterial.Planned_Material_Data.length) refuse(NOTHING_PLANNED)
  if (isOpen) ladder[isSubmit ? 'submit' : 'save'](user, territory)
  // Comes after the ladder's move, so that a move that is refused leaves the old plan in place.
  storePlan(context, ladder, territory, changed)
  // Noted last, so a request that was refused on the way leaves no note.
  savings.note(request)
  return ok(`The forecast of ${territory.name} has been ${isSubmit ? 'submitted' : 'saved'}.`)
}

/**
 * Adds up both parts of the forecast and sends the sum as Aopb_Nrv_Qty. It stays blank while the
 * first part is empty, which keeps "not planned" apart from zero.
 */
const reviewedOf = (sku: PlannedSkuLine): FirstSku => {
  const forecast = isEmpty(sku.NForecast_Qty1)
    ? ''
    : toNumber(sku.NForecast_Qty1) + toNumber(sku.NForecast_Qty2)
  return {
    ...sku,
    Material_Product_Name: sku.Material_Name!,
    Aopb_Nrv_Qty: forecast,
    AOPB_Percent: getAOPBPercentage(forecast, sku.NAOPB_Qty),
  }
}

/**
 * The same rejection reason goes out as Comment in the rows and as Location_Comment in the
 * location list. Month and year are echoed from the request, blank if it names none.
 */
const reviewOf = (
  { Material_Detail, Location_Info, ...page }: ApprovalDetail<PlannedSkuLine>,
  { Current_Month = '', Current_Year = '' }: Received<FirstApprovalRequest>,
): FirstApproval => ({
  Current_Month,
  Current_Year,
  Allow_Approval: page.Allow_Approval,
  Is_Read_Only: page.Is_Read_Only,
  Data: Material_Detail.map((row) => ({
    Location_Code: row.Location_Code,
    Location_Name: row.Location_Name,
    Location_Type: row.Location_Type,
    Is_Submitted: row.Is_Submitted,
    Overall_Status: row.NOverall_Status,
    Comment: row.Reject_Reason,
    Location_Wise_Materials: row.Location_Wise_Materials.map(reviewedOf),
  })),
  Overall_Materials: page.Overall_Materials.map(reviewedOf),
  Location_Info: Location_Info.map(({ Overall_Status, Reject_Reason, ...info }) => ({
    ...info,
    Location_Status: Overall_Status,
    Location_Comment: Reject_Reason,
  })),
})

/**
 * Serves two requests that name their codes in different fields. The codes are split at commas
 * without trimming, so a space after a comma would become part of a code.
 */
const detailsOf = (codes = '', request: PlanKey & { Conversion: string }, context: Context) =>
  ok(getOfflineMaterialDetails(firstPlanNamed(context, request).records, codes.split(','), unitOf(request)))

/**
 * Territory_Code is filled for territories only and blank for the levels above them.
 */
const asTasks = (rows: SummaryRow[]) =>
  rows.map((row) => ({ ...row, Territory_Code: row.Loc_Type === 'Territory' ? row.Loc_Code : '' }))

export const firstForecast: Handlers<FirstForecastService> = {
  'ForecastPLanning/FCEnforcer': {
    actor: 'Employee_Code',
    // A fixed answer that looks at neither request nor plans. Its fields follow the spread, so
    // they win over what ok sets.
    answer: () => ({ ...ok(null), Status: 0, Msg_Type: '1', Msg: '' }),
  },
  'ForecastPLanning/RequestSummary': {
    actor: 'Employee_Code',
    answer(request, context) {
      const summary = summaryOf(firstLaddersOf(context), request, context)
      // The month being planned, not the calendar one: in March this says APR.
      const { Month: Current_Month, Year: Current_Year } = monthFields(nextMonthOf(context.company))
      const { Reopen_Flag, Reopen_Month, Reopen_Year } = summary
      return ok({
        MyPending: asTasks(summary.MyPending),
        InProgress: asTasks(summary.InProgress),
        Completed: asTasks(summary.Completed),
        Error: asTasks(summary.Error),
        Reopen_Flag,
        Reopen_Month,
        Reopen_Year,
        Current_Month,
        Current_Year,
      })
    },
  },

  'ForecastPLanning/RequestSummary_Details': {
    actor: null,
    answer: async (request, context) => ok(reviewOf(await detailOf(FIRST, request, context), request)),
  },
  'ForecastPLanning/RequestSummary_Details_Excel': {
    actor: 'Employee_Email',
    answer: async (request, context) => ok({ URL: await workbookOf(FIRST, request, context) }),
  },
  'ForecastPLanning/SaveApproval': {
    actor: 'Employee_Code',
    nested: { Locations: [{}] },
    answer({ Location_Code, Locations = [], Month, Year }, context) {
      const decisions = Locations.map((row) => ({
        code: row.Location_Code,
        verdict: verdictOfCode(row.Overall_Status),
        reason: row.RejectReason,
      }))
      // An unknown month name, or a month without forecasts, is refused here, before a decision is
      // applied.
      const ladder = firstLadderOf(context, monthNamed(Month, Year))
      ladder.decide(context.user, placeOf(context.company, Location_Code), decisions)
      return ok('Your decisions have been saved.')
    },
  },
  'ForecastPLanning/ApproveForecast': submitting(FIRST),

  'ForecastPLanning/GetUnPlannedProductList': {
    actor: null,
    answer: (request, context) => ok(firstPlanNamed(context, request).records.UnplannedProductList),
  },
  'ForecastPLanning/GetPlannedProductDetail': {
    actor: 'Employee_Code',
    answer: (request, context) => ok(plannedOf(request, context).plan),
  },
  'ForecastPLanning/GetPlannedProductDetail_Excel': {
    actor: 'Employee_Code',
    answer(request, context) {
      const { view, plan } = plannedOf(request, context)
      // firstPlanNamed lists exactly one location, the territory itself.
      const name = `Forecast ${plan.Location_Info[0]!.Location_Name} ${plan.Month}`
      const rows = plannedRows(plan.Planned_Material_Data, view)
      const columns = [
        ...figureColumns(view),
        { title: 'Outlook', figure: (row: (typeof rows)[number]) => row.outlook.text },
      ]
      return planFile(context, name, { Conversion_Type: view.Conversion }, rows, columns)
    },
  },
  'ForecastPLanning/GetUnPlannedProductDetail': {
    actor: null,
    answer: (request, context) => detailsOf(request.Product_Code, request, context),
  },
  'ForecastPLanning/GetPlannedProductDetail_ToEdit': {
    actor: null,
    answer: (request, context) => detailsOf(request.Material_Code, request, context),
  },
  'ForecastPLanning/GetForecastOfflineData': {
    actor: 'Employee_Code',
    // Gives the whole records as firstPlanNamed builds them from cases, without the unit and
    // grouping choices of plannedOf.
    answer: (request, context) => ok(firstPlanNamed(context, request).records),
  },
  'ForecastPLanning/SubmitForecast': {
    actor: 'Employee_Code',
    nested: { Material_Data: [{ Current_Month: {}, Material_Info: {} }], Planned_Material_Data: [{}] },
    answer: changePlan,
  },
}
