// What waits on the device, as every screen shows it.
import { shallowRef, type InjectionKey } from 'vue'
import { exec } from '@/device/plugin'
import { Log } from './log'

interface Count {
  requests: number
  photos: number
}

/** Of `all`, what was refused isn't `waiting`. Absent until it has been counted. */
export const unsent = shallowRef<{ all: Count; waiting: Count }>()

/** Refused ones included. */
export const unsentCount = () => (unsent.value ? unsent.value.all.requests + unsent.value.all.photos : 0)

/** Call it after every change to what waits. */
export async function countUnsent() {
  unsent.value = await exec('TovaPlugin', 'countWaiting').catch((error: unknown) => void Log.d(error))
}

/** Opens the list of what waits. A screen that shows it itself provides nothing. */
export const showUnsent: InjectionKey<(() => unknown) | undefined> = Symbol('showUnsent')
