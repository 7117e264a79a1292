import type { Locator, Page } from '@playwright/test'
import { financialYearText, getLFYMonths, monthSpanText } from '../../src/core/dates'
import { employeeByEmail } from '../../service/company'
import { applyFilter, pick } from '../steps/choices'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  goHome,
  signIn,
  test,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const LAST_YEAR = monthSpanText(getLFYMonths())

const table = (page: Page, name: string) => page.getByRole('table', { name, exact: true })
const within = (area: Locator, name: string) => area.getByRole('button', { name, exact: true })
const figureOf = (text = '') => Number(text.replace(/[,%]/g, ''))

/** Below the headings, the Total last. */
async function rowsOf(shown: Locator) {
  await expect(shown).toHaveAttribute('aria-busy', 'false')
  return shown
    .locator('tbody tr, tfoot tr')
    .evaluateAll((rows) => rows.map((row) => [...row.children].map((cell) => cell.textContent.trim())))
}

async function chooseYear(page: Page, year: 'Last' | 'Current') {
  await page.getByRole('radio', { name: `${year} Financial Year` }).click()
  await button(page, 'OK').click()
}

async function openLastYearsHistory(page: Page) {
  await button(page, 'Annual Incentive').click()
  await chooseYear(page, 'Last')
  await button(page, 'Incentive History').click()
  await expect(table(page, 'My earning')).toBeVisible()
}

async function expectBackOnLastYear(page: Page) {
  await button(page, 'Back').click()
  await expectScreen(page, 'Annual Incentive')
  await expect(page.getByText('You are referring to last FY data')).toBeVisible()
  await expect(page.getByText(LAST_YEAR)).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
}

/** Presses each heading twice: the rows turn over, and the Total stays what and where it was. */
async function expectSortable(shown: Locator) {
  const total = (await rowsOf(shown)).at(-1)
  for (const [place, title] of ['Earned Point', 'YTD Target Point', 'Achvd %'].entries()) {
    const directions = new Set<string | null>()
    for (let press = 0; press < 2; press++) {
      await within(shown, title).click()
      const direction = await shown
        .getByRole('columnheader', { name: title, exact: true })
        .getAttribute('aria-sort')
      const rows = await rowsOf(shown)
      expect(rows.pop()).toEqual(total)
      const figures = rows.map((row) => figureOf(row[place + 1]))
      expect(figures).toEqual(figures.toSorted((a, b) => (direction === 'ascending' ? a - b : b - a)))
      directions.add(direction)
    }
    expect(directions.size).toBe(2)
  }
}

test('a seller keeps his year through both histories, and the PAD dashboard keeps its own', async ({
  page,
}) => {
  await signIn(page, 'ti')
  await button(page, 'Annual Incentive').click()
  await button(page, 'OK').click()
  await answerBox(page, 'Select Year')
  await button(page, 'Close').click()
  await button(page, 'Select Financial Year').click()
  await chooseYear(page, 'Last')
  await expect(table(page, 'Goal ladder').getByText('Reached').first()).toBeVisible()
  await expectAccessible(page)
  const points = await page.getByRole('region', { name: 'Points' }).getByRole('definition').allTextContents()

  await button(page, 'Slab Information').click()
  await page.getByRole('tab', { name: 'DSO Reduction' }).click()
  await expect(table(page, 'DSO Reduction slabs').locator('td:first-child')).toHaveText([
    'I',
    'II',
    'III',
    'IV',
  ])
  await button(page, 'Close').click()
  await button(page, 'DSO by Month').click()
  await expect(table(page, 'DSO by month').getByRole('row').last()).toHaveText(/^APR\d+$/)
  await button(page, 'Close').click()

  await button(page, 'Incentive History').click()
  const months = table(page, 'My earning')
  await expect(months.locator('tbody tr')).toHaveCount(12)
  const [earned, target, achieved] = points
  expect((await rowsOf(months)).at(-1)).toEqual([
    'Total',
    earned,
    target,
    `${Math.round(figureOf(achieved))}%`,
    '',
  ])
  await expectAccessible(page)

  // A filter that was only looked at changes neither the screen nor its file.
  await button(page, 'Filter').click()
  await button(page, 'Close').click()
  const { Months } = await downloadWorkbook(button(page, 'Download'))
  expect(Months!.map(Object.values)).toEqual(
    (await rowsOf(months)).map(([name, ...figures]) => [name, ...figures.slice(0, 3).map(figureOf)]),
  )
  await expectSortable(months)

  await button(page, 'Information on JUNE').click()
  const products = table(page, 'Products')
  await pick(page, 'Product Category', 'Herbicides')
  await expect(products.locator('tfoot')).toBeVisible()
  const herbicides = (await rowsOf(products)).map((row) => figureOf(row[2]))
  expect(herbicides.pop()).toBe(herbicides.reduce((sum, earned) => sum + earned))
  await expectAccessible(page)
  await page.getByRole('searchbox').fill('e')
  await expect(products.locator('tfoot')).toBeHidden()
  await button(page, 'Close').click()

  await applyFilter(page, { 'From Month': getLFYMonths()[10]!.Title, 'To Month': getLFYMonths()[11]!.Title })
  await expect(months.locator('td:first-child')).toHaveText(['FEB', 'MAR', 'Total'])
  await page.getByRole('tab', { name: 'Team Earning' }).click()
  await expect(page.getByText('Nobody reports to you at this level')).toBeVisible()
  await expectBackOnLastYear(page)

  const historyRequest = async (opener: Locator) => {
    const [request] = await Promise.all([page.waitForRequest('**/GetPADHistroyList'), opener.click()])
    await expectScreen(page, 'PAD History')
    return request.postDataJSON()
  }
  const lastYear = { Selected_Financial_Year: 'LFY', From: '4', To: '3', Initiative_Name: 'NA' }
  expect(await historyRequest(button(page, 'PAD History'))).toMatchObject(lastYear)
  await expectBackOnLastYear(page)

  await historyRequest(button(page, 'PAD History'))
  await goHome(page)
  await button(page, 'PAD Tracking').click()
  expect(await historyRequest(page.getByRole('button', { name: /History/ }).first())).toMatchObject({
    Selected_Financial_Year: 'CFY',
  })

  await goHome(page)
  await button(page, 'Annual Incentive').click()
  await chooseYear(page, 'Current')
  await expect(page.getByText(`FY ${financialYearText('CFY')}`)).toBeVisible()
})

test("a manager drills down to a seller's own points, under a Total of all members", async ({
  page,
  phoneOf,
  service,
}) => {
  test.slow()
  const seller = await phoneOf('ti')
  await openLastYearsHistory(seller)
  const own = table(seller, 'My earning')
  const ownMonths = await rowsOf(own)
  await within(own, 'SEPT').click()
  await expect(within(own, 'SEPT')).toBeHidden()
  const ownProducts = await rowsOf(own)
  await seller.context().close()

  await signIn(page, 'rsm')
  await openLastYearsHistory(page)
  await page.getByRole('tab', { name: 'Team Earning' }).click()
  const team = table(page, 'Team earning')
  const trail = page.getByRole('navigation', { name: 'Team earning trail' })
  await expect(team).toBeVisible()
  await expect(button(page, 'Manager')).toBeDisabled()
  await expectAccessible(page)

  const members = await rowsOf(team)
  const total = members.pop()!
  for (const place of [1, 2])
    expect(figureOf(total[place])).toBe(members.reduce((sum, row) => sum + figureOf(row[place]), 0))
  await expectSortable(team)
  await button(page, 'Lowest achieved first').click()
  await expect(team.getByRole('columnheader', { name: 'Achvd %' })).toHaveAttribute('aria-sort', 'ascending')

  const { name } = employeeByEmail(service.company, 'ti@tova.example')!
  await within(team, name).click()
  await expect.poll(() => rowsOf(team)).toEqual(ownMonths)
  await team.locator('tfoot').getByText('Total').click()
  await within(team, 'SEPT').click()
  await expect(trail).toHaveText(`Employees>${name}>SEPT`, { useInnerText: false })
  expect(await rowsOf(team)).toEqual(ownProducts)
  await expectSortable(team)

  await within(trail, 'Employees').click()
  await within(team, 'Total').click()
  await expect(team.locator('tbody tr')).toHaveCount(12)
  expect((await rowsOf(team)).at(-1)).toEqual([...total, ''])

  // A filter whose load fails leaves the rows, and the months that they are of.
  await page.route('**/getTeamEarning', (route) => route.fulfill({ json: { Code: 300, Data: 'Not now' } }))
  await applyFilter(page, { 'From Month': getLFYMonths()[1]!.Title })
  await answerBox(page, 'Not now')
  await expect(page.getByText(LAST_YEAR)).toBeVisible()
  await expect(team.locator('tbody tr')).toHaveCount(12)
})
