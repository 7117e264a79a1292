import { afterEach, expect, test, vi } from 'vitest'
import { createFilterForm } from './form'
import { ProvisionalDiscount } from './ProvisionalDiscount'

afterEach(() => void vi.useRealTimers())

test('the month lists follow the year and the start', async () => {
  vi.useFakeTimers({ now: new Date(2026, 5, 10), toFake: ['Date'] })
  const form = createFilterForm(ProvisionalDiscount)
  function seen() {
    const [, starts, ends] = form.controls.value.map(({ choices }) => choices)
    return [Object.values(form.selection()).join(), starts!.length, ends![0]!.text, ends!.length]
  }
  await form.update()
  expect(seen()).toEqual(['CFY,4,6', 12, 'April 2026', 12])
  await form.choose('FY', ['LFY'])
  expect(seen()).toEqual(['LFY,4,3', 12, 'April 2025', 12])
  await form.choose('startDate', ['2'])
  expect(seen()).toEqual(['LFY,2,2', 12, 'February 2026', 2])
  await form.choose('FY', ['CFY'])
  expect(seen()).toEqual(['CFY,4,6', 12, 'April 2026', 12])
})
