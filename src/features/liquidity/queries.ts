import { isAmong, sql } from '@/core/localDB'
import { REFUSED } from '@/device/database/schema'
import type { TerritoryMonth } from './tracking/contract'

/** A refused record is none: the new one takes its place. */
export const findLiquidityByMonthYearRetailerCustomer = (
  day: string,
  retailer: string,
  customer: string,
) => sql`
  SELECT TEMP_REQUEST_CODE FROM Liquidity_Tracker_Request
  WHERE MONTH_YEAR_DATE = ${day} AND RETAILER_ID = ${retailer} AND CUSTOMER_CODE = ${customer}
    AND Overall_Status <> ${REFUSED}`

// On a device that an older build has filled, the names are missing until the next daily run.

export const getCategoriesOfLobs = (lobs: string) => sql`
  SELECT DISTINCT PC_Code, coalesce(PC_Name, 'Category ' || PC_Code) AS PC_Name FROM ProductMaster
  WHERE ${isAmong(sql`LOB_Code`, lobs)} ORDER BY PC_Code`

export const getProductsOfCategory = (category: string) => sql`
  SELECT Product_Code, min(coalesce(Product_Name, Material_Name)) AS Product_Name FROM ProductMaster
  WHERE PC_Code = ${category} GROUP BY Product_Code ORDER BY Product_Code`

export const isDownloadOf = ({ Territory_Code, Month, Year }: TerritoryMonth) =>
  sql`Territory_Code = ${Territory_Code} AND Month = ${Month} AND Year = ${Year}`

export const getDownloadsOfMonth = (month: TerritoryMonth) =>
  sql`SELECT * FROM LiquidityTrackingMaster WHERE ${isDownloadOf(month)}`

export const getDownloadsOfTerritories = (territories: string) => sql`
  SELECT * FROM LiquidityTrackingMaster WHERE ${isAmong(sql`Territory_Code`, territories)}
  ORDER BY TEMP_REQUEST_CODE DESC`
