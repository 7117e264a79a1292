import { afterEach, expect, test } from 'vitest'
import { recordFeedback } from '@/core/testing'
import { addMonths, employeeByEmail } from '../../../../service/company'
import { firstLaddersOf } from '../../../../service/features/forecast/first/plans'
import { monthFields, nextMonthOf } from '../../../../service/features/forecast/ladder'
import { demoPlaceOf } from '../../../../service/server/places'
import { startDevice, type TestDevice } from '../../../../service/testing/testDevice'
import type { PlanKey, Unit } from '../contract'
import * as Current from '../ForecastDaoNew'
import { SKU_VIEW } from '../grid/view'
import { saveEntries, submitPlan } from './changes'
import type { PlannedView } from './contract'
import * as Dao from './ForecastDao'
import { START_VIEW } from './menus'
import { copyOf } from './onDevice'
import { sentSkuOf } from './records'

const [A, B] = ['300101', '300102']
let device: TestDevice
let told: string[]
let key: PlanKey
let failures: number

async function start(account: string, { back = 0, territory = '1001' } = {}) {
  told = recordFeedback()
  failures = 0
  device = await startDevice(account, {
    intercept: (request, response, next) =>
      request.path.endsWith('SubmitForecast') && failures-- > 0
        ? response.json({ Code: 300, Data: 'Busy' })
        : next(),
  })
  key = { Territory_Code: territory, ...monthFields(addMonths(nextMonthOf(device.service.company), -back)) }
  await Dao.checkOfflineData(territory)
}
afterEach(() => device.close())

const asked = () => ({
  ...key,
  ...START_VIEW,
  Employee_Code: device.user.Employee_Code,
  LOB: 'NA',
  Request_Code: '',
})
const plannedRequest = () => ({ ...asked(), Type: 'GETPLANNED' as const, From: 0, To: 0 })
const planned = (view?: Partial<PlannedView>) => Dao.getPlannedMaterialData({ ...plannedRequest(), ...view })
const onService = async () =>
  (await device.post('ForecastPLanning/GetPlannedProductDetail', plannedRequest())).Data
const details = async (Product_Code: string, Conversion: Unit = 'KGLTR') =>
  (await Dao.getMaterialDetail({ ...key, Product_Code, Conversion })).Material_Data
const unplanned = async () =>
  (await Dao.getUnplannedMaterialData(asked())).Products.flatMap(({ Materials }) =>
    Materials.map((sku) => sku.Material_Code),
  )
const waiting = () =>
  device.db.selectValues('SELECT Submit_Type FROM ForecastOutboundMaster ORDER BY TEMP_REQUEST_CODE')

/** Without a quantity, only the outlook changes. */
async function enter(code: string, unit: Unit, quantity?: number | null, outlook = 0.9) {
  const [sku] = await details(code, unit)
  if (quantity !== undefined) sku!.Material_Info.Forecast_Qty = quantity
  sku!.Material_Info.Sales_Outlook = quantity === null ? null : outlook
  await saveEntries(await planned(), [sku!], unit)
}

const submit = async () => submitPlan(key, await planned(), { N_PCT: '120', NN_PCT: '80' })

async function download() {
  await Dao.getOfflineData({ ...asked(), Product_Code: 'NA', Conversion: 'CASES' })
  await Dao.checkOfflineData(key.Territory_Code)
}

const figures = (plan: object) =>
  JSON.parse(
    JSON.stringify({ ...plan, isOnline: undefined, Saving_Code: undefined }, (_, value) =>
      typeof value === 'number' ? String(value) : value,
    ),
  )

test('what is saved and submitted on the copy becomes the same plan on the service', async () => {
  await start('ti')
  await download()
  expect((await planned()).Location_Info).toMatchObject([{ Location_Status: 'New' }])
  await enter(A, 'KGLTR', 7)
  expect((await planned()).Location_Info).toMatchObject([{ Location_Status: 'Saved' }])
  await enter(B, 'CASES', 3)
  expect(await unplanned()).not.toContain(B)
  await enter(B, 'CASES', null)
  expect(await unplanned()).toContain(B)
  await device.sendOutbound()
  expect(figures(await onService())).toEqual(figures(await planned()))
  expect(await onService()).toMatchObject({
    Overall_Status_Flag: 0,
    Planned_Material_Data: [{ Forecast_Qty: '7.00' }],
  })

  await submit()
  expect(await Dao.checkOutboundData(key.Territory_Code)).toMatchObject([{ Submit_Type: '3' }])
  await device.sendOutbound()
  expect(figures(await onService())).toEqual(figures(await planned()))
  expect(await onService()).toMatchObject({
    Overall_Status_Flag: 1,
    Approver_Level: 1,
    N_PCT: 120,
    NN_PCT: 80,
  })
  expect(await Dao.checkOutboundData(key.Territory_Code)).toEqual([])
})

test('a copy whose plan was sent back can be corrected, and goes out once more', async () => {
  await start('ti')
  await download()
  await enter(A, 'KGLTR', 7)
  await submit()
  const { company } = device.service
  const user = employeeByEmail(company, device.user.Employee_Email)!
  const heard = { ...key, Loc_Code: key.Territory_Code, Loc_Type: 'Territory', Remark: 'Too little' }
  await Dao.noteSentBack({ ...heard, Overall_Status: 4 })
  expect(await planned()).toMatchObject({ Overall_Status_Flag: 1 })

  await device.sendOutbound()
  firstLaddersOf({ company, user })
    .of(nextMonthOf(company))
    .set(demoPlaceOf(company), 'rejected', 'Too little')
  await Dao.noteSentBack({ ...heard, Overall_Status: 4 })
  expect(figures(await planned())).toEqual(figures(await onService()))
  await enter(A, 'KGLTR', 9)
  await submit()
  expect(await device.sendOutbound()).toBe('Sync Completed!!')
  expect(await onService()).toMatchObject({
    Overall_Status_Flag: 1,
    Planned_Material_Data: [{ Forecast_Qty: '9.00' }],
  })
})

test('a save that was refused never undoes a later one, nor holds it back', async () => {
  await start('ti')
  await download()
  await enter(A, 'KGLTR', 7)
  failures = 1
  expect(await device.sendOutbound()).toMatch(/^1 request was refused/)
  await enter(A, 'KGLTR', 9)
  expect(await device.sendOutbound()).toBe('Sync Completed!!')
  expect((await onService()).Planned_Material_Data).toMatchObject([{ Forecast_Qty: '9.00' }])
  expect(await Dao.checkOutboundData(key.Territory_Code)).toEqual([])
})

test("a manager's plan stands until the user sends his own in its place; his own earlier saves are none", async () => {
  await start('ti')
  await download()
  await enter(A, 'KGLTR', 7)
  await device.sendOutbound()
  await enter(A, 'KGLTR', 8)
  expect(await device.sendOutbound()).toBe('Sync Completed!!')

  const { post, user } = await device.service.signIn('rsm')
  const { Employee_Code } = user
  const [sku] = (
    await post('ForecastPLanning/GetUnPlannedProductDetail', { ...key, Product_Code: B, Conversion: 'CASES' })
  ).Data.Material_Data
  Object.assign(sku!.Material_Info, { Forecast_Qty: 5, Sales_Outlook: 0.9 })
  await post('ForecastPLanning/SubmitForecast', {
    ...key,
    Save_Type: 'UPDATE',
    Conversion: 'CASES',
    Request_Code: '',
    DEVICE_UID: '',
    Employee_Code,
    N_PCT: 0,
    NN_PCT: 0,
    Material_Data: [sentSkuOf(sku)],
  })
  const plannedCodes = async () => (await onService()).Planned_Material_Data.map((row) => row.Product_Code)

  await enter(A, 'KGLTR', 9)
  expect(await device.sendOutbound()).toContain('1 request was refused')
  expect(await plannedCodes()).toEqual([A, B])
  const service = await Dao.getServicePlan(plannedRequest(), 'TI')
  expect(service).toMatchObject({ isOpen: true, Saved_Since: user.Employee_Name })
  await Dao.keepCopy(copyOf(key)!, service)
  expect(await device.sendOutbound()).toBe('Sync Completed!!')
  expect((await onService()).Planned_Material_Data).toMatchObject([{ Product_Code: A, Forecast_Qty: '9.00' }])
})

test('a copy stays in cases however it is read, for any month, and an untouched quantity keeps its decimals', async () => {
  await start('ti')
  await enter(A, 'CASES', 10)
  await enter(B, 'CASES', 1 / 7)
  await download()
  device.db.exec(`UPDATE FirstForecastCopy SET PlannedMaterial =
    json_set(PlannedMaterial, '$.Planned_Material_Data[0].Conversion_Factor', 2.5)`)
  await Dao.checkOfflineData(key.Territory_Code)
  key = { ...key, Year: '1999' }
  const quantities = async (Conversion: Unit) =>
    (await planned({ Conversion })).Planned_Material_Data.map((row) => row.Forecast_Qty)

  for (let read = 0; read < 2; read++) expect((await quantities('KGLTR'))[0]).toBe('25.00')
  await enter(B, 'KGLTR', undefined, 0.3)
  expect(await quantities('CASES')).toEqual([10, 1 / 7])
  expect((await details(`${A},none,${A}`)).map(({ Material_Code }) => Material_Code)).toEqual([A, A])
})

test('a write that fails half-way leaves the copy as it was, and nothing waits', async () => {
  await start('ti')
  await enter(A, 'CASES', 10)
  await download()
  const before = await planned()
  device.db.exec(
    "CREATE TRIGGER full BEFORE INSERT ON ForecastOutboundMaster BEGIN SELECT RAISE(ABORT, 'Disk full'); END",
  )

  await expect(submit()).rejects.toThrow()
  expect(told.at(-1)).toMatch(/Disk full/)
  expect(await planned()).toEqual(before)
  await Dao.checkOfflineData(key.Territory_Code)
  expect([await planned(), waiting()]).toEqual([before, []])
})

test('the two versions have the same budget and sales, and neither touches the plan or the copy of the other', async () => {
  await start('ti')
  const request = { ...asked(), ...SKU_VIEW, Employee_Role: 'TI', Products: '' }
  const before = await Current.getPlannedSKUData(request)
  const line = before.Material_Detail.find(({ NAOPB_Qty, NSales_Qty }) => NAOPB_Qty && NSales_Qty)!
  await enter(line.Material_Code, 'KGLTR', 40)
  await submit()
  const [row] = (await planned()).Planned_Material_Data
  expect([Number(row!.Aopb_Qty), Number(row!.Sales_Qty)]).toEqual([line.NAOPB_Qty, line.NSales_Qty])
  expect((await planned()).C_Total_Forecast_NRV).toBeCloseTo(40 * Number(line.NPrice), -0.3)
  expect(await Current.getPlannedSKUData(request)).toEqual(before)

  await download()
  await Current.getOfflineData(request)
  await Current.DeleteInboundRecord(key)
  expect(await Dao.getCopiedPlans()).toHaveLength(1)
  await Current.getOfflineData(request)
  await Dao.DeleteInboundRecord(key.Territory_Code)
  expect(await Current.checkOutboundData(key.Territory_Code)).toHaveLength(1)
})

test.each([
  ['a zone manager', 'zm', {}, 5, 0.9, /not allowed/],
  ['a completed month', 'ti', { back: 1 }, 5, 0.9, /already been submitted/],
  ['a quantity below zero', 'ti', {}, -5, 0.9, /above zero/],
  ['a missing outlook', 'ti', {}, 5, 0, /sales outlook/],
])('a save is refused for %s', async (_, account, plan, quantity, outlook, reason) => {
  await start(account, plan)
  const before = await planned()
  await expect(enter(A, 'CASES', quantity, outlook)).rejects.toThrow()
  expect(told.at(-1)).toMatch(reason)
  expect(await planned()).toEqual(before)
})

test('a regional manager may change a plan that waits for him, and it goes on waiting', async () => {
  await start('rsm', { territory: '1002' })
  await enter(A, 'KGLTR', 41)
  const plan = await planned()
  expect(plan).toMatchObject({ Overall_Status_Flag: 1, Approver_Level: 1, N_PCT: 110, NN_PCT: 90 })
  expect(plan.Planned_Material_Data.find(({ Product_Code }) => Product_Code === A)!.Forecast_Qty).toBe(
    '41.00',
  )
})

test('a reopened plan keeps its level until it is submitted again', async () => {
  await start('roles', { back: 1 })
  key.Territory_Code = device.user.OtherRoleLoc.find(({ Role }) => Role === 'TI')!.Locations[0]!.Id
  await enter(A, 'KGLTR', 41)
  expect(await planned()).toMatchObject({ Reopen_Flag: 1, Approver_Level: 3 })
  await submit()
  expect(await planned()).toMatchObject({ Reopen_Flag: 0, Approver_Level: 1, Overall_Status_Flag: 1 })
})
