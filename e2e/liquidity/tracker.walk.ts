/*
 * Walks the Liquidity Tracker screens in a browser against the test service, where stock records
 * are counted, edited and sent. The first walk follows one record from an offline count through
 * the sync to two edits, so its steps build on what the earlier ones stored. The second loses the
 * answer to an update and lets another session count in between, and the third looks at a user
 * whose form needs a connection. `records` reads the list and `lines` the form, which
 * `beginRecord` and `pickFirst` fill up to its first stock line.
 */
import type { Page } from '@playwright/test'
import { demoPlaceOf } from '../../service/server/places'
import { selectField } from '../steps/choices'
import { openSync } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  goOffline,
  signIn,
  test,
} from '../steps/tova'

/**
 * A locator searches the page again at each use, so `last()` and `nth()` follow the lines that
 * were added or deleted since.
 */
const lines = (page: Page) => page.getByRole('list', { name: 'Stock lines' }).getByRole('listitem')
const records = (page: Page) => page.getByRole('list', { name: 'Liquidity Tracker' }).getByRole('listitem')

/**
 * Takes the first choice in each field, in the order given. The dialog's name has to be exact,
 * because 'Product' would match 'Product Category' as well. Waiting until the choices are hidden
 * keeps the next click off a dialog that is still closing.
 */
async function pickFirst(page: Page, ...labels: string[]) {
  for (const name of labels) {
    await selectField(page, name).click()
    await page.getByRole('dialog', { name, exact: true }).getByRole('radio').first().click()
    await expect(page.getByRole('list', { name: / choices$/ })).toBeHidden()
  }
}

/**
 * Leaves the form open and unsaved, with one line whose current stock is 20. The liquidated
 * figures further on rest on that 20.
 */
async function beginRecord(page: Page, customer: string, day: string) {
  await button(page, 'Add Stock').click()
  await expectScreen(page, 'Count Customer Stock')
  await page.getByRole('searchbox').fill(customer)
  await page.getByRole('button', { name: customer }).first().click()
  await expectScreen(page, 'Customer Stock')
  await page.getByLabel('Date').fill(day)
  await button(page, 'Add Product').click()
  await pickFirst(page, 'Product Category', 'Product', 'SKU')
  await page.getByLabel('Current Stock').fill('20')
  await button(page, 'Add').click()
  await button(page, 'Close').click()
}

test('a count without a connection arrives once, and a deleted line stays deleted', async ({
  page,
  context,
  service,
}) => {
  test.setTimeout(180_000)
  const { company } = service
  // The browser answers this request itself, so the service stores nothing. `times: 1` lets the
  // next update through.
  const failNextUpdate = () =>
    page.route('**/UpdateLiquidityTracker', (route) => route.fulfill({ json: { Code: 500 } }), { times: 1 })
  const [territory] = demoPlaceOf(company).territories
  const { name } = [...company.customers.values()].find(
    (one) => one.territory === territory && one.lob === '01',
  )!
  await signIn(page, 'ti')
  await button(page, 'Liquidity Tracker').click()
  await expect(records(page).first()).toBeVisible()
  await expect(page.getByText(/^\d+ records today$/)).toBeVisible()
  await expectAccessible(page)
  await goHome(page)

  await goOffline(page)
  await button(page, 'Liquidity Tracker').click()
  await expect(page.getByText('This list needs a connection')).toBeVisible()
  await expect(page.getByText(/records today/)).toBeHidden()
  // Customers and products can be chosen offline, although the list of records can't be read.
  await beginRecord(page, name, company.today)
  await lines(page).first().getByLabel('Opening').fill('100')
  await lines(page).first().getByLabel('Closing').fill('30')
  // 100 opening + 20 current - 30 closing = 90.
  await expect(lines(page).first()).toContainText('Liquidated90')

  for (let added = 0; added < 3; added++) {
    await button(page, 'Add Line').click()
    const firstField = lines(page).last().getByRole('button', { name: 'Choose SKU' })
    await expect(firstField).toBeFocused()
    await expect(firstField).toBeInViewport({ ratio: 1 })
  }
  // Four lines are open now. Deleting the second moves this one, with its 5 and no SKU, to index
  // 1, where the refusal puts the focus. The last line stays blank and isn't counted: the record
  // arrives with 2 SKUs.
  await lines(page).nth(2).getByLabel('Current').fill('5')
  await lines(page).nth(1).getByRole('button', { name: 'Delete' }).click()
  await expect(lines(page)).toHaveCount(3)
  await expectAccessible(page)
  await button(page, 'Submit').click()
  await answerBox(page, 'Please Select Material Code')
  await expect(lines(page).nth(1).getByRole('button', { name: 'Choose SKU' })).toBeFocused()
  await lines(page).nth(1).getByRole('button', { name: 'Choose SKU' }).click()
  await pickFirst(page, 'Product Category', 'Product', 'SKU')
  await button(page, 'OK').click()
  await button(page, 'Submit').click()
  await answerBox(page, 'Liquidity Record Successfully Created')

  // The same customer and day again, while the first record still waits on the device, so the
  // duplicate has to be noticed without the service.
  await beginRecord(page, name, company.today)
  await page.getByLabel('Date').fill('2999-01-01')
  await answerBox(page, 'Date Can not be greater than current Date.')
  await expect(page.getByLabel('Date')).toHaveValue('')
  await page.getByLabel('Date').fill(company.today)
  await button(page, 'Submit').click()
  await answerBox(page, 'Record is Aleady Exist')
  await button(page, 'Back').click()
  await answerBox(page, "This stock record isn't saved. Leave it?", 'Leave')

  await context.setOffline(false)
  await openSync(page)
  await button(page, 'Send Requests').click()
  await answerBox(page, 'Sync Completed!!')
  await goHome(page)
  await button(page, 'Liquidity Tracker').click()
  const record = records(page).filter({ hasText: name })
  // An array in `toHaveText` also fixes the number of elements, so a record that was sent twice
  // would fail here.
  await expect(record).toHaveText([/2 SKUs/])
  await record.getByRole('button').first().click()
  await failNextUpdate()
  await lines(page).last().getByLabel('Current').fill('')
  await button(page, 'Update').click()
  await answerBox(page, 'Process Fail')
  // A failed update must leave both lines in the form, also the one whose figure was cleared.
  await expect(lines(page)).toHaveCount(2)
  await lines(page).last().getByRole('button', { name: 'Delete' }).click()
  await button(page, 'Update').click()
  await answerBox(page, 'Liquidity Record Successfully Updated')

  await button(page, `View ${name}`).click()
  await expect(lines(page)).toHaveText([/Liquidated90/])
  await failNextUpdate()
  await lines(page).getByLabel('Closing').fill('150')
  await button(page, 'Update').click()
  await answerBox(page, 'Process Fail')
  await button(page, 'Update').click()
  await answerBox(page, 'Liquidity Record Successfully Updated')
  await button(page, 'Back').click()
  await button(page, `View ${name}`).click()
  // 100 + 20 - 150 = -30: a closing stock above the supply is accepted and gives a negative
  // figure.
  await expect(lines(page)).toHaveText([/Liquidated-30/])
})

test('after a lost answer, a figure that a colleague has counted since is named before it is replaced', async ({
  page,
  service,
}) => {
  await signIn(page, 'ti')
  await button(page, 'Liquidity Tracker').click()
  // The wait begins before the click, or a quick answer would be missed. `record` holds the
  // figures from before the 7 is typed.
  const reply = page.waitForResponse('**/GetLiquidityTracker')
  await page
    .getByRole('button', { name: /^View / })
    .first()
    .click()
  const { Data: record } = await (await reply).json()
  const closing = lines(page).first().getByLabel('Closing')
  await closing.fill('7')
  // `route.fetch` carries the update to the service and `abort` drops the answer, so the 7 is
  // stored and the page can't know it.
  await page.route('**/UpdateLiquidityTracker', (route) => route.fetch().then(() => route.abort()), {
    times: 1,
  })
  await button(page, 'Update').click()
  await answerBox(page, 'may have arrived')

  const { post } = await service.signIn('ti')
  const [first, second, ...others] = record.LiquidityTrackerArray
  // The second session replaces the 7 with 9, and it changes the opening of a line that the page
  // hasn't touched.
  const LiquidityTrackerArray = [{ ...first, EOMCS: '9' }, { ...second, SOMOS: '11' }, ...others]
  await post('LiquidityTracker/UpdateLiquidityTracker', { ...record, LiquidityTrackerArray })

  // The closing, changed on both sides, is named and stays 7 in the form. The opening, changed by
  // the colleague alone, is taken over as 11. The next press then replaces the 9.
  await button(page, 'Update').click()
  await answerBox(page, `${first.Product_Name} · Closing: 9 kg / L, yours 7 kg / L`)
  await expect(closing).toHaveValue('7')
  await expect(lines(page).nth(1).getByLabel('Opening')).toHaveValue('11')
  await button(page, 'Update').click()
  await answerBox(page, /^Liquidity Record Successfully Updated.*It also has what others have changed/s)
})

test('an agronomist, whose count can’t wait on his device, is told so before he begins one', async ({
  page,
}) => {
  await signIn(page, 'bd')
  await button(page, 'Liquidity Tracker').click()
  await expect(button(page, 'Add Stock')).toBeEnabled()
  await goHome(page)
  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Liquidity Tracker' }).click()
  await expect(page.getByText('So does the form for new stock.')).toBeVisible()
  await expect(button(page, 'Add Stock')).toBeDisabled()
  await page.context().setOffline(false)
  // The screen stays open, so coming back online has to fill the list and enable the button
  // without another visit.
  await expect(records(page).first()).toBeVisible()
  await expect(button(page, 'Add Stock')).toBeEnabled()
})
