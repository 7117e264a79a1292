import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from '@playwright/test'
import { button, expectScreen, signIn, test } from '../e2e/steps/tova'
import { createWorld } from '../service/server/api'
import { DIST } from '../service/server/server'
import { report } from './report'

async function compressedKilobytesLoaded(page: Page) {
  const addresses = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => name),
  )
  const files = new Set(addresses.flatMap((address) => /assets\/.*\.(?:js|css)$/.exec(address) ?? []))
  return [...files].reduce((sum, file) => sum + gzipSync(readFileSync(`${DIST}/${file}`)).length, 0) / 1000
}

test('what is loaded before the first screen', async ({ page }) => {
  await page.goto('./')
  await button(page, 'Login').waitFor()
  report('Sign-in page: compressed script and style', await compressedKilobytesLoaded(page), 'KB', 'under 30')

  await signIn(page, 'ti')
  await button(page, 'Home').click()
  await page.context().route('**/GetDashboard', () => {})
  await page.reload()
  await expectScreen(page, 'Dashboard')
  const loaded = await compressedKilobytesLoaded(page)
  report('Host page until the figures arrive: compressed script and style', loaded, 'KB', 'under 170')
})

test('the sample company', () => {
  const startedAt = performance.now()
  createWorld()
  report('Back end: ready after', performance.now() - startedAt, 'ms', 'under 2000')
})
