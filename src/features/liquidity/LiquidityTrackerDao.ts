import { Config } from '@/core/Config'
import { alsoTelling } from '@/core/failures'
import { showAlert, whileBusy } from '@/core/feedback'
import { callLocalDB, saveOutbound } from '@/core/localDB'
import { serviceClient, type Draft, type ServiceReply } from '@/core/service'
import type { Product, ProductCategory } from '@/filters/contract'
import { getAllProductCategoryFilter } from '@/filters/FilterDao'
import * as Queries from './queries'
import type { LiquidityTrackerService, TrackerRecord, TrackerViewRecord } from './tracker/contract'
import { failureText } from './tracker/lines'

const { read, write, create } = serviceClient<LiquidityTrackerService>()

/** A new record then waits on the device, and whatever is needed to begin it comes from there. */
const goesToDevice = () => Config.isModuleOfflineAllowed('LT') && !Config.isOnline()

export async function findAll(Employee_Code: string, Territory_Code: string, MONTH_YEAR: string) {
  const { Data } = await read(
    'LiquidityTracker/GetLiquidityTrackerList',
    { Employee_Code, Territory_Code, MONTH_YEAR },
    { LiquidityTrackerFilter: 'rows' },
  )
  return Data.LiquidityTrackerFilter
}

export async function liquidityDetailId(LIQUIDITY_TRACKER_ID: string) {
  const shape = { LiquidityTrackerArray: 'rows' } as const
  return (await read('LiquidityTracker/GetLiquidityTracker', { LIQUIDITY_TRACKER_ID }, shape)).Data
}

async function Submit({ CUSTOMER_CODE, RETAILER_ID, MONTH_YEAR, ListAdd }: TrackerRecord) {
  const MONTH_YEAR_DATE = MONTH_YEAR.split('-').reverse().join('-')
  const twins = Queries.findLiquidityByMonthYearRetailerCustomer(MONTH_YEAR_DATE, RETAILER_ID, CUSTOMER_CODE)
  if ((await callLocalDB(twins)).Data.length) return { Data: 'Allready Exist!', Code: 301 }
  const row = { CUSTOMER_CODE, RETAILER_ID, MONTH_YEAR, MONTH_YEAR_DATE, ListAdd }
  await saveOutbound('Liquidity_Tracker_Request', () => row).catch(alsoTelling('Process Fail'))
  return { Data: 'success', Code: 200 }
}

/** Every code is the caller's to tell. */
export function AddLiquidityTracker(
  model: { LiquidityTracker: TrackerRecord },
  draft: Draft,
): Promise<ServiceReply> {
  if (goesToDevice()) return whileBusy(() => Submit(model.LiquidityTracker))
  return create('LiquidityTracker/AddLiquidityTracker', model, draft, { accept: 'any' })
}

export const UpdateLiquidityTracker = (model: { LiquidityTracker: TrackerRecord } | TrackerViewRecord) =>
  write('LiquidityTracker/UpdateLiquidityTracker', model, {
    onRefusal: ({ Code }) => showAlert(failureText(Code)),
  })

export async function getTrackerCategories(LOB: string) {
  if (!goesToDevice()) return getAllProductCategoryFilter({ LOB })
  return (await callLocalDB<ProductCategory>(Queries.getCategoriesOfLobs(LOB))).Data
}

export async function GetProductByPG(request: { Product_Category: string }) {
  if (goesToDevice())
    return (await callLocalDB<Product>(Queries.getProductsOfCategory(request.Product_Category))).Data
  const { Data } = await read('LiquidityTracker/GetProductByPG', request, {
    LiquidityTrackerProductList: 'rows',
  })
  return Data.LiquidityTrackerProductList
}
