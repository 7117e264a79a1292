// A month's list: its rows, whichever the tracking type, and how they are narrowed.
import { contains } from '@/core/text'
import type { TrackingItem, TrackingListPage, TrackingType } from './contract'

export interface ListRow extends TrackingItem {
  lob: string
  /** A customer has none. */
  category?: string
  isEntered: boolean
}

export function rowsOf(page: TrackingListPage, type: TrackingType): ListRow[] {
  if (type === 'Customer')
    return page.Customer_List.map((row) => ({
      Code: row.Customer_Code,
      Name: row.Customer_Name,
      lob: row.cust_lob_Code,
      isEntered: row.Is_Submitted,
    }))
  return page.Product_List.map((row) => ({
    Code: row.Product_Code,
    Name: row.Product_Name,
    lob: row.Lob_Code,
    category: row.PC_Code,
    isEntered: row.Is_Submitted,
  }))
}

/** A search and a filter replace each other. */
export type Narrowing = { sought: string } | { lob: string; ProductCategory: string }

export function isShown(row: ListRow, narrowing: Narrowing) {
  if ('sought' in narrowing) return [row.Code, row.Name].some((text) => contains(text, narrowing.sought))
  const { lob, ProductCategory } = narrowing
  if (row.category !== undefined && ProductCategory !== 'NA') return contains(row.category, ProductCategory)
  return lob.split(',').some((code) => contains(row.lob, code))
}

export function submitRefusal(rows: ListRow[], type: TrackingType) {
  const { length } = rows.filter(({ isEntered }) => !isEntered)
  if (!length) return undefined
  const subject = type === 'Customer' ? 'Product' : 'Customer'
  return `You need to add all ${subject} stock first.\n\nStill missing: ${length} of ${rows.length}.`
}
