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

let noteHurry: () => void
const hurried = new Promise<void>((resolve) => (noteHurry = resolve))

/** Call it once the user waits for nothing else to come over the line. */
export const hurryScreens = () => noteHurry()

/**
 * Keeps the whole application on the phone, so that it starts without a connection,
 * and sets "isAppUpdated" to "false" while a newer build waits.
 */
export async function installApplication() {
  await setPreference('isAppUpdated', 'true')
  if (!hasServiceWorker()) return
  let registration = await storeScreens()
  while (!registration) {
    await nextChance()
    registration = await storeScreens()
  }
  noteStored()
  offerBuilds(registration)
}

/** Gives nothing when the connection was lost. What has been fetched till then is kept for the next attempt. */
async function storeScreens() {
  const registration = await navigator.serviceWorker.register('sw.js').catch(console.debug)
  if (!registration) return
  void hurried.then(() => registration.installing?.postMessage({ type: 'HURRY' }))
  if (await isInstalled(registration)) return registration
}

async function isInstalled({ active, installing, waiting }: ServiceWorkerRegistration) {
  if (active) return true
  const worker = installing ?? waiting
  return new Promise<boolean>((resolve) => {
    // The first one takes over the open page as soon as it has stored everything.
    navigator.serviceWorker.addEventListener('controllerchange', () => resolve(true), { once: true })
    worker?.addEventListener('statechange', () => worker.state === 'redundant' && resolve(false))
  })
}

/** Whichever waits: one from an earlier visit, or one that comes now, also after others that could not be stored. */
function offerBuilds(registration: ServiceWorkerRegistration) {
  const offer = () => registration.waiting && setPreference('isAppUpdated', 'false')
  const follow = () => registration.installing?.addEventListener('statechange', offer)
  registration.addEventListener('updatefound', follow)
  follow()
  void offer()
  setInterval(() => {
    void offer()
    // A check without signal fails; the next one makes up for it.
    registration.update().catch(console.debug)
  }, UPDATE_CHECK_INTERVAL)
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
