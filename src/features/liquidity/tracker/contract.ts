import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'
import type { Product } from '@/filters/contract'

/** One pack of a customer's count. */
export interface TrackerLine {
  /** The SKU's code; empty on a blank line until one is chosen. */
  Product_ID: string
  Product_Name?: string | null
  /** The current stock. */
  SS: string
  SOMOS: string
  EOMCS: string
  /** `SOMOS` + `SS` - `EOMCS`. */
  LSOM: string
  Sales: string
  Last_Stock: string
  DETAILS_UID?: string | null
  Status?: string | null
  dataIndex?: number | null
}

interface TrackerHead {
  CUSTOMER_CODE: string
  RETAILER_ID: string
  /** Day-month-year, in spite of its name. */
  MONTH_YEAR: string
  Customer_Name?: string | null
}

export interface TrackerRecord extends TrackerHead {
  /** Absent on a new record. */
  LIQUIDITY_TRACKER_ID?: string | null
  ListAdd: TrackerLine[]
  ListDelete: TrackerLine[]
}

/** As it is on the screen. */
export interface OpenTracker extends TrackerHead {
  /** Absent on a new record. */
  LIQUIDITY_TRACKER_ID?: string | null
  LiquidityTrackerArray: TrackerLine[]
}

export interface TrackerViewRecord extends OpenTracker {
  ListDelete: TrackerLine[]
  LOB_ID: string
  PC_CODE: string
}

export interface TrackerSummaryRow {
  LIQUIDITY_TRACKER_ID: string
  CUSTOMER_CODE: string
  Customer_Name: string
  MONTH_YEAR: string
  Line_Count?: Figure | null
  Territory_Name: string
  Region_Name: string
  State_Name: string
}

export interface LiquidityTrackerService {
  'LiquidityTracker/GetLiquidityTrackerList': {
    kind: 'read'
    request: { Employee_Code: string; Territory_Code: string; MONTH_YEAR: string }
    reply: ServiceReply<{ LiquidityTrackerFilter: TrackerSummaryRow[] }>
  }
  'LiquidityTracker/GetLiquidityTracker': {
    kind: 'read'
    request: { LIQUIDITY_TRACKER_ID: string }
    reply: ServiceReply<OpenTracker>
  }
  /** Code 301: the customer has a record of that day already. */
  'LiquidityTracker/AddLiquidityTracker': {
    kind: 'create'
    request: { LiquidityTracker: TrackerRecord }
    /** The record's number. */
    reply: ServiceReply<string>
  }
  'LiquidityTracker/UpdateLiquidityTracker': {
    kind: 'write'
    /** The entry screen sends `LiquidityTracker`, the view its own record. */
    request: { LiquidityTracker?: TrackerRecord } & Partial<TrackerViewRecord>
    reply: ServiceReply<string>
  }
  'LiquidityTracker/GetProductByPG': {
    kind: 'read'
    request: { Product_Category: string }
    reply: ServiceReply<{ LiquidityTrackerProductList: Product[] }>
  }
}

declare module '@/device/sync/outboundKinds' {
  interface OutboundRequests {
    Liquidity_Tracker_Request: {
      LiquidityTracker: Omit<TrackerRecord, 'LIQUIDITY_TRACKER_ID' | 'ListDelete' | 'Customer_Name'>
    }
  }
}
