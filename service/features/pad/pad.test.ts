import writeExcelFile from 'write-excel-file/node'
import { afterAll, expect, test } from 'vitest'
import { CFYendDate, CFYstartDate, TodayDate, getDateBeforeGivendate } from '@/core/dates'
import { sumOf } from '@/core/lists'
import { callLocalDBDelete, sql } from '@/core/localDB'
import { Draft } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import type { PadQuery, SaveRequest } from '@/features/pad/contract'
import * as PADDao from '@/features/pad/PADDao'
import { employeeByEmail } from '../../company'
import { samplePicture } from '../../company/samplePicture'
import { readFile } from '../../server/storedFiles'
import { startDevice } from '../../testing/testDevice'
import { padRecordsOf, yearOfDay } from './records'

const told = recordFeedback()
let losesAnswers = false
const device = await startDevice('rsm', {
  intercept(request, response, next) {
    if (losesAnswers) response.json = () => (request.socket.destroy(), response)
    next()
  },
})
afterAll(() => device.close())

const { service, user, post, db } = device
const { company } = service
const territories = user.Territory.map(({ Id }) => Id)
const target = company.padTargets.find(({ territory, crop }) => territory.id === territories[0] && !crop)!

const records = padRecordsOf(company)
const author = employeeByEmail(company, user.Employee_Email)!
const subject = {
  Territory_Code: target.territory.id,
  Territory_Name: target.territory.title,
  Initiative_Name: target.initiative,
}
const photo = { Image_Name: 'Photo', Image_Path: samplePicture() }

const record = (change: Partial<SaveRequest> = {}): SaveRequest => ({
  ...subject,
  Employee_Code: user.Employee_Code,
  Type: 'Save',
  Request_Code: 'NA',
  Temp_Request_Code: '',
  Date_Of_PAD: TodayDate(),
  CROP_ID: target.product.crops[0]!.name,
  Product_Code: target.product.name,
  Entry_Mode: 'QUICK',
  Farmer_Count: '4',
  Total_Acres: '12.5',
  Farmer_Information: [],
  Image: [],
  ExcelFile: { Attachment: '', Extension: '' },
  ...change,
})

const saveOnline = (change?: Partial<SaveRequest>) => post('PAD/SaveSubmitPADData', record(change))
const saveOnDevice = async (change?: Partial<SaveRequest>) =>
  (await PADDao.SaveInitiative(record(change), new Draft())).code!
const open = (Request_Code: string) => PADDao.getFarmerCropProductDetails({ ...subject, Request_Code })

test('the device and the service offer the same initiatives, territories, crops and products', async () => {
  const crop = target.product.crops[0]!.name
  for (const Territory_Code of [territories.join(), `000${territories[0]}`, territories[1]!, 'x']) {
    const { Data } = await post('PAD/GetInitiativeList', { Territory_Code })
    expect(await PADDao.getInitiativeList({ Territory_Code })).toEqual(Data.Initiative_List)
    for (const Initiative_Name of ['NA', ...Data.Initiative_List.map((row) => row.Initiative_Name)]) {
      for (const Crop of ['NA', '', 'Other', crop, crop.toLowerCase(), 'Gram,Tea']) {
        const request = { Territory_Code, Initiative_Name, Crop }
        expect(await PADDao.getProductList(request)).toEqual(
          (await post('PAD/GetProductList', request)).Data.Product,
        )
      }
      for (const Product_Code of ['NA', '', target.product.name.toLowerCase()]) {
        const request = { Territory_Code, Initiative_Name, Product_Code }
        expect(await PADDao.getCropList(request)).toEqual((await post('PAD/GetCropList', request)).Data.Crop)
      }
    }
  }
  const request = { Region_Code: user.Region[0]!.Id, Initiative_Name: target.initiative }
  const { Data } = await post('PAD/GetTerritoryList', request)
  expect(Data.Territory_List).toContainEqual({ Territory_Code: target.territory.id })
  expect(new Set(await PADDao.GetTerritoryList(request))).toEqual(new Set(Data.Territory_List))
}, 60_000)

test('each crop of an every-crop target keeps its product on offer', async () => {
  const { name, crops } = target.product
  const offered = await PADDao.getCropList({ ...subject, Product_Code: name })
  expect(offered.map(({ CROP_ID }) => CROP_ID)).toEqual(crops.map((crop) => crop.name).sort())
  for (const Crop of [...offered.map(({ CROP_ID }) => CROP_ID), 'Other', ''])
    expect(await PADDao.getProductList({ ...subject, Crop })).toContainEqual({
      Product_Code: name,
      Product_Name: name,
    })
})

test("an initiative whose name begins with another's has no products of that one", async () => {
  const [beginning] = target.initiative.split(',')
  db.exec(`
    CREATE TEMP TABLE Other AS SELECT * FROM PADTargetMaster LIMIT 1;
    UPDATE Other SET Initiative_Name = '${beginning}', Product = 'Other';
    INSERT INTO PADTargetMaster SELECT * FROM Other`)
  const offeredBy = async (Initiative_Name: string) =>
    (await PADDao.getProductList({ ...subject, Initiative_Name, Crop: '' })).map((one) => one.Product_Code)
  expect(await offeredBy(beginning!)).toEqual(['Other'])
  expect(await offeredBy(target.initiative)).not.toContain('Other')
  db.exec("DELETE FROM PADTargetMaster WHERE Product = 'Other'")
})

test('a new record has the period of its target, and without one the financial year', async () => {
  const seasonal = company.padTargets.findLast(({ territory }) => territory === target.territory)!
  const request = { ...subject, Initiative_Name: seasonal.initiative, Request_Code: 'NA' }
  const { Data } = await post('PAD/GetFarmerCropProductDetails', request)
  expect(Data.Start_Period).not.toBe(CFYstartDate())
  expect(await PADDao.getFarmerCropProductDetails(request)).toMatchObject(Data)

  db.exec('UPDATE PADTargetMaster SET Start_Period = NULL, End_Period = NULL')
  const year = { Start_Period: CFYstartDate(), End_Period: CFYendDate() }
  expect(await PADDao.getFarmerCropProductDetails(request)).toMatchObject(year)
})

test('a run that is cut after the service has accepted leaves one record, and a row that stays as it is', async () => {
  const before = records.size
  const code = await saveOnDevice()
  expect(code).toMatch(/^\d{13}_TEMP$/)
  expect(await saveOnDevice({ Temp_Request_Code: code, Total_Acres: '7' })).toBe(code)

  losesAnswers = true
  await expect(device.sendOutbound()).rejects.toThrow()
  losesAnswers = false
  expect((await open(code)).sending?.stage).toBe('unanswered')
  await expect(saveOnDevice({ Temp_Request_Code: code })).rejects.toThrow()
  await expect.poll(() => told.at(-1)).toContain('may have been sent')

  await device.sendOutbound()
  expect([...records.values()].slice(before)).toMatchObject([{ acres: 7, isSubmitted: false }])
  expect((await open(code)).sending).toEqual({ stage: 'sent', requestCode: [...records.keys()].at(-1) })
})

test('photos come back with their record as they were, go out whole, and leave the device with it', async () => {
  const texts = () => db.selectValue('SELECT count(Text) FROM LongTexts')
  const photos = ['first', 'second'].map((name) => ({
    Image_Name: `${name}.png`,
    Image_Path: Buffer.from(`${name} `.repeat(20_000)).toString('base64'),
  }))
  const code = await saveOnDevice({ Image: photos })
  expect((await open(code)).Image).toEqual(photos)
  await saveOnDevice({ Temp_Request_Code: code, Image: photos.toReversed() })
  expect((await open(code)).Image).toEqual(photos.toReversed())
  expect(texts()).toBe(2)

  await device.sendOutbound()
  const stored = [...records.values()].at(-1)!.images
  const contents = stored.map(
    ({ Image_Path }) => readFile(company, author, Image_Path.split('/')[2]!)!.content,
  )
  expect(contents.map((content) => content.toString('base64'))).toEqual(
    photos.toReversed().map(({ Image_Path }) => Image_Path),
  )
  await callLocalDBDelete('PADOutboundMaster', sql`TEMP_REQUEST_CODE = ${code}`)
  expect(texts()).toBe(0)
})

test('a waiting update stays one, keeps a stored file, and locks its record only until it is sent', async () => {
  const { Request_Code } = (await saveOnline({ Image: [photo] })).Data
  const before = records.size
  const { Image } = await open(Request_Code)
  const code = await saveOnDevice({ Request_Code, Image })
  const reopened = await open(code)
  await saveOnDevice({
    Request_Code: reopened.Request_Code,
    Temp_Request_Code: code,
    Image: [...Image, photo],
  })
  expect(await PADDao.getOutboundInitiativeByRequestCode(Request_Code)).toHaveLength(1)

  await device.sendOutbound()
  expect(await PADDao.getOutboundInitiativeByRequestCode(Request_Code)).toEqual([])
  expect(records.size).toBe(before)
  expect(records.get(Request_Code)!.images).toEqual([
    Image[0],
    { ...photo, Image_Path: expect.stringContaining('files/') },
  ])
})

test('what the service refuses, it does not store', async () => {
  const foreign = company.padTargets.find(({ territory }) => !territories.includes(territory.id))!
  const others = [...records.values()].find(
    ({ isSubmitted, author }) => !isSubmitted && author.code !== user.Employee_Code,
  )!
  const submitted = (await saveOnline({ Type: 'Submit' })).Data.Request_Code
  const before = new Map(records)
  const cases: [Partial<SaveRequest>, string][] = [
    [{ Territory_Code: foreign.territory.id, Initiative_Name: foreign.initiative }, 'not yours'],
    [{ Initiative_Name: 'Fair' }, 'no target for Fair'],
    [{ Date_Of_PAD: getDateBeforeGivendate(CFYstartDate(), 1) }, 'The date must lie'],
    [{ Product_Code: 'Water' }, 'no target for Water'],
    [{ Image: Array(6).fill(photo) }, 'Max 5'],
    [
      { Image: [{ Image_Name: 'x.png', Image_Path: 'https://elsewhere.example/x.png' }] },
      'could not be read',
    ],
    [
      { Farmer_Information: [{ Farmer_Name: 'A', Farmer_Mobile: 'abcdefghij', Acres_Covered: '1' }] },
      'Mobile',
    ],
    [{ Type: 'Submit', Total_Acres: '' }, 'is submitted with'],
    [{ Request_Code: others.code }, 'Only its author'],
    [{ Request_Code: submitted }, 'has been submitted'],
  ]
  for (const [change, reason] of cases)
    expect(await saveOnline(change)).toEqual({ Code: 300, Data: expect.stringContaining(reason) })
  for (const Request_Code of [others.code, submitted])
    expect((await post('PAD/DeletePADData', { Type: 'Delete', Request_Code })).Code).toBe(300)
  expect([...records.values()].filter((stored) => before.get(stored.code) !== stored)).toEqual([])
  expect(records.size).toBe(before.size)

  const unseen = [...records.values()].find(({ territory }) => territory === foreign.territory)!
  expect(
    (await post('PAD/GetFarmerCropProductDetails', { ...subject, Request_Code: unseen.code })).Code,
  ).toBe(403)
})

test("the dashboard's acres are those of the history's submitted records, in the months of both periods", async () => {
  const anywhere = ['LOB', 'Zone_Code', 'State_Code', 'Region_Code', 'Territory_Code', 'Product', 'Crop']
  const query = {
    ...Object.fromEntries([...anywhere, 'Product_Category'].map((name) => [name, 'NA'])),
    Employee_Code: user.Employee_Code,
    Initiative_Name: target.initiative,
    Selected_Financial_Year: 'LFY',
    From: 4,
    To: 8,
    Pad_From: 7,
    Pad_To: 3,
  } as PadQuery
  const history = await PADDao.getHistoryDetail(query)
  const [figures, ...others] = await PADDao.getDashboardDetail(query)
  expect(others).toEqual([])
  expect(new Set(history.map(({ Date_Of_PAD }) => Date_Of_PAD.slice(3, 5)))).toEqual(new Set(['07', '08']))
  expect(history.map((row) => yearOfDay(company, records.get(row.Request_Code)!.day))).not.toContain('CFY')
  const submitted = history.filter(({ Status }) => Status === 'Submitted')
  expect(figures!.Actual).toBeCloseTo(sumOf(submitted, ({ Total_Acres }) => Number(Total_Acres)))
  const targets = company.padTargets.filter(
    ({ territory, initiative }) => territories.includes(territory.id) && initiative === target.initiative,
  )
  expect(figures!.Overall_Target).toBeCloseTo(sumOf(targets, ({ acres }) => acres))
})

test('a workbook without the columns of the template is refused with a reason', async () => {
  const content = await writeExcelFile([['Name', 'Village']]).toBuffer()
  const ExcelFile = {
    Attachment: content.toString('base64'),
    Extension: 'a.xlsx',
    Requester: user.Employee_Code,
  }
  expect(await post('PAD/Populate_FarmerExcel', { ExcelFile })).toEqual({
    Code: 300,
    Data: expect.stringContaining('Farmer Name, Farmer Mobile, Acres Covered'),
  })
})
