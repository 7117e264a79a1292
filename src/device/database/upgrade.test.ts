import { expect, onTestFinished, test } from 'vitest'
import { customersOf, employeeByEmail } from '../../../service/company'
import { ordersOf } from '../../../service/features/orders/newOrder/newOrder'
import { padRecordsOf } from '../../../service/features/pad/records'
import { readFile } from '../../../service/server/storedFiles'
import { visitOf } from '../../../service/testing/savedRequests'
import { startDevice } from '../../../service/testing/testDevice'
import { exec } from '../plugin'
import { HAS_LONG_TEXTS, namesOf, tables } from './schema'

/** As the first release left them on the phones. Never bring this up to date: those phones aren't. */
const FIRST_RELEASE = `
  CREATE TABLE NO_Master (
    TEMP_REQUEST_CODE TEXT, REQUEST_CODE TEXT, Overall_Status TEXT, TOVA_Remarks TEXT, DEVICE_UID TEXT,
    Is_Unanswered NUMERIC, CUSTOMER_CODE TEXT, Requestor_Code TEXT, Request_Date TEXT, Scheme_Code TEXT,
    Shipping_Code TEXT, Ordering_Depot TEXT, Ordering_Depot_Name TEXT, Supplying_Depot TEXT,
    Supplying_Depot_Name TEXT, Total_Order_Price TEXT, Available_CL TEXT, SAP_Remarks TEXT, CREATED_DATE TEXT,
    MOD_DATE TEXT, NetValue NUMERIC, CheckApprover NUMERIC, CL_Flag NUMERIC, Cart TEXT,
    PRIMARY KEY (TEMP_REQUEST_CODE));
  CREATE TABLE ProductMaster (
    Material_Code TEXT, Material_Name TEXT, Product_Code TEXT, LOB_Code TEXT, PG_Code TEXT, PG_Name TEXT,
    PC_Code TEXT, PRIMARY KEY (Material_Code));
  PRAGMA user_version = 1`

test('orders that wait in the database of the first release go out once, an unanswered one too', async () => {
  const { db, service, user, restart, sendOutbound, close } = await startDevice('ti')
  onTestFinished(close)
  const { company } = service
  const seller = employeeByEmail(company, user.Employee_Email)!
  const customer = customersOf(company, seller).find(({ lob, block }) => lob === '01' && !block)!
  const Material_Code = [...company.materials.values()].find(({ lob }) => lob === '01')!.code
  const seeded = ordersOf(company).size

  for (const table of namesOf(tables)) db.exec(`DROP TABLE ${table}`)
  db.exec(FIRST_RELEASE)
  const save = (code: string, Qty: string, Is_Unanswered: number) =>
    db.exec(
      `INSERT INTO NO_Master (TEMP_REQUEST_CODE, Overall_Status, Is_Unanswered, CUSTOMER_CODE, Requestor_Code, Cart)
       VALUES (?, '-1', ?, ?, ?, ?)`,
      { bind: [code, Is_Unanswered, customer.code, seller.code, JSON.stringify([{ Material_Code, Qty }])] },
    )
  save('1700000000001', '11', 1)
  save('1700000000002', '22', 0)

  await restart()
  await sendOutbound()
  await sendOutbound()

  const arrived = [...ordersOf(company).values()].slice(seeded)
  expect(arrived.map(({ lines }) => lines[0]!.Qty)).toEqual(['22', '11'])
  expect(db.selectValues('SELECT REQUEST_CODE FROM NO_Master ORDER BY 1')).toEqual(
    arrived.map(({ code }) => code),
  )
  expect(db.selectValue('SELECT count(Product_Name) FROM ProductMaster')).toBe(0)
})

/** As the ninth version has it on a phone that had the seventh: photos in the row, and columns behind them. */
const PHOTOS_IN_THE_ROW = `
  CREATE TABLE PADOutboundMaster (
    TEMP_REQUEST_CODE TEXT, REQUEST_CODE TEXT, Overall_Status TEXT, TOVA_Remarks TEXT, DEVICE_UID TEXT,
    Is_Unanswered NUMERIC, Territory_Code TEXT, Territory_Name TEXT, Initiative_Name TEXT, Data TEXT,
    Is_Superseded NUMERIC, Date_Of_PAD TEXT, Product_Code TEXT, Total_Acres TEXT,
    PRIMARY KEY (TEMP_REQUEST_CODE));
  PRAGMA user_version = 9`

test('PAD records that wait with their photos in the row go out once and whole, also after a lost answer', async () => {
  let losesAnswers = false
  const { db, service, user, restart, sendOutbound, close } = await startDevice('ti', {
    intercept(request, response, next) {
      if (losesAnswers) response.json = () => (request.socket.destroy(), response)
      next()
    },
  })
  onTestFinished(close)
  const { company } = service
  const records = padRecordsOf(company)
  const seeded = records.size

  db.exec('DROP TABLE PADOutboundMaster; DROP TABLE LongTexts')
  db.exec(PHOTOS_IN_THE_ROW)
  const photos = ['first', 'second'].map((text) => Buffer.from(text.repeat(20_000)))
  for (const [turn, photo] of photos.entries()) {
    const { Data } = visitOf(company, turn).find(({ tableName }) => tableName === 'PADOutboundMaster')!
      .data as {
      Data: object
    }
    const Image = [{ Image_Name: 'Meeting.png', Image_Path: photo.toString('base64') }]
    db.exec(
      `INSERT INTO PADOutboundMaster (TEMP_REQUEST_CODE, REQUEST_CODE, Overall_Status, Is_Unanswered, Data)
       VALUES (?, 'NA', '-1', 0, ?)`,
      { bind: [`170000000000${turn}_TEMP`, JSON.stringify({ ...Data, Image })] },
    )
  }

  await restart()
  losesAnswers = true
  await expect(sendOutbound()).rejects.toThrow()
  losesAnswers = false
  await sendOutbound()
  await sendOutbound()

  const author = employeeByEmail(company, user.Employee_Email)!
  const arrived = [...records.values()].slice(seeded)
  expect(
    arrived.map(
      ({ images: [image] }) => readFile(company, author, image!.Image_Path.split('/')[2]!)!.content,
    ),
  ).toEqual(photos)
  expect(db.selectValues('SELECT REQUEST_CODE FROM PADOutboundMaster ORDER BY TEMP_REQUEST_CODE')).toEqual(
    arrived.map(({ code }) => code),
  )
})

/** What versions 11 and 10 make at their start. */
const EARLIER_TRIGGERS = `
  CREATE TRIGGER UBLMaster_Marks AFTER DELETE ON UBLMaster BEGIN
    DELETE FROM LongTexts WHERE TEMP_REQUEST_CODE IS NULL;
    UPDATE LongTexts SET TEMP_REQUEST_CODE = NULL, Text = NULL WHERE TEMP_REQUEST_CODE = OLD.TEMP_REQUEST_CODE;
  END;
  CREATE TRIGGER UBLMaster_LongTexts AFTER DELETE ON UBLMaster
  BEGIN DELETE FROM LongTexts WHERE TEMP_REQUEST_CODE = OLD.TEMP_REQUEST_CODE; END;`

test('a build before version 10, put back, can neither send a request with photos nor save it without them', async () => {
  const { db, restart, close } = await startDevice('ti')
  onTestFinished(close)
  const save = (TEMP_REQUEST_CODE: string, AttachmentArr: object | string, replacing?: string) =>
    exec('TovaPlugin', 'dbCallSaveRequest', {
      tableName: 'UBLMaster',
      data: { TEMP_REQUEST_CODE, AttachmentArr },
      replacing,
    })
  const rows = () =>
    db.selectObjects(`SELECT TEMP_REQUEST_CODE AS code, AttachmentArr, Is_Superseded,
      (SELECT length(Text) FROM LongTexts AS Photo WHERE Photo.TEMP_REQUEST_CODE = UBLMaster.TEMP_REQUEST_CODE) AS size
      FROM UBLMaster ORDER BY 1`)
  await save('1', ['photo'.repeat(20_000)])
  await save('2', ['plain'])
  // As the first build with photos apart has left it.
  db.exec("UPDATE UBLMaster SET Is_Superseded = 0 WHERE TEMP_REQUEST_CODE = '1'")
  await restart()
  await save('3', ['photo'.repeat(30_000)])
  // The host has gone back step by step.
  db.exec(EARLIER_TRIGGERS)

  const before = rows()
  const photos = { Is_Superseded: HAS_LONG_TEXTS }
  expect(before).toMatchObject([
    { ...photos, size: 100_000 },
    { Is_Superseded: 0 },
    { ...photos, size: 150_000 },
  ])
  for (const { code, AttachmentArr } of before.filter(({ size }) => size))
    for (const newCode of [String(code), '4'])
      await expect(save(newCode, String(AttachmentArr), String(code))).rejects.toThrow(
        'after the next update',
      )
  expect(rows()).toEqual(before)

  await save('4', ['photo'.repeat(40_000)], '3')
  expect(rows()[2]).toMatchObject({ ...photos, size: 200_000 })
})
