/*
 * Checks that a device stays usable when the connection fails around its first download. In one
 * test the line goes dead just after the download, and an order is taken with what the device
 * holds. In the other, requests are cut during it, and the user goes on with it later. The data
 * and the screens are stored separately, so either can be complete while the other isn't.
 */
import { addProduct, goToSummary, orderSample, pickCustomer, submitOrder } from '../steps/newOrderSteps'
import { slowLine } from '../steps/slowLine'
import { cutBeforeService, test } from '../steps/syncSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openAllFunctions,
  submitLogin,
} from '../steps/tova'

test.use({ storesAtOnce: true })

test('whose signal goes at the end of his first download takes an order', async ({ page, service }) => {
  const { customer, first } = orderSample(service)
  const line = await slowLine(service.url)
  await page.goto(line.url)
  await submitLogin(page, 'ti')
  await expect(page.getByText('Downloading your customers')).toBeVisible()
  await expectAccessible(page)
  const storing = page.getByRole('progressbar', { name: 'Storing the screens' })
  // The pattern wants a first digit from 1 to 9, so a bar still at 0 doesn't count as storing.
  await expect(storing).toHaveAttribute('aria-valuenow', /^[1-9]/, { timeout: 90_000 })
  await expect(page.getByRole('alertdialog')).toContainText('Sync Completed!!', { timeout: 90_000 })

  // The browser goes offline and the line is closed before the box is answered, so everything
  // after this has to come from the device.
  await page.context().setOffline(true)
  line.close()
  await answerBox(page, 'Sync Completed!!')
  await openAllFunctions(page)
  await pickCustomer(page, customer.name)
  await addProduct(page, first, '10')
  await goToSummary(page)
  await submitOrder(page)
  await expect(page.getByText('1 order waits on this device')).toBeVisible()

  // Opening the address again, with the line closed, shows that the screens themselves are stored
  // too, not just the data.
  await page.goto(line.url)
  await expect(page.getByText('Your figures need a connection')).toBeVisible()
})

test('the dashboard tells of an interrupted first download, and what is missing is fetched alone', async ({
  page,
  line,
}) => {
  let downloads = 0
  line.GetCustomers = cutBeforeService
  // Only the store of screens asks for it.
  line['icon-512.png'] = cutBeforeService
  await page.goto('./')
  await submitLogin(page, 'ti')
  await answerBox(page, 'Error The service could not be reached.')
  await answerBox(page, 'Error...')
  await expect(button(page, 'Try Again')).toBeVisible()
  await expect(button(page, 'Export')).toBeVisible()
  await button(page, 'Home').click()
  await expect(page.getByText("The first download isn't finished")).toBeVisible()
  await expectAccessible(page)

  // Counting starts only with the second try, and next() now lets the requests through to the
  // service.
  line.GetCustomers = (_request, _response, next) => (downloads++, next())
  await button(page, 'Go On With It').click()
  await button(page, 'Start Working').click()
  await expectScreen(page, 'Dashboard')
  await expect(page.getByText('The screens are still being stored')).toBeVisible()
  const downloadsOfData = downloads

  delete line['icon-512.png']
  // Nothing is pressed here: the return of the connection alone has to set the storing of the
  // screens going again. The counter must not move meanwhile, or the customers would have been
  // fetched a second time.
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  await expect(page.getByText('Sync Completed!!')).toBeVisible()
  await expect(page.getByText('The screens are still being stored')).toBeHidden()
  expect(downloads).toBe(downloadsOfData)
})
