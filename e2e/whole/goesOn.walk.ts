// Who looks something up by the menu, or comes again for the next record, goes on where he was.
import type { Page } from '@playwright/test'
import { getLFYMonths, getLFYMonthsToCurrentMonth } from '@/core/dates'
import { applyFilter, pick } from '../steps/choices'
import { chooseView } from '../steps/forecastSteps'
import { rowLabels } from '../steps/heatMapSteps'
import { confirmChoice, tasksUnder } from '../steps/planningSteps'
import {
  answerBox,
  button,
  expect,
  expectScreen,
  goHome,
  listRows,
  openMenu,
  signIn,
  tab,
  TABLET,
  test,
} from '../steps/tova'

test.beforeEach(({ page }) => page.setViewportSize(TABLET))

const screen = (page: Page) => page.locator('.page:visible')

/**
 * Leaves by the menu, which adds a step to the browser's history. That is why the tests can return
 * to the screen they left with a single goBack().
 */
async function lookElsewhere(page: Page) {
  await openMenu(page, 'Dashboard')
  await expectScreen(page, 'Dashboard')
}

/** Gives what the screen shows, to be compared once it is shown again. */
async function noteScreen(page: Page) {
  // Both readings use innerText, which leaves out hidden text. The default comparison would take
  // the text content, hidden parts included.
  const shown = await screen(page).innerText()
  return () => expect(screen(page)).toHaveText(shown, { useInnerText: true })
}

test('a user with two roles chooses role and location once, also without a connection', async ({ page }) => {
  const isFor = (scope: string) => expect(screen(page).locator('header')).toContainText(scope)
  // Enters by the menu instead of going back, so whatever is still chosen was kept by the
  // application and not by the browser's history.
  async function comeAgain(entry: string) {
    await lookElsewhere(page)
    await openMenu(page, 'Workflows', entry)
    await expectScreen(page, entry)
  }
  await signIn(page, 'roles')
  await comeAgain('Forecast Planning')
  await confirmChoice(page, 'Role', 'TI')
  await isFor('TI · Territory Level')

  await comeAgain('Collection Planning')
  // Another role than for the forecast: each of the two plannings has to remember its own, as the
  // last lines confirm.
  await confirmChoice(page, 'Role', 'RSM')
  await confirmChoice(page, 'Location', 'Bathinda Region')
  await button(page, 'Location Level').click()
  await confirmChoice(page, 'Location Level', 'Territory Level')
  await isFor('RSM · Bathinda Region · Territory Level')
  await comeAgain('Collection Planning')
  // Role and location are kept, but the level isn't: it was set to Territory and stands at Region
  // again.
  await isFor('RSM · Bathinda Region · Region Level')

  await page.context().setOffline(true)
  await button(page, 'Location').click()
  // Changed without a connection, the location must still be there at the next visit.
  await confirmChoice(page, 'Location', 'Ludhiana Region')
  await comeAgain('Collection Planning')
  await isFor('RSM · Ludhiana Region · Region Level')
  await comeAgain('Forecast Planning')
  await isFor('TI · Territory Level')
})

test('a manager finds the list and the search that he left, but no search that has done its work', async ({
  page,
}) => {
  const search = page.getByRole('searchbox')
  const chosen = page.getByRole('group', { name: 'Status' }).locator('[aria-pressed=true]')
  async function lookUp() {
    await lookElsewhere(page)
    await page.goBack()
    await expectScreen(page, 'Sales Order')
  }
  await signIn(page, 'zm')
  await openMenu(page, 'Workflows', 'Sales Order')
  await tasksUnder(page, 'Unprocessed')
  await search.fill('a')
  // The whole text of the pressed status is noted and compared, not just which one it is.
  const found = await chosen.innerText()
  await lookUp()
  await expect(chosen).toHaveText(found, { useInnerText: true })
  await expect(search).toHaveValue('a')

  const waiting = (await tasksUnder(page, 'Open')).filter({ hasText: 'Waits for you' }).first()
  // Searches for the number of one waiting order. The locator is looked up anew at the click, so
  // it then finds the order among the results of this search.
  await search.fill(/SO\d+/.exec(await waiting.innerText())![0])
  await waiting.click()
  await button(page, 'Approve').click()
  await answerBox(page, 'has been approved')
  // The search led to an order that is now dealt with, so it is cleared, and it has to stay empty
  // on the return below. The chosen status remains.
  await expect(search).toHaveValue('')
  await lookUp()
  await expect(chosen).toContainText('Open')
  await expect(search).toHaveValue('')
})

test('the liquidity report stands at its level, types and period', async ({ page }) => {
  await signIn(page, 'ds')
  await openMenu(page, 'Performance Reports', 'Liquidity Report')
  await button(page, 'Levels').click()
  await pick(page, 'Level 3', 'Category')
  await button(page, 'OK').click()
  // The seventh and eighth months of the list, a period that the report must still show after the
  // return.
  const [from, to] = getLFYMonths().slice(6, 8)
  await applyFilter(page, {
    'Financial Year': 'Last Financial Year',
    'From Month': from!.Title,
    'To Month': to!.Title,
  })
  await button(page, 'Show').click()
  // Opening the first row twice goes down two levels. The second heading is Category, because that
  // was picked for Level 3 above.
  for (const level of ['Region', 'Category']) {
    await listRows(page, 'Report rows').first().getByRole('button').click()
    await expect(page.getByRole('heading', { name: `By ${level}` })).toBeVisible()
  }
  const expectAsLeft = await noteScreen(page)

  await lookElsewhere(page)
  await page.goBack()
  await expectAsLeft()
  // Applying the filter without a change shows that its form holds the choices too. If it had
  // fallen back to its defaults, the report would now be different.
  await applyFilter(page, {})
  await expectAsLeft()
})

for (const map of ['Liquidation Heatmap', 'Product Performance Heatmap']) {
  test(`the ${map} keeps what was chosen last, also when it is opened anew`, async ({ page }) => {
    await signIn(page, 'ds')
    await button(page, map).click()
    await chooseView(page, 'Location', 'Territory')
    await chooseView(page, 'Measure', 'Value')
    await applyFilter(page, { 'Product Category': 'Fungicides' })
    await expect(page.getByText(/Fungicides/)).toBeVisible()
    // Only this heatmap is turned to its second page, which then has to be kept as well.
    const keepsPage = map === 'Liquidation Heatmap'
    if (keepsPage) await button(page, 'Next Page').click()
    const expectAsLeft = await noteScreen(page)
    // Scrolling comes after the noting, as it concerns the position and not the text. After
    // goBack() the last row must be in view without another scroll.
    await rowLabels(page).last().scrollIntoViewIfNeeded()

    await lookElsewhere(page)
    await page.goBack()
    await expectAsLeft()
    await expect(rowLabels(page).last()).toBeInViewport()
    // This time the map is opened from the home screen, so its state can't come from the history.
    // Only the contents are compared here, not the scroll position.
    await goHome(page)
    await button(page, map).click()
    await expectAsLeft()
    await applyFilter(page, {})
    await expectAsLeft()
  })
}

test("the incentives stand on the team's tab, in their order and under their filter", async ({ page }) => {
  await signIn(page, 'zm')
  await button(page, 'Monthly Incentive').click()
  await tab(page, 'Team Performance').click()
  // A start at the second month differs from one at the first, so a filter that was lost would
  // show.
  await applyFilter(page, { 'From Month': getLFYMonthsToCurrentMonth()[1]!.Title })
  await button(page, 'ASC').click()
  const expectSummary = await noteScreen(page)
  await lookElsewhere(page)
  await page.goBack()
  await expectSummary()

  await goHome(page)
  await button(page, 'Annual Incentive').click()
  await page.getByRole('radio', { name: 'Last Financial Year' }).click()
  await button(page, 'OK').click()
  await button(page, 'Incentive History').click()
  await tab(page, 'Team Earning').click()
  await applyFilter(page, { 'Product Category': 'Fungicides' })
  await button(page, 'Lowest achieved first').click()
  // Noted once the year, tab, filter and order are all set, so losing any one that alters the text
  // makes the comparison fail.
  const expectHistory = await noteScreen(page)
  await lookElsewhere(page)
  await page.goBack()
  await expectHistory()
})
