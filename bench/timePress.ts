import type { Locator, Page } from '@playwright/test'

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
