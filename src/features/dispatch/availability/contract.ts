import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'
import type { Conversion } from '@/ui/dialogs/askUnit'
import type { AxesPage, AxesRequest, AxesRow, Drill } from '@/ui/heatmap/axesContract'
import type { Percentage } from '@/ui/heatmap/percentages'

export type PctType = 'SALES_VS_RFC' | 'SUPPLY_VS_RFC' | 'STOCKOUT_VS_RFC'

/** One axis is "PRODUCT" or "SKU", the other "ZONE", "DEPOT", "MONTH" or "WEEK". */
export interface MapRequest extends AxesRequest {
  Employee_Code: string
  LOB: string
  Zone: string
  Depot: string
  Week: string
  /** Codes of products or of SKUs. */
  Product: string
  Product_Category: string
  Product_Category_Name: string
  /** "Product" or "SKU". */
  Product_Type: string
  /** The service goes by the axes. */
  Location_Type: string
  Pct_Type: PctType
  Value_Type: 'QTY' | 'VALUE'
  Conversion: Conversion
  IsTotal: boolean
}

export interface ListRequest extends MapRequest, Drill {
  Selected_label: string
}

/** In rupees, cases, or kilograms and litres, as the request asks. */
export interface Quantities {
  /** What lies in the depots today, whatever the period. */
  Stock: Figure
  Sales: Figure
  Supply: Figure
  RFC: Figure
  Balance_Pending: Figure
}

/** Each is a share of the RFC, and missing where there is none. */
export interface Percentages {
  SalesPct?: Percentage
  SupplyPct?: Percentage
  /** The stock's. */
  StockOutPct?: Percentage
  BalancePendingPct?: Percentage
}

export interface AvailabilityRow extends AxesRow, Quantities, Percentages {
  /** How long the stock lasts at the RFC's pace. */
  StockOutDays?: Figure | null
}

export interface AvailabilityCell extends Pick<Quantities, 'Supply' | 'RFC' | 'Stock'> {
  /** Of the request's comparison. */
  Pct?: Percentage
}

type ListPath = Read<ListRequest, { ListArr: AvailabilityRow[] }>

export interface AvailabilityService {
  'DispatchPlanning/GetHeatMap': Read<
    MapRequest,
    AxesPage<AvailabilityCell> & { LocationType?: string | null }
  >
  'DispatchPlanning/Get_X_Axis_DrillDown': ListPath
  'DispatchPlanning/Get_Y_Axis_DrillDown': ListPath
  'DispatchPlanning/GetHeatMapFile': Read<ListRequest & { Employee_Email: string }, { URL: string }>
}
