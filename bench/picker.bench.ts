import { customerRows } from '../e2e/steps/customerSteps'
import { expect, openMenu, signIn, test } from '../e2e/steps/tova'
import { median, report } from './report'

test('searching ten thousand customers', async ({ page }) => {
  await signIn(page, 'ds')
  await openMenu(page, 'Customer Portfolio')
  await expect(customerRows(page).first()).toBeVisible()
  report(
    'Picker: customers listed',
    Number(await customerRows(page).first().getAttribute('aria-setsize')),
    '',
  )
  report('Picker: rows in the page', await customerRows(page).count(), 'rows', 'those in view')

  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const search = page.getByRole('searchbox')
  const times: number[] = []
  for (const word of ['agro', 'krishi', '1002', 'sh']) {
    for (const key of [...word, ...Array<string>(word.length).fill('Backspace')]) {
      // A message posted from within a frame is handled once that frame has been painted.
      const measure = await search.evaluateHandle((input) => ({
        time: new Promise<number>((resolve) => {
          let pressedAt = 0
          const painted = new MessageChannel()
          painted.port1.onmessage = () => resolve(performance.now() - pressedAt)
          input.addEventListener('keydown', (event) => (pressedAt = event.timeStamp), { once: true })
          input.addEventListener('input', () => requestAnimationFrame(() => painted.port2.postMessage(0)), {
            once: true,
          })
        }),
      }))
      await search.press(key)
      times.push(await measure.evaluate(({ time }) => time))
    }
  }
  report('Picker: keystroke to paint, processor slowed four times, median', median(times), 'ms', 'under 50')
})
