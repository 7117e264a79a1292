import { registerSW } from 'virtual:pwa-register'
import { setPreference } from './preferences'

const UPDATE_CHECK_INTERVAL = 60 * 60 * 1000

/**
 * Keeps the whole application on the phone, so that it starts without a connection,
 * and sets "isAppUpdated" to "false" while a newer build waits.
 */
export async function installApplication() {
  await setPreference('isAppUpdated', 'true')
  registerSW({
    immediate: true,
    onNeedRefresh: () => setPreference('isAppUpdated', 'false'),
    // `loadWaitingBuild` reloads its own page; another tab keeps what is typed in it.
    onNeedReload: () => {},
    onRegisteredSW: (_url, registration) => {
      // A check without signal fails; the next one makes up for it.
      setInterval(() => registration?.update().catch(console.debug), UPDATE_CHECK_INTERVAL)
    },
  })
}

export async function loadWaitingBuild() {
  const waiting = (await navigator.serviceWorker?.getRegistration())?.waiting
  if (!waiting) return location.reload()
  waiting.addEventListener('statechange', () => waiting.state === 'activated' && location.reload())
  waiting.postMessage({ type: 'SKIP_WAITING' })
}
