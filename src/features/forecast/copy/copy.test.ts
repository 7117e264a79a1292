import { afterEach, beforeEach, expect, test } from 'vitest'
import { monthText } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { recordFeedback } from '@/core/testing'
import { describeWaiting } from '@/core/waiting'
import { addMonths } from '../../../../service/company'
import { monthFields, nextMonthOf } from '../../../../service/features/forecast/ladder'
import { startDevice, type TestDevice } from '../../../../service/testing/testDevice'
import * as AdhocDao from '../AdhocForecastDao'
import type { PlanKey, PlannedSkuLine } from '../contract'
import * as Dao from '../ForecastDaoNew'
import { skuRows } from '../grid/rows'
import { SKU_VIEW } from '../grid/view'
import { balanceOf } from '../plan/submission'
import type { SummaryRow } from '../summary/contract'
import { plannedSkus } from './records'
import { noteAdhocStanding, notePlanStanding } from './standing'

let device: TestDevice
let told: string[]
let key: PlanKey

// Its plan was sent back, so it is open and has figures.
beforeEach(async () => {
  told = recordFeedback()
  device = await startDevice('ti_ibex')
  key = { Territory_Code: device.user.Territory[0]!.Id, ...monthFields(nextMonthOf(device.service.company)) }
  await Dao.checkOfflineData(key)
})
afterEach(() => device.close())

const request = () => ({
  ...key,
  ...SKU_VIEW,
  LOB: 'NA',
  Request_Code: '',
  Type: 'edit',
  Employee_Code: device.user.Employee_Code,
  Employee_Role: 'TI_IBEX',
  Requester: device.user.Employee_Code,
})

async function download() {
  await Dao.getOfflineData({ ...request(), Products: '', Conversion: '' })
  await Dao.checkOfflineData(key)
}

/** What all six reads answer. The copy gives quantities as numbers where the service gives their texts. */
async function everyRead(Product: string, Material: string) {
  const answers = await Promise.all([
    Dao.getPlannedProductData(request()),
    Dao.getPlannedSKUData(request()),
    Dao.GetProductList(request()),
    Dao.GetMaterialList({ ...request(), Products: Product }),
    Dao.GetProductDetail({ ...request(), Product }),
    Dao.GetMaterialDetail({ ...request(), Material }),
  ])
  const asText = (name: string, value: unknown) =>
    name.endsWith('Value_On_NRV') || name === 'Saving_Code'
      ? undefined
      : typeof value === 'number'
        ? String(value)
        : value
  return JSON.parse(JSON.stringify(answers, asText))
}

const rows = () =>
  device.db.selectArrays('SELECT TEMP_REQUEST_CODE, Overall_Status FROM ForecastInboundMaster')

async function submit() {
  const Material_Details = plannedSkus(await Dao.getPlannedSKUData(request()))
  await Dao.submitForecast({ ...request(), Save_Type: 'SUBMIT', Reopen_Flag: false, Material_Details })
}

test('a download answers as the service does, replaces an older one, and is never sent', async () => {
  const [first, second] = plannedSkus(await Dao.getPlannedSKUData(request()))
  const codes = [
    `${first!.Product_Code},none,${first!.Product_Code}`,
    `${second!.Material_Code},none`,
  ] as const
  const online = await everyRead(...codes)
  await download()
  await download()

  const answered = await Dao.getPlannedProductData(request())
  answered.Product_Details.length = 0
  expect(await everyRead(...codes)).toEqual(online)
  expect(Dao.copyOf({ ...key, Year: '2017' })).toBeUndefined()

  await device.sendOutbound()
  expect([rows(), await describeWaiting()]).toEqual([[[expect.any(String), '2']], ''])
})

test('changes to the copy wait as one row, and give the service the very plan that the copy showed', async () => {
  await download()
  const [kept, deleted] = plannedSkus(await Dao.getPlannedSKUData(request()))
  const { Product_Code, Material_Code } = kept!
  const changes = [
    () =>
      Dao.saveProductDetail({
        ...request(),
        Save_Type: 'SAVE',
        Product_Details: [{ Product_Code, NForecast_Qty: 77, NNForecast_Qty: 0 }],
      }),
    () =>
      Dao.saveMaterialDetail({
        ...request(),
        Save_Type: 'SAVE',
        Material_Details: [{ Material_Code, NForecast_Qty1: 25, NForecast_Qty2: 0.07, NNForecast_Qty: 0 }],
      }),
    () => Dao.saveMaterialDetail({ ...request(), Save_Type: 'DELETE', Material: deleted!.Material_Code }),
  ]
  const codes = new Set([rows()[0]![0]])
  for (const change of changes) codes.add(await change().then(() => rows()[0]![0]))
  expect([codes.size, rows().length, await describeWaiting()]).toEqual([4, 1, '1 request'])

  const onCopy = await everyRead(Product_Code, `${Material_Code},${deleted!.Material_Code}`)
  expect(onCopy.at(-1).Material_Details).toMatchObject([
    { NForecast_Qty1: '25', NForecast_Qty2: '0.07', NProduct_Forecast_Qty: '77' },
    { NForecast_Qty1: '', NNForecast_Qty: '' },
  ])

  await device.sendOutbound()
  await Dao.checkOfflineData(key)
  expect(Dao.copyOf(key)).toBeUndefined()
  expect(await everyRead(Product_Code, `${Material_Code},${deleted!.Material_Code}`)).toEqual(onCopy)
})

test.each(['the service', 'the copy'])(
  'a product takes its SKUs out of the plan with it, on %s',
  async (where) => {
    if (where === 'the copy') await download()
    const planned = plannedSkus(await Dao.getPlannedSKUData(request()))
    const skusOf = (product: string) => planned.filter(({ Product_Code }) => Product_Code === product)
    const [deleted, emptied] = [...new Set(planned.map(({ Product_Code }) => Product_Code))] as [
      string,
      string,
    ]

    const gone = [
      await Dao.saveProductDetail({ ...request(), Save_Type: 'DELETE', Product: deleted }),
      await Dao.saveProductDetail({
        ...request(),
        Save_Type: 'SAVE',
        Product_Details: [{ Product_Code: emptied, NForecast_Qty: '', NNForecast_Qty: '' }],
      }),
    ]
    expect(gone).toEqual([skusOf(deleted).length, skusOf(emptied).length])
    const left = plannedSkus(await Dao.getPlannedSKUData(request()))
    expect(left.map(({ Material_Code }) => Material_Code)).toEqual(
      planned
        .filter(({ Product_Code }) => ![deleted, emptied].includes(Product_Code))
        .map(({ Material_Code }) => Material_Code),
    )
  },
)

/** The regional manager plans one more SKU, from his own screen. */
async function planAsManager(Material_Code: string) {
  const { post, user } = await device.service.signIn('rsm_ibex')
  await post('ForecastPLanning_atProductLevel/SaveMaterialDetail', {
    ...key,
    Save_Type: 'SAVE',
    Requester: user.Employee_Code,
    Request_Code: '',
    Material_Details: [{ Material_Code, NForecast_Qty1: 5, NForecast_Qty2: 5, NNForecast_Qty: 5 }],
  })
  return user.Employee_Name
}

const quantitiesOf = async (codes: string[]) => {
  const plan = await device.post('ForecastPLanning_atProductLevel/GetPlannedMaterial', request())
  return codes.map(
    (code) => plan.Data.Material_Detail.find((line) => line.Material_Code === code)!.NForecast_Qty1,
  )
}

test.each(['his own', 'the other one'])(
  'when a manager has planned since the download, nothing is lost until the user takes %s',
  async (choice) => {
    const [mine, theirs] = plannedSkus(await Dao.getPlannedSKUData(request())).map(
      (line) => line.Material_Code,
    ) as [string, string]
    const [, before] = await quantitiesOf([mine, theirs])
    await download()
    const Material_Details = [
      { Material_Code: mine, NForecast_Qty1: '7', NForecast_Qty2: '7', NNForecast_Qty: '7' },
    ]
    const save = () => Dao.saveMaterialDetail({ ...request(), Save_Type: 'SAVE', Material_Details })
    await save()
    const manager = await planAsManager(theirs)

    expect(await device.sendOutbound()).toContain('1 request was refused')
    expect((await quantitiesOf([theirs]))[0]).toBe('5')
    await Dao.checkOfflineData(key)
    expect(Dao.copyOf(key)).toMatchObject({ stage: 'refused', reason: expect.stringContaining(manager) })
    const service = await Dao.getServicePlan(request())
    expect(service).toMatchObject({ isOpen: true, Saved_Since: manager })

    if (choice === 'his own') await Dao.keepCopy(key, service)
    else {
      await download()
      await save()
    }
    expect(await device.sendOutbound()).toBe('Sync Completed!!')
    expect(await quantitiesOf([mine, theirs])).toEqual(['7', choice === 'his own' ? before : '5'])
  },
)

test.each([
  ['waits, too', '-1', '1'],
  ['is only a download', '2', '9999999999999'],
])(
  'a month is one plan in all spellings, also beside a second copy of an earlier build that %s',
  async (_, Overall_Status, code) => {
    await download()
    const [{ Material_Code }] = plannedSkus(await Dao.getPlannedSKUData(request())) as [PlannedSkuLine]
    const save = (month: PlanKey, quantity: string) =>
      Dao.saveMaterialDetail({
        ...request(),
        ...month,
        Save_Type: 'SAVE',
        Material_Details: [
          { Material_Code, NForecast_Qty1: quantity, NForecast_Qty2: '0', NNForecast_Qty: '1' },
        ],
      })
    await save(key, '7')
    device.db.exec(`
      CREATE TEMP TABLE Second AS SELECT * FROM ForecastInboundMaster;
      UPDATE Second SET Month = lower(Month), TEMP_REQUEST_CODE = '${code}', Overall_Status = '${Overall_Status}';
      INSERT INTO ForecastInboundMaster SELECT * FROM Second`)
    await device.restart()

    const listed = { ...key, Month: monthText(key.Month) }
    await Dao.checkOfflineData(listed)
    expect(Dao.copyOf(listed)).toMatchObject({ stage: 'waiting' })
    await save(listed, '8')
    expect(await describeWaiting()).toBe('1 request')
    await device.sendOutbound()
    expect(await quantitiesOf([Material_Code])).toEqual(['8'])
    await Dao.checkOfflineData(listed)
    expect(Dao.copyOf(listed)).toBeUndefined()
  },
)

test('a refused submit can be corrected, and says what was said against it', async () => {
  await download()
  const { Material_Detail } = await Dao.getPlannedSKUData(request())
  device.db.exec(
    "UPDATE ForecastInboundMaster SET PlannedMaterial = json_remove(PlannedMaterial, '$.Saving_Code')",
  )
  await Dao.checkOfflineData(key)
  await submit()
  const Material_Details = Material_Detail.filter((line) => line.Is_Forecasted)
  const elsewhere = { ...request(), Save_Type: 'SUBMIT', Reopen_Flag: false, Material_Details } as const
  await device.post('ForecastPLanning_atProductLevel/SubmitForecast', elsewhere)

  await device.sendOutbound()
  await Dao.checkOfflineData(key)
  expect(Dao.copyOf(key)).toMatchObject({
    stage: 'refused',
    reason: expect.stringContaining('already been submitted'),
  })
  expect(await Dao.getPlannedSKUData(request())).toMatchObject({ Overall_Status: 1 })
})

test('a copy whose sending got no answer takes no further change', async () => {
  await download()
  await submit()
  device.db.exec('UPDATE ForecastInboundMaster SET Is_Unanswered = 1')
  const before = rows()
  await expect(Dao.saveProductDetail({ ...request(), Save_Type: 'DELETE', Product: '1' })).rejects.toThrow()
  expect(rows()).toEqual(before)
  await expect.poll(() => told.join()).toContain('may have been sent')
})

test('an ad hoc quantity needs a completed month, goes to the service at once, and shows on the copy', async () => {
  const [line] = plannedSkus(await Dao.getPlannedSKUData(request()))
  const change = (NAdhoc_Qty: number) => ({
    ...request(),
    DEVICE_UID: '',
    Reopen_Flag: false,
    Material_Details: [{ ...line!, NAdhoc_Qty }],
  })
  const save = () =>
    AdhocDao.saveAdhocMaterialDetail({ ...change(2.5), Save_Type: 'SAVE', Conversion_Type: 'CASES' })
  async function expectOnBoth(Overall_Status_Adhoc: number, kilograms: number) {
    const onService = await device.post('ForecastPLanning_atProductLevel/GetPlannedMaterial', request())
    for (const plan of [onService.Data, await AdhocDao.getPlannedSKUData(request())]) {
      const quantities = plan.Material_Detail.flatMap(({ NAdhoc_Qty }) => Number(NAdhoc_Qty) || [])
      expect([plan.Overall_Status_Adhoc, quantities]).toEqual([Overall_Status_Adhoc, [kilograms]])
    }
  }
  await expect(save()).rejects.toThrow('code 300')

  key = { ...key, ...monthFields(addMonths(nextMonthOf(device.service.company), -1)) }
  await download()
  // Its answer was lost.
  await device.post('ForecastPLanning_atProductLevel/SaveMaterialDetailAdhoc', {
    ...change(3),
    Save_Type: 'SAVE',
    Conversion_Type: 'KGLTR',
  })
  await AdhocDao.getPresentPlan(request())
  await expectOnBoth(1, 3)
  await save()
  await expectOnBoth(1, 2.5 * Number(line!.Conversion_Factor))
  await AdhocDao.submitAdhocForecast({ ...change(7), Save_Type: 'SUBMIT' })
  await expect(save()).rejects.toThrow('code 300')
  await expectOnBoth(2, 7)
  expect(await describeWaiting()).toBe('')

  const exchange = fetch
  for (const nothing of [undefined, null]) {
    const untold = (name: string, value: unknown) => (name === 'NAdhoc_Qty' ? nothing : value)
    globalThis.fetch = async (...call) =>
      Response.json(JSON.parse(await (await exchange(...call)).text(), untold))
    for (const read of [AdhocDao.getPresentPlan, AdhocDao.getPlannedSKUData])
      expect(plannedSkus(await read(request())).find(({ NAdhoc_Qty }) => NAdhoc_Qty)).toMatchObject({
        NAdhoc_Qty: 7,
      })
  }
})

test('a copy learns from the summary what was decided since, unless it is ahead with a change', async () => {
  const heard = (Overall_Status: number | null, Remark: string) =>
    ({ ...key, Loc_Code: key.Territory_Code, Overall_Status, Remark }) as unknown as SummaryRow
  const plan = () => Dao.getPlannedSKUData(request())
  await download()
  await notePlanStanding(heard(2, ''))
  expect(await plan()).toMatchObject({ Overall_Status: 2, Location_Info: [{ Reject_Reason: '' }] })
  await notePlanStanding(heard(null, ''))
  expect(await plan()).toMatchObject({ Overall_Status: 2 })
  await notePlanStanding(heard(4, 'Too little'))
  expect(await plan()).toMatchObject({ Overall_Status: 4, Location_Info: [{ Reject_Reason: 'Too little' }] })
  expect(await describeWaiting()).toBe('')

  await submit()
  await notePlanStanding(heard(4, 'Too little'))
  await noteAdhocStanding(heard(4, 'No stock'))
  expect(await plan()).toMatchObject({
    Overall_Status: 2,
    Overall_Status_Adhoc: 4,
    Reject_Reason_Adhoc: 'No stock',
  })
  expect(await describeWaiting()).toBe('1 request')
})

test('a deleted row takes only its own copy along', async () => {
  await download()
  await Dao.deleteInboundForecast({ ...key, Year: '2017' })
  expect(Dao.copyOf(key)).toBeDefined()
  device.db.exec('DELETE FROM ForecastInboundMaster')
  await Dao.deleteInboundForecast(key)
  expect(Dao.copyOf(key)).toBeUndefined()
})

test('the copy has the value and the balance of the plan', async () => {
  async function totals() {
    const [products, skus] = [
      await Dao.getPlannedProductData(request()),
      await Dao.getPlannedSKUData(request()),
    ]
    const value = sumOf(skuRows(skus.Material_Detail, [], SKU_VIEW), (row) => row.value!)
    return { value, ...balanceOf(products, skus) }
  }
  const online = await totals()
  await download()
  expect(await totals()).toEqual(online)
  expect(online.value).toBeGreaterThan(0)
  expect(online.Balance_Pending_Total).toBe(0)
})
