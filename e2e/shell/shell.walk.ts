/*
 * Checks what surrounds the individual screens: keyboard and screen reader access, password
 * change, log-off, notices, the checks made at each route, the back button and screens that can't
 * be fetched. Several walks collect browser dialogs or hold back an answer of the service, and
 * these listeners and routes have to be set before the step they observe.
 */
import { PASSWORD } from '../../service/testing/testService'
import {
  PHONE,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  submitLogin,
  test,
} from '../steps/tova'

for (const viewport of [PHONE, TABLET]) {
  test(`the shell's screens are open to keyboard and screen reader at ${viewport.width}`, async ({
    page,
    service,
  }) => {
    await page.setViewportSize(viewport)
    await signIn(page, 'ti')
    await expectAccessible(page)

    await openMenu(page, 'Tools', 'Local Settings')
    await expect(page.getByText(`${service.url}api/`)).toBeVisible()
    // After a change of screen the focus goes to its heading, so that a screen reader announces
    // where the user is.
    await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
    await expectAccessible(page)

    await openMenu(page)
    // Only at phone width is the menu tried as something to close: Escape shuts it and returns the
    // focus to its button, from which Enter opens it again.
    if (viewport === PHONE) {
      await page.keyboard.press('Escape')
      await expect(button(page, 'Menu').locator(':focus')).toBeAttached()
      await button(page, 'Menu').press('Enter')
    }
    await expect(button(page, 'Local Settings')).toBeVisible()
    await button(page, 'Privacy Policy').click()
    await expect(page.getByRole('dialog', { name: 'Privacy Policy' })).toContainText('Never your password')
    await expectAccessible(page)
    await page.keyboard.press('Escape')
    await expect(page.getByRole('dialog')).toHaveCount(0)

    // An address that matches no screen leads to the Dashboard.
    await page.goto('app.html#/no/such/screen')
    await expectScreen(page, 'Dashboard')
  })
}

test('the password dialog keeps what was typed until the change has succeeded', async ({ page, service }) => {
  await signIn(page, 'zm')
  await button(page, 'My Profile').click()
  const oldPassword = page.getByLabel('Old Password', { exact: true })

  await button(page, 'Change Password').click()
  await oldPassword.fill('not#this1')
  await page.getByLabel('New Password', { exact: true }).fill('Rabi#2027')
  await page.getByLabel('Confirm Password').fill('Rabi#2027')
  await button(page, 'Submit').click()
  await answerBox(page, 'Problem in updating Password. Error:The old password is wrong.')
  await expectAccessible(page)
  // Closing after a failure is no cancellation: the wrong password is still there on reopening, so
  // only that field needs correcting.
  await button(page, 'Close').click()
  await expect(oldPassword).toBeHidden()

  await button(page, 'Change Password').click()
  await expect(oldPassword).toHaveValue('not#this1')
  await oldPassword.fill(PASSWORD)
  // Enter in a field must submit just as the button does; the new password, typed before the
  // dialog was closed, is sent along.
  await page.keyboard.press('Enter')
  await answerBox(page, 'Password Sucessfully Updated')
  await expect(oldPassword).toBeHidden()
  // Asks the service directly, so the change is proved there and not only by the message on the
  // page.
  await service.signIn('zm', 'Rabi#2027')

  await button(page, 'Change Password').click()
  await expect(oldPassword).toHaveValue('')
})

test('an inactive user can do nothing but log off', async ({ page }) => {
  const warnings: string[] = []
  page.on('dialog', (dialog) => warnings.push(dialog.type()))
  await page.goto('./')
  await submitLogin(page, 'inactive')
  await expect(page.getByRole('alertdialog')).toContainText('User is inactive. Please contact support team.')
  // A browser may let a page cancel the first Escape on a native dialog and close it at the next,
  // so a single press would prove too little.
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')
  await answerBox(page, 'Inactive User', 'Log Off')
  await expect(button(page, 'Login')).toBeVisible()
  // Logging off must not bring up the browser's own question about leaving the page.
  expect(warnings).toEqual([])
})

test('leaving warns, but not when the service has forgotten the sign-in', async ({ page, service }) => {
  const warnings: string[] = []
  page.on('dialog', (dialog) => warnings.push(dialog.type()))
  await signIn(page, 'ti')
  await button(page, 'My Profile').click()
  await Promise.all([page.waitForEvent('load'), button(page, 'Reload').click()])
  await expectScreen(page, 'My Profile')
  // Lets the requests of the reloaded page finish before the sessions are closed under it.
  await page.waitForLoadState('networkidle')
  expect(warnings).toEqual(['beforeunload'])

  // With the sign-in forgotten there is nothing to stay for, so the way to the login adds no
  // second warning.
  service.accounts.closeAllSessions()
  await button(page, 'Home').click()
  await button(page, 'Log Off').click()
  await expect(button(page, 'Login')).toBeVisible()
  expect(warnings).toHaveLength(1)
})

test('a forced notice shows at every route, the others after their interval', async ({ page }) => {
  const boxes = page.getByRole('alertdialog')
  // Expects the notices in the order given and nothing after the last one.
  const dismiss = async (...titles: string[]) => {
    for (const title of titles) await answerBox(page, new RegExp(`^${title}`))
    await expect(boxes).toHaveCount(0)
  }
  // The notices begin once the user is at home, so that each route match can be counted.
  await page
    .context()
    .route('**/GetNotificationAlert', (route) => route.fulfill({ json: { Code: 200, Data: {} } }))
  await signIn(page, 'notices')
  await expect(page.getByRole('progressbar')).toHaveCount(0)
  await page.context().unrouteAll()

  await button(page, 'My Profile').click()
  await expect(boxes).toHaveCount(3)
  // Three boxes but two such buttons: the forced notice can't be put off.
  await expect(button(page, 'Remind Me Later')).toHaveCount(2)
  await dismiss('Information', 'Alert', 'Force Action')

  await button(page, 'Home').click()
  // Only the forced one comes back at the next route; the interval of the other two has not
  // passed.
  await dismiss('Force Action')

  // Eleven minutes, 660,000 ms, ahead. This moves the clock without firing timers, so the notices
  // come from the route change that follows.
  await page.clock.setSystemTime(Date.now() + 11 * 60_000)
  await button(page, 'All Functions').click()
  await dismiss('Information', 'Alert', 'Force Action')
})

test('the checks at a route block nothing, and a switch that is off hides its entry', async ({ page }) => {
  await page.setViewportSize(TABLET)
  await signIn(page, 'ti')
  let answer = () => {}
  // The executor runs at once, so answer is already the real resolver when the route is set up.
  // The test thereby decides when the service replies.
  const answered = new Promise<void>((resolve) => (answer = resolve))
  await page.context().route('**/EmployeeHierarchyStatus', async (route) => {
    await answered
    await route.fulfill({ json: { Code: '200', Data: [{ ModuleName: 'tools_menu', Flag: 'N' }] } })
  })

  await button(page, 'My Profile').click()
  await expect(page.getByRole('progressbar', { name: 'Checking' })).toBeVisible()
  // The menu and the screens work while the check is still pending; Tools disappears only after
  // the answer that switches it off.
  await openMenu(page, 'Tools', 'Local Settings')
  await expectScreen(page, 'Local Settings')

  answer()
  await expect(button(page, 'Tools')).toBeHidden()
})

test('installed, the phone’s back button does nothing and the screen’s own goes back', async ({ page }) => {
  // Has to come before the sign-in, because an init script applies to pages loaded afterwards. A
  // query for display mode standalone is asked as browser, which is true in a tab, so the app
  // takes itself for installed.
  await page.addInitScript(() => {
    const real = matchMedia
    window.matchMedia = (query) => real(query.replace('standalone', 'browser'))
  })
  await signIn(page, 'ti')
  await button(page, 'My Profile').click()
  await expectScreen(page, 'My Profile')

  await page.evaluate(
    () =>
      new Promise((resolve) => {
        // Listens before going back and finishes only at a popstate whose address is the profile
        // again, that is, once the app has undone the step.
        addEventListener('popstate', () => location.hash.includes('Profile') && resolve(0))
        history.back()
      }),
  )
  await expectScreen(page, 'My Profile')
  await button(page, 'Home').click()
  // Back lies at the same spot on every screen, so that pressing it again opens no menu on the way.
  for (const screen of ['Dashboard', 'My Profile', 'All Functions', 'Dashboard']) {
    await expectScreen(page, screen)
    await page.locator('.page-header button').first().click()
  }
  await expectScreen(page, 'Sync & Download')
})

test.describe('before the screens are stored on the device', () => {
  // A service worker could answer from its store; with none, the screen's script goes over the
  // network, where the route can stop it.
  test.use({ serviceWorkers: 'block' })

  test('one that cannot be fetched says so in plain words, and opens when it can', async ({
    page,
    pageErrors,
  }) => {
    await signIn(page, 'ti')
    await page.route('**/assets/*.js', (route) => route.abort())
    await button(page, 'PAD Tracking').click()
    await answerBox(
      page,
      /^This screen could not be fetched. Please check your connection and try again.\s*OK$/,
    )
    // An older browser never asks for it again.
    await page.evaluate(() =>
      Object.defineProperty(navigator, 'userAgent', { value: 'Chrome/153.0.0.0', configurable: true }),
    )
    await button(page, 'PAD Tracking').click()
    await expect(button(page, 'Restart')).toBeVisible()
    // The router logs what it hands on.
    expect(pageErrors.splice(0)).toHaveLength(2)
    // Lifted before the restart, so that the screen can be fetched when it is opened again.
    await page.unroute('**/assets/*.js')
    await answerBox(page, 'It opens after a restart.', 'Restart')
    await button(page, 'PAD Tracking').click()
    await expectScreen(page, 'PAD Tracking')
  })
})
