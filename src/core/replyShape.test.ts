import { expect, test } from 'vitest'
import { bringIntoShape, type Shape } from './replyShape'

interface Order {
  Cart: { Schedule: object[] }[]
  Terms: string[]
  Customer: { Photos: string[] } | null
}

const ORDER: Shape<Order> = {
  Cart: ['rows', { Schedule: 'rows?' }],
  Terms: 'values?',
  Customer: ['record?', { Photos: 'values' }],
}

test.each([
  ['no record', null],
  ['no list', {}],
  ['a text for a list', { Cart: 'none' }],
  ['a row that is no record', { Cart: [null] }],
  ['a row that is a list', { Cart: [[]] }],
  ['a text for a side list', { Cart: [], Terms: 'none' }],
  ['a bad row in a side list', { Cart: [{ Schedule: [7] }] }],
  ['an inner record without its list', { Cart: [], Customer: {} }],
])('%s fails the read', (_name, Data) => {
  expect(bringIntoShape<Order>({ Data }, ORDER)).toBe(false)
})

test('to a read, a list that is null is empty, unless it is all that the reply holds', () => {
  const reply = { Data: { Cart: null } }
  expect(bringIntoShape<Order>(reply, ORDER)).toBe(false)
  expect(bringIntoShape<Order>(reply, ORDER, true)).toBe(true)
  expect(reply.Data).toEqual({ Cart: [], Terms: [] })
  expect(bringIntoShape<object[]>({ Data: null }, 'rows', true)).toBe(false)
})

test('missing side lists are empty, at any depth', () => {
  const reply = { Data: { Cart: [{ Qty: 1 }, { Schedule: null }] } }
  expect(bringIntoShape<Order>(reply, ORDER)).toBe(true)
  expect(reply.Data).toEqual({ Cart: [{ Qty: 1, Schedule: [] }, { Schedule: [] }], Terms: [] })
})

test.each([
  ['false', false],
  ['False', false],
  ['0', false],
  ['true', true],
  ['1', true],
  [0, false],
  [1, true],
  [false, false],
  [true, true],
  [undefined, undefined],
])('the flag %j reads as %j', (sent, flag) => {
  const reply = { Data: [{ Blocked: sent }] }
  expect(bringIntoShape<{ Blocked: boolean }[]>(reply, ['rows', { Blocked: 'flag' }])).toBe(true)
  expect(reply.Data).toEqual([{ Blocked: flag }])
})

// @ts-expect-error -- a shape that leaves a list unchecked must not compile
void ({ ...ORDER, Cart: 'rows' } satisfies Shape<Order>)
// @ts-expect-error -- nor one that leaves out a flag
void ('rows' satisfies Shape<{ Blocked: boolean }[]>)
