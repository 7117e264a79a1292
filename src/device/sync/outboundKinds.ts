import type { OutboundTable, Row } from '../database/schema'
import { inOneSpelling, sql } from '../database/sql'
import { isRecord } from '../http'
import type { Sender } from './serviceLink'

/**
 * What the requests that are put together from a row's columns hold, beside what the run adds. Each feature declares
 * its own from the contract of the path, so that a field of the online request can't be forgotten here.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- the features fill it
export interface OutboundRequests {}

/** Every value travels as text, so only the names have to agree. */
type Named<Value> = Value extends readonly unknown[]
  ? unknown
  : Value extends object
    ? { [Name in keyof Value]-?: Named<Value[Name]> }
    : unknown

type RequestOf<Table> = Table extends keyof OutboundRequests ? Named<OutboundRequests[Table]> : object

/** How the rows of one table go out. */
export interface OutboundKind<Table extends OutboundTable> {
  /** The feature's own submit path. */
  path: string | ((row: Row<Table>) => string)
  /** The run adds `TEMP_REQUEST_CODE` and `DEVICE_UID`, by which the service knows a request again. */
  request(row: Row<Table>, sender: Sender): RequestOf<Table>
  /** Codes beside 200 with which the service has stored the request. */
  accept?: number[]
  /** A code beside 300 with which the service refuses the request itself. */
  ownRefusal?: number
  /** The service's code for the request, from the `Data` of the accepting reply. */
  requestCode?(data: unknown): unknown
  /**
   * For rows that each carry a whole record: what names it, in SQL. Only its newest row goes out. It takes the place
   * of those that wait or were refused and, once accepted, also of one that may have been sent.
   */
  record?: string
}

const namedRequestCode = (data: unknown) => (isRecord(data) ? data.Request_Code : '')

/** A kind of request is one entry here. The rows of a table without one stay on the device. */
export const outboundKinds: { [Table in OutboundTable]?: OutboundKind<Table> } = {
  NC_Master: {
    path: ({ Data }) =>
      JSON.parse(Data).firm.RequestCode ? 'NewCustomer/UpdateNewCustomer' : 'NewCustomer/CreateNewCustomer',
    request: ({ Data }) => JSON.parse(Data),
    requestCode: namedRequestCode,
  },
  NO_Master: {
    path: 'NewOrder/SubmitOrder',
    request: (row) => ({
      CUSTOMER_CODE: row.CUSTOMER_CODE,
      Requestor_Code: row.Requestor_Code,
      Request_Date: row.Request_Date,
      Scheme_Code: row.Scheme_Code,
      Shipping_Code: row.Shipping_Code,
      Ordering_Depot: row.Ordering_Depot,
      Ordering_Depot_Name: row.Ordering_Depot_Name,
      Supplying_Depot: row.Supplying_Depot,
      Supplying_Depot_Name: row.Supplying_Depot_Name,
      Cart: JSON.parse(row.Cart),
      // The row's own holds the reason of a refusal.
      TOVA_Remarks: '',
      Total_Order_Price: row.Total_Order_Price,
      Available_CL: row.Available_CL,
      CL_Flag: row.CL_Flag,
    }),
    requestCode: (data) => (isRecord(data) ? data.REQUEST_CODE : data),
  },
  ECLMaster: {
    path: 'EnhanceCL/SubmitRequestForm',
    request: (row) => ({
      Customer_Code: row.Customer_Code,
      Employee_Code: row.Requestor_Code,
      Customer_AOPB: row.Current_AOPB_Value,
      Current_Limit: row.Current_Limit,
      Current_Limit_Pct: row.ECL_Pct,
      Customer_New_AOP: row.Customer_New_AOP,
      Customer_Proposed_CL_Amt: row.Customer_Proposed_CL_Amt,
      Customer_Proposed_CL_Enhance_Till: row.Customer_Proposed_CL_Enhance_Till,
      Customer_Current_Enhance_Till_Date: row.Customer_Current_Enhance_Till_Date || 'NA',
      Customer_Enhance_CL_Justification: row.Customer_Enhance_CL_Justification,
      Baseline_CL: row.Baseline_CL,
      FlagToShowBaselineCL: row.FlagToShowBaselineCL,
      Exposure_Max_CrLimit: row.Exposure_Max_CrLimit,
    }),
    requestCode: namedRequestCode,
  },
  UBLMaster: {
    path: ({ Form_Name }) =>
      `${Form_Name === 'IBUnblockCustomer' ? 'UnblockCustomer' : 'UnblockCustomerNew'}/SubmitRequestForm`,
    request: (row, { Employee_Code }) => ({
      Customer_Code: row.CUSTOMER_CODE,
      Employee_Code,
      Customer_Unblock_Justification: row.JUSTIFICATION,
      Unblock_Till: row.TILL_DATE,
      AttachmentArr: JSON.parse(row.AttachmentArr || '[]'),
    }),
    requestCode: namedRequestCode,
  },
  ForecastInboundMaster: {
    path: 'ForecastPLanning_atProductLevel/SaveOfflineForecast',
    request: ({ Whole_Plan }) => JSON.parse(Whole_Plan),
    requestCode: namedRequestCode,
    record: `json_array(Territory_Code, ${inOneSpelling(sql`Month`).query}, Year)`,
  },
  ForecastOutboundMaster: {
    path: 'ForecastPLanning/SubmitForecast',
    request: ({ Planned_Material, Submit_Type }) => ({ ...JSON.parse(Planned_Material), Submit_Type }),
    record: "Territory_Code || (Planned_Material ->> 'Month') || (Planned_Material ->> 'Year')",
  },
  CollectionMaster: {
    path: 'CollectionPlan/SubmitTerritoryCollectionPlan',
    request: ({ Collection_JSON }) => JSON.parse(Collection_JSON),
    requestCode: (data) => (isRecord(data) ? data.RequestID : ''),
    record: `json_array(Territory_Code, ${inOneSpelling(sql`Month_Year`).query})`,
  },
  Liquidity_Tracker_Request: {
    path: 'LiquidityTracker/AddLiquidityTracker',
    request: ({ CUSTOMER_CODE, RETAILER_ID, MONTH_YEAR, ListAdd }) => ({
      LiquidityTracker: { CUSTOMER_CODE, RETAILER_ID, MONTH_YEAR, ListAdd: JSON.parse(ListAdd) },
    }),
    ownRefusal: 301,
    requestCode: (data) => data,
    record: 'json_array(CUSTOMER_CODE, RETAILER_ID, MONTH_YEAR_DATE)',
  },
  PADOutboundMaster: {
    path: 'PAD/SaveSubmitPADData',
    request: ({ Data }) => JSON.parse(Data),
    requestCode: namedRequestCode,
  },
  CustomerProfile: {
    path: 'Customer/InsertAndUpdateCustomerPortfolio',
    request: ({ Customer_Code, Longitude, Latitude, Timestamp, ModifiedBy, Image }) => ({
      CustomerCode: Customer_Code,
      Longitude,
      Latitude,
      Timestamp,
      ModifiedBy,
      Image,
    }),
    record: 'Customer_Code',
  },
}
