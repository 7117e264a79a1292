import { afterEach, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { deviceStatus } from '@/ui/workflows/status'
import { weigh, withDeviceWord, type DeviceCopy } from './whichPlan'

afterEach(() => vi.restoreAllMocks())

const OPEN = { isOpen: true, total: '' }
const CLOSED = { isOpen: false, total: '' }
const NEWER = { Saved_Since: 'Mahesh Joshi' }

test.each<[DeviceCopy['stage'], Parameters<typeof weigh>[1], string]>([
  ['downloaded', {}, 'mayChange'],
  ['downloaded', { staysInUse: true }, 'isShown mayChange'],
  [
    'downloaded',
    { staysInUse: true, service: { ...OPEN, ...NEWER } },
    'isShown mayChange isOutdated mayGiveUp',
  ],
  ['waiting', {}, 'isShown mayChange goesOut'],
  ['waiting', { service: { ...OPEN, ...NEWER } }, 'isShown mayChange isOutdated mayKeep mayGiveUp'],
  ['waiting', { service: { ...CLOSED, ...NEWER } }, 'isShown isOutdated mayGiveUp'],
  ['refused', { service: OPEN }, 'isShown mayChange goesOut'],
  ['refused', { service: CLOSED }, 'isShown goesOut mayGiveUp'],
  ['unanswered', { service: { ...OPEN, ...NEWER } }, 'isShown goesOut'],
])('a %s copy, with %j, %s', (stage, known, expected) => {
  vi.spyOn(Config, 'isOnline').mockReturnValue(true)
  const standing = weigh({ stage, reason: '' }, known)
  expect(Object.entries(standing).flatMap(([name, holds]) => (holds ? name : []))).toEqual(
    expected.split(' '),
  )
})

test('a copy that a newer plan has stopped goes out no more, and can be chosen once that plan is known', () => {
  const copy: DeviceCopy = { stage: 'refused', reason: '', isSuperseded: true }
  expect(weigh(copy)).toMatchObject({ goesOut: false, mayKeep: false, mayGiveUp: false })
  expect(weigh(copy, { service: OPEN })).toMatchObject({ goesOut: false, mayKeep: true, mayGiveUp: true })
})

test('without a connection a download is all there is', () => {
  vi.spyOn(Config, 'isOnline').mockReturnValue(false)
  expect(weigh({ stage: 'downloaded', reason: '' }).isShown).toBe(true)
})

test('changes on the device are told of, also where the service writes the month and the code in its own way', () => {
  const month = { Month: 'JAN ', Year: '2027' }
  const copy: DeviceCopy = { stage: 'waiting', reason: '' }
  const line = { code: 1001 as unknown as string, name: 'Nashik', details: [] }
  expect(
    withDeviceWord(line, month, [{ Territory_Code: '1001', Month: 'January', Year: '2027', copy }]).status,
  ).toEqual(deviceStatus(copy))
})
