import { expect, test } from 'vitest'
import type { CustomerFacts } from '../contract'
import { captionsOf, chartsOf, performanceCaption } from './standing'

const chartOf = (id: string, facts: Partial<CustomerFacts>) =>
  chartsOf(facts as CustomerFacts).find((chart) => chart.id === id)!

test('an advance draws no bar, and is named', () => {
  expect(chartOf('osodChart', { Customer_OS: -1234567, Customer_OD: 0 })).toMatchObject({
    remark: '₹12,34,567.00 paid in advance',
    bars: [{ title: 'OS (-12,34,567)', value: 0 }, { value: 0 }],
  })
})

test.each([
  [2, 'green'],
  [1000, 'amber'],
  [1710, 'red'],
])('%d used of a limit of 1000 is %s', (used, tone) => {
  const facts = { Customer_Used_CL: used, Customer_Total_CL: 1000, Customer_UsedCL_Pct: used / 10 }
  expect(chartOf('clChart', facts).tone).toBe(tone)
})

test('the performance tab names the calendar year, not the financial one', () => {
  expect(performanceCaption(new Date(2025, 2, 31))).toBe('Mar-25 Performance')
})

test('a place that the service leaves out has no caption', () => {
  const facts = { Lob_Name: 'Seeds', Zone_Name: 'West', City: null, Depot_City: '' }
  expect(captionsOf(facts as unknown as CustomerFacts)).toEqual(['LOB : Seeds', 'West'])
})
