import { afterEach, expect, test, vi } from 'vitest'
import { exec } from '@/device/plugin'
import { getPictureFromCamera } from './native'

vi.mock('@/device/plugin', () => ({ exec: vi.fn(() => new Promise(() => {})) }))

afterEach(() => void vi.useRealTimers())

test('a double press opens one camera, and a later one another, though the first never told that it was closed', async () => {
  vi.useFakeTimers()
  void getPictureFromCamera()
  await expect(getPictureFromCamera()).rejects.toThrow()
  expect(exec).toHaveBeenCalledTimes(1)

  vi.advanceTimersByTime(10_000)
  void getPictureFromCamera()
  expect(exec).toHaveBeenCalledTimes(2)
})
