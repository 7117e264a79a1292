import { expect, test } from 'vitest'
import type { ServiceReply } from '@/core/service'
import { createWorld } from './api'
import { refuse } from './handler'
import { acceptOnce } from './repeats'

const { company } = createWorld()
const [seller, colleague] = company.employees

let records = 0
const store =
  (Code = 200) =>
  async () => ({ Code, Data: ++records })
const created = ({ Data }: ServiceReply) => (Data ? `Order ${Data}` : undefined)

type Write = Parameters<typeof acceptOnce>[0]
const send = (write: Partial<Write>, judge: () => Promise<ServiceReply> = store(), user = seller) =>
  acceptOnce({ path: 'A', form: {}, ...write }, { company, user }, judge)

test.each([200, 301])('copies of a write, at once or later, get its answer with code %i', async (code) => {
  const copy = () => send({ key: `copied ${code}`, created }, store(code))
  const copies = [...(await Promise.all([copy(), copy()])), await copy()]
  expect(copies).toEqual(Array(3).fill({ Code: code, Data: records }))
})

test('another key, path, device or sender makes another write, and so does a request without a key', async () => {
  const saved = (DEVICE_UID: string) => ({ form: { TEMP_REQUEST_CODE: '1', DEVICE_UID } })
  const writes = [
    { key: '1' },
    { key: '2' },
    { key: '1', path: 'B' },
    saved('phone'),
    saved('tablet'),
    {},
    {},
  ]
  const replies = await Promise.all([
    ...writes.map((write) => send(write)),
    send({ key: '1' }, store(), colleague),
  ])
  expect(new Set(replies.map(({ Data }) => Data)).size).toBe(replies.length)
})

test('changed, a creating write is refused with the name of its record, also while that is being made', async () => {
  const order = (Qty: string) => send({ key: 'order', form: { Qty }, created })
  const [first, changed, unchanged] = await Promise.all([order('1'), order('2'), order('1')])
  expect(changed).toEqual({ Code: 409, Data: `Order ${first.Data}` })
  expect(unchanged).toEqual(first)
})

test('changed, any other write counts as new, also when it is changed back', async () => {
  const before = records
  for (const Qty of ['1', '2', '2', '1']) await send({ key: 'plan', form: { Qty } })
  expect(records - before).toBe(3)
})

test('a request from a device never counts as changed', async () => {
  const first = await send({ form: { TEMP_REQUEST_CODE: '7' }, created })
  expect(await send({ form: { TEMP_REQUEST_CODE: '7', NewField: 'x' }, created })).toEqual(first)
})

test('a write that stored nothing is judged afresh', async () => {
  const write = { key: 'refused', created }
  await expect(send(write, async () => refuse('Blocked'))).rejects.toThrow('Blocked')
  await send(write, store(300))
  await send(write, async () => ({ Code: 301, Data: null }))
  expect((await send(write)).Code).toBe(200)
})
