// Every table of the device. No name of a table or column reaches SQL from anywhere else.

/** Raise it with every change below. Tables, columns and indexes are only ever added, so nothing that waits is lost. */
export const SCHEMA_VERSION = 12

/** A "json" column takes a list or a record, and gives it back as its JSON text. */
export type ColumnType = 'text' | 'number' | 'json'

export interface Table {
  columns: Record<string, ColumnType>
  key?: string[]
  indexes?: string[][]
  /** Its code on the list of unsent requests. A table without one isn't listed. */
  requestType?: string
}

const columnsOf =
  <Type extends ColumnType>(type: Type) =>
  <Name extends string>(...names: Name[]) =>
    Object.fromEntries(names.map((name) => [name, type])) as Record<Name, Type>

const text = columnsOf('text')
const number = columnsOf('number')
const json = columnsOf('json')

/** Replaced whole by the daily run. */
export const masterTables = {
  CustomerMaster: {
    columns: {
      ...text('Customer_Code', 'Customer_Name', 'Territory_Code', 'Depot_Code', 'Lob_Code', 'Lob_Name', 'TI'),
      ...text('City', 'PinCode', 'Depot_City', 'gstNo', 'GST_S_Id', 'VatNo', 'PanNo', 'Customer_Mobile_No'),
      ...text('Customer_Classification', 'Customer_Type_Code', 'Customer_Profile_Status'),
      ...text('Blocked', 'Reason_For_Block', 'Allow_Blocked_Cust_For_New_Order', 'Overdue_Flag'),
      ...text('Customer_Proposed_CL_Enhance_Till', 'FlagToShowBaselineCL'),
      ...number('IsActive', 'IsVerified', 'Customer_DSO_Rating', 'Dso_Days', 'OD_Aging_Days'),
      ...number('Territory_Total_Sales', 'Customer_Sales', 'Customer_Performance'),
      ...number('Customer_OS', 'Customer_OD', 'Customer_OSvOD_Pct'),
      ...number('Customer_AOPB', 'Customer_YTD', 'Customer_LastFY_YTD', 'Customer_YTDvAOPB_Pct'),
      ...number('Customer_Total_CL', 'Customer_Used_CL', 'Customer_UsedCL_Pct'),
      ...number('Current_Limit', 'Current_Limit_Pct', 'Baseline_CL', 'Exposure_Max_CrLimit'),
      ...number('Total_Overdue', 'Total_Payment', 'Total_Order'),
      // The long ones last: SQLite reaches a column by reading past those before it.
      ...json('ShippingDetails', 'Overdue', 'Payments', 'Orders', 'AccountSummary'),
      ...text('Customer_Profile_Image'),
    },
    key: ['Customer_Code'],
    indexes: [['Territory_Code']],
  },
  LocationMaster: {
    columns: {
      ...text('Z_Id', 'Z_Title', 'S_Id', 'S_Title', 'R_Id', 'R_Title', 'T_Id', 'T_Title'),
      ...text('MT_Id', 'MT_Title', 'D_Id', 'D_Title', 'D_Vessa_Id'),
    },
    indexes: [['T_Id'], ['R_Id']],
  },
  ProductMaster: {
    columns: {
      ...text('Material_Code', 'Material_Name', 'Product_Code', 'Product_Name', 'LOB_Code'),
      ...text('PG_Code', 'PG_Name', 'PC_Code', 'PC_Name'),
    },
    key: ['Material_Code'],
  },
  ProductStock: {
    columns: {
      ...text('Depot_Code', 'Material_Code', 'Virtual_Depot_Code'),
      ...number(
        'Near_Expiry',
        'Current_Stock',
        'Transit_Stock',
        'Pending_OS',
        'Virtual_Depot_Stock',
        'Price',
      ),
    },
    key: ['Depot_Code', 'Material_Code'],
  },
  ProductPriceMaster: {
    columns: { ...text('Depot_Code', 'Material_Code'), ...number('Price') },
    key: ['Depot_Code', 'Material_Code'],
  },
  PADTargetMaster: {
    columns: {
      ...number('Territory_Code'),
      ...text('Initiative_Name', 'Product', 'Crop', 'Start_Period', 'End_Period'),
    },
    indexes: [['Territory_Code']],
  },
  CropProductMaster: { columns: text('CROP_NAME', 'Product') },
} satisfies Record<string, Table>

/** The values of `Overall_Status`. */
export const WAITING = '-1'
export const SENT = '0'
export const REFUSED = '1'
/** A copy of the service's record that the user hasn't changed: it is listed, but neither waits nor goes out. */
export const DOWNLOADED = '2'

export const IS_SUPERSEDED = 1
/**
 * Its photos are in `LongTexts`. Builds before version 10 don't know that table, but send no row that isn't 0 here, so it
 * waits for the next update when the host puts one back.
 */
export const HAS_LONG_TEXTS = 2

const sendingState = {
  ...text('TEMP_REQUEST_CODE', 'REQUEST_CODE', 'Overall_Status', 'TOVA_Remarks'),
  /** As it was first sent. */
  ...text('DEVICE_UID'),
  /** 1 from the moment at which its sending begins until the service has answered: it may be there already. */
  ...number('Is_Unanswered'),
  /** `IS_SUPERSEDED` once it was refused for the sake of a newer version of its record. It goes out no more. */
  ...number('Is_Superseded'),
}

/** What a new row holds until the outbound run comes to it. */
export const NEW_ROW = {
  REQUEST_CODE: '',
  Overall_Status: WAITING,
  TOVA_Remarks: '',
  Is_Unanswered: 0,
  Is_Superseded: 0,
}

const requests = <const Own extends Table>(own: Own) => ({
  ...own,
  columns: { ...sendingState, ...own.columns } as typeof sendingState & Own['columns'],
  key: ['TEMP_REQUEST_CODE'],
})

/** The user's work, one row a request, until the outbound run has sent it; and the copies that he may work on. */
export const outboundTables = {
  NO_Master: requests({
    requestType: 'NO',
    columns: {
      ...text('CUSTOMER_CODE', 'Requestor_Code', 'Request_Date', 'Scheme_Code', 'Shipping_Code'),
      ...text('Ordering_Depot', 'Ordering_Depot_Name', 'Supplying_Depot', 'Supplying_Depot_Name'),
      ...text('Total_Order_Price', 'Available_CL', 'SAP_Remarks', 'CREATED_DATE', 'MOD_DATE'),
      ...number('NetValue', 'CheckApprover', 'CL_Flag'),
      ...json('Cart'),
    },
  }),
  NC_Master: requests({ requestType: 'NC', columns: { ...text('Customer_Name'), ...json('Data') } }),
  CustomerProfile: requests({
    columns: {
      ...text('Customer_Code', 'Latitude', 'Longitude', 'Timestamp', 'ModifiedBy', 'Image'),
      // Of the `TOVA_Remarks`, what the user has been told.
      ...text('Told_Remarks'),
    },
  }),
  ECLMaster: requests({
    requestType: 'ECL',
    columns: {
      ...text('Customer_Code', 'Requestor_Code', 'Request_Date', 'CREATED_DATE', 'FlagToShowBaselineCL'),
      ...text('Customer_Proposed_CL_Enhance_Till', 'Customer_Current_Enhance_Till_Date'),
      ...text('Customer_Enhance_CL_Justification'),
      ...number('Current_Limit', 'ECL_Pct', 'Current_AOPB_Value', 'Customer_New_AOP'),
      ...number('Customer_Proposed_CL_Amt', 'Baseline_CL', 'Exposure_Max_CrLimit'),
    },
  }),
  UBLMaster: requests({
    requestType: 'UBL',
    columns: {
      ...text('CUSTOMER_CODE', 'JUSTIFICATION', 'TILL_DATE'),
      // The route of the form that saved it: each line has its own path.
      ...text('Form_Name'),
      ...json('AttachmentArr'),
    },
  }),
  Liquidity_Tracker_Request: requests({
    requestType: 'LT',
    columns: { ...text('CUSTOMER_CODE', 'RETAILER_ID', 'MONTH_YEAR', 'MONTH_YEAR_DATE'), ...json('ListAdd') },
  }),
  CollectionMaster: requests({
    requestType: 'CPL',
    columns: { ...text('Territory_Code', 'Month_Year', 'Submit_Type'), ...json('Collection_JSON') },
  }),
  PADOutboundMaster: requests({
    requestType: 'PAD',
    columns: {
      ...text('Territory_Code', 'Territory_Name', 'Initiative_Name'),
      // For lists, which can't read every record's photos. Absent from the rows of earlier builds.
      ...text('Date_Of_PAD', 'Product_Code', 'Total_Acres'),
      ...json('Data'),
    },
  }),
  ForecastOutboundMaster: requests({
    requestType: 'FC1',
    columns: { ...text('Territory_Code', 'Submit_Type'), ...json('Planned_Material') },
  }),
  ForecastInboundMaster: requests({
    requestType: 'FC',
    columns: {
      ...text('Territory_Code', 'Month', 'Year'),
      ...json('ProductList', 'ProductDetail', 'PlannedProduct'),
      ...json('MaterialList', 'MaterialDetail', 'PlannedMaterial'),
      // What goes out, once the user has changed the copy.
      ...json('Whole_Plan'),
    },
  }),
  LiquidityTrackingMaster: requests({
    requestType: 'LQT',
    columns: { ...text('Territory_Code', 'Month', 'Year'), ...json('Data') },
  }),
}

/** Downloaded to be worked on. They are neither listed nor sent: each change to one is a request of its own. */
const copyTables = {
  FirstForecastCopy: {
    columns: {
      ...text('Territory_Code'),
      ...json('UnplannedProductList', 'MaterialDetail', 'PlannedMaterial'),
      // In milliseconds. Absent from the copies of earlier builds.
      ...number('Downloaded_At'),
    },
    key: ['Territory_Code'],
  },
} satisfies Record<string, Table>

/** The photos of the requests, apart from their rows: SQLite writes a whole row anew whenever its state changes. */
const textTables = {
  LongTexts: { columns: text('Mark', 'TEMP_REQUEST_CODE', 'Text'), key: ['Mark'] },
} satisfies Record<string, Table>

const allTables = { ...masterTables, ...outboundTables, ...copyTables, ...textTables }

export type MasterTable = keyof typeof masterTables
export type OutboundTable = keyof typeof outboundTables
export type TableName = keyof typeof allTables

export const tables: Record<TableName, Table> = allTables

export const namesOf = <Name extends string>(group: Record<Name, unknown>) => Object.keys(group) as Name[]

type Columns<Name extends TableName> = (typeof allTables)[Name]['columns']

/** A row as a select gives it. A column that was never given a value is null, though. */
export type Row<Name extends TableName> = {
  -readonly [Column in keyof Columns<Name>]: Columns<Name>[Column] extends 'number' ? number : string
}

/** A row as an insert takes it. */
export type NewRow<Name extends TableName> = {
  [Column in keyof Columns<Name>]?: (Columns<Name>[Column] extends 'json' ? object : number) | string | null
}
