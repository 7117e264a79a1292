import { afterAll, beforeAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import type { Figure } from '@/core/money'
import { signInAs } from '@/core/testing'
import { discountRequest } from '@/features/drilldown/discount/request'
import { reportRequest } from '@/features/drilldown/liquidity/requests'
import { firstQuery, type Query } from '@/features/drilldown/query'
import { liquidationColour, RAGCalculator } from '@/features/heatmaps/colours'
import type { HeatMapRequest } from '@/features/heatmaps/contract'
import { firstRequest } from '@/features/heatmaps/request'
import { startService, type TestService } from '../../testing/testService'
import { fetchWorkbook } from '../../testing/testWorkbooks'

let service: TestService
let manager: Awaited<ReturnType<TestService['signIn']>>
let request: HeatMapRequest

/** Only the user's rights are left to narrow it. */
const EVERYWHERE = { Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }

beforeAll(async () => {
  service = await startService()
  manager = await service.signIn('rsm')
  signInAs(manager.user)
  request = { ...firstRequest([]), ...EVERYWHERE, Location_Type: 'Territory', ValueType: 'Quantity' }
})
afterAll(() => service.close())

/** Each figure has been rounded to two decimals. */
function expectSum(parts: (Figure | null | undefined)[], whole: Figure | null | undefined) {
  expect(Math.abs(sumOf(parts, Number) - Number(whole))).toBeLessThanOrEqual((parts.length + 1) * 0.005)
}

test.each([
  ['HeatMap', 'Product', { ValueType: 'SALES_VS_AOPB', QtyType: 'Value' }],
  ['HeatMap', 'SKU', { ValueType: 'SALES_VS_AOPB', QtyType: 'Quantity' }],
  ['LiquidityPerformance', 'Product', { ValueType: 'Value' }],
  ['LiquidityPerformance', 'SKU', { ValueType: 'Quantity' }],
] as const)(
  '%s by %s: a cell is its row in both lists, and the row the sum of its months',
  async (map, Product_Type, view) => {
    const { post } = manager
    const asked = { ...request, ...view, Product_Type }
    const page = (await post(`${map}/GetHeatMapSummary`, asked)).Data
    const Location_Code = page.Locations[1]!.location_code
    const cells = page.Locations_dataArr[1]!.data_value
    const { Product, Material_Code, ...cell } = cells[0]!
    const Product_Code = Material_Code ?? Product

    const { ProductArr } = (await post(`${map}/GetProductDrillDown`, { ...asked, Product_Code })).Data
    const { LocationArr } = (await post(`${map}/GetLocationDrillDown`, { ...asked, Location_Code })).Data
    expect(ProductArr.find((row) => row.Location_Code === Location_Code)).toMatchObject(cell)
    expect(LocationArr.find((row) => row.Product_Code === Product_Code)).toMatchObject(cell)
    expect(LocationArr).toHaveLength(cells.length)

    const best = LocationArr.toSorted((a, b) => Number(b.Sales_Qty) - Number(a.Sales_Qty))[0]!
    const months = { ...asked, Location_Code, Product_Code: best.Product_Code }
    const { MonthArr } = (await post('LiquidityPerformance/GetMonthWiseDrillDown', months)).Data
    expectSum(
      MonthArr.map(({ Sales_Qty }) => Sales_Qty),
      best.Sales_Qty,
    )
  },
)

test("the pickers narrow the lists but not the map, and nobody sees another's territory", async () => {
  const { post, user } = manager
  const whole = (await post('HeatMap/GetHeatMapSummary', request)).Data
  const Product_Code = whole.Locations_dataArr[0]!.data_value[0]!.Product
  const Location_Code = whole.Locations[0]!.location_code
  const narrowed = { ...request, LocationArray: Location_Code, ProductArray: Product_Code }
  expect((await post('HeatMap/GetHeatMapSummary', narrowed)).Data).toEqual(whole)
  expect(
    (await post('HeatMap/GetProductDrillDown', { ...narrowed, Product_Code })).Data.ProductArr,
  ).toHaveLength(1)
  expect(
    (await post('HeatMap/GetLocationDrillDown', { ...narrowed, Location_Code })).Data.LocationArr,
  ).toHaveLength(1)

  const foreign = [...service.company.territories.keys()].find(
    (id) => !user.Territory.some(({ Id }) => Id === id),
  )!
  expect(
    (await post('HeatMap/GetLocationDrillDown', { ...request, Location_Code: foreign })).Data.LocationArr,
  ).toEqual([])
})

test('both maps show all three colours', async () => {
  const { post, user } = await service.signIn('zm')
  const asked = { ...request, Employee_Code: user.Employee_Code, Location_Type: 'Region' }
  const stocks = (await post('LiquidityPerformance/GetHeatMapSummary', asked)).Data.Locations_dataArr
  const sales = (await post('HeatMap/GetHeatMapSummary', asked)).Data.Locations_dataArr
  const colours = [
    stocks.flatMap(({ data_value }) =>
      data_value.map((cell) => liquidationColour(Number(cell.LiquidityPercentage), 85, 95)),
    ),
    sales.flatMap(({ data_value }) =>
      data_value.map(({ Sales_Qty, AOPB_Qty }) =>
        RAGCalculator(4, asked.To, +Sales_Qty, +AOPB_Qty, (100 * +Sales_Qty) / +AOPB_Qty, 85, 95),
      ),
    ),
  ]
  // In the year's first weeks too little has been invoiced for a product to be sure of the narrow amber band.
  expect(colours[0]).toEqual(expect.arrayContaining(['Red', 'Amber', 'Green']))
  expect(colours[1]).toEqual(expect.arrayContaining(asked.To === 4 ? ['Red'] : ['Red', 'Amber', 'Green']))
}, 60_000)

const liquidity = async (query: Query) =>
  (await manager.post('LiquidityTracking/GetLiquidityReport', reportRequest(query))).Data

const discountsOf = async (query: Query, Provisional_Level = 'Zone') =>
  (await manager.post('ProvisionalDiscount/GetPDSummary', discountRequest({ ...query, Provisional_Level })))
    .Data

test('a row of either report is the total of the level below it', async () => {
  const query: Query = {
    ...firstQuery(),
    FY: 'LFY',
    To: 3,
    types: ['Category', 'Territory', 'Product', 'Customer'],
  }
  let stock = await liquidity(query)
  let discounts = await discountsOf(query)
  while (query.path.length < 3) {
    const row = stock.Data[0]!
    const discountRow = discounts.Rows.find(({ Code }) => Code === row.Code)!
    query.path.push(row)
    stock = await liquidity(query)
    discounts = await discountsOf(query)
    for (const [title, measure] of Object.entries(row.Value_Data))
      expectSum([stock.Total[title]?.Value], measure?.Value)
    discountRow.Value_Data.forEach(({ Value }, place) => expectSum([discounts.Totals[place]!.Value], Value))
  }
})

test("a product's liquidation is the same on the map and in the report", async () => {
  const page = (
    await manager.post('LiquidityPerformance/GetHeatMapSummary', { ...request, Location_Type: 'Region' })
  ).Data
  const { Data } = await liquidity({ ...firstQuery(), types: ['Product'] })
  expect(
    Object.fromEntries(Data.map(({ Code, Value_Data }) => [Code, Value_Data['Liquidation %']?.Value])),
  ).toEqual(
    Object.fromEntries(
      page.Locations_dataArr[0]!.data_value.map((cell) => [
        `Product:${cell.Product}`,
        cell.LiquidityPercentage,
      ]),
    ),
  )
})

test("the gross sales are the sales report's, and a provisional level changes only what is sanctioned", async () => {
  const totalsAt = async (query: Query, level: string) =>
    Object.fromEntries(
      (await discountsOf(query, level)).Totals.map(({ Title, Value }) => [Title, Number(Value)]),
    )
  const year = {
    LOB: 'NA',
    TerritoryCode: 'NA',
    Divider: '1',
    FromMonth: 4,
    ToMonth: 3,
    Employee_Role: 'RSM',
  }
  const sales = (await manager.post('SalesPerformance/GetPerformance', year)).Data
  expectSum(
    sales.Actual_Sales.map(({ Value }) => Value),
    (await totalsAt(firstQuery(), 'Zone'))['Gross Sales *'],
  )

  const lastYear = { ...firstQuery(), FY: 'LFY', To: 3 }
  const [zone, region] = [await totalsAt(lastYear, 'Zone'), await totalsAt(lastYear, 'Region')]
  expectSum([zone.Actual, zone.Balance], zone.Sanctioned)
  expect(region.Actual).toBe(zone.Actual)
  expect(region.Sanctioned).toBeLessThan(zone.Sanctioned!)
})

test('the file of discounts has the columns that were asked for, in their order', async () => {
  const asked = discountRequest({ ...firstQuery(), Provisional_Level: 'Zone' })
  const download = (Columns: string) =>
    manager.post('ProvisionalDiscount/GetPDSummary_Excel', { ...asked, Columns })
  const { URL } = (await download('Balance,Name')).Data as { URL: string }
  const rows = (await fetchWorkbook(service, manager, URL))['By Territory']!
  expect(Object.keys(rows[0]!)).toEqual(['Balance (₹)', 'Balance %', 'Name'])
  expect(rows.at(-1)).toMatchObject({ Name: 'Total' })
  expect((await download('constructor')).Code).toBe(300)
})
