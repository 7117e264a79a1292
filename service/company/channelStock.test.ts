/*
 * Checks that channel stock rolls forward: a month opens with what the one before closed with, and
 * a span of months adds up to its single months. Both tests work on a small area of a company
 * built for them, so a count set in one cannot show in the other.
 */
import { expect, test } from 'vitest'
import {
  channelStockBy,
  channelStockOf,
  createCompany,
  figuresOf,
  fiscalMonths,
  aYearEarlier,
  setClosingStock,
  type Month,
} from '.'

function sample() {
  const company = createCompany()
  const area = { territories: [...company.territories.values()].slice(0, 3), lobs: ['01', '02', '05'] }
  return { company, area, months: aYearEarlier(fiscalMonths(company)) }
}

test('each month opens with the closing stock of the last, and sells what the sales reports say', () => {
  const { company, area, months } = sample()
  const monthly = months.map((month) => channelStockOf(company, { ...area, months: [month] }))
  // Dropping the first month shifts the index by one, so `last` points at the month before.
  monthly
    .slice(1)
    .forEach(({ opening }, last) => expect(opening.value).toBeCloseTo(monthly[last]!.closing.value))

  const year = channelStockOf(company, { ...area, months })
  expect(year.sales.value).toBeCloseTo(figuresOf(company, { ...area, months }).sales.value, 1)
  expect(year.liquidation.quantity).toBeCloseTo(
    monthly.reduce((sum, one) => sum + one.liquidation.quantity, 0),
  )
  expect(year.distributor.quantity + year.dealer.quantity).toBeCloseTo(year.closing.quantity)
  // Keyed by material, so no pack can hide a negative figure behind another's surplus.
  for (const pack of channelStockBy(company, { ...area, months: months.slice(6, 7) }, (one) => one).values())
    expect(pack.liquidation.quantity).toBeGreaterThanOrEqual(0)
})

test('a count takes the place of the seeded closing stock, and the next month opens with it', () => {
  const { company, area, months } = sample()
  const [counted, next] = months.slice(8) as [Month, Month]
  const stocked = channelStockBy(company, { ...area, months: [counted] }, ({ product }, customer) => ({
    product,
    customer,
  }))
  // Each key is a new object, so every material has an entry of its own and the first names a
  // product in stock.
  const { product, customer } = [...stocked.keys()][0]!
  const stockIn = (month: Month) =>
    channelStockOf(company, { ...area, customer, months: [month], packs: (pack) => pack.product === product })

  setClosingStock(customer, product, counted, { distributor: 70, dealer: 30 })
  expect(stockIn(counted).distributor.quantity).toBeCloseTo(70)
  expect(stockIn(counted).dealer.quantity).toBeCloseTo(30)
  expect(stockIn(next).opening.quantity).toBeCloseTo(100)
})
