import type { Figure } from '@/core/money'
import type { Read } from '@/core/service'
import type { LocationScope } from '@/core/user'
import type { Percentage } from '@/ui/heatmap/percentages'

export interface HeatMapRequest extends LocationScope {
  Employee_Code: string
  /** "Product" or "SKU". */
  Product_Type: string
  Location_Type: string
  /** Of the liquidation map a `Measure`, of the product map a comparison. */
  ValueType: string
  /** The `Measure` of the product map. */
  QtyType?: string
  Product_Category: string
  Product_Category_Name: string
  /** Calendar months of the current financial year. */
  From: number
  To: number
  /** Narrows a product's list. */
  LocationArray?: string
  /** Narrows a location's list. */
  ProductArray?: string
}

/** Under "Value" every member named `_Qty` holds rupees. */
export type Measure = 'Quantity' | 'Value'

export interface LiquidationFigures {
  Opening_Qty: Figure
  Sales_Qty: Figure
  Closing_Qty: Figure
  Liquidation_Qty: Figure
  LiquidityPercentage: Percentage
}

export interface ComparedSales {
  Sales_Qty: Figure
  AOPB_Qty: Figure
  LY_Sales_Qty: Figure
  Forecast_Qty: Figure
}

export interface SalesQuantities extends ComparedSales {
  Return_Qty: Figure
  LFY_Return_Qty: Figure
}

export interface SalesFigures extends SalesQuantities {
  AOPBPercentage: Percentage
  GrowthPercentage: Percentage
  ForecastPercentage: Percentage
  ReturnPercentage: Percentage
}

export type LiquidationCell = Pick<LiquidationFigures, 'LiquidityPercentage'>

export interface PageModel<Cell> {
  product_list: { product_name: string; product_code: string }[]
  Locations: { location_name: string; location_code: string }[]
  LocationType: string
  ProductType: string
  /** One entry for each of `Locations`, in their order. */
  Locations_dataArr: { data_value: (Cell & { Product: string; Material_Code?: string | null })[] }[]
}

export type ProductRequest = HeatMapRequest & { Product_Code: string }
/** "NA" is the whole country. */
export type LocationRequest = HeatMapRequest & { Location_Code: string }

export interface ProductList<Figures> {
  Product_Name?: string | null
  ProductArr: (Figures & { Location_Code: string; Location_Name: string })[]
}

export interface LocationList<Figures> {
  Location_Name?: string | null
  LocationArr: (Figures & { Product_Code: string; Product_Name: string })[]
}

export interface MonthList {
  Product_Name?: string | null
  Location_Name?: string | null
  MonthArr: (SalesFigures & LiquidationFigures & { Month: Figure; Month_Name: string })[]
}

export interface Recipient {
  Employee_Email: string
  Employee_Role: string
}

export interface HeatMapService {
  'LiquidityPerformance/GetHeatMapSummary': Read<HeatMapRequest, PageModel<LiquidationCell>>
  'LiquidityPerformance/GetProductDrillDown': Read<ProductRequest, ProductList<LiquidationFigures>>
  'LiquidityPerformance/GetLocationDrillDown': Read<LocationRequest, LocationList<LiquidationFigures>>
  'LiquidityPerformance/GetMonthWiseDrillDown': Read<ProductRequest & LocationRequest, MonthList>
  'HeatMap/GetHeatMapSummary': Read<HeatMapRequest, PageModel<ComparedSales>>
  'HeatMap/GetProductDrillDown': Read<ProductRequest, ProductList<SalesFigures>>
  'HeatMap/GetLocationDrillDown': Read<LocationRequest, LocationList<SalesFigures>>
  'HeatMap/GetProductDrillDownFile': Read<ProductRequest & Recipient, string | null>
  'HeatMap/GetLocationDrillDownFile': Read<LocationRequest & Recipient, string | null>
}
