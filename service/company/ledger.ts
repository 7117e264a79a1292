import { addDays, daysBetween, financialYearStart, yearBefore } from './days'
import { priceAt } from './organisation'
import { createRandom } from './random'
import type { Random } from './random'
import type { Company, Customer, Day, Depot, Invoice, InvoiceLine, Ledger, Material, Payment } from './types'

/** What a customer's payments come to: more than is owed, all of it, all that is due, or less. */
export type Balance = 'advance' | 'settled' | 'current' | 'overdue'

/** A copy of the customer's terms, so that changing them later cannot rewrite a past not yet written out. */
export interface History {
  customerCode: string
  today: Day
  balance: Balance
  annualPlan: number
  creditDays: number
  depot: Depot
  range: readonly Material[]
}

const paymentModes = ['NEFT', 'NEFT', 'RTGS', 'Cheque', 'UPI'] as const

/** Always the same object for a customer: what is added to it shows in the customer's standing. */
export function ledgerOf(company: Company, customer: Customer): Ledger {
  const entry = company.ledgers.get(customer.code) ?? { invoices: [], payments: [] }
  const ledger = typeof entry === 'function' ? entry() : entry
  company.ledgers.set(customer.code, ledger)
  return ledger
}

export function createLedger(history: History): Ledger {
  const random = createRandom(`ledger ${history.customerCode}`)
  const invoices = createInvoices(random, history)
  return { invoices, payments: createPayments(random, history, invoices) }
}

function createInvoices(random: Random, history: History): Invoice[] {
  const { today, creditDays } = history
  const gap = random.int(30, 55)
  const usualAmount = ((history.annualPlan * gap) / 365) * random.between(0.6, 1.15)
  const span = daysBetween(yearBefore(financialYearStart(today)), today)

  // The newest invoice is younger than the shortest credit period, so there is always one not yet due.
  const ages: number[] = []
  for (let age = random.int(0, 25); age <= span; age += gap + random.int(-15, 15)) ages.push(age)

  return ages.reverse().map((age, i) => {
    const lines = createLines(random, history, usualAmount * random.between(0.6, 1.4))
    return {
      number: documentNumber('9', history.customerCode, i),
      date: addDays(today, -age),
      dueDate: addDays(today, creditDays - age),
      lines,
      amount: total(lines),
    }
  })
}

function createLines(random: Random, { range, depot }: History, amount: number): InvoiceLine[] {
  const materials: Material[] = []
  for (let draws = random.int(1, 3); draws > 0; draws--) {
    const material = random.pick(range)
    if (!materials.includes(material)) materials.push(material)
  }
  return materials.map((material) => {
    const price = priceAt(depot, material)
    const cases = Math.max(1, Math.round(amount / materials.length / price / material.conversionFactor))
    const quantity = cases * material.conversionFactor
    return { material, quantity, price, amount: quantity * price }
  })
}

function createPayments(random: Random, history: History, invoices: Invoice[]): Payment[] {
  const { today, balance, creditDays } = history
  const payments: Payment[] = []
  const daysToPay = balance === 'overdue' ? creditDays + random.int(10, 40) : creditDays - random.int(0, 20)

  function pay(date: Day, amount: number) {
    const number = documentNumber('6', history.customerCode, payments.length)
    payments.push({ number, date, mode: random.pick(paymentModes), amount })
  }

  const paid = invoices.slice(0, paidCount(random, history, invoices))
  for (const invoice of paid) {
    const age = daysBetween(invoice.date, today)
    pay(addDays(invoice.date, Math.min(daysToPay, Math.floor(age * 0.9))), invoice.amount)
  }

  const oldestUnpaid = invoices[paid.length]
  if (balance === 'advance') pay(today, random.int(2, 30) * 5000)
  if (balance === 'overdue' && oldestUnpaid && random.chance(0.5)) {
    const lastPaidOn = payments.at(-1)?.date ?? ''
    const date = lastPaidOn > oldestUnpaid.dueDate ? lastPaidOn : oldestUnpaid.dueDate
    pay(date, Math.floor(oldestUnpaid.amount * random.between(0.2, 0.7)))
  }
  return payments
}

function paidCount(random: Random, { balance, today }: History, invoices: Invoice[]) {
  if (balance === 'advance' || balance === 'settled') return invoices.length
  const due = invoices.filter((invoice) => invoice.dueDate < today).length
  if (balance === 'current') return due
  return Math.max(0, due - random.pick([1, 1, 1, 2, 2, 3, 5]))
}

export function documentNumber(series: string, customerCode: string, index: number) {
  return series + customerCode + String(index + 1).padStart(3, '0')
}

export function total(entries: readonly { amount: number }[]): number {
  return entries.reduce((sum, entry) => sum + entry.amount, 0)
}
