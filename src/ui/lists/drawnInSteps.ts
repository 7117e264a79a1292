import { computed, onScopeDispose, shallowRef, watch } from 'vue'

/** More than a screen holds. */
const STEP = 24

/**
 * The first rows at once, and some more after each frame, so that a long table answers a press without delay.
 * Rows that are on show stay when the list is replaced, or the page would jump; `startOver` takes them back.
 */
export function useDrawnInSteps<Row>(rows: () => readonly Row[]) {
  const count = shallowRef(STEP)
  const drawn = computed(() => rows().slice(0, count.value))
  const isDrawing = computed(() => count.value < rows().length)

  let frame = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function stop() {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
  }

  watch(
    drawn,
    ({ length }) => {
      stop()
      count.value = Math.max(STEP, length)
      // A timer set from within a frame runs once that frame has been painted.
      if (isDrawing.value)
        frame = requestAnimationFrame(() => (timer = setTimeout(() => (count.value += STEP))))
    },
    { immediate: true },
  )
  onScopeDispose(stop)

  return { drawn, isDrawing, startOver: () => void (count.value = STEP) }
}
