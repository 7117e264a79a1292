import 'fake-indexeddb/auto'
import { expect, test, vi } from 'vitest'
import { getPreference, setPreference } from './preferences'

test('a database that the browser has closed, as after a full disk, is opened anew', async () => {
  const opening = vi.spyOn(indexedDB, 'open')
  await setPreference('user_data', 'ti')
  opening.mock.results[0]!.value.result.close()
  expect(await getPreference('user_data')).toBe('ti')
})
