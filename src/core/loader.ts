import { shallowRef } from 'vue'
import { TodayDate, toDateText } from './dates'
import { Handled } from './failures'
import { noteShift } from './shift'

/**
 * Holds what a screen has read. Only the latest `load` counts: one that was overtaken by
 * another, or by `clear`, changes nothing and stops its caller. A failed one keeps `data` as it was.
 */
export function useLoader<Args extends unknown[], Data>(read: (...args: Args) => Promise<Data>) {
  const data = shallowRef<Data>()
  /** For telling "nothing there" from "not read yet" and "could not be read". */
  const state = shallowRef<'idle' | 'loading' | 'loaded' | 'failed'>('idle')
  const readAt = shallowRef<Date>()
  let latest = 0

  async function load(...args: Args): Promise<Data> {
    const turn = ++latest
    const askedAt = new Date()
    state.value = 'loading'
    const result = await read(...args).catch((error: unknown) => {
      if (turn === latest) state.value = 'failed'
      throw error
    })
    if (turn !== latest) throw new Handled('Overtaken by a later read')
    data.value = result
    readAt.value = askedAt
    noteShift()
    state.value = 'loaded'
    return result
  }

  function clear() {
    latest++
    data.value = readAt.value = undefined
    state.value = 'idle'
  }

  /** For figures that stay between visits: a phone keeps its screens open for days. */
  const isOfToday = () => !!readAt.value && toDateText(readAt.value) === TodayDate()

  return { data, state, readAt, isOfToday, load, clear }
}
