/*
 * Tests the reports through the service, as a seller and as his manager: their periods and
 * filters, their refusals, and the workbooks behind them. Expected values are mostly taken from
 * the company's own data, such as a ledger or a depot's price, and not written down as constants.
 * One service runs for the whole file, and the tests share its state, so a trend request or an ad
 * hoc quantity stays in place for the tests that follow.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { sumOf } from '@/core/lists'
import type { LabelledValue, OrderTrackingRequest } from '@/features/reports/contract'
import { addDays, customersOf, dateText, employeeByEmail, fiscalMonth, ledgerOf } from '../../company'
import { demoPlaceOf } from '../../server/places'
import { addressOf, startService, type TestService } from '../../testing/testService'
import { fetchWorkbook } from '../../testing/testWorkbooks'
import { adhocLaddersOf, setAdhocQuantities } from '../forecast/adhocRecords'

let service: TestService
/**
 * The type is taken from signIn itself, so it follows when the session changes.
 */
let seller: Awaited<ReturnType<TestService['signIn']>>
let manager: typeof seller

beforeAll(async () => {
  service = await startService()
  seller = await service.signIn('ti')
  manager = await service.signIn('rsm')
})
afterAll(() => service.close())

/**
 * The customers that an account may see, read directly from the company and not through the
 * service under test.
 */
const customersOfAccount = (account: string) =>
  customersOf(service.company, employeeByEmail(service.company, addressOf(account))!)
/**
 * A customer whom the manager sees and the seller doesn't. It is needed to show that a refusal is
 * about access and not about an unknown code.
 */
const stranger = () =>
  customersOfAccount('rsm').find((customer) => !customersOfAccount('ti').includes(customer))!
const sum = (list: LabelledValue[]) => sumOf(list, ({ Value }) => Number(Value))

// In rupees, so that nothing is lost in rounding.
const SCOPE = { LOB: 'NA', TerritoryCode: 'NA', Divider: '1' }
/**
 * A whole financial year, April to March. Tests override single fields of it.
 */
const YEAR = { ...SCOPE, FromMonth: 4, ToMonth: 3, Employee_Role: 'TI' }

describe('the performance reports', () => {
  // The first month has a higher number than the last, so the range must run on into the next year
  // and keep its order.
  test('a period may run over the turn of the calendar year', async () => {
    const { Data } = await seller.post('SalesPerformance/GetPerformance', {
      ...YEAR,
      FromMonth: 12,
      ToMonth: 2,
    })
    expect(Data.AOPB.map(({ Label }) => Label)).toEqual(['Dec', 'Jan', 'Feb'])
  })

  test('"U" is every category, and the categories add up to it', async () => {
    const planOf = async (ProductCategory: string) =>
      sum(
        (await seller.post('ProductPerformance/GetPerformance', { ...YEAR, ProductCategory })).Data
          .AOPB_Value,
      )
    const parts = await Promise.all(service.company.categories.map(({ code }) => planOf(code)))
    // Were a category empty, a filter that lost its products would go unnoticed in the sum.
    expect(parts).not.toContain(0)
    // With 0 digits the two may differ by less than half a rupee, which leaves room for the
    // rounding of the parts.
    expect(sumOf(parts, Number)).toBeCloseTo(await planOf('U'), 0)
  })

  test('nobody reads beyond his own territories and customers', async () => {
    const { code, territory } = stranger()
    const { Data } = await seller.post('SalesPerformance/GetPerformance', {
      ...YEAR,
      TerritoryCode: territory.id,
    })
    // A foreign territory isn't refused but yields an empty report, whereas a foreign customer is
    // answered with 403.
    expect(Data.AOPB_Total).toBe(0)
    const request = { ...YEAR, CustomerCode: code }
    expect((await seller.post('AccountSummary/GetPerformance', request)).Code).toBe(403)
    expect((await seller.post('CustomerTrendReport/GetPerformance', request)).Code).toBe(403)
  })

  // Each case spoils one field of an otherwise valid request, so the refusal can only come from
  // that field.
  test.each([{ Divider: '0' }, { FromMonth: 13 }])('%j is refused', async (fault) => {
    expect((await seller.post('SalesPerformance/GetPerformance', { ...YEAR, ...fault })).Code).toBe(300)
  })
})

test("the account summary's bands and its file add up to its totals", async () => {
  const request = { ...SCOPE, CustomerCode: 'NA' }
  const { Data } = await manager.post('AccountSummary/GetPerformance', request)
  // The comparison is exact, which works because the divider of 1 keeps the amounts in rupees.
  expect([sum(Data.OverDues), sum(Data.NonDues)]).toEqual([Data.OverDues_Total, Data.NonDues_Total])

  const file = await manager.post('AccountSummary/GetPerformanceFile', {
    ...request,
    Employee_Email: addressOf('rsm'),
  })
  // The workbook has a single sheet, so the first one is taken whatever its name.
  const [rows = []] = Object.values(await fetchWorkbook(service, manager, file.Data))
  // The last row is the one with the sums, and it must match the total on the screen.
  expect(rows.at(-1)).toMatchObject({ 'Customer Code': 'Total', 'Outstanding (₹)': Data.OS_Total })
})

test('a trend request is finished at the next load, for the one who asked', async () => {
  const customer = customersOfAccount('ti')[0]!
  // The second invoice of the ledger. Its date is used as both ends of the period, so the file
  // should hold this invoice and nothing else.
  const { date, amount } = ledgerOf(service.company, customer).invoices[1]!
  const request = {
    From_Date: dateText(date),
    To_Date: dateText(date),
    Customer_Code: customer.code,
    Email: addressOf('ti'),
  }
  const ask = (changes = {}) =>
    seller.post('CustomerTrendReport/GenrateCustomerTrendReport', { ...request, ...changes })
  // An end before the start is refused, and so is a day that the calendar doesn't have, the 31st
  // of February. Neither may leave an entry behind.
  expect((await ask({ To_Date: dateText(addDays(date, -1)) })).Code).toBe(300)
  expect((await ask({ To_Date: '31-02-2099' })).Code).toBe(300)
  await ask()

  const { Data } = await seller.post('CustomerTrendReport/GetPerformance', {
    ...YEAR,
    CustomerCode: customer.code,
  })
  // The array must match in length too, so this also proves that the two refused requests weren't
  // stored.
  expect(Data.Customer_Trend_Sales_Report).toMatchObject([{ Status: 'Completed' }])
  const file = { File_Code: Data.Customer_Trend_Sales_Report[0]!.File_Code! }
  const { Sales } = await fetchWorkbook(
    service,
    seller,
    (await seller.post('CustomerTrendReport/GetPerformanceFile', file)).Data,
  )
  // Elements are evaluated from left to right: pop first takes the total off, and the sum then
  // covers only the invoice lines.
  const amounts = Sales!.map((row) => Number(row['Amount (₹)']))
  // The last row is the total.
  expect([amounts.pop(), sumOf(amounts, Number)]).toEqual([amount, amount])
  // The manager may see this customer, but the request isn't his, so the file isn't found.
  expect((await manager.post('CustomerTrendReport/GetPerformanceFile', file)).Code).toBe(404)
})

test("the forecast report adds a territory's ad hoc quantities once they are submitted", async () => {
  const { company } = service
  const asker = { company, user: employeeByEmail(company, addressOf('ti'))! }
  const [place, month] = [demoPlaceOf(company), fiscalMonth(company, 1)]
  // The report is asked for LOB '01', so the material must belong to it or the quantity would
  // never show up.
  const material = [...company.materials.values()].find(({ lob }) => lob === '01')!
  // Reads the report anew each time and reduces it to two sums, so that the states before and
  // after can be compared.
  async function reported() {
    const { Data } = await seller.post('ForecastPLanning_atProductLevel/AdhocReport', {
      Employee_Code: asker.user.code,
      Employee_Role: 'TI',
      LOB: '01',
      Zone: 'NA',
      Region: 'NA',
      Territory: place.code,
      Current_Month: 1,
      Current_Year: 2000,
      Conversion: 'KGLTR',
    })
    return {
      added: sumOf(Data, ({ Adhoc_Qty }) => Number(Adhoc_Qty)),
      value: sumOf(Data, ({ Value }) => Number(Value)),
    }
  }

  const before = await reported()
  // Entered but not submitted: the report must stay as it was, with nothing added.
  setAdhocQuantities(asker, place, month, new Map([[material.code, 50]]))
  expect(await reported()).toEqual({ added: 0, value: before.value })
  adhocLaddersOf(asker).of(month).submit(asker.user, place)
  const price = place.territories[0]!.depot.prices.get(material.code)!
  // 50 units at the price of the territory's depot: at a price of 120, the value would rise by
  // 6000.
  expect(await reported()).toEqual({ added: 50, value: before.value + 50 * price })
})

describe('order tracking', () => {
  // The cast lets a test name only the fields it cares about; those left out don't restrict the
  // list.
  const linesOf = async (restrictions: Partial<OrderTrackingRequest>) =>
    (await seller.post('OrderTracking/GetOrderTracking', restrictions as OrderTrackingRequest)).Data
      .CustomerMaterialArr

  test('lists the orders that have been approved, and the invoices as completed', async () => {
    const own = customersOfAccount('ti')
    const statuses = (await linesOf({})).map(({ Status }) => Status)
    for (const status of ['Pending for Dispatch', 'Error in SAP', 'Completed'])
      expect(statuses).toContain(status)

    // The last invoice of the ledger, as older ones drop out of the list after a while.
    const invoice = ledgerOf(service.company, own[0]!).invoices.at(-1)!
    const day = dateText(invoice.date)
    const billed = await linesOf({
      Customer_Code: own[0]!.code,
      So_Status: '2',
      So_Date_From: day,
      So_Date_To: day,
    })
    // The same day may hold other invoices, so the lines are narrowed by number. Their quantities
    // must come in the order of the invoice.
    expect(billed.filter(({ Invoice_No }) => Invoice_No === invoice.number).map(({ Qty }) => Qty)).toEqual(
      invoice.lines.map(({ quantity }) => quantity),
    )
    // Start and end are the same day, so this checks that both limits include their own day and
    // shut out the others.
    expect(billed.every(({ Created_Date }) => Created_Date === day)).toBe(true)
  })

  test("is empty for another's customer, and for a depot that supplied nothing", async () => {
    // Unlike the account summary, the list doesn't refuse a foreign customer but simply finds no
    // lines.
    expect(await linesOf({ Customer_Code: stranger().code })).toEqual([])
    expect(await linesOf({ Depot_Code: 'XX' })).toEqual([])
  })
})
