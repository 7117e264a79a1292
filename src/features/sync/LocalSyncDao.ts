import { showAlert, showDone, whileBusy } from '@/core/feedback'
import { callLocalDB, callLocalDBDelete, sql } from '@/core/localDB'
import { getSharedPref, reported } from '@/core/native'
import { noteSendingEnd, readUnsent } from '@/core/unsent'
import type { OutboundTable } from '@/device/database/schema'
import { exec } from '@/device/plugin'
import { isUnsent, sendingStateOf, type SendingColumns } from '@/device/sync/sendingState'
import { COMPLETED, parseSyncStatus, type RunKind } from '@/device/sync/status'
import type { OfflineRequest } from './contract'
import { getAllSyncSummary, getFailedPhotos as failedPhotos } from './queries'

const USER = { key: 'user_data' } as const

const RUN_ACTIONS = {
  dailySync: 'syncCall',
  hourlySync: 'hourlySyncCall',
  outboundSync: 'outboundSyncCall',
} as const

/** A day's sent requests would push below the screen what was refused or waits. */
function placeOf(request: OfflineRequest) {
  const state = sendingStateOf(request)
  if (state.stage === 'refused') return 0
  return isUnsent(state) ? 1 : 2
}

const readSummary = async (onFailure: () => unknown) =>
  (await callLocalDB<OfflineRequest>(getAllSyncSummary(), onFailure)).Data

export const getSyncSummary = () =>
  whileBusy(async () => {
    const rows = await readSummary(() => showAlert('Error while loading data'))
    return rows.sort((a, b) => placeOf(a) - placeOf(b))
  })

/** For rows that are on show already. */
export const getPresentStates = () => readSummary(() => {})

export type FailedPhoto = SendingColumns & Pick<OfflineRequest, 'TEMP_REQUEST_CODE' | 'Customer_Name'>

export const getFailedPhotos = async () => (await callLocalDB<FailedPhoto>(failedPhotos())).Data

/** The codes of those whose reason the user hasn't been told yet. From then on he has. */
export const takePhotoFailures = () => reported(exec('TovaPlugin', 'takePhotoFailures'))

export const DeleteSyncRecord = (table: OutboundTable, code: string) =>
  whileBusy(async () => {
    const tellFailure = (message: string) => ['errorCallBack', JSON.stringify(message)].map(showAlert)
    return (await callLocalDBDelete(table, sql`TEMP_REQUEST_CODE = ${code}`, tellFailure)).Data
  })

/** Refreshes one customer on the device. A failure is the caller's to report. */
export const syncData = (Customer_Code: string) =>
  exec('Hello', 'customerSyncCall', { ...USER, Customer_Code })

const COUNT_INTERVAL = 1000

/** With a pause after each count: a row with photos of an earlier build takes long to read. */
async function countAlong(run: Promise<unknown>) {
  const ended = run.then(
    () => true,
    () => true,
  )
  const pause = () => new Promise<false>((resolve) => setTimeout(() => resolve(false), COUNT_INTERVAL))
  while (!(await Promise.race([ended, pause()]))) await readUnsent()
}

/** Resolves with the run's closing text. A failure is the caller's to report. While it sends, every screen counts along. */
export function startRun(kind: RunKind) {
  const isSending = kind === 'outboundSync'
  const run = exec('Hello', RUN_ACTIONS[kind], USER)
  if (isSending) void countAlong(run)
  return run.finally(async () => {
    await readUnsent()
    if (isSending) noteSendingEnd()
  })
}

/** What is on its way waits again, as after any lost answer. */
export const stopSending = () => void exec('TovaPlugin', 'stopOutbound')

/** A run that was completed says so itself; one with refusals has other words. */
export const tellEnd = (closingText: string) =>
  (closingText === COMPLETED ? showDone : showAlert)(closingText)

export const getSyncStatus = async () => parseSyncStatus(await getSharedPref('SyncStatus'))

/** When stock, credit and blocks last came to this device, in milliseconds; 0 where that isn't known. */
export async function lastRefresh() {
  const { dailySync, hourlySync } = await getSyncStatus()
  return Math.max(dailySync.endedAt ?? 0, hourlySync.endedAt ?? 0)
}

/** Only a daily run that has come to its end brings the customers and products. */
export const isFilled = async () => !!(await getSyncStatus()).dailySync.syncEndTime

/** A copy of the device's database is what support needs to look into a fault. */
export const goToReportTechnicalIssue = async () =>
  showDone(await whileBusy(() => reported(exec('Hello', 'exportDB'))))
