/*
 * Checks that one submitted forecast gives the same figure in the reports that show it, by
 * territory and by depot. A seller's account writes the plan and a second account reads the
 * reports, all against one running service. The test reads the figures first, saves a draft that
 * must change nothing, then submits and compares them again. Quantities and values are kept apart
 * because each group has its own expected number.
 */
import { afterAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { signInAs } from '@/core/testing'
import { firstMapRequest } from '@/features/dispatch/availability/request'
import { firstRequest as firstDispatchRequest } from '@/features/dispatch/request'
import { SKU_VIEW } from '@/features/forecast/grid/view'
import { firstRequest as firstHeatRequest } from '@/features/heatmaps/request'
import { WEEKS } from '@/filters/weeks'
import { calendarMonth, employeeByEmail, figuresOf, monthOf, yearOf } from '../../company'
import { addressOf, startService } from '../../testing/testService'
import { offeredDepots } from '../orders/depots'
import { ordersOf } from '../orders/newOrder/newOrder'
import { monthFields } from './ladder'

const AT = 'ForecastPLanning_atProductLevel'
const service = await startService()
afterAll(service.close)

// This account plans the present month, which every report reaches on any day: in March, the next is next year's.
const [seller, reader] = [await service.signIn('roles'), await service.signIn('ds')]
signInAs(reader.user)
const { company } = service
const { post, user } = reader
/**
 * The plan and the reports must ask for the same month, so the request's month fields and the
 * calendar month are both derived from this one.
 */
const month = monthOf(company.today)
const calendar = calendarMonth(month)
/**
 * The territory comes from the seller's TI role, not from his main one, and planRequest therefore
 * sends that role too.
 */
const Territory = seller.user.OtherRoleLoc.find(({ Role }) => Role === 'TI')!.Locations[0]!.Id
const territory = company.territories.get(Territory)!
/**
 * Depot reports cover all the territories of this depot, which is why the test has to add the
 * neighbours' forecast to its own.
 */
const { depot } = territory
const sku = company.materials.get('300101')!
const period = { From: calendar, To: calendar }

/**
 * Identifies one plan. The save, the submit and the later reading of the price all spread it, so
 * they can't drift to different plans.
 */
const planRequest = {
  Territory_Code: Territory,
  ...monthFields(month),
  Employee_Code: seller.user.Employee_Code,
  Employee_Role: 'TI',
}

/**
 * Reads every territory report afresh at each call, so that results from before and after a step
 * can be compared as whole objects.
 */
async function reportsOfTerritory() {
  const scope = { LOB: sku.lob, TerritoryCode: Territory, Divider: '1', Employee_Role: user.Role }
  const months = { ...scope, FromMonth: calendar, ToMonth: calendar }
  const map = {
    ...firstHeatRequest([]),
    ...period,
    LOB: sku.lob,
    Territory,
    Location_Type: 'Territory' as const,
  }
  // The heat map needs the unit stated. Its summary is asked for in quantities here, while the
  // drill-down by location below overrides QtyType to get values.
  const inKilograms = { ...map, ValueType: 'SALES_VS_AOPB', QtyType: 'Quantity' }
  const row = { ...inKilograms, Location_Code: Territory, Product_Code: sku.product.code }

  const report = await post(`${AT}/AdhocReport`, {
    Employee_Code: user.Employee_Code,
    Employee_Role: user.Role,
    LOB: sku.lob,
    Conversion: 'KGLTR',
    Zone: 'NA',
    Region: 'NA',
    Territory,
    Current_Month: calendar,
    Current_Year: Number(yearOf(month)),
  })
  const sales = await post('SalesPerformance/GetPerformance', months)
  const products = await post('ProductPerformance/GetPerformance', { ...months, ProductCategory: 'U' })
  const cells = await post('HeatMap/GetHeatMapSummary', inKilograms)
  // With QtyType "Value" the field Forecast_Qty holds money, which is why this list is read with
  // quantityOf and yet stands among the values.
  const list = await post('HeatMap/GetLocationDrillDown', { ...row, QtyType: 'Value' })
  const byMonth = await post('LiquidityPerformance/GetMonthWiseDrillDown', row)

  // The reports' figures may come as text, so they are converted before they are summed; adding
  // strings would join them.
  const quantityOf = ({ Forecast_Qty }: { Forecast_Qty?: unknown }) => Number(Forecast_Qty)
  return {
    quantities: {
      report: sumOf(report.Data, quantityOf),
      heatMap: sumOf(cells.Data.Locations_dataArr[0]!.data_value, quantityOf),
      byMonth: sumOf(byMonth.Data.MonthArr, quantityOf),
    },
    values: {
      report: sumOf(report.Data, ({ Value }) => Number(Value)),
      salesPerformance: Number(sales.Data.Forecast_Total),
      productPerformance: Number(products.Data.Forecast[0]!.Value),
      heatMapList: sumOf(list.Data.LocationArr, quantityOf),
    },
  }
}

/**
 * Reads the same SKU for the whole depot. Two figures come over HTTP, the third from a direct call
 * of offeredDepots.
 */
async function reportsOfDepot() {
  const request = { ...firstDispatchRequest(), ...period, LOB: sku.lob, Depot_Code: depot.id }
  const plan = await post('DispatchPlanning/GetMaterialInformation', {
    ...request,
    ...{
      Employee_Code: user.Employee_Code,
      Year: Number(yearOf(month)),
      Week: WEEKS[0]!.days,
      Material_Code: sku.code,
    },
  })
  const list = await post('DispatchPlanning/Get_X_Axis_DrillDown', {
    ...firstMapRequest(request),
    X_Axis: 'DEPOT',
    Y_Axis: 'SKU',
    Depot: depot.id,
    Selected_label: depot.id,
    Drill_type: 'X_Axis',
    IsTotal: false,
    XArray: 'NA',
    YArray: sku.code,
  })

  // Any seeded order serves as a template. Its customer is replaced by one of this depot and its
  // lines by a single line of the SKU, so the first product offered is the one under test.
  const [sample] = ordersOf(company).values()
  const customer = [...company.customers.values()].find((one) => one.depot === depot)!
  const [offered] = await offeredDepots(
    { company, user: employeeByEmail(company, addressOf('ds'))! },
    { ...sample!, customer, lines: [{ ...sample!.lines[0]!, Material_Code: sku.code }] },
  )
  return {
    weeklyPlan: Number(plan.Data.Material_List_Info[0]!.Information.RFC),
    heatMap: Number(list.Data.ListArr[0]!.RFC),
    changeOfDepot: Number(offered!.Products[0]!.Forecast),
  }
}

/** Some reports round to whole numbers. */
function expectAll(figures: Record<string, number>, expected: number) {
  // Rounding to a whole number moves a figure by up to 0.5, and the last 0.01 leaves room for
  // floating-point error: 80,000.5 passes for 80,000, but 80,001 fails. The report's name is the
  // message, so a failure tells which report differs.
  for (const [name, figure] of Object.entries(figures))
    expect(Math.abs(figure - expected), name).toBeLessThanOrEqual(0.51)
}

test('a forecast shows in every report that has it, from its submission on', async () => {
  const before = await reportsOfTerritory()
  // The part of the depot's forecast that this test doesn't touch: the same SKU and month in the
  // depot's other territories. It is worked out from the company's data, not from a report, so it
  // is independent of what is compared with it.
  const ofNeighbours = figuresOf(company, {
    territories: [...company.territories.values()].filter((one) => one.depot === depot && one !== territory),
    lobs: [sku.lob],
    months: [month],
    packs: (pack) => pack === sku,
  }).forecast.quantity
  // Read before too, so that nothing seeded at first use can go stale unnoticed.
  expect((await reportsOfDepot()).heatMap).toBeLessThan(ofNeighbours + 70_000)

  // Both steps send the same quantities, so the only thing that can change the reports between
  // them is the kind of save.
  const send = (Save_Type: 'SAVE' | 'SUBMIT') =>
    seller.post(`${AT}/SaveOfflineForecast`, {
      ...planRequest,
      Save_Type,
      Request_Code: '',
      Product_Details: [],
      Material_Details: [
        { Material_Code: sku.code, NForecast_Qty1: 50_000, NForecast_Qty2: 30_000, NNForecast_Qty: 5 },
      ],
    })
  expect((await send('SAVE')).Code).toBe(200)
  // A draft must not show anywhere, so all seven figures have to be exactly those from before.
  expect(await reportsOfTerritory()).toEqual(before)

  expect((await send('SUBMIT')).Code).toBe(200)
  const plan = await seller.post(`${AT}/GetPlannedMaterial`, { ...planRequest, ...SKU_VIEW })
  // The expected value uses the price that the plan itself shows, so the reports must value the
  // quantity as the seller sees it.
  const { NPrice } = plan.Data.Material_Detail.find(({ Material_Code }) => Material_Code === sku.code)!
  const { quantities, values } = await reportsOfTerritory()
  // 50,000 and 30,000 are the two parts of this month. The 5 belong to the following month and
  // must not be counted in.
  expectAll(quantities, 80_000)
  expectAll(values, 80_000 * Number(NPrice))
  expectAll(await reportsOfDepot(), ofNeighbours + 80_000)
}, 120_000)
