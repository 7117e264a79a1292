import { afterEach, expect, test, vi } from 'vitest'
import { recordFeedback } from '@/core/testing'
import { UNREACHED } from '@/device/http'
import { getLoggedInUserInfo, getSecurityQuestion } from './LoginDao'

afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

test.each<[string, () => Promise<unknown>]>([
  ['sign-in', () => getLoggedInUserInfo({ Email: 'ti@tova.example', Pwd: 'any' })],
  ['security question', () => getSecurityQuestion('ti@tova.example')],
])('a %s that hangs is given up, or its page would stay locked', async (_, ask) => {
  const told = recordFeedback()
  const limit = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(limit.signal)
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  const hang = (_url: string, { signal }: RequestInit) =>
    new Promise((_answer, reject) => signal!.addEventListener('abort', reject))
  vi.stubGlobal('fetch', vi.fn(hang))

  const asking = ask()
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled())
  limit.abort()
  await expect(asking).rejects.toThrow('no answer')
  expect(told).toEqual([UNREACHED])
})
