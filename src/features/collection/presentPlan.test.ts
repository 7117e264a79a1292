import { expect, test } from 'vitest'
import type { CollectionPlanRecord } from './contract'
import { hasMovedOn, withOwnPlan } from './presentPlan'
import { IN_LAKHS, tickedOf } from './slabs'

const DUES = { a: 1, b: 2, c: 4 }

/** "0-30:3:ab" plans 3 in a slab, and has the customers a and b ticked. */
const planOf = (text: string, rejectReason?: string) =>
  ({
    valueInText: IN_LAKHS,
    rejectReason,
    overDueInformation: text.split(' ').map((slab) => {
      const [overdueAging, collectionPlan, ticked] = slab.split(':') as [string, string, string]
      const custInfo = Object.entries(DUES).map(([Customer_Code, overDues]) => ({
        Customer_Code,
        Customer_Name: '',
        overDues,
        isSelected: ticked.includes(Customer_Code),
      }))
      return { overdueAging, overdueAmt: 7, collectionPlan, custInfo }
    }),
  }) as unknown as CollectionPlanRecord

const textOf = ({ overDueInformation }: CollectionPlanRecord) =>
  overDueInformation
    .map(({ overdueAging, collectionPlan, custInfo }) => {
      const ticked = tickedOf(custInfo).map(({ Customer_Code }) => Customer_Code)
      return `${overdueAging}:${collectionPlan}:${ticked.join('')}`
    })
    .join(' ')

test.each([
  [
    "the other slab's amount",
    '0-30:: 31-60::',
    '0-30:1:a 31-60:0:',
    '0-30:: 31-60:2:b',
    '0-30:1.00:a 31-60:2:b',
  ],
  ["another customer's tick, with his due", '0-30::', '0-30:1:a', '0-30:2:b', '0-30:3.00:ab'],
  ['a tick, where the user has taken out another', '0-30:3:ab', '0-30:2:b', '0-30:7:abc', '0-30:6.00:bc'],
  ['a tick, beside an amount that was typed', '0-30::', '0-30:5:', '0-30:2:b', '0-30:5:b'],
  ['everything, where the user has changed nothing', '0-30:3:ab', '0-30:3:ab', '0-30:4:c', '0-30:4:c'],
])('a plan that goes out leaves as it is %s', (_, opened, entered, present, expected) => {
  const own = { opened: planOf(opened), entered: planOf(entered) }
  expect(textOf(withOwnPlan(planOf(present), own))).toBe(expected)
})

test.each([
  ['as it was found', planOf('0-30::'), false],
  ['as the user has sent it, without an answer', planOf('0-30:1.00:a'), false],
  ['changed', planOf('0-30:3:ab'), true],
  ['sent back meanwhile', planOf('0-30:1:a', 'Too little'), true],
])('whether somebody else has worked on a plan that is %s', (_, present, expected) => {
  expect(hasMovedOn(present, { opened: planOf('0-30::'), entered: planOf('0-30:1:a') })).toBe(expected)
})
