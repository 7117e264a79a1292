import { onUnmounted, watch, type Ref } from 'vue'
import { onShown, useScrollNote } from './scrollNote'

/**
 * Brings the user back to where he had scrolled to, also where the screen reads its content anew and is too short for
 * that until then. Bind `remember` to the element's `scroll` event. For `of` see `useScrollNote`.
 */
export function useKeptScroll(scroller: Readonly<Ref<HTMLElement | null>>, of: () => unknown) {
  const note = useScrollNote<number>(of)
  let awaited = 0
  const tryAgain = () => scrollTo(awaited)
  const growth = new MutationObserver(tryAgain)
  /** What is drawn below the area later takes room from it. */
  const sizes = new ResizeObserver(tryAgain)

  /** Whatever the user does meanwhile counts. */
  function giveUp() {
    awaited = 0
    growth.disconnect()
    sizes.disconnect()
  }

  function scrollTo(top: number) {
    const element = scroller.value
    if (!element) return
    element.scrollTo({ top })
    if (element.scrollTop >= top - 1) return giveUp()
    if (!awaited) {
      growth.observe(element, { childList: true, subtree: true })
      sizes.observe(element)
    }
    awaited = top
  }
  const bringBack = () => scrollTo(note.value ?? 0)

  watch(scroller, (element) => {
    for (const type of ['wheel', 'pointerdown', 'keydown'])
      element?.addEventListener(type, giveUp, { passive: true })
  })
  watch([scroller, note.shown], bringBack, { flush: 'post' })
  onShown(bringBack)
  onUnmounted(giveUp)

  return {
    remember() {
      if (!awaited && scroller.value?.isConnected) note.set(scroller.value.scrollTop)
    },
    scrollToTop: () => scrollTo(0),
  }
}
