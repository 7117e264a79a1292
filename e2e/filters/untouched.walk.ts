import type { Page, Request } from '@playwright/test'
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

/** A service that goes by these alone must not show more at first than afterwards. */
const placesIn = (request?: Request) =>
  ['Zone', 'State', 'Region', 'Territory'].map((level) => request?.postDataJSON()[level]?.split(',').sort())

for (const account of ['ti', 'rsm', 'ds'])
  test(`a filter that ${account} opens and applies untouched changes nothing`, async ({ page }) => {
    test.slow()
    await signIn(page, account)
    const addresses = await addressesOf(page)
    let map: Request | undefined
    page.on('request', (request) => void (/HeatMap/.test(request.url()) && (map = request)))
    for (const screen of SCREENS) {
      const { address } = addresses.find(({ name }) => name === screen)!
      await page.evaluate((hash) => (location.hash = hash), address.split('#')[1]!)
      await comeToRest(page)
      await putBoxesAway(page)
      const before = await shownOn(page)
      const places = placesIn(map)
      await button(page, 'Filter').click()
      await button(page, 'Apply').click()
      await comeToRest(page)
      await putBoxesAway(page)
      expect(await shownOn(page), screen).toEqual(before)
      expect(placesIn(map), screen).toEqual(places)
    }
  })
