import { hostedBuild } from '@/device/hostedBuild'
import { askToRestart } from './entries'
import { showAlert, whileBusy } from './feedback'
import { Log } from './log'

/** Stops a handler where it stands. Whoever throws it has told the user all there is to tell. */
export class Handled extends Error {}

/** The user has left the screen or dialog whose handler waited. No flow of the screen goes on after it. */
export class Stopped extends Handled {}

export const hasLeftScreen = () => new Stopped('The user has left the screen')

/** Tells the user why the handler can't go on, and stops it. */
export function stopWith(reason: string): never {
  void showAlert(reason)
  throw new Handled(reason)
}

export const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

/** Of scripts that couldn't be fetched: not every screen is stored on the device yet, and the line is bad. */
const fetchErrors = new WeakSet<Error>()

/** Up to Chrome 153 a page never asks again for a script that it once didn't get. */
const asksOnce = () => Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) <= 153

async function tellNotFetched() {
  const build = await whileBusy(hostedBuild, 'line')
  if (build === 'another')
    return offerRestart('New Version', 'A new version of Tova has come. This screen opens after a restart.')
  if (build === 'same' && asksOnce())
    return offerRestart('Restart Needed', 'This screen could not be fetched. It opens after a restart.')
  return showAlert('This screen could not be fetched. Please check your connection and try again.')
}

async function offerRestart(title: string, reason: string) {
  if (await askToRestart(title, reason)) location.reload()
}

let telling: Promise<void> | undefined

/** The end of every error that nobody caught. One that wasn't handled is a bug, and is never kept quiet. */
export function reportUncaught(error: unknown) {
  if (error instanceof Handled) return
  if (fetchErrors.has(error as Error)) {
    Log.d(messageOf(error))
    telling ??= tellNotFetched().finally(() => (telling = undefined))
    return
  }
  Log.e(error)
  void showAlert(`Something went wrong. Please try again, or contact support.\n\n${messageOf(error)}`)
}

export function catchUncaught() {
  addEventListener('vite:preloadError', ({ payload }) => fetchErrors.add(payload))
  addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    reportUncaught(event.reason)
  })
  // An event without an error is a notice of the browser, such as a postponed resize.
  addEventListener('error', (event) => event.error && reportUncaught(event.error))
}

/** Adds a word to a failure that the user has been told about: `await save().catch(alsoTelling('Process Fail'))`. */
export const alsoTelling = (text: string) => (error: unknown) => {
  if (error instanceof Handled && !(error instanceof Stopped)) void showAlert(text)
  throw error
}

/** Lets a flow go on after a failure that the user has been told about: `await step().catch(goOn)`. */
export function goOn(error: unknown): undefined {
  if (!(error instanceof Handled) || error instanceof Stopped) throw error
}

/** For a flow that belongs to no screen, as a run's: leaving one withdraws its question, and the flow goes on. */
export function outliveScreen(error: unknown): undefined {
  if (!(error instanceof Stopped)) throw error
}
