import { expect, test } from 'vitest'
import type { Figure } from '@/core/money'
import type { SkuRecord } from '../../contract'
import { getValueOnNrv, linesToSend, shownAdhoc, withPicked } from './adhocLines'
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
