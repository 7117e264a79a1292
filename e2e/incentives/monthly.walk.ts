import type { Locator, Page } from '@playwright/test'
import { getLFYMonthsToCurrentMonth } from '@/core/dates'
import { formatAmount, formatRupees } from '@/core/money'
import { employeeByEmail } from '../../service/company'
import { addressOf } from '../../service/testing/testService'
import { applyFilter, selectField } from '../steps/choices'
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
import { downloadWorkbook } from '../steps/workbooks'

const figure = (within: Page | Locator, label: string) => within.locator(`dt:text-is("${label}") + dd`)
const amountIn = async (shown: Locator) => Number((await shown.innerText()).replace(/[^\d.-]/g, ''))
const rowsOf = (page: Page, table: string) =>
  page.getByRole('table', { name: table }).locator('tbody tr, tfoot tr')
const working = (page: Page) => page.getByRole('dialog', { name: /^Slab Working/ })
const close = (dialog: Locator) => dialog.getByRole('button', { name: 'Close' }).click()

const MONTHS = getLFYMonthsToCurrentMonth().map(({ Title }) => Title)
const short = (title: string) => title.replace(/^(...)\w*/, '$1')

test('a seller makes a higher collection his goal, and his manager finds the same pay', async ({
  page,
  service,
  phoneOf,
}) => {
  test.slow()
  const seller = employeeByEmail(service.company, addressOf('ti'))!
  await signIn(page, 'ti')
  await button(page, 'Monthly Incentive').click()
  const total = await figure(page, 'Total Incentive Earned').innerText()
  const target = await figure(page, 'Collection Target *').innerText()
  const collection = await amountIn(figure(page, 'Overall Collection *'))
  await expect(page.getByRole('img', { name: /% achieved$/ }).locator('svg')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Slab Working').click()
  await expect(figure(working(page), 'Total Incentive Earned')).toHaveText(total)
  await expect(working(page).locator('img').first()).toHaveJSProperty('naturalWidth', 192)
  const lines = await working(page).locator('.working').allInnerTexts()
  await expectAccessible(page)
  await close(working(page))

  await button(page, 'Calculator').click()
  const revised = figure(page, 'Revised Total Incentive')
  const loaded = await revised.innerText()
  expect(loaded).toBe(total)
  await button(page, 'Plus').click()
  await expect(page.getByRole('radio', { checked: true })).toContainText(formatAmount(collection + 1))
  await button(page, 'Minus').click()
  await expect(revised).toHaveText(loaded)

  const slider = page.getByRole('slider')
  await slider.fill('0')
  await expect(revised).toHaveText('₹0.00')
  await expect(page.getByText('No slab holds this net collection')).toBeVisible()
  await button(page, 'Set Goal').click()
  await answerBox(page, 'must be above 0')

  // Early in a month the slider ends at 50 lakhs, which is still slabs ahead.
  const goal = Math.floor(Number(await slider.getAttribute('max')))
  await slider.fill(String(goal))
  await expect(page.getByText(/^₹\d+ per lakh$/)).toBeVisible()
  expect(lines[0]).not.toContain((await page.getByText(/^₹\d+ per lakh$/).innerText()).split(' ')[0] + ' ')
  await expectAccessible(page)
  await button(page, 'Set Goal').click()
  await answerBox(page, 'Goal updated Successfully')

  await button(page, 'Back').click()
  await expect(figure(page, 'My Collection Goal *')).toHaveText(formatAmount(goal))
  await page.reload()
  await expect(figure(page, 'My Collection Goal *')).toHaveText(formatAmount(goal))
  expect(await amountIn(page.locator('.achieved'))).toBeCloseTo((collection / goal) * 100, 1)
  await expect(figure(page, 'Total Incentive Earned')).toHaveText(total)
  await button(page, 'Reset Goal').click()
  await expect(figure(page, 'Collection Target *')).toHaveText(target)

  const zm = await phoneOf('zm')
  await button(zm, 'Monthly Incentive').click()
  await zm.getByRole('tab', { name: 'Team Performance' }).click()
  const member = zm.getByRole('button', { name: seller.name })
  await expect(member).toBeVisible()
  await zm.setViewportSize({ width: 360, height: 740 })
  await expect(rowsOf(zm, 'Team').first().getByRole('cell').last()).toBeInViewport({ ratio: 1 })
  await expectAccessible(zm)
  for (const view of ['list', 'table']) {
    await button(zm, `Show as ${view}`).click()
    await member.click()
    await expect(zm.locator('.page-titles').getByText(seller.name)).toBeVisible()
    await expect(rowsOf(zm, 'Months').last()).toContainText('Total')
    await button(zm, short(MONTHS.at(-1)!)).click()
    await expect(button(zm, 'Next')).toBeDisabled()
    await button(zm, 'Slab Working').click()
    await expect(figure(working(zm), 'Total Incentive Earned')).toHaveText(total)
    await expect(working(zm).locator('.working')).toHaveText(lines)
    await close(working(zm))
    await expect(working(zm)).toBeHidden()
    await close(zm.getByRole('dialog'))
    await button(zm, 'Back').click()
  }

  // The address of somebody in another zone, straight after a member who could be read.
  await member.click()
  await expect(rowsOf(zm, 'Months').first()).toBeVisible()
  const { territories } = employeeByEmail(service.company, addressOf('zm'))!
  const stranger = service.company.employees.find(
    (other) => other.role === 'TI' && !territories.has([...other.territories][0]!),
  )!
  await zm.goto(zm.url().replace(seller.code, stranger.code))
  await answerBox(zm, 'You are not allowed to do this.')
  await expect(button(zm, 'Try Again')).toBeVisible()
  await expect(zm.getByRole('table')).toBeHidden()
  await expect(zm.getByText(seller.name).or(zm.getByText(stranger.name))).toBeHidden()
})

test('a manager walks two years of his months, narrows his team, and downloads what he sees', async ({
  page,
  service,
}) => {
  await signIn(page, 'zm')
  await button(page, 'Monthly Incentive').click()
  const months = rowsOf(page, 'Months')
  await expect(months.locator('td:first-child')).toHaveText([...MONTHS.slice(12).map(short), 'Total'])
  await expectAccessible(page)

  await button(page, 'Filter').click()
  await selectField(page, 'From Month').click()
  const choices = page.getByRole('list', { name: 'From Month choices' }).getByRole('radio')
  await expect(choices.filter({ hasText: MONTHS[12] })).toBeInViewport()
  expect(MONTHS.join()).toContain((await choices.allInnerTexts()).join())
  await close(page.getByRole('dialog', { name: 'From Month' }))
  await expect(choices).toHaveCount(0)
  await selectField(page, 'From Month').press('Enter')
  await page.keyboard.press('Tab')
  await expect(choices.filter({ hasText: MONTHS[12] })).toBeFocused()
  await close(page.getByRole('dialog', { name: 'From Month' }))
  await close(page.getByRole('dialog', { name: 'Filter' }))

  await applyFilter(page, { 'From Month': MONTHS[0]!, 'To Month': MONTHS.at(-1)! })
  await expect(months).toHaveCount(MONTHS.length + 1)
  const { 'My Performance': sheet } = await downloadWorkbook(button(page, 'Download'))
  await expect(months.locator('td:last-child')).toHaveText(
    sheet!.map((row) => formatAmount(Number(row['Total Incentive Earned (₹)']))),
  )

  const heading = page.getByRole('button', { name: 'Month', exact: true })
  await heading.click()
  await heading.click()
  await expect(months.locator('td:first-child')).toHaveText([...MONTHS.map(short).reverse(), 'Total'])
  await button(page, short(MONTHS[12]!)).click()
  await button(page, 'Previous').click()
  const popUp = page.getByRole('dialog', { name: short(MONTHS[11]!) })
  await expect(figure(popUp, 'Total Incentive Earned')).toHaveText(
    formatRupees(Number(sheet![11]!['Total Incentive Earned (₹)'])),
  )
  await button(page, 'Slab Working').click()
  await expect(working(page)).toContainText('Team Earnings')
  await expect(working(page)).toContainText('* No Of Territories')
  await close(working(page))
  await close(popUp)

  await page.getByRole('tab', { name: 'Team Performance' }).click()
  const team = rowsOf(page, 'Team')
  const names = team.locator('td:first-child')
  await expect(team.first()).toBeVisible()
  const { 'Team Performance': members } = await downloadWorkbook(button(page, 'Download'))
  await expect(names).toContainText(members!.map(({ Name }) => String(Name)))
  await button(page, 'DESC').click()
  const totals = members!.map((row) => Number(row['Total Incentive Earned (₹)'])).sort((a, b) => b - a)
  await expect(team.locator('td:last-child')).toHaveText(totals.map(formatRupees))
  await button(page, 'Show as list').click()
  await expect(page.getByRole('list', { name: 'Team' }).getByRole('button').first()).toContainText(
    String(members![0]!.Name),
  )
  await button(page, 'Show as table').click()

  const [seller, manager] = ['ti', 'rsm'].map((account) =>
    employeeByEmail(service.company, addressOf(account))!,
  )
  await applyFilter(page, { People: [`${seller!.name} (TI)`, `${manager!.name} (RSM)`] })
  await expect(names).toHaveText([new RegExp(seller!.name)])
  await button(page, 'RSM').click()
  await expect(names).toHaveText([new RegExp(manager!.name)])

  // What was applied is there at each opening, as its figures are.
  await button(page, 'Filter').click()
  await expect(selectField(page, 'People')).toContainText(seller!.name)
  await close(page.getByRole('dialog', { name: 'Filter' }))
  await button(page, 'Filter').click()
  await expect(selectField(page, 'People')).toContainText(seller!.name)
  await close(page.getByRole('dialog', { name: 'Filter' }))

  // Also on the way back past the whole team.
  await team.first().click()
  await goHome(page)
  await button(page, 'Monthly Incentive').click()
  await page.getByRole('tab', { name: 'Team Performance' }).click()
  await expect(names).toContainText(members!.map(({ Name }) => String(Name)))
  await page.evaluate(() => history.go(-3))
  await button(page, 'Back').click()
  await expect(names).toHaveText([new RegExp(manager!.name)])
  await button(page, 'Filter').click()
  await expect(selectField(page, 'People')).toContainText(seller!.name)
})

test('incentives are for the domestic lines, and need a connection', async ({ page, phoneOf }) => {
  test.slow()
  const ibex = await phoneOf('ti_ibex')
  await expect(button(ibex, 'Sync & Download').last()).toBeVisible()
  await expect(ibex.getByRole('button', { name: /Incentive/ })).toHaveCount(0)
  // Or both phones would be storing the application at once.
  await ibex.context().close()

  await signIn(page, 'ti')
  await goOffline(page)
  await button(page, 'Monthly Incentive').click()
  await answerBox(page, 'This Module requires internet. Please connect to the internet.')
  await expectScreen(page, 'All Functions')
})
