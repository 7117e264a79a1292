/*
 * Drives the app in a browser that is to keep nothing of it on the device, and checks the result
 * both on the page and in the orders and records that the service holds. The first walk orders,
 * reports and plans in one session and counts what the browser has kept after all that work. The
 * other two change what the page is given: attachments with misleading names, and a host that
 * moves to another build while a page is open.
 */
import { ordersOf } from '../../service/features/orders/newOrder/newOrder'
import { padRecordsOf } from '../../service/features/pad/records'
import { demoPlaceOf } from '../../service/server/places'
import { pick } from '../steps/choices'
import {
  SAVED,
  SUBMITTED,
  openCollection,
  plannerOf,
  toggleCustomers,
  totalPlan,
} from '../steps/collectionSteps'
import { fillDay } from '../steps/fieldWorkSteps'
import { startHost } from '../steps/host'
import {
  addProduct,
  goToSummary,
  openRequest,
  orderSample,
  pickCustomer,
  submitOrder,
} from '../steps/newOrderSteps'
import { everyCropTarget, openPad, pressOnInitiative } from '../steps/padSteps'
import { test } from '../steps/plainBrowser'
import {
  answerBox,
  button,
  expect,
  expectScreen,
  field,
  goHome,
  openAllFunctions,
  submitLogin,
} from '../steps/tova'

test.use({ storesAtOnce: true })

test('in a plain browser a seller orders, reports and plans at the service, and nothing is kept there', async ({
  page,
  service,
}) => {
  const { company } = service
  const { customer, first } = orderSample(service)
  const { initiative, product } = everyCropTarget(service)
  // A Map gives its entries in the order of insertion, so the last one is what the page has just
  // sent. An empty map gives undefined, on which the match fails.
  const newest = <Entry>(entries: Iterable<Entry>) => [...entries].at(-1)
  await page.goto('./')
  await submitLogin(page, 'ti')
  await openAllFunctions(page)
  await expect(button(page, 'Sync & Download')).toHaveCount(0)

  await pickCustomer(page, customer.name)
  // The choice of customer has to outlive this reload, since the product is added without choosing
  // anyone again.
  await page.reload()
  await addProduct(page, first, '10')
  await goToSummary(page)
  await submitOrder(page)
  expect(newest(ordersOf(company).values())).toMatchObject({ customer, lines: [{ Material_Name: first }] })
  await goHome(page)

  await openPad(page)
  await pressOnInitiative(page, initiative, 'New Record')
  await fillDay(page, 'Date')
  await pick(page, 'Product', product.name)
  await pick(page, 'Crop', product.crops[0]!.name)
  await field(page, 'Total Acres').fill('2.5')
  await button(page, 'Save').click()
  await answerBox(page, 'The record has arrived')
  expect(newest(padRecordsOf(company).values())).toMatchObject({ initiative, product, acres: 2.5 })

  await openCollection(page, 'My Pending')
  // The 7 is the manager's last figure for 31-60 days, which replaces his earlier 3. If the two
  // customers came to 4.50, the total to find at the end would be 11.50.
  const planned = 7 + (await toggleCustomers(page, '0-30', [0, 1]))
  // His manager plans beside him, and neither takes back what the other has saved.
  const planAsManager = await plannerOf(service, 'rsm')
  await planAsManager(demoPlaceOf(company).code, 'SAVE', { '31-60': 3 })
  await button(page, 'Save').click()
  await answerBox(page, SAVED)
  // Falls between the seller's Save and his Submit, so his submission has to leave a figure
  // standing that was saved after his own.
  await planAsManager(demoPlaceOf(company).code, 'SAVE', { '31-60': 7 })
  await button(page, 'Submit').click()
  await answerBox(page, SUBMITTED)
  await page.goto('./')
  await openCollection(page, 'In Progress')
  await expect(totalPlan(page)).toHaveText(planned.toFixed(2))

  // Runs inside the page, from which only plain data can be returned, hence counts and not
  // handles. The directory gives its keys asynchronously, so they are gathered before they are
  // counted.
  const kept = await page.evaluate(async () => ({
    files: (await Array.fromAsync((await navigator.storage.getDirectory()).keys())).length,
    serviceWorkers: (await navigator.serviceWorker.getRegistrations()).length,
  }))
  expect(kept).toEqual({ files: 0, serviceWorkers: 0 })

  await goHome(page)
  await page.context().setOffline(true)
  await expect(button(page, 'Collection Planning').last()).toHaveAccessibleDescription('Needs a connection')
})

test('what a seller has attached is opened only as a PDF or a picture', async ({
  page,
  context,
  service,
}) => {
  const { post, user } = await service.signIn('rsm_ibex')
  const { Data } = await post('IBOrder/RequestSummary', { Employee_Code: user.Employee_Code })
  const names = ['order.pdf.html', 'order.pdf.svg', 'order.pdf']
  // A service that gives each file the type that its name ends on.
  await context.route('**/files/**', (route) => {
    const isPage = route.request().url().endsWith('.html')
    return route.fulfill({ contentType: isPage ? 'text/html' : 'image/svg+xml', body: '<svg />' })
  })
  // The request still goes to the service and only the attachments in its answer are replaced, so
  // the screen opens on a real request.
  await page.route('**/GetOrderDetails_New', async (route) => {
    const json = await (await route.fetch()).json()
    json.Data.AttachmentArr = names.map((name) => ({ Attachment: `files/1/${name}`, Extension: name }))
    await route.fulfill({ json })
  })
  await page.goto('./')
  await submitLogin(page, 'rsm_ibex')
  await openAllFunctions(page)
  await button(page, 'Sales Order IB / EX').click()
  await openRequest(page, Data.MyPending[0]!.Request_Code, 'My Pending')

  const save = async (name: string, press: string) => {
    // The wait is listed before the press, so it is already listening when the download starts.
    const [download] = await Promise.all([page.waitForEvent('download'), button(page, press).click()])
    expect(download.suggestedFilename()).toBe(name)
  }
  // The first two names contain .pdf but end on something else, so they are offered as downloads.
  // The third alone ends on it.
  for (const name of names.slice(0, 2)) await save(name, `Download ${name}`)
  await button(page, 'order.pdf.html').click()
  await expect(page.getByText("can't be shown as a picture")).toBeVisible()
  await save('order.pdf.html', 'Download')
  await button(page, 'Close').click()
  // Has to come before the last press, which does open a second page.
  expect(context.pages()).toEqual([page])
  await Promise.all([page.waitForEvent('popup'), button(page, 'order.pdf').click()])
})

test('a page that was open at a release opens its further screens with the new build', async ({
  page,
  plainPages,
  pageErrors,
}, testInfo) => {
  const host = await startHost(plainPages, testInfo.outputPath('next'))
  const openRetailers = () => button(page, 'Retailers').click()
  await page.goto(host.url)
  await submitLogin(page, 'bd')
  await openAllFunctions(page)
  await button(page, 'Villages').click()
  await button(page, 'Add Village').click()
  // Leaves an entry unsubmitted, which the question about restarting has to mention.
  await field(page, 'Village Name').fill('Navapur')
  await goHome(page)

  host.release()
  await openRetailers()
  // The s flag lets the pattern run across line breaks. Later leaves the old page running, so the
  // next press has to bring the question again.
  await answerBox(page, /new version.*This village isn't submitted. Restarting loses it./s, 'Later')
  await openRetailers()
  await Promise.all([page.waitForEvent('load'), answerBox(page, 'new version', 'Restart')])
  // The browser and the router log what was gone.
  pageErrors.length = 0
  await openRetailers()
  await expectScreen(page, 'Retailers')
  await host.close()
})
