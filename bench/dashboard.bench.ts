/*
 * Measures the time from the dashboard's reply to the painted frame after a filter is applied. For
 * each line of business a watcher is set on the last chart, Apply is pressed, and the watcher's
 * promise gives the time; the median of five is printed.
 */
import { pick } from '../e2e/steps/choices'
import { button, expect, signIn, test } from '../e2e/steps/tova'
import { slowDown } from './painting'
import { median, report } from './report'

test('drawing the dashboard after an Apply', async ({ page }) => {
  await signIn(page, 'zm')
  await button(page, 'Home').click()
  await page.getByRole('tab', { name: 'MTD' }).click()
  await expect(page.locator('#mtdDuesBarChart svg')).toBeVisible()
  await slowDown(page)

  const times: number[] = []
  // No line follows itself, so from the second round on each Apply changes the filter.
  for (const line of ['Crop Protection', 'Vessa', 'Crop Protection', 'Plant Nutrition', 'Vessa']) {
    await button(page, 'Filter').click()
    await pick(page, 'Line of Business', line)
    // The last tile's chart is the last to be drawn. A message posted from a frame is handled after its paint.
    const measure = await page.locator('#mtdDuesBarChart svg').evaluateHandle((chart) => ({
      time: new Promise<number>((resolve) => {
        const painted = new MessageChannel()
        painted.port1.onmessage = () => {
          const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
          // responseEnd and performance.now() count from the same origin, so 1,480 less 1,200
          // gives 280 ms, without the time on the line.
          resolve(
            performance.now() - entries.findLast(({ name }) => name.endsWith('/GetDashboard'))!.responseEnd,
          )
        }
        const changes = new MutationObserver(() => {
          changes.disconnect()
          requestAnimationFrame(() => painted.port2.postMessage(0))
        })
        performance.clearResourceTimings()
        changes.observe(chart, { subtree: true, childList: true, attributes: true, characterData: true })
      }),
    }))
    // evaluateHandle did not wait for the promise, as it lies inside an object; so the watcher is
    // in place before this press.
    await button(page, 'Apply').click()
    times.push(await measure.evaluate(({ time }) => time))
  }
  report('Dashboard: reply to paint, processor slowed four times, median', median(times), 'ms', 'under 500')
})
