import type { SendingColumns } from '@/device/sync/sendingState'

export type RequestType = 'ECL' | 'UBL' | 'NO' | 'NC' | 'LT' | 'FC' | 'FC1' | 'PAD' | 'CPL' | 'LQT'

/** A request on the device, as the list of unsent requests shows it. */
export interface OfflineRequest extends SendingColumns {
  Request_Type: RequestType
  TEMP_REQUEST_CODE: string
  Customer_Code: string
  Customer_Name: string
  /** Empty, like the customer, where the kind of request has none. */
  Territory_Code: string
  Territory_Name: string
  Initiative_Name: string
  Month: string
  Year: string
  /** Of a PAD record; empty where it is of an earlier build, or has none yet. */
  Date_Of_PAD: string
  Product_Code: string
  Total_Acres: string
  /** Of an order. */
  Product_Count: number
  /** 1 for a record or plan that won't count yet when it is sent. */
  Is_Only_Saved: number
}
