import { expect, test } from 'vitest'
import { withOwnChanges } from './ownChanges'

const rowsOf = (text: string) =>
  text.split(' ').flatMap((row) => {
    const [name, stock, price] = row.split(':')
    return name ? { name, stock, price } : []
  })

test.each([
  ['nothing of his own', 'a:1:5 b:2:5', 'a:1:5 b:2:5', 'a:9:5 c:3:5', 'a:9:5 c:3:5'],
  ['one member, beside another that has changed', 'a:1:5 b:2:5', 'a:7:5 b:2:5', 'a:1:6 b:9:5', 'a:7:6 b:9:5'],
  ['the same member: his is the later one', 'a:1:5', 'a:7:5', 'a:9:5', 'a:7:5'],
  ['a row that he has added', 'a:1:5', 'a:1:5 b:2:5', 'a:9:5', 'a:9:5 b:2:5'],
  ['a row that both have added', '', 'b:2:5', 'b:3:5 c:4:5', 'b:2:5 c:4:5'],
  ['a row that he has taken out', 'a:1:5 b:2:5', 'b:2:5', 'a:9:5 b:9:5', 'b:9:5'],
  ['one that is gone, which he had left alone', 'a:1:5 b:2:5', 'a:1:5 b:2:5', 'b:2:5', 'b:2:5'],
  ['one that is gone, which he has changed', 'a:1:5 b:2:5', 'a:7:5 b:2:5', 'b:2:5', 'b:2:5 a:7:5'],
])('lays on the present list %s', (_name, opened, entered, present, expected) => {
  const own = { opened: rowsOf(opened), entered: rowsOf(entered) }
  expect(withOwnChanges(rowsOf(present), own, ({ name }) => name)).toEqual(rowsOf(expected))
})

test('a number that a field has made a text is no change', () => {
  const own = { opened: [{ name: 'a', stock: 1 }], entered: [{ name: 'a', stock: '1' }] }
  expect(withOwnChanges<object>([{ name: 'a', stock: 9 }], own, () => 'a')).toEqual([{ name: 'a', stock: 9 }])
})
