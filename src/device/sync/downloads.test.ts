import type { RequestHandler } from 'express'
import { afterEach, expect, test, vi } from 'vitest'
import { customersOf, employeeByEmail, type Customer } from '../../../service/company'
import { USER_KEY, startDevice, type TestDevice } from '../../../service/testing/testDevice'
import { SENT, masterTables, namesOf } from '../database/schema'
import { Store } from '../database/store'
import { exec } from '../plugin'
import { getPreference } from '../preferences'
import { parseSyncStatus } from './status'

let device: TestDevice
let interference: RequestHandler | undefined
afterEach(() => (vi.restoreAllMocks(), (interference = undefined), device.close()))

async function start(account: string) {
  device = await startDevice(account, {
    intercept: (request, response, next) => (interference ? interference(request, response, next) : next()),
  })
  const { company } = device.service
  return customersOf(company, employeeByEmail(company, `${account}@tova.example`)!)
}

const masterData = () =>
  namesOf(masterTables).map((table) => device.db.selectArrays(`SELECT * FROM ${table}`))
const status = async () => parseSyncStatus(await exec('Hello', 'getSharedPrefCall', { key: 'SyncStatus' }))
const limitOf = (code: string) =>
  device.db.selectValue('SELECT Customer_Total_CL FROM CustomerMaster WHERE Customer_Code = ?', [code])

test.each(['ti', 'zm'])('the daily run of %s fills every master table with his own part', async (account) => {
  const own = (await start(account)).map(({ code }) => code)
  expect(device.db.selectValues('SELECT Customer_Code FROM CustomerMaster').sort()).toEqual(own.sort())
  expect(device.db.selectValues('SELECT DISTINCT T_Id FROM LocationMaster').sort()).toEqual(
    device.user.Territory.map(({ Id }) => Id).sort(),
  )
  expect(masterData().filter((rows) => !rows.length)).toEqual([])
  expect((await status()).dailySync).toMatchObject({ status: 0, syncProgress: 100 })
})

test.each([true, false])(
  'after photos were sent, the daily run makes the file small again, or succeeds without: %s',
  async (hasRoom) => {
    await start('ti')
    const size = () => Number(device.db.selectValue('PRAGMA page_count'))
    const before = size()
    const data = { TEMP_REQUEST_CODE: '1', Overall_Status: SENT, Image: 'photo'.repeat(2_000_000) }
    await exec('TovaPlugin', 'dbCallSaveRequest', { tableName: 'CustomerProfile', data })
    if (!hasRoom)
      vi.spyOn(Store.prototype, 'shrink').mockImplementation(() => {
        throw new Error('SQLITE_FULL')
      })

    expect(await exec('Hello', 'syncCall', USER_KEY)).toBe('Sync Completed!!')
    expect((await status()).dailySync.status).toBe(0)
    expect(size() <= before).toBe(hasRoom)
  },
)

test.each<[string, RequestHandler, string]>([
  ['a cut connection', (request) => request.socket.destroy(), 'could not be reached'],
  ['a refusal', (_, response) => response.json({ Code: 500, Data: 'Down' }), 'Down'],
  ['a reply without its list', (_, response) => response.json({ Code: 200, Data: {} }), 'could not be read'],
  [
    'a row that is no record',
    (_, response) => response.json({ Code: 200, Data: { CustomerMaster: [null], Remaining: 0 } }),
    'could not be read',
  ],
])('a daily run that meets %s half-way leaves the former data whole', async (_, fail, message) => {
  const customers = await start('zm')
  const [before, { dailySync }] = [masterData(), await status()]
  for (const customer of customers) customer.name = 'Renamed'
  let pages = 0
  interference = (request, response, next) =>
    request.path.endsWith('GetCustomers') && ++pages === 2 ? fail(request, response, next) : next()

  await expect(exec('Hello', 'syncCall', USER_KEY)).rejects.toThrow(message)
  expect(masterData()).toEqual(before)
  expect((await status()).dailySync).toMatchObject({ status: -1, syncEndTime: dailySync.syncEndTime })
})

test('a service that repeats a page of customers fails the daily run', async () => {
  await start('zm')
  const ends = device.db.selectValues('SELECT Customer_Code FROM CustomerMaster LIMIT 2')
  let pages = 0
  interference = (request, response, next) => {
    if (!request.path.endsWith('GetCustomers')) return next()
    response.json({
      Code: 200,
      Data: { CustomerMaster: [{ Customer_Code: ends[pages++ % 2] }], Remaining: 9 },
    })
  }
  await expect(exec('Hello', 'syncCall', USER_KEY)).rejects.toThrow('could not be read')
  expect(pages).toBeLessThan(5)
})

test('the hourly run refreshes stock, prices and credit; the per-customer download one customer', async () => {
  const [first, second] = await start('ti')
  const [material, stock] = [...first!.depot.stock].find(([code]) =>
    device.db.selectValue('SELECT 1 FROM ProductMaster WHERE Material_Code = ?', [code]),
  )!
  first!.creditLimit = second!.creditLimit = stock.current = 123

  await exec('Hello', 'customerSyncCall', { ...USER_KEY, Customer_Code: first!.code })
  expect([first!, second!].map(({ code }) => limitOf(code) === 123)).toEqual([true, false])

  await exec('Hello', 'hourlySyncCall', USER_KEY)
  expect(limitOf(second!.code)).toBe(123)
  const stockQuery = 'SELECT Current_Stock FROM ProductStock WHERE Depot_Code = ? AND Material_Code = ?'
  expect(device.db.selectValue(stockQuery, [first!.depot.id, material])).toBe(123)
})

test('of a customer who has several rows, the active one counts', async () => {
  const [{ code: Customer_Code }] = (await start('ti')) as [Customer]
  interference = (request, response, next) => {
    const rows = [1, 0].map((IsActive) => ({ Customer_Code, IsActive }))
    if (request.path.endsWith('/GetCustomer')) response.json({ Code: 200, Data: { CustomerMaster: rows } })
    else next()
  }
  await exec('Hello', 'customerSyncCall', { ...USER_KEY, Customer_Code })
  const own = 'SELECT IsActive FROM CustomerMaster WHERE Customer_Code = ?'
  expect(device.db.selectValues(own, [Customer_Code])).toEqual([1])
})

test('another territory’s customer is not handed out', async () => {
  const own = await start('ti')
  const other = [...device.service.company.customers.values()].find((customer) => !own.includes(customer))!
  const downloading = exec('Hello', 'customerSyncCall', { ...USER_KEY, Customer_Code: other.code })
  await expect(downloading).rejects.toThrow('not one of yours')
})

test('a kind that is running is joined, and another waits its turn, marked as running', async () => {
  await start('ti')
  const paths: string[] = []
  interference = (request, _, next) => (paths.push(request.path.split('/').at(-1)!), next())

  const runs = (['syncCall', 'hourlySyncCall', 'syncCall'] as const).map((run) =>
    exec('Hello', run, USER_KEY),
  )
  expect(await status()).toMatchObject({ dailySync: { status: 1 }, hourlySync: { status: 1 } })
  await Promise.all(runs)
  expect(paths).toEqual(['GetMasters', 'GetStock', 'GetCustomers', 'GetStock', 'GetCredit'])
})

test('a run that was cut off counts as failed at the next start', async () => {
  await start('ti')
  interference = () => {}
  exec('Hello', 'hourlySyncCall', USER_KEY).catch(() => {})
  await vi.waitFor(async () => expect(await getPreference('SyncStatus')).toContain('"status":1'))

  await device.restart()
  expect((await status()).hourlySync).toMatchObject({ status: -1, syncEndTime: '' })
})

test('a device whose database the browser has thrown away does not count as filled', async () => {
  await start('ti')
  expect(await getPreference('SyncStatus')).not.toBe('')
  device.db.exec(
    `${device.db.selectValues("SELECT 'DROP TABLE ' || name FROM sqlite_schema WHERE type = 'table'").join(';')}; PRAGMA user_version = 0`,
  )
  await device.restart()
  expect([await getPreference('SyncStatus'), await getPreference('daily_sync_status')]).toEqual(['', ''])
})
