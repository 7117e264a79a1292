import { getPreference, setPreference } from '../preferences'
import { FAILED, FINISHED, RUNNING, parseSyncStatus, type RunKind, type RunState } from './status'

export type ShowProgress = (done: number, total: number) => void

/** Resolves with its closing text. `stopped` is aborted when the user waits no longer. */
type Run = (show: ShowProgress, stopped: AbortSignal) => Promise<string>

const endTime = () => new Date().toLocaleString('en-IN', { dateStyle: 'medium', timeStyle: 'short' })

/** Lets one run work at a time, and is the only writer of "SyncStatus". */
export async function createRuns(isDeviceEmpty: boolean) {
  let text = ''
  let queue: Promise<unknown> = Promise.resolve()
  const underWay = new Map<RunKind, { result: Promise<string>; stop: () => void }>()

  function note(kind: RunKind, change: Partial<RunState>) {
    const status = parseSyncStatus(text)
    Object.assign(status[kind], change)
    // On a full disk the run must still end for the screen, which is answered from memory.
    return setPreference('SyncStatus', (text = JSON.stringify(status))).catch(console.error)
  }

  function inTurn<T>(work: () => Promise<T>) {
    const result = queue.then(work)
    queue = Promise.allSettled([result])
    return result
  }

  async function perform(kind: RunKind, run: Run, stopped: AbortSignal) {
    const end = (change: Partial<RunState>) => (underWay.delete(kind), note(kind, change))
    let shown = 0
    try {
      const closingText = await run((done, total) => {
        const syncProgress = Math.min(99, Math.floor((100 * done) / total))
        if (syncProgress > shown) void note(kind, { syncProgress: (shown = syncProgress) })
      }, stopped)
      // The web sign-in goes by this one.
      if (kind === 'dailySync') await setPreference('daily_sync_status', endTime())
      await end({ status: FINISHED, syncProgress: 100, syncEndTime: endTime(), endedAt: Date.now() })
      return closingText
    } catch (error) {
      await end({ status: FAILED })
      throw error
    }
  }

  async function forgetRuns() {
    await setPreference('SyncStatus', (text = ''))
    await setPreference('daily_sync_status', '')
  }

  // An empty device must not count as filled, whatever the preferences have outlived.
  if (isDeviceEmpty) await forgetRuns()
  else text = await getPreference('SyncStatus')

  // Nothing runs yet, so whatever is marked as running was cut off.
  for (const [kind, { status }] of Object.entries(parseSyncStatus(text))) {
    if (status === RUNNING) await note(kind as RunKind, { status: FAILED })
  }

  return {
    inTurn,
    status: () => text,

    /** Marked as running from this call on, also while it waits its turn. A kind that is running is joined. */
    start(kind: RunKind, run: Run) {
      if (!underWay.has(kind)) {
        void note(kind, { status: RUNNING, syncProgress: 0 })
        const wait = new AbortController()
        const result = inTurn(() => perform(kind, run, wait.signal))
        underWay.set(kind, { result, stop: () => wait.abort() })
      }
      return underWay.get(kind)!.result
    },

    stop: (kind: RunKind) => underWay.get(kind)?.stop(),

    reset: (emptyDatabase: () => void) =>
      inTurn(async () => {
        // In this order, for a reset that is cut off in between.
        await forgetRuns()
        emptyDatabase()
        for (const kind of underWay.keys()) await note(kind, { status: RUNNING })
        return 'The data on this device has been reset.'
      }),
  }
}
