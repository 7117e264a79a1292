import type { Figure } from '@/core/money'
import type { Optional, Read, ServiceReply } from '@/core/service'
import type { MadeFrom, PlanSaving } from '@/planning/savings'
import type { EnforcerReply } from '../collection/contract'

// N is the forecast month, NN the month after it, NNN the one after that. Quantities are kilograms or litres,
// prices are for one of those, and a forecast is the empty text until it has been entered.

/** Set when true, 1 or "1". */
export type Flag = boolean | number | string

export type PlanMonth = 'N' | 'NN'

/** One territory's forecast for one month, which is named: "JUNE". */
export interface PlanKey {
  Territory_Code: string
  Month: string
  Year: string
}

export interface ViewSettings {
  Value_Type: 'ACHIEVE' | 'GROWTH' | 'SPLIT'
  Month_Type: PlanMonth
  Default_Type: 'INDIVIDUAL' | 'OVERALL'
  Quantity_Type: 'QUANTITY' | 'VALUE'
  Product_Type: 'PRODUCT' | 'SKU' | 'COMPARISON' | 'CATEGORY'
  Conversion_Type: Unit
  /** One line of business, or "NA". */
  filterLOB: string
}

export type Unit = 'KGLTR' | 'CASES'

export interface Acting {
  Employee_Code: string
  Employee_Role: string
}

export type PlannedProductRequest = PlanKey & { LOB: string } & Omit<ViewSettings, 'Conversion_Type'>
export type PlannedSkuRequest = PlanKey & Acting & ViewSettings & MadeFrom

export interface Scheme {
  Scheme_Code?: string | null
  Scheme_Name?: string | null
  Scheme_Description?: string | null
  Valid_From?: string | null
  Valid_To?: string | null
}

/** Budget, last year's sales and price of a month. */
export type References<M extends string> = Record<`${M}${'AOPB_Qty' | 'Sales_Qty' | 'Price'}`, Figure>
export type ReferenceValues<M extends string> = Record<`${M}${'AOPB_Value' | 'LY_Sales_Value'}`, Figure>

/** The colour code is "HIGH", "MEDIUM" or anything else. */
export type RprMarks<M extends string> = Optional<
  Record<`${M}Is_RPR`, Flag> & Record<`${M}RPR_Color_Code`, string>
>

export interface ProductQuantities {
  Product_Code: string
  NForecast_Qty: Figure
  NNForecast_Qty: Figure
}

/** Month N is forecast in two halves. */
export interface SkuQuantities {
  Material_Code: string
  NForecast_Qty1: Figure
  NForecast_Qty2: Figure
  NNForecast_Qty: Figure
}

export interface PlannedLine extends References<PlanMonth>, ReferenceValues<PlanMonth>, RprMarks<PlanMonth> {
  Product_Code: string
  Product_Name?: string | null
  Category_Code?: string | null
  Category_Name?: string | null
  LOB_Code?: string | null
  Is_Forecasted: Flag
  /** It belongs to what the territory usually sells. */
  Is_Overall?: Flag | null
}

export type PlannedProductLine = PlannedLine & ProductQuantities

/** What the ad hoc forecast reads beside the plan's own figures. */
export interface AdhocFigures extends Optional<References<'NNN'> & ReferenceValues<'NNN'>> {
  NAdhoc_Qty?: Figure | null
  NNNForecast_Qty?: Figure | null
}

export interface PlannedSkuLine extends PlannedLine, SkuQuantities, AdhocFigures {
  Material_Name?: string | null
  /** Kilograms or litres in a case. */
  Conversion_Factor: Figure
}

export interface PlanHeader extends PlanKey, ReferenceValues<PlanMonth>, Optional<ReferenceValues<'NNN'>> {
  Territory_Name: string
  Request_Code: string
  NMonth: string
  NNMonth: string
  NNNMonth?: string | null
}

export interface PlannedProducts extends PlanHeader {
  Product_Details: PlannedProductLine[]
}

export interface LocationInfo {
  Location_Name: string
  Overall_Status: Figure
  Reject_Reason: string
}

export interface PlannedSkus extends PlanHeader, PlanSaving {
  /** 0 new, 1 saved, 2 submitted, 3 completed, 4 sent back. */
  Overall_Status: Figure
  /** Of the ad hoc addition to the plan, in the same numbers. */
  Overall_Status_Adhoc?: Figure | null
  Reject_Reason_Adhoc?: string | null
  Reopen_Flag?: Flag | null
  Total_Material: Figure
  Total_RPR_Material: Figure
  Total_Planned_Material: Figure
  Total_Planned_RPR_Material: Figure
  Location_Info: LocationInfo[]
  Material_Detail: PlannedSkuLine[]
}

interface Offer {
  Category: string
  Is_RPR: Flag
  RPR_Color_Code?: string | null
  Is_Scheme: Flag
  Scheme: Scheme[]
  AOPB_Qty: Figure
  Is_Planned: Flag
}

export interface OfferedProduct extends Optional<Offer> {
  Product_Code: string
  Product_Name?: string | null
  Scheme: Scheme[]
}

export interface OfferedSku extends Offer {
  Material_Code: string
  Material_Name: string
}

export interface ProductWithSkus extends Offer {
  Product_Code: string
  Product_Name: string
  Forecast_Qty: Figure
  Material_List: OfferedSku[]
}

export interface ProductList {
  Product_Details: OfferedProduct[]
}

export interface MaterialList {
  Current_Month: string
  Current_Year: string
  Request_Code: string
  Product_Details: ProductWithSkus[]
}

/** What both entry screens show beside the quantities. C is the current month. */
export interface EntryRecord extends References<PlanMonth>, RprMarks<'C' | PlanMonth | 'NNN'> {
  NMonth: string
  NNMonth: string
  CMonth?: string | null
  CYear?: string | null
  LYear?: string | null
  NYear?: string | null
  NNYear?: string | null
  NNNMonth?: string | null
  NNNYear?: string | null
  CAOPB_Qty: Figure
  CSales_Qty: Figure
  YTD_AOPB_Qty: Figure
  YTD_Sales_Qty: Figure
  NScheme: Scheme[]
  NNScheme?: Scheme[] | null
}

export interface ProductRecord extends EntryRecord, ProductQuantities {
  Product_Name?: string | null
  Material_Scheme_Info: Scheme[]
}

export interface SkuRecord extends EntryRecord, SkuQuantities, AdhocFigures {
  Material_Name: string
  Conversion_Factor: Figure
  NProduct_Forecast_Qty: Figure
  NNProduct_Forecast_Qty: Figure
  NValue_On_NRV: Figure
  NNValue_On_NRV: Figure
  NIs_Scheme: Flag
  NNIs_Scheme: Flag
  Product_Code?: string | null
}

interface DetailHeader {
  Current_Month: string
  Current_Year: string
  Request_Code: string
  Territory_Code: string
  Territory_Name: string
}

export type ProductDetail = Optional<DetailHeader> & { Product_Details: ProductRecord[] }
export type MaterialDetail = DetailHeader & { Material_Details: SkuRecord[] }

/** All that the plan's screens read of one territory and month. */
export interface PlanRecords {
  ProductList: ProductList
  ProductDetail: ProductDetail
  PlannedProduct: PlannedProducts
  MaterialList: MaterialList
  MaterialDetail: MaterialDetail
  PlannedMaterial: PlannedSkus
}

export type ProductListRequest = PlanKey & { LOB: string }
/** `Products` is "NA" for all that are planned. */
export type MaterialListRequest = ProductListRequest & { Products: string; Request_Code: string }

type DetailRequest = PlanKey & Acting & { Type: string; Request_Code: string }
export type ProductDetailRequest = DetailRequest & { Product: string }
export type MaterialDetailRequest = DetailRequest & { Material: string; Conversion_Type: Unit }

export type OfflineDataRequest = MaterialListRequest & Acting & { Conversion: string }

/** A delete names codes, a save carries records. A saved record without any quantity is no longer planned. */
type Change = PlanKey & { Save_Type: 'SAVE' | 'DELETE'; Requester: string; Request_Code: string }

export type ProductChange = Change & { Product?: string; Product_Details?: ProductQuantities[] }
export type MaterialChange = Change & { Material?: string; Material_Details?: SkuQuantities[] }

export interface Submission extends PlanKey, Acting, MadeFrom {
  Save_Type: 'SUBMIT'
  Request_Code: string
  Reopen_Flag: Flag
  Material_Details: PlannedSkuLine[]
}

/** A plan that was changed on the device. It takes the place of the service's. */
export interface WholePlan extends PlanKey, MadeFrom {
  Save_Type: 'SAVE' | 'SUBMIT'
  Employee_Code: string
  Request_Code: string
  Product_Details: ProductQuantities[]
  Material_Details: SkuQuantities[]
}

interface Write<Request, Data = unknown> {
  kind: 'write'
  request: Request
  reply: ServiceReply<{ Request_Code: string } & Data>
}

export type FileRead<Request> = Read<Request & { Employee_Email: string }, { URL: string }>

export interface ForecastPlanService {
  'ForecastPLanning_atProductLevel/FCEnforcer': {
    kind: 'read'
    request: { LOB: string; Employee_Code: string; Emp_Role: string }
    reply: ServiceReply & EnforcerReply
  }
  'ForecastPLanning_atProductLevel/GetPlannedProduct': Read<PlannedProductRequest, PlannedProducts>
  'ForecastPLanning_atProductLevel/GetPlannedMaterial': Read<PlannedSkuRequest, PlannedSkus>
  'ForecastPLanning_atProductLevel/GetProductList': Read<ProductListRequest, ProductList>
  'ForecastPLanning_atProductLevel/GetMaterialList': Read<MaterialListRequest, MaterialList>
  'ForecastPLanning_atProductLevel/GetProductDetail': Read<ProductDetailRequest, ProductDetail>
  'ForecastPLanning_atProductLevel/GetMaterialDetail': Read<MaterialDetailRequest, MaterialDetail>
  'ForecastPLanning_atProductLevel/GetForecastOfflineData': Read<OfflineDataRequest, PlanRecords>
  'ForecastPLanning_atProductLevel/GetPlannedProductDetail_Excel': FileRead<PlannedProductRequest>
  'ForecastPLanning_atProductLevel/GetPlannedMaterial_Excel': FileRead<PlannedSkuRequest>
  'ForecastPLanning_atProductLevel/SaveProductDetail': Write<
    ProductChange,
    { /** How many SKUs have left the plan with their products. */ Deleted_Materials?: Figure | null }
  >
  'ForecastPLanning_atProductLevel/SaveMaterialDetail': Write<MaterialChange>
  'ForecastPLanning_atProductLevel/SubmitForecast': Write<Submission>
  'ForecastPLanning_atProductLevel/SaveOfflineForecast': Write<WholePlan>
}
