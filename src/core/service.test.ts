import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { UNREACHED, UNREADABLE, encodeForm } from '@/device/http'
import { Notifications, RefreshNotification } from './NotificationDao'
import { ServiceFailure, serviceClient, type CallOptions, type ServiceReply } from './service'
import { recordFeedback, signInAs } from './testing'

type Reply = ServiceReply<{ Rows: object[] }>
const { read } = serviceClient<{ 'Some/Path': { kind: 'read'; request: object; reply: Reply } }>()

let told: string[]

function serviceAnswers(...bodies: (object | string | Response | Error)[]) {
  const fetch = vi.fn(async () => {
    const body = bodies.shift()
    if (body instanceof Error) throw body
    if (body instanceof Response) return body
    return new Response(typeof body === 'string' ? body : JSON.stringify(body))
  })
  vi.stubGlobal('fetch', fetch)
  return fetch
}

beforeEach(() => {
  told = recordFeedback()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('a form names nested members with brackets and leaves empty lists out', () => {
  const request = {
    A: 'x&y',
    Cart: [{ Qty: 1, Parts: [{ N: 2 }] }],
    Keys: ['a', 'b'],
    None: [],
    Blank: null,
    Absent: undefined,
  }
  expect([...encodeForm(request)]).toEqual([
    ['A', 'x&y'],
    ['Cart[0][Qty]', '1'],
    ['Cart[0][Parts][0][N]', '2'],
    ['Keys[]', 'a'],
    ['Keys[]', 'b'],
    ['Blank', ''],
  ])
})

describe('a read', () => {
  test.each<[object, CallOptions, number]>([
    [{ Code: '200', Data: { Rows: [] } }, {}, 200],
    [{ Code: '301' }, { accept: [301] }, 301],
    [{ Code: 500 }, { accept: 'any' }, 500],
  ])('gives back %j', async (body, options, code) => {
    serviceAnswers(body)
    expect((await read('Some/Path', {}, { Rows: 'rows' }, options)).Code).toBe(code)
    expect(told).toEqual([])
  })

  test.each([
    [
      'a refusal',
      { Code: 500, Data: 'stack trace' },
      'The service ran into a problem. Please try again later.',
      true,
    ],
    ['a business message', { Code: 300, Data: 'Period closed' }, 'Period closed', true],
    ['an unknown code', { Code: 417 }, 'The service refused the request (code 417).', true],
    ['no connection', new TypeError('Failed to fetch'), UNREACHED, false],
    ['an error status', new Response('{"Code":200}', { status: 502 }), UNREACHED, false],
    ['HTML', '<html></html>', UNREADABLE, false],
    ['nothing', '', UNREADABLE, false],
    ['JSON that is no envelope', { result: 'ok' }, UNREADABLE, false],
    ['a payload of another shape', { Code: 200, Data: { Rows: 'many' } }, UNREADABLE, false],
  ])('tells of %s and stops the caller', async (_name, body, message, wasAnswered) => {
    serviceAnswers(body)
    const failure = await read('Some/Path', {}, { Rows: 'rows' }).catch((error) => error)
    expect(failure).toBeInstanceOf(ServiceFailure)
    expect(!!failure.reply).toBe(wasAnswered)
    await vi.waitFor(() => expect(told).toEqual([message]))
  })

  test('says nothing of a background call that gets no answer', async () => {
    serviceAnswers('')
    await expect(read('Some/Path', {}, { Rows: 'rows' }, { background: 'line' })).rejects.toThrow(
      ServiceFailure,
    )
    expect(told).toEqual([])
  })
})

test('notifications are refreshed after every reply, until one fails to come', async () => {
  vi.useFakeTimers()
  signInAs({})
  const fetch = serviceAnswers({ Code: 200, Data: { AlertCount: 2 } }, { Code: 500 }, new TypeError())
  await RefreshNotification()
  for (let minute = 0; minute < 5; minute++) await vi.advanceTimersByTimeAsync(60_000)
  expect(fetch).toHaveBeenCalledTimes(3)
  expect(Notifications.value).toMatchObject({ AlertCount: 2 })
  expect(told).toEqual([])
})
