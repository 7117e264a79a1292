// Keeps the whole application on the phone, so that every screen opens without a signal.
import { clientsClaim } from 'workbox-core'
import type { WorkboxPlugin } from 'workbox-core/types'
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

const entries = self.__WB_MANIFEST

/**
 * A network that wants a sign-in answers with a page of its own, and some hosts send `index.html` for what isn't
 * there yet. One such answer among the stored files, and Tova or one of its screens never opens again.
 */
async function isOurs(file: string, answer: Response) {
  if (answer.status >= 400) return false
  const { pathname } = new URL(file)
  const type = answer.headers.get('Content-Type')?.toLowerCase() ?? ''
  // Some login pages come without a type. No browser runs a script or takes a style like that either.
  if (pathname.endsWith('.js')) return type.includes('script')
  if (pathname.endsWith('.css')) return type.includes('css')
  // Not every host knows the type of these.
  if (pathname.endsWith('.wasm')) return (await (await answer.clone().blob()).slice(0, 4).text()) === '\0asm'
  const [, page] = /([^/]+)\.html$/.exec(pathname) ?? []
  if (!page) return !type.includes('html')
  const text = await answer.clone().text()
  return entries.some(
    ({ url }) => url.startsWith(`assets/${page}-`) && url.endsWith('.js') && text.includes(url),
  )
}

const onlyOurs: WorkboxPlugin = {
  cacheWillUpdate: async ({ request, response }) => ((await isOurs(request.url, response)) ? response : null),
  // Versions before this check have stored whatever came.
  async cachedResponseWillBeUsed({ request, cachedResponse, event }) {
    if (!cachedResponse || event?.type !== 'install') return cachedResponse
    return (await isOurs(request.url, cachedResponse)) ? cachedResponse : null
  },
}

const files = new PrecacheController({ plugins: [onlyOurs] })
files.addToCacheList(entries)

let hurry: () => void
const hurried = new Promise<void>((resolve) => (hurry = resolve))

async function storeAll(event: ExtendableEvent) {
  const waiting = [...files.getURLsToCacheKeys()]

  function store([url, cacheKey]: [string, string], cache: RequestCache) {
    const request = new Request(url, { cache })
    return Promise.all(files.strategy.handleAll({ event, request, params: { cacheKey } }))
  }
  async function storeInTurn() {
    for (let file = waiting.shift(); file; file = waiting.shift()) {
      const [url, cacheKey] = file
      // A name that stays the same from build to build may still lie in the browser's own cache, with the old content.
      await store(file, url === cacheKey ? 'default' : 'reload').catch((error: Error) => {
        if (error.name !== 'bad-precaching-response') throw error
        // The browser may have kept the answer that was refused, too.
        return store(file, 'reload')
      })
    }
  }
  const underWay = [storeInTurn()]
  void hurried.then(() => {
    while (underWay.length < MOST_AT_ONCE) underWay.push(storeInTurn())
  })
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
