import type { RequestHandler } from 'express'
import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest'
import { hasLeftScreen } from '@/core/failures'
import { cancelQuestions, installPresenter } from '@/core/feedback'
import { callLocalDBInsert, saveOutbound } from '@/core/localDB'
import { recordFeedback } from '@/core/testing'
import { unsent as count } from '@/core/unsent'
import { waitingText } from '@/core/waiting'
import { REFUSED, SENT, WAITING } from '@/device/database/schema'
import { startDevice, type TestDevice } from '../../../service/testing/testDevice'
import { startRun } from './LocalSyncDao'
import { tellPhotoFailures } from './photos'
import { nameOf } from './requestNames'
import { resetData } from './reset'
import { useUnsentRequests } from './unsentRequests'

let device: TestDevice
let told: string[]
let customerCode: string
let customerName: string
let submitOrder: RequestHandler
let answerPing: RequestHandler | undefined
const unsent = useUnsentRequests()
const types = () => unsent.list.map(({ Request_Type }) => Request_Type)

beforeEach(async () => {
  told = recordFeedback()
  device = await startDevice('ti', {
    intercept(request, response, next) {
      if (request.path.endsWith('/SubmitOrder')) return submitOrder(request, response, next)
      return request.path.endsWith('/PingTest') && answerPing ? answerPing(request, response, next) : next()
    },
  })
  const customer = device.db.selectArray('SELECT Customer_Code, Customer_Name FROM CustomerMaster')!
  ;[customerCode, customerName] = customer.map(String) as [string, string]
  await saveOutbound('NO_Master', () => ({ CUSTOMER_CODE: customerCode }))
  await saveOutbound('CustomerProfile', () => ({ Image: 'AAAA' }))
  await saveOutbound('NC_Master', () => ({ Customer_Name: 'New Agro' }))
  const copy = { TEMP_REQUEST_CODE: `9' OR ''='`, Overall_Status: '2', Territory_Code: '1001', Month: 'JUNE' }
  await callLocalDBInsert([{ tableName: 'ForecastInboundMaster', data: copy }])
  await unsent.loadSyncCustomerList()
})
afterEach(() => device.close())

test('the list holds requests and working copies with their customers; photos are only counted', () => {
  expect(unsent.list.map((row) => [row.Request_Type, row.Customer_Name, row.Overall_Status])).toEqual([
    ['NO', customerName, '-1'],
    ['NC', 'New Agro', '-1'],
    ['FC', '', '2'],
  ])
  expect(unsent.list[2]).toMatchObject({ Territory_Name: device.user.Territory[0]!.Title, Month: 'JUNE' })
  expect(waitingText(count.value!)).toBe('2 requests and 1 photo')
})

test('what was refused comes first, then what waits, then the rest, each oldest first', async () => {
  const rows = [
    ['sent', SENT, 0],
    ['unanswered', WAITING, 1],
    ['refused', REFUSED, 0],
    ['waiting', WAITING, 0],
    ['sent later', SENT, 0],
    ['refused later', REFUSED, 0],
  ] as const
  for (const [Customer_Name, Overall_Status, Is_Unanswered] of rows)
    await saveOutbound('NC_Master', () => ({ Customer_Name, Overall_Status, Is_Unanswered }))
  device.db.exec("DELETE FROM NC_Master WHERE Customer_Name = 'New Agro'")
  await unsent.loadSyncCustomerList()
  expect(unsent.list.flatMap((row) => (row.Request_Type === 'NC' ? row.Customer_Name : []))).toEqual([
    'refused',
    'refused later',
    'unanswered',
    'waiting',
    'sent',
    'sent later',
  ])
})

test('an order is named with its products, and a PAD record with what it holds, but for an earlier build’s', async () => {
  device.db.exec(
    "DELETE FROM NC_Master; DELETE FROM ForecastInboundMaster; UPDATE NO_Master SET Cart = '[{}, {}]'",
  )
  const initiative = { Initiative_Name: 'Field Day', Territory_Name: 'Nashik' }
  const entries = { Date_Of_PAD: '12-08-2026', Product_Code: 'Elvodar', Total_Acres: '3.5' }
  await saveOutbound('PADOutboundMaster', () => ({ ...initiative, ...entries }))
  await saveOutbound('PADOutboundMaster', () => initiative)
  await unsent.loadSyncCustomerList()
  expect(unsent.list.map(nameOf)).toEqual([
    `Order of ${customerName} (${customerCode}), 2 products`,
    'PAD record of Field Day, Nashik, 12-08-2026, Elvodar, 3.5 acres',
    'PAD record of Field Day, Nashik',
  ])
})

test('a record or plan that is only saved is told from one that is submitted, without its photos', async () => {
  device.db.exec('DELETE FROM NO_Master; DELETE FROM NC_Master; DELETE FROM ForecastInboundMaster')
  for (const isSubmit of [false, true]) {
    const Save_Type = isSubmit ? 'SUBMIT' : 'SAVE'
    await saveOutbound('PADOutboundMaster', () => ({ Data: { Type: isSubmit ? 'Submit' : 'Save' } }))
    await saveOutbound('ForecastInboundMaster', () => ({
      Territory_Code: Save_Type,
      Whole_Plan: { Save_Type },
    }))
    await saveOutbound('CollectionMaster', () => ({ Territory_Code: Save_Type, Submit_Type: Save_Type }))
    const Submit_Type = isSubmit ? '3' : '2'
    await saveOutbound('ForecastOutboundMaster', () => ({ Territory_Code: Save_Type, Submit_Type }))
  }
  await unsent.loadSyncCustomerList()
  expect(unsent.list.map((row) => [row.Request_Type, row.Is_Only_Saved])).toEqual(
    [1, 0].flatMap((isSaved) => ['PAD', 'FC', 'CPL', 'FC1'].map((type) => [type, isSaved])),
  )
})

test('while requests go out, every screen counts what still waits, and the list keeps its rows in place', async () => {
  device.db.exec('DELETE FROM NC_Master; DELETE FROM CustomerProfile; DELETE FROM ForecastInboundMaster')
  await saveOutbound('NO_Master', () => ({}))
  await unsent.loadSyncCustomerList()
  let isSecond = false
  const secondSent = new Promise<() => void>((resolve) => {
    submitOrder = (_, response) => {
      const accept = () => void response.json({ Code: 200, Data: 'NO1' })
      if (isSecond) return resolve(accept)
      isSecond = true
      accept()
    }
  })
  const sending = startRun('outboundSync')
  const letThrough = await secondSent
  await expect.poll(() => waitingText(count.value!), { timeout: 5000 }).toBe('1 request')
  await unsent.followSending()
  expect(unsent.list.map(({ REQUEST_CODE }) => REQUEST_CODE)).toEqual(['NO1', ''])

  letThrough()
  await sending
  expect(count.value).toEqual([])
})

test('a delete removes exactly its row', async () => {
  await unsent.deleteSyncRequest(unsent.list[2]!)
  await unsent.loadSyncCustomerList()
  expect([types(), told]).toEqual([['NO', 'NC'], ['Record deleted']])
})

test('of a request that was sent, a delete also says that it goes on', async () => {
  const [sent] = unsent.list
  await unsent.deleteSyncRequest({ ...sent!, Overall_Status: SENT, REQUEST_CODE: 'NO100041' })
  expect([types(), told]).toEqual([
    ['NC', 'FC'],
    [expect.stringMatching(/^Record deleted\s+NO100041 goes on/)],
  ])
})

test('a row whose delete fails leaves the list at once and comes back at its end', async () => {
  device.db.exec('PRAGMA query_only = TRUE')
  // For one that was sent, no question comes first.
  const deleting = unsent.deleteSyncRequest({ ...unsent.list[1]!, Overall_Status: SENT })
  expect(types()).toEqual(['NO', 'FC'])
  await deleting
  expect(types()).toEqual(['NO', 'FC', 'NC'])
  await expect.poll(() => told).toEqual(['errorCallBack', expect.stringContaining('readonly')])
})

test('a photo that the service did not take is named with the reason once, and can be deleted later', async () => {
  await tellPhotoFailures()
  expect(told).toEqual([])
  device.db.exec(`UPDATE CustomerProfile SET TOVA_Remarks = 'Too large', Overall_Status = '1',
    Customer_Code = (SELECT CUSTOMER_CODE FROM NO_Master)`)
  told = recordFeedback(1)
  for (let run = 0; run < 2; run++) await tellPhotoFailures()
  const question = expect.stringMatching(
    `photo of ${customerName}.*Too large.*Delete it`.replaceAll('.*', '[^]*'),
  )
  expect(told).toEqual([question])

  told = recordFeedback()
  await unsent.loadSyncCustomerList()
  await unsent.offerDeletion(unsent.failedPhotos[0]!)
  expect(told).toEqual([question])
  expect([unsent.failedPhotos, waitingText(count.value!)]).toEqual([[], '2 requests'])
})

test('who leaves the screen at the question about one photo is still told of the next', async () => {
  await saveOutbound('CustomerProfile', () => ({ Image: 'BBBB' }))
  device.db.exec(`UPDATE CustomerProfile SET TOVA_Remarks = 'Too large', Overall_Status = '1',
    Customer_Code = (SELECT CUSTOMER_CODE FROM NO_Master)`)
  const questions: string[] = []
  installPresenter({
    async box({ text }) {
      questions.push(text)
      cancelQuestions(hasLeftScreen())
      return undefined
    },
    toast: () => {},
    waiting: () => {},
  })
  await tellPhotoFailures()
  expect(questions).toHaveLength(2)
})

test.each([
  ['in', 'no request', false],
  ['out of', 'no request', true],
  ['in', 'requests', true],
] as const)(
  '%s reach of the service, with %s to send, a reset asks first: %s',
  async (reach, waiting, asks) => {
    if (waiting === 'no request')
      device.db.exec('DELETE FROM NO_Master; DELETE FROM NC_Master; DELETE FROM CustomerProfile')
    if (reach === 'out of') answerPing = (request) => request.socket.destroy()
    onTestFinished(() => void (answerPing = undefined))
    told = recordFeedback(1)
    expect(await resetData()).toBe(!asks)
    const isGone = !device.db.selectValue('SELECT count(*) FROM CustomerMaster')
    expect(isGone).toBe(!asks)
    expect(told).toEqual([expect.stringContaining(asks ? 'Reset all the same?' : 'has been reset')])
  },
)
