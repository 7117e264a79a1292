import { settings } from '../settings'
import type { Connection } from './actions'
import type { Answer, Question } from './worker'

const IN_ANOTHER_TAB = 'Tova is already open in another tab or window. Close it there, then try again.'
const NO_STORAGE =
  'This browser does not let Tova keep data on the device. ' +
  'Open Tova at its https address in an up-to-date browser, and not in a private window.'

const NO_DEVICE = 'Tova keeps nothing in this browser.'

/** Long enough for the page that this one replaces to let go. */
const HANDOVER_TIME = 3000

/** Held for the life of the page. The browser releases it, however the page ends. */
function claimDatabase() {
  return new Promise<void>((resolve, reject) => {
    const hold = () => new Promise(() => resolve())
    navigator.locks
      .request('tova-database', { signal: AbortSignal.timeout(HANDOVER_TIME) }, hold)
      .catch((error: Error) => reject(new Error(error.name === 'TimeoutError' ? IN_ANOTHER_TAB : NO_STORAGE)))
  })
}

function startWorker() {
  const worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
  const waiting = new Map<number, (answer: Answer) => void>()
  let lastId = 0

  worker.onmessage = ({ data }: MessageEvent<Answer>) => waiting.get(data.id)?.(data)
  worker.onerror = () => waiting.forEach((settle, id) => settle({ id, failure: 'Its worker stopped.' }))

  return (question: Question, buffers: ArrayBuffer[] = []) =>
    new Promise((resolve, reject) => {
      const id = ++lastId
      waiting.set(id, (answer) => {
        waiting.delete(id)
        if ('failure' in answer) reject(new Error(answer.failure))
        else resolve(answer.result)
      })
      worker.postMessage({ id, ...question }, buffers)
    })
}

let isClaimed = false

/** Makes this page the one that owns the database. Rejects with what the user can do about it. */
export async function connect(): Promise<Connection> {
  if (!settings.isApp) throw new Error(NO_DEVICE)
  if (!navigator.locks || !(await navigator.storage?.getDirectory?.().catch(console.debug))) {
    throw new Error(NO_STORAGE)
  }
  if (!isClaimed) await claimDatabase()
  isClaimed = true
  // Or the browser may clear the unsent requests when the phone runs short of space.
  void navigator.storage.persist?.()

  const ask = startWorker()
  await ask({ serviceUrl: settings.serviceUrl }).catch((cause: Error) => {
    throw new Error(`The database on this device could not be opened. ${cause.message}`, { cause })
  })
  return (action, args, ...longTexts) => {
    const buffers = longTexts.flatMap((texts) => [...texts.values()].map(({ buffer }) => buffer))
    return ask({ action, args, longTexts }, buffers)
  }
}
