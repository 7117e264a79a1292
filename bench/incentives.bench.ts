/*
 * Measures the team's table of a whole company, first from the reply to the first rows, then for
 * sorting and stepping down. JSON.parse is wrapped in the page before the tab is opened, so that
 * parsing and drawing can be told apart. Later presses wait until the table is no longer busy, as
 * rows still being drawn would be counted in.
 */
import { button, expect, signIn, test } from '../e2e/steps/tova'
import { slowDown, timeToPaint } from './painting'
import { median, report } from './report'

const LONG = { timeout: 180_000 }
const SLOWED = 'processor slowed four times'

test("the whole company's last year of incentive points", async ({ page }) => {
  await signIn(page, 'ds')
  await button(page, 'Annual Incentive').click()
  await page.getByRole('radio', { name: 'Last Financial Year' }).click()
  await button(page, 'OK').click()
  await button(page, 'Incentive History').click(LONG)
  await expect(page.getByRole('table', { name: 'My earning' })).toBeVisible(LONG)

  await slowDown(page)
  // The members are the one long reply: its parsing is timed apart from what the screen then does with it.
  const watch = await page.evaluateHandle(() => {
    const times = { parsing: 0, parsedAt: 0, megabytes: 0 }
    const { parse } = JSON
    JSON.parse = (text: string) => {
      const begunAt = performance.now()
      const value: unknown = parse(text)
      const parsedAt = performance.now()
      // Shorter texts are parsed but not noted. One of 2,500,000 characters is noted as 2.5,
      // counting one byte for each character.
      if (text.length > 1e6)
        Object.assign(times, { parsing: parsedAt - begunAt, parsedAt, megabytes: text.length / 1e6 })
      return value
    }
    // Looks once a frame, from a timer set within it, and ends at the first row, not at the last.
    const painted = async () => {
      do await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      while (!document.querySelector('#idEmployeeTable tbody tr'))
      return { ...times, drawing: performance.now() - times.parsedAt }
    }
    // Inside an object the promise is handed over unresolved, so the tab can be pressed while it
    // runs.
    return { done: painted() }
  })
  await page.getByRole('tab', { name: 'Team Earning' }).click()
  const { parsing, drawing, megabytes } = await watch.evaluate(({ done }) => done)

  const allDrawn = () =>
    expect(page.getByRole('table', { name: 'Team earning' })).toHaveAttribute('aria-busy', 'false', LONG)
  const rows = page.locator('#idEmployeeTable tbody tr')
  await allDrawn()
  report('Team earning: members', await rows.count(), '', '300')
  report('Team earning: reply, uncompressed', megabytes, 'MB')
  report(`Team earning: parsing the reply, ${SLOWED}`, parsing, 'ms')
  report(`Team earning: folding and drawing, ${SLOWED}`, drawing, 'ms', 'under 500')

  const timeOf = async (selector: string, place: number) => {
    await allDrawn()
    const control = page.locator(`#idEmployeeTable ${selector} button`).nth(place)
    return timeToPaint(control, 'pointerup', 'click', () => control.click())
  }
  const sorts: number[] = []
  const steps: number[] = []
  for (const place of [0, 1, 2, 3, 0]) sorts.push(await timeOf('thead', place))
  for (const place of [0, 2, 4]) {
    // Two presses one after the other at the same place; the press in the nav that follows is not
    // kept. Three places give six times.
    steps.push(await timeOf('tbody', place), await timeOf('tbody', place))
    await timeOf('nav', 0)
  }
  report(`Team earning: sort, ${SLOWED}, median`, median(sorts), 'ms', 'under 200')
  report(`Team earning: step down, ${SLOWED}, median`, median(steps), 'ms', 'under 200')
})
