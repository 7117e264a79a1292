// Here, above the features, because it reads the statements of all of them.
import { afterAll, expect, test } from 'vitest'
import { sql, type Statement } from '@/core/localDB'
import * as credit from '@/features/credit/queries'
import * as collection from '@/features/collection/queries'
import * as customers from '@/features/customers/queries'
import * as filters from '@/filters/queries'
import * as firstForecast from '@/features/forecast/first/queries'
import * as forecast from '@/features/forecast/copy/queries'
import * as liquidity from '@/features/liquidity/queries'
import * as orders from '@/features/orders/newOrder/queries'
import * as pad from '@/features/pad/queries'
import { startDevice } from '../../testing/testDevice'
import { expectValuesBound } from '../../testing/testStatements'

/**
 * Started while the file loads, because the customer below is read from its database before the
 * table of cases is built. All cases share this device.
 */
const device = await startDevice('rsm')
afterAll(() => device.close())

/**
 * Each findAllCustomer case puts the text into one of these levels and keeps 'NA' in the other
 * four.
 */
const ANYWHERE = { LOB: 'NA', Zone: 'NA', State: 'NA', Region: 'NA', Territory: 'NA' }
// With a real customer, a value that broke out would show as rows.
const customer = String(device.db.selectValue('SELECT Customer_Code FROM CustomerMaster WHERE IsActive'))

/**
 * The same text in all three fields, so one call tries every value of the key.
 */
const planKey = (text: string) => ({ Territory_Code: text, Month: text, Year: text })

/**
 * The keys are the exported names of the builders, and the last test looks them up, so they have
 * to match exactly. A builder with several arguments may have several entries, each with the text
 * in another place and 'NA' or the real customer in the rest. Conditions such as isCopyOf are no
 * statements of their own, so they are put behind a SELECT to make one that can run.
 */
const cases: Record<string, ((text: string) => Statement)[]> = {
  findAllCustomer: Object.keys(ANYWHERE).map(
    (level) => (text) => customers.findAllCustomer({ ...ANYWHERE, [level]: text }),
  ),
  getCustomerPortfolio: [customers.getCustomerPortfolio],
  getCustomerDetailsByCustomer: [customers.getCustomerDetailsByCustomer],
  getCustomerNames: [(text) => customers.getCustomerNames([text])],
  getDuplicateCustomer: [
    (text) =>
      customers.getDuplicateCustomer({
        Name: text,
        City: text,
        PinCode: text,
        VatNo: text,
        PanNo: text,
        GstNo: text,
      }),
  ],
  getProductNames: [(text) => filters.getProductNames([text])],
  getMaterialNames: [(text) => filters.getMaterialNames([text])],
  isCopyOf: [(text) => sql`SELECT 1 FROM ForecastInboundMaster WHERE ${forecast.isCopyOf(planKey(text))}`],
  isPlanOf: [(text) => sql`SELECT 1 FROM CollectionMaster WHERE ${collection.isPlanOf(text, text)}`],
  getUnsentPlan: [(text) => collection.getUnsentPlan(text, text)],
  getCopies: [(text) => forecast.getCopies(planKey(text))],
  isOfTerritory: [(text) => sql`SELECT 1 FROM FirstForecastCopy WHERE ${firstForecast.isOfTerritory(text)}`],
  getFirstCopy: [firstForecast.getFirstCopy],
  isUnsentOf: [(text) => sql`SELECT 1 FROM ForecastOutboundMaster WHERE ${firstForecast.isUnsentOf(text)}`],
  getUnsentChanges: [firstForecast.getUnsentChanges],
  getCopiesOfTerritory: [forecast.getCopiesOfTerritory],
  getECLByCustomerId: [credit.getECLByCustomerId],
  getUBLByCustomerId: [credit.getUBLByCustomerId],
  getUBLFormName: [credit.getUBLFormName],
  findLiquidityByMonthYearRetailerCustomer: [
    (text) => liquidity.findLiquidityByMonthYearRetailerCustomer(text, text, text),
  ],
  getCategoriesOfLobs: [liquidity.getCategoriesOfLobs],
  getProductsOfCategory: [liquidity.getProductsOfCategory],
  isDownloadOf: [
    (text) => sql`SELECT 1 FROM LiquidityTrackingMaster WHERE ${liquidity.isDownloadOf(planKey(text))}`,
  ],
  getDownloadsOfMonth: [(text) => liquidity.getDownloadsOfMonth(planKey(text))],
  getDownloadsOfTerritories: [liquidity.getDownloadsOfTerritories],
  getSKUByProduct: [filters.getSKUByProduct],
  GetProductList: [
    (text) => orders.GetProductList(text, 'NA', customer),
    (text) => orders.GetProductList('NA', text, customer),
    (text) => orders.GetProductList('NA', 'NA', text),
  ],
  GetProductListByMaterials: [
    (text) => orders.GetProductListByMaterials([text, text], customer),
    (text) => orders.GetProductListByMaterials([text], text),
  ],
  getOrderDetails: [orders.getOrderDetails],
  GetInitiativeList: [pad.GetInitiativeList],
  GetProductListByTerritoryInitiativeCrop: [
    (text) => pad.GetProductListByTerritoryInitiativeCrop('NA', text, 'NA'),
    (text) => pad.GetProductListByTerritoryInitiativeCrop('NA', 'NA', text),
  ],
  GetCropListByTerritoryInitiativeProduct: [
    (text) => pad.GetCropListByTerritoryInitiativeProduct('NA', text, 'NA'),
    (text) => pad.GetCropListByTerritoryInitiativeProduct('NA', 'NA', text),
  ],
  GetTerritoryByInitiativeRegion: [(text) => pad.GetTerritoryByInitiativeRegion(text, text)],
  GetPeriod: [(text) => pad.GetPeriod(text, text)],
  GetInitiativeByTempRequestCode: [pad.GetInitiativeByTempRequestCode],
  GetOutboundRecord: [pad.GetOutboundRecord],
  GetOutboundInitiativeByRequestCode: [pad.GetOutboundInitiativeByRequestCode],
}

// Each name with its list makes one test, so a failure names the builder.
test.each(Object.entries(cases))('quotes, SQL and markup are only values to %s', async (_, builders) => {
  // One after the other, since they all use the one device.
  for (const build of builders) await expectValuesBound(device, build)
})

// Guards the table above: a new query that takes a value fails here until it has a case.
test('no statement that takes a value is missing above', () => {
  // Eager, so the modules themselves come back and not functions that load them. The pattern picks
  // up a new file without a change here, if it is named queries.ts and lies under src.
  const files = import.meta.glob<Record<string, { length: number }>>('/src/**/queries.ts', { eager: true })
  const builders = Object.values(files).flatMap((file) => Object.entries(file))
  // A function's length counts the parameters before the first with a default, so statements that
  // take nothing are left out. Comparing the names with an empty list, instead of counting them,
  // makes a failure print which ones lack a case.
  expect(
    builders.filter(([name, builder]) => builder.length > 0 && !cases[name]).map(([name]) => name),
  ).toEqual([])
})
