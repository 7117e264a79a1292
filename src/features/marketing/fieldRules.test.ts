import { describe, expect, it } from 'vitest'
import { fromDateText } from '@/core/dates'
import { checkNumber } from '@/ui/fields/numberRule'
import type { ScheduledActivity } from './activities/contract'
import { endsBeforeItStarts, isPast, periodAsSent, periodOf } from './activities/schedule'
import { followUpDateRefusal, HEAD_COUNT, visitDateRefusal } from './demos/rules'
import { periodRefusal } from './events/rules'
import { NOT_BELOW_ZERO } from './fieldForms'
import { meetingDateRefusal } from './meetings/rules'
import { PLANNED_UNITS } from './plans/rules'

describe('dates', () => {
  const TOO_OLD = 'Please select date from last 30 days'
  it.each([
    ['15-03-2025', '15-02-2025', undefined],
    ['15-03-2025', '14-02-2025', TOO_OLD],
    ['10-01-2025', '10-12-2024', undefined],
    ['10-01-2025', '09-12-2024', TOO_OLD],
    ['31-03-2025', '28-02-2025', undefined],
    ['31-03-2025', '27-02-2025', TOO_OLD],
    ['31-03-2025', '31-03-2025', undefined],
    ['31-03-2025', '01-04-2025', 'Date Cannot be future date'],
    ['31-03-2025', '', undefined],
  ])('on %s, a meeting on "%s": %s', (today, date, message) => {
    expect(meetingDateRefusal(date, fromDateText(today))).toBe(message)
  })

  const TOO_LATE = 'Select Follow-Up Date from period of three months from Demo Date'
  it.each([
    ['10-01-2025', '15-01-2025', '15-01-2025', 'Follow-Up Date should be greater than Demo Date'],
    ['10-01-2025', '15-01-2025', '16-01-2025', undefined],
    ['10-01-2025', '15-01-2025', '14-04-2025', undefined],
    ['10-01-2025', '15-01-2025', '15-04-2025', TOO_LATE],
    ['10-01-2025', '05-01-2025', '10-01-2025', undefined],
    ['10-01-2025', '05-01-2025', '09-01-2025', 'Follow up date should be greate than todays date'],
    ['01-11-2024', '30-11-2024', '01-03-2025', undefined],
    ['01-11-2024', '30-11-2024', '02-03-2025', TOO_LATE],
    ['10-01-2025', '', '16-01-2025', 'Please select demo date first'],
    ['10-01-2025', '', '', undefined],
  ])('on %s, a demo on "%s" with a follow-up planned for "%s": %s', (today, demo, date, message) => {
    expect(followUpDateRefusal(date, demo, today)).toBe(message)
  })

  it('takes a follow-up from the day of its demo to today', () => {
    const days = ['04-01-2025', '05-01-2025', '10-01-2025', '11-01-2025']
    expect(days.filter((day) => !visitDateRefusal(day, '05-01-2025', '10-01-2025'))).toEqual(days.slice(1, 3))
  })

  const [FROM, TO] = ['Event_From_Date', 'Event_To_Date'] as const
  const FUTURE = 'Future date is not allowed'
  const BACKWARDS = 'To Date should be greater than From Date'
  it.each([
    ['11-01-2025', '', FROM, { message: FUTURE, empties: FROM }],
    ['11-01-2025', '05-01-2025', FROM, { message: FUTURE, empties: FROM }],
    ['06-01-2025', '05-01-2025', FROM, { message: BACKWARDS, empties: TO }],
    ['', '05-01-2025', FROM, undefined],
    ['', '11-01-2025', TO, { message: 'Please select From date first', empties: TO }],
    ['05-01-2025', '11-01-2025', TO, { message: FUTURE, empties: TO }],
    ['05-01-2025', '31-12-2024', TO, { message: BACKWARDS, empties: TO }],
    ['10-01-2025', '10-01-2025', TO, undefined],
    ['01-01-2024', '10-01-2025', TO, undefined],
  ])('an event from "%s" to "%s" after a change of %s', (from, to, changed, refusal) => {
    expect(periodRefusal({ [FROM]: from, [TO]: to }, changed, '10-01-2025')).toEqual(refusal)
  })

  it.each([
    ['09-04-2024', '09:05', '9-4-2024', '9:5'],
    ['12-12-2024', '17:30', '12-12-2024', '17:30'],
    ['10-10-2030', '00:00', '10-10-2030', '0:0'],
  ])('schedules %s %s as %s %s', (date, time, sentDate, sentTime) => {
    const period = (day: string, at: string) => ({ FromDate: day, ToDate: day, FromTime: at, ToTime: at })
    expect(periodAsSent(period(date, time))).toEqual(period(sentDate, sentTime))
  })

  it.each([
    ['31-01-2025', '09:59', true],
    ['31-01-2025', '10:00', false],
    ['01-02-2025', '08:00', false],
    ['30-01-2025', '18:00', true],
  ])(
    'an activity from 31-01-2025 10:00 to %s %s ends before it starts: %s',
    (ToDate, ToTime, isBackwards) => {
      expect(endsBeforeItStarts({ FromDate: '31-01-2025', FromTime: '10:00', ToDate, ToTime })).toBe(
        isBackwards,
      )
    },
  )

  it.each([
    [{ ToDate: '2-1-2025', ToTime: '17:30' }, '1-1-2025 9:5 to 2-1-2025 17:30'],
    [{ ToDate: '1-1-2025', ToTime: '17:30' }, '1-1-2025 9:5 to 17:30'],
    [{ ToDate: null, ToTime: null }, '1-1-2025 9:5'],
    [{ ToDate: null, Allday: '1' }, '1-1-2025, all day'],
  ])('a scheduled activity with %j is past, and reads %j', (end, text) => {
    const activity = { FromDate: '1-1-2025', FromTime: '9:5', ...end } as ScheduledActivity
    expect([isPast(activity), periodOf(activity)]).toEqual([true, text])
  })
})

const RULES = { 'head count': HEAD_COUNT, plan: PLANNED_UNITS, campaign: NOT_BELOW_ZERO }
const ABOVE_ZERO = 'Enter Possitive Value and should be greater than zero'

it.each<[keyof typeof RULES, string, string, string[]]>([
  ['head count', '12x', '12', ['Value must be Number']],
  ['head count', '-3', '', [ABOVE_ZERO]],
  ['head count', '0.5', '', [ABOVE_ZERO]],
  ['head count', 'abc', '', ['Value must be Number']],
  ['head count', '1.5', '1.5', []],
  ['plan', '-3', '0', ['Value must be Possitive ']],
  ['plan', 'abc', '0', ['Value must be Number ']],
  ['plan', '12abc', '12', ['Value must be Number ']],
  ['plan', '-5abc', '0', ['Value must be Possitive ', 'Value must be Number ']],
  ['plan', '2.5', '2.5', []],
  ['plan', '', '', []],
  ['campaign', '-3', '0', ['Enter Possitive Value']],
  ['campaign', '12abc', '12', ['Value must be Number']],
])('the %s number check turns "%s" into "%s"', (rule, typed, text, messages) => {
  expect(checkNumber(typed, RULES[rule])).toMatchObject({ text, messages })
})
