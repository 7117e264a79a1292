/** A calendar day as "2026-03-31", so that days compare and sort as text. */
export type Day = string

/** A calendar month as "2026-03". */
export type Month = string

export interface Titled {
  readonly id: string
  readonly title: string
}

export type Lob = Titled
export type Zone = Titled

export interface State extends Titled {
  /** The two digits with which a GSTIN issued in the state begins. */
  readonly gstCode: string
}

export interface SalesState extends State {
  readonly zone: Zone
}

export interface Region extends Titled {
  readonly state: SalesState
}

/** Its `id` is a whole number written as text. */
export interface Territory extends Titled {
  readonly zone: Zone
  readonly state: SalesState
  readonly region: Region
  readonly marketingTerritories: readonly Titled[]
  /** Supplies every line but "05". */
  readonly depot: Depot
  /** Supplies line "05". */
  readonly vessaDepot: Depot
  readonly pinPrefix: string
}

export interface Depot extends Titled {
  readonly city: string
  /** The depot that supplies line "05" in this one's place: its own `id` when it is such a depot. */
  readonly vessaId: string
  /** Contains a capital "V", which no `id` does. The depots of line "05" have none. */
  readonly virtualId?: string
  /** Rupees for a kilogram or litre, by material code, for every pack of the lines that it supplies. */
  readonly prices: ReadonlyMap<string, number>
  /** By material code. A pack that has a price may still have no row here. */
  readonly stock: Map<string, Stock>
}

/** In kilograms or litres. */
export interface Stock {
  current: number
  transit: number
  pending: number
  nearExpiry: number
  virtual: number
}

export interface Coded {
  readonly code: string
  readonly name: string
}

export type Crop = Coded
export type ProductCategory = Coded

export interface ProductGroup extends Coded {
  readonly category: ProductCategory
}

export interface Product extends Coded {
  readonly lob: string
  readonly category: ProductCategory
  readonly group: ProductGroup
  readonly crops: readonly Crop[]
}

/** One pack of a product. */
export interface Material extends Coded {
  readonly product: Product
  readonly lob: string
  readonly unit: 'KG' | 'L'
  /** Kilograms or litres in a case. */
  readonly conversionFactor: number
  /** Rupees for a kilogram or litre, before the depot's freight. */
  readonly listPrice: number
}

export interface PadTarget {
  readonly territory: Territory
  readonly initiative: string
  readonly product: Product
  /** Absent when the target covers every crop. */
  readonly crop?: Crop
  /** The same for all targets of a territory and initiative: whole months of the current financial year. */
  readonly period: { readonly start: Day; readonly end: Day }
  /** To be reached over the period. */
  readonly acres: number
  /** All that the market has, by market intelligence. */
  readonly marketAcres: number
  /** Kilograms or litres for an acre. */
  readonly dose: number
}

export interface Address {
  code: string
  street: string
  city: string
  pinCode: string
}

export interface Gstin {
  number: string
  verified: boolean
}

export interface Block {
  reason: string
  allowsNewOrders: boolean
}

/** Amounts are rupees. What follows from invoices and payments is in its `Standing`. */
export interface Customer {
  readonly code: string
  name: string
  lob: string
  territory: Territory
  depot: Depot
  active: boolean
  /** The sample customers have none: they were there before. */
  appointedOn?: Day
  contactPerson: string
  mobile: string
  street: string
  city: string
  pinCode: string
  shippingAddresses: Address[]
  pan: string
  gstin?: Gstin
  /** Only firms that traded before GST have one. */
  vatNumber?: string
  classification: 'Platinum' | 'Gold' | 'Silver' | 'Bronze'
  type: 'Distributor' | 'Dealer' | 'Institution' | 'Exporter'
  /** Present while the customer is blocked. */
  block?: Block
  annualPlan: number
  creditDays: number
  creditLimit: number
  /** The limit without any temporary raise. */
  baselineCreditLimit: number
  /** The last day of a temporary raise. */
  creditRaisedTill?: Day
  exposureLimit: number
}

type Essential = 'name' | 'lob' | 'territory'
export type NewCustomer = Pick<Customer, Essential> & Partial<Omit<Customer, Essential | 'code'>>

export interface InvoiceLine {
  readonly material: Material
  /** In kilograms or litres. */
  readonly quantity: number
  readonly price: number
  readonly amount: number
}

export interface Invoice {
  readonly number: string
  readonly date: Day
  readonly dueDate: Day
  readonly lines: readonly InvoiceLine[]
  /** The sum of its lines, in whole rupees. */
  readonly amount: number
  /** Only where it bills an order that was placed in the application: the sample past has none. */
  readonly salesOrder?: string
}

export interface Payment {
  readonly number: string
  readonly date: Day
  readonly mode: 'NEFT' | 'RTGS' | 'Cheque' | 'UPI'
  readonly amount: number
}

/** Both lists run from the oldest entry to the newest, and begin with the last financial year. */
export interface Ledger {
  readonly invoices: Invoice[]
  readonly payments: Payment[]
}

export interface OpenItem {
  readonly invoice: Invoice
  /** What is still unpaid of it. */
  readonly amount: number
  /** Zero or less while it is not yet overdue. */
  readonly daysOverdue: number
}

export interface Ageing {
  upTo30: number
  upTo60: number
  upTo90: number
  upTo180: number
  over180: number
}

/** Amounts are rupees; a percentage of nothing is 0. */
export interface Standing {
  invoiced: number
  paid: number
  /** Below zero when the customer has paid in advance. */
  outstanding: number
  openItems: OpenItem[]
  overdueItems: OpenItem[]
  overdue: number
  /** The overdue amount by days overdue; each rupee stands in one band. */
  ageing: Ageing
  /** Of the oldest overdue invoice. */
  daysOverdue: number
  overduePct: number
  salesYtd: number
  salesLastFy: number
  /** Last financial year's sales up to this day a year ago. */
  salesLastFyYtd: number
  salesLast12Months: number
  planAchievedPct: number
  usedCredit: number
  availableCredit: number
  usedCreditPct: number
  /** Days of sales outstanding, over the last twelve months. */
  dso: number
  /** From 1 (slowest) to 5 (promptest). */
  dsoRating: number
}

export type Level = 'All' | 'Zone' | 'Region' | 'Territory' | 'Depot'

export interface Employee {
  code: string
  name: string
  email: string
  mobile: string
  role: string
  level: Level
  lobs: string[]
  /** The ids of all sales territories that he may see. */
  territories: ReadonlySet<string>
  active: boolean
  /** Further roles that he may act in. */
  otherRoles: { role: string; locations: Titled[] }[]
  requestsReturns: boolean
  approvesReturns: boolean
}

/** A small one has the demonstration region's customers, and elsewhere one of each line in a territory. */
export type CompanySize = 'whole' | 'small'

export interface Company {
  readonly today: Day
  readonly lobs: readonly Lob[]
  readonly zones: readonly Zone[]
  /** The states of the sales tree. */
  readonly states: readonly SalesState[]
  /** Every state and union territory of India. */
  readonly allStates: readonly State[]
  readonly regions: readonly Region[]
  readonly territories: ReadonlyMap<string, Territory>
  readonly depots: ReadonlyMap<string, Depot>
  readonly crops: readonly Crop[]
  readonly categories: readonly ProductCategory[]
  readonly groups: readonly ProductGroup[]
  readonly products: readonly Product[]
  readonly materials: ReadonlyMap<string, Material>
  readonly padTargets: readonly PadTarget[]
  readonly customers: Map<string, Customer>
  /** By customer code, each written out when first asked for. Read them through `ledgerOf`. */
  readonly ledgers: Map<string, Ledger | (() => Ledger)>
  readonly employees: Employee[]
}

/** Comma lists of ids. "NA" or an absent member is no restriction; the empty text matches nothing. */
export interface Scope {
  LOB?: string
  Zone?: string
  State?: string
  Region?: string
  Territory?: string
}

export interface IdTitle {
  Id: string
  Title: string
}

export interface EmployeeRecord {
  Employee_Code: string
  Employee_Name: string
  Employee_Email: string
  Role: string
  LOB: IdTitle[]
  Zone: IdTitle[]
  State: IdTitle[]
  Region: IdTitle[]
  Territory: IdTitle[]
  MktTerritory: IdTitle[]
  Depot: (IdTitle & { Vessa_Depot_Code: string })[]
  Employee_Level: string
  OtherRoleLoc: { Role: string; Locations: IdTitle[] }[]
  SR: [{ Is_Approver: number; Is_Requestor: number }]
  EMPLOYEE_AI_ROLE: string
}
