import { beforeEach, expect, test } from 'vitest'
import {
  Message,
  askBeforeLoss,
  askConfirmation,
  cancelQuestions,
  installPresenter,
  showAlert,
  showLastWord,
  whileBusy,
} from './feedback'

let open: Map<string, (pressed?: string) => void>
let busy: boolean[]

const settle = () => new Promise((resolve) => setTimeout(resolve))
const shown = () => settle().then(() => [...open.keys()])

beforeEach(() => {
  open = new Map()
  busy = []
  installPresenter({
    box: ({ text }, withdrawal) =>
      new Promise((resolve) => {
        const close = (pressed?: string) => (open.delete(text), resolve(pressed))
        open.set(text, close)
        withdrawal?.addEventListener('abort', () => close())
      }),
    toast: () => {},
    waiting: (_kind, isWaiting) => void busy.push(isWaiting),
  })
})

test('alerts wait their turn and show once, while message boxes stack', async () => {
  void showAlert('one')
  void showAlert('one')
  const answer = askConfirmation('two')
  expect(await shown()).toEqual(['one'])

  Message.error('three')
  Message.info('four')
  expect(await shown()).toEqual(['one', 'three', 'four'])

  open.get('one')!('OK')
  expect(await shown()).toEqual(['three', 'four', 'two'])
  open.get('two')!()
  expect(await answer).toBe(false)
})

test('what a screen has asked goes with it, also before its turn, and messages stay', async () => {
  const answers = Promise.allSettled([askConfirmation('Approve?'), askBeforeLoss('Delete?')])
  void showAlert('Approved')
  Message.error('Not sent')
  expect(await shown()).toEqual(['Not sent', 'Approve?'])
  const reason = new Error('left')
  cancelQuestions(reason)
  expect(await answers).toEqual(Array(2).fill({ status: 'rejected', reason }))
  expect(await shown()).toEqual(['Not sent', 'Approved'])

  const next = askConfirmation('Reject?')
  open.get('Approved')!('OK')
  expect(await shown()).toEqual(['Not sent', 'Reject?'])
  open.get('Reject?')!('OK')
  expect(await next).toBe(true)
})

test('the last word closes every other box and lets none follow', async () => {
  void showAlert('open')
  const waiting = askConfirmation('waiting')
  await settle()
  void showLastWord({ text: 'last', buttons: ['OK'] })
  void showLastWord({ text: 'later still', buttons: ['OK'] })
  Message.error('late')
  expect(await shown()).toEqual(['last'])
  expect(await waiting).toBe(false)
})

test('the busy indicator lasts until the last of overlapping works has ended, well or not', async () => {
  const slow = whileBusy(settle)
  await expect(whileBusy(() => Promise.reject(new Error('failed')))).rejects.toThrow()
  expect(busy).toEqual([true])
  await slow
  expect(busy).toEqual([true, false])
})
