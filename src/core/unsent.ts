// What the service hasn't accepted yet, as every screen shows it.
import { shallowRef, type InjectionKey } from 'vue'
import type { OutboundTable } from '@/device/database/schema'
import { exec } from '@/device/plugin'
import type { Unsent } from '@/device/sync/outbound'
import { Log } from './log'
import { watchShown } from './whileShown'

/** Refused ones included. Absent until it has been read. */
export const unsent = shallowRef<Unsent[]>()

export const unsentCount = () => unsent.value?.length ?? 0

/** What a screen's own requests are among them. Name the form where several fill one table. */
export interface UnsentKind {
  table: OutboundTable
  form?: string
}

export const unsentOfKind = ({ table, form }: UnsentKind) =>
  (unsent.value ?? []).filter((one) => one.table === table && (!form || one.form === form))

/** Call it after every change to what waits. */
export async function readUnsent() {
  unsent.value = await exec('TovaPlugin', 'unsent').catch((error: unknown) => void Log.d(error))
}

const endedSendings = shallowRef(0)
export const noteSendingEnd = () => void endedSendings.value++

/** Runs whenever a sending has ended, for what the screen on show lists of the service. */
export const onSendingEnd = (reread: () => unknown) => watchShown(endedSendings, reread)

/** Opens the list of what waits. A screen that shows it itself provides nothing. */
export const showUnsent: InjectionKey<(() => unknown) | undefined> = Symbol('showUnsent')
