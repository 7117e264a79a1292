import { expect, test } from 'vitest'
import { useHighlightedRows, useNarrowedRows } from '@/ui/colours/colouredRows'
import { checkNumber } from '@/ui/fields/numberRule'
import { whyNoEntry } from './changes'
import type { Planned } from './contract'
import {
  FIXED_EDGES,
  OUTLOOKS,
  WHOLE_NUMBER,
  getAOPBPercentage,
  getAOPBPercentageYTD,
  getSalesPercentage,
  getValueOnNrv,
  outlookOf,
  scaledTotals,
} from './figures'
import { allowEntrySubmit, allowSubmit } from './rights'
import { reopenWarning } from './summary/reopening'

const UP_TO_FOUR = [0, 1, 2, 3, 4]

/** The statuses and the levels at which a rule allows anything. */
function allowed(rule: typeof allowSubmit, role: string, Reopen_Flag: string) {
  const pairs = UP_TO_FOUR.flatMap((status) => UP_TO_FOUR.map((level) => ({ status, level }))).filter(
    ({ status, level }) =>
      rule(role, { Overall_Status_Flag: String(status), Approver_Level: level, Reopen_Flag }),
  )
  return (['status', 'level'] as const).map((name) => [...new Set(pairs.map((pair) => pair[name]))].join(''))
}

test.each([
  // role, reopen flag; the plan's statuses and levels; the entry screen's levels
  ['TI', '0', '03', '0', '0'],
  ['TI', '1', '01234', '01234', '1234'],
  ['TI', '2', '0', '0', '01234'],
  ['TI', '3', '3', '01234', ''],
  ['TI', '4', '', '', ''],
  ['RSM', '0', '013', '01', '01'],
  ['RSM', '1', '01234', '01234', '01'],
  ['RSM', '2', '01', '01', '01'],
  ['RSM', '3', '013', '01', '1'],
  ['ZM', '1', '', '', ''],
])('the rights of %s at reopen flag %s', (role, flag, statuses, levels, entryLevels) => {
  expect(allowed(allowSubmit, role, flag)).toEqual([statuses, levels])
  expect(allowed(allowEntrySubmit, role, flag)[1]).toBe(entryLevels)
})

test.each([
  ['TI', [0, 0, 0], false],
  ['TI', [1, 1, 0], 'This forecast is submitted, and can no longer be changed.'],
  ['RSM', [0, 3, 1], 'This forecast takes no SKUs from you at present.'],
  ['BD', [0, 0, 0], "A territory's forecast is planned by its TI or RSM."],
] as const)(
  '%s is told of a plan with the status, level and reopen flag %o: %s',
  (role, [Overall_Status_Flag, Approver_Level, Reopen_Flag], reason) => {
    const plan = { Territory_Code: '1', Overall_Status_Flag, Approver_Level, Reopen_Flag } as Planned
    expect(whyNoEntry(role, plan)).toBe(reason)
  },
)

test.each([
  [getAOPBPercentage('45', '60'), '75.00'],
  [getAOPBPercentage(45, 0), 100],
  [getAOPBPercentage(0.3, 0.2), 100],
  [getAOPBPercentage('', 60), ''],
  [getAOPBPercentage(0, 60), ''],
  [getSalesPercentage(120, 100), '20.00'],
  [getSalesPercentage(80, 100), '-20.00'],
  [getAOPBPercentageYTD(0, 0), 100],
  [getAOPBPercentageYTD(0, 5), '0.00'],
  [getValueOnNrv(25, 100, 10, 'KGLTR'), 250],
  [getValueOnNrv(25, 100, 10, 'CASES'), 2500],
  [getValueOnNrv(122.4951, 1, 10, 'CASES'), 123],
  [getValueOnNrv(25, null, 10, 'CASES'), ''],
])('worked example %#', (result, expected) => expect(result).toBe(expected))

test('totals are scaled from the loaded percentage, and one of 0 counts as 100', () => {
  const loaded = {
    N_PCT: 80,
    N_Total_Forecast_NRV: 1000,
    N_Total_AOPB_NRV: 400,
    NN_PCT: 0,
    NN_Total_Forecast_NRV: 1000,
    NN_Total_AOPB_NRV: 400,
  }
  expect(Object.values(scaledTotals(loaded, { N_PCT: '100', NN_PCT: '50' }))).toEqual([
    '1250.00',
    '500.00',
    '500.00',
    '200.00',
  ])
  expect(scaledTotals(loaded, { N_PCT: '', NN_PCT: '50' }).N_Total_Forecast_NRV).toBe('0.00')
})

test('the edges of colours and outlooks', () => {
  expect([80.01, 80, 50, 49.99].map(FIXED_EDGES.aopb)).toEqual(['Green', 'Amber', 'Amber', 'Red'])
  expect([0, -0.01].map(FIXED_EDGES.sales)).toEqual(['Green', 'Red'])
  const texts = [null, 0.35, 0.36, 0.74, 0.75].map((outlook) => outlookOf(outlook).text)
  expect(texts).toEqual(['Not Sure', 'Not Sure', 'Tentative', 'Tentative', 'Guaranteed'])
  expect(OUTLOOKS.map(({ value }) => outlookOf(value))).toEqual(OUTLOOKS)
})

test('a fraction is cut off without a message', () => {
  expect(checkNumber('12.9', WHOLE_NUMBER)).toMatchObject({ text: '12', messages: [] })
})

test.each([
  ['1', 'AUG', undefined],
  ['0', 'SEPT', undefined],
  ['1', 'SEPT', 'September'],
  ['1', 'Aug', 'August'],
  ['1', 'Sep', ''],
])('with AUG reopened by flag %s, the warning for %s', (Reopen_Flag, month, named) => {
  const text = `Currentaly reopen month is August, \nHowever you are about to make changes in ${named}`
  expect(reopenWarning({ Reopen_Flag, Reopen_Month: 'AUG' }, month)).toBe(
    named === undefined ? undefined : text,
  )
})

test('on the plan search and colour replace each other; on the approval the colour hides nothing', () => {
  const rows = [
    { name: 'ab', colorType: 'Green' },
    { name: 'b', colorType: 'Green' },
    { name: 'a', colorType: 'Red' },
  ]
  const [plan, approval] = [useNarrowedRows, useHighlightedRows].map((use) =>
    use(
      () => rows,
      ({ name }) => name,
    ),
  )
  for (const list of [plan!, approval!]) Object.assign(list, { sought: 'A', colour: 'Green' })
  expect(plan!.shown).toEqual([rows[0], rows[1]])
  expect(approval!.shown.map((row) => approval!.highlights!(row))).toEqual([true, false])
  plan!.sought = 'a'
  expect(plan!.shown).toEqual([rows[0], rows[2]])
})
