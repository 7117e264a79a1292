// Divides the build into few files: a phone stores them one after another, and works without a signal once it has all.
import { basename, dirname } from 'node:path'

/** These modules and whatever they import. */
function loadedWith(modules, graph) {
  const found = new Set(modules)
  for (const module of found) graph.getModuleInfo(module).importedIds.forEach((id) => found.add(id))
  return found
}

const layerOf = (module) =>
  module.includes('/node_modules/') ? 'libraries' : /.*\/src\/(\w+)/.exec(module)[1]

function divide(lightPages, firstLoaded, graph) {
  const chunks = new Map()
  // The bundler divides these well by itself: none of the pages loads what only another needs.
  for (const module of loadedWith(lightPages, graph)) chunks.set(module, null)
  for (const [name, start] of Object.entries(firstLoaded)) {
    for (const module of loadedWith([start], graph)) if (!chunks.has(module)) chunks.set(module, name)
  }

  const placed = new Set(chunks.keys())
  for (const routes of placed) {
    if (basename(routes) !== 'routes.ts') continue
    for (const module of loadedWith(graph.getModuleInfo(routes).dynamicallyImportedIds, graph)) {
      if (placed.has(module)) continue
      chunks.set(module, chunks.has(module) ? layerOf(module) : basename(dirname(routes)))
    }
  }
  return chunks
}

/**
 * Names each module's chunk: one for each of `firstLoaded`, in that order, one for each feature's screens, and one a
 * layer for what several features load. So no feature loads another's screens, and no two chunks import each other.
 */
export function chunkNames(lightPages, firstLoaded) {
  let chunks
  return (module, graph) => (chunks ??= divide(lightPages, firstLoaded, graph)).get(module)
}
