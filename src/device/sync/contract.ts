import type { MasterTable, Row } from '../database/schema'
import type { ServiceReply } from '../http'

export type MasterRows<Name extends MasterTable> = { [Table in Name]: Row<Table>[] }

export type StockTable = 'ProductStock' | 'ProductPriceMaster'

/** What changes within a day and decides whether a customer may order. */
export const CREDIT_COLUMNS = [
  'Customer_OS',
  'Customer_OD',
  'Customer_OSvOD_Pct',
  'Overdue_Flag',
  'OD_Aging_Days',
  'Customer_Total_CL',
  'Customer_Used_CL',
  'Customer_UsedCL_Pct',
  'Current_Limit',
  'Current_Limit_Pct',
  'Customer_Proposed_CL_Enhance_Till',
  'Exposure_Max_CrLimit',
  'Customer_AOPB',
  'Customer_YTDvAOPB_Pct',
  'Blocked',
  'Reason_For_Block',
  'Allow_Blocked_Cust_For_New_Order',
] as const

export type CreditRow = Pick<Row<'CustomerMaster'>, 'Customer_Code' | (typeof CREDIT_COLUMNS)[number]>

interface Asking {
  Employee_Code: string
}

export interface OfflineService {
  'Offline/GetMasters': {
    kind: 'read'
    request: Asking
    reply: ServiceReply<MasterRows<Exclude<MasterTable, StockTable | 'CustomerMaster'>>>
  }
  'Offline/GetStock': { kind: 'read'; request: Asking; reply: ServiceReply<MasterRows<StockTable>> }
  'Offline/GetCustomers': {
    kind: 'read'
    /** `After` is the last `Customer_Code` of the page before, and empty for the first. */
    request: Asking & { After: string }
    reply: ServiceReply<MasterRows<'CustomerMaster'> & { Remaining: number }>
  }
  'Offline/GetCustomer': {
    kind: 'read'
    request: Asking & { Customer_Code: string }
    reply: ServiceReply<MasterRows<'CustomerMaster'>>
  }
  'Offline/GetCredit': { kind: 'read'; request: Asking; reply: ServiceReply<{ Credit: CreditRow[] }> }
}
