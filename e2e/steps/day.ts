// All walks take place on one day, whenever they run: how long a list is, and where a month ends, depends on it.
// `DAY=2027-04-01 npm run walks` tries another.
import type { Page } from '@playwright/test'

const DAY = process.env.DAY ?? '2026-12-16'

const shift = new Date(`${DAY}T12:00`).getTime() - Date.now()

/** It also runs in pages and their workers, and so stands on its own. */
function moveClock(shift: number) {
  const { now } = Date
  Date.now = () => now() + shift
  globalThis.Date = new Proxy(Date, {
    construct: (own, given, maker) => Reflect.construct(own, given.length ? given : [own.now()], maker),
  })
}

/** For this process, its back ends included. */
export const moveToTheDay = () => moveClock(shift)

/** For a page, and the workers that it starts. */
export async function movePageToTheDay(page: Page) {
  await page.addInitScript(moveClock, shift)
  const source = `(${moveClock})(${shift})`
  await page.addInitScript(
    (clock) => {
      globalThis.Worker = class extends Worker {
        constructor(script: string | URL, options?: WorkerOptions) {
          const imports = [clock, String(script)].map((module) => `import ${JSON.stringify(module)};`)
          super(URL.createObjectURL(new Blob(imports, { type: 'text/javascript' })), options)
        }
      }
    },
    `data:text/javascript,${encodeURIComponent(source)}`,
  )
}
