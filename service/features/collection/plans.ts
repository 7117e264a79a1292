// What the customers owe by the age of their invoices, and what each territory plans to collect of it. All in lakhs.
import { sumOf } from '@/core/lists'
import { getFixed, LAKH } from '@/core/money'
import { DOMESTIC_LOBS, IB_LOBS } from '@/core/roles'
import type { AgeingSlab, SlabCustomer } from '@/features/collection/contract'
import { IN_CRORES, IN_LAKHS, LAKHS_IN, totalsOf, unitOf } from '@/features/collection/slabs'
import {
  createRandom,
  customersIn,
  daysBetween,
  prepareFigures,
  standingOf,
  type Company,
  type Customer,
  type Employee,
} from '../../company'
import { featureState, refuse } from '../../server/handler'
import type { Ladder } from '../../server/ladder'
import { placeOf, type Place } from '../../server/places'

/**
 * Must stay in ascending order: an invoice goes to the first slab whose limit it doesn't exceed,
 * so 45 days falls into 31-60. Infinity at the end makes sure that one is found. Other code pairs
 * slabs by their index here.
 */
const SLABS = [
  { label: '0-30', upTo: 30 },
  { label: '31-60', upTo: 60 },
  { label: '61-90', upTo: 90 },
  { label: '91-180', upTo: 180 },
  { label: '181-270', upTo: 270 },
  { label: '>270', upTo: Infinity },
]

/**
 * Narrows both amounts to numbers, so that slabs can be added up without parsing.
 */
export interface Slab extends AgeingSlab {
  overdueAmt: number
  collectionPlan: number
}

/** By the slab's label. */
type Plan = Map<string, { amount: number; ticked: Set<string> }>

const savedPlans = featureState(() => new Map<string, Plan>())

/**
 * The same territory has a separate plan for each business and month; with either left out, one
 * would overwrite the other.
 */
const keyOf = ({ business, month }: Ladder, territory: Place) => `${business} ${month} ${territory.code}`

export const lobsOf = ({ business }: Ladder) => (business === 'ibex' ? IB_LOBS : DOMESTIC_LOBS)

/**
 * Sorts each customer's open items into slabs by age and turns the rupees into lakhs, with nothing
 * planned or ticked yet. It builds new objects on each call, which is why territorySlabs may write
 * into them.
 */
function unplannedSlabs(company: Company, customers: readonly Customer[]): Slab[] {
  const dues = SLABS.map((): SlabCustomer[] => [])
  for (const customer of customers) {
    const rupees = SLABS.map(() => 0)
    for (const { invoice, amount } of standingOf(company, customer).openItems) {
      const age = daysBetween(invoice.date, company.today)
      rupees[SLABS.findIndex(({ upTo }) => age <= upTo)]! += amount
    }
    const { code: Customer_Code, name: Customer_Name, city: City, lob: Customer_LOB } = customer
    for (const [index, amount] of rupees.entries()) {
      // Rounded here, so that a slab is exactly the sum of the dues that its list shows.
      const overDues = getFixed(amount / LAKH)
      // A due that rounds to zero is left out, so a customer appears only in slabs where he has an
      // amount to show.
      if (overDues)
        dues[index]!.push({ Customer_Code, Customer_Name, City, Customer_LOB, overDues, isSelected: false })
    }
  }
  return dues.map((custInfo, index) => ({
    overdueAging: SLABS[index]!.label,
    overdueAmt: getFixed(sumOf(custInfo, dueOf)),
    collectionPlan: 0,
    custInfo: custInfo.sort(largestFirst),
  }))
}

const dueOf = ({ overDues }: SlabCustomer) => Number(overDues)
const largestFirst = (a: SlabCustomer, b: SlabCustomer) => dueOf(b) - dueOf(a)

/** The oldest dues first, up to a target that differs from territory to territory. */
function samplePlan(key: string, slabs: readonly Slab[]): Plan {
  const { overdue, outstanding } = totalsOf(slabs)
  // The target is a percentage of the overdue amount or, if nothing is overdue, of all that is
  // outstanding. With 10 lakhs overdue and 80 picked, 8 are left to hand out.
  let left =
    ((overdue || outstanding) * createRandom(`collection ${key}`).pick([60, 70, 80, 90, 100, 110, 125])) / 100
  const plan: Plan = new Map()
  for (const { overdueAging, custInfo } of slabs.toReversed()) {
    const ticked: SlabCustomer[] = []
    for (const customer of custInfo) {
      // Skips a due that is too large but goes on, since a smaller one may still fit. With 8 left
      // and dues of 5, 4 and 2, it ticks 5 and 2 and leaves 1 for the younger slabs.
      if (dueOf(customer) > left) continue
      ticked.push(customer)
      left -= dueOf(customer)
    }
    plan.set(overdueAging, {
      amount: getFixed(sumOf(ticked, dueOf)),
      ticked: new Set(ticked.map(({ Customer_Code }) => Customer_Code)),
    })
  }
  return plan
}

function territorySlabs(company: Company, ladder: Ladder, territory: Place, customers: readonly Customer[]) {
  const slabs = unplannedSlabs(company, customers)
  // A new plan shows no amounts or ticks, whatever may be stored under its key.
  if (ladder.stageOf(territory) === 'new') return slabs
  const key = keyOf(ladder, territory)
  // Locations whose stage was set without anyone sending a plan have none stored, and get a
  // sample. That sample isn't kept, but worked out again from the key and the dues on each read.
  const plan = savedPlans(company).get(key) ?? samplePlan(key, slabs)
  for (const slab of slabs) {
    const planned = plan.get(slab.overdueAging)
    for (const customer of slab.custInfo) customer.isSelected = !!planned?.ticked.has(customer.Customer_Code)
    // A slab that the plan doesn't mention counts as planned with zero.
    slab.collectionPlan = planned?.amount ?? 0
  }
  return slabs
}

/**
 * Adds up slab by slab by index, so each list must hold all slabs in the order of SLABS. The
 * customers are gathered into a new array before sorting, which leaves the lists passed in
 * untouched.
 */
export const sumOfSlabs = (plans: readonly Slab[][]): Slab[] =>
  SLABS.map(({ label }, index) => ({
    overdueAging: label,
    overdueAmt: getFixed(sumOf(plans, (slabs) => slabs[index]!.overdueAmt)),
    collectionPlan: getFixed(
      sumOf(plans, (slabs) => slabs[index]!.collectionPlan),
      4,
    ),
    custInfo: plans.flatMap((slabs) => slabs[index]!.custInfo).sort(largestFirst),
  }))

/** Of any location: above a territory, the sums of those in it. */
export async function slabsOf(company: Company, ladder: Ladder, { territories }: Place) {
  // Awaited first, because the standings below are read without waiting.
  await prepareFigures(company, territories)
  const customers = customersIn(company, { territories, lobs: lobsOf(ladder) })
  return sumOfSlabs(
    territories.map((territory) =>
      territorySlabs(
        company,
        ladder,
        placeOf(company, territory.id),
        customers.filter((customer) => customer.territory === territory),
      ),
    ),
  )
}

/**
 * A higher location has a plan as soon as one territory anywhere beneath it is no longer new.
 */
export const hasPlan = (ladder: Ladder, place: Place): boolean =>
  place.level === 'Territory'
    ? ladder.stageOf(place) !== 'new'
    : place.children.some((child) => hasPlan(ladder, child))

/** The unit in which a user reads amounts. Crores keep four decimals, so that no target is moved by rounding. */
export function scaleFor({ level }: Employee) {
  const valueInText = level === 'All' || level === 'Zone' ? IN_CRORES : IN_LAKHS
  // With 100 lakhs to the crore, 250 lakhs read 2.5 for a zone and stay 250 for a region.
  return { valueInText, scaled: (lakhs: number) => getFixed(lakhs / LAKHS_IN[unitOf({ valueInText })], 4) }
}

export interface SentSlab {
  label: string
  amount: string
  customers?: { Customer_Code: string; isSelected: string }[]
}

/** Refuses what is no plan. */
export function planFrom(slabs: readonly SentSlab[] = []): Plan {
  // Covers a request without slabs as well as one with an empty list.
  if (!slabs.length) refuse('The plan has no slabs.')
  return new Map(
    slabs.map(({ label, amount: text = '', customers = [] }) => {
      // An empty text becomes 0, so a field left blank is a valid plan of nothing, while 'abc'
      // becomes NaN and is refused below.
      const amount = Number(text)
      if (!SLABS.some((slab) => slab.label === label)) refuse('The plan names an unknown slab.')
      if (!Number.isFinite(amount)) refuse(`The plan for ${label} days is not a number.`)
      if (amount < 0) refuse(`The plan for ${label} days can't be negative.`)
      const ticked = customers.filter(({ isSelected }) => isSelected === 'true')
      // If a label is sent twice, the later slab replaces the earlier one.
      return [label, { amount, ticked: new Set(ticked.map(({ Customer_Code }) => Customer_Code)) }]
    }),
  )
}

/**
 * Replaces the whole plan and merges nothing. The place has to be a territory, as slabsOf looks
 * plans up by territory code, and the caller must have moved the ladder on, since a plan at stage
 * 'new' is not shown.
 */
export const storePlan = (company: Company, ladder: Ladder, territory: Place, plan: Plan) =>
  savedPlans(company).set(keyOf(ladder, territory), plan)
