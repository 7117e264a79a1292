import type { Page } from '@playwright/test'
import { pick, selectField } from '../steps/choices'
import { answerBox, button, expect, expectAccessible, PHONE, signIn, TABLET, test } from '../steps/tova'

async function openFilter(page: Page, account: string) {
  await signIn(page, account)
  await page.getByRole('main').getByRole('button', { name: 'Customer Portfolio' }).click()
  await expect(page.getByRole('list', { name: 'Customers' })).toBeVisible()
  await button(page, 'Filter').click()
}

async function applied(page: Page) {
  const request = page.waitForRequest('**/Customer/GetCustomerList')
  await button(page, 'Apply').click()
  return (await request).postDataJSON()
}

for (const [name, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test.describe(name, () => {
    test.use({ viewport })

    test('the levels follow one another, and only what was applied stays until Reset', async ({
      page,
      service,
    }) => {
      const { id, title, zone, state, region } = [...service.company.territories.values()].at(-1)!
      await openFilter(page, 'ds')
      async function pickRegion() {
        await pick(page, 'Zone', zone.title)
        await pick(page, 'State', state.title)
        await pick(page, 'Region', region.title)
      }
      await pickRegion()
      await button(page, 'Close').click()
      await button(page, 'Filter').click()
      await expect(selectField(page, 'Zone')).toHaveText('All')
      await pickRegion()

      // A press beside the list finishes the choice as "Done" does, and leaves the filter open.
      await selectField(page, 'Territory').tap()
      await page.getByRole('checkbox', { name: title }).tap()
      await expectAccessible(page)
      await page.touchscreen.tap(10, 100)
      await expect(selectField(page, 'Territory')).toHaveText(title)
      await expect(page.getByRole('dialog')).toHaveCount(1)
      await expectAccessible(page)

      const narrowed = { Zone: zone.id, State: state.id, Region: region.id, Territory: id }
      expect(await applied(page)).toMatchObject(narrowed)
      await button(page, 'Filter').click()
      await expect(selectField(page, 'Territory')).toHaveText(title)
      expect(await applied(page)).toMatchObject(narrowed)

      await button(page, 'Filter').click()
      await button(page, 'Reset').click()
      await expect(selectField(page, 'Territory')).toHaveText('All')
      expect(await applied(page)).toMatchObject({
        Zone: expect.stringContaining(','),
        State: 'NA',
        Territory: 'NA',
      })
    })
  })
}

test('a seller’s upper levels are fixed, and a tree that did not come is asked for again', async ({
  page,
}) => {
  await page.route('**/Filters/GetFilters', (route) => route.abort(), { times: 1 })
  await openFilter(page, 'ti')
  await answerBox(page, 'The service could not be reached.')
  await expect(page.locator('#CustomerListFilterSelectRegion')).toHaveText('Region: Nashik Region')
  await expectAccessible(page)

  await expect(selectField(page, 'Territory')).toHaveText('…')
  // His only one is chosen already.
  await pick(page, 'Territory')
  await expect(selectField(page, 'Territory')).toHaveText('Nashik')
  expect(await applied(page)).toMatchObject({ LOB: '01,02,05', Region: '201', Territory: '1001' })
})
