import { registerSW } from 'virtual:pwa-register'
import { openDatabase } from './database/client'
import { setPreference } from './preferences'

const UPDATE_CHECK_INTERVAL = 60 * 60 * 1000
const RETRY_INTERVAL = 30_000
const QUIET_TIME = 1000
const TAKEOVER_TIME = 15_000

/** No browser has one on plain http, and nothing is stored in development. */
const hasServiceWorker = () => import.meta.env.PROD && 'serviceWorker' in navigator

let noteStored: () => void
const stored = new Promise<void>((resolve) => (noteStored = resolve))

/** Resolves once every screen opens without a connection, and at once where the browser can't see to that. */
export const screensStored = async () =>
  hasServiceWorker() && !navigator.serviceWorker.controller ? stored : undefined

/** Call it once the user waits for nothing else to come over the line. */
export async function hurryScreens() {
  if (!hasServiceWorker()) return
  const registration = await navigator.serviceWorker.getRegistration()
  registration?.installing?.postMessage({ type: 'HURRY' })
}

/**
 * Keeps the whole application on the phone, so that it starts without a connection,
 * and sets "isAppUpdated" to "false" while a newer build waits.
 */
export async function installApplication() {
  await setPreference('isAppUpdated', 'true')
  if (!hasServiceWorker()) return
  while (!(await storeScreens())) await nextChance()
  noteStored()
  setInterval(async () => {
    const registration = await navigator.serviceWorker.getRegistration()
    // A check without signal fails; the next one makes up for it.
    registration?.update().catch(console.debug)
  }, UPDATE_CHECK_INTERVAL)
}

/** False when the connection was lost. What has been fetched till then is kept for the next attempt. */
const storeScreens = () =>
  new Promise<boolean>((resolve) => {
    registerSW({
      immediate: true,
      onNeedRefresh: () => setPreference('isAppUpdated', 'false'),
      // `loadWaitingBuild` reloads its own page; another tab keeps what is typed in it.
      onNeedReload: () => {},
      onRegisteredSW: (_url, registration) => resolve(!!registration && isInstalled(registration)),
      onRegisterError: () => resolve(false),
    })
  })

async function isInstalled({ active, installing, waiting }: ServiceWorkerRegistration) {
  if (active) return true
  const worker = installing ?? waiting
  return new Promise<boolean>((resolve) => {
    // The first one takes over the open page as soon as it has stored everything.
    navigator.serviceWorker.addEventListener('controllerchange', () => resolve(true), { once: true })
    worker?.addEventListener('statechange', () => worker.state === 'redundant' && resolve(false))
  })
}

/** Also after a while, for a connection that was there all the time and carried nothing. */
const nextChance = () =>
  new Promise<void>((resolve) => {
    setTimeout(resolve, RETRY_INTERVAL)
    addEventListener('online', () => resolve(), { once: true })
  })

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
