import { errand, handover } from '@/core/handover'
import type { AreaRequest, CollectionPlan, SlabCustomer, WorkingMonth } from './contract'

export interface CollectionTask extends WorkingMonth {
  empRole: string
  /** "NA" for a new plan. */
  requestID: string
  Month: string
  Year: string
  areaType: string
}

/** The plan that was chosen on the home. */
export const CollectionDataModel = handover<CollectionTask>()

/** First version: the role and the area that were chosen on the summary. */
export const getDataModel = handover<AreaRequest & { areaName: string }>()

/** First version: the plan whose customers are looked at. */
export const collectionModel = handover<CollectionPlan>()

/** First version: from a slab's customers back to their plan. */
export const chosenCustomers = errand<{ aging: string; custInfo: SlabCustomer[] }>()
