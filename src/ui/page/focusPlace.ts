// Where the user goes on by keyboard or screen reader. A message takes the focus, and what had it may be gone by its end.
import { lastPress } from './lastPress'

/** The last place outside of a message: a button that can't be pressed while it sends has no focus when its message opens. */
let place: HTMLElement | undefined

addEventListener('focusin', ({ target }) => {
  if (target instanceof HTMLElement && !target.closest('.box')) place = target
})

/** What has the focus, or gets it once the open messages are closed. */
export const focusPlace = () => place

const hasFocus = () => document.activeElement !== document.body

/** Once the open messages are closed, if there are any. */
export function goOnAt(control: HTMLElement) {
  place = control
  control.focus({ preventScroll: true })
}

/** After a message, to where he was, or where the screen that has opened meanwhile begins. */
export function returnFocus() {
  if (hasFocus()) return
  // A finger's press must not open the keyboard of a field that was left.
  if (!lastPress() || !place?.matches('input, textarea')) place?.focus({ preventScroll: true })
  if (!hasFocus()) document.querySelector('h1')?.focus()
}
