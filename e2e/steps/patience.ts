// A walk presses faster than anybody can, and the application takes a press for a slip of the thumb where
// something has just changed under the finger. So a walk waits there, as a person would, until he has seen it.
import type { Locator, Page } from '@playwright/test'

const PRESSES = ['click', 'dblclick', 'tap', 'check', 'uncheck', 'setChecked'] as const
const SETTLING_TIME = 600
/** Somewhat more than what the application takes for the same spot. */
const SPOT = 30

type Press = (this: Locator, ...args: unknown[]) => Promise<void>

interface Finger {
  x: number
  y: number
  /** When it came down, or the page last changed under it. */
  since: number
}

declare global {
  var finger: Finger | undefined
}

/** In the page: where it was last pressed, and since when that spot has been as it is. */
function followFinger() {
  addEventListener(
    'pointerdown',
    ({ x, y }) => (globalThis.finger = { x, y, since: performance.now() }),
    true,
  )
  const noteShift = () => globalThis.finger && (globalThis.finger.since = performance.now())
  addEventListener(
    'shift',
    () => {
      noteShift()
      // A busy machine shows it only some time later, and the application counts from there.
      requestAnimationFrame(() => setTimeout(noteShift))
    },
    true,
  )
}

/** Until a press on the control can't be taken for a slip. */
async function settle(control: Locator) {
  await control.hover()
  const wait = await control.evaluate(
    (element, { SPOT, SETTLING_TIME }) => {
      const { x, y, width, height } = element.getBoundingClientRect()
      const { finger } = globalThis
      const isNear = !!finger && Math.hypot(x + width / 2 - finger.x, y + height / 2 - finger.y) <= SPOT
      return isNear ? finger.since + SETTLING_TIME - performance.now() : 0
    },
    { SPOT, SETTLING_TIME },
  )
  if (wait > 0) {
    await control.page().waitForTimeout(wait)
    await settle(control)
  }
}

const onceSettled = (press: Press): Press =>
  async function (...args) {
    const [options] = args as [{ trial?: boolean; force?: boolean }?]
    if (!options?.trial && !options?.force) await settle(this)
    await press.bind(this)(...args)
  }

let isPatient = false

/** Holds for every locator from then on. `page.touchscreen` and `page.mouse` stay as hasty as they are. */
export function pressPatiently(page: Page) {
  void page.addInitScript(followFinger)
  if (isPatient) return
  isPatient = true
  const locators = Object.getPrototypeOf(page.locator('html')) as Record<(typeof PRESSES)[number], Press>
  for (const name of PRESSES) locators[name] = onceSettled(locators[name])
}

/** In milliseconds, by the machine's own clock, as the browser counts a touch. */
const machineTime = () => performance.timeOrigin + performance.now()

/** Touches the middle of the control several times, whatever has come to lie there. */
export async function touchRepeatedly(control: Locator, times: number, millisecondsApart: number) {
  const page = control.page()
  await settle(control)
  const box = (await control.boundingBox())!
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
  const screen = await page.context().newCDPSession(page)
  const start = machineTime()
  for (let touch = 0; touch < times; touch++) {
    const due = start + touch * millisecondsApart
    await new Promise((resolve) => setTimeout(resolve, due - machineTime()))
    // Stamped as a touch screen does it, so that a busy machine doesn't pull the touches apart.
    const timestamp = due / 1000
    await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp })
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
  }
  await screen.detach()
}
