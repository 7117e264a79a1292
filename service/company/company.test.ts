/*
 * Checks the generated company as a whole: that it can be repeated, its size, the variety of its
 * customers, the arithmetic of their standing, and who may see whom. Most tests read one company
 * built for a fixed day. Those that change anything build their own, because customers and ledgers
 * are altered in place and a change to the shared one would reach later tests.
 */
import { describe, expect, it } from 'vitest'
import {
  addCustomer,
  createCompany,
  customersOf,
  employeeByEmail,
  holderOf,
  ledgerOf,
  locationRowsOf,
  maySee,
  standingOf,
  userRecordOf,
} from './index'
import type { Company, Invoice, Scope } from './index'
import { total } from './ledger'
import { itemAt } from './random'

/**
 * Months count from zero, so this is 15 July 2026, in the financial year that began on 1 April
 * 2026.
 */
const today = new Date(2026, 6, 15)
const company = createCompany(today)
const customers = [...company.customers.values()]

function account(name: string) {
  // Addresses are stored in lower case, so the capitals here make every lookup depend on
  // `employeeByEmail` ignoring case.
  const employee = employeeByEmail(company, `${name}@Tova.Example`)
  if (!employee) throw new Error(`No account ${name}`)
  return employee
}

function firstCustomer(of: Company) {
  return itemAt([...of.customers.values()], 0)
}

describe('the sample company', () => {
  it('is the same every time, whatever was done to another', () => {
    const changed = createCompany(today)
    const customer = firstCustomer(changed)
    customer.annualPlan *= 2
    // The plan is doubled before the ledger is first asked for. The ledger must still come out the
    // same, as it is made from the plan noted when the customer was added.
    expect(ledgerOf(changed, customer)).toEqual(ledgerOf(company, firstCustomer(company)))
    ledgerOf(changed, customer).payments.length = 0
    // Many blocks start from the same constant. Were it not copied for each customer, this reason
    // would turn up in the fresh company too.
    for (const { block } of changed.customers.values()) if (block) block.reason = 'Changed'

    const fresh = createCompany(today)
    // Leaves out the territory, so that only the customer's own facts are compared.
    const facts = (of: Company) =>
      JSON.stringify([...of.customers.values()], (key, value: unknown) =>
        key === 'territory' ? undefined : value,
      )
    // Comparing to a boolean first keeps a failure from printing two texts of ten thousand
    // customers each.
    expect(facts(fresh) === facts(company)).toBe(true)
    expect(facts(fresh).includes('Changed')).toBe(false)
    expect(fresh.employees).toEqual(company.employees)
    expect(ledgerOf(fresh, firstCustomer(fresh)).payments).not.toEqual([])
  })

  it('is as large as a real one', () => {
    const { zones, states, regions, territories, depots, products, materials } = company
    expect([zones.length, states.length, regions.length, territories.size]).toEqual([4, 16, 60, 300])
    expect([depots.size, customers.length, products.length]).toEqual([25, 10_000, 120])
    expect(Math.abs(materials.size - 600)).toBeLessThan(30)
  })

  it("has names that aren't tidy, where the demonstration seller meets them", () => {
    const own = customersOf(company, account('ti'))
    // Namesakes must all share one name and one line, which is why the set of both together has a
    // single member.
    const namesakes = own.filter(({ name }) => own.filter((one) => one.name === name).length > 1)
    expect(new Set(namesakes.map(({ name, lob }) => `${name} ${lob}`)).size).toBe(1)
    expect(own.filter(({ name }) => name.includes(','))).toHaveLength(1)
    expect(own.filter(({ name }) => /^\p{Script=Devanagari}/u.test(name))).toHaveLength(1)

    const { initiative, product } = company.padTargets[0]!
    const names = [initiative, product.name, product.crops[0]!.name]
    expect(names.every((name) => name.includes(','))).toBe(true)
    expect(product).toMatchObject({ lob: '01', category: { name: 'Herbicides' } })
  })

  it('has well-formed PANs, each once, and GSTINs that match PAN and state', () => {
    // A GSTIN is checked as the state's code, the PAN, `1Z` and one closing character. Customers
    // without one pass on their PAN alone.
    const malformed = customers.filter(
      ({ pan, gstin, territory }) =>
        !/^[A-Z]{5}\d{4}[A-Z]$/.test(pan) ||
        (gstin && !new RegExp(`^${territory.state.gstCode}${pan}1Z[0-9A-Z]$`).test(gstin.number)),
    )
    expect(malformed.map(({ code }) => code)).toEqual([])
    expect(new Set(customers.map(({ pan }) => pan)).size).toBe(customers.length)
  })

  // Besides the usual day, these are the first day of a financial year and a leap day, where sums
  // over years go wrong most easily.
  it.each([today, new Date(2027, 3, 1), new Date(2028, 1, 29)])(
    'shows every kind of customer on %s',
    (day) => {
      const built = createCompany(day)
      // The employees come from the shared company and the customers from `built`, so access has
      // to be matched by ids, not by identical objects.
      for (const employee of [account('ti'), account('ti_ibex')]) {
        for (const LOB of employee.lobs) {
          const kinds = customersOf(built, employee, { LOB }).flatMap((customer) => {
            const { outstanding, overdue } = standingOf(built, customer)
            return [
              `balance ${Math.sign(outstanding)}`,
              `overdue ${overdue > 0}`,
              `verified ${customer.gstin?.verified}`,
              `allowed ${customer.block?.allowsNewOrders}`,
            ]
          })
          // Eleven in all: a balance above, at or below zero; overdue or not; a GSTIN verified,
          // unverified or absent; a block that allows orders, one that doesn't, or none.
          expect(new Set(kinds).size, `line ${LOB}`).toBe(3 + 2 + 3 + 3)
        }
      }
    },
  )
})

describe('standingOf', () => {
  it('gives the sums of invoices and payments, which are in order and not in the future', () => {
    // Days are written year first, so they sort as text. The last entry has no successor and is
    // held against today, which rules out future dates.
    const inOrder = (entries: { date: string }[]) =>
      entries.every(({ date }, i) => date <= (entries[i + 1]?.date ?? company.today))
    const wrong = customers.filter((customer) => {
      const { invoices, payments } = ledgerOf(company, customer)
      const standing = standingOf(company, customer)
      const invoiced = total(invoices.flatMap(({ lines }) => lines))
      // Nothing is rounded here. The sales line also fails if an invoice is older than the last
      // financial year, since it would be in neither sum.
      return (
        standing.outstanding !== invoiced - total(payments) ||
        standing.salesYtd + standing.salesLastFy !== invoiced ||
        total(standing.openItems) !== standing.usedCredit ||
        !inOrder(invoices) ||
        !inOrder(payments)
      )
    })
    expect(wrong.map(({ code }) => code)).toEqual([])
  })

  it('settles the oldest invoices first and starts the year in April', () => {
    const own = createCompany(today)
    const { territory } = firstCustomer(own)
    const customer = addCustomer(own, { name: 'Asha Agro', lob: '05', territory, creditLimit: 1000 })
    expect(own.customers.size).toBe(10_001)
    expect(customer.depot).toBe(territory.vessaDepot)
    // With no sales yet, `dso` must come out as 0 and not as the result of a division by zero.
    expect(standingOf(own, customer)).toMatchObject({ outstanding: 0, dso: 0, availableCredit: 1000 })

    const invoice = (date: string, dueDate: string, amount: number): Invoice => ({
      number: date,
      date,
      dueDate,
      amount,
      lines: [],
    })
    // The entries are pushed into the ledger's own arrays, so `standingOf` has to work from their
    // present content and not from its earlier answer.
    const { invoices, payments } = ledgerOf(own, customer)
    invoices.push(
      invoice('2025-07-15', '2025-08-15', 100),
      invoice('2026-03-31', '2026-05-15', 200),
      invoice('2026-04-01', '2026-06-15', 400),
      invoice('2026-06-15', '2026-07-15', 800),
    )
    payments.push({ number: '1', date: '2026-05-01', mode: 'UPI', amount: 150 })
    // The payment of 150 clears the first invoice and 50 of the second. That leaves 150 + 400 +
    // 800 = 1350, of which 800 falls due today and isn't overdue yet. The 150 is 61 days late and
    // so just past `upTo60`, while the 400 is exactly 30 days late and still in `upTo30`. Sales a
    // year earlier count up to and including the same day, hence 100. Used credit is 1350 of 1000,
    // and what is available stops at 0.
    expect(standingOf(own, customer)).toMatchObject({
      outstanding: 1350,
      overdue: 550,
      ageing: { upTo30: 400, upTo60: 0, upTo90: 150 },
      daysOverdue: 61,
      salesYtd: 1200,
      salesLastFy: 300,
      salesLastFyYtd: 100,
      availableCredit: 0,
      usedCreditPct: 135,
    })
  })
})

describe('employees', () => {
  const { territory } = firstCustomer(company)

  it('have one address each, and every role has its account in one branch', () => {
    expect(new Set(company.employees.map(({ email }) => email)).size).toBe(company.employees.length)
    for (const role of new Set(company.employees.map((employee) => employee.role))) {
      // Two employees hold DS for this territory, and the one with the role's own address must be
      // found, not the one at `display`.
      expect(holderOf(company, role, territory.id)).toBe(account(role.replace(' ', '_')))
    }
    for (const name of ['first', 'inactive', 'notices']) {
      expect(userRecordOf(company, account(name)).Region).toEqual(
        userRecordOf(company, account('rsm')).Region,
      )
      expect(account(name).active).toBe(name !== 'inactive')
    }
  })

  it('see only their own territories and lines', () => {
    expect(customersOf(company, account('ds'))).toHaveLength(10_000)
    const own = customersOf(company, account('ti'))
    expect(own).toEqual(customers.filter((customer) => maySee(account('ti'), customer)))
    // The first shares the territory but not the lines, the second the lines but not the
    // territory. Either difference alone must keep a customer out of sight.
    expect(
      own.some((customer) => maySee(account('ti_ibex'), customer) || maySee(account('first'), customer)),
    ).toBe(false)

    const rows = locationRowsOf(company, account('ti'))
    expect(new Set(rows.map((row) => row.T_Id))).toEqual(new Set([territory.id]))
    expect(new Set(rows.map((row) => row.D_Id === row.D_Vessa_Id))).toEqual(new Set([true, false]))
  })

  // `NA` leaves a level open, which gives the manager's whole region of 5. Of the three
  // territories listed, one lies outside it and is dropped without an error.
  it.each<[Scope, number]>([
    [{ LOB: 'NA', Zone: 'NA' }, 5],
    [{ Territory: '1001,1002,1300' }, 2],
    [{ Zone: '12' }, 0],
    [{ LOB: '03' }, 0],
    [{ State: '' }, 0],
  ])('narrow their customers by %o to %i territories', (scope, count) => {
    const found = customersOf(company, account('rsm'), scope)
    expect(new Set(found.map((customer) => customer.territory)).size).toBe(count)
  })
})
