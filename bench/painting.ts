import type { Locator, Page } from '@playwright/test'

/** Four times, as a cheap phone is. */
export async function slowDown(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
}

/** The milliseconds from the event `begins` on the control to the frame that follows its event `acts`. */
export async function timeToPaint(control: Locator, begins: string, acts: string, act: () => Promise<void>) {
  // A message posted from within a frame is handled once that frame has been painted.
  const measure = await control.evaluateHandle(
    (element, events) => ({
      time: new Promise<number>((resolve) => {
        let begunAt = 0
        const painted = new MessageChannel()
        painted.port1.onmessage = () => resolve(performance.now() - begunAt)
        element.addEventListener(events.begins, (event) => (begunAt = event.timeStamp), { once: true })
        element.addEventListener(
          events.acts,
          () => requestAnimationFrame(() => painted.port2.postMessage(0)),
          {
            once: true,
          },
        )
      }),
    }),
    { begins, acts },
  )
  await act()
  return measure.evaluate(({ time }) => time)
}

/** Types each word and takes it away again. */
export async function timesOfTyping(search: Locator, words: string[]) {
  const times: number[] = []
  for (const key of words.flatMap((word) => [...word, ...Array<string>(word.length).fill('Backspace')]))
    times.push(await timeToPaint(search, 'keydown', 'input', () => search.press(key)))
  return times
}

/** From the finger leaving the glass to the frame that shows `outcome`, a selector. */
export async function timePress(page: Page, target: Locator, outcome: string) {
  const watch = await page.evaluateHandle((selector) => {
    const shown = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
    const elapsed = new Promise<PointerEvent>((resolve) =>
      addEventListener('pointerup', resolve, { once: true, capture: true }),
    ).then(async ({ timeStamp }) => {
      do await shown()
      while (!document.querySelector(selector))
      return performance.now() - timeStamp
    })
    return { elapsed }
  }, outcome)
  await target.click()
  return watch.evaluate(({ elapsed }) => elapsed)
}
