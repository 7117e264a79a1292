import { expect, test } from 'vitest'
import { layOn, valuesOf } from '@/core/entered'
import type { Figure } from '@/core/money'
import type { PlannedSkus, SkuRecord } from '../../contract'
import {
  adhocSheet,
  getValueOnNrv,
  inPlacesOf,
  linesOf,
  linesToSend,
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
  const sheet = adhocSheet(() => 'CASES')
  const opened = planOf(1, '10', '20', '30')
  const found = valuesOf({ ...opened, Material_Detail: linesOf(opened) }, sheet)
  const picked = [line('E', ''), line('F', ''), ...linesOf(opened)]
  const [, , a, b] = picked
  Object.assign(a!, { NAdhoc_Qty: 11 })
  Object.assign(b!, { NAdhoc_Qty: '' })

  const present = inPlacesOf(picked, planOf(2, '12', '20', '33', '44', '55'))
  const { record, clashes } = layOn(present, { ...opened, Material_Detail: picked }, { found }, sheet)
  expect(quantities(record.Material_Detail)).toEqual(['E 55', 'F ', 'A 11', 'B ', 'C 33', 'D 44'])
  expect(record.Material_Detail.map(({ NAOPB_Qty }) => NAOPB_Qty)).toEqual([2, undefined, 2, 2, 2, 2])
  expect(clashes).toEqual(['A: 1.2 cases, yours 1.1 cases'])
})
