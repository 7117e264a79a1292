import { computed, reactive, ref } from 'vue'
import { Config } from '@/core/Config'
import { goOn, messageOf } from '@/core/failures'
import { showAlert, showToast } from '@/core/feedback'
import { getSharedPref } from '@/core/native'
import { currentMatch, goToMenu } from '@/core/navigation'
import type { Route } from '@/core/route'
import { endLostSession } from '@/core/session'
import { NOT_SIGNED_IN } from '@/device/http'
import { hurryScreens, screensStored } from '@/device/installation'
import { COMPLETED, FAILED, RUNNING, type RunKind, type RunState } from '@/device/sync/status'
import * as LocalSyncDao from './LocalSyncDao'
import { tellPhotoFailures } from './photos'
import { checkData } from './readiness'

const POLL_INTERVAL = 1000
/** On a signal that carries nothing, sending a photo may take many minutes. */
const PATIENCE = 30_000

/** Of a device that has never been filled, or that hasn't told yet. */
export type FirstStep = 'unknown' | 'data' | 'screens' | 'ready' | 'interrupted'

/** A download shows either its bar or when it last ended. */
interface RunDisplay {
  isBarShown: boolean
  percent: number
  endTime: string
}

export interface RunManners {
  route: Route
  /** No run starts without a connection. */
  needsConnection: boolean
  /** What a run that is still going shows in place of 100%. */
  fullWhileRunning: number
}

/** Starts the runs and follows them. They go on, and are followed, when the user leaves the screen. */
export function useRuns(manners: RunManners, afterRun: (kind: RunKind) => Promise<unknown>) {
  const blank = (): RunDisplay => ({ isBarShown: false, percent: 0, endTime: '' })
  const displays = reactive({ dailySync: blank(), hourlySync: blank() })
  const running = reactive(new Set<RunKind>())
  /** The runs that keep the user on the screen. */
  const detaining = reactive(new Set<RunKind>())
  const firstStep = ref<FirstStep | undefined>('unknown')

  function showProgress(kind: RunKind, { status, syncProgress }: RunState) {
    if (kind === 'outboundSync') return
    const isFullTooSoon = Number(status) === RUNNING && Number(syncProgress) === 100
    displays[kind].percent = isFullTooSoon ? manners.fullWhileRunning : Number(syncProgress)
  }

  /** The run's reply cuts a pause short, so that its end is told once and at once. */
  async function pollToEnd(kind: RunKind, replied: Promise<unknown>) {
    let wake = () => {}
    let hasReplied = false
    void replied.then(() => ((hasReplied = true), wake()))
    for (;;) {
      const isLast = hasReplied
      const state = (await LocalSyncDao.getSyncStatus())[kind]
      showProgress(kind, state)
      if (isLast || Number(state.status) !== RUNNING) return Number(state.status)
      if (!hasReplied) await new Promise<void>((resolve) => setTimeout((wake = resolve), POLL_INTERVAL))
    }
  }

  function stepTo(kind: RunKind, step: FirstStep) {
    if (kind === 'dailySync' && firstStep.value) firstStep.value = step
  }

  const isShown = () => currentMatch.value?.name === manners.route.name

  /** The user may leave meanwhile: his data is there, and the screens that he opens are fetched as he opens them. */
  async function waitForScreens() {
    void checkData()
    stepTo('dailySync', 'screens')
    hurryScreens()
    await screensStored()
    if (!isShown()) return showToast(COMPLETED)
    stepTo('dailySync', 'ready')
    await LocalSyncDao.tellEnd(COMPLETED)
    if (firstStep.value && isShown()) await goToMenu()
  }

  async function start(kind: RunKind) {
    if (running.has(kind)) return
    if (manners.needsConnection && !Config.isOnline()) {
      stepTo(kind, 'interrupted')
      return showAlert('Please check your internet Connection')
    }
    stepTo(kind, 'data')
    running.add(kind)
    detaining.add(kind)
    const release = kind === 'outboundSync' ? setTimeout(() => detaining.delete(kind), PATIENCE) : undefined
    displays[kind === 'hourlySync' ? kind : 'dailySync'].isBarShown = true

    const closingText = LocalSyncDao.startRun(kind).catch((error: unknown) => `Error ${messageOf(error)}`)
    const status = await pollToEnd(kind, closingText).catch(goOn)
    const text = await closingText
    await afterRun(kind).catch(goOn)
    clearTimeout(release)
    detaining.delete(kind)
    running.delete(kind)

    if (kind === 'dailySync' && text === COMPLETED) return waitForScreens()
    stepTo(kind, 'interrupted')
    if (text === `Error ${NOT_SIGNED_IN}`) {
      await showEndTimes()
      return endLostSession()
    }
    void LocalSyncDao.tellEnd(text)
    if (status === FAILED) void showAlert('Error...')
    if (kind === 'outboundSync') await tellPhotoFailures()
  }

  async function showEndTimes() {
    const status = await LocalSyncDao.getSyncStatus()
    for (const kind of ['dailySync', 'hourlySync'] as const) {
      const endTime = status[kind].syncEndTime ?? ''
      showProgress(kind, status[kind])
      Object.assign(displays[kind], { endTime, isBarShown: running.has(kind) })
    }
  }

  /** A device that has never been filled is filled without a press. */
  async function enter() {
    // Said at once: the status waits for the database, whose first opening takes seconds.
    firstStep.value = (await getSharedPref('daily_sync_status')) ? undefined : 'data'
    await showEndTimes()
    if (displays.dailySync.endTime) return void (firstStep.value = undefined)
    firstStep.value = 'data'
    await start('dailySync')
  }

  return reactive({
    displays,
    running,
    /** Absent on a device that has been filled before. */
    firstStep,
    isLocked: computed(() => running.size > 0),
    /** For as long as nothing else waits its turn behind it, or is waited for. */
    mayStopSending: computed(() => running.has('outboundSync') && running.size === 1 && !detaining.size),
    isDetaining: computed(() => detaining.size > 0 || firstStep.value === 'data'),
    start,
    enter,
    showEndTimes,
  })
}
