import { onActivated, onDeactivated, watch, type WatchSource } from 'vue'

/** Runs at every change while the screen is on show: a phone keeps all that were visited. */
export function watchShown(source: WatchSource, act: () => unknown) {
  let isOnShow = true
  onActivated(() => (isOnShow = true))
  onDeactivated(() => (isOnShow = false))
  watch(source, () => isOnShow && act())
}
