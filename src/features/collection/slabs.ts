// The arithmetic of a plan, for every screen that shows one and for the back end's rows.
import { sumOf } from '@/core/lists'
import { getFixed, readNumber, roundAsShown, type Figure } from '@/core/money'
import type { AgeingSlab, SlabCustomer } from './contract'

export const IN_CRORES = '*Values in Crores'
export const IN_LAKHS = '*Values in Lakhs'

export type Unit = 'Cr' | 'L'

export const unitOf = ({ valueInText }: { valueInText: string }): Unit =>
  valueInText === IN_CRORES ? 'Cr' : 'L'

export const LAKHS_IN: Record<Unit, number> = { Cr: 100, L: 1 }

export const twoDecimals = (amount: number) => roundAsShown(amount).toFixed(2)

type Amounts = Pick<AgeingSlab, 'overdueAging' | 'overdueAmt' | 'collectionPlan'>

/** Outstanding, but not counted as overdue. */
export const isYoung = ({ overdueAging }: Pick<AgeingSlab, 'overdueAging'>) =>
  ['0-30', '31-60', '61-90'].includes(overdueAging)

export const balanceOf = (slab: Amounts) =>
  twoDecimals(readNumber(slab.overdueAmt) - readNumber(slab.collectionPlan))

export function totalsOf(slabs: readonly Amounts[]) {
  const dueOf = (some: readonly Amounts[]) => sumOf(some, ({ overdueAmt }) => readNumber(overdueAmt))
  const plan = sumOf(slabs, ({ collectionPlan }) => readNumber(collectionPlan))
  const overdue = dueOf(slabs.filter((slab) => !isYoung(slab)))
  const outstanding = dueOf(slabs)
  const divisor = overdue || outstanding
  const percent = divisor ? getFixed((plan / divisor) * 100, 6) : 0
  return {
    plan,
    overdue,
    outstanding,
    balance: sumOf(slabs, (slab) => Number(balanceOf(slab))),
    target: Math.sign(percent) * Math.round(Math.abs(percent)),
  }
}

export type Totals = ReturnType<typeof totalsOf>

export const tickedOf = (customers: readonly SlabCustomer[]) =>
  customers.filter(({ isSelected }) => isSelected)

const duesOf = (customers: readonly SlabCustomer[]) =>
  sumOf(customers, ({ overDuesActul, overDues }) => readNumber(overDuesActul ?? overDues))

export const tickedSum = (customers: readonly SlabCustomer[], unit: Unit) =>
  twoDecimals(duesOf(tickedOf(customers)) / LAKHS_IN[unit])

/** With what follows from its amount and its ticks, after either has changed. */
export function settledSlab(slab: AgeingSlab): AgeingSlab {
  const settled = { ...slab, balanceOverdue: balanceOf(slab), isCustSelected: false }
  if (!tickedOf(slab.custInfo).length) return settled
  return { ...settled, isCustSelected: true, isCustSelectedImg: 'img/Cust_Selected.png' }
}

/** The part of a slab that falls to one line of business: of its plan, by the ticked dues where there are any. */
export function narrowedTo(lob: string, slab: AgeingSlab): AgeingSlab {
  const isOfLine = ({ Customer_LOB }: SlabCustomer) => (Customer_LOB ?? lob) === lob
  const partOf = (amount: Figure, among: SlabCustomer[]) =>
    getFixed((readNumber(amount) * duesOf(among.filter(isOfLine))) / (duesOf(among) || 1), 4)
  const ticked = tickedOf(slab.custInfo)
  return {
    ...slab,
    overdueAmt: partOf(slab.overdueAmt, slab.custInfo),
    collectionPlan: partOf(slab.collectionPlan, ticked.length ? ticked : slab.custInfo),
    custInfo: slab.custInfo.filter(isOfLine),
  }
}
