import { expect, test } from 'vitest'
import { createWorld } from './api'
import { refuse, type Context } from './handler'
import { acceptOnce } from './repeats'

const world = createWorld()
const [seller, colleague] = world.company.employees.map((user): Context => ({ ...world, user }))

let orders = 0
const accept = async () => ({ Code: 200, Data: ++orders })
const request = (TEMP_REQUEST_CODE: string, DEVICE_UID = 'phone') => ({ TEMP_REQUEST_CODE, DEVICE_UID })

test('copies of a request, at once or later, get the one answer; other senders and codes their own', async () => {
  const send = async (form: Record<string, string>, context = seller!) =>
    (await acceptOnce(form, context, accept)).Data
  const copies = [...(await Promise.all([send(request('1')), send(request('1'))])), await send(request('1'))]
  expect(copies).toEqual([1, 1, 1])

  const others = [
    send(request('2')),
    send(request('1', 'tablet')),
    send(request('1'), colleague),
    send({}),
    send({}),
  ]
  expect(await Promise.all(others)).toEqual([2, 3, 4, 5, 6])
})

test('a refused request is judged afresh', async () => {
  await expect(acceptOnce(request('9'), seller!, async () => refuse('Blocked'))).rejects.toThrow('Blocked')
  await acceptOnce(request('9'), seller!, async () => ({ Code: 301, Data: null }))
  expect((await acceptOnce(request('9'), seller!, accept)).Code).toBe(200)
})
