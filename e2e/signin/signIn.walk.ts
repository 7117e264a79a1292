/*
 * Walks through signing in, logging off, and changing or recovering a password, and checks at each
 * stage what the device has kept. The preferences helper reads the stored entries straight from
 * IndexedDB: user_data is there while somebody is signed in, and prev_user_data outlasts the
 * log-off, so that a different user can be asked before anything is erased. Messages are answered
 * in the order in which they appear, and some walks change the service's accounts or replies
 * directly to reach states the pages can't bring about.
 */
import type { Page } from '@playwright/test'
import { employeeByEmail } from '../../service/company'
import { PASSWORD } from '../../service/testing/testService'
import { customersOfAccount } from '../steps/customerSteps'
import { choosePassword, logOff, NEW_PASSWORD } from '../steps/signInSteps'
import { openSync, saveOrders, tapDatabase } from '../steps/syncSteps'
import {
  answerBox,
  arriveHome,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  submitLogin,
  test,
} from '../steps/tova'

const OTHER_USER = 'this will Erase your Previous data'

/**
 * Call this only after the app has created its store. Opening without a version would otherwise
 * make an empty database, the transaction would throw, and the promise would not settle.
 */
const preferences = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<Record<string, string>>((resolve) => {
        const opening = indexedDB.open('tova')
        opening.onsuccess = () => {
          const store = opening.result.transaction('preferences').objectStore('preferences')
          // Both requests belong to one transaction and run in this order, so the keys are ready
          // when the values arrive. Both lists are sorted by key, so the same index belongs to the
          // same entry.
          const [keys, values] = [store.getAllKeys(), store.getAll()]
          values.onsuccess = () =>
            resolve(Object.fromEntries(keys.result.map((key, at) => [key, values.result[at]])))
        }
      }),
  )

test('a user signs in, is remembered, logs off, and his password is kept nowhere', async ({ page }) => {
  const logged: string[] = []
  page.on('console', (message) => logged.push(message.text()))
  await page.goto('app.html')
  await button(page, 'Login').click()
  await answerBox(page, 'Enter Your Login Details')
  await submitLogin(page, 'ti', 'not#this1')
  await answerBox(page, 'Wrong Username Or Password')
  await expect(page.getByLabel('Email ID')).toHaveValue('ti@tova.example')
  await expectAccessible(page)

  await submitLogin(page, 'ti')
  await arriveHome(page)
  await page.goto('./')
  await expectScreen(page, 'Dashboard')

  const webStorage = await page.evaluate(() => [{ ...sessionStorage }, { ...localStorage }, location.href])
  const kept = JSON.stringify([await preferences(page), webStorage, await page.context().cookies(), logged])
  // Proves that the storage was really read; without it, an empty result would pass the check for
  // the password too.
  expect(kept).toContain('ti@tova.example')
  expect(kept).not.toContain(PASSWORD)

  await logOff(page)
  const { user_data, prev_user_data } = await preferences(page)
  expect([user_data, prev_user_data]).toEqual([undefined, expect.stringContaining('ti@')])
  // The same address in other capitals counts as the same user: the app opens without the question
  // about erasing data.
  await submitLogin(page, 'TI@Tova.Example')
  await expect(page).toHaveURL(/app\.html/)
})

test('another user is asked before the last one’s data goes', async ({ page }) => {
  await signIn(page, 'ti')
  await logOff(page)
  const before = await preferences(page)

  await submitLogin(page, 'rsm')
  await answerBox(page, OTHER_USER, 'Cancel')
  expect(await preferences(page)).toEqual(before)

  // Pressing Login alone is enough because Cancel has left the address and password in their
  // fields.
  await button(page, 'Login').click()
  await answerBox(page, OTHER_USER)
  await arriveHome(page)
  expect((await preferences(page)).user_data).toContain('rsm@')
})

test('Enter twice erases nothing that waits, and Cancel ends the new sign-in', async ({ page, service }) => {
  await tapDatabase(page)
  await signIn(page, 'ti')
  await saveOrders(page, service, ['first', 'second'])
  await logOff(page)

  await submitLogin(page, 'support')
  await expect(page.getByRole('alertdialog')).toContainText('Not sent yet: 2 requests.')
  // Waits from before the key is pressed, since the reply could otherwise arrive unnoticed. The
  // same holds for the other waits of this kind below.
  const loggedOff = page.waitForResponse('**/Login/LogOff')
  // Enter goes to the button that has the focus. The log-off that follows, and the previous user's
  // entry that survives, show that this is the cancelling one.
  await page.keyboard.press('Enter')
  await loggedOff
  expect((await preferences(page)).prev_user_data).toContain('ti@')

  await page.goto('createUser.html')
  await page.getByLabel('Email ID').fill('intruder@tova.example')
  await page.getByLabel('Password').fill(NEW_PASSWORD)
  await button(page, 'Submit').click()
  // Cancel has ended the new session, so creating a user is refused with a message about signing
  // in.
  await answerBox(page, /sign/i)
})

test('whoever stays at the question is still signed in, and a full storage keeps nobody', async ({
  page,
}) => {
  await signIn(page, 'ti')
  await openMenu(page, 'Log Off')
  await answerBox(page, 'Log off?', 'Cancel')

  await openMenu(page, 'Customer Portfolio')
  await expect(page.getByText(/^[\d,]+ customers$/)).toBeVisible()
  expect((await preferences(page)).user_data).toContain('ti@')

  // An init script runs in documents loaded later, not in the present one, so deleting starts to
  // fail only after the next page load.
  await page.addInitScript(() => {
    IDBObjectStore.prototype.delete = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  const loggedOff = page.waitForResponse('**/Login/LogOff')
  await openMenu(page, 'Log Off')
  await answerBox(page, 'Log off?')
  // The service has ended the session even though the device can't delete its entries.
  await loggedOff
  await answerBox(page, 'The storage of this device seems to be full.')
  await expect(button(page, 'Login')).toBeVisible()
})

test('the first sign-in stores nothing until the password is changed', async ({ page }) => {
  await page.goto('./')
  await submitLogin(page, 'first')
  // A question made of a blank counts as missing, and this is reported before anything is changed.
  await choosePassword(page, PASSWORD, ' ')
  await answerBox(page, 'Sequrity Question is Required')
  await choosePassword(page, 'not#this1', 'First crop?')
  await answerBox(page, 'Old Password is Wrong!')
  // The service has accepted the sign-in by now, but two failed attempts to change the password
  // must leave no user on the device.
  expect((await preferences(page)).user_data).toBeUndefined()

  await choosePassword(page, PASSWORD, 'First crop?')
  await arriveHome(page)
  expect(JSON.stringify(await preferences(page))).not.toContain(NEW_PASSWORD)
  await logOff(page)
  await submitLogin(page, 'first', NEW_PASSWORD)
  await expect(page).toHaveURL(/app\.html/)
})

test('a forgotten password is recovered by the question', async ({ page, service }) => {
  await page.goto('./')
  for (const [email, message] of [
    ['', 'Email is required'],
    ['nobody@tova.example', 'Wrong Email ID'],
  ] as const) {
    await page.getByLabel('Email ID').fill(email)
    await button(page, 'Forgot Password?').click()
    await answerBox(page, message)
  }
  await page.getByLabel('Email ID').fill('ti@tova.example')
  await button(page, 'Forgot Password?').click()
  await expect(page.locator('#securityQuestion1')).toHaveValue(/head office/)
  for (const [answer, message] of [
    ['Pune', 'Wrong Answer Please Try again'],
    ['Nashik', 'Password has beed send'],
  ] as const) {
    // A wrong answer leaves the field open, so the second round can type the right one into it.
    await page.getByLabel('Enter Answer').fill(answer)
    await page.keyboard.press('Enter')
    await answerBox(page, message)
  }
  await expect(page.getByLabel('Email ID')).toHaveValue('ti@tova.example')

  // The first message in the service's mailbox is the one this walk caused. Its password then
  // serves twice: to sign in, and as the old password in the change that is demanded at once.
  const oneTimePassword = service.accounts.mailbox[0]!.oneTimePassword!
  await submitLogin(page, 'ti', oneTimePassword)
  await choosePassword(page, oneTimePassword, 'First crop?')
  await arriveHome(page)
})

test('a reply that is no envelope leaves the page as it is, and the user is told', async ({ page }) => {
  const failed = () => expect(page.getByRole('status')).toContainText('The service has failed (503')
  const unread = () =>
    expect(page.getByRole('status')).toHaveText('The reply of the service could not be read.')
  // Each reply is paired with a function, so that its expectation starts only when the reply has
  // been given. Valid JSON isn't enough: a bare array, or an envelope whose data is a plain
  // string, counts as unreadable, while an empty body is told as a wrong login.
  const replies = [
    [{ body: '<html><b>Proxy</b></html>', contentType: 'text/html' }, unread],
    [{ status: 503 }, failed],
    [{ json: [1, 2] }, unread],
    [{ json: { Code: 200, Data: 'welcome' } }, unread],
    [{ body: '' }, () => answerBox(page, 'Wrong Username Or Password')],
  ] as const
  for (const [reply, expectTold] of replies) {
    await page.goto('./')
    // Answers one request and is then gone, so a round can't inherit the reply of the round
    // before.
    await page.route('**/Login/*', (route) => route.fulfill(reply), { times: 1 })
    await submitLogin(page, 'ti')
    await expectTold()
    await expect(page.getByLabel('Email ID')).toHaveValue('ti@tova.example')
    expect((await preferences(page)).user_data).toBeUndefined()
  }
})

test('the change-password page changes the password of the address typed', async ({ page }) => {
  await page.goto('changePassword.html')
  await expectAccessible(page)
  // The case that succeeds must come last, since it changes the password the others depend on. In
  // the second, old and new are equal, and that is reported although the old one is wrong as well.
  for (const [email, old, message] of [
    ['', PASSWORD, 'Email is required'],
    ['ti@tova.example', NEW_PASSWORD, 'can not be same'],
    ['ti@tova.example', 'not#this1', 'Old Password is Wrong!'],
    ['ti@tova.example', PASSWORD, 'Password Sucessfully Updated'],
  ] as const) {
    await page.locator('#emailId').fill(email)
    await page.locator('#oldPassword').fill(old)
    await page.locator('#newPassword').fill(NEW_PASSWORD)
    await page.locator('#rePassword').fill(NEW_PASSWORD)
    await button(page, 'Change Password').click()
    await answerBox(page, message)
  }
  await expect(button(page, 'Login')).toBeVisible()
  await submitLogin(page, 'ti', NEW_PASSWORD)
  await arriveHome(page)
})

test('the web sign-in tells nothing of the device, and looks after a change of user', async ({ page }) => {
  await signIn(page, 'ti')
  await logOff(page)
  await page.goto('webSignIn.html')
  const request = page.waitForRequest('**/GetLoggedInUserInfo')
  await submitLogin(page, 'First@Tova.Example')
  // Compares the complete list of names, so one more field in the request, such as a detail of the
  // device, would fail here.
  expect(Object.keys((await request).postDataJSON())).toEqual(['Email', 'Pwd'])
  await answerBox(page, OTHER_USER)
  const change = page.waitForRequest('**/ChangePassword')
  await choosePassword(page, PASSWORD, 'First crop?')
  // The address is sent as it was typed, while the device stores it in small letters, as the last
  // check shows.
  expect((await change).postDataJSON()).toMatchObject({ Email: 'First@Tova.Example' })
  await expectScreen(page, 'Sync Test')
  expect((await preferences(page)).prev_user_data).toContain('first@')
})

test('whoever was given another territory is told so, and finds his customers after a new sign-in', async ({
  page,
  service,
}) => {
  const { company } = service
  const seller = employeeByEmail(company, 'ti@tova.example')!
  await signIn(page, 'ti')
  // Gives the seller the first territory he doesn't have: with 1, 2 and 3 in the company and 1 his
  // own, he gets 2 alone. This comes after the sign-in, so the session began with the old one.
  seller.territories = new Set([[...company.territories.keys()].find((id) => !seller.territories.has(id))!])
  // Looked up after the change, so this is a customer of the new territory.
  const [customer] = customersOfAccount(service, 'ti')

  await openSync(page)
  await button(page, 'Start Daily Sync').click()
  await answerBox(page, 'Sync Completed!!')
  await openMenu(page, 'Customer Portfolio')
  await expect(page.getByText('None of your customers are on this device')).toBeVisible()
  await expectAccessible(page)

  // The next screen finds its session closed and asks for the password, and this new sign-in is
  // what makes the app notice the other territory.
  service.accounts.closeAllSessions()
  await button(page, 'Home').click()
  // Labels match by part of their text unless told otherwise, so "exact" keeps out other labels
  // that contain the word.
  await page.getByLabel('Password', { exact: true }).fill(PASSWORD)
  await button(page, 'Sign In').click()
  await answerBox(page, /another area.*Daily Sync/, 'Restart')
  await openMenu(page, 'Customer Portfolio')
  await expect(page.getByText(customer!.name)).toBeVisible()
})
