import { afterAll, beforeAll, expect, test } from 'vitest'
import { Config } from '@/core/Config'
import { signInAs } from '@/core/testing'
import type { ListRequest, MapRequest } from '@/features/dispatch/availability/contract'
import { cellOf, RAGCalculator } from '@/features/dispatch/availability/figures'
import { firstMapRequest } from '@/features/dispatch/availability/request'
import { firstRequest } from '@/features/dispatch/request'
import { narrowedTo, TOTAL_IDS } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import { figuresOf, monthsToDate } from '../../company'
import { startService, type TestService } from '../../testing/testService'

let service: TestService
let manager: Awaited<ReturnType<TestService['signIn']>>
let first: MapRequest

beforeAll(async () => {
  service = await startService()
  manager = await service.signIn('zm')
  signInAs(manager.user)
  first = firstMapRequest(firstRequest())
})
afterAll(() => service.close())

async function listOf(request: MapRequest, Drill_type: keyof Axes, id: string, choices = {}) {
  const asked: ListRequest = {
    ...request,
    ...narrowedTo(request[Drill_type], id),
    Drill_type,
    IsTotal: id === 'TOTAL',
    Selected_label: id,
    XArray: 'NA',
    YArray: 'NA',
    ...choices,
  }
  return (await manager.post(`DispatchPlanning/Get_${Drill_type}_DrillDown`, asked)).Data.ListArr
}

test.each<Partial<MapRequest>>([
  { X_Axis: 'DEPOT', Y_Axis: 'PRODUCT', Pct_Type: 'SUPPLY_VS_RFC' },
  { X_Axis: 'SKU', Y_Axis: 'ZONE', Pct_Type: 'SALES_VS_RFC', Conversion: 'CASES' },
  { X_Axis: 'MONTH', Y_Axis: 'PRODUCT', Pct_Type: 'STOCKOUT_VS_RFC', Value_Type: 'VALUE' },
  { X_Axis: 'PRODUCT', Y_Axis: 'WEEK', Pct_Type: 'SALES_VS_RFC' },
])('a cell is its row in the lists of both its labels: %j', async (view) => {
  const request = { ...first, ...view }
  const page = (await manager.post('DispatchPlanning/GetHeatMap', request)).Data
  for (const [axis, label] of [
    ['X_Axis', page.X_Axis_Labels[0]!],
    ['X_Axis', page.X_Axis_Labels[1]!],
    ['Y_Axis', page.Y_Axis_Labels[1]!],
  ] as const) {
    const rows = await listOf(request, axis, label.Id)
    expect(rows).not.toEqual([])
    for (const { X_Axis_Id, Y_Axis_Id, ...row } of rows) {
      const cell = page.Cells.find((one) => one.X_Axis_Id === X_Axis_Id && one.Y_Axis_Id === Y_Axis_Id)
      expect(cell).toEqual({ X_Axis_Id, Y_Axis_Id, ...cellOf(row, request.Pct_Type) })
    }
  }
})

test("a product's sales and RFC at a depot are its territories', and its stock the depot's", async () => {
  const { company } = service
  const depot = company.depots.get(firstRequest().Depot_Code)!
  const row = (await listOf(first, 'X_Axis', depot.id)).find(({ Sales }) => Sales)!
  const packs = [...company.materials.values()].filter(({ product }) => product.code === row.Y_Axis_Id)
  const { sales, forecast } = figuresOf(company, {
    territories: [...company.territories.values()].filter((territory) => territory.depot === depot),
    lobs: [first.LOB],
    months: monthsToDate(company),
    packs: (pack) => packs.includes(pack),
  })
  expect(row.Sales).toBeCloseTo(sales.quantity, 1)
  expect(row.RFC).toBeCloseTo(forecast.quantity, 1)
  expect(row.Stock).toBeCloseTo(
    packs.reduce((sum, { code }) => sum + (depot.stock.get(code)?.current ?? 0), 0),
  )

  const chosen = await listOf(first, 'X_Axis', depot.id, { YArray: `0000000000,${row.Y_Axis_Id}` })
  expect(chosen).toEqual([row])
})

test('the sample has depots that run short, and no month is supplied far beyond its RFC', async () => {
  const cellsOf = async (changes: Partial<MapRequest>) =>
    (await manager.post('DispatchPlanning/GetHeatMap', { ...first, ...changes })).Data.Cells
  const colours = (await cellsOf({ Pct_Type: 'STOCKOUT_VS_RFC' })).map((cell) =>
    RAGCalculator(cell, 'STOCKOUT_VS_RFC', Config.DispatchPlanningRAGSettings),
  )
  expect(new Set(colours)).toEqual(new Set(['Red', 'Amber', 'Green']))

  const totals = (await cellsOf({ X_Axis: 'MONTH' })).filter((cell) => cell.Y_Axis_Id === TOTAL_IDS.Y_Axis)
  expect(Math.max(...totals.map(({ Pct }) => Number(Pct)))).toBeLessThan(125)
})

test('a foreign depot has no figures, and unknown axes are refused', async () => {
  const foreign = [...service.company.depots.keys()].filter(
    (id) => !manager.user.Depot.some(({ Id }) => Id === id),
  )
  const ask = (changes: Partial<MapRequest>) =>
    manager.post('DispatchPlanning/GetHeatMap', { ...first, ...changes })
  expect((await ask({ Zone: 'NA', Depot: foreign.join() })).Data.Cells).toEqual([])
  expect((await ask({ X_Axis: 'constructor' })).Code).toBe(300)
  expect((await ask({ Y_Axis: 'MONTH' })).Code).toBe(300)
})
