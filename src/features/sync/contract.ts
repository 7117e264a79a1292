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
}
