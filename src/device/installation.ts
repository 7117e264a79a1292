import { registerSW } from 'virtual:pwa-register'
import { openDatabase } from './database/client'
import { setPreference } from './preferences'

const UPDATE_CHECK_INTERVAL = 60 * 60 * 1000
const QUIET_TIME = 1000
const TAKEOVER_TIME = 15_000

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

/** Resolves once the page has fetched nothing for a moment. */
function fetchingPauses() {
  return new Promise<void>((resolve) => {
    const finish = () => (fetches.disconnect(), resolve())
    let timer = setTimeout(finish, QUIET_TIME)
    const fetches = new PerformanceObserver(() => {
      clearTimeout(timer)
      timer = setTimeout(finish, QUIET_TIME)
    })
    fetches.observe({ type: 'resource' })
  })
}

async function activate(waiting: ServiceWorker) {
  // The browser stops the old service worker to make way. A fetch just then would wake it, and keep it for minutes.
  await openDatabase()
  await fetchingPauses()
  waiting.postMessage({ type: 'SKIP_WAITING' })
  await new Promise<void>(
    (resolve) => (waiting.onstatechange = () => waiting.state === 'activated' && resolve()),
  )
}

/** Reloads the page, with the new build unless that fails to take over in time; then it is offered again. */
export async function loadWaitingBuild() {
  const waiting = (await navigator.serviceWorker?.getRegistration())?.waiting
  if (waiting)
    await Promise.race([activate(waiting), new Promise((resolve) => setTimeout(resolve, TAKEOVER_TIME))])
  location.reload()
}
