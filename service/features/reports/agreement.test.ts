/*
 * Checks that the dashboard, the reports and the customers' own pages tell the same story about
 * the same money. The first test signs in as three accounts and compares each screen's totals with
 * the dashboard. The second compares a region with its territories, and the first territory with
 * its customers. Figures arrive already rounded, so comparisons go through expectSum, which allows
 * for that. Both tests share one running service.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import type { Figure } from '@/core/money'
import type { LabelledValue } from '@/features/reports/contract'
import { startService, type TestService } from '../../testing/testService'

let service: TestService
// Vitest takes a function returned by this hook for a teardown, so void drops the value of the
// assignment.
beforeAll(async () => void (service = await startService()))
afterAll(() => service.close())

const LAKH = 100_000
const EVERYWHERE = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
/**
 * April to March, a full financial year, with amounts in lakhs.
 */
const YEAR = {
  LOB: 'NA',
  TerritoryCode: 'NA',
  Divider: String(LAKH),
  FromMonth: 4,
  ToMonth: 3,
  Employee_Role: '',
}

const valuesOf = (list: LabelledValue[]) => list.map(({ Value }) => Value)

/** Each figure has been rounded to two decimals, and may be off by half of the last. */
function expectSum(parts: Figure[], whole: Figure) {
  // The whole is rounded as well, hence the one more: twelve months against a total may differ by
  // 13 × 0.005 = 0.065.
  expect(Math.abs(sumOf(parts, Number) - Number(whole))).toBeLessThanOrEqual((parts.length + 1) * 0.005)
}

test.each(['ti', 'rsm', 'rsm_ibex'])('%s reads the same sales and dues on every screen', async (account) => {
  const { post, user } = await service.signIn(account)
  const { Role: Employee_Role } = user
  const dashboard = (await post('Dashboard/GetDashboard', { ...EVERYWHERE, Employee_Role })).Data.YTD!.Main!
  const sales = (await post('SalesPerformance/GetPerformance', YEAR)).Data
  const products = (await post('ProductPerformance/GetPerformance', { ...YEAR, ProductCategory: 'NA' })).Data
  const accounts = (await post('AccountSummary/GetPerformance', { ...YEAR, CustomerCode: 'NA' })).Data

  // These sums are taken from rupees and divided by a lakh here, so that they compare with the
  // scaled reports. Each then counts as a single part in expectSum, however many customers went
  // into it.
  const inPortfolios = { Customer_YTD: 0, Customer_OS: 0, Customer_OD: 0 }
  for (const { Customer_Code } of (await post('Customer/GetCustomerList', EVERYWHERE)).Data
    .CustomerCollection) {
    const { Customer } = (await post('Customer/GetCustomer', { CustomerUID: Customer_Code, Employee_Role }))
      .Data.Customer
    for (const name of ['Customer_YTD', 'Customer_OS', 'Customer_OD'] as const)
      inPortfolios[name] += Number(Customer[name]) / LAKH
  }

  // Without this, an account with no customers would let the dues agree at zero and prove nothing.
  expect(inPortfolios.Customer_OS).toBeGreaterThan(0)
  expectSum([inPortfolios.Customer_YTD], dashboard.Main_Sales_Actual_Amt)
  expectSum([sales.Actual_Sales_Total], dashboard.Main_Sales_Actual_Amt)
  expectSum(valuesOf(sales.Actual_Sales), dashboard.Main_Sales_Actual_Amt)
  expectSum(valuesOf(products.Sales_Value), dashboard.Main_Sales_Actual_Amt)
  // The plan is compared with the sales report, whose own total stands for the year.
  expectSum(valuesOf(products.AOPB_Value), sales.AOPB_Total)
  expectSum([sales.Actual_Collections_Total], dashboard.Main_Collections_Actual_Amt)
  expectSum([sales.Returns_Total], dashboard.Main_Returns_Actual_Amt)
  for (const outstanding of [accounts.OS_Total, inPortfolios.Customer_OS])
    expectSum([outstanding], dashboard.Main_Dues_OS_Amt)
  for (const overdue of [accounts.OverDues_Total, inPortfolios.Customer_OD])
    expectSum([overdue], dashboard.Main_Dues_OD_Amt)
})

test("a region's report is the sum of its territories', and a territory's of its customers'", async () => {
  const { post, user } = await service.signIn('rsm')
  const salesIn = async (TerritoryCode: string) =>
    (await post('SalesPerformance/GetPerformance', { ...YEAR, TerritoryCode })).Data
  const region = await salesIn('NA')
  const territories = await Promise.all(user.Territory.map(({ Id }) => salesIn(Id)))

  // Only the first territory is broken down into customers, which is why territories[0] is the
  // whole in the last comparison.
  const list = await post('Customer/GetCustomerList', { ...EVERYWHERE, Territory: user.Territory[0]!.Id })
  const customers = await Promise.all(
    list.Data.CustomerCollection.map(({ Customer_Code }) =>
      post('CustomerTrendReport/GetPerformance', { ...YEAR, CustomerCode: Customer_Code }),
    ),
  )
  for (const name of [
    'Actual_Sales_Total',
    'AOPB_Total',
    'LFY_Actual_Sales_Total',
    'Actual_Collections_Total',
  ] as const) {
    // The tolerance grows with the number of territories, as each report was rounded on its own.
    expectSum(
      territories.map((report) => report[name]!),
      region[name]!,
    )
    expectSum(
      customers.map(({ Data }) => Data[name]!),
      territories[0]![name]!,
    )
  }
})
