import { describe, expect, test } from 'vitest'
import { formatRupees } from '@/core/money'
import { atLeastOnePack, createCartArray, emptyCart, linesOf, productLook, type CartProduct } from './cart'
import { planProblem } from './collectionPlan'
import type { DiscountRecord, SalesOrderRecord, ScheduleRow, StoredLine } from './contract'
import { calcDiscount, calculateCartTotal, pricedStoredLine } from './pricing'
import { joinedDepots, ownDepot, processSplitData, splitProblem, stocksByLine } from './split'

const level = (n: number, unit: string | null, amount: string, description = 'Scheme'): DiscountRecord => ({
  [`discDesp${n}`]: description,
  [`discUnit${n}`]: unit,
  [`discAmt${n}`]: amount,
})

const product = (changes: Partial<CartProduct> = {}): CartProduct => ({
  iProductModelId: '300101',
  Material_Name: 'Tejvolin 1 L',
  sProductName: '  Tejvolin 1 L ',
  sProductPrice: 200,
  Current_Stock: 40,
  PC_Code: '10',
  PG_Code: '101',
  packSize: ' 10 ',
  gstPerc: 18,
  cgst: 9,
  sgst: 9,
  productCode: '3001',
  qty: 0,
  ...changes,
})

test.each([
  {
    levels: [level(1, '%', '10'), level(3, 'INR', '5')],
    off: 25,
    number: 2,
    line: '1+ discount applied of Rs. 25.00',
  },
  {
    levels: [level(1, '%', '10'), level(6, '%', '10')],
    off: 40,
    number: 2,
    line: '1+ discount applied of Rs. 40.00',
  },
  {
    levels: [level(2, 'inr', '7.5'), level(3, '%', '50', '')],
    off: 7.5,
    number: 1,
    line: '1 discount applied of Rs. 7.50',
  },
  {
    levels: [level(1, 'KG', '3'), level(2, null, '3'), level(7, '%', '9')],
    off: 0,
    number: 2,
    line: '1+ discount applied of Rs. 0.00',
  },
])('$number discount levels take $off off 200', ({ levels, off, number, line }) => {
  const record: DiscountRecord = Object.assign({}, ...levels)
  expect(calcDiscount(record, 200)).toEqual({ totalDiscount: off, number })
  expect(productLook(product({ discountData: [record, level(1, '%', '99')] }), false).offer).toBe(line)
})

test('the levels of a stored order come with a minus sign', () => {
  expect(calcDiscount({ ...level(1, '%', '-10'), ...level(2, 'INR', '-5') }, 200, -1).totalDiscount).toBe(25)
})

test.each<[string, Partial<StoredLine>, number | undefined]>([
  ['its own', { gstPerc: '18', discountData: [level(1, 'INR', '-5')] }, 1345],
  ["the submitted line's", { gstPerc: null, materialIGSTRate: '18', materialDiscountValue: '60.00' }, 1345],
  ['no', { materialDiscountValue: 60 }, undefined],
])('a stored line with %s rate and discount', (_whose, members, total) => {
  const line = { orderQty: '12', materialUnitValue: '100', ...members } as StoredLine
  const priced = pricedStoredLine(line)
  expect(priced && calculateCartTotal([priced]).TotalValue).toBe(total)
})

test.each([
  { lines: [[12, 100, 5, 18]], total: 1345, rounding: '-₹0.20' },
  {
    lines: [
      [1, 1000, 0, 0],
      [1, 0.5, 0, 0],
    ],
    total: 1001,
    rounding: '₹0.00',
  },
  { lines: [[1, 100.001, 0, 0]], total: 100, rounding: '₹0.00' },
  {
    lines: [
      [10, 100, 0, 5],
      [3, 33.3, 0, 0],
    ],
    total: 1150,
    rounding: '₹0.10',
  },
] as const)('$lines come to $total, rounded by $rounding', ({ lines, total, rounding }) => {
  const totals = calculateCartTotal(
    lines.map(([qty, price, discount, gstPerc]) => ({ qty, price, discount, gstPerc })),
  )
  expect([totals.TotalValue, formatRupees(totals.RoundingOffValue)]).toEqual([total, rounding])
})

test.each([
  ['3', 10],
  ['25', 25],
  ['12.5', 12.5],
  ['', 10],
  ['abc', 10],
  ['12abc', 10],
  ['-5', 10],
  ['Infinity', 10],
])('with packs of 10, "%s" becomes %s', (typed, quantity) =>
  expect(atLeastOnePack(typed, product())).toBe(quantity),
)

test('lines start at one pack and keep what was set; whole ids come first, rising', () => {
  const cart = emptyCart('100004')
  for (const [iProductModelId, qty] of [
    ['B7', 0],
    ['20', 25],
    ['007', 0],
    ['3', 0],
  ] as const)
    cart.products[iProductModelId] = product({ iProductModelId, qty })
  expect(linesOf(cart).map(({ iProductModelId, qty }) => `${iProductModelId}:${qty}`)).toEqual([
    '3:10',
    '20:25',
    'B7:10',
    '007:10',
  ])
})

test.each([
  [' Oril 5 L ', 'Oril 5 L'],
  ['', 'Tejvolin 1 L'],
  [null, 'Tejvolin 1 L'],
])('a product that is named %j is ordered as %s', (sProductName, materialName) => {
  expect(createCartArray([product({ sProductName })])).toMatchObject([{ materialName }])
})

test('a cart line is rounded as the screen shows it, and its IGST carries the whole GST', () => {
  const [first, second] = createCartArray([
    product({ sProductPrice: 10.125, qty: 1 }),
    product({ sProductPrice: 1.005, qty: 100, discountData: [level(1, 'INR', '0.25')] }),
  ])
  expect(first).toMatchObject({
    materialName: 'Tejvolin 1 L',
    materialValue: 10.13,
    materialDiscountValue: 0,
  })
  expect(second).toMatchObject({
    materialUnitValue: 1.01,
    materialDiscountValue: 25,
    materialIGSTValue: 13.59,
    materialCGSTValue: 0,
    materialSGSTValue: 0,
  })
})

describe('a split', () => {
  const line = (materialName: string, dispatchQty?: string): StoredLine => ({
    materialCode: `M-${materialName}`,
    iProductModelId: `ID-${materialName}`,
    materialName,
    orderQty: 30,
    pendingQty: '10',
    OrderStatusDesc: '',
    stock: 7,
    ...(dispatchQty !== undefined && { dispatchQty }),
  })
  const depot = { Depot_Code: 'D1', Depot_Name: 'Nashik' }

  test.each([
    { entered: ['10', undefined], problem: undefined },
    { entered: ['1', '10.5'], problem: 'Executed qty must be less than or equal to balance qty for "B"' },
    { entered: ['', '0'], problem: 'Execute Qty is required for at least one Product' },
    { entered: ['abc', '5'], problem: 'Execute Qty must be a positive number for "A"' },
    { entered: ['5', '-5'], problem: 'Execute Qty must be a positive number for "B"' },
  ])('of $entered meets: $problem', ({ entered: [a, b], problem }) => {
    expect(splitProblem([line('A', a), line('B', b)], depot)).toBe(problem)
  })

  test('needs its depot, which may have a code alone', () => {
    const lines = [line('A', '1')]
    expect(splitProblem(lines, joinedDepots([{ Depot_Code: 'D1', Depot_Name: null }]))).toBe(undefined)
    expect(splitProblem(lines, joinedDepots([]))).toBe('Please select Depot')
  })

  test('sends the order back with the chosen depots, and their stock or none', () => {
    const cartDetail = [line('A', '4'), line('B', ''), line('C', '10'), line('D')]
    const order = {
      orderNo: 'SO1',
      depotCode: 'D0',
      depotName: 'Pune',
      etaDate: '31-12-2024',
      cartDetail,
      Approval_Heirarchy: [],
      isNewOrder: false,
      poStatusText: 'Open',
      poStatusTextVisible: true,
      refHeader: {},
      unknownToUs: 'kept',
    } as SalesOrderRecord
    const supply = {
      depot: joinedDepots([depot, ownDepot(order)]),
      stocks: stocksByLine(cartDetail, [{ materialCode: 'M-A', currentStock: 2 }]),
    }

    expect(processSplitData(order, supply, { employeeCode: 'E1', employeeRole: 'TI' })).toEqual({
      orderNo: 'SO1',
      unknownToUs: 'kept',
      cartDetail: [
        { ...line('A'), dispatchQty: 4, stock: 2 },
        { ...line('B'), dispatchQty: 0, stock: null },
        { ...line('C'), dispatchQty: 10, stock: null },
        { ...line('D'), stock: null },
      ],
      splitDetail: [
        { executeQty: 4, stockQty: 2, materialCode: 'ID-A', orderQty: 30 },
        { executeQty: 10, stockQty: null, materialCode: 'ID-C', orderQty: 30 },
      ],
      requestCode: 'SO1',
      depotCode: 'D1, D0',
      depotName: 'Nashik, Pune',
      dispatchLocation: 'Nashik, Pune',
      employeeCode: 'E1',
      employeeRole: 'TI',
      ETADate: '2024-12-31',
      etaDate: '2024-12-31',
      deliveryBy: '2024-12-31',
      isSplit: 1,
      isEdited: '0',
    })
  })
})

const BOUNDS = { StartDate: '20-12-2026', MaxTillDate: '10-01-2027' }

test.each([
  ['20-12-2026', '1', undefined],
  ['10-01-2027', 0.5, undefined],
  ['10-01-2027', '50,000.00', undefined],
  ['19-12-2026', 1, /date/],
  ['11-01-2027', 1, /date/],
  ['', 1, /date/],
  ['32-12-2026', 1, /date/],
  ['01-01-2027', 0, /amount/],
  ['01-01-2027', 'abc', /amount/],
  ['01-01-2027', '-5', /amount/],
])('a collection on "%s" of %s meets: %s', (Collection_Date, Collection_Amount, problem) => {
  const plan = { ...BOUNDS, Schedule_Data: [{ Collection_Date, Collection_Amount, Status: '1' }] }
  expect(planProblem(plan, [])).toEqual(problem && expect.stringMatching(problem))
})

test('a stored collection may have had its day, unless it is changed', () => {
  const past = { Collection_Date: '01-12-2026', Collection_Amount: 1500.5, Status: '1' }
  const added = { Collection_Date: '01-01-2027', Collection_Amount: '10', Status: '1' }
  const problemOf = (row: ScheduleRow) => planProblem({ ...BOUNDS, Schedule_Data: [row, added] }, [past])
  expect(problemOf({ ...past, Collection_Amount: '1500.50' })).toBeUndefined()
  expect(problemOf({ ...past, Collection_Amount: '1500' })).toMatch(/date .* in row 1/)
})
