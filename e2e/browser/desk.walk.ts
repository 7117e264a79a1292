// A manager at his desk: keys, a mouse, and a browser with scrollbars that reads dates month first.
import type { Locator, Page } from '@playwright/test'
import { employeeByEmail } from '../../service/company'
import { addressOf } from '../../service/testing/testService'
import { selectField } from '../steps/choices'
import { openSummary } from '../steps/creditSteps'
import { adhocField, forecastSample, openPlan } from '../steps/forecastSteps'
import { customersOfAccount, openPortfolio } from '../steps/customerSteps'
import { placeOrders } from '../steps/newOrderSteps'
import {
  TABLET,
  answerBox,
  button,
  expect,
  expectNote,
  expectScreen,
  field,
  listRows,
  openMenu,
  signIn,
  tab,
  test,
} from '../steps/tova'

const heading = (page: Page) => page.getByRole('heading', { level: 1 })

/** As somebody does who sees where he is. Gives how many presses it took. */
async function tabTo(control: Locator) {
  await expect(control).toBeVisible()
  const isFocused = () => control.evaluate((element) => element === document.activeElement)
  let presses = 0
  for (; presses < 30 && !(await isFocused()); presses++) await control.page().keyboard.press('Tab')
  await expect(control).toBeFocused()
  return presses
}

async function pressByKey(control: Locator) {
  await tabTo(control)
  await control.page().keyboard.press('Enter')
}

test('a manager opens the thirteenth request by a dozen keys, and the next one by a single key', async ({
  page,
  service,
}) => {
  placeOrders(service, 40)
  await signIn(page, 'rsm')
  await pressByKey(button(page, 'Order Requests'))
  await expect(heading(page)).toBeFocused()
  const orders = listRows(page, 'My Pending')
  const orderAt = (place: number) => orders.and(page.locator(`[aria-posinset="${place}"]`))
  await expect(orders.first()).toBeVisible()
  await page.keyboard.press('PageDown')
  await expect(orderAt(13)).toBeInViewport({ ratio: 1 })
  // What he has scrolled past isn't on the way.
  expect(await tabTo(orderAt(13).getByRole('button'))).toBeLessThan(8)

  const codeAt = async (place: number) => /NO\d+/.exec(await orderAt(place).innerText())![0]
  const withCode = (code: string) => orders.filter({ hasText: code })
  await page.route('**/RequestSummary', async (route) => {
    await page.waitForTimeout(1500)
    await route.continue()
  })
  // While the list is still read, and a new order comes in above, an Enter too early opens nothing, and a Tab leads to the
  // next one.
  for (const early of ['Enter', 'Tab']) {
    const place = Number(await orders.filter({ has: page.locator(':focus') }).getAttribute('aria-posinset'))
    const [decided, next] = [await codeAt(place), await codeAt(place + 1)]
    await page.keyboard.press('Enter')
    await pressByKey(button(page, 'Approve'))
    await expect(page.getByRole('alertdialog')).toContainText('Successfully approved!')
    await expectScreen(page, 'Order Requests')
    await page.keyboard.press('Enter')
    await expect(withCode(decided).getByRole('button')).toBeFocused()
    await page.keyboard.press(early)
    placeOrders(service, 1)
    await expect(withCode(decided)).toHaveCount(0)
    await expect(withCode(next).getByRole('button')).toBeFocused()
  }

  // Further on, he doesn't fall back to the row that he has left.
  await page.keyboard.press('PageDown')
  await expect(orderAt(24)).toBeInViewport({ ratio: 1 })
  const isScrolling = (area: HTMLElement) => {
    const { scrollTop } = area
    return new Promise((resolve) => setTimeout(() => resolve(area.scrollTop !== scrollTop), 100))
  }
  await expect.poll(() => page.locator('.scroll-area').evaluate(isScrolling)).toBe(false)
  await page.keyboard.press('Tab')
  await expect(orders.getByRole('button').and(page.locator(':focus'))).toBeInViewport({ ratio: 1 })
  await expect(orderAt(24)).toBeInViewport({ ratio: 1 })
})

test('after a decided order that stays in its list, he goes on at the nearest one that waits', async ({
  page,
}) => {
  const waiting = listRows(page, 'Open').filter({ hasText: 'Waits for you' })
  await signIn(page, 'zm')
  await openMenu(page, 'Workflows', 'Sales Order')
  await expect(waiting).not.toHaveCount(0)
  const codes = (await waiting.allInnerTexts()).map((text) => /SO\d+/.exec(text)![0])
  await waiting.last().getByRole('button').press('Enter')
  await expect(button(page, 'Approve')).toBeVisible()
  await page.keyboard.press('End')
  const scrolled = () => page.locator('.page-content').evaluate(({ scrollTop }) => scrollTop)
  await expect.poll(scrolled).toBeGreaterThan(100)
  // What he has read isn't on the way.
  expect(await tabTo(button(page, 'Approve'))).toBeLessThan(3)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alertdialog')).toContainText('has been approved')
  await expectScreen(page, 'Sales Order')
  await page.keyboard.press('Enter')
  // Below it are those that wait for others.
  await expect(waiting.filter({ hasText: codes.at(-2) }).getByRole('button')).toBeFocused()

  for (let left = codes.length - 2; left >= 0; left--) {
    await page.keyboard.press('Enter')
    await pressByKey(button(page, 'Approve'))
    await expect(page.getByRole('alertdialog')).toContainText('has been approved')
    await page.keyboard.press('Enter')
    await expect(waiting).toHaveCount(left)
  }
  // The others are decided or lie with somebody else.
  await expect(heading(page)).toBeFocused()
})

test('after several requests are decided together, the next Enter opens the first one that is left', async ({
  page,
}) => {
  await signIn(page, 'rsm')
  await openSummary(page, 'Enhance Credit Limit')
  const codeIn = async (row: Locator) => /ECL\d+/.exec(await row.innerText())![0]
  const code = await codeIn(listRows(page, 'My Pending').nth(2))
  for (const place of [0, 1]) await page.getByRole('checkbox').nth(place).press(' ')
  await button(page, 'Approve').press('Enter')
  await expect(page.getByRole('alertdialog')).toContainText('Are you sure to approve')
  await page.keyboard.press('Enter')
  await expectNote(page, '2 requests approved.')
  await expect(page.locator('.list-row:focus')).toContainText(code)

  // One that is put on hold stays in the list, and is left behind there.
  await page.keyboard.press('Enter')
  await pressByKey(button(page, 'Hold'))
  await pressByKey(page.getByRole('dialog').getByRole('button', { name: 'Hold' }))
  await answerBox(page, 'Sucessful.')
  await expect(page.locator('.list-row:focus')).not.toContainText(code)

  // The note of a rejection stands on the next request that he opens.
  const rejected = await codeIn(page.locator('.list-row:focus'))
  await page.keyboard.press('Enter')
  await pressByKey(button(page, 'Reject'))
  await page.getByLabel('Reason').fill('No payment yet')
  await pressByKey(page.getByRole('dialog').getByRole('button', { name: 'Reject' }))
  await expectNote(page, `Request ${rejected} rejected.`)
})

test('in a table whose rows have one name, he goes on at the one that he has pressed', async ({
  page,
  service,
}) => {
  const { company } = service
  const seller = employeeByEmail(company, addressOf('ti'))!
  for (const colleague of company.employees) if (colleague.role === 'TI') colleague.name = seller.name
  const [customer] = customersOfAccount(service, 'zm')
  const manager = await service.signIn('zm')
  for (const From_Date of ['01-04-2024', '01-05-2024'])
    await manager.post('CustomerTrendReport/GenrateCustomerTrendReport', {
      From_Date,
      To_Date: '01-06-2024',
      Customer_Code: customer!.code,
      Email: manager.user.Employee_Email,
    })

  await signIn(page, 'zm')
  await button(page, 'Monthly Incentive').click()
  await tab(page, 'Team Performance').click()
  const namesakes = page.getByRole('table', { name: 'Team' }).getByRole('button', { name: seller.name })
  await namesakes.nth(1).press('Enter')
  await expectScreen(page, 'Team Performance')
  await button(page, 'Back').press('Enter')
  await expect(namesakes.nth(1)).toBeFocused()

  const files: unknown[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('GetPerformanceFile')) files.push(request.postData())
  })
  await openPortfolio(page, customer!)
  await button(page, 'Sales and Collections').click()
  await tab(page, 'Trend Reports').click()
  for (const count of [1, 2]) {
    const [download] = await Promise.all([
      page.waitForEvent('download'),
      count === 1 ? button(page, 'Download').nth(1).press('Enter') : page.keyboard.press('Enter'),
    ])
    await download.cancel()
  }
  expect(files).toEqual([files[0], files[0]])
  expect(files[0]).toContain('TR100002')
})

test('back at a customer who shows another tab, he is at the button that he has pressed', async ({
  page,
}) => {
  await signIn(page, 'ti')
  await openMenu(page, 'Customer Portfolio')
  await listRows(page, 'Customers').first().getByRole('button').click()
  await tab(page, 'Invoices').click()
  await button(page, 'New Order').press('Enter')
  await expectScreen(page, 'Select Products')
  await button(page, 'Back').click()
  await expect(tab(page, 'Invoices')).toHaveAttribute('aria-selected', 'false')
  await expect(button(page, 'New Order')).toBeFocused()
})

test.describe('with a screen that takes touches too', () => {
  test.use({ hasTouch: true })

  test('after a refused entry he goes on in its row, but a finger opens no keyboard', async ({
    page,
    service,
  }) => {
    const [first, second] = forecastSample(service)[0]!.skus.map(({ name }) => adhocField(page, name))
    const ok = page.getByRole('alertdialog').getByRole('button', { name: 'OK' })
    async function enterLetter() {
      await first!.press('a')
      await page.keyboard.press('Tab')
      await expect(page.getByRole('alertdialog')).toContainText('Please Enter Numbers Only.')
    }
    await signIn(page, 'ti')
    await button(page, 'Adhoc FC Planning').click()
    await button(page, 'New Adhoc Forecast').click()
    await page
      .getByRole('button', { name: /FC for / })
      .first()
      .click()
    for (const close of [() => page.keyboard.press('Enter'), () => ok.click()]) {
      await enterLetter()
      await close()
      await expect(first!).toBeFocused()
    }
    await page.keyboard.press('Tab')
    await expect(second!).toBeFocused()

    await enterLetter()
    await ok.tap()
    await expect(heading(page)).toBeFocused()
  })
})

test('Support looks up one employee after another by typing', async ({ page }) => {
  const lookup = field(page, 'Email ID or User ID')
  await signIn(page, 'support')
  await openMenu(page, 'Support', 'Assign LOB')
  await tabTo(lookup)
  for (const account of ['ti', 'nobody', 'rsm']) {
    await page.keyboard.type(`${account}@tova.example`)
    await expect(lookup).toHaveValue(`${account}@tova.example`)
    await page.keyboard.press('Enter')
    if (account !== 'nobody') {
      await expect(page.getByText(`${account}@tova.example`)).toBeVisible()
      continue
    }
    await expect(page.getByRole('alertdialog')).toContainText('No employee has this Email Id')
    // Beside the message, which takes nothing from its button. Nor does a drag of its marked text.
    await page.mouse.click(5, 5)
    await page.getByText('No employee has this Email Id').dblclick()
    await page.mouse.down()
    await page.mouse.move(5, 5, { steps: 5 })
    await page.mouse.up()
    await page.keyboard.press('Enter')
  }

  await tabTo(button(page, 'Find'))
  await lookup.click()
  await page.keyboard.type('zm')
  await expect(lookup).toHaveValue('zm')
  await lookup.click()
  await page.keyboard.type('@')
  await expect(lookup).toHaveValue('zm@')
})

test('a key that is held on a message presses nothing behind it', async ({ page, service }) => {
  const saves: string[] = []
  page.on(
    'request',
    (request) => request.url().endsWith('/SaveMaterialDetailAdhoc') && saves.push(request.url()),
  )
  await signIn(page, 'ti')
  await button(page, 'Adhoc FC Planning').click()
  await button(page, 'New Adhoc Forecast').click()
  await page
    .getByRole('button', { name: /FC for / })
    .first()
    .click()
  await adhocField(page, forecastSample(service)[0]!.skus[0]!.name).fill('12')
  await button(page, 'Save').press('Enter')
  await expect(page.getByRole('alertdialog')).toContainText('Saved successfully!')
  for (let repeats = 0; repeats < 10; repeats++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await expect(button(page, 'Save')).toBeFocused()
  expect(saves).toHaveLength(1)
})

test('a date is typed in the order that its field shows, its year with two digits', async ({
  page,
  service,
}) => {
  const [year, month, day] = service.company.today.split('-')
  await signIn(page, 'bd')
  await button(page, 'Demonstrations').click()
  // The way to 2099 leads through years that lie before "From Date".
  await field(page, 'To Date').pressSequentially('11112099')
  await field(page, 'From Date').focus()
  await expect(field(page, 'To Date')).toHaveValue('2099-11-11')
  await expect(field(page, 'From Date')).toHaveValue(service.company.today)

  await button(page, 'Add Demo').click()
  const date = field(page, 'Demo Date')
  const { width, height } = (await date.boundingBox())!
  /** What stands over the browser's own text. */
  const written = () => date.evaluate((input) => getComputedStyle(input, '::before').content)
  await expect.poll(written).toBe('"dd-mm-yyyy"')

  await date.click({ position: { x: width - 10, y: height / 2 } })
  await expect.poll(written).toBe('"dd-mm-yyyy"')
  await page.keyboard.press('Escape')
  await date.click({ position: { x: 10, y: height / 2 } })
  await expect.poll(written).toBe('none')
  await page.keyboard.type(`${month}${day}${year!.slice(2)}`)
  await heading(page).click()
  await expect.poll(written).toBe(`"${day}-${month}-${year}"`)

  await tabTo(date)
  await expect.poll(written).toBe('none')
})

test('a list that was opened by a key takes the next one, and a setting the focus on the way back', async ({
  page,
}) => {
  const search = page.getByRole('dialog').getByRole('searchbox')
  await signIn(page, 'zm')
  await openMenu(page, 'Performance Reports', 'Product Performance Heatmap')
  await button(page, 'Products').click()
  await expect(search).toBeVisible()
  await expect(search).not.toBeFocused()
  await page.keyboard.press('Escape')
  await expect(search).toBeHidden()

  await button(page, 'Products').focus()
  await page.keyboard.press('Enter')
  await expect(search).toBeFocused()
  await page.keyboard.press('Escape')

  await button(page, 'Measure: Quantity').press('Enter')
  await page.getByRole('menuitemradio', { name: 'Value' }).press('Enter')
  await expect(button(page, 'Measure: Value')).toBeVisible()
  await button(page, 'Home').press('Enter')
  await expectScreen(page, 'Dashboard')
  await page.goBack()
  await expect(button(page, 'Measure: Value')).toBeFocused()
})

test('a choice that is looked at by key stays, also where its list is cut off', async ({ page }) => {
  await page.setViewportSize({ ...TABLET, height: 420 })
  await signIn(page, 'zm')
  await openMenu(page, 'Performance Reports', 'Sales Performance')
  await button(page, 'Filter').click()
  const month = selectField(page, 'To Month')
  const last = page.getByRole('radio', { name: 'March' })
  await expect(month).toHaveText(/^March/)
  await pressByKey(month)
  await expect(last).toBeFocused()
  await expect(last).toBeInViewport({ ratio: 1 })
  await page.keyboard.press('Enter')
  await expect(last).toHaveCount(0)
  await expect(month).toHaveText(/^March/)
})

test("the browser's Back takes along what a screen has asked", async ({ page }) => {
  await signIn(page, 'rsm')
  await openSummary(page, 'Enhance Credit Limit')
  for (const place of [0, 1]) await page.getByRole('checkbox').nth(place).click()
  await button(page, 'Approve').click()
  await expect(page.getByRole('alertdialog')).toContainText('Are you sure to approve this request')
  await page.goBack()
  await expectScreen(page, 'All Functions')
  await expect(page.getByRole('alertdialog')).toBeHidden()
})

test('figures end under their headings and above their total', async ({ page }) => {
  await signIn(page, 'ti')
  await openPlan(page, 'Completed')
  const ends = () =>
    page
      .locator('.figure-grid .line > :last-child')
      .evaluateAll((cells) => new Set(cells.map((cell) => cell.getBoundingClientRect().right)).size)
  await expect.poll(ends).toBe(1)
})
