// Who looks something up by the menu, or comes again for the next record, goes on where he was.
import type { Page } from '@playwright/test'
import { confirmChoice, tasksUnder } from '../steps/planningSteps'
import { answerBox, button, expect, expectScreen, openMenu, signIn, TABLET, test } from '../steps/tova'

test.beforeEach(({ page }) => page.setViewportSize(TABLET))

async function lookElsewhere(page: Page) {
  await openMenu(page, 'Dashboard')
  await expectScreen(page, 'Dashboard')
}

test('a user with two roles chooses role and location once, also without a connection', async ({ page }) => {
  const isFor = (scope: string) => expect(page.locator('.page:visible header')).toContainText(scope)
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
  await confirmChoice(page, 'Role', 'RSM')
  await confirmChoice(page, 'Location', 'Bathinda Region')
  await button(page, 'Location Level').click()
  await confirmChoice(page, 'Location Level', 'Territory Level')
  await isFor('RSM · Bathinda Region · Territory Level')
  await comeAgain('Collection Planning')
  await isFor('RSM · Bathinda Region · Region Level')

  await page.context().setOffline(true)
  await button(page, 'Location').click()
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
  const found = await chosen.innerText()
  await lookUp()
  await expect(chosen).toHaveText(found, { useInnerText: true })
  await expect(search).toHaveValue('a')

  const waiting = (await tasksUnder(page, 'Open')).filter({ hasText: 'Waits for you' }).first()
  await search.fill(/SO\d+/.exec(await waiting.innerText())![0])
  await waiting.click()
  await button(page, 'Approve').click()
  await answerBox(page, 'has been approved')
  await expect(search).toHaveValue('')
  await lookUp()
  await expect(chosen).toContainText('Open')
  await expect(search).toHaveValue('')
})
