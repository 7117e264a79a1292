// Keeps the whole application on the phone, so that every screen opens without a signal.
import { clientsClaim } from 'workbox-core'
import { PrecacheController, PrecacheRoute, type PrecacheEntry } from 'workbox-precaching'
import { registerRoute } from 'workbox-routing'

declare const self: Window & {
  __WB_MANIFEST: PrecacheEntry[]
  registration: ServiceWorkerRegistration
  skipWaiting(): void
}

type ExtendableEvent = Event & { waitUntil(end: Promise<unknown>): void }

/** With one file after another, a slow line stands idle in between. */
const MOST_AT_ONCE = 4

const files = new PrecacheController()
files.addToCacheList(self.__WB_MANIFEST)

let hurry = () => {}

async function storeAll(event: ExtendableEvent) {
  const waiting = [...files.getURLsToCacheKeys()]
  async function storeInTurn() {
    for (let file = waiting.shift(); file; file = waiting.shift()) {
      const [url, cacheKey] = file
      // A name that stays the same from build to build may still lie in the browser's own cache, with the old content.
      const request = new Request(url, { cache: url === cacheKey ? 'default' : 'reload' })
      await Promise.all(files.strategy.handleAll({ event, request, params: { cacheKey } }))
    }
  }
  const underWay = [storeInTurn()]
  hurry = () => {
    while (underWay.length < MOST_AT_ONCE) underWay.push(storeInTurn())
  }
  // At the first sign-in the user waits for his data, which come over the same line.
  if (self.registration.active) hurry()
  await underWay[0]
  await Promise.all(underWay)
}

addEventListener('install', (event) =>
  (event as ExtendableEvent).waitUntil(storeAll(event as ExtendableEvent)),
)
addEventListener('activate', (event) => void files.activate(event as ExtendableEvent))
addEventListener('message', ({ data }) => {
  if (data?.type === 'HURRY') hurry()
  if (data?.type === 'SKIP_WAITING') self.skipWaiting()
})
// The first visit must be able to open its other screens without signal too.
clientsClaim()
registerRoute(new PrecacheRoute(files))
