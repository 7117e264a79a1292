import { handover } from '@/core/handover'
import { userData } from '@/core/user'
import type { LocationRequest, TrackingItem, TrackingType, ViewedLocation } from './tracking/contract'

type Month = Omit<LocationRequest, 'Employee_Code'>

/** The month on which the list or the approval opens. */
export const Liq_Tracking_GlobalData = handover<Month & { Tracking_Type: TrackingType | 'NA' }>()

/** The locations that the view pages through, beginning with the selected one. */
export const Liq_Tracking_Approval_List = handover<LocationView>()

export interface LocationView extends Omit<Month, 'Location_Code'> {
  Selected_Code: string
  List: ViewedLocation[]
}

/** The customers or products of a location that the stock entry pages through, beginning with the selected one. */
export const Liq_Tracking_Item_List = handover<ItemSelection>()

export interface ItemSelection extends Month {
  Tracking_Type: TrackingType
  Selected_Code: string
  List: TrackingItem[]
  /** As the sender knew it. */
  Overall_Status: string
}

export function locationRequestOf(handedOver: Month): LocationRequest {
  const { Location_Code, Month, Year, Employee_Role, Location_Type } = handedOver
  const { Employee_Code } = userData.value
  return { Location_Code, Month, Year, Employee_Role, Employee_Code, Location_Type }
}
