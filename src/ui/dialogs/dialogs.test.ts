import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { Handled, Stopped } from '@/core/failures'
import { currentMatch } from '@/core/navigation'
import { ServiceFailure } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import { SIGNED_OUT } from '@/device/http'
import { openDialog, openDialogs } from './dialogs'

const refusal = new ServiceFailure('Some/Save', { Code: 300, Data: 'Decided' })
const signedOut = new ServiceFailure('Some/Save', { Code: SIGNED_OUT, Data: null })
const noAnswer = new ServiceFailure('Some/Save')

function opened(failure: Error | undefined, stillStands = true) {
  recordFeedback()
  openDialogs.length = 0
  const send = failure ? vi.fn().mockRejectedValueOnce(failure) : vi.fn()
  const reread = vi.fn(async () => stillStands)
  const answer = openDialog({} as Component<{ onDone?: (result: string) => void }>, {}, { send, reread })
  return { dialog: openDialogs.at(-1)!, answer, send, reread }
}

test.each([
  ['accepted', undefined, true, { isOpen: false, rereads: 0 }],
  ['refused for its entries', refusal, true, { isOpen: true, rereads: 1 }],
  ['refused because the record has moved on', refusal, false, { isOpen: false, rereads: 1 }],
  ['sent after the sign-in has ended', signedOut, false, { isOpen: true, rereads: 0 }],
  ['without an answer', noAnswer, false, { isOpen: true, rereads: 0 }],
])('a dialog whose result is %s', async (_case, failure, stillStands, expected) => {
  const { dialog, reread } = opened(failure, stillStands)
  const finished = dialog.finish('as typed')
  await (failure ? expect(finished).rejects.toBeInstanceOf(Handled) : finished)
  expect({ isOpen: dialog.isOpen, rereads: reread.mock.calls.length }).toEqual(expected)
})

test('the record is read again when the user gives up after no answer', async () => {
  const { dialog, answer, reread } = opened(noAnswer)
  await expect(dialog.finish('as typed')).rejects.toThrow()
  await dialog.dismiss()
  expect(await answer).toBeUndefined()
  expect(reread).toHaveBeenCalledOnce()
})

test('a dialog closes with its screen, and whoever waits for it goes no further', async () => {
  const { dialog, answer } = opened(undefined)
  currentMatch.value = { name: 'Next', args: {} }
  await expect(answer).rejects.toBeInstanceOf(Stopped)
  expect([dialog.isOpen, openDialogs]).toEqual([false, []])
})
