import { expect, test } from 'vitest'
import { encodeBody, encodeForm } from './form'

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

test('a large form is the same bytes, wherever its pieces are cut', async () => {
  const Cart = Array.from({ length: 9000 }, (_, Qty) => ({ Qty, Name: 'a&b =' }))
  const Note = `x${'🌾'.repeat(140_000)}\ud83c%20*(~'!)\n`
  const request = { Photo: 'ab+/='.repeat(70_000), Empty: '', Cart, Note }
  const body = await encodeBody(request)
  expect(body).toBeInstanceOf(Blob)
  expect((await (body as Blob).text()) === String(encodeForm(request))).toBe(true)
})
