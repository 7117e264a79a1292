import { afterAll, beforeAll, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { signInAs } from '@/core/testing'
import type { MapRequest, PerformanceRow } from '@/features/pad/performance/contract'
import { COMPARISONS } from '@/features/pad/performance/figures'
import { firstMapRequest } from '@/features/pad/performance/request'
import { isTotalId, narrowedTo } from '@/ui/heatmap/axes'
import type { Axes } from '@/ui/heatmap/axesContract'
import { channelStockOf, figuresOf, monthsToDate } from '../../company'
import { startService, type TestService } from '../../testing/testService'

let service: TestService
let manager: Awaited<ReturnType<TestService['signIn']>>
let first: MapRequest

beforeAll(async () => {
  service = await startService()
  manager = await service.signIn('rsm')
  signInAs(manager.user)
  first = firstMapRequest()
})
afterAll(() => service.close())

async function listOf(request: MapRequest, Drill_type: keyof Axes, id: string) {
  const drill = { Drill_type, isTotal: isTotalId(id), XArray: 'NA', YArray: 'NA' }
  const asked = { ...request, ...narrowedTo(request[Drill_type], id), ...drill }
  return (await manager.post('PAD/Get_PAD_DrillDown', asked)).Data.ListArr
}

const sum = (rows: PerformanceRow[], member: keyof PerformanceRow) =>
  sumOf(rows, (row) => Number(row[member]))

test.each<Partial<MapRequest>>([
  { X_Axis: 'Territory', Y_Axis: 'PRODUCT', PCSL_Type: 'PAD_VS_PAD_TARGET' },
  { X_Axis: 'CROP', Y_Axis: 'Region', PCSL_Type: 'PAD_VS_BRENVIK_MI', Value_Type: 'VALUE' },
  { X_Axis: 'MONTH', Y_Axis: 'CROP', PCSL_Type: 'POTENTIAL_SALES_VS_SALES' },
  { X_Axis: 'Territory', Y_Axis: 'MONTH', PCSL_Type: 'POTENTIAL_SALES_VS_LIQUIDITY' },
])('a cell is its row in the lists of both its labels, the totals too: %j', async (view) => {
  const request = { ...first, ...view }
  const page = (await manager.post('PAD/GetPadHeatMap', request)).Data
  for (const axis of ['X_Axis', 'Y_Axis'] as const) {
    for (const { Id } of page[`${axis}_Labels`].slice(0, 3)) {
      const rows = await listOf(request, axis, Id)
      expect(rows).not.toEqual([])
      for (const { X_Axis_Id, Y_Axis_Id, ...row } of rows) {
        const cell = page.Cells.find((one) => one.X_Axis_Id === X_Axis_Id && one.Y_Axis_Id === Y_Axis_Id)
        expect(cell).toEqual({ X_Axis_Id, Y_Axis_Id, pct: row[COMPARISONS[request.PCSL_Type].member] })
      }
    }
  }
})

test("an initiative's acres are the dashboard's, however they are divided; its market is the same every month", async () => {
  const query = {
    ...first,
    Zone_Code: 'NA',
    State_Code: 'NA',
    Region_Code: 'NA',
    Territory_Code: 'NA',
    Initiative_Name: 'NA',
  }
  const { PadData } = (await manager.post('PAD/GetPADDashboardData', query)).Data
  const { Initiative_Name, Actual, Target } = PadData.find((initiative) => Number(initiative.Target))!
  const by = (Y_Axis: string) =>
    listOf({ ...first, Y_Axis, Initiative: `ALL,${Initiative_Name}` }, 'X_Axis', 'TOTAL')
  const [products, crops, months] = [await by('PRODUCT'), await by('CROP'), await by('MONTH')]
  for (const rows of [products, crops, months]) {
    expect(sum(rows, 'Pad_Actual')).toBeCloseTo(Number(Actual), 0)
    expect(sum(rows, 'Pad_Target')).toBeCloseTo(Number(Target), 0)
    expect(sum(rows, 'Sales')).toBeCloseTo(sum(products, 'Sales'), 0)
  }
  for (const { Brenvik_Mi } of months) expect(Brenvik_Mi).toBeCloseTo(sum(products, 'Brenvik_Mi'), 0)
})

test("a product's sales and liquidation in a territory are those of the other heat maps", async () => {
  const { company } = service
  const territory = company.territories.get(manager.user.Territory[0]!.Id)!
  const rows = await listOf({ ...first, X_Axis: 'Territory' }, 'X_Axis', territory.id)
  expect(rows).not.toEqual([])
  for (const row of rows) {
    const selection = {
      territories: [territory],
      lobs: manager.user.LOB.map(({ Id }) => Id),
      months: monthsToDate(company),
      packs: ({ product }: { product: { name: string } }) => product.name === row.Y_Axis_Id,
    }
    expect(row.Sales).toBeCloseTo(figuresOf(company, selection).sales.quantity, 1)
    expect(row.Liq_Conversion).toBeCloseTo(channelStockOf(company, selection).liquidation.quantity, 1)
  }

  const foreign = [...company.territories.keys()].find(
    (id) => !manager.user.Territory.some(({ Id }) => Id === id),
  )!
  const everywhere = { ...first, Zone: 'NA', State: 'NA', Region: 'NA', X_Axis: 'Territory' }
  expect(await listOf(everywhere, 'X_Axis', foreign)).toEqual([])
})
