import type { FinancialYear } from '@/core/dates'
import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'
import type { LocationScope } from '@/core/user'
import type { AxesPage, AxesRequest, AxesRow, Drill } from '@/ui/heatmap/axesContract'
import type { Percentage } from '@/ui/heatmap/percentages'

export type PcslType =
  'PAD_VS_PAD_TARGET' | 'PAD_VS_BRENVIK_MI' | 'POTENTIAL_SALES_VS_SALES' | 'POTENTIAL_SALES_VS_LIQUIDITY'

/** An axis holds what `Location` does, what `Product_Type` does, or "MONTH". */
export interface MapRequest extends AxesRequest, LocationScope {
  Employee_Code: string
  /** "Zone", "Region" or "Territory". */
  Location: string
  /** "PRODUCT" or "CROP". */
  Product_Type: string
  Product_Category: string
  Product: string
  Crop: string
  /** The service passes over the name "ALL". */
  Initiative: string
  Initiative_Names: string
  PCSL_Type: PcslType
  Value_Type: 'QTY' | 'VALUE'
  Conversion: string
  QtyType: string
  Pad_From: number
  Pad_To: number
  Selected_Financial_Year: FinancialYear
  isTotal: boolean
}

export type ListRequest = MapRequest & Drill

/** Acres; under "VALUE" the worth of their dose. */
export interface Acres {
  Pad_Actual: Figure
  Pad_Target: Figure
  /** The market's. They are the same in every month. */
  Brenvik_Mi: Figure
}

/** Kilograms or litres; under "VALUE" rupees. */
export interface Goods {
  /** The dose of the acres that were reached. */
  Potential_Sales: Figure
  Sales: Figure
  /** What the channel has sold on. */
  Liq_Conversion: Figure
  /** The dose of the market's acres. */
  Acrage: Figure
  /** What of the potential sales has been sold. */
  Conversion: Figure
}

/** Missing where there is nothing to compare with. */
export interface Percentages {
  Pad_Target_Pct?: Percentage
  Brenvik_Mi_Pct?: Percentage
  Sales_Pct?: Percentage
  Liquidity_Pct?: Percentage
}

export type PerformanceRow = AxesRow & Acres & Goods & Percentages

export interface PerformanceCell {
  /** Of the request's comparison. */
  pct?: Percentage
}

export interface PerformanceService {
  'PAD/GetInitiativeListForHeatmap': Read<
    { Employee_Code: string },
    { Initiative_List: { Initiative_Name: string }[] }
  >
  'PAD/GetPadHeatMap': Read<MapRequest, AxesPage<PerformanceCell>>
  'PAD/Get_PAD_DrillDown': Read<ListRequest, { ListArr: PerformanceRow[] }>
  'PAD/GetPADDrilldownFile': Read<
    ListRequest & { Employee_Email: string; Employee_Role: string },
    { URL: string }
  >
}
