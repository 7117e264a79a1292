const KEYS = ['PageDown', 'PageUp', 'End', 'Home', 'ArrowDown', 'ArrowUp', ' ']

/**
 * The browser scrolls what lies around the focus. On the heading of a new screen, or on a button above a list, that is
 * nothing: there these keys take the focus to what scrolls, and the browser goes on from it.
 */
export function scrollByKeys() {
  addEventListener('keydown', ({ key, target, defaultPrevented }) => {
    if (defaultPrevented || !KEYS.includes(key) || !(target instanceof Element)) return
    if (target.closest(key === ' ' ? 'input, textarea, button' : 'input, textarea')) return
    const front = [...document.querySelectorAll('.page, .dialog')].at(-1)
    if (!front || !(front.contains(target) || target.contains(front))) return
    const area =
      front.querySelector<HTMLElement>('.scroll-area') ??
      front.querySelector<HTMLElement>('.page-content, .dialog-content')
    if (!area || area.contains(target)) return
    if (!area.hasAttribute('tabindex')) area.tabIndex = -1
    area.focus({ preventScroll: true })
  })
}
