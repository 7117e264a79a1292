// A manager's page of the forecasts under him, his decisions and his submit; the same for ad hoc forecasts.
import { sumOf } from '@/core/lists'
import { byName } from '@/core/text'
import type {
  AdhocApprovalService,
  ApprovalDetail,
  ApprovalRequest,
  ApprovalSave,
  ApprovalSubmit,
  ForecastApprovalService,
} from '@/features/forecast/approval/contract'
import type { PlannedSkuLine } from '@/features/forecast/contract'
import { NUMBERED_VERDICTS, verdictOfCode } from '@/planning/verdicts'
import { addMonths, matcher, prepareFigures, type Month } from '../../company'
import { ok, type Context, type Handlers, type Received } from '../../server/handler'
import type { Ladder } from '../../server/ladder'
import { placeOf, visiblePlace, type Place } from '../../server/places'
import { sheetOf, storeWorkbook, withSums } from '../../server/workbooks'
import { adhocLaddersOf, adhocQuantitiesOf } from './adhocRecords'
import { locationFiguresOf, skuLineOf, sumOfLines, sumsBySku, type ApprovalLine } from './approvalFigures'
import { forecastLadderOf, monthName, monthNamed } from './ladder'
import { blankLine, planLinesOf } from './plans'

/**
 * Month_Type is left out because nothing here reads it, so the ad hoc and the forecast requests
 * fit the same functions.
 */
type Asked = Received<Omit<ApprovalRequest, 'Month_Type'>>

/**
 * What differs between the two kinds of approval. The functions below take a Flow and otherwise
 * treat forecasts and ad hoc forecasts alike.
 */
export interface Flow {
  noun: string
  ladderOf(context: Context, month: Month): Ladder
  /**
   * Gives one line per SKU and territory. A region's lines are therefore not yet summed, and a SKU
   * can occur several times.
   */
  linesOf(context: Context, place: Place, ladder: Ladder): ApprovalLine[]
  /** The ad hoc forecasts that add to it, which its file shows too. */
  adhocLadderOf?(context: Context, month: Month): Ladder
}

const FORECAST: Flow = {
  noun: 'forecast',
  ladderOf: forecastLadderOf,
  linesOf: (context, place, { month }) => planLinesOf(context, place, month),
  // ADHOC is declared further down, so it may be used only inside a function that runs later;
  // reading it directly here would fail while the module loads.
  adhocLadderOf: (context, month) => ADHOC.ladderOf(context, month),
}

/** The SKUs that have an ad hoc quantity, which stands in the place of the month's forecast. */
function adhocLinesOf(context: Context, place: Place, ladder: Ladder): ApprovalLine[] {
  // Goes down the ladder to the territories, because quantities are looked up per territory, and
  // joins their lines without summing them.
  if (place.level !== 'Territory')
    return ladder.childrenOf(place).flatMap((child) => adhocLinesOf(context, child, ladder))
  // A plan's lines cover two months. The plan that starts one month later supplies the third: for
  // April, the first gives April and May, the second May and June.
  const [planned, following] = [0, 1].map((offset) =>
    planLinesOf(context, place, addMonths(ladder.month, offset)),
  )
  return [...adhocQuantitiesOf(context, place, ladder.month)].map(([code, quantity]) => {
    const isOfSku = ({ material }: ApprovalLine) => material.code === code
    // A SKU can have an ad hoc quantity without a line in the plan, so a blank line then supplies
    // the rest of the fields.
    const line =
      planned!.find(isOfSku) ?? blankLine(place.territories[0]!, context.company.materials.get(code)!)
    const later = following!.find(isOfSku)
    // The whole quantity goes into the first half, because sums add both halves and the workbook
    // reads only the first: 40 becomes 40 + 0. The next month keeps the plan's forecast, or 0
    // where there is none.
    return {
      ...line,
      forecast: { first: quantity, second: 0, next: line.forecast?.next ?? 0 },
      third: later && { ...later.NN, forecast: later.forecast?.next },
    }
  })
}

const ADHOC: Flow = {
  noun: 'ad hoc forecast',
  // The month is taken from the forecast's ladder, so both kinds of approval work on the same
  // month for the same request.
  ladderOf: (context, month) => adhocLaddersOf(context).of(forecastLadderOf(context, month).month),
  linesOf: adhocLinesOf,
}

/**
 * Climbs the parents until it meets the area. A place lies in itself, and an unknown place, or the
 * end of the chain, gives false.
 */
const liesIn = (place: Place | undefined, area: Place): boolean =>
  !!place && (place === area || liesIn(place.parent, area))

/** The location that was opened, and the locations that get a row: its children, or what a filter names. */
function scopeOf(request: Asked, context: Context, ladder: Ladder) {
  // Checked before anything is read, so a manager gets no figures of a location outside his view.
  const opened = visiblePlace(context, request.Employee_Parent_Location_Code)
  const codes = request.Location_Code === 'NA' ? [opened.code] : request.Location_Code.split(',')
  // A filter that names the opened location or one above it is cut down to the opened one: with
  // region 201 open, zone 11 means 201. Any other code must be visible to the user in its own
  // right.
  const named = codes.map((code) =>
    liesIn(opened, placeOf(context.company, code)) ? opened : visiblePlace(context, code),
  )
  // Several codes can come down to the same place, whose children would otherwise be listed and
  // summed twice.
  const parents = [...new Set(named)]
  // A territory has no children to list, so it becomes a row itself.
  const rows = parents.flatMap((place) => (place.level === 'Territory' ? place : place.children))
  return {
    opened,
    isWhole: parents.length === 1 && parents[0] === opened,
    places: rows.filter((place) => ladder.takesPart(place)),
  }
}

/**
 * The common first half of the page and the workbook, so both show the same places and the same
 * filtered lines.
 */
async function pageOf(flow: Flow, request: Asked, context: Context) {
  const ladder = flow.ladderOf(context, monthNamed(request.Current_Month, request.Current_Year))
  const { places, ...scope } = scopeOf(request, context, ladder)
  // Has to finish before linesOf is called, because that is synchronous and can't wait for
  // figures.
  await prepareFigures(
    context.company,
    places.flatMap(({ territories }) => territories),
  )
  const [isProduct, isCategory] = [matcher(request.Product), matcher(request.Product_Category)]
  // Filters the lines and not the places, so a location without a matching SKU keeps its row, with
  // sums of zero.
  const isWanted = ({ material: { product } }: ApprovalLine) =>
    isProduct(product.code) && isCategory(product.category.code)
  const children = places.map((place) => ({
    place,
    lines: flow.linesOf(context, place, ladder).filter(isWanted),
  }))
  return { ladder, children, isWanted, ...scope }
}

/**
 * Used for the rows as well as for the opened location, so a status reads the same in both.
 * Submitted means here that the ladder no longer has the place open.
 */
const standingOf = (ladder: Ladder, place: Place) => ({
  Location_Name: place.name,
  Overall_Status: NUMBERED_VERDICTS[ladder.verdictOn(place)],
  Reject_Reason: ladder.standingOf(place).reason,
  Is_Submitted: !ladder.isOpen(place),
})

export async function detailOf(
  flow: Flow,
  request: Asked,
  context: Context,
): Promise<ApprovalDetail<PlannedSkuLine>> {
  const { ladder, children, opened, isWhole } = await pageOf(flow, request, context)
  // Under a filter by location the manager sees only a part of what he would decide on, so the
  // ladder's consent isn't enough. A product filter doesn't affect this.
  const mayDecide = isWhole && ladder.mayDecide(context.user, opened)
  // The view decides which SKU lists are filled: SUMMARYAPPROVAL has none, DEFAULT only those of
  // the rows, and other views also the overall one.
  const skusOf = (lines: ApprovalLine[]) =>
    request.View_Type === 'SUMMARYAPPROVAL' ? [] : sumsBySku(lines).map((sum) => skuLineOf(sum, ladder.month))
  const [NMonth, NNMonth, NNNMonth] = [0, 1, 2].map((offset) => monthName(addMonths(ladder.month, offset)))

  // One verdict covers both months, so the same status fills the N and the NN field. The sums
  // include the budget of SKUs that nobody forecast, while the list of SKUs leaves those out.
  function rowOf({ place, lines }: (typeof children)[number]) {
    const { Overall_Status, ...standing } = standingOf(ladder, place)
    const sum = sumOfLines(lines)
    return {
      Location_Code: place.code,
      Location_Type: place.level,
      ...standing,
      NOverall_Status: Overall_Status,
      NNOverall_Status: Overall_Status,
      ...(flow === ADHOC && { NOverall_Status_Adhoc: Overall_Status }),
      ...locationFiguresOf('N', sum),
      ...locationFiguresOf('NN', sum),
      Location_Wise_Materials: skusOf(lines).filter(({ Is_Forecasted }) => Is_Forecasted),
    }
  }

  // The flags differ in coding: Allow_Approval is 1 or 2, Allow_Approval_Adhoc is 1 or 0. A truth
  // test works only on the second.
  return {
    NMonth,
    NNMonth,
    NNNMonth,
    Material_Detail: children.map(rowOf),
    Overall_Materials: request.View_Type === 'DEFAULT' ? [] : skusOf(children.flatMap(({ lines }) => lines)),
    Allow_Approval: mayDecide ? 1 : 2,
    ...(flow === ADHOC && { Allow_Approval_Adhoc: Number(mayDecide) }),
    Is_Read_Only: !mayDecide,
    Overall_Status: ladder.isOpen(opened) ? 1 : 2,
    Location_Info: [
      { Is_Parent: 1, ...standingOf(ladder, opened) },
      ...children.map(({ place }) => ({ Is_Parent: 0, ...standingOf(ladder, place) })),
    ],
  }
}

/** One file serves the forecast's approval and the ad hoc one, because its request doesn't say which of them asks. */
export async function workbookOf(flow: Flow, request: Asked, context: Context) {
  const { ladder, children, opened, isWanted } = await pageOf(flow, request, context)
  const adhocLadder = flow.adhocLadderOf?.(context, ladder.month)
  const rows = children.flatMap(({ place, lines }) => {
    // A place that takes no part in the ad hoc ladder simply has no additions.
    const additions = adhocLadder?.takesPart(place) ? adhocLinesOf(context, place, adhocLadder) : []
    // SKUs that already have a line must not be added again, or their budget and last year's sales
    // would count twice.
    const known = new Set(lines.map(({ material }) => material))
    // Without its forecast such a line brings only its reference figures into the sums; its ad hoc
    // quantity goes into a column of its own and not into the forecast.
    const added = additions
      .filter((line) => isWanted(line) && !known.has(line.material))
      .map((line) => ({ ...line, forecast: undefined }))
    const skus = sumsBySku([...lines, ...added]).sort(([a], [b]) => byName.compare(a.name, b.name))
    // A region has one addition per territory: 30 and 20 of a SKU show as 50. Without any, the
    // figure stays undefined, so that it can be told from a quantity of 0.
    return skus.map(([material, sum]) => {
      const own = additions.filter((line) => line.material === material)
      return {
        place,
        material,
        sum,
        adhoc: own.length ? sumOf(own, (line) => line.forecast!.first) : undefined,
      }
    })
  })
  type Row = (typeof rows)[number]
  // Only undefined counts as not planned; a forecast of 0 was entered and keeps its row.
  const isPlanned = ({ sum, adhoc }: Row) => (sum.N.forecast ?? adhoc) !== undefined
  // Needs all rows before the filter runs, since a SKU planned in one location decides on its rows
  // in the others.
  const planned = new Set(rows.filter(isPlanned).map(({ material }) => material))
  // If only territory A plans a SKU, SUMMARY keeps the rows of A and B, the remaining views only
  // that of A, and OVERALL keeps even SKUs that nobody plans.
  const shown = rows.filter((row) => {
    if (request.View_Type === 'OVERALL') return true
    // What is summed over all locations has the budget of those, too, that plan none of it.
    return request.View_Type === 'SUMMARY' ? planned.has(row.material) : isPlanned(row)
  })
  // Reference values are summed unrounded and so are rounded here; the forecast's value is already
  // a sum of whole numbers.
  const columnsOf = (m: 'N' | 'NN', name: string) => ({
    [`${name} Forecast Qty (kg / L)`]: ({ sum }: Row) => sum[m].forecast,
    [`${name} Forecast Value (₹)`]: ({ sum }: Row) => sum[m].value,
    [`${name} AOPB Qty (kg / L)`]: ({ sum }: Row) => sum[m].aopb,
    [`${name} AOPB Value (₹)`]: ({ sum }: Row) => Math.round(sum[m].aopbValue),
    [`${name} LY Sales Qty (kg / L)`]: ({ sum }: Row) => sum[m].sales,
    [`${name} LY Sales Value (₹)`]: ({ sum }: Row) => Math.round(sum[m].salesValue),
  })
  // The columns appear under these headings, and approval.test.ts finds the location and the value
  // by them, so a new wording has to be changed there too.
  const sheet = sheetOf('Forecast', shown, {
    Location: ({ place }) => place.name,
    'SKU Code': ({ material }) => material.code,
    SKU: ({ material }) => material.name,
    ...columnsOf('N', monthName(ladder.month)),
    ...(adhocLadder && { 'Adhoc Qty (kg / L)': ({ adhoc }: Row) => adhoc }),
    ...columnsOf('NN', monthName(addMonths(ladder.month, 1))),
  })
  return storeWorkbook(
    context,
    `Forecast ${opened.name} ${request.Current_Month} ${request.Current_Year}`,
    withSums(sheet),
  )
}

const reading = (flow: Flow) => ({
  actor: null,
  answer: async (request: Asked, context: Context) => ok(await detailOf(flow, request, context)),
})

/**
 * Turns the numbered statuses of the request into verdicts and hands them to the ladder in one
 * call, which judges them under a single parent.
 */
const saving = (
  flow: Flow,
): Handlers<ForecastApprovalService>['ForecastPLanning_atProductLevel/SaveApproval'] => ({
  actor: 'Employee_Code',
  nested: { Location_Detail: [{}] },
  answer({ Location_Code, Location_Detail = [], Month, Year }: Received<ApprovalSave>, context) {
    const decisions = Location_Detail.map((item) => ({
      code: item.Location_Code,
      verdict: verdictOfCode(item.Overall_Status),
      reason: item.Reject_Reason,
    }))
    // "NA" is the location that was opened.
    const ofChild =
      Location_Code === 'NA' ? placeOf(context.company, decisions[0]?.code ?? '').parent : undefined
    // For "NA" the parent is found through the first decision's location, so the decisions of one
    // request must belong to the same parent. Otherwise the code that was sent names it.
    const parent = ofChild ?? placeOf(context.company, Location_Code)
    flow.ladderOf(context, monthNamed(Month, Year)).decide(context.user, parent, decisions)
    return ok('Your decisions have been saved.')
  },
})

/**
 * The message is built after the ladder has accepted the submit. A place without a parent has
 * nobody left to submit to, so there the forecast is reported as completed.
 */
export const submitting = (flow: Flow) => ({
  actor: 'Employee_Code' as const,
  answer(
    { Employee_Parent_Location_Code, Month, Year }: Received<Omit<ApprovalSubmit, 'Employee_Role'>>,
    context: Context,
  ) {
    const place = placeOf(context.company, Employee_Parent_Location_Code)
    flow.ladderOf(context, monthNamed(Month, Year)).submitApproved(context.user, place)
    return ok(`The ${flow.noun} of ${place.name} has been ${place.parent ? 'submitted' : 'completed'}.`)
  },
})

export const forecastApproval: Handlers<ForecastApprovalService & AdhocApprovalService> = {
  'ForecastPLanning_atProductLevel/RequestSummary_Details': reading(FORECAST),
  'ForecastPLanning_atProductLevel/SaveApproval': saving(FORECAST),
  'ForecastPLanning_atProductLevel/ApproveForecast': submitting(FORECAST),
  'ForecastPLanning_atProductLevel/RequestSummaryAdhoc_Details': reading(ADHOC),
  'ForecastPLanning_atProductLevel/SaveApprovalAdhoc': saving(ADHOC),
  'ForecastPLanning_atProductLevel/ApproveForecastAdhoc': submitting(ADHOC),
  'ForecastPLanning_atProductLevel/RequestSummary_Details_Excel': {
    actor: 'Employee_Email',
    // Uses FORECAST because ADHOC has no adhocLadderOf, without which the file would lack its ad
    // hoc column.
    answer: async (request, context) => ok({ URL: await workbookOf(FORECAST, request, context) }),
  },
}
