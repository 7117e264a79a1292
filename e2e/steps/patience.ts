// A walk presses faster than anybody can, so the application takes some of its presses for slips of the
// thumb. It then does what a person would: it waits for the control to settle, and presses again.
import type { Locator, Page } from '@playwright/test'

const PRESSES = ['click', 'tap', 'check', 'uncheck', 'setChecked'] as const
const ATTEMPTS = 4

type Press = (this: Locator, ...args: unknown[]) => Promise<void>

/** 0 when the last press counted. */
const timeToPressAgain = (page: Page) =>
  page
    .evaluate(() => {
      const { dataset } = document.documentElement
      const wait = Number(dataset.pressAgainIn ?? 0)
      delete dataset.pressAgainIn
      return wait
    })
    // A press that has made the page go away has counted.
    .catch(() => 0)

const patiently = (press: Press): Press =>
  async function (...args) {
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      // `check` fails when its press was ignored.
      const [outcome] = await Promise.allSettled([press.bind(this)(...args)])
      const wait = await timeToPressAgain(this.page())
      if (!wait && outcome.status === 'rejected') throw outcome.reason
      if (!wait) return
      await new Promise((settled) => setTimeout(settled, wait))
    }
    throw new Error(`${this.toString()} keeps ignoring presses`)
  }

/** Long enough for a control to have settled under an earlier press. */
const settle = (control: Locator) =>
  control.click({ trial: true }).then(() => control.page().waitForTimeout(600))

/** A double press can't be repeated, since its second half may be meant to be ignored. */
const onceSettled = (press: Press): Press =>
  async function (...args) {
    await settle(this)
    await press.bind(this)(...args)
  }

let isPatient = false

/** Holds for every locator from then on. `page.touchscreen` and `page.mouse` stay as hasty as they are. */
export function pressPatiently(page: Page) {
  if (isPatient) return
  isPatient = true
  const locators = Object.getPrototypeOf(page.locator('html')) as Record<
    (typeof PRESSES)[number] | 'dblclick',
    Press
  >
  for (const name of PRESSES) locators[name] = patiently(locators[name])
  locators.dblclick = onceSettled(locators.dblclick)
}

/** Touches the middle of the control several times, whatever has come to lie there. Needs `hasTouch`. */
export async function touchRepeatedly(control: Locator, times: number, millisecondsApart: number) {
  const page = control.page()
  await settle(control)
  const box = (await control.boundingBox())!
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
  const screen = await page.context().newCDPSession(page)
  const start = Date.now()
  for (let touch = 0; touch < times; touch++) {
    const due = start + touch * millisecondsApart
    await new Promise((resolve) => setTimeout(resolve, due - Date.now()))
    // Stamped as a touch screen does it, so that a busy machine doesn't pull the touches apart.
    const timestamp = due / 1000
    await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp })
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
  }
  await screen.detach()
}
