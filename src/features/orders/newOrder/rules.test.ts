import { describe, expect, test } from 'vitest'
import { Config } from '@/core/Config'
import { checkNumber } from '@/ui/fields/numberRule'
import { blankLine, confirmedLine, lineProblem, orderQtyRule, productLook, virtualQtyRule } from './cart'
import type { NewOrderCartLine, NewOrderProductRow } from './contract'
import { totalsOf } from './rules'

const product: NewOrderProductRow = {
  Material_Code: '1',
  Material_Name: 'Pack',
  PG_Code: '501',
  PC_Code: Config.overdueAmountCategory,
  Price: '100.000',
  Current_Stock: 10,
  Transit_Stock: 0,
  InProgress: 0,
  Near_Expiry: null,
  Virtual_Depot_Code: null,
  Virtual_Depot_Stock: '40',
  Available_CL: '1000',
}

test.each<[string, [string, string][], string | number | undefined, string, 0 | 1]>([
  [
    'two lines with their tax',
    [
      ['100.000', '2'],
      ['50.000', '3'],
    ],
    1000,
    '367.50',
    1,
  ],
  ['texts compared as numbers', [['8.571', '1']], '110500', '9.00', 1],
  ['exactly the limit', [['100', '2']], '210.00', '210.00', 1],
  ['a paisa above it', [['100', '2']], '209.99', '210.00', 0],
  [
    'lines rounded only in their sum',
    [
      ['0.004', '1'],
      ['0.004', '1'],
    ],
    5,
    '0.01',
    1,
  ],
  ['half a paisa, rounded up', [['300.300', '1']], 1000, '315.32', 1],
  ['half a paisa that binary fractions fall short of', [['100.100', '3']], 1000, '315.32', 1],
  ['no limit known', [['0.000', '2']], undefined, '0.00', 0],
])('order value and credit flag: %s', (_case, lines, limit, Total_Order_Price, CL_Flag) => {
  const cart = lines.map(([Price, Total_Order_Qty]) => ({ Price, Total_Order_Qty }))
  expect(totalsOf(cart, limit)).toEqual({ Total_Order_Price, CL_Flag, color: CL_Flag ? 'green' : 'red' })
})

describe('quantity checks', () => {
  const rules = { new: orderQtyRule('0'), edited: orderQtyRule(''), virtual: virtualQtyRule(product) }

  test.each<[keyof typeof rules, string, string, string?]>([
    ['new', '0', '0'],
    ['new', '1.5', '1'],
    ['new', '-3', '0', 'Please Enter Positive Value.'],
    ['new', 'abc', '0', 'Please Enter Numbers Only.'],
    ['edited', '-3', '', 'Please Enter Positive Value.'],
    ['edited', '12abc', '12', 'Please Enter Numbers Only.'],
    ['virtual', '0', '', 'Value Must Be Greater Than Zero.'],
    ['virtual', 'abc', '', 'Please Enter Numbers Only.'],
    ['virtual', '12.7', '12'],
    ['virtual', '40', '40'],
    ['virtual', '41', '', 'Virtual Order Qty Must Be Less Than Virtual Depot Stock.'],
  ])('%s: "%s" becomes "%s"', (rule, typed, text, message) => {
    expect(checkNumber(typed, rules[rule])).toMatchObject({ text, messages: message ? [message] : [] })
  })
})

test.each<[Partial<NewOrderCartLine>, string]>([
  [{ Qty: '5', Virtual_Depot_Qty: '7' }, '12'],
  [{ Virtual_Depot_Qty: '7' }, '7'],
  [{ Qty: '5', IsOpportunity: '1', Delivery_Request_Date: '01-01-2040' }, '5'],
  [{ Qty: '5', IsOpportunity: '1' }, 'Please Select Delivery Date.'],
  [{ Qty: '0' }, 'Please Enter Order Quantity.'],
])('confirming %j gives %s', (entered, outcome) => {
  const line = { ...blankLine(product), ...entered }
  expect(lineProblem(line) ?? confirmedLine(line).Total_Order_Qty).toBe(outcome)
})

test('only the overdue category is red, and only for a customer who is overdue', () => {
  const looks = [
    productLook(product, 250.5),
    productLook(product, 0),
    productLook({ ...product, PC_Code: '10' }, 9),
  ]
  expect(looks.map(({ warning }) => !!warning)).toEqual([true, false, false])
})
