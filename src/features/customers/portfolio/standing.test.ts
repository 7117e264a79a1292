import { expect, test } from 'vitest'
import { mayOrder, performanceCaption } from './standing'

test.each([
  [false, '0', true],
  [true, '1', true],
  [true, '0', false],
  [true, '', false],
])('blocked: %s with allowance "%s" may order: %s', (Customer_Blocked_Status, allowance, expected) => {
  expect(mayOrder({ Customer_Blocked_Status, Allow_Blocked_Cust_For_New_Order: allowance })).toBe(expected)
})

test('the performance tab names the calendar year, not the financial one', () => {
  expect(performanceCaption(new Date(2025, 2, 31))).toBe('Mar-25 Performance')
})
