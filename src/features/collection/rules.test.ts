import { expect, test } from 'vitest'
import { checkNumber } from '@/ui/fields/numberRule'
import { colourOf, listModeOf, locationDecisionOf } from './approval/rules'
import type { AgeingSlab, CollectionPlanRecord } from './contract'
import { UPDATE_RULE, VIEW_RULE, entryRule, saveRequestOf, subtitleOf, takesChanges } from './first/typedPlan'
import { modeOf, withCustomers, withShownDues } from './plan/rules'
import { balanceOf, narrowedTo, tickedSum, totalsOf } from './slabs'

const slab = (overdueAging: string, overdueAmt: number, collectionPlan: number | string): AgeingSlab => ({
  overdueAging,
  overdueAmt,
  collectionPlan,
  custInfo: [],
})
const owing = (overDues: number, isSelected: boolean, Customer_LOB = '01') => ({
  Customer_Code: '',
  Customer_Name: '',
  overDues,
  isSelected,
  Customer_LOB,
})

test.each([
  ['0', 'add', 'new'],
  ['1', 'add', 'saved'],
  ['2', 'add', 'readOnly'],
  [2, 'edit', 'update'],
  ['1', 'edit', 'readOnly'],
  ['3', 'add', 'readOnly'],
  ['1', 'view', 'readOnly'],
])('a plan of status %s opened for %s is %s', (status, viewType, mode) => {
  expect(modeOf(status, viewType)).toBe(mode)
})

test.each([
  ['0', 'add', 'new'],
  [1, 'add', 'saved'],
  ['2', 'add', 'closed'],
  ['1', 'view', 'view'],
])('an area of status %s opened for %s is %s', (status, viewType, mode) => {
  expect(listModeOf(status, viewType)).toBe(mode)
})

test.each([
  ['L', '150.01'],
  ['Cr', '1.50'],
] as const)('the ticked dues in %s are %s, summed before they are rounded', (unit, sum) => {
  const { custInfo } = withShownDues({
    ...slab('0-30', 0, ''),
    custInfo: [owing(100.004, true), owing(50.004, true), owing(7, false)],
  })
  expect(tickedSum(custInfo, unit)).toBe(sum)
})

test('OK plans one slab, even above its due, and gives the unplanned ones a 0', () => {
  const slabs = withCustomers([slab('0-30', 2, ''), slab('>270', 1, '')], '0-30', {
    custInfo: [owing(2.5, true)],
    collectionPlan: '2.50',
  })
  expect(slabs).toMatchObject([{ balanceOverdue: '-0.50', isCustSelected: true }, { collectionPlan: 0 }])
})

test.each([
  [74.9, 'Red'],
  ['75', 'Amber'],
  [100, 'Amber'],
  [100.5, 'Green'],
  ['1,250.5', 'Green'],
  ['', 'Red'],
])('%j percent is %s', (percentage, colour) => {
  expect(colourOf(percentage)).toBe(colour)
})

test('the young slabs add to the plan, but not to the divisor of the target', () => {
  const slabs = [slab('0-30', 10, 4), slab('31-60', 5, '2'), slab('61-90', 5, 2), slab('>270', 20, '10.00')]
  expect(totalsOf(slabs)).toEqual({ plan: 18, overdue: 20, outstanding: 40, balance: 22, target: 90 })
  expect(slabs.map(balanceOf)).toEqual(['6.00', '3.00', '3.00', '10.00'])
})

test.each([
  ['nothing old', [slab('0-30', 8, 2), slab('>270', 0, '')], 25],
  ['nothing due', [slab('0-30', 0, 2)], 0],
  ['a half', [slab('>270', 2, 0.29)], 15],
  ['a half below zero', [slab('>270', 2, -0.29)], -15],
])('the target with %s', (_, slabs, target) => {
  expect(totalsOf(slabs).target).toBe(target)
})

test('a line of business shows its own dues and its part of the plan', () => {
  const whole = {
    ...slab('0-30', 10, 4),
    custInfo: [owing(1, true), owing(5, false), owing(3, true, '02'), owing(1, false, '02')],
  }
  expect(['01', '02', '05'].map((lob) => narrowedTo(lob, whole))).toMatchObject(
    [slab('', 6, 1), slab('', 4, 3), slab('', 0, 0)].map(({ overdueAmt, collectionPlan }) => ({
      overdueAmt,
      collectionPlan,
    })),
  )
})

test.each([
  ['PENDING', 'pending', '', ['1', 'PROCESS', '']],
  ['REJECT', 'approved', 'Old reason', ['2', 'APPROVE', '']],
  ['PROCESS', 'rejected', 'Too low', ['3', 'REJECT', 'Too low']],
  ['HOLD', 'pending', '', ['', '', '']],
] as const)('a row that came as %s and is now %s', (action, verdict, reason, sent) => {
  const decision = locationDecisionOf({
    code: '7',
    name: 'Nashik',
    verdicts: [verdict],
    reason,
    row: { action },
  })
  expect(Object.values(decision)).toEqual(['7', ...sent])
})

const RULES = {
  young: entryRule(slab('0-30', 200, '')),
  entry: entryRule(slab('31-60', 200, '')),
  update: UPDATE_RULE,
  view: VIEW_RULE,
}
const ABOVE = 'Entered value should not be more than overdue amount !!!'

test.each([
  ['entry', '-0.5', '', ['Enter Positive Value.']],
  ['entry', 'abc', '', ['Please Enter Numbers Only.']],
  ['entry', '12.5abc', '12.5', ['Please Enter Numbers Only.']],
  ['entry', '12.349', '12.34', []],
  ['entry', '200.009', '200.00', []],
  ['entry', '201', '201', [ABOVE]],
  ['entry', '300.129x', '300.12', ['Please Enter Numbers Only.', ABOVE]],
  ['young', '201', '201', []],
  ['update', '12abc', '12', []],
  ['update', 'abc', '0', []],
  ['update', '12.349', '12.349', []],
  ['update', '-3', '-3', []],
  ['view', '-3', '0', ['Enter Possitive Value']],
  ['view', '-5abc', '0', ['Enter Possitive Value', 'Value must be Number']],
  ['view', 'abc', '0', ['Value must be Number']],
  ['view', '7.5x', '7.5', ['Value must be Number']],
] as const)('the %s check makes of %j %j', (rule, typed, text, messages) => {
  expect(checkNumber(typed, RULES[rule])).toMatchObject({ text, messages })
})

test.each([
  [{ currMonth: 'Mar 2027', dso: 75 }, 'Mar 2027 · DSO 75 days'],
  [{ currMonth: 'Mar 2027', dso: 0 }, 'Mar 2027 · DSO 0 days'],
  [{ dso: null }, 'Mar 2027'],
  [{}, 'Mar 2027'],
])('a reply with %o is headed "%s", and saved for its month', (reply, heading) => {
  const record = {
    collectionMonth: 'Mar',
    collectionYear: '2027',
    overDueInformation: [],
    ...reply,
  } as unknown as CollectionPlanRecord
  const { Month } = saveRequestOf(record, { empCode: '', empRole: 'TI', areaCode: '1' })
  expect([subtitleOf(record), Month]).toEqual([heading, 'Mar 2027'])
})

test.each([
  ['TI', 1, undefined, true],
  ['TI', 2, undefined, false],
  ['RSM', 2, true, true],
  ['RSM', 3, true, false],
  ['BD', 0, false, false],
])(
  'a typed plan takes changes from %s at status %i, where he may plan: %s',
  (role, status, mayPlan, takes) => {
    expect(takesChanges({ record: { mayPlan } as CollectionPlanRecord, status }, role)).toBe(takes)
  },
)
