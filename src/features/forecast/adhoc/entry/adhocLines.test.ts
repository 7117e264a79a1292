import { expect, test } from 'vitest'
import type { Figure } from '@/core/money'
import type { PlannedSkus, SkuRecord } from '../../contract'
import {
  additionsOf,
  getValueOnNrv,
  linesOf,
  linesToSend,
  onPresentPlan,
  shownAdhoc,
  withPicked,
} from './adhocLines'
import type { AdhocLine } from './contract'

const line = (Material_Code: string, NAdhoc_Qty?: Figure) =>
  ({ Material_Code, NAdhoc_Qty, Conversion_Factor: 10 }) as AdhocLine
const quantities = (lines: AdhocLine[]) => lines.map((one) => `${one.Material_Code} ${one.NAdhoc_Qty}`)

test.each<[Figure | undefined, Figure]>([
  ['25', 300],
  ['', ''],
  [undefined, ''],
  [0, ''],
  ['0', 0],
])('%j kg in cases of 10 at 100 a case are worth %j', (forecast, value) => {
  expect(getValueOnNrv(100, forecast, 10)).toBe(value)
})

test('only lines with a quantity are sent, in the unit named, and 25 kg shown as 3 cases stay 25 kg', () => {
  const lines = [line('A', 25), line('B', ' '), line('C'), line('D', '0')]
  expect(shownAdhoc(lines[0]!, 'CASES')).toBe('3')
  expect(quantities(linesToSend(lines, 'CASES'))).toEqual(['A 2.5', 'D 0'])
  expect(quantities(linesToSend(lines, 'KGLTR'))).toEqual(['A 25', 'D 0'])
})

test('picked SKUs join the list once, and take no typed quantity away', () => {
  const picked = { B: line('B', ''), C: line('C', '7'), E: line('E', '9') } as object as Record<
    string,
    SkuRecord
  >
  expect(quantities(withPicked([line('A', 1), line('B', 2), line('C', 3)], picked))).toEqual([
    'B 2',
    'C 7',
    'E 9',
    'A 1',
  ])
})

test("a save carries the user's own quantities beside those that others have entered since, on the present lines", () => {
  const planOf = (budget: number, ...texts: string[]) =>
    ({
      Material_Detail: ['A', 'B', 'C', 'D', 'E'].map((code, place) => ({
        ...line(code, texts[place]),
        NAOPB_Qty: budget,
        Is_Forecasted: code < 'D',
      })),
    }) as PlannedSkus
  const opened = linesOf(planOf(1, '10', '20', '30'))
  const picked = [line('E', ''), ...opened.map((one) => ({ ...one }))]
  const [, a, b] = picked
  Object.assign(a!, { NAdhoc_Qty: 11 })
  Object.assign(b!, { NAdhoc_Qty: '' })

  const lines = onPresentPlan(picked, additionsOf(opened), planOf(2, '10', '20', '33', '44', '55'))
  expect(quantities(lines)).toEqual(['E 55', 'A 11', 'B ', 'C 33', 'D 44'])
  expect(lines.map(({ NAOPB_Qty }) => NAOPB_Qty)).toEqual([2, 2, 2, 2, 2])
})
