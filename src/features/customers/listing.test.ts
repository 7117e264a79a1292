import { expect, test } from 'vitest'
import { DOMESTIC_LOBS } from '@/core/roles'
import { signInAs } from '@/core/testing'
import { userScope } from '@/core/user'
import { withinLobs } from './listing'

test.each([
  { own: ['03', '04'], asked: 'NA', lobs: undefined, sent: '03,04' },
  { own: ['03', '04'], asked: 'NA', lobs: DOMESTIC_LOBS, sent: '' },
  { own: ['01', '02', '03'], asked: '03,01', lobs: DOMESTIC_LOBS, sent: '01' },
  { own: [], asked: 'NA', lobs: DOMESTIC_LOBS, sent: '01,02,05' },
])('a user of $own who asks for $asked within $lobs sends $sent', ({ own, asked, lobs, sent }) => {
  signInAs({ LOB: own.map((Id) => ({ Id, Title: Id })) })
  expect(withinLobs({ ...userScope(), LOB: asked }, lobs).LOB).toBe(sent)
})
