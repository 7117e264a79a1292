import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { chromium } from '@playwright/test'

// The shell comes first: it draws no windows, and needs little more than half the processor's time.
const SHELL = 'chromium-headless-shell'
const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const USUAL_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

const find = (files) => files.find((file) => file && existsSync(file))

const placesOnPath = (command) =>
  (process.env.PATH ?? '').split(delimiter).map((folder) => join(folder, command))

/** A browser that shows no window: the setting CHROMIUM, or the machine's own headless shell. */
export const findShell = () => find([process.env.CHROMIUM, ...placesOnPath(SHELL)])

/** The browser for the walks: a headless one, else any of the machine's own, else Playwright's. */
export const findChromium = () =>
  findShell() ?? find([...BROWSERS.flatMap(placesOnPath), ...USUAL_PLACES, chromium.executablePath()])
