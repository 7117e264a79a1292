import { DOMESTIC, attachLargePhotos, fillForm, openNewForm, save } from '../e2e/steps/newCustomerSteps'
import { test } from '../e2e/steps/tova'
import { report } from './report'

test('a new customer with twelve photos of 3 MB', async ({ page }) => {
  await openNewForm(page)
  await fillForm(page, DOMESTIC)
  await attachLargePhotos(page)

  const longest = await page.evaluateHandle(() => {
    const task = { duration: 0 }
    new PerformanceObserver((tasks) => {
      task.duration = Math.max(task.duration, ...tasks.getEntries().map(({ duration }) => duration))
    }).observe({ type: 'longtask' })
    return task
  })
  const startedAt = performance.now()
  await save(page, DOMESTIC)
  report('New customer, twelve photos of 3 MB: from Save to the lists', performance.now() - startedAt, 'ms')
  report(
    'New customer, twelve photos of 3 MB: longest standstill',
    (await longest.jsonValue()).duration,
    'ms',
  )
})
