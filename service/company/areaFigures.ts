// The figures that know no product: collections, new customers and dues.
import type { Area, Selection } from './figures'
import { ledgerOf, total } from './ledger'
import { calendarMonth, monthOf } from './months'
import { createRandom } from './random'
import { planShare } from './salesBook'
import { dsoOf, standingOf } from './standing'
import type { Company, Customer, Day, Month, Territory } from './types'

type Period = Omit<Selection, 'packs'>

export interface AgainstTarget {
  actual: number
  target: number
}

/** Of the AOPB, what should be collected in the same month. */
const COLLECTION_RATE = 0.9

export function customersIn(company: Company, { territories, lobs, customer: only }: Area): Customer[] {
  const within = new Set(territories)
  return (only ? [only] : [...company.customers.values()]).filter(
    ({ territory, lob }) => within.has(territory) && lobs.includes(lob),
  )
}

/** In rupees. */
export const collectionsOf = (company: Company, period: Period) =>
  collectionsFrom(company, customersIn(company, period), period.months)

/** For many sums over the same customers, whom it takes long to find. */
export function collectionsFrom(
  company: Company,
  customers: readonly Customer[],
  period: readonly Month[],
): AgainstTarget {
  const months = new Set(period)
  const share = period.reduce((sum, month) => sum + planShare(company, month), 0)
  const sums = { actual: 0, target: 0 }
  for (const customer of customers) {
    sums.actual += total(ledgerOf(company, customer).payments.filter(({ date }) => months.has(monthOf(date))))
    sums.target += customer.annualPlan * share * COLLECTION_RATE
  }
  return sums
}

/** A seeded past, and the customers who were appointed since the start. */
export function newCustomersOf(company: Company, period: Omit<Period, 'customer'>): AgainstTarget {
  const { territories, lobs, months } = period
  const appointed = customersIn(company, period).filter(
    ({ appointedOn }) => appointedOn && months.includes(monthOf(appointedOn)),
  )
  const sums = { actual: appointed.length, target: 0 }
  for (const territory of territories) {
    for (const lob of lobs) {
      for (const month of months) {
        const { actual, target } = seededAppointments(company, territory, lob, month)
        sums.actual += actual
        sums.target += target
      }
    }
  }
  return sums
}

/** One a month is asked for in the main line, and two a year in each of the others. */
function seededAppointments({ today }: Company, territory: Territory, lob: string, month: Month) {
  const target = lob === '01' || (calendarMonth(month) + Number(lob)) % 6 === 0 ? 1 : 0
  const isMet = createRandom(`appointments ${territory.id} ${lob} ${month}`).chance(0.75)
  return { target, actual: isMet && month <= monthOf(today) ? target : 0 }
}

/** At the end of a day, in rupees and days. An advance lessens `outstanding`, as it does in the customer's standing. */
export function duesOf(company: Company, area: Area, day = company.today) {
  const sums = { outstanding: 0, overdue: 0, usedCredit: 0, salesLast12Months: 0 }
  for (const customer of customersIn(company, area)) {
    const standing = standingOf(company, customer, day)
    sums.outstanding += standing.outstanding
    sums.overdue += standing.overdue
    sums.usedCredit += standing.usedCredit
    sums.salesLast12Months += standing.salesLast12Months
  }
  return { outstanding: sums.outstanding, overdue: sums.overdue, dso: dsoOf(company, sums, day) }
}

/** The overdue of `duesOf` alone, which is quick enough for every territory and month. */
export function overdueOn(company: Company, customers: readonly Customer[], day: Day) {
  return customers.reduce((sum, customer) => {
    const { invoices, payments } = ledgerOf(company, customer)
    const due = total(invoices.filter(({ dueDate }) => dueDate < day))
    return sum + Math.max(0, due - total(payments.filter(({ date }) => date <= day)))
  }, 0)
}
