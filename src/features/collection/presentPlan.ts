// A seller and his manager work on the same plan. What one of them sends must leave the other's work as it is.
import { readNumber } from '@/core/money'
import { WITH_OTHERS, withOwnChanges } from '@/core/ownChanges'
import type { AgeingSlab, CollectionPlanRecord, SlabCustomer } from './contract'
import { balanceOf, tickedOf, tickedSum, twoDecimals, unitOf } from './slabs'

export interface OwnPlan {
  /** As the user found it. */
  opened: CollectionPlanRecord
  /** As he has left it. */
  entered: CollectionPlanRecord
}

const nameOf = ({ overdueAging }: AgeingSlab) => overdueAging
const codeOf = ({ Customer_Code }: SlabCustomer) => Customer_Code
const ticksIn = ({ custInfo }: AgeingSlab) => tickedOf(custInfo).map(codeOf).sort().join()

/** The dues also move with the invoices, and are nobody's plan. */
const plannedIn = ({ overDueInformation }: CollectionPlanRecord) =>
  overDueInformation
    .map((slab) => `${nameOf(slab)} ${readNumber(slab.collectionPlan)} ${ticksIn(slab)}`)
    .join('\n')

export const isSamePlan = (one: CollectionPlanRecord, other: CollectionPlanRecord) =>
  plannedIn(one) === plannedIn(other)

/** OK in one slab's list makes a 0 of the amounts that are still empty, which nobody has planned. */
const withZeros = ({ overDueInformation }: CollectionPlanRecord) =>
  overDueInformation.map((slab) => ({ ...slab, collectionPlan: slab.collectionPlan || 0 }))

/** Lays on the `present` plan what the user has changed in his: a slab's amount, and the ticks of single customers. */
export function withOwnPlan(
  present: CollectionPlanRecord,
  { opened, entered }: OwnPlan,
): CollectionPlanRecord {
  const [before, after, now] = [withZeros(opened), withZeros(entered), present.overDueInformation]
  const slabs = withOwnChanges(now, { opened: before, entered: after }, nameOf)

  function withOwnTicks(slab: AgeingSlab): AgeingSlab {
    const [was, is, theirs] = [before, after, now].map((all) =>
      all.find((one) => nameOf(one) === nameOf(slab)),
    )
    if (!was || !is || !theirs) return slab
    const own = { opened: was.custInfo, entered: is.custInfo }
    const merged = { ...slab, custInfo: withOwnChanges(theirs.custInfo, own, codeOf) }
    const sumOf = ({ custInfo }: AgeingSlab) => tickedSum(custInfo, unitOf(present))
    const isSummed = ticksIn(was) !== ticksIn(is) && twoDecimals(readNumber(is.collectionPlan)) === sumOf(is)
    // An amount that was typed stands on its own.
    if (!isSummed) return merged
    const planned = { ...merged, collectionPlan: sumOf(merged) }
    return { ...planned, balanceOverdue: balanceOf(planned) }
  }

  return { ...present, overDueInformation: slabs.map(withOwnTicks) }
}

/**
 * Whether somebody else has worked on the plan since. One that is as the user has left it may be his own sending, whose
 * answer was lost.
 */
export function hasMovedOn(present: CollectionPlanRecord, { opened, entered }: OwnPlan) {
  const { rejectReason = opened.rejectReason } = present
  return rejectReason !== opened.rejectReason || ![opened, entered].some((own) => isSamePlan(own, present))
}

export const othersNote = (seen: CollectionPlanRecord, sent: CollectionPlanRecord) =>
  isSamePlan(seen, sent) ? '' : WITH_OTHERS
