import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'

export interface StockRequest {
  /** Joined by commas; "NA" for a user who has no depot. */
  DepotCode: string
  /** "NA" for all. */
  ProductCategory: string
  LOB_Code: string
}

/** One pack in one depot. */
export interface StockRow {
  Material_Name: string
  Material_Code?: string | null
  Depot_Name?: string | null
  /** Of the figures: "kg" or "L". */
  Unit?: string | null
  Current_Stock?: Figure | null
  Transit_Stock?: Figure | null
  Pending_OS?: Figure | null
  Near_Expiry?: Figure | null
}

export interface NearProduct {
  productName: string
  unit?: string | null
  depotList: { depotname: string; stock: Figure }[]
}

export interface StockCheckService {
  'StockCheck/GetStockCheckData': Read<StockRequest, StockRow[]>
  'StockCheck/GetOldStock': Read<StockRequest, StockRow[]>
  'StockCheck/GetDownloadFileStockCheck': Read<StockRequest & { Employee_Code: string }, string>
  'StockCheck/SearchNearSearch': Read<
    { Depot_Code: string; Material_Code: string },
    { productList: NearProduct[] }
  >
}
