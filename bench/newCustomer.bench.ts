/*
 * Measures saving a form with large photos while the processor is throttled: the whole time from
 * Save, and the longest task that blocked the page meanwhile. At the end it checks that the
 * service holds the photos unchanged.
 */
import { DOMESTIC, attachLargePhotos, fillForm, openNewForm, save } from '../e2e/steps/newCustomerSteps'
import { expect, test } from '../e2e/steps/tova'
import { customerRequestsOf } from '../service/features/customers/newCustomerRequests'
import { slowDown } from './painting'
import { report } from './report'

test('a new customer with twelve photos of 3 MB, the processor slowed four times', async ({
  page,
  service,
}) => {
  await openNewForm(page)
  await fillForm(page, DOMESTIC)
  const photos = await attachLargePhotos(page)
  await slowDown(page)

  const longest = await page.evaluateHandle(() => {
    // One object is changed in place, so reading the handle after the save gives the latest value.
    // Zero means that no task over 50 ms was seen.
    const task = { duration: 0 }
    new PerformanceObserver((tasks) => {
      task.duration = Math.max(task.duration, ...tasks.getEntries().map(({ duration }) => duration))
    }).observe({ type: 'longtask' })
    return task
  })
  const startedAt = performance.now()
  const code = await save(page, DOMESTIC)
  report('New customer, twelve photos of 3 MB: from Save to the lists', performance.now() - startedAt, 'ms')
  report(
    'New customer, twelve photos of 3 MB: longest standstill',
    (await longest.jsonValue()).duration,
    'ms',
    'at most 500',
  )
  // Compared by position, so the documents must stand in the order of the photos.
  const stored = Object.values(customerRequestsOf(service.company).get(code)!.documents)
  expect(photos.map(({ buffer }, index) => stored[index] === buffer.toString('base64'))).not.toContain(false)
})
