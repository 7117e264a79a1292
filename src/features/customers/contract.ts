import type { ApprovalRow, RequestList } from '@/core/approval'
import type { Figure } from '@/core/money'
import type { Optional, ServiceReply } from '@/core/service'
import type { LocationScope, ModuleSwitch } from '@/core/user'

export interface ActiveUserRequest {
  Employee_Code: string
  Employee_Role: string
}

export interface CustomerListItem {
  Customer_Code: string
  Customer_Name: string
  City: string
  Territory_Name: string
  /** Empty when none is recorded. */
  gstNo: string
  /** 1 when the GSTIN is verified, otherwise 0. */
  IsVerified?: Figure | boolean | null
  /** The two digits with which a GSTIN of the customer's state begins. */
  GST_S_Id: string | number
  /** Outstanding; below zero when paid in advance. */
  OS: Figure
  Customer_OD: Figure
  Customer_LOB: string
  Blocked: boolean
  /** "1" when new orders stay allowed while blocked. */
  Allow_Blocked_Cust_For_New_Order: string
  /** "Y" for a customer held as an exception. Only in the advance-billing list, as is `AdvFlag`. */
  IsCustomerInException?: string | null
  /** "N" when he needn't pay in advance. */
  AdvFlag?: string | null
}

/** Which of the service's lists of customers is read. */
export interface CustomerListSource {
  path: Exclude<Extract<keyof CustomerService, `Customer/GetCustomerList${string}`>, `${string}AdvBiling`>
  Type: string
}

export interface CustomerFacts extends Pick<
  CustomerListItem,
  | 'Customer_Code'
  | 'Customer_Name'
  | 'City'
  | 'Territory_Name'
  | 'IsVerified'
  | 'GST_S_Id'
  | 'Customer_OD'
  | 'Allow_Blocked_Cust_For_New_Order'
> {
  Zone_Name: string
  State_Name: string
  Region_Name: string
  Depot_Name: string
  Depot_City: string
  /** Not every back end sends it; see `lobOf`. */
  Lob_Code?: string | null
  Lob_Name: string
  TI: string
  Customer_Mobile_No: string
  Customer_Classification: string
  Customer_Type_Code: string
  Customer_DSO_Rating: Figure
  Dso_Days: Figure
  Customer_Blocked_Status: boolean
  Reason_For_Block: string
  /** "N" when no photo is stored. */
  Customer_Profile_Status: string
  Territory_Total_Sales: Figure
  Customer_Sales: Figure
  Customer_OS: Figure
  Customer_OSvOD_Pct: Figure
  Customer_UsedCL_Pct: Figure
  Customer_YTDvAOPB_Pct: Figure
  Customer_Performance: Figure
  Customer_AOPB: Figure
  Customer_YTD: Figure
  Customer_LastFY_YTD: Figure
  Customer_Total_CL: Figure
  Customer_Used_CL: Figure
  gstNo?: string | null
  /** The name of the stored GSTIN document; empty when there is none. */
  Extension?: string | null
}

export interface OverdueRow {
  Invoice_Number: string
  Due_Date: string
  Days_Overdue: number
  Amount: Figure
}

export interface PaymentRow {
  Payment_Number: string
  Payment_Date: string
  Mode: string
  Amount: Figure
}

export interface InvoiceLineRow {
  Material_Name: string
  /** In kilograms or litres. */
  Qty: Figure
  Amount: Figure
}

export interface InvoiceRow {
  Invoice_Number: string
  Invoice_Date: string
  Amount: Figure
  details: InvoiceLineRow[]
}

export interface StatementRequest {
  From_Date: string
  To_Date: string
  Customer_Code: string
  Email: string
}

export interface StatementRow {
  Request_Date: string
  From_Date: string
  To_Date: string
  Status: string
}

export interface CustomerRecord<Facts = CustomerFacts> {
  Customer: Facts
  Overdue: OverdueRow[]
  Total_Overdue: Figure
  Payments: PaymentRow[]
  Total_Payment: Figure
  Orders: InvoiceRow[]
  Total_Order: Figure
  AccountSummary: StatementRow[]
}

export interface ProfilePhoto {
  CustomerCode: string
  Longitude: number
  Latitude: number
  Timestamp: number
  ModifiedBy: string
  /** A JPEG as base64. */
  Image: string
}

export interface GstinDocument {
  /** Its content as base64. */
  GSTIN: string
  /** Its name. */
  Extension: string
}

export interface GstinUpdate extends GstinDocument {
  gstNo: string
  /** With "submit", a comma-joined list of codes. */
  Customer_Code: string
  /** Empty with "submit". */
  Employee_Code: string
  Type: 'ADD' | 'DELETE' | 'submit'
}

export interface CustomerService {
  'Customer/GetCustomerList': {
    kind: 'read'
    request: LocationScope & { Type?: string }
    reply: ServiceReply<{ CustomerCollection: CustomerListItem[] }>
  }
  'Customer/GetCustomerListModuleWise': CustomerService['Customer/GetCustomerList']
  'Customer/GetCustomerListModuleWiseAdvBiling': {
    kind: 'read'
    request: LocationScope & { Type: 'SO_AdvBill'; Employee_Code: string }
    reply: ServiceReply<{ CustomerCollection: CustomerListItem[] }>
  }
  'Customer/GetCustomer': {
    kind: 'read'
    request: { CustomerUID: string; Employee_Role: string }
    reply: ServiceReply<{ Customer: CustomerRecord }>
  }
  'Customer/InsertAndUpdateCustomerPortfolio': { kind: 'write'; request: ProfilePhoto; reply: ServiceReply }
  'Customer/GetCustomerProfileImage': {
    kind: 'read'
    request: { Customer_Code: string }
    reply: ServiceReply<Pick<ProfilePhoto, 'Image'>>
  }
  'Customer/GetCustomerGSTImage': {
    kind: 'read'
    request: { Customer_Code: string }
    reply: ServiceReply<GstinDocument & { gstNo: string }>
  }
  'Customer/InsertCustomerGSTDetail': { kind: 'write'; request: GstinUpdate; reply: ServiceReply }
  'CustomerStatement/SubmitCustomerStatement': {
    kind: 'write'
    request: StatementRequest
    reply: ServiceReply<StatementRow>
  }
  'SalesReturn/EmployeeHierarchyStatus': {
    kind: 'read'
    request: ActiveUserRequest
    /** The fourth entry of `Configuration` is "N" for a user who is no longer active. */
    reply: ServiceReply<ModuleSwitch[]> & { Configuration?: { Value: string }[] | null }
  }
}

type Texts<Name extends string> = Record<Name, string>

/** A field that is left out matches nothing; an empty one matches the customers that have none. */
export type DuplicateSearch = Partial<Texts<'Name' | 'City' | 'PinCode' | 'VatNo' | 'PanNo' | 'GstNo'>>

export interface DuplicateCheck extends Texts<'Name' | 'GstNo' | 'PinCode' | 'City' | 'PanNo' | 'GST_S_Id'> {
  isDuplicate: 0 | 1
  State: Texts<'S_Title' | 'GST_S_Id' | 'DS_Title'>[]
  /** Customers were found, and the user may go on once he has ticked `continueCheck`. */
  isContinue: boolean
  continueCheck: boolean
}

export type MatchingCustomer = Texts<'Code' | 'Name' | 'City'>

export type DocumentType =
  | 'cheque1'
  | 'cheque2'
  | 'DD'
  | 'firm'
  | 'Firm_Photo2'
  | 'Firm_Photo3'
  | 'proprietor'
  | 'panCard'
  | 'GSTIN'
  | 'License'
  | 'AddressProof'
  | 'AuthorityLetter'

type AddressPart = 'Address1' | 'Address2' | 'Taluka' | 'District' | 'City' | 'PinCode' | 'State'

/** States, the territory, the line of business and the delivery plant are given by their keys. */
export interface RequestEntries {
  firm: { RequestCode: string | null; isDuplicate: 0 | 1 } & Texts<'DEVICE_UID' | 'EmployeeCode'> &
    Texts<'name' | `address${1 | 2 | 3}` | 'searchName' | 'streetHouseNo' | 'taluka' | 'district' | 'city'> &
    Texts<'pincode' | 'state' | 'typeOfFirm' | 'partner' | 'numOfPartner' | 'phoneNo' | 'mobileNo'> &
    Texts<`partner${1 | 2 | 3}${'Name' | 'LastName' | 'Mobile'}`>
  proprietor: Texts<'firstName' | 'lastName' | 'email' | 'gender' | 'department' | 'function' | 'panNo'> &
    Texts<'DOM' | 'DOB' | 'mobileNo' | 'residencePhone' | `${'currunt' | 'permanent'}${AddressPart}`>
  bank: Texts<`${'blankCheque' | 'drawOn' | 'bankCheque'}${1 | 2}`> &
    Texts<'DDNo' | 'DDDate' | 'DDAmount' | 'DDDrawnOn'> &
    Texts<'ACNO' | 'ACType' | 'nameOfBank' | 'bankAddress' | 'authorizedSignatory'>
  creditLimit: Texts<
    'annualSales' | 'superStressSales' | 'creditLimitAmount' | 'individualAmount' | 'customerType'
  >
  functions: Texts<'territory' | 'Lob' | 'deliveryPlant'>
  excise: Texts<'exciseNo' | 'gstNo' | 'firmPanNo' | 'pesticidesLicenseNo' | 'fertilizerNo' | 'seedLicenseNo'>
}

/** The service may leave out what is empty. */
export type StoredEntries = Optional<{ [Section in keyof RequestEntries]: Optional<RequestEntries[Section]> }>

export interface NewCustomerRequest extends RequestEntries {
  /** Base64. In an update, an empty one keeps the stored document. */
  documents: Texts<DocumentType>
  /** Marks a copy of an earlier request. */
  isErrorRejected?: true
}

export interface RequestStanding extends Optional<Texts<'Request_Date' | 'Status_Desc'>> {
  Request_Code: string
  /** 1 under way, 2 approved, 3 rejected. */
  Status?: Figure | null
}

export type RequestSummaryItem = RequestStanding & Optional<Texts<'Customer_Name' | 'Lob_Code'>>

export interface RequestDocument {
  title: string
  /** The document's type. */
  description: string
  /** The picture as a data URL, once it has been fetched. */
  data: string
}

export type Limits = Texts<'Projected_Annual_Turnover' | 'Proposed_Max_Credit_Limit' | 'Exposure_Max_CrLimit'>

export interface RequestDetails extends RequestStanding, Record<keyof Limits, Figure | null> {
  Requestor_Code?: string | null
  Requestor_Name?: string | null
  /** 1 when the request waits for the decision of the user who asks. */
  CheckApprover?: Figure | null
  /** Of a rejection. */
  Reason?: string | null
  /** Of the customer that an approved request has become. */
  Customer_Code?: string | null
  Request?: StoredEntries | null
  imageList: RequestDocument[]
  Approval_Heirarchy: ApprovalRow[]
}

export interface NewCustomerDecision extends Limits {
  UserUID: string
  RequestCode: string
  /** 2 approves, 3 rejects. */
  Status: 2 | 3
  Annual_Sales_Plan: 1
  Reason: string
}

interface RequestWrite<Kind> {
  kind: Kind
  request: NewCustomerRequest
  reply: ServiceReply<{ Request_Code: string }>
}

export interface NewCustomerService {
  'Filters/GetCheckedCustomer': {
    kind: 'read'
    /** The screen sends its whole record, the list of states included. */
    request: DuplicateSearch & Partial<DuplicateCheck>
    /** Code 301 when customers match. */
    reply: ServiceReply<{ Customer: MatchingCustomer[] }>
  }
  'NewCustomer/RequesterSummary': {
    kind: 'read'
    request: { UserUID: string }
    reply: ServiceReply<Record<RequestList, RequestSummaryItem[]>>
  }
  'NewCustomer/GetRequestDetails': {
    kind: 'read'
    request: { UserUID: string; RequestCode: string }
    reply: ServiceReply<RequestDetails>
  }
  'NewCustomer/CreateNewCustomer': RequestWrite<'create'>
  'NewCustomer/UpdateNewCustomer': RequestWrite<'write'>
  'NewCustomer/SubmitApprovalForm': { kind: 'write'; request: NewCustomerDecision; reply: ServiceReply }
  'NewCustomer/GetCustomerDocument': {
    kind: 'read'
    request: { Request_Code: string; Document_Type: string }
    /** Base64; for a request whose code begins with "ABCD", hexadecimal after "0x". */
    reply: ServiceReply<{ IMAGE?: string | null } | null>
  }
}

declare module '@/device/sync/outboundKinds' {
  interface OutboundRequests {
    CustomerProfile: CustomerService['Customer/InsertAndUpdateCustomerPortfolio']['request']
  }
}
