import { afterEach, expect, test, vi } from 'vitest'
import { currentMonth } from '@/core/dates'
import { weekField } from './DispatchFilter'
import { monthPair, type PeriodRequest } from './fields'
import { createFilterForm } from './form'

afterEach(() => void vi.useRealTimers())

// The screens open on the year up to the present month.
test.each<[string, Partial<PeriodRequest>, string | undefined, string, string, number]>([
  ['2026-12-28', {}, undefined, '4,12', 'April 2026', 12],
  ['2027-03-10', {}, undefined, '4,3', 'April 2026', 12],
  ['2027-04-10', {}, undefined, '4,4', 'April 2027', 12],
  ['2026-06-10', { FY: 'LFY' }, undefined, '4,3', 'April 2025', 12],
  ['2026-06-10', { Selected_Financial_Year: 'LFY' }, undefined, '4,6', 'April 2025', 12],
  ['2026-12-28', { From: '12', To: '1' }, undefined, '12,1', 'December 2026', 4],
  ['2026-12-28', {}, '2', '2,2', 'February 2027', 2],
  ['2026-12-28', {}, '5', '5,5', 'May 2026', 11],
])(
  'on %s the month lists for %o, after choosing the start %s',
  async (today, request, start, chosen, firstEnd, ends) => {
    vi.useFakeTimers({ now: new Date(today), toFake: ['Date'] })
    const form = createFilterForm(() => monthPair({ From: 4, To: currentMonth(), ...request }))
    await form.update()
    if (start) await form.choose('startDate', [start])
    const [startList, endList] = form.controls.value.map(({ choices }) => choices)
    expect(Object.values(form.selection()).join()).toBe(chosen)
    expect([startList!.length, endList![0]!.text, endList!.length]).toEqual([12, firstEnd, ends])
  },
)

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
