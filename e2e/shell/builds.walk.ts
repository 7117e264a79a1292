/*
 * Checks how the app stores its files on the device and takes up a new build, against a host that
 * can give wrong answers for chosen files. While an entry stands in host.instead, that file is
 * answered by the function given there. A build with even one wrong file must not be installed,
 * and a stored app must open offline.
 */
import type { Page } from '@playwright/test'
import { DIST } from '../../service/server/server'
import { indexPage, loginPage, startHost, untypedPage } from '../steps/host'
import { orderSample, pickCustomer } from '../steps/newOrderSteps'
import {
  answerBox,
  arriveHome,
  button,
  expect,
  expectScreen,
  openAllFunctions,
  openMenu,
  submitLogin,
  test,
} from '../steps/tova'

test.use({ storesAtOnce: true })

test('a login page in place of a file is not stored, and the file is asked for again', async ({
  page,
}, testInfo) => {
  const host = await startHost(DIST, testInfo.outputPath('next'))
  for (const file of ['app.js', 'app.html', 'pad.js']) {
    // Each entry removes itself before it answers, so a file is wrong exactly once. The empty
    // object expected further down proves that all three were asked for.
    host.instead[file] = (...request) => {
      delete host.instead[file]
      loginPage(...request)
    }
  }
  await page.goto(host.url)
  await submitLogin(page, 'ti')
  await arriveHome(page)
  expect(host.instead).toEqual({})

  // Without a network the reload and the PAD screen can only come from what was stored, which a
  // stored login page would spoil.
  await page.context().setOffline(true)
  await page.reload()
  await expectScreen(page, 'All Functions')
  await button(page, 'PAD Tracking').click()
  await expectScreen(page, 'PAD Tracking')
  await host.close()
})

/** Resolves with what has become of the build that the host has. */
const lookForBuild = (page: Page) =>
  page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready
    await registration.update()
    // Needs a build the host has not delivered yet; otherwise no worker is installing and the
    // listener fails on null. The first change of state decides: "installed" if all files were
    // stored, "redundant" if not.
    const { installing } = registration
    return new Promise((resolve) =>
      installing!.addEventListener('statechange', () => resolve(installing!.state), { once: true }),
    )
  })

/** As versions did it that stored whatever came. */
const storeLoginPage = (page: Page, ending: string) =>
  page.evaluate(async (ending) => {
    const [name] = await caches.keys()
    const files = await caches.open(name!)
    const file = (await files.keys()).find(({ url }) => url.endsWith(ending))!
    // Without a type.
    await files.put(file, new Response(new TextEncoder().encode('<h1>Room</h1>')))
  }, ending)

test('a new build that could not be stored at first is offered later, can be put off, and is loaded when accepted', async ({
  page,
}, testInfo) => {
  const host = await startHost(DIST, testInfo.outputPath('next'))
  // Switches between two addresses until the offer appears, allowing a second for each try, since
  // the offer is tied to a change of route and may not come at the first.
  const moveUntilOffered = () =>
    expect(async () => {
      await page.evaluate(() => (location.hash = location.hash === '#/' ? '#/home' : '#/'))
      await expect(page.getByRole('alertdialog')).toContainText('Update Available', { timeout: 1000 })
    }).toPass()

  await page.goto(host.url)
  await submitLogin(page, 'ti')
  await arriveHome(page)
  await storeLoginPage(page, '.wasm')
  host.release()
  host.instead = {
    'app.js': loginPage,
    'app.html': indexPage,
    'pad.js': untypedPage,
    'pad.css': untypedPage,
    'sqlite3.wasm': untypedPage,
  }
  // One wrong file is put right per round, so five looks fail, the last of them with only
  // sqlite3.wasm wrong. The keys are listed beforehand, which lets the loop delete from the
  // object.
  for (const file of Object.keys(host.instead)) {
    expect(await lookForBuild(page)).toBe('redundant')
    delete host.instead[file]
  }
  expect(await lookForBuild(page)).toBe('installed')

  await moveUntilOffered()
  await answerBox(page, 'Update Available', 'Remind Me Later')
  // Having put it off, the user can move through the app; after the reload it is offered again.
  await openMenu(page, 'Tools', 'Local Settings')
  await button(page, 'Home').click()

  await page.reload()
  await moveUntilOffered()
  // The wait for the load starts together with the answer, since accepting reloads the page at
  // once.
  await Promise.all([page.waitForEvent('load'), answerBox(page, 'Update Available', 'Update')])
  await page.context().setOffline(true)
  await page.goto(host.url)
  await openAllFunctions(page)
  // A script name ending in 2.js is that of the new build, now opened offline and thus from the
  // store.
  await expect(page.locator('head script[src]')).toHaveAttribute('src', /2\.js$/)
  await pickCustomer(page, orderSample(host).customer.name)
  await host.close()
})
