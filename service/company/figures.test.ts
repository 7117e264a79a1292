import { describe, expect, it } from 'vitest'
import {
  aYearEarlier,
  addCustomer,
  collectionsOf,
  createCompany,
  customersIn,
  duesOf,
  figuresBy,
  figuresOf,
  fiscalMonths,
  ledgerOf,
  monthsToDate,
  newCustomersOf,
  setForecast,
  standingOf,
  territorySalesOf,
} from './index'
import type { Company, Figures, Standing } from './index'
import { total } from './ledger'
import { itemAt } from './random'

const sum = (values: number[]) => values.reduce((a, b) => a + b, 0)

function firstRegion(company: Company) {
  const territories = [...company.territories.values()].filter(({ region }) => region === company.regions[0])
  return { territories, lobs: ['01', '02', '05'] }
}

describe.each([
  ['31 March', new Date(2027, 2, 31), 12],
  ['1 April', new Date(2026, 3, 1), 1],
  ['1 January', new Date(2027, 0, 1), 10],
])('the figures on %s', (_day, today, monthsSoFar) => {
  const company = createCompany(today)
  const area = firstRegion(company)
  const customers = customersIn(company, area)
  const ofStandings = (pick: (standing: Standing) => number) =>
    sum(customers.map((customer) => pick(standingOf(company, customer))))
  const year = fiscalMonths(company)

  it('are the sums of the ledgers, the standings and the annual plans', () => {
    const months = monthsToDate(company)
    expect(months).toHaveLength(monthsSoFar)
    expect(figuresOf(company, { ...area, months }).sales.value).toBe(ofStandings((s) => s.salesYtd))
    expect(sum(area.territories.map((territory) => territorySalesOf(company, territory, area.lobs)))).toBe(
      ofStandings((s) => s.salesYtd),
    )
    const lastYear = figuresOf(company, { ...area, months: aYearEarlier(year) })
    expect(lastYear.sales.value).toBe(ofStandings((s) => s.salesLastFy))
    expect(figuresOf(company, { ...area, months: year }).aopb.value).toBeCloseTo(
      sum(customers.map(({ annualPlan }) => annualPlan)),
    )
    expect(collectionsOf(company, { ...area, months: [...aYearEarlier(year), ...year] }).actual).toBe(
      total(customers.flatMap((customer) => ledgerOf(company, customer).payments)),
    )
    expect(duesOf(company, area)).toMatchObject({
      outstanding: ofStandings((s) => s.outstanding),
      overdue: ofStandings((s) => s.overdue),
    })
  })

  it('add up to the same whole, however they are divided', () => {
    const all = { ...area, months: year }
    const whole = figuresOf(company, all)
    const divisions: Figures[][] = [
      area.territories.map((territory) => figuresOf(company, { ...all, territories: [territory] })),
      area.lobs.map((lob) => figuresOf(company, { ...all, lobs: [lob] })),
      year.map((month) => figuresOf(company, { ...all, months: [month] })),
      customers.map((customer) => figuresOf(company, { ...all, customer })),
      company.categories.map((one) =>
        figuresOf(company, { ...all, packs: (p) => p.product.category === one }),
      ),
      [...figuresBy(company, all, ({ product }) => product).values()],
    ]
    for (const parts of divisions) {
      for (const measure of ['sales', 'aopb', 'forecast', 'returns'] as const) {
        expect(sum(parts.map((part) => part[measure].value))).toBeCloseTo(whole[measure].value)
        expect(sum(parts.map((part) => part[measure].quantity))).toBeCloseTo(whole[measure].quantity)
      }
    }
  })
})

describe('the figures', () => {
  const today = new Date(2027, 2, 15)

  it('show products short of their plan and beyond it, and a plan beyond March', () => {
    const company = createCompany(today)
    const area = firstRegion(company)
    const byProduct = figuresBy(company, { ...area, months: monthsToDate(company) }, ({ product }) => product)
    const achieved = [...byProduct.values()].map(({ sales, aopb }) => sales.value / aopb.value)
    expect(achieved.filter((share) => share < 0.7).length).toBeGreaterThan(9)
    expect(achieved.filter((share) => share > 1).length).toBeGreaterThan(9)
    const next = figuresOf(company, { ...area, months: ['2027-06'] })
    expect([next.sales.value, next.aopb.value > 0, next.forecast.value > 0]).toEqual([0, true, true])
  })

  it('take a submitted plan for the forecast of its territory, lines and month alone', () => {
    const company = createCompany(today)
    const territory = itemAt(firstRegion(company).territories, 1)
    const planned = { territories: [territory], lobs: ['01'], months: ['2027-04'] }
    const others = () => [
      figuresOf(company, { ...planned, months: ['2027-05'] }),
      figuresOf(company, { ...planned, lobs: ['02'] }),
    ]
    const before = others()
    const bought = figuresBy(company, planned, (pack) => pack)
    const packs = [...company.materials.values()].filter(({ lob }) => lob === '01')
    const known = packs.find((pack) => bought.has(pack))!
    const unknown = packs.find((pack) => !bought.has(pack))!

    const quantities = new Map([[known.code, 40]]).set(unknown.code, 25)
    setForecast(company, { territory, lobs: ['01'], month: '2027-04' }, quantities)
    expect(figuresOf(company, planned).forecast.quantity).toBeCloseTo(65)
    expect(figuresBy(company, planned, (pack) => pack).get(unknown)?.forecast.quantity).toBeCloseTo(25)
    expect(others()).toEqual(before)
  })

  it('follow a changed annual plan and a new customer', () => {
    const company = createCompany(today)
    const all = { ...firstRegion(company), months: fiscalMonths(company) }
    const { aopb } = figuresOf(company, all)
    const { actual } = newCustomersOf(company, all)
    const customer = itemAt(customersIn(company, all), 0)

    customer.annualPlan += 500_000
    expect(figuresOf(company, all).aopb.value).toBeCloseTo(aopb.value + 500_000)
    addCustomer(company, { name: 'New', lob: '02', territory: customer.territory, annualPlan: 200_000 })
    expect(figuresOf(company, all).aopb.value).toBeCloseTo(aopb.value + 700_000)
    expect(newCustomersOf(company, all).actual).toBe(actual + 1)
  })
})
