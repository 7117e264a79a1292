import { handover } from '@/core/handover'

export interface RejectionItem {
  reason: string
  customer_Id: null
  customer_Name: string
  request_id: string
}

/** The requests for the rejection page. */
export const rejectionModel = handover<{ customerList: RejectionItem[] }>()
