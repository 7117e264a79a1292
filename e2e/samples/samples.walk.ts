/*
 * Opens the sample screens that support is offered, checks each for its content and accessibility,
 * and records the requests sent meanwhile to show that the samples need nothing from the service.
 * A second walk shows that a seller is offered none of them and that addresses without a screen of
 * their own lead to another one.
 */
import type { Page } from '@playwright/test'
import { answerBox, button, expect, expectAccessible, expectScreen, signIn, test } from '../steps/tova'

/**
 * Starts and ends on All Functions, so visits can follow one another in any order. The optional
 * look runs while the sample is open and before the accessibility check, which therefore sees the
 * state it leaves behind.
 */
async function visit(page: Page, caption: string, title: string, look?: () => Promise<void>) {
  await button(page, caption).click()
  await expectScreen(page, title)
  await look?.()
  await expectAccessible(page)
  await button(page, 'Back').click()
  await expectScreen(page, 'All Functions')
}

test('Support looks through the samples, which ask the service for nothing', async ({ page }) => {
  await signIn(page, 'support')
  const asked: string[] = []
  // Attached after the sign-in, whose own requests don't count. Only the last part of each POST
  // address is kept.
  page.on('request', (request) => request.method() === 'POST' && asked.push(request.url().split('/').at(-1)!))

  await visit(page, 'Dashboard Mock-up', 'Dashboard', async () => {
    await expect(page.getByText('These figures are samples')).toBeVisible()
    await expect(page.getByRole('region', { name: 'SALES (AOPB)' })).toContainText(/83%.*Tar\s800Act\s665/)
    await page.getByRole('tab', { name: 'MTD' }).click()
    await expect(page.getByRole('region', { name: 'CUSTOMER', exact: true })).toBeVisible()
  })

  await visit(page, 'Calendar', 'Calendar', async () => {
    await button(page, 'Select Today').click()
    // The Swedish locale writes a date as year-month-day, and asking inside the browser uses its
    // time zone and not that of the test.
    const today = await page.evaluate(() => new Date().toLocaleDateString('sv'))
    await expect(page.locator('#selectedDate')).toHaveText(today)
    await page
      .locator('#calendar')
      .getByText(today.endsWith('15') ? '16' : '15', { exact: true })
      .click()
    await answerBox(page, 'call')
  })

  await visit(page, 'Product List', 'Product List', async () => {
    const products = page.getByRole('list', { name: 'Products' }).getByRole('button')
    await expect(products).toHaveCount(12)
    await products.nth(2).click()
    // nth counts from 0, so nth(2) is the third product and its message ends in 3.
    await answerBox(page, 'you click on regionproduct-3')
  })

  await visit(page, 'Blank Screen', 'Title')
  await visit(page, 'Empty Collection Page', 'Collection')
  // The host page asks these two on any screen.
  expect(asked.filter((path) => !['EmployeeHierarchyStatus', 'PingTest'].includes(path))).toEqual([])

  await button(page, 'Collection Summary').click()
  await button(page, 'Test Screen').click()
  await expectScreen(page, 'Title')
})

test('a seller is offered no sample, and names without a screen lead on', async ({ page }) => {
  await signIn(page, 'ti')
  await expect(page.getByRole('region', { name: 'Samples' })).toBeHidden()
  await button(page, 'Collection Summary').click()
  await expect(button(page, 'Open Plans')).toBeVisible()
  await expect(button(page, 'Test Screen')).toBeHidden()

  // Each pair is an address and the end of the one it must turn into; the last falls back to the
  // start.
  for (const [address, reached] of [
    ['/PAD/PadCreate', /#\/PAD\/PadDashboard$/],
    ['/LTApprovalDetail', /#\/LiquidityTrackingSummary$/],
    ['/CollectionPlanning2', /#\/CollectionPlanHome$/],
    ['/Test', /#\/$/],
  ] as const) {
    await page.goto(`app.html#${address}`)
    await expect(page).toHaveURL(reached)
  }
})
