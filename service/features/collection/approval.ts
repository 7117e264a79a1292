// The lists of both homes, and a manager's decisions on the locations under him.
import type {
  CollectionApprovalService,
  CountRequest,
  DecisionsRequest,
  PlanList,
  PlanLocationRow,
  PlanRow,
} from '@/features/collection/contract'
import { totalsOf } from '@/features/collection/slabs'
import { ok, refuse, type Context, type Handlers, type Received } from '../../server/handler'
import type { Decision, Ladder, Stage } from '../../server/ladder'
import type { Place, PlaceLevel } from '../../server/places'
import { areaOf, ladderOf, monthFields, planLaddersOf, requestIdOf, statusOf } from './ladder'
import { hasPlan, scaleFor, slabsOf, sumOfSlabs, type Slab } from './plans'

/**
 * A rejected plan counts under PENDING as well as REJECT, since its planner has to work on it
 * again, so the four counts can add up to more than the number of locations. An approved plan
 * stays under PROCESS until it is completed. The action word goes out with each row, and decide
 * understands the same words when they come back.
 */
const STAGES: Record<Stage, { word: string; action: string; lists: PlanList[] }> = {
  new: { word: 'New', action: 'PENDING', lists: ['PENDING'] },
  saved: { word: 'Saved', action: 'PENDING', lists: ['PENDING'] },
  submitted: { word: 'Submitted', action: 'PROCESS', lists: ['PROCESS'] },
  approved: { word: 'Approved', action: 'APPROVE', lists: ['PROCESS'] },
  rejected: { word: 'Rejected', action: 'REJECT', lists: ['PENDING', 'REJECT'] },
  completed: { word: 'Completed', action: 'APPROVE', lists: ['COMPLETE'] },
}

/** What a level is called, and the role of those who answer for the locations under it. */
const LEVELS: Record<PlaceLevel, { type: string; roleBelow: string }> = {
  AllIndia: { type: 'Division', roleBelow: 'ZM' },
  Zone: { type: 'Zone', roleBelow: 'RSM' },
  Region: { type: 'Region', roleBelow: 'TI' },
  Territory: { type: 'Territory', roleBelow: '' },
}

/**
 * PENDING is missing on purpose of the lookup: a row sent back with it gets no verdict, and decide
 * leaves that location as it stands.
 */
const VERDICTS = new Map<string, Decision['verdict']>([
  ['PROCESS', 'pending'],
  ['APPROVE', 'approved'],
  ['REJECT', 'rejected'],
])

/**
 * Walks down from a place and stops on each branch at the first match, so the place itself is
 * returned when it already has the level. A branch without a match adds nothing.
 */
const atLevel = (place: Place, level: string): Place[] =>
  place.level === level ? [place] : place.children.flatMap((child) => atLevel(child, level))

/**
 * With an areaType it looks at both planning months and at each location of that level inside the
 * area, so one location can appear twice, once for each month. Without one it looks at the area
 * alone in the working month, which gives one entry or none.
 */
function plansIn(list: string, { areaCode, areaType }: CountRequest, context: Context) {
  const area = areaOf(context, areaCode)
  return (areaType ? planLaddersOf(context) : [ladderOf(context)]).flatMap((ladder) =>
    atLevel(area, areaType || area.level)
      .filter((place) => STAGES[ladder.stageOf(place)].lists.some((own) => own === list))
      .map((place) => ({ ladder, place })),
  )
}

/**
 * A plan that is still new has no request yet and shows 'NA'. A completed one lies with nobody,
 * hence the empty pendingWith; otherwise the name may be undefined if the ladder finds no one.
 */
function planRowOf(ladder: Ladder, place: Place, { user }: Context): PlanRow {
  const { stage, reason } = ladder.standingOf(place)
  return {
    areaCode: place.code,
    areaName: place.name,
    RequestID: stage === 'new' ? 'NA' : requestIdOf(ladder, place),
    ...monthFields(ladder.month),
    status: STAGES[stage].word,
    rejectReason: reason,
    pendingWith: stage === 'completed' ? '' : ladder.lyingWith(place, user)?.name,
  }
}

/**
 * The slabs are in lakhs and their amounts are scaled to the user's unit, while the percentage is
 * passed on unscaled. A dash for totalCollection means that there is no plan, which keeps it apart
 * from a plan of zero.
 */
function locationRowOf({ user }: Context, ladder: Ladder, place: Place, slabs: Slab[]): PlanLocationRow {
  const { plan, overdue, outstanding, target } = totalsOf(slabs)
  const { scaled } = scaleFor(user)
  const { stage, reason } = ladder.standingOf(place)
  return {
    areaCode: place.code,
    areaName: place.name,
    action: STAGES[stage].action,
    percentage: target,
    totalCollection: hasPlan(ladder, place) ? scaled(plan) : '-',
    totalOverdue: scaled(overdue),
    totalOutstanding: scaled(outstanding),
    rejectReason: reason,
    isSubmitted: !ladder.isOpen(place),
  }
}

/**
 * Shared by saving and submitting. It returns the ladder and place it worked on, so that a submit
 * goes on with the same month and location. Left-out Location_Information counts as an empty list.
 */
function decide(
  { Month, Year, Location_Code, Location_Information = [] }: Received<DecisionsRequest>,
  context: Context,
) {
  const [ladder, place] = [ladderOf(context, Month, Year), areaOf(context, Location_Code)]
  // Entries whose Action has no verdict are dropped here, before the ladder sees them. With
  // APPROVE, PENDING and REJECT for three locations, two decisions are passed on.
  const decisions = Location_Information.flatMap(({ Location_Code: code, Action, Reject_Reason: reason }) => {
    const verdict = VERDICTS.get(Action)
    return verdict ? [{ code, verdict, reason }] : []
  })
  ladder.decide(context.user, place, decisions)
  return { ladder, place }
}

export const collectionApproval: Handlers<CollectionApprovalService> = {
  'CollectionPlan/GetStatusCount': {
    actor: null,
    answer(request, context) {
      // Each list is counted by the same function that fills the details, so a number and its list
      // agree for the same area and level.
      const counts = (['PENDING', 'PROCESS', 'COMPLETE', 'REJECT'] as const).map(
        (list) => [list, plansIn(list, request, context).length] as const,
      )
      // Counts the locations directly below the area, whatever level the other counts are asked
      // for.
      const areaCount = areaOf(context, request.areaCode).children.length
      return ok({ StatusCount: { ...Object.fromEntries(counts), areaCount } })
    },
  },

  'CollectionPlan/GetStatusDetails': {
    actor: 'empCode',
    answer(request, context) {
      // Names the working month even when rows of the month before are in the list; each row
      // carries its own month.
      const { Month, Year } = monthFields(ladderOf(context).month)
      const Status_Details = plansIn(request.reqType, request, context).map(({ ladder, place }) =>
        planRowOf(ladder, place, context),
      )
      return ok({ Status_Details, Working_Month: Month, Working_Year: Year })
    },
  },

  'CollectionPlan/GetTerritoryList': {
    actor: null,
    answer: ({ areaCode }, context) =>
      ok({
        Territory_List: areaOf(context, areaCode).territories.map(({ id, title }) => ({
          Code: id,
          Name: title,
        })),
      }),
  },

  'CollectionPlan/UserInfo': {
    actor: 'empCode',
    answer: (_request, { user }) => ok({ empName: user.name, empRole: user.role }),
  },

  'CollectionPlan/ViewPlanList': {
    actor: 'empCode',
    async answer({ areaCode, empRole, Month, Year }, context) {
      const [ladder, place] = [ladderOf(context, Month, Year), areaOf(context, areaCode)]
      const plans: Slab[][] = []
      // Pushed in the order of the children, because the rows below pick their slabs by the
      // child's index.
      for (const child of place.children) plans.push(await slabsOf(context.company, ladder, child))
      // The location's own row is built from the children's slabs already fetched, so its totals
      // come from the same figures as the rows beneath it.
      const own = locationRowOf(context, ladder, place, sumOfSlabs(plans))
      const { stage, reason } = ladder.standingOf(place)
      // The request's empRole only selects the wording of screenType: for a region it is 'Region'
      // when a role is sent and 'TI' when none is.
      return ok({
        ViewPlan: place.children.map((child, index) => locationRowOf(context, ladder, child, plans[index]!)),
        screenType: LEVELS[place.level][empRole ? 'type' : 'roleBelow'],
        valueInText: scaleFor(context.user).valueInText,
        totalPercentage: own.percentage,
        totalOverdue: own.totalOverdue!,
        totalCollection: own.totalCollection,
        OverallStatus: statusOf(ladder, place),
        Parent_Location_Name: place.name,
        Parent_Location_Status: STAGES[stage].word,
        Parent_Location_Comment: reason,
        Location_Comment: reason,
        Location_Info: place.children.map((child) => ({
          Location_Name: child.name,
          Location_Status: STAGES[ladder.stageOf(child)].word,
          Location_Comment: ladder.standingOf(child).reason,
        })),
        isManager: ladder.isManager(context.user, place),
      })
    },
  },

  'CollectionPlan/SaveApprovalStatus': {
    actor: 'Employee_Code',
    nested: { Location_Information: [{}] },
    answer(request, context) {
      decide(request, context)
      return ok('Success')
    },
  },

  'CollectionPlan/SubmitApprovalStatus': {
    actor: 'Employee_Code',
    nested: { Location_Information: [{}] },
    answer(request, context) {
      // The decisions are recorded first, because submitApproved works on what the children's
      // standing is after them.
      const { ladder, place } = decide(request, context)
      ladder.submitApproved(context.user, place)
      return ok('Success')
    },
  },

  'CollectionPlan/SubmitCollectionPlan': {
    actor: 'empCode',
    answer({ areaCode, collectionMonth, collectionYear }, context) {
      const [ladder, place] = [ladderOf(context, collectionMonth, collectionYear), areaOf(context, areaCode)]
      // Only a territory holds a plan of its own, so only there is a missing one refused here. For
      // a higher location the ladder judges by the children, and refuses while one is not
      // approved.
      if (place.level === 'Territory' && !hasPlan(ladder, place)) refuse(`${place.name} has no saved plan.`)
      ladder.submit(context.user, place)
      return ok('Success')
    },
  },
}
