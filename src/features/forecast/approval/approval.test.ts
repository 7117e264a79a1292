import { expect, test } from 'vitest'
import { signInAs } from '@/core/testing'
import type { LocationRow } from '@/filters/contract'
import { locationFilter } from '@/filters/FilterDao'
import type { PlannedSkuLine } from '../contract'
import type { SummaryReply, SummaryRow } from '../summary/contract'
import { offeredMonth, reopenRefusal } from '../summary/tasks'
import type { ApprovalView, LocationRow as Location } from './contract'
import { approvalColumns, approvalEdges, gridRowsOf, standingOf } from './figures'
import { FIRST_VIEW, THREE_MONTHS, menusOf } from './menus'
import { filterFieldsOf, firstLevelOf, saveRecordOf, submitRecordOf } from './requests'

const OVERALL: ApprovalView = { ...FIRST_VIEW, View_Type: 'OVERALL', Value_Type: 'QUANTITY' }

test.each<[Partial<ApprovalView>, string[]]>([
  [{}, []],
  [{ Achieve_Growth: 'SPLIT' }, ['N+1 Month', 'PRODUCT', 'CATEGORY', 'VALUE']],
  [{ Month_Type: 'NN' }, ['SPLIT']],
  [{ Product_Type: 'CATEGORY' }, ['APPROVE', 'SPLIT', 'CASES']],
  [{ Conversion: 'VALUE' }, ['APPROVE', 'SUMMARY APPROVAL', 'SPLIT']],
  [{ View_Type: 'DEFAULT' }, ['CATEGORY', 'VALUE']],
  [FIRST_VIEW, ['QUANTITY']],
])('the view %o hides %o', (settings, hidden) => {
  const view = { ...OVERALL, ...settings }
  const choices = menusOf(view, THREE_MONTHS).flatMap((menu) => menu.choices)
  expect(choices.filter(({ isHidden }) => isHidden?.(view)).map(({ text }) => text)).toEqual(hidden)
})

test.each<[Partial<ApprovalView>, string]>([
  [{}, 'Forecast Qty, AOPB Qty, Value On NRV, FC vs AOPB %'],
  [{ Achieve_Growth: 'GROWTH' }, 'Forecast Qty, LY Sales Qty, Value On NRV, FC vs LY Sales %'],
  [{ Achieve_Growth: 'SPLIT' }, 'Forecast Qty1, Forecast Qty2, Total, Value On NRV'],
  [{ Conversion: 'VALUE' }, 'Forecast Qty, AOPB Qty, Forecast Value, AOPB Value'],
  [{ Product_Type: 'PRODUCT' }, 'Forecast Qty, AOPB Qty, Value On NRV, FC vs AOPB %'],
])('the view %o has the headings %s', (settings, headings) => {
  const columns = approvalColumns({ ...OVERALL, ...settings })
  expect(columns.map(({ title }) => title).join(', ')).toBe(headings)
})

test.each([{}, { Material_Code: null, Is_Forecasted: null }, { Material_Code: 'M1' }])(
  'a location with sums instead of plans shows them, also with %j',
  (more) => {
    const sku = { Material_Product_Name: 'Vanvezor', AOPB_Percent: 95, Aopb_Nrv_Qty: 40, ...more }
    const rows = gridRowsOf([sku], FIRST_VIEW, approvalEdges({ redbar: 50, yellowbar: 75, greenbar: 100 }))
    expect(rows).toMatchObject([{ display_Name: 'Vanvezor', forecast: 40 }])
    expect(rows[0]!.code).toBe(more.Material_Code ?? undefined)
  },
)

test('plans that say null in place of false are as little forecast as others', () => {
  const line = { Material_Name: 'Vanvezor 1 L', Is_Forecasted: null } as unknown as PlannedSkuLine
  expect(gridRowsOf([line], FIRST_VIEW, approvalEdges({ redbar: 50, yellowbar: 75, greenbar: 100 }))).toEqual(
    [],
  )
})

test('amber runs from above the red threshold to below the green one, and no growth is green', () => {
  const edges = approvalEdges({ redbar: 85, yellowbar: 95, greenbar: 100 })
  expect([85, 86, 99, 100].map(edges.aopb)).toEqual(['Red', 'Amber', 'Amber', 'Green'])
  expect([-1, 0].map(edges.sales)).toEqual(['Red', 'Green'])
})

test.each([
  [99.9, '99.9%', 'amber'],
  ['99.996', '100%', 'green'],
  ['90%', '90%', 'amber'],
  [null, '–', undefined],
])('a location at %j per cent of its budget reads %s in %s', (NFC_vs_AOPB_Percent, text, tone) => {
  const edges = approvalEdges({ redbar: 85, yellowbar: 95, greenbar: 100 })
  const { figures } = standingOf({ NFC_vs_AOPB_Percent } as Location, 'N', 'AOPB', edges)
  expect(figures.at(-1)).toEqual({ caption: 'FC vs AOPB %', text, tone })
})

const TREE = ['11 1 201', '11 1 202', '11 2 203', '12 3 204'].map((path) => {
  const [Z_Id, S_Id, R_Id] = path.split(' ')
  return { Z_Id, S_Id, R_Id, T_Id: `${R_Id}1` } as LocationRow
})

const NO_CHOICE = { Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }

test.each([
  [{ Zone: '11,12' }, 'AllIndia', 'IN'],
  [{ Zone: '11' }, 'Zone', '11'],
  [{ Zone: '11', State: '1' }, 'Region', '201,202'],
  [{ Zone: '11', State: '1', Region: '201', Territory: '2011' }, 'Territory', '2011'],
])('a filter by %j asks for the %s %s', async (places, Location_Type, Location_Code) => {
  locationFilter.value = TREE
  const selection = { ...NO_CHOICE, ...places, products: 'P1', productCategory: '10' }
  const country = { Location_Type: 'AllIndia', Location_Code: 'IN' }
  const level = firstLevelOf({ Employee_Role: 'DS', Month: 'MAY', Year: '2027', ...country })
  expect(await filterFieldsOf(selection, level)).toEqual({
    Location_Type,
    Location_Code,
    Product: 'P1',
    Product_Category: '10',
  })
})

test('after a filter a save names what the filter chose, and a submit still the location that was opened', async () => {
  signInAs({ Employee_Code: 'E7' })
  locationFilter.value = TREE
  const level = firstLevelOf({
    Employee_Role: 'ZM',
    Location_Type: 'Zone',
    Location_Code: '11',
    Month: 'MAY',
    Year: '2027',
  })
  const selection = {
    Zone: '11',
    State: '1',
    Region: '201,202',
    Territory: 'NA',
    products: 'P1',
    productCategory: 'NA',
  }
  const request = { ...level.request, ...(await filterFieldsOf(selection, level)) }
  const saved = saveRecordOf(request, [
    { code: '1001', name: 'A', verdicts: ['approved', 'rejected'], reason: 'Low' },
    { code: '', name: '', verdicts: ['pending', 'pending'], reason: '' },
  ])
  expect(saved).toMatchObject({ Location_Type: 'Region', Location_Code: '201,202', Role: 'ZM' })
  expect(saved.Location_Detail).toEqual([{ Location_Code: '1001', Overall_Status: 3, Reject_Reason: 'Low' }])
  expect(submitRecordOf({ ...level, request })).toMatchObject({
    Location_Type: 'Zone',
    Employee_Parent_Location_Code: '11',
  })
})

test.each([
  ['1', 'may', 'MyPending', undefined],
  ['1', 'JUNE', 'MyPending', 'Period reopen for MAY - 2017'],
  ['1', 'JUNE', 'InProgress', undefined],
  ['0', 'JUNE', 'MyPending', undefined],
])(
  'with the reopen flag %s, a task of %s under %s is refused with %s',
  (Reopen_Flag, Month, list, refusal) => {
    const summary = {
      Reopen_Flag,
      Working_Month: 'MAY',
      Reopen_Month: 'MAY',
      Reopen_Year: '2017',
    } as SummaryReply
    expect(reopenRefusal({ Month } as SummaryRow, list, summary)).toBe(refusal)
  },
)

test.each([
  ['MAY', '2017', 'MAY 2017'],
  [null, null, 'JUNE 2018'],
])('with %s %s reopened, a new forecast is for %s', (Reopen_Month, Reopen_Year, offered) => {
  const summary = {
    Reopen_Flag: '1',
    Reopen_Month,
    Reopen_Year,
    Working_Month: 'JUNE',
    Working_Year: '2018',
  } as SummaryReply
  const { Month, Year } = offeredMonth(summary)
  expect(`${Month} ${Year}`).toBe(offered)
  expect(reopenRefusal({ Month: 'APR' } as SummaryRow, 'MyPending', summary)).toBe(
    `Period reopen for ${Month} - ${Year}`,
  )
})
