import { expect, test } from 'vitest'
import { ref } from 'vue'
import { Handled } from '@/core/failures'
import { recordFeedback } from '@/core/testing'
import { failedCheck } from './description'
import { useMarks } from './marks'

test('a handler stops at once, and its user is led to the row that was found, which is marked until it is right', async () => {
  const told = recordFeedback()
  const rows = ref(['1', '', ''])
  const faultIn = (texts: string[]) => {
    const index = texts.indexOf('')
    return index < 0 ? undefined : { path: `row ${index}`, message: `Nothing in row ${index}` }
  }
  const { marks, inputs, requireSound } = useMarks()
  inputs.set('row 1', () => told.push('cursor in row 1'))

  const check = () => requireSound(failedCheck(faultIn, rows.value), () => rows.value)
  expect(check).toThrow(Handled)
  await expect.poll(() => told).toEqual(['Nothing in row 1', 'cursor in row 1'])
  rows.value = ['1', '2', '']
  expect(marks.get('row 1')!()).toBeUndefined()
  rows.value = ['1', '2', '3']
  expect(check).not.toThrow()
})
