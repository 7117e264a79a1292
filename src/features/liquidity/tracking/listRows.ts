// A month's list: its rows, whichever the tracking type, and how they are narrowed.
import { contains } from '@/core/text'
import type { RecordCheck } from '@/ui/forms/description'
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

const MOST_NAMES = 5

/** Every row must be entered, whichever are on show. The user goes on with one that he sees, if any of those is missing. */
export function submitChecks(
  rows: readonly ListRow[],
  shown: readonly ListRow[],
  type: TrackingType,
): RecordCheck<readonly ListRow[]>[] {
  const missing = rows.filter(({ isEntered }) => !isEntered)
  const next = missing.find((row) => shown.includes(row)) ?? missing[0]
  if (!next) return []
  const subject = type === 'Customer' ? 'Product' : 'Customer'
  const names = missing.length > MOST_NAMES ? '' : `\n${missing.map(({ Name }) => Name).join('\n')}`
  const message = `You need to add all ${subject} stock first.\n\nStill missing: ${missing.length} of ${rows.length}.${names}`
  const isMissing = ({ Code, isEntered }: ListRow) => Code === next.Code && !isEntered
  return [{ path: next.Code, problem: (present) => (present.some(isMissing) ? message : undefined) }]
}
