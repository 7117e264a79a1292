import { shallowRef } from 'vue'
import { handover } from '@/core/handover'
import { userData } from '@/core/user'
import type { EnforcerReply } from '@/features/collection/contract'
import type { LocationRequest, TrackingItem, TrackingType } from './tracking/contract'

export interface TrackingHandover extends Omit<LocationRequest, 'Employee_Code'> {
  Tracking_Type: TrackingType | 'NA'
  /** The customer, product or location that was picked; "NA" when none. */
  Selected_Code: string
  /** What the receiving screen pages through. */
  Tracking_List: TrackingItem[]
  /** As the sender knew it. */
  Overall_Status?: string
  Is_Data_From_List?: boolean
}

/** Each tracking screen replaces it just before it opens the next. */
export const Liq_Tracking_GlobalData = handover<TrackingHandover>()

/** The list's own type, while the view page and its entries have put theirs into the hand-over. */
export const Liq_Tracking_List_Type = handover<{ Tracking_Type: TrackingType }>()

/** The approval's locations, while an entry has put its products into the hand-over. */
export const Liq_Tracking_Approval_List = handover<{ Selected_Code: string; List: TrackingItem[] }>()

/** The notice that may keep the user from starting a month. */
export const LQT_ENF = shallowRef<EnforcerReply>()

export function locationRequestOf(handedOver: Omit<LocationRequest, 'Employee_Code'>): LocationRequest {
  const { Location_Code, Month, Year, Employee_Role, Location_Type } = handedOver
  const { Employee_Code } = userData.value
  return { Location_Code, Month, Year, Employee_Role, Employee_Code, Location_Type }
}
