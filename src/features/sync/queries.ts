import { sql, type Statement } from '@/core/localDB'
import { namesOf, outboundTables, tables, type OutboundTable } from '@/device/database/schema'

const listedTables = namesOf(outboundTables).filter((table) => tables[table].requestType)

/** Of those that are saved first and submitted later, which ones aren't submitted. */
const isOnlySaved: { [Table in OutboundTable]?: string } = {
  PADOutboundMaster: "Data ->> 'Type' = 'Save'",
  ForecastInboundMaster: "Whole_Plan ->> 'Save_Type' = 'SAVE'",
  ForecastOutboundMaster: "Submit_Type = '2'",
  CollectionMaster: "Submit_Type = 'SAVE'",
}

function summaryOf(table: OutboundTable) {
  const own = (column: string) =>
    namesOf(tables[table].columns).some((name) => name.toLowerCase() === column.toLowerCase())
      ? `Request.${column}`
      : 'NULL'
  return `
    SELECT ? AS Request_Type, TEMP_REQUEST_CODE, REQUEST_CODE, Overall_Status, TOVA_Remarks, Is_Unanswered,
      coalesce(${own('Customer_Code')}, '') AS Customer_Code,
      coalesce(${own('Customer_Name')}, Customer.Customer_Name, '') AS Customer_Name,
      coalesce(${own('Territory_Code')}, '') AS Territory_Code,
      coalesce((SELECT T_Title FROM LocationMaster WHERE T_Id = ${own('Territory_Code')}), ${own('Territory_Name')}, '')
        AS Territory_Name,
      coalesce(${own('Initiative_Name')}, '') AS Initiative_Name,
      coalesce(${own('Month')}, ${own('Month_Year')}, ${own('Planned_Material')} ->> 'Month', '') AS Month,
      coalesce(${own('Year')}, ${own('Planned_Material')} ->> 'Year', '') AS Year,
      coalesce(${own('Date_Of_PAD')}, '') AS Date_Of_PAD,
      coalesce(${own('Product_Code')}, '') AS Product_Code,
      coalesce(${own('Total_Acres')}, '') AS Total_Acres,
      coalesce(json_array_length(${own('Cart')}), 0) AS Product_Count,
      coalesce(${isOnlySaved[table] ?? 'FALSE'}, FALSE) AS Is_Only_Saved
    FROM ${table} AS Request
    LEFT JOIN CustomerMaster AS Customer ON Customer.Customer_Code = ${own('Customer_Code')}`
}

/** Every request on the device that has a request type, oldest first. */
export const getAllSyncSummary = (): Statement => ({
  query: `${listedTables.map(summaryOf).join(' UNION ALL ')} ORDER BY TEMP_REQUEST_CODE`,
  params: listedTables.map((table) => tables[table].requestType!),
})

/** The customers' photos that an earlier run has tried in vain. */
export const getFailedPhotos = () => sql`
  SELECT TEMP_REQUEST_CODE, Overall_Status, REQUEST_CODE, Is_Unanswered, TOVA_Remarks,
    coalesce(Customer_Name, Photo.Customer_Code) AS Customer_Name
  FROM CustomerProfile AS Photo LEFT JOIN CustomerMaster USING (Customer_Code)
  WHERE TOVA_Remarks <> '' ORDER BY TEMP_REQUEST_CODE`
