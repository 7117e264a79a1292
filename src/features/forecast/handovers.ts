import { errand, handover } from '@/core/handover'
import type { Obstacle } from '@/ui/page/holdBack'
import type { SkuRecord } from './contract'

export interface ForecastTask {
  Employee_Role: string
  Location_Type: string
  Location_Code: string
  Month: string
  Year: string
  /** Of a task under "Error": its reason. */
  Error?: string
}

/** The task that was chosen on the summary. */
export const ForecastSummaryPageModel = handover<ForecastTask>()
export const AdhocSummaryPageModel = handover<ForecastTask>()

/** The territory whose completed forecasts are offered for an ad hoc addition. */
export const fcTerritoryCode = handover<string>()

export interface ForecastSelection {
  /** Product or SKU codes joined by commas, or "NA". */
  Product: string
  Month: string
  Year: string
  Request_Code: string
}

/** For the product entry. */
export const SelectedProductModel = handover<ForecastSelection>()
/** For the SKU pickers: the products whose SKUs they offer. */
export const SelectedSKUModel = handover<ForecastSelection>()
/** For the SKU entry. */
export const SelectedSKUDetailModel = handover<ForecastSelection>()

/** For the ad hoc picker: the forecast from which it was opened, and the codes that are listed there. */
export const openAdhoc = handover<{ title: string; listed: ReadonlySet<string> }>()

/** From the ad hoc picker back to the entry: by code, each with the `NAdhoc_Qty` that was typed there. */
export const SelectedMaterials = errand<Record<string, SkuRecord>>()

export interface OpenPlan {
  title: string
  /** Why nothing can be changed, if so. */
  closed: Obstacle
}

/** The plan from which the pickers and entry screens were opened. */
export const openPlan = handover<OpenPlan>()
