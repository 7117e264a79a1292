import { applyFilter } from '../steps/choices'
import { chooseView } from '../steps/forecastSteps'
import {
  axisOption,
  chooseAxes,
  columnLabels,
  countRequests,
  followCell,
  grid,
  moveThresholds,
  rowLabels,
  textOf,
} from '../steps/heatMapSteps'
import {
  answerBox,
  button,
  expect,
  expectAccessible,
  expectScreen,
  signIn,
  test,
  listRows,
} from '../steps/tova'
import { downloadWorkbook } from '../steps/workbooks'

test('a regional manager finds where the work lags, by territory, crop, initiative and month', async ({
  page,
}) => {
  test.slow()
  await signIn(page, 'rsm')
  await button(page, 'PAD Heatmap').click()
  await expect(columnLabels(page)).toHaveText(['TOTAL', /Region/])
  await chooseView(page, 'Location', 'Territory')
  await expect(page.getByText(/^1 of \d+$/)).toBeVisible()
  await chooseView(page, 'Items', 'CROP')
  await expect(button(page, 'Crops')).toBeVisible()
  const asked = countRequests(page, 'GetPadHeatMap')

  await moveThresholds(page, '60', '80')
  const pages = Number((await textOf(page.getByText(/^1 of \d+$/))).split(' ').at(-1))
  for (let turn = 0; turn < pages; turn++) await button(page, 'Next Page').click()
  await answerBox(page, 'This is Last Page')
  await expect(page.getByText(`${pages} of ${pages}`)).toBeVisible()
  await expectAccessible(page)
  const asLeft = await grid(page).innerText()

  const { row, name, text } = await followCell(page, 'Crops')
  await expect(row.locator('.chip')).toHaveText(text)
  await expect(page.getByText('(Qty in Kg/Ltr) * in Thousand Acre')).toBeVisible()
  await expectAccessible(page)
  const [sheet] = Object.values(await downloadWorkbook(button(page, 'Download')))
  expect(sheet!.pop()).toMatchObject({ Crop: 'Total' })
  expect(sheet).toHaveLength(Number(await row.getAttribute('aria-setsize')))
  expect(sheet).toContainEqual(expect.objectContaining({ Crop: name, 'PAD Target %': parseFloat(text) }))
  await button(page, 'Back').click()
  await expect(grid(page)).toHaveText(asLeft, { useInnerText: true })
  expect(asked.times).toBe(0)

  await chooseView(page, 'Comparison', 'PAD VS BRENVIK MI')
  await expect(button(page, 'Comparison: PAD VS BRENVIK MI')).toBeVisible()
  await chooseAxes(page, ['Y', 'MONTH'])
  await answerBox(page, 'INVALID SELECTION : Can not select MONTH in case of BRENVIK MI.')
  await expect(axisOption(page, 'X', 'MONTH')).toBeDisabled()
  await button(page, 'Close').click()
  await chooseView(page, 'Comparison', 'PAD VS PAD TARGET')
  await expect(button(page, 'Comparison: PAD VS PAD TARGET')).toBeVisible()
  await chooseAxes(page, ['Y', 'MONTH'])
  await expect(rowLabels(page).nth(1)).toHaveText(/Apr \d{4}/)
  await chooseView(page, 'Comparison', 'PAD VS BRENVIK MI')
  await answerBox(page, 'ALERT :Can not select Brenvik Mi when Month is selected')

  await button(page, 'Initiative: ALL').click()
  const initiative = await textOf(page.getByRole('menuitemradio').nth(1))
  await page.keyboard.press('Escape')
  await button(page, 'Measure: QTY').press('Enter')
  await page.getByRole('menuitemradio', { name: 'VALUE' }).press('Enter')
  await expect(button(page, 'Measure: VALUE')).toBeVisible()
  await expect(page.getByRole('menu')).toHaveCount(0)
  await applyFilter(page, { Initiatives: initiative })
  await expect(button(page, `Initiative: ${initiative}`)).toBeVisible()

  const request = page.waitForRequest('**/Get_PAD_DrillDown')
  await rowLabels(page).first().click()
  expect((await request).postDataJSON()).toMatchObject({
    isTotal: 'true',
    Drill_type: 'Y_Axis',
    From: '4',
    Initiative: initiative,
  })
  await expectScreen(page, 'TOTAL')
  await expect(listRows(page, 'Territories').first()).toBeVisible()

  await page.reload()
  await expect(columnLabels(page)).toHaveText(['TOTAL', /Region/])
  await expect(page.getByText('up to 59%')).toBeVisible()
})
