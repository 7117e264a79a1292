import { expect, test } from 'vitest'
import { layOn, valuesOf } from '@/core/entered'
import type { CollectionPlanRecord } from './contract'
import { PLAN_SHEET } from './planSheet'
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
    '0-30:1:a 31-60:2:b',
  ],
  ["another customer's tick, with his due", '0-30::', '0-30:1:a', '0-30:2:b', '0-30:3.00:ab'],
  ['a tick, where the user has taken out another', '0-30:3:ab', '0-30:2:b', '0-30:7:abc', '0-30:6.00:bc'],
  ['a tick, beside an amount that was typed', '0-30::', '0-30:5:', '0-30::b', '0-30:5:b'],
  ['an amount that only looks changed', '0-30:1.5:', '0-30:1.50:', '0-30:77:', '0-30:77:'],
  [
    'an empty amount, beside ticks that sum it nowhere',
    '0-30:: 31-60::',
    '0-30:1:a 31-60::',
    '0-30:: 31-60::a',
    '0-30:1:a 31-60::a',
  ],
  ['everything, where the user has changed nothing', '0-30:3:ab', '0-30:3:ab', '0-30:4:c', '0-30:4:c'],
  [
    'a 0 in a slab that is still empty',
    '0-30:: 31-60::',
    '0-30:1:a 31-60:0:',
    '0-30:: 31-60::',
    '0-30:1:a 31-60:0:',
  ],
])('a plan that goes out leaves as it is %s', (_, found, entered, present, expected) => {
  const earlier = { found: valuesOf(planOf(found), PLAN_SHEET) }
  const merged = layOn(planOf(present), planOf(entered), earlier, PLAN_SHEET)
  expect([textOf(merged.record), merged.clashes]).toEqual([expected, []])
})

test('a slab goes out as one with customers where the user has ticked the first', () => {
  const earlier = { found: valuesOf(planOf('0-30:: 31-60::'), PLAN_SHEET) }
  const { record } = layOn(planOf('0-30:: 31-60::'), planOf('0-30:1:a 31-60::'), earlier, PLAN_SHEET)
  expect(record.overDueInformation.map(({ isCustSelected }) => !!isCustSelected)).toEqual([true, false])
})

test.each([
  ['typed by both', '0-30:5:', '0-30:77:', '0-30 days: 77.00, yours 5.00'],
  ['typed by one, over what the other has ticked', '0-30:1:a', '0-30:77:', '0-30 days: 77.00, yours 1.00'],
])('an amount clashes that was %s', (_, entered, present, message) => {
  const earlier = { found: valuesOf(planOf('0-30::'), PLAN_SHEET) }
  expect(layOn(planOf(present), planOf(entered), earlier, PLAN_SHEET).clashes).toEqual([message])
})
