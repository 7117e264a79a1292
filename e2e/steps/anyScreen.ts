// For going through screens without knowing them.
import type { Locator, Page } from '@playwright/test'
import type { App } from 'vue'
import { expect } from './tova'

type Content = HTMLElement & { __vue_app__: App }

/** Every route of the running application, each with an address as an old link might have it. */
export const addressesOf = (page: Page) =>
  page.locator('#content').evaluate((content: Content) =>
    content.__vue_app__.config.globalProperties.$router
      .getRoutes()
      .filter(({ name }) => name)
      .map(({ name, path }) => ({
        name: String(name),
        address: `app.html#${path.replace(/\/:\w+\?/g, '').replace(/:\w+/g, '1')}`,
      })),
  )

const AWAITED = '.busy:not([hidden]), .busy-line:not([hidden]), .q-spinner, .chart > .holder:empty:only-child'

/** Until a screen stands, neither a reply nor a drawing is awaited, and the page has stopped changing. */
export async function comeToRest(page: Page) {
  await expect(page.locator('h1')).toBeAttached()
  await page.evaluate(
    (awaited) =>
      new Promise<void>((resolve) => {
        let timer: number
        const wait = () => {
          clearTimeout(timer)
          timer = window.setTimeout(() => {
            if (document.querySelector(awaited)) return wait()
            changes.disconnect()
            resolve()
          }, 250)
        }
        const changes = new MutationObserver(wait)
        changes.observe(document.body, { childList: true, subtree: true })
        wait()
      }),
    AWAITED,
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
    const areas = [...document.querySelectorAll('html, .page, .page-content, .dialog-content')]
    return [
      ...(texts.join('\n').match(/.*(\bundefined\b|\bNaN\b|\bnull\b|\[object |could not be shown).*/g) ?? []),
      ...areas.filter((area) => area.scrollWidth > area.clientWidth).map(() => 'wider than the phone'),
    ]
  })

/** What a phone 360 pixels wide has left once its user has enlarged the text by half. */
const ENLARGED = { width: 240, height: 430 }

/** What doesn't fit then. Tables, maps and tabs may scroll within themselves. */
export async function faultsWhenEnlarged(page: Page) {
  const usual = page.viewportSize()!
  await page.setViewportSize(ENLARGED)
  const cutOff = await page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame)
    await nextFrame()
    // By now a list has found how high its rows must be.
    await nextFrame()
    const isCut = (box: HTMLElement) => {
      const isTooWide = box.scrollWidth > box.clientWidth + 1
      const isTooHigh = box.scrollHeight > box.clientHeight + 4
      // What is only for screen readers is a pixel wide.
      if (!(isTooWide || isTooHigh) || box.clientWidth <= 1) return false
      const { overflowX, overflowY, contain } = getComputedStyle(box)
      const hides = (overflow: string) =>
        /hidden|clip/.test(overflow) || (overflow === 'visible' && /strict|content|paint/.test(contain))
      return (isTooWide && hides(overflowX)) || (isTooHigh && hides(overflowY))
    }
    return [...document.querySelectorAll<HTMLElement>('.page *, .dialog *')]
      .filter((box) => isCut(box) && box.innerText?.trim())
      .map((box) => `cut off: ${box.innerText.slice(0, 60)}`)
  })
  const faults = [...(await faultsOf(page)), ...cutOff]
  await page.setViewportSize(usual)
  return faults.map((fault) => `enlarged: ${fault}`)
}

/** A phone on its side, and a small one beside an open keyboard. */
const LOW_PAGES = [
  { width: 844, height: 390 },
  { width: 360, height: 320 },
]

/** A page that is for a list must show one of its rows then. */
export async function faultsWhenLow(page: Page) {
  const usual = page.viewportSize()!
  const faults: string[] = []
  for (const size of LOW_PAGES) {
    await page.setViewportSize(size)
    const hasRows = await page.evaluate(async () => {
      // The page scrolls once the list has its new size, and the list then draws its rows.
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
      const list = document.querySelector('.page .scroll-area')
      const rows = [...(list?.querySelectorAll('li, tbody tr') ?? [])].map((row) =>
        row.getBoundingClientRect(),
      )
      if (!list || !rows.length) return true
      const { top, bottom } = list.getBoundingClientRect()
      const footerTop = document.querySelector('.page-footer')?.getBoundingClientRect().top || innerHeight
      const [first, last] = [Math.max(top, 0) - 1, Math.min(bottom, innerHeight, footerTop) + 1]
      return rows.some((row) => row.top >= first && row.bottom <= last)
    })
    if (!hasRows) faults.push(`no whole row at ${size.width} × ${size.height}`)
  }
  await page.setViewportSize(usual)
  return faults
}

export const screenOnShow = (page: Page) =>
  page
    .locator('#content')
    .evaluate((content: Content) =>
      String(content.__vue_app__.config.globalProperties.$router.currentRoute.value.name),
    )

/** By the address after the "#", or by the name of a route that needs no arguments. Leaves what was begun. */
export async function goTo(page: Page, place: string) {
  await page
    .locator('#content')
    .evaluate(
      (content: Content, place) =>
        void content.__vue_app__.config.globalProperties.$router.push(
          place.startsWith('/') ? place : { name: place },
        ),
      place,
    )
  await comeToRest(page)
  const leave = page.getByRole('alertdialog').getByRole('button', { name: /^(Leave|Yes|OK)$/ })
  if (!(await leave.isVisible())) return
  await leave.click()
  await comeToRest(page)
}

/** The dialog on top, or the screen. */
const surface = (page: Page) =>
  page.locator('.q-dialog .dialog:visible, .q-menu:visible, .page:visible').last()

/** What a press on a list's row meets: the row itself before the buttons beside it. */
const rowsOf = (area: Locator) =>
  area
    .locator('li .list-row:enabled:visible, tbody button:enabled:visible')
    .or(area.locator('li:not(:has(.list-row)) button:enabled:visible'))

/** The first row by default. Where the list on show is empty, another one is chosen. */
export async function pressRow(page: Page, place = 0) {
  const area = surface(page)
  const otherList = area.locator('button[aria-pressed=false]:not(.none):visible').first()
  if (!(await rowsOf(area).count()) && (await otherList.isVisible())) {
    await otherList.click()
    await comeToRest(page)
  }
  await pressWhatIsThere(rowsOf(area).nth(place))
}

export async function pressNamed(page: Page, name: string) {
  const area = surface(page)
  const [buttons, tabs, radios] = (['button', 'tab', 'radio'] as const).map((role) =>
    area.getByRole(role, { name }),
  )
  await pressWhatIsThere(buttons!.or(tabs!).or(radios!).first())
}

export const pressTick = (page: Page, place = 0) =>
  pressWhatIsThere(surface(page).getByRole('checkbox').nth(place))

/** On a screen that has come to rest, what isn't there won't come. */
async function pressWhatIsThere(control: Locator) {
  await control.waitFor({ timeout: 3000 })
  await control.click()
}
