// The preference "SyncStatus", and the text with which a run ends.

export type RunKind = 'dailySync' | 'hourlySync' | 'outboundSync'

export const RUNNING = 1
export const FINISHED = 0
export const FAILED = -1

export interface RunState {
  status: number
  /** In percent. */
  syncProgress: number
  /** When the last successful run ended, as it is shown; empty until there has been one. */
  syncEndTime: string
  /** The same in milliseconds; absent where an older build has run it. */
  endedAt?: number
}

export type SyncStatus = Record<RunKind, RunState>

export const COMPLETED = 'Sync Completed!!'

/** An empty text reads as a device on which nothing has run. */
export function parseSyncStatus(text: string): SyncStatus {
  const never = () => ({ status: FINISHED, syncProgress: 0, syncEndTime: '' })
  return { dailySync: never(), hourlySync: never(), outboundSync: never(), ...JSON.parse(text || '{}') }
}
