// For going through screens without knowing them.
import type { Page } from '@playwright/test'
import type { App } from 'vue'
import { expect } from './tova'

/** Every route of the running application, each with an address as an old link might have it. */
export const addressesOf = (page: Page) =>
  page.locator('#content').evaluate((content: HTMLElement & { __vue_app__: App }) =>
    content.__vue_app__.config.globalProperties.$router
      .getRoutes()
      .filter(({ name }) => name)
      .map(({ name, path }) => ({
        name: String(name),
        address: `app.html#${path.replace(/\/:\w+\?/g, '').replace(/:\w+/g, '1')}`,
      })),
  )

/** Until a screen stands, nothing is awaited, and the page has stopped changing. */
export async function comeToRest(page: Page) {
  await expect(page.locator('h1')).toBeAttached()
  await page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        let timer: number
        const wait = () => {
          clearTimeout(timer)
          timer = window.setTimeout(() => {
            if (document.querySelector('.busy:not([hidden]), .busy-line:not([hidden])')) return wait()
            changes.disconnect()
            resolve()
          }, 250)
        }
        const changes = new MutationObserver(wait)
        changes.observe(document.body, { childList: true, subtree: true })
        wait()
      }),
  )
}

/** Whatever a screen has opened by itself. */
export async function putBoxesAway(page: Page) {
  const boxes = page.locator('dialog.box, .q-dialog')
  await expect(async () => {
    if (await boxes.count()) await page.keyboard.press('Escape')
    await expect(boxes).toHaveCount(0, { timeout: 1000 })
  }).toPass({ timeout: 15_000 })
}

/** A screen that reads the device's database stays empty, without an indicator, until that has opened. */
export const staysBlank = (page: Page) =>
  page
    .waitForFunction(() =>
      [...document.querySelectorAll<HTMLElement>('.page-content, dialog.box, .q-dialog')].some(
        (area) => area.innerText.trim() || area.querySelector('input, img'),
      ),
    )
    .then(
      () => false,
      () => true,
    )

/** What no screen may show, whatever it is for. */
export const faultsOf = (page: Page) =>
  page.evaluate(() => {
    const texts = [
      document.body.innerText,
      ...[...document.querySelectorAll('input')].map(({ value }) => value),
    ]
    const areas = [...document.querySelectorAll('html, .page-content, .dialog-content')]
    return [
      ...(texts.join('\n').match(/.*(\bundefined\b|\bNaN\b|\bnull\b|\[object |could not be shown).*/g) ?? []),
      ...areas.filter((area) => area.scrollWidth > area.clientWidth).map(() => 'wider than the phone'),
    ]
  })
