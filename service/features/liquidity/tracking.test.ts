import { afterAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { signInAs } from '@/core/testing'
import { reportRequest } from '@/features/drilldown/liquidity/requests'
import { firstQuery } from '@/features/drilldown/query'
import { firstRequest } from '@/features/heatmaps/request'
import type { StockLine, TrackingType } from '@/features/liquidity/tracking/contract'
import { trackedItem } from '@/features/liquidity/tracking/rules'
import { totalStockOf, totalsOf, valued } from '@/features/liquidity/tracking/stockLines'
import { firstMapRequest } from '@/features/pad/performance/request'
import { narrowedTo } from '@/ui/heatmap/axes'
import { addMonths, monthOf } from '../../company'
import { demoPlaceOf } from '../../server/places'
import { startService } from '../../testing/testService'

const service = await startService()
afterAll(service.close)

const [ti, rsm, zm] = [await service.signIn('ti'), await service.signIn('rsm'), await service.signIn('zm')]
type Account = typeof ti
const territory = demoPlaceOf(service.company)
const region = territory.parent!
const NOW = monthOf(service.company.today)

const at = ({ user }: Account, { code, level } = territory, month = NOW) => ({
  Employee_Code: user.Employee_Code,
  Employee_Role: user.Role,
  Location_Code: code,
  Location_Type: level,
  Month: String(Number(month.slice(5))),
  Year: month.slice(0, 4),
  Device_UID: '',
})

const list = (Tracking_Type: TrackingType = 'Customer') =>
  ti.post('LiquidityTracking/GetTrackingList', {
    ...at(ti),
    Territory_Code: territory.code,
    LOB: '01',
    Tracking_Type,
  })

async function linesOf(type: TrackingType, code: string) {
  const request = { ...at(ti), ...trackedItem(type, code), View_Type: 'add' }
  const { Data } = await ti.post('LiquidityTracking/GetStockDetail', request)
  return [...Data.Product_List, ...Data.Customer_List]
}

async function totalsAt(place = territory, month = NOW) {
  const request = { ...at(rsm, place, month), ...trackedItem('Customer', 'NA') }
  return totalsOf((await rsm.post('LiquidityTracking/GetCustomerProductDetail', request)).Data.Product_List)
}

function save(
  who: Account,
  type: TrackingType,
  line: StockLine,
  Distributor_Stock: string,
  Dealer_Stock = '1',
  Save_Type: 'SAVE' | 'UPDATE' = 'SAVE',
) {
  const lines = [valued({ ...line, Distributor_Stock, Dealer_Stock }, true)]
  return who.post('LiquidityTracking/SaveStock', {
    ...at(who),
    ...trackedItem(type, type === 'Customer' ? line.Customer_Code : line.Product_Code),
    Save_Type,
    Channel_Stock_Value: 0,
    ...(type === 'Customer' ? { Product_List: lines } : { Customer_List: lines }),
  })
}

const submit = () =>
  ti.post('LiquidityTracking/SubmitTerritory', { ...at(ti), Tracking_Type: 'Customer', Request_Code: '' })

const decide = (who: Account, Save_Type: 'SAVE' | 'SUBMIT', own: string, others = '2') =>
  who.post('LiquidityTracking/SaveApprovalDetail', {
    ...at(who, region),
    Save_Type,
    DEVICE_UID: '',
    Location_Information: region.children.map((child) => ({
      Location_Code: child.code,
      Location_Status: child === territory ? own : others,
      Reject_Reason: '',
      Request_Code: '',
    })),
  })

async function standing() {
  const { Data } = await rsm.post('LiquidityTracking/GetApprovalDetail', at(rsm, region))
  const rows = Data.List.slice(0, 2).map(({ Status }) => Status)
  return { month: (await list()).Data.Overall_Status, rows, region: Data.Overall_Status }
}

/** The territory's products, in every report that tells of their stock or their liquidation. */
async function liquidationReports() {
  signInAs(ti.user)
  const byProduct = reportRequest({ ...firstQuery(), types: ['Product'] })
  const map = { ...firstRequest([]), ValueType: 'Quantity', Location_Code: territory.code }
  const pad = { ...firstMapRequest(), ...narrowedTo('Territory', territory.code), XArray: 'NA', YArray: 'NA' }
  const report = (await ti.post('LiquidityTracking/GetLiquidityReport', byProduct)).Data
  const page = (await ti.post('LiquidityPerformance/GetHeatMapSummary', map)).Data
  const { LocationArr } = (await ti.post('LiquidityPerformance/GetLocationDrillDown', map)).Data
  const { ListArr } = (await ti.post('PAD/Get_PAD_DrillDown', { ...pad, Drill_type: 'X_Axis' })).Data
  const months = { ...map, Product_Code: first.Product_Code }
  const { MonthArr } = (await ti.post('LiquidityPerformance/GetMonthWiseDrillDown', months)).Data
  return { report, cells: page.Locations_dataArr[0]!.data_value, LocationArr, MonthArr, padRows: ListArr }
}

const customers = (await list()).Data.Customer_List
const [first, second] = (await linesOf('Customer', customers[0]!.Customer_Code)) as [StockLine, StockLine]
const uncounted = await liquidationReports()

// One month's life: each test goes on from the one before.

test.each([
  ['letters', 'a', '1'],
  ['a negative stock', '-1', '1'],
  ['half a line', '1', ''],
])('%s is refused, and begins no month', async (_, distributor, dealer) => {
  expect((await save(ti, 'Customer', first, distributor, dealer)).Code).toBe(300)
  expect((await list()).Data.Overall_Status).toBe('')
})

test("an update from the month's view begins the month, and leaves its tracking type open", async () => {
  await save(ti, 'Product', first, '4', '1', 'UPDATE')
  const [byCustomer, byProduct] = [await list('Customer'), await list('Product')]
  expect(byCustomer).toMatchObject({ Code: 200, Data: { Overall_Status: '0' } })
  const entered = [...byCustomer.Data.Customer_List, ...byProduct.Data.Product_List].filter(
    ({ Is_Submitted }) => Is_Submitted,
  )
  expect(entered).toMatchObject([{ Product_Code: first.Product_Code }])
})

test("a save replaces the customer's stocks, shows by product, and fixes the tracking type", async () => {
  await save(ti, 'Customer', second, '9')
  await save(ti, 'Customer', first, '2.5')
  const counted = (await linesOf('Product', first.Product_Code)).filter(totalStockOf)
  expect(counted).toEqual([{ ...first, Distributor_Stock: '2.5', Dealer_Stock: '1' }])
  expect((await totalsAt()).stock).toBe(3.5)
  expect(await list('Product')).toEqual({ Code: 300, Data: expect.stringContaining('tracked by customer') })
})

test("a region is the sum of its territories, and opens with last month's count", async () => {
  const [whole, parts] = [
    await totalsAt(region),
    await Promise.all(region.children.map((one) => totalsAt(one))),
  ]
  for (const total of ['opening', 'sales', 'stock', 'Total_Channel_Stock'] as const)
    expect(whole[total]).toBeCloseTo(
      sumOf(parts, (part) => part[total]),
      1,
    )
  expect(whole.opening).toBeCloseTo((await totalsAt(region, addMonths(NOW, -1))).stock, 1)
})

test('a month is neither submitted with a row missing, nor decided on before that', async () => {
  const refused = [await submit(), await decide(rsm, 'SAVE', '2'), await decide(rsm, 'SAVE', '3')]
  expect([...refused, await decide(rsm, 'SUBMIT', '0')].map(({ Code }) => Code)).toEqual([300, 300, 300, 300])
  expect(await standing()).toEqual({ month: '0', rows: ['0', '1'], region: '0' })
})

test('once submitted, only its regional manager changes or rejects it', async () => {
  for (const { Customer_Code } of customers.slice(1))
    await ti.post('LiquidityTracking/SaveNoStock', { ...at(ti), ...trackedItem('Customer', Customer_Code) })
  await submit()
  expect(await standing()).toEqual({ month: '1', rows: ['1', '1'], region: '1' })
  const saves = [await save(ti, 'Product', first, '5'), await save(zm, 'Product', first, '5')]
  const decisions = [await decide(ti, 'SAVE', '2'), await decide(zm, 'SAVE', '2')]
  expect([...saves, ...decisions].map(({ Code }) => Code)).toEqual([300, 403, 403, 403])
  expect((await save(rsm, 'Product', first, '6')).Code).toBe(200)

  await decide(rsm, 'SAVE', '3')
  expect((await decide(rsm, 'SAVE', '1')).Code).toBe(200)
  expect(await standing()).toEqual({ month: '1', rows: ['1', '2'], region: '1' })

  await decide(rsm, 'SAVE', '3')
  await save(ti, 'Customer', first, '7')
  expect([await decide(rsm, 'SAVE', '2'), await decide(rsm, 'SAVE', '3')].map(({ Code }) => Code)).toEqual([
    300, 200,
  ])
  expect(await standing()).toEqual({ month: '0', rows: ['3', '2'], region: '0' })
})

test("the region's submit makes the count the report's closing stock, for good", async () => {
  await submit()
  await decide(rsm, 'SAVE', '2')
  expect(await liquidationReports()).toEqual(uncounted)
  await decide(rsm, 'SUBMIT', '2')
  expect(await standing()).toEqual({ month: '2', rows: ['2', '2'], region: '2' })
  signInAs(ti.user)
  const { Total } = (await ti.post('LiquidityTracking/GetLiquidityReport', reportRequest(firstQuery()))).Data
  expect(Number(Total['Closing Stock Qty']?.Value)).toBeCloseTo(8)
  expect(Number(Total['Closing Stock Value']?.Value)).toBeCloseTo((await totalsAt()).Total_Channel_Stock, 0)
  expect((await save(rsm, 'Product', first, '1')).Code).toBe(300)
})

test("the approved count shows in the liquidation heat map, its lists and PAD's liquidity too", async () => {
  const { report, cells, LocationArr, MonthArr, padRows } = await liquidationReports()
  const liquidated = new Map<string, number>()
  for (const row of LocationArr) {
    const counted = row.Product_Code === first.Product_Code ? 8 : 0
    const available = Number(row.Opening_Qty) + Number(row.Sales_Qty)
    const cell = cells.find(({ Product }) => Product === row.Product_Code)!
    const { Value_Data } = report.Data.find(({ Title }) => Title === row.Product_Name)!
    expect(row.Closing_Qty).toBeCloseTo(counted)
    expect(cell.LiquidityPercentage).toBeCloseTo((100 * (available - counted)) / available, 0)
    expect(Value_Data['Liquidation Qty']?.Value).toBeCloseTo(available - counted, 1)
    liquidated.set(row.Product_Name, available - counted)
  }
  expect(MonthArr.at(-1)!.Closing_Qty).toBeCloseTo(8)
  expect(padRows).not.toEqual(uncounted.padRows)
  for (const { Y_Axis_Id, Liq_Conversion } of padRows)
    expect(Liq_Conversion).toBeCloseTo(liquidated.get(Y_Axis_Id) ?? 0, 1)
})

test('the sample months fill all four lists', async () => {
  const { Data } = await zm.post('LiquidityTracking/RequestSummary', at(zm))
  expect(Object.values(Data).map((rows) => rows.length > 0)).toEqual([true, true, true, true])
})
