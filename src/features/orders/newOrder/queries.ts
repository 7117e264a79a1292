import { isAmong, sql } from '@/core/localDB'

const AVAILABLE_CL = sql`MAX(Customer_Total_CL - Customer_Used_CL, 0)`

/** A product without stock or price at the customer's depot is listed all the same. */
export const GetProductList = (lobs: string, categories: string, customerCode: string) => sql`
  SELECT stock.Depot_Code, product.Material_Code, Material_Name, Near_Expiry,
    IFNULL(Current_Stock, 0) AS Current_Stock, IFNULL(Transit_Stock, 0) AS Transit_Stock,
    IFNULL(Pending_OS, 0) AS InProgress, IFNULL(price.Price, '0.000') AS Price,
    IFNULL(Virtual_Depot_Stock, 0) AS Virtual_Depot_Stock, Virtual_Depot_Code, PG_Code, PC_Code,
    IFNULL(NULLIF(format('%.2f', ${AVAILABLE_CL}), '0.00'), '0') AS Available_CL
  FROM ProductMaster product
  JOIN CustomerMaster customer ON Customer_Code = ${customerCode}
  LEFT JOIN ProductStock stock ON stock.Material_Code = product.Material_Code
    AND stock.Depot_Code = customer.Depot_Code AND IsActive = 1
  LEFT JOIN ProductPriceMaster price ON price.Material_Code = product.Material_Code
    AND price.Depot_Code = customer.Depot_Code AND IsActive = 1
  WHERE ${isAmong(sql`product.LOB_Code`, lobs)} AND ${isAmong(sql`PC_Code`, categories)}
  ORDER BY product.Material_Code`

/** Only those that have a stock row at the customer's depot. */
export const GetProductListByMaterials = (materialCodes: string[], customerCode: string) => sql`
  SELECT Material_Code, Material_Name, Near_Expiry, Current_Stock, Transit_Stock, Pending_OS AS InProgress, Price,
    Virtual_Depot_Stock, Virtual_Depot_Code, PG_Code, PC_Code, Customer_Profile_Status,
    ${AVAILABLE_CL} AS Available_CL
  FROM ProductMaster JOIN ProductStock USING (Material_Code) JOIN CustomerMaster USING (Depot_Code)
  WHERE Customer_Code = ${customerCode} AND Material_Code IN (${materialCodes})`

export const getOrderDetails = (code: string) =>
  sql`SELECT * FROM NO_Master WHERE TEMP_REQUEST_CODE = ${code}`
