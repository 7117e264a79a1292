/*
 * Two walks through the stock screens in a browser, the first signed in as 'ti', the second as
 * 'ds'. The expected figures come from the same `service` objects that the walks change, so a new
 * figure on the page proves a new read. `line` replaces the answer of a named service call until
 * it is set back to undefined. Filters, ticks and results stay from step to step and from visit to
 * visit, and many checks rest on that, so the steps can't be reordered or run alone.
 */
import type { Page } from '@playwright/test'
import { formatNumber } from '@/core/money'
import { applyFilter, pick, selectField } from '../steps/choices'
import { orderSample, pickCustomer } from '../steps/newOrderSteps'
import { cutBeforeService, test } from '../steps/syncSteps'
import {
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
  rowOf,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const searchProducts = (page: Page, text: string) =>
  page.getByRole('searchbox', { name: 'Search products' }).fill(text)
const firstRow = (page: Page, list = 'Stock Status') => rowOf(page, list, '').first()
const productDialog = (page: Page) => page.getByRole('dialog', { name: 'Select Products' })

/**
 * The name is searched for first, and the exact match then leaves out products whose longer names
 * contain this one. The click toggles: on a product that is already ticked it takes the tick off,
 * which the first walk uses.
 */
async function tick(page: Page, name: string) {
  await productDialog(page).getByRole('searchbox').fill(name)
  await page.getByRole('checkbox', { name, exact: true }).click()
}

test('a seller sees the same stock on his order, in the stock lists, their download and the near search', async ({
  page,
  service,
}) => {
  const { company } = service
  const { customer } = orderSample(service)
  const { depot } = customer
  // Membership counts, not quantity: a material with a current stock of 0 still belongs to `held`,
  // so zeroing `soldOut` below doesn't change the number of items expected on the screen.
  const held = [...company.materials.values()].filter(
    ({ lob, code }) => lob === '01' && depot.stock.has(code),
  )
  const old = held.filter(({ code }) => depot.stock.get(code)!.nearExpiry)
  const pack = old.find(({ unit }) => unit === 'L')!
  const { current, transit, pending, nearExpiry } = depot.stock.get(pack.code)!
  const litres = (figure: number) => `${formatNumber(figure)} L`
  const soldOut = held.find((other) => other !== pack && !old.includes(other))!
  // Emptied in every depot, not only the customer's: a single depot within reach that still held
  // some would answer the near search, and the message for a product without stock wouldn't come.
  for (const { stock } of company.depots.values())
    if (stock.has(soldOut.code)) stock.get(soldOut.code)!.current = 0

  await signIn(page, 'ti')
  await pickCustomer(page, customer.name)
  await searchProducts(page, pack.name)
  await expect(rowOf(page, 'Products', pack.name)).toContainText(`Stock ${formatNumber(current)} `)

  await openMenu(page, 'Stock Check', 'Check Stock Status')
  await expectScreen(page, 'Stock Status')
  await expect(page.getByText(`${held.length} items`)).toBeVisible()
  await expectAccessible(page)
  // Capitals and a trailing space must not matter to the search. The array makes toHaveText demand
  // exactly one row, so a search that let others through would fail.
  await searchProducts(page, `${pack.name.toUpperCase()} `)
  await expect(rowOf(page, 'Stock Status', '')).toHaveText([
    `${pack.name}${depot.title}Current ${litres(current)}Transit ${litres(transit)}Pending ${litres(pending)}`,
  ])

  const { category } = pack.product
  const ofCategory = held.filter(({ product }) => product.category === category)
  await searchProducts(page, '')
  await pick(page, 'Product Category', category.name)
  await expect(firstRow(page)).toHaveAttribute('aria-setsize', String(ofCategory.length))
  const { 'Stock Status': sheet } = await downloadWorkbook(button(page, 'Download'))
  // Compared as a map from product name to current stock, so the order of the rows in the sheet is
  // free.
  expect(Object.fromEntries(sheet!.map((row) => [row.Product, row['Current Stock']]))).toEqual(
    Object.fromEntries(ofCategory.map(({ name, code }) => [name, depot.stock.get(code)!.current])),
  )

  await openMenu(page, 'Stock Check', 'Old Stock Status')
  await expect(firstRow(page, 'Old Stock Status')).toHaveAttribute('aria-setsize', String(old.length))
  await searchProducts(page, pack.name)
  await expect(firstRow(page, 'Old Stock Status')).toContainText(`Near expiry ${litres(nearExpiry)}`)
  await expect(button(page, 'Download')).toBeHidden()

  await openMenu(page, 'Stock Check', 'Search Near Reach')
  await expect(page.getByText(/^Select products to see/)).toContainText(customer.territory.vessaDepot.title)
  await button(page, 'Select Products').click()
  // OK without a tick brings a message and leaves the dialog open, which is why the ticks follow
  // without opening it again.
  await button(page, 'OK').click()
  await answerBox(page, 'Please select Products')
  await tick(page, pack.name)
  await tick(page, soldOut.name)
  await productDialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(rowOf(page, pack.name, depot.title)).toHaveText(depot.title + litres(current))
  await expect(page.getByText('No depot within reach holds this product.')).toHaveCount(1)
  await expectAccessible(page)

  // Ticks count however the dialog is left, but only for the next search.
  await button(page, 'Select Products').click()
  // `soldOut` is still ticked from the search above, so this click unticks it. Close runs no
  // search, hence the old message stays at one; Apply then searches for `pack` alone and the
  // message goes.
  await tick(page, soldOut.name)
  await button(page, 'Close').click()
  await expect(page.getByText('No depot within reach holds this product.')).toHaveCount(1)
  const depots = `${depot.title}, ${customer.territory.vessaDepot.title}`
  await button(page, 'Filter').click()
  await expect(selectField(page, 'Depot')).toHaveText(depots)
  await button(page, 'Apply').click()
  await expect(rowOf(page, pack.name, depot.title)).toBeVisible()
  await expect(page.getByText('No depot within reach holds this product.')).toHaveCount(0)
  await expect(page.locator('.page-header').getByText(depots)).toBeVisible()
  // The products are now those of the line that the filter has shown.
  const materials = page.waitForRequest('**/GetProductMaterialByLOB_PG')
  await button(page, 'Select Products').click()
  expect((await materials).postDataJSON()).toMatchObject({ LOB: '01' })
  await button(page, 'Close').click()

  await button(page, 'Filter').click()
  await expect(selectField(page, 'Depot')).toBeDisabled()
  await pick(page, 'Line of Business', 'Vessa')
  await expect(selectField(page, 'Depot')).toHaveText(customer.territory.vessaDepot.title)
  await button(page, 'Apply').click()
  await button(page, 'Select Products').click()
  await tick(page, [...company.materials.values()].find(({ lob }) => lob === '05')!.name)
  await button(page, 'Clear').click()
  await button(page, 'OK').click()
  await answerBox(page, 'Please select product first')
  await expect(productDialog(page)).toBeHidden()

  // The near search's dialog has left no trace in this one.
  await openMenu(page, 'Stock Check', 'Check Stock Status')
  await expect(selectField(page, 'Product Category')).toHaveText(category.name)
  await applyFilter(page, { 'Line of Business': 'Vessa' })
  await expect(firstRow(page)).toContainText(customer.territory.vessaDepot.title)
  await expect(selectField(page, 'Product Category')).toHaveText('All')

  // All his depots are still on offer beside the one that he searched from last.
  await openMenu(page, 'Stock Check', 'Search Near Reach')
  await button(page, 'Filter').click()
  await expect(selectField(page, 'Depot')).toHaveText(customer.territory.vessaDepot.title)
  await pick(page, 'Depot', depots)
  await button(page, 'Apply').click()
  // The search is refused for want of products, but the depots are taken over all the same, as the
  // header shows.
  await answerBox(page, 'Please select product first')
  await expect(page.locator('.page-header').getByText(depots)).toBeVisible()
})

test('a director chooses zones and depots, and a failed read changes nothing', async ({
  page,
  service,
  line,
}) => {
  const { zone, depot } = [...service.company.territories.values()].at(-1)!
  const { first } = orderSample(service)
  await page.setViewportSize(TABLET)
  await signIn(page, 'ds')

  line.GetStockCheckData = cutBeforeService
  await openMenu(page, 'Stock Check', 'Check Stock Status')
  await expect(page.getByText('The stock could not be read')).toBeVisible()
  line.GetStockCheckData = undefined
  await button(page, 'Try Again').click()
  await expect(firstRow(page)).toBeVisible()

  await applyFilter(page, { Zone: zone.title, Depot: depot.title })
  // Counts the rows without the depot's title. An empty list gives 0 as well, so the check of the
  // first row further down belongs to this one.
  await expect(rowOf(page, 'Stock Status', '').filter({ hasNotText: depot.title })).toHaveCount(0)
  // A refusal inside an ordinary answer, unlike the cut connection above. The message is shown,
  // the category falls back to the one that was last read, and the rows stay.
  line.GetStockCheckData = (_request, response) =>
    void response.json({ Code: 300, Data: 'Stock is being counted.' })
  await pick(page, 'Product Category', 'Herbicides')
  await answerBox(page, 'Stock is being counted.')
  await expect(selectField(page, 'Product Category')).toHaveText('All')
  await expect(firstRow(page)).toContainText(depot.title)

  // Nobody has pressed for the reading of the next visit.
  await openMenu(page, 'Stock Check', 'Old Stock Status')
  await expect(firstRow(page, 'Old Stock Status')).toBeVisible()
  await openMenu(page, 'Stock Check', 'Check Stock Status')
  await expect(page.getByText('This is the stock of ')).toBeVisible()
  // Checked after the text above has appeared, since a count of 0 would pass at once while the
  // read was still running.
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  await expect(firstRow(page)).toContainText(depot.title)
  line.GetStockCheckData = undefined
  // 7654, 5432 and 3210 are set one after the other, each before another way of reading again: Try
  // Again, a new visit to this list, a new visit to the near search.
  for (const stock of depot.stock.values()) stock.current = 7654
  await button(page, 'Try Again').click()
  await expect(firstRow(page)).toContainText('7,654')
  for (const stock of depot.stock.values()) stock.current = 5432
  await openMenu(page, 'Stock Check', 'Old Stock Status')
  await openMenu(page, 'Stock Check', 'Check Stock Status')
  await expect(firstRow(page)).toContainText('5,432')
  await expect(firstRow(page)).toContainText(depot.title)

  await openMenu(page, 'Stock Check', 'Search Near Reach')
  await expectScreen(page, 'Search Near Reach')
  await applyFilter(page, { Depot: 'Please Select..' })
  await answerBox(page, 'Please select Depot first')
  await expect(page.getByRole('dialog')).toBeHidden()
  await button(page, 'Select Products').click()
  await tick(page, first)
  // The tick of `first` outlives this refusal: once zone and depot are applied, the product's
  // heading appears without opening the product dialog again.
  await button(page, 'OK').click()
  await answerBox(page, 'Please select Depot first')
  await pick(page, 'Zone', zone.title)
  await pick(page, 'Depot', depot.title)
  await button(page, 'Apply').click()
  await expect(page.getByRole('heading', { name: first })).toBeVisible()
  await expect(page.locator('.page-header').getByText(depot.title)).toBeVisible()
  await expect(rowOf(page, first, depot.title)).toContainText('5,432')
  for (const stock of depot.stock.values()) stock.current = 3210
  await openMenu(page, 'Stock Check', 'Old Stock Status')
  await openMenu(page, 'Stock Check', 'Search Near Reach')
  await expect(rowOf(page, first, depot.title)).toContainText('3,210')
})
