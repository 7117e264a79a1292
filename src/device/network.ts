import { getPreference, setPreference } from './preferences'

/** Whether the phone has any connection. It may have one that doesn't reach the service. */
export const hasConnection = () => globalThis.navigator?.onLine !== false

export function onConnectionChange(listener: () => void) {
  addEventListener('online', listener)
  addEventListener('offline', listener)
}

/** Keeps the preference "internetConnection": the moment since which the service has been out of reach. */
export async function noteServiceReach(isReached: boolean) {
  const isNotedAsLost = (await getPreference('internetConnection')) !== ''
  if (isReached === isNotedAsLost)
    await setPreference('internetConnection', isReached ? '' : String(Date.now()))
}
