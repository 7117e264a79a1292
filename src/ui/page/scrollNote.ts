import { computed, nextTick, onMounted, watch } from 'vue'
import { placeNote } from '@/core/handover'
import { currentMatch } from '@/core/navigation'

/** The whole page with its header, its content, or a list within. */
export type Area = 'frame' | 'page' | 'list'

interface Note {
  of: string
  mark: unknown
}

/** By area. A screen that is opened anew begins without. */
const notes = placeNote<Map<Area, Note>>()

let keptNotes: Map<Area, Note> | undefined

/** For a filter that was applied untouched: what `show` then shows is the same, also where its request reads otherwise. */
export async function keepPlace(show: () => unknown) {
  keptNotes = notes.value
  try {
    await show()
    await nextTick()
  } finally {
    keptNotes = undefined
  }
}

/**
 * How far the user has scrolled an area, for his return to the same place in the history. It counts as long as the area
 * shows the same: `of` names that, as its tab, search and filter. An area without a name for it begins at its top.
 */
export function useScrollNote<Mark>(area: Area, of: () => unknown) {
  const shown = computed<string | undefined>(() => JSON.stringify(of()))
  return {
    shown,
    get value() {
      const note = notes.value?.get(area)
      if (note && shown.value && notes.value === keptNotes) note.of = shown.value
      return note && note.of === shown.value ? (note.mark as Mark) : undefined
    },
    set(mark: Mark) {
      if (!shown.value) return
      if (!notes.value) notes.set(new Map())
      notes.value!.set(area, { of: shown.value, mark })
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
