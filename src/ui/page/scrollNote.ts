import { computed, onMounted, watch } from 'vue'
import { placeNote } from '@/core/handover'
import { currentMatch } from '@/core/navigation'

/** By what was shown, the latest last. A screen that is opened anew begins without. */
const notes = placeNote<Map<string, unknown>>()

/** Each key of a search may add one. */
const MOST = 50

/**
 * How far the user has scrolled an area, for his return to the same place in the history. `of` names what the area
 * shows, as its level, tab, search and filter. Each has a note of its own, and begins at its top: so a way down or a
 * search leads back to the row from which it began. An area without a name for it keeps none.
 */
export function useScrollNote<Mark>(of: () => unknown) {
  const shown = computed<string | undefined>(() => JSON.stringify(of()))
  return {
    shown,
    get value() {
      return shown.value ? (notes.value?.get(shown.value) as Mark | undefined) : undefined
    },
    set(mark: Mark) {
      if (!shown.value) return
      const here = notes.value ?? new Map<string, unknown>()
      here.delete(shown.value)
      here.set(shown.value, mark)
      if (here.size > MOST) here.delete(here.keys().next().value!)
      notes.set(here)
    },
  }
}

/** For a screen that has something new to show, which stands first. */
export const startAtTop = () => notes.value?.clear()

/** At each visit, once the screen is drawn: a browser forgets how far something was scrolled that it put aside. */
export function onShown(run: () => void) {
  const ownRoute = currentMatch.value?.name
  onMounted(run)
  watch(currentMatch, (match) => match?.name === ownRoute && run(), { flush: 'post' })
}
