import { frontSurface } from './focusPlace'

const PAGES = ['PageDown', 'PageUp']
const FAR = [...PAGES, 'End', 'Home']
const KEYS = [...FAR, 'ArrowDown', 'ArrowUp', ' ']

const scrolledOn = (surface: HTMLElement) =>
  surface.querySelector<HTMLElement>('.scroll-area') ??
  surface.querySelector<HTMLElement>('.page-content, .dialog-content')

/** The control does something else by it. */
function takes(control: Element, key: string) {
  const isText = control.matches('input:not([type="range"])')
  if (isText && PAGES.includes(key)) return false
  return control.matches(key === ' ' ? 'input, textarea, button' : 'input, textarea')
}

/**
 * The browser scrolls what lies around the focus. On the heading of a new screen, or on a button above a list, that is
 * nothing: there these keys take the focus to what scrolls, and the browser goes on from it.
 */
function takeFocusAlong({ key, target, defaultPrevented }: KeyboardEvent) {
  if (defaultPrevented || !KEYS.includes(key) || !(target instanceof Element)) return
  if (takes(target, key)) return
  const surface = frontSurface()
  const area = scrolledOn(surface)
  if (!area || !(surface.contains(target) || target.contains(surface))) return
  // A row that is left so far behind may be gone, and the next Tab would go back to its place.
  const isLeft = FAR.includes(key) && area.scrollHeight > area.clientHeight
  if ((area.contains(target) || target.matches('input')) && !isLeft) return
  if (!area.hasAttribute('tabindex')) area.tabIndex = -1
  area.focus({ preventScroll: true })
}

/** The browser would go to the first control within, which he may have scrolled past. */
function enterInSight(event: KeyboardEvent) {
  const area = event.target as HTMLElement
  if (event.key !== 'Tab' || event.shiftKey || area !== scrolledOn(frontSurface())) return
  const { top } = area.getBoundingClientRect()
  const controls = [
    ...area.querySelectorAll<HTMLElement>(
      ':is(button, input, textarea, [tabindex="0"]):not(:disabled, [tabindex="-1"])',
    ),
  ].filter((control) => control.checkVisibility())
  const first = controls.find((control) => control.getBoundingClientRect().top >= top)
  // Past the last one, the browser goes on to what follows: a record that was read to its end is decided next.
  if (!first) return controls.at(-1)?.focus({ preventScroll: true })
  event.preventDefault()
  first.focus()
}

export function scrollByKeys() {
  addEventListener('keydown', takeFocusAlong)
  addEventListener('keydown', enterInSight)
}
