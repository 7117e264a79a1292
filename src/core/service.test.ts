import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { UNREACHED, UNREADABLE } from '@/device/http'
import { Handled, Stopped, goOn } from './failures'
import { stopReads } from './visit'
import {
  Draft,
  MAY_HAVE_ARRIVED,
  ServiceFailure,
  afterRefusal,
  forgetUnanswered,
  readAfterSuccess,
  readToSend,
  serviceClient,
  type CallOptions,
  type ServiceReply,
} from './service'
import { recordFeedback } from './testing'

type Reply = ServiceReply<{ Rows: object[] }>
const { read, write, create } = serviceClient<{
  'Some/Path': { kind: 'read'; request: object; reply: Reply }
  'Some/Save': { kind: 'write'; request: object; reply: ServiceReply<string> }
  'Some/Create': { kind: 'create'; request: object; reply: Reply }
}>()

/** In the place of an answer. */
const HANG = Symbol()
let told: string[]

function serviceAnswers(...bodies: (object | string | Response | Error | typeof HANG)[]) {
  const fetch = vi.fn(async (_url: string, { signal }: RequestInit) => {
    const body = bodies.shift()
    if (body === HANG) return new Promise((_, reject) => signal!.addEventListener('abort', reject))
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
    ['nothing to return', { Code: 301 }, 'There is nothing to show.', true],
    [
      'an error status',
      new Response('{"Code":200}', { status: 502, statusText: 'Bad Gateway' }),
      'The service has failed (502 Bad Gateway). Please try again later.',
      false,
    ],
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

  test('is stopped without a word when the screen is left, and no flow goes on; an unseen read lives on', async () => {
    const fetch = serviceAnswers(HANG, HANG, HANG)
    const stopped = ([undefined, 'line'] as const).map((background) =>
      expect(read('Some/Path', {}, { Rows: 'rows' }, { background }).catch(goOn)).rejects.toThrow(Stopped),
    )
    void read('Some/Path', {}, { Rows: 'rows' }, { background: 'unseen' })
    await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(3))
    await stopReads()
    await Promise.all(stopped)
    expect(fetch.mock.calls.map(([, { signal }]) => signal!.aborted)).toEqual([true, true, false])
    expect(told).toEqual([])
  })
})

test.each([
  ['refused', { Code: 500 }, /ran into a problem.* Nothing was sent/],
  ['without an answer', new TypeError('Failed to fetch'), /Nothing was sent/],
])('what a sending reads first, %s, is no failure of the sending', async (_case, answer, text) => {
  serviceAnswers(answer)
  const failure = await readToSend(() => read('Some/Path', {}, { Rows: 'rows' })).catch((error) => error)
  expect(failure).toBeInstanceOf(Handled)
  expect(failure).not.toBeInstanceOf(ServiceFailure)
  expect(told).toEqual([expect.stringMatching(text)])
})

test.each<[string, object | typeof HANG]>([
  ['refused', { Code: 500 }],
  ['without an answer', new TypeError('Failed to fetch')],
  ['that takes longer than ten seconds', HANG],
])('what is only read after a success, %s, gives nothing and tells nothing', async (_case, answer) => {
  vi.useFakeTimers()
  serviceAnswers(answer)
  const outcome = readAfterSuccess(() => read('Some/Path', {}, { Rows: 'rows' }))
  await vi.advanceTimersByTimeAsync(10_000)
  expect([await outcome, told]).toEqual([undefined, []])
})

describe('a write', () => {
  const LOST = new TypeError('Failed to fetch')
  const keysOf = (fetch: ReturnType<typeof serviceAnswers>) => {
    const keys = fetch.mock.calls.map(([, { body }]) => (body as URLSearchParams).get('WRITE_KEY'))
    return keys.map((key) => [...new Set(keys)].indexOf(key))
  }

  test.each([
    ['write', () => write('Some/Save', {})],
    ['create', create.bind(null, 'Some/Create', {}, new Draft())],
  ])('%s keeps its key from no answer until a sending succeeds', async (_verb, send) => {
    const answers = [{ Code: 200 }, LOST, { Code: 500 }, '<html>', { Code: 200 }, { Code: 200 }]
    const fetch = serviceAnswers(...answers)
    for (let sent = 0; sent < answers.length; sent++) await send().catch(goOn)
    expect(keysOf(fetch)).toEqual([0, 1, 1, 1, 1, 2])
  })

  test.each<[string, () => unknown]>([
    ['the user has left the screen', forgetUnanswered],
    ['another write was stored', () => create('Some/Create', {}, new Draft())],
  ])('a write is a new one, and a create still the same, once %s', async (_name, happens) => {
    const fetch = serviceAnswers(LOST, LOST, { Code: 200 }, { Code: 200 }, { Code: 200 })
    const draft = new Draft()
    await write('Some/Save', {}).catch(goOn)
    await create('Some/Create', {}, draft).catch(goOn)
    await happens()
    await write('Some/Save', {})
    await create('Some/Create', {}, draft)
    const [lostWrite, lostCreate, ...later] = keysOf(fetch)
    expect(later.slice(-2)).toEqual([expect.not.toBeOneOf([lostWrite, lostCreate]), lostCreate])
  })

  test('that gets no answer after its screen was left is a new one on the next visit', async () => {
    const fetch = serviceAnswers(HANG, { Code: 200 })
    vi.useFakeTimers()
    const givenUp = write('Some/Save', {}).catch(goOn)
    forgetUnanswered()
    await vi.advanceTimersByTimeAsync(30_000)
    await givenUp
    await write('Some/Save', {})
    expect(keysOf(fetch)).toEqual([0, 1])
  })

  test.each<[string, object | string, string]>([
    ['no answer', LOST, MAY_HAVE_ARRIVED],
    ['a reply that cannot be read', '<html>', MAY_HAVE_ARRIVED],
    [
      'a record that exists',
      { Code: 409, Data: 'Order 7' },
      expect.stringMatching(/^Order 7 exists already/),
    ],
  ])('tells of %s, whatever codes the caller accepts', async (_name, body, message) => {
    serviceAnswers(body)
    const sending = write('Some/Save', {}, { accept: 'any' })
    await expect(sending).rejects.toThrow(ServiceFailure)
    await vi.waitFor(() => expect(told).toEqual([message]))
  })

  test.each<[string, object | string, number]>([
    ['a refusal', { Code: 300, Data: 'It has been submitted.' }, 1],
    ['a request that is too large', new Response('', { status: 413 }), 1],
    ['no answer', LOST, 0],
  ])('a record is read again after a refusal only: %s', async (_name, body, times) => {
    serviceAnswers(body)
    const readAgain = vi.fn(async () => {})
    await expect(write('Some/Save', {}).catch(afterRefusal(readAgain))).rejects.toThrow(ServiceFailure)
    expect(readAgain).toHaveBeenCalledTimes(times)
  })

  test('outlives the screen; after 30 s the user may stop waiting, which counts as no answer', async () => {
    vi.useFakeTimers()
    const fetch = serviceAnswers(HANG, { Code: 200, Data: 'of another shape' })
    const draft = new Draft()
    const givenUp = expect(create('Some/Create', {}, draft)).rejects.toThrow('no answer')
    await stopReads()
    await vi.advanceTimersByTimeAsync(29_999)
    expect(told).toEqual([])
    await vi.advanceTimersByTimeAsync(1)
    await givenUp
    expect(told.at(-1)).toBe(MAY_HAVE_ARRIVED)
    await create('Some/Create', {}, draft)
    expect(keysOf(fetch)).toEqual([0, 0])
  })
})
