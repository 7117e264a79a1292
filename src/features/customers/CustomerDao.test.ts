import type { RequestHandler } from 'express'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Handled } from '@/core/failures'
import { recordFeedback } from '@/core/testing'
import { userData, userScope } from '@/core/user'
import { startDevice, type TestDevice } from '../../../service/testing/testDevice'
import * as CustomerDao from './CustomerDao'
import { overdueAmountModel } from './handovers'
import { GetCustomer, findAllCustomer } from './onDevice'

let device: TestDevice
let told: string[]
let answer: RequestHandler | undefined

const hangUp: RequestHandler = (request) => request.socket.destroy()
const replyWith =
  (reply: object): RequestHandler =>
  (_request, response) =>
    response.json(reply)

const HOSTILE = `x'); DROP TABLE CustomerMaster; --"<b>`

beforeAll(async () => {
  device = await startDevice('rsm', {
    intercept: (request, response, next) => (answer ? answer(request, response, next) : next()),
  })
})
afterAll(() => device.close())
beforeEach(() => void (told = recordFeedback()))
afterEach(() => {
  answer = undefined
  userData.value = device.user
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const byCode = <Item extends { Customer_Code: string }>(items: Item[]) =>
  items.toSorted((a, b) => a.Customer_Code.localeCompare(b.Customer_Code))

async function photoOfFirstCustomer() {
  const [customer] = await CustomerDao.findAll(userScope())
  const ModifiedBy = device.user.Employee_Code
  return {
    CustomerCode: customer!.Customer_Code,
    Longitude: 73.8,
    Latitude: 20,
    Timestamp: 1,
    ModifiedBy,
    Image: 'Aas=',
  }
}

test('the device lists the same customers as the service', async () => {
  const narrowed = { ...userScope(), LOB: '01,05', Territory: device.user.Territory[1]!.Id }
  for (const scope of [userScope(), { ...userScope(), Territory: 'NA' }, narrowed]) {
    const online = await CustomerDao.findAll(scope)
    expect(online.length).toBeGreaterThan(1)
    expect(byCode(await findAllCustomer(scope))).toMatchObject(byCode(online))
  }
  expect(await findAllCustomer({ ...userScope(), LOB: '' })).toEqual([])
})

test('the device gives the same portfolio as the service, if its download has the lists', async () => {
  const customers = await CustomerDao.findAll(userScope())
  for (const { Customer_Code } of customers.slice(0, 25)) {
    const {
      Customer: { Extension, ...facts },
      ...lists
    } = await CustomerDao.findById(Customer_Code)
    const { Overdue, Payments, Orders, AccountSummary } = lists
    const downloaded = [Overdue, Payments, Orders, AccountSummary].map((list) => JSON.stringify(list))
    device.db.exec({
      sql: `UPDATE CustomerMaster SET Overdue = ?, Payments = ?, Orders = ?, AccountSummary = ?
        WHERE Customer_Code = ?`,
      bind: [...downloaded, Customer_Code],
    })
    const {
      Customer: { Customer_Profile_Image, ...stored },
      ...storedLists
    } = Object(await GetCustomer(Customer_Code))
    expect(storedLists).toEqual(lists)
    expect(facts).toMatchObject(stored)
  }
})

test('SQL in a value finds nobody, and a customer who is missing counts as blocked', async () => {
  expect(await findAllCustomer({ ...userScope(), Territory: HOSTILE })).toEqual([])
  expect(await CustomerDao.getCustomerDetailsByCustomer(HOSTILE)).toBeUndefined()
  expect(await GetCustomer(HOSTILE)).toMatchObject({
    Customer: { Customer_Blocked_Status: true },
    Orders: [],
  })
})

test.each([
  ['without a connection', () => vi.stubGlobal('navigator', { onLine: false })],
  ['when the request is cut off', () => (answer = hangUp)],
  [
    'when the answer is too long in coming',
    () => {
      answer = () => {}
      vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.timeout(50))
    },
  ],
])('%s the list for an order comes from the device', async (_case, breakService) => {
  breakService()
  const customers = await CustomerDao.findAllEvenOffline(userScope())
  expect(customers).toEqual(await findAllCustomer(userScope()))
})

test('the device stands in neither for a refusal nor for a user who works against the service', async () => {
  answer = replyWith({ Code: 403, Data: null })
  await expect(CustomerDao.findAllEvenOffline(userScope())).rejects.toBeInstanceOf(Handled)
  await expect.poll(() => told).toEqual(['You are not allowed to do this.'])

  answer = hangUp
  userData.value = { ...device.user, Role: 'ZM' }
  await expect(CustomerDao.findAllEvenOffline(userScope())).rejects.toBeInstanceOf(Handled)
})

test('a chosen customer is known by his code, also where the service writes it as a number', async () => {
  const [customer] = await CustomerDao.findAll(userScope())
  overdueAmountModel.set({
    ...customer!,
    Customer_Code: Number(customer!.Customer_Code) as never,
    Customer_OD: 75,
  })
  expect(await CustomerDao.knownCustomer(customer!.Customer_Code)).toEqual({
    name: customer!.Customer_Name,
    overdue: 75,
    lob: customer!.Customer_LOB,
  })
  overdueAmountModel.clear()
})

test('who decides on a request sees what a customer owes now, or is told that it is what the device has', async () => {
  const [customer] = await CustomerDao.findAll(userScope())
  const code = customer!.Customer_Code
  device.db.exec({ sql: 'UPDATE CustomerMaster SET Customer_OD = 7 WHERE Customer_Code = ?', bind: [code] })
  const both = () => Promise.all([true, false].map((mayDecide) => CustomerDao.overdueOf(code, mayDecide)))
  expect(await both()).toEqual([Number(customer!.Customer_OD), 7])
  expect(told).toEqual([])

  for (const failing of [hangUp, replyWith({ Code: 404, Data: null })]) {
    answer = failing
    expect(await both()).toEqual([7, 7])
    expect(told.splice(0)).toEqual(['The service gave no figure. This is the overdue amount on your device.'])
  }
})

test('a photo waits on the device, and goes out with the outbound run', async () => {
  const photo = await photoOfFirstCustomer()
  const statusOnService = async () =>
    (await CustomerDao.findById(photo.CustomerCode)).Customer.Customer_Profile_Status

  await CustomerDao.UpdateCustomerProfile(photo)
  expect(await statusOnService()).toBe('N')
  await device.sendOutbound()
  expect(await statusOnService()).toBe('Y')
  expect(await CustomerDao.GetCustomerProfileImage(photo.CustomerCode)).toBe(photo.Image)
  expect(device.db.selectValue('SELECT count(*) FROM CustomerProfile')).toBe(0)
})

test('a photo that the device cannot keep is reported, and stops the caller', async () => {
  const photo = await photoOfFirstCustomer()
  device.db.exec(
    `CREATE TRIGGER full BEFORE INSERT ON CustomerProfile BEGIN SELECT RAISE(ABORT, 'disk full'); END`,
  )
  await expect(CustomerDao.UpdateCustomerProfile(photo)).rejects.toBeInstanceOf(Handled)
  device.db.exec('DROP TRIGGER full')
  await expect.poll(() => told).toEqual([expect.stringMatching(/^Error .*disk full/)])
})

test('a write that is refused or not answered says so', async () => {
  const update = {
    gstNo: '',
    Customer_Code: '1',
    Employee_Code: '',
    Type: 'submit',
    GSTIN: '',
    Extension: '',
  } as const
  const statement = { From_Date: '', To_Date: '', Customer_Code: '1', Email: '' }

  answer = replyWith({ Code: 300, Data: 'Not today.' })
  await expect(CustomerDao.GstSubmitPress(update)).rejects.toBeInstanceOf(Handled)
  await expect.poll(() => told).toEqual(['Not today.'])
  await expect(CustomerDao.AccountSummaryRequest(statement)).rejects.toBeInstanceOf(Handled)
  await expect.poll(() => told.slice(1)).toEqual(['Not today.', 'Problem in Submiting ..'])

  answer = hangUp
  await expect(CustomerDao.GstSubmitPress(update)).rejects.toBeInstanceOf(Handled)
  await expect.poll(() => told.at(-1)).toContain('may have arrived')
})
