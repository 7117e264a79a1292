import { getPreference, setPreference } from './preferences'

/** A browser tells no hardware id, so the device makes one up at first use and keeps it. */
export async function deviceId() {
  const stored = await getPreference('meid')
  if (stored) return stored
  const bytes = crypto.getRandomValues(new Uint8Array(12))
  const id = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  await setPreference('meid', id)
  return id
}

/** Started from the phone's home screen rather than in a browser tab. */
export const isInstalled = () => matchMedia('(display-mode: standalone)').matches

export async function storageUsed(): Promise<number | undefined> {
  return (await navigator.storage?.estimate())?.usage
}

/** Without this promise the browser may erase the device's database, with what waits in it, when space runs short. */
export const isStorageProtected = async () => !!(await navigator.storage?.persisted?.())
