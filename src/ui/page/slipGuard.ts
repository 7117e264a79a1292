// The second half of a double touch lands on whatever the first has brought under the finger: a button
// beneath a dialog, the next screen's main action. Such a press was not meant, and does nothing.

/** How long a control that has come to lie under the finger takes no press there. */
const SETTLING_TIME = 500
/** How long after a press the finger is taken to be still above it. */
const HOVER_TIME = 3000
const LOOK_INTERVAL = 50
/** How far two touches at "the same spot" lie apart at most, in pixels. */
const SPOT = 28

const CONTROLS = 'button, a, label, input, textarea, select, summary, [role], [tabindex]'
const AROUND = [-SPOT, 0, SPOT].flatMap((dx) => [-SPOT, 0, SPOT].map((dy) => [dx, dy] as const))

interface Point {
  x: number
  y: number
}

interface Sighting {
  meaning: string
  place: Point
  since: number
}

interface Finger extends Point {
  until: number
  pressed: Element
  around: Map<Element, Sighting>
}

const isNear = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y) <= SPOT

const controlOf = (element: Element) => element.closest(CONTROLS) ?? element

/** One element may serve several records of a screen, or say by `data-meaning` that it now does something else. */
const meaningOf = (control: Element) =>
  `${location.hash} ${control.closest('[data-meaning]')?.getAttribute('data-meaning')}`

/** Since when the control has been where it is, meaning what it does. */
function sight({ around, pressed }: Finger, control: Element, now: number) {
  const known = around.get(control)
  const meaning = meaningOf(control)
  const place = control.getBoundingClientRect()
  if (known?.meaning === meaning && (control === pressed || isNear(known.place, place))) return known.since
  around.set(control, { meaning, place, since: now })
  return now
}

function lookAround(finger: Finger, now: number) {
  for (const [dx, dy] of AROUND) {
    const element = document.elementFromPoint(finger.x + dx, finger.y + dy)
    if (element) sight(finger, controlOf(element), now)
  }
}

/** Guards the whole page, dialogs and boxes included. The keyboard is not held back. */
export function guardAgainstSlips() {
  let finger: Finger | undefined
  let looking: ReturnType<typeof setInterval> | undefined
  let isSlip = false

  function keepLooking(above: Finger) {
    above.until = performance.now() + HOVER_TIME
    clearInterval(looking)
    looking = setInterval(() => {
      if (finger === above && performance.now() < above.until) lookAround(above, performance.now())
      else clearInterval(looking)
    }, LOOK_INTERVAL)
  }

  // Goes by the time of the touch itself: a slow phone hands it over only once the next screen is drawn.
  function timeToSettle(press: MouseEvent, control: Element) {
    if (!finger || !isNear(finger, press)) return 0
    const isWatched = press.timeStamp < finger.until
    const since = isWatched ? sight(finger, control, performance.now()) : finger.around.get(control)?.since
    return Math.max(0, (since ?? -Infinity) + SETTLING_TIME - press.timeStamp)
  }

  function judge(press: PointerEvent) {
    if (!(press.target instanceof Element)) return
    const pressed = controlOf(press.target)
    const wait = Math.ceil(timeToSettle(press, pressed))
    isSlip = wait > 0
    // What drives the page can't see that nothing happened, so it is told when to press again.
    document.documentElement.dataset.pressAgainIn = String(wait)
    if (!finger || !isSlip) {
      finger = { x: press.x, y: press.y, until: 0, pressed, around: new Map() }
      sight(finger, pressed, -Infinity)
      lookAround(finger, -Infinity)
    }
    keepLooking(finger)
  }

  // A touch acts on what lies there when the finger lifts, and a dialog may have closed since it came down.
  function judgeAtLifting(press: MouseEvent) {
    if (isSlip || !(press.target instanceof Element)) return
    const control = controlOf(press.target)
    isSlip = control !== finger?.pressed && timeToSettle(press, control) > 0
  }

  function ignoreSlip(event: MouseEvent) {
    // A click made by a key has no count of presses.
    if (!isSlip || !event.detail) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  addEventListener('pointerdown', judge, true)
  // The touch has become a swipe.
  addEventListener('pointercancel', () => (finger = undefined), true)
  addEventListener('mousedown', judgeAtLifting, true)
  addEventListener('mousedown', ignoreSlip, true)
  addEventListener('click', ignoreSlip, true)
}
