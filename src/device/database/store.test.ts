import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { startDevice, type TestDevice } from '../../../service/testing/testDevice'
import { HOSTILE_TEXTS } from '../../../service/testing/testStatements'
import { exec } from '../plugin'
import { getPreference } from '../preferences'
import type { InsertRow } from './actions'
import { failureText } from './failureText'
import { SCHEMA_VERSION, namesOf, tables } from './schema'
import { sql } from './sql'

let device: TestDevice
beforeAll(async () => void (device = await startDevice('ti')))
afterEach(() => (vi.useRealTimers(), device.db.exec('DELETE FROM NO_Master')))
afterAll(() => device.close())

const insert = (...rows: object[]) => exec('TovaPlugin', 'dbCallInsert', ...(rows as InsertRow[]))
const count = (table: string) => device.db.selectValue(`SELECT count(*) FROM ${table}`)
const order = (TEMP_REQUEST_CODE: string) => ({ tableName: 'NO_Master', data: { TEMP_REQUEST_CODE } })

test.each(namesOf(tables))(
  'any text in any column of %s is stored, found and deleted as it is',
  async (table) => {
    const columns = namesOf(tables[table].columns)
    const before = count(table)
    for (const text of HOSTILE_TEXTS) {
      const data = Object.fromEntries(columns.map((column) => [column, text]))
      const [where, params] = [`${columns[0]} = ?`, [text]]
      await insert({ tableName: table, data })
      const query = `SELECT * FROM ${table} WHERE ${where}`
      expect(JSON.parse(await exec('TovaPlugin', 'dbCallSelect', { query, params }))).toEqual([data])
      await exec('TovaPlugin', 'dbCallDelete', { table_name: table, where, params })
    }
    expect(count(table)).toBe(before)
  },
)

test.each([
  [{ tableName: 'NO_Master; DROP TABLE NO_Master', data: {} }, 'no table'],
  [{ tableName: 'NO_Master', data: { 'Cart) VALUES (1); --': 1 } }, 'no column'],
  [order('1'), 'UNIQUE'],
])('an insert with %j fails and writes none of its rows', async (bad, message) => {
  await expect(insert(order('1'), bad)).rejects.toThrow(message)
  expect(count('NO_Master')).toBe(0)
})

test('an insert replaces on request, takes names in any case and stores lists as JSON', async () => {
  const data = { temp_request_code: 1, Customer_Code: '007', Cart: [{ Qty: '2' }] }
  await insert(order('1'), { tableName: 'NO_Master', wantReplace: 'true', data })
  expect(
    device.db.selectArrays('SELECT TEMP_REQUEST_CODE, CUSTOMER_CODE, Cart, Overall_Status FROM NO_Master'),
  ).toEqual([['1', '007', '[{"Qty":"2"}]', '-1']])
})

test('a select cannot write', async () => {
  await expect(exec('TovaPlugin', 'dbCallSelect', sql`DELETE FROM CustomerMaster`)).rejects.toThrow(
    'not write',
  )
})

test('request codes increase, though the clock stands or goes back, across a restart and a reset', async () => {
  const next = async () => Number(await exec('TovaPlugin', 'nextRequestCode'))
  vi.setSystemTime(2_000_000_000_000)
  const codes = [await next(), await next()]
  vi.setSystemTime(1_000_000_000_000)
  await device.restart()
  codes.push(await next())
  await exec('Hello', 'resetData')
  codes.push(await next())
  expect(codes).toEqual([0, 1, 2, 3].map((step) => 2_000_000_000_000 + step))
})

test('a database of an older build gets what it lacks and keeps what waits', async () => {
  await insert(order('1'))
  device.db.exec('ALTER TABLE NO_Master DROP COLUMN CL_Flag; DROP TABLE UBLMaster; PRAGMA user_version = 0')
  await device.restart()
  expect(device.db.selectArrays('SELECT TEMP_REQUEST_CODE, CL_Flag FROM NO_Master')).toEqual([['1', null]])
  expect([count('UBLMaster'), device.db.selectValue('PRAGMA user_version')]).toEqual([0, SCHEMA_VERSION])
})

test('a second start writes nothing, for which a full phone may have no room', async () => {
  const version = () => device.db.selectValue('PRAGMA schema_version')
  const before = version()
  await device.restart()
  expect(version()).toBe(before)
})

test('what a browser has erased under the open page is told in plain words', async () => {
  const failure = await exec('TovaPlugin', 'dbCallSelect', sql`SELECT * FROM Erased`).catch(failureText)
  expect(failure).toMatch(/^The browser has erased/)
})

test('a reset leaves no row and no sign of a run', async () => {
  await insert(order('1'))
  await exec('Hello', 'resetData')
  expect(namesOf(tables).filter(count)).toEqual([])
  expect([await getPreference('SyncStatus'), await getPreference('daily_sync_status')]).toEqual(['', ''])
})
