import { defineConfig } from '@playwright/test'
import { moveToTheDay } from './e2e/steps/day'
import type { Options } from './e2e/steps/tova'
import { findChromium } from './scripts/chromium.js'

moveToTheDay()

const launch = (...args: string[]) => ({
  executablePath: findChromium(),
  args: ['--disable-gpu', '--disable-quic', ...args],
})

/** A walk is over before the optimised code that the browser compiles beside it has paid off. */
const compilingOnce = '--js-flags=--liftoff-only,--no-maglev,--no-turbofan'

/** As a phone's browser has them. At a desk they have parts, which are typed one by one. */
const datesInOnePiece =
  '--disable-blink-features=InputMultipleFieldsUI,InputMultipleFieldsUIWithPointerChecks'

export default defineConfig<Options>({
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // A walk that passes only at the second try is reported as flaky, and is to be mended.
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  // Half of the processors, as by default, would stand idle while walks wait.
  workers: '100%',
  // A busy machine may take four times as long as a quiet one.
  timeout: 240_000,
  expect: { timeout: 15_000 },
  use: {
    viewport: { width: 390, height: 844 },
    actionTimeout: 20_000,
    screenshot: 'only-on-failure',
    launchOptions: launch(),
  },
  projects: [
    {
      name: 'phone',
      testDir: 'e2e',
      testIgnore: 'browser/**',
      testMatch: '*.walk.ts',
      use: {
        companySize: 'small',
        isMobile: true,
        hasTouch: true,
        launchOptions: launch(compilingOnce, datesInOnePiece),
      },
    },
    {
      name: 'desk',
      testDir: 'e2e/browser',
      testMatch: '*.walk.ts',
      use: {
        companySize: 'small',
        viewport: { width: 1180, height: 820 },
        launchOptions: { ...launch(compilingOnce), ignoreDefaultArgs: ['--hide-scrollbars'] },
      },
    },
    { name: 'bench', testDir: 'bench', testMatch: '*.bench.ts', timeout: 600_000 },
  ],
})
