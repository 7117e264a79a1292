import { sql } from '@/core/localDB'
import { SENT } from '@/device/database/schema'

// The customer of a saved request may have left the device since.
// A row that was sent stays until the next daily run, and must not stand in the way of a new request.
const isUnsent = sql`Overall_Status <> ${SENT}`

export const getECLByCustomerId = (customerCode: string) => sql`
  WITH Saved AS (SELECT * FROM ECLMaster WHERE Customer_Code = ${customerCode} AND ${isUnsent})
  SELECT '' AS Request_Code, Customer_Code, Customer_Name, Customer_AOPB, Current_Limit, Current_Limit_Pct,
    '' AS Customer_Enhance_CL_Justification, '' AS Customer_Current_Enhance_Till_Date,
    Customer_Proposed_CL_Enhance_Till, '' AS Customer_New_AOP, '' AS Customer_Proposed_CL_Amt,
    0 AS CheckApprover, '' AS Overall_Status, Baseline_CL, FlagToShowBaselineCL, Exposure_Max_CrLimit,
    0 AS Is_Unanswered, '' AS TOVA_Remarks
  FROM CustomerMaster WHERE Customer_Code = ${customerCode} AND NOT EXISTS (SELECT 1 FROM Saved)
  UNION ALL
  SELECT TEMP_REQUEST_CODE, Customer_Code, coalesce(Customer_Name, Customer_Code), Current_AOPB_Value, Saved.Current_Limit, ECL_Pct,
    Customer_Enhance_CL_Justification, Customer_Current_Enhance_Till_Date,
    Saved.Customer_Proposed_CL_Enhance_Till, Customer_New_AOP, Customer_Proposed_CL_Amt,
    0, Overall_Status, Saved.Baseline_CL, Saved.FlagToShowBaselineCL, Saved.Exposure_Max_CrLimit,
    Is_Unanswered, TOVA_Remarks
  FROM Saved LEFT JOIN CustomerMaster USING (Customer_Code)`

export const getUBLByCustomerId = (customerCode: string) => sql`
  WITH Saved AS (SELECT * FROM UBLMaster WHERE CUSTOMER_CODE = ${customerCode} AND ${isUnsent})
  SELECT '' AS Request_Code, Customer_Code, Customer_Name, Overdue_Flag, OD_Aging_Days, Reason_For_Block,
    '' AS Overall_Status, '' AS Customer_Unblock_Justification, '' AS CheckApprover, '' AS Unblock_Till,
    '' AS AttachmentArr, 0 AS Is_Unanswered, '' AS TOVA_Remarks
  FROM CustomerMaster WHERE Customer_Code = ${customerCode} AND NOT EXISTS (SELECT 1 FROM Saved)
  UNION ALL
  SELECT TEMP_REQUEST_CODE, Customer_Code, coalesce(Customer_Name, Customer_Code), Overdue_Flag, OD_Aging_Days, Reason_For_Block,
    Overall_Status, JUSTIFICATION, '', TILL_DATE, AttachmentArr, Is_Unanswered, TOVA_Remarks
  FROM Saved LEFT JOIN CustomerMaster USING (Customer_Code)`

export const getUBLFormName = (code: string) =>
  sql`SELECT Form_Name FROM UBLMaster WHERE TEMP_REQUEST_CODE = ${code}`
