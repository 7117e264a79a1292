import 'fake-indexeddb/auto'
import { expect, test, vi } from 'vitest'
import { getPreference, setPreference } from './preferences'

test('a database that the browser has closed, as after a full disk, is opened anew', async () => {
  const opening = vi.spyOn(indexedDB, 'open')
  await setPreference('user_data', 'ti')
  opening.mock.results[0]!.value.result.close()
  expect(await getPreference('user_data')).toBe('ti')
})

test('on a full disk a text is refused with what to do about it, and a preference can be emptied', async () => {
  await setPreference('user_data', 'ti')
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  await expect(setPreference('user_data', 'rsm')).rejects.toThrow('storage of this device seems to be full')
  await setPreference('user_data', '')
  expect(await getPreference('user_data')).toBe('')
  vi.restoreAllMocks()
})

test('a build for a plain browser knows nothing of the phone’s user on the same host', async () => {
  await setPreference('user_data', 'ti')
  vi.stubEnv('VITE_IS_APP', 'false')
  vi.resetModules()
  const browser = await import('./preferences')
  expect(await browser.getPreference('user_data')).toBe('')
  await browser.setPreference('user_data', 'rsm')
  expect(await getPreference('user_data')).toBe('ti')
  vi.unstubAllEnvs()
})
