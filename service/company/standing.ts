/*
 * Works out how a customer stands from his invoices and payments alone: what he owes, what is
 * overdue and for how long, his sales and his use of credit. `standingOf` cuts the ledger at the
 * day asked for, sets the payments against the invoices, and derives the remaining figures from
 * those two results. Periods include both their first and last day, and days are compared as text.
 * Nothing is stored here, so each call walks the ledger again.
 */
import { addDays, daysBetween, financialYearStart, yearBefore } from './days'
import { ledgerOf, total } from './ledger'
import type { Ageing, Company, Customer, Day, Invoice, OpenItem, Standing, Territory } from './types'

/** At the end of a day. The credit limit and the plan are the present ones, whatever the day. */
export function standingOf(company: Company, customer: Customer, day = company.today): Standing {
  // Payments are cut along with invoices, so an invoice settled after `day` counts as open on it.
  const { invoices, payments } = ledgerUntil(company, customer, day)
  const invoiced = total(invoices)
  const paid = total(payments)
  const outstanding = invoiced - paid
  // An advance makes `outstanding` negative. Stopping at zero keeps it from raising the available
  // credit above the limit.
  const usedCredit = Math.max(0, outstanding)

  const openItems = openItemsOf(invoices, paid, day)
  // An invoice due on `day` itself has 0 days overdue and is still in time.
  const overdueItems = openItems.filter((item) => item.daysOverdue > 0)
  const overdue = total(overdueItems)

  const yearStart = financialYearStart(day)
  const lastYearStart = yearBefore(yearStart)
  const yearAgo = yearBefore(day)
  const salesYtd = sales(invoices, yearStart, day)
  // One day is added because both ends count: for 2026-02-10 the period runs from 2025-02-11, and
  // without it that date would fall in two successive years.
  const salesLast12Months = sales(invoices, addDays(yearAgo, 1), day)
  const dso = dsoOf(company, { usedCredit, salesLast12Months }, day)

  // The 0 in `daysOverdue` covers an empty list, for which `Math.max` would give -Infinity. The
  // rating is 1 plus the number of limits kept: a `dso` of 100 keeps 180 and 120 and rates 3,
  // while 60 keeps all four and rates 5.
  return {
    invoiced,
    paid,
    outstanding,
    openItems,
    overdueItems,
    overdue,
    ageing: ageingOf(overdueItems),
    daysOverdue: Math.max(0, ...overdueItems.map((item) => item.daysOverdue)),
    overduePct: percent(overdue, outstanding),
    salesYtd,
    salesLastFy: sales(invoices, lastYearStart, addDays(yearStart, -1)),
    salesLastFyYtd: sales(invoices, lastYearStart, yearAgo),
    salesLast12Months,
    planAchievedPct: percent(salesYtd, customer.annualPlan),
    usedCredit,
    availableCredit: Math.max(0, customer.creditLimit - usedCredit),
    usedCreditPct: percent(usedCredit, customer.creditLimit),
    dso,
    dsoRating: 1 + [180, 120, 90, 60].filter((limit) => dso <= limit).length,
  }
}

function ledgerUntil(company: Company, customer: Customer, day: Day) {
  const ledger = ledgerOf(company, customer)
  // Hands out the ledger itself and not a copy, so callers must only read it.
  if (day >= company.today) return ledger
  const isBooked = ({ date }: { date: Day }) => date <= day
  return { invoices: ledger.invoices.filter(isBooked), payments: ledger.payments.filter(isBooked) }
}

/** The ledgers begin with the last financial year, so a day within it has less than twelve months' sales behind it. */
export function dsoOf(
  { today }: Company,
  { usedCredit, salesLast12Months }: Pick<Standing, 'usedCredit' | 'salesLast12Months'>,
  day: Day,
) {
  // Suppose last financial year began on 2024-04-01 and `day` is 2024-06-30: 91 days of sales are
  // on record. With 100,000 used and 200,000 sold the result is 46 days, where a fixed 365 would
  // give 183.
  const daysOfSales = Math.min(365, daysBetween(yearBefore(financialYearStart(today)), day) + 1)
  return Math.round(daysOfSales * share(usedCredit, salesLast12Months))
}

/** This financial year's sales to its customers of those lines. It walks the whole company: ask once for a territory. */
export function territorySalesOf(company: Company, territory: Territory, lobs: readonly string[]): number {
  const yearStart = financialYearStart(company.today)
  let sum = 0
  for (const customer of company.customers.values()) {
    // Territories are compared as objects, so pass the company's own and not a copy with the same
    // id. An empty `lobs` gives 0.
    if (customer.territory !== territory || !lobs.includes(customer.lob)) continue
    sum += sales(ledgerOf(company, customer).invoices, yearStart, company.today)
  }
  return sum
}

/** Payments settle the oldest invoices first. */
function openItemsOf(invoices: readonly Invoice[], paid: number, today: Day) {
  // Relies on the invoices running from oldest to newest. With invoices of 100, 50 and 70 and 120
  // paid, the first is settled and leaves 20, the second stays open for 30 and the third for 70.
  // One paid exactly is not listed, and money left at the end shows only in the negative
  // `outstanding`.
  const items: OpenItem[] = []
  let left = paid
  for (const invoice of invoices) {
    const amount = invoice.amount - left
    left = Math.max(0, -amount)
    if (amount > 0) items.push({ invoice, amount, daysOverdue: daysBetween(invoice.dueDate, today) })
  }
  return items
}

function ageingOf(items: readonly OpenItem[]) {
  const ageing: Ageing = { upTo30: 0, upTo60: 0, upTo90: 0, upTo180: 0, over180: 0 }
  for (const item of items) ageing[bandOf(item.daysOverdue)] += item.amount
  return ageing
}

/**
 * The upper bounds are included: 30 days is `upTo30` and 31 is `upTo60`. There is no band for
 * items not yet due, so they must be filtered out before.
 */
function bandOf(days: number): keyof Ageing {
  if (days <= 30) return 'upTo30'
  if (days <= 60) return 'upTo60'
  if (days <= 90) return 'upTo90'
  return days <= 180 ? 'upTo180' : 'over180'
}

function sales(invoices: readonly Invoice[], first: Day, last: Day) {
  return total(invoices.filter(({ date }) => date >= first && date <= last))
}

/**
 * A whole of zero or less gives 0, which keeps NaN and Infinity out of the figures, for instance
 * when nothing is outstanding.
 */
function share(part: number, whole: number) {
  return whole > 0 ? part / whole : 0
}

/**
 * Rounds to two decimals, so 1 of 3 is 33.33. It is not capped: a plan that is exceeded gives more
 * than 100.
 */
export function percent(part: number, whole: number) {
  return Math.round(share(part, whole) * 10_000) / 100
}
