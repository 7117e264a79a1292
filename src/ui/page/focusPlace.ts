// Where the user goes on by keyboard or screen reader. Messages and dialogs take the focus, and what had it may be gone by
// their end.
import { lastPress } from './lastPress'

const SURFACES = '.page, .dialog'

/** The screen, or the dialog that lies over it. The light pages have neither. */
export const frontSurface = () =>
  [...document.querySelectorAll<HTMLElement>(SURFACES)].at(-1) ?? document.body

/** The last one on each surface: a button that can't be pressed while it sends has no focus when its message opens. */
const places = new WeakMap<Element, HTMLElement>()

const notePlace = (control: HTMLElement) =>
  void places.set(control.closest(SURFACES) ?? document.body, control)

addEventListener('focusin', ({ target }) => {
  if (target instanceof HTMLElement && !target.closest('.box')) notePlace(target)
})

/** What has the focus on the screen or dialog in front, or gets it once the open messages are closed. */
export const focusPlace = () => places.get(frontSurface())

/** At once, or when what lies over it is closed. */
export function goOnAt(control: HTMLElement) {
  notePlace(control)
  if (frontSurface().contains(control)) control.focus({ preventScroll: true })
}

const hasFocus = () => document.activeElement !== document.body

/** A finger's press must not open the keyboard of a field that was left. */
const opensKeyboard = (control: Element | null | undefined) =>
  !!control?.matches('input, textarea') && lastPress()?.pointerType === 'touch'

/** After a message or dialog, to where he was, or to where the screen begins that has opened meanwhile. */
export function returnFocus() {
  const given = document.activeElement as HTMLElement | null
  // The browser gives it back by itself where it can.
  if (opensKeyboard(given)) given!.blur()
  if (hasFocus()) return
  const place = focusPlace()
  if (!opensKeyboard(place)) place?.focus({ preventScroll: true })
  if (hasFocus()) return
  const surface = frontSurface()
  const start = surface.querySelector('h1') ?? surface.closest<HTMLElement>('[tabindex]')
  start?.focus({ preventScroll: true })
}
