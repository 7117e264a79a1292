import type { Figure } from '@/core/money'
import type { ServiceReply } from '@/core/service'

type Level = 1 | 2 | 3 | 4

/** For each level its type, and the title and code of the row that was opened to enter it; empty until then. */
export type DrillDownFields = Record<`DrillDown_${'Type' | 'Value' | 'Code'}${Level}`, string>

export interface DiscountRequest extends DrillDownFields {
  LOB: string
  Zone_Code: string
  State_Code: string
  Region_Code: string
  Territory_Code: string
  Customer_Code: string
  Product_Code: string
  View_Type: string
  Cat_Type: string
  Value_Type: string
  Product_Category: string
  Provisional_Level: string
  Discount_Type: string
  FY: string
  From: number
  To: number
  Employee_Code: string
  Employee_Role: string
  Employee_Level: string | number
}

/** Rupees, and their percentage of the gross sales. */
export interface DiscountMeasure {
  Title: string
  Value: Figure
  Percentage: Figure | null
}

export interface CategoryEntry {
  PC_Code: string
  PC_Desc: string
}

export interface DiscountSummary {
  Rows: { Title: string; Code: string; Value_Data: DiscountMeasure[] }[]
  Totals: DiscountMeasure[]
  Category_List: CategoryEntry[]
}

export interface Sorting {
  /** A measure's title. The empty text leaves the rows as they came. */
  sortingKey: string
  isValueSorted: boolean
  isListDesc: boolean
}

/** The table that is on show, as a file. `Columns` holds the titles in their order, joined by commas. */
export interface TableFile extends Partial<Sorting> {
  Columns: string
}

export interface DiscountService {
  'ProvisionalDiscount/GetPDSummary': {
    kind: 'read'
    request: DiscountRequest
    reply: ServiceReply<DiscountSummary>
  }
  'ProvisionalDiscount/GetPDSummary_Excel': {
    kind: 'read'
    request: DiscountRequest & TableFile
    reply: ServiceReply<string | { URL: string }>
  }
}
