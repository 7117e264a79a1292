/*
 * Pins the date helpers at the edges where they could slip: the turn of the financial year, leap
 * days, the turn of the calendar year, and missing or differently spelled months.
 */
import { expect, test } from 'vitest'
import {
  CFYstartDate,
  getDateAfterGivendays,
  getDateBeforeGivendate,
  getFYMonths,
  getLFYMonths,
  getLFYMonthsToCurrentMonth,
  isEarlierDay,
  monthSpanText,
  monthText,
} from './dates'

/**
 * Months count from 0 here, so these are 31 March and 1 April 2025, neighbouring days in different
 * financial years.
 */
const march = new Date(2025, 2, 31)
const april = new Date(2025, 3, 1)
const ends = <T>(list: T[]) => [list.length, list[0], list.at(-1)]

test('the financial year turns between March and April', () => {
  expect(ends(getFYMonths(march))).toEqual([
    12,
    { Title: 'April 2024', Id: 4 },
    { Title: 'March 2025', Id: 3 },
  ])
  expect(getLFYMonths(april)).toEqual(getFYMonths(march))
  expect([CFYstartDate(march), CFYstartDate(april)]).toEqual(['01-04-2024', '01-04-2025'])
})

// These Ids count from the current financial year, whose April is 1, while `getFYMonths` gives
// April its calendar number 4. Last year's months run from -11 to 0, so March sees 24 entries and
// April 12 + 1.
test.each([
  [march, [24, { Title: 'April 2023', Id: -11 }, { Title: 'March 2025', Id: 12 }]],
  [april, [13, { Title: 'April 2024', Id: -11 }, { Title: 'April 2025', Id: 1 }]],
])('the combined list on %s', (today, expected) => {
  expect(ends(getLFYMonthsToCurrentMonth(today))).toEqual(expected)
})

test('months and periods are written one way', () => {
  const months = getFYMonths(april)
  expect(['SEPT', 'September', 'Sep', '9', '09', 9].map((month) => monthText(month, '2025'))).toEqual(
    Array(6).fill('Sep 2025'),
  )
  expect(['1', '12', ''].map((month) => monthText(month, '2025'))).toEqual(['Jan 2025', 'Dec 2025', '2025'])
  expect([undefined, null].map((year) => monthText('JAN', year))).toEqual(['Jan', 'Jan'])
  expect([months, months.slice(0, 1), []].map(monthSpanText)).toEqual([
    'Apr 2025 to Mar 2026',
    'Apr 2025',
    '',
  ])
})

// The same start lands a day earlier in 2024, which has a 29 February. The last row crosses into a
// new year and gives the days as text.
test.each([
  ['25-02-2024', 7, '03-03-2024'],
  ['25-02-2025', 7, '04-03-2025'],
  ['28-12-2024', '7', '04-01-2025'],
])('%s and %s days is %s', (from, days, to) => {
  expect(getDateAfterGivendays(from, days)).toBe(to)
  expect(getDateBeforeGivendate(to, Number(days))).toBe(from)
  // In each row the earlier date would sort later as text ('25-…' after '03-…'), so a plain string
  // comparison fails here. A day is not earlier than itself.
  expect([isEarlierDay(from, to), isEarlierDay(to, from), isEarlierDay(to, to)]).toEqual([true, false, false])
})
