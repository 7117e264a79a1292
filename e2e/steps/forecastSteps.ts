// Steps on a territory's forecast plan and the screens behind it.
import type { Page } from '@playwright/test'
import { IB_LOBS } from '@/core/roles'
import { sentSkuOf } from '@/features/forecast/first/records'
import type { TestService } from '../../service/testing/testService'
import { demoPlaceOf } from '../../service/server/places'
import { employeeByEmail } from '../../service/company'
import { forecastLaddersOf, monthFields, nextMonthOf } from '../../service/features/forecast/ladder'
import { openFirstTask } from './planningSteps'
import { answerBox, button, expect, expectScreen, openMenu } from './tova'

/** The first domestic products by name, which a picker shows without scrolling, each with its SKUs. */
export function forecastSample({ company }: TestService) {
  return company.products
    .filter(({ lob }) => ['01', '02', '05'].includes(lob))
    .sort((a, b) => a.name.localeCompare(b.name))
    .map((product) => ({
      name: product.name,
      skus: [...company.materials.values()].filter((material) => material.product === product),
    }))
}

/** From any screen, the plan of a seller's first task in that list. */
export async function openPlan(page: Page, list: string, menu = 'Workflows') {
  await openMenu(page, menu, 'Forecast Planning')
  await openFirstTask(page, list)
  await expectScreen(page, 'Forecast Plan')
}

export const tick = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true }).click()

export const planRows = (page: Page) => page.getByRole('list', { name: /^Planned / }).getByRole('listitem')

export const showTab = (page: Page, name: 'Products' | 'SKUs') => page.getByRole('tab', { name }).click()

/** `chooseView(page, 'Unit', 'CASES')` */
export async function chooseView(page: Page, menu: string, item: string) {
  await page.getByRole('button', { name: new RegExp(`^${menu}: `) }).click()
  await page.getByRole('menuitemradio', { name: item, exact: true }).click()
  await expect(page.getByRole('menu')).toBeHidden()
}

export async function chooseUnit(page: Page, unit: 'KG/LTR' | 'CASES') {
  await page.getByRole('radio', { name: unit }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click()
}

/** By name, the quantities in the order of their fields. */
type Quantities = Record<string, number[]>

async function pickAll(page: Page, quantities: Quantities) {
  await button(page, 'Add').click()
  for (const name of Object.keys(quantities)) {
    await page.getByRole('searchbox', { name: 'Search products' }).fill(name.split(' ')[0]!)
    await tick(page, name)
  }
  await button(page, 'Continue').click()
}

/** On an entry screen: fills in its list, saves, and is back on the plan. */
export async function saveQuantities(page: Page, quantities: Quantities) {
  await button(page, 'Show as List').click()
  for (const [name, figures] of Object.entries(quantities)) {
    const fields = page.getByRole('group', { name, exact: true }).getByRole('textbox')
    for (const [place, figure] of figures.entries()) await fields.nth(place).fill(String(figure))
  }
  await button(page, 'Save').click()
  await answerBox(page, 'Saved successfully!')
  await expectScreen(page, 'Forecast Plan')
}

/** Two quantities a product. */
export async function planProducts(page: Page, quantities: Quantities) {
  await showTab(page, 'Products')
  await pickAll(page, quantities)
  await saveQuantities(page, quantities)
}

/** Three quantities a SKU, whose product must be planned. */
export async function planSkus(page: Page, unit: 'KG/LTR' | 'CASES', quantities: Quantities) {
  await showTab(page, 'SKUs')
  await pickAll(page, quantities)
  await chooseUnit(page, unit)
  await saveQuantities(page, quantities)
}

/** For a plan that lacks some RPR SKUs. */
export async function submitPlan(page: Page) {
  await showTab(page, 'SKUs')
  await button(page, 'Submit').click()
  await tick(page, 'Submit the forecast as it is')
  await button(page, 'Confirm').click()
  await answerBox(page, 'Submited successfuly!')
}

export const adhocField = (page: Page, sku: string) =>
  page.getByRole('textbox', { name: `Ad hoc quantity of ${sku}`, exact: true })

/** On the ad hoc entry: types the quantities of listed SKUs, saves and submits. */
export async function enterAdhoc(page: Page, quantities: Record<string, number>) {
  for (const [name, quantity] of Object.entries(quantities)) {
    await page.getByRole('searchbox').fill(name)
    await adhocField(page, name).fill(String(quantity))
  }
  await button(page, 'Save').click()
  await answerBox(page, 'Saved successfully!')
  await button(page, 'Submit').click()
  await answerBox(page, 'Submited successfuly!')
}

/** A regional manager forecasts a SKU in the plan of the territory, in kg and in the order of the fields. Gives his name. */
export async function planAsManager(
  service: TestService,
  account: string,
  Material_Code: string,
  [NForecast_Qty1, NForecast_Qty2, NNForecast_Qty] = [5, 5, 5] as [number, number, number],
) {
  const { post, user } = await service.signIn(account)
  const { company } = service
  const key = { Territory_Code: demoPlaceOf(company).code, ...monthFields(nextMonthOf(company)) }
  await post('ForecastPLanning_atProductLevel/SaveMaterialDetail', {
    ...key,
    Save_Type: 'SAVE',
    Requester: user.Employee_Code,
    Request_Code: '',
    Material_Details: [{ Material_Code, NForecast_Qty1, NForecast_Qty2, NNForecast_Qty }],
  })
  return user.Employee_Name
}

const ladderOf = ({ company }: TestService, laddersOf = forecastLaddersOf) =>
  laddersOf({ company, user: employeeByEmail(company, 'rsm@tova.example')! }).of(nextMonthOf(company))

/** The regional manager of ti@ does so. The first version has ladders of its own. */
export const sendForecastBack = (service: TestService, reason: string, laddersOf = forecastLaddersOf) =>
  ladderOf(service, laddersOf).set(demoPlaceOf(service.company), 'rejected', reason)

export const fileForecastAgain = (service: TestService) =>
  ladderOf(service).set(demoPlaceOf(service.company), 'submitted')

/** The regional manager of ti_ibex@ adds a SKU to the plan of his territory. Gives his name. */
export function planAnotherSku(service: TestService) {
  const sku = [...service.company.materials.values()].find(({ lob }) => IB_LOBS.includes(lob))!
  return planAsManager(service, 'rsm_ibex', sku.code)
}

/** The regional manager of ti@ adds a SKU to the first version's plan of his territory. Gives his name. */
export async function planInFirstVersion(service: TestService, Product_Code: string) {
  const { post, user } = await service.signIn('rsm')
  const { company } = service
  const key = { Territory_Code: demoPlaceOf(company).code, ...monthFields(nextMonthOf(company)) }
  const asked = { ...key, Product_Code, Conversion: 'CASES' } as const
  const [sku] = (await post('ForecastPLanning/GetUnPlannedProductDetail', asked)).Data.Material_Data
  Object.assign(sku!.Material_Info, { Forecast_Qty: 5, Sales_Outlook: 0.9 })
  await post('ForecastPLanning/SubmitForecast', {
    ...key,
    Save_Type: 'UPDATE',
    Conversion: 'CASES',
    Request_Code: '',
    DEVICE_UID: '',
    Employee_Code: user.Employee_Code,
    N_PCT: 0,
    NN_PCT: 0,
    Material_Data: [sentSkuOf(sku)],
  })
  return user.Employee_Name
}
