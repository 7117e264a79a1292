/*
 * Runs the planning endpoints against a started test service, signed in as different accounts. The
 * helper `planner` fixes account, territory and month once and gives back calls that share that
 * request, so a test can hold several planners side by side and see one's changes through another.
 * The tests cover refused saves, the passage from saved to submitted with its effect on the
 * company's forecast, and the exported workbook compared with the rows the grid code builds from
 * the same plan.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import { DOMESTIC_LOBS } from '@/core/roles'
import type { SkuQuantities } from '@/features/forecast/contract'
import { skuRows } from '@/features/forecast/grid/rows'
import { SKU_VIEW } from '@/features/forecast/grid/view'
import { addMonths, figuresOf } from '../../company'
import { startService, type TestService } from '../../testing/testService'
import { fetchWorkbook } from '../../testing/testWorkbooks'
import { monthFields, nextMonthOf } from './ladder'

const AT = 'ForecastPLanning_atProductLevel'
/**
 * The halves add up to 40, which is the quantity expected as the month's forecast once the plan is
 * submitted.
 */
const SKU = { Material_Code: '300101', NForecast_Qty1: 25, NForecast_Qty2: 15, NNForecast_Qty: 30 }

let service: TestService
// Each test gets its own service, so plans saved by one don't reach the next. The `void` keeps the
// service from being the hook's return value, as Vitest takes a returned function for a cleanup.
beforeEach(async () => void (service = await startService()))
afterEach(() => service.close())

async function planner(account: string, { Territory_Code = '1001', back = 0 } = {}) {
  const signedIn = await service.signIn(account)
  const { post, user } = signedIn
  // A positive `back` goes to earlier months and a negative one to later months: 1 is the month
  // before the open one, -1 the month after it.
  const month = addMonths(nextMonthOf(service.company), -back)
  const { Employee_Code, Employee_Email, Role: Employee_Role } = user
  const request = { Territory_Code, ...monthFields(month), Employee_Code, Employee_Role, Request_Code: '' }
  return {
    read: () => post(`${AT}/GetPlannedMaterial`, { ...request, ...SKU_VIEW }),
    save: (...Material_Details: SkuQuantities[]) =>
      post(`${AT}/SaveMaterialDetail`, {
        ...request,
        Save_Type: 'SAVE',
        Requester: Employee_Code,
        Material_Details,
      }),
    submit: (...Material_Details: SkuQuantities[]) =>
      post(`${AT}/SaveOfflineForecast`, {
        ...request,
        Save_Type: 'SUBMIT',
        Product_Details: [],
        Material_Details,
      }),
    async file(view = SKU_VIEW) {
      const { Data } = await post(`${AT}/GetPlannedMaterial_Excel`, { ...request, ...view, Employee_Email })
      return Object.values(await fetchWorkbook(service, signedIn, Data.URL))[0]!
    },
  }
}

// The columns are the label, the account, the territory and month asked for, the quantities that
// replace those of SKU, and the expected code.
test.each<[string, string, Parameters<typeof planner>[1], Partial<SkuQuantities>, number]>([
  ['a completed month', 'ti', { back: 1 }, {}, 300],
  ['a month that is not open', 'ti', { back: -1 }, {}, 300],
  ['another territory', 'ti', { Territory_Code: '1002' }, {}, 403],
  ['a zone manager', 'zm', {}, {}, 403],
  ['a SKU of the other business', 'ti_ibex', {}, {}, 300],
  ['a missing quantity', 'ti', {}, { NForecast_Qty2: '' }, 300],
  ['a quantity that is no number', 'ti', {}, { NNForecast_Qty: '-1x.5' }, 300],
])('a save is refused for %s', async (_, account, plan, own, code) => {
  expect((await (await planner(account, plan)).save({ ...SKU, ...own })).Code).toBe(code)
  // Read by a new planner with the default territory and month, so this checks that the open plan
  // is still empty, even where the refused save was aimed elsewhere.
  expect((await (await planner('ti')).read()).Data).toMatchObject({
    Overall_Status: 0,
    Total_Planned_Material: 0,
  })
})

test('a submitted plan is closed, and takes the place of the sample forecast without touching the month before', async () => {
  const [ti, earlier] = [await planner('ti'), await planner('ti', { back: 1 })]
  const before = await earlier.read()
  // Submitting without lines clears the plan's copy and is then refused for having nothing
  // planned. The save that follows starts from the untouched plan.
  expect((await ti.submit()).Code).toBe(300)
  expect((await (await planner('rsm')).save(SKU)).Code).toBe(200)
  expect((await ti.read()).Data).toMatchObject({ Overall_Status: 1, Total_Planned_Material: 1 })

  expect((await ti.submit(SKU)).Code).toBe(200)
  expect((await ti.save({ ...SKU, NForecast_Qty1: 1 })).Data).toMatch(/already been submitted/)

  const { company } = service
  const selection = { territories: [company.territories.get('1001')!], lobs: DOMESTIC_LOBS }
  // Only the month's two halves are published, 25 + 15 = 40; the 30 for the month after stays in
  // the plan.
  expect(figuresOf(company, { ...selection, months: [nextMonthOf(company)] }).forecast.quantity).toBeCloseTo(
    40,
  )
  // The month before could take its second month from the forecast that was just replaced, so
  // publishing has to store that earlier plan first.
  expect(await earlier.read()).toEqual(before)
})

test('the file has the rows and the value of the plan, in the view that was asked for', async () => {
  const ti = await planner('ti', { back: 1 })
  const rows = skuRows((await ti.read()).Data.Material_Detail, [], SKU_VIEW)
  const value = sumOf(rows, (row) => row.value!)
  const [bySku, byCategory] = [
    await ti.file(),
    await ti.file({ ...SKU_VIEW, Product_Type: 'CATEGORY', Quantity_Type: 'VALUE' }),
  ]

  expect(rows.length).toBeGreaterThan(300)
  expect(bySku.map(({ Name }) => Name)).toEqual([...rows.map(({ display_Name }) => display_Name), 'Total'])
  // The total row must carry the same value in both files, although one lists SKUs and the other
  // groups them by category.
  expect(bySku.at(-1)).toMatchObject({ 'Value On NRV (₹)': value, 'FC vs AOPB %': null })
  expect(byCategory.at(-1)).toMatchObject({ 'Forecast Value (₹)': value })
})
