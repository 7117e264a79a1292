import type { Page } from '@playwright/test'
import { readWorkbook } from '../../service/testing/testWorkbooks'
import { pick } from '../steps/choices'
import { chooseView } from '../steps/forecastSteps'
import {
  PHONE,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  test,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const rows = (page: Page) => page.getByRole('list', { name: 'Report rows' }).getByRole('listitem')
const total = (page: Page) => page.getByRole('group', { name: 'Total' })
const expectLevel = (page: Page, type: string) =>
  expect(page.getByRole('navigation', { name: 'Levels' }).getByRole('heading')).toHaveText(`By ${type}`, {
    timeout: 30_000,
  })

/** Opens the first row, whose figures are then the totals. */
async function drill(page: Page, type: string, agreeing = '.value') {
  const figures = await rows(page).first().locator(agreeing).allInnerTexts()
  await rows(page).first().getByRole('button').click()
  await expectLevel(page, type)
  expect(
    (await total(page).locator(agreeing).allInnerTexts()).map((text) => text.replace(/[()]/g, '')),
  ).toEqual(figures)
}

async function expectSorted(page: Page, line: string, direction: 1 | -1) {
  const cells = rows(page).locator('.figure:has(.sorted)').locator(line)
  await expect(cells.nth(1)).toBeVisible()
  const figures = (await cells.allInnerTexts()).map((text) => parseFloat(text.replaceAll(',', '')))
  expect(figures).toEqual(figures.toSorted((a, b) => direction * (a - b)))
}

for (const [size, viewport] of Object.entries({ phone: PHONE, tablet: TABLET })) {
  test.describe(size, () => {
    test.use({ viewport })

    test('a director goes from zone to customer in the liquidity report, and takes both files home', async ({
      page,
    }) => {
      test.slow()
      await signIn(page, 'ds')
      await openMenu(page, 'Performance Reports', 'Liquidity Report')
      await expectLevel(page, 'Zone')
      for (const type of ['Region', 'Territory', 'Customer']) await drill(page, type)
      await expect(rows(page).getByRole('button')).toHaveCount(0)
      await expectAccessible(page)
      await page.locator('#link2').click()
      await expectLevel(page, 'Region')

      await page.route('**/GetLiquidityReport', (route) => route.abort(), { times: 1 })
      await rows(page).first().getByRole('button').click()
      await expect(page.getByText('The service could not be reached.')).toBeVisible()
      await expectLevel(page, 'Region')

      await button(page, 'Measures').click()
      const unticked = page.getByRole('checkbox', { checked: false })
      for (let count = 5; count <= 12; count++) await unticked.first().click()
      await answerBox(page, 'You cant sequence more then 12 items')
      await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(12)
      await button(page, 'Reset').click()
      await page.getByRole('checkbox', { name: 'Distr. Stock Value' }).click()
      await button(page, 'Move Sales Qty up').click()
      await expectAccessible(page)
      await button(page, 'OK').click()
      await expect(total(page).locator('.caption').first()).toHaveText('Sales Qty')
      await button(page, 'Sort').click()
      await page.getByRole('radio', { name: 'Liquidation Qty' }).click()
      await button(page, 'OK').click()
      await expectSorted(page, '.value', -1)

      const thisYear = await total(page).innerText()
      await button(page, 'Filter').click()
      await pick(page, 'Financial Year', 'Last Financial Year')
      await expect(page.getByRole('combobox', { name: 'To Month' })).toContainText('March')
      await button(page, 'Apply').click()
      await expect(page.getByText('These rows are out of date')).toBeVisible()
      await expect(rows(page).getByRole('button')).toHaveCount(0)
      await button(page, 'Show').click()
      await expect(rows(page).first().getByRole('button')).toBeVisible()
      expect(await total(page).innerText()).not.toBe(thisYear)

      await button(page, 'Download').click()
      await expect(button(page, 'Move Name down')).toBeDisabled()
      await button(page, 'Move Sales Qty up').click()
      const sheet = (await downloadWorkbook(button(page, 'Download File')))['By Region']!
      expect(Object.keys(sheet[0]!).slice(0, 3)).toEqual([
        'Name',
        'Sales Qty (kg / L)',
        'Opening Stock Qty (kg / L)',
      ])
      expect(sheet.pop()).toMatchObject({ Name: 'Total' })
      const first = await rows(page).first().locator('.name').innerText()
      expect(sheet[0]).toMatchObject({ Name: first })
      expect(String(sheet.length)).toBe(await rows(page).first().getAttribute('aria-setsize'))

      await button(page, 'Full Report').click()
      await pick(page, 'Zone', 'West')
      await pick(page, 'Region', 'Nashik Region')
      await pick(page, 'Report Format', 'By customer')
      // The file opens in a window of its own.
      const opened = page.context().waitForEvent('request', (request) => request.url().endsWith('.xlsx'))
      await button(page, 'Apply').click()
      const file = await page.request.get((await opened).url())
      const full = (await readWorkbook(await file.body()))['By Customer']!
      expect(new Set(full.map(({ Region }) => Region))).toEqual(new Set(['Nashik Region']))
    })

    test('he finds where least of the discount is left, and steps back level by level', async ({ page }) => {
      test.slow()
      await signIn(page, 'ds')
      await button(page, 'Discount Tracker').click()
      await expectLevel(page, 'Zone')
      await expect(button(page, 'Category: Insecticides')).toBeVisible()
      await chooseView(page, 'Category', 'Herbicides')
      await expect(button(page, 'Category: Herbicides')).toBeVisible({ timeout: 30_000 })
      for (const type of ['Region', 'Territory']) await drill(page, type, '.percentage')

      await button(page, 'Sort').click()
      await page.getByRole('tab', { name: 'Percentage' }).click()
      await button(page, 'Descending').click()
      await page.getByRole('radio', { name: 'Balance' }).click()
      await expectSorted(page, '.percentage', 1)
      await expectAccessible(page)

      await button(page, 'Download').click()
      await page.getByRole('checkbox', { name: 'Sanctioned' }).click()
      await button(page, 'Move Name down').click()
      await button(page, 'Move Name down').click()
      const sheet = (await downloadWorkbook(button(page, 'Download File')))['By Territory']!
      expect(Object.keys(sheet[0]!).slice(0, 3)).toEqual(['Actual (₹)', 'Actual %', 'Name'])
      expect(sheet.map(({ Name }) => Name)).toEqual([
        ...(await rows(page).locator('.name').allInnerTexts()),
        'Total',
      ])

      for (const type of ['Region', 'Zone']) {
        await button(page, 'Back').click()
        await expectLevel(page, type)
      }
      await button(page, 'Levels').click()
      await pick(page, 'Level 1', 'None')
      await button(page, 'OK').click()
      await answerBox(page, 'Atleast One selection should be there !')
      await pick(page, 'Level 1', 'Product')
      await button(page, 'OK').click()
      await expectLevel(page, 'Product')
      await button(page, 'Back').click()
      await expectScreen(page, 'All Functions')

      await button(page, 'Discount Tracker').click()
      await expect(button(page, 'Category: Herbicides')).toBeVisible()
    })
  })
}
