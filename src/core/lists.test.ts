import { expect, test } from 'vitest'
import { ArrayToCommaSep, appyUnique, getObjectFromKey, sortBy, validateListArray } from './lists'
import { toCurrencyFormate } from './money'
import { format } from './text'

const rows = [
  { Id: 2, Title: 'b' },
  { Id: 10, Title: 'B' },
  { Id: 1, Title: 'b' },
  { Id: 3, Title: '' },
]
const ids = (list: typeof rows) => ArrayToCommaSep(list, 'Id', 'NA')

test.each([
  ['nothing chosen', [], 'NA'],
  ['by keys, in their order', getObjectFromKey(rows, 'Id', ['1', 7, 2]), '1,2'],
  ['the first of each title', appyUnique(rows, 'Title'), '2,10,3'],
  ['without blanks', validateListArray(rows, 'Title', 'B'), '2,1'],
  ['sorted by character code, then by value', sortBy([...rows], 'Title', 'Id'), '3,10,1,2'],
  ['sorted downwards', sortBy([...rows], '-Id'), '10,3,2,1'],
])('%s', (_name, list, expected) => {
  expect(ids(list)).toBe(expected)
})

test('a value is never read as a placeholder or a pattern', () => {
  expect(format('{0} {1} {0} {2}', '{1}', '$&')).toBe('{1} $& {1} {2}')
})

test('digits are grouped in lakhs and crores', () => {
  expect(['-999', '-123456', '99999999'].map(toCurrencyFormate)).toEqual(['-999', '-1,23,456', '9,99,99,999'])
})
