import { noteShift } from '@/core/shift'

/** What the buttons do, whatever they count. */
const purposeOf = (footer: Element) =>
  [...footer.querySelectorAll('.action-button:not(.invisible)')]
    .map(({ textContent }) => textContent.replace(/[\d\s()]/g, ''))
    .join()

const purposes = new WeakMap<Element, string>()

function look(footer: Element) {
  const known = purposes.get(footer)
  const purpose = purposeOf(footer)
  if (known && purpose !== known) noteShift(footer)
  purposes.set(footer, purpose)
}

/**
 * `v-footer` has a footer say so when its buttons come, go or get another purpose: they may keep their elements.
 * A directive, since a dialog's content is drawn anew without the component that holds it.
 */
export const vFooter = { mounted: look, updated: look }
