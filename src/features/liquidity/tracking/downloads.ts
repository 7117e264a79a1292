// A month that was downloaded, and the pages that it stands in for while there is no connection.
import type { Row } from '@/core/localDB'
import type {
  MonthDownload,
  TrackedItem,
  TrackingDetailPage,
  TrackingSummaryRow,
  TrackingType,
} from './contract'
import { rowsOf } from './listRows'

export type DownloadRow = Row<'LiquidityTrackingMaster'>

/** What the column `Data` holds. */
export interface StoredMonth extends MonthDownload {
  Tracking_Type: TrackingType
}

export const storedMonthOf = ({ Data }: DownloadRow): StoredMonth => JSON.parse(Data)

export function summaryRowOf(row: DownloadRow): TrackingSummaryRow {
  const { Page, Tracking_Type } = storedMonthOf(row)
  return {
    Month: row.Month,
    Year: row.Year,
    Location_Code: row.Territory_Code,
    Location_Name: Page.Location_Name ?? row.Territory_Code,
    Location_Type: 'Territory',
    Tracking_Type,
    Remark: `Downloaded on ${Page.Downloaded_On}`,
  }
}

export function detailPageOf({ Page, Lines }: StoredMonth, item: TrackedItem): TrackingDetailPage {
  const Customer_List = Lines.filter((line) => line.Product_Code === item.Product_Code)
  return {
    Tracking_List: rowsOf(Page, item.Tracking_Type).map(({ Code, Name }) => ({ Code, Name })),
    Product_List: Lines.filter((line) => line.Customer_Code === item.Customer_Code),
    Customer_List,
    LOB_Code: Page.Product_List.find((row) => row.Product_Code === item.Product_Code)?.Lob_Code,
    PC_Code: Customer_List[0]?.PC_Code,
    PC_Name: Customer_List[0]?.PC_Name,
    Overall_Status: Page.Overall_Status,
    Location_Name: Page.Location_Name,
    Downloaded_On: Page.Downloaded_On,
  }
}
