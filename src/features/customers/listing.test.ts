import { expect, test } from 'vitest'
import { DOMESTIC_LOBS } from '@/core/roles'
import { signInAs } from '@/core/testing'
import { userScope } from '@/core/user'
import type { CustomerListItem } from './contract'
import { accountBalanceBadge, customerDesc, mayOrder, withinLobs } from './listing'

test.each([
  { own: ['03', '04'], asked: 'NA', lobs: undefined, sent: '03,04' },
  { own: ['03', '04'], asked: 'NA', lobs: DOMESTIC_LOBS, sent: '' },
  { own: ['01', '02', '03'], asked: '03,01', lobs: DOMESTIC_LOBS, sent: '01' },
  { own: [], asked: 'NA', lobs: DOMESTIC_LOBS, sent: '01,02,05' },
])('a user of $own who asks for $asked within $lobs sends $sent', ({ own, asked, lobs, sent }) => {
  signInAs({ LOB: own.map((Id) => ({ Id, Title: Id })) })
  expect(withinLobs({ ...userScope(), LOB: asked }, lobs).LOB).toBe(sent)
})

test.each([
  [-2500, 'N', 'Y', '2,500 Cr', 'green'],
  ['1234.5', 'N', 'Y', '1,234.5 Dr', 'red'],
  [1234567.891, 'N', 'N', '12,34,567.89 Dr', 'green'],
  [0, 'N', 'Y', '0.00 Dr', 'red'],
  [0, 'Y', 'Y', '0.00 Dr', 'green'],
])(
  'outstanding %s, exception %s, advance %s: the badge reads %s in %s',
  (OS, IsCustomerInException, AdvFlag, amount, tone) => {
    const badge = accountBalanceBadge({ OS, IsCustomerInException, AdvFlag } as CustomerListItem)
    expect(badge).toEqual({ text: `Account Balance: Rs. ${amount}`, tone })
  },
)

test.each([
  [false, '0', true],
  [true, '1', true],
  [true, 1, true],
  [true, '0', false],
  [true, '', false],
])('blocked: %s with allowance %j may order: %s', (Blocked, allowance, expected) => {
  const customer = { Blocked, Allow_Blocked_Cust_For_New_Order: allowance }
  expect(mayOrder(customer as CustomerListItem)).toBe(expected)
})

test.each([
  [{ City: 'Sinnar', Territory_Name: 'Nashik' }, '100001 || Sinnar || Nashik'],
  [{ City: null, Territory_Name: 'Nashik' }, '100001 || Nashik'],
])('a customer with %j reads "%s"', (places, text) => {
  expect(customerDesc({ Customer_Code: '100001', ...places } as CustomerListItem)).toBe(text)
})
