import { expect, test } from 'vitest'
import { thoseWithTarget } from './targets'

test.each([['0000009539'], ['9539'], [9539]])(
  'a target of %o is one of territory 0000009539',
  (Territory_Code) => {
    const territories = ['0000009539', '0000009540'].map((key) => ({ key, text: key }))
    expect(thoseWithTarget(territories, [{ Territory_Code }])).toEqual([territories[0]])
  },
)
