// A territory's plan, as both versions read and write it.
import { readNumber, toNumber } from '@/core/money'
import type { AgeingSlab, CollectionPlanService } from '@/features/collection/contract'
import { narrowedTo, tickedOf } from '@/features/collection/slabs'
import { duesOf } from '../../company'
import { notFound, ok, type Context, type Handlers } from '../../server/handler'
import type { Ladder } from '../../server/ladder'
import type { Place } from '../../server/places'
import { planSavings } from '../../server/savings'
import { estimateIncentive } from './incentive'
import { areaOf, ladderOf, monthFields, requestIdOf, statusOf } from './ladder'
import { lobsOf, planFrom, scaleFor, slabsOf, storePlan } from './plans'

/** All of a user's lines together are the whole plan, even when he has only one. */
const narrowed = ({ user }: Context, lob: string, slab: AgeingSlab) =>
  user.lobs.length > 1 && user.lobs.includes(lob) ? narrowedTo(lob, slab) : slab

/**
 * Tied to the request id, which holds business, month and location, so the savings of two months
 * or businesses stay apart. For 'ibex', month 2024-05 and code T1 the id is CPX202405-T1.
 */
const savingsOf = (context: Context, ladder: Ladder, place: Place) =>
  planSavings(context, requestIdOf(ladder, place))

/** The regional manager may change a submitted plan until he submits the region. */
function admitUpdate({ user }: Context, ladder: Ladder, place: Place) {
  // All three must hold: a territory, already submitted, and a user who may still decide on it in
  // its region. The plan then changes without a move on the ladder and stays submitted.
  const isWithHim =
    place.level === 'Territory' && !ladder.isOpen(place) && ladder.mayDecide(user, place.parent!)
  // In all other cases an update is an ordinary save, and the ladder decides whether the user may
  // make it.
  if (!isWithHim) ladder.save(user, place)
}

export const collectionPlanning: Handlers<CollectionPlanService> = {
  'CollectionPlan/GetCollectionPlanData': {
    actor: 'empCode',
    async answer({ areaCode, Month, Year, LOB, Saving_Code }, context) {
      const { company, user } = context
      const [ladder, place] = [ladderOf(context, Month, Year), areaOf(context, areaCode)]
      const [month, lobs] = [monthFields(ladder.month), lobsOf(ladder)]
      const { valueInText, scaled } = scaleFor(user)
      // Narrowing comes before scaling, so the amounts sent are those of the chosen line of
      // business, in the user's unit.
      const slabs = (await slabsOf(company, ladder, place)).map((slab) => narrowed(context, LOB, slab))
      const { stage, reason } = ladder.standingOf(place)
      const lines = company.lobs.filter(({ id }) => lobs.includes(id)).map(({ title }) => title)
      // A planned amount of zero is sent as an empty string, which planFrom reads back as zero.
      // Whether a slab has ticked customers is worked out from its full list, so the flag also
      // holds where the list itself is left out.
      return ok({
        OverallStatus: statusOf(ladder, place),
        TerritoryDetailsById: {
          overDueInformation: slabs.map(({ overdueAging, overdueAmt, collectionPlan, custInfo }) => ({
            overdueAging,
            overdueAmt: scaled(readNumber(overdueAmt)),
            collectionPlan: scaled(readNumber(collectionPlan)) || '',
            isCustSelected: tickedOf(custInfo).length > 0,
            // A higher location has thousands; they are asked for slab by slab.
            custInfo: place.level === 'Territory' ? custInfo : [],
          })),
          valueInText,
          collectionMonth: month.Month,
          collectionYear: month.Year,
          currMonth: `${month.Month} ${month.Year}`,
          lobArr: ['All', ...lines].map((lob) => ({ lob })),
          dso: duesOf(company, { territories: place.territories, lobs }).dso,
          areaName: place.name,
          rejectReason: stage === 'rejected' ? reason : undefined,
          mayPlan: ladder.isPlanner(user, place),
          ...savingsOf(context, ladder, place).fieldsFor({ Saving_Code }),
        },
      })
    },
  },

  'CollectionPlan/SubmitTerritoryCollectionPlan': {
    actor: 'empCode',
    nested: { overDueInformation: [{ custInfo: [{}] }], lobArr: [{}], lobArray: [{}] },
    answer({ type, areaCode, collectionMonth, collectionYear, overDueInformation, ...sent }, context) {
      const [ladder, place] = [ladderOf(context, collectionMonth, collectionYear), areaOf(context, areaCode)]
      const savings = savingsOf(context, ladder, place)
      // Checked before anything is changed, so a refusal here leaves both the plan and its stage
      // as they were.
      savings.check(sent)
      // Parsed before the ladder moves, for the same reason: a negative amount must not leave a
      // territory marked as saved without its plan.
      const plan = planFrom(
        overDueInformation?.map((slab) => ({
          label: slab.overdueAging,
          amount: slab.collectionPlan,
          customers: slab.custInfo,
        })),
      )
      // The right to change the plan is settled here, and storePlan below doesn't ask again, so
      // this has to stay ahead of it.
      if (type === 'UPDATE') admitUpdate(context, ladder, place)
      else ladder.save(context.user, place)
      storePlan(context.company, ladder, place, plan)
      savings.note(sent)
      // Submitting is a save followed by a submit. It comes last, when the amounts are stored and
      // the ladder already knows the plan as saved.
      if (type === 'SUBMIT') ladder.submit(context.user, place)
      return ok({ RequestID: requestIdOf(ladder, place) })
    },
  },

  'CollectionPlan/UpdateCollectionPlanData': {
    actor: 'Employee_Code',
    nested: { OverDue_Information: [{ custInfo: [{}] }] },
    answer({ Location_Code, Month = '', OverDue_Information }, context) {
      // Month arrives as one text, such as 'May 2024', and is split into name and year. An empty
      // text gives an empty name, which stands for the working month.
      const [ladder, place] = [ladderOf(context, ...Month.split(' ')), areaOf(context, Location_Code)]
      // The same plan under other field names, mapped to the one shape that planFrom checks.
      const plan = planFrom(
        OverDue_Information?.map((slab) => ({
          label: slab.OverDue_Aging,
          amount: slab.Collection_Plan,
          customers: slab.custInfo,
        })),
      )
      // There is no type to choose by here, so this covers both a manager's change to a submitted
      // plan and a save of an open one.
      admitUpdate(context, ladder, place)
      storePlan(context.company, ladder, place, plan)
      savingsOf(context, ladder, place).note({})
      return ok('Success')
    },
  },

  'CollectionPlan/GetCustomerList': {
    actor: 'empCode',
    async answer({ areaCode, aging, LOB }, context) {
      // The request names no month, so the list is that of the working month.
      const slabs = await slabsOf(context.company, ladderOf(context), areaOf(context, areaCode))
      const slab = slabs.find(({ overdueAging }) => overdueAging === aging) ?? notFound()
      // A line that the user doesn't hold, or his only one, leaves the slab whole.
      return ok({ ViewCustomers: narrowed(context, LOB, slab).custInfo })
    },
  },

  'Incentive/GetIncentiveCollection': {
    actor: 'empCode',
    answer({ areaCode, Total_Collection_Plan, Total_OverDue }, context) {
      // For a higher location the estimate covers all its territories together, with the plan and
      // overdue amounts taken from the request.
      const { territories } = areaOf(context, areaCode)
      return ok({
        Incentive_Collection: estimateIncentive(
          context.company,
          territories,
          toNumber(Total_Collection_Plan),
          toNumber(Total_OverDue),
        ),
      })
    },
  },
}
