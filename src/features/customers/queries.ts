import { isAmong, sql } from '@/core/localDB'
import { noGstin } from '@/core/taxNumbers'
import type { LocationScope } from '@/core/user'
import type { DuplicateSearch } from './contract'

/** Only the narrowest level that is restricted counts. */
function inPlaces({ Zone, State, Region, Territory }: LocationScope) {
  if (Territory !== 'NA') return isAmong(sql`T_Id`, Territory)
  if (Region !== 'NA') return isAmong(sql`R_Id`, Region)
  return State !== 'NA' ? isAmong(sql`S_Id`, State) : isAmong(sql`Z_Id`, Zone)
}

export const findAllCustomer = (scope: LocationScope) => sql`
  SELECT DISTINCT Customer_Code, Customer_Name,
    Z_Id AS Zone_Code, Z_Title AS Zone_Name, S_Id AS State_Code, S_Title AS State_Name,
    R_Id AS Region_Code, R_Title AS Region_Name, T_Id AS Territory_Code, T_Title AS Territory_Name,
    Blocked, Allow_Blocked_Cust_For_New_Order, City, gstNo, GST_S_Id, IsVerified,
    Customer_OD, Customer_OS AS OS, Lob_Code AS Customer_LOB
  FROM CustomerMaster JOIN LocationMaster ON CustomerMaster.Territory_Code = T_Id
  WHERE ${inPlaces(scope)} AND ${isAmong(sql`Lob_Code`, scope.LOB)}
  ORDER BY Customer_Name`

/** A territory has a location row for each of its depots; the customer's own comes first. */
export const getCustomerPortfolio = (customerCode: string) => sql`
  SELECT Customer_Code, Customer_Name, TI, gstNo, GST_S_Id, IsVerified, Lob_Code, Lob_Name,
    Z_Title AS Zone_Name, S_Title AS State_Name, R_Title AS Region_Name, T_Title AS Territory_Name,
    D_Title AS Depot_Name, Depot_City, City, Customer_Mobile_No,
    Customer_Classification, Customer_Type_Code, Customer_DSO_Rating, Dso_Days,
    Blocked AS Customer_Blocked_Status, Reason_For_Block, Allow_Blocked_Cust_For_New_Order,
    Customer_Profile_Status, Customer_Profile_Image, Territory_Total_Sales, Customer_Sales,
    Customer_OS, Customer_OD, Customer_OSvOD_Pct, Customer_UsedCL_Pct, Customer_YTDvAOPB_Pct,
    Customer_Performance, Customer_AOPB, Customer_YTD, Customer_LastFY_YTD, Customer_Total_CL, Customer_Used_CL,
    Overdue, Total_Overdue, Payments, Total_Payment, Orders, Total_Order, AccountSummary
  FROM CustomerMaster JOIN LocationMaster ON Territory_Code = T_Id
  WHERE Customer_Code = ${customerCode}
  ORDER BY D_Id = Depot_Code DESC`

export const getCustomerDetailsByCustomer = (customerCode: string) =>
  sql`SELECT * FROM CustomerMaster WHERE Customer_Code = ${customerCode}`

export const getCustomerNames = (customers: readonly string[]) =>
  sql`SELECT Customer_Code AS Code, Customer_Name AS Name FROM CustomerMaster WHERE Customer_Code IN (${customers})`

export const getDuplicateCustomer = ({ Name, City, PinCode, VatNo, PanNo, GstNo }: DuplicateSearch) => sql`
  SELECT Customer_Code, Customer_Name, City FROM CustomerMaster
  WHERE (Customer_Name LIKE ${Name} AND (City = ${City} COLLATE NOCASE OR PinCode = ${PinCode}))
    OR VatNo LIKE ${VatNo}
    OR PanNo LIKE ${PanNo}
    OR (gstNo LIKE ${GstNo} AND gstNo <> ${noGstin})`
