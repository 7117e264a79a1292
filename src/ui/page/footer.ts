import { onMounted, onUpdated, type Ref } from 'vue'
import { noteShift } from '@/core/shift'

/** What the buttons do, whatever they count. */
const purposeOf = (footer: Element) =>
  [...footer.querySelectorAll('.action-button:not(.invisible)')]
    .map(({ textContent }) => textContent.replace(/[\d\s()]/g, ''))
    .join()

/** Has a footer say so when its buttons come, go or get another purpose: they may keep their elements. */
export function useFooter(footer: Readonly<Ref<HTMLElement | null>>) {
  let known = ''
  function look() {
    const purpose = footer.value ? purposeOf(footer.value) : ''
    if (known && purpose !== known) noteShift(footer.value ?? undefined)
    known = purpose
  }
  onMounted(look)
  onUpdated(look)
}
