let files = 0

/** How much of the application is stored, in percent. Which files it has stands in the service worker's script alone. */
export async function storedPercent() {
  files ||= (await (await fetch('sw.js')).text()).split('"url":').length - 1
  const names = (await caches.keys()).filter((name) => name.includes('precache'))
  const stored = await Promise.all(names.map(async (name) => (await (await caches.open(name)).keys()).length))
  return files && Math.min(99, Math.floor((100 * Math.max(0, ...stored)) / files))
}
