import { handover } from '@/core/handover'
import type { AreaRequest, CollectionPlan, WorkingMonth } from './contract'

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

/** First version: the plan on show, into which its customer lists write. */
export const collectionModel = handover<CollectionPlan>()
