import type { Figure } from '@/core/money'
import type { Read, ServiceReply } from '@/core/service'
import type { Sku } from '@/filters/contract'
import type { Conversion } from '@/ui/dialogs/askUnit'

/** Lists are comma-joined codes, or "NA" for no restriction. */
export interface DispatchRequest {
  LOB: string
  Zone_Code: string
  Territory_Code: string
  Depot_Code: string
  Product_Category: string
  Product_Code: string
  Conversion: Conversion
  /** Calendar month numbers within the current financial year. */
  From: number | string
  To: number | string
  /** A week's `week_days`. */
  Week?: string
  SelectedTruck?: string
}

export interface CalendarTruck {
  Truck_Title: string
  Is_Delivered: boolean
  Is_Late: boolean
}

export interface CalendarWeek {
  week_days: string
  week_title?: string | null
  /** What is planned for dispatch, and what was dispatched. */
  week_planning: Figure
  week_quantity: Figure
  Trucks?: CalendarTruck[] | null
}

export interface CalendarMonth {
  month: number | string
  Week_Wise_data: CalendarWeek[]
}

export interface Calendar {
  /** -1 none, 1 green, 2 yellow, 3 and 4 red. */
  depot_capacity_status_id: Figure
  depot_capacity_status_text: string
  Month_Wise_data: CalendarMonth[]
}

export interface PlanRequest extends Omit<DispatchRequest, 'SelectedTruck'> {
  Employee_Code: string
  /** The calendar year of the month. */
  Year: number
}

export interface PlannedMaterial {
  MATERIAL_CODE: string
  MATERIAL_NAME: string
  /** "TRUE" where the zone's ask stands in the place of the planned dispatch. */
  VISIBLE_ZM_ASK: string
  ZM_WEEK_ASK: Figure
  PLANNED_TO_DISPATCH: Figure
  ADDITIONAL_PRIORITY?: Figure | null
  DISPATCHED?: Figure | null
}

export interface WeeklyPlan {
  Capacity_Flag: Figure
  Capacity_Flag_Status: string
  Capacity_Utilized: string
  Capacity: Figure
  Capacity_Percentage: Figure
  /** True while the plan may be changed. */
  IS_SUBMITED: boolean
  Planned_Material: PlannedMaterial[]
}

/** Quantities are in the request's unit, and of its whole months. */
export interface ProductInformation {
  Material_Code?: string | null
  Category?: string | null
  Conversion_Factor?: Figure | null
  RFC?: Figure | null
  Sales?: Figure | null
  Dispatched?: Figure | null
  Balance_Pendency?: Figure | null
  Stock?: Figure | null
  Transit_Stock?: Figure | null
}

export interface MaterialWeek {
  Week_Title: string
  Week_Days_Title?: string | null
  Planned_To_Dispatch: Figure
  Possible_To_Dispatch: Figure
  Zone_Week_Ask: Figure
  Week_Additional_Priority: Figure
  /** Empty until the week is over. */
  Dispatched_This_Week: Figure
  Balance_Pendency: Figure
}

export interface MaterialWeeks {
  Material_Code?: string | null
  Material_Name: string
  /** Kilograms or litres in a case. Without it, the record's serves. */
  Conversion_Factor?: Figure | null
  Information: ProductInformation
  Week_Data: MaterialWeek[]
}

export interface SelectedProductList {
  Conversion_Factor: Figure
  Material_List_Info: MaterialWeeks[]
}

export interface TruckMaterial {
  Material_Code: string
  Material_Name: string
  Quantity?: Figure | null
}

/** What one truck carries of a material. */
export interface BreakUpRow {
  Truck_Title?: string | null
  Depot_Name?: string | null
  Quantity?: Figure | null
}

/** Days are day-month-year texts. The first entry of each list, "ALL", stands for all of its trucks. */
export interface Truck {
  Truck_Title: string
  Transit_Start_Date: string
  ETA: string
  Delivery_Date: string
  Week_Title: string
  Week_Days_Title: string
  Source_Depot_Code: string
  Destination_Depot_Code: string
  Source_Depot_Name?: string | null
  Destination_Depot_Name?: string | null
  Planned_Lead_Time: Figure
  Actual_Lead_Time: Figure
  Transit_Doc_Number: string
  Materials: TruckMaterial[]
  /** By material code; only "ALL" has it. */
  DepotMaterailBreakUp?: Record<string, BreakUpRow[]> | null
}

/** Each percentage is what was dispatched of its figure. */
export interface OverallRow {
  Material_Code: string
  Material_Name: string
  Information: ProductInformation
  Dispatched: Figure
  WDP_ZWA: Figure
  WDP_Addin_priority: Figure
  Month_Pendency: Figure
  WDP_ZWA_Pct: Figure
  WDP_Addin_priority_Pct: Figure
  Month_Pendency_Pct: Figure
}

export interface TruckTracking {
  Depot_Limit_Capacity_Status_Flag: Figure
  Depot_Limit_Capacity_Status: string
  In_Transit: Truck[]
  Delivered: Truck[]
  Overall: OverallRow[]
}

export interface FileRequest extends DispatchRequest {
  Employee_Email: string
  Download_Type: 'OVERALL' | 'DELEIVERED' | 'INTRANSIT'
}

/** Code 301: there is nothing to put into a file. */
type FilePath = Read<FileRequest, { URL: string }>

/** Its figures are cases, whatever `Conversion` says. */
export type PlanSubmission = SelectedProductList &
  Pick<PlanRequest, 'Employee_Code' | 'Year' | 'From' | 'To' | 'Depot_Code' | 'Conversion' | 'Week'>

export type PlanDeletion = Omit<PlanRequest, 'Territory_Code' | 'Conversion'> & {
  Material_List_Info: PlannedMaterial[]
}

export interface PlanningService {
  'DispatchPlanning/DispatchPlanningSummary': Read<DispatchRequest, Calendar>
  'DispatchPlanning/GetPlannedMaterial': Read<PlanRequest, WeeklyPlan>
  'DispatchPlanning/GetMaterialList': Read<PlanRequest, { Material_List: Sku[] }>
  'DispatchPlanning/GetMaterialInformation': Read<
    PlanRequest & { Material_Code: string },
    SelectedProductList
  >
  'DispatchPlanning/SubmitDispatchPlanning': {
    kind: 'write'
    request: PlanSubmission
    reply: ServiceReply<string>
  }
  'DispatchPlanning/DeleteDispatchPlanningDetail': {
    kind: 'write'
    request: PlanDeletion
    reply: ServiceReply<string>
  }
}

export interface TrackingService {
  'DispatchPlanning/GetTruckTrackingDetail': Read<DispatchRequest, TruckTracking>
  'DispatchPlanning/GetDispatchFile': FilePath
  'DispatchPlanning/GetDepotUtilizationFile': FilePath
}
