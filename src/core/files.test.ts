import { randomBytes } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { Handled } from './failures'
import { base64ToHex, fileRules, hexToBase64, readAttachment } from './files'
import { recordFeedback } from './testing'

const fileOf = (size: number, type: string) => new File([new Uint8Array(size)], 'scan.jpg', { type })

// Stands in for the browser, to which a few bytes are no picture.
vi.stubGlobal(
  'Image',
  class {
    onload = () => {}
    onerror = () => {}
    set src(address: string) {
      queueMicrotask(address.length < 100 ? this.onerror : this.onload)
    }
  },
)

let told: string[]
beforeEach(() => void (told = recordFeedback()))

test('a camera photo survives reading and both conversions', async () => {
  const photo = randomBytes(3_000_001)
  const read = await readAttachment(new File([photo], 'shop.jpg', { type: 'image/jpeg' }), fileRules.picture)

  expect(read.Extension).toBe('shop.jpg')
  expect(read.Attachment === photo.toString('base64')).toBe(true)
  expect(base64ToHex(read.Attachment) === photo.toString('hex')).toBe(true)
  expect(hexToBase64(photo.toString('hex')) === read.Attachment).toBe(true)
})

test('the conversions pass over blanks and line ends', () => {
  expect(base64ToHex('Aas= \r\n')).toBe('01ab')
  expect(hexToBase64('01 \r\nAB ')).toBe('Aas=')
})

test('an audio clip of exactly the limit is taken', async () => {
  await expect(readAttachment(fileOf(1_600_000, 'audio/mpeg'), fileRules.audio)).resolves.toBeDefined()
})

const vanished = Object.assign(fileOf(5, 'image/jpeg'), {
  arrayBuffer: () => Promise.reject(new Error('gone')),
})

test.each([
  ['a picture for a clip', fileOf(5, 'image/png'), fileRules.audio, 'Invalid File Format'],
  [
    'a byte too many',
    fileOf(1_600_001, 'audio/mpeg'),
    fileRules.audio,
    'Image size should be less than 1 mb',
  ],
  ['an empty file', fileOf(0, 'image/jpeg'), fileRules.picture, 'scan.jpg could not be read'],
  [
    'a text named as a picture',
    fileOf(13, 'image/jpeg'),
    fileRules.pictureOrPdf,
    'scan.jpg could not be read',
  ],
  ['a file that is gone', vanished, fileRules.picture, 'scan.jpg could not be read'],
])('%s is turned down', async (_case, file, rule, message) => {
  await expect(readAttachment(file, rule)).rejects.toBeInstanceOf(Handled)
  await expect.poll(() => told).toEqual([expect.stringContaining(message)])
})

test('whoever waits no longer for a file from the cloud goes on without it, and hears no more of it', async () => {
  vi.useFakeTimers()
  let fail = () => {}
  const onItsWay = Object.assign(new File(['rows'], 'farmers.xlsx'), {
    arrayBuffer: () => new Promise((_, reject) => (fail = () => reject(new Error('gone')))),
  })
  const read = expect(readAttachment(onItsWay, fileRules.sheet)).rejects.toBeInstanceOf(Handled)
  await vi.advanceTimersByTimeAsync(30_000)
  await read
  fail()
  await vi.runAllTimersAsync()
  expect(told).toEqual([expect.stringContaining('not delivered the file yet')])
  vi.useRealTimers()
})
