import { expect, test, vi } from 'vitest'
import { compareEntries, holdEntries, mayLeave } from './entries'
import { installPresenter } from './feedback'

function answering(answer: string | undefined) {
  const box = vi.fn(async () => answer)
  installPresenter({ box, toast: () => {}, waiting: () => {} })
  return box
}

test.each([
  ['a screen outside the flow', 'Cart', ['Home'], true],
  ['the first screen, two steps back', 'Receipt', ['Summary', 'Cart'], false],
  ["an earlier customer's summary, several steps back", 'Cart', ['Customers', 'Summary'], true],
  ['the next screen of the flow', 'Cart', ['Summary'], false],
  ['the same screen for another customer', 'Cart', ['Cart'], true],
  ['a later screen of the flow, once more', 'Summary', ['Summary'], false],
  ['a screen while another one is on show', 'Other', ['Home'], false],
])('entries of a flow, on the way to %s', async (_case, from, way, isAsked) => {
  const box = answering('Stay')
  const release = holdEntries({ unfinished: "This order isn't submitted.", isFilled: () => true }, [
    'Cart',
    'Summary',
    'Receipt',
  ])
  expect(await mayLeave(from, way)).toBe(!isAsked)
  expect(box).toHaveBeenCalledTimes(isAsked ? 1 : 0)
  release()
  expect(await mayLeave(from, way)).toBe(true)
})

test('one question is asked, however many entries would be lost and however often the user presses', async () => {
  const box = answering('Leave')
  const releases = ['This plan', 'This row', 'This empty form'].map((what) =>
    holdEntries({ unfinished: `${what} isn't saved.`, isFilled: () => !what.includes('empty') }, []),
  )
  const answers = [mayLeave('Plan', ['Home']), mayLeave('Plan', ['Menu'])]
  expect(await Promise.all(answers)).toEqual([true, true])
  expect(box).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ text: "This row isn't saved. Leave it?", buttons: ['Stay', 'Leave'] }),
    expect.anything(),
  )
  releases.forEach((release) => release())
})

test('what was typed and taken back is no entry, nor is what was filled in for the user', () => {
  const form = { name: '', rows: [] as object[] }
  const entries = compareEntries(() => form)
  form.rows.push({ quantity: '1' })
  expect(entries.isChanged()).toBe(true)
  form.rows.pop()
  expect(entries.isChanged()).toBe(false)
  form.name = 'Nashik'
  entries.settle()
  expect(entries.isChanged()).toBe(false)
})
