import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { recordFeedback, signInAs } from '@/core/testing'
import type { FilterDescription } from '@/filters/description'
import { createFilterForm } from '@/filters/form'
import { GetOrderTracking, SendEmail } from '../OrderTrackingDao'
import { levelText, totalQtyOf } from './lines'
import { judgeEnd, judgeStart, openingRequest, orderTrackingFilter } from './orderTrackingFilter'

const own = (Id: string) => [{ Id, Title: Id }]
const signIn = (Role: string) =>
  signInAs({ Role, LOB: own('01'), Zone: own('Z'), State: own('S'), Region: own('R'), Territory: own('T') })

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 3, 10, 15) })
  signIn('TI')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

describe('on 10 April', () => {
  const chosen = (status: string, start: string, end = '') => ({
    status: status.split(','),
    startDate: start ? [start] : [],
    endDate: end ? [end] : [],
  })
  const toToday = { set: { endDate: ['10-04-2024'] } }
  const afterToday = { refusal: 'date cannot be greaterthen todays date' }

  test.each([
    ['3', '10-04-2024', toToday],
    ['3', '11-04-2024', afterToday],
    ['3', '01-01-2020', toToday],
    ['3,2', '11-03-2024', toToday],
    ['3,2', '10-03-2024', { refusal: 'For completed Orders data available only till One Month' }],
    ['2', '', toToday],
  ])('with the statuses %s, a start on "%s" gives %j', (status, start, verdict) => {
    expect(judgeStart(chosen(status, start))).toEqual(verdict)
  })

  test.each([
    ['3', '', '11-04-2024', afterToday],
    ['2', '', '01-01-2020', undefined],
    ['3', '25-03-2024', '25-03-2024', undefined],
    ['3', '25-03-2024', '24-03-2024', { refusal: 'End date cannot be Lessthen Startdate date' }],
    ['2', '25-03-2024', '01-04-2024', undefined],
    ['2', '25-03-2024', '02-04-2024', { refusal: 'Allowed max 7 days in case of Completed status.' }],
    ['3', '25-03-2024', '02-04-2024', undefined],
    ['2', '25-03-2024', '', undefined],
  ])('with the statuses %s and the start "%s", an end on "%s" gives %j', (status, start, end, verdict) => {
    expect(judgeEnd(chosen(status, start, end))).toEqual(verdict)
  })

  // The dates applied, and those of five days later.
  test.each([
    ['', {}, '09-04-2024', '15-04-2024'],
    ['', { startDate: '08-04-2024' }, '08-04-2024', '15-04-2024'],
    ['', { endDate: '09-04-2024' }, '04-04-2024', '09-04-2024'],
    ['2', { startDate: '08-04-2024' }, '08-04-2024', '15-04-2024'],
    ['2', { startDate: '06-04-2024' }, '06-04-2024', '10-04-2024'],
  ])('the status "%s" and the choice %j lead to %s until %s', async (status, days, startDate, endDate) => {
    // The places would be read from the service.
    const form = createFilterForm((() => {
      const { status, startDate, endDate } = orderTrackingFilter()
      return { status: { ...status, offer: () => [{ key: '2', text: 'Completed' }] }, startDate, endDate }
    }) as FilterDescription<'status' | 'startDate' | 'endDate'>)
    await form.update()
    if (status) await form.choose('status', [status])
    for (const [name, day] of Object.entries(days)) await form.choose(name as 'startDate' | 'endDate', [day])
    form.noteApplied()()
    vi.setSystemTime(new Date(2024, 3, 15, 9))
    form.restore()
    expect(form.selection()).toMatchObject({ startDate, endDate })
  })

  test.each([
    ['TI', 'Level: TERRITORY'],
    ['RSM', 'Level: REGION'],
    ['DS', 'Level: ZONE'],
  ])('%s opens on every status of the last seven days, at "%s"', (role, level) => {
    signIn(role)
    const request = openingRequest()
    expect(request).toMatchObject({ So_Status: 'NA', So_Date_From: '04-04-2024', So_Date_To: '10-04-2024' })
    expect(levelText(request)).toBe(level)
    expect(levelText({ ...request, Depot_Code: 'D' })).toBe('Level: DEPOT')
    expect(levelText({ ...request, Depot_Code: 'D', Customer_Code: 'C' })).toBe('Level: CUSTOMER')
  })
})

test('of each quantity its leading digits count, and nothing where it has none', () => {
  expect(totalQtyOf([{ Qty: '12.9' }, { Qty: 5 }, { Qty: '3 KG' }, { Qty: 'n/a' }, { Qty: '' }])).toBe(20)
})

test('code 301 stops the list without a word, and the e-mail with one', async () => {
  const told = recordFeedback()
  vi.stubGlobal('fetch', async () => Response.json({ Code: 301, Data: null }))
  await expect(GetOrderTracking(openingRequest())).rejects.toThrow()
  await expect(SendEmail(openingRequest(), 'a@b.example')).rejects.toThrow()
  await vi.waitFor(() => expect(told).toEqual(['Problem in Submiting ..']))
})
