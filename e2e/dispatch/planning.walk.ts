import type { Locator, Page } from '@playwright/test'
import {
  calendarMonth,
  fiscalMonth,
  monthOf,
  monthsToDate,
  yearOf,
  type Company,
} from '../../service/company'
import { planOf } from '../../service/features/dispatch/plans'
import { stockRow } from '../../service/features/sync/masterRows'
import { tripsOf } from '../../service/features/dispatch/trucks'
import { weekOf } from '../../service/features/dispatch/weeks'
import { applyFilter, pick } from '../steps/choices'
import { losingAnswer, test } from '../steps/syncSteps'
import {
  listRows,
  PHONE,
  tab,
  TABLET,
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  openMenu,
  signIn,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

const nashik = (company: Company) => company.depots.get('MH01')!
const figureIn = (text: string) => Number(/[\d,]+(?=\s*$)/.exec(text)![0].replaceAll(',', ''))

const countOf = async (rows: Locator) =>
  (await rows.count()) && Number(await rows.first().getAttribute('aria-setsize'))

async function openCalendar(page: Page) {
  await openMenu(page, 'Performance Reports', 'Dispatch Tracking')
  await expectScreen(page, 'Dispatch Tracking')
}

async function openWeek(page: Page, days: string) {
  await page.getByRole('region', { name: days }).getByRole('button', { name: /^Week/ }).click()
  await expectScreen(page, 'Weekly Plan')
}

/** Gives what the map asks for. */
async function openHeatMap(page: Page) {
  const request = page.waitForRequest('**/GetHeatMap')
  await button(page, 'Heatmap').click()
  await expect(page.getByRole('table')).toBeVisible({ timeout: 60_000 })
  return (await request).postDataJSON()
}

async function findMaterial(page: Page, name: string) {
  await page.getByLabel('Search materials').fill(name)
  return page.getByRole('checkbox', { name })
}

async function casesInUse(page: Page) {
  const text = await page.getByRole('meter').getAttribute('aria-valuetext')
  return figureIn(text!.split(' of ')[0]!)
}

test.slow()

test('a zone manager asks in kilograms, and the plan holds whole cases', async ({
  page,
  service,
  phoneOf,
}) => {
  const { company } = service
  const week = weekOf(company.today)
  const planned = planOf(company, nashik(company), monthOf(company.today), week)
  const [ten, five] = [10, 5].map(
    (factor) =>
      [...company.materials.values()].find(
        (material) => material.lob === '01' && material.conversionFactor === factor && !planned.has(material),
      )!.name,
  ) as [string, string]

  await page.setViewportSize(PHONE)
  await signIn(page, 'zm')
  await openCalendar(page)
  await expect(page.locator('#DepotSelect')).toHaveText('Nashik Depot')
  await expect(page.locator('#TogglerButton')).toHaveText('Space Available')
  // In a month's last week the coming one can be planned, but none beyond the financial year.
  const isPlannedOn = week.firstDay === 22 && calendarMonth(monthOf(company.today)) !== 3
  await expect(button(page, 'Next Month')).toBeEnabled({ enabled: isPlannedOn })
  await expectAccessible(page)
  await openWeek(page, week.days)
  const before = await casesInUse(page)
  await expectAccessible(page)

  // It only looks disabled, and says what it lacks.
  await button(page, 'Delete').press('Enter')
  await answerBox(page, 'Please select atleast one material to Delete')

  await button(page, 'Add Products').click()
  await button(page, 'OK').click()
  await answerBox(page, 'Please Select Products')
  const offered = page.getByRole('dialog').getByRole('checkbox')
  await expect(offered.first()).not.toContainText('Planned')
  const plannedPack = [...planned.keys()].find(({ lob }) => lob === '01')!.name
  await page.getByLabel('Search products').fill(plannedPack)
  await expect(offered.filter({ hasText: plannedPack }).first()).toContainText('Planned')
  for (const name of [ten, five]) {
    await page.getByLabel('Search products').fill(name)
    await page.getByRole('dialog').getByRole('checkbox', { name, exact: true }).click()
  }
  await button(page, 'OK').click()
  const ask = page.getByRole('region', { name: week.title }).getByLabel('Zone Week Ask')
  await ask.fill('12ab')
  await button(page, 'Submit').click()
  await answerBox(page, 'Please Enter Numbers Only.')
  await expect(ask).toHaveValue('')
  await ask.fill('25')
  await expectAccessible(page)
  await button(page, 'Next Material').click()
  await expect(ask).toBeFocused()
  await expect(ask).toHaveValue('')
  await ask.fill('25')
  await button(page, 'Product Information').click()
  await expect(page.getByText('Depot Stock')).toBeVisible()
  await button(page, 'Close').last().click()
  await button(page, 'Submit').click()
  await answerBox(page, 'Products Successfully updated')
  await expect(await findMaterial(page, ten)).toContainText('ZWA: 30')

  await test.step("the plan's heat map is of its month, and leads back to it", async () => {
    const month = String(calendarMonth(monthOf(company.today)))
    expect(await openHeatMap(page)).toMatchObject({ LOB: '01', From: month, To: month, Depot: 'NA' })
    await button(page, 'Back').click()
    await expect(await findMaterial(page, ten)).toContainText('ZWA: 30')
  })

  await page.reload()
  await expectScreen(page, 'Dispatch Tracking')
  await button(page, 'Unit: KG / Ltr').click()
  await page.getByRole('radio', { name: 'Cases' }).click()
  await button(page, 'OK').click()
  await expect(page.getByText('* All Qty in Cases')).toBeVisible()
  await openWeek(page, week.days)
  await expect(await findMaterial(page, ten)).toContainText('ZWA: 3')
  await expect(await findMaterial(page, five)).toContainText('ZWA: 5')
  expect(await casesInUse(page)).toBe(before + 8)

  const regional = await phoneOf('rsm')
  await openCalendar(regional)
  await openWeek(regional, week.days)
  await (await findMaterial(regional, five)).click()
  await expect(regional.locator('#addProductListBtn, #editBtn, #deleteBtn')).toHaveCount(0)
  await button(regional, 'View (1)').click()
  await expect(regional.getByRole('region', { name: week.title })).toContainText(/Ask\s*25/)
  await expect(regional.getByRole('textbox')).toHaveCount(0)

  await (await findMaterial(page, five)).click()
  await button(page, 'Add Products').click()
  await pick(page, 'Product Category', 'Herbicides')
  await button(page, 'Close').click()
  await expect(page.getByText(/1 category/)).toBeHidden()
  // The category that was looked at must not hide the ticked materials of others.
  const asked = page.waitForRequest('**/GetMaterialInformation')
  await button(page, 'Edit (1)').click()
  expect((await asked).postDataJSON()).toMatchObject({ Product_Category: 'NA', Product_Code: 'NA' })
  await button(page, 'Close').click()
  await findMaterial(page, ten)
  await button(page, 'Delete (1)').click()
  await answerBox(page, `Are you sure want to delete selected Products ? Not in sight now: ${five}`)
  await answerBox(page, 'Data deleted successfully')
  await expect(page.getByText('Only Herbicides')).toBeVisible()
  await button(page, 'Show All').click()
  await expect(page.getByText('Only Herbicides')).toBeHidden()
  await expect(await findMaterial(page, five)).toHaveCount(0)
  expect(await casesInUse(page)).toBe(before + 3)

  await test.step("a week that can't be read shows no other week's rows", async () => {
    await button(page, 'Back').click()
    await pick(page, 'Depot', 'Akola Depot')
    await expect(page.locator('#TogglerButton')).toBeHidden()
    await page.route('**/GetPlannedMaterial', (route) => route.abort(), { times: 1 })
    await openWeek(page, week.days)
    await expect(page.getByText('The plan could not be read')).toBeVisible()
    await expect(page.getByRole('checkbox')).toHaveCount(0)
    await button(page, 'Try Again').click()
    await expect(page.getByText('To change a plan, choose exactly one depot')).toBeVisible()
  })

  // In the first week of April no week of the year is over.
  if (company.today.slice(5) >= '04-01' && company.today.slice(5) <= '04-07') return
  await button(page, 'Back').click()
  await pick(page, 'Depot', 'Akola Depot')
  await expect(page.locator('#TogglerButton')).toBeVisible()
  if (week.firstDay === 1) await button(page, 'Previous Month').click()
  await openWeek(page, '1st - 7th')
  await expect(page.getByText('This week is over')).toBeVisible()
  await expect(page.locator('#addProductListBtn, #editBtn, #deleteBtn')).toHaveCount(0)
})

test("an emptied ask leaves the depot's plan as it was, and no way out drops what was typed", async ({
  page,
  service,
}) => {
  const { company } = service
  const week = weekOf(company.today)
  const plan = [...planOf(company, nashik(company), monthOf(company.today), week)]
  const [{ name }] = plan.find(([{ lob }, row]) => lob === '01' && row.planned && row.ask === undefined)!
  await signIn(page, 'zm')
  await openCalendar(page)
  await openWeek(page, week.days)
  const material = await findMaterial(page, name)
  const planned = (await material.innerText()).match(/WDP: .*/)![0]
  await material.click()
  await button(page, 'Edit (1)').click()
  const ask = page.getByRole('region', { name: week.title }).getByLabel('Zone Week Ask')
  await ask.fill('25')

  const waysOut = [
    () => button(page, 'Close').click(),
    () => page.keyboard.press('Escape'),
    () => page.evaluate(() => history.back()),
  ]
  for (const wayOut of waysOut) {
    await wayOut()
    await answerBox(page, "This plan isn't submitted. Leave it?", 'Stay')
    await expect(ask).toHaveValue('25')
  }

  await ask.fill('')
  await button(page, 'Submit').click()
  await answerBox(page, 'Products Successfully updated')
  await expect(await findMaterial(page, name)).toContainText(planned)

  await (await findMaterial(page, name)).click()
  await button(page, 'Edit (1)').click()
  await expect(ask).toHaveValue('')
  await button(page, 'Close').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test("a planner replaces no colleague's ask that he hasn't seen, also after a lost answer", async ({
  page,
  service,
  line,
}) => {
  const { company } = service
  const week = weekOf(company.today)
  const plan = planOf(company, nashik(company), monthOf(company.today), week)
  const [material] = [...plan].find(([pack]) => pack.lob === '01' && pack.conversionFactor === 10)!
  const { name } = material
  const ask = page.getByRole('region', { name: week.title }).getByLabel('Zone Week Ask')
  const priority = page.getByRole('region', { name: week.title }).getByLabel('Additional Priority')
  const submit = async (answer: string | RegExp) => {
    await button(page, 'Submit').click()
    await answerBox(page, answer)
  }
  await signIn(page, 'zm')
  await openCalendar(page)
  await openWeek(page, week.days)
  await (await findMaterial(page, name)).click()
  await button(page, 'Edit (1)').click()

  // It is stored as three cases, which are 30 kilograms.
  await ask.fill('25')
  const reading = new Promise<() => void>((begin) => {
    line.GetMaterialInformation = (_request, _response, next) => begin(next)
  })
  line.SubmitDispatchPlanning = losingAnswer()
  await button(page, 'Submit').click()
  const readOn = await reading
  // What is read first belongs to the sending, and nothing is asked over it.
  await page.keyboard.press('Escape')
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  delete line.GetMaterialInformation
  readOn()
  await answerBox(page, 'may have arrived')
  delete line.SubmitDispatchPlanning
  await submit(/Products Successfully updated(?!\s*It also has)/)

  await (await findMaterial(page, name)).click()
  await button(page, 'Edit (1)').click()
  await expect(ask).toHaveValue('30')
  await ask.fill('41')
  plan.set(material, { ...plan.get(material)!, ask: 8, priority: 2 })
  await submit(`${name} · ${week.title} · Zone Week Ask: 80 kg / L, yours 41 kg / L`)
  await expect(ask).toHaveValue('41')
  await expect(priority).toHaveValue('20')
  await submit(/Products Successfully updated.*It also has what others have changed/s)
  expect(plan.get(material)).toMatchObject({ ask: 5, priority: 2 })

  const remove = async (answer: string) => {
    await button(page, 'Delete (1)').click()
    await answerBox(page, 'Are you sure want to delete selected Products ?')
    await answerBox(page, answer)
  }
  await (await findMaterial(page, name)).click()
  plan.set(material, { ...plan.get(material)!, ask: 9 })
  await remove(`${name} · Zone Week Ask: 90 kg / L, yours nothing`)
  await expect(await findMaterial(page, name)).toContainText('ZWA: 90')
  await remove('Data deleted successfully')
  expect(plan.has(material)).toBe(false)
})

test('the calendar stays on the month that the user looks at', async ({ page, service }) => {
  const months = monthsToDate(service.company)
  // In April there is no other.
  if (months.length === 1) return
  await signIn(page, 'zm')
  await openCalendar(page)
  await button(page, 'Previous Month').click()
  const onShow = page.getByText(new RegExp(`^${months.length - 1} of `))
  await openWeek(page, '1st - 7th')
  await button(page, 'Back').click()
  await expect(onShow).toBeVisible()
  await pick(page, 'Depot', 'Akola Depot')
  await expect(page.locator('#TogglerButton')).toBeHidden()
  await expect(onShow).toBeVisible()

  await test.step('also once the menu has led him to another one meanwhile', async () => {
    await page.setViewportSize(TABLET)
    const depots = await page.locator('#DepotSelect').innerText()
    await openWeek(page, '1st - 7th')
    await openCalendar(page)
    await pick(page, 'Depot', 'Nashik Depot')
    await expect(page.locator('#DepotSelect')).toHaveText('Akola Depot')
    await applyFilter(page, { 'Product Category': 'Fungicides' })
    await page.evaluate(() => history.go(-2))
    await expect(page.locator('#DepotSelect')).toHaveText(depots, { useInnerText: true })
    await expect(onShow).toBeVisible()
    const request = page.waitForRequest('**/DispatchPlanningSummary')
    await applyFilter(page, {})
    expect((await request).postDataJSON()).toMatchObject({ Product_Category: 'NA' })
  })
})

test('a pressed truck opens on its tab, and the views add up', async ({ page, service }) => {
  const { company } = service
  const trips = tripsOf(company, nashik(company)).filter(({ month }) => month === monthOf(company.today))
  await page.setViewportSize(PHONE)
  await signIn(page, 'zm')
  await openCalendar(page)

  const underWay = trips.findLast(({ delivered }) => !delivered)!
  for (const [view, trip] of [
    ['Delivered', trips.find(({ delivered }) => delivered)!],
    ['In Transit', underWay],
  ] as const) {
    if (view === 'In Transit') await button(page, 'Back').click()
    await page.getByRole('button', { name: trip.title }).click()
    await expect(tab(page, view)).toHaveAttribute('aria-selected', 'true')
    await expect(tab(page, trip.title)).toHaveAttribute('aria-selected', 'true')
    await expect(tab(page, trip.title)).toBeInViewport()
    await expect(page.getByText(`${trip.week.title} | ${trip.week.days}`)).toBeVisible()
    await expectAccessible(page)
    await button(page, 'Truck Information').click()
    await expect(page.getByRole('dialog')).toContainText(trip.document)
    await expect(page.getByRole('dialog')).toContainText(
      trip.delivered ? 'Actual Lead Time' : 'Planned Lead Time',
    )
    await button(page, 'Close').click()
  }

  const materials = listRows(page, 'Materials')
  await tab(page, 'Overall').click()
  const counted = async (name: string) =>
    figureIn(await page.locator('#OverallFooterContent').getByText(name).innerText())
  const { Overall } = await downloadWorkbook(button(page, 'Download'))
  expect([Overall!.length, await countOf(materials)]).toEqual(Array(2).fill(await counted('Total')))
  await expectAccessible(page)
  for (const colour of ['Green', 'Amber', 'Red']) {
    await page.locator('#TogglerButtonDefault').click()
    await expect(button(page, `Colour: ${colour}`)).toBeVisible()
    expect(await countOf(materials)).toBe(await counted(colour))
  }
  await page.getByLabel('Search materials').fill(String(Overall![0]!.Material).toLowerCase())
  await expect(button(page, 'Colour: All')).toBeVisible()
  await materials.first().click()
  await expect(page.getByRole('dialog')).toContainText(String(Overall![0]!['Material Code']))
  await button(page, 'Close').click()

  await page.setViewportSize(TABLET)
  const year = Number(yearOf(fiscalMonth(company, 4)))
  // The filter opens on the truck's week, which a second press leaves out again.
  const Week = `${underWay.week.title} | ${underWay.week.days}`
  await applyFilter(page, { 'From Month': `April ${year}`, 'To Month': `March ${year + 1}`, Week })
  await expect(page.getByText(/^Apr \d+ to Mar \d+$/)).toBeVisible()

  for (const view of ['Delivered', 'In Transit']) {
    await tab(page, view).click()
    await expect(tab(page, /^ALL$/)).toHaveAttribute('aria-selected', 'true')
    await expect(button(page, 'Truck Information')).toBeDisabled()
    const { Materials, Trucks } = await downloadWorkbook(button(page, 'Download'))
    expect(Materials).toHaveLength(await countOf(materials))
    const [first] = Materials!
    const quantity = first!['Quantity (kg / L)']
    await expect(materials.first()).toContainText(String(first!.Material))
    expect(figureIn(await materials.first().innerText())).toBe(quantity)

    await materials.first().click()
    const lines = page.getByRole('dialog').locator('tbody tr')
    const onTrucks = Trucks!.filter(({ Material }) => Material === first!.Material)
    await expect(lines).toHaveCount(onTrucks.length)
    expect((await lines.allInnerTexts()).map(figureIn)).toEqual(
      onTrucks.map((line) => line['Quantity (kg / L)']),
    )
    expect(figureIn(await page.getByRole('dialog').locator('tfoot').innerText())).toBe(quantity)
    await button(page, 'Close').click()
    if (view === 'Delivered') continue
    const material = company.materials.get(String(first!['Material Code']))!
    expect(quantity).toBe(stockRow(nashik(company), material)!.Transit_Stock)
  }

  await page.route('**/GetTruckTrackingDetail', async (route) => {
    const reply = await (await route.fetch()).json()
    for (const truck of reply.Data.In_Transit) truck.Materials = null
    await route.fulfill({ json: reply })
  })
  await applyFilter(page, {})
  await expect(page.getByText('No materials are listed')).toBeVisible()
  await page.unroute('**/GetTruckTrackingDetail')

  await applyFilter(page, { Week: 'Week 1 | 1st - 7th' })
  await expect(page.getByText(/^1st - 7th · Apr /)).toBeVisible()
  await button(page, 'Back').click()
  const months = monthsToDate(company)
  // In April there is no other, and nothing to count.
  if (months.length > 1) await expect(page.getByText(new RegExp(`^${months.length} of `))).toBeVisible()
  const To = String(calendarMonth(monthOf(company.today)))
  expect(await openHeatMap(page)).toMatchObject({ From: '4', To, Week: 'NA' })
  await button(page, 'Back').click()
  await expect(page.getByRole('region', { name: '1st - 7th' })).toBeVisible()
})
