import { afterAll, afterEach, describe, expect, test, vi } from 'vitest'
import { Config } from '@/core/Config'
import { TodayDate } from '@/core/dates'
import { layOn, valuesOf } from '@/core/entered'
import { Handled } from '@/core/failures'
import { Draft } from '@/core/service'
import { recordFeedback } from '@/core/testing'
import { problemIn } from '@/ui/forms/description'
import { checkNumber } from '@/ui/fields/numberRule'
import { startDevice } from '../../../../service/testing/testDevice'
import * as Dao from '../LiquidityTrackerDao'
import type { OpenTracker } from './contract'
import {
  FIGURE_RULE,
  TRACKER_SHEET,
  addedLine,
  additionChecks,
  blankLine,
  calculateLSOM,
  sendingChecks,
} from './lines'

test.each([
  ['12.7', '12', []],
  ['7kg', '7', ['Value must be Number. ']],
  ['kg', '', ['Value must be Number. ']],
  ['-3', '', ['Value must Possitive. ']],
  ['', '', []],
])('the figure %j becomes %j', (typed, text, messages) => {
  expect(checkNumber(typed, FIGURE_RULE)).toMatchObject({ text, messages })
})

test.each([
  ['100', '20', '30', '90'],
  ['100', '20', '150', '-30'],
  ['', '20', '', '20'],
])('%j and %j less %j is %s', (SOMOS, SS, EOMCS, LSOM) =>
  expect(calculateLSOM({ SOMOS, SS, EOMCS })).toBe(LSOM),
)

const sku = (Material_Code: string) => ({ Material_Code, Material_Name: Material_Code })
const listed = [addedLine([], sku('A'), '1')]

/** "A:1:5" has a current stock of 1 and a closing one of 5. */
const recordOf = (text: string): OpenTracker => ({
  CUSTOMER_CODE: '',
  RETAILER_ID: '',
  MONTH_YEAR: '05-04-2024',
  LiquidityTrackerArray: text.split(' ').map((line) => {
    const [code, SS, EOMCS] = line.split(':') as [string, string, string]
    return { ...addedLine([], sku(code), '0'), SS, EOMCS, LSOM: calculateLSOM({ SOMOS: '', SS, EOMCS }) }
  }),
})

test.each([
  ['changes the stock of one line', 'A:1:5 B:2:5', 'A:7:5 B:2:5', 'A:1:5 B:2:6', 'A:7:5:2 B:2:6:-4', []],
  ['adds a line', 'A:1:5', 'A:1:5 C:3:', 'A:1:5 D:4:', 'A:1:5:-4 D:4::4 C:3::3', []],
  ['adds one that has no current stock yet', 'A:1:5', 'A:1:5 C::5', 'A:1:6', 'A:1:6:-5 C::5:-5', []],
  ['finds a closing stock of 0 that was left empty', 'A:1:', 'A:1:7', 'A:1:0', 'A:1:7:-6', []],
  ['empties a current stock', 'A:1:5', 'A::5', 'A:1:5', 'A::5:-5', []],
  [
    'empties one whose closing stock was changed',
    'A:1:5',
    'A::5',
    'A:1:6',
    'A::5:-5',
    ['A · Closing: 6 kg / L, yours nothing'],
  ],
])('who %s', (_does, found, entered, present, sent, clashes) => {
  const earlier = { found: valuesOf(recordOf(found), TRACKER_SHEET) }
  const merged = layOn(recordOf(present), recordOf(entered), earlier, TRACKER_SHEET)
  const lines = merged.record.LiquidityTrackerArray.map((line) =>
    [line.Product_ID, line.SS, line.EOMCS, line.LSOM].join(':'),
  )
  expect([lines.join(' '), merged.clashes]).toEqual([sent, clashes])
})

test.each([
  [undefined, '', 'Please Select Material Code'],
  [sku('B'), '', 'Please Enter Current Stock'],
  [sku('B'), '7kg', 'Only numeric value for Current Stock'],
  [sku('B'), '0.5', 'Value Must Be Possitive For Current Stock'],
  [sku('B'), '-2', 'Value Must Be Possitive For Current Stock'],
  [sku('A'), '2', 'Selected Item already in the list. '],
  [sku('B'), '2', undefined],
])('adding %j with %j gives %j', (chosen, SS, refusal) =>
  expect(problemIn(additionChecks(listed), { category: '20', product: '201', sku: chosen, SS })).toBe(
    refusal,
  ),
)

test.each([
  ['', listed, true, 'Please Enter Date. '],
  ['05-04-2024', [], true, 'One Product is Mandatory'],
  ['05-04-2024', [], false, undefined],
  ['05-04-2024', [blankLine(1)], true, undefined],
  ['05-04-2024', [{ ...blankLine(1), SS: '0' }], false, 'Please Select Material Code'],
])('sending, case %#', (date, lines, isNew, refusal) => {
  const tracker = {
    ...recordOf('A:1:'),
    LIQUIDITY_TRACKER_ID: isNew ? undefined : '7001',
    MONTH_YEAR: date,
    LiquidityTrackerArray: lines,
  }
  expect(problemIn(sendingChecks(tracker), tracker)).toBe(refusal)
})

describe('on the device', async () => {
  const told = recordFeedback()
  const device = await startDevice('ti')
  afterAll(device.close)
  afterEach(() => vi.restoreAllMocks())
  const goOffline = () => vi.spyOn(Config, 'isOnline').mockReturnValue(false)
  const value = (query: string) => String(device.db.selectValue(query))
  const customer = () => value('SELECT min(Customer_Code) FROM CustomerMaster')

  async function addOn(MONTH_YEAR: string) {
    const LiquidityTracker = {
      CUSTOMER_CODE: customer(),
      RETAILER_ID: '',
      MONTH_YEAR,
      ListAdd: [addedLine([], sku(value('SELECT Material_Code FROM ProductMaster')), '4')],
      ListDelete: [],
    }
    return (await Dao.AddLiquidityTracker({ LiquidityTracker }, new Draft())).Code
  }

  test('categories and products are those of the service', async () => {
    const offered = async () => [
      new Set(await Dao.getTrackerCategories('01,02,05')),
      new Set(await Dao.GetProductByPG({ Product_Category: '20' })),
    ]
    const online = await offered()
    goOffline()
    expect(await offered()).toEqual(online)
  })

  test('a waiting record outlasts the upgrade from a build without product names, and arrives once', async () => {
    const add = () => addOn(TodayDate())
    goOffline()
    expect([await add(), await add()]).toEqual([200, 301])

    for (const column of ['Product_Name', 'PC_Name'])
      device.db.exec(`ALTER TABLE ProductMaster DROP ${column}`)
    device.db.exec('PRAGMA user_version = 3')
    await device.restart()
    expect(await Dao.getTrackerCategories('01')).toContainEqual({ PC_Code: '20', PC_Name: 'Category 20' })

    vi.restoreAllMocks()
    await device.sendOutbound()
    const stored = await Dao.findAll('NA', 'NA', TodayDate())
    expect(stored.filter((row) => row.CUSTOMER_CODE === customer())).toHaveLength(1)
    expect(await add()).toBe(301)
  })

  test('a record that the device cannot keep stops its caller, after the reason and "Process Fail"', async () => {
    goOffline()
    device.db.exec('PRAGMA query_only = TRUE')
    told.length = 0
    await expect(addOn('07-04-2024')).rejects.toBeInstanceOf(Handled)
    device.db.exec('PRAGMA query_only = FALSE')
    await expect.poll(() => told).toEqual([expect.stringMatching(/^Error .*readonly/), 'Process Fail'])
  })

  test('a refused record gives way to a new one, which then counts as a twin', async () => {
    await addOn('06-04-2024')
    goOffline()
    await addOn('06-04-2024')
    const ofThatDay = "FROM Liquidity_Tracker_Request WHERE MONTH_YEAR = '06-04-2024'"
    const rows = () => device.db.selectValues(`SELECT Overall_Status ${ofThatDay}`)
    vi.restoreAllMocks()
    await device.sendOutbound()
    expect(rows()).toEqual(['1'])
    goOffline()
    expect([await addOn('06-04-2024'), await addOn('06-04-2024')]).toEqual([200, 301])
    expect(rows()).toEqual(['-1'])
  })

  test('an unanswered record is unlocked when the service has another of that day', async () => {
    await addOn('05-04-2024')
    goOffline()
    await addOn('05-04-2024')
    const ofThatDay = "WHERE MONTH_YEAR = '05-04-2024'"
    device.db.exec(`UPDATE Liquidity_Tracker_Request SET Is_Unanswered = 1 ${ofThatDay}`)
    vi.restoreAllMocks()
    await device.sendOutbound()
    expect(
      device.db.selectArray(
        `SELECT Overall_Status, Is_Unanswered FROM Liquidity_Tracker_Request ${ofThatDay}`,
      ),
    ).toEqual(['1', 0])
  })
})
