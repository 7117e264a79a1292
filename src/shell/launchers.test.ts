import { expect, test } from 'vitest'
import { launchers } from './launchers'

test('no two entries of the launch screen have one caption', () => {
  const captions = launchers.flatMap(({ entries }) => entries.map(({ caption }) => caption))
  expect(captions.filter((caption, index) => captions.indexOf(caption) !== index)).toEqual([])
})
