// A read belongs to the visit of the screen, or to the dialog, that waits for it.
import { Stopped, hasLeftScreen } from './failures'

const awaited = new Set<AbortController>()

/** Runs a read that ends, and stops its caller, when the user leaves the screen. */
export async function untilLeft<T>(read: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const wait = new AbortController()
  awaited.add(wait)
  try {
    return await read(wait.signal)
  } finally {
    awaited.delete(wait)
  }
}

/** Resolves once the handlers that waited have unwound, so that the next screen never joins a stopped read. */
export async function stopReads() {
  if (!awaited.size) return
  for (const wait of awaited) wait.abort(hasLeftScreen())
  await new Promise((unwound) => setTimeout(unwound))
}

/** Call it as a dialog opens. What it gives stops the reads begun since, and leaves the screen's earlier ones alone. */
export function noteReads() {
  const earlier = new Set(awaited)
  return () => {
    for (const wait of awaited)
      if (!earlier.has(wait)) wait.abort(new Stopped('The user has closed the dialog'))
  }
}
