/*
 * Follows the data on the device, and the requests that wait there, through downloads, sendings
 * and whatever can interrupt them. Where a test needs a disturbance, it sets a handler on `line`
 * under the name of the request, which holds, cuts or refuses it; deleting the handler lets
 * requests through again. Orders are saved on the device first and sent later. The exported
 * database then shows what the device holds, and the objects of `service` show what arrived, so
 * that a loss or a double can be told from the two.
 */
import type { Page } from '@playwright/test'
import type { RequestHandler } from 'express'
import { customersOfAccount, namesakesOf } from '../steps/customerSteps'
import { orderSample } from '../steps/newOrderSteps'
import {
  cutBeforeService,
  exportDatabase,
  kill,
  losingAnswer,
  openSync,
  remarksOnService,
  saveOrders,
  tapDatabase,
  test,
} from '../steps/syncSteps'
import { signInAgain } from '../steps/signInSteps'
import {
  PHONE,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  signIn,
  submitLogin,
  unsentRows,
  watchPage,
  waitUntilStored,
} from '../steps/tova'

const REMARKS = ['first', 'second', 'third']
const COMPLETED = 'Sync Completed!!'

const showRequests = (page: Page) => page.getByRole('tab', { name: 'Requests' }).click()
/**
 * Each name replaces the one before in the search box, and the ticks have to outlast that. The
 * exact name keeps a customer whose name merely contains this one from being ticked.
 */
async function tickCustomers(page: Page, names: string[]) {
  for (const name of names) {
    await page.getByRole('searchbox').fill(name)
    await page.getByRole('checkbox', { name, exact: true }).click()
  }
}
const send = (page: Page) => page.locator('#OutboundSyncBtn').click()

test('the first sign-in fills the device, and then the application starts without a connection', async ({
  page,
  service,
  line,
}) => {
  // The handler answers nothing and hands its `next` to the test instead. The download therefore
  // stands still until letThrough() is called, which gives time to look at the bar and the locked
  // menu.
  const customersAsked = new Promise<() => void>(
    (resolve) => (line.GetCustomers = (_, __, next) => resolve(next)),
  )
  await page.goto('./')
  await submitLogin(page, 'ti')
  const letThrough = await customersAsked
  await expect(page.locator('#DailySyncProgressBar')).toHaveText('15%')
  await expect(page.locator('#navbutton')).toBeDisabled()
  await expect(page.locator('#BtnResetData')).toHaveCount(0)
  letThrough()
  await answerBox(page, COMPLETED)
  await expectScreen(page, 'Dashboard')
  await waitUntilStored(page)

  // With the service closed and the browser offline, only the device can supply what follows. The
  // objects in `service` remain readable in the test and still give the expected number of
  // customers.
  await service.close()
  await page.context().setOffline(true)
  await page.goto('./')
  await expectScreen(page, 'Dashboard')
  await page.reload()
  await openSync(page)
  await expect(page.locator('#DailySyncLbl')).toHaveText(/Last Sync on \d/)
  await button(page, 'Start Hourly Sync').click()
  await answerBox(page, 'Please check your internet Connection')

  const exported = await exportDatabase(page)
  expect(exported.selectValue('SELECT count(*) FROM CustomerMaster')).toBe(
    customersOfAccount(service, 'ti').length,
  )

  const age = page.getByText(/^Stock, credit and blocks of \d/)
  for (const [days, look] of [
    [0, /muted/],
    [1, /tone-amber/],
  ] as const) {
    // Date.now() is the clock of the test process, which this doesn't change, so the days don't
    // add up: 0 is today and 1 is a day of 86,400,000 ms later, when the line has to turn amber.
    await page.clock.setSystemTime(Date.now() + days * 86_400_000)
    await goHome(page)
    await button(page, 'Place New Order').click()
    await expect(age).toHaveClass(look)
  }
  // Once the data isn't today's, a press leads to the downloads, and back to the search.
  const search = page.getByRole('searchbox')
  // The text is there only to show that the way to the downloads and back doesn't lose the search.
  await search.fill('Agro')
  await age.click()
  await expect(button(page, 'Start Daily Sync')).toBeVisible()
  await button(page, 'Back').click()
  await expectScreen(page, 'Place New Order')
  await expect(search).toHaveValue('Agro')
})

for (const viewport of [PHONE, TABLET]) {
  test(`requests are listed, sent, explained and deleted at ${viewport.width}`, async ({
    page,
    service,
    line,
  }) => {
    const { customers, customer } = orderSample(service)
    // A customer whose block forbids new orders. The device still saves his order, and it is the
    // service that refuses it when it is sent.
    const blocked = customers.find(({ block, lob }) => block && !block.allowsNewOrders && lob < '03')!
    await page.setViewportSize(viewport)
    await tapDatabase(page)
    await signIn(page, 'ti')
    // 'refused' and 'accepted' are just remarks on the orders; the outcome depends on the
    // customer.
    await saveOrders(page, service, ['refused'], blocked)
    await saveOrders(page, service, ['accepted'])
    await openSync(page)
    await expect(page.getByText('2 requests to send')).toBeVisible()
    await expectAccessible(page)

    await button(page, 'Reset Data').click()
    // A reset would take the unsent requests with it, so it asks first. Cancel keeps both for the
    // steps below.
    await answerBox(page, 'Not sent yet: 2 requests.', 'Cancel')
    await showRequests(page)
    // Holds the first order on its way to the service, so that the test can see that a request
    // can't be deleted while it is being sent.
    const submitted = new Promise<() => void>(
      (resolve) => (line.SubmitOrder = (_, __, next) => resolve(next)),
    )
    await send(page)
    const letThrough = await submitted
    await expect(page.locator('#OutboundSyncDisabledList').getByLabel('Delete').first()).toBeDisabled()
    // The handler has to go before the held order is released; otherwise the second order would
    // run into it and wait forever, as the promise is already settled.
    delete line.SubmitOrder
    letThrough()
    await answerBox(page, '1 request was refused')
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
    await expect(unsentRows(page)).toContainText([blocked.name, customer.name])
    // A list of texts is compared row by row, in order and number. The refusal of the first order
    // therefore didn't stop the second from being sent.
    await expect(unsentRows(page)).toContainText(['Refused', 'Sent as'])
    await expectAccessible(page)

    await button(page, 'Why it was refused').click()
    await expect(page.getByRole('dialog', { name: 'Refusal' })).toContainText(blocked.block!.reason)
    await page.keyboard.press('Escape')
    await unsentRows(page).first().getByLabel('Delete').click()
    await answerBox(page, `Order of ${blocked.name} (${blocked.code}), 1 product: this request was refused`)
    await answerBox(page, 'Record deleted')
    await expect(unsentRows(page)).toHaveCount(1)

    await page.getByRole('tab', { name: 'Data' }).click()
    await button(page, 'Reset Data').click()
    await answerBox(page, 'has been reset')
    // With the data gone there is no last sync to tell of, and opening the application again
    // downloads everything as on the first day.
    await expect(page.locator('#DailySyncLbl')).toBeHidden()
    await page.goto('./')
    await answerBox(page, COMPLETED)
  })
}

test('chosen customers are downloaded in their order, and the failed ones are named', async ({
  page,
  service,
  line,
}) => {
  // The names are meant for the order of ticking: the account's second customer is ticked first,
  // and its first one last.
  const [last, first] = customersOfAccount(service, 'ti')
  const failing = namesakesOf(service)[0]!
  const names = [first!.name, failing.text, last!.name]
  await signIn(page, 'ti')
  // The limits change on the service after the sign-in has filled the device, so a limit of 123 on
  // the device marks a customer who was downloaded again.
  for (const { code } of [first!, failing, last!]) service.company.customers.get(code)!.creditLimit = 123
  let count = 0
  // The second request fails, whoever it is for. Since `failing` is ticked second, finding his
  // name in the message proves that the downloads keep the order of ticking.
  line.GetCustomer = (_, response, next) => (++count === 2 ? response.sendStatus(503) : next())

  await openSync(page)
  await button(page, 'Select Customers').click()
  await tickCustomers(page, names)
  await expectAccessible(page)
  await button(page, 'Download').click()
  await expect(page.getByText(`You have chosen ${names.join(', ')}`)).toBeVisible()
  await answerBox(page, `Still as they were: ${failing.text}`)
  await expect(page.getByRole('dialog')).toHaveCount(0)

  const fresh = 'SELECT Customer_Code FROM CustomerMaster WHERE Customer_Total_CL = 123 ORDER BY 1'
  // The query sorts by code, so this list runs the other way round from the ticking. The failed
  // customer is missing because he kept his old limit.
  expect((await exportDatabase(page)).selectValues(fresh)).toEqual([last!.code, first!.code])
})

test('on a dead line the download of customers ends with the first, and can be stopped', async ({
  page,
  service,
  line,
}) => {
  const chosen = customersOfAccount(service, 'ti')
    .slice(0, 2)
    .map(({ name }) => name)
  const unchanged = `Still as they were: ${chosen.join(', ')}`
  // Goes from the choice of customers to the start of the download, with `befalls` deciding what
  // happens to each request for a customer.
  async function download(befalls: RequestHandler) {
    line.GetCustomer = befalls
    await button(page, 'Select Customers').click()
    await tickCustomers(page, chosen)
    await button(page, 'Download').click()
  }
  await signIn(page, 'ti')
  await openSync(page)
  // Both customers are named as unchanged, although the run ends with the first failure.
  await download(cutBeforeService)
  await answerBox(page, `The service could not be reached.\n\n${unchanged}`)
  // This handler never answers, so the download hangs until Stop is pressed.
  await download(() => {})
  await button(page, 'Stop').click()
  await answerBox(page, unchanged)
  await expect(button(page, 'Select Customers')).toBeEnabled()
})

// `arrived` is what the service has when the second order's connection is cut. If the cut comes
// before the service, that is only the first order; if just the answer is lost, it is the second
// as well.
for (const [when, cut, arrived] of [
  ['before the service has the request', cutBeforeService, ['first']],
  ['after the service has accepted it', losingAnswer(), ['first', 'second']],
] as const) {
  test(`a connection cut ${when} loses nothing and doubles nothing`, async ({ page, service, line }) => {
    await tapDatabase(page)
    await signIn(page, 'ti')
    await saveOrders(page, service, REMARKS)
    await openSync(page)
    await showRequests(page)
    // The handler replaces itself: the first order passes, and from the second on each one meets
    // `cut`.
    line.SubmitOrder = (_, __, next) => ((line.SubmitOrder = cut), next())

    await send(page)
    await answerBox(page, 'Error The service could not be reached.')
    await answerBox(page, 'Error...')
    // The rows are the second order, whose fate is unknown, the third, which wasn't tried, and the
    // first, which is through.
    await expect(unsentRows(page)).toContainText(['No answer yet', 'Waiting', 'Sent as'])
    expect(remarksOnService(service, REMARKS)).toEqual(arrived)
    // The device can't know whether an unanswered order arrived, so deleting it brings a warning.
    // Cancel keeps it for the next sending.
    await unsentRows(page).first().getByRole('button', { name: 'Delete' }).click()
    await answerBox(page, 'the service may have it', 'Cancel')

    delete line.SubmitOrder
    await send(page)
    await answerBox(page, COMPLETED)
    await expect(unsentRows(page)).toContainText(['Sent as', 'Sent as', 'Sent as'])
    // What was tried in vain goes out last.
    expect(remarksOnService(service, REMARKS).sort()).toEqual(REMARKS)
  })
}

test('a browser killed during a daily and an outbound run loses nothing and doubles nothing', async ({
  switchOn,
  service,
  line,
}) => {
  let page = await switchOn()
  await tapDatabase(page)
  await signIn(page, 'ti')
  await saveOrders(page, service, REMARKS)
  // The browser writes a cookie to disk only half a minute after it got it.
  const cookies = await page.context().cookies()
  // Gives `page` a new value, as the old one is gone with its browser. The cookies must be back
  // before the address is opened, or the user would no longer be signed in.
  async function killAndReturn() {
    await kill(page)
    page = await switchOn()
    await page.context().addCookies(cookies)
    await page.goto('app.html#/Sync/list')
  }

  await openSync(page)
  // `resolve` itself serves as the handler. It reports the request and never passes it on, so the
  // daily run is surely unfinished when the browser is killed.
  const halfWay = new Promise((resolve) => (line.GetCustomers = resolve))
  await button(page, 'Start Daily Sync').click()
  await halfWay
  await killAndReturn()
  await expect(page.locator('#DailySyncLbl')).toBeVisible()
  const exported = await exportDatabase(page)
  // The broken run must leave a sound database that still has all the customers of the earlier
  // download.
  expect(exported.selectValue('PRAGMA integrity_check')).toBe('ok')
  expect(exported.selectValue('SELECT count(*) FROM CustomerMaster')).toBe(
    customersOfAccount(service, 'ti').length,
  )

  // The first order passes, and the second meets losingAnswer, which reports through `resolve`.
  // The kill then falls between the service's acceptance and the device's knowledge of it.
  const secondAccepted = new Promise((resolve) => {
    line.SubmitOrder = (_, __, next) => ((line.SubmitOrder = losingAnswer(resolve)), next())
  })
  await send(page)
  await secondAccepted
  await killAndReturn()
  await showRequests(page)
  // These are the same states as after a cut connection, but here they had to be on the disk
  // already when the browser died.
  await expect(unsentRows(page)).toContainText(['No answer yet', 'Waiting', 'Sent as'])

  delete line.SubmitOrder
  await send(page)
  await answerBox(page, COMPLETED)
  // No sorting is needed here: the second order had arrived before the kill, so sending it again
  // adds nothing and the third follows it.
  expect(remarksOnService(service, REMARKS)).toEqual(REMARKS)
})

test('a lost sign-in ends the run, and what waits goes out after the next one', async ({ page, service }) => {
  await tapDatabase(page)
  await signIn(page, 'ti')
  await saveOrders(page, service, REMARKS)
  await openSync(page)
  // The page notices nothing yet; its next request to the service is the first to fail.
  service.accounts.closeAllSessions()
  await button(page, 'Start Daily Sync').click()
  await signInAgain(page)
  await expect(page.locator('#DailySyncLbl')).toBeVisible()
  // Signing in again doesn't resume the run. In the same way, the orders below need a second press
  // after the sign-in.
  await expect(page.getByRole('progressbar')).toHaveCount(0)

  service.accounts.closeAllSessions()
  await send(page)
  await signInAgain(page)
  await send(page)
  await answerBox(page, COMPLETED)
  expect(remarksOnService(service, REMARKS)).toEqual(REMARKS)
})

test('a second tab says so, also at a change of user, until the first is closed', async ({
  page,
  pageErrors,
}) => {
  const IN_ANOTHER_TAB = 'Tova is already open in another tab'
  const [second, third] = [await page.context().newPage(), await page.context().newPage()]
  // These tabs are opened by the test itself, so it has their errors gathered with those of the
  // first page.
  for (const tab of [second, third]) await watchPage(tab, pageErrors)
  // The third tab is opened before anyone signs in, so that it still stands at the login when
  // another user tries there at the end.
  await third.goto('./')
  await expect(button(third, 'Login')).toBeVisible()
  await signIn(page, 'ti')
  await second.goto('./')
  // The first tab is still open, so trying again only brings the message back.
  await answerBox(second, IN_ANOTHER_TAB, 'Try Again')
  await expect(second.getByRole('alertdialog')).toContainText(IN_ANOTHER_TAB)
  await page.close()
  // Now the way is free and Try Again loads the page anew. The wait for the load is set up
  // together with the press, as it could miss the event afterwards.
  await Promise.all([second.waitForEvent('load'), answerBox(second, IN_ANOTHER_TAB, 'Try Again')])
  await openSync(second)
  await expect(second.locator('#DailySyncLbl')).toBeVisible()

  await submitLogin(third, 'rsm')
  await answerBox(third, IN_ANOTHER_TAB)
  await expect(button(third, 'Login')).toBeVisible()
})

test('a browser without the storage gets a message', async ({ page }) => {
  // The script runs before those of the page, which therefore never find the browser's private
  // file storage.
  await page.addInitScript(() => Reflect.deleteProperty(StorageManager.prototype, 'getDirectory'))
  await page.goto('./')
  await submitLogin(page, 'ti')
  await expect(page.getByRole('alertdialog', { name: 'Tova Cannot Start' })).toContainText(
    'keep data on the device',
  )
})

test('the test screen starts a run without a connection too', async ({ page }) => {
  await signIn(page, 'ti')
  await page.goto('app.html#/Test/LocalTest')
  await expect(page.locator('#DailySyncLbl')).toBeVisible()
  await expect(page.getByRole('tab')).toHaveCount(0)
  await button(page, 'Start Hourly Sync').click()
  await answerBox(page, COMPLETED)

  await page.context().setOffline(true)
  // The ordinary screen answers a start without a connection by asking to check it, as the first
  // test shows. Here the run does start, and fails at the service.
  await button(page, 'Start Daily Sync').click()
  await answerBox(page, 'Error The service could not be reached.')
  await answerBox(page, 'Error...')
})
