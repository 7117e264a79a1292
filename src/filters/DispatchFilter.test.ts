import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { weekField } from './DispatchFilter'
import { monthPair, type PeriodRequest } from './fields'
import { createFilterForm } from './form'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 5, 10), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test.each<[Partial<PeriodRequest>, string | undefined, string, string, number]>([
  [{}, undefined, '4,6', 'June 2026', 10],
  [{ FY: 'LFY' }, undefined, '4,3', 'June 2025', 10],
  [{ Selected_Financial_Year: 'LFY' }, undefined, '4,6', 'June 2025', 10],
  [{ From: '12', To: '1' }, undefined, '12,1', 'January 2027', 3],
  [{}, '2', '2,2', 'February 2027', 2],
  [{}, '5', '5,5', 'May 2026', 11],
])('the month lists for %o, after choosing the start %s', async (request, start, chosen, firstEnd, ends) => {
  const form = createFilterForm(() => monthPair({ From: 4, To: 6, ...request }))
  await form.update()
  if (start) await form.choose('startDate', [start])
  const [startList, endList] = form.controls.value.map(({ choices }) => choices)
  expect(Object.values(form.selection()).join()).toBe(chosen)
  expect([startList!.length, endList![0]!.text, endList!.length]).toEqual([12, firstEnd, ends])
})

test('an untouched filter gives back the months and the week on show', async () => {
  const shown = { startDate: '5', endDate: '5', Week: 'First week,8th - 14th' }
  const form = createFilterForm(
    () => ({ ...monthPair({ From: 4, To: 12 }), Week: weekField(shown.Week) }),
    () => ({}),
    () => shown,
  )
  await form.update()
  expect(form.selection()).toEqual(shown)
})
