// The second half of a double touch lands on whatever the first has brought under the finger: a button
// beneath a dialog, the next screen's main action. Such a press was not meant, and does nothing.
import { nextPaint } from '@/core/feedback'

/** How long a control that has come to lie under the finger takes no press there. */
const SETTLING_TIME = 500
/** How far two touches at "the same spot" lie apart at most, in pixels. */
const SPOT = 28

const CONTROLS = 'button, a, label, input, textarea, select, summary, [role], [tabindex]'

interface Press {
  x: number
  y: number
  control: Element
}

const controlOf = (target: Element) => target.closest(CONTROLS) ?? target

/** Guards the whole page, dialogs and boxes included. Of the keyboard, only a held key is held back. */
export function guardAgainstSlips() {
  const shifts = new WeakMap<Element, number>()
  let last: Press | undefined
  /** Since the last press, which a finger then can't be repeating. */
  let hasTyped = false
  let isSlip = false

  function noteShift({ target }: Event) {
    const note = () => shifts.set(target as Element, performance.now())
    note()
    // A slow phone shows it only some time later.
    void nextPaint().then(note)
  }

  /** A shift of the page changes nothing about the control that was pressed, one of its own area does. */
  function lastShiftOf(control: Element) {
    let latest = control === last?.control ? -Infinity : (shifts.get(document.documentElement) ?? -Infinity)
    for (let area: Element | null = control; area?.parentElement; area = area.parentElement)
      latest = Math.max(latest, shifts.get(area) ?? -Infinity)
    return latest
  }

  // Goes by the time of the touch itself: a slow phone hands it over only once the next screen is drawn.
  const isUnmeant = ({ x, y, timeStamp }: MouseEvent, control: Element) =>
    !!last && Math.hypot(x - last.x, y - last.y) <= SPOT && timeStamp < lastShiftOf(control) + SETTLING_TIME

  function judge(press: PointerEvent) {
    if (!(press.target instanceof Element)) return
    const control = controlOf(press.target)
    isSlip = !hasTyped && isUnmeant(press, control)
    hasTyped = false
    if (!isSlip) last = { x: press.x, y: press.y, control }
  }

  // A touch acts on what lies there when the finger lifts, and a dialog may have closed since it came down.
  function judgeAtLifting({ target }: MouseEvent) {
    if (target instanceof Element && controlOf(target) !== last?.control) isSlip = true
  }

  function ignoreSlip(event: MouseEvent) {
    // A click made by a key has no count of presses.
    if (!isSlip || !event.detail) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  let keyTarget: EventTarget | null

  /** A held key repeats on whatever has the focus by then, such as the button that a closed message gives it back to. */
  function ignoreHeldKey(event: KeyboardEvent) {
    if (!event.repeat) return void (keyTarget = event.target)
    if (event.target === keyTarget || !['Enter', ' '].includes(event.key)) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  addEventListener('shift', noteShift, true)
  addEventListener('keydown', ignoreHeldKey, true)
  addEventListener('keydown', () => (hasTyped = true), true)
  addEventListener('pointerdown', judge, true)
  // The touch has become a swipe.
  addEventListener('pointercancel', () => (last = undefined), true)
  addEventListener('mousedown', judgeAtLifting, true)
  addEventListener('mousedown', ignoreSlip, true)
  addEventListener('click', ignoreSlip, true)
}
