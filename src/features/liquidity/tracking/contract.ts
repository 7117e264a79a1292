import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'
import type { EnforcerReply } from '@/features/collection/contract'

export type TrackingType = 'Customer' | 'Product'

/** `Month` is the month's number. */
export interface TrackingMonth {
  Month: string
  Year: string
}

export interface TerritoryMonth extends TrackingMonth {
  Territory_Code: string
}

interface Actor {
  Employee_Code: string
  /** The role that he acts in. */
  Employee_Role: string
}

export interface LocationRequest extends Actor, TrackingMonth {
  Location_Code: string
  Location_Type: string
}

export interface TrackingItem {
  Code: string
  Name: string
}

/** With the month's status there, as the sender knew it. */
export interface ViewedLocation extends TrackingItem {
  Overall_Status: string
}

export interface TrackingSummaryRow extends TrackingMonth {
  Location_Code: string
  Location_Name: string
  Location_Type: string
  Tracking_Type: TrackingType | 'NA'
  /** What the row has to say beyond its list, such as a rejection's reason. */
  Remark?: string | null
}

export type TrackingSummary = Record<'MyPending' | 'InProgress' | 'Completed' | 'Error', TrackingSummaryRow[]>

export interface ListRequest extends Actor, TerritoryMonth {
  LOB: string
  Tracking_Type: TrackingType
  Location_Type: string
}

/** What a page has that was read from the device. */
interface FromDevice {
  Downloaded_On?: string | null
}

export interface TrackingListPage extends FromDevice {
  Customer_List: {
    Customer_Code: string
    Customer_Name: string
    cust_lob_Code: string
    Is_Submitted: boolean
  }[]
  Product_List: {
    Product_Code: string
    Product_Name: string
    PC_Code: string
    Lob_Code: string
    Is_Submitted: boolean
  }[]
  /** Empty until the first save; then "0", "1" once it is submitted, and "2" once its region is. */
  Overall_Status: string
  Request_Code: string
  Location_Name?: string | null
  /** Present while the month stands rejected; it may be empty. */
  Reject_Reason?: string | null
}

/** One product with one customer; on a location's page, with all of its customers. Stocks are kilograms or litres. */
export interface StockLine {
  Customer_Code: string
  Customer_Name: string
  Product_Code: string
  Product_Name: string
  PC_Code: string
  PC_Name: string
  /** Empty when not entered. */
  Distributor_Stock: string
  Dealer_Stock: string
  L3_Price: Figure
  Opening_Stock: Figure
  Sales_Value: Figure
}

export interface ValuedLine extends StockLine {
  Total_Stock: number | '0'
  Channel_Stock_Value: string
  isEditable: boolean
}

/** The one that isn't tracked is "NA"; on a location's page both are. */
export interface TrackedItem {
  Tracking_Type: TrackingType
  Customer_Code: string
  Product_Code: string
}

export interface DetailRequest extends LocationRequest, TrackedItem {
  Overall_Status?: string
}

interface ProductHead {
  LOB_Code?: string | null
  PC_Code?: string | null
  PC_Name?: string | null
}

export interface TrackingDetailPage extends ProductHead, FromDevice {
  Tracking_List: TrackingItem[]
  Product_List: StockLine[]
  Customer_List: StockLine[]
  Overall_Status: string
  Location_Name?: string | null
}

export interface MonthChange extends LocationRequest {
  Tracking_Type: TrackingType
  Device_UID: string
}

export interface StockSave extends MonthChange, TrackedItem, ProductHead {
  Save_Type: 'SAVE' | 'UPDATE'
  Channel_Stock_Value: number
  Product_List?: ValuedLine[]
  Customer_List?: ValuedLine[]
}

export interface DownloadRequest extends Omit<ListRequest, 'Location_Type'> {
  Product_Category: string
}

export interface MonthDownload {
  Page: TrackingListPage
  Lines: StockLine[]
}

export interface LocationApprovalRow {
  Location_Code: string
  Location_Name: string
  /** "0" and "1" are undecided, "2" approved, "3" rejected. */
  Status: string
  Reject_Reason?: string | null
  Request_Code: string
  Is_Submitted?: boolean | null
}

export interface LocationApprovalPage extends TrackingMonth {
  List: LocationApprovalRow[]
  Location_Code: string
  Location_Name: string
  Overall_Status: string
  Status: string
  Is_Submitted?: boolean | null
  Comment: string
  /** Not empty when the location itself was rejected. */
  Location_Comment: string
  Location_Info: Pick<LocationApprovalRow, 'Location_Name' | 'Status' | 'Is_Submitted' | 'Reject_Reason'>[]
}

export interface ApprovalSave extends LocationRequest {
  Save_Type: 'SAVE' | 'SUBMIT'
  DEVICE_UID: string
  Location_Information: {
    Location_Code: string
    Location_Status: string
    Reject_Reason: string
    Request_Code: string
  }[]
}

export interface EnforcerRequest extends Actor {
  LOB: string
}

export interface SummaryRequest extends Actor {
  Location_Type: string
}

export interface LiquidityTrackingService {
  'LiquidityTracking/LQTEnforcer': {
    kind: 'read'
    request: EnforcerRequest
    reply: ServiceReply<EnforcerReply>
  }
  'LiquidityTracking/RequestSummary': {
    kind: 'read'
    request: SummaryRequest
    reply: ServiceReply<TrackingSummary>
  }
  'LiquidityTracking/GetTrackingList': {
    kind: 'read'
    request: ListRequest
    reply: ServiceReply<TrackingListPage>
  }
  'LiquidityTracking/GetStockDetail': {
    kind: 'read'
    request: DetailRequest & { View_Type: string }
    reply: ServiceReply<TrackingDetailPage>
  }
  'LiquidityTracking/GetCustomerProductDetail': {
    kind: 'read'
    request: DetailRequest
    reply: ServiceReply<TrackingDetailPage>
  }
  'LiquidityTracking/GetOfflineData': {
    kind: 'read'
    request: DownloadRequest
    reply: ServiceReply<MonthDownload>
  }
  'LiquidityTracking/SaveStock': { kind: 'write'; request: StockSave; reply: ServiceReply }
  'LiquidityTracking/SaveNoStock': { kind: 'write'; request: MonthChange & TrackedItem; reply: ServiceReply }
  'LiquidityTracking/SubmitTerritory': {
    kind: 'write'
    request: MonthChange & { Request_Code: string }
    reply: ServiceReply
  }
  'LiquidityTracking/GetApprovalDetail': {
    kind: 'read'
    request: LocationRequest
    reply: ServiceReply<LocationApprovalPage>
  }
  'LiquidityTracking/SaveApprovalDetail': { kind: 'write'; request: ApprovalSave; reply: ServiceReply }
}
