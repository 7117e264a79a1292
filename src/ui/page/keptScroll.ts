import { onActivated, type Ref } from 'vue'

/**
 * A browser forgets the scroll position of a screen that is put aside; this brings it back.
 * Bind `remember` to the element's `scroll` event.
 */
export function useKeptScroll(scroller: Readonly<Ref<HTMLElement | null>>) {
  let top = 0
  onActivated(() => scroller.value?.scrollTo({ top }))
  return {
    remember: () => (top = scroller.value?.scrollTop ?? 0),
    scrollToTop() {
      // Scrolling lays the page out on the spot, and a search comes here with every key.
      if (!top) return
      top = 0
      scroller.value?.scrollTo({ top })
    },
  }
}
