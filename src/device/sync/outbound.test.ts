import type { RequestHandler } from 'express'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { USER_KEY, startDevice, type TestDevice } from '../../../service/testing/testDevice'
import { exec } from '../plugin'
import { outboundKinds } from './outboundKinds'

let device: TestDevice
let received: string[]
let answer: (name: string, ...exchange: Parameters<RequestHandler>) => unknown
const realKinds = { ...outboundKinds }

const accept: typeof answer = (name, _, response) => response.json({ Code: 200, Data: `R-${name}` })
const cut: typeof answer = (_, request) => request.socket.destroy()
const breakOff: typeof answer = (_, request, response) =>
  response.setHeader('Content-Length', 99).write('{"Code":', () => request.socket.destroy())
const reply =
  (Code: number): typeof answer =>
  (_name, _request, response) =>
    response.json({ Code, Data: 'Over the limit' })

beforeEach(async () => {
  received = []
  answer = accept
  device = await startDevice('ti', {
    intercept(request, response, next) {
      const name = /Test\/(\w+)/.exec(request.path)?.[1]
      if (!name) return next()
      received.push(name)
      answer(name, request, response, next)
    },
  })
  // The path carries the row's name, so that the order of arrival can be read without the form.
  const kind = (nameOf: string) => ({
    path: '',
    request(row: object) {
      this.path = `Test/${Reflect.get(row, nameOf)}`
      return {}
    },
    requestCode: (data: unknown) => data,
  })
  const { record } = realKinds.CustomerProfile!
  Object.assign(outboundKinds, {
    UBLMaster: kind('JUSTIFICATION'),
    CustomerProfile: { ...kind('Image'), record },
  })
})

afterEach(async () => {
  vi.restoreAllMocks()
  Object.assign(outboundKinds, realKinds)
  await device.close()
})

/** The customer of a photo is what follows its number. */
async function save(name: string, replacing?: string) {
  const TEMP_REQUEST_CODE = await exec('TovaPlugin', 'nextRequestCode')
  const row = name.startsWith('photo')
    ? ({
        tableName: 'CustomerProfile',
        data: { TEMP_REQUEST_CODE, Image: name, Customer_Code: name.replace(/photo\d*/, '') },
      } as const)
    : ({ tableName: 'UBLMaster', data: { TEMP_REQUEST_CODE, JUSTIFICATION: name } } as const)
  await exec('TovaPlugin', 'dbCallSaveRequest', { ...row, replacing })
  return TEMP_REQUEST_CODE
}

const rows = () =>
  device.db.selectArrays(
    'SELECT JUSTIFICATION, Overall_Status, REQUEST_CODE, TOVA_Remarks, Is_Unanswered FROM UBLMaster ORDER BY 1',
  )

test('rows go out oldest first across tables; a refusal is noted, the run goes on and tries it again', async () => {
  for (const name of ['a', 'photo', 'b', 'c']) await save(name)
  await exec('TovaPlugin', 'dbCallSaveDownload', {
    tableName: 'ForecastInboundMaster',
    rows: [{ Territory_Code: '1001' }],
    replacing: { query: 'FALSE', params: [] },
  })
  answer = (name, ...exchange) => (name === 'b' ? reply(300) : accept)(name, ...exchange)

  expect(await device.sendOutbound()).toBe('1 request was refused by the service.')
  expect(received).toEqual(['a', 'photo', 'b', 'c'])
  expect(rows()).toEqual([
    ['a', '0', 'R-a', '', 0],
    ['b', '1', '', 'Over the limit', 0],
    ['c', '0', 'R-c', '', 0],
  ])
  expect(device.db.selectValue('SELECT count(*) FROM CustomerProfile')).toBe(0)

  await exec('Hello', 'syncCall', USER_KEY)
  expect(rows().map(([name]) => name)).toEqual(['b'])
  answer = accept
  await device.sendOutbound()
  expect(received.slice(4)).toEqual(['b'])
  expect(rows()).toEqual([['b', '0', 'R-b', '', 0]])
})

test.each<[string, (typeof answer)[], number]>([
  ['no answer', [cut], 1],
  ['an answer that breaks off', [breakOff], 1],
  ['a lost sign-in', [reply(401)], 0],
  ['a lost sign-in after no answer', [cut, reply(401)], 1],
])('%s ends the run and leaves the row waiting', async (_, answers, isUnanswered) => {
  await save('a')
  await save('b')
  for (answer of answers) await expect(device.sendOutbound()).rejects.toThrow()
  expect(rows()).toEqual([
    ['a', '-1', '', '', isUnanswered],
    ['b', '-1', '', '', 0],
  ])
})

test.each([
  [403, '-1', 1],
  [500, '-1', 1],
  [300, '1', 0],
])(
  'code %i after no answer shows its reason and the run goes on; only 300 unlocks',
  async (code, status, isLocked) => {
    await save('a')
    await save('b')
    answer = cut
    await expect(device.sendOutbound()).rejects.toThrow()
    answer = (name, ...exchange) => (name === 'a' ? reply(code) : accept)(name, ...exchange)
    await device.sendOutbound()
    expect(rows()).toEqual([
      ['a', status, '', 'Over the limit', isLocked],
      ['b', '0', 'R-b', '', 0],
    ])
  },
)

test('a service in trouble has refused nothing: its requests wait, go last, and can still be changed', async () => {
  const older = await save('a')
  await save('b')
  answer = reply(500)
  expect(await device.sendOutbound()).toBe('The service had trouble with 2 requests, which go on waiting.')
  expect(rows()).toEqual([
    ['a', '-1', '', 'Over the limit', 0],
    ['b', '-1', '', 'Over the limit', 0],
  ])
  await device.restart()
  expect((await exec('TovaPlugin', 'unsent')).map(({ state }) => state.stage)).toEqual(['waiting', 'waiting'])

  answer = accept
  await save('changed', older)
  await device.sendOutbound()
  expect(received.slice(2)).toEqual(['changed', 'b'])
})

test('a request that hangs is given up, so that later runs get their turn', async () => {
  await save('a')
  const limit = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(limit.signal)
  answer = () => limit.abort()
  await expect(device.sendOutbound()).rejects.toThrow('could not be reached')
  answer = accept
  await expect(device.sendOutbound()).resolves.toBe('Sync Completed!!')
})

test('who waits no longer ends the run; only what was on its way is locked, and it goes out again', async () => {
  await save('a')
  await save('b')
  answer = () => exec('TovaPlugin', 'stopOutbound')
  expect(await device.sendOutbound()).toMatch('stopped waiting')
  expect(rows()).toEqual([
    ['a', '-1', '', '', 1],
    ['b', '-1', '', '', 0],
  ])
  answer = accept
  expect(await device.sendOutbound()).toBe('Sync Completed!!')
  expect(received).toEqual(['a', 'b', 'a'])
})

test('what is replaced or saved during a run goes out once, as it stands', async () => {
  await save('a')
  const older = await save('b')
  answer = async (name, ...exchange) => {
    if (name === 'a') await save('changed', older)
    accept(name, ...exchange)
  }
  await device.sendOutbound()
  expect(received).toEqual(['a', 'changed'])
})

test.each<[string, typeof answer, string | undefined]>([
  ['was sent', accept, 'has been sent'],
  ['got no answer', cut, 'may have been sent'],
  ['was refused', reply(300), undefined],
])('a row that %s can be replaced only if the service does not have it', async (_, given, refusal) => {
  const older = await save('older')
  answer = given
  await device.sendOutbound().catch(() => {})

  if (refusal) await expect(save('newer', older)).rejects.toThrow(refusal)
  else await save('newer', older)
  expect(rows().map(([name]) => name)).toEqual([refusal ? 'older' : 'newer'])
})

const photos = () => device.db.selectValues('SELECT Image FROM CustomerProfile ORDER BY 1')

test.each<[string, typeof answer | undefined]>([
  ['waits', undefined],
  ['was refused', reply(300)],
])('a newer photo of a customer takes the place of one that %s', async (_, given) => {
  await save('photo1ofA')
  await save('photo1ofB')
  if (given) {
    answer = given
    await device.sendOutbound()
    answer = accept
  }
  await save('photo2ofA')
  expect(photos()).toEqual(['photo1ofB', 'photo2ofA'])
})

test('a photo that may have been sent never goes out after a newer one, and leaves with it', async () => {
  await save('photo1ofA')
  answer = cut
  await expect(device.sendOutbound()).rejects.toThrow()
  await save('photo2ofA')
  expect(photos()).toEqual(['photo1ofA', 'photo2ofA'])

  answer = reply(300)
  await device.sendOutbound()
  expect(photos()).toEqual(['photo1ofA', 'photo2ofA'])
  answer = accept
  await device.sendOutbound()
  expect([received, photos()]).toEqual([['photo1ofA', 'photo2ofA', 'photo2ofA'], []])
})

test('the same row is not replaced twice', async () => {
  const older = await save('older')
  await Promise.allSettled([save('first', older), save('second', older)])
  expect(rows().map(([name]) => name)).toEqual(['first'])
})

test('a refusal without a reason is told by what its code means', async () => {
  await save('a')
  answer = (_name, _request, response) => response.json({ Code: '301' })
  await device.sendOutbound()
  expect(rows()).toEqual([['a', '1', '', 'This record already exists.', 0]])
})

test('a run that is cut names what was refused before', async () => {
  answer = (name, ...exchange) => (name === 'a' ? reply(300) : cut)(name, ...exchange)
  await save('a')
  await save('b')
  await expect(device.sendOutbound()).rejects.toThrow(
    /not be reached.\s+1 request was refused by the service/,
  )
})

test.each<[string, typeof answer, string]>([
  ['an HTTP error', (_, _request, response) => response.status(502).end(), 'has failed (502'],
  ['an unreadable reply', (_, _request, response) => response.send('<html>'), 'could not be read'],
])('%s locks its row with the reason, and the run goes on', async (_, failure, reason) => {
  await save('a')
  await save('b')
  answer = (name, ...exchange) => (name === 'a' ? failure : accept)(name, ...exchange)
  expect(await device.sendOutbound()).toBe('The service had trouble with 1 request, which goes on waiting.')
  expect(rows()).toEqual([
    ['a', '-1', '', expect.stringContaining(reason), 1],
    ['b', '0', 'R-b', '', 0],
  ])
})

test('five failures in a row end a run, and the next begins with what has not been tried', async () => {
  const faulty = ['1', '2', '3', '4', '5', '6'].map((number) => `photo1of${number}`)
  for (const name of [...faulty, 'a', 'b']) await save(name)
  answer = (name, ...exchange) =>
    faulty.includes(name) ? exchange[1].status(500).end() : accept(name, ...exchange)
  await expect(device.sendOutbound()).rejects.toThrow('trouble with 5 requests')
  expect(received.splice(0)).toEqual(faulty.slice(0, 5))

  await expect(device.sendOutbound()).rejects.toThrow('trouble with 6 requests')
  expect(received).toEqual([faulty[5], 'a', 'b', ...faulty.slice(0, 5)])
  expect(rows().map(([, status]) => status)).toEqual(['0', '0'])
})

test('an unanswered row goes out again under the same device id, whatever a later sign-in gave', async () => {
  const sentIds = () => sent.mock.calls.map(([, init]) => (init?.body as URLSearchParams).get('DEVICE_UID'))
  const sent = vi.spyOn(globalThis, 'fetch')
  await save('order')
  answer = cut
  await expect(device.sendOutbound()).rejects.toThrow()

  const user = JSON.parse(await exec('Hello', 'getSharedPrefCall', USER_KEY))
  await exec('Hello', 'setSharedPrefCall', { ...USER_KEY, value: { ...user, DEVICE_UID: 'another' } })
  answer = accept
  await save('later')
  await device.sendOutbound()
  expect(sentIds()).toEqual([user.DEVICE_UID, 'another', user.DEVICE_UID])
})
