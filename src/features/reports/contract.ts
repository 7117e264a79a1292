import type { Figure } from '@/core/money'
import type { Optional, ServiceReply } from '@/core/service'

export interface LabelledValue {
  Label: string
  Value: Figure
}

/** The lists of one chart carry the same labels in the same order. */
type Series<Name extends string> = Record<Name, LabelledValue[]>
type Totals<Name extends string> = Record<Name, Figure>

export interface ReportScope {
  LOB: string
  TerritoryCode: string
  /** The rupees that make one unit of the reply's amounts. */
  Divider: string
}

export interface PerformanceRequest extends ReportScope {
  /** Calendar months within the current financial year. */
  FromMonth: number
  ToMonth: number
  Employee_Role: string
}

/** By month. */
export type SalesPerformanceData = Series<'Actual_Sales' | 'AOPB' | 'Forecast' | 'LFY_Actual_Sales'> &
  Series<'Actual_Collections' | 'Target_Collections' | 'LFY_Actual_Collections'> &
  Series<'Returns' | 'Target_Returns' | 'LFY_Returns'> &
  Totals<'Sales_Pct' | 'AOPB_Total' | 'Actual_Sales_Total'> &
  Optional<Totals<'Forecast_Total' | 'LFY_Actual_Sales_Total'>> &
  Totals<'Collections_Pct' | 'Target_Collections_Total' | 'Actual_Collections_Total'> &
  Totals<'Returns_Pct' | 'Returns_Total' | 'Gross_Sales_Total'>

export interface ProductPerformanceRequest extends PerformanceRequest {
  /** "U", like "NA", is every category. */
  ProductCategory: string
}

/** Values and quantities by product, the others by month. With amounts in crores, quantities are in thousands. */
export type ProductPerformanceData = Series<'Sales_Value' | 'AOPB_Value' | 'Sales_Qty' | 'AOPB_Qty'> &
  Series<'Actual_Sales' | 'Forecast' | 'AOPB' | 'LFY_Actual_Sales'>

export interface AccountSummaryRequest extends ReportScope {
  CustomerCode: string
}

/** By age band. */
export type AccountSummaryData = Series<'OverDues' | 'NonDues'> &
  Totals<'OS_Total' | 'OverDues_Total' | 'NonDues_Total'> & { Customer_Name?: string | null }

export interface LastYearRequest extends PerformanceRequest {
  CustomerCode: string
}

export interface TrendRequest {
  From_Date: string
  To_Date: string
  Customer_Code: string
  Email: string
}

export interface TrendRow extends Pick<TrendRequest, 'From_Date' | 'To_Date'> {
  Status: string
  Request_Date?: string | null
  /** Names its file, once there is one. */
  File_Code?: string | null
}

/** By month. */
export type LastYearData = Series<'Actual_Sales' | 'AOPB' | 'LFY_Actual_Sales' | 'Returns' | 'LFY_Returns'> &
  Series<'Actual_Collections' | 'LFY_Actual_Collections'> &
  Totals<'AOPB_Total' | 'Actual_Sales_Total' | 'LFY_Actual_Sales_Total' | 'Actual_Collections_Total'> &
  Totals<'AOPB_Percent' | 'LFY_Actual_Sales_Percent'> & {
    Customer_Trend_Sales_Report: TrendRow[]
    Customer_Name?: string | null
  }

export interface PerformanceService {
  'SalesPerformance/GetPerformance': {
    kind: 'read'
    request: PerformanceRequest
    reply: ServiceReply<SalesPerformanceData>
  }
  'ProductPerformance/GetPerformance': {
    kind: 'read'
    request: ProductPerformanceRequest
    reply: ServiceReply<ProductPerformanceData>
  }
}

export interface AccountSummaryService {
  'AccountSummary/GetPerformance': {
    kind: 'read'
    request: AccountSummaryRequest
    reply: ServiceReply<AccountSummaryData>
  }
  'AccountSummary/GetPerformanceFile': {
    kind: 'read'
    request: AccountSummaryRequest & { Employee_Email: string }
    /** The file's address. */
    reply: ServiceReply<string>
  }
}

export interface CustomerTrendService {
  'CustomerTrendReport/GetPerformance': {
    kind: 'read'
    request: LastYearRequest
    reply: ServiceReply<LastYearData>
  }
  'CustomerTrendReport/GenrateCustomerTrendReport': {
    kind: 'write'
    request: TrendRequest
    reply: ServiceReply<TrendRow>
  }
  'CustomerTrendReport/GetPerformanceFile': {
    kind: 'read'
    request: { File_Code: string }
    /** The file's address. */
    reply: ServiceReply<string>
  }
}

/** Each member is a comma-joined list of codes or a date, or "NA" for no restriction. */
export type OrderTrackingRequest = Record<
  | 'LOB'
  | 'So_Status'
  | 'So_Date_From'
  | 'So_Date_To'
  | `${'Zone' | 'State' | 'Region' | 'Territory' | 'Depot' | 'Customer'}_Code`,
  string
>

export interface OrderStatus {
  /** 2 is completed. */
  Status_Id: Figure
  Status: string
}

export interface OrderLine extends OrderStatus {
  Customer_Code: string
  Customer_Name: string
  Material_Name: string
  Sales_So_Number: string
  Created_Date: string
  /** Empty until the line is billed. */
  Invoice_No: string
  Invoice_Date: string
  /** In kilograms or litres. */
  Qty: Figure
  /** 0 an ordinary order, 1 an opportunity, 2 a virtual order. */
  Order_Status_Id: Figure
}

export interface StatusCount extends OrderStatus {
  Count: Figure
  Qty: Figure
}

type Addressed = OrderTrackingRequest & { Employee_Email: string }

export interface OrderTrackingService {
  'OrderTracking/GetOrderTracking': {
    kind: 'read'
    request: OrderTrackingRequest
    reply: ServiceReply<{ CustomerMaterialArr: OrderLine[]; Status: StatusCount[] }>
  }
  'OrderTracking/GetOrderStatus': {
    kind: 'read'
    request: object
    reply: ServiceReply<{ StatusArr: OrderStatus[] }>
  }
  'OrderTracking/SendEmail': { kind: 'write'; request: Addressed; reply: ServiceReply<{ Response: string }> }
  'OrderTracking/GetOrderTrackingFile': {
    kind: 'read'
    request: Addressed
    reply: ServiceReply<{ URL: string }>
  }
}

export interface ForecastReportRequest {
  Employee_Code: string
  Employee_Role: string
  LOB: string
  Zone: string
  Region: string
  /** Always the territories themselves. */
  Territory: string
  /** The calendar month, within the current financial year. */
  Current_Month: number
  Current_Year: number
  Conversion: 'KGLTR'
}

/** Quantities in kilograms or litres; the value, of forecast and ad hoc together, in rupees. */
export interface ForecastReportRow extends Totals<'Forecast_Qty' | 'Adhoc_Qty' | 'Value'> {
  Product_Code: string
  Product_Name: string
}

export interface ForecastReportService {
  'ForecastPLanning_atProductLevel/AdhocReport': {
    kind: 'read'
    request: ForecastReportRequest
    reply: ServiceReply<ForecastReportRow[]>
  }
}
