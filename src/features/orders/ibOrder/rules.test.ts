import { describe, expect, test } from 'vitest'
import { ref } from 'vue'
import { getDateAfterGivendays, TodayDate } from '@/core/dates'
import { recordFeedback } from '@/core/testing'
import { useForm } from '@/ui/forms/useForm'
import { checkNumber } from '@/ui/fields/numberRule'
import { blankLine, confirmedLine, draftOf, lineFault, quantityRule } from './cart'
import type { Currency, DepotEntry, IBCartLine, IBOrderDetails, IBProductLine, NewIBOrder } from './contract'
import { dispatchesOf, dispatchRowsOf, entryOf, runningTotals, type RowInput } from './dispatch'
import { blankOrder, forSending, forShowing, getFutureDate, releaseOf, statusLineOf } from './order'
import { orderForm } from './orderForm'
import { RUPEES } from './rules'
import { callOffFault, stillHolds, withCallOff } from './storedLine'

const DAY = '01-01-2040'
const DOLLARS: Currency = { Currency_Type: 'USD ($)', USD_Conversion_Rate: '83' }

const product: IBProductLine = {
  Material_Code: '1',
  Material_Name: 'Drum',
  Material_UOM: 'L',
  IsUOMInt: 0,
  PG_Code: '101',
  Price: 250,
  Approved_NRV: 250,
  DepotList: ['A', 'B'].map((Depot_Name) => ({ Depot_Name, Depot_Stock: 5 })),
}
const line: IBCartLine = { ...blankLine(product, RUPEES), Qty: '100' }
const opportunity: IBCartLine = {
  ...line,
  IsOpportunity: '1',
  DispatchScheduleDetail: [{ Dispatch_Date: DAY, Qty: '100' }],
}

/** "A 60" goes at once from A, "A 60 later" on `DAY`. */
function row(text: string): RowInput {
  const [Dispatch_Location = '', Item_Qty = '', later] = text.split(' ')
  return { Dispatch_Location, Item_Qty, Dispatch_Date: later ? DAY : '', Checkselected: true }
}
const entry = (text: string, state: Partial<DepotEntry> = {}) => ({
  ...entryOf(dispatchRowsOf([row(text)], line)[0]!),
  ...state,
})

const NOT_VALID = 'Not A Valid Order Reference Number (Must Not Include Spaces Or Any Special Character).'

test.each<[Partial<NewIBOrder>, string?]>([
  [{}],
  [{ Cart: [], OrderRefNo: 'PO/24-118' }],
  [{ PO_Date: '', OrderRefNo: '' }, 'Enter PO Date'],
  [
    { PO_Date: getDateAfterGivendays(TodayDate(), 1), OrderRefNo: '' },
    'PO Date cannot be greater than today',
  ],
  [{ OrderRefNo: '  ', Freight: '' }, 'Enter Order Reference Number.'],
  [{ OrderRefNo: 'PO 1', Freight: '' }, NOT_VALID],
  [{ OrderRefNo: 'PO#1' }, NOT_VALID],
  [{ Freight: '', Payment_Terms: '' }, 'Please Select Frieght.'],
  [{ Payment_Terms: '', AttachmentArr: [] }, 'Please Select Payment Terms.'],
  [{ AttachmentArr: [] }, 'Attachment Missing (Picture / Image).'],
])('submitting with %j tells %s', async (changes, message) => {
  const told = recordFeedback()
  const order = ref<NewIBOrder>({
    ...blankOrder('1', ''),
    OrderRefNo: 'PO1',
    Freight: 'Paid',
    Payment_Terms: 'Advance',
    AttachmentArr: [{ Attachment: 'AA==', Extension: 'po.png' }],
    ...changes,
  })
  expect(await useForm(order, () => orderForm()).doValidations()).toBe(!message)
  expect(told).toEqual(message ? [message] : [])
})

test.each<[0 | 1, string, string, string?]>([
  [0, '0.5', '', 'Enter Positive Value And Should Be Greater Than Zero.'],
  [0, '.5', '.5'],
  [0, '1.234', '1.23'],
  [1, '7.5', '7'],
  [1, '.5', ''],
  [1, '12abc', '12', 'Please Enter Numbers Only.'],
])('a quantity (whole: %i) of "%s" becomes "%s"', (IsUOMInt, typed, text, message) => {
  expect(checkNumber(typed, quantityRule({ ...line, IsUOMInt }))).toMatchObject({
    text,
    messages: message ? [message] : [],
  })
})

describe('confirming a line', () => {
  test.each<[IBCartLine, string[], string]>([
    [line, [], 'A 100 Immediate'],
    [line, ['A 60.1', 'B 39.9 later', 'B'], 'A 60.1 Immediate, B 39.9 Immediate'],
    [line, ['A 60'], 'Dispatch Quantities Must Add Up To Order Quantity.'],
    [line, ['A 60', 'A 40'], 'A Is Chosen Twice For Immediate Dispatch.'],
    [line, [' 100'], 'Please Select Dispatch Location.'],
    [opportunity, ['A 60', 'A 10 later'], `A 60 Immediate, A 10 ${DAY}`],
    [opportunity, ['A 101'], 'Dispatch Quantity Cannot Be Greater Than Order Quantity.'],
    [{ ...opportunity, Qty: '99' }, [], 'Scheduled Quantity Cannot Be Greater Than Order Quantity.'],
    [{ ...opportunity, DispatchScheduleDetail: [] }, [], 'Please Enter Dispatch Schedule.'],
  ])('%#: with the rows %j', (line, rows, outcome) => {
    const draft = { ...draftOf(line), rows: rows.map(row) }
    const entries = confirmedLine(draft, RUPEES).Order_Detail_List
    const texts = entries.map((entry) => `${entry.Depot_Name} ${entry.Item_Qty} ${entry.Dispatch_Date}`)
    expect(lineFault(draft)?.message ?? texts.join(', ')).toBe(outcome)
  })

  test.each<[IBCartLine, string[], string]>([
    [{ ...line, Qty: '' }, [], 'Qty'],
    [line, ['A 60', '', ' 40'], 'Dispatch 2 Dispatch_Location'],
    [line, ['A 60', 'B 20', 'A 20'], 'Dispatch 2 Dispatch_Location'],
    [line, ['A 60', 'B 20', ''], 'Dispatch 1 Item_Qty'],
    [opportunity, ['A 60 later', 'A 1', 'B 1', 'A 2'], 'Dispatch 3 Dispatch_Location'],
    [{ ...opportunity, DispatchScheduleDetail: [] }, ['A 60'], 'Schedule 0 Dispatch_Date'],
    [{ ...opportunity, Qty: '99' }, [], 'Schedule 0 Qty'],
  ])('%#: with the rows %j, %s is to be mended', (line, rows, path) => {
    expect(lineFault({ ...draftOf(line), rows: rows.map(row) })?.path).toBe(path)
  })

  test('keeps only the schedule entries with a quantity', () => {
    const DispatchScheduleDetail = ['', '0', '5'].map((Qty) => ({ Dispatch_Date: DAY, Qty }))
    const confirmed = confirmedLine(draftOf({ ...opportunity, DispatchScheduleDetail }), RUPEES)
    expect(confirmed.DispatchScheduleDetail).toEqual([{ Dispatch_Date: DAY, Qty: '5' }])
  })

  test('prices it in the order’s currency, and judges the price in rupees', () => {
    const confirmed = confirmedLine(draftOf({ ...blankLine(product, DOLLARS), Qty: '10' }), DOLLARS)
    expect(confirmed).toMatchObject({ Price: '3.02', Total_Order_Price: 30.2, PriceVsApprovedNRV: 100.26 })
  })

  test.each([undefined, null])('keeps its percentage where the approved value is %j', (Approved_NRV) => {
    const stored = { ...line, Approved_NRV, PriceVsApprovedNRV: 80 }
    expect(confirmedLine(draftOf(stored), RUPEES).PriceVsApprovedNRV).toBe(80)
  })
})

describe('further dispatches of an approved line', () => {
  const Order_Detail_List = [
    entry('A 30 later', { Is_SendToSap: '1' }),
    entry('B 20'),
    entry('B 50 later', { Is_SendToSap: 1, Overall_Status: '6' }),
  ]
  const stored = { ...opportunity, Order_Detail_List }
  const schedule = stored.DispatchScheduleDetail

  test.each<[string[], string?]>([
    [['B 50 later']],
    [['A 10', 'A 10'], 'A Is Chosen Twice For Immediate Dispatch.'],
    [['B 5'], 'B Is Chosen Twice For Immediate Dispatch.'],
    [['A 10 later'], `A Has Already Been Sent To SAP For ${DAY}.`],
    [['A 51'], 'Dispatch Quantity Cannot Be Greater Than Order Quantity.'],
    [['A'], 'Please Enter Dispatch Quantity.'],
  ])('%j: %s', (rows, problem) => {
    expect(callOffFault(stored, { rows: rows.map(row), schedule })?.message).toBe(problem)
  })

  test.each([
    ['none', [], '', '', undefined],
    ['none', [], DAY, '', 'Please Enter Dispatch Schedule.'],
    ['none', [], '', '50', 'Please Select Schedule Date.'],
    ['one', schedule, '', '', 'Please Enter Dispatch Schedule.'],
  ])(
    'a line that came with %s, %j, and is left with "%s" and "%s"',
    (_, came, Dispatch_Date, Qty, problem) => {
      const line = { ...stored, DispatchScheduleDetail: came }
      const callOff = { rows: [row('A 10')], schedule: [{ Dispatch_Date, Qty }] }
      expect(callOffFault(line, callOff)?.message).toBe(problem)
    },
  )

  test('a dispatch that is both a record and an entry is listed once, and a refused one stays', () => {
    const Submitted_Records = [
      { Sap_SO: '', Dispatch_Location: 'A', Item_Qty: '30', Item_Value: 7500 },
      { Sap_SO: '77', Dispatch_Location: 'B', Item_Qty: 50, Item_Value: 12_500 },
    ]
    const listed = dispatchesOf({ ...stored, Submitted_Records })
    expect(listed.map(({ Depot_Name, Item_Qty, Sap_SO }) => [Depot_Name, Item_Qty, Sap_SO])).toEqual([
      ['B', '50', '77'],
      ['A', '30', undefined],
      ['B', '20', undefined],
      ['B', '50', undefined],
    ])
  })

  test('the totals count every record, also with fewer rows', () => {
    expect(runningTotals(stored, [row('A 10')], Order_Detail_List.slice(0, 2))).toEqual({
      PTD_Qty: 60,
      PTD_Value: 15_000,
      Balance_Qty: 40,
      Balance_Value: 10_000,
    })
  })

  test.each([
    ['beside the entries', '7', 'Dispatch Quantity Cannot Be Greater Than Order Quantity.'],
    ['that is a released entry too', '', undefined],
  ])('a submitted record %s counts once', (_, Sap_SO, problem) => {
    const Submitted_Records = [{ Sap_SO, Dispatch_Location: 'A', Item_Qty: 30, Item_Value: 7500 }]
    const fault = callOffFault({ ...stored, Submitted_Records }, { rows: [row('A 50')], schedule })
    expect(fault?.message).toBe(problem)
  })

  test('only ticked rows become entries, and only of a copy', () => {
    const rows = [row('A 10'), { ...row('B 5'), Checkselected: false }]
    expect(withCallOff(stored, { rows, schedule }).Order_Detail_List.slice(3)).toEqual([entry('A 10')])
    expect(stored.Order_Detail_List).toHaveLength(3)
  })
})

test('a release carries only the ticked entries that are not released yet', () => {
  const ticked = { isSendToSapSelected: true }
  const Cart = [
    { ...line, Order_Detail_List: [entry('A 1', { ...ticked, Is_SendToSap: '1' })] },
    { ...line, Order_Detail_List: [entry('A 2'), entry('B 3', ticked)] },
  ]
  const request = { ...blankOrder('1', ''), REQUEST_CODE: 'IB1', Order_Reference_No: 'PO1', Cart }
  expect(releaseOf(request as unknown as IBOrderDetails, 'phone')).toMatchObject({
    Cart: [{ Order_Detail_List: [{ Item_Qty: '3', REQUEST_CODE: 'IB1' }] }],
    DEVICE_UID: 'phone',
    Scheme_Code: 'NA',
    OrderRefNo: 'PO1',
    Exp_Delivery_Date: request.Expected_Delivery_Date,
  })
})

/** With a line for each text, such as "A 60*, B 40". The star is a tick, and all entries share one `Mat_UID`. */
const requestOf = (lines: string[]) =>
  ({
    Cart: lines.map((texts, place) => ({
      ...line,
      Material_Code: String(place),
      Order_Detail_List: texts
        .split(', ')
        .map((text) =>
          entry(text.replace('*', ''), { Mat_UID: '5', isSendToSapSelected: text.endsWith('*') }),
        ),
    })),
  }) as IBOrderDetails

const textsOf = ({ Cart }: IBOrderDetails) =>
  Cart.map(({ Order_Detail_List }) =>
    Order_Detail_List.map(
      ({ Depot_Name, Item_Qty, isSendToSapSelected }) =>
        `${Depot_Name} ${Item_Qty}${isSendToSapSelected ? '*' : ''}`,
    ).join(', '),
  )

test.each([
  ['as they were', ['A 60, B 40*'], ['A 60, B 40*']],
  ['as they were, two of them alike', ['A 60, A 60*'], ['A 60, A 60*']],
  ['in another order', ['A 60, B 40*'], ['B 40*, A 60']],
  ['beside a new one that is alike', ['A 60*'], ['A 60, A 60']],
  ['without one of two that were alike', ['A 60, A 60*'], ['A 60']],
  ['after a split', ['A 60*, B 40'], ['A 30, B 30, B 40']],
  ['for two products', ['A 60*', 'A 60'], ['A 60*', 'A 60']],
])('read again %s, entries ticked as in %j are ticked as in %j', (_, earlier, present) => {
  const unticked = requestOf(present.map((texts) => texts.replaceAll('*', '')))
  expect(textsOf(forShowing(unticked, requestOf(earlier)))).toEqual(present)
})

test.each([
  ['A 60', true],
  ['A 50', false],
  ['B 60', false],
])('a dialog opened on the dispatch "A 60" stands while the service has "%s": %s', (present, stands) => {
  const [opened] = requestOf(['A 60']).Cart
  expect(stillHolds(requestOf([present]), opened!)).toBe(stands)
})

test('sending leaves the screen’s order whole, and calls no product deleted that is still ordered', () => {
  const order = { ...blankOrder('1', ''), Cart: [{ ...line, type: 0 as const }], Deleted: ['1', '2'] }
  const { Cart, Deleted } = forSending(order, '')
  expect([Cart[0]!.type, order.Cart[0]!.type, Deleted]).toEqual([undefined, 0, ['2']])
})

test.each([
  ['PO2', '', 'PO2'],
  ['', 'PO1', 'PO1'],
  [undefined, 'PO1', 'PO1'],
])('typed %j, stored %j: the reference goes out as %s', (OrderRefNo, Order_Reference_No, sent) => {
  const order = { ...blankOrder('1', ''), OrderRefNo, Order_Reference_No }
  expect(forSending(order, '').Order_Reference_No).toBe(sent)
})

test.each([
  ['Open', '123', '456', 'Status : Open | SAP SO:123  | INV:456'],
  [' ', '123', undefined, 'SAP SO:123 '],
  [null, 123, 456, 'SAP SO:123  | INV:456'],
])('the status line of %j, %j and %j', (Order_Status, Sales_So_Number, Bill_Doc_No, text) => {
  expect(statusLineOf({ Order_Status, Sales_So_Number, Bill_Doc_No })).toBe(text)
})

test('a month ahead passes the new year, and ends with a shorter month', () => {
  expect([new Date(2024, 11, 5), new Date(2025, 0, 31)].map(getFutureDate)).toEqual([
    '05-01-2025',
    '28-02-2025',
  ])
})
