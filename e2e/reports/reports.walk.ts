/*
 * Walks through the sales, product, account, order and forecast reports as several roles, and
 * checks that screen, table, download and request agree with one another. Figures seen in one
 * place are kept and compared with the next, such as the dashboard's sales with the totals of two
 * reports. requestsTo records what the page sends, so a test can also prove that a step sent
 * nothing; it has to be called before the step it watches. readTable needs a report tab on show
 * and leaves it as it was.
 */
import type { Page } from '@playwright/test'
import { formatKgOrL } from '../../src/core/money'
import { applyFilter, pick, selectField } from '../steps/choices'
import { customersOfAccount, openPortfolio } from '../steps/customerSteps'
import {
  PHONE,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  openMenu,
  signIn,
  test,
  tile,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

/**
 * Keyed by the captions of the filter's fields, from the widest level down to the territory.
 */
const NIPHAD = { State: 'Maharashtra', Region: 'Nashik Region', Territory: 'Niphad' }

/**
 * Exact, because a name otherwise matches any tab whose caption contains it.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
const charts = (page: Page) => page.locator('figure svg')
const orderLines = (page: Page) => page.getByRole('list', { name: 'Order lines' }).getByRole('listitem')
/**
 * Changes only the part after the # sign, so the page moves to another screen without reloading
 * and keeps its state. The address is passed in as an argument because the inner function runs in
 * the browser, where this file's variables do not exist.
 */
const openAddress = (page: Page, hash: string) => page.evaluate((hash) => void (location.hash = hash), hash)

/** What is sent to the path from now on. */
function requestsTo(page: Page, path: string) {
  // The array is returned at once and goes on filling as requests leave, so a caller reads it
  // after the step in question. Listening on the context covers its other pages too. The path must
  // end the address, so GetPerformance does not also catch GetPerformanceFile.
  const requests: Record<string, string>[] = []
  page.context().on('request', (sent) => sent.url().endsWith(path) && requests.push(sent.postDataJSON()))
  return requests
}

/** Opens the table of the tab on show, and gives its rows, the headers first. */
async function readTable(page: Page) {
  await button(page, 'Show Table').click()
  const rows = page.getByRole('dialog').getByRole('row')
  // evaluateAll does not wait and gives an empty list when no row is there yet, so the first row
  // is awaited.
  await expect(rows.first()).toBeVisible()
  await expectAccessible(page)
  const texts = await rows.evaluateAll((rows) =>
    rows.map((row) => [...row.children].map((cell) => cell.textContent.trim())),
  )
  await button(page, 'Close').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  return texts
}

/**
 * Reads the second column of the row labelled TOTAL, so "1,234.50" gives 1234.5. A table without
 * that row makes the test fail here.
 */
const totalIn = (table: string[][]) =>
  Number(table.find(([label]) => label === 'TOTAL')![1]!.replaceAll(',', ''))

// Each test in the loop is registered once for each size. The width in its title keeps the titles
// apart, which Playwright requires.
for (const viewport of [PHONE, TABLET]) {
  test(`a seller goes from his dashboard through the reports at ${viewport.width}`, async ({
    page,
    service,
  }) => {
    const dashboards = requestsTo(page, 'Dashboard/GetDashboard')
    const products = requestsTo(page, 'ProductPerformance/GetPerformance')
    await page.setViewportSize(viewport)
    await signIn(page, 'ti')
    await button(page, 'Home').click()
    await expect(tile(page, 'SALES')).toContainText('Act')
    // The tile's text holds more than one figure; the pattern takes the one after "Act", so "Act
    // 12.5" gives 12.5. The totals of two reports are held against it below.
    const sold = Number(/Act\s([\d.]+)/.exec((await tile(page, 'SALES').textContent())!)![1])
    for (const [period, name, title] of [
      ['YTD', 'SALES', 'Sales'],
      ['MTD', 'DUES', 'Dues'],
    ] as const) {
      await page.getByRole('tab', { name: period }).click()
      await tile(page, name).click()
      await expectScreen(page, title)
      await button(page, 'Back').click()
      await expectScreen(page, 'Dashboard')
    }
    // Two periods, two tiles and the ways back were all served by one request, so the dashboard
    // must keep what it has loaded.
    expect(dashboards).toHaveLength(1)

    await openMenu(page, 'Performance Reports', 'Sales Performance')
    await expectScreen(page, 'Sales Performance')
    await expect(charts(page)).toHaveCount(3)
    await expect(page.locator('#LineBarChart .chart')).toHaveAccessibleName(/^Apr: Sales /)
    await expectAccessible(page)
    const sales = await readTable(page)
    // The header row is compared in full. The object form checks only the first cell of the next
    // row, whose figures may vary.
    expect(sales.slice(0, 2)).toMatchObject([['Month', 'Sales', 'Target', 'Last FY Sales'], { 0: 'Apr' }])
    // The tile may show fewer decimals than the table, so a difference below 0.5 passes.
    expect(totalIn(sales)).toBeCloseTo(sold, 0)
    for (const name of ['Collections', 'Returns']) {
      await tab(page, name).click()
      // The header, twelve months and the total make 14 rows.
      expect(await readTable(page)).toHaveLength(14)
    }

    await openMenu(page, 'Performance Reports', 'Product Performance')
    await expect(page.getByText('Crop Protection · Nashik')).toBeVisible()
    // It opens on this line, which a second press leaves out again.
    await applyFilter(page, { 'Line of Business': 'Crop Protection' })
    await expect(page.getByText('All lines · Nashik')).toBeVisible()
    await expect(charts(page)).toHaveCount(1)
    // With the line filter lifted, the products' total must come to the dashboard's sales, as the
    // months' total did.
    expect(totalIn(await readTable(page))).toBeCloseTo(sold, 0)
    await tab(page, 'Quantity').click()
    await expect(page.getByText('Nos in KG / L / Pcs')).toBeVisible()
    const { code } = service.company.categories.find(({ name }) => name === 'Fungicides')!
    await applyFilter(page, { 'Product Category': 'Fungicides' })
    await expect(page.getByText(/ · Fungicides$/)).toBeVisible()
    await applyFilter(page, { 'Product Category': 'Please Select..' })
    const year = {
      TerritoryCode: '1001',
      FromMonth: '4',
      ToMonth: '3',
      Divider: '100000',
      Employee_Role: 'TI',
    }
    // The whole list is compared, so no extra request may occur. The four are the opening, the
    // lifted line, the chosen category and its removal, which sends NA again. Switching to
    // Quantity added none, so that tab works from figures already loaded.
    await expect
      .poll(() => products)
      .toEqual([
        { ...year, LOB: '01', ProductCategory: 'U' },
        ...['NA', code, 'NA'].map((ProductCategory) => ({ ...year, LOB: '01,02,05', ProductCategory })),
      ])

    await openPortfolio(page, customersOfAccount(service, 'ti')[0]!)
    await button(page, 'Sales and Collections').click()
    await expectScreen(page, 'Sales and Collections')
    expect((await readTable(page)).slice(-2).map(([label]) => label)).toEqual(['Total', '% Curr Sales'])
    await tab(page, 'Trend Reports').click()
    await button(page, 'Request Trend Report').click()
    // Setting the end date gives the start date the same day, so the range cannot run backwards.
    // The end is then moved on to the service's today.
    await page.getByLabel('To Date').fill('2024-05-01')
    await expect(page.getByLabel('From Date')).toHaveValue('2024-05-01')
    await page.getByLabel('To Date').fill(service.company.today)
    await button(page, 'Submit').click()
    await answerBox(page, 'Request Submited')
    await expect(page.locator('#idRequestReportTable')).toContainText('Request processing in SAP')
    await expectAccessible(page)

    // The screen is left and opened again, after which the requested report can be downloaded.
    await button(page, 'Back').click()
    await button(page, 'Sales and Collections').click()
    await tab(page, 'Trend Reports').click()
    expect((await downloadWorkbook(button(page, 'Download'))).Sales).not.toEqual([])
  })

  test(`a manager narrows to a territory and downloads its accounts and orders at ${viewport.width}`, async ({
    page,
    service,
  }) => {
    await page.setViewportSize(viewport)
    await signIn(page, 'zm')
    await openMenu(page, 'Performance Reports', 'Account Summary')
    await expect(page.locator('#accountsummary_os')).toHaveText(/^[\d.]+ C$/)
    await applyFilter(page, NIPHAD)
    await expect(page.getByText('All lines · Niphad')).toBeVisible()
    await expect(charts(page)).toHaveCount(1)
    // The figure is kept as text, since the Non-due tab has to repeat it exactly in its own
    // element.
    const outstanding = await page.locator('#accountsummary_os').innerText()
    await tab(page, 'Non-due').click()
    await expect(page.locator('#accountsummary_os2')).toHaveText(outstanding)
    await expectAccessible(page)

    // The expected accounts come from the service's own data, independent of the filter under
    // test.
    const customers = customersOfAccount(service, 'zm').filter(
      ({ territory }) => territory.title === 'Niphad',
    )
    const codes = customers.map(({ code }) => code)
    // Takes the first sheet whatever its name.
    const [accounts = []] = Object.values(await downloadWorkbook(button(page, 'Download')))
    // Both sides are sorted, so only the set of codes counts and not its order. The total row has
    // "Total" in the code column and so is expected with them.
    expect(accounts.map((row) => row['Customer Code']).sort()).toEqual([...codes, 'Total'].sort())

    await goHome(page)
    await button(page, 'Order Tracking').click()
    await expect(page.getByText('Level: ZONE')).toBeVisible()
    await applyFilter(page, NIPHAD)
    await expect(page.getByText('Level: TERRITORY')).toBeVisible()
    await expectAccessible(page)
    const lines = (await downloadWorkbook(button(page, 'Download')))['Order Tracking']!
    // pop removes the total row from the array as well as reading it, so from here on lines holds
    // order lines only. The lengths and counts below depend on that.
    const { 'Qty (kg / L)': ordered } = lines.pop()!
    await expect(page.getByText(`Qty: ${formatKgOrL(Number(ordered))}`)).toBeVisible()
    // The list states its full length on each row, which holds even if only some rows are drawn.
    await expect(orderLines(page).first()).toHaveAttribute('aria-setsize', String(lines.length))
    // Each order must belong to one of the territory's customers. The reverse is not asked: a
    // customer may have no order, and one may have several.
    expect(codes).toEqual(expect.arrayContaining(lines.map((row) => row['Customer Code'])))

    const material = String(lines.at(-1)!.Material)
    // Searched in capitals, so the search must ignore case. The rows left are as many as the
    // download has for that material.
    await page.getByRole('searchbox').fill(material.toUpperCase())
    await expect(orderLines(page)).toHaveCount(lines.filter(({ Material }) => Material === material).length)
    await button(page, 'Counts').click()
    // The second footer cell counts all the lines, although the search is still on and the list is
    // shortened.
    await expect(page.getByRole('dialog').locator('tfoot td').nth(1)).toHaveText(String(lines.length))
    await button(page, 'Close').click()

    await button(page, 'Send E-mail').click()
    await page.getByLabel('Email').fill('depot@')
    await button(page, 'Send').click()
    await expect(page.getByText('Please enter a valid e-mail address.')).toBeVisible()
    await page.getByLabel('Email').fill('depot@tova.example')
    await button(page, 'Send').click()
    await answerBox(page, 'Status : The report has been sent to depot@tova.example.')
    // The list must match in length, so the refused "depot@" sent nothing and the good address
    // received one mail.
    expect(service.accounts.mailbox).toMatchObject([{ to: 'depot@tova.example' }])
  })
}

test("order tracking's filter empties the dates that it refuses, and lists one territory's customers", async ({
  page,
  service,
}) => {
  const requests = requestsTo(page, 'OrderTracking/GetOrderTracking')
  await signIn(page, 'rsm')
  await button(page, 'Order Tracking').click()
  await expect(orderLines(page).first()).toBeVisible()
  await button(page, 'Filter').click()
  await pick(page, 'Order Status', 'Completed')
  await expect(page.getByLabel('From Date')).toHaveValue('')
  // A start more than a month back is refused for completed orders, and the field is emptied, not
  // left with the bad date. An end in the future fares the same.
  await page.getByLabel('From Date').fill('2020-01-01')
  await answerBox(page, 'For completed Orders data available only till One Month')
  await expect(page.getByLabel('From Date')).toHaveValue('')
  await page.getByLabel('To Date').fill('2999-01-01')
  await answerBox(page, 'date cannot be greaterthen todays date')
  await expect(page.getByLabel('To Date')).toHaveValue('')

  const customer = customersOfAccount(service, 'ti')[0]!
  // The territory comes before the customer, because changing it sets the customer back to All, as
  // the end of this test shows.
  await pick(page, 'Territory', 'Nashik')
  await pick(page, 'Customer', customer.name)
  await button(page, 'Apply').click()
  await expect(page.getByText('Level: CUSTOMER')).toBeVisible()
  // Both emptied dates are sent as NA, so neither refused day reaches the service.
  expect(requests.at(-1)).toMatchObject({
    So_Status: '2',
    So_Date_From: 'NA',
    So_Date_To: 'NA',
    Customer_Code: customer.code,
  })

  await button(page, 'Filter').click()
  await pick(page, 'Territory', 'Niphad')
  await expect(selectField(page, 'Customer')).toHaveText('All')
})

test("no other territory's accounts stand under the name of the customer for whom they were opened", async ({
  page,
  service,
}) => {
  const customer = customersOfAccount(service, 'zm').find(({ territory }) => territory.title !== 'Niphad')!
  // Looked for in the page header alone, since the customer's name may also stand in the filter.
  const subtitle = page.locator('.page-header').getByText(customer.name)
  await signIn(page, 'zm')
  const requests = requestsTo(page, 'AccountSummary/GetPerformance')
  await openAddress(page, `/AccountSummary/${customer.code}`)
  await expect(subtitle).toBeVisible()
  await button(page, 'Filter').click()
  await expect(selectField(page, 'Customer')).toHaveText(customer.name)
  await button(page, 'Apply').click()
  // Two requests, one from opening the address and one from Apply with nothing changed. Both must
  // carry the customer, or the second would show other accounts under his name.
  await expect
    .poll(() => requests.map(({ CustomerCode }) => CustomerCode))
    .toEqual([customer.code, customer.code])

  await applyFilter(page, NIPHAD)
  await expect(page.getByText('All lines · Niphad')).toBeVisible()
  await expect(subtitle).toBeHidden()
  // A figure that does not start with a bare 0 shows that the territory's accounts were really
  // loaded, not merely that the name has gone.
  await expect(page.locator('#accountsummary_OverDues')).not.toHaveText(/^0 /)

  await button(page, 'Filter').click()
  // Reset goes back to the customer in the address and not to an empty filter.
  await button(page, 'Reset').click()
  await expect(selectField(page, 'Customer')).toHaveText(customer.name)
  await button(page, 'Apply').click()
  await expect(subtitle).toBeVisible()
})

test("a customer's report that fails leaves no other's figures, and no odd reply breaks the page", async ({
  page,
  service,
}) => {
  const [first, second] = customersOfAccount(service, 'ti')
  await signIn(page, 'ti')
  for (const [screen, path] of [
    ['LastFYSalesData', 'CustomerTrendReport'],
    ['AccountSummary', 'AccountSummary'],
  ]) {
    // The first customer's report must be on show before the second is opened; otherwise there
    // would be no old figures that could wrongly stay.
    await openAddress(page, `/${screen}/${first!.code}`)
    await expect(page.getByText(first!.name)).toBeVisible()
    // Fails a single request only, so Try Again gets through to the service.
    await page.context().route(`**/${path}/GetPerformance`, (route) => route.abort(), { times: 1 })
    await openAddress(page, `/${screen}/${second!.code}`)
    await expect(button(page, 'Try Again')).toBeVisible()
    await expect(charts(page)).toHaveCount(0)
    await button(page, 'Try Again').click()
    await expect(page.getByText(second!.name)).toBeVisible()
  }

  // Stands in for the service with a well-formed reply of code 200 around any data. Unlike the
  // route above it has no limit, so it holds until the test ends.
  const answer = (path: string, Data: unknown) =>
    page.context().route(`**/${path}`, (route) => route.fulfill({ json: { Code: 200, Data } }))
  // The loop ended on Account Summary, whose Download is used here. Such a reply must bring up the
  // box and not be opened as a file.
  await answer('AccountSummary/GetPerformanceFile', 'javascript:alert(1)')
  await button(page, 'Download').click()
  await answerBox(page, 'The file has no web address.')

  // Sales have two months, the target only April and last year nothing. So May reads 1.25 and two
  // blanks, and the totals are 2.50, 1.25 and 0.00: a missing point is blank in its row and counts
  // as nothing in the sum. The reply has no returns at all, so that tab must say so in place of a
  // chart and a table.
  const points = ['Apr', 'May'].map((Label) => ({ Label, Value: 1.25 }))
  await answer('SalesPerformance/GetPerformance', { Actual_Sales: points, AOPB: points.slice(0, 1) })
  await openMenu(page, 'Performance Reports', 'Sales Performance')
  expect((await readTable(page)).slice(2)).toEqual([
    ['May', '1.25', '', ''],
    ['TOTAL', '2.50', '1.25', '0.00'],
  ])
  await tab(page, 'Returns').click()
  await expect(page.getByText('No figures to draw').first()).toBeVisible()
  await button(page, 'Show Table').click()
  await expect(page.getByText('No figures for this selection')).toBeVisible()
})

test('the forecast report follows month and level; the samples are for Support alone', async ({
  page,
  phoneOf,
}) => {
  const requests = requestsTo(page, '/AdhocReport')
  await signIn(page, 'zm')
  await expect(button(page, 'Sales against AOPB')).toHaveCount(0)
  await button(page, 'Forecast Report').click()
  await expect(page.getByText('Values In Crores')).toBeVisible()
  await expectAccessible(page)
  // With the last row in view the first one has scrolled away, while the column heading must stay
  // visible above the figures.
  await page.getByRole('row').last().scrollIntoViewIfNeeded()
  await expect(page.getByRole('row').nth(1)).not.toBeInViewport()
  await expect(page.getByRole('columnheader', { name: 'Product' })).toBeInViewport()
  await button(page, 'Filter').click()
  await selectField(page, 'Month').click()
  // Matched by its beginning, so the caption may go on after the month's name.
  await page.getByRole('radio', { name: /^January/ }).click()
  await pick(page, 'Region', 'Nashik Region')
  await button(page, 'Apply').click()
  await expect(page.getByText('Values In Lakhs')).toBeVisible()
  await expect(page.locator('.report-table tfoot')).toHaveText(/^Total\s*\d+,\d{3}/)
  // Narrowing to a region also changes the unit from crores to lakhs. The request must carry
  // January as 1 and include the region's territory 1001.
  expect(requests.at(-1)).toMatchObject({
    Current_Month: '1',
    Conversion: 'KGLTR',
    Territory: expect.stringContaining('1001'),
  })

  await openMenu(page, 'Performance Reports', 'Scheme Performance')
  await expect(page.getByText('There are no scheme figures')).toBeVisible()

  // A second signed-in role on a page of its own, so the manager's session is left alone.
  const support = await phoneOf('support')
  await button(support, 'Sales against AOPB').click()
  await expect(support.getByText('These figures are samples')).toBeVisible()
  // The same tile stands three times at first and once under MTD, so the count shows that the tab
  // really switched.
  await expect(tile(support, 'Agri Equipment')).toHaveCount(3)
  await tab(support, 'MTD').click()
  await expect(tile(support, 'Agri Equipment')).toHaveCount(1)
  await expectAccessible(support)
})

test('a seller outside the first line of business is led to his own products', async ({ page }) => {
  const notice = page.getByText('This report opens on a line that is not yours')
  await signIn(page, 'ti_ibex')
  await openMenu(page, 'Performance Reports', 'Product Performance')
  await expect(notice).toBeVisible()
  // An empty choice just applies the filter as it stands. That is enough to replace the opening
  // line by the seller's own, which brings a chart and removes the notice.
  await applyFilter(page, {})
  await expect(charts(page)).toHaveCount(1)
  await expect(notice).toBeHidden()
})
