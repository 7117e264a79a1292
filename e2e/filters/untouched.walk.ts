import type { Page } from '@playwright/test'
import { addressesOf, comeToRest, putBoxesAway } from '../steps/anyScreen'
import { button, expect, signIn, test } from '../steps/tova'

const SCREENS = [
  'Dashboard',
  'SalesPerformance',
  'ProductPerformance',
  'AccountSummary',
  'ForecastReport',
  'IncentiveSummary',
  'IncentiveHistory',
  'PadDashboard',
  'PADHeatMap',
  'MarketingDashboard',
  'ProductPerformanceHeatMap',
  'LiquidityPerformanceHeatMap',
  'DispatchPlanningHeatMap',
  'DispatchPlanning',
  'DispatchTracking',
  'ProvisionalDiscount',
  'LiquidityTrackingReport',
]

const shownOn = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('.page')]
      .filter((area) => area.checkVisibility())
      .map((area) => area.innerText),
  )

for (const account of ['ti', 'rsm', 'ds'])
  test(`a filter that ${account} opens and applies untouched changes nothing`, async ({ page }) => {
    test.slow()
    await signIn(page, account)
    const addresses = await addressesOf(page)
    for (const screen of SCREENS) {
      const { address } = addresses.find(({ name }) => name === screen)!
      await page.evaluate((hash) => (location.hash = hash), address.split('#')[1]!)
      await comeToRest(page)
      await putBoxesAway(page)
      const before = await shownOn(page)
      await button(page, 'Filter').click()
      await button(page, 'Apply').click()
      await comeToRest(page)
      await putBoxesAway(page)
      expect(await shownOn(page), screen).toEqual(before)
    }
  })
