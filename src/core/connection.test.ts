/*
 * Takes one connection check through five moments of a faked clock; the checks share the module's
 * state and the stored time of the loss, so their order matters.
 */
import 'fake-indexeddb/auto'
import { expect, test, vi } from 'vitest'
import { checkConnectionPing, checkInternetConnection } from './connection'

test('only a loss that has lasted shows, and the next answer ends it', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  const statusAt = async (time: number, status: number) => {
    // The offset keeps the clock off 0, since a stored loss time of 0 reads as no loss.
    vi.setSystemTime(1_000_000 + time)
    vi.stubGlobal('fetch', async () => new Response('', { status }))
    await checkConnectionPing()
    return checkInternetConnection.status
  }

  expect(await statusAt(0, 503)).toBe('online')
  expect(await statusAt(30_000, 503)).toBe('online')
  // The loss must last longer than 30,000 ms, not just as long.
  expect(await statusAt(30_001, 503)).toBe('offline')
  expect(await statusAt(60_000, 200)).toBe('online')
  expect(await statusAt(90_000, 503)).toBe('online')
})
