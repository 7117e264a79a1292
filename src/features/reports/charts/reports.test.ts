import { readFileSync } from 'node:fs'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { recordFeedback, signInAs } from '@/core/testing'
import type { ChartDescription } from '@/ui/charts/series'
import * as LastFYSalesDataDao from '../LastFYSalesDataDao'
import { getdata as getProductData } from '../ProductPerformanceDao'
import { getSalesData } from '../SalesPerformanceDao'
import { lastYearBlocks, productBlocks, salesBlocks } from './blocks'
import { ownYear } from './requests'

const own = (...keys: string[]) => keys.map((Id) => ({ Id, Title: Id }))
const listOf = (...values: number[]) => values.map((Value, i) => ({ Label: `M${i + 1}`, Value }))
const answerWith = (Data: unknown, Code = 200) =>
  vi.stubGlobal('fetch', async () => Response.json({ Code, Data }))

let told: string[]
beforeEach(() => {
  told = recordFeedback()
  signInAs({ Role: 'RSM' })
})
afterEach(() => vi.unstubAllGlobals())

test.each([
  ['TI', own('01', '05'), own('7'), { LOB: '01,05', TerritoryCode: '7', Divider: '100000' }],
  ['RSM', own('01'), own('7', '8'), { LOB: '01', TerritoryCode: '7,8', Divider: '100000' }],
  ['ZM', own('01'), [], { LOB: '01', TerritoryCode: 'NA', Divider: '10000000' }],
  ['DS', [], [], { LOB: 'NA', TerritoryCode: 'NA', Divider: '10000000' }],
  ['Guest', [], [], { LOB: 'NA', TerritoryCode: 'NA', Divider: '100000' }],
])('%s asks for the whole year in his own scope and scale', (Role, LOB, Territory, scope) => {
  signInAs({ Role, LOB, Territory })
  expect(ownYear()).toEqual({ ...scope, FromMonth: 4, ToMonth: 3, Employee_Role: Role })
})

describe('the sales table', () => {
  async function tableOf(Data: object) {
    answerWith(Data)
    return salesBlocks(await getSalesData(ownYear()))[0]!.table!
  }

  test.each([
    [[1.25, 2.5], ['3.75']],
    [[1, 2], ['3.00']],
    [[3.14159], ['3.14']],
    [[], []],
  ])('lists %j as received, and closes with %j', async (sales, totals) => {
    const { rows, closing } = await tableOf({ Actual_Sales: listOf(...sales) })
    expect(rows.map((row) => row.sales)).toEqual(sales)
    expect(closing.map((row) => row.sales)).toEqual(totals)
  })

  test('joins two charts by position, whatever the length of their series', async () => {
    const { rows, closing } = await tableOf({
      Actual_Sales: listOf(1, 2),
      AOPB: listOf(10),
      Forecast: listOf(20, 21),
      LFY_Actual_Sales: listOf(30, 31, 32),
    })
    expect([...rows, ...closing]).toEqual([
      { label: 'M1', sales: 1, target: 10, Forecast: 20, FySales: 30 },
      { label: 'M2', sales: 2, Forecast: 21, FySales: 31 },
      { label: 'TOTAL', sales: '3.00', target: '10.00', Forecast: '41.00', FySales: '61.00' },
    ])
  })

  test('has no forecast for a seller', async () => {
    signInAs({ Role: 'TI' })
    expect(Object.keys((await tableOf({ Actual_Sales: [] })).headers)).toEqual([
      'label',
      'sales',
      'target',
      'FySales',
    ])
  })
})

describe("last year's sales", () => {
  test('the table closes with the totals and percentages as received, also without a point', async () => {
    const totals = {
      AOPB_Total: 20,
      Actual_Sales_Total: 17,
      LFY_Actual_Sales_Total: 34,
      Actual_Collections_Total: 9,
    }
    answerWith({ Actual_Sales: [], ...totals, AOPB_Percent: 85, LFY_Actual_Sales_Percent: 50 })
    const [sales] = lastYearBlocks(await LastFYSalesDataDao.getdata({ ...ownYear(), CustomerCode: '1' }))
    expect(sales!.table).toMatchObject({
      rows: [],
      closing: [
        { label: 'Total', aobp: 20, sales: 17, LFYSales: 34, collection: 9 },
        { label: '% Curr Sales', aobp: '85%', LFYSales: '50%' },
      ],
    })
  })

  test('a percentage that the service could not give is a dash, and one of 0 stays', async () => {
    answerWith({ Actual_Sales: [], AOPB_Percent: null, LFY_Actual_Sales_Percent: 0 })
    const [sales] = lastYearBlocks(await LastFYSalesDataDao.getdata({ ...ownYear(), CustomerCode: '1' }))
    expect(sales!.figures![0]!.figure).toBe('–')
    expect(sales!.table!.closing[1]).toMatchObject({ aobp: '–', LFYSales: '0%' })
  })

  test('a refused trend request gives its reason, and then that it failed', async () => {
    answerWith('Not today.', 300)
    const request = { From_Date: '', To_Date: '', Customer_Code: '1', Email: '' }
    await expect(LastFYSalesDataDao.ReportRequest(request)).rejects.toThrow()
    await vi.waitFor(() => expect(told).toEqual(['Not today.', 'Problem in Submiting ..']))
  })
})

describe('on all tabs of the performance reports', () => {
  const MEANINGS: Record<string, string[]> = {
    yellow: ['Sales', 'Collection', 'Returns', 'This FY'],
    blue: ['AOPB', 'Target'],
    violet: ['Forecast'],
    pink: ['Last FY', 'Last FY Collection'],
    grey: ['FY Sales', 'Gross Sales'],
  }
  const theme = readFileSync(new URL('../../../ui/theme.css', import.meta.url), 'utf8')

  function lightnessOf(color: string) {
    const hex = new RegExp(`--chart-${color}: #(..)(..)(..);`).exec(theme)!.slice(1)
    const [red, green, blue] = hex.map((part) => (parseInt(part, 16) / 255) ** 2.2)
    return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05
  }

  /** From top to bottom. */
  const barsOf = ({ data }: ChartDescription) =>
    data.flatMap(({ legendText, color, dataPoints }) =>
      legendText
        ? { name: legendText, color: color! }
        : dataPoints.map(({ label, color }) => ({ name: label!, color: color! })),
    )

  test('a colour has one meaning, and neighbours differ in lightness', async () => {
    const totals = ['Actual_Sales', 'AOPB', 'Forecast', 'LFY_Actual_Sales', 'Actual_Collections']
    const others = ['Target_Collections', 'Returns', 'Gross_Sales']
    const figures = Object.fromEntries([...totals, ...others].map((name) => [`${name}_Total`, 1]))
    answerWith({ Actual_Sales: [], Sales_Value: [], ...figures })
    const blocks = [
      ...salesBlocks(await getSalesData(ownYear())),
      ...productBlocks(await getProductData({ ...ownYear(), LOB: '01', ProductCategory: 'U' })),
    ]
    const charts = blocks.flatMap(({ charts }) => charts.map(({ chart }) => barsOf(chart)))
    expect(charts).toHaveLength(12)
    for (const { name, color } of charts.flat()) expect(MEANINGS[color]).toContain(name)
    for (const bars of charts) {
      const steps = bars.slice(1).map((bar, i) => lightnessOf(bar.color) / lightnessOf(bars[i]!.color))
      for (const step of steps) expect(Math.max(step, 1 / step)).toBeGreaterThan(1.5)
    }
  })
})
