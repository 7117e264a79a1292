import { describe, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { recordFeedback } from '@/core/testing'
import { userData } from '@/core/user'
import type { UserRecord } from '@/core/userRecord'
import { categoryRequestOf } from '@/filters/LiquidityFilter'
import { isRegionLevel } from '@/planning/acting'
import { useDecisions, type Child } from '@/planning/decisions'
import { getLiquidityTrackingList } from '../LiquidityTrackingDao'
import type { ListRequest, LocationApprovalRow, StockLine, TrackingType } from './contract'
import { isShown, submitChecks, type Narrowing } from './listRows'
import * as Rules from './rules'
import { groupsOf, saveFault, valued } from './stockLines'

const line = (Distributor_Stock: string, Dealer_Stock: string, more?: Partial<StockLine>) =>
  ({
    Distributor_Stock,
    Dealer_Stock,
    Product_Name: 'Oril',
    Customer_Name: 'Patil Agro',
    ...more,
  }) as StockLine

test.each([
  ['', '', 400, '0', '0'],
  ['2.5', '1', 400, 3.5, '1,400'],
  ['999.4', '0', 1, 999.4, '999'],
  ['999.5', '0', 1, 999.5, '1,000'],
  ['0.1', '0.2', 411521.33, 0.3, '1,23,456'],
])(
  'stocks of %j and %j at %d are %j, worth %s',
  (distributor, dealer, L3_Price, Total_Stock, Channel_Stock_Value) => {
    expect(valued(line(distributor, dealer, { L3_Price }), true)).toMatchObject({
      Total_Stock,
      Channel_Stock_Value,
    })
  },
)

test.each<[TrackingType, StockLine[], string | undefined]>([
  ['Customer', [line('1', ''), line('', '')], 'You Need to fill Stock for at least one Customer.'],
  ['Product', [line('', '1')], '  Need to fill Stock for at least one Customer.'],
  ['Customer', [line('1', '1'), line('', '1'), line('1', '')], 'Enter Distributor Stock for Oril'],
  ['Product', [line('0', ''), line('1', '1')], 'Enter Dealer Stock for Patil Agro'],
  ['Customer', [line('0', '0'), line('', '')], undefined],
])('a save by %s, case %#', (type, lines, refusal) =>
  expect(saveFault({ lines, type })?.message).toBe(refusal),
)

test('a category gathers its lines wherever they stand', () => {
  const lines = ['A', 'B', 'A'].map((PC_Code) => line('', '', { PC_Code, PC_Name: `Kind ${PC_Code}` }))
  expect(groupsOf(lines, 'Customer').map((group) => group.detailListText)).toEqual(['Kind A(2)', 'Kind B(1)'])
})

test('customers of one name have their codes behind it', () => {
  const lines = [
    ['C1', 'Patil Agro'],
    ['C2', 'Om Agro'],
    ['C3', 'Patil Agro'],
  ].map(([Customer_Code, Customer_Name]) => line('', '', { Customer_Code, Customer_Name }))
  expect(groupsOf(lines, 'Product')[0]!.names).toEqual(['Patil Agro (C1)', 'Om Agro', 'Patil Agro (C3)'])
})

test.each([
  ['TI', '', 'type submit', 'view'],
  ['TI', '0', 'type submit', 'edit'],
  ['TI', '1', '', 'view'],
  ['RSM', '', 'type submit', 'view'],
  ['RSM', '0', 'type submit decide', 'edit'],
  ['RSM', '1', 'type decide close', 'edit'],
  ['RSM', '2', '', 'view'],
  ['RSM', '3', '', 'view'],
  ['ZM', '0', '', 'view'],
  ['ZM', '1', '', 'view'],
])('%s at %j may %j, and opens a product with %s', (role, status, rights, viewType) => {
  const { maySave: decide, maySubmit: close } = Rules.approvalRightsOf(role, status)
  const may = { type: Rules.isEnabled(role, status), submit: Rules.maySubmit(role, status), decide, close }
  expect(
    Object.entries(may)
      .flatMap(([right, has]) => (has ? right : []))
      .join(' '),
  ).toBe(rights)
  expect(Rules.viewTypeOf(role, status)).toBe(viewType)
})

test.each([[{}], [{ Overall_Status: null }], [{ Overall_Status: '' }]])(
  'a month that comes with %j can be counted',
  async (status) => {
    recordFeedback()
    vi.stubGlobal('fetch', async () => Response.json({ Code: 200, Data: { Customer_List: [], ...status } }))
    onTestFinished(() => void vi.unstubAllGlobals())
    const { Overall_Status } = await getLiquidityTrackingList({ Tracking_Type: 'Customer' } as ListRequest)
    expect(Rules.maySubmit('TI', Overall_Status)).toBe(true)
  },
)

test.each([
  ['Region', 0],
  ['Zone', 1],
  ['AllIndia', 2],
  ['State', 3],
])('from %s, the territories are %d steps down', (start, steps) => {
  expect([0, 1, 2, 3].findIndex((depth) => isRegionLevel(start, depth))).toBe(steps)
})

test('a save sends every row, with a reason only for a rejection', async () => {
  const row = (Location_Code: string, Status: string, Reject_Reason = ''): LocationApprovalRow => ({
    Location_Code,
    Location_Name: Location_Code,
    Status,
    Reject_Reason,
    Request_Code: '',
  })
  const visit = () =>
    useDecisions({
      flow: [],
      read: async () => [row('a', '0'), row('b', '0'), row('c', '1'), row('d', '3', 'old')],
      rowsOf: (rows) => rows,
      decisionOf: Rules.decisionOf,
      planOf: Rules.planOf,
      isSubmitted: () => true,
      mayDecide: () => true,
      decidesEarly: true,
      locksRejections: false,
      askRejection: async () => ({ verdict: 'rejected', reason: 'new' }),
      notAllApproved: '',
    })
  const decisions = effectScope().run(visit)!
  await decisions.open({})
  for (const position of [1, 1, 1, 2, 2, 3, 3]) await decisions.step(decisions.children[position]!)
  const sent = Rules.locationInformationOf(decisions.children)
  expect(sent.map((one) => one.Location_Status + one.Reject_Reason)).toEqual(['0', '1', '3new', '2'])
})

test.each([
  [null, false],
  [true, false],
  [false, true],
])(
  'the stock of an undecided territory that comes with Is_Submitted %j is said to be missing: %j',
  (flag, isMissing) => {
    const isSubmitted = Rules.hasSent({ Is_Submitted: flag })
    const children = [{ name: 'Nashik', isSubmitted }] as Child<unknown>[]
    expect(Rules.whyNoSubmit(children).includes('missing: Nashik')).toBe(isMissing)
  },
)

test.each([
  [['DS', 'Sales_Display'], 'Sales_Display'],
  [['Sales_Display', 'DS_IBEX'], 'Sales_Display'],
  [['RSM', 'Sales_Display'], undefined],
  [['DS', 'Sales_Display', 'VP'], undefined],
])('of the roles %j, %s is taken unasked', (roles, taken) => {
  expect(Rules.displayRoleOf(roles.map((Role) => ({ Role, Locations: [] })))?.Role).toBe(taken)
})

test.each([
  ['a b c', 'a b c', undefined],
  ['a B c D', 'a B c D', 'B'],
  ['a B c D', 'D', 'D'],
  ['a B c D', 'a c', 'B'],
])('of the rows %j, with %j on show, %s is the one to go on with', (all, onShow, next) => {
  const rows = all
    .split(' ')
    .map((Code) => ({ Code, Name: Code, lob: '', isEntered: Code === Code.toLowerCase() }))
  const shown = rows.filter(({ Code }) => onShow.split(' ').includes(Code))
  const [check] = submitChecks(rows, shown, 'Customer')
  expect(check?.path).toBe(next)
  // Entered meanwhile by somebody else, while a search hid the row.
  expect(check?.problem(rows.map((row) => ({ ...row, isEntered: true })))).toBeUndefined()
})

describe('the filter', () => {
  test.each([
    [[], 'NA'],
    [['01', '05'], '01,05'],
    [['01', '02', '05'], '01,02,03,05'],
  ])('asks for the categories of %j with %s', (chosen, LOB) => {
    const lobs = ['01', '02', '03', '05'].map((Id) => ({ Id, Title: Id }))
    userData.value = { LOB: lobs, Zone: [], Region: [], State: [], Territory: [] } as unknown as UserRecord
    expect(categoryRequestOf(chosen)).toEqual({ LOB })
  })

  test.each<[Narrowing, string[]]>([
    [{ lob: '01,02', ProductCategory: 'NA' }, ['Patil']],
    [{ lob: '01', ProductCategory: '20' }, ['Patil', 'Oril']],
    [{ lob: '05', ProductCategory: '10' }, []],
    [{ sought: 'ori ' }, ['Oril']],
  ])('%j leaves %j', (narrowing, names) => {
    const customer = { Code: '1', Name: 'Patil', lob: '01', isEntered: false }
    const rows = [customer, { ...customer, Name: 'Oril', lob: '05', category: '20' }]
    expect(rows.filter((row) => isShown(row, narrowing)).map(({ Name }) => Name)).toEqual(names)
  })
})
