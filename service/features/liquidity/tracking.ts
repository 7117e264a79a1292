// The monthly count of channel stock, and its way to the regional manager.
import type {
  LiquidityTrackingService,
  LocationApprovalRow,
  StockLine,
  TrackedItem,
  TrackingMonth,
  TrackingSummary,
  TrackingType,
} from '@/features/liquidity/tracking/contract'
import { isEnabled } from '@/features/liquidity/tracking/rules'
import { NUMBERED_VERDICTS, verdictOfCode } from '@/planning/verdicts'
import { calendarMonth, yearOf, type Month } from '../../company'
import { forbid, ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import type { Ladder } from '../../server/ladder'
import { placesUnder, visiblePlace, type Place } from '../../server/places'
import { hasNotices } from '../collection/collection'
import * as Counts from './counts'
import { TerritoryCount, statusOf, trackingLadderOf } from './counts'
import { checkType, listPageOf, stockLineOf, summedLinesOf } from './trackingPages'

const NO_NOTICE = { Status: 0, Msg_Type: 0, Msg: '' }
const BLOCKED = {
  Status: 2,
  Msg_Type: 4,
  Msg: 'Stock tracking is locked until your overdue forecast has been submitted.',
}

/**
 * Gives a month the shape that requests carry, so RequestSummary can hand the result straight to
 * trackingLadderOf and also spread it into each of its rows.
 */
const monthFields = (month: Month) => ({ Month: String(calendarMonth(month)), Year: yearOf(month) })

/**
 * Matches exactly, capitals included: "customer" is refused. The refusal ends the request, so
 * callers can rely on one of the two types.
 */
const typeOf = (text: string): TrackingType =>
  text === 'Customer' || text === 'Product' ? text : refuse('The tracking type is not valid.')

/**
 * Reads the code that belongs to the type and ignores the other one, even when both were sent.
 */
function itemOf({ Tracking_Type, Customer_Code, Product_Code }: Received<TrackedItem>) {
  const type = typeOf(Tracking_Type)
  return { type, code: type === 'Customer' ? Customer_Code : Product_Code }
}

/**
 * Resolves the place before the ladder, so a place the user may not see ends the request first.
 * Unlike countOf, it takes places of every level.
 */
const monthAt = (context: Context, request: TrackingMonth & { Location_Code: string }) =>
  [visiblePlace(context, request.Location_Code), trackingLadderOf(context, request)] as const

/**
 * Regions and higher places have no count of their own, so handlers that read or change a single
 * count come through here and are refused for other levels.
 */
function countOf(context: Context, code: string, month: TrackingMonth) {
  const territory = visiblePlace(context, code)
  if (territory.level !== 'Territory') refuse('Stock is counted by territory.')
  return new TerritoryCount(context.company, trackingLadderOf(context, month), territory)
}

/**
 * The gate in front of SaveStock, SaveNoStock and SubmitTerritory. It asks first whether the user
 * plans this territory, then whether the status still lets that role change it. Nothing is stored
 * here, so a refusal leaves the month as it was.
 */
function changeableCount(context: Context, request: TrackingMonth & { Location_Code: string }) {
  const count = countOf(context, request.Location_Code, request)
  const { ladder, territory } = count
  if (!ladder.isPlanner(context.user, territory)) forbid(`You can't count the stock of ${territory.name}.`)
  // The role comes from the user's standing towards the parent place, not from the request. It
  // matters because isEnabled decides by role and status together. The territory must have a
  // parent for this to work.
  const role = ladder.isManager(context.user, territory.parent!) ? 'RSM' : 'TI'
  if (!isEnabled(role, statusOf(ladder, territory))) refuse(`${territory.name} has already been submitted.`)
  return count
}

/** What a manager changes in a submitted month leaves it submitted. */
function noteWork({ user }: Context, { ladder, territory }: TerritoryCount) {
  if (ladder.isOpen(territory)) ladder.save(user, territory)
}

function stockOf(text: string | undefined) {
  // Blank text has to become NaN by hand, because Number('') is 0 and an empty field would pass as
  // a counted zero. NaN fails the comparison below and is refused, as are "-1" and "Infinity",
  // while "12.5" gives 12.5.
  const stock = text?.trim() ? Number(text) : NaN
  return stock >= 0 && stock < 1e15 ? stock : refuse('Both stocks of a line must be numbers from 0 up.')
}

/**
 * The key is the opposite of the tracking type: a customer's stock is keyed by product, a
 * product's by customer. If a code comes twice, the later line wins, as the map keeps one entry
 * for each code.
 */
function countsOf(lines: Received<StockLine>[], key: 'Customer_Code' | 'Product_Code') {
  // An empty map is what SaveNoStock passes on to clear an item, so an empty list must not slip
  // through as an ordinary save.
  if (!lines.length) refuse('No stock was sent.')
  return new Map(
    lines.map((line) => [
      line[key],
      { distributor: stockOf(line.Distributor_Stock), dealer: stockOf(line.Dealer_Stock) },
    ]),
  )
}

/**
 * Sorts a place into one list of the summary. A territory at '1' is in progress, while a region at
 * '1' is pending. A place at '2' is completed unless the month is the failed one, and an empty
 * status keeps the place out of the summary.
 */
function listOf({ company }: Context, ladder: Ladder, place: Place): keyof TrackingSummary | undefined {
  const status = statusOf(ladder, place)
  if (status === '') return undefined
  if (status === '2') return ladder.month === Counts.failedMonthOf(company) ? 'Error' : 'Completed'
  return status === '0' || place.level === 'Region' ? 'MyPending' : 'InProgress'
}

/**
 * The first remark that fits wins: a failed month comes before a rejection, and a rejection before
 * the count of children. A region counts children at '1', a higher place those at '2', so a region
 * with 3 of its 5 territories at '1' reads "3 of 5 submitted".
 */
function remarkOn(ladder: Ladder, place: Place, list: keyof TrackingSummary) {
  if (list === 'Error') return 'Not taken over by the accounts'
  const { stage, reason } = ladder.standingOf(place)
  // Filtering drops a missing reason, which leaves plain "Sent back" without a dangling colon.
  if (stage === 'rejected') return ['Sent back', reason].filter(Boolean).join(': ')
  if (list === 'Completed' || place.level === 'Territory') return undefined
  const isRegion = place.level === 'Region'
  const ready = place.children.filter((child) => statusOf(ladder, child) === (isRegion ? '1' : '2'))
  return `${ready.length} of ${place.children.length} ${isRegion ? 'submitted' : 'completed'}`
}

function approvalRowOf(ladder: Ladder, place: Place): LocationApprovalRow {
  const verdict = ladder.verdictOn(place)
  // A verdict that has been given takes precedence over the status. Only a pending one shows how
  // far the place has come, with '0' for a place that has no status yet.
  const Status = verdict === 'pending' ? statusOf(ladder, place) || '0' : String(NUMBERED_VERDICTS[verdict])
  return {
    Location_Code: place.code,
    Location_Name: place.name,
    Status,
    // One that was sent back has to send its stock again.
    Is_Submitted: ['1', '2'].includes(Status),
    Reject_Reason: ladder.standingOf(place).reason,
    Request_Code: Counts.requestCodeOf(place, ladder.month),
  }
}

/**
 * Handlers that read one month go through countOf or monthAt. Those that write make their checks
 * before the first change, through changeableCount or, for approvals, by asking for the region's
 * manager.
 */
export const liquidityTracking: Handlers<LiquidityTrackingService> = {
  'LiquidityTracking/LQTEnforcer': {
    actor: 'Employee_Code',
    isForInactive: true,
    // The request succeeds either way. Whether the user is blocked stands in the body of the
    // answer.
    answer: (_request, { user }) => ok(hasNotices(user) ? BLOCKED : NO_NOTICE),
  },

  'LiquidityTracking/RequestSummary': {
    actor: 'Employee_Code',
    answer({ Employee_Role, Location_Type }, context) {
      const places = placesUnder(context, Employee_Role, Location_Type)
      const summary: TrackingSummary = { MyPending: [], InProgress: [], Completed: [], Error: [] }
      // Goes through each tracked month and, within it, each place, so a place can appear once for
      // each month. The ladder belongs to the month and is shared by its places.
      for (const month of Counts.trackingMonthsOf(context.company).map(monthFields)) {
        const ladder = trackingLadderOf(context, month)
        for (const place of places) {
          const list = listOf(context, ladder, place)
          if (!list) continue
          // Only a territory has a count that can carry a type. Higher places give false and an
          // unsettled count gives no type, and both end up as 'NA' below.
          const type = place.level === 'Territory' && new TerritoryCount(context.company, ladder, place).type
          summary[list].push({
            ...month,
            Location_Code: place.code,
            Location_Name: place.name,
            Location_Type: place.level,
            Tracking_Type: type || 'NA',
            Remark: remarkOn(ladder, place, list),
          })
        }
      }
      return ok(summary)
    },
  },

  'LiquidityTracking/GetTrackingList': {
    actor: 'Employee_Code',
    answer: (request, context) =>
      ok(listPageOf(countOf(context, request.Territory_Code, request), typeOf(request.Tracking_Type))),
  },

  'LiquidityTracking/GetOfflineData': {
    actor: 'Employee_Code',
    answer(request, context) {
      // The page and the lines come from the same count.
      const count = countOf(context, request.Territory_Code, request)
      return ok({
        Page: listPageOf(count, typeOf(request.Tracking_Type)),
        Lines: count.lines().map(stockLineOf),
      })
    },
  },

  'LiquidityTracking/GetStockDetail': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const [place, ladder] = monthAt(context, request)
      const { type, code } = itemOf(request)
      // Loads the lines of all territories under the place, then narrows them to the chosen item.
      // The full set is still needed for Tracking_List, which names the other items too.
      const all = await Counts.linesUnder(context.company, ladder, place)
      const own = all.filter((line) => Counts.codeOf(line, type) === code)
      // The set drops repeats by object, not by code, so it relies on lines of one customer
      // sharing the same customer object.
      const items =
        type === 'Customer' ? new Set(all.map(({ customer }) => customer)) : Counts.productsIn(all)
      // Its own lines all have the same product, so the first one will do. Without lines the
      // product stays undefined, and so do the LOB and PC fields of the answer.
      const product = type === 'Product' ? own[0]?.product : undefined
      return ok({
        Tracking_List: [...items].map(({ code, name }) => ({ Code: code, Name: name })),
        Product_List: type === 'Customer' ? own.map(stockLineOf) : [],
        Customer_List: type === 'Product' ? own.map(stockLineOf) : [],
        Overall_Status: statusOf(ladder, place),
        LOB_Code: product?.lob,
        PC_Code: product?.category.code,
        PC_Name: product?.category.name,
        Location_Name: place.name,
      })
    },
  },

  'LiquidityTracking/GetCustomerProductDetail': {
    actor: 'Employee_Code',
    async answer(request, context) {
      const [place, ladder] = monthAt(context, request)
      // Figures are summed over the customers, so no customer is listed and the place itself is
      // the one tracked item.
      return ok({
        Tracking_List: [{ Code: place.code, Name: place.name }],
        Product_List: summedLinesOf(await Counts.linesUnder(context.company, ladder, place)),
        Customer_List: [],
        // The screen that asks decides by it whether the month is only looked at.
        Overall_Status: request.Overall_Status ?? statusOf(ladder, place),
        Location_Name: place.name,
      })
    },
  },

  'LiquidityTracking/SaveStock': {
    actor: 'Employee_Code',
    nested: { Product_List: [{}], Customer_List: [{}] },
    answer(request, context) {
      const count = changeableCount(context, request)
      const { type, code } = itemOf(request)
      const { Product_List = [], Customer_List = [] } = request
      // Figures are parsed before the count is touched, so one bad number refuses the whole save.
      const sent =
        type === 'Customer'
          ? countsOf(Product_List, 'Product_Code')
          : countsOf(Customer_List, 'Customer_Code')
      count.replace(type, code, sent)
      noteWork(context, count)
      // An update comes from the month's view, which goes by product whatever type the user has chosen.
      if (request.Save_Type !== 'UPDATE') count.settleType(type)
      return ok(count.requestCode)
    },
  },

  'LiquidityTracking/SaveNoStock': {
    actor: 'Employee_Code',
    answer(request, context) {
      const count = changeableCount(context, request)
      const { type, code } = itemOf(request)
      // The empty map stands for an item without stock. From here on the steps are those of
      // SaveStock, except that the type is settled in every case.
      count.replace(type, code, new Map())
      noteWork(context, count)
      count.settleType(type)
      return ok(count.requestCode)
    },
  },

  'LiquidityTracking/SubmitTerritory': {
    actor: 'Employee_Code',
    answer(request, context) {
      const [count, type] = [changeableCount(context, request), typeOf(request.Tracking_Type)]
      // Refuses a type other than the one already settled. Otherwise the search for missing rows
      // below would go through the wrong kind of item.
      checkType(count, type)
      // Stops at the first row without an entry, so the refusal names one item even when several
      // are missing.
      const missing = count.rows(type).find(({ code }) => !count.isEntered(type, code))
      if (missing) refuse(`The stock of ${missing.name} is missing.`)
      count.settleType(type)
      count.ladder.submit(context.user, count.territory)
      return ok(count.requestCode)
    },
  },

  'LiquidityTracking/GetApprovalDetail': {
    actor: 'Employee_Code',
    answer(request, context) {
      const [place, ladder] = monthAt(context, request)
      // The children and the place itself go through the same function, so the two levels follow
      // the same rule for Status and Is_Submitted.
      const List = place.children.map((child) => approvalRowOf(ladder, child))
      const { Status, Is_Submitted } = approvalRowOf(ladder, place)
      return ok({
        List,
        Location_Code: place.code,
        Location_Name: place.name,
        ...monthFields(ladder.month),
        Overall_Status: statusOf(ladder, place),
        Status,
        Is_Submitted,
        Comment: '',
        Location_Comment: ladder.standingOf(place).reason,
        Location_Info: List,
      })
    },
  },

  'LiquidityTracking/SaveApprovalDetail': {
    actor: 'Employee_Code',
    nested: { Location_Information: [{}] },
    answer(request, context) {
      const { Save_Type, Location_Information = [] } = request
      const [region, ladder] = monthAt(context, request)
      const decisions = Location_Information.map((row) => ({
        code: row.Location_Code,
        verdict: verdictOfCode(row.Location_Status),
        reason: row.Reject_Reason,
      }))
      if (!ladder.isManager(context.user, region))
        forbid(`Only the manager of ${region.name} can decide here.`)
      // Before anything is stored: a submit that is refused must leave no decision behind.
      const verdictOn = (territory: Place) =>
        decisions.findLast(({ code }) => code === territory.code)?.verdict ?? ladder.verdictOn(territory)
      // With any other Save_Type this is false and nothing is held back. On SUBMIT, one child that
      // is not approved is enough to refuse.
      const waiting =
        Save_Type === 'SUBMIT' && region.children.find((child) => verdictOn(child) !== 'approved')
      if (waiting) refuse(`${waiting.name} has not been approved.`)
      ladder.decide(context.user, region, decisions)
      if (Save_Type === 'SUBMIT') {
        ladder.submit(context.user, region)
        // The territories' counts are closed only when the region is submitted. A plain save
        // stores the decisions and stops there.
        for (const territory of region.children)
          new TerritoryCount(context.company, ladder, territory).close()
      }
      return ok(Counts.requestCodeOf(region, ladder.month))
    },
  },
}
