import { shallowRef } from 'vue'
import { handover } from '@/core/handover'
import type { SkuRecord } from './contract'

/** The task that was chosen on the summary. */
export const ForecastSummaryPageModel = handover<{
  Employee_Role: string
  Location_Type: string
  Location_Code: string
  Month: string
  Year: string
}>()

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

/** The ad hoc task that was chosen. */
export const AdhocSummaryPageModel = handover<NonNullable<typeof ForecastSummaryPageModel.value>>()
/** From the ad hoc picker back to the entry: by code, each with the `NAdhoc_Qty` that was typed there. */
export const SelectedMaterials = handover<Record<string, SkuRecord>>()

/** The plan from which the pickers and entry screens were opened. */
export const openPlan = shallowRef({ title: '', mayChange: false })
